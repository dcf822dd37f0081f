/*
 * Shows the stages of one wonderland map and lets the player choose one, enter it, buy entries and
 * open star boxes. OnInvalidate rebuilds the screen: it settles PageIndex, fills the row of
 * bosses, refreshes boxes and counts, then picks a stage through SelectMonsterItem, which sets the
 * mCurDungeon that the description, the scrolling and the entry request rely on. PageIndex and
 * SelectedIndex are inputs that must be set before a refresh, as the arrows and
 * WorldBegins::WonderLand do. Cells pass their taps up to the panel, and taps on boxes arrive
 * through the callback given to StarBoxes.
 */
#include "features/dungeons/panel_wonder_land_stage.h"

#include <algorithm>

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/list_item_dungeon.h"
#include "features/dungeons/list_item_dungeon_item.h"
#include "features/dungeons/panel_wonder_land_map.h"
#include "features/dungeons/star_boxes.h"
#include "features/dungeons/wonderland.h"
#include "net/requests/dungeons.h"
#include "net/subjects.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"

COMPONENT(Panel_WonderLandStage)
COMPONENT(ScrollViewItem_WonderLandMonster)

using RefreshTimer::RefreshType;

// --- one stage

void ScrollViewItem_WonderLandMonster::Created() {
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"BG", &ScrollViewItem_WonderLandMonster::OnClick}});
}
// Info must be set before this runs; the panel assigns it in the callback that fills the row. A
// locked boss is drawn as a dark silhouette under the lock.
void ScrollViewItem_WonderLandMonster::OnAvalidate() {
  Row boss = Info->Boss();
  const bool locked = Info->LockStatus == SoloStage::Lock;
  UI::UpdateItemIconSprite(mSprites["Icon"], boss.Get("AtlasDungeon"), boss.Get("HudIconName"));
  mSprites["Icon"]->SetColour(locked ? COLOR::BlackColor.WithAlpha(0.6f) : COLOR::WhiteColor);
  mSprites["Lock"]->object->SetActive(locked);
  ShowStars(mSprites, Info->StarNum);
}
void ScrollViewItem_WonderLandMonster::UpdateState(bool isSelect) { mSprites["Select"]->object->SetActive(isSelect); }
void ScrollViewItem_WonderLandMonster::OnClick() {
  // A locked stage can't be chosen by tapping, so the panel keeps its present choice.
  if (Info->LockStatus == SoloStage::Lock) return;
  SOUND::PlaySound(SOUND_PATH::BtnClick2);
  object->GetAbove<Panel_WonderLandStage>()->SelectMonsterItem(*Info);
}

// --- the screen

void Panel_WonderLandStage::OnAwake() {
  UI::AddPanel(this);
  showsMoney = true;
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  m_bosses = Child<Grid>("Monsters/Grid");
  m_boxes = Child<StarBoxes>("RewardBox");
  // StarBoxes knows nothing of maps or requests: it hands back the number of the tapped box, from
  // 1, and this panel does the rest.
  m_boxes->open = Bind(this, &Panel_WonderLandStage::OnBoxOpen);
  Clicks({{"Close", &Panel_WonderLandStage::OnCloseClick},
          {"Enter", &Panel_WonderLandStage::OnClickEnter},
          {"Add", &Panel_WonderLandStage::OnClickBuyEnterCnt},
          {"Instruction", &Panel_WonderLandStage::OnClickInstruction},
          {"LeftPage", &Panel_WonderLandStage::OnPageClick},
          {"RightPage", &Panel_WonderLandStage::OnPageClick}});
  Follow(RefreshTimer::Resets);
}
void Panel_WonderLandStage::OnOpen() {
  Invalidate();
  if (!PLAYER::IsFromWonder) SOUND::PlaySound("Sound/system/skill_window_close");
}
// PageIndex is used unchecked, so it has to be within the list; OnInvalidate clamps it before its
// first use of the map.
WonderLandMap& Panel_WonderLandStage::Map() const { return *PLAYER::WLMap[PageIndex]; }

