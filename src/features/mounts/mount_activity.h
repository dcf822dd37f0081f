#pragma once

struct PKS_ZC_PET_MOUNTS_STRENGTHEN;

class MountActivityManager {
 public:
  static void Init();  // the sale of mounts, when it is on
  static bool CheckTime();  // it is on
};

namespace PLAYER {
void InitMount(const PKS_ZC_PET_MOUNTS_STRENGTHEN& m);  // how far all mounts are strengthened
}
