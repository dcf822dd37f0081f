/*
 * Takes an actor through death and revival, and passes its health on to whatever the current
 * dungeon counts. OnDead marks the actor and then branches by whose it is: the player's own death
 * leads to the revive panel, the end of the run or the defeat screen, while the death of the
 * player's pet goes to the server and the HUD. Revive undoes the death in a fixed order and
 * finishes through OnRevive. The dungeon methods return early in modes that don't count. The
 * routines at the end wait first and look up the player's actor after the wait, since it may have
 * changed meanwhile.
 */
#include "actors/actor_life.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/health.h"
#include "app/refresh_timer.h"
#include "battle/local_server/server_entry.h"
#include "config/data_list_manager.h"
#include "engine/world/collider.h"
#include "features/arena/arena.h"
#include "features/arena/jjc_manager.h"
#include "features/camps/panel_flag_grab.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/victory.h"
#include "features/equipment/quick_equip.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/family_war/panel_family_battle_score_loading.h"
#include "features/pets/pet_list.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_dead.h"
#include "hud/panel_player_info_simple.h"
#include "hud/vek_gauage_bar.h"
#include "net/messages/actors.h"
#include "net/messages/quests.h"
#include "net/requests/combat.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/revive.h"
#include "scene/eff.h"
#include "scene/effect.h"
#include "scene/particle_scaler.h"
#include "ui/ui.h"

using Control = Actor_Info::ControlType;

// --- death

void ActorLife::OnDead() {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  // Set before the state change, so that code run by the change already sees the actor as dead.
  // Revive takes it back.
  AlreadyOnDead = true;
  actor.ChangeState(CharacterState::DEAD, true);
  EFF::InterruptEffectFromActor(&actor, EFF::Interrupt::Stun);
  if (info.isPc && info.id == PLAYER::current_character_Id) OnPlayerDead();
  else if (info.isPc && info.id == Arena::myId) Arena::deadInJJC = true;
  else if (info.isPet && info.owner_instance_id == PLAYER::current_character_Id) OnPlayersPetDead();
}

void ActorLife::OnPlayerDead() {
  if (JJCManager::IsReplay()) return;  // only the left fighter has fallen
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  // Collecting a flag or loading a score counts as playing a skill, so closing the panel also
  // resets m_is_playingskill; otherwise the actor would still count as busy after its revival.
  if (UI::IsPanelVisible<Panel_FlagGrab>()) {
    UI::HidePanel<Panel_FlagGrab>();
    actor.m_is_playingskill = SkillPlay::None;
    actor.IsCollectFlag = false;
  }
  if (FamilyBattleManager::isInFamilyWar() && UI::IsPanelVisible<Panel_FamilyBattleScoreLoading>()) {
    actor.m_is_playingskill = SkillPlay::None;
    FamilyBattleManager::isScoreLoading = false;
    UI::HidePanel<Panel_FamilyBattleScoreLoading>();
  }
  // Comes after the panels are closed: a death in a run that is already decided still cleans up,
  // but brings neither the revive panel nor a defeat.
  if (PLAYER::IsRunDecided()) return;
  // With a revival possible, buffs and the three control locks go now, so that none of them holds
  // the actor when it stands up. The return keeps the run from being ended below.
  if (PLAYER::CanRevive()) {
    info.BuffClear();
    for (Control type : {Control::NOTMOVE, Control::NOTATTACK, Control::NOTSKILL}) info.SetControlInfo(type, 0, false);
    UI::SetVisiblePanel<Panel_Dead>(true);
    return;
  }
  auto dungeon = PLAYER::CurDungeonInfo;
  int type = dungeon ? dungeon->DungeonType : 0;
  // A range check over the enum: it holds as long as the team types stay next to each other, from
  // TeamNormal_1 to TeamTreasure. Without a dungeon the type is 0.
  bool team = type >= DEF_DUNGEON::TeamNormal_1 && type <= DEF_DUNGEON::TeamTreasure;
  if (!PLAYER::IsInDungeonMode() || PLAYER::DungeonModeInfo == PLAYER::DungeonMode::Arena || team) return;
  // An OnHook run is ended on the server and here without a defeat screen, and auto hunt stops
  // with it. In WonderLand mode the same type gets the ordinary defeat.
  if (type == DEF_DUNGEON::OnHook && PLAYER::DungeonModeInfo != PLAYER::DungeonMode::WonderLand) {
    PLAYER::SendDungeonEnd();
    PLAYER::SetDungeonEnd();
    PLAYER::StopAutoHunt();
  } else {
    PLAYER::ShowDefeat();
  }
}

