// What each line of a script makes the fighters and their summoned units do.
#include <algorithm>
#include <climits>

#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/character_manager.h"
#include "base/number.h"
#include "base/random.h"
#include "config/rows.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/panel_pvp.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "scene/eff.h"
#include "ui/ui.h"

namespace {

using Util::Vec2;
constexpr int YSKLID = 3135, BPKLID = 3125, BPKLFID = 31250;  // skills whose summons appear at places of their own
constexpr int DERIVE_BASEID = 999999;

// Shifts the script's unit ids away from small numbers: unit 5 becomes actor 1000004. Added as
// unsigned, so a large id wraps instead of overflowing. Summoning and lookup both go through here
// and must keep doing so, or units wouldn't be found.
int UnitActorId(int unitId) { return static_cast<int>(static_cast<unsigned>(unitId) + DERIVE_BASEID); }
bool HasFallen(const Actor& actor) { return actor.Info->hp < 1; }

Ptr<Actor> GetActorByInstance_id(const List<Ref<Actor>>& units, int unitId) {
  // A unit may have vanished while its reference is still in the list, hence the test before
  // reading its info.
  for (auto& unit : units)
    if (unit && unit->Info->id == UnitActorId(unitId)) return unit;
  return nullptr;
}

// Health drops at once; the blow is shown after its delay. Even a miss costs its amount.
void Wound(Actor& attacker, Actor& target, int amount, int kind, float delay = 0) {
  enum { Critical = 1, Missed };
  const int shown = kind == Critical ? Actor::CRITICAL : kind == Missed ? Actor::MISS : Actor::NORMAL;
  // Must precede OnHit, which gets the new health and whether the target has fallen. The
  // difference is made in 64 bits; health may end below zero, and HasFallen counts anything under
  // 1.
  target.Info->hp = Saturate(std::int64_t{target.Info->hp} - amount);
  target.OnHit(delay, &attacker, {amount, shown}, target.Info->hp, HasFallen(target), "", false);
}

void CheckAttackOnHit(Actor& attacker, Actor& target, int amount, int kind, int attackSpeed) {
  const bool isPc = attacker.Info->isPc;
  // Chosen before the delay is worked out, because the two attacks of a player character land at
  // different moments.
  if (isPc) attacker.isATK_2 = RAND::Range(0, 9) < 5;
  const float moment = isPc && attacker.isATK_2 ? attacker.hitDelay2 : attacker.hitDelay;
  // The attack speed is in milliseconds: 1000 with a hit delay of 0.5 gives 1 * 0.9 * 0.5 + 0.1 =
  // 0.55 s.
  Wound(attacker, target, amount, kind, static_cast<float>(attackSpeed) * 0.001f * 0.9f * moment + 0.1f);
}

void Strike(Actor& fighter, Actor& target, const ScriptLine& line) {
  const int attackSpeed = line.Int(0);
  fighter.SetChaseTarget(target.Info->id);
  fighter.SetForward(fighter.Pos(), target.Pos());
  fighter.Info->nature.Set(NatureType::attackSpeed, attackSpeed);
  fighter.SetAttackSpeed(attackSpeed);
  if (fighter.Info->jobID == "ShaShou") fighter.SetTargetList(0, {{.target_id = target.Info->id}});
  // Comes before the change of state, so that isATK_2 is settled when the attack begins.
  CheckAttackOnHit(fighter, target, line.Int(2), line.Int(3), attackSpeed);
  fighter.ChangeState(CharacterState::ATTACK, true);
}

void PetAttack(Actor& attacker, Actor& target, int amount, int kind) {
  constexpr int AttackSpeed = 500;
  CheckAttackOnHit(attacker, target, amount, kind, AttackSpeed);
  attacker.SetTarget(target.Info);
  attacker.m_current_animID = "NONE";
  attacker.SetAttackSpeed(AttackSpeed);
  attacker.ChangeState(CharacterState::ATTACK, false);
}

void Recover(Actor& fighter, int amount) {
  Actor_Info& info = *fighter.Info;
  // Health stops at the maximum, but the number shown is the full amount: 900 of 1000 healed by
  // 300 becomes 1000 and shows 300.
  info.hp = std::min(Saturate(std::int64_t{info.hp} + amount), info.nature[NatureType::PRO_MAX_HP]);
  fighter.OnHit(0, &fighter, {amount, Actor::HEAL}, info.hp, false, "", false);
}

void ChangeBuffs(Actor& fighter, std::string_view list) {
  // Needs a target; PlayOfLiving checks for one before it calls this.
  fighter.SetForward(*fighter.TargetActor());
  List<PKS_ZC_BUFF_ITEM> items;
  // The whole list is applied in one call under one owner, that of the last good record. With no
  // good record the call still happens, with no items and owner 0.
  int owner = 0;
  for (const ScriptBuff& buff : ParseBuffList(list)) {
    PKS_ZC_BUFF_ITEM& item = items.emplace_back();
    item.Id = buff.id;
    item.Time = buff.seconds;
    item.Uid = buff.instance;
    owner = buff.owner;
  }
  fighter.Info->BuffUpdateStatus(items, owner, &fighter);
  UI::GetPanel<Panel_PVP>()->Invalidate_Buff();
}

// --- moving

// Seconds to walk from cPos to dPos.
float WalkingTime(const Actor& actor, int slower = 0) {
  const Actor_Info& info = *actor.Info;
  const float speed =
      info.nature.ContainKey(NatureType::speed) ? static_cast<float>(info.nature[NatureType::speed]) + slower : 320;
  // Speed is milliseconds per unit of distance, so a higher value is slower: 320 over a distance
  // of 5 takes 1.6 s, and with `slower` at 200 it takes 2.6 s. Without a speed, 320 is used and
  // `slower` has no effect.
  return speed * 0.001f * Vec2::GetRange(info.cPos, info.dPos);
}

void SetOff(Actor& actor, Vec2 to, const char* movetype) {
  actor.SetSpeedScale(1);
  // Both ends of the way are set before SetDuration, since WalkingTime measures between them.
  actor.Info->cPos = actor.Pos();
  actor.Info->dPos = to;
  actor.movetype = movetype;
  actor.SetDuration(WalkingTime(actor));
  actor.BindPosition(true);
  actor.ChangeState(CharacterState::RUN, true);
}

void Halt(Actor& actor) {
  // The goal becomes the present place, so no way is left to walk.
  actor.Info->dPos = actor.Pos();
  actor.ChangeState(CharacterState::IDLE, true);
}

// Judges by the skill the actor was last given, so skill_id has to be current.
bool SkillBreaks(const Actor& actor, std::string_view column) { return SkillRow(actor.skill_id).GetInt(column) == 1; }

Routine DoResetDuration(Ref<Actor> actor) {
  co_await Seconds(0.5);
  // Works with the goal and speed of that moment, which a later line may have changed. The
  // reference is tested because the actor can disappear within the half second.
  if (actor) actor->SetDuration(WalkingTime(*actor, 200));
}

}  // namespace

