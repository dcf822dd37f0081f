#pragma once
#include "config/vec2.h"
#include "features/family/family_info.h"
#include "features/family_war/war_schedule.h"
#include "ui/rewards.h"

struct PKS_ZC_FAMILY_WAR_MEMBER_INFO;

// A member as those see it who choose the fighters.
struct FamilyBattleMemberInfo {
  explicit FamilyBattleMemberInfo(const PKS_ZC_FAMILY_WAR_MEMBER_INFO& m);
  int uid = 0;
  std::string memberName;
  int power = 0;
  bool isOnline = false;
  base::TimeSpan ts;         // since its last login
  std::string Text() const;  // "3天前"
};

// The weekly war of the families, in the four files named below. The last three also have the replies.
class FamilyBattleManager {
 public:
  // --- the week (family_battle_manager.cpp)
  using State = WarSchedule::State;
  static inline State myState = State::SelectStart;  // follows the server's clock, every frame
  static inline std::array<int, 3> dungeonAry{};     // the two semi-finals and the final
  static void InitFromXML();
  static void UpdateState();
  static base::TimeSpan RestTime();     // of this state
  static base::TimeSpan RestOptTime();  // for choosing the fighters; 0 while they can't be chosen
  static bool CanOption() { return RestOptTime() > base::TimeSpan(); }
  static bool IsEntering() { return myState == State::SemiEnter || myState == State::FinalEnter; }
  static bool IsFighting() { return myState == State::SemiProcess || myState == State::FinalProcess; }
  static bool isInFamilyWar();
  static bool IsExceedPrepareTime() { return isInFamilyWar() && IsFighting(); }
  static void Reset();

  // --- who meets whom (war_brackets.cpp)
  struct BattleFamiyInfo {
    int Id = 0;
    std::string Name;
    int Rank = 0;  // its slot, 1 to 4
  };
  using Names = base::List<std::pair<int, std::string>>;                       // of families, by their slots
  static inline base::OrderedMap<int, base::List<BattleFamiyInfo>> familyDic;  // group 1: slots 2 and 3; 2: 1 and 4
  static inline Names winnerList, oldWinnerList;                               // the finalists; earlier champions
  static inline std::string winnerFamily;
  static inline bool IsAudience = false;                             // the player only watches
  static const BattleFamiyInfo* SemiFinalist(int group, int place);  // or null
  static bool IsOfficer();                                           // the player leads its family, or is a deputy
  static bool IsFinalist(std::string_view family);
  static bool IsMemberofSemiCompetition();
  static bool IsMemberOfCompetition();  // of a finalist
  static bool IsLeaderOfSemiCompetition() { return IsMemberofSemiCompetition() && IsOfficer(); }
  static bool IsLeaderOfCompetition() { return IsMemberOfCompetition() && IsOfficer(); }
  static void OpenFamilyBattleEntry();  // when it is open already: Enter
  static void UpdateFamilyBattleEntry();
  static void Enter();
  static int GetDungeonID();                              // the semi-final of the player's family, or −1
  static void CheckWatch(base::Callback<void()> choose);  // `choose` runs when there are two battles to choose from
  static bool IsFamilyRewardEnable();                     // the week's reward hasn't been taken
  static void GetReward();

  static inline int RankType = 0;  // 3 or 4: the week of camp 1 or 2
  static inline base::List<base::Shared<FamilyInfo>> RankList;
  static inline base::Shared<FamilyInfo> RankOwnInfo = base::Make<FamilyInfo>();
  static void SendWeekRank(int type);

  // --- choosing the fighters (war_fighters.cpp)
  using Members = base::List<FamilyBattleMemberInfo>;
  static inline Members memberList, submitList;  // all whose pages have come; the chosen ones
  static inline bool isSubmitListChanged = false;
  static inline bool isSendMemberList = false;  // a page is on its way, or the last one has been reported
  static inline int curMemberPage = 0, totalMemberPage = 0;
  enum Order { ByPower = 1, OnlineFirst };
  static inline int sortFilter = ByPower;  // the server's order
  static inline bool sortFlag = true;      // ours: who is online first, else by power
  static Members Candidates();             // those who aren't chosen
  static void SortMemberList();
  static void OrderByOnline();
  static void OpenOptMember();  // asks for the next page; the reply opens the screen
  static void OpenMemberByFilter(int filter);
  static void SubmitMemberList();
  static void ClearSubmitList();  // forgets both lists
  static void ClearChange() { ClearSubmitList(); }

  // --- the battle (war_battle.cpp)
  struct BattleMemInfo {
    std::string Name;
    int Score = 0, Fid = 0;
  };
  struct BattleBuffInfo {
    float MaxTime, RestTime;  // milliseconds
  };
  struct BattleResult {
    int Score1, Score2;
    std::string FName1, FName2;
    int OwnScore, OwnCollect;
    base::List<BattleMemInfo> SourceRank, CollectRank;
    std::vector<UI::Reward> ScoreReward, FamilyReward;
    bool IsWin;
  };
  static inline Util::Vec2 scorePoint;  // holding it for CenterCD seconds scores CenterScore
  static inline double radius = 0;
  static inline float CenterCD = 0;
  static inline int CenterScore = 0;
  static inline bool isScoreLoading = false;  // the player is doing so
  static inline int myScore = 0, myCollection = 0, AudienceCnt = 0;
  static inline std::array<std::string, 2> FamilyNameList;
  static inline std::array<int, 2> FamilyScoreList{};
  static inline base::List<BattleMemInfo> top3Score, top3Collection;
  static inline base::OrderedMap<int, BattleBuffInfo> buffInfo;  // 1 to 3 of the first family, 4 to 6 of the second
  static inline BattleResult Result{};
  static inline bool IsDone = false;  // the result has come
  static void ShowBattleInfo();       // the player has arrived
  static void ForgetBattle();         // the player has left: the next one begins without these scores and buffs
  static void CheckScoreRange();      // every frame of the battle
  static void CheckSendScore();       // the time is up
  static void CollectItem(int goodsId);
  static void Request_OBReward();  // for watching
};
