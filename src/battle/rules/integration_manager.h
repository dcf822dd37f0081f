#pragma once
#include <unordered_map>

#include "base/list.h"
#include "battle/rules/battle_types.h"
#include "config/nature.h"

class IMonster;
class IPet;
class IPlayerChar;
class Row;

// The formulas of the battle.
namespace IntegrationManager {

// A normal attack, in this order; the damage of the record is what the host reports and hands on.
void SCP_BATTLE_ATTACK_BEFORE(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target);
// A skill (isSkill) always lands. The roll notifies both units' buffs of its result.
DamageRecord SCP_BATTLE_DAMAGE(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target, bool isSkill,
                               bool canCrit);
void SCP_BATTLE_HIT(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target, int damage);
void SCP_BATTLE_CRIT(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target, int damage, bool isCrit);
void SCP_BATTLE_ATTACK_AFTER(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target);

double SCP_DODGE_RATE(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target);  // to hit; 1 is certain
int SCP_CRITICAL_RATE(base::Ptr<IFieldObject> attacker, base::Ptr<IFieldObject> target);  // in percent

// Stat blocks made anew from the tables. A player keeps its health, a monster is healed.
void SCP_INIT_BINDSTAT_BASE(IFieldObject& owner);
void SCP_MON_BIND_STAT(IMonster& mon);
using FamilyPractices = std::unordered_map<int, int>;  // practice id → level
void SCP_PC_BINDSTAT(IPlayerChar& pc, const FamilyPractices& family_practice_list);
void SCP_PC_BINDSTAT_BASE(IPlayerChar& pc);
void SCP_PC_BINDSTAT_LEVEL(IPlayerChar& pc, const FamilyPractices& family_practice_list);
Util::Nature SCP_PET_BIND_STAT(Row petData, int level, int percentage);

// One step of the regeneration outside of fights; time: since the last one.
void SCP_PC_TICK(IPlayerChar& pc, float time);
void SCP_PET_TICK(IPet& pet, float time);

// Rewards for the time offline: experience, gold, fashion, camp.
base::List<int> Offline(int Level, int Num, bool isDiamond, int vipLevel);
int OfflineExp(int level);
int OfflineGold(int level);
// Experience of a guild party for a period of its duration.
int SCP_FAMILY_BAR_EXP(int level, int period, int duration);

}  // namespace IntegrationManager
