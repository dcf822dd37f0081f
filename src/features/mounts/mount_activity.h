#pragma once

struct PKS_ZC_PET_MOUNTS_STRENGTHEN;

class MountActivityManager {
 public:
  static void Init();       // the sale of mounts, when it is on
  static bool CheckTime();  // it is on
};

namespace PLAYER {
bool MountCondition1();    // there is material to raise the mounts' level …
bool MountCondition2();    // … or everything for their next step of immunity
bool IsHolidayMountDue();  // the mount of the season can be had, and the player hasn't it yet
void InitMount(const PKS_ZC_PET_MOUNTS_STRENGTHEN& m);  // how far all mounts are strengthened
}  // namespace PLAYER
