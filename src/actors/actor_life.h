#pragma once
#include <string>

#include "actors/actor_part.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/vec2.h"
#include "engine/core/routine.h"

class Actor;
class Quest;
namespace Share {
class CardInfo;
}

// Death, revival, and what dungeons count of it.
class ActorLife : public ActorPart<ActorLife> {
 public:
  void OnDead();
  void Revive(Vec2 pos);
  void OnRevive();
  void ChangeToIdle();  // also on the server
  bool AlreadyOnDead = false;
  Ref<Actor> Killer;

  void UpdateLife(double deltaTime);  // of summoned units
  void CheckDungeonFinish();
  void UpdateDungeonCondition(int curHP, int maxHP);
  void UpdateLimitAreaInfo(int hp);
  void UpdateFamilyDungeon(int attackerId, int damage);

  void CheckNextAfterWrap();
  Routine DropFloatingDelay(base::List<Shared<Share::CardInfo>> list, float delay);
  static Routine DelayPressQuest();  // until the player's actor is free to go on with a quest
  Routine DelayAddBuff(float time);  // shows new buffs a little later
  bool isInvalidateBuff = false;     // whoever shows this actor's buffs must redraw them
  void RecoverBuff();

  // --- nothing in the game calls these
  void StopCheckDungeonPoint() {}
  void RemoveAction();

 private:
  void OnPlayerDead();
  void OnPlayersPetDead();
};
