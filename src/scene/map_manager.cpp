/*
 * Switches the game to another zone and sets up its scene. LoadMap comes first: it fetches the
 * zone's row, loads grid and closed areas, and asks for the scene. OnEnterZone follows once that
 * scene has begun, and takes music, overlay and view distance from the row that LoadMap left in
 * m_ZoneData. The zone object gathers the map's pieces and carries the top camera.
 */
#include "scene/map_manager.h"

#include "actors/actor.h"
#include "app/game_manager.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/material.h"
#include "engine/draw/renderer.h"
#include "features/quests/battle_assist_manager.h"
#include "hud/panel_mini_map.h"
#include "player/revive.h"
#include "player/zone_visit.h"
#include "resources/preload_manager.h"
#include "scene/camera_pictures.h"
#include "scene/map_grid.h"
#include "scene/set_top_camera.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"

namespace MapManager {

int zoneID = 0;
std::string zoneName, currentSceneName;
Row m_ZoneData;
Util::PVPType PVPType = Util::PVPType::None;
Ref<Actor> CurrentBoss;
Ref<Object> zone;

void LoadMap(int id) {
  constexpr int WithoutGrid = 906;  // this zone is laid over another one
  PLAYER::SendTriggerWrap.End();
  zoneID = id;
  PreloadManager::ZoneID = id;
  m_ZoneData = DataListManager::inst.GetData("Zone", id);
  PVPType = static_cast<Util::PVPType>(m_ZoneData.GetInt("PVPType"));
  zoneName = m_ZoneData.GetString("name");
  currentSceneName = m_ZoneData.GetString("fileName");
  PLAYER::UpdateReviveInfo();
  // Zone 906 keeps the grid and the closed areas of the zone beneath it.
  if (id != WithoutGrid) {
    LoadGrid(currentSceneName);
    ReadLimitInfo(id);
  }
  // Row, names and grid are set before this, so code that starts with the new scene already reads
  // the new zone.
  GameManager::ChangeScene(currentSceneName);
  BattleAssistManager::SetEnable(id);
  CurrentBoss = nullptr;
}

bool IsTown() { return m_ZoneData.Get("isTown") == "true"; }
bool InPVPMap() { return PVPType == Util::PVPType::Camp; }

bool CheckJoinTeam() {
  // The row may still be empty here; it is then fetched by the current zoneID.
  if (!m_ZoneData) m_ZoneData = DataListManager::inst.GetData("Zone", zoneID);
  return m_ZoneData.GetInt("TeamLimit") == 1;
}

// --- the scene

namespace {

void GatherMap() {
  if (!zone) {
    zone = Object::Make("zone");
    if (SetTopCamera::Exists()) Destroy(SetTopCamera::inst().object);  // created for a figure that came before the zone
    zone->Add<SetTopCamera>();
  }
  // The pieces are collected first and moved afterwards, because SetParent changes the lists of
  // children that are being walked.
  std::vector<Ref<Object>> pieces;
  auto look = [&](const Object& parent) {
    for (auto* child : parent.Children())
      if (child->tag == "Field") pieces.push_back(child);
  };
  // Looks two levels deep: at the children of the scene's home and at their children.
  look(*Scene::Home());
  for (auto* root : Scene::Home()->Children()) look(*root);
  for (auto& piece : pieces) {
    piece->SetParent(zone.Get());
    if (piece->name != "effect") continue;
    // Walks a copy of the list, so it stays valid even if activating a child changes the children.
    for (auto* child : std::vector(piece->Children())) child->SetActive(true);
  }
}

}  // namespace

void ShowOverlay(const std::string& name) {
  auto overlay = VekGameCamera::inst().opaEffect;
  auto renderer = overlay ? overlay->GetBelow<Renderer>() : nullptr;
  if (!renderer) return;
  auto material = Resource::Load<Material>("Effect/opa/Materials/" + name);
  // A name without a material switches the renderer off, so the tint of the last zone does not
  // linger.
  renderer->SetEnabled(material != nullptr);
  if (material) renderer->SetMaterials({material});
}

void OnEnterZone() {
  FindMeshCollider();
  GatherMap();
  // Needs GatherMap before it, which makes the zone and its camera when there is none yet.
  zone->Get<SetTopCamera>()->OnEnterZone();
  Panel_MiniMap::OnInit();
  if (m_ZoneData) {
    // After the arena the music is left as it is; after a wonder the boss music plays in place of
    // the zone's own.
    if (!PLAYER::IsFromArena) SOUND::PlayBGM(PLAYER::IsFromWonder ? "Boss_1" : m_ZoneData.Get("BGM"), 1);
    ShowOverlay(m_ZoneData.GetString("opa"));
  } else {
    SOUND::StopBGM(true);
  }
  SetCameraFarClipPlaneByMapID();
}

void RestoreMusicAndOverlay() {
  if (!m_ZoneData) return;
  SOUND::PlayBGM(m_ZoneData.Get("BGM"), 1);
  ShowOverlay(m_ZoneData.GetString("opa"));
}

// Both cameras get the same distance, so that neither cuts the map off earlier than the other.
// Without a row they keep what they have.
void SetCameraFarClipPlaneByMapID() {
  auto camera = VekGameCamera::inst().mainCamera;
  if (!camera || !m_ZoneData) return;
  const auto far = static_cast<float>(m_ZoneData.GetInt("CamFar"));
  camera->far = far;
  if (getedge::theCam) getedge::theCam->far = far;
}

}  // namespace MapManager
