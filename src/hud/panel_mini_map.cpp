/*
 * Shows a cutout of the zone's picture with the player in its middle, and an icon for each actor
 * announced to it. Entering a zone sets its bounds and picture and drops the old icons; the zoom
 * then decides how large a part of the picture is seen. A timer redraws the cutout several times a
 * second, and each redraw places every icon relative to it. Positions pass from the world to the
 * picture (0 to 1), then to the cutout, then to the window. The static methods find the panel
 * themselves, so callers need no reference to it.
 */
#include "hud/panel_mini_map.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "hud/keep_at.h"
#include "hud/map_window.h"
#include "player/actor_info.h"
#include "player/limit_id.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "scene/panel_world_map.h"
#include "scene/set_top_camera.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"

COMPONENT(Panel_MiniMap, ZoomIn, ZoomOut, Minimap_Toggle, OnMask)

GuideCallBackWrapper Panel_MiniMap::GuideDoneList;

void Panel_MiniMap::OnAwake() {
  UI::AddPanel(this);
  label_mapName = Child<Label>("Label_mapName");
  m_toggle_back = Child("Sprite_Minimap/Sprite_on");
  m_mask_btn = Child("Sprite_Eye");
  m_mask_btnoff = Child("Sprite_Eyeoff");
  m_WorldMap = Child("Sprite_WorldMap");
  m_MiniMapIconParent = Child("MiniMap");
  m_mesh = Child<MapWindow>("MiniMap/MiniMapMesh");
  if (!CFG::IsIOSCheck()) Clicks({{"WorldMap", &Panel_MiniMap::OnWorldMapClick}});
  SetShowPosition(GetTopRight(UI::GetRootPanel()));
}
// showMap starts out false, so one toggle opens the map and brings all its parts into line.
void Panel_MiniMap::OnStart() { Minimap_Toggle(); }  // it begins open

void Panel_MiniMap::OnInit() {
  if (UI::GetRoot()) UI::GetPanel<Panel_MiniMap>()->TakeZone();
}
// The bounds and the picture must be in place before CalculateBaseUV, which reads both. The zoom
// is kept from the zone before.
void Panel_MiniMap::TakeZone() {
  leftTop = SetTopCamera::inst().mapstart;
  bottomRight = SetTopCamera::inst().mapend;
  Row zone = DataListManager::inst.GetData("Zone", MapManager::zoneID);
  mapTex = Resource::Load<Texture>("UI/Minimap/" + zone.GetString("miniMap"));
  if (!mapTex) mapTex = Resource::Load<Texture>("UI/Minimap/minimap_gaoyuan_default");
  label_mapName->SetText(zone.Get("mapName"));
  m_mesh->SetTexture(mapTex);
  CalculateBaseUV();
  // The icons belong to actors of the former zone; their objects are destroyed before the list
  // forgets them.
  for (auto& [id, icon] : m_icons)
    if (icon) engine::Destroy(icon);
  m_icons.Clear();
  ShowMask();
}

// --- what shows

void Panel_MiniMap::CalculateBaseUV() {
  // A larger zoom shows a smaller part. For a square picture of 1024 pixels and a zone 200 units
  // deep, zoom 10 gives 1024 / 2000 = 0.512, about half of the picture each way. Without a picture
  // or a positive depth, the whole picture is taken.
  const float extent = (leftTop.y - bottomRight.y) * zoom;
  miniMaipSize = {1, 1};
  if (mapTex && extent > 0)
    miniMaipSize = {static_cast<float>(mapTex->Height()) / extent, static_cast<float>(mapTex->Width()) / extent};
}
void Panel_MiniMap::ZoomIn() {
  // The zoom stays between 2 and 12. The limits shift the steps: from 10 it goes to 12, and from
  // there back to 9.5. The new size shows with the next timed redraw.
  zoom = std::min(zoom + 2.5f, 12.0f);
  CalculateBaseUV();
}
void Panel_MiniMap::ZoomOut() {
  zoom = std::max(zoom - 2.5f, 2.0f);
  CalculateBaseUV();
}

Vector2 Panel_MiniMap::CalculateUVPosition(const Vector3& position) const {
  // The top has the larger z, hence the swapped order for the depth. With leftTop (0, 200) and
  // bottomRight (100, 0), a position at x 25 and z 50 becomes (0.25, 0.25). A zone without width
  // or depth gives the origin instead of a division by zero.
  const Vector2 size{bottomRight.x - leftTop.x, leftTop.y - bottomRight.y};
  if (size.x == 0 || size.y == 0) return {};
  return {(position.x - leftTop.x) / size.x, (position.z - bottomRight.y) / size.y};
}
Vector2 Panel_MiniMap::CalculateUVPosition(int instanceID) const {
  auto actor = CharacterManager::GetActor(instanceID);
  // An actor that can't be found counts as standing in the bottom left corner of the picture.
  return actor ? CalculateUVPosition(actor->View_Pos()) : Vector2();
}

