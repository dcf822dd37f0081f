/*
 * Shows the day's quests, the activity points they bring and the chests those points open. A
 * redraw refreshes and sorts the quests, brings the chests' states up to date, and then draws the
 * bar and the next chest from the lists in ActivityManager, which the whole screen shares. A quest
 * row chooses by the quest's type where its button leads; a chest only opens its preview. Chests
 * are claimed by the screen's own button, and the answer is judged by what was noted at the tap.
 */
#include "features/welfare/panel_activity.h"

#include "app/popups.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/slider.h"
#include "engine/controls/taps.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/items/panel_box_preview.h"
#include "features/quests/quest_manager.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/panel_welfare_activity.h"
#include "features/welfare/calendar_activity.h"
#include "features/welfare/panel_activity_reward.h"
#include "features/welfare/panel_activity_reward_info.h"
#include "features/welfare/welfare.h"
#include "net/messages/welfare.h"
#include "player/actor_info.h"
#include "player/bag.h"
#include "player/card_info.h"
#include "player/function_router.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/notices.h"
#include "ui/text_format.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(Panel_Activity)
COMPONENT(ListItem_Activity)
COMPONENT(ListItem_ActivityBox)

void Panel_Activity::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"Close", &Panel_Activity::OnButtonClose}, {"GetReward", &Panel_Activity::OnGetRewardClick}});
  Follow(RefreshTimer::Minute);
}

void Panel_Activity::OnInvalidate() {
  ShowQuests();
  // The states are brought up to date before the chests and the next reward are drawn from them.
  ActivityManager::CheckBoxState();
  Child("Chests")->SetActive(!ActivityManager::boxList.empty());
  ShowChests();
  ShowNextChest();
  Child<Label>("Label_TodayActivityValue")
      ->SetText(Format("{0}/{1}", ActivityManager::curActivityValue, ActivityManager::ActivityValueMax()));
}

void Panel_Activity::ShowQuests() {
  auto& quests = ActivityManager::questList;
  // Each quest's state is refreshed before the sorting, and the rows are filled after it, so that
  // order and look agree.
  for (auto& quest : quests) quest->InitState();
  ActivityManager::SortQuestList();
  FillList<ListItem_Activity>(Child("ScrollView/Grid"), quests.Count(), [&](auto& row, int i) { row.Init(quests[i]); });
}

// The bar has gaps under the chest marks, so the points are mapped onto the visible stretch
// between two marks. With thresholds 20, 40, 60, 80, 100 and 50 points, the third stretch is half
// full: 0.3 + 0.5 × 0.209 = 0.4045.
float Panel_Activity::SliderPosition(const List<int>& thresholds, int value) {
  // The stretches of the bar before and between the marks.
  constexpr std::pair<float, float> stretches[] = {
      {0, 0.026f}, {0.087f, 0.261f}, {0.3f, 0.509f}, {0.55f, 0.724f}, {0.78f, 1}};
  // The stretches fit exactly five chests; any other number leaves the bar empty.
  if (thresholds.size() != std::size(stretches)) return 0;
  // Walks down to the first threshold still ahead. A value equal to a threshold belongs to the
  // stretch after it, so 40 points start the third one at 0.3.
  int next = thresholds.Count() - 1;
  while (next > 0 && value < thresholds[next - 1]) --next;
  const auto from = static_cast<float>(next > 0 ? thresholds[next - 1] : 0);
  const float gap = static_cast<float>(thresholds[next]) - from;
  const auto [start, end] = stretches[next];
  // Equal or falling thresholds leave no distance to divide by, so the stretch is either full or
  // empty.
  if (gap < 1) return value >= thresholds[next] ? end : start;
  return start + (static_cast<float>(value) - from) / gap * (end - start);
}

void Panel_Activity::ShowChests() {
  List<int> thresholds;
  for (auto& box : ActivityManager::boxList) {
    // The number of thresholds gathered so far is also the index of the chest's widget, so the
    // push has to come after this line.
    Child("Chests/boxList")->Child(thresholds.Count())->Get<ListItem_ActivityBox>()->OnInvalidate(box);
    thresholds.push_back(box->MyActivityValue);
  }
  Child<Slider>("Chests/Progress")->SetValue(SliderPosition(thresholds, ActivityManager::curActivityValue));
}

