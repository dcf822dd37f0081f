/*
 * Keeps the quest list at the side of the screen and the two tabs that swap it with the team's.
 * OnInvalidate brings rows, tip and sizes in line with QuestManager. Which side is open is spread
 * over curBtn, hideQuestPanel and Widget_Team::IsVisible; ShowArrow reads all three, so it has to
 * follow a change to one of them. hideQuestPanel outlives the widget, and CharacterEnd::Tracker
 * clears it.
 */
#include "hud/widget_quest.h"

#include "app/steps.h"
#include "config/game_constants.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/world/collider.h"
#include "features/camps/panel_camp_build.h"
#include "features/quests/guide_manager.h"
#include "features/quests/panel_quest_detail.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_team.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Widget_Quest)

GuideCallBackWrapper Widget_Quest::GuideDoneList, Widget_Quest::GuideBackList;

namespace PLAYER {
static bool hideQuestPanel = false;  // also in the next zone
}

static constexpr float QuestsAside = -350, RowHeight = 80;

void Widget_Quest::OnInit() {
  questGroup = Child("menuGroup/questGroup");
  btnGroup = Child("menuGroup/btnGroup");
  openQuestBtn = Child("menuGroup/btnGroup/openQuest");
  openTeamBtn = Child("menuGroup/btnGroup/openTeam");
  tweenBtn = Child("tweenclose");
  arrow = Child("menuGroup/questGroup/Arrow");
  list = Child("menuGroup/questGroup/ScrollView");
  scrollView = Child<ScrollView>("menuGroup/questGroup/ScrollView");
  grid = Child<Grid>("menuGroup/questGroup/ScrollView/Grid");
  Listen(tweenBtn).click = Bind(this, [this](Ptr<Object>) { OnTweenCloseBtnClick(); });
  Listen(openQuestBtn).click = Bind(this, [this](Ptr<Object>) { ShowQuestClick(); });
  Listen(openTeamBtn).click = Bind(this, [this](Ptr<Object>) { ShowTeamClick(); });
  curBtn = openQuestBtn;
  openTeamBtn->SetActive(false);
  // A list folded in the last zone starts out folded, put in place without a slide.
  if (PLAYER::hideQuestPanel)
    for (auto& group : {questGroup, btnGroup}) group->SetLocalPosition({QuestsAside, 0, 0});
  ShowArrow();
  OnInvalidate();
}
void Widget_Quest::OnInvalidate() {
  PLAYER::UpdateKillMonsterList();
  InitItems();
}
void Widget_Quest::SetRed(bool enable) { openQuestBtn->Find("RedDot")->Get<Sprite>()->SetEnabled(enable); }

// --- the list

// Progress comes all the time, and a finger may be on a row: a row stays as long as its quest keeps its place.
Ptr<Widget_QuestItem> Widget_Quest::RowFor(const Quest& quest, int place) {
  // With rows A, B, C and quest A gone, place 0 wants B but holds A, so all three rows go and B
  // and C are made anew. A quest added at the end costs one new row.
  if (place < grid->object->ChildCount())
    if (const auto row = grid->object->Child(place)->Get<Widget_QuestItem>(); row->quest->ID == quest.ID) return row;
  // Clearing this place and all after it makes the new row the last child, so it lands at the
  // place asked for.
  ClearFrom(place);
  const auto row = UI::CreateObjectItem<Widget_QuestItem>(grid->object);
  // Added when the row is made, not in OnInit, so a row that is kept doesn't gather handlers.
  Listen(row->object).click += Bind(this, &Widget_Quest::OnQuestClick);
  return row;
}
void Widget_Quest::ClearFrom(int place) {
  while (grid->object->ChildCount() > place) engine::Destroy(grid->object->Child(place));
}

void Widget_Quest::InitItems() {
  int quests = 0;
  for (auto& [id, quest] : QuestManager::questDic)
    if (!quest->IsActivityType()) RowFor(*quest, quests++)->OnInit(quest);
  ClearFrom(quests);
  grid->Reposition();
  // The flag is used up here: the list jumps back once after a quest is removed, not with every
  // bit of progress.
  if (std::exchange(PLAYER::questRemoveFlag, false)) scrollView->Reset();
  ShowTip(quests);
  ArrangeFor(quests);
}

// The next feature, below the quests if there is room.
void Widget_Quest::ShowTip(int quests) {
  constexpr int MostBesideTip = 2;
  constexpr float FromX = -270, Seconds = 0.2f;
  if (quests > MostBesideTip) return DestroyGuide();
  // Two quests put the tip 160 below the top of the grid.
  const Vector3 place = grid->object->LocalPosition() - Vector3(0, RowHeight * static_cast<float>(quests), 0);
  const std::string text = QuestManager::GetLevelLimitTips();
  // The same tip is kept and moved with a duration of 0, so frequent updates don't make it slide
  // in again.
  if (m_tip && text == m_tipText) return void(Tween::Position(m_tip, 0, place));  // also while it slides in
  DestroyGuide();
  m_tipText = text;
  if (text.empty()) return;
  auto row = UI::CreateObjectItem<Widget_QuestItem>(list);
  row->OnInit(text, QuestManager::LimitIcon);
  row->object->SetLocalPosition({FromX, place.y, 0});
  Tween::Position(row->object, Seconds, place);
  m_tip = row->object;
}
void Widget_Quest::DestroyGuide() {
  if (m_tip) m_tip->Get<Widget_QuestItem>()->DetroyClose();
  // Let go at once, so that GuideIcon and ShowTip no longer see the closing row.
  m_tip = nullptr;
}
std::string Widget_Quest::GuideIcon() const { return m_tip ? m_tip->Get<Widget_QuestItem>()->m_icon : ""; }

