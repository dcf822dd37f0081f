#pragma once
#include <array>
#include <string>
#include <string_view>

#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "net/awaited.h"
#include "player/reward_info.h"

struct Actor_Info;
struct PKS_ZC_INTERACTION_UIOPEN;
struct PKS_ZC_QUEST;
struct PKS_ZC_QUEST_DAILY;

// Kinds of quests: the column "Tag" of the table "Quest".
namespace QuestTag {
enum { Main = 1, Fashion, Branch, Activity, CampDaily = 11, Treasure = 12, CampBuild = 20 };
}

// A quest that the player has. The server alone decides how far it is.
class Quest : public base::Tracked {
 public:
  Quest() = default;
  explicit Quest(const PKS_ZC_QUEST& msg);
  void Update(const PKS_ZC_QUEST& msg);

  int ID = 0;
  Row data;                                                 // of the table "Quest"
  bool IsComplete = false;                                  // nothing is left to do but to hand it in
  Awaited isCommit;                                         // … and that was requested
  int CurCount = 0;                                         // how much of it is done
  int StarCount = 0;                                        // of a daily quest of the camp: more stars, more reward
  base::List<base::Shared<PLAYER::RewardInfo>> RewardList;  // experience, gold, items
  std::string Transformer_Type;  // the shape that the player's character has meanwhile, or ""

  // --- following it
  bool Pressed() const;      // its next step comes as soon as no blow is under way
  bool isLeft = false;       // the player has turned to something else since
  bool WrapPressed = false;  // … and is about to be teleported
  bool isCampQuest = false;  // … from the list of the camp, which comes back after the screen that the quest opens

  // Where the server may teleport the player to: before and after the work is done. A status of 0 means nowhere.
  enum { TRANS_NONE, TRANS_TRIGGER, TRANS_MONSTER, TRANS_GOODS };
  struct Transfer {
    int Status = TRANS_NONE, TargetID = 0;
  };
  std::array<Transfer, 2> TransStatus;
  bool NeedTransmit();  // there is such a place now; TransStatus knows it then

  // --- its row
  std::string Name() const { return data.GetString("caption_title"); }
  int Type() const { return data.GetInt("Tag"); }
  std::string Objective() const { return data.GetString("caption_objective"); }
  std::string Complete() const { return data.GetString("caption_complete"); }
  std::string Detail() const { return data.GetString("Detail"); }
  std::string TargetID() const { return data.GetString("prog_id1"); }
  int TotalCnt() const { return data.GetInt("prog_arg1"); }
  bool IsKillType() const { return data.Get("prog_type1") == "KILL"; }
  bool IsCollectType() const { return data.Get("prog_type1") == "COLLECT"; }
  bool IsRechargeType() const { return data.Get("prog_type1") == "OPEN_RECHARGE"; }
  bool IsActivityType() const { return Type() == QuestTag::Activity; }
  bool CanShow() const { return true; }

  // --- requests; the answers are ordinary messages about the quest
  void Refresh() const;          // draws its stars anew
  void Commit() const;           // hands it in
  static int CampRefreshCost();  // diamonds, once the free ones are used up

  // --- nothing in the game calls these
  int RoleLevel() const { return data.GetInt("RoleLv"); }
  static int CampRefreshFreeTime();

 private:
  void InitReward();
  void InitReward(const PKS_ZC_QUEST_DAILY& daily);
};

// All quests of the player.
class QuestManager {
 public:
  static base::OrderedMap<int, base::Shared<Quest>> questDic;      // by id, as they came
  static base::OrderedMap<int, base::Shared<Quest>> campDailyDic;  // the camp's daily ones are apart
  static base::Shared<Quest> curMainQuest, campBuildQuest;         // or null

  static void Init(const base::List<PKS_ZC_QUEST>& quests, const base::List<PKS_ZC_QUEST>& campQuests);
  static void Reset();
  static void UpdateQuest(const PKS_ZC_QUEST& msg);              // the server reports how far one is
  static void OnComplete(const PKS_ZC_INTERACTION_UIOPEN& msg);  // one was handed in
  static void RemoveQuest(int quest_id);
  static void RemoveCampBuildQuest();
  static void ReflushQuestUI();  // on the HUD
  static void ReflushOrder();    // of the camp's quests: the complete ones first