void Panel_Activity::ShowNextChest() {
  auto next = ActivityManager::PreBox();
  Child("Chests/Next")->SetActive(bool(next));
  Child("Chests/Label_OverActive")->SetActive(!next);
  if (!next) return;
  auto& rewards = next->RewardList;
  // At most three rewards fit here, however many the chest holds.
  FillList<ListItem_ItemCell>(Child("Chests/Next/curBox/Grid"), std::min(rewards.Count(), 3), [&](auto& slot, int i) {
    ItemLook look = LookOf(*rewards[i]);
    look.count = "x" + UI::CellAmount(ToText(rewards[i]->pileNum));
    slot.cell->Show(look);
    // The tap comes long after this loop, so the reward is captured by value; the slot is captured
    // by reference and is also what the callback is bound to.
    slot.cell->click =
        Bind(&slot, [reward = rewards[i], &slot] { Panel_ActivityRewardInfo::Show(reward, slot.object); });
  });
  const bool isDue = ActivityManager::CanOpenBox();
  UI::SetGrey(Child("Chests/Next/Sprite_GetReward"), !isDue);
  Child("Chests/Next/Sprite_GetReward/Sprite_Event")->SetActive(isDue);
}

void Panel_Activity::OnGetRewardClick() {
  auto box = ActivityManager::CurBox();
  if (!box) return;
  // Both notes are taken before the request, because the answer comes later, when the pack and the
  // points may have changed. Neither one stops the request.
  isPackFull = !PLAYER::CheckPackageVolume(box->RewardList.Count());
  m_wasDue = ActivityManager::CanOpenBox();
  ActivityBox::GetReward(Bind(this, &Panel_Activity::GetRewardResult));
}

// An empty answer to a chest that wasn't due is explained first. Otherwise a pack that was full at
// the tap takes precedence over the usual notice of a reward.
void Panel_Activity::GetRewardResult(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  if (!m_wasDue && m.Rewards.empty()) UI::FloatingMessage("ActivityBoxNotDue");
  else if (isPackFull) UI::FloatingMessage("PackFullBuy");
  else UI::TellRewardTaken();
}

void Panel_Activity::GetResResult(const ActivityQuest& quest, const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  constexpr const char* names[] = {"", "体力", "扫荡券", "钻石", "钻石"};
  // The quest's type is the index into the names, the last two of which are the same. A type
  // outside the table gets an empty name instead of reading past its end.
  const char* name = quest.ActiveType >= 0 && quest.ActiveType < std::ssize(names) ? names[quest.ActiveType] : "";
  std::vector<GameManager::Gain> gains;
  for (auto& reward : m.Rewards)
    if (reward.Number > 0) gains.push_back({name, ToText(reward.Number)});
  // Has to be asked before the list is moved away in the next line.
  if (gains.empty()) UI::FloatingMessage("ActivityNothingDue");
  GameManager::UpdateMsgDetail(std::move(gains), 1);
}

// --- a quest

namespace {

bool IsCardQuest(const ActivityQuest& quest) {
  return quest.ActiveType == ActivityQuest::MonthCard || quest.ActiveType == ActivityQuest::WeekCard;
}
bool LeadsElsewhere(const ActivityQuest& quest) {
  return quest.ActiveType == ActivityQuest::Elsewhere || quest.ActiveType == ActivityQuest::ExpDungeon;
}

std::string_view IconOfQuest(const ActivityQuest& quest) {
  const std::string_view icon = DataListManager::inst.GetData("Quest", quest.Id).Get("ActivityIcon");
  return icon.empty() ? "quest" : icon;
}

void GoToFunction(int function) {
  // Only a screen that really opened gets the way back; if OpenPanel gives none, this one stays as
  // it is.
  if (auto screen = PLAYER::OpenPanel(function)) screen->OnCloseEvent = UI::GetPanel<Panel_Activity>()->StepAside();
}

void ShowMemberCards() {
  Ptr<Panel_WelfareActivity> screen;
  if (GiftPacks::IsNewRechargeMode()) screen = UI::GetPanel<Panel_WelfareActivityNew>();
  else screen = UI::GetPanel<Panel_WelfareActivity>();
  // The target is named before the screen is shown, so that it can open there.
  screen->TargetName = "Permanent";
  screen->SetVisible(true);
}

}  // namespace

void ListItem_Activity::Created() { Clicks({{"Func", &ListItem_Activity::OnFuncClick}}); }

