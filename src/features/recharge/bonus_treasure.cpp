/*
 * Works out which term of the recharge event is running, which steps it has and how far the player
 * has got. Update looks up the term in the tables and keeps its dates and steps in static members
 * that the other functions read, so it has to run before them. The server's numbers enter through
 * the second Update and OnGet, which redraw the screen; CheckVisible decides about the entry on
 * the HUD.
 */
#include "features/recharge/bonus_treasure.h"

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/messages/recharge.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

int s_lastTreasureTerm = 0;

bool NowWithin(DateTime start, DateTime end) {
  const DateTime now = RefreshTimer::GetSyncTime();
  return start <= now && now <= end;
}

// Without its three steps there is no event.
bool TreasureRuns(DateTime start, DateTime end) {
  return BonusTreasure::dataList.Count() >= BonusTreasure::Steps && NowWithin(start, end);
}

void RedrawTreasure() {
  if (auto screen = UI::FindPanel("Panel_BonusTreasure")) screen->Invalidate();
}

}  // namespace

void BonusTreasure::Update() {
  auto terms = DataListManager::inst.GetDataList("BonusTreasure");
  auto steps = DataListManager::inst.GetDataList("BonusTreasureExt");
  if (!terms || !steps) return;
  int id = 0;
  for (Row term : *terms) {
    auto date = [&](const char* column) { return DateTime::Parse(term.Get(column)); };
    const DateTime start1 = date("RechargeStartDate"), end1 = date("RechargeEndDate");
    const DateTime start2 = date("ReceiveStartDate"), end2 = date("ReceiveEndDate");
    // Reaches from the start of recharging to the end of the dividend, so a gap between the two
    // periods still belongs to the term.
    if (!start1 || !end1 || !start2 || !end2 || !NowWithin(start1, end2)) continue;
    id = term.ID();
    std::tie(StartTime1, EndTime1, StartTime2, EndTime2) = std::tie(start1, end1, start2, end2);
  }
  // With no term running, id is 0 and the steps loaded last stay. The same term isn't loaded twice
  // either.
  if (id <= s_lastTreasureTerm) return;
  s_lastTreasureTerm = id;
  dataList.clear();
  for (Row step : *steps)
    if (step.GetInt("time") == id) dataList.push_back(step);
}

void BonusTreasure::Update(int current_treasure, int current_treasure_receive) {
  currentTreasure = current_treasure;
  currentTreasureReceive = current_treasure_receive;
  Update();
  RedrawTreasure();
}

void BonusTreasure::OnGet(const PKS_ZC_GET_BONUS_TREASURE& m) {
  if (m.Result != PKS_ZC_GET_BONUS_TREASURE::RESULT::SUCCESS) return;
  UI::FloatingBox(Format(TEXT::MESSAGE("ResourceDiamond"), m.Diamond));
  // Added in 64 bits, so the sum can't overflow before Saturate limits it.
  currentTreasureReceive = Saturate(currentTreasureReceive + std::int64_t{1});
  RedrawTreasure();
}

void BonusTreasure::CheckVisible() {
  Update();
  if (auto hud = UI::Hud(); hud && hud->function) hud->function->ShowBonusTreasure(TreasureRuns(StartTime1, EndTime2));
}

void WorldBegins::BonusTreasure() { ::BonusTreasure::CheckVisible(); }

void DailyReset::BonusTreasure() { ::BonusTreasure::Refresh(); }

void BonusTreasure::Refresh() {
  CheckVisible();
  RedrawTreasure();
}

bool BonusTreasure::IsRechargePeriod() {
  Update();
  return TreasureRuns(StartTime1, EndTime1);
}

bool BonusTreasure::IsDividendPeriod() { return TreasureRuns(StartTime2, EndTime2); }

std::string BonusTreasure::RechargeRestTime() {
  const TimeSpan left = EndTime1 - RefreshTimer::GetSyncTime();
  return Format("{0}天{1}小时{2}分", left.Days(), left.Hours(), left.Minutes());
}

int BonusTreasure::StepsReached() {
  // Goes down from the highest step, so Money has to rise from row to row. With 100, 500 and 1000,
  // a recharge of 600 fails the third and meets the second: 2.
  int reached = std::min(Steps, dataList.Count());
  while (reached > 0 && currentTreasure < dataList[reached - 1].GetInt("Money")) --reached;
  return reached;
}

std::string BonusTreasure::Step() {
  return TEXT::LABEL(StepsReached() > 0 ? Format("BonusStep{0}", StepsReached()) : "nothing");
}

int BonusTreasure::DailyDiamond() { return StepsReached() > 0 ? dataList[StepsReached() - 1].GetInt("Diamond") : 0; }
// The first day counts at once: 1 hour after the start gives 0 + 1, and 25 hours give 1 + 1 = 2.
int BonusTreasure::CanGetCount() { return (RefreshTimer::GetSyncTime() - StartTime2).Days() + 1; }
int BonusTreasure::TotalDays() { return (EndTime2 - StartTime2).Days(); }

float BonusTreasure::Progress() {
  constexpr float marks[] = {0, 0.313f, 0.644f, 1};
  const int reached = StepsReached();
  if (reached >= std::min(Steps, dataList.Count())) return marks[reached];
  const double from = reached > 0 ? dataList[reached - 1].GetInt("Money") : 0, to = dataList[reached].GetInt("Money");
  // The share of the way to the next step, placed between two marks. With steps of 100, 500 and
  // 1000, 600 gives 100 / 500 = 0.2, and 0.644 + 0.2 * 0.356 is about 0.715. Two equal steps would
  // divide by zero.
  const double part = to > from ? (currentTreasure - from) / (to - from) : 0;
  return marks[reached] + static_cast<float>(part) * (marks[reached + 1] - marks[reached]);
}
