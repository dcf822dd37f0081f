// Attacks, skills and what they do.
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/journeys.h"
#include "actors/message_handlers.h"
#include "base/random.h"
#include "battle/local_server/server_entry.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/core/frame.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/victory.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_info.h"
#include "hud/panel_attack.h"
#include "net/handlers.h"
#include "net/messages/combat.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/ui.h"

namespace NET::GAME_RES {

using namespace CharacterManager;
using Skill = PKS_ZC_CHARACTER_SKILL::RESULT_TYPE;
using Result = PKS_ZC_DAMAGE::RESULT_TYPE;

// Looks among the player's skills first and then among the original ones. The row belongs to the
// skill that was found, or else to the id as sent, so the row may be filled even when the result
// is null.
Shared<SkillInfo> GetSkillInfoAndData(const PKS_ZC_CHARACTER_SKILL& m, Row& row) {
  auto skill = PLAYER::GetSkillInfoByID(m.skill_id);
  if (!skill) skill = SkillInfo::GetOriginSkill(m.skill_id);
  row = SkillRow(skill ? skill->skillID : m.skill_id);
  return skill;
}

static void FaceAngle(Actor& actor, const PKS_ZC_CHARACTER_SKILL& m) {
  // The two angles are the parts of a direction, not degrees. From (10, 5) with (0, 1) the actor
  // looks towards (10, 7).
  actor.SetForward(actor.Pos(), actor.Pos() + Vec2{m.angleX, m.angleY} * 2);
}

// --- what a dungeon counts: hits, critical hits, dodges

static void ProcessDungeonCondition(Ptr<Actor> attacker, const base::List<PKS_ZC_DAMAGE>& damages) {
  if (!PLAYER::IsInDungeonMode()) return;
  // Healing doesn't count as damage here, and a target without an actor is passed over.
  if (attacker) {
    // Counted now, not when the blow is seen: the server's totals may come in between, and include it.
    for (auto& damage : damages)
      if (auto target = GetActor(damage.target_id); target && damage.type != Result::ADDHP)
        target->UpdateFamilyDungeon(attacker->Info->id, damage.damage);
  }
  if (attacker && attacker->IsMyActor()) {
    for (auto& damage : damages) {
      // A critical hit adds to the plain one: an entry with both flags set to 1 counts as two
      // hits.
      int hits = damage.is_hit + damage.is_critical;
      PLAYER::HitCnt += hits;
      PLAYER::TotalHitCnt += hits;
      PLAYER::CritCnt += damage.is_critical;
    }
    if (PLAYER::TotalHitCnt > 0) PLAYER::HitRate = static_cast<float>(PLAYER::HitCnt / PLAYER::TotalHitCnt);
    return;
  }
  // Just the first entry against the player is looked at, so a message adds at most one to these
  // counts.
  auto taken = std::ranges::find(damages, PLAYER::current_character_Id, &PKS_ZC_DAMAGE::target_id);
  if (taken == damages.end()) return;
  if (taken->is_critical) ++PLAYER::BeenCritCnt;
  else if (taken->type == Result::DODGE) ++PLAYER::DodgeCnt;
}

// Blows of an attacker that isn't made yet aren't shown, but their results count. A death is sent only once: a player
// who missed its own would stand there for good, dead to the server and never asked to get up.
static void CountUnseen(const base::List<PKS_ZC_DAMAGE>& damages) {
  for (auto& entry : damages) {
    auto target = GetActor(entry.target_id);
    if (!target) continue;
    // A death goes through OnHit without delay, attacker or effect. Other entries merely set the
    // health that the server worked out.
    if (entry.type == Result::DEAD) target->OnHit(0, nullptr, ActorHits::DamageOf(entry), 0, true, "", false);
    else OnCharacterHP({.instance_id = entry.target_id, .hp = entry.hp_result});
  }
}

// On an unsteady connection a walk and the blow at its end come together: the attacker has arrived. But one may also
// strike while running past its foe, or right to where that stands.
static void ArriveToStrike(Actor& attacker, const base::List<PKS_ZC_DAMAGE>& damages, float reach) {
  constexpr float Body = 1;
  // The attacker may be in its own list, for instance when a blow heals it, so the first other
  // actor that exists is taken.
  const auto foe = std::ranges::find_if(damages, [&](const PKS_ZC_DAMAGE& entry) {
    return entry.target_id != attacker.Info->id && IsExistActor(entry.target_id);
  });
  // The player's own place is up to the game, and a battle of the client's own has no connection
  // to wait for. This check must also stay before the next lines, which read the foe's actor.
  if (attacker.IsMyActor() || ServerEntry::inst().IsStart || foe == damages.end()) return;
  // True where the foe is within reach but not underfoot. With a reach of 3, a distance of 2 will
  // do, but 0.5 and 4 won't.
  const auto strikesFrom = [&, there = GetActor(foe->target_id)->Pos()](Vec2 place) {
    const double distance = Vec2::GetRange(place, there);
    return distance > Body && distance < reach + Body;
  };
  // It stays where it is only if it can strike from here and not from the end of its walk. With a
  // reach of 3: at 3 from the foe and bound for 6, it stays; at 6 and bound for 2, it is put at
  // the end.
  if (strikesFrom(attacker.Pos()) && !strikesFrom(attacker.Info->dPos)) return;
  attacker.Info->cPos = attacker.Info->dPos;
  attacker.BindPosition(true);
}

// --- ordinary attacks

static void Strike(Actor& attacker, const PKS_ZC_CHARACTER_ATTACK& m) {
  bool pc = attacker.Info->isPc;
  // The speed comes in thousandths of a second, and the blow is timed within nine tenths of it. A
  // speed of 1000 gives 0.9, and a hitDelay of 0.5 then lands the blow after 0.45 seconds.
  float time = static_cast<float>(m.attack_speed) * 0.001f * 0.9f;
  // Players and bosses may draw their second attack at random, but not when hitDelay2 is 0. For
  // other monsters the draw is skipped and isATK_2 stays untouched.
  bool second = (pc || attacker.Info->isBoss) && attacker.hitDelay2 != 0 && RAND::Range(0, 9) < 5;
  if (pc || attacker.Info->isBoss) attacker.isATK_2 = second;
  if (attacker.IsMyActor()) {
    Row action = DataListManager::inst.GetData("Action", attacker.jobData.Get("type"));
    attacker.IsPlayingAttackAnim = true;
    // TimeUntilHit reads this clock to see how much of the player's attack has already passed.
    attacker.DeltaAnimTime = 0;
    attacker.BreakAnimTime = action.GetFloat(second ? "attackBreakTime2" : "attackBreakTime");
  }
  constexpr float Arm = 3, Tenths = 0.1f;
  // BasicRANGE is in tenths: 50 gives a reach of 5, while 20 gives 2 and is raised to 3. The
  // attacker may be moved here, so its direction is worked out afterwards.
  ArriveToStrike(attacker, m.damage_list, std::max(Arm, attacker.monsterData.GetFloat("BasicRANGE") * Tenths));
  // The caller has made sure that the list isn't empty.
  int targetId = m.damage_list[0].target_id;
  attacker.SetChaseTarget(targetId);
  if (auto target = GetActor(targetId)) attacker.SetForward(attacker.Pos(), target->Pos());
  attacker.OnCheckDamageTargets(time * (second ? attacker.hitDelay2 : attacker.hitDelay), m.damage_list, "", false);
  attacker.SetAttackSpeed(m.attack_speed);
  // A leaving actor doesn't take up the attack, but its damage has been handed on above.
  if (!IsLeaving(attacker)) attacker.ChangeState(CharacterState::ATTACK, true);
}
void OnCharacterAttack(const PKS_ZC_CHARACTER_ATTACK& m) {
  auto attacker = GetActor(m.attacker_id);
  if (!attacker) return CountUnseen(m.damage_list);
  // A blow without targets plays nothing, as Strike needs a first entry.
  if (!m.damage_list.empty()) Strike(*attacker, m);
  ProcessDungeonCondition(attacker, m.damage_list);
}

// --- skills

static float HitDelay(const Row& skill) {
  // A charge strikes after its run-up: with a HoldTime of 0.4 and a PreAnimTime of 0.3, the delay
  // is 0.7 seconds.
  float delay = skill.GetFloat("HoldTime");
  if (skill.Get("MoveType") == "charge")
    delay += DataListManager::inst.GetData("SkillSpecial", skill.ID()).GetFloat("PreAnimTime");
  return delay;
}
// The player's own blow began when the button was pressed, and not with this answer.
static float TimeUntilHit(const Actor& caster, const Row& skill) {
  const bool hasBegun = caster.IsMyActor() && PLAYER::IsAttackID(skill.ID());
  // With a delay of 0.4 and 0.1 seconds gone, 0.3 are left. If 0.6 have gone, the answer is late
  // and the hit comes at once.
  return std::max(0.0f, HitDelay(skill) - (hasBegun ? caster.DeltaAnimTime : 0));
}
static void CharacterProcessDamage(const PKS_ZC_CHARACTER_SKILL& m) {
  // The caster may be missing when a SUCCESS message leads straight here. Then nothing is shown,
  // but what the player has taken still counts for the dungeon.
  auto caster = GetActor(m.attacker_id);
  Row row = SkillRow(m.skill_id);
  if (caster)
    caster->ProcessDamageList(m.damage_list, row.GetString("Effect_Target"), row ? TimeUntilHit(*caster, row) : 0);
  // Effects at the target need one: a pet may cast from where it stands.
  if (caster && !caster->IsMyActor() && !caster->TargetActor() && !m.damage_list.empty())
    caster->SetChaseTarget(m.damage_list[0].target_id);
  ProcessDungeonCondition(caster, m.damage_list);
}
// The blows of an attacker who isn't there.
static void DamageNoAttacker(const PKS_ZC_CHARACTER_SKILL& m) {
  // Without a row the hit comes at once. Entries without damage are left out.
  Row row = SkillRow(m.skill_id);
  for (auto& entry : m.damage_list)
    if (auto target = GetActor(entry.target_id); target && entry.damage != 0)
      target->OnHit(row ? HitDelay(row) : 0, nullptr, ActorHits::DamageOf(entry), entry.hp_result,
                    entry.type == Result::DEAD, row.GetString("Effect_Target"), false);
}

// For the server, the caster arrives in one leap after its run-up.
static Routine Dash(Ref<Actor> caster, Vec2 to, float seconds) {
  constexpr float Shortest = 0.1f;  // the answer may come after the run-up
  const auto strikes = [&] {
    return caster->Is(CharacterState::CHARGE) || caster->Is(CharacterState::ATTACK) || caster->Is(CharacterState::IDLE);
  };
  // Each step covers the frame's share of the time that is left, which gives an even speed. With
  // 0.3 seconds and frames of 0.1, the shares are a third, a half and all of the remaining way.
  for (float left = std::max(seconds, Shortest); left > 0; left -= Time::Frame()) {
    co_await NextFrame();
    // The caster may have gone during the wait. In another state, such as death, its place is no
    // longer this routine's to set.
    if (!caster || !strikes()) co_return;
    const float part = std::min(1.0f, Time::Frame() / left);
    caster->m_position = caster->m_position * (1 - part) + to * part;
  }
}

static void AttackSkill(const PKS_ZC_CHARACTER_SKILL& m) {
  auto caster = GetActor(m.attacker_id);
  if (!caster) return CountUnseen(m.damage_list);
  if (m.type == Skill::NEEDCHARGE) {
    caster->Info->dPos = {m.PosX, m.PosY};
    const Row row = SkillRow(m.skill_id);
    // Taking HoldTime off again leaves the run-up alone. With a PreAnimTime of 0.5, a HoldTime of
    // 0.3 and 0.2 seconds gone, 0.6 remain until the hit and 0.3 for the dash.
    caster->Start(Dash(caster, caster->Info->dPos, TimeUntilHit(*caster, row) - row.GetFloat("HoldTime")));
  } else {
    // Without a charge, the sent point is where the skill was aimed, and the caster doesn't go
    // there.
    caster->SkillInputPosX = m.PosX;
    caster->SkillInputPosY = m.PosY;
  }
  if (!caster->IsMyActor()) {  // the player's own attack began when the button was pressed
    FaceAngle(*caster, m);
    caster->Info->AttackInfo.SetCurID(m.skill_id);
    if (!m.damage_list.empty()) caster->SetChaseTarget(m.damage_list[0].target_id);
    bool charges = SkillRow(m.skill_id).Get("MoveType") == "charge";
    caster->ChangeState(charges ? CharacterState::CHARGE : CharacterState::ATTACK, true);
  }
  CharacterProcessDamage(m);
}

void ChangeToPlaySkill(Actor& actor, const Row& row, const PKS_ZC_CHARACTER_SKILL& m) {
  actor.SetSkill(m);
  auto clip = row.Get("AnimationName");
  constexpr int BuffSkill = 3;
  // Without a clip of its own, or with the common "buff" clip of a buff skill, the skill plays
  // while the actor keeps its present state.
  const bool hasClip = clip != "None" && !(row.GetInt("SkillType") == BuffSkill && clip == "buff");
  if (hasClip && !IsLeaving(actor))  // the answer to its last skill doesn't stop a leaving player
    actor.ChangeState(CharacterState::SKILL, true);
  else actor.PlaySkill(-1);
}

static void RunUp(Actor& caster, const PKS_ZC_CHARACTER_SKILL& m) {
  if (IsLeaving(caster)) return;
  // The run-up has a row of its own under the skill's id with a 5 appended: 1203 becomes 12035.
  int running = m.skill_id * 10 + 5;
  if (caster.IsMyActor()) PLAYER::PlayingChargeAnim = true;
  caster.Info->dPos = {m.PosX, m.PosY};
  caster.m_is_playingskill = SkillPlay::Charging;
  caster.skill_id = running;
  // The state changes before the clip starts, so that the run-up is the last animation asked for.
  caster.ChangeState(CharacterState::IDLE, false);
  caster.PlaySkillAnim(running, true);
  caster.PlaySkill(running);
  PLAYER::StartChargeSkill(SkillRow(running).GetFloat("CastingTime") - 0.05f, &caster, m);
}
static void ShowCooldown(const Actor& caster, const Row& row, const PKS_ZC_CHARACTER_SKILL& m) {
  auto panel = UI::GetPanelExist<Panel_Attack>();
  // A skill of several phases doesn't start its cooldown display here.
  if (panel && row.GetInt("MaxPhase") == 1 && caster.IsMyActor()) panel->SetEquipSlotSkillIsCooltime(m.skill_id);
}

void NormalCharacterSkillNew(const PKS_ZC_CHARACTER_SKILL& m) {
  auto caster = GetActor(m.attacker_id);
  if (!caster) return DamageNoAttacker(m);
  if (!caster->IsMyActor()) FaceAngle(*caster, m);
  if (m.type == Skill::NEEDCHARGE) {
    RunUp(*caster, m);
  } else {
    caster->SkillInputPosX = m.PosX;
    caster->SkillInputPosY = m.PosY;
    caster->skill_id = m.skill_id;
    // A skill without a row plays nothing, but its damage is still dealt with below.
    if (Row row = SkillRow(m.skill_id)) {
      ShowCooldown(*caster, row, m);
      constexpr int BuffSkill = 3;
      // A buff may be meant for someone other than the present target, so the first one it reaches
      // becomes the target before the skill plays.
      if (row.GetInt("SkillType") == BuffSkill && !m.damage_list.empty())
        caster->SetTargetInfo(GetActorInfo(m.damage_list[0].target_id));
      ChangeToPlaySkill(*caster, row, m);
    }
  }
  CharacterProcessDamage(m);
}

void OnCharacterSkill(const PKS_ZC_CHARACTER_SKILL& m) {
  // This has to come before the skill is played, because direction and blow start from the
  // corrected place. CastRange is used as it is, not in tenths. A charge is left out, since it
  // brings its own destination.
  if (auto caster = GetActor(m.attacker_id); caster && m.type == Skill::COOLDOWN_SKILL)
    ArriveToStrike(*caster, m.damage_list, SkillRow(m.skill_id).GetFloat("CastRange"));
  // Both of these types play the skill and then handle its damage. SUCCESS brings just the damage,
  // and other types do nothing here.
  if (m.type == Skill::COOLDOWN_SKILL || m.type == Skill::NEEDCHARGE) {
    if (PLAYER::IsAttackID(m.skill_id)) AttackSkill(m);
    else NormalCharacterSkillNew(m);
  } else if (m.type == Skill::SUCCESS) CharacterProcessDamage(m);
}
void OnSkillProcess(const PKS_ZC_SKILL_SKILLPROCESS& m) {
  auto actor = GetActor(m.instance_id);
  if (!actor) return;
  if (!actor->IsMyActor()) actor->isSkillStart = true;
  // The direction runs from the place in the message to the point aimed at, wherever the actor
  // stands at the moment.
  actor->SetForward({m.posX, m.posZ}, {m.input_posX, m.input_posZ});
}

// --- buffs that hurt

void OnCharacterBuffDamage(const PKS_ZC_CHARACTER_BUFFDAMAGE& m) {
  auto caster = GetActor(m.attacker_id);
  Row buff = DataListManager::inst.GetData("Buff", m.buff_id);
  Row skill = SkillRow(m.skill_id);
  // Deaths and health must arrive even if the caster or one of the rows is missing.
  if (!caster || !buff || !skill) return CountUnseen(m.damage_list);
  std::string effect = buff.GetString("Eff_OnHit");
  // The buff's own effect goes before that of the skill which caused it.
  if (effect.empty()) effect = skill.GetString("Effect_Target");
  // There is no clip to wait for, so the delay is 0.
  caster->OnCheckDamageTargets(0, m.damage_list, effect, true);
  ProcessDungeonCondition(caster, m.damage_list);
}

void OnBossWorning(const PKS_ZC_BOSSWORNING& m) {
  Row boss = DataListManager::inst.GetData("Monster", m.bossId);
  if (!boss) return;
  UI::AddEffect(UI::GetRoot(), "Eff_UI_Boss_ChuXian_Red");
  auto player = PLAYER::CurrentActor();
  if (player) player->PlayEmoticon(boss.GetInt("pcEmoticonID"));
  SOUND::StopBGM(true);
  SOUND::PlaySound("Sound/system/boss_waring1");
  // The boss's music runs as a routine of the player's actor, so it isn't started without one.
  if (player) player->Start(SOUND::PlayBGMDelay("Mine_Boss", 0.9f, 1));
}

}  // namespace NET::GAME_RES
