#include "features/welfare/welfare.h"

#include <array>

#include "app/game_manager.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/dungeons/dungeon_rewards.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/notices.h"

namespace {

constexpr int SevenDayLimit = 108, SignLimit = 109;

constexpr struct {
  const char* table;
  const char* number;  // the column of a gift's Id
  const int* received;
  const char* period = nullptr;  // the column by which only some rows apply …
  const int* current = nullptr;  // … and what it has to hold
} kGiftKinds[] = {
    {"FirstSevenDailyReward", "id", &PLAYER::ReceiveDaySeven},
    {"SigningReward", "Times", &PLAYER::ReceiveDaySign, "Month", &PLAYER::MonthSign},
    {"LevelReward", "id", &PLAYER::ReceiveLevel},
    {"OnlineReward", "Times", &PLAYER::ReceiveTimeOnline, "Day", &PLAYER::ReceiveDayOnline},
    {"ChristmasReward", "id", &PLAYER::ReceiveChristmas},
};

std::array<WelfareGifts, WelfareGift::KindCount> s_gifts;

int GiftNumber(WelfareGift::Kind kind, const Row& row) {
  const std::string_view column = kGiftKinds[kind].number;
  return column == "id" ? row.ID() : row.GetInt(column);
}

// Of the gift that is next in line.
bool IsGiftDue(const WelfareGift& gift) {
  using namespace PLAYER;
  switch (gift.kind) {
    case WelfareGift::Welfare7Days: return std::int64_t{ReceiveDaySeven} + ReparationDaySeven < MaxDaySeven;
    case WelfareGift::WelfareSign: return !CheckIsTodaySign();
    case WelfareGift::WelfareLevel: return CurrentActorInfo() && CurrentActorInfo()->level >= gift.Level();
    case WelfareGift::WelfareChristmas: return ReceiveChristmas < MaxChristmas;
    default: return true;
  }
}

TimeSpan AgeOfCharacter() { return GameManager::GetNow() - PLAYER::createPlayerTime.Date(); }
std::string WithUnit(int count, std::string_view unit) { return ToText(count) + TEXT::LABEL(unit); }

}  // namespace

WelfareGift::WelfareGift(Kind kind, const Row& row)
    : kind(kind), data(row), Id(GiftNumber(kind, row)), RewardList(PLAYER::ParseGiftRewards(row.Get("Reward"))) {}

WelfareGiftState WelfareGift::State() const {
  const int received = *kGiftKinds[kind].received;
  if (received >= Id) return WelfareGiftState::Claimed;
  return received == Id - 1 && IsGiftDue(*this) ? WelfareGiftState::Claimable : WelfareGiftState::Locked;
}

int WelfareGift::GetRewardCnt() const {
  using enum PLAYER::RewardInfo::RewardType;
  if (kind == WelfareSign) return 1;
  return static_cast<int>(std::ranges::count_if(
      RewardList, [](auto& reward) { return reward->Type == FASHION || reward->Type == ITEM || reward->Type == PET; }));
}

std::string WelfareGift::NeedOnlineTime() const {
  const TimeSpan wait = Wait();
  if (wait.Days() > 0) return WithUnit(wait.Days(), "DAYS");
  if (wait.Hours() > 0) return WithUnit(wait.Hours(), "HOURS");
  return wait.Minutes() > 0 ? WithUnit(wait.Minutes(), "MINUTES") : "";
}

namespace PLAYER {

List<Shared<RewardInfo>> ParseGiftRewards(std::string_view cell) {
  List<Shared<RewardInfo>> rewards;
  for (auto& entry : Split(cell, "|", EmptyParts::Drop))
    Guarded("a gift", [&] {
      auto reward = ParseReward(entry);
      if (!reward) return;
      if (reward->Type == RewardInfo::RewardType::PET) reward->Num = ToText(std::max(reward->MaxNum, 1));
      rewards.push_back(reward);
    });
  return rewards;
}

const WelfareGifts& GiftsOf(WelfareGift::Kind kind) { return s_gifts[kind]; }

void InitGifts(WelfareGift::Kind kind) {
  const auto& rules = kGiftKinds[kind];
  s_gifts[kind].clear();
  auto table = DataListManager::inst.GetDataList(rules.table);
  if (!table) return;
  for (Row row : *table)
    if (!rules.period || row.GetInt(rules.period) == *rules.current)
      s_gifts[kind].push_back(Make<WelfareGift>(kind, row));
}

int FirstOpenGift(WelfareGift::Kind kind) {
  for (auto& gift : GiftsOf(kind))
    if (gift->State() != WelfareGiftState::Claimed) return gift->Id - 1;
  return 0;
}

bool HasClaimable(WelfareGift::Kind kind) {
  return std::ranges::any_of(GiftsOf(kind), [](auto& gift) { return gift->State() == WelfareGiftState::Claimable; });
}

bool SevenDayIsEnable() {
  const auto& days = GiftsOf(WelfareGift::Welfare7Days);
  return Verification::Verify(SevenDayLimit) && AgeOfCharacter().Days() < days.Count() &&
         std::ranges::any_of(days, [](auto& day) { return day->State() != WelfareGiftState::Claimed; });
}
bool WelfareSignOpen() { return Verification::Verify(SignLimit); }

std::string RestTime() {
  const TimeSpan rest = std::max(TimeSpan::FromDays(7) - AgeOfCharacter(), TimeSpan{});
  const std::string hours = WithUnit(rest.Hours(), "HOURS");
  return TEXT::LABEL(5109) +
         (rest.Days() > 0 ? WithUnit(rest.Days(), "DAYS") + hours : hours + WithUnit(rest.Minutes(), "MINUTES"));
}
std::string SignTitle() { return Format(TEXT::LABEL(5116), MonthSign, ReceiveDaySign); }
bool CheckIsTodaySign() { return std::int64_t{ReceiveDaySign} + ReparationDaySign >= MaxDaySign; }

int ReissueCost() { return DataListManager::inst.GetData("WelfareConfig", 1).GetInt("FirstSevenReparationCost"); }

bool HasSevenDayReward() { return HasClaimable(WelfareGift::Welfare7Days) && SevenDayIsEnable(); }
bool HasSignReward() { return HasClaimable(WelfareGift::WelfareSign) && WelfareSignOpen(); }
bool HasLevelReward() { return HasClaimable(WelfareGift::WelfareLevel); }
bool HasChristmasReward() { return HasClaimable(WelfareGift::WelfareChristmas); }

}  // namespace PLAYER

void UI::TellRewardTaken() { TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward); }

void CharacterEnd::Welfare() {
  s_gifts = {};
  PLAYER::EnterZone_WSignOpen = false;
}
