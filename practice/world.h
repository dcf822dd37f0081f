#pragma once
#include <deque>
#include <set>

#include "net/messages/records.h"
#include "net/wire.h"
#include "practice/character.h"
#include "practice/ground.h"
#include "practice/stream.h"
#include "practice/table.h"

namespace practice {

struct Guest;
class Instance;
class World;

// A zone's number is its id in the table Zone. That of an Instance holds a running number above the id.
constexpr int ZoneIds = 10000;
constexpr int ZoneId(int zone) { return zone % ZoneIds; }

constexpr int FirstCompanion = 9'000'001;  // uid

// Whatever stands in a zone. It walks in straight lines and knows when it will be at the end of the current one.
struct Unit {
  enum Kind { PLAYER, MONSTER, NPC, GOODS, PET };
  explicit Unit(Kind k) : kind(k) {}
  virtual ~Unit() = default;

  const Kind kind;
  int id = 0;  // among all that is in the world now
  int zone = 0;
  std::string name;  // a player's own, or that of the row
  int level = 1, angle = 0;
  int hp = 1, maxHp = 1, attack = 1, defence = 0;
  int hit = 0, dodge = 0, critical = 0, tenacity = 0;  // what a blow has against the other's dodging and tenacity
  int speed = 320;                                     // milliseconds for one world unit

  int side = 0;  // those of different sides fight each other; monsters begin on side -1

  // For units that the server moves:
  int target = 0;           // the unit that it pursues
  std::deque<Point> route;  // where it goes while it is after nobody, from one place to the next
  double nextThought = 0, nextBlow = 0;

  Point from, to;
  double left = 0, arrives = 0;  // when it left the last place, when it reaches the next
  std::deque<Point> corners;     // the next ones on its way around what stands between
  Point At(double now) const;
  Point Goal() const { return corners.empty() ? to : corners.back(); }
  bool Walks(double now) const { return now < arrives || !corners.empty(); }
  bool Dead() const { return hp <= 0; }
};

// A message to a player.
struct Word {
  std::uint32_t id;
  std::string body;
  std::uint64_t number;  // see Guest::messagesSent
};

// A player. Without a guest it is one of the company, or waits for its player to come back, or is away.
struct Player : Unit {
  Player(World& world, std::shared_ptr<Character> character);  // in no zone, with its numbers and all its life
  std::shared_ptr<Character> character;
  World* world = nullptr;
  Guest* guest = nullptr;
  int power = 0;
  std::map<std::string, int, std::less<>> attributes;
  double fellAt = 0;
  std::size_t timesRisen = 0;  // in this zone
  bool strayed = false;        // it is back after a lost connection, and may stand in another zone than its game shows
  std::function<void(Player&)> entrance;  // tells its game to show this zone
  bool sees = false;                      // its game knows who is in the zone, and gets what happens there
  bool arrived = false;                   // … and has loaded it: now the others see it, too, and it can fight
  bool settled = false;                   // it has arrived once: a lost connection doesn't undo that
  double awaySince = 0;                   // without its guest; 0: it isn't away
  std::deque<Word> latest;                // its game gets those that it has missed when it is back
  bool told = true;                       // its game knows that its latest walk is over
  int ledTo = 0;                          // whom or what it is being led to, or APlace; 0: it goes its own way
  static constexpr int APlace = -1;

  int Uid() const { return character->uid; }
  virtual bool Wanders() const { return Uid() >= FirstCompanion; }  // it is led by the server
  bool HasEars() const { return guest || awaySince > 0; }           // gets what is sent, if only after its return
  const Row& Job() const;
  int Currency(int id) const;
  Keepings& AllKept() const { return character->kept; }
  void After(double seconds, std::function<void(Player&)> then);  // unless it has left the world by then
  void AfterAMoment(std::function<void(Player&)> then) { After(1.5, std::move(then)); }  // as long as others think
  template <class Message>
  void Send(const Message& message);
  void Tell(std::uint32_t id, std::string body);
  void LoseGuest();
  void Return(Guest& to, std::uint64_t received);  // sends what has followed the first `received` messages
};

// Somebody connected: to the account port to log in, then to the zone port to play.
struct Guest {
  World* world = nullptr;
  std::shared_ptr<Stream> stream;
  bool atAccounts = false;  // connected to the account port
  std::string account;      // logged in as
  int server = 0;
  bool greeted = false;
  Player* player = nullptr;
  double heard = 0;  // when it last sent anything, in the world's time
  // After a lost connection this goes on from what the player's game has received.
  std::uint64_t messagesSent = 0;

