#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "config/world_types.h"

// The camps' battle for honour, twice a week: who has slain how many.
class HonorBattleManager {
 public:
  enum class State { Clean, CanIn, Start, End };  // it is announced; one may enter; they fight; there is none
  static void Init();                             // once after each login, when the server's time is known
  static void InitTime();      // works out the next one's times; throws for a table that can't be read
  static void Process();       // every frame
  static void ChangeToNext();  // this one is over
  static void Forget();        // the character has left
  static bool FinishInit;
  static State CurState;
  // From when on the next one is announced, when one may enter, its start and its end.
  static base::DateTime CleanTime, CanInTime, StartTime, StopTime;
  static int BattleID;                                        // the map
  static int AddDeltaDay(base::DateTime now, int dayInWeek);  // days until then; Monday is 1

  static bool IsBattleMap(int zoneID);  // −1: the present one
  static bool MapOpen();                // to the player's level
  static bool CanIn();
  static bool InBattleTime();
  static bool CanJoinBattle() { return CanIn() && IsBattleMap(-1); }
  static bool InBattle() { return InBattleTime() && IsBattleMap(-1); }
  static void UpdateBattlePanel();
  static void UpdateWidgetRank();
  static void UpdatePanelInfo();

  // --- how it stands
  struct RankInfo {
    std::string Name;  // "" while nobody has the place
    int Rank = -1, Score = 0;
    Util::CampType Camp = Util::CampType::None;
  };
  static base::List<RankInfo> RankInfos;               // the three best, from the first on
  static base::List<RankInfo> RankFreedom, RankRoyal;  // those of each camp, at the end
  static int OwnKill, OwnDead, FreedomKill, RoyalKill;
  static int FreedomScore, RoyalScore, Winner;
  static int DeadPerScore, KillPerScore;
  static int OwnScore();
  // Only ranks 1 to 3 count.
  static void UpdateRankInfo(const std::string& name, int score, int camp, int rank);
  static void UpdateEndRankInfo(const std::string& name, int score, int camp, int rank);

  // --- the ranking of the last one, page by page
  struct RankResInfo {
    std::string Name;
    int Rank = 0, KilledCnt = 0, DeadCnt = 0, Scroe = 0;  // KilledCnt: whom it has slain
    std::string Hud, faceUrl;                             // Hud: its job
  };
  static base::OrderedMap<std::string, RankResInfo> RankList;  // by name
  static RankResInfo RankOwnInfo;
  static int TotalRankCnt;
  static void SendRank(int campType);
  static void GetRestRank(int campType);
  static void UpdateRankResInfo(const std::string& name, int score, int kill, int dead, int rank,
                                const std::string& hud, const std::string& faceUrl, RankResInfo& row);
  static void OnRecRank();

  // --- nothing in the game calls these
  static void AddDays(int day);  // puts the next one off
  static void SyncInfo(const std::string& time, int ownKill, int ownDead, int royalKill, int freedomKill);
  static void Release() {}

 private:
  struct Times {  // of one battle, with its three notices
    base::DateTime start, stop, first, second, third;
  };
  static Times GetDay(int which, base::DateTime now);
  static void MakeCurrent(const Times& times);
  static void Plan(base::DateTime now);  // takes up the times of the battle that runs, or else of the next
  static void ShowEnterPanel();
  static void UpdatePlayerInfo(int score, const std::string& name, int camp, RankInfo& row);
};
