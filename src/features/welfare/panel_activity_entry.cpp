/*
 * Sorts the activity table into tabs once, on waking, and shows one tab at a time as rows that can
 * be joined or opened in full. Opening, tab clicks and PageNow all go through SwitchTab, which
 * picks between the refilled grid and the separate holiday page. Rows work out for themselves
 * whether they are open, and the panel has them do so again on each currency change between OnOpen
 * and OnClose.
 */
#include "features/welfare/panel_activity_entry.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "net/requests/camps.h"
#include "player/coin.h"
#include "player/player.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_ActivityEntry)
COMPONENT(ListItem_ActivityTab)
COMPONENT(ListItem_ActivityEntry)
COMPONENT(ListItem_ActivityHoliday)

static constexpr int HolidayTab = 3;

void Panel_ActivityEntry::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_ActivityEntry::OnButtonClose}});
  Follow(RefreshTimer::Minute);
  Init();
}

// Runs once, from OnAwake. The maps are only appended to, so a second run would list each activity
// twice. Holidays are picked out of the finished tab 3, which is why that pass comes last.
void Panel_ActivityEntry::Init() {
  NET::GAME_REQ::Request_CampOpenCelebrity();  // only celebrities may join the war between servers
  if (auto activities = DataListManager::inst.GetDataList("Activity"))
    for (Row row : *activities) AddToTabDic(row);
  if (const auto* rows = tabDic.Find(HolidayTab))
    for (const Row& row : *rows) AddToHolidayDic(row);
}

void Panel_ActivityEntry::OnOpen() {
  SwitchTab(tabDic.Empty() ? 0 : tabDic.EntryAt(0).key);
  // OnClose takes this off again with the same object and method; the two must stay alike, or the
  // closed panel would go on refreshing.
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_ActivityEntry::OnInvalidate);
}

Callback<void()> Panel_ActivityEntry::PageNow() {
  // The tab is captured by value, so the callback returns to the tab shown now even if another is
  // chosen before it runs.
  return Bind(this, [this, tab = m_tab] { SwitchTab(tab); });
}
void Panel_ActivityEntry::OnClose() { PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_ActivityEntry::OnInvalidate); }

void Panel_ActivityEntry::OnInvalidate() {
  for (auto& row : object->AllBelow<ListItem_ActivityEntry>()) Guarded("activity", [&] { row->OnInvalidate(); });
}

void Panel_ActivityEntry::SwitchTab(int tabIdx) {
  m_tab = tabIdx;
  FillList<ListItem_ActivityTab>(Child("TabGroup"), tabDic.Count(), [&](auto& tab, int i) {
    const int id = tabDic.EntryAt(i).key;
    tab.Init(id, id == m_tab, Bind(this, [this, id] { SwitchTab(id); }));
  });

  const bool isHoliday = tabIdx == HolidayTab;
  Child("ScrollView/Grid")->SetActive(!isHoliday);
  Child("ScrollView/tab3Grid")->SetActive(isHoliday);
  if (isHoliday) {
    // The holiday page is built only while it is empty; later visits keep its rows and need the
    // refresh below. Rows in the other branch refresh themselves in Init.
    if (Child("ScrollView/tab3Grid")->ChildCount() == 0) BuildHolidays();
    Invalidate();
  } else {
    const auto* rows = tabDic.Find(tabIdx);
    FillList<ListItem_ActivityEntry>(Child("ScrollView/Grid"), rows ? rows->Count() : 0,
                                     [&](auto& row, int i) { row.Init((*rows)[i]); });
  }
  Child<ScrollView>("ScrollView")->Reset();
}

