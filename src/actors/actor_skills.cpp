/*
 * Shows a skill while it plays and notices when it is over. PlaySkill reads the times from the
 * skill's row, then starts the camera shakes and the effects, whose delays run in routines.
 * ProcessSkillTime adds up the frames and ends the skill through StopSkillAnimEffect, which also
 * reports a finished collection. PlaySkill sets neither skill_id nor m_is_playingskill, yet
 * ProcessSkillTime relies on both, so they have to be set besides.
 */
#include "actors/actor_skills.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "engine/core/frame.h"
#include "features/arena/jjc_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "features/skills/skill_slots.h"
#include "net/messages/actors.h"
#include "net/messages/combat.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/joystick.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/map_manager.h"
#include "scene/shake_camera.h"
#include "scene/vek_game_camera.h"

static Row EffectRow(int number) { return DataListManager::inst.GetData("Effect", std::string_view(ToText(number))); }

void ActorSkills::SetSkill(const PKS_ZC_CHARACTER_SKILL& msg) {
  // A new copy each time: whoever still holds the former pointer keeps the former message
  // unchanged.
  m_skill = std::make_shared<PKS_ZC_CHARACTER_SKILL>(msg);
}
int ActorSkills::Skill_Id() const { return m_skill ? m_skill->skill_id : 0; }
void ActorSkills::SetSkill_Id(int id) {
  skill_id = id;
  if (!m_skill) return;
  // The stored message is const, so the id is changed in a copy that then replaces it. Without a
  // message only skill_id changes.
  PKS_ZC_CHARACTER_SKILL changed = *m_skill;
  changed.skill_id = id;
  SetSkill(changed);
}
void ActorSkills::GetCastingTime(int skillid) { casting_time = SkillRow(skillid).GetFloat("CastingTime"); }
int ActorSkills::GetSkillEnergyPoint(int skillid) { return SkillRow(skillid).GetInt("EnergyPoint"); }

// --- beginning

void ActorSkills::PlaySkill(int skillID) {
  Actor& actor = me();
  if (skillID == -1) {
    if (!m_skill) return;
    skillID = m_skill->skill_id;
  }
  Row row = SkillRow(skillID);
  // An unknown skill leaves the times of the former one as they are.
  if (!row) return;
  casting_time = row.GetFloat("CastingTime");
  lasting_time = row.GetFloat("LastingTime");
  power_time = row.GetFloat("PowerTime");
  CheckCameraShake(row);
  startSkillTime = Time::Now();

  // Each effect: its path, where its row in "Effect" is, and in which way it plays there.
  constexpr struct {
    const char* path;
    int number;
    const char* way;
  } Effects[] = {{"Effect_Caster", 1, "Effect_Type1"},
                 {"Effect_Caster2", 3, "Effect_Type3"},
                 {"Effect_Missile", 2, "Effect_Type2"}};
  // Skill 120 has its caster effects in rows 1201 and 1203 and its missile in row 1202. "None"
  // skips one effect only.
  for (auto& effect : Effects) {
    std::string path = row.GetString(effect.path);
    if (path == "None") continue;
    // A placed effect plays from its path at once, without a row in "Effect" and so without a
    // delay. It stands one unit above the actor's ground unless the skill starts at the target or
    // a chosen point.
    if (row.GetInt("Effect_Type") == EFF::Way::Placed) {
      auto start = row.Get("Start");
      Vector3 place = actor.View_Pos() + Vector3{0, 1, 0};
      if (start == "Target" || start == "Position")  // the player's own touch, else the aim in the message
        place =
            actor.IsMyActor() ? PLAYER::input_point : MapManager::GetViewPosition({SkillInputPosX, 0, SkillInputPosY});
      EFF::PlayEffect(path, place, actor.object->Rotation(), casting_time);
      continue;
    }
    int number = skillID * 10 + effect.number;
    Row effectRow = EffectRow(number);
    // Without a row the effects after this one don't start either; the shakes already have.
    if (!effectRow) return;
    actor.Start(DoSkillEffect(effectRow.GetFloat("Delay"), &actor, ToText(number), row, row.GetInt(effect.way)));
  }
}

