/*
 * Decides who may hit or help whom under the map's PVP type, and searches the actors for those
 * that fit a purpose. The rules first replace both sides by the actors that count for them, so a
 * pet is judged as its owner. Searches for a single actor run through Nearest or First with a
 * filter over m_actor_list. Enemies are picked by CanHit as seen from the player's current actor,
 * so a change to the rules changes the targets found too.
 */
#include "actors/actor_queries.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/vek_util.h"

using Util::CampType;
using Util::PVPType;

namespace CharacterManager {

// --- who may do what to whom

// The actor whose side counts: the owner, for pets and summoned units.
static Ptr<Actor> Deciding(Ptr<Actor> actor, bool deriveCounts) {
  if (!actor) return nullptr;
  // Goes up to one owner and no further. For null and for types not listed nobody counts, and
  // CanHit and CanHelp then answer false.
  switch (actor->Info->type) {
    case ActorType::PC:
    case ActorType::MONSTER: return actor;
    case ActorType::DERIVE:
      if (!deriveCounts) return nullptr;
      [[fallthrough]];
    case ActorType::PET:
    case ActorType::APC: return GetActor(actor->Info->owner_instance_id);
    default: return nullptr;
  }
}

bool CanHit(Ptr<Actor> caster, Ptr<Actor> target) {
  // A summoned unit hits with its owner's rights but can't be a target, hence true for the caster
  // and false for the target.
  Ptr<Actor> c = Deciding(caster, true), t = Deciding(target, false);
  if (!c || !t) return false;
  bool pc = c->Info->type == ActorType::PC, players = pc && t->Info->type == ActorType::PC;
  switch (MapManager::PVPType) {
    case PVPType::None: return !players;
    case PVPType::Camp:
    // Camps part players only: with a monster on either side the hit is allowed.
    case PVPType::CampFamily: return !players || c->Info->Camp != t->Info->Camp;
    // Compares the deciding actors, so a player's own pet is spared as well as the player.
    case PVPType::Person: return c != t;
    case PVPType::Server: return pc && (!players || c->Info->MainID != t->Info->MainID);
    default: return false;
  }
}
bool CanHelp(Ptr<Actor> caster, Ptr<Actor> target) {
  // Here a summoned unit counts as a target too, judged by its owner.
  Ptr<Actor> c = Deciding(caster, true), t = Deciding(target, true);
  if (!c || !t) return false;
  bool players = c->Info->type == ActorType::PC && t->Info->type == ActorType::PC;
  switch (MapManager::PVPType) {
    case PVPType::None: return c == caster;
    case PVPType::Camp: return !players || c->Info->Camp == t->Info->Camp;
    case PVPType::Family: return false;
    case PVPType::Person: return c == t;
    default: return true;
  }
}

// --- finding some

template <class Filter>
static Ref<Actor> Nearest(Vec2 pivot, float range, Filter&& filter) {
  // The start value is also the cap: with a range of 150, an actor 120 away is still not found.
  float best = 100;
  Ref<Actor> nearest;
  for (auto& entry : m_actor_list) {
    if (!entry.value) continue;
    float distance = VekUtil::GetDistance(pivot, entry.value->Pos());
    // The filter comes last and sees only actors nearer than the best so far, so it can't be used
    // to collect all that fit. Of two at the same distance the first in the list stays.
    if (distance >= best || distance >= range || !filter(*entry.value)) continue;
    best = distance;
    nearest = entry.value;
  }
  return nearest;
}
static bool IsEnemy(Actor& actor) { return !actor.IsDead() && CanHit(PLAYER::CurrentActor(), &actor); }

Ref<Actor> GetNearestEnemyInRange(Vec2 pivot, float range) { return Nearest(pivot, range, IsEnemy); }
Ref<Actor> GetNearestNPCInRange(Vec2 pivot, float range) {
  return Nearest(pivot, range, [](Actor& actor) { return actor.Info->IsTrigger; });
}
Ref<Actor> GetNearestTriggerWarpInRange(Vec2 pivot, float range) {
  return Nearest(pivot, range, [](Actor& actor) { return actor.Info->IsTrigger && actor.isTriggerWarp; });
}
Ref<Actor> GetNearestGoodsInRange(Vec2 pivot, float range) {
  return Nearest(pivot, range,
                 [](Actor& actor) { return (actor.Info->IsGoods || actor.Info->IsFlag) && actor.IsVisible; });
}
Ref<Actor> GetNearestEnemyInRangeInPan(Vec2 pivot, Vec2 lookPoint, float range, float pan, base::List<int>& found) {
  const auto inPan = [&](Actor& actor) {
    return std::abs(AngleBetween(lookPoint - pivot, actor.Pos() - pivot)) <= pan / 2 && IsEnemy(actor);
  };
  // A loop of its own, because Nearest doesn't show its filter every actor. Ids are added to what
  // `found` already holds, and the cap of 100 doesn't apply: with a range of 120, an enemy 110
  // away is listed though the result may be null.
  for (auto& entry : m_actor_list)
    if (entry.value && VekUtil::GetDistance(pivot, entry.value->Pos()) < range && inPan(*entry.value))
      found.push_back(entry.key);
  return Nearest(pivot, range, inPan);
}

double AngleBetween(Vec2 from, Vec2 to) {
  // Cross and dot product give sine and cosine times the same lengths, so neither vector needs to
  // have length 1. From (1, 0) to (0, 1) they are 1 and 0, which makes 90 degrees; the other way
  // round it is -90.
  double cross = static_cast<double>(from.x) * to.y - static_cast<double>(to.x) * from.y;
  double dot = static_cast<double>(from.x) * to.x + static_cast<double>(from.y) * to.y;
  return std::atan2(cross, dot) * 57.29577951308232;
}
float GetDistance(const Actor& a, const Actor& b) { return static_cast<float>(Vec2::GetRange(a.Pos(), b.Pos())); }
// A range of 5 reaches actors up to 4 away; a null on either side is out of range.
bool IsDistanceInRange(Ptr<Actor> a, Ptr<Actor> b, float range) { return a && b && GetDistance(*a, *b) + 1 <= range; }

Ref<Actor> FindNearestGoods(const Vector3& centre, int questID, std::string_view name) {
  // The height is dropped, and `name` may be any part of the goods' name.
  return Nearest({centre.x, centre.z}, 100, [&](Actor& actor) {
    return actor.Info->IsGoods && actor.Info->questList.Contains(questID) &&
           actor.GoodsData.Name().find(name) != std::string::npos;
  });
}
template <class Filter>
static Ref<Actor> First(Filter&& filter) {
  // Takes the first fit in the order of the list, however far away it is.
  for (auto& entry : m_actor_list)
    if (entry.value && filter(*entry.value)) return entry.value;
  return nullptr;
}
Ref<Actor> FindNPCByQuestID(int questID) {
  return First([&](Actor& actor) { return actor.Info->IsGoods && actor.Info->questList.Contains(questID); });
}
base::List<Ref<Actor>> GetGoodsList() {
  base::List<Ref<Actor>> goods;
  for (auto& entry : m_actor_list)
    if (entry.value && (entry.value->Info->IsGoods || entry.value->Info->IsFlag)) goods.push_back(entry.value);
  return goods;
}

Ref<Actor> GetTriggerByCamp() {
  int id = CampBattleManager::IsBattleMap(-1) ? 2 : PVPExpManager::IsInMap() ? PVPExpManager::CurMapID() : 1;
  auto camp = CampManager::CurCamp();  // without a camp, any way will do
  // The camp's ID picks the column: camp 3 on a battle map reads "Camp_3" in row 2. The trigger
  // must then have that NPC's ID.
  int npc = camp ? DataListManager::inst.GetData("PVPMapTrigger", id).GetInt("Camp_" + ToText(camp->ID)) : 0;
  return First(
      [=](Actor& actor) { return actor.isTriggerWarp && actor.npcData && (!camp || actor.npcData.ID() == npc); });
}
Shared<Actor_Info> GetTriggerInfoByKeyName(std::string_view key) {
  // Goes through the records, not the actors, so it needs no model or place in the world.
  for (auto& entry : m_actorInfo_list)
    if (entry.value->IsTrigger && entry.value->jobID == key) return entry.value;
  return nullptr;
}

}  // namespace CharacterManager
