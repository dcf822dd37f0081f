#pragma once
#include <array>
#include <map>
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"

class TurntableScreen;

// The four wheels. A group is also the page of the screen that shows it.
namespace DrawGroup {
enum { Normal = 1, Advanced, DiamondNor, DiamondAdv };
constexpr bool IsKnown(int group) { return group >= Normal && group <= DiamondAdv; }
constexpr bool ForDiamonds(int group) { return group >= DiamondNor; }
constexpr bool IsAdvanced(int group) { return group == Advanced || group == DiamondAdv; }
}  // namespace DrawGroup

// Somebody has won something.
struct LuckDrawMsg {
  std::string PlayerName;
  Row slot;
  int ItemNum = 0;
  std::string Text() const;
};

// How an arrow moves, in seconds and degrees.
struct WheelMotion {
  float StartDuring = 0, StartTotalAngle = 0;  // the fast phase
  float StopDuring = 0, StopDuringAngle = 0;   // slowing down, and the whole turns that it takes beside
  float AutoDetal = 0, AutoTenDetal = 0;       // pauses between automatic draws, and between those of ten
};

// A set of wheels. Each row of its table is an event with two windows: in one, what was recharged buys draws; in the
// other, diamonds do. The server decides every draw.
class Turntable {
 public:
  explicit Turntable(bool isNew) : m_isNew(isNew) {}

  // --- the event of now, or none
  Row LuckDrawData() { return Current(m_windows[0], "StartDate", "EndDate"); }
  Row DiamondLuckDrawData() { return Current(m_windows[1], "DiamondStartDate", "DiamondEndDate"); }
  bool IsOpen() { return bool(LuckDrawData()); }
  bool IsDiamondOpen() { return bool(DiamondLuckDrawData()); }

  // Takes all below from it. Without one there are no slots, and the rest stays.
  void Init();
  struct Window {
    base::DateTime start, end;  // both belong to it
    Row event;
  };
  Window RechargeWindow, DiamondWindow;
  WheelMotion Motion;
  const base::List<Row>& Slots(int group) const { return m_slots.at(group - 1); }  // in the order of their sectors
  Row Slot(int id) const;                                                          // or none

  // --- for what was recharged
  int NormalAddCost = 100, AdvancedAddCost = 1000;
  int AddCost(int group) const { return DrawGroup::IsAdvanced(group) ? AdvancedAddCost : NormalAddCost; }
  int RestTime(int group) const;    // draws that are earned
  int DiffToNext(int group) const;  // what the next one still takes

  // --- for diamonds
  int DiamondNormalCost = 100, DiamondAdvancedCost = 500;
  std::int64_t DiamondTenNormalCost = 1000, DiamondTenAdvancedCost = 5000;
  static bool HasFreeDraw();         // today's first single one on the normal wheel
  int SinglePrice(int group) const;  // of today's next single draw
  std::int64_t TenPrice(int group) const;

  // --- winners, the oldest first
  static constexpr int MaxShowNum = 20;
  const base::List<LuckDrawMsg>& Winners(int group) const { return m_winners.at(group - 1); }
  void AddWinner(int group, LuckDrawMsg winner);
  void ClearWinners(int group) { m_winners.at(group - 1).clear(); }

  static void RequestRewardsList(int group);  // the answer opens that wheel
  static void RequestStartReward(int group, bool isTen);
  void OnRecRewardsList(int group);
  void OnRecReward(int group, int slotId, bool isTen);
  base::Ptr<TurntableScreen> ShownScreen(int group) const;  // or none

 private:
  Row Current(base::List<Window>& windows, const char* start, const char* end);
  base::DateTime Bound(const Row& event, const char* column) const;
  const char* ScreenOf(int group) const;

  const bool m_isNew;
  std::array<base::List<Window>, 2> m_windows;  // worked out once
  std::array<base::List<Row>, 4> m_slots;
  std::array<base::List<LuckDrawMsg>, 4> m_winners;
  std::map<int, int> DiamondNormalSingle, DiamondAdvancedSingle;  // prices of the day's first draws, by their number
};

// The classic set, whose windows are dates.
namespace LuckDraw {
Turntable& Inst();
Row SlotInForce(int id);  // of the set that the server speaks of now, or none
void CheckEnable();       // every frame: the entry of a window that has closed leaves the HUD
void UpdateScreens();     // the wheels that are shown, after a status of recharging
// A win that is announced: a line on its wheel, while that is shown.
void ShowWinner(int noticeType, const std::string& player, int slotId, int count);
}  // namespace LuckDraw

// That of a young server, in days since its opening. While its diamond window lasts, all answers are about it.
namespace LuckyDrawNew {
Turntable& Inst();
}