void ActorLife::OnPlayersPetDead() {
  if (local_server::ServerEntry::inst().IsStart) {  // the zone server only learns it from the game
    NET::GAME_REQ::Requeset_PetDead(me().Info->pet_uid);
    PLAYER::SetPetDeadTime(me().Info->pet_uid, RefreshTimer::GetSyncTime().ToString());
  }
  if (auto hud = UI::Hud(); hud && hud->IsVisible()) hud->SetPetDie(true);
}

void ActorLife::UpdateLife(double deltaTime) {
  // For derived units only. With a life of 5 and 4.98 elapsed, a step of 0.03 gives 5.01 and the
  // unit ends in this same call; after that the time no longer grows. A visible unit turns DEAD
  // once and stays until a later call finds it invisible and removes it.
  Actor_Info& info = *me().Info;
  if (!info.isDerive) return;
  if (info.elapsed_life < info.life) info.elapsed_life += deltaTime;
  if (info.elapsed_life < info.life) return;
  if (!me().IsVisible) CharacterManager::RemoveActor(info.id);
  else if (me().CurState() != CharacterState::DEAD) me().ChangeState(CharacterState::DEAD, true);
}

// --- back to life

void ActorLife::Revive(Vec2 pos) {
  Actor& actor = me();
  Actor_Info& info = *actor.Info;
  // The target goes first, so the new life doesn't resume the old fight.
  actor.SetTarget(nullptr);
  actor.ChangeState(CharacterState::IDLE, true);
  // Must precede BindPosition(true), which copies cPos into the actor's position. dPos gets the
  // same value because a move heads for dPos, and the old one belongs to the life before.
  info.cPos = info.dPos = pos;
  AlreadyOnDead = false;
  actor.m_hit_list.clear();  // they were for the life that has ended
  actor.BindPosition(true);
  CharacterManager::SetHealth(info, info.nature[NatureType::PRO_MAX_HP]);
  OnRevive();
}
void ActorLife::OnRevive() {
  // Also brings the collider and the gauge bar back to their living state; an actor may have
  // neither.
  if (auto collider = me().object->Get<Collider>()) collider->SetEnabled(true);
  me().ChangeState(CharacterState::IDLE, true);
  if (me().m_gaugeBar) me().m_gaugeBar->OnRevive();
}

void ActorLife::ChangeToIdle() {
  me().SetTarget(nullptr);
  NET::GAME_REQ::Request_ChangeState(PKS_CZ_CHANGE_STATE::CharacterState::IDLE);
  me().ChangeState(CharacterState::IDLE, true);
}

void ActorLife::CheckNextAfterWrap() {
  // GoOn expects a quest message from the server, so one is built here from the quest's present
  // state. The actor turns idle whether or not there is a quest to continue.
  auto quest = PLAYER::curQuestInfo;
  if (quest && me().IsMyActor()) {
    PKS_ZC_QUEST state{.quest_id = quest->ID, .complete_count = quest->CurCount, .is_complete = quest->IsComplete};
    QuestManager::GoOn(quest, state, true);
  }
  me().ChangeState(CharacterState::IDLE, true);
}

// --- what dungeons count

void ActorLife::CheckDungeonFinish() {
  if (PLAYER::IsInDungeonMode() && me().IsMyActor()) PLAYER::CheckVictoryCondition();
}

