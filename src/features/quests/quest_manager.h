#pragma once
#include <array>
#include <string>
#include <string_view>

#include "base/list.h"
#include "base/ordered_map.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "engine/object.h"
#include "engine/routine.h"
#include "player/reward_info.h"

struct Actor_Info;
struct PKS_ZC_QUEST;

// A quest that the player follows.
class Quest : public base::Tracked {
 public:
  int ID = 0;
  Row data;  // of the table "Quest"
  bool Pressed = false;      // the player has begun to follow it: the character walks by itself
  bool WrapPressed = false;  // … and is about to be teleported
  bool IsComplete = false;   // nothing is left to do but to hand it in
  bool isCommit = false;     // … and that was asked for
  bool CanShow() const { return true; }
  std::string Name() const { return data.GetString("caption_title"); }
  std::string Objective() const { return data.GetString("caption_objective"); }
  std::string Complete() const { return data.GetString("caption_complete"); }
  int TotalCnt() const { return data.GetInt("prog_arg1"); }
  bool IsActivityType() const { return data.GetInt("Tag") == 4; }
  int CurCount = 0;          // how much of it is done
  base::List<base::Shared<PLAYER::RewardInfo>> RewardList;
  bool IsKillType() const;
  std::string Transformer_Type;  // the shape that the player's character has meanwhile, or ""

  // Where the server may teleport the player to: before and after the work is done. A status of 0 means nowhere.
  struct Transfer {
    int Status = 0, TargetID = 0;
  };
  std::array<Transfer, 2> TransStatus;
};

class QuestManager {
 public:
  static base::OrderedMap<int, base::Shared<Quest>> questDic;       // by id, as they came
  static base::OrderedMap<int, base::Shared<Quest>> campDailyDic;  // of these the camp's daily ones
  static base::Shared<Quest> FindCampCrystalTask();              // the building of the camp, or none
  static base::Shared<Quest> FindCampFlagTask(bool& allDone);    // one with flags still to take, or none
  static std::string GetLevelLimitTips();  // about the next feature, or ""; sets LimitIcon
  static std::string LimitIcon;
  static base::Shared<Quest> curMainQuest, campBuildQuest;  // or none
  static void UpdateQuest(const PKS_ZC_QUEST& msg);  // the server says how far one is
  static engine::Routine CheckAutoContinueQuest(base::Shared<Quest> quest, PKS_ZC_QUEST msg, bool afterWrap);
  // An NPC or goods without quests, or with one that the player follows.
  static bool IsContainsNPCQuest(const Actor_Info& info);

  // The first of that kind that is complete and to be handed in there; or none.
  static base::Shared<Quest> GetCompleteBrunchQuestByNPCName(std::string_view npc_name);
  static base::Shared<Quest> GetCompleteTreasureQuestByNPCName(std::string_view npc_name);

  // Hunting for treasure: on the way, digging, and just done with it.
  static bool FindTreasureState, IsTreasuring, isTreasureComplete;
  static int TreasureMonsterID;  // to be slain for it; −1: none
  static void CheckTreasureType3Finish();
  static void FindTreasureFinish();  // the digging is over
  static engine::Vector3 treasurePos;  // where it lies
  static void RemoveCampBuildQuest();
};

namespace PLAYER {
extern int secondQuestId;     // of the side quest that is followed; 0 for none
extern bool is_invalidate_quest;
void ClearQuestList();
extern bool questRemoveFlag;  // one has gone: the list begins at its top again
void UpdateKillMonsterList();  // whom the quests ask to slay
void AddQuest(const PKS_ZC_QUEST& quest);
extern base::Shared<Quest> curQuestInfo;  // the one that is followed now
void OnPressQuest();                      // takes the next step of it
bool IsQuestMonster(std::string_view monster);  // a quest asks to slay it
extern bool NeedWrap;                     // a teleport has been asked for
extern int WrapToWorldMapIndex;           // to that place of the world map; −1: to where the quest leads
extern base::Ref<engine::Object> SearchTreasure;  // shows that the player walks to a treasure; none otherwise
}
