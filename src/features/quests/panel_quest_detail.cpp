/*
 * Runs a screen with two tabs: quests with the details of the chosen one, and the camp's daily
 * quests. The page noted by SetTabIndex goes through OnOpen to the tab bar, and OnTabChange then
 * swaps the pages and fills the one shown. Rows of the first tab call Select, which keeps the
 * chosen row in curItem for the button that follows the quest. Both lists are drawn from
 * QuestManager's dictionaries at each fill, so the choice has to be found again each time.
 */
#include "features/quests/panel_quest_detail.h"

#include "actors/npc/panel_npc_history.h"
#include "app/steps.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/scroll_view.h"
#include "engine/controls/toggle.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/world/collider.h"
#include "features/quests/quest_manager.h"
#include "features/quests/quest_rows.h"
#include "notify/red_event_manager.h"
#include "player/function_router.h"
#include "ui/rewards.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_QuestDetail)

GuideCallBackWrapper Panel_QuestDetail::GuideDoneList;
static const GuideKeys kKeysOfQuestDetail(Panel_QuestDetail::GuideDoneList, "questcamp_click");

static const PLAYER::FunctionScreen kScreen("Panel_QuestDetail", &Panel_QuestDetail::SetTabIndex);

void Panel_QuestDetail::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  page1 = Child("quest1");
  m_campQuestsPage = Child("quest2");
  grid1 = Child<Grid>("quest1/ScrollView/Grid");
  grid2 = Child<Grid>("quest2/ScrollView/Grid");
  rewardGrid = Child("quest1/detail/rewards/rewardGrid");
  detail = Child("quest1/detail");
  empty = Child("quest2/empty");
  m_tabs = Child<TabBar>("TabGroup");
  m_tabs->chosen = Bind(this, &Panel_QuestDetail::OnTabChange);
  Follow(QuestManager::Progress);
  Clicks({{"Close", &Panel_QuestDetail::OnButtonClose},
          {"DoQuest", &Panel_QuestDetail::OnQuestClick},
          {"People", &Panel_QuestDetail::OnPeopleClick}});
}

void Panel_QuestDetail::OnPeopleClick() { UI::SetVisiblePanel<Panel_NPCHistory>(true); }

void Panel_QuestDetail::OnOpen() {
  // The noted page serves for one opening: exchange puts Quests back, so the next one starts on
  // the first tab unless SetTabIndex is called again. A number that is neither page leaves the tab
  // bar as it is.
  const int page = std::exchange(tabIndex, Quests);
  if (page == Quests || page == CampQuests) m_tabs->Choose(page);
}
// Takes back the higher layer that QuietArrival::CampQuests gives the panel, or it would still be
// there at the next opening.
void Panel_QuestDetail::OnClose() { object->SetLayer(Layer::UI, Reach::Tree); }
void Panel_QuestDetail::OnInvalidate() {
  // The camp's tab is left out here; it is refilled through UpdateTab2.
  if (m_tabs->Index() == Quests) InitTab1();
}
void Panel_QuestDetail::ShowQueslPanel() {
  // The page is noted before the panel is shown because OnOpen uses it up.
  UI::GetPanel<Panel_QuestDetail>()->SetTabIndex(CampQuests);
  UI::SetVisiblePanel<Panel_QuestDetail>(true);
}
// On arrival, a camp quest that only has to be handed in is shown above everything else.
void QuietArrival::CampQuests() {
  if (!QuestManager::RedDot()) return;
  RedEventManager::Raise(RedEvent::CampDaily);
  Panel_QuestDetail::ShowQueslPanel();
  UI::GetPanel<Panel_QuestDetail>()->object->SetLayer(Layer::UI_Overstory, Reach::Tree);
}
// The kill list is brought up to date either way, since InitTab2 ends with the same call.
void Panel_QuestDetail::UpdateTab2() {
  if (IsVisible() && m_tabs->Index() == CampQuests) InitTab2();
  else PLAYER::UpdateKillMonsterList();  // the rows are made when their tab opens
}
void Panel_QuestDetail::SetTabEvent(int tab, bool enable) {
  Child("TabGroup/Tab" + ToText(tab) + "/event")->SetActive(enable);
}