void Panel_MiniMap::OnUpdate() {
  constexpr float Pause = 0.12f;
  KeepAt(*this, m_corner, GetTopRight(UI::GetRootPanel()));
  updateTime += Time::Frame();
  // The time goes on adding up while the map is folded, so it is redrawn soon after it opens.
  if (updateTime <= Pause || !showMap) return;
  Invalidate();
  updateTime = 0;
}
void Panel_MiniMap::OnInvalidate() {
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  // Half a cutout to the left of and below the player, which keeps the player in the middle. Near
  // the zone's border the corner may drop below 0.
  const Vector2 corner = CalculateUVPosition(player->View_Pos()) - miniMaipSize * 0.5f;
  m_mesh->SetPart({corner.x, corner.y, miniMaipSize.x, miniMaipSize.y});
  for (auto& [id, icon] : m_icons)
    if (icon) PlaceIcon(id, *icon, corner);
}
void Panel_MiniMap::PlaceIcon(int id, Object& icon, Vector2 corner) const {
  constexpr float Side = 286, Left = -130, Bottom = -155;  // of the window, around the icons' parent
  constexpr float Upright = -135;                          // the map is turned as the camera looks
  const Vector2 place = CalculateUVPosition(id) - corner;
  // Measured in window sizes, with 0 in the middle and 0.5 at the border. If the corner is 0.3,
  // the size 0.4 and the actor at 0.6, this gives 0.25, and x becomes 0.75 * 286 - 130 = 84.5.
  const Vector2 from{place.x / miniMaipSize.x - 0.5f, place.y / miniMaipSize.y - 0.5f};  // the middle
  constexpr float Edge = 0.46f;
  // Icons show only within a circle a little smaller than the window, so they vanish before they
  // reach its border.
  icon.SetActive(from.x * from.x + from.y * from.y < Edge * Edge);
  icon.SetLocalPosition({(from.x + 0.5f) * Side + Left, (from.y + 0.5f) * Side + Bottom, 0});
  auto player = PLAYER::CurrentActor();
  icon.SetLocalEuler({0, 0, player && player->Info->id == id ? -player->forward.y : Upright});
}

// --- who is there

namespace {
struct Mark {
  int depth;
  std::string sprite;
};
std::optional<int> DepthOf(const Actor_Info& info) {
  // The player's own character is also a pc, so it must be tested first. An actor of no listed
  // kind gets no depth, and its icon keeps the one it was made with.
  if (info.uid == PLAYER::current_character_uid && info.isPc) return 10;
  if (info.isPc || info.isPet) return 9;
  if (info.IsMonster()) return 7;
  if (info.IsTrigger || info.IsGoods) return 6;
  return {};
}
std::string SpriteOf(const Actor& actor) {
  const Actor_Info& info = *actor.Info;
  if (info.isPc) {
    if (info.uid == PLAYER::current_character_uid) return "minimap_img_user";
    auto player = PLAYER::CurrentActorInfo();
    // Other players count as enemies only in camp battles, and only once the player's own camp is
    // known.
    const bool enemy = MapManager::PVPType == Util::PVPType::Camp && player && info.Camp != player->Camp;
    return enemy ? "minimap_img_enemy" : "minimap_img_pc";
  }
  if (info.IsMonster()) return actor.monsterData.GetString("MinimapIcon");
  if (info.IsTrigger) return actor.npcData.GetString("MinimapIcon");
  if (info.IsGoods) return actor.GoodsData.GetString("MinimapIcon");
  return info.isPet ? "minimap_img_pet" : "minimap_img_mon_1";
}
}  // namespace

void Panel_MiniMap::CreateIcon(Actor& actor) {
  auto map = UI::GetPanelExist<Panel_MiniMap>();
  if (!map) return;
  // The lookup adds an empty entry for a new id. An actor that already has an icon keeps it and
  // only gets its looks renewed; if the object can't be made, the entry stays empty and the next
  // call tries again.
  Ref<Object>& icon = map->m_icons[actor.Info->id];
  if (!icon) icon = OBJ::CreateObject("UI/Minimap/Icon", map->m_MiniMapIconParent, true);
  auto sprite = icon ? icon->GetBelow<Sprite>() : nullptr;
  if (!sprite) return;
  if (auto depth = DepthOf(*actor.Info)) sprite->SetDepth(*depth);
  sprite->SetSpriteName(SpriteOf(actor));
  sprite->SizeToPicture();
  map->Invalidate();
}
void Panel_MiniMap::DeleteIcon(int id) {
  auto map = UI::GetPanelExist<Panel_MiniMap>();
  auto icon = map ? map->m_icons.Find(id) : nullptr;
  if (!icon || !*icon) return;
  // icon points into the list, so the object is destroyed before the entry is removed.
  engine::Destroy(*icon);
  map->m_icons.Remove(id);
}

// --- buttons

void Panel_MiniMap::ShowMask() {
  // At most one of the two buttons shows, depending on whether players are hidden; while the map
  // is folded, neither does.
  m_mask_btn->SetActive(showMap && !CFG::isEnableMaskPC);
  m_mask_btnoff->SetActive(showMap && CFG::isEnableMaskPC);
}
void Panel_MiniMap::Minimap_Toggle() {
  showMap = !showMap;
  m_MiniMapIconParent->SetActive(showMap);
  label_mapName->SetEnabled(showMap);
  m_toggle_back->SetActive(showMap);
  m_WorldMap->SetActive(showMap);
  ShowMask();
  if (!showMap) return;
  // On opening, the choice about other players is applied again and the map redrawn, since the
  // timed redraws rest while it is folded.
  PLAYER::CheckMaskALL(CFG::isEnableMaskPC);
  Invalidate();
}
void Panel_MiniMap::OnMask() {
  CFG::isEnableMaskPC = !CFG::isEnableMaskPC;
  PLAYER::CheckMaskALL(CFG::isEnableMaskPC);
  ShowMask();
}

void Panel_MiniMap::OnWorldMapClick() {
  auto player = PLAYER::CurrentActor();
  // These cases end without a message from here, while the two kinds of battle below explain
  // themselves. The guide's step counts as done only after the world map has been opened.
  if (!player || player->isTransformer || PLAYER::IsInDungeonMode() || !Verification::Verify(LIMIT::WorldMap)) return;
  if (MapManager::PVPType == Util::PVPType::Camp || MapManager::PVPType == Util::PVPType::Server)
    return UI::FloatingMessage("DnotUseMap");
  auto map = UI::GetPanel<Panel_WorldMap>();
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  map->SetVisible(true);
  GuideDoneList.Done();
}
