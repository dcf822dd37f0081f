#pragma once
#include <optional>
#include <string>

#include "features/welfare/activity_box.h"
#include "features/welfare/activity_quest.h"
#include "net/subjects.h"

class IPanel;
struct PKS_ZC_QUEST;

// The day's liveness: the quests that earn it and the chests that it opens. The server counts; this is a copy.
class ActivityManager {
 public:
  static inline int curActivityValue = 0;
  static bool IsHaveRedDot();  // a chest can be opened, or the stamina of these hours waits
  static void Reset();

  // --- quests
  static inline base::List<base::Shared<ActivityQuest>> questList;
  static void Invalidate(const Row& quest, const PKS_ZC_QUEST& msg);  // a new one, or how far one is
  static base::Shared<ActivityQuest> GetQuest(int id);                // or null
  static void SortQuestList();
  static base::Ptr<IPanel> OpenWipeoutObtain();  // where tickets for sweeps are to be had, if anywhere

  // --- chests: five, or none for a level without a band in "ActivityReward"
  static inline base::List<base::Shared<ActivityBox>> boxList;
  static void InitBoxList(std::string_view boxState);  // a character for each: "0" while it is closed
  static void CheckBoxState();                         // makes them anew, for the player's level
  static base::Shared<ActivityBox> CurBox();           // the one that a claim is about, or null
  static base::Shared<ActivityBox> PreBox();           // the first that isn't opened, or null
  static int ActivityValueMax();
  static bool CanOpenBox();

  // --- claims
  static inline base::Shared<ActivityQuest> curQuest;  // the one whose claim waits for its answer
  static inline const NET::Subjects ofClaims{curQuest};
  static void OnGetReward(const PKS_ZC_GET_ACTIVITY_REWARD& m);  // for a chest, a quest, or else a member's card
  static int CardDays();                                         // how long a month's card lasts

 private:
  static inline std::optional<std::string> curBoxState;
};
