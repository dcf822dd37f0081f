/*
 * Keeps the units of all zones, moves time on and carries messages to the players. Step runs the
 * timers that are due, then the features and the instances, and erases removed units last, so a
 * pointer to one holds until the step ends. m_sorted caches lists taken from m_units and has to be
 * emptied with every change of that map. What a player may need again goes through Player::Tell,
 * which numbers and stores it for Return; Guest::Send alone stores nothing.
 */
#include "practice/world.h"

#include "base/callback.h"
#include "base/number.h"
#include "net/messages/world.h"
#include "practice/clock.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/intercept.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

namespace practice {

Point Unit::At(double now) const {
  // This also covers left equal to arrives, as after Place, where the division below would be by
  // zero. Otherwise left 10, arrives 14 and now 11 give a quarter of the way.
  if (now >= arrives) return to;
  const auto part = static_cast<float>((now - left) / (arrives - left));
  return {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part};
}

Player::Player(World& w, std::shared_ptr<Character> c) : Unit(PLAYER), character(std::move(c)), world(&w) {
  angle = character->angle;
  BindNumbers(*this);
}

const Row& Player::Job() const { return world->tables["Job"][std::string_view(character->job)]; }

int Player::Currency(int id) const {
  auto it = character->currencies.find(id);
  return it == character->currencies.end() ? 0 : it->second;
}

void Player::After(double seconds, std::function<void(Player&)> then) {
  // The uid is captured instead of the player, which may be gone when the time comes; then nothing
  // is called.
  world->After(seconds, [&world = *world, uid = Uid(), then = std::move(then)] {
    Player* player = world.FindPlayer(uid);
    if (!player) return;
    then(*player);
    Recount(*player);
  });
}

// A frame: the length of the body in two bytes and the id in four, with the lowest byte first, then the body.
void Guest::Send(std::uint32_t id, std::string_view body) {
  constexpr std::size_t Most = 32762;  // the game takes no longer ones
  if (body.size() > Most) throw std::length_error("message " + std::to_string(id) + " is too long");
  ++messagesSent;
  if (Intercept && Intercept(*this, id, body)) return;
  char head[6];
  // A body of 300 bytes is announced by the bytes 44 and 1, as 300 is 1 * 256 + 44.
  for (int i = 0; i < 2; ++i) head[i] = static_cast<char>(body.size() >> 8 * i);
  for (int i = 0; i < 4; ++i) head[2 + i] = static_cast<char>(id >> 8 * i);
  stream->Send(std::string(head, sizeof head).append(body));
}

void Player::Tell(std::uint32_t id, std::string body) {
  constexpr std::size_t Most = 2000;
  if (!HasEars()) return;
  if (guest) guest->Send(id, body);
  // While connected, a message takes the guest's count as its number. One told during an absence
  // gets the highest number, so that Return sends it whatever the game has received.
  latest.push_back({id, std::move(body), guest ? guest->messagesSent : UINT64_MAX});
  if (latest.size() > Most) latest.pop_front();
}

void Player::LoseGuest() {
  guest->stream->Close();
  guest->player = nullptr;
  guest = nullptr;
  sees = arrived = false;
  awaySince = world->now;
}

void Player::Return(Guest& to, std::uint64_t received) {
  guest = &to;
  to.player = this;
  awaySince = 0;
  // The list is emptied first because Tell appends each message to it again, under a new number.
  // With received at 40, number 40 is dropped and 41 is sent.
  for (Word& word : std::exchange(latest, {}))
    if (word.number > received) Tell(word.id, std::move(word.body));
}

World::World(const std::filesystem::path& content, const std::filesystem::path& file)
    : tables(content), characters(file), chance(base::RAND::Source().Next()) {
  for (const char* needed : {"PlayerProperty", "exp"})  // without these tables, everybody would lose its level below
    if (tables[needed].rows.empty())
      throw std::runtime_error("there is no table " + std::string(needed) + " in " + content.string());
  for (const auto& character : characters.All())  // in older files, experience has no limit
    if (const auto held = character->currencies.find(Experience); held != character->currencies.end())
      held->second = std::min(held->second, MostExperience(*this));
}

// Defined here because the unique_ptrs to Instance need its complete type, which the header only
// declares.
World::~World() = default;

void World::Step(double seconds) {
  now += seconds;
  m_step = seconds;
  // Each timer is taken out before it runs, so it may set others meanwhile.
  while (!m_timers.empty() && m_timers.begin()->first <= now)
    base::Guarded("practice", m_timers.extract(m_timers.begin()).mapped());
  Each(&Moments::step, *this);
  StepInstances(*this);
  for (int id : m_removed) {
    m_sorted.clear();
    m_units.erase(id);
  }
  m_removed.clear();
}

void World::After(double seconds, std::function<void()> then) {
  // Even a delay of 0 ends after now, so a timer that sets itself again can't keep the loop in
  // Step going forever.
  constexpr double NextStep = 1e-6;
  m_timers.emplace(now + std::max(seconds, NextStep), std::move(then));
  ++m_timersSet;
}

void World::SetClock(base::DateTime time) {
  // With now at 100, setting the clock to 12:00:00 puts its zero at 11:58:20.
  m_clockAtZero = time.AddSeconds(-now);
  for (Player* player : Guests()) TellTime(*player);
}

int World::UnixTime() const { return static_cast<int>((Clock() - base::DateTime(1970, 1, 1, 8)).TotalSeconds()); }

// At 3:00 on the 10th, five hours back is 22:00 on the 9th, so the day is the one that began on
// the 9th at 5:00.
base::DateTime World::Day() const { return Clock().AddHours(-5).Date().AddHours(5); }

void World::AddUnit(std::unique_ptr<Unit> unit) {
  unit->id = ++m_lastId;
  m_units[unit->id] = std::move(unit);
  m_sorted.clear();
}

void World::Remove(int id) {
  if (Unit* unit = Find(id)) {
    // Zone -1 hides the unit from Find and In at once; a second Remove no longer finds it and
    // can't list it twice.
    unit->zone = -1;
    m_removed.push_back(id);
  }
}

void World::Renumber(Player& player) {
  const int old = player.id;
  auto node = m_units.extract(old);
  // Only the key changes: the player object stays in place, and pointers to it hold. The player
  // has to be in m_units already.
  player.id = node.key() = m_renumbered[old] = ++m_lastId;
  m_units.insert(std::move(node));
  for (const auto& [id, unit] : m_units)
    if (unit->target == old) unit->target = player.id;
  m_sorted.clear();
}

Unit* World::Find(int id) const {
  // After two renumberings, 5 to 9 and 9 to 12, both 5 and 9 lead to 12. New numbers are higher
  // than all before, so the chain ends.
  for (auto next = m_renumbered.find(id); next != m_renumbered.end(); next = m_renumbered.find(id)) id = next->second;
  auto it = m_units.find(id);
  return it == m_units.end() || it->second->zone < 0 ? nullptr : it->second.get();
}

Player* World::FindPlayer(int uid) const {
  for (Player* player : In<Player>(0))
    if (player->Uid() == uid && player->Wanders() == (uid >= FirstCompanion)) return player;  // not its stand-in
  return nullptr;
}

std::vector<Player*> World::Guests(int zone) const {
  auto players = In<Player>(zone);
  std::erase_if(players, [](const Player* player) { return player->Wanders(); });
  return players;
}

void World::Place(Unit& unit, int zone, Point at) {
  unit.zone = zone;
  unit.from = unit.to = at;
  unit.left = unit.arrives = now;
  unit.corners.clear();
}

void World::Walk(Unit& unit, Point to) {
  // This has to come first, as At still reads the old walk, which the next lines overwrite.
  unit.from = unit.At(now);
  unit.to = to;
  unit.left = now;
  unit.corners.clear();
  // Speed is in milliseconds per unit: 10 units at 320 take 3.2 seconds.
  unit.arrives = now + Distance(unit.from, to) * unit.speed / 1000;
  // With x as the first argument, angle 0 points along y and 90 along x. A walk of no length keeps
  // the old angle.
  if (unit.arrives > now)
    unit.angle = base::Nearest(std::atan2(to.x - unit.from.x, to.y - unit.from.y) * 180 / 3.14159265);
}

const Ground& World::GroundOf(int zone) {
  const std::string& scene = ZoneRow(zone).Text("fileName");
  auto it = m_grounds.find(scene);
  // Zones with the same scene share one Ground, loaded when it is first asked for.
  if (it == m_grounds.end()) it = m_grounds.emplace(scene, tables.Content() / "Grid" / (scene + ".bytes")).first;
  return it->second;
}

void World::Tell(int zone, std::uint32_t id, const std::string& body, const Unit* except, int about) {
  for (Player* player : In<Player>(zone)) {
    if (player == except) continue;
    // The player concerned gets it through Player::Tell, which stores it; the others miss it if
    // they are away. Ids begin at 1, so an about of 0 fits nobody.
    if (player->id == about && (player->sees || player->awaySince > 0)) player->Tell(id, body);
    else if (player->guest && player->sees) player->guest->Send(id, body);
  }
}

}  // namespace practice
