/*
 * Keeps the client's arena numbers in globals and works out from them what the panels show: button
 * state, prices, texts and reward bands. The numbers are written from outside and by the small
 * setters here. SetCooldown starts the pause and the clock that TickCooldown then runs down.
 * Prices, limits and bands are read from the tables anew at each call, so nothing here caches
 * them.
 */
#include "features/arena/arena.h"

#include <algorithm>

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "features/arena/jjc_manager.h"
#include "features/skills/skill_inventory.h"
#include "player/currencies.h"
#include "player/zone_visit.h"

namespace PLAYER {
int rank = 0, yesterdayRank = 0, challengeCnt = 0, challengeCntMax = 5;
bool isRankGoDown = false;
}  // namespace PLAYER

namespace Arena {

int highestRank = 0, myId = 0, challenge_CD = 0;
bool deadInJJC = false;
Signal<> OnShowFightRec;
static double lastCheckTime = 0;  // when the cool-down last lost a second

std::int64_t Standing() {
  // Packs the values into one number like digits: rank 2, 3 challenges, 10 seconds and news give
  // ((2 * 1000 + 3) * 86400 + 10) * 2 + 1 = 346118421. Two states can't collide while challenges
  // stay below 1000 and the pause below a day.
  constexpr std::int64_t Day = 86400, Many = 1000;
  return ((PLAYER::rank * Many + PLAYER::challengeCnt) * Day + challenge_CD) * 2 + PLAYER::isRankGoDown;
}

static Row Settings() { return DataListManager::inst.GetData("Jjc", 0); }

void SetCooldown(int seconds) {
  challenge_CD = seconds;
  lastCheckTime = Time::Now();
}

void TickCooldown() {
  // The clock advances by whole seconds instead of jumping to now, so fractions carry over: 2.6 s
  // after the last step the pause loses 2 and 0.6 s stay for the next frame.
  for (; challenge_CD >= 1 && Time::Now() - lastCheckTime >= 1; lastCheckTime += 1) --challenge_CD;
}

// Counts begun minutes within the hour: 3725 s leave 125, which is 2 full minutes, plus 1 makes 3.
int ImmediateCost() { return Settings().GetInt("ImmediateCostPerMin") * (challenge_CD % 3600 / 60 + 1); }

void AddChallenges(std::int64_t count) { PLAYER::challengeCnt = Saturate(PLAYER::challengeCnt + count); }

std::optional<int> NextChallengePrice() {
  constexpr int MostInADay = 30;
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::REFRESH_JJCBUY);
  const int bought = PLAYER::HeldCoin(CurrenciesType::JJCBuyFreq);
  if (bought >= MostInADay) return {};
  // The column belongs to the next purchase: after two bought it is "FreqFee3". The price is the
  // second field; without one it is 0.
  const auto fee = Split(Settings().Get("FreqFee" + ToText(bought + 1)), ":");
  return fee.size() > 1 ? ToInt(fee[1]) : 0;
}

FightBtnState StateOfFightButton(bool isTopThree) {
  if (isTopThree) return FightBtnState::Disable;
  // Checked before the pause: with no challenge left the button sells one, even while the pause
  // runs.
  if (PLAYER::challengeCnt < 1) return FightBtnState::Buy;
  return challenge_CD < 1 ? FightBtnState::Fight : FightBtnState::FightImmed;
}

int MaxNumRank() { return Settings().GetInt("MaxNumRank"); }
std::string RankText(int rank) { return rank < MaxNumRank() ? ToText(rank) : TEXT::LABEL("JJCRankBeyond"); }

std::string GetLastTime(TimeSpan ago) {
  std::string text;
  // Units of zero are left out, so 1 day and 5 minutes name no hours. Below a minute nothing is
  // added and the text becomes "JustNow".
  for (auto [count, unit] : {std::pair(ago.Days(), "DAYS"), {ago.Hours(), "HOURS"}, {ago.Minutes(), "MINUTES"}})
    if (count > 0) text += ToText(count) + TEXT::LABEL(unit);
  return text.empty() ? TEXT::LABEL("JustNow") : text + TEXT::LABEL("BEFORE");
}

RewardBands BandsAround(int rank) {
  constexpr int Listed = 6;
  RewardBands bands;
  std::vector<RewardBand> all;
  if (auto table = DataListManager::inst.GetDataList("JJCReward"))
    for (Row row : *table) {
      const auto ends = Split(row.Get("Rank"), "|");
      if (ends.size() < 2) continue;
      RewardBand& band = all.emplace_back(RewardBand{row.ID(), ToInt(ends[0]), ToInt(ends[1])});
      for (auto& entry : Split(row.Get("Reward"), "|"))
        if (auto parts = Split(entry, ":"); parts.size() > 1) band.rewards.emplace_back(parts[0], ToInt(parts[1]));
      // Copies the band, so this must follow the loop that fills its rewards. If bands overlap,
      // the last one wins.
      if (band.first <= rank && rank <= band.last) bands.own = band;
    }
  const int count = static_cast<int>(all.size());
  // Takes the row's id for its place in the table: id 9 of 12 rows gives start 4 and lists places
  // 4 to 9.
  const int wanted = bands.own && bands.own->id >= Listed ? bands.own->id - (Listed - 1) : 0;
  // The inner max keeps the upper bound from going below zero when there are fewer than six bands.
  const int start = std::clamp(wanted, 0, std::max(0, count - Listed));
  bands.listed.assign(all.begin() + start, all.begin() + std::min(count, start + Listed));
  return bands;
}

}  // namespace Arena

void DailyReset::ArenaChallenges() { PLAYER::challengeCnt = PLAYER::challengeCntMax; }

void CharacterEnd::Arena() {
  JJCManager::OnEndScene();
  PLAYER::mPVPSkills.clear();
  PLAYER::rank = PLAYER::yesterdayRank = PLAYER::challengeCnt = 0;
  ::Arena::highestRank = ::Arena::challenge_CD = 0;
  PLAYER::isRankGoDown = PLAYER::IsFromArena = ::Arena::deadInJJC = JJCManager::isJJC = false;
}
