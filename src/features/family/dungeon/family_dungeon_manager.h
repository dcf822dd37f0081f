#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ordered_map.h"
#include "ui/rewards.h"

struct PKS_ZC_FAMILY_DUNGEON_STATE;

// The chain of bosses that a family wears down together: how far it has come, the rankings of a stage, and the fight
// that goes on. The replies are in family_dungeon_replies.cpp.
class FamilyDungeonManager {
 public:
  using Rewards = std::vector<UI::Reward>;

  struct FamilyDungeonInfo {
    int ID = 0;
    bool RewardGot = false;
    int RestBlood = -1, MaxBlood = -1;                  // −1 until the server has sent them
    std::uint64_t MTotalDamage = 0, MSingleDamage = 0;  // the player's: of all its fights, and of this one
    int BattleMemCnt = 0;                               // how many fight there now
    std::string FastPassFamilyName, SingleTopDamangeName, TotalTopDamageName;
    bool HasReward() const;  // the boss is dead, the player has had a share in that and not yet its reward
  };
  struct DamageInfo {
    std::string Name;  // "": nobody holds this place
    int Rank = 0;
    std::string Hud, faceUrl;
    std::uint64_t Damage = 0;
    int Camp = 0, Uid = 0;
  };
  struct PassFamilyInfo {
    int Rank = 0;
    std::string FamilyName, CheifName;
    base::DateTime PassTime;
  };
  enum class RewardKind { KillBoss = 1, NormalPass, TopTen, FirPass };  // as "FamilyDungeonPreview" numbers them

  // --- the stages
  static inline base::OrderedMap<int, FamilyDungeonInfo> Infos;  // in the order of the table
  static inline int CurId = -1;                                  // the one that is open, or fought in
  static void InitStages();                                      // once the dungeons have been read
  static void UpdateStages(const base::List<PKS_ZC_FAMILY_DUNGEON_STATE>& states);
  static void UpdateNextDungeon();  // the boss of CurId has fallen
  static Rewards RewardsOf(int stage, RewardKind kind);
  static bool RedEvent();  // a reward waits
  static void Reset();

  static bool IsFamilyLevelUnlock(int familyLevel, int& needed);
  static bool IsActorLevelUnlock(int& needed);
  static bool CanBuyCnt();
  static int BattleTotalCnt();
  static int FirPassShowCnt();
  static int SingleShowCnt();

  // --- screens
  static bool OpenIfUnlocked(int familyLevel);  // or tells the player why not
  static void RequesetFamilyDungeonInfo();      // and opens the list of stages
  static void RequestDungeonInfo(int id);       // opens one of them
  static void RequestEnterBattle(int id);
  static void RequestReward(int id);

  // --- the rankings of CurId
  static inline base::List<PassFamilyInfo> PassedFamily;
  static inline base::List<DamageInfo> SingleDamage;
  static inline base::OrderedMap<int, DamageInfo> TotalDamage;  // by uid, as far as its pages have come
  static inline int TotalDamageRankCnt = 0;
  static DamageInfo MSingleHis, MFamilyHis;  // the player's own places
  static void RequestFastPassHistory();
  static void RequestSingleDamageHistory();
  static void RequestFamilyDamageRank();     // from its first page
  static void RequestFamilyDamageHistory();  // the next one

  // --- the fight
  static inline base::OrderedMap<int, DamageInfo> BattleMem;  // by uid
  static inline base::List<DamageInfo> BattleMemHis;          // the best single fights
  static inline bool LeaveFromRevive = false;                 // the player has fallen: it is revived after the result
  static bool IsInFamilyDungeon();
  static void AddDamage(int uid, const std::string& name, int damage);  // a blow at the boss
  static base::List<DamageInfo> SortBattleRank();                       // the best three
  static void ShowBattleInfo();
  static void ResetBattleInfo();
  static void RequestLeaveDungeon();   // asks for the result …
  static void RequesetLeaveConfirm();  // … after which the player goes
  static void RequestRevive();

 private:
  static void ResetDungeonState();
  static void UpdateState();
};
