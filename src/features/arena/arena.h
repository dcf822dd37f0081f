#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/callback.h"
#include "base/date_time.h"

// What the client knows of the ranked arena. The server refreshes all of it whenever the arena is entered.
namespace PLAYER {
extern int rank, yesterdayRank;
extern int challengeCnt, challengeCntMax;  // left today, of so many
extern bool isRankGoDown;                  // somebody has challenged the player: there are new records to show
}  // namespace PLAYER

namespace Arena {

extern int highestRank;
extern int myId;        // the player's own actor, while a replay's left fighter takes its place; else 0
extern bool deadInJJC;  // it has been slain meanwhile
extern base::Signal<> OnShowFightRec;
std::int64_t Standing();  // changes with the player's rank, challenges, pause and news; for IPanel::Follow

// --- the pause after a fight
extern int challenge_CD;  // seconds
void SetCooldown(int seconds);
void TickCooldown();  // every frame
int ImmediateCost();  // the price for ending it; whole hours are free

// --- buying challenges
void AddChallenges(std::int64_t count);
std::optional<int> NextChallengePrice();  // empty: no more are sold today

enum class FightBtnState { Fight, FightImmed, Buy, Disable };
FightBtnState StateOfFightButton(bool isTopThree);

int MaxNumRank();  // from here on ranks aren't shown as numbers
std::string RankText(int rank);
std::string GetLastTime(base::TimeSpan ago);  // "2小时5分钟前"

// --- the rewards of a day, by the rows of "JJCReward"
struct RewardBand {
  int id = 0, first = 0, last = 0;
  std::vector<std::pair<std::string, int>> rewards;  // icon, count
};
struct RewardBands {
  std::optional<RewardBand> own;
  std::vector<RewardBand> listed;  // up to six, the own one among them
};
RewardBands BandsAround(int rank);

}  // namespace Arena