void Panel_WonderLandStage::OnInvalidate() {
  // WorldBegins::WonderLand tests this flag. Once the screen has been shown it is cleared, so that
  // a later start of the world doesn't open the wonderland again.
  PLAYER::IsFromWonder = false;
  const int reached = PLAYER::ReachedWLMap();
  // Pages end at the last map reached: with three reached, PageIndex runs from 0 to 2 and the
  // right arrow vanishes at 2. At least one map has to count as reached for this range to hold.
  PageIndex = std::clamp(PageIndex, 0, reached - 1);
  mSprites["LeftPage"]->object->SetActive(PageIndex > 0);
  mSprites["RightPage"]->object->SetActive(PageIndex < reached - 1);
  auto& ids = Map().DungeonList;
  // The row is filled before a stage is chosen, since SelectMonsterItem marks the choice on the
  // cells that exist by then.
  FillList<ScrollViewItem_WonderLandMonster>(m_bosses, ids.Count(),
                                             [&](auto& cell, int i) {
                                               cell.Info = PLAYER::TotalWLInfo.At(ids[i]);
                                               cell.OnAvalidate();
                                             },
                                             {.folder = "UI/ScrollViewItem/"});
  mLabels["Title"]->SetText(Map().Title);
  Child<Picture>("Stage/Texture")->SetTexture(Resource::Load<Texture>("UI/Texture/Land/" + Map().BG));
  ShowBoxes();
  UpdateRestTime();
  // The wish is taken and cleared in one step, so it counts for one refresh. A wished stage of
  // another map is passed over; then the stage in progress is chosen if this is the last map
  // reached, and otherwise the first stage of the map. The list of stages must not be empty.
  auto chosen = PLAYER::TotalWLInfo.Find(std::exchange(SelectedIndex, -1));
  if (chosen && (*chosen)->StageID == Map().ID) SelectMonsterItem(**chosen);
  else if (PageIndex == reached - 1 && PLAYER::ProcessingWLInfo) SelectMonsterItem(*PLAYER::ProcessingWLInfo);
  else SelectMonsterItem(*PLAYER::TotalWLInfo.At(ids[0]));
  ScrollToChosen();
}

// The row starts at its beginning, and moves only as far as the chosen stage needs.
void Panel_WonderLandStage::ScrollToChosen() {
  auto view = Child<ScrollView>("Monsters");
  // Going back to the start first makes the move below absolute, whatever the row was scrolled to.
  // The choice must be made by now, as mCurDungeon is read next.
  view->Reset();
  auto& ids = Map().DungeonList;
  const auto place = static_cast<float>(std::ranges::find(ids, mCurDungeon->ID) - ids.begin());
  constexpr float InSight = 5;
  // Places 0 to 4 need no move. Beyond them the row shifts left until the chosen cell stands
  // fifth: place 6 gives 4 - 6 = -2 cell widths.
  if (place >= InSight) view->MoveBy({(InSight - 1 - place) * m_bosses->cellWidth, 0});
}

