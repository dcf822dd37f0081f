#pragma once
#include <string>

#include "base/ordered_map.h"
#include "base/ref.h"

// One archive in a resource list. Digests are 32 upper-case hexadecimal digits.
struct VersionAssetData : base::Tracked {
  std::string ID;  // the archive's name without its extension
  bool IsHighSpeedSave = false;
  int LimitVer = 0;
  std::string Md5;            // of the file as downloaded
  std::string Path;           // its folder below the root
  int Size = 0;               // of the file as downloaded
  std::string DeCompressMd5;  // of the plain file; "" when it isn't known
};

// By Config::GetAssetName.
using ResourceList = base::OrderedMap<std::string, base::Shared<VersionAssetData>>;
