/*
 * Runs the job screen: a row of cards that a camera moves along, and a panel with one card's
 * conditions. ShowLine builds it in a fixed order, first the manager's lists, then the cards, then
 * the camera's stop. TurnPage sets isMoving and OnPage clears it when the camera arrives, which
 * keeps page turns from overlapping. curJobItem is the card whose conditions are shown; it has to
 * be set before ShowConditions, OnConditionClick or OnChange run.
 */
#include "features/jobs/panel_job_changing_new.h"

#include "actors/actor.h"
#include "app/sdk_util.h"
#include "base/number.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/platform/window.h"
#include "engine/widgets/grid.h"
#include "engine/world/collider.h"
#include "features/character/panel_role_info.h"
#include "features/jobs/list_item_job_changing.h"
#include "features/jobs/view_camera_tween.h"
#include "features/quests/guide_manager.h"
#include "features/skills/skill_locks.h"
#include "player/actor_info.h"
#include "player/own_job.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_JobChangingNew)
static const GuideKeys kKeysOfJobScreen[] = {{Panel_JobChangingNew::GuideDoneList, "jobchange_confirm"},
                                             {Panel_JobChangingNew::GuideBackList, "job_close"}};

namespace {
constexpr int kCardSpacing = 400, kConditionRows = 6;
constexpr float kFigureReach = 470;  // from the middle; figures aren't clipped, so those beyond it are hidden
constexpr float dragFactor = 0.05f;  // of the screen's width
constexpr float kSwipeAngle = 10;
}  // namespace

void Panel_JobChangingNew::OnAwake() {
  UI::AddPanel(this);
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  grid = Child("scrollow/grid");
  CJPanel = Child("ChangPanel");
  CJPanel->SetActive(false);
  vct = Child<ViewCameraTween>("Camera_Viewport");
  vct->onFinish = Bind(this, &Panel_JobChangingNew::OnPage);
  Clicks({{"Close", &Panel_JobChangingNew::OnClickClose},
          {"CloseCP", &Panel_JobChangingNew::OnClickCloseCP},
          {"PageL", &Panel_JobChangingNew::OnLeftBtnClick},
          {"PageR", &Panel_JobChangingNew::OnRightBtnClick},
          {"Change", &Panel_JobChangingNew::OnChange},
          {"Switch", &Panel_JobChangingNew::OnSwitch}});
  // One handler serves all rows and tells them apart by the last digit of their names.
  for (Object* row : Child("ChangPanel/Condition")->Children())
    Listen(row).click = Bind(this, &Panel_JobChangingNew::OnConditionClick);
  auto& area = Listen(Child("container"));
  area.press = Bind(this, &Panel_JobChangingNew::OnEventAreaPress);
  area.drag = Bind(this, &Panel_JobChangingNew::OnEventAreaDrag);
}

void Panel_JobChangingNew::OnOpen() { ShowLine(); }
void Panel_JobChangingNew::OnClose() {
  ClearCards();
  // Also forgets a request still under way, so a late answer doesn't call back into the closed
  // screen.
  JobChangingManager::Reset();
}
void Panel_JobChangingNew::AfterClose() {
  if (UI::IsPanelVisible<Panel_RoleInfo>()) UI::GetPanel<Panel_RoleInfo>()->Refresh();
}
void Panel_JobChangingNew::OnClickClose() {
  SetVisible(false);
  GuideBackList.Back(1);
}

// --- the cards

