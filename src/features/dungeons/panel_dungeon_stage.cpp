/*
 * Shows the dungeon areas of one mode as a list of rows, and beside it the stages, stars and
 * reward boxes of the selected area. A tab sets m_mode, rebuilds the rows and selects one of them;
 * a click on a row selects it through OnStageChanged as well. The selection lives in m_current,
 * and whatever is drawn for an area reads it from there through Map(). Invalidate redraws the same
 * selection with fresh data, while a change of tab or area also moves the stage list back to its
 * start.
 */
#include "features/dungeons/panel_dungeon_stage.h"

#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_map.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/list_item_dungeon.h"
#include "features/dungeons/star_boxes.h"
#include "hud/panel_battle.h"
#include "net/requests/dungeons.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/zone_visit.h"
#include "ui/list.h"
#include "ui/stamina_offer.h"
#include "ui/tab_bar.h"
#include "ui/ui.h"

COMPONENT(Panel_DungeonStage)
COMPONENT(ListItem_DungeonStages)

static Shared<Texture> LandOf(const DungeonMap& map) { return Resource::Load<Texture>("UI/Texture/Land/" + map.BG); }

static const PLAYER::FunctionScreen kStages("Panel_DungeonStage", &Panel_DungeonStage::SwitchTab, PLAYER::Shown);

// --- an area

void ListItem_DungeonStages::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Bg", &ListItem_DungeonStages::OnClick}});
}
void ListItem_DungeonStages::Init(Shared<DungeonMap> map, bool isOpen, int mode) {
  Info = map;
  IsLock = !isOpen;
  Child<Picture>("Land")->SetTexture(LandOf(*map));
  mSprites["Lock"]->object->SetActive(IsLock);
  // An area that isn't open shows neither the event sign nor its stars, only the lock and the
  // title.
  mSprites["Event"]->object->SetActive(isOpen && map->IsHaveEvent(mode));
  mLabels["Title"]->SetText(map->Title);
  mLabels["Star"]->SetText(isOpen ? Format("{0}/{1}", map->GetPassedStar(mode), map->GetTotalStar(mode)) : "");
}
void ListItem_DungeonStages::SetSelected(bool selected) { mSprites["Select"]->object->SetActive(selected); }
// The row holds no pointer to its screen but looks for it among its parents, so it works only
// below a Panel_DungeonStage.
void ListItem_DungeonStages::OnClick() { object->GetAbove<Panel_DungeonStage>()->OnStageChanged(this); }

// --- the screen

void Panel_DungeonStage::OnAwake() {
  UI::AddPanel(this);
  m_tabs = Child<TabBar>("tabGroup");
  m_stages = Child<Grid>("Stage/Grid");
  m_scroll = Child<ScrollView>("Items");
  m_items = Child<Grid>("Items/Grid");
  m_locked = Child<Label>("Label_Unlock");
  m_title = Child<Label>("Reward/Label_Rewardtitle");
  m_star = Child<Label>("Reward/Label_RewardStar");
  m_boxes = Child<StarBoxes>("Reward/boxes");
  m_boxes->open = Bind(this, &Panel_DungeonStage::OnBoxOpen);
  m_energy = Child<Label>("Energy/Label_Energy");
  m_tabs->chosen = Bind(this, &Panel_DungeonStage::OnTab);
  Clicks({{"Close", &Panel_DungeonStage::OnButtonClose}});
  Listen(Child("Energy/Sprite_EnergyAdd")).click = [](Ptr<Object>) { UI::OfferStamina(); };
  // Both callbacks are assigned, not added, so they replace what was set before. A call of either
  // one ends in OnInvalidate.
  PLAYER::ReflushBoxEvent = PLAYER::ReflushBox = Bind(this, &IPanel::Invalidate);
}
void Panel_DungeonStage::OnOpen() {
  // Taking the handler off first keeps it from being registered twice if the panel is opened again
  // without an OnClose in between.
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_DungeonStage::UpdateEnergy);
  PLAYER::RefreshCurrenciesTask += Bind(this, &Panel_DungeonStage::UpdateEnergy);
  // An index below 0 means that no tab has been chosen yet. One chosen earlier, for example by
  // SwitchTab, is kept.
  if (m_tabs->Index() < 0) m_tabs->Choose(0);
  Invalidate();
  // Whoever opened the panel may have set another way back; the battle panel is only the default.
  if (!OnCloseEvent) OnCloseEvent = [] { UI::SetVisiblePanel<Panel_Battle>(true); };
}
void Panel_DungeonStage::OnClose() {
  PLAYER::RefreshCurrenciesTask -= Bind(this, &Panel_DungeonStage::UpdateEnergy);
  PLAYER::LeaveGate();
}

// After a stage, a box, a sweep: the same area as before.
void Panel_DungeonStage::OnInvalidate() {
  // The rows come first because their Init renews Info and IsLock, which UpdateItemsList then
  // reads through m_current.
  UpdateStageList();
  UpdateItemsList();
  UpdateTabEvent();
  UpdateEnergy();
}