  void Send(std::uint32_t id, std::string_view body);
  template <class Message>
  void Send(const Message& message) {
    Send(Message::messageId, wire::Encode(message));
  }
};

template <class Message>
void Player::Send(const Message& message) {
  if (HasEars()) Tell(Message::messageId, wire::Encode(message));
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
  void After(double seconds, std::function<void()> then);  // forgotten when the server ends
  std::uint64_t TimersSet() const { return m_timersSet; }

  // The clock on the server's wall, without a zone. It begins at the device's time and goes on with the steps.
  base::DateTime Clock() const { return m_clockAtZero.AddSeconds(now); }
  bool Strikes(base::DateTime time) const {  // true in the step in which the clock comes to it
    return time <= Clock() && time > m_clockAtZero.AddSeconds(now - m_step);
  }
  void SetClock(base::DateTime time);  // the players are told
  int UnixTime() const;                // the clock read as Beijing time, which is how the game reads those of items
  base::DateTime Day() const;          // when the current one began: at five in the morning

  Tables tables;
  Characters characters;
  base::RandomSource chance;
  int zonePort = 0;
  int wanderers = 6;                    // in each zone
  std::string veteransJob = "ShengQS";  // the job with which the account "veteran" begins
  double savesEvery = 5;                // seconds
  std::set<std::string> unanswered;     // the requests that should have had an answer and got none
  int payments = 0;                     // that players have made so far
  Keepings& AllKept() { return characters.ofTheWorld; }
  std::map<int, std::unique_ptr<Player>> offStage;     // by uid, see company.h
  std::map<int, std::unique_ptr<Instance>> instances;  // by their zones, see instance.h
  int instancesOpened = 0;

  // Units. The reference stays good until Remove.
  template <class T>
  T& Add(std::unique_ptr<T> unit, int zone, Point at) {
    T& added = *unit;
    Place(added, zone, at);
    AddUnit(std::move(unit));
    return added;
  }
  void Remove(int id);            // at the end of the step; nobody is told
  void Renumber(Player& player);  // its old number still leads to it
  Unit* Find(int id) const;
  template <class T = Unit>
  std::vector<T*> In(int zone) const {  // 0: everywhere
    std::vector<T*> found;
    for (Unit* unit : All<T>())
      if (zone == 0 ? unit->zone >= 0 : unit->zone == zone) found.push_back(static_cast<T*>(unit));
    return found;
  }
  Player* FindPlayer(int uid) const;                // among those in the zones
  std::vector<Player*> Guests(int zone = 0) const;  // the players who aren't of the company

  void Place(Unit& unit, int zone, Point at);
  void Walk(Unit& unit, Point to);  // straight on, and tells nobody; see walking.h
  const Ground& GroundOf(int zone);
  const Row& ZoneRow(int zone) { return tables["Zone"][ZoneId(zone)]; }

  // Everybody who sees the zone gets it; the player whom it is about gets it even after a lost connection.
  template <class Message>
  void Tell(int zone, const Message& message, const Unit* except = nullptr) {
    int about = 0;
    if constexpr (requires { about = message.instance_id; }) about = message.instance_id;
    if constexpr (requires { about = message.character_instance_id; }) about = message.character_instance_id;
    if constexpr (requires { about = message.InstanceId; }) about = message.InstanceId;
    if constexpr (requires { about = message.instanceID; }) about = message.instanceID;
    if constexpr (requires { about = message.Uid; })
      if (const Player* player = FindPlayer(message.Uid)) about = player->id;
    Tell(zone, Message::messageId, wire::Encode(message), except, about);
  }
  // For what nobody may miss, like an end: it is sent again after a lost connection.
  template <class Message>
  void TellEachGuest(int zone, const Message& message) {
    for (Player* guest : Guests(zone))
      if (guest->settled) guest->Send(message);
  }

 private:
  // Units are looked for often in each step, and seldom come or go.
  template <class T>
  const std::vector<Unit*>& All() const {
    const auto [entry, isNew] = m_sorted.try_emplace(&typeid(T));
    if (isNew)
      for (const auto& [id, unit] : m_units)
        if (dynamic_cast<T*>(unit.get())) entry->second.push_back(unit.get());
    return entry->second;
  }
  void AddUnit(std::unique_ptr<Unit> unit);
  void Tell(int zone, std::uint32_t id, const std::string& body, const Unit* except, int about);

  std::map<int, std::unique_ptr<Unit>> m_units;
  mutable std::map<const std::type_info*, std::vector<Unit*>> m_sorted;  // emptied whenever the units change
  std::vector<int> m_removed;
  std::map<int, int> m_renumbered;  // from an old number to the next
  std::map<std::string, Ground> m_grounds;
  std::multimap<double, std::function<void()>> m_timers;
  std::uint64_t m_timersSet = 0;
  base::DateTime m_clockAtZero = base::DateTime::Now();
  int m_lastId = 0;
  double m_step = 0;  // seconds that the latest one took
};

}  // namespace practice
