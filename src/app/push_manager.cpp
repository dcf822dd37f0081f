/*
 * Copies the notification table into memory and from there into the device's storage, then asks
 * the device to show it. TablesReady fills the list and FirstEntry passes it on, so the tables
 * must have been read first; before that, UpdatePush() would store a count of 0.
 */
#include "app/push_manager.h"

#include "app/steps.h"
#include "config/data_list_manager.h"
#include "engine/platform/device.h"
#include "engine/platform/storage.h"

PushManager& PushManager::Inst() {
  static PushManager manager;
  return manager;
}

void PushManager::GetPushList() {
  List.clear();
  if (auto table = DataListManager::inst.GetDataList("Push"))
    for (Row row : *table) List.push_back({row.GetString("title"), row.GetString("msg"), row.GetString("time")});
}

void PushManager::UpdatePush() {
  Store::SetInt("NoticeMaxCnt", static_cast<int>(List.size()));
  // Keys count from 1: List[0] goes to "NoticeTime1". Entries left from a longer list stay in
  // storage, so only NoticeMaxCnt tells how many are current.
  for (std::size_t i = 0; i < List.size(); ++i) {
    std::string number = std::to_string(i + 1);
    Store::SetText("NoticeTime" + number, List[i].Time);
    Store::SetText("NoticeTitle" + number, List[i].Title);
    Store::SetText("NoticeMsg" + number, List[i].Msg);
  }
  Store::Save();
  Device::Current().ShowNotifications();
}

void TablesReady::Notifications() { PushManager::Inst().GetPushList(); }
void FirstEntry::Notifications() { PushManager::Inst().UpdatePush(); }
