// How the leaves of the character's sheet come and go. Each waits until the one before it has made room.
#include "actors/actor.h"
#include "engine/core/tween.h"
#include "features/character/panel_character_info.h"
#include "features/character/panel_property_detail.h"
#include "features/equipment/panel_equip_reinforce_left.h"
#include "features/items/panel_package.h"
#include "features/jobs/panel_job_changing_system.h"
#include "player/player.h"
#include "ui/ui.h"

namespace {
constexpr float kSlide = 0.2f;  // seconds

void SlideTo(Ptr<IPanel> panel, const Vector3& place) { Tween::Position(panel->object, kSlide, place); }
// The attributes keep their fixed distance from the sheet, so both have to slide together.
void SlideSheetTo(Ptr<IPanel> sheet, float x) {
  SlideTo(sheet, {x, 0, 0});
  SlideTo(UI::GetPanel<Panel_PropertyDetail>(), Vector3{x, 0, 0} + Panel_PropertyDetail::kBesideSheet);
}
Vector3 PlaceOf(const Panel_JobChangingSystem& leaf) {
  return {static_cast<float>(leaf.OffsetX), static_cast<float>(leaf.OffsetY), 0};
}
}  // namespace

// The leaf comes out from behind the sheet, and lies above it afterwards.
Routine Panel_CharacterInfo::OpenPanelDelay(Ref<IPanel> panel, float delay, Vector3 place) {
  if (delay > 0) co_await Seconds(delay);
  panel->SetVisible(true);
  panel->SetDepth(Depth() - 1);
  // Read after the delay, so the leaf starts from where the sheet is by then.
  panel->object->SetPosition(object->Position());
  SlideTo(panel, place);
  // Waits 0.25 seconds, longer than the slide of 0.2, so the leaf is raised only once it has
  // arrived. The routine has a name so that ResetPanel_ForJob can stop it.
  Start("rise", SetDepthDelay(panel, 0.25f, Depth() + 1));
}
Routine Panel_CharacterInfo::SetDepthDelay(Ref<IPanel> panel, float delay, int depth) {
  co_await Seconds(delay);
  // A leaf that was hidden during the wait keeps its depth.
  if (panel->IsVisible()) panel->SetDepth(depth);
}
Routine Panel_CharacterInfo::ClosePanelDelay(Ref<IPanel> panel, float delay) {
  co_await Seconds(delay);
  // The sheet's close button comes back with the leaf's going, except while m_isExterior is set,
  // when showPackage keeps it hidden.
  mSprites["ButtonClose"]->object->SetActive(!m_isExterior);
  panel->OnButtonClose();
  // Callers close the leaf shortly before its slide ends, after 0.19 of 0.2 seconds or 0.28 of
  // 0.3, so the rest of the slide is cut off here.
  engine::Destroy(panel->object->Get<TweenPosition>());
}

// --- the job

Routine Panel_CharacterInfo::showJobChange(float delay) {
  co_await Seconds(delay);
  mSprites["ButtonClose"]->object->SetActive(false);
  auto job = UI::GetPanel<Panel_JobChangingSystem>();
  job->Init(PLAYER::CurrentActor());
  job->Invalidate();
  StartPanelTween(job);
}
void Panel_CharacterInfo::StartPanelTween(Ptr<Panel_JobChangingSystem> panelJob) {
  SlideSheetTo(this, static_cast<float>(OffsetX));
  auto attributes = UI::GetPanel<Panel_PropertyDetail>();
  // Has to be read before the attributes are folded. If they were unfolded, the leaf waits 0.2
  // seconds for them to fold; otherwise it comes at once.
  float folding = attributes->showPanel ? kSlide : 0;
  attributes->SetUnfolded(false);
  Start(OpenPanelDelay(panelJob, folding, PlaceOf(*panelJob)));
}
void Panel_CharacterInfo::ResetPanel_ForJob() {
  SlideSheetTo(this, 0);
  auto job = UI::GetPanel<Panel_JobChangingSystem>();
  // A rise that is still pending from the opening would lift the leaf above the sheet while it
  // slides back, so it is stopped before the depth is lowered.
  Stop("rise");
  job->SetDepth(Depth() - 1);
  SlideTo(job, {});
  Start(ClosePanelDelay(job, 0.19f));
}
// Returns how long the caller has to wait before the next leaf: 0 if the job's leaf isn't open,
// otherwise 0.2 seconds, which covers the 0.19 until it closes.
float Panel_CharacterInfo::FoldJobPanel() {
  if (!UI::IsPanelVisible<Panel_JobChangingSystem>()) return 0;
  ResetPanel_ForJob();
  return kSlide;
}
void Panel_CharacterInfo::ShowJobChangingSystem() {
  auto job = UI::GetPanel<Panel_JobChangingSystem>();
  job->Init(PLAYER::CurrentActor());
  job->Invalidate();
  SetVisible(true);
}