  // The player's character goes on with the quest by itself, half a second after news of it, unless the player wishes
  // something else meanwhile.
  static void GoOn(const base::Shared<Quest>& quest, const PKS_ZC_QUEST& msg, bool afterWrap = false);
  static engine::Routine CheckAutoContinueQuest(base::Shared<Quest> quest, PKS_ZC_QUEST msg, bool afterWrap);
  static void CheckStopAutoCommit(int questID);

  // --- questions
  static bool ExistQuest(int quest_id) { return questDic.Contains(quest_id); }
  static std::int64_t Progress();      // changes with the player's quests, but for the camp's; for IPanel::Follow
  static bool RedDot();                // a quest of the camp can be handed in
  static bool IsCampDailyQuestOpen();  // for this character
  static base::Shared<Quest> FindCampCrystalTask();            // the building of the camp, or null
  static base::Shared<Quest> FindCampFlagTask(bool& allDone);  // one with flags still to take, or null
  static std::string GetLevelLimitTips();                      // about the next feature, or ""; sets LimitIcon
  static std::string LimitIcon;
  // An NPC or goods without quests, or with one that the player follows.
  static bool IsContainsNPCQuest(const Actor_Info& info);
  static base::Shared<Quest> GetCompleteBrunchQuestByNPCName(std::string_view npc_name);
  static base::Shared<Quest> GetCompleteTreasureQuestByNPCName(std::string_view npc_name);
  static base::List<base::Shared<PLAYER::RewardInfo>> GetRewardList(const base::List<int>& ids,
                                                                    const base::List<int>& nums);

  // --- treasure maps: on the way to the place, digging there, and monsters that may come of it
  static void StartTreasure(int itemId, int mapID, engine::Vector3 targetPos);
  static void FindTreasureFinish();        // the digging is over
  static void CheckTreasureType3Finish();  // one of the monsters is dead
  static bool FindTreasureState, IsTreasuring;
  static bool SearchesHere();      // false on the way to the treasure's zone
  static bool isTreasureComplete;  // what was found is on show: the quests wait
  static bool isHuntLeft;          // for something else since the last find: the next map waits for the player
  static engine::Vector3 treasurePos;
  static int ItemId;             // the map
  static int TreasureMonsterID;  // to be slain; −1: none
  static int MonsterCount, CurKillCnt, EventID;

  // --- nothing in the game calls this
  // The first that is complete and to be handed in there; or null.
  static base::Shared<Quest> GetCompleteQuestByNPCName(std::string_view npc_name);
};

namespace PLAYER {
extern bool questRemoveFlag;  // one has gone: the list begins at its top again

// --- following one: following.cpp alone changes what is kept of it
extern const base::Shared<Quest>& curQuestInfo;      // the one that is followed now
extern const bool& AutoCommitQuest;                  // news of quests leads the character on
void FollowQuest(const base::Shared<Quest>& quest);  // the player has chosen it
void SetOutFor(base::Shared<Quest> quest);           // a journey for it begins
void GoOwnWay();                                     // the player steers, or taps the ground or somebody
void HoldStep();                                     // the next step isn't taken: a thumb has been laid down
void KeepFollowing();                                // the quests have new records; without one, the camp's building
void LetQuestsLead(bool may);
void OnPressQuest();  // takes the next step of it
void OnPressDo();     // the same, and the character goes on fighting by itself
bool WrapInSameMap(const Quest::Transfer& info);
void UpdateKillMonsterList();                     // the monsters that the quests ask to slay
bool IsQuestMonster(std::string_view monster);    // a quest asks to slay it
extern bool NeedWrap;                             // a teleport has been requested
extern int WrapToWorldMapIndex;                   // to that place of the world map; −1: to where the quest leads
extern base::Ref<engine::Object> SearchTreasure;  // shows that the player walks to a treasure; null otherwise

// --- nothing in the game calls these
void OnPressQuestWrap(int questID);  // teleports first, where the work lies on a map
engine::Routine SendQuestWrap(float delayTime, int targetID, int wrapType);
}  // namespace PLAYER