void ListItem_Activity::Init(Shared<ActivityQuest> quest) {
  myInfo = quest;
  const bool isLocked = quest->MyState == ActivityState::Lock;
  // A finished card quest isn't drawn as done: it keeps its colour and its button, which leads to
  // the cards.
  const bool isDone = quest->MyState == ActivityState::Finish && !IsCardQuest(*quest);
  Child<Sprite>("Info/Sprite_Icon")->SetSpriteName(IconOfQuest(*quest));
  Child<Label>("Info/Label_Name")->SetText(quest->Name);
  Child<Label>("Info/Label_Value")->SetText(Format("{0} +{1}", TEXT::LABEL("ActivityTableValue"), quest->Value));
  Child<Label>("Info/Label_Count")->SetText(Format("{0}/{1}", quest->Count, quest->CountMax));
  UI::SetGrey(Child("Info"), isDone || isLocked);
  Child("lock")->SetActive(isLocked);
  Child("ok")->SetActive(isDone);
  Child("Sprite_Func")->SetActive(!isDone && !isLocked);

  // Stamina has hours of its own, so an active stamina quest offers a claim only while its window
  // is open. Quests that lead elsewhere never show a claim.
  const bool mayClaim = quest->ActiveType != ActivityQuest::Stamina || StaminaWindow::CanGetPhysical();
  ShowButton(quest->MyState == ActivityState::Active && !LeadsElsewhere(*quest) && mayClaim);
}

// Chooses one of three captions: claim, go there, or look. It reads myInfo, so Init must have set
// the quest before.
void ListItem_Activity::ShowButton(bool isClaim) {
  m_isClaim = isClaim;
  Child("chosen")->SetActive(isClaim);
  Child<engine::Costly>("Sprite_Func")->SetEnabled(!isClaim);  // which takes nothing
  Child<Label>("Sprite_Func/Label_Func")
      ->SetText(TEXT::LABEL(isClaim                   ? "ActivityGetReward"
                            : LeadsElsewhere(*myInfo) ? "PetWay2Go"
                                                      : "ActivityCheck"));
}

void ListItem_Activity::OnFuncClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // Stamina and sweep tickets share the reward dialog. The screen is hidden for the dungeon only
  // if entering succeeds, and the types not listed, such as the two cards, go to the member cards.
  switch (myInfo->ActiveType) {
    case ActivityQuest::Elsewhere: return GoToFunction(myInfo->PanelID);
    case ActivityQuest::Stamina:
    case ActivityQuest::SweepTickets: Panel_ActivityReward::Show(myInfo); break;
    case ActivityQuest::ExpDungeon:
      if (EnterExpDungeon()) UI::HidePanel<Panel_Activity>();
      break;
    default: ShowMemberCards();
  }
}

// A tap on the row itself answers only for a locked quest and names the first thing in the way,
// the level before the story.
void ListItem_Activity::Clicked() {
  if (myInfo->MyState != ActivityState::Lock) return;
  if (PLAYER::CurrentActorInfo()->level < myInfo->OpenLevel)
    return UI::FloatingBox(Format(TEXT::MESSAGE("Condition1"), myInfo->OpenLevel));
  const auto story = QuestManager::curMainQuest;
  // A quest whose story task already lies behind the player, yet is still locked, is simply
  // closed: task 90 with the story at 100. Task 120 would be named below as the one to finish.
  if (!story || myInfo->OpenTaskId < story->ID) return UI::FloatingMessage("Function_Closed");
  const Row quest = DataListManager::inst.GetData("Quest", myInfo->OpenTaskId);
  UI::FloatingBox(Format(TEXT::MESSAGE("Condition2"), quest.GetString("caption_title")));
}

// --- a chest

void ListItem_ActivityBox::OnInvalidate(Shared<ActivityBox> box) {
  // Kept for Clicked, which hands the same chest to the preview.
  myInfo = box;
  const bool isReceived = box->MyState == ActivityBoxState::Received;
  Child("highlight")->SetActive(box->MyState == ActivityBoxState::Active);
  Child("mark/light")->SetActive(ActivityManager::curActivityValue >= box->MyActivityValue);
  Child("ok")->SetActive(isReceived);
  UI::SetGrey(Child("chest"), isReceived);
  auto value = Child<Label>("value");
  value->SetText(ToText(box->MyActivityValue));
  constexpr Color Passed{1, 231 / 255.f, 209 / 255.f}, Ahead{167 / 255.f, 146 / 255.f, 128 / 255.f};
  value->SetColour(box->MyActivityValue < ActivityManager::curActivityValue ? Passed : Ahead);
}

void ListItem_ActivityBox::Clicked() {
  // The preview gets its chest before it is shown, so it doesn't open on an earlier one.
  UI::GetPanel<Panel_BoxPreview>()->myInfo = myInfo;
  UI::SetVisiblePanel<Panel_BoxPreview>(true);
}
