/*
 * Shows the world's areas and takes the player to a zone chosen there. Waking sorts the zones
 * within the player's level into mapDic by area, and opening marks the current area and uncovers
 * those that have zones. A touch is tested against the polygon buttons; a hit opens the menu of
 * the area's zones or, for the experience area, a question about the ticket. A menu choice goes
 * through WorldMapInfo::Wrap() and WrapToMap() to Travel(), which hands over to
 * MapManager::Teleport(). Buttons and check marks are matched by index, so both lists must keep
 * the same order.
 */
#include "scene/panel_world_map.h"

#include "actors/actor.h"
#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/draw/camera.h"
#include "engine/draw/material.h"
#include "engine/draw/texture.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/quests/panel_guide_mask.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/polygon_button.h"
#include "scene/sound.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_WorldMap);

namespace {

// Area numbers count from 1, so these two are at index 7 and 8 of Pictures. The first shows when
// the camp battle starts; the second asks for a ticket instead of opening a menu.
constexpr int CampArea = 8, ExperienceArea = 9;
// Pictures of the areas, from the first on.
constexpr const char* Pictures[] = {"senlin", "rycb1", "bskd", "xianhua", "zhucheng",
                                    "",       "",      "rycb", "PVP2",    "zhucheng1"};

// "Map_3" → 3
int NumberAtEnd(const std::string& name) { return ToInt(name.substr(name.rfind('_') + 1)); }

// A missing group or part is passed over, so an area need not have all the parts that ShowArea()
// switches.
void Switch(const Ref<Object>& group, const std::string& name, bool on) {
  if (auto part = group ? group->Find(name) : nullptr) part->SetActive(on);
}

bool HasTicket() {
  auto card = PLAYER::GetCardByID(PVPExpManager::TicketId());
  return card && card->pileNum >= 1;
}
int ExperienceMap() { return PVPExpManager::GetSuitableMapId(PLAYER::CurrentActorInfo()->level); }

// The beginning belongs to the span and the end doesn't: from 10:00 to 10:05, 10:00 is inside and
// 10:05 outside. Equal ends contain no time at all.
bool IsBetween(DateTime now, DateTime begin, DateTime end) { return now >= begin && now < end; }

}  // namespace

GuideCallBackWrapper Panel_WorldMap::GuideDoneList;
// Must stay below GuideDoneList: statics of one source file are built from top to bottom, and this
// one is handed the list.
static const GuideKeys kKeysOfWorldMap(Panel_WorldMap::GuideDoneList, "mapmove_click|mapmovemenu_click");

// Refuses PVP zones to players without a camp, and the zone where the player already is. The
// routine is started on the panel, so without an existing panel nothing happens.
void WorldMapInfo::Wrap() const {
  if (m_data.GetInt("PVPType") >= 1 && !CampManager::CurCamp()) return UI::FloatingMessage("NoCamp");
  if (ID() == MapManager::zoneID) return UI::FloatingMessage("CantMove");
  if (auto map = UI::GetPanelExist<Panel_WorldMap>()) map->Start(map->WrapToMap(ID()));
}

// The order in which pictures and buttons are found here becomes their index in checkMarkAry and
// buttonAry, on which the touch handling relies.
void Panel_WorldMap::OnAwake() {
  UI::AddPanel(this);
  EnableFade(0.35f, 0.25f);
  for (auto& picture : object->AllBelow<Picture>(true)) checkMarkAry.push_back(picture);
  for (auto& button : object->AllBelow<PolygonButton>(true)) buttonAry.push_back(button);
  subMenu = object->FindDeep("SubMenu");
  MenuBg = subMenu->Find("bg")->Get<Sprite>();
  MenuClose = subMenu->Find("Sprite_CloseMenu");
  subMenu->SetActive(false);
  icon = object->FindDeep("Icon")->Get<Picture>();
  Wu = object->FindDeep("Tex_wu");
  Wu_Level = object->FindDeep("Tex_wu_Level");
  LabBg = object->FindDeep("Lab_bg");
  mCampBattleStart = object->FindDeep("Label_CampBattleStart")->Get<Label>();
  Clicks({{"Close", &Panel_WorldMap::OnClick_Close}, {"CloseMenu", &Panel_WorldMap::OnClick_CloseMenu}});

  // Without an actor the level counts as 0, which leaves only zones that ask for no level.
  auto player = PLAYER::CurrentActorInfo();
  const int level = player ? player->level : 0;
  // A zone with AreaID 0 isn't on the map. One with mapLv 30 is left out at level 29 and taken in
  // at level 30; the level is the one at this moment.
  if (auto zones = DataListManager::inst.GetDataList("Zone"))
    for (Row row : *zones)
      if (row.GetInt("AreaID") > 0 && row.GetInt("mapLv") <= level) AddMapInfo({row});
  InitTexture();
}