void Panel_WonderLandStage::SelectMonsterItem(const WLDungeonInfo& dungeon) {
  // The shared pointer is looked up by ID instead of using the reference, because the cells hold
  // pointers from the same table and the loop compares by pointer.
  mCurDungeon = PLAYER::TotalWLInfo.At(dungeon.ID);
  for (auto& cell : m_bosses->object->AllBelow<ScrollViewItem_WonderLandMonster>())
    cell->UpdateState(cell->Info == mCurDungeon);
  ShowDungeon();
}
void Panel_WonderLandStage::ShowDungeon() {
  mLabels["BossName"]->SetText("BOSS-" + mCurDungeon->Boss().GetString("MonsterName"));
  mLabels["Description"]->SetText(mCurDungeon->RuleDescription());
  const bool first = mCurDungeon->IsFirReward;
  mLabels["RewardTitle"]->SetText(TEXT::LABEL(first ? "FirReward" : "NormalReward"));
  List<Shared<PLAYER::RewardInfo>> rewards;
  // An entry needs at least three parts, of which the first is the reward and the third its count:
  // "1001:1:5" gives 5 of 1001. Shorter entries and those that ParseReward turns down are left
  // out.
  for (auto& entry : first ? mCurDungeon->FirReward : mCurDungeon->NormalReward)
    if (auto parts = Split(entry, ":", EmptyParts::Drop); parts.size() > 2)
      if (auto reward = PLAYER::ParseReward(parts[0], ToInt(parts[2]))) rewards.push_back(reward);
  FillList<ListItem_DungeonItem>(Child("Reward/Items/Grid"), rewards.Count(),
                                 [&](auto& cell, int i) { cell.Show(*rewards[i]); },
                                 {.folder = "UI/ListItem/Dungeon/"});
}
// Both arrows share this handler and are told apart by name. The map screen is switched along,
// with its numbers from 1, so that it shows the same map once this panel closes.
void Panel_WonderLandStage::OnPageClick(Ptr<Object> arrow) {
  PageIndex += arrow->name == "Sprite_RightPage" ? 1 : -1;
  UI::GetPanel<Panel_WonderLandMap>()->SwitchStage(PageIndex + 1);
  Invalidate();
}
void Panel_WonderLandStage::OnClickInstruction() {
  auto rules = Child("Description");
  rules->SetActive(!rules->Active());
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
}
void Panel_WonderLandStage::OnCloseClick() { SetVisible(false); }
void Panel_WonderLandStage::AfterClose() {
  if (auto map = UI::GetPanelExist<Panel_WonderLandMap>()) map->Invalidate();
}

// --- entering

void Panel_WonderLandStage::OnClickEnter() {
  if (mCurDungeon->LockStatus == SoloStage::Lock) return UI::FloatingBox("Can't Enter");
  // The stage is noted before the request goes out, so it is known by the time an answer arrives.
  PLAYER::CurWLDungeonInfo = mCurDungeon;
  NET::GAME_REQ::Request_EnterDungeon(mCurDungeon->ID, PLAYER::current_character_uid,
                                      PKS_CZ_ENTER_DUNGEON::DungeonIdType::Wonderland);
  SOUND::PauseAllSound();
}
void Panel_WonderLandStage::UpdateRestTime() {
  // The refresh has to come before the label is set, which reads the count that is left.
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_WONDERLANDRESET);
  mLabels["Rest"]->SetText(TEXT::LABEL("RestTime"));
  mLabels["RestVal"]->SetText(ToText(PLAYER::WondLandRestTime));
}
void Panel_WonderLandStage::OnClickBuyEnterCnt() {
  RefreshTimer::RefreshRestTime(RefreshType::REFRESH_UNREALBUY);
  const int bought = PLAYER::HeldCoin(CurrenciesType::UnrealBuyFreq);
  // The limit depends on the VIP level: with 3 allowed and 3 bought, nothing is left and the
  // player is led to paying instead of to a price.
  if (Actor_Info::VIPData().GetInt("UnrealBuyFreq") - bought < 1)
    return UI::AskToPay(TEXT::LABEL("WonderLandTimeNotEnough"), {});
  Row config = DataListManager::inst.GetData("WonderlandConfig", 1);
  // Each purchase has its own price column, counted from 1: after two purchases it is
  // "ChallengeFreqFee3". The price is the second number of the cell, and a cell without one makes
  // at() throw.
  const int price = SplitInts(config.Get("ChallengeFreqFee" + ToText(bought + 1)), ":").at(1);
  // The price is captured by value because the answer comes after this method has returned.
  // Diamonds are compared only after a yes, so the price is shown even to a player who can't
  // afford it.
  auto answer = [price](bool isYes) {
    if (!isYes) return;
    if (PLAYER::HeldCoin(CurrenciesType::Diamond) < price) return UI::AskToPay(TEXT::LABEL("BuyDiamond"));
    NET::GAME_REQ::Request_WonderLandBuyEnterNum(1);
  };
  UI::MessageBoxInfo1(Format(TEXT::LABEL("WonderLandBuy"), price), "MESSAGE_YES", "MESSAGE_NO", false, "UI",
                      Bind(this, answer));
}

// --- boxes

