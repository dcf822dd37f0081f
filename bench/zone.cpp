// A busy zone with all but the drawing: 200 actors in view, half of them fighting, the others walking about, with
// effects of their blows; without and with the HUD, a bar over every head and the numbers of the player's part in it.
#include <benchmark/benchmark.h>

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/resource.h"
#include "engine/widgets/draw_panel.h"
#include "features/chat/panel_chat.h"
#include "hud/panel_mini_map.h"
#include "hud/panel_player_info_simple.h"
#include "net/handlers.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/map_grid.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

static void ZoneFrame(benchmark::State& state) {
  Resource::AddShippedContent();
  DataListManager::inst.CustomParseXml = [](const std::string& table) {
    for (auto folder : {"XML/Client/", "XML/Server/"})
      if (std::string text; Resource::Read(folder + table + ".xml", text)) DataListManager::inst.Parse("", text);
  };
  // The argument is 0 or 1, without or with the HUD. The camera is 12 up and 12 back, tilted by 45
  // degrees, so it looks at the origin, where the player stands.
  if (state.range(0)) {
    UI::MakeRoot();
    UI::InitScene();
    Object::Make("Eye")->Add<Camera>()->object->SetLocal({0, 12, -12}, Quaternion::Euler({45, 0, 0}), {1, 1, 1});
  }
  constexpr int Count = 200;
  // Says which actor is the player, before any of them enters.
  PLAYER::current_character_Id = PLAYER::current_character_uid = 1;
  CharacterManager::OnEnterZone();
  // A grid 15 wide around the origin: id 2 stands at (-5, -7), id 200 at (-2, 6).
  const auto place = [](int id) {  // around the player
    return id == 1 ? Vec2{} : Vec2{static_cast<float>(id % 15 - 7), static_cast<float>(id / 15 - 7)};
  };
  // Ids 1 to 100 become characters, the player among them, and 101 to 200 monsters.
  for (int id = 1; id <= Count; ++id) {
    if (id <= Count / 2)
      NET::GAME_RES::OnSimplePCEnter({.uid = id,
                                      .id = id,
                                      .name = "Hero",
                                      .jobID = "QiShi",
                                      .posX = place(id).x,
                                      .posY = place(id).y,
                                      .hp = 1000,
                                      .maxHp = 1000,
                                      .speed = 320});
    else
      CharacterManager::BindMonster({.instance_id = id,
                                     .type_id = 5001,
                                     .hp = 300,
                                     .hp_max = 300,
                                     .pos = {{.x = place(id).x, .y = place(id).y}}});
  }
  int frame = 0;
  // One frame as the game would have it: messages first, then effects and actors, then the scene,
  // and last what the panels would draw.
  const auto step = [&] {
    // Over 30 frames this reaches each id from 2 to 200 once, and never the player. The stride is
    // even, so a frame has either only attacks, by odd ids, or only moves, by even ones. Half of
    // the attackers strike the player, like 5 and 101; the rest strike across the two groups, as 3
    // hits 199 and 199 hits 3. A walker keeps its row, and its goal shifts by a column each
    // second: after three, id 2 heads for x = -2.
    for (int id = frame % 30 + 2; id <= Count; id += 30) {  // each of them once a second
      if (id % 2)
        NET::GAME_RES::OnCharacterAttack(
            {.attacker_id = id,
             .attack_speed = 1000,
             .damage_list = {{.target_id = id % 4 == 1 ? 1 : Count + 2 - id, .damage = 5, .hp_result = 200}}});
      else
        NET::GAME_RES::OnCharacterMove({.instance_id = id,
                                        .destination = {{.x = place(id + frame / 30 % 20).x, .y = place(id).y}},
                                        .position = {{.x = place(id).x, .y = place(id).y}},
                                        .speed_scale = 1,
                                        .duration = 1});
    }
    EFF::Process(1.0f / 30);
    CharacterManager::OnProcess(1.0f / 30);
    RunFrame(1.0 / 30);
    for (auto* panel : DrawPanel::InOrder()) panel->Prepare();
    ++frame;
  };
  if (state.range(0)) {
    step();
    UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true);
    UI::SetVisiblePanel<Panel_MiniMap>(true);
    UI::SetVisiblePanel<Panel_Chat>(true);
    // The actors came in before these panels were open, so each is asked here for its title and
    // its mark on the map.
    for (auto& entry : CharacterManager::m_actor_list) {
      entry.value->SetVisibleTitle(true);
      entry.value->CheckShowMinimap();
    }
  }
  // Two seconds of warm-up, in which each actor but the player acts twice.
  for (int i = 0; i < 60; ++i) step();
  std::vector<Object*> seen;  // drawing would ask where they are
  // A std::function, because it calls itself. An inactive object hides its whole branch. The list
  // is taken once, so effects made later are not in it, and what it holds must stay alive until
  // the loop ends.
  const std::function<void(Object&)> see = [&](Object& object) {
    if (object.Active()) seen.push_back(&object);
    if (object.Active())
      for (Object* child : object.Children()) see(*child);
  };
  for (auto& entry : CharacterManager::m_actor_list) see(*entry.value->object);
  for (auto _ : state) {
    step();
    for (Object* object : seen) benchmark::DoNotOptimize(object->World());
  }
  // Counted after the loop, so these show the state at the end of the run; a counter starts from
  // zero.
  for (auto& entry : CharacterManager::m_actor_list) {
    state.counters["visible"] += entry.value->IsVisible;
    state.counters["bars"] += entry.value->m_gaugeBar != nullptr;
  }
  state.counters["effects"] = static_cast<double>(Scene::Root().AllBelow<Effect>().size());
  // Without a group for the numbers, the counter is left out.
  if (auto numbers = UI::GetGroupDamage()) state.counters["numbers"] = numbers->ChildCount();
}
BENCHMARK(ZoneFrame)->Name("zone-frame")->ArgName("hud")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

// The player's way across the largest map.
static void ZonePath(benchmark::State& state) {
  Resource::AddShippedContent();
  // The grid is loaded once, outside the timing; each pass then searches the way anew.
  MapManager::LoadGrid("Field");
  std::size_t corners = 0;
  // The result is dereferenced at once, so both ends must be places between which a way exists.
  for (auto _ : state) corners = MapManager::GetPath({0, 30}, {54, -57})->size();
  state.counters["corners"] = static_cast<double>(corners);
}
BENCHMARK(ZonePath)->Name("zone-path")->Unit(benchmark::kMillisecond);
