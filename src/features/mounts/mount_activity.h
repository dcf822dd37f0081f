#pragma once
#include "base/date_time.h"
#include "base/ref.h"

struct PKS_ZC_PET_MOUNTS_STRENGTHEN;
namespace Share {
class PetInfo;
}

// In the days after a server has opened, one mount at a time is on offer: see "PetMountReturnDiamond".
class MountActivityManager {
 public:
  static void Init();       // finds the offer of now, else the last one
  static bool CheckTime();  // it is on
  static base::Shared<Share::PetInfo> curPetInfo;
  static inline base::DateTime startTime, endTime;  // the end doesn't belong to it
};

namespace PLAYER {
void InitMount(const PKS_ZC_PET_MOUNTS_STRENGTHEN& m);  // how far all mounts are strengthened
bool MountCondition1();                                 // the mounts' level can be raised …
bool MountCondition2();                                 // … or their stars
bool IsHolidayMountDue();                      // the mount of the season can be had, and the player hasn't it yet
bool ToggleRide(const Share::PetInfo& mount);  // up, or in a town down again; false: it has said why not
}  // namespace PLAYER
