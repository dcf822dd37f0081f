#pragma once
#include <string_view>

#include "base/list.h"
#include "base/ref.h"
#include "config/vec2.h"
#include "engine/core/math.h"

class Actor;
struct Actor_Info;

namespace CharacterManager {

// Who may do what to whom on this map. Pets and summoned units stand for their owners.
bool CanHit(Ptr<Actor> caster, Ptr<Actor> target);

// The nearest one within `range` and 100 units, or null.
Ref<Actor> GetNearestEnemyInRange(Vec2 pivot, float range);
Ref<Actor> GetNearestNPCInRange(Vec2 pivot, float range);
Ref<Actor> GetNearestTriggerWarpInRange(Vec2 pivot, float range);
Ref<Actor> GetNearestGoodsInRange(Vec2 pivot, float range);
// Within `pan` / 2 degrees of the line to lookPoint; `found` gets the ids of all enemies there.
Ref<Actor> GetNearestEnemyInRangeInPan(Vec2 pivot, Vec2 lookPoint, float range, float pan, base::List<int>& found);

double AngleBetween(Vec2 from, Vec2 to);  // degrees, above 0 counter-clockwise
float GetDistance(const Actor& a, const Actor& b);
bool IsDistanceInRange(Ptr<Actor> a, Ptr<Actor> b, float range);  // with a unit to spare

Ref<Actor> FindNearestGoods(const engine::Vector3& centre, int questID, std::string_view name);
Ref<Actor> FindNPCByQuestID(int questID);                          // goods of that quest
Ref<Actor> GetTriggerByCamp();                                     // the way back for the player's camp, or any
Shared<Actor_Info> GetTriggerInfoByKeyName(std::string_view key);  // an NPC, made or not

// --- nothing in the game calls these
bool CanHelp(Ptr<Actor> caster, Ptr<Actor> target);
inline Ref<Actor> GetNearestTriggerInRange(Vec2 pivot, float range) { return GetNearestNPCInRange(pivot, range); }
base::List<Ref<Actor>> GetGoodsList();

}  // namespace CharacterManager