// The first zone of an area creates its entry. An area without zones in reach thus has no key, and
// by this OnOpen() and TouchArea() know to leave it alone.
void Panel_WorldMap::AddMapInfo(const WorldMapInfo& info) { mapDic[info.AreaID()].push_back(info); }

// Entry i belongs to area i + 1: index 3, "xianhua", goes on Map_4 and "xianhua_wu" on Wu_4. The
// empty entries leave areas 6 and 7 as they are.
void Panel_WorldMap::InitTexture() {
  const std::string folder = "UI/Texture/WorldMap/";
  auto show = [&](Ptr<Object> on, const std::string& picture) {
    if (auto widget = on ? on->Get<Picture>() : nullptr)
      widget->SetMaterial(Resource::Load<Material>(folder + picture));
  };
  for (std::size_t i = 0; i < std::size(Pictures); ++i) {
    const std::string name = Pictures[i], area = std::to_string(i + 1);
    if (name.empty()) continue;
    show(object->FindDeep("Map_" + area), name);
    show(Wu->Find("Wu_" + area), name + "_wu");
  }
  if (auto world = object->FindDeep("Texture"))
    world->Get<Picture>()->SetTexture(Resource::Load<Texture>(folder + "new_world_map"));
}

// Gives -1 also for a zone that OnAwake() left out, because of its level or its missing area.
int Panel_WorldMap::GetCurMapIdx() const {
  for (auto& [area, zones] : mapDic)
    for (auto& zone : zones)
      if (zone.ID() == MapManager::zoneID) return area;
  return -1;
}

void Panel_WorldMap::OnOpen() {
  subMenu->SetActive(false);  // of the island that was looked at last
  if (auto player = PLAYER::CurrentActorInfo())
    icon->SetMaterial(Resource::Load<Material>("UI/Texture/Hud_Icon/pc/" + player->hudIcon));
  const int current = GetCurMapIdx();
  // With -1 there is no mark to hang the player's icon on, so it is hidden.
  icon->object->SetActive(current > 0);
  for (std::size_t i = 0; i < checkMarkAry.size(); ++i) {
    auto& mark = checkMarkAry[i];
    auto sprite = mark->object->GetBelow<Sprite>();
    if (!sprite || !mark->object->name.starts_with("Map_")) continue;
    // Here the place in the list stands for the area, while further down the number in the name
    // does. Both agree only as long as the mark of area k comes k-th.
    const bool here = static_cast<int>(i) + 1 == current;
    mark->SetEnabled(here);
    if (here) {
      // The parent comes first: the local position is measured from it, which puts the icon 50
      // units above the area's sprite.
      icon->object->SetParent(sprite->object);
      icon->object->SetLocalPosition({0, 50, 0});
    }
    const int area = NumberAtEnd(mark->object->name);
    // Areas without a zone in reach keep the look they have in the layout.
    if (!mapDic.Contains(area)) continue;
    // The odd spelling is part of the name by which the sprite is looked up.
    sprite->SetSpriteName("Wu_" + std::to_string(area) + "_unSlelct");
    ShowArea(area);
  }
  // Has to follow the loop, where ShowArea() may just have written the battle time into this
  // label.
  if (!Verification::Verify(LIMIT::CampBattles)) mCampBattleStart->SetText("");
}

