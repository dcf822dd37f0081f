#pragma once
#include <array>

#include "config/world_types.h"
#include "features/camps/camp.h"
#include "net/awaited.h"
#include "net/subjects.h"

struct PKS_ZC_ACQUISITION_TASK;
struct PKS_ZC_CAMP_CANDIDATES;
struct PKS_ZC_CAMP_CELEBRITY;
struct PKS_ZC_CAMP_LEADERBOARD;
struct PKS_ZC_CAMP_RUNFOR;
struct PKS_ZC_CAMP_VOTE;
struct PKS_ZC_CAMP_WORSHIP;
struct PKS_ZC_CHANGE_TITLE;
struct PKS_ZC_GET_ACQUISITION_TASK;
struct PKS_ZC_JOININ_CAMP;
struct PKS_ZC_OPEN_CAMP_CELEBRITY;
struct PKS_ZC_OPEN_CAMP_WORSHIP;
struct PKS_ZC_OPEN_ELECTION;
struct PKS_ZC_REPLACE_CAMP;
enum class CurrenciesType;

template <class Message>
using CampReply = base::Callback<void(const Message&)>;

// Somebody who wants to lead the camp.
struct CampCandidates : base::Tracked {
  explicit CampCandidates(const PKS_ZC_CAMP_CANDIDATES& m);
  int Uid = 0, Power = 0, VoteCnt = 0, Prestige = 0;
  std::string Name, Job, Family, FaceUrl;

  void Vote(CampReply<PKS_ZC_CAMP_VOTE> answered);
  void OnVote(const PKS_ZC_CAMP_VOTE& m);

 private:
  CampReply<PKS_ZC_CAMP_VOTE> voteCallback;
};

// A line of a camp's leaderboard.
struct CampCelebrity {
  int Uid = 0, Rank = 0, Prestige = 0;  // the first has rank 0
  std::string Name, Job, FaceUrl;
};

// The two camps, and the player's place in them. A reply goes to the latest request of its kind.
class CampManager {
 public:
  // --- membership (camp_manager.cpp)
  static void Init(int camp, const base::List<int>& totems);  // how much each of the four totems is charged
  static std::array<base::Shared<Camp>, 2> campAry;           // camps 1 and 2, from the first Init on
  static base::Ref<Camp> CurCamp();                           // of the player; null until it has joined one
  static void UpdateCurCamp();              // the player's items, which charge its totems, have changed
  static base::Shared<CampTotem> curTotem;  // the one that was charged last
  static void OnCampTotemCharge(const PKS_ZC_TOTEM_CHARGED& m);
  static bool IsCampLeader;
  static void CampJoin(int campId, CampReply<PKS_ZC_JOININ_CAMP> answered);
  static void Random(CampReply<PKS_ZC_JOININ_CAMP> answered) { CampJoin(0, std::move(answered)); }
  static void ChangeCamp(int campId, CampReply<PKS_ZC_REPLACE_CAMP> answered);
  static void OnCampJoin(const PKS_ZC_JOININ_CAMP& m) { selCallback(m); }
  static void OnCampChange(const PKS_ZC_REPLACE_CAMP& m) { repCallback(m); }
  static void Forget();  // everything: the character has left

  static Row Config();
  static int ChangeCost() { return Config().GetInt("ReplaceCost"); }
  static int RandomReward() { return Config().GetInt("RandomReward"); }
  static int BlessingCntMax() { return Config().GetInt("BlessingMaxCount"); }
  static int CampCelebrityCount() { return Config().GetInt("CampCelebrityCount"); }
  static int CampWorshipCount() { return Config().GetInt("CampWorshipCount"); }
  static int CampDiamondWorshipCount() { return Config().GetInt("CampDiamondWorshipCount"); }
  static int EXPMaxCnt() { return Config().GetInt("TotemChargedCnt"); }  // charges that fill one bar
  static int DoneToday(CurrenciesType counter);                          // votes, worships, …

