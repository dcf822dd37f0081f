/*
 * Shows the dungeons of one kind as a strip of rows, with arrows and the entries left, as the
 * common base of two screens. Init sets the kind, fills the grid and writes the count; OnOpen
 * centres a row a moment later, and OnUpdate then keeps the centre away from both ends and sets
 * the arrows. A tap on an open row makes its dungeon the team type and asks TeamManager for the
 * teams. The count is written again when ReflushTeamRest names this kind and when the refresh
 * timer resets.
 */
#include "features/teams/panel_team_dungeon_item.h"

#include <algorithm>

#include "app/refresh_timer.h"
#include "base/format.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/panel_team_dungeon.h"
#include "features/teams/team_entries.h"
#include "features/teams/team_manager.h"
#include "features/teams/team_pictures.h"
#include "features/teams/tower_dungeon.h"
#include "player/function_router.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/rewards.h"
#include "ui/small_panels.h"
#include "ui/ui.h"

COMPONENT(ListItem_TeamDungeonItem)
COMPONENT(Panel_TeamDungeonItem)
COMPONENT(Panel_TeamGuardDungeon)

static const PLAYER::FunctionScreen kTeamDungeons("Panel_TeamDungeonItem", &Panel_TeamDungeonItem::Init, PLAYER::Shown);

// --- a dungeon

GuideCallBackWrapper ListItem_TeamDungeonItem::GuideDoneList;
static const GuideKeys kKeysOfTeamDungeons(ListItem_TeamDungeonItem::GuideDoneList, "dungroupenter_click");

void ListItem_TeamDungeonItem::OnInvalidate(Shared<DungeonInfo> info, int index) {
  mInfo = info;
  Index = index;
  const bool open = info->CanEnter();
  Child<Picture>("Texture")->SetTexture(Resource::Load<Texture>(info->AtlasName));
  ShowMonsterPortrait(Child<Picture>("Boss"), info->IconName);
  Child<Label>("Label_Name")->SetText(info->Name);
  Child<Label>("Label_Story")->SetText(info->Instruction);
  FillRewards(Child("Rewards"), PossibleRewards(*info), {.counts = false, .tooltips = false});
  Child("Enable")->SetActive(open);
  Child("Disable")->SetActive(!open);
  Child<Label>("Disable/Label_Unlock")->SetText(Format(TEXT::LABEL("BattleUnlock"), info->LevelReq));
  // Dropped first, since a row that is filled again with a locked dungeon must not keep the tap of
  // an open one.
  Listen(object).click = nullptr;
  if (open) Listen(object).click = Bind(this, &ListItem_TeamDungeonItem::OnClickImg);
}

void ListItem_TeamDungeonItem::OnClickImg() {
  // This parent means that the row was tapped while the guide's mask held it. The flag has the
  // strip fill its grid again in its next OnUpdate.
  if (object->Parent()->name == "Panel_GuideMask(Clone)") UI::GetPanel<Panel_TeamDungeonItem>()->isUpdate = true;
  GuideDoneList.Done();
  TeamManager::SetTeamType(mInfo->SceneID);
  TeamManager::GetTeamTypeList(mInfo->SceneID);
}

// --- the strip

void TeamDungeonStrip::OnAwake() {
  mGrid = Child("ScrollView/Grid");
  mCenter = mGrid->GetOrAdd<CentreOnChild>();
  m_left = Child("Sprite_Left");
  m_right = Child("Sprite_Right");
  // A pointer to a virtual method still reaches the override, so Panel_TeamDungeonItem also
  // updates its button for buying entries here.
  PLAYER::ReflushTeamRest += Bind(this, &TeamDungeonStrip::UpdateRestTime);
  Follow(RefreshTimer::Resets, Bind(this, [this] { UpdateRestTime(mMode); }));
  Clicks({{"I", &TeamDungeonStrip::OnDescriptionClick},
          {"Left", &TeamDungeonStrip::OnLeftClick},
          {"Right", &TeamDungeonStrip::OnRightClick}});
}

void TeamDungeonStrip::OnOpen() {
  // Index 1 is the second row: in the middle, it has the first on one side and the third on the
  // other. With fewer than two rows CentreOn does nothing.
  After(0, Bind(this, [this] { CentreOn(1); }));  // after its kind is set
}

void TeamDungeonStrip::Init(int mode) {
  mMode = mode;
  UpdateGrid();
  UpdateRestTime(mode);
}

void TeamDungeonStrip::UpdateGrid() {
  // A kind without dungeons gives a null here. The count is then 0, which leaves no row for which
  // ids would be read below.
  auto ids = PLAYER::DungeonList.Find(mMode);
  mItemCnt = ids ? ids->Count() : 0;
  FillList<ListItem_TeamDungeonItem>(
      mGrid, mItemCnt, [&](auto& row, int i) { row.OnInvalidate(PLAYER::DungeonsOf(mMode).At((*ids)[i]), i); });
}

