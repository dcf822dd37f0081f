/*
 * Fills the server list from ServerManager and passes the player's choice on to the login panel.
 * InitUI builds the tabs, picks one and shows its servers; later a click on a tab goes through
 * OnGroupChange to GroupChanged, which does the same for that tab. A click on a server stores it
 * as CurServer and swaps this panel for the login panel. Tabs are matched by name, which is also
 * their key in Groups.
 */
#include "login/panel_server_list.h"

#include "config/data_list_manager.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "login/panel_login.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_ServerList)
COMPONENT(ListItem_ServerGroup)
COMPONENT(ListItem_ServerItem)

static ServerManager& Servers() { return ServerManager::Instance(); }
static std::string RecommendedName() {
  auto server = Servers().GetRecommand();
  return server ? server->Name : "";
}

void Panel_ServerList::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mGroupGrid = Child("ScrollView/Grid");
  mServerItem = Child<ScrollView>("Detail/ScrollView");
  mItemTable = Child("Detail/ScrollView/Grid");
  Clicks({{"Close", &Panel_ServerList::OnCloseClick}});
}

void Panel_ServerList::InitUI() {
  // Before InitGroup, because this may add the tab of recent servers to the groups that are drawn
  // there.
  if (!Servers().RecentList.empty()) Servers().InitRecentList();
  InitGroup();
  // The recommended server's tab opens first only for a player without recent servers; otherwise,
  // or if nothing is recommended, it is the first tab that holds any.
  auto first = Servers().RecentList.empty() ? GetRecommandGroup() : nullptr;
  if (!first) first = GetFirGroup();
  if (first) GroupChanged(first->Name);
  SetRecommand(RecommendedName(), true);
}
void Panel_ServerList::InitGroup() {
  auto& groups = Servers().Groups;
  // Sorts the manager's own map, so GetFirGroup sees the same order as the tabs.
  SortGruopById(groups);
  FillList<ListItem_ServerGroup>(mGroupGrid, groups.Count(), [&](auto& row, int i) {
    row.Init(groups.EntryAt(i).value);
    row.OnGroupChange = Bind(this, &Panel_ServerList::GroupChanged);
  });
}

void Panel_ServerList::GroupChanged(const std::string& name) {
  for (auto& row : mGroupGrid->AllBelow<ListItem_ServerGroup>()) {
    // A row that has no group yet counts as not chosen.
    const bool chosen = row->Info && row->Info->Name == name;
    row->Select(chosen);
    if (chosen) InitItems(*row->Info);
  }
  mServerItem->Reset();
}
void Panel_ServerList::InitItems(const ServerGroup& group) {
  FillList<ListItem_ServerItem>(mItemTable, group.Items.Count(),
                                [&](auto& row, int i) { row.Init(group.Items.EntryAt(i).value); });
}
void Panel_ServerList::UpdateGroup(const ServerGroup& target, int recommendedID) {
  for (auto& row : mGroupGrid->AllBelow<ListItem_ServerGroup>())
    if (row->Info && row->Info->Name == target.Name) {
      // Only the servers are drawn again: the mark on the tabs and the scroll position stay as
      // they are.
      InitItems(*row->Info);
      break;
    }
  // This name comes from the table, not from the manager's recommended server.
  SetRecommand(DataListManager::inst.GetData("ServerList", recommendedID).Name(), true);
}

void Panel_ServerList::SetRecommand(std::string_view text, bool enable) {
  mLabels["Rec"]->object->SetActive(enable);
  mLabels["RecVal"]->SetText(text);
}
void Panel_ServerList::SetRecent(std::string_view text) { mLabels["RecentVal"]->SetText(text); }

Ref<ServerGroup> Panel_ServerList::GetFirGroup() {
  for (auto& [name, group] : Servers().Groups)
    if (!group->Items.Empty()) return group;
  return nullptr;
}
Ref<ServerGroup> Panel_ServerList::GetRecommandGroup() {
  auto server = Servers().GetRecommand();
  return server ? server->Group : nullptr;
}
void Panel_ServerList::SortGruopById(OrderedMap<std::string, Shared<ServerGroup>>& groups) {
  // Holds the groups while the map is emptied; the map is then refilled in the sorted order.
  std::vector<Shared<ServerGroup>> sorted;
  for (auto& [name, group] : groups) sorted.push_back(group);
  // Descending ids: the recent tab with 9999 comes first, then for example 3, 2, 1.
  std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a->ID > b->ID; });
  groups.Clear();
  for (auto& group : sorted) groups.Set(group->Name, group);
}

// --- rows ---

void ListItem_ServerGroup::Created() {
  mName = Child<Label>("Label_Name");
  mSelect = Child<Sprite>("Sprite_Select");
  Clicks({{"Bg", &ListItem_ServerGroup::OnGroupClick}});
}
void ListItem_ServerGroup::Init(Ref<ServerGroup> group) {
  Info = group;
  mName->SetText(group->Name);
}
void ListItem_ServerGroup::Select(bool isSelected) { mSelect->SetEnabled(isSelected); }
void ListItem_ServerGroup::OnGroupClick() {
  OnGroupChange(Info->Name);
  UI::GetPanel<Panel_ServerList>()->SetRecommand(RecommendedName(), true);
}

void ListItem_ServerItem::Created() {
  mName = Child<Label>("Label_Name");
  mStatus = Child<Sprite>("Sprite_Status");
  mRecommand = Child<Sprite>("Sprite_Recommand");
  Clicks({{"Bg", &ListItem_ServerItem::OnItemClick}});
}
void ListItem_ServerItem::Init(Shared<ServerItem> item) {
  // In the order of ServerItem::State, from Lock as gray to Busy as red; a new state needs its
  // lamp at the same index.
  static constexpr std::string_view lamps[] = {"gray", "green", "yellow", "red"};
  Info = item;
  mName->SetText(item->Name);
  const auto state = static_cast<std::size_t>(item->StateInfo);
  // A state beyond the table keeps the sprite it had. A negative one turns into a huge index and
  // is caught as well.
  if (state < std::size(lamps)) mStatus->SetSpriteName(lamps[state]);
  mRecommand->SetEnabled(item->Recommand);
  object->SetActive(!item->Hide);
}
void ListItem_ServerItem::OnItemClick() {
  // Stored before the login panel is told to update, so that the new choice is already in place.
  Servers().CurServer = Info;
  UI::SetVisiblePanel<Panel_ServerList>(false);
  UI::GetPanel<Panel_Login>()->UpdateServerIP();
  UI::SetVisiblePanel<Panel_Login>(true);
}
