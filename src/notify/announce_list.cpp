/*
 * Loads the table of announcements into the NoticeManager: each row goes into mAnnounceList, and a
 * copy of those shown on this channel into AnnounceList.
 */
#include "app/sdk_util.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "notify/notice_manager.h"

void NoticeManager::InitAnnounceList() {
  auto table = DataListManager::inst.GetDataList("Announcement");
  if (!table) return;
  const std::string here = SDKUtil::Channel();
  for (Row row : *table) {
    AnnounceInfo info{.id = row.ID(),
                      .order = row.GetInt("Order"),
                      .content = row.GetString("Content"),
                      .show = row.Get("Show") == "true",
                      .channel = row.GetString("Channel")};
    // An empty channel name lets all rows with "Show" through. The copy has to come before the
    // move below.
    if (info.show && (here.empty() || info.channel == "all" || info.channel == here)) AnnounceList.push_back(info);
    mAnnounceList.push_back(std::move(info));
  }
}

void LoginBegins::Announcements() {
  if (NoticeManager::Inst().AnnounceList.empty()) NoticeManager::Inst().InitAnnounceList();
}
