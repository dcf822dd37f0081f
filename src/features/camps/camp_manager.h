#pragma once
#include "base/date_time.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/world_types.h"

class Actor;

struct CampTotem : base::Tracked {
  int EnergyCnt = 0;  // how often it was charged
  bool EnergyOver() const { return EnergyCnt > 200; }
  bool CheckNeedMaterial() const;  // the player has all that charging it takes
};

struct Camp : base::Tracked {
  int ID = 0;  // its row in "Camp"
  base::List<base::Shared<CampTotem>> totemList;
};

class CampManager {
 public:
  static void Init(int camp, const base::List<int>& totems);  // how much each of the four totems is charged
  static base::Ref<Camp> CurCamp();  // of the player; none until it has joined one
  static void UpdateCurCamp();       // the player's items have changed, with which its totems are charged
  static bool IsCampLeader;          // the player leads it
  static int BlessingCount;          // left for the building
  static int AcquisitionCount;       // buildings that the player may still take on today
  static int LastGemId;              // that it carried last
  static bool CanReceiveBuildMession();  // the camps build at this hour
  static int GemId;                  // that the player carries to build it
  static void ShowBuildGem();        // over the player's head, when the camp's building is done
  static void OpenElection(int page);
  static void OpenCelebrity();
  static void OpenWorship();
};

class CampBattleManager {
 public:
  static void Init();  // once
  enum class State { Clean, NotifyHall, NotifyNormal, Start, End };
  static State CurState();
  static bool IsBattleMap(int zoneID);  // −1: the present one
  static bool IsFamous;                 // the player is known from the camps' battle
  static bool CanEnterWorldMap(base::Ptr<Actor> actor);  // at this hour
  static base::DateTime CurCleanTime, CurRefreshTime;  // from then on the next battle is announced; its start
};

namespace PLAYER {
extern Util::CampType campType;
inline bool IsAlreadyJoin() { return campType != Util::CampType::None; }
}  // namespace PLAYER
