#include "features/welfare/activity_quest.h"

#include "app/refresh_timer.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "net/messages/welfare.h"
#include "net/requests/welfare.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/function_router.h"
#include "player/limit_id.h"
#include "player/verification.h"

namespace {

Row Recovery(int id) { return DataListManager::inst.GetData("RecoveryConfig", id); }

// "12:00|14:00"; the minutes don't count.
StaminaWindow GetTimeAry(int index, DateTime day) {
  const auto hour = [&](std::string_view time) { return day.Date().AddHours(ToInt(time.substr(0, time.find(':')))); };
  const std::string_view hours = Recovery(2 * index + 2).Get("RecValue");
  return {index, Recovery(2 * index + 1).GetInt("RecValue"), hour(hours), hour(hours.substr(hours.find('|') + 1))};
}

int FieldOf(std::string_view cell, std::size_t place) {
  const auto fields = Split(cell, ":");
  return place < fields.size() ? ToInt(fields[place]) : 0;
}

PKS_CZ_GET_ACTIVITY_REWARD::ActivityType ClaimOfKind(int kind) {
  using enum PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;
  switch (kind) {
    case ActivityQuest::SweepTickets: return WipeOut;
    case ActivityQuest::MonthCard: return DiamondMonth;
    case ActivityQuest::WeekCard: return DiamondWeek;
    default: return Physical;
  }
}

}  // namespace

ActivityQuest::ActivityQuest(const Row& row, int id, int count)
    : Id(id),
      Name(row.GetString("caption_title")),
      Value(row.GetInt("ActivityValue")),
      ActiveType(row.GetInt("ActivityType")),
      Count(count),
      CountMax(row.GetInt("prog_arg1")),
      FirOrder(FieldOf(row.Get("Order"), 0)),
      Order(FieldOf(row.Get("Order"), 1)) {
  if (ActiveType == Elsewhere) PanelID = FieldOf(row.Get("Guide"), 1);
  else if (ActiveType >= Stamina && ActiveType <= ExpDungeon) Invalidate(count);
}

void ActivityQuest::Invalidate(int count) {
  Count = count;
  FollowCount();
  if (ActiveType == ExpDungeon) FollowHuntingTime();
  onInvalidateFinish();
}

void ActivityQuest::InitState() {
  if (ActiveType == ExpDungeon) FollowHuntingTime();
  if (ActiveType != Elsewhere) return;
  FollowCount();
  if (MyState == ActivityState::Active && !PLAYER::CheckResponseFunctionOpen(PanelID, OpenLevel, OpenTaskId))
    MyState = ActivityState::Lock;
}

void ActivityQuest::FollowCount() { MyState = Count == CountMax ? ActivityState::Finish : ActivityState::Active; }

void ActivityQuest::FollowHuntingTime() {
  if (!Verification::Verify(LIMIT::OfflineDungeon)) {
    MyState = ActivityState::Lock;
    OpenLevel = Verification::GetLimitLevel(LIMIT::OfflineDungeon);
    OpenTaskId = Verification::GetLimitTask(LIMIT::OfflineDungeon);
    return;
  }
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::PVESeconds);
  const int allowed = ConstConfig().GetInt("PveExpTime");
  const bool isOver = PLAYER::HeldCoin(CurrenciesType::PveExpTime) >= allowed;
  Count = isOver ? 1 : 0;
  MyState = isOver ? ActivityState::Finish : ActivityState::Active;
}

bool ActivityQuest::ComesBefore(const ActivityQuest& other) const {
  const auto leads = [](const ActivityQuest& quest) { return quest.FirOrder == 1 && quest.Order == 1; };
  const auto rank = [](const ActivityQuest& quest) {
    return quest.MyState == ActivityState::Active ? 0 : quest.MyState == ActivityState::Lock ? 1 : 2;
  };
  if (leads(*this) || leads(other)) return leads(*this);
  if (FirOrder == other.FirOrder) return std::pair(rank(*this), Order) < std::pair(rank(other), other.Order);
  if (std::min(FirOrder, other.FirOrder) != 1 || std::max(FirOrder, other.FirOrder) != 2) return false;
  const ActivityQuest& ofSecondGroup = FirOrder == 2 ? *this : other;
  return ofSecondGroup.MyState == ActivityState::Active ? Order < other.Order : FirOrder == 1;
}

std::string ActivityQuest::ResCnt() const {
  constexpr int MonthCardDiamonds = 10, WeekCardDiamonds = 12;
  switch (ActiveType) {
    case Stamina: return ToText(StaminaWindow::GetCurTimeAry().value_or(GetTimeAry(0, {})).amount);
    case SweepTickets: {
      const Row vip = Actor_Info::VIPData();
      const auto left =
          std::int64_t{vip.GetInt("WipeoutObtainFreq")} - PLAYER::HeldCoin(CurrenciesType::WipeoutObtainFreq);
      return Format("{0}x{1} (VIP{2})", TEXT::LABEL("RAIDTickets"), left, vip.ID());
    }
    case MonthCard: return ToText(Recovery(MonthCardDiamonds).GetInt("RecValue"));
    case WeekCard: return ToText(Recovery(WeekCardDiamonds).GetInt("RecValue"));
    default: return "";
  }
}

int ActivityQuest::RestDay() { return PLAYER::HeldCoin(CurrenciesType::DiamondObtainFreq); }
int ActivityQuest::WeekRestDay() { return PLAYER::HeldCoin(CurrenciesType::WeekDiamondObtainFreq); }

void ActivityQuest::GetRes(ActivityReply reply) {
  resCallback = std::move(reply);
  NET::GAME_REQ::Request_ActivityGetReward(ClaimOfKind(ActiveType));
}
bool ActivityQuest::IsAnsweredBy(const PKS_ZC_GET_ACTIVITY_REWARD& m) const {
  return static_cast<int>(m.Type) == static_cast<int>(ClaimOfKind(ActiveType));
}
void ActivityQuest::GetResResult(const PKS_ZC_GET_ACTIVITY_REWARD& m) { std::exchange(resCallback, nullptr)(m); }

// --- the hours of stamina

std::array<StaminaWindow, 3> StaminaWindow::TimeList(DateTime day) {
  return {GetTimeAry(0, day), GetTimeAry(1, day), GetTimeAry(2, day)};
}

std::optional<StaminaWindow> StaminaWindow::GetCurTimeAry(DateTime now) {
  for (const StaminaWindow& window : TimeList(now))
    if (window.start <= now && now <= window.end) return window;
  return {};
}

int StaminaWindow::GetCurTimeAryIdx() {
  const auto window = GetCurTimeAry();
  return window ? window->index : -1;
}

StaminaWindow StaminaWindow::GetNextTimeAry(DateTime now) {
  for (const StaminaWindow& window : TimeList(now))
    if (window.start > now) return window;
  return GetTimeAry(0, now);
}

std::optional<StaminaWindow> StaminaWindow::Due(DateTime now) {
  auto window = GetCurTimeAry(now);
  if (window && PLAYER::HeldCoin(CurrenciesType::PhysicalObtainFreq) > window->index) window.reset();
  return window;
}
