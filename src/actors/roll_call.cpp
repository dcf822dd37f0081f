#include "actors/roll_call.h"

#include <set>

#include "actors/character_manager.h"
#include "base/clock.h"
#include "features/arena/jjc_manager.h"
#include "features/monster_cards/hunter_manager.h"
#include "net/handlers.h"
#include "net/messages/actors.h"
#include "player/actor_info.h"

namespace CharacterManager {

constexpr double Together = 1, OneByOne = 10;  // seconds, in which the server speaks

static std::set<int> s_unnamed;
static double s_ends = 0;  // the roll
static bool s_isListed = false, s_hasPeople = false;

static bool IsOfTheServer(int id) { return !JJCManager::NeedsActor(id) && !HunterManager::IsOne(id); }

void CallTheRoll() {
  ForgetRoll();
  s_ends = Clock::Current().Seconds() + OneByOne;
  for (const auto& [id, info] : m_actorInfo_list)
    if ((info->IsMonster() || info->IsTrigger || info->IsGoods) && IsOfTheServer(id)) s_unnamed.insert(id);
}
void ForgetRoll() {
  s_unnamed.clear();
  s_isListed = s_hasPeople = false;
}

void EndSilence(double seconds) {
  constexpr double Pause = 2;  // a longer one is mostly the line's: what was asked for may still be on its way
  s_ends += std::max(0.0, seconds - Pause);
}
void OnNamed(int id) { s_unnamed.erase(id); }
void OnList() {
  s_ends = Clock::Current().Seconds() + Together;
  s_isListed = true;
}
void OnListOfPeople() {
  OnList();
  s_hasPeople = true;
}

// The lists come together. But the server may be slow, and the line may fail between two of them: whoever is still to
// be named would be taken for slain. Only what the server says later shows that there are no more. Where none comes at
// all, it names them one by one, perhaps only those who are near: then nobody knows what has become of the others.
void OnWord() {
  if (s_unnamed.empty() || Clock::Current().Seconds() < s_ends) return;
  for (const int id : std::exchange(s_unnamed, {})) {
    const auto info = GetActorInfo(id);
    const bool isMonster = info && info->IsMonster();
    if (isMonster && s_isListed) NET::GAME_RES::OnMonsterRemove({.instance_id = id, .isDead = true});
    else if (isMonster || s_hasPeople) RemoveActor(id);
  }
}

}  // namespace CharacterManager
