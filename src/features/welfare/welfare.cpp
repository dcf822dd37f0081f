/*
 * Turns the tables of gifts into lists and works out which gifts are taken, can be claimed or are
 * locked. Each Init function replaces the list of one kind through ReadGifts. A gift stores no
 * state: State compares its Id with the counters of its kind and ends in StateInLine, and the page
 * positions, red dots and the offer of the seven days build on that. New counters therefore count
 * at once, but a new month or day needs its list read again, with MonthSign set before
 * InitSignData.
 */
#include "features/welfare/welfare.h"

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
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/notices.h"

namespace {

// Gifts of a kind are claimed in order.
WelfareGiftState StateInLine(int id, int received, bool isDue) {
  // The counter is also the Id of the last gift taken. With 3 received, gifts 1 to 3 are claimed,
  // 4 is claimable if it is due, and 5 stays locked even if it is due.
  if (received >= id) return WelfareGiftState::Claimed;
  return received == id - 1 && isDue ? WelfareGiftState::Claimable : WelfareGiftState::Locked;
}

// With a column, reads only the rows that have `period` in it.
WelfareGifts ReadGifts(WelfareGift::Kind kind, std::string_view table, std::string_view column = {}, int period = 0) {
  WelfareGifts gifts;
  // Without the table the list is simply empty.
  if (auto rows = DataListManager::inst.GetDataList(table))
    for (Row row : *rows)
      if (column.empty() || row.GetInt(column) == period) gifts.push_back(Make<WelfareGift>(kind, row));
  return gifts;
}

// Gives a place counted from 0, while Ids count from 1: if gift 3 is the first not taken, the
// answer is 2. It is derived from the Id, so the rows must be in order and without gaps.
int FirstOpenGift(const WelfareGifts& gifts) {
  for (auto& gift : gifts)
    if (gift->State() != WelfareGiftState::Claimed) return std::max(gift->Id - 1, 0);
  return 0;
}

// Counted from midnight of the day of creation, so the age in days grows at midnight. A character
// made at 23:00 is one day and one hour old at 01:00.
TimeSpan AgeOfCharacter() { return GameManager::GetNow() - PLAYER::createPlayerTime.Date(); }
std::string WithUnit(int count, std::string_view unit) { return ToText(count) + TEXT::LABEL(unit); }

}  // namespace

// The tables for signing in and being online hold several months or days, so the place within one
// of them comes from "Times". Elsewhere the row's own ID is the place.
WelfareGift::WelfareGift(Kind kind, const Row& row)
    : kind(kind),
      data(row),
      Id(kind == WelfareSign || kind == WelfareOnline ? row.GetInt("Times") : row.ID()),
      RewardList(PLAYER::ParseGiftRewards(row.Get("Reward"))) {
  // The list is const, but its entries are shared objects and can still be changed here.
  for (auto& reward : RewardList)  // other gifts show a single pet
    if (kind == WelfareSign && reward->Type == PLAYER::RewardInfo::RewardType::PET)
      reward->Num = ToText(reward->MaxNum);
}

WelfareGiftState WelfareGift::State() const {
  using namespace PLAYER;
  switch (kind) {
    case Welfare7Days: return GetState7Days(Id);
    case WelfareSign: return GetStateSign(Id);
    case WelfareOnline: return GetStateOnline(Id);
    case WelfareChristmas: return GetStateChristmas(Id);
    // Levels: the next gift is due once the character has reached its level. With 2 taken and gift
    // 3 asking for level 30, it is locked at 29 and claimable at 30. Without a current character
    // nothing is due.
    default: return StateInLine(Id, ReceiveLevel, CurrentActorInfo() && CurrentActorInfo()->level >= Level());
  }
}

int WelfareGift::GetRewardCnt() const {
  using enum PLAYER::RewardInfo::RewardType;
  // A day of signing in counts as one place, whatever its row lists.
  if (kind == WelfareSign) return 1;
  // Rewards of other types take no place: two items and one reward of such a type make 2.
  return static_cast<int>(std::ranges::count_if(
      RewardList, [](auto& reward) { return reward->Type == FASHION || reward->Type == ITEM || reward->Type == PET; }));
}

std::string WelfareGift::NeedOnlineTime() const {
  // Smaller units are dropped, not rounded up: 90 minutes give 1 hour, and 45 seconds give an
  // empty text.
  const TimeSpan wait = Wait();
  if (wait.Days() > 0) return WithUnit(wait.Days(), "DAYS");
  if (wait.Hours() > 0) return WithUnit(wait.Hours(), "HOURS");
  return wait.Minutes() > 0 ? WithUnit(wait.Minutes(), "MINUTES") : "";
}

