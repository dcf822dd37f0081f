#pragma once
#include <string>
#include <string_view>

#include "actors/nature.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "player/currencies.h"

// What is known of an actor of the zone.
struct Actor_Info : base::Tracked {
  int id = 0;   // in the zone
  int uid = 0;  // of a character, for ever
  int level = 0;
  std::string jobID;
  Currencies currencies;
  Nature nature;

  Row VIPData() const;  // the row of the VIP level in the table "VIP"; the last one beyond it

  // 0 is for women, 1 for men, 2 for both. The jobs of women end in "2".
  static bool CheckGender(std::string_view job, int sexLimit);
};