// The opposite fighter if `reference` is its side, else one of its units.
Ptr<Actor> JJCManager::TargetOf(int side, int reference) const {
  // One field names either a fighter or a unit. Seen from side 0, reference 1 is the opposite
  // fighter, and 7 is that fighter's unit with actor id 1000006. The result is null if no such
  // unit is there.
  const int other = 1 - side;
  return reference == other ? Fighter(other)
                            : GetActorByInstance_id(m_units[static_cast<std::size_t>(other)], reference);
}

void JJCManager::Play(int side, const ScriptLine& line) {
  Actor& fighter = *Fighter(side);
  // The lines handled here play even when the fighter has fallen: its blows may still land and its
  // units go on. Those under default need it alive.
  switch (line.code) {
    case ScriptLine::HitLands:
      // A target that is gone by now makes the line pass without effect.
      if (auto target = TargetOf(side, line.Int(1))) {
        Wound(fighter, *target, line.Int(0), line.Int(2));
        OnActorHPChanged();
      }
      return;
    case ScriptLine::TakeHit:
      // The script doesn't name who struck, so the blow is put down to this side's target actor.
      Wound(*GetTargetActor(side), fighter, line.Int(0), line.Int(1));
      return OnActorHPChanged();
    case ScriptLine::Heal: Recover(fighter, line.Int(0)); return OnActorHPChanged();
    case ScriptLine::PetAttacks:
      if (auto target = TargetOf(side, line.Int(0))) PetAttack(fighter, *target, line.Int(1), line.Int(2));
      return;
    case ScriptLine::Summon: return SummonUnit(side, line);
    case ScriptLine::UnitAttacks: PlayOfUnit(side, line); return OnActorHPChanged();
    case ScriptLine::UnitDies:
    case ScriptLine::UnitMoves: return PlayOfUnit(side, line);
    default:
      if (!HasFallen(fighter)) PlayOfLiving(side, line);
  }
}

