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

static std::set<int> s_unnamed;
static std::optional<double> s_listed;  // when the latest list came
static bool s_hasPeople = false;

static bool IsOfTheServer(int id) { return !JJCManager::NeedsActor(id) && !HunterManager::IsOne(id); }

void CallTheRoll() {
  ForgetRoll();
  for (const auto& [id, info] : m_actorInfo_list)
    if ((info->IsMonster() || info->IsTrigger || info->IsGoods) && IsOfTheServer(id)) s_unnamed.insert(id);
}
void ForgetRoll() {
  s_unnamed.clear();
  s_listed.reset();
  s_hasPeople = false;
}

void OnNamed(int id) { s_unnamed.erase(id); }
void OnList() {
  if (!s_unnamed.empty()) s_listed = Clock::Current().Seconds();
}
void OnListOfPeople() {
  OnList();
  s_hasPeople = true;
}

// The lists come together. But the server may be slow, and the line may fail between two of them: whoever is still to
// be named would be taken for slain. Only what the server says later shows that there are no more.
void OnWord() {
  constexpr double Together = 1;  // seconds
  if (!s_listed || Clock::Current().Seconds() < *s_listed + Together) return;
  s_listed.reset();
  for (const int id : std::exchange(s_unnamed, {})) {
    const auto info = GetActorInfo(id);
    if (info && info->IsMonster()) NET::GAME_RES::OnMonsterRemove({.instance_id = id, .isDead = true});
    else if (s_hasPeople) RemoveActor(id);
  }
}

}  // namespace CharacterManager