void Panel_DungeonStage::SwitchTab(bool isNormal) { m_tabs->Choose(isNormal ? 0 : 1); }
void Panel_DungeonStage::SwitchMap(int index) {
  const int areas = PLAYER::DungeonMapInfo().Count();
  if (areas == 0) return;
  // With 5 areas, -1 becomes 0 and 9 becomes 4. The rows must already be filled, since the index
  // is used to pick a child of the grid.
  index = std::clamp(index, 0, areas - 1);
  OnStageChanged(m_stages->object->Child(index)->Get<ListItem_DungeonStages>());
}

// The newest area that is open.
void Panel_DungeonStage::OnTab(int index) {
  // Tab 0 is mode 1 and tab 1 is mode 2. The mode must be set before the updates below, which all
  // read it.
  m_mode = index + 1;
  UpdateStageList();
  // With 3 areas reached, rows 0 to 2 are open and row 2 is selected. With none reached, -1 is
  // clamped to row 0, which is then shown locked.
  SwitchMap(PLAYER::GetPassedMapCnt(m_mode) - 1);
  UpdateTabEvent();
  UpdateEnergy();
}

void Panel_DungeonStage::UpdateStageList() {
  auto& maps = PLAYER::DungeonMapInfo();
  const int reached = PLAYER::GetPassedMapCnt(m_mode);
  FillList<ListItem_DungeonStages>(m_stages, maps.Count(),
                                   [&](auto& row, int i) { row.Init(maps[i], i < reached, m_mode); });
}

void Panel_DungeonStage::OnStageChanged(Ptr<ListItem_DungeonStages> stage) {
  m_current = stage;
  for (auto& row : m_stages->object->AllBelow<ListItem_DungeonStages>(true)) row->SetSelected(row == stage);
  // The scroll is reset here and not in UpdateItemsList, so that a mere refresh leaves the player
  // where they were in the list.
  m_scroll->Reset();
  UpdateItemsList();
}
// Needs a selected area. UpdateItemsList checks m_current before it calls this or
// UpdateSliderValue.
const DungeonMap& Panel_DungeonStage::Map() const { return *m_current->Info; }

void Panel_DungeonStage::UpdateItemsList() {
  // Nothing is selected as long as there are no areas, because SwitchMap then returns early.
  if (!m_current) return;
  const bool locked = m_current->IsLock;
  m_locked->object->SetActive(locked);
  m_locked->SetText(Format(TEXT::LABEL("DungeonUnlock"), Map().UnlockLevel));
  auto& ids = Map().List(m_mode);
  // A locked area gets 0 cells, which clears the stages of the area shown before. Its title, stars
  // and boxes are still drawn below.
  FillList<ListItem_Dungeon>(m_items, locked ? 0 : ids.Count(), [&](auto& cell, int i) {
    auto& info = PLAYER::DungeonsOf(m_mode).At(ids[i]);
    cell.Init(info, info->DungeonStat == DungeonInfo::Processing);
  });
  Child<Picture>("Land")->SetTexture(LandOf(Map()));
  m_title->SetText(Map().Title);
  m_star->SetText(Format("{0}/{1}", Map().GetPassedStar(m_mode), Map().GetTotalStar(m_mode)));
  UpdateSliderValue();
}

void Panel_DungeonStage::UpdateTabEvent() {
  auto& maps = PLAYER::DungeonMapInfo();
  // Both signs are set whichever tab is chosen, so the player also sees events in the other mode.
  for (int mode : {DEF_DUNGEON::Normal, DEF_DUNGEON::Elite})
    Child("tabGroup/Event" + ToText(mode))->SetActive(std::ranges::any_of(maps, [&](auto& map) {
      return map->IsHaveEvent(mode);
    }));
}
void Panel_DungeonStage::UpdateEnergy() {
  m_energy->SetText(TEXT::LABEL("Physical2") + ToText(PLAYER::HeldCoin(CurrenciesType::Physical)));
}

// --- the boxes

// The boxes stand at a third, at two thirds and at the end of the bar.
static float BarValue(const DungeonMap::Boxes& boxes, int stars, int total) {
  // The stars won since the last box, as a share of the total; a total of 0 gives 0 instead of a
  // division by zero. With boxes at 5, 10 and 15 of 15 stars, 7 stars give 2/15 + 0.33, about
  // 0.46.
  auto part = [&](int from) { return total > 0 ? static_cast<float>(stars - from) / static_cast<float>(total) : 0; };
  const int first = boxes[0].UnLockStarNum, second = boxes[1].UnLockStarNum;
  // A case of its own, because 0.66 plus the last third would stop just short of the end.
  if (stars == boxes[2].UnLockStarNum) return 1;
  if (stars >= second) return part(second) + 0.66f;
  return stars < first ? part(0) : part(first) + 0.33f;
}

void Panel_DungeonStage::UpdateSliderValue() {
  auto& boxes = Map().BoxInfo(m_mode);
  m_boxes->Show(boxes, BarValue(boxes, Map().GetPassedStar(m_mode), Map().GetTotalStar(m_mode)));
}
void Panel_DungeonStage::OnBoxOpen(int number) {
  // Only sends the request; nothing on the screen changes until the panel is invalidated.
  NET::GAME_REQ::Requeset_OpenDungeonRewardBox(m_mode, Map().Index, number);
}