// Opens at the job after the player's.
void Panel_JobChangingNew::ShowLine() {
  // Comes before the cards are made; with the panel still open, the next job's card would start
  // with its way back.
  CloseCJPanel();
  isMoving = false;
  JobChangingManager::Init();
  Refresh();
  vct->SetEnabled(false);
  vct->itemCnt = JobChangingManager::CurList().Count();
  vct->itemWidth = kCardSpacing;
  vct->SetEnabled(true);
  // Stop n belongs to card n + 1, so the index of the player's own job, say 1, stops at card 2,
  // the job after it.
  vct->MoveToIdx(JobChangingManager::CurJobIdx());
}
void Panel_JobChangingNew::Refresh() {
  ClearCards();
  for (auto& job : JobChangingManager::CurList()) {
    auto card = UI::CreateListItem<ListItem_JobChanging>(grid, {});
    if (JobChangingManager::IsMyNextJob(job.ID())) card->object->name = "NextJob";  // the guide points at it
    card->Init(job);
  }
  grid->Get<Grid>()->Reposition();
  // With 4 cards this is (4 + 1) * 400 / 2 = 1000.
  Child("scrollow/end")->SetLocalPosition({static_cast<float>((grid->ChildCount() + 1) * kCardSpacing / 2), 0, 0});
  // Hides the figures that are out of reach right away instead of in the next update.
  OnUpdate();
}
// Takes the first child until none is left, which needs Destroy to remove it from the grid at
// once.
void Panel_JobChangingNew::ClearCards() {
  while (grid->ChildCount() > 0) engine::Destroy(grid->Child(0));
}
// Null behind the last card. The index must not be negative.
Ptr<ListItem_JobChanging> Panel_JobChangingNew::CardAt(int index) const {
  return index < grid->ChildCount() ? grid->Child(index)->Get<ListItem_JobChanging>() : nullptr;
}
void Panel_JobChangingNew::OnUpdate() {
  float middle = vct->object->LocalPosition().x;
  // Cards are 400 apart: the neighbours of a card in the middle keep their figures, those 800 away
  // lose them. It runs on every update because the camera glides.
  for (Object* card : grid->Children())
    card->Get<ListItem_JobChanging>()->ShowFigure(std::abs(card->LocalPosition().x - middle) < kFigureReach);
}
void Panel_JobChangingNew::OnSwitch() {
  JobChangingManager::SwitchList();
  vct->itemCnt = JobChangingManager::CurList().Count();
  Refresh();
  // The old card went with Refresh, so this has to point at a new one. Card 0 is the job from
  // which both lines start; card 1 is where they differ.
  curJobItem = CardAt(1);
  if (curJobItem) ShowConditions();
}

// --- turning pages

void Panel_JobChangingNew::TurnPage(bool forward) {
  if (isMoving || IsCJPanelVisible() || grid->ChildCount() < 2) return;
  // isDirty uses up the current drag, so that one long swipe turns a single page.
  isMoving = isDirty = true;
  if (forward) vct->MoveLeft();
  else vct->MoveRight();
}
void Panel_JobChangingNew::OnPage(int stop) {
  isMoving = false;
  mSprites["PageL"]->SetAlpha(stop == 0 ? 0 : 1);
  // Of 5 cards, stop 3 shows the last, card 4, and 3 + 2 == 5 hides the right arrow.
  mSprites["PageR"]->SetAlpha(stop > 0 && stop + 2 == grid->ChildCount() ? 0 : 1);
  auto card = CardAt(stop + 1);
  if (!card) return;
  mLabels["levelValueText"]->SetText(ToText(card->myInfo.JobLevel()));
  constexpr int kFirstChange = 15;
  if (auto guide = GuideManager::CurGuideInfo;
      GuideBackList.Back && guide && guide->ID == kGuide && guide->CurStep.Eff2)
    guide->CurStep.Eff2->SetActive(card->myInfo.JobLevel() == kFirstChange);
}
// A press while the camera moves leaves isDirty set, so that drag stays ignored even if the camera
// arrives during it. Any other press or release sets it to whether a page is turning.
void Panel_JobChangingNew::OnEventAreaPress(Ptr<Object>, bool pressed) {
  if (pressed && isMoving) return;
  isDirty = isMoving;
}
void Panel_JobChangingNew::OnEventAreaDrag(Ptr<Object>, Vector2 delta) {
  // Only nearly level drags count: (-20, 3) is about 8.5 degrees off and passes, (-20, 5) is 14
  // and doesn't. The absolute x lets both directions pass alike.
  if (isDirty || delta.x == 0 || Angle({std::abs(delta.x), delta.y, 0}, {1, 0, 0}) >= kSwipeAngle) return;
  // On a screen 1280 wide the finger must have moved 64 in all. Moving left turns forward.
  if (Pointer::Touch().total.Length() >= static_cast<float>(Screen::Width()) * dragFactor) TurnPage(delta.x < 0);
}

// --- the conditions

