#include "actors/zone.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/gpu.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "hud/panel_player_info_simple.h"
#include "picture_file.h"
#include "scene/map_manager.h"

// 200 actors in view, half of them fighting, with bars, effects and numbers: a phone can draw so much in so many calls.
TEST(Pictures, BusyZone) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  Window::drawing = false;
  Zone zone;
  zone.Make<DrawPanel>("Damage");
  zone.PrepareScreens();
  auto screen = Pointer::Camera();
  screen->clear = Clear::Depth;
  screen->depth = 10;
  screen->mask = 1 << Layer::UI;
  MapManager::LoadMap(2);
  auto scene = Scene::Load(MapManager::currentSceneName, SceneMode::Add);
  while (!scene->done) zone.Frame();
  MapManager::OnEnterZone();
  UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true);
  constexpr int First = 100, Count = 200;
  const Vec2 middle = zone[Zone::Me].Pos();
  const auto jobs = DataListManager::inst.GetDataList("Job"), monsters = DataListManager::inst.GetDataList("Monster");
  for (int i = 0; i < Count; ++i) {
    const Vec2 at = middle + Vec2{static_cast<float>(i % 15 - 7), static_cast<float>(i / 15 - 7)} * 1.1f;
    if (i % 2) zone.Enter(First + i, at, jobs->GetByIndex(i * 7 % jobs->Count()).Name());
    else zone.Spawn(First + i, at, monsters->GetByIndex(i / 2 % 12).ID());
  }
  for (int frame = 0; frame < 60; ++frame, zone.Frame())
    for (int i = frame % 30; i < Count; i += 30)
      if (i % 4 < 2)
        zone.Receive(PKS_ZC_CHARACTER_ATTACK{
            .attacker_id = First + i,
            .attack_speed = 1000,
            .damage_list = {
                {.target_id = i % 8 ? First + (i + 1) % Count : Zone::Me, .damage = 5 + i, .hp_result = 200}}});
  Window::drawing = true;
  Window::Frame(1.0 / 30);
  SavePicture("busy_zone");
  EXPECT_LE(gpu::Drawn().calls, 150);
}