void JJCManager::PlayOfLiving(int side, const ScriptLine& line) {
  Actor& fighter = *Fighter(side);
  switch (line.code) {
    case ScriptLine::Move:
      // Stored before SetOff, which works out the walking time from it.
      fighter.Info->nature.Set(NatureType::speed, line.Int(2));
      return SetOff(fighter, {line.Float(0), line.Float(1)}, "common");
    case ScriptLine::Cast: return Cast(side, line);
    case ScriptLine::Buffs:
      // ChangeBuffs turns the fighter towards its target, so without one the whole list is
      // dropped.
      if (!fighter.TargetActor()) return;
      ChangeBuffs(fighter, line.text);
      return OnActorHPChanged();
    case ScriptLine::Stop: return Halt(fighter);
    case ScriptLine::Attack:
      if (auto target = TargetOf(side, line.Int(1))) {
        Strike(fighter, *target, line);
        OnActorHPChanged();
      }
      return;
    case ScriptLine::Stun:
      EFF::InterruptEffectFromActor(&fighter, EFF::Interrupt::Stun);
      // A running skill goes on through the stun unless its row says that it breaks.
      if (fighter.skill_id == 0 || SkillBreaks(fighter, "GiddyBreak")) fighter.m_is_playingskill = SkillPlay::None;
      return Halt(fighter);
    case ScriptLine::KnockBack:
      SetOff(fighter, {line.Float(0), line.Float(1)}, "knockfly");
      // Replaces the walking time that SetOff has just set, so it must come after it.
      // DoResetDuration brings a walking time back half a second later.
      fighter.SetDuration(line.Float(2));
      Start(DoResetDuration(&fighter));
      if (SkillBreaks(fighter, "KnockFlyBreak")) fighter.m_is_playingskill = SkillPlay::None;
      EFF::InterruptEffectFromActor(&fighter, EFF::Interrupt::KnockFly);
      return OnActorHPChanged();
    default: return;
  }
}

// --- skills

void JJCManager::Cast(int side, const ScriptLine& line) {
  const int skillId = line.Int(0);
  // These skills go to the place in the line and need no target. The others below aim at where
  // their target stands now and leave the line's x and y unused.
  if (moveSkillIdList.Contains(skillId)) {
    Start(StartChargeSkill(side, skillId, {line.Float(1), line.Float(2)}));
    return;
  }
  auto target = TargetOf(side, line.Int(3));
  if (!target) return;
  Actor& fighter = *Fighter(side);
  fighter.SkillInputPosX = target->Pos().x;
  fighter.SkillInputPosY = target->Pos().y;
  // Kept for the Summon line that follows, by which time the target may have moved on.
  if (skillId == YSKLID) YSKLSkillInputPos = target->Pos();
  fighter.SetForward(fighter.Pos(), target->Pos());
  BeginSkill(side, skillId);
}

void JJCManager::BeginSkill(int side, int skillId) {
  // The skill slots on the screen belong to the left fighter, so the right one's casts don't touch
  // them.
  if (side == 0) UI::GetPanel<Panel_PVPSkillSlot>()->ShowCDAni(skillId);
  Actor& fighter = *Fighter(side);
  // SummonUnit and SkillBreaks later read this to learn which skill is going on.
  fighter.skill_id = skillId;
  fighter.SetSkill({.skill_id = skillId});
  fighter.ChangeState(CharacterState::SKILL, true);
}

