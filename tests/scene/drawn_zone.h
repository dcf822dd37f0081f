#pragma once
#include "actors/zone.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "hud/panel_player_info_simple.h"
#include "scene/map_manager.h"

// A zone with its scenery, the HUD and a crowd, as the screen shows it. Needs an open window.
struct DrawnZone : Zone {
  static constexpr int First = 100;  // the crowd's ids

  explicit DrawnZone(int map) {
    Window::drawing = false;
    Make<DrawPanel>("Damage");
    PrepareScreens();
    auto screen = Pointer::Camera();
    screen->clear = Clear::Depth;
    screen->depth = 10;
    screen->mask = 1 << Layer::UI;
    MapManager::LoadMap(map);
    auto scene = Scene::Load(MapManager::currentSceneName, SceneMode::Add);
    while (!scene->done) Frame();
    MapManager::OnEnterZone();
    UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true);
  }

  // Heroes and monsters around the player, half of them fighting for two seconds.
  void Crowd(int count) {
    const Vec2 middle = (*this)[Me].Pos();
    const auto jobs = DataListManager::inst.GetDataList("Job"), monsters = DataListManager::inst.GetDataList("Monster");
    for (int i = 0; i < count; ++i) {
      const Vec2 at = middle + Vec2{static_cast<float>(i % 15 - 7), static_cast<float>(i / 15 - 7)} * 1.1f;
      if (i % 2) Enter(First + i, at, jobs->GetByIndex(i * 7 % jobs->Count()).Name());
      else Spawn(First + i, at, monsters->GetByIndex(i / 2 % 12).ID());
    }
    for (int frame = 0; frame < 60; ++frame, Frame())
      for (int i = frame % 30; i < count; i += 30)
        if (i % 4 < 2)
          Receive(PKS_ZC_CHARACTER_ATTACK{
              .attacker_id = First + i,
              .attack_speed = 1000,
              .damage_list = {{.target_id = i % 8 ? First + (i + 1) % count : Me, .damage = 5 + i, .hp_result = 200}}});
  }
};
