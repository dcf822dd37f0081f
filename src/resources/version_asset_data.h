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

  // Archives of tables stay as they are served; all others are served compressed and lie here unpacked.
  bool StaysAsServed() const { return (Path + "/").find("Resource/XML/") != std::string::npos; }
  // Whether a file with that digest is what should lie here.
  bool IsRight(const std::string& digest) const {
    return digest == DeCompressMd5 || (StaysAsServed() && digest == Md5);
  }
};

// By Config::GetAssetName.
using ResourceList = base::OrderedMap<std::string, base::Shared<VersionAssetData>>;
