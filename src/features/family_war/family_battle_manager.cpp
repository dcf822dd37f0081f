/*
 * Keeps the clock of the weekly war and ties the manager to the game's moments. The settings are
 * read from FamilyConfig once; then every zone frame derives myState from the server's time, and
 * the remaining times are worked out from that state. Arrival in the war's dungeon marks the
 * player as watcher or fighter and shows the battle. The end of a character drops the lists
 * gathered for it.
 */
#include "features/family_war/family_battle_manager.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/log.h"
#include "config/data_list_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "player/actor_info.h"
#include "player/player.h"

static std::optional<WarSchedule> s_warSchedule;

void FamilyBattleManager::InitFromXML() {
  // Two moments call this: after a successful read the second does nothing, after a failed one it
  // tries again.
  if (s_warSchedule) return;
  const Row config = DataListManager::inst.GetData("FamilyConfig", 1);
  s_warSchedule = WarSchedule::Read(config);
  if (!s_warSchedule)
    return LogOnce(LogLevel::Warning, "the week of the families' war can't be read from FamilyConfig");
  dungeonAry = {config.GetInt("SemiFinalDungeonId1"), config.GetInt("SemiFinalDungeonId2"),
                config.GetInt("FinalDungeonId")};
  scorePoint = {config.GetFloat("CollectPositionX"), config.GetFloat("CollectPositionY")};
  radius = config.GetFloat("CollectPositionLength");
  CenterCD = config.GetFloat("SourceCollectCD");
  CenterScore = config.GetInt("WarSource");
  constexpr const char* Buffs[] = {"RestoreLifeBuffMaxTime", "AttackBuffMaxTime", "ScoreBuffMaxTime"};
  // Slots 1 and 4 both take index 0, so the two families share the three lengths. A rest of 0
  // means that no buff is running yet.
  for (int slot = 1; slot <= 6; ++slot) buffInfo.Set(slot, {config.GetFloat(Buffs[(slot - 1) % 3]), 0});
}

void FamilyBattleManager::UpdateState() {
  if (s_warSchedule) myState = s_warSchedule->StateAt(RefreshTimer::GetSyncTime(), myState);
}

TimeSpan FamilyBattleManager::RestTime() {
  const DateTime now = RefreshTimer::GetSyncTime();
  return s_warSchedule ? s_warSchedule->EndOf(myState, now) - now : TimeSpan();
}

TimeSpan FamilyBattleManager::RestOptTime() {
  const DateTime now = RefreshTimer::GetSyncTime();
  // The choice goes on through SemiPrepare, so SelectEnd counts to the end of that state, not to
  // its own.
  if (myState == State::SelectEnd && s_warSchedule) return s_warSchedule->At(WarSchedule::SemiPrepareEnd, now) - now;
  return myState == State::SemiPrepare || myState == State::FinalPrepare ? RestTime() : TimeSpan();
}

bool FamilyBattleManager::isInFamilyWar() {
  return PLAYER::DungeonModeInfo == PLAYER::DungeonMode::Dungeon && PLAYER::CurDungeonInfo &&
         PLAYER::CurDungeonInfo->DungeonType == DEF_DUNGEON::FamilyBattle;
}

void FamilyBattleManager::Reset() {
  ClearSubmitList();
  totalMemberPage = 0;
  sortFilter = ByPower;
  winnerList.clear();
  oldWinnerList.clear();
  winnerFamily.clear();
  familyDic.Clear();
  IsAudience = false;
  RankList.clear();
  RankOwnInfo = Make<FamilyInfo>();
}

// --- moments

static void MarkWarObserver() {
  if (const auto me = PLAYER::CurrentActorInfo()) me->IsObserver = FamilyBattleManager::IsAudience;
}

void TablesReady::FamilyBattle() { FamilyBattleManager::InitFromXML(); }
void ZoneFirstFrame::FamilyWar() { FamilyBattleManager::InitFromXML(); }
void CharacterEnd::FamilyWar() { FamilyBattleManager::Reset(); }
void WorldBegins::FamilyWar() { FamilyBattleManager::ForgetBattle(); }
void ZoneFrame::FamilyWar() {
  FamilyBattleManager::UpdateState();
  // The actor can be missing at arrival and IsAudience can change later, so the mark is set again
  // each frame.
  if (FamilyBattleManager::isInFamilyWar()) MarkWarObserver();
}
void ArrivalDone::FamilyWar() {
  if (!FamilyBattleManager::isInFamilyWar()) return;
  MarkWarObserver();
  FamilyBattleManager::ShowBattleInfo();
}
