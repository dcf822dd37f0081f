#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "engine/core/math.h"
#include "engine/core/object.h"

// When a guide may begin: the cell "condition", such as "level:5|quest:1003|starttype:1".
struct TriggerInfo {
  explicit TriggerInfo(std::string_view condition = {});
  int LevelReq = -1, TaskReq = -1;  // the player's level, a quest that it has; −1: any
  // At any time; only when the player arrives somewhere or has seen a new feature; or only so in a dungeon.
  enum { Always = 0, OnArrival = 1, InDungeon = 2 };
  int StartType = -1;    // −1 as well: at any time
  int WrittenType = -1;  // the same, but it stays when that moment has come
  bool Met() const;
};

// A step that runs, or waits for its beginning. The row of the table "Guide" says what belongs to it.
struct GuideStepInfo {
  Row row;
  double Start = 0;                                                  // when it began; 0: not yet
  base::List<base::Ref<engine::Object>> OperationItem, SavedParent;  // what may be touched, and where it belongs
  base::List<int> SavedIndex;                                        // among its neighbours there
  base::List<engine::Vector3> SavedPlace;
  base::Ref<engine::Object> Eff1, Eff2, Tip;
  bool Eff1Created = false, Eff2Created = false, TipCreated = false, SoundCreated = false, MaskCreated = false;
  bool EventAdded = false, OpItemSet = false;
  float OperationStableTime = 0;  // for how long they have stood still
  engine::Vector3 StablePos{-1, -1, -1};
};

// Some steps that belong together.
struct GuideInfo : base::Tracked {
  int ID = 0, NextID = 0;  // below 1: the last one
  TriggerInfo Trigger;
  base::List<Row> mStepList;
  GuideStepInfo CurStep;
  int CurStepIndex = 0;
  void UpdateStepInfo(int index);
};

// The tutorial guide: darkens the screen, lets the player touch the one thing to do, and goes on when it is done. The
// server keeps how far the player is.
class GuideManager {
 public:
  static bool Begin;                            // the zone has finished loading
  static bool IsOver;                           // there is nothing left to show
  static bool RaidsOver;                        // its sweep step is done
  static base::Shared<GuideInfo> CurGuideInfo;  // or null
  static int CurGuideID;                        // the row of its step

  static bool HoldsScreens();  // a step is shown: no other screen may open by itself
  static bool WaitsForQuest(int questID);
  static bool CheckGuideTrigger(bool forLimit);  // forLimit: the player has just arrived, or seen a new feature

  static void Load();  // the table, and all from the beginning
  static void Clear();
  static void SetCurGuide(int id, bool isOver);
  static void Process();  // every frame

  // --- the end of a step
  static void GuideDone();
  static void GuideBack(int steps);
  static void LeaveZone();  // a step that is shown waits for its beginning again
  static void ArriveInZone();
  static void OnSkip();  // the rest of this guide

  // --- nothing in the game calls this
  static bool GetObtainPet();  // points the step at the second pet of the tree; as a check it never passes

 private:
  static void GuideDestory();
  static void MoveNextStep();
  static void MoveBackStep(int steps);
  static void MoveNextGuide();
  static void NodifyServer(bool over);
};
