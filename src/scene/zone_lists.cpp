/*
 * Builds lists of zones from the "Zone" data and asks the server to move the player to the chosen
 * one. Panel_ZoneMove shows Panel_ZoneList and takes it below itself; the list makes an item for
 * each row, and a click on an item sends its id. ZoneMapGrid does the same with copies of one
 * button, which carry the id only as their label's text.
 */
#include "scene/zone_lists.h"

#include "base/number.h"
#include "config/data_list_manager.h"
#include "engine/controls/events.h"
#include "engine/core/copy.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "net/requests/world.h"
#include "ui/ui.h"

COMPONENT(Panel_TownPortal, OnButton_OK);
COMPONENT(Panel_ZoneMove);
COMPONENT(Panel_ZoneList);
COMPONENT(ListItem_ZoneMoveBtn);
COMPONENT(ZoneMapGrid, item);
COMPONENT(WayPointBtn, mapName, gold);

namespace {
constexpr int FirstTown = 1;
Ptr<const DataList> Zones() { return DataListManager::inst.GetDataList("Zone"); }
}  // namespace

void Panel_TownPortal::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.15f, 0.15f);
}
void Panel_TownPortal::OnButton_OK() {
  NET::GAME_REQ::MoveZone(FirstTown, 0);
  SetVisible(false);
}

void Panel_ZoneMove::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.2f, 0.1f);
  if (auto close = object->FindDeep("Sprite_close")) Listen(close).click += Bind(this, &Panel_ZoneMove::OnCloseClick);
}
// KeepLocal and the fixed position place the list relative to this panel, wherever it stood
// before.
void Panel_ZoneMove::OnStart() {
  auto list = UI::SetVisiblePanel<Panel_ZoneList>(true);
  list->object->SetParent(object, Parenting::KeepLocal);
  list->object->SetLocalPosition({0, -16, 0});
}
void Panel_ZoneMove::OnCloseClick() { SetVisible(false); }

void Panel_ZoneList::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition_Right();
}
void Panel_ZoneList::OnInvalidate() {
  auto zones = Zones();
  if (!zones) return;
  // This can run again, so the old items go first; otherwise each run would add a second set.
  for (auto& old : object->AllBelow<ListItem_ZoneMoveBtn>(true)) engine::Destroy(old->object);
  auto list = Child<DrawPanel>("List");
  const Vector2 top = GetTop(list);
  // The items stand 50, 150, 250 and so on below the top of the list.
  float down = 50;
  for (Row row : *zones) {
    auto item = UI::CreateListItem<ListItem_ZoneMoveBtn>(list->object, {top.x, top.y - down, 0},
                                                         Bind(this, &Panel_ZoneList::OnZoneMoveBtnClick));
    item->Init(row.GetInt("id"), row.Get("mapName"), 0, {row.GetFloat("begin_pos_x"), row.GetFloat("begin_pos_y")});
    down += 100;
  }
}
// The list stands below Panel_ZoneMove, so hiding that one is enough.
void Panel_ZoneList::OnZoneMoveBtnClick(Ptr<Object> go) {
  NET::GAME_REQ::MoveZone(go->Get<ListItem_ZoneMoveBtn>()->Zone_ID(), 0);
  UI::SetVisiblePanel<Panel_ZoneMove>(false);
}

// Init writes to all three labels without a check, so the template must have objects of exactly
// these names.
void ListItem_ZoneMoveBtn::Created() {
  for (auto& label : object->AllBelow<Label>(true)) {
    const std::string& name = label->object->name;
    if (name == "Label_id") m_idLabel = label;
    if (name == "Label_count") m_countLabel = label;
    if (name == "Label_name") m_nameLabel = label;
  }
}
void ListItem_ZoneMoveBtn::Init(int id, std::string_view name, int number, Vector2 beginPos) {
  m_ZoneID = id;
  m_BeginPos = beginPos;
  m_idLabel->SetText(ToText(id));
  m_nameLabel->SetText(name);
  m_countLabel->SetText(ToText(number));
  // Without a row for the id the picture of the template stays.
  if (Row zone = DataListManager::inst.GetData("Zone", id))
    object->GetBelow<Picture>()->SetTexture(Resource::Load<Texture>("UI/Minimap/" + zone.GetString("miniMap")));
}

void ZoneMapGrid::Started() {
  auto zones = Zones();
  if (!zones) return;
  for (Row row : *zones) {
    // The copy is switched on by itself, so the original may stay off.
    auto button = Copy(item.Get(), object);
    button->SetActive(true);
    button->GetBelow<Label>()->SetText(row.Get("id"));
    Listen(button).click = Bind(this, &ZoneMapGrid::OnMenuBtnClick);
  }
  // Only now are all the buttons there to be arranged.
  if (auto grid = object->Get<Grid>()) grid->Reposition();
}
void ZoneMapGrid::OnMenuBtnClick(Ptr<Object> go) {
  // The text is read back as the id, so the label must show nothing but the number. An id without
  // a row sends nothing.
  const int id = ToInt(go->GetBelow<Label>()->Text());
  if (DataListManager::inst.GetData("Zone", id)) NET::GAME_REQ::MoveZone(id, 0);
}