void TeamDungeonStrip::UpdateRestTime(int mode) {
  // The event tells which kind has changed, and news of another kind must not overwrite this
  // count.
  if (mode != mMode) return;
  int left = TeamDungeonKind::Of(mode).EntriesLeft();
  // The tower is also limited by its rewards: with 3 entries and 2 rewards left it shows 2. A
  // negative result shows as 0.
  if (mode == DEF_DUNGEON::Tower) left = std::max(0, std::min(left, TowerDungeon::TotalRewardCnt()));
  Child<Label>("Label_Rest")->SetText(Format(TEXT::LABEL("RestEnterTime"), left));
}

// Three are seen at a time, so neither the first nor the last one stays in the middle.
void TeamDungeonStrip::OnUpdate() {
  // Reads the flag and clears it in one go, so one request fills the grid once.
  if (std::exchange(isUpdate, false)) UpdateGrid();
  const int centred = CentredIndex();
  const bool scrolls = mItemCnt > 3 && centred >= 0;
  m_left->SetActive(scrolls && centred > 1);
  m_right->SetActive(scrolls && centred < mItemCnt - 2);
  // With six rows the centre is held between 1 and 4: at 1 the left arrow is hidden, at 4 the
  // right one. For two rows the upper limit is 0, but the outer max wins and gives 1.
  if (centred >= 0) CentreOn(std::max(1, std::min(centred, mItemCnt - 2)));
}

int TeamDungeonStrip::CentredIndex() const {
  auto row = mCenter->Centred();
  return row ? row->Get<ListItem_TeamDungeonItem>()->Index : -1;
}
void TeamDungeonStrip::CentreOn(int index) {
  // Checked against both counts, because the grid can hold fewer children than mItemCnt while the
  // guide has a row.
  if (index >= 0 && index < std::min(mItemCnt, mGrid->ChildCount())) mCenter->Centre(mGrid->Child(index));
}
void TeamDungeonStrip::OnLeftClick() { CentreOn(CentredIndex() - 1); }
void TeamDungeonStrip::OnRightClick() { CentreOn(CentredIndex() + 1); }

void TeamDungeonStrip::OnDescriptionClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  const bool isTower = mMode == DEF_DUNGEON::Tower;
  UI::SetVisiblePanel<Panel_Instruction>(true)->Init(
      TEXT::LABEL(isTower ? "TowerDungeonInstruction" : "TeamDungeonInstruction"),
      TEXT::LABEL(isTower ? "TowerDungeonInstructionDetail" : "TeamDungeonInstructionDetail"));
}

// --- its two screens

void Panel_TeamDungeonItem::OnAwake() {
  UI::AddPanel(this);
  TeamDungeonStrip::OnAwake();
  Clicks({{"Close", &Panel_TeamDungeonItem::OnButtonClose}, {"Add", &Panel_TeamDungeonItem::OnAddClick}});
}

void Panel_TeamDungeonItem::Init(int mode) {
  using namespace DEF_DUNGEON;
  static constexpr std::pair<int, const char*> Titles[] = {
      {TeamNormal_1, "TypeTitle1"}, {TeamNormal_2, "TypeTitle2"}, {TeamNormal_3, "TypeTitle3"}, {Tower, "TypeTitle4"}};
  for (auto [type, title] : Titles)
    if (type == mode) Child<Label>("Label_Title")->SetText(TEXT::LABEL(title));
  TeamDungeonStrip::Init(mode);
}

void Panel_TeamDungeonItem::UpdateRestTime(int mode) {
  TeamDungeonStrip::UpdateRestTime(mode);
  // Goes by mMode, not by mode: for another kind the base method returns early, but this one goes
  // on and must still show its own kind.
  auto& kind = TeamDungeonKind::Of(mMode);
  auto add = Child("Sprite_Add");
  add->SetActive(kind.IsSold());
  // The circle points to the button when buying is the way on: with no entries left and 1 of 2
  // bought it shows, with 2 of 2 it goes.
  const bool recommended = kind.EntriesLeft() == 0 && kind.Bought() < kind.Allowance();
  if (recommended && !effObj) effObj = CreateEff("Effect/Guide/UI_effect_Circle_100", add);
  if (!recommended && effObj) engine::Destroy(effObj.Get());
}

void Panel_TeamDungeonItem::OnAddClick() { AskToBuyEntry(TeamDungeonKind::Of(mMode)); }

void Panel_TeamDungeonItem::OnOpen() {
  TeamDungeonStrip::OnOpen();
  // Closing goes back to the cards of the kinds, unless whoever opened the panel has set another
  // way.
  if (!OnCloseEvent) OnCloseEvent = [] { UI::SetVisiblePanel<Panel_TeamDungeon>(true); };
}

void Panel_TeamGuardDungeon::OnAwake() {
  UI::AddPanel(this);
  TeamDungeonStrip::OnAwake();
}