// --- reinforcing a piece

Routine Panel_CharacterInfo::showLefts(float delay, int slot) {
  co_await Seconds(delay);
  UI::HidePanel<Panel_Package>();
  // The left part begins its slide of 0.2 seconds at once; the sheet moves aside and the right
  // part follows 0.15 seconds later.
  Start(OpenReInforcePanel(InitEquipReInforce(slot, kSlide), 0.15f));
}
Ptr<Panel_EquipReInforceLeft> Panel_CharacterInfo::InitEquipReInforce(int slot, float seconds) {
  auto reinforce = UI::GetPanel<Panel_EquipReInforceLeft>();
  reinforce->SelectedIndexID = slot;
  reinforce->SetVisible(true);
  reinforce->SlideLeftIn(seconds);
  return reinforce;
}
Routine Panel_CharacterInfo::OpenReInforcePanel(Ref<Panel_EquipReInforceLeft> reinforce, float delay) {
  ShowFigure(false);
  co_await Seconds(delay);
  // If the panel was hidden during the wait, the sheet must stay where it is.
  if (!reinforce->IsVisible()) co_return;
  MoveAside(true);
  reinforce->SlideRightIn(kSlide);
}
// Reaches the same arrangement as OpenReInforcePanel without waiting or sliding, as both times are
// 0.
void Panel_CharacterInfo::ShowEquipSlot(int slot) {
  auto reinforce = InitEquipReInforce(slot, 0);
  MoveAside(true);
  reinforce->SlideRightIn(0);
}
void Panel_CharacterInfo::MoveAside(bool aside) {
  ShowFigure(!aside);
  // The move is relative, so repeating the same request must do nothing. Two moves aside would put
  // the sheet 4000 away, and one move back would return only 2000 of it.
  if (std::exchange(m_isAside, aside) == aside) return;
  for (Ptr<Object> moved : {object, UI::GetPanel<Panel_PropertyDetail>()->object})
    moved->SetLocalPosition(moved->LocalPosition() + Vector3{aside ? 2000.0f : -2000.0f, 0, 0});
}

// --- the wardrobe

Routine Panel_CharacterInfo::showPackage(float delay) {
  co_await Seconds(delay);
  // The wardrobe may have been left during the wait; then nothing is opened.
  if (!m_isExterior) co_return;
  auto wardrobe = UI::SetVisiblePanel<Panel_Package>(true);
  wardrobe->Init(Panel_Package::Fashion);
  wardrobe->mTabs->SetActive(false);
  mSprites["ButtonClose"]->object->SetActive(false);
  UI::HidePanel<Panel_PropertyDetail>();
  // The two end up on either side of the middle, 210 + 390 = 600 apart.
  SlideTo(wardrobe, {210, 0, 0});
  SlideTo(this, {-390, 0, 0});
}
// Takes back what showPackage did: tabs, close button, attributes and the sheet's place. The
// wardrobe's tween goes before the panel is hidden, so no slide is left over for its next showing.
void Panel_CharacterInfo::CloseHe() {
  auto wardrobe = UI::GetPanel<Panel_Package>();
  wardrobe->mTabs->SetActive(true);
  mSprites["ButtonClose"]->object->SetActive(true);
  engine::Destroy(wardrobe->object->Get<TweenPosition>());
  wardrobe->SetVisible(false);
  UI::SetVisiblePanel<Panel_PropertyDetail>(true);
  SlideSheetTo(this, 0);
}
void Panel_CharacterInfo::MatchInventoryPos() {
  constexpr float InventoryOffsetX = -353;
  SlideTo(this, {InventoryOffsetX, 0, 0});
}

// The first leaf goes back to the sheet's place and is closed after 0.28 seconds; the second
// starts at 0.4, when the first has gone.
void Panel_CharacterInfo::TweenInOut(Ptr<IPanel> pre, Ptr<IPanel> after, float offsetX, float offsetY) {
  Tween::Position(pre->object, 0.3f, {object->LocalPosition().x, 0, 0});
  Start(ClosePanelDelay(pre, 0.28f));
  Start(OpenPanelDelay(after, 0.4f, {offsetX, offsetY, 0}));
}