// The parameters are taken by value because the routine goes on after its caller has returned;
// references could dangle during the delay.
Routine ActorSkills::DoSkillEffect(float delayTime, Ref<Actor> actor, std::string fxName, Row skillInfo,
                                   int skilltype) {
  if (delayTime > 0) co_await Seconds(delayTime);
  // The actor may have gone during the delay.
  if (!actor) co_return;
  switch (skilltype) {
    case EFF::Way::OnActor: mSkillEffect = EFF::Effect2(actor, fxName); break;
    case EFF::Way::AtAim: EFF::Effect3(actor, fxName); break;
    case EFF::Way::Chained: EFF::Effect4(actor, fxName); break;
    case EFF::Way::Turning: EFF::Effect5(actor, fxName); break;
    case EFF::Way::OnSummon: {
      int summoned = 0;
      // Looks for the unit that this actor has summoned; if several wait, the last in the list is
      // taken. It is removed after the loop, not within it, and even when it has no actor yet, so
      // the next effect doesn't pick it again.
      for (auto& derive : CharacterManager::tempderive)
        if (derive.owner_instance_id == actor->Info->id) summoned = derive.instance_id;
      if (summoned == 0) break;
      if (auto unit = CharacterManager::GetActor(summoned)) EFF::Effect4(unit, fxName);
      CharacterManager::RemoveFromTempDerive(summoned);
      break;
    }
    case EFF::Way::Repeated:
      me().Start(DoEffect4(actor, fxName, skillInfo.GetInt("Split_Count"), skillInfo.GetFloat("Split_Tick")));
      break;
  }
}
Routine ActorSkills::DoEffect4(Ref<Actor> actor, std::string fxName, int splitCount, float splitTick) {
  EFF::Effect4(actor, fxName);
  // The first effect has played already, so a count of 3 with a tick of 0.2 gives two more, a
  // little over 0.2 seconds apart. A count of 1 or less adds none. Time is measured from the last
  // effect, so a slow frame delays the rest instead of bunching them.
  for (double last = Time::Now(); splitCount >= 2;) {
    co_await EndOfFrame();
    if (Time::Now() - last <= splitTick) continue;
    if (!actor) co_return;
    EFF::Effect4(actor, fxName);
    last = Time::Now();
    --splitCount;
  }
}

void ActorSkills::StartInterruptEffect(float lifeTime, Callback<void()> fun) {
  me().Start(DoInterruptEffect(lifeTime, std::move(fun)));
}
Routine ActorSkills::DoInterruptEffect(float lifeTime, Callback<void()> fun) {
  // The call comes before the wait, so a lifeTime of 0 still gives one call.
  for (double began = Time::Now(); Time::Now() - began <= lifeTime;) {
    fun();
    co_await EndOfFrame();
  }
}

// --- its end

void ActorSkills::ProcessSkillTime(float deltaTime) {
  Actor& actor = me();
  // Copied before the skill can end below, so PLAYER::isPlayingSkill turns false one call later
  // than the skill itself.
  if (actor.IsMyActor()) PLAYER::isPlayingSkill = IsPlayingSkill();
  if (!IsPlayingSkill()) {
    // Clearing it here lets the next skill count from 0. A skill begun while another still plays,
    // with no call in between, goes on from the old count.
    deltaSkillTime = 0;
    return;
  }
  deltaSkillTime += deltaTime;
  // Such a skill of a non-monster isn't ended here, however long it plays.
  if (!actor.Info->IsMonster() && PLAYER::IsEmptySkillID(skill_id)) return;
  bool over = deltaSkillTime >= casting_time;
  Row row = SkillRow(skill_id);
  // Before its time a skill ends only if the actor has gone into a state other than IDLE and SKILL
  // and one of its effects has IsInterrupt 1. The rows must follow without a gap: for skill 120
  // the search begins at 1201 and stops at the first one missing, at the latest after 1210.
  if (!over && row && row.Get("Effect_Caster") != "None" && row.GetInt("Effect_Type") != EFF::Way::Placed) {
    bool left = actor.State() != CharacterState::IDLE && actor.State() != CharacterState::SKILL;
    for (int i = 1; left && !over && i <= 10; ++i) {
      Row effect = EffectRow(skill_id * 10 + i);
      if (!effect) break;
      over = effect.GetInt("IsInterrupt") == 1;
    }
  }
  if (over) StopSkillAnimEffect();
}

void ActorSkills::StopSkillAnimEffect() {
  // The collection is reported while skill_id is still that of the skill that ends, as
  // CheckSendCollectDone compares it.
  if (me().IsMyActor()) {
    PLAYER::PlayingChargeAnim = false;
    CheckSendCollectDone();
  }
  isSkillStand = false;
  m_is_playingskill = SkillPlay::None;
}
void ActorSkills::InterruptSkill() { me().ChangeState(CharacterState::IDLE, false); }

