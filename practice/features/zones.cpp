// Zones and the ways between them: doors, the world map, the way to a quest's target.
#include "practice/zones.h"

#include "net/messages/combat.h"
#include "net/messages/dungeons.h"
#include "net/messages/quests.h"
#include "net/messages/world.h"
#include "practice/camps.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/looks.h"
#include "practice/open_world.h"
#include "practice/room.h"
#include "practice/walking.h"

namespace practice {

void LeaveZone(Player& player) {
  World& world = *player.world;
  Each(&Moments::leaves, player);
  if (Instance* instance = InstanceOf(player)) base::Guarded("practice", [&] { instance->Left(player); });
  if (player.zone > 0) world.Tell(player.zone, PKS_ZC_CHARACTER_LEAVE{.instance_id_list = {player.id}}, &player);
  player.sees = player.arrived = player.settled = false;
  player.ledTo = 0;
  player.told = true;
  player.side = 0;
}

Point StartOf(const Player& player, int zone) {
  World& world = *player.world;
  if (const auto instance = world.instances.find(zone); instance != world.instances.end())
    if (const auto start = instance->second->Start(player)) return *start;
  const Row& row = world.ZoneRow(zone);
  constexpr int OfCamps = 1;
  if (row.Int("PVPType") == OfCamps && player.character->camp == Royal)
    return {row.Float("RoyalBeginPosX"), row.Float("RoyalBeginPosY")};
  return {row.Float("begin_pos_x"), row.Float("begin_pos_y")};
}

void EnterZone(Player& player, int zone, std::optional<Point> at) {
  using Result = PKS_ZC_ENTER_ZONE::RESULT;
  World& world = *player.world;
  const Row& row = world.ZoneRow(zone);
  if (!row.Id() || (zone != row.Id() && !world.instances.contains(zone)))
    return player.Send(PKS_ZC_ENTER_ZONE{.result = Result::FAIL_NO_ZONE, .zoneID = zone});
  if (player.level < row.Int("mapLv"))
    return player.Send(PKS_ZC_ENTER_ZONE{.result = Result::LEVEL, .zoneID = row.Id()});
  LeaveZone(player);
  const Point place = at && world.GroundOf(zone).Free(*at) ? *at : StartOf(player, zone);
  SetZone(player, zone, BesideOthers(player, zone, place));
  ShowEntrance(player);
}

void SetZone(Player& player, int zone, Point at) {
  player.world->Place(player, zone, at);
  player.entrance = [](Player& me) {
    me.Send(PKS_ZC_ENTER_ZONE{.zoneID = ZoneId(me.zone), .channel = 1, .totalchannel = 1, .myself = DescribeFully(me)});
  };
}

static void LookAround(Player& me) {
  if (std::exchange(me.sees, true)) return;
  PKS_ZC_CHARACTER_ENTERList others;
  for (Player* player : me.world->In<Player>(me.zone))
    if (player != &me && (player->arrived || player->Wanders()) && IsSeen(*player))
      others.character_list.push_back(Describe(*player));
  if (!others.character_list.empty()) me.Send(others);
  Each(&Moments::looks, me);
}

// The game keeps messages that arrive while it loads a zone, and shows everybody together with that.
void ShowEntrance(Player& player) {
  constexpr double UntilItForgetsTheLastZone = 0.3;
  player.entrance(player);
  player.After(UntilItForgetsTheLastZone, [zone = player.zone](Player& me) {
    if (me.guest && me.zone == zone) LookAround(me);
  });
}

constexpr float Degree = 3.14159f / 180;
constexpr float ToTheCamera = 135 * Degree;  // in every zone

static bool Hides(Point somebody, Point place) {
  constexpr float Shadow = 3.5f, Wide = 0.65f;
  const Point way{somebody.x - place.x, somebody.y - place.y}, camera{std::cos(ToTheCamera), std::sin(ToTheCamera)};
  const float ahead = way.x * camera.x + way.y * camera.y, aside = way.x * camera.y - way.y * camera.x;
  return ahead > 0 && ahead < Shadow && std::abs(aside) < Wide;
}

// Beside a door, not in it, or the player would go straight back; and in sight of the camera: neither behind nor in a
// house or somebody else. Nor does it hide anybody.
std::optional<Point> Beside(World& world, int zone, Point middle) {
  constexpr float Apart = 2.8f;
  const auto towards = [](Point from, float angle, float far) {
    return Point{from.x + std::cos(angle) * far, from.y + std::sin(angle) * far};
  };
  const Ground& ground = world.GroundOf(zone);
  std::optional<Point> best;
  int fewest = INT_MAX;
  for (const float turn : {60, -60, 90, -90, 30, -30, 120, -120, 0, 150, -150, 180}) {
    const Point at = towards(middle, ToTheCamera + turn * Degree, Apart);
    if (!ground.Free(at)) continue;
    int faults = ground.Clear(at, towards(middle, ToTheCamera + turn * Degree, 1)) ? 0 : 3;
    if (std::abs(turn) > 90) faults += 3;  // the frame of a talk covers those nearer to the camera
    for (const float far : {1, 2, 3, 4})
      for (const float aside : {-1, 0, 1})  // roofs and crowns reach beyond what they stand on
        faults += !ground.Free(towards(towards(at, ToTheCamera, far), ToTheCamera + 90 * Degree, aside));
    for (const Unit* unit : world.In(zone))
      if (unit->kind == Unit::NPC)
        faults += Distance(unit->to, at) < 1.8f ? 20 : Hides(unit->to, at) ? 10 : Hides(at, unit->to) ? 5 : 0;
    if (faults < fewest) std::tie(best, fewest) = std::pair(at, faults);
  }
  return best;
}
std::optional<Point> Beside(World& world, int zone, const Row& place) {
  if (!place.Id()) return {};
  return Beside(world, zone, Point{place.Float("genPosX"), place.Float("genPosZ")});
}

std::vector<Point> ArrivalsIn(World& world, int zone) {
  const Row& row = world.ZoneRow(zone);
  std::vector<Point> arrivals{{row.Float("begin_pos_x"), row.Float("begin_pos_y")}};
  for (const char* table : {"ZoneNPC", "ZoneGoods"})
    for (const Row& place : world.tables[table].rows)
      if (place.Text("zoneName") == row.Name())
        if (const auto beside = Beside(world, zone, place)) arrivals.push_back(*beside);
  return arrivals;
}

int ZoneNamed(World& world, std::string_view name) { return world.tables["Zone"][name].Id(); }

namespace {

// Where each door leads: to the zone, beside the door that leads back.
struct Door {
  const char *name, *zone, *beside;
};
constexpr Door doors[] = {
    {"TownToField", "Field", "FieldToTown"},    {"FieldToTown", "Town", "TownToField"},
    {"TownToForest", "Forest", "ForestToTown"}, {"ForestToTown", "Town", "TownToForest"},
    {"FieldToMine", "MineGate", "MineToField"}, {"MineToField", "Field", "FieldToMine"},
    {"BossToTown", "Town", "TownToField"},
};

}  // namespace

bool GoThrough(Player& me, std::string_view name) {
  World& world = *me.world;
  for (const Door& door : doors) {
    if (door.name != name) continue;
    const int zone = ZoneNamed(world, door.zone);
    EnterZone(me, zone, Beside(world, zone, world.tables["ZoneNPC"][std::string_view(door.beside)]));
    return true;
  }
  return false;
}

namespace {

// The game has loaded the zone: now the others see it.
void Loaded(Player& me, const PKS_CZ_MAP_LOADING_DONE& m) {
  if (std::exchange(me.strayed, false) && m.mapId != ZoneId(me.zone)) return ShowEntrance(me);
  if (m.mapId != ZoneId(me.zone)) return;  // a late message about the previous zone
  if (std::exchange(me.arrived, true)) return;
  LookAround(me);
  if (IsSeen(me)) me.world->Tell(me.zone, Describe(me), &me);
  Each(&Moments::arrives, me);
  const bool isNew = !std::exchange(me.settled, true);
  Instance* instance = InstanceOf(me);
  if (instance && isNew) instance->Arrived(me);
  if (instance && !isNew) instance->Returned(me);
  // Changes of its life while it was away were only sent to the zone.
  if (!isNew) me.Send(PKS_ZC_CHARACTER_HP{.instance_id = me.id, .max_hp = me.maxHp, .hp = me.hp});
}

void Travel(Player& me, const PKS_CZ_MOVE_ZONE& m) {
  const Row* stop = nullptr;
  for (const Row& row : me.world->tables["WARP"].rows)
    if (row.Int("TargetZone") == m.zone_id) stop = &row;
  using Result = PKS_ZC_ENTER_ZONE::RESULT;
  if (!stop) return me.Send(PKS_ZC_ENTER_ZONE{.result = Result::FAIL_NO_ZONE, .zoneID = m.zone_id});
  if (me.level >= me.world->ZoneRow(m.zone_id).Int("mapLv") && !Pay(me, Gold, stop->Int("Gold")))
    return me.Send(PKS_ZC_ENTER_ZONE{.result = Result::CLOSED, .zoneID = m.zone_id});
  EnterZone(me, m.zone_id);
}

void Choose(Player& me, const PKS_CZ_CHOOSE_MAP& m) {
  constexpr int LevelTooLow = 11;
  if (me.level < me.world->ZoneRow(m.mapId).Int("mapLv")) return me.Send(PKS_ZC_CHOOSE_MAP{.result = LevelTooLow});
  EnterZone(me, m.mapId);
}

void ChangeChannel(Player& me, const PKS_CZ_ZONE_CHANGECHANNEL&) {
  me.Send(PKS_ZC_CHANGECHANNEL{.result = PKS_ZC_CHANGECHANNEL::RESULT::FAILED_FULL});  // there is one channel
}

// The game has hidden its player for a journey, and ignores touches until it gets the player's place.
void StayHere(Player& me, PKS_ZC_ENTER_ZONE::RESULT why) {
  me.Send(PKS_ZC_ENTER_ZONE{.result = why});
  TellStop(*me.world, me);
}

// Outside the open world, the features decide whom they let in.
void TravelByMap(Player& me, int zone) {
  const Row& row = me.world->tables["Zone"][zone];
  if (!IsOpenWorld(row)) return StayHere(me, PKS_ZC_ENTER_ZONE::RESULT::CLOSED);
  if (me.level < row.Int("mapLv")) return StayHere(me, PKS_ZC_ENTER_ZONE::RESULT::LEVEL);
  EnterZone(me, zone);
}

// Straight to where a quest wants its player: to a person, a monster or a thing. Or to a zone of the world map.
void GoToTarget(Player& me, const PKS_CZ_QUEST_WRAP& m) {
  constexpr const char* tables[] = {"ZoneNPC", "ZoneMonster", "ZoneGoods"};
  if (m.targetType == ToWorldMap) return TravelByMap(me, m.targetID);
  World& world = *me.world;
  if (m.targetType < ToPerson || m.targetType > ToThing) return StayHere(me, PKS_ZC_ENTER_ZONE::RESULT::FAIL_NO_ZONE);
  const Row& place = world.tables[tables[m.targetType - ToPerson]][m.targetID];
  if (!place.Id()) return StayHere(me, PKS_ZC_ENTER_ZONE::RESULT::FAIL_NO_ZONE);
  const int zone = ZoneNamed(world, place.Text("zoneName"));
  if (me.level < world.ZoneRow(zone).Int("mapLv")) return StayHere(me, PKS_ZC_ENTER_ZONE::RESULT::LEVEL);
  const auto beside = Beside(world, zone, place);
  if (zone != me.zone || !beside) return EnterZone(me, zone, beside);
  const Point at = BesideOthers(me, zone, *beside);
  world.Place(me, zone, at);
  TellStop(world, me);
}

void LeaveBattle(Player& me, const PKS_CZ_LEAVE_BATTLE_ZONE&) { ReturnToWorld(me); }

const Answers answers{Loaded, Travel, Choose, ChangeChannel, GoToTarget, LeaveBattle};

}  // namespace
}  // namespace practice