// The run-up is a skill row of its own; after it the fighter is there.
Routine JJCManager::StartChargeSkill(int side, int skillId, Vec2 to) {
  // The row's id is the skill's with a 5 appended: 3120 gives 31205.
  const int runUp = skillId * 10 + 5;
  Ref<Actor> fighter = Fighter(side);
  fighter->Info->dPos = to;
  fighter->ChangeState(CharacterState::IDLE, false);
  fighter->m_is_playingskill = SkillPlay::Charging;
  fighter->PlaySkillAnim(runUp, true);
  fighter->PlaySkill(runUp);
  // Ends 0.05 s before the casting time is over.
  co_await Seconds(SkillRow(runUp).GetFloat("CastingTime") - 0.05f);
  // Turned before it is moved: afterwards start and goal would be the same point and give no
  // direction.
  fighter->SetForward(fighter->Pos(), to);
  // Puts the fighter on the goal in both places that hold its position, wherever the run-up has
  // brought it.
  fighter->Info->cPos = fighter->m_position = to;
  BeginSkill(side, skillId);
}

// --- summoned units

void JJCManager::SummonUnit(int side, const ScriptLine& line) {
  Actor& fighter = *Fighter(side);
  // The first unit of this skill switches to the follow-up skill and plays it. For the next units
  // skill_id is already BPKLFID, so it isn't played again, but they still appear at the target.
  if (fighter.skill_id == BPKLID) {
    fighter.skill_id = BPKLFID;
    fighter.SetSkill_Id(BPKLFID);
    fighter.PlaySkill(-1);
  }
  // The line's own place is the default; two skills override it below. The test for BPKLFID also
  // holds for the unit that has just caused the switch.
  Vec2 at{line.Float(1), line.Float(2)};
  if (fighter.skill_id == BPKLFID) at = GetTargetActor(side)->Pos();
  if (fighter.skill_id == YSKLID) at = YSKLSkillInputPos;
  Start(DoBendDerive(side, line.Int(0), UnitActorId(line.Int(3)), at));
}

Routine JJCManager::DoBendDerive(int side, int type, int id, Vec2 at) {
  co_await NextFrame();
  // An id from m_staffIds was summoned by this replay and may be used again.
  if (CharacterManager::GetActorInfo(id) && !m_staffIds.Contains(id)) co_return;  // an actor of the zone has that id
  PKS_ZC_DERIVE_INFO summoned;
  summoned.type_id = type;
  summoned.instance_id = id;
  summoned.hp = summoned.hp_max = INT_MAX;  // only a line of the script ends it
  summoned.life = static_cast<decltype(summoned.life)>(INT_MAX);
  summoned.pos = PKS_ZC_VEC2{.x = at.x, .y = at.y};
  CharacterManager::BindDerive(summoned);
  if (!CharacterManager::GetActorInfo(id)) co_return;  // no table has it
  m_staffIds.push_back(id);
  Start(DoDerive(side, id));
}

Routine JJCManager::DoDerive(int side, int id) {
  // The info exists before the actor does. Until the actor is there the unit is missing from
  // m_units, and lines that mean it pass without effect.
  co_await Until([id] { return bool(CharacterManager::GetActor(id)); });
  Ref<Actor> unit = CharacterManager::GetActor(id);
  m_units[static_cast<std::size_t>(side)].push_back(unit);
  const std::string& name = unit->Info->jobID;
  if (name != "MuTongPao" && name != "HuoYanKL" && name != "HuoYanMX") co_return;  // these open fire at once
  unit->SetTargetInfo(GetTargetActor(side)->Info);
  unit->ChangeState(CharacterState::ATTACK, true);
}

void JJCManager::PlayOfUnit(int side, const ScriptLine& line) {
  auto& units = m_units[static_cast<std::size_t>(side)];
  // These lines know a unit by name and not by id. Of several with the same name the one summoned
  // first acts, until it dies or vanishes.
  const auto found = std::ranges::find_if(units, [&](auto& unit) { return unit && unit->Info->jobID == line.text; });
  if (found == units.end()) return;
  Actor& unit = **found;
  if (line.code == ScriptLine::UnitMoves) {
    SetOff(unit, {line.Float(1), line.Float(2)}, "common");
  } else if (line.code == ScriptLine::UnitDies) {
    unit.ChangeState(CharacterState::DEAD, true);
    // Done last because it invalidates `found`. Later lines with this name then reach the next
    // such unit.
    units.erase(found);
  } else {
    unit.SetTarget(GetTargetActor(side)->Info);
    unit.SetForward(*GetTargetActor(side));
    unit.ChangeState(CharacterState::ATTACK, side == 1);
  }
}
