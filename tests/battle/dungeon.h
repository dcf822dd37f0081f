#pragma once
#include "base/clock.h"
#include "battle/local_server/client.h"
#include "battle/local_server/monster.h"
#include "battle/local_server/monster_regen.h"
#include "battle/local_server/pet.h"
#include "battle/local_server/player_char.h"
#include "battle/local_server/player_entry.h"
#include "battle/local_server/server_data.h"
#include "battle/local_server/server_entry.h"
#include "battle/local_server/server_field_map.h"
#include "config/data_list_manager.h"
#include "net/messages/dungeons.h"
#include "net/messages/world.h"

using namespace local_server;

// A local battle on a square of open ground from (0, 0) to (60, 60), with a row for every skill and buff of the rules.
// It is played like the game does: requests go in, zone messages come out. Time stands still between the frames.
class Dungeon {
 public:
  struct Setup {
    std::string job = "QiShi";
    std::string attacks = "111-112-113-114";
    List<int> skills = {1101, 1102, 1103, 1104, 1105};
    bool variedSkills = false;  // of all shapes, and for allies too; else each hits the enemies in a circle
    int level = 30;
    int pets = 0;
    Vec2 place = {10, 10};
    int health = 5000, attack = 300;
    std::string spawnPoints;  // rows of "ZoneMonster"
    bool rewards = true;      // they have arrived
  };
  // A dungeon of the practice world, with its tables, ground and stats.
  struct Practice {
    std::string zone = "Mine1", job = "ChuXinZ";
    int level = 10;
    int pets = 0;
  };

  Dungeon() : Dungeon(Setup()) {}
  explicit Dungeon(const Setup& setup);
  Dungeon(const std::string& content, const Practice& practice);
  ~Dungeon();

  ManualClock clock;
  ServerFieldMap& Map() const { return *ServerEntry::inst().Map(); }
  PlayerChar& Player() const { return *ServerEntry::inst().Client->Pc; }
  Monster& Spawn(const char* name, Vec2 place) { return *Map().CreateMonster(name, place); }

  void Frame(float seconds = 1 / 32.0f);
  void Run(float seconds);
  void Request(const auto& message) { ServerEntry::inst().Client->Read(message.messageId, wire::Encode(message)); }
  void Move(Vec2 to) { Request(PKS_CZ_CHARACTER_MOVE{.x = to.x, .y = to.y}); }
  void Cast(int skillId, IFieldObject& target);

  // What the response handlers got so far.
  struct Answer {
    std::uint32_t id;
    std::string body;
  };
  static std::vector<Answer> answers;
  template <class Message>
  static List<Message> Received() {
    List<Message> all;
    for (auto& answer : answers)
      if (answer.id == Message::messageId) all.push_back(wire::Decode<Message>(answer.body));
    return all;
  }

  // Walks from one spawn point to the next and uses whatever is ready, until all monsters are gone (true) or the player
  // is dead. Gives up, as if dead, after ten minutes.
  bool Play(const List<int>& skills);

  static void Table(const std::string& name, const std::string& rows);
  static const List<int>& SkillIds();  // with a behaviour of their own
  static const List<int>& BuffIds();

 private:
  void Begin(Row zone, const PlayerEntry& player, bool rewards);
};