void Panel_QuestDetail::OnTabChange(int page) {
  curItem = nullptr;  // it begins at the top
  page1->SetActive(page == Quests);
  m_campQuestsPage->SetActive(page == CampQuests);
  if (page == Quests) InitTab1();
  else InitTab2();
}

// --- the story

void Panel_QuestDetail::InitTab1() {
  // The id is read before FillList, which may give the chosen row another quest. 0 stands for no
  // choice.
  const int chosen = curItem ? curItem->quest->ID : 0;
  std::vector<Shared<Quest>> quests;
  for (auto& [id, quest] : QuestManager::questDic)
    if (quest->CanShow() && !quest->IsActivityType()) quests.push_back(quest);
  FillList<ListItem_QuestNew>(grid1, static_cast<int>(quests.size()), [&](auto& row, int i) {
    row.OnInit(quests[i], Bind(this, [this, chosen = Ref<ListItem_QuestNew>(&row)] { Select(chosen); }));
  });
  detail->SetActive(!quests.empty());
  // The old row may show another quest by now, so Select must not treat it as the previous choice.
  // With an empty list this also leaves OnQuestClick with nothing to follow.
  curItem = nullptr;
  if (quests.empty()) return;
  // The quest chosen before is chosen again if it is still listed. With ids 12, 15 and 20 and 15
  // chosen, place is 1; if 15 has gone, find ends at place 2 of the two that remain, which is past
  // the end, and row 0 is taken.
  const auto place = std::ranges::find(quests, chosen, [](auto& quest) { return quest->ID; }) - quests.begin();
  Select(grid1->object->Child(place < std::ssize(quests) ? static_cast<int>(place) : 0)->Get<ListItem_QuestNew>());
}

void Panel_QuestDetail::Select(Ref<ListItem_QuestNew> row) {
  if (curItem) curItem->Select(false);
  curItem = row;
  row->Select(true);
  const Quest& quest = *row->quest;
  // Only kill and collect quests get a count such as " (3/10)" behind the objective, and a
  // finished quest shows its completion text without one.
  const bool counts = quest.IsKillType() || quest.IsCollectType();
  const std::string count = " (" + ToText(quest.CurCount) + "/" + ToText(quest.TotalCnt()) + ")";
  mLabels["Title"]->SetText(quest.Name());
  mLabels["Content"]->SetText(quest.IsComplete ? quest.Complete() : quest.Objective() + (counts ? count : ""));
  mLabels["Detail"]->SetText(quest.Detail());

  // Experience, gold, items.
  auto& rewards = quest.RewardList;
  // The first two rewards have labels of their own; a list that is too short or an empty entry
  // shows "0".
  for (int i : {0, 1})
    mLabels[i == 0 ? "EXP" : "Gold"]->SetText(i < rewards.Count() && rewards[i] ? rewards[i]->Num : "0");
  FillRewards(rewardGrid, UI::RewardsOf(rewards, 2));
}

void Panel_QuestDetail::OnQuestClick() {
  if (!curItem) return;
  PLAYER::FollowQuest(curItem->quest);
  CloseAll();
}

// --- the camp

void Panel_QuestDetail::InitTab2() {
  // Each fill of the camp's tab reports to the guide, whether or not there are quests to list.
  GuideDoneList.Done();
  QuestManager::ReflushOrder();
  std::vector<Shared<Quest>> quests;
  for (auto& [id, quest] : QuestManager::campDailyDic)
    if (quest->CanShow()) quests.push_back(quest);
  FillList<ListItem_Quest2>(grid2, static_cast<int>(quests.size()), [&](auto& row, int i) { row.OnInit(quests[i]); });
  empty->SetActive(quests.empty());
  // With nothing to list, the text depends on whether the camp's quests are open yet. Otherwise
  // the scroll view is reset only when the first quest is ready to be handed in.
  if (quests.empty())
    mLabels["Open"]->SetText(
        TEXT::LABEL(QuestManager::IsCampDailyQuestOpen() ? "CampDailyQuestDone" : "GuideCampQuest"));
  else if (quests[0]->IsComplete) grid2->object->GetAbove<ScrollView>()->Reset();
  PLAYER::UpdateKillMonsterList();
}
