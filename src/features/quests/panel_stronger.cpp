/*
 * Draws pages of advice: a tab for each page, the unlocked lines of the current page with their
 * verdicts, and its routes. Tab clicks, SetIndex and OnInvalidate all lead to ChangeCur, which
 * fills the three lists from StrongerManager::Dic. m_current holds the key of the page and
 * outlives a closing, so the panel opens where it was left. A click on a line opens
 * Panel_StrongerDetail, and one on a route passes its name to StrongerRoute.
 */
#include "features/quests/panel_stronger.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quests/fighting_pets.h"
#include "features/quests/panel_stronger_detail.h"
#include "features/quests/stronger_routes.h"
#include "features/quests/stronger_texts.h"
#include "player/function_router.h"
#include "player/verification.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_Stronger)
COMPONENT(ListItem_StrongerItem)
COMPONENT(ListItem_StrongerCondition)
COMPONENT(ListItem_StrongerGoTo)

static const PLAYER::FunctionScreen kStronger("Panel_Stronger", &Panel_Stronger::SetIndex);

void Panel_Stronger::OnAwake() {
  UI::AddPanel(this);
  m_tabs = Child<Grid>("ScrollView/Grid");
  m_conditions = Child<Grid>("conditions/Grid");
  m_routes = Child<Grid>("routes/Grid");
  Clicks({{"Close", &Panel_Stronger::OnButtonClose}});
  Follow(RefreshTimer::Minute);  // some ways have their hours, others open once a day
}
void Panel_Stronger::OnInvalidate() {
  auto& pages = StrongerManager::Dic;
  if (pages.Count() == 0) return;
  // A key that is not in Dic, such as the empty one at the start, falls back to the first page;
  // ChangeCur needs a key that exists.
  if (!pages.Contains(m_current)) m_current = (*pages.begin()).key;
  ChangeCur(m_current);
}

// While the panel is hidden only the key is noted, and OnOpen draws the page later. An index that
// no page has leaves the choice as it was.
void Panel_Stronger::SetIndex(int index) {
  for (auto& [key, info] : StrongerManager::Dic)
    if (info->Index == index) m_current = key;
  if (IsVisible()) ChangeCur(m_current);
}
// Tabs and pages are matched by position, so the tabs must already have been filled from Dic in
// the same order. That is why ChangeCur calls this after its first FillList.
void Panel_Stronger::ShowRedDots() {
  int i = 0;
  for (auto& [name, info] : StrongerManager::Dic)
    m_tabs->object->Child(i++)->Get<ListItem_StrongerItem>()->SetRedEvent(info->NeedsWork());
}

// The level at which the first line of a page opens.
static std::string OpensAt(const StrongerInfo& page) {
  // Starting from the largest int lets any real level replace it: lines that open at 30, 25 and 40
  // give 25. A page without lines would show that largest int, so the caller asks only when there
  // are some.
  int first = std::numeric_limits<int>::max();
  for (auto& [index, item] : page.Items)
    first = std::min(first, Verification::GetLimitLevel(item->row.GetInt("LimitID")));
  return ToText(first) + TEXT::LABEL("LevelOpen");
}
void Panel_Stronger::ChangeCur(const std::string& key) {
  m_current = key;
  std::vector<Shared<StrongerInfo>> pages;
  for (auto& [name, info] : StrongerManager::Dic) pages.push_back(info);
  // All tabs are filled again, which moves the selection mark from the old page to the new one.
  FillList<ListItem_StrongerItem>(m_tabs, static_cast<int>(pages.size()), [&](auto& tab, int i) {
    tab.Init(*pages[i], Bind(this, [this, name = pages[i]->Name] { ChangeCur(name); }));
    tab.SetSelect(pages[i]->Name == key);
  });

  ShowRedDots();

  const StrongerInfo& page = *StrongerManager::Dic.At(key);
  Child<Label>("Label_Page")->SetText(page.NameCN);
  std::vector<Shared<StrongerItemInfo>> open;
  for (auto& [index, item] : page.Items)
    if (item->Unlock()) open.push_back(item);
  // The opening level appears only when the page has lines and all of them are locked; in other
  // cases the empty text clears what an earlier page left.
  Child<Label>("Label_None")->SetText(open.empty() && page.Items.Count() ? OpensAt(page) : "");
  FillList<ListItem_StrongerCondition>(m_conditions, static_cast<int>(open.size()),
                                       [&](auto& row, int i) { row.Init(open[i]); });
  FillList<ListItem_StrongerGoTo>(m_routes, static_cast<int>(page.GotoList.size()),
                                  [&](auto& row, int i) { row.Init(page.GotoList[i]); });
}

// --- rows

void ListItem_StrongerItem::Created() { Clicks({{"Bg", &ListItem_StrongerItem::OnItemClick}}); }
void ListItem_StrongerItem::Init(const StrongerInfo& info, Callback<void()> select) {
  m_select = std::move(select);
  Child<Sprite>("Sprite_Icon")->SetSpriteName("stronger_" + info.Name);
  Child<Label>("Label_Name")->SetText(info.NameCN);
}
void ListItem_StrongerItem::SetSelect(bool enable) { Child("Sprite_Select")->SetActive(enable); }
void ListItem_StrongerItem::SetRedEvent(bool enable) { Child("event")->SetActive(enable); }

void ListItem_StrongerGoTo::Created() { Clicks({{"Btn", &ListItem_StrongerGoTo::OnGo}}); }
void ListItem_StrongerGoTo::Init(const StrongerGoTo& route) {
  m_name = route.Name;
  // The text says why the route is closed. An empty one means it is open, so the player sees
  // either the reason or the button.
  const std::string closed = StrongerRoute::Closed(m_name);
  Child<Sprite>("Sprite_Icon")->SetSpriteName(route.Icon);
  Child<Label>("Label_Dec")->SetText(route.Dec);
  Child<Label>("Label_Tip")->SetText(closed);
  Child("Sprite_Btn")->SetActive(closed.empty());
}
void ListItem_StrongerGoTo::OnGo() { StrongerRoute::Go(m_name); }

void ListItem_StrongerCondition::Created() { Clicks({{"Bg", &ListItem_StrongerCondition::OnItemClick}}); }
void ListItem_StrongerCondition::Init(Shared<StrongerItemInfo> info) {
  using enum StrongerItemInfo::State;
  // Kept for the click, which passes the same line on to the detail panel. Below, the order of the
  // states matters: everything up to NonePass gets the reminder, MinPass the middle picture, and
  // whatever is left the best one.
  m_info = info;
  // The pictures of the three verdicts are named by texts.
  const char* verdict = info->Status <= NonePass  ? "StrongRemind"
                        : info->Status == MinPass ? "StrongPass"
                                                  : "StrongGreat";
  Child<Sprite>("Sprite_PassTitle")->SetSpriteName(TEXT::LABEL(verdict));
  UI::UpdateItemIconSprite(Child<Sprite>("Sprite_Icon"), info->row.Get("Atlas"), info->row.Get("Icon"));
  Child<Label>("Label_Title")->SetText(info->NameCN());
  Child<Label>("Label_Dec")->SetText(StrongerText::Advice(*info));
}
void ListItem_StrongerCondition::OnItemClick() {
  // The detail panel is filled before it is shown. This panel steps aside meanwhile, and what
  // StepAside returns becomes the other's close event, so that the list comes back afterwards.
  UI::GetPanel<Panel_StrongerDetail>()->Init(m_info);
  UI::SetVisiblePanel<Panel_StrongerDetail>(true)->OnCloseEvent = UI::GetPanel<Panel_Stronger>()->StepAside();
}
