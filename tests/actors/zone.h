/*
 * Sets up a small game zone for tests and feeds it with the messages a server would send. The
 * constructor prepares content and tables, hangs a stage into the scene and lets the player's
 * character enter. After that, tests call helpers that turn a few arguments into a message, let
 * frames pass, and look at the actors by id. Since the helpers go through Receive, actors come
 * into being by the same path as in the game.
 */
#pragma once
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/platform/resource.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "world.h"

// A zone with the player's character in it. Tables and models are those of the practice world.
struct Zone : World {
  static constexpr int Me = 7;

  Zone() {
    Resource::AddShippedContent();
    // Looks for a table in both folders and parses each one it finds, so a table may come from
    // either side or from both. Files that don't exist are passed over.
    DataListManager::inst.CustomParseXml = [](const std::string& table) {
      for (auto folder : {"XML/Client/", "XML/Server/"})
        if (std::string text; Resource::Read(folder + table + ".xml", text)) DataListManager::inst.Parse("", text);
    };
    // Set before Enter, so that the entering character already bears the id of the player's own.
    PLAYER::current_character_Id = PLAYER::current_character_uid = Me;
    // Ties effects and actors to the frames of the scene; without it, Frame and Run would not move
    // them.
    Object::Make("Zone")->Add<Stage>();
    CharacterManager::OnEnterZone();
    Enter(Me);
    Frame();
  }

  // May be called again for an id that is there already; tests use this for a change of costume.
  void Enter(int id, Vec2 at = {}, const std::string& job = "QiShi") {
    Receive(PKS_ZC_CHAR_SIMPLE_INFO{.uid = id,
                                    .id = id,
                                    .name = "Hero",
                                    .jobID = job,
                                    .level = 10,
                                    .posX = at.x,
                                    .posY = at.y,
                                    .hp = 1000,
                                    .maxHp = 1000,
                                    .speed = 320});
  }
  // hp can be lowered, but the maximum stays 300. An id in use is sent again just the same.
  void Spawn(int id, Vec2 at = {1, 1}, int type = 5001, bool isBorn = false, int hp = 300) {
    PKS_ZC_MONSTER_INFO monster{
        .instance_id = id, .type_id = type, .hp = hp, .hp_max = 300, .pos = {{.x = at.x, .y = at.y}}};
    Receive(PKS_ZC_MONSTER_SIMPLE_INFO{.monsterInfo = monster, .isBorn = isBorn});
  }
  void Walk(int id, Vec2 from, Vec2 to, float duration,
            PKS_ZC_FieldObject_MOVE::MoveType how = PKS_ZC_FieldObject_MOVE::MoveType::COMMON) {
    Receive(PKS_ZC_FieldObject_MOVE{.instance_id = id,
                                    .destination = {{.x = to.x, .y = to.y}},
                                    .position = {{.x = from.x, .y = from.y}},
                                    .speed_scale = 1,
                                    .duration = duration,
                                    .movetype = how});
  }
  // Throws instead of handing out an empty reference, so a missing actor fails the test with its
  // id. Fetch the reference anew after frames that may remove or replace the actor.
  Actor& operator[](int id) {
    auto actor = CharacterManager::GetActor(id);
    if (!actor) throw std::runtime_error("nobody has the id " + std::to_string(id));
    return *actor;
  }
  static bool Has(int id) { return CharacterManager::IsExistActor(id); }

 private:
  struct Stage final : Component {  // what the zone's scene does every frame
    void Frame() override {
      EFF::Process(Time::Frame());
      CharacterManager::OnProcess(Time::Frame());
    }
  };
};
