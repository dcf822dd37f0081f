/*
 * Lists the destinations of the table WARP with their prices and asks the server for the one
 * chosen. OnAwake builds the rows once and names each by its number; a click keeps that name in
 * selectZone, and OnWarpClick sends it. OnUpdate closes the list when the player stops standing
 * idle.
 */
#include "actors/npc/panel_interaction_warp_list.h"

#include "actors/actor.h"
#include "actors/npc/interaction.h"
#include "app/convert_util.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/currencies.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_Interaction_WarpList)
COMPONENT(ListItem_WarpList)

void ListItem_WarpList::Created() {
  m_zone = Child<Label>("Label_ZoneName");
  m_price = Child<Label>("Label_MSG");
  m_ground = Child<Sprite>("Sprite_Bg");
}
void ListItem_WarpList::Init(const Row& warp) {
  // The warp only holds the zone's number; the name and the picture come from the zone's own row.
  Row zone = DataListManager::inst.GetData("Zone", warp.GetInt("TargetZone"));
  m_zone->SetText(zone.Get("mapName"));
  Child<Sprite>("Sprite_Zone")->SetSpriteName(zone.Name());
  m_price->SetText("[ " + TEXT::MESSAGE("UI_COST") + warp.GetString("Gold") + " ]");
}
void ListItem_WarpList::SetChosen(bool chosen) { m_ground->SetSpriteName(chosen ? "img_warp_bg1_on" : "img_warp_bg1"); }

void Panel_Interaction_WarpList::OnAwake() {
  UI::AddPanel(this);
  gridObj = Child<Grid>("List/Grid");
  label_gold = object->FindDeep("Label_gold")->Get<Label>();
  Clicks({{"Warp", &Panel_Interaction_WarpList::OnWarpClick}, {"Close", &Panel_Interaction_WarpList::OnButton_Close}});

  auto table = DataListManager::inst.GetDataList("WARP");
  if (!table) return;
  int count = 0;
  for (Row warp : *table) {
    auto row = UI::CreateListItem<ListItem_WarpList>(gridObj->object, {},
                                                     ::Bind(this, &Panel_Interaction_WarpList::OnBtnClick));
    row->Init(warp);
    // The name is data here: rows count from 1 in the order of the table, and OnWarpClick sends
    // this number. Renaming a row would change what is asked for.
    row->object->name = ToText(++count);
  }
  gridObj->Reposition();
}

void Panel_Interaction_WarpList::OnOpen() {
  label_gold->SetText(ToText(PLAYER::HeldCoin(CurrenciesType::GOLD)));
  // Null stands for no row, so a choice from the last time is dropped.
  OnBtnClick(nullptr);
}
// The player may not be idle yet when the list is shown; without this, a flag left from last time
// could close it in the first update.
void Panel_Interaction_WarpList::Bind() { m_isNeedCheck = false; }

void Panel_Interaction_WarpList::OnBtnClick(Ptr<Object> chosen) {
  selectZone = chosen ? chosen->name : "";
  // Every child of the grid has to be a ListItem_WarpList, as the result isn't checked.
  for (Object* row : gridObj->object->Children()) row->Get<ListItem_WarpList>()->SetChosen(row == chosen.Get());
}

void Panel_Interaction_WarpList::OnWarpClick() {
  if (selectZone.empty()) return;
  SetVisible(false);
  MapManager::BeginJourney();
  // The third row goes out as the message "3" and as the number 3.
  INTERACTION::Response(selectZone, "", ConvertUtil::ToInt(selectZone), 0);
  selectZone.clear();
}

void Panel_Interaction_WarpList::OnUpdate() {
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  const bool idle = player->State() == CharacterState::IDLE;
  // Closes only on the change from idle to something else. A player who is walking when the list
  // opens keeps it until he has stood still for an update and then moves again.
  if (m_isNeedCheck && !idle) SetVisible(false);
  m_isNeedCheck = idle;
}