void ActorSkills::CheckSendCollectDone() {
  // Only the end of the collecting skill itself counts; after any other, IsCollecting stays set.
  // It is cleared once the report is sent, so one collection isn't reported twice.
  if (!me().IsMyActor() || !IsCollecting || CollectSkillID != skill_id || QuestManager::IsTreasuring) return;
  if (FamilyBattleManager::isInFamilyWar()) FamilyBattleManager::CollectItem(CollectTargetID);
  else NET::GAME_REQ::Request_CollectDone(CollectTargetID);
  IsCollecting = false;
}

// --- the camera

void ActorSkills::CheckCameraShake(const Row& skillData) {
  // Other players and common monsters don't shake the player's camera.
  if (!me().IsMyActor() && !me().Info->isBoss) return;
  for (int phase : {1, 2, 3}) EnableCameraShake(skillData, phase);
}
void ActorSkills::CheckCameraShake_BossStart(const Row& skillData) {
  // Together with phase 3 in CheckCameraShake_BossAtk these are the phases that CheckCameraShake
  // starts at once. Neither of the two asks whose skill it is.
  for (int phase : {1, 2}) EnableCameraShake(skillData, phase);
}
void ActorSkills::CheckCameraShake_BossAtk(const Row& skillData) { EnableCameraShake(skillData, 3); }

void ActorSkills::EnableCameraShake(const Row& skillData, int index) {
  Row shake = skillData ? DataListManager::inst.GetData("SkillShake", skillData.GetInt("ShakeNum")) : Row();
  if (!shake || JJCManager::isPlaying) return;
  std::string phase = ToText(index);
  int mode = shake.GetInt("mode" + phase);
  // -1 turns off this phase alone; the others have modes of their own.
  if (mode == -1) return;
  using Mode = ShakeCamera::Mode;
  // The mode in the data is an index into this table, so the order matters. Mode 1 in phase 2
  // shakes as HOR, by the value of "horOffset2". A number outside the table becomes DIS with an
  // offset of 0.
  constexpr struct {
    Mode mode;
    const char* offset;
  } Modes[] = {
      {Mode::DIS, "disOffset"}, {Mode::HOR, "horOffset"}, {Mode::VER, "verOffset"}, {Mode::ANGLE, "angleOffset"}};
  bool known = mode >= 0 && mode < std::ssize(Modes);
  me().Start(StartCameraShake(shake.GetFloat("delay" + phase), static_cast<int>(known ? Modes[mode].mode : Mode::DIS),
                              shake.GetFloat("delta" + phase), shake.GetInt("shakeCnt" + phase),
                              known ? shake.GetFloat(Modes[mode].offset + phase) : 0));
}
Routine ActorSkills::StartCameraShake(float delayTime, int mode, float delta, int shakeCnt, float offset) {
  co_await Seconds(delayTime);
  // All shakes share the camera's one component, so a phase whose delay ends while another still
  // shakes replaces its settings.
  auto shake = VekGameCamera::inst().object->Get<ShakeCamera>();
  if (!shake) co_return;
  shake->ShakeMode = static_cast<ShakeCamera::Mode>(mode);
  shake->ShakeRange = offset;
  shake->ShakeCnt = shakeCnt;
  shake->ShakeDelta = delta;
  shake->Enable = true;
  shake->SaveCameraInfo();
}

void ActorSkills::PowerfulTime(float beginTime, float currentTime, float powerTime, float fullScale) {
  // Grows evenly from 0 to fullScale: with beginTime 1, powerTime 2 and fullScale 3 it is 1.5 at
  // time 2. Before beginTime the scale is left alone, and a powerTime of 0 gives the full scale
  // without dividing by it.
  if (currentTime >= beginTime && currentTime <= beginTime + powerTime)
    scale = powerTime > 0 ? (currentTime - beginTime) / powerTime * fullScale : fullScale;
  else if (currentTime > beginTime) scale = fullScale;
}
Routine ActorSkills::CastingTime(float totalTime, bool casting, bool lasting) {
  if (totalTime <= 0 || (!casting && !lasting)) co_return;
  float step = 1 / totalTime;
  for (float count = casting ? 0 : totalTime; count >= 0 && count <= totalTime; count += casting ? step : -step)
    co_await NextFrame();
}