// Boxes stand at a third, two thirds and the end of the bar.
static float BarValue(const WonderLandMap& map, int stars) {
  // Needs three boxes with rising thresholds. With boxes at 10, 20 and 30 of 30 stars, 15 stars
  // give 0.334 + 5/30, about 0.5, and 30 stars give exactly 1.
  const int first = map.BoxInfo[0].UnLockStarNum, second = map.BoxInfo[1].UnLockStarNum;
  const float step = map.MaxStarCnt > 0 ? 1.f / static_cast<float>(map.MaxStarCnt) : 0;
  if (stars == map.BoxInfo[2].UnLockStarNum) return 1;
  if (stars >= second) return 0.667f + step * static_cast<float>(stars - second);
  if (stars >= first) return 0.334f + step * static_cast<float>(stars - first);
  return stars > 0 ? step * static_cast<float>(stars) + 0.1f : 0;
}

void Panel_WonderLandStage::ShowBoxes() {
  const int stars = Map().StarCnt();
  // Status follows the stars, except that a box already opened stays open as long as its stars are
  // reached; without that exception each refresh would offer it again.
  for (auto& box : Map().BoxInfo) {
    if (stars < box.UnLockStarNum) box.Status = RewardBoxStatus::LOCK;
    else if (box.Status != RewardBoxStatus::OPEN) box.Status = RewardBoxStatus::UNOPEN;
  }
  // The label aims at the first box still locked: 12 stars with boxes at 10, 20 and 30 read
  // "12/20". When none is locked, it shows the most stars the map can give.
  auto next = std::ranges::find(Map().BoxInfo, RewardBoxStatus::LOCK, &RewardBoxInfo::Status);
  const int wanted = next != Map().BoxInfo.end() ? next->UnLockStarNum : Map().MaxStarCnt;
  mLabels["Passed"]->SetText(Format("{0}/{1}", stars, wanted));
  m_boxes->Show(Map().BoxInfo, BarValue(Map(), stars));
}
// The answer doesn't say which box it is about, and the screen may show another map by then.
static struct AskedBox {
  int map = 0, number = 0;  // from 0, from 1
  bool operator==(const AskedBox&) const = default;
} askedBox;
static const NET::Subjects ofBoxes(askedBox);

void Panel_WonderLandStage::OnBoxOpen(int number) {
  // Noted before sending, as OnBoxReward has nothing else to find the box by. The request itself
  // carries the Degree of the box, not its number.
  askedBox = {PageIndex, number};
  SOUND::PlaySound(SOUND_PATH::GetReward);
  NET::GAME_REQ::Request_WonderLandBoxReward(Map().ID, Map().BoxInfo.at(static_cast<std::size_t>(number) - 1).Degree);
}
void Panel_WonderLandStage::OnBoxReward() {
  // The box is looked up on the map it was requested for, which may not be the one on screen. Its
  // status is set before ShowBoxes, so a box in view is redrawn as opened.
  auto& box = PLAYER::WLMap[askedBox.map]->BoxInfo.at(static_cast<std::size_t>(askedBox.number) - 1);
  box.Status = RewardBoxStatus::OPEN;
  ShowBoxes();
  for (auto& [id, count] : box.Reward)
    UI::FloatingBox(Format(TEXT::LABEL("WonderLandBoxReward"), RewardBoxInfo::NameOf(id), count));
}

// --- after a stage: where the player was

void WorldBegins::WonderLand() {
  // Runs on only when the player comes back from the wonderland and a stage is in progress; at
  // other starts of the world nothing opens.
  if (!PLAYER::IsFromWonder || !PLAYER::ProcessingWLInfo) return;
  auto map = UI::SetVisiblePanel<Panel_WonderLandMap>(true);
  map->Invalidate();
  auto stage = UI::GetPanel<Panel_WonderLandStage>();
  // Both indices are set before the panel becomes visible, because opening it triggers the refresh
  // that reads them and uses up SelectedIndex.
  stage->PageIndex = PLAYER::ReachedWLMap() - 1;
  stage->SelectedIndex = PLAYER::ProcessingWLInfo->ID;
  stage->SetVisible(true);
}
