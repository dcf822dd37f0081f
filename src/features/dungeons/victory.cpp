/*
 * Follows a dungeon run from its reset to its result. ResetDungeon clears the counters and copies
 * the stage's conditions, then CheckVictoryCondition grades them against DungeonStartTime and
 * their own CurParam. Win or Lose ends the run, and both go through DecideRun, which closes what
 * the fight still had open. The same start time and counters also feed CheckDungeonStar, so they
 * must stay untouched until the stars are worked out.
 */
#include "features/dungeons/victory.h"

#include <algorithm>

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "engine/core/frame.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_dungeon_fail.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/wonderland.h"
#include "hud/auto_hunt.h"
#include "hud/panel_dead.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

using namespace DEF_DUNGEON;

namespace PLAYER {

List<VictoryCondition> CurVictoryCondtion;
std::set<int> KilledMonsterInDungeon;
DateTime DungeonStartTime;
int PVERestSeconds = 0;
int HitCnt = 0, TotalHitCnt = 0, CritCnt = 0, BeenCritCnt = 0, DodgeCnt = 0;
float HitRate = 0;

double DungeonSeconds() { return (RefreshTimer::GetSyncTime() - DungeonStartTime).TotalSeconds(); }

// --- victory

static ConditionRes Check(const VictoryCondition& condition, double seconds) {
  using Type = VictoryConditionType;
  // Survival turns the clock round: its time is met only after the limit has passed, while other
  // types must be done before it. Without LimitTime the clock is always met, so such a condition
  // can pass but never fail.
  const bool survives = condition.Type == Type::Survival;
  const double limit = condition.Time;
  const bool inTime = !condition.LimitTime || (survives ? seconds > limit : seconds <= limit);
  const bool done =
      condition.Type == Type::Damage ? condition.CurParam <= condition.Param : condition.CurParam >= condition.Param;
  // With a limit of 60 seconds and 10 kills asked, 10 kills at 50 s pass, 9 at 50 s stay open and
  // 9 at 61 s fail. Survival stays open while its value holds, fails if that drops below Param
  // before the limit, and passes after it.
  return inTime == done ? (done ? ConditionRes::Passed : ConditionRes::Failed) : ConditionRes::Open;
}

static Ref<IPanel> lateQuestion;
// Only one question is remembered, and a later call takes the place of the earlier one.
void EndsWithRun(Ptr<IPanel> question) { lateQuestion = question; }
static void WithdrawQuestion() {
  if (lateQuestion) lateQuestion->CloseAll();
}

static bool isDecided = false;  // the present run, or else the latest
// isDecided stays true after the player has left, until the next reset, so IsInDungeon has to be
// asked as well.
bool IsRunDecided() { return isDecided && IsInDungeon; }
void DecideRun(bool isWon) {
  isDecided = true;
  StopAutoHunt();
  UI::HidePanel<Panel_Dead>();
  if (isWon) UI::HidePanel<Panel_DungeonFail>();
  WithdrawQuestion();
}
void LetBossFall() {
  // AlreadyOnDead keeps OnDead from running a second time for a boss whose death was seen.
  for (auto& [id, actor] : CharacterManager::m_actor_list)
    if (actor && actor->Info->isBoss && !actor->AlreadyOnDead) actor->OnDead();
}
void ShowDefeat() {
  WithdrawQuestion();
  UI::GetPanel<Panel_DungeonFail>()->Init(false);
  UI::SetVisiblePanel<Panel_DungeonFail>(true);
}

static void Win() {
  SendDungeonEnd();
  SetDungeonEnd();
  DecideRun(true);
}

static void Lose() {
  // Unlike Win, this sends no end report. DecideRun(false) leaves the defeat screen alone, and
  // ShowDefeat opens it afterwards.
  SetDungeonEnd();
  DecideRun(false);
  ShowDefeat();
}

// The server alone knows how these end.
static bool IsJudgedByServer(int type) {
  // Both ranges rest on the numeric order of DEF_DUNGEON: a type inserted between their ends is
  // left to the server too.
  return type == DEF_DUNGEON::Arena || (type >= TeamNormal_1 && type <= TeamTreasure) ||
         (type >= FamilyParty && type <= Wedding);
}

// Nothing is fought while the device sleeps.
static void LeaveOutSleep() {
  constexpr double LongestFrame = 1;
  const double seconds = Time::RealFrame();
  // After a frame of 31 seconds the start moves 30 seconds forward, so only one second counts.
  // This must happen before DungeonSeconds is read, or a condition could fail on waking up.
  if (seconds > LongestFrame) DungeonStartTime = DungeonStartTime.AddSeconds(seconds - LongestFrame);
}

void CheckVictoryCondition() {
  // In the wonderland CurDungeonInfo isn't consulted, so the type of an ordinary dungeon can't
  // steer the check there.
  const int type = DungeonModeInfo != DungeonMode::WonderLand && CurDungeonInfo ? CurDungeonInfo->DungeonType : 0;
  if (IsJudgedByServer(type)) return;
  LeaveOutSleep();
  const double seconds = DungeonSeconds();
  // This kind ends by time alone, and running out of it is a victory. The list of conditions isn't
  // looked at.
  if (type == OnHook) {
    if (seconds >= PVERestSeconds) Win();
    return;
  }
  // A passed condition keeps its result, even if its value gets worse later. Open and failed ones
  // are graded anew.
  for (auto& condition : CurVictoryCondtion)
    if (condition.Res != ConditionRes::Passed) condition.Res = Check(condition, seconds);
  // One passed condition wins the run, and one failed condition loses it. Victory is asked first,
  // so it prevails when both happen in the same frame.
  const bool won = std::ranges::any_of(CurVictoryCondtion, [](auto& c) { return c.Res == ConditionRes::Passed; });
  if (won) Win();
  else if (CheckDungeonFailed() && DungeonModeInfo != DungeonMode::Arena) Lose();
}
bool CheckDungeonFailed() {
  return std::ranges::any_of(CurVictoryCondtion, [](auto& c) { return c.Res == ConditionRes::Failed; });
}

void UpdateLimitAreaMonsterCnt(Actor& slain) {
  if (!slain.Info->IsMonster()) return;
  for (auto& area : MapManager::LimitList) {
    auto needed = area.DestMonsterInfo.find(slain.monsterData.Name());
    const int id = slain.object->Id();
    // Each area remembers the objects it has counted, so a death reported twice lowers its number
    // once. One monster may still count for several areas.
    if (needed == area.DestMonsterInfo.end() || std::ranges::count(area.KilledInstances, id)) continue;
    --needed->second;
    area.KilledInstances.push_back(id);
  }
}

// --- stars

static bool IsMet(const StarCondition& condition) {
  auto count = [](int n) { return static_cast<float>(n); };
  switch (condition.Type) {
    case StarConditionType::Time: {  // hours don't count
      auto time = RefreshTimer::GetSyncTime() - DungeonStartTime;
      // A run of 1:02:30 counts as 150 seconds.
      return count(time.Minutes() * 60 + time.Seconds()) < condition.Num;
    }
    case StarConditionType::RestBlood: {
      auto& nature = CurrentActorInfo()->nature;
      const int most = nature[NatureType::PRO_MAX_HP];
      // The check of the maximum avoids a division by zero. With 30 of 120 left the value is 25,
      // which doesn't meet a Num of 25, as it has to be greater.
      return most > 0 && count(nature[NatureType::CAL_HP]) / count(most) * 100 > condition.Num;
    }
    case StarConditionType::CriticalTime: return count(CritCnt) > condition.Num;
    case StarConditionType::Dodge: return count(DodgeCnt) > condition.Num;
    case StarConditionType::HitRate: return HitRate * 100 > condition.Num;
    case StarConditionType::BeenCriticalTime: return count(BeenCritCnt) < condition.Num;
  }
  return false;
}
int CheckDungeonStar(const List<StarCondition>& conditions) {
  int stars = 1;
  // Bit 0 is set for the victory itself, the first condition adds 2 and the second adds 4. If only
  // the second is met, the result is 1 | 4 = 5. Further conditions are ignored.
  for (int i = 0; i < std::min(conditions.Count(), 2); ++i)
    if (IsMet(conditions[i])) stars |= 2 << i;
  return stars;
}

// --- the beginning of a run

static void ResetDungeon() {
  isDecided = false;
  HitCnt = TotalHitCnt = CritCnt = BeenCritCnt = DodgeCnt = 0;
  HitRate = 0;
  KilledMonsterInDungeon.clear();
  CurVictoryCondtion.clear();
  // Other modes keep an empty list, with which CheckVictoryCondition finds neither victory nor
  // defeat.
  if (DungeonModeInfo == DungeonMode::Dungeon || DungeonModeInfo == DungeonMode::WonderLand)
    CurVictoryCondtion = RunStage().VictoryCondition;
  // Kills count up from 0. The others start at 100: a Damage condition with Param 20 is therefore
  // not done until its value has fallen to 20, and a Survival condition with Param 20 is done from
  // the start.
  for (auto& condition : CurVictoryCondtion)
    condition.CurParam = condition.Type == VictoryConditionType::Killl ? 0 : 100;
}

}  // namespace PLAYER

void DungeonBegins::Counters() { PLAYER::ResetDungeon(); }