void Widget_Quest::ArrangeFor(int quests) {
  static constexpr int Heights[] = {90, 90, 170, 220};
  const bool more = quests > 3;
  // The last height serves for 3 quests and more: 2 give 170, 5 give 220 together with the arrow
  // and scrolling.
  Child<Sprite>("menuGroup/questGroup/Sprite_QuestBg")->SetHeight(Heights[std::min(quests, 3)]);
  arrow->SetActive(more);
  scrollView->SetEnabled(more);
}

void Widget_Quest::OnQuestClick(Ptr<Object> row) {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // RowFor hooks this handler to quest rows only, not to the tip, which has no quest.
  const auto quest = row->Get<Widget_QuestItem>()->quest;
  if (quest == QuestManager::campBuildQuest && !quest->IsComplete)
    return void(UI::SetVisiblePanel<Panel_CampBuild>(true));
  PLAYER::FollowQuest(quest);
  GuideDoneList.Done();
}

// --- tabs, and out of the way

void Widget_Quest::TakeTouches(bool take) {
  for (auto& button : {tweenBtn, openQuestBtn, openTeamBtn}) button->Get<Collider>()->SetEnabled(take);
}
void Widget_Quest::Slide(Ptr<Object> group, bool shown) {
  constexpr float Seconds = 0.3f;
  Tween::Position(group, Seconds, {shown ? 0 : QuestsAside, 0, 0})->finished +=
      Bind(this, [this] { TakeTouches(true); });
  // No button takes a touch during a slide, so a press can't turn it round halfway; the end of the
  // slide gives them back. Groups that slide together take the same time.
  TakeTouches(false);
}
void Widget_Quest::ShowBtnGroup(bool shown) { Slide(btnGroup, shown); }
void Widget_Quest::Show() {
  curBtn = openQuestBtn;
  PLAYER::hideQuestPanel = false;
  Slide(questGroup, true);
  ShowArrow();
}
void Widget_Quest::Hide() {
  // Only Hide records the fold for later zones; MakeRoomForTeam slides the list away without it.
  PLAYER::hideQuestPanel = true;
  Slide(questGroup, false);
  ShowArrow();
}

void Widget_Quest::OnTweenCloseBtnClick() {
  if (curBtn == openTeamBtn) {
    // Read before HideTeam or ShowTeam can change it; the same goes for hideQuestPanel below,
    // which Show and Hide set.
    const bool shown = Widget_Team::IsVisible;
    ShowBtnGroup(!shown);
    if (shown) UI::Hud()->HideTeam();
    else UI::Hud()->ShowTeam();
    return ShowArrow();
  }
  const bool show = PLAYER::hideQuestPanel;
  ShowBtnGroup(show);
  if (show) Show();
  else Hide();
  GuideBackList.Back(GuideBackList.BackStep);
}
void Widget_Quest::ShowArrow() {
  const bool ofTeam = curBtn == openTeamBtn, folded = ofTeam ? !Widget_Team::IsVisible : PLAYER::hideQuestPanel;
  tweenBtn->Get<Sprite>()->SetFlip(folded ? Flip::None : Flip::Horizontally);
  openQuestBtn->Find("ring")->SetActive(!ofTeam);
  openTeamBtn->Find("ring")->SetActive(ofTeam);
}
void Widget_Quest::MakeWay(bool isAway) {
  // Only makes the rows transparent; the fold and the tabs stay as they are.
  Child<DrawPanel>("menuGroup/questGroup/ScrollView")->SetAlpha(isAway ? 0 : 1);
}
void Widget_Quest::ShowQuestClick() {
  // The first press brings the list back; a press with the list already in front opens the
  // details.
  if (Widget_Team::IsVisible || PLAYER::hideQuestPanel) {
    Show();
    UI::Hud()->HideTeam();
    return;
  }
  GuideDoneList.Done();
  UI::SetVisiblePanel<Panel_QuestDetail>(true)->Invalidate();
}
void Widget_Quest::ShowTeamClick() {
  UI::Hud()->ShowTeam();
  MakeRoomForTeam();
}
// This doesn't fold the quests: in the next zone there may be no team.
void Widget_Quest::MakeRoomForTeam() {
  curBtn = openTeamBtn;
  Slide(questGroup, false);
  ShowArrow();
}
void Widget_Quest::EnableTeam(bool hideQuest) {
  openTeamBtn->SetActive(true);
  if (hideQuest) {
    // The tabs may be folded away along with the quests, so they are slid in before the team's tab
    // becomes the current one.
    ShowBtnGroup(true);
    MakeRoomForTeam();
  }
  UI::Hud()->InitTeam();
  if (GuideManager::HoldsScreens()) {  // it may point at a quest
    UI::Hud()->HideTeam();
    // Undoes the switch above: Show makes the quest tab current again and unfolds the list.
    Show();
  }
  ShowArrow();
}
void Widget_Quest::DisableTeam() {
  openTeamBtn->SetActive(false);
  // Unfolds the quests even if the player had folded them, since curBtn must not stay on a tab
  // that is hidden.
  Show();
  ShowBtnGroup(true);
  UI::Hud()->RestTeam();
}

// These are static and would otherwise carry over to the next character.
void CharacterEnd::Tracker() { PLAYER::hideQuestPanel = Widget_Team::IsOpen = Widget_Team::IsVisible = false; }