  // --- titles
  static std::string GetPeerage(int prestige);  // "" below the first one
  static std::string CampLvName();              // the player's
  static int NextPrestige();                    // for its next one; −1: it has the last
  static void OnChangeTitle(const PKS_ZC_CHANGE_TITLE& m);

  // --- offices (camp_offices.cpp)
  static void OpenElection(int page);  // from 1
  static void RequestNextElection();
  static void OnOpenElection(const PKS_ZC_OPEN_ELECTION& m);
  static base::OrderedMap<int, base::Shared<CampCandidates>> Candidates;  // by uid, as far as they have come
  static int TotalCandidatesCnt;
  static base::Shared<CampCandidates> curCandidates;  // who was voted for last
  static void OnCampVote(const PKS_ZC_CAMP_VOTE& m);
  static void RunFor();  // with other candidates it takes a fight, after which the list opens again
  static void OnCampRunFor(const PKS_ZC_CAMP_RUNFOR& m);

  static void OpenWorship();
  static void OnOpenWorship(const PKS_ZC_OPEN_CAMP_WORSHIP& m);
  static void Worship(bool isDiamond, CampReply<PKS_ZC_CAMP_WORSHIP> answered);
  static void OnWorship(const PKS_ZC_CAMP_WORSHIP& m) { worshipCallback(m); }

  static void OpenCelebrity();
  static void OnOpenCelebrity(const PKS_ZC_OPEN_CAMP_CELEBRITY& m);
  static void Celebrity(CampReply<PKS_ZC_CAMP_CELEBRITY> answered);  // takes the day's reward
  static void OnCelebrity(const PKS_ZC_CAMP_CELEBRITY& m) { celebrityCallback(m); }
  static bool isCelebrity, isGetCelebrityReward;
  static int celebrityRank;    // below 1: none
  static int celebrityOffset;  // places behind the celebrities
  static void LeaderBoard(int campId);
  static void OnLeaderBoard(const PKS_ZC_CAMP_LEADERBOARD& m);
  static int curCampId;  // the camp whose board was requested
  static base::List<CampCelebrity> celebrityList;

  // --- the building: a quest in which the player carries a gem, and has it blessed (camp_build.cpp)
  static int AcquisitionCount;                                              // such quests that it may still take today
  static int BlessingCount;                                                 // left in this one
  static int GemId, LastGemId;                                              // 1 white to 4 purple; below 1: none
  static std::string GemTip;                                                // what was last said of it
  static bool CanReceiveBuildMession();                                     // the camps build at this hour
  static std::string BuildOpenTime();                                       // "" while they do
  static bool ReceiveCampBuildQuest();                                      // false: it has one
  static void OnReceiveBuildMession(const PKS_ZC_GET_ACQUISITION_TASK& m);  // only refusals come
  static bool CanEnterCampBuildMap();                                       // or tells the player why not
  static bool CampBuildQuestDone();                                         // for today
  static void ShowBuildGem();  // over the player's head again, while it has the quest
  static void OnAcquisitionTask(const PKS_ZC_ACQUISITION_TASK& m);
  static void Reset() { LastGemId = 0; }
  static std::string GetGemColor(int gemId);  // in words

 private:
  static void SetGemTip();

  static inline int curCampIdx = -1;            // in campAry
  static inline Awaited openCelebrityFromCamp;  // the next list opens its screen, unlike one for the calendar
  static inline CampReply<PKS_ZC_JOININ_CAMP> selCallback;
  static inline CampReply<PKS_ZC_REPLACE_CAMP> repCallback;
  static inline CampReply<PKS_ZC_CAMP_WORSHIP> worshipCallback;
  static inline CampReply<PKS_ZC_CAMP_CELEBRITY> celebrityCallback;
  static inline const NET::Subjects ofWorships{worshipCallback};  // two kinds, for gold and for diamonds
};

namespace PLAYER {
extern Util::CampType campType;
inline bool IsAlreadyJoin() { return campType != Util::CampType::None; }
}  // namespace PLAYER
