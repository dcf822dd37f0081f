/*
 * Shows the maps of the wonderland up to the first one not yet reached, and leads on to their
 * stages. Map numbers count from 1, whereas curstage, which the stage panel takes as its page,
 * counts from 0. A click on an open island selects it and opens its stages; the Enter button opens
 * those of the current selection. The panel plays its own music while it is open and gives the
 * zone's back afterwards.
 */
#include "features/dungeons/panel_wonder_land_map.h"

#include "base/format.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/panel_wonder_land_pray.h"
#include "features/dungeons/panel_wonder_land_stage.h"
#include "features/dungeons/wonderland.h"
#include "hud/auto_hunt.h"
#include "player/function_router.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/list.h"
#include "ui/ui.h"

COMPONENT(Panel_WonderLandMap)
COMPONENT(ListItem_WonderLandMap)

GuideCallBackWrapper Panel_WonderLandMap::GuideDoneList, Panel_WonderLandMap::GuideBackList;

// --- one map

void ListItem_WonderLandMap::Init(const WonderLandMap& map, int reached) {
  constexpr Color Unreached{0.45f, 0.4f, 0.6f};
  Number = map.ID;
  // Kept for OnClick, which ignores a map that hasn't been reached.
  m_open = Number <= reached;
  auto island = Child<Sprite>("Island");
  island->SetSpriteName("island_" + map.BG);
  island->SetColour(m_open ? COLOR::WhiteColor : Unreached);
  Child<Label>("Label_Title")->SetText(map.Title);
  Child<Label>("Label_Star")->SetText(m_open ? Format("{0} / {1}", map.StarCnt(), map.MaxStarCnt) : "");
  Child("Star")->SetActive(m_open);
  Child("Lock")->SetActive(!m_open);
  Listen(island).click = Bind(this, &ListItem_WonderLandMap::OnClick);
}
void ListItem_WonderLandMap::SetChosen(bool chosen) {
  for (auto mark : {"Checkmark", "Halo"}) Child(mark)->SetActive(chosen);
}
void ListItem_WonderLandMap::OnClick() {
  if (m_open) object->GetAbove<Panel_WonderLandMap>()->OnClickStage(Number);
}

// --- the screen

void Panel_WonderLandMap::OnAwake() {
  UI::AddPanel(this);
  m_maps = Child<Grid>("ScrollPanel/Grid");
  Clicks({{"Close", &Panel_WonderLandMap::OnButtonClose},
          {"Shop", &Panel_WonderLandMap::OnClickShop},
          {"Pray", &Panel_WonderLandMap::OnClickPray},
          {"Enter", &Panel_WonderLandMap::OnClickEnter}});
  OBJ::CreateObject("Effect/UI/effect/UI_effect/UI_effect_huanjigxuanwo", Child("Sprite_Enter"), true);
}
void Panel_WonderLandMap::OnOpen() {
  Invalidate();
  SOUND::PlayBGM("Boss_1", 1);
  SOUND::PlaySound("Sound/BGM/WonderLand_leisheng", true, nullptr, 0.2f);
  PLAYER::StopAutoHunt();
}
void Panel_WonderLandMap::OnInvalidate() {
  // The next map is shown as a sign that there is more; later ones stay hidden.
  const int reached = PLAYER::ReachedWLMap();
  // With 3 of 5 maps reached there are 4 rows, the last one locked; with all 5 reached, the
  // minimum keeps it at 5.
  FillList<ListItem_WonderLandMap>(m_maps, std::min(reached + 1, PLAYER::WLMap.Count()),
                                   [&](auto& row, int i) { row.Init(*PLAYER::WLMap[i], reached); });
  // Every refresh selects the newest map reached, even if the player had chosen another.
  SwitchStage(reached);
}
void Panel_WonderLandMap::SwitchStage(int number) {
  curstage = number - 1;
  // All rows are gone through, so the mark of the previous choice is cleared in the same pass.
  for (auto& row : m_maps->object->AllBelow<ListItem_WonderLandMap>()) row->SetChosen(row->Number == number);
}

void Panel_WonderLandMap::OnClickStage(int number) {
  SwitchStage(number);
  ShowStage();
}
void Panel_WonderLandMap::OnClickEnter() { ShowStage(); }
void Panel_WonderLandMap::ShowStage() {
  GuideDoneList.Done();
  // The page is set before the panel becomes visible, so that it opens on the chosen map.
  UI::GetPanel<Panel_WonderLandStage>()->PageIndex = curstage;
  UI::SetVisiblePanel<Panel_WonderLandStage>(true);
}
void Panel_WonderLandMap::OnClickPray() { UI::SetVisiblePanel<Panel_WonderLandPray>(true); }

void Panel_WonderLandMap::OnClickShop() {
  constexpr int WonderlandShop = 8;
  PLAYER::OpenScreen("Panel_ShopSystem", WonderlandShop)->OnCloseEvent = StepAside();
}
void Panel_WonderLandMap::OnButtonClose() {
  constexpr int LastGuideStep = 3;
  // The flag and the guide are handled here and not in OnClose, so hiding the panel with
  // SetVisible alone leaves them untouched.
  PLAYER::IsFromWonder = false;
  GuideBackList.Back(LastGuideStep);
  SetVisible(false);
}
// Silences what OnOpen started, including the looping sound. It has to come before AfterClose, or
// the zone's music would be paused too.
void Panel_WonderLandMap::OnClose() { SOUND::PauseAllSound(); }
void Panel_WonderLandMap::AfterClose() {
  // If the zone has no row in the table, no music is started.
  if (Row zone = DataListManager::inst.GetData("Zone", MapManager::zoneID)) SOUND::PlayBGM(zone.Get("BGM"));
}
