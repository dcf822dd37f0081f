/*
 * Turns what messages tell of actors into actors, and takes them away again, at fixed points of
 * the frame. AddActor() stores a record and queues its id; OnProcess() makes the queued actors,
 * runs them and then removes those that RemoveActor() and its relatives have marked. A record may
 * exist before its actor, so the two are kept in separate maps under the same id, and
 * ChangeActorId() has to move both. OnLeaveZone() drops the actors but leaves the records, which
 * ClearQueue() forgets together with the queue and the running routines.
 */
#include "actors/character_manager.h"

#include <deque>

#include "actors/actor.h"
#include "actors/actor_creation.h"
#include "actors/drops.h"
#include "actors/left_behind.h"
#include "actors/message_handlers.h"
#include "actors/roll_call.h"
#include "actors/slow_models.h"
#include "app/game_manager.h"
#include "app/loading.h"
#include "app/steps.h"
#include "base/number.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/world/animator.h"
#include "features/arena/jjc_manager.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/vek_gauage_bar.h"
#include "login/panel_loading.h"
#include "net/messages/actors.h"
#include "player/actor_info.h"
#include "player/neighborhood.h"
#include "player/player.h"
#include "player/revive.h"
#include "scene/eff.h"
#include "ui/ui.h"

namespace CharacterManager {

OrderedMap<int, Ref<Actor>> m_actor_list;
OrderedMap<int, Shared<Actor_Info>> m_actorInfo_list;

static std::deque<int> queueActors;  // to be made; an id may stand there twice
static std::vector<int> m_actor_remove_list;
static OrderedMap<int, Ref<Actor>> BossList;
static std::map<int, std::function<void()>> temp;  // see WhenMade()
static Ref<Object> m_root_monster, Eff_AutoPath;

template <class T>
static auto Held(const T& map, int id) {
  auto found = map.Find(id);
  return found ? *found : std::remove_cvref_t<decltype(*found)>();
}
Ref<Actor> GetActor(int id) { return Held(m_actor_list, id); }
Shared<Actor_Info> GetActorInfo(int id) { return Held(m_actorInfo_list, id); }

static constexpr const char* VisitRoutines = "actors of this visit";

// Game code may add and remove actors while they are walked through.
template <class F>
static void ForAll(F&& f) {
  static std::vector<Ref<Actor>> spare;  // reused memory; a nested call finds it taken, and gets its own
  auto all = std::exchange(spare, {});
  // The walk goes over this copy, so an actor added meanwhile isn't visited, and one that has
  // ended by its turn is skipped.
  for (auto& entry : m_actor_list) all.push_back(entry.value);
  for (auto& actor : all)
    if (actor) f(*actor);
  all.clear();
  spare = std::move(all);
}

// --- coming

static void Forget(int id);

void AddActor(Shared<Actor_Info> info) {
  OnNamed(info->id);
  // Forget() has to come before the record is stored, or Contains() would find the old one and the
  // new one would be dropped.
  if (std::erase(m_actor_remove_list, info->id)) Forget(info->id);  // it went and came back in the same frame
  queueActors.push_back(info->id);
  if (!m_actorInfo_list.Contains(info->id)) m_actorInfo_list.Set(info->id, info);
}
void WhenMade(int id, std::function<void()> action) { temp[id] = std::move(action); }

static void OnCreated(Actor& actor) {
  Actor_Info& info = *actor.Info;
  actor.OnActivated();
  // extract() takes the action out before it runs, so it runs once and may itself leave another
  // for the same id.
  if (auto waiting = temp.extract(info.id)) Guarded("a new actor", waiting.mapped());
  int gem = info.gemId;
  // The player's own character shows the camp's gem once the building quest is complete, and isn't
  // laid down here at 0 hp; any other actor that arrives with 0 hp starts out dead.
  if (info.uid != 0 && info.uid == PLAYER::current_character_uid) {
    auto quest = QuestManager::campBuildQuest;
    gem = quest && quest->IsComplete ? CampManager::GemId : 0;
  } else if (info.hp == 0) {
    actor.ChangeState(CharacterState::DEAD, true);
    Start(ActorPlayDeadLastFrame(&actor, 0.1f));
  }
  if (gem != 0 && actor.m_gaugeBar) actor.m_gaugeBar->ShowGem(ToText(gem));
}

// Does nothing for an id whose record has been forgotten since it was queued, and keeps an actor
// that exists already, so a double id makes no second one.
static void CreateActor(int id) {
  auto info = GetActorInfo(id);
  if (!info) return;
  Guarded("making an actor", [&] {
    Ptr<Actor> actor = GetActor(id);
    if (!actor) {
      actor = MakeActor(info, m_root_monster);
      if (!actor) return;
      m_actor_list.Set(info->id, actor);
      OnCreated(*actor);
    }
    if (info->isBoss && !BossList.Contains(id)) BossList.Set(id, actor);
  });
}
static void CheckCreateActor() {
  while (!queueActors.empty()) {
    const int id = queueActors.front();
    queueActors.pop_front();
    CreateActor(id);
  }
}
void MakeAtOnce(int id) {
  // Taken from the queue, as it is made here and not in the next frame. An id that isn't queued
  // makes nothing.
  if (std::erase(queueActors, id)) CreateActor(id);
  if (auto actor = GetActor(id)) actor->SetRenderVisible(true);
}

// --- going

void RemoveActor(int id) {
  if (m_actor_list.Contains(id)) m_actor_remove_list.push_back(id);
}
template <class F>
static void RemoveWhere(F&& f) {
  // Only marks, so the list doesn't change under the loop; the actors go in RemoveMarked().
  for (auto& entry : m_actor_list)
    if (entry.value && f(*entry.value)) m_actor_remove_list.push_back(entry.key);
}
void RemoveAll() {
  RemoveWhere([](Actor&) { return true; });
}
void RemoveAllPet() {
  RemoveWhere([](Actor& actor) { return actor.Info->isPet; });
}
void RemoveExceptPlayerAndNPC() {
  RemoveWhere([](Actor& actor) {
    const Actor_Info& info = *actor.Info;
    const bool isNamedAnew = info.isPc || info.isAPC || info.isPet || info.isDerive;
    return isNamedAnew && !actor.IsMyActor() && !JJCManager::NeedsActor(info.id);
  });
}
// Renaming 5 to 9 first removes the actor that held 9, then moves the record, a place in the queue
// and the actor, if it is made. An equal or unknown id changes nothing.
void ChangeActorId(int oldId, int newId) {
  auto actor = GetActor(oldId);
  auto info = GetActorInfo(oldId);
  if (!info && actor) info = actor->Info;
  if (!info || oldId == newId) return;
  // A mark left for the new id would remove the renamed actor at the end of the frame.
  std::erase(m_actor_remove_list, newId);
  Forget(newId);  // its former owner
  info->id = newId;
  m_actorInfo_list.Remove(oldId);
  m_actorInfo_list.Set(newId, info);
  std::replace(queueActors.begin(), queueActors.end(), oldId, newId);  // it isn't made yet
  if (!actor) return;
  m_actor_list.Remove(oldId);
  m_actor_list.Set(newId, actor);
}

// The actor is still on the list while OnDestroyActor() runs, so code called from there can look
// it up. An id that was marked twice finds no actor the second time.
static void Forget(int id) {
  if (auto actor = GetActor(id)) {
    PLAYER::RemoveNeighbor(*actor);
    Guarded("removing an actor", [&] { actor->OnDestroyActor(); });
    m_actorInfo_list.Remove(id);
    m_actor_list.Remove(id);
  }
  BossList.Remove(id);
}
static void RemoveMarked() {
  for (int id : std::exchange(m_actor_remove_list, {})) Forget(id);
}

// --- the zone scene

void OnEnterZone() {
  m_root_monster = Scene::Find("_Group_Monster");
  if (!m_root_monster) m_root_monster = Object::Make("_Group_Monster");
  for (auto& entry : m_actorInfo_list)  // these came while the scene was loading
    if (!IsExistActor(entry.key)) queueActors.push_back(entry.key);

  bool born = PLAYER::IsFirBorn() && PLAYER::CurrentActorInfo() && PLAYER::CurrentActorInfo()->lookAngle == 80;
  // isEnterByTrigger counts for one entry only. The lambda below captures nothing, because the
  // routine outlives the lambda object and could no longer reach its captures.
  if (PLAYER::isEnterByTrigger || PLAYER::IsInDungeonMode() || born) PLAYER::isEnterByTrigger = false;
  else
    Start([]() -> Routine {  // the player faces the camera
      while (!PLAYER::CurrentActor() || !Camera::Main()) co_await EndOfFrame();
      auto player = PLAYER::CurrentActor();
      Vector3 camera = Camera::Main()->object->Position();
      player->SetForward(player->Info->cPos, {camera.x, camera.z});
    }());
}

void OnProcess(float deltaTime) {
  // New actors come first, so they get their first frame at once. Removal follows the walk, so an
  // actor marked during it still finishes this frame.
  CheckCreateActor();
  // Buff times run on the records, so they count even while an actor isn't made.
  for (auto& entry : m_actorInfo_list) entry.value->ProcessBuffTime(deltaTime, entry.key);
  ForAll([deltaTime](Actor& actor) {
    if (!actor.IsEnabled() && HunterManager::IsHunter()) return;  // the tavern poses its own, far from the player
    Guarded("an actor's frame", [&] {
      actor.CheckVisible();
      actor.Process(deltaTime);
    });
  });
  RemoveMarked();
  ProcessDropItem(deltaTime);
  ProcessReloadNPC();
  BattleAssistManager::CheckShowCollect();
  BattleAssistManager::UpdateAutoPathEffect();
}

static std::vector<Ref<Actor>> leftBehind;
void LeaveBehind(Actor& actor) {
  actor.SetEnabled(false);  // it does nothing more
  leftBehind.push_back(&actor);
}

void OnLeaveZone() {
  ForAll([](Actor& actor) { actor.SetVisibleTitle(false); });
  for (auto& actor : std::exchange(leftBehind, {}))
    if (actor) actor->SetVisibleTitle(false);
  m_actor_list.Clear();  // their objects end with the scene
  m_actor_remove_list.clear();
  PLAYER::ClearNeighbors();
  ClearDropItems();
  if (Eff_AutoPath) Destroy(Eff_AutoPath);
  GameManager::TurnOffAllAutoEff();
}
void ClearQueue() {
  ForgetRoll();
  queueActors.clear();
  m_actorInfo_list.Clear();
  temp.clear();
  GameManager::Host().Stop(VisitRoutines);
}
void ClearBosses() { BossList.Clear(); }

// --- all of them

bool HasBossRevive() {
  for (auto& entry : BossList)  // a boss out of sight doesn't go on rising, and mustn't hold anybody up
    if (entry.value && entry.value->IsVisible && entry.value->State() == CharacterState::REVIVE) return true;
  return false;
}
void StopAllMonster() {
  ForAll([](Actor& actor) {
    if (actor.Info->IsMonster() && !actor.IsDead() && actor.IsVisible) actor.ChangeState(CharacterState::DEAD, true);
  });
}
void BindDecalShadow() {
  ForAll([](Actor& actor) { actor.BindShadow(); });
}
void UpdateMiniMapIcon() {
  ForAll([](Actor& actor) {
    if (!actor.Info->isPc) actor.CheckShowMinimap();
  });
}

void CheckAutoPath_Eff() {
  auto player = PLAYER::CurrentActor();
  if (!player) return;
  // The sign stays only while both hold. A loading panel or a treasure search keeps a new one from
  // being made, but doesn't remove one that is there.
  bool finds = PLAYER::isAutoPathfinding, moves = player->State() == CharacterState::RUN;
  if (!finds || !moves) {
    if (Eff_AutoPath) Destroy(Eff_AutoPath);
  } else if (!Eff_AutoPath && !UI::IsPanelVisible<Panel_Loading>() && !PLAYER::SearchTreasure) {
    Eff_AutoPath = OBJ::CreateObject("Effect/Eff_Prefab/Eff_UI/Eff_UI_Common/Eff_UI_Zdxlz", UI::GetRoot(), false);
    if (Eff_AutoPath) Eff_AutoPath->SetLocalScale(100);
  }
}

// --- routines

void Start(Routine routine) { GameManager::Host().Start(VisitRoutines, std::move(routine)); }

static Routine WaitFor(int id) {
  // Waits at least one frame, even for an actor that exists, and has no limit of its own: it goes
  // on until the actor is made or the visit's routines are stopped.
  do co_await EndOfFrame();
  while (!GetActor(id));
}
Routine ActorMove(int id, float x, float y, float duration, float speedScale, int targetId, int moveType) {
  // The goal also serves as a mark: if (3, 4) is followed by (7, 2) during the wait, the first
  // routine finds another goal afterwards and gives up, so the older move can't override the newer
  // one.
  if (auto info = GetActorInfo(id)) info->dPos = {x, y};
  co_await WaitFor(id);
  auto actor = GetActor(id);
  if (actor->Info->dPos != Vec2{x, y}) co_return;  // it has a new goal by now
  NET::GAME_RES::OnMove(*actor, {.instance_id = id,
                                 .target_id = targetId,
                                 .destination = {{.x = x, .y = y}},
                                 .position = {{.x = actor->Pos().x, .y = actor->Pos().y}},
                                 .speed_scale = speedScale,
                                 .duration = duration,
                                 .movetype = static_cast<PKS_ZC_FieldObject_MOVE::MoveType>(moveType)});
}
Routine ActorRemoveDelay(int id) {
  co_await WaitFor(id);
  RemoveActor(id);
}
Routine ActorPlayDeadLastFrame(Ref<Actor> actor, float delay) {
  co_await Seconds(delay);
  // The actor may go during either wait, so it is tested after both. The clip is begun first and
  // set to its end 0.05 seconds later.
  if (actor && actor->mAnimator) actor->mAnimator->Play("dead");
  co_await Seconds(0.05);
  if (actor && actor->mAnimator) actor->mAnimator->Play("dead", 0, 1);
}

static Routine PlayEffects(float delayTime, Ref<Actor> actor, std::vector<const char*> effects) {
  co_await Seconds(delayTime);
  for (auto effect : effects)
    if (actor) EFF::Effect2(actor, effect);
}
Routine DoHuoPaoEffect(float delayTime, Ref<Actor> actor) { return PlayEffects(delayTime, actor, {"HuoPao_Yan"}); }
Routine DoKuileiEffect(float delayTime, Ref<Actor> actor) {
  return PlayEffects(delayTime, actor, {"huoyankuilei_5", "huoyankuilei_4"});
}
Routine DoMoXiangEffect(float delayTime, Ref<Actor> actor) {
  return PlayEffects(delayTime, actor, {"huoyanmoxiang_1", "huoyanmoxiang_2", "huoyanmoxiang_3"});
}

}  // namespace CharacterManager

// Only marks them; they go when OnProcess() next reaches RemoveMarked().
void CharacterEnd::Actors() { CharacterManager::RemoveAll(); }
