/*
 * Finds the mount on offer by counting days from the date on which the current server opened. Init
 * must run before CheckTime can be true.
 */
#include "features/mounts/mount_activity.h"

#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "login/server_manager.h"

Shared<Share::PetInfo> MountActivityManager::curPetInfo;

void MountActivityManager::Init() {
  curPetInfo = nullptr;
  auto server = ServerManager::Instance().CurServer;
  auto offers = DataListManager::inst.GetDataList("PetMountReturnDiamond");
  DateTime opened;
  if (!server || !offers || !DateTime::TryParse(server->OpenTime, opened)) return;
  for (Row offer : *offers) {
    auto mount = PetTree::Pets.Find(offer.ID());
    if (!mount) continue;
    curPetInfo = *mount;
    // Opened on the 10th with days 2 and 5, the offer runs from the start of the 12th to the end
    // of the 14th. Dates that aren't current stay set unless a later row replaces them.
    startTime = opened.Date().AddDays(offer.GetInt("StartDay"));
    endTime = opened.Date().AddDays(offer.GetInt("EndDay"));
    if (CheckTime()) return;
  }
}

bool MountActivityManager::CheckTime() {
  const DateTime now = RefreshTimer::GetSyncTime();
  return curPetInfo && now >= startTime && now < endTime;
}