void ActorLife::UpdateDungeonCondition(int curHP, int maxHP) {
  if (!PLAYER::IsInDungeonMode()) return;
  int type = PLAYER::CurDungeonInfo ? PLAYER::CurDungeonInfo->DungeonType : 0;
  bool arena = type == DEF_DUNGEON::Arena || type == DEF_DUNGEON::ArenaForFun;
  // Leaves the whole method, so in an arena the limit area below isn't updated either.
  if (arena && PLAYER::DungeonModeInfo != PLAYER::DungeonMode::WonderLand) return;
  Actor& actor = me();
  using Type = PLAYER::VictoryConditionType;
  for (auto& condition : PLAYER::CurVictoryCondtion) {
    bool isMonster = actor.Info->IsMonster() && actor.monsterData.Name() == condition.Name;
    // The name "0" stands for the player's own actor; other names are looked for among the trigger
    // actors.
    bool isSurvivor =
        condition.Name == "0" ? actor.IsMyActor() : actor.Info->IsTrigger && actor.npcData.Name() == condition.Name;
    if (condition.Type == Type::Killl) {
      // insert reports true only for an id that is new to the set, so a monster reported at 0
      // health several times counts as one kill.
      if (isMonster && curHP <= 0 && PLAYER::KilledMonsterInDungeon.insert(actor.object->Id()).second)
        ++condition.CurParam;
    } else if (maxHP > 0 && (condition.Type == Type::Damage ? isMonster : isSurvivor)) {
      // Health left in percent: 250 of 1000 gives 25. The casts avoid an integer division, which
      // would give 0 for anything below full health. A Damage condition follows the monster, the
      // remaining types follow the survivor.
      condition.CurParam = static_cast<float>(curHP) / static_cast<float>(maxHP) * 100;
    }
  }
  UpdateLimitAreaInfo(curHP);
}
void ActorLife::UpdateLimitAreaInfo(int hp) {
  if (hp <= 0) PLAYER::UpdateLimitAreaMonsterCnt(me());
}
void ActorLife::UpdateFamilyDungeon(int attackerId, int damage) {
  auto dungeon = PLAYER::CurDungeonInfo;
  if (!dungeon || dungeon->DungeonType != DEF_DUNGEON::Family || !me().Info->isBoss ||
      PLAYER::DungeonModeInfo == PLAYER::DungeonMode::WonderLand)
    return;
  auto attacker = CharacterManager::GetActorInfo(attackerId);
  // Blows from monsters and from actors that are already gone add nothing. A negative amount
  // counts as 0, so it can't lower a member's total.
  if (attacker && attacker->isPc) FamilyDungeonManager::AddDamage(attacker->uid, attacker->name, std::max(damage, 0));
}

// --- a little later

Routine ActorLife::DropFloatingDelay(base::List<Shared<Share::CardInfo>> list, float delay) {
  // The list is taken by value because the routine outlives the call that started it.
  co_await Seconds(delay);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, list);
}
// Static: the player's actor may be made anew.
Routine ActorLife::DelayPressQuest() {
  // Having no actor counts as busy, so the wait also spans the moment in which the player's actor
  // is replaced. The condition is asked again each frame; the routine itself starts nothing.
  const auto isBusy = [] { return !PLAYER::CurrentActor() || PLAYER::CurrentActor()->IsPlayingSkill(); };
  while (isBusy() || QuestManager::isTreasureComplete) co_await EndOfFrame();
}
Routine ActorLife::DelayAddBuff(float time) {
  // With a time of 0 or less there is no wait. The HUD is redrawn only when it concerns the player
  // or the player's target, but isInvalidateBuff is set for other actors too. Without a player the
  // routine ends before setting it.
  if (time > 0) co_await Seconds(time);
  auto player = PLAYER::CurrentActor();
  if (!player) co_return;
  auto hud = UI::Hud();
  if (hud && (player == &me() || player->TargetInfo == me().Info)) hud->Invalidate_Buff();
  isInvalidateBuff = true;
}

void ActorLife::RecoverBuff() {
  Actor& actor = me();
  // The exchange empties SavedBuff before anything is shown, so a second call doesn't show the
  // same effects twice. Each effect gets its restTime, not its full length.
  for (auto& buff : std::exchange(actor.Info->SavedBuff, {}))
    for (auto& effect : buff.effList) {
      std::string name = effect.effData.Name();
      if (effect.effType == EFF::Way::OnActor)
        actor.mSkillEffect = EFF::Effect2(&actor, name, {.life = effect.restTime});
      if (effect.effType == EFF::Way::Chained) EFF::Effect4(&actor, name, effect.restTime);
      if (effect.effType == EFF::Way::Turning) EFF::Effect5(&actor, name, effect.restTime);
    }
}

// A mine blows up.
void ActorLife::RemoveAction() {
  if (me().Info->jobID != "DiLei") return;
  Row row = DataListManager::inst.GetData("Effect", std::string_view("220421"));
  auto effect = row ? OBJ::CreateObject("Effect/" + row.GetString("PrefabPath"), nullptr, false) : nullptr;
  if (!effect) return;
  float scale = row.GetFloat("Scale");
  effect->SetPosition(me().View_Pos());
  // Both scales are multiplied, which keeps what the prefab brings along: a local scale of 2 with
  // a row scale of 1.5 becomes 3. The particle scalers need the factor separately.
  effect->SetLocalScale(effect->LocalScale() * scale);
  for (auto& scaler : effect->AllBelow<ParticleScaler>(true)) scaler->particleScale *= scale;
  Destroy(effect, row.GetFloat("Life"));
}