// Makes an area look open. The camp's label is worked out here too, so opening the panel brings
// its minutes up to date.
void Panel_WorldMap::ShowArea(int area) {
  const std::string number = std::to_string(area);
  Switch(Wu, "Wu_" + number, false);
  Switch(LabBg, "bg_" + number, true);
  Switch(Wu_Level, "Wu_" + number + "_Level", false);
  if (area == CampArea) UpdateCampPVP();
}

// --- choosing

void Panel_WorldMap::OnUpdate() {
  const auto* touch = InputDevice::NewTouch();
  // While the menu or the ticket question is showing, a touch is meant for it and must not choose
  // an area behind it.
  if (!touch || subMenu->Active() || (PVP2ConfirmPanel && PVP2ConfirmPanel->IsVisible())) return;
  auto camera = Pointer::Camera();
  if (!camera) return;
  const Ray ray = camera->ScreenRay(touch->position);
  const std::size_t open = UI::IsPanelVisible<Panel_GuideMask>() ? 1 : buttonAry.size();  // the guide allows the first
  // The shortest list sets the limit, because one index serves both. With ten of each and the
  // guide showing, only index 0 is tested. Areas that were not hit lose their mark, which takes
  // back an earlier choice.
  for (std::size_t i = 0; i < std::min({open, buttonAry.size(), checkMarkAry.size()}); ++i)
    if (!buttonAry[i]->CheckClick(ray)) checkMarkAry[i]->SetEnabled(false);
    else if (NumberAtEnd(checkMarkAry[i]->object->name) == ExperienceArea &&
             !Verification::Verify(LIMIT::ExperienceMaps))
      return UI::FloatingMessage("PVPEnterLimit");
    else TouchArea(i);
}

// The question is kept in PVP2ConfirmPanel so that OnUpdate() can see whether it is still showing.
// An area that is missing from mapDic does nothing.
void Panel_WorldMap::TouchArea(std::size_t index) {
  const int area = NumberAtEnd(checkMarkAry[index]->object->name);
  if (area == ExperienceArea) {
    PVP2ConfirmPanel = UI::MessageBoxInfo1("PVPEnter", "MESSAGE_YES", "MESSAGE_NO", false, "UI_Overstory",
                                           Bind(this, &Panel_WorldMap::MsgBoxEnterCallback));
  } else if (auto* zones = mapDic.Find(area)) {
    checkMarkAry[index]->SetEnabled(true);
    // Has to be filled before InitSubMenu(), which builds the buttons from it; OnMapBtnClick()
    // later looks up the tapped zone in it.
    mapList = *zones;
    InitSubMenu();
  }
}

void Panel_WorldMap::InitSubMenu() {
  auto grid = subMenu->Find("Grid")->Get<Grid>();
  std::vector<Object*> buttons = grid->object->Children();
  auto number = [](const Object* button) { return ToInt(button->name.substr(std::string("mapBtn").size())); };
  // Sorted by the number in the name, so that the order on screen agrees with the place that
  // OnMapBtnClick() reads from the same name.
  std::stable_sort(buttons.begin(), buttons.end(), [&](auto* a, auto* b) { return number(a) < number(b); });

  SOUND::PlaySound("Sound/system/skill_window_close");
  // Zones beyond the number of buttons in the layout are not shown.
  const int count = static_cast<int>(std::min(mapList.size(), buttons.size()));
  subMenu->SetLocalPosition({0, 550, 0});
  // A row is 75 high and the frame adds another 75: three zones give 300. The close button moves
  // up half a row per zone: three zones give 75 + 37 + 3.5 = 115.5, four give 153.5.
  MenuBg->SetHeight(75 * count + 75);
  MenuClose->SetLocalPosition({237, static_cast<float>(75 * (count / 2) + 37 * (count % 2)) + 3.5f, 0});
  // Shown at height 550 first, then slid to the origin within 0.2 seconds.
  subMenu->SetActive(true);
  Tween::Position(subMenu.Get(), 0.2f, {});
  for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
    buttons[i]->SetIndex(i);
    // Hides the buttons left over from an area with more zones.
    buttons[i]->SetActive(i < count);
    if (i >= count) continue;
    buttons[i]->Get<Sprite>()->SetSpriteName(mapList[i].m_data.Name());
    buttons[i]->GetBelow<Label>()->SetText(mapList[i].Name());
    // Assigned and not added, so opening the menu repeatedly doesn't make one tap travel several
    // times.
    Listen(Ptr<Object>(buttons[i])).click = Bind(this, &Panel_WorldMap::OnMapBtnClick);
  }
  // Only now are the order and the visibility of the buttons settled, on which the layout depends.
  grid->Reposition();
  GuideDoneList.Done();
}

