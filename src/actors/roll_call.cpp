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

constexpr double Together = 1, OneByOne = 10;  // seconds, not counting stalls

static std::set<int> s_unnamed;
static double s_ends = 0;  // when the roll call ends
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
  constexpr double Pause = 2;  // a longer one is usually a stall, and answers may still be on their way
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

// The lists come together. But if the server is slow, or the connection fails between two of them, actors still to be
// named would count as slain: only a later message shows that there are no more lists. A server without lists names
// actors one by one, perhaps only those nearby: then nobody knows what has become of the others.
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
