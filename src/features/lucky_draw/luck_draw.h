#pragma once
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

// A prize on a wheel.
struct LuckyDrawRewardInfo {
  std::string Type;  // "pet", "card" or "currency"
  int Id = 0, Num = 0;
  int XMLId = 0;  // its row among the slots
  std::string TipLabel;
};

// Somebody has won something.
struct LuckDrawMsg {
  LuckDrawMsg(std::string player, int itemId, int count, std::string format);
  std::string Text() const;

  std::string PlayerName, ItemName;
  int ItemId, ItemNum;
  std::string Dec;  // takes the player, the prize and how many

  static inline int TotalToken = 0;
  int Token = ++TotalToken;  // the greater, the newer
  bool Show = true;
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
  Row LuckDrawData() { return Current(turntableList, "StartDate", "EndDate"); }
  Row DiamondLuckDrawData() { return Current(diamondTurntableList, "DiamondStartDate", "DiamondEndDate"); }
  bool IsOpen() { return bool(LuckDrawData()); }
  bool IsDiamondOpen() { return bool(DiamondLuckDrawData()); }
  bool IsOver(int group);

  // Takes all below from it. Without one there are no slots, and the rest stays.
  void Init();
  void Reset();                           // no slots, and no prices of the day's first draws
  base::List<Row> CurActivityDataList();  // the slots of the events of now
  base::DateTime StartTime, EndTime;      // both belong to the window
  base::DateTime DiamondStartTime, DiamondEndTime;
  WheelMotion Motion;

  // --- slots, in the order of their sectors
  using Prizes = base::List<LuckyDrawRewardInfo>;
  Prizes NormalList, AdvancedList, DiamondNormalList, DiamondAdvancedList;
  Prizes& Slots(int group);
  Row Slot(int id) const;  // or none
  std::string GetRewardName(int id) const;
  int GetRewardId(int id) const { return Slot(id).GetInt("ItemsID"); }
  int GetRewardNum(int id) const { return Slot(id).GetInt("Num"); }
  std::string GetRewardDec(int id) const { return Slot(id).GetString("Dec"); }
  bool ShowInPanel(int id) const { return Slot(id) && Slot(id).GetInt("ShowInPanel") != 0; }  // among the winners
  bool Show(int id) const { return Slot(id) && Slot(id).GetInt("ShowAnnounce") != 0; }        // to everybody

  // --- for what was recharged
  int NormalAddCost = 100, AdvancedAddCost = 1000;
  int AddCost(int group) const { return DrawGroup::IsAdvanced(group) ? AdvancedAddCost : NormalAddCost; }
  int RestTime(int group) const;    // draws that are earned
  int DiffToNext(int group) const;  // what the next one still takes
  int NormalRestTime() const { return RestTime(DrawGroup::Normal); }
  int AdvancedRestTime() const { return RestTime(DrawGroup::Advanced); }

  // --- for diamonds
  int DiamondNormalCost = 100, DiamondAdvancedCost = 500;
  int DiamondNormalDiscount = 98, DiamondAdvancedDiscount = 490;  // one draw of ten
  std::int64_t DiamondTenNormalCost = 1000, DiamondTenAdvancedCost = 5000;
  static int DiamondNorSingleTime();  // the number of today's next single draw, from 1
  static int DiamondAdvSingleTime();
  static bool HasFreeDraw() { return DiamondNorSingleTime() == 1; }
  int SinglePrice(int group) const;  // of today's next single draw
  std::int64_t TenPrice(int group) const;

  // --- winners, the oldest first
  static constexpr int MaxShowNum = 20;
  using Notices = base::List<LuckDrawMsg>;
  Notices MsgNormalList, MsgAdvancedList, MsgDiamondNormalList, MsgDiamondAdvancedList;
  Notices& Winners(int group);
  const Notices& SortReward(int group);  // keeps the newest
  void OnUpdateRewardList(int group);    // … and shows them on their wheel

  static void RequestRewardsList(int group);  // the answer opens that wheel
  static void RequestStartReward(int group, bool isTen);
  static bool IsDrawing();  // its answer may still come
  void OnRecRewardsList(int group);
  void OnRecReward(int group, int slotId);
  base::Ptr<TurntableScreen> ShownScreen(int group) const;  // or null

  // --- nothing in the game calls these
  // The screen uses DiffToNext.
  int NormalDiffToNext() const { return DiffToNext(DrawGroup::Normal); }
  int AdvancedDiffToNext() const { return DiffToNext(DrawGroup::Advanced); }

 private:
  struct Window {
    base::DateTime start, end;
    Row event;
  };
  Row Current(base::List<Window>& windows, const char* start, const char* end);
  base::DateTime Bound(const Row& event, const char* column) const;
  static base::DateTime DateTimeParse(std::string_view text) { return base::DateTime::Parse(text); }
  static base::DateTime CheckCurTime(int days);  // since the server opened
  static bool OrderByToken(const LuckDrawMsg& one, const LuckDrawMsg& other) { return one.Token < other.Token; }
  const char* ScreenOf(int group) const;

  const bool m_isNew;
  base::List<Window> turntableList, diamondTurntableList;         // worked out once for each server
  base::DateTime m_opening;                                       // the day from which a young one's are counted
  std::map<int, int> DiamondNormalSingle, DiamondAdvancedSingle;  // prices of the day's first draws, by their number
};

// The classic set, whose windows are dates.
namespace LuckDraw {
Turntable& Inst();
Turntable& InForce();  // the set that the server speaks of now
void CheckEnable();    // every frame: the entry of a window that has closed leaves the HUD
void UpdateScreens();  // the wheels that are shown, after a status of recharging
// A win that is announced: a line on its wheel, while that is shown.
void ShowWinner(int noticeType, const std::string& player, int slotId, int count);
}  // namespace LuckDraw

// A young server's set, whose windows are days since its opening. In its diamond window, all answers are about it.
namespace LuckyDrawNew {
Turntable& Inst();
}