// From the top left corner down: each holiday's heading, then its activities as the other tabs have them.
void Panel_ActivityEntry::BuildHolidays() {
  auto page = Child("ScrollView/tab3Grid");
  const auto grid = Child<Grid>("ScrollView/Grid");
  const float width = grid->cellWidth, height = grid->cellHeight;
  // Height used so far, counted downwards, so y is its negative. With two cells of 400 by 100 per
  // line and a heading of 168, the first row moves it to 268 and sits at x 200, y -218. The second
  // shares that line at x 600, and a third moves it to 368.
  float top = 0;
  for (auto& [id, rows] : holidayDic) {
    auto heading =
        UI::CreateListItem<ListItem_ActivityHoliday>(page, {width * static_cast<float>(grid->perLine) / 2, -top, 0});
    top += heading->Init(DataListManager::inst.GetData("ActivityInfo", id));
    for (int i = 0; i < rows.Count(); ++i) {
      const int column = i % grid->perLine;
      if (column == 0) top += height;
      const Vector3 place{(static_cast<float>(column) + 0.5f) * width, height / 2 - top, 0};
      auto row = UI::CreateListItem<ListItem_ActivityEntry>(page, place);
      Guarded("activity", [&] { row->Init(rows[i]); });
    }
  }
}

void ListItem_ActivityTab::Init(int tab, bool isChosen, Callback<void()> click) {
  m_click = std::move(click);
  const Row row = DataListManager::inst.GetData("ActivityTab", tab);
  for (auto& label : object->AllBelow<Label>(true)) label->SetText(row ? row.Name() : ToText(tab));
  Child("on")->SetActive(isChosen);
  Child("off")->SetActive(!isChosen);
}

float ListItem_ActivityHoliday::Init(const Row& holiday) {
  constexpr int AroundText = 100, Gap = 8;
  Child<Label>("Name")->SetText(holiday.Get("HolidayName"));
  Child<Label>("Time")->SetText(holiday.Get("EndTime"));
  auto detail = Child<Label>("Detail");
  detail->SetText(holiday.Get("Description"));
  // The text must be set before this, as its height sizes the background: a text 60 high gives a
  // background of 160, and 168 is returned to leave the gap.
  Child<Sprite>("Bg")->SetHeight(detail->Height() + AroundText);
  return static_cast<float>(detail->Height() + AroundText + Gap);
}

// --- an activity

void ListItem_ActivityEntry::Created() { Clicks({{"Join", &ListItem_ActivityEntry::OnJoinClick}}); }

void ListItem_ActivityEntry::Init(const Row& activity) {
  myData = {activity};
  UI::UpdateItemIconSprite(Child<Sprite>("Sprite_Icon"), activity.Get("Atlas"), activity.Get("Icon"));
  Child<Label>("Label_Name")->SetText(activity.Get("ActivityName"));
  Child<Label>("Label_Reward")->SetText(activity.Get("Reward"));
  OnInvalidate();
}

void ListItem_ActivityEntry::OnInvalidate() {
  if (!PLAYER::CurrentActorInfo()) return;
  Child<Label>("Label_Count")->SetText(myData.CountText());
  // Empty means open. The level is tested first, so an activity that is both locked and out of
  // hours names the level. Any text here replaces the join label and disables the button.
  std::string closed;
  if (myData.IsLevelLocked()) closed = Format("[ff0000]{0}[-]{1}", myData.OpenLevel(), TEXT::LABEL(5186));
  else if (const std::string time = myData.GetOpenTime(); !time.empty()) closed = time + TEXT::LABEL(4029);
  Child<Label>("Sprite_Join/Label_Open")->SetText(closed);
  Child("Sprite_Join/Label_JoinText")->SetActive(closed.empty());
  UI::SetUsable(Child("Sprite_Join"), closed.empty());
}

void ListItem_ActivityEntry::OnJoinClick() {
  // The detail screen comes through here too. The calendar stays up when Join returns false.
  if (myData.Join()) UI::HidePanel<Panel_ActivityEntry>();
}

void ListItem_ActivityEntry::Clicked() {
  UI::GetPanel<Panel_ActivityDetail>()->Init(this, myData);
  UI::SetVisiblePanel<Panel_ActivityDetail>(true);
}