void Panel_JobChangingNew::OpenCJPanel(Ptr<ListItem_JobChanging> card) {
  curJobItem = card;
  CJPanel->SetActive(true);
  // Swipes would otherwise turn pages beneath the open conditions.
  EnableDragCamera(false);
  EnableCloseCPBtn(true);
  // The camera's stop is compared with a little tolerance, as positions are floats.
  bool inTheMiddle = std::abs(vct->object->LocalPosition().x - card->object->LocalPosition().x) < 7;
  CJPanel->SetLocalPosition({inTheMiddle ? -182.0f : 220.0f, 0, 0});  // beside its card
  ShowConditions();
}
// Leaves the card's button as it is, since ShowLine calls this as well, before new cards exist.
// Whoever closes the panel for a card that stays has to call BtnChangeJob too.
void Panel_JobChangingNew::CloseCJPanel() {
  CJPanel->SetActive(false);
  EnableDragCamera(true);
  EnableCloseCPBtn(false);
}
void Panel_JobChangingNew::EnableDragCamera(bool on) { Child<Collider>("container")->SetEnabled(on); }
void Panel_JobChangingNew::OnClickCloseCP() {
  CloseCJPanel();
  if (curJobItem) curJobItem->BtnChangeJob();
  GuideBackList.Back(1);
}

void Panel_JobChangingNew::ShowConditions() {
  constexpr Color kMet{214 / 255.f, 1, 170 / 255.f}, kUnmet{218 / 255.f, 187 / 255.f, 168 / 255.f, 0.5f};
  const JobChangingInfo& job = curJobItem->myInfo;
  for (int i = 0; i < kConditionRows; ++i) {
    std::string number = ToText(i + 1);
    auto& row = mSprites["Condition" + number];
    row->object->SetActive(i < job.condiList.Count());
    // Rows beyond the job's conditions are off, and going on from here would read past the end of
    // condiList.
    if (!row->object->Active()) continue;
    auto& condition = job.condiList[i];
    row->SetSpriteName(condition.isPass ? "itemBg" : "itemBgBlack");
    // Only an unmet condition can be clicked, as only that one needs help.
    row->object->Get<Collider>()->SetEnabled(!condition.isPass);
    mLabels["Condition" + number]->SetText(condition.detail);
    mLabels["Condition" + number]->SetColour(condition.isPass ? kMet : kUnmet);
    mSprites["Status" + number]->SetAlpha(condition.isPass ? 1 : 0);
  }
  mLabels["JobTitle"]->SetText(job.JobName());
  mLabels["Des"]->SetText(job.Detail());
  mSprites["Switch"]->object->SetActive(JobChangingManager::CanSwitchJob());
  // Closes or opens the gap left by the Switch button.
  Child<Grid>("ChangPanel/buttons")->Reposition();
}
void Panel_JobChangingNew::OnConditionClick(Ptr<Object> row) {
  // "Condition3" gives 3. This works for single digits, which six rows never exceed.
  JobChangingManager::HelpWithCondition(curJobItem->myInfo.mData, row->name.back() - '0', Bind(this, [this] {
                                          UI::HidePanel<Panel_RoleInfo>();
                                          SetVisible(false);
                                        }));
}

void Panel_JobChangingNew::OnChange() {
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  // Change returns false without asking the server when a condition is unmet; the tip is shown
  // then.
  if (!curJobItem->myInfo.Change(Bind(this, &Panel_JobChangingNew::ChangeResult)))
    UI::FloatingMessage("JobChangTip", {.c = {1, 1, 1}, .layerName = "UI_Overstory"});
}
// Runs from OnJobChange once the hero has the new row. The stage is read here and handed to the
// routine as a value.
void Panel_JobChangingNew::ChangeResult() {
  int stage = PLAYER::OwnJob().GetInt("Level");
  SDKUtil::SendCustomEvent("af_turn" + ToText(stage));
  Start(DoChangeRes(stage));
  GuideDoneList.Done();
}
Routine Panel_JobChangingNew::DoChangeRes(int stage) {
  co_await EndOfFrame();  // the new character comes with the answer
  if (stage == 2)
    PLAYER::UpdateBasicSkillLockStatus(PLAYER::CurrentActorInfo()->level, PLAYER::SkillsOpen::ByJobChange);
  // Builds everything anew from the player's new job, so the screen moves on to the next step and
  // its conditions are checked again.
  ShowLine();
}
