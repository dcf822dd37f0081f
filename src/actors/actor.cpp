/*
 * Builds one actor from its record and keeps it going. SetActorInfo ties position, stats, model
 * and radius to an Actor_Info. After that two updates share the work: Frame counts down control,
 * skills and hit times, while Process runs life, state and what is seen. Both work on the fields
 * of the same actor. OnDeactivate takes away what OnActivated showed, and OnDestroyActor goes
 * through it before the object is destroyed.
 */
#include "actors/actor.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/world/collider.h"
#include "features/arena/jjc_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/quests/quest_manager.h"
#include "features/recharge/vip_manager.h"
#include "hud/panel_mini_map.h"
#include "player/actor_info.h"
#include "player/player.h"

COMPONENT(Actor)

Actor::Actor() : Info(Make<Actor_Info>()) {}
Actor::~Actor() = default;

bool Actor::IsMyActor() const {
  // A uid of 0 never counts as a match, so two unset uids don't make an actor the player's own.
  // Without a matching uid, both the id and the figure itself have to be the current ones.
  if (Info->isPc && Info->uid != 0 && Info->uid == PLAYER::current_character_uid) return true;
  return Info->id == PLAYER::current_character_Id && PLAYER::CurrentActor() == this;
}
bool Actor::IsGate() const { return npcData.Get("scLeave").find("Leave") != std::string_view::npos; }
bool Actor::isTriggerDungeon() const { return npcData.Get("scName").find("MapID") != std::string_view::npos; }

// The first kind that fits and has its row decides. Pets, summoned units and goods get 0, and so
// does an actor whose row is not set.
float Actor::radius() const {
  if (Info->isPc && jobData) return jobData.GetFloat("Radius");
  if (Info->IsTrigger && npcData) return npcData.GetFloat("Radius");
  if (Info->IsMonster() && monsterData) return monsterData.GetFloat("Radius");
  return 0;
}

int Actor::Level() const { return Info->level; }
int Actor::JobLevel() const { return jobData.GetInt("Level"); }
int Actor::Task() const { return QuestManager::curMainQuest ? QuestManager::curMainQuest->ID : 0; }
int Actor::VipLevel() const { return IsMyActor() ? VIPManager::VIPLevel : Info->stat["VIP"]; }

// Info is replaced first, because BindStat and radius() read the new record.
void Actor::SetActorInfo(Shared<Actor_Info> info) {
  Info = info;
  BindPosition(true);
  BindStat();
  BuildActor();
  Info->radius = radius();
}
void Actor::BindStat() {
  // Without an entry the old value stays; if that is 0, GetAttackTime takes the speed from the
  // row.
  if (Info->nature.ContainKey(NatureType::attackSpeed)) m_attack_speed = Info->nature[NatureType::attackSpeed];
}

void Actor::OnActivated() {
  if (Info->isDerive && Info->jobID != "DaoCaoRen") return;
  if (!Info->IsMonster()) SetVisibleTitle(true);
  CheckShowMinimap();
  // With no current clip, PlayAnim can't refuse the next one as already playing.
  m_current_animID.clear();
  ChangeState(CharacterState::IDLE, false);
}
void Actor::OnDeactivate() {
  DestroyEffects();
  DestroyEmoticon();
  DestroyComment();
  object->SetActive(false);
  if (auto collider = object->Get<Collider>()) collider->SetEnabled(false);
  SetVisibleTitle(false);
  Panel_MiniMap::DeleteIcon(Info->id);
}
void Actor::OnDestroyActor() {
  OnDeactivate();
  Destroy(object);
}

// Materials of a new model have to be set up first.
void Actor::Enabled() {
  After(0.2, Bind(this, [this] { SetRenderVisible(true); }));
}

void Actor::Frame() {
  float deltaTime = Time::Frame();
  UpdateControlStatus(deltaTime);
  ProcessSkillTime(deltaTime);
  if (IsMyActor() && !JJCManager::IsReplay()) UpdatePlayersFight(deltaTime);  // a script leads replays
  CheckHitFinish(deltaTime);
  UpdateSkillLock();
}

void Actor::Process(float deltaTime) {
  BindPosition(false);
  UpdateLife(deltaTime);
  ProcessCheckTarget();
  ProcessCheckBuffEffects();
  ProcessCheckEffects(deltaTime);
  ProcessCheckEmoticon(deltaTime);
  ProcessCheckComment(deltaTime);
  CheckDungeonFinish();
  // These go on unseen: dead monsters vanish, players revive, and walking actors arrive.
  bool changesUnseen = IsMove() || (IsDead() && (!Info->isPc || CurState() != CharacterState::DEAD));
  if (IsVisible || Info->IsObserver || changesUnseen) UpdateFSM(deltaTime);
  // Out of sight the turning, effects, ProcessHit and health display below are all skipped.
  if (!IsVisible) return SettleHits();
  TurnToLookAngle(Time::Frame());
  if (!IsDead()) {
    CheckEffectParent(forward.y);
    SetEffectParent();
    m_lefttime_revive = 0;
  }
  ProcessHit(deltaTime);
  ShowHealth();
  using War = FamilyBattleManager::State;
  if (Info->id == PLAYER::current_character_Id && FamilyBattleManager::isInFamilyWar() &&
      (FamilyBattleManager::myState == War::SemiProcess || FamilyBattleManager::myState == War::FinalProcess))
    FamilyBattleManager::CheckScoreRange();
}