namespace PLAYER {

List<Shared<RewardInfo>> ParseGiftRewards(std::string_view cell) {
  List<Shared<RewardInfo>> rewards;
  // Every entry has a guard of its own, so that trouble with one needn't cost the others. Empty
  // parts, as in "a||b", are dropped.
  for (auto& entry : Split(cell, "|", EmptyParts::Drop))
    Guarded("a gift", [&] {
      if (auto reward = ParseReward(entry)) rewards.push_back(reward);
    });
  return rewards;
}

const WelfareGifts& GiftsOf(WelfareGift::Kind kind) {
  // In the order of the enum Kind, which is the index; KindCount is not a valid one.
  constexpr const WelfareGifts* lists[] = {&reward7DaysList, &rewardSignList, &rewardLevelList, &rewardOnlineList,
                                           &rewardChristmasList};
  return *lists[kind];
}

void InitSevenDayData() { reward7DaysList = ReadGifts(WelfareGift::Welfare7Days, "FirstSevenDailyReward"); }
void InitSignData() { rewardSignList = ReadGifts(WelfareGift::WelfareSign, "SigningReward", "Month", MonthSign); }
void InitLevelData() { rewardLevelList = ReadGifts(WelfareGift::WelfareLevel, "LevelReward"); }
void InitChristmasData() { rewardChristmasList = ReadGifts(WelfareGift::WelfareChristmas, "ChristmasReward"); }
void InitOnlineData(int day) {
  rewardOnlineList = ReadGifts(WelfareGift::WelfareOnline, "OnlineReward", "Day", day);
  // The last row is taken for the last day, so the table must be in order of "Day".
  if (auto table = DataListManager::inst.GetDataList("OnlineReward"))
    endWelfareOnlineDay = table->GetByIndex(table->Count() - 1).GetInt("Day");
}

WelfareGiftState GetState7Days(int id) {
  // A day is due while the taken and the missed ones are fewer than the open ones. With 5 open, 2
  // taken and 2 missed, gift 3 is claimable; once it is taken, 5 < 5 fails and gift 4 is locked.
  // The 64 bits keep the sum from overflowing.
  return StateInLine(id, ReceiveDaySeven, std::int64_t{ReceiveDaySeven} + ReparationDaySeven < MaxDaySeven);
}
WelfareGiftState GetStateSign(int id) { return StateInLine(id, ReceiveDaySign, !CheckIsTodaySign()); }
// The waiting time plays no part here: the next gift is claimable as far as the counters go. Who
// needs the time must look at Wait.
WelfareGiftState GetStateOnline(int id) { return StateInLine(id, ReceiveTimeOnline, true); }
WelfareGiftState GetStateChristmas(int id) {
  return StateInLine(id, ReceiveChristmas, ReceiveChristmas < MaxChristmas);
}

int GetWelfare7DaysIndex() { return FirstOpenGift(reward7DaysList); }
int GetWelfareSignIndex() { return FirstOpenGift(rewardSignList) / 6; }
int GetWelfareLevelIndex() { return FirstOpenGift(rewardLevelList); }
int GetWelfareOnlineIndex() { return FirstOpenGift(rewardOnlineList); }
int GetWelfareChristmasIndex() { return FirstOpenGift(rewardChristmasList); }

bool HasClaimable(WelfareGift::Kind kind) {
  // False while the list is still empty.
  return std::ranges::any_of(GiftsOf(kind), [](auto& gift) { return gift->State() == WelfareGiftState::Claimable; });
}

bool SevenDayIsEnable() {
  const auto& days = reward7DaysList;
  // The day of creation is day 0, so seven gifts are offered on days 0 to 6. An empty list fails
  // here already.
  return Verification::Verify(LIMIT::SevenDays) && AgeOfCharacter().Days() < days.Count() &&
         std::ranges::any_of(days, [](auto& day) { return day->State() != WelfareGiftState::Claimed; });
}
bool WelfareSignOpen() { return Verification::Verify(LIMIT::SignIn); }

std::string RestTime() {
  // Held at zero once the days are over. At an age of 2 days and 5 hours it is 4 days and 19
  // hours; on the last day hours and minutes are shown instead.
  const TimeSpan rest = std::max(TimeSpan::FromDays(7) - AgeOfCharacter(), TimeSpan{});
  const std::string hours = WithUnit(rest.Hours(), "HOURS");
  return TEXT::LABEL(5109) +
         (rest.Days() > 0 ? WithUnit(rest.Days(), "DAYS") + hours : hours + WithUnit(rest.Minutes(), "MINUTES"));
}
std::string SignTitle() { return Format(TEXT::LABEL(5116), MonthSign, ReceiveDaySign); }
// Missed days count as dealt with: 10 taken and 2 missed of 12 leave nothing to sign for. With all
// counters at 0 it is true as well.
bool CheckIsTodaySign() { return std::int64_t{ReceiveDaySign} + ReparationDaySign >= MaxDaySign; }

// The panel charges this one price for missed days of both kinds.
int ReissueCost() { return DataListManager::inst.GetData("WelfareConfig", 1).GetInt("FirstSevenReparationCost"); }

// A gift can still be claimable when the first days are over, and the dot would then point to a
// page that is no longer offered.
bool HasSevenDayReward() { return HasClaimable(WelfareGift::Welfare7Days) && SevenDayIsEnable(); }
bool HasSignReward() { return HasClaimable(WelfareGift::WelfareSign) && WelfareSignOpen(); }
bool HasLevelReward() { return HasClaimable(WelfareGift::WelfareLevel); }
bool HasChristmasReward() { return HasClaimable(WelfareGift::WelfareChristmas); }

}  // namespace PLAYER

void UI::TellRewardTaken() { TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward); }

void CharacterEnd::Welfare() {
  using namespace PLAYER;
  // The next character must not start with this one's gifts. Empty lists also make every
  // HasClaimable false until they are read again.
  reward7DaysList = rewardSignList = rewardLevelList = rewardOnlineList = rewardChristmasList = {};
  MaxDaySeven = ReceiveDaySeven = ReparationDaySeven = 0;
  MaxDaySign = ReceiveDaySign = ReparationDaySign = 0;
  MaxChristmas = ReceiveChristmas = ReceiveLevel = ReceiveDayOnline = ReceiveTimeOnline = 0;
  GetTimeOnline = {};
  EnterZone_WSignOpen = false;
}
