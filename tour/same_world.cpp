// Who is in the player's zone, and where the player stands: after a while game and server agree, whatever the line
// does.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/format.h"
#include "base/log.h"
#include "battle/local_server/server_entry.h"
#include "engine/core/frame.h"
#include "features/arena/jjc_manager.h"
#include "features/wedding/wedding_schedule.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/camps.h"
#include "scene/map_manager.h"
#include "tour/outages.h"
#include "tour/servers.h"
#include "tour/stage.h"

namespace tour {
namespace {

using practice::Unit;

std::string Called(const Unit& unit) { return Format("{0} ({1})", unit.name, unit.id); }
std::string Called(const Actor_Info& info) { return Format("{0} ({1})", info.name, info.id); }

bool IsFighter(const Actor_Info& info) { return info.IsMonster() || info.isPc; }
bool IsFighter(const Unit& unit) { return unit.kind == Unit::MONSTER || unit.kind == Unit::PLAYER; }

// A foe that lives on the server never lies slain in the game, unless somebody else has only just got its number.
void LookForFalseDeaths(int zone) {
  constexpr int AMoment = 3;  // looks
  static auto& looks = *new std::map<int, int>;
  std::map<int, int> still;
  for (const auto& [id, actor] : CharacterManager::m_actor_list) {
    const Unit* unit = actor && actor->Info->IsMonster() ? ServerWorld().Find(id) : nullptr;
    if (unit && unit->zone == zone && !unit->Dead() && actor->AlreadyOnDead && (still[id] = looks[id] + 1) > AMoment)
      Fault("the game takes " + Called(*unit) + " for slain");
  }
  looks = std::move(still);
}

// Where it has been for a while: after a loss the server lets it walk there behind the game's, until it stands.
bool HasBeenAt(practice::Point place) {
  constexpr float SamePlace = 5;  // the server minds no less
  constexpr std::size_t LooksInAWhile = 45;
  static auto& way = *new std::deque<practice::Point>;
  const auto hero = PLAYER::CurrentActor();
  way.push_back({hero->Pos().x, hero->Pos().y});
  if (way.size() > LooksInAWhile) way.pop_front();
  return std::ranges::any_of(way, [&](auto& was) { return practice::Distance(was, place) < SamePlace; });
}

// A battle's flags, and the couple at its ceremony, whom the server names once.
void CompareTheScene(const practice::Player& me, std::set<std::string>& differences) {
  if (const auto* field = practice::InstanceOf<practice::Battlefield>(me))
    for (std::size_t area = 0; area < field->owners.size(); ++area)
      if (const auto flag = CharacterManager::GetActorInfo(field->flags[area]->id);
          flag && static_cast<int>(flag->Camp) != field->owners[area])
        differences.insert(Called(*flag) + " shows another owner");
  const Row garden = WeddingManager::weddingConfig();
  const auto isPriest = [](const Unit* unit) { return unit->name == "PriestIn"; };  // without one it is only a garden
  if (garden.GetInt("MapID") != practice::ZoneId(me.zone) || std::ranges::none_of(ServerWorld().In(me.zone), isPriest))
    return;
  for (const char* lover : {"Lover1ID", "Lover2ID"})
    if (!CharacterManager::IsExistActor(garden.GetInt(lover))) differences.insert("the game lacks one of the couple");
}

std::set<std::string> Differences(const practice::Player& me) {
  std::set<std::string> differences;
  for (const Unit* unit : ServerWorld().In(me.zone))
    if (IsFighter(*unit) && !unit->Dead() && !CharacterManager::IsExistActor(unit->id))
      differences.insert("the game lacks " + Called(*unit));
  for (const auto& [id, actor] : CharacterManager::m_actor_list) {
    if (!actor || !(IsFighter(*actor->Info) || actor->Info->IsGoods)) continue;
    const Unit* unit = ServerWorld().Find(id);
    if (!unit || unit->zone != me.zone) differences.insert(Called(*actor->Info) + " is in the game only");
  }
  if (!HasBeenAt(me.At(ServerWorld().now))) differences.insert("the player stands elsewhere");
  CompareTheScene(me, differences);
  return differences;
}

void TellWhere(const practice::Player& me) {
  const practice::Point there = me.At(ServerWorld().now);
  const Actor& hero = *PLAYER::CurrentActor();
  LogInfo(Format("the player stands at {0}, {1} in the game, at {2}, {3} on the server; in state {4}", hero.Pos().x,
                 hero.Pos().y, there.x, there.y, hero.CurState()));
}

}  // namespace

void CompareWorlds() {
  constexpr int FramesBetweenLooks = 10;
  constexpr double Longest = 12;
  static auto& since = *new std::map<std::string, double>;
  if (TheStage().options.mishap != Mishap::Losses || Time::FrameCount() % FramesBetweenLooks) return;
  const bool canCompare = ServersRun() && !ServerEntry::inst().IsStart && !JJCManager::IsReplay() && IsInWorld();
  if (!canCompare || IsTravelling() || !PLAYER::CurrentActor()) return since.clear();
  const practice::Player& me = OnServer();
  LookForFalseDeaths(me.zone);
  if (!IsOnline() || IsLineInOutage() || IsTapOnABadLine() || !me.arrived ||
      practice::ZoneId(me.zone) != MapManager::zoneID)
    return since.clear();
  const auto differences = Differences(me);
  std::erase_if(since, [&](auto& known) { return !differences.contains(known.first); });
  for (const std::string& difference : differences)
    if (TheStage().clock.seconds - since.try_emplace(difference, TheStage().clock.seconds).first->second > Longest) {
      TellWhere(me);
      Fault(difference);
    }
}

}  // namespace tour
