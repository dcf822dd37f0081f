#pragma once
#include <string>

#include "base/ordered_map.h"

// An amount of one attribute, as lists on the screens show it.
struct PropInfo {
  int ID = -1;        // in the table "NatureORM"
  std::string Name;   // "PRO_ATK"
  std::string CName;  // as players read it
  int Num = -1;
};
using PropList = base::OrderedMap<int, PropInfo>;
