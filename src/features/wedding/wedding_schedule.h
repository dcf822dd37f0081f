#pragma once
#include <string>
#include <vector>

#include "base/date_time.h"
#include "config/data_list.h"

// The tables of weddings, and the clock of the ceremony: plain functions of the time.
namespace WeddingManager {

Row weddingConfig();
std::vector<std::string> ListIn(std::string_view cell);                // its entries are joined by "|"
std::string EntryOf(const std::vector<std::string>& list, int index);  // "" for one that isn't there
std::string TimeText(std::string_view label, std::string_view time);   // that label with the date and the slot
int PriceIn(std::string_view cell);                                    // "4:500" or "500"

// The fireworks, each by its number.
std::vector<int> GetFireworkIDs();  // the items that they bring
inline std::vector<std::string> GetFireworkCosts() { return ListIn(weddingConfig().Get("FireworksCost")); }
inline std::vector<std::string> GetFireworkNames() { return ListIn(weddingConfig().Get("FireworksName")); }
inline std::vector<std::string> GetFireworkTextOptions() { return ListIn(weddingConfig().Get("FireworksOption")); }

// The rows of "WeddingStageConfig".
enum Stage { Start, ExchangeGift, ExchangeRing, ExchangeWine, WeddingCake, Kissing, LuckyDraw };
struct WeddingStage {
  std::string name;
  std::string groom, bride, audience;  // the titles of their boxes
  // Joined by "|": the gifts to choose from, their icons, and their prices in diamonds.
  std::string groomGiftDesc, brideGiftDesc, groomGiftIcon, brideGiftIcon, hostGiftCost, audienceGiftDesc,
      audienceGiftCost;
  std::string interval;  // the seconds of its three steps
};
std::vector<WeddingStage> WeddingStageList();
WeddingStage StageAt(int stage);  // an empty one where the table has none
inline std::vector<std::string> GetGroomGiftList(int stage) { return ListIn(StageAt(stage).groomGiftDesc); }
inline std::vector<std::string> GetBrideGiftList(int stage) { return ListIn(StageAt(stage).brideGiftDesc); }
inline std::vector<std::string> GetHostGiftCostList(int stage) { return ListIn(StageAt(stage).hostGiftCost); }
inline std::vector<std::string> GetAudienceGiftList(int stage) { return ListIn(StageAt(stage).audienceGiftDesc); }
inline std::vector<std::string> GetAudienceGiftCostList(int stage) { return ListIn(StageAt(stage).audienceGiftCost); }

// A row of "WeddingTimeConfig": one of the day's slots.
struct WeddingTime {
  int weddingNo = 0;
  base::DateTime startTime, endTime;
  int waitTimeMinute = 0;  // before its first stage
};
std::vector<WeddingTime> WeddingTimeList(base::DateTime day);

// The lovers choose their gifts; the guests choose theirs; the next stage is announced.
enum SubState { NoStep, STEP_1, STEP_2, STEP_3 };
enum class State { Unavailable, Wait, InStage, LuckyDrawWait };
struct Phase {
  State state = State::Unavailable;
  int stage = Start;
  SubState subState = NoStep;
  int weddingNo = 0;      // the slot, from 1
  base::DateTime until;   // when this phase ends
  base::DateTime closes;  // … and the slot
  bool operator==(const Phase&) const = default;
};
Phase CalcCurState(base::DateTime now);
inline int CalcCurWeddingNo(base::DateTime now) { return CalcCurState(now).weddingNo; }  // 0: none runs
bool CheckWeddingFinished(std::string_view dateAndTime, base::DateTime now);
std::string GetStartTimeList();  // each after a blank

}  // namespace WeddingManager
