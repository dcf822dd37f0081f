// The maps of the camps, and the ways in and out. On the battlefield the company fights for both sides.
#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/walking.h"
#include "practice/zones.h"

namespace practice {

namespace {
// The board shows the winner of the latest battle, whichever of the two kinds that was.
struct Board {
  int victor = Royal;
  KEEP(victor)
};
const Kept<Board> boards("BattlefieldBoard");
}  // namespace

void ShowVictor(World& world, int camp) { boards(world).victor = camp; }

void Battlefield::Muster() {
  constexpr int EachSide = 5;
  std::array<int, 3> present{};
  for (Player* player : world->Guests(zone)) ++present.at(player->character->camp);
  for (Player* one : CompanyNear(*world, world->Guests(zone).at(0)->level - 6, CompanySize)) {
    const int camp = one->character->camp;
    if (present.at(camp)++ < EachSide) Summon(*world, one->Uid(), zone, StartOf(*one, zone), camp).getsUpAfter = 12;
  }
}

void Battlefield::Arrived(Player& player) {
  player.side = player.character->camp;
  player.Send(PKS_ZC_CAMPBATTLE_LAST_WINNER{.winner = boards(*world).victor});
  if (contest) contest->Arrived(player);
}
void Battlefield::Returned(Player& player) {
  if (contest) contest->Arrived(player);
}

// The way from a base to the flag of an area, along its lane.
static std::deque<Point> LaneTo(const Unit& flag, int area, int camp) {
  const std::deque<Point> fromTheFirstBase[] = {{{17, 5}, {16, 0}}, {{8, 8}}, {{5, 17}, {0, 16}}};
  std::deque<Point> lane = fromTheFirstBase[area];
  if (camp == Royal)
    for (Point& point : lane) point = {-point.y, -point.x};
  lane.push_back({flag.to.x + (camp == Freedom ? 1.f : -1.f), flag.to.y + (camp == Freedom ? 1.f : -1.f)});
  return lane;
}

// Idle fighters go to another flag: straight on where that is possible, else by way of their base.
static void Roam(World& world, Companion& one, const std::vector<Unit*>& flags) {
  constexpr int Patience = 8;  // seconds at a flag, on average
  const bool atBase = Distance(one.to, one.home) < 1;
  if (one.Dead() || one.target || !one.route.empty() || one.Walks(world.now)) return;
  if (!atBase && world.chance.Range(1, Patience) > 1) return;
  const int area = world.chance.Range(0, 2);
  one.route = LaneTo(*flags.at(area), area, one.side);
  if (atBase) return;
  if (world.GroundOf(one.zone).Clear(one.to, one.route.back())) {
    one.route = {one.route.back()};
    return;
  }
  const auto nearest = std::ranges::min_element(flags, {}, [&](Unit* flag) { return Distance(flag->to, one.to); });
  one.route.push_front(one.home);
  for (const Point point : LaneTo(**nearest, static_cast<int>(nearest - flags.begin()), one.side))
    one.route.push_front(point);
}

void Battlefield::Step() {
  if (!contest && world->Every(1)) {
    contest = DueHonorBattle(*this);
    if (!contest) contest = DueFlagBattle(*this);
    if (contest) Muster();
  }
  stays = bool(contest);  // so that a player can come back after a crash
  if (!contest) return;
  if (world->Every(1))
    for (Companion* one : world->In<Companion>(zone)) Roam(*world, *one, flags);
  contest->Step();
  if (!contest->over) return;
  for (Companion* one : world->In<Companion>(zone)) Dismiss(*one);
  ShowVictor(*world, contest->victor);
  contest = nullptr;
  stays = false;
}

void Battlefield::Fell(Unit& who, Unit& by) {
  who.route.clear();
  auto *fallen = dynamic_cast<Player*>(&who), *victor = dynamic_cast<Player*>(&by);
  if (contest && fallen && victor) contest->Fell(*fallen, *victor);
}

namespace {

constexpr int Plain = 501;
int BattlefieldId(World& world) { return world.tables["CampBattleConfig"][1].Int("MapID"); }

// All players share one battlefield, with the exits and flags that the tables put there.
Battlefield& TheBattlefield(World& world) {
  for (auto& [zone, instance] : world.instances)
    if (auto* field = dynamic_cast<Battlefield*>(instance.get())) return *field;
  auto& field = Open<Battlefield>(world, BattlefieldId(world));
  for (const Unit* pattern : world.In(BattlefieldId(world))) {
    if (pattern->kind != Unit::NPC && pattern->kind != Unit::GOODS) continue;
    Unit& copy = world.Add(std::make_unique<Unit>(*pattern), field.zone, pattern->to);
    if (copy.kind == Unit::GOODS) field.flags.push_back(&copy);
  }
  // For the gate's defence the calendar leads to the envoy here. The game knows only one place for him, in any zone.
  const Row& place = world.tables["ZoneNPC"][std::string_view("ZhenYZFB")];
  auto envoy = std::make_unique<Unit>(Unit::NPC);
  envoy->name = place.Name();
  envoy->angle = 135 + 180;  // towards the camera
  world.Add(std::move(envoy), field.zone, {place.Float("genPosX"), place.Float("genPosZ")});
  return field;
}

bool GoToBattle(Player& me, const PKS_CZ_QUEST_WRAP& m) {
  constexpr int WorldMap = 4;
  World& world = *me.world;
  if (m.targetType != WorldMap || (m.targetID != BattlefieldId(world) && m.targetID != Plain)) return false;
  const bool tooYoung = me.level < world.ZoneRow(m.targetID).Int("mapLv");
  if (tooYoung || !me.character->camp || (m.targetID != Plain && !MayEnterBattlefield(me))) {
    if (tooYoung) me.Send(PKS_ZC_ENTER_ZONE{.result = PKS_ZC_ENTER_ZONE::RESULT::LEVEL});
    else me.Send(PKS_ZC_CAMPBATTLE_NOTOPEN{.uid = me.id});
    TellStop(world, me);
    return true;
  }
  EnterZone(me, m.targetID == Plain ? Plain : TheBattlefield(world).zone);
  return true;
}

bool LeaveByTheExit(Player& me, const PKS_CZ_CHARACTER_TRIGGER& m) {
  constexpr int Town = 1;
  const Unit* exit = me.world->Find(m.target_instance_id);
  if (!exit || exit->zone != me.zone || !exit->name.starts_with("PVP")) return false;
  me.hp = me.maxHp;
  EnterZone(me, Town);
  return true;
}

// On the plain the camps fight each other on any day.
void TakeSides(Player& me) {
  if (me.zone == Plain) me.side = me.character->camp;
}

const Answers answers{GoToBattle, LeaveByTheExit};
const Feature feature{{.arrives = TakeSides}};

}  // namespace
}  // namespace practice
