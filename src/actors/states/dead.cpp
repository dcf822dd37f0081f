/*
 * Covers the two ends of an actor's presence: dying and appearing. The dead state does its
 * bookkeeping for quests, dungeon and target once on entry, then Update waits for the clip before
 * a non-player actor is removed. The revive state waits for its clip and hands over to IDLE. Both
 * take a monster's effect and sound from its "Monster" row through ShowMonster.
 */
#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/states/states.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/world/collider.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "features/skills/skill_bar.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_leave_dungeon.h"
#include "player/actor_info.h"
#include "player/bag.h"
#include "player/player.h"
#include "scene/eff.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

// Monsters have an effect and a sound for their death and for their birth.
void ShowMonster(Actor& actor, const Row& monster, std::string_view effect, std::string_view sound) {
  // An actor that isn't visible makes no sound either.
  if (!actor.IsVisible) return;
  if (auto name = monster.Get(effect); !name.empty()) EFF::Effect2(&actor, name);
  if (auto name = monster.GetString(sound); !name.empty()) SOUND::PlaySound("Sound/" + name);
}

class State_Dead final : public IFsm {
  void Start(CharacterState) override {
    Actor_Info& info = *actor->Info;
    // Has to run before OnTargetDead and before Killer is cleared, since it reads both to find out
    // whose kill this was.
    if (info.IsMonster()) OnMonsterDead();
    actor->PlayAnim("dead", false);
    // Goes off at the start of the clip, so the body doesn't block anything while it still lies
    // there.
    if (auto collider = actor->object->Get<Collider>()) collider->SetEnabled(false);
    actor->SetBodySpeed(1);
    m_isPlayingDead = false;
    if (info.isDerive && actor->IsVisible)
      if (auto effect = actor->deriveData.Get("DeadEffect"); !effect.empty()) EFF::Effect2(actor, effect);
    if (actor->IsMyTarget()) OnTargetDead();
    auto dungeon = PLAYER::CurDungeonInfo;
    if (info.isBoss && info.IsMonster() && dungeon && dungeon->DungeonType == DEF_DUNGEON::OnHook)
      if (auto hud = UI::Hud(); hud && hud->LeaveDungeon) hud->LeaveDungeon->OnHookEnable(true);
    actor->Killer = nullptr;
  }

  void OnMonsterDead() {
    Row monster = DataListManager::inst.GetData("Monster", actor->Info->jobID);
    ShowMonster(*actor, monster, "DeadEffect", "DeadSound");
    // A known killer decides alone. Without one, the kill counts as the player's if the monster
    // was the player's target.
    bool byPlayer = actor->Killer ? actor->Killer->IsMyActor() : actor->IsMyTarget();
    if (monster && monster.ID() == QuestManager::TreasureMonsterID && byPlayer)
      QuestManager::CheckTreasureType3Finish();
    if (actor->Info->Race == "Box")
      Destroy(OBJ::CreateObject("Effect/UI/effect/UI_effect/ui_effect_003baoxiangbaozha", actor->object, true), 0.8);
  }

  void OnTargetDead() {
    bool bagFull = PLAYER::GetPackgeItemCnt() >= PLAYER::PackCntMax();
    // The notice needs a full bag, a monster and a place outside dungeons; clearPackTip holds it
    // back, and the timer is started with each notice.
    if (actor->Info->IsMonster() && !PLAYER::IsInDungeonMode() && bagFull && !MapManager::clearPackTip) {
      UI::MessageLine(TEXT::MESSAGE("PackFullMap"));
      MapManager::StartTipTimer();
    }
    PLAYER::CurrentActor()->SetTarget(nullptr);
    PLAYER::lastSelectedActor = nullptr;
    if (auto hud = UI::Hud()) hud->notInvalidate_TargetHud();
  }

  void Update(float) override {
    if (m_isPlayingDead) return;
    // A visible body stays until its clip time reaches 1.25 or five seconds have passed: at 1.0
    // after 3 seconds it still waits. The time limit also ends the wait if the clip never gets
    // that far. A body that isn't visible doesn't wait at all.
    if (actor->IsVisible && actor->BodyTime("dead") < 1.25f && m_elapsedTime <= max_DeadTime) return;
    // Set before the removal, so that it is asked for once. A player character isn't removed and
    // simply remains in this state.
    m_isPlayingDead = true;
    if (!actor->Info->isPc) CharacterManager::RemoveActor(actor->Info->id);
  }

  static constexpr float max_DeadTime = 5;  // seconds
  bool m_isPlayingDead = false;             // it has been shown
};

// Also the birth of a monster.
class State_Revive final : public IFsm {
  void Start(CharacterState) override {
    actor->PlayRevive();
    Row monster = DataListManager::inst.GetData("Monster", actor->Info->jobID);
    if (actor->Info->isBoss) {
      actor->SetVisibleTitle(false);
      // End binds the shadow again, whichever way the state is left.
      actor->DestroyShadow();
      actor->CheckCameraShake_BossStart(monster);
    }
    if (actor->Info->IsMonster()) ShowMonster(*actor, monster, "ReviveEffect", "StartSound");
  }
  void Update(float) override {
    auto done = [this](const char* state) { return actor->BodyTime(state) >= 1; };
    // Players come back with a standing clip, others with a birth or revival clip; whichever of
    // the two runs to its end will do.
    if (actor->Info->isPc ? done("std") || done("astd") : done("born") || done("revive"))
      actor->ChangeState(CharacterState::IDLE, true);
  }
  void End(CharacterState) override {
    auto& job = actor->Info->jobID;
    // Two jobs get their shadow here by name, without being bosses; for the rest nothing changes.
    if (actor->Info->isBoss || job == "HuoYanKL" || job == "HuoYanMX") actor->BindShadow();
  }
};

}  // namespace

std::shared_ptr<IFsm> NewDead() { return std::make_shared<State_Dead>(); }
std::shared_ptr<IFsm> NewRevive() { return std::make_shared<State_Revive>(); }