// Only the last character is read, so names must end in a single digit counted from 0: mapBtn2
// leads to the third zone. A place past the end of the list is ignored.
void Panel_WorldMap::OnMapBtnClick(Ptr<Object> go) {
  const auto place = static_cast<std::size_t>(ToInt(go->name.substr(go->name.size() - 1)));
  if (place < mapList.size()) mapList[place].Wrap();
  GuideDoneList.Done();
}

// --- travelling

Routine Panel_WorldMap::WrapToMap(int zoneID) {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  co_await Seconds(0.1f);
  // The time is taken after the pause, when the lambda is made. Battle maps are closed if the
  // player may not enter or while the honor battle's cleaning lasts; for other zones the lambda
  // isn't called.
  auto campBattleIsClosed = [now = RefreshTimer::GetSyncTime()] {
    return !CampBattleManager::CanEnterWorldMap(PLAYER::CurrentActor().Get()) ||
           IsBetween(now, HonorBattleManager::CleanTime, HonorBattleManager::CanInTime);
  };
  if (CampBattleManager::IsBattleMap(zoneID) && campBattleIsClosed()) {
    UI::FloatingMessage("CampBattleMapClose");
  } else if (!PVPExpManager::IsMap(zoneID)) {
    Travel(zoneID);
  } else if (HasTicket()) {
    // An experience zone only stands for its kind: the destination is the map that suits the
    // player's level, not the zone that was tapped.
    Travel(ExperienceMap());
  } else {
    UI::FloatingMessage("PVPExpTicketNotEnough");
  }
}

// The ticket is looked for after the yes, so what counts is what the player holds when answering.
void Panel_WorldMap::MsgBoxEnterCallback(bool isYes) {
  if (!isYes) return;
  if (!HasTicket()) return UI::FloatingMessage("PVPExpTicketNotEnough");
  Travel(ExperienceMap());
}

// On refusal the panel stays open for another choice; otherwise it closes once the journey has
// been ordered.
void Panel_WorldMap::Travel(int zoneID) {
  if (zoneID == -1) return UI::FloatingMessage("PVPEnterLimit");  // no experience map suits the level
  MapManager::Teleport(zoneID);
  SetVisible(false);
}

// The camp battle goes first if both windows are open. Its minutes run to the end of its window,
// those of the honor battle to StartTime and not to CanInTime, where the window ends.
void Panel_WorldMap::UpdateCampPVP() {
  const DateTime now = RefreshTimer::GetSyncTime();
  auto show = [&](const char* key, DateTime start) {
    // Forty seconds before the start, the difference is about 0.67 minutes and the label shows 1.
    const int minutes = std::max(1, Saturate((start - now).TotalMinutes()));  // nothing begins "in 0 minutes"
    mCampBattleStart->SetText(Format(TEXT::LABEL(key), minutes));
    mCampBattleStart->SetColour({1, 0.74509805f, 0.09803922f});
  };
  if (IsBetween(now, CampBattleManager::CurCleanTime, CampBattleManager::CurRefreshTime))
    show("CampBattleStartRest", CampBattleManager::CurRefreshTime);
  else if (IsBetween(now, HonorBattleManager::CleanTime, HonorBattleManager::CanInTime))
    show("HonorBattleStartRest", HonorBattleManager::StartTime);
  else mCampBattleStart->SetText("");
}

// The panel stays open, and with the menu hidden OnUpdate() accepts touches on areas again.
void Panel_WorldMap::OnClick_CloseMenu() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  subMenu->SetActive(false);
}

void Panel_WorldMap::OnClick_Close() {
  SOUND::PlaySound(SOUND_PATH::BtnClick1);
  SetVisible(false);
}
