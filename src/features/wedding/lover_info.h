#pragma once
#include <string>

#include "base/ref.h"

namespace WeddingManager {
struct LoverInfo : base::Tracked {
  int loverUid = 0;
  std::string loverName;
  std::string jobId;  // a row of "Job"
  bool isOnline = false;
  int level = 0;
  std::string faceUrl;
};
base::Shared<LoverInfo> GetLoverInfo();  // null while the player isn't married
// A `loverUid` of 0 is nobody.
void SetLoverInfo(int loverUid, const std::string& loverName, const std::string& jobId, bool isOnline, int level,
                  const std::string& faceUrl);
void ResetLoverInfo();  // who the player is married to isn't known any more
}  // namespace WeddingManager
