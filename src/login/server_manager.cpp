/*
 * Keeps the known servers, sorts them into tabs of ten and remembers which ones were used or
 * recommended. At login the servers in Items are completed and put into Groups by
 * UpdateServerList. InitRecentList later adds a tab with copies of the recent ones. GetRecommand
 * searches the tabs for its first draw, so they must be filled before it can find a candidate.
 */
#include "login/server_manager.h"

#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/random.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/platform/resource.h"
#include "resources/config.h"

namespace {
constexpr int kPerGroup = 10;
constexpr std::size_t kMostRecent = 12;

std::string_view Setting(std::string_view name) {
  return DataListManager::inst.GetData("GameConfig", name).Get("default");
}
int ChatID(int serverID) { return serverID + ToInt(Setting("ChatStartId")); }
void Complete(ServerItem& item) {
  item.PayServerID = item.ID;
  item.ChatServerID = ChatID(item.ID);
  item.Note = ServerManager::ClosedNote();
}
}  // namespace

// A run without the updater knows only the servers that came with the program.
void LoginBegins::Servers() {
  auto& servers = ServerManager::Instance();
  std::string known;
  // In debug mode the local file is read even if servers are known already. It is parsed before
  // the update, which completes its servers too.
  if ((CFG::DebugMode || servers.Items.Empty()) && Resource::Read("XML/Local/Servers.xml", known))
    Config::ParserServerList(known);
  servers.UpdateServerList();
}

ServerManager& ServerManager::Instance() {
  static ServerManager manager;
  return manager;
}

std::string ServerManager::ClosedNote() { return std::string(Setting("ServerNotOpen")); }
std::string ServerManager::GroupName(int group) {
  // Group 2 covers the ids from 10 * 2 - 10 + 1 = 11 to 20.
  return Format(Setting("GroupName"), kPerGroup * group - kPerGroup + 1, kPerGroup * group);
}

void ServerManager::UpdateServerList() {
  for (auto& [id, item] : Items) {
    // An address that came with the server is kept; the setting only fills a gap.
    if (item->IP.empty()) item->IP = Setting("BarrackIP");
    Complete(*item);
    const bool review = item->ID == 998 || item->ID == 999;
    // Id 10 falls into group 1 and id 11 into group 2. Ids 998 and 999 would land in group 100, so
    // they are put into the first one.
    const int group = review ? 1 : (item->ID - 1) / kPerGroup + 1;
    UpdateItem(item, GroupName(group), group);
  }
}

void ServerManager::InitServerList() {
  for (Row row : *DataListManager::inst.GetDataList("ServerList")) {
    auto item = Make<ServerItem>();
    item->Name = row.Name();
    item->ID = row.ID();
    item->IP = Setting("BarrackIP");
    item->OpenTime = row.Get("openTime");
    // Any value other than 1 hides the server.
    item->Hide = row.GetInt("isOpen") != 1;
    item->StateInfo = ServerItem::State::Normal;
    Complete(*item);
    const int group = (item->ID - 1) / kPerGroup + 1;
    UpdateItem(item, GroupName(group), group);
  }
}

void ServerManager::UpdateItem(Shared<ServerItem> item, const std::string& groupName, int groupID) {
  // Makes sure that the tab exists before it is looked up. Servers are keyed by name, so one of
  // the same name in this tab is replaced.
  AddGroup(groupName, groupID);
  auto& group = Groups.At(groupName);
  item->Group = group;
  group->Items.Set(item->Name, item);
}
void ServerManager::AddGroup(const std::string& name, int id) {
  // An existing tab keeps its id and its servers.
  if (Groups.Contains(name)) return;
  auto group = Make<ServerGroup>();
  group->Name = name;
  group->ID = id;
  Groups.Set(name, group);
}

void ServerManager::AddRecent(int id) {
  // The front holds the oldest id, which gives way to a thirteenth. Duplicates aren't looked for
  // here; MoveToEnd is the one for an id already listed.
  if (RecentList.size() >= kMostRecent) RecentList.pop_front();
  RecentList.push_back(id);
}
void ServerManager::MoveToEnd(int target) {
  // Does nothing for an unknown id, which is then simply appended.
  std::erase(RecentList, target);
  RecentList.push_back(target);
}
std::deque<int> ServerManager::ReverseQue(std::deque<int> que) {
  std::reverse(que.begin(), que.end());
  return que;
}

// Copies: later news of a server only shows in its own tab.
void ServerManager::InitRecentList() {
  const std::string name = TEXT::LABEL("RecentServer");
  if (auto* tab = Groups.Find(name)) (*tab)->Items.Clear();
  // With recent ids the tab appears through UpdateItem; without them it is added here and stays
  // empty.
  if (RecentList.empty()) AddGroup(name, ServerGroup::Recent);
  // Newest first, while RecentList itself keeps its order.
  for (int id : ReverseQue(RecentList)) {
    auto* known = Items.Find(id);
    if (!known) continue;
    const ServerItem& from = **known;
    // UpdateItem sets the server's Group, so passing the original would take it away from its own
    // tab.
    auto item = Make<ServerItem>();
    item->Name = from.Name;
    item->ID = from.ID;
    item->IP = from.IP;
    item->OpenTime = from.OpenTime;
    item->Hide = from.Hide;
    item->StateInfo = from.StateInfo;
    item->Recommand = from.Recommand;
    Complete(*item);
    UpdateItem(item, name, ServerGroup::Recent);
  }
}

Shared<ServerItem> ServerManager::GetRecommand() {
  // Once an id is remembered there is no second draw: if that server isn't in Items, the result is
  // null.
  if (RecommandId != -1) {
    auto* item = Items.Find(RecommandId);
    return item ? *item : nullptr;
  }
  std::vector<Shared<ServerItem>> candidates;
  for (auto& [name, group] : Groups)
    for (auto& [itemName, item] : group->Items)
      if (item->Recommand) candidates.push_back(item);
  if (candidates.empty()) return nullptr;
  RandomSource draw(RAND::SecureSeed());  // new players must not all land on the same server
  auto chosen = candidates[static_cast<std::size_t>(draw.Index(0, static_cast<int>(candidates.size())))];
  RecommandId = chosen->ID;
  return chosen;
}

Shared<ServerItem> ServerManager::GetHKServer(int serverId) const {
  Shared<ServerItem> found;
  for (auto& [name, group] : Groups)
    for (auto& [itemName, item] : group->Items)
      if (item->ID == serverId) {
        found = item;
        // Ends only the inner loop, so the last matching tab wins. With the recent tab sorted to
        // the front, that is the server's own entry and not the copy.
        break;
      }
  return found;
}

void ServerManager::OnRecServerList() {
  // Emptied before the call, so a callback that registers a new one while it runs doesn't lose it.
  std::exchange(OnReflush, nullptr)();
  std::exchange(OnReflushLogin, nullptr)();
}
