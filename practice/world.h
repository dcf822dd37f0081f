#pragma once
#include "net/messages/records.h"
#include "net/wire.h"
#include "practice/character.h"
#include "practice/ground.h"
#include "practice/stream.h"
#include "practice/table.h"

namespace practice {

struct Guest;
class World;

// Whatever stands in a zone. It walks in a straight line and knows when it will be there.
struct Unit {
  enum Kind { PLAYER, MONSTER, NPC, GOODS };
  explicit Unit(Kind k) : kind(k) {}
  virtual ~Unit() = default;

  const Kind kind;
  int id = 0;  // among all that is in the world now
  int zone = 0;
  std::string name;  // a player's own, or that of the row
  int level = 1, angle = 0;
  int hp = 1, maxHp = 1, attack = 1;
  int speed = 320;  // milliseconds for one world unit

  Point from, to;
  double left = 0, arrives = 0;  // when it set off from the one, when it reaches the other
  Point At(double now) const;
  bool Walks(double now) const { return now < arrives; }
  bool Dead() const { return hp <= 0; }
};

// A player. Without a guest it is either one of the world's own, who wander about, or waits for its player to come
// back.
struct Player : Unit {
  Player() : Unit(PLAYER) {}
  std::shared_ptr<Character> character;
  Guest* guest = nullptr;
  World* world = nullptr;
  bool arrived = false;           // the game has loaded the zone: from now on it is told what happens there
  base::List<PKS_ZC_ITEM> items;  // worn and carried; forgotten when it leaves the world
  double awaySince = 0;           // without its guest
  bool told = true;               // that its latest walk is over
  int ledTo = 0;                  // a person whom it is being led to; 0: it goes its own way
  int talksTo = 0;                // the last one that it has talked to …
  double talkedAt = 0;            // … and when
  int dungeon = 0;                // that it is in; 0: none
  Point before;                   // where it stood before that
  int zoneBefore = 0;

  bool Wanders() const { return !character->uid; }
  int Currency(int id) const;
  void Give(int currency, int amount);  // and tells it
  template <class Message>
  void Send(const Message& message);
};

// Somebody connected: to the account port to log in, then to the zone port to play.
struct Guest {
  World* world = nullptr;
  std::shared_ptr<Stream> stream;
  bool atAccounts = false;  // which port
  std::string account;      // logged in as
  int server = 0;
  bool greeted = false;
  Player* player = nullptr;

  void Send(std::uint32_t id, std::string_view body);
  template <class Message>
  void Send(const Message& message) {
    Send(Message::messageId, wire::Encode(message));
  }
};

template <class Message>
void Player::Send(const Message& message) {
  if (guest) guest->Send(message);
}

// All zones, and who is there. Time passes only in Step.
class World {
 public:
  World(const std::filesystem::path& content, const std::filesystem::path& characters);
  ~World();
  void Step(double seconds);  // what the features do as time passes

  double now = 0;
  bool Every(double period) const {  // true in one step of each period
    return std::floor(now / period) != std::floor((now - m_step) / period);
  }
  Tables tables;
  Characters characters;
  base::RandomSource chance;
  int zonePort = 0;
  int wanderers = 6;  // in each zone

  // Units. The reference stays good until Remove.
  template <class T>
  T& Add(std::unique_ptr<T> unit, int zone, Point at) {
    T& added = *unit;
    Place(added, zone, at);
    AddUnit(std::move(unit));
    return added;
  }
  void Remove(int id);  // at the end of the step; nobody is told
  void Renumber(Player& player);
  Unit* Find(int id) const;
  template <class T = Unit>
  std::vector<T*> In(int zone) const {  // 0: everywhere
    std::vector<T*> found;
    for (const auto& [id, unit] : m_units)
      if (zone == 0 ? unit->zone >= 0 : unit->zone == zone)
        if (auto* t = dynamic_cast<T*>(unit.get())) found.push_back(t);
    return found;
  }
  Player* FindPlayer(int uid) const;

  void Place(Unit& unit, int zone, Point at);
  void Walk(Unit& unit, Point to);  // tells nobody
  const Ground& GroundOf(int zone);
  const Row& ZoneRow(int zone) { return tables["Zone"][zone]; }

  // Everybody who has loaded the zone hears it.
  template <class Message>
  void Tell(int zone, const Message& message, const Unit* except = nullptr) {
    Tell(zone, Message::messageId, wire::Encode(message), except);
  }

 private:
  void AddUnit(std::unique_ptr<Unit> unit);
  void Tell(int zone, std::uint32_t id, const std::string& body, const Unit* except);

  std::map<int, std::unique_ptr<Unit>> m_units;
  std::vector<int> m_removed;
  std::map<std::string, Ground> m_grounds;
  int m_lastId = 0;
  double m_step = 0;  // that the latest one took
};

}  // namespace practice
