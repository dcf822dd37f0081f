#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "player/reward_info.h"

struct PKS_ZC_CHRISTMAS_SEVEN_DAILY;
struct PKS_ZC_FIRST_SEVEN_DAILY;
struct PKS_ZC_LEVEL_REWARD;
struct PKS_ZC_ONLINE_REWARD;
struct PKS_ZC_SIGNING_DAILY;

enum class WelfareGiftState { Claimed, Claimable, Locked };

// One row of a table of gifts. Those of a kind are taken in order, so its state follows from the server's counters.
class WelfareGift : public base::Tracked {
 public:
  enum Kind { Welfare7Days, WelfareSign, WelfareLevel, WelfareOnline, WelfareChristmas, KindCount };
  WelfareGift(Kind kind, const Row& row);

  const Kind kind;
  const Row data;
  const int Id;  // its place in the order, from 1: the day, or the number of the gift
  const base::List<base::Shared<PLAYER::RewardInfo>> RewardList;

  WelfareGiftState State() const;
  int GetRewardCnt() const;  // the places that it needs in the bag

  int Level() const { return data.GetInt("Level"); }
  int VIPLevel() const { return data.GetInt("VipLevel"); }  // from which on a day of signing in gives more
  base::TimeSpan Wait() const { return base::TimeSpan::FromSeconds(data.GetInt("Second")); }
  std::string NeedOnlineTime() const;  // the wait in its largest unit

  void Get();          // the server decides
  void OnGet() const;  // it has been taken
};
using WelfareGifts = base::List<base::Shared<WelfareGift>>;

namespace PLAYER {

// Days that are open, that are taken, and that were missed and can only be bought.
inline int MaxDaySeven = 0, ReceiveDaySeven = 0, ReparationDaySeven = 0;
inline int MaxDaySign = 0, ReceiveDaySign = 0, ReparationDaySign = 0, MonthSign = 0;
inline int MaxChristmas = 0, ReceiveChristmas = 0;
inline int ReceiveLevel = 0;
inline int ReceiveDayOnline = 0, ReceiveTimeOnline = 0;  // the day, and how many of its gifts are taken …
inline base::DateTime GetTimeOnline;                     // … the last one then
inline int endWelfareOnlineDay = 0;                      // the last day of their table

// Empty before the first status.
inline WelfareGifts reward7DaysList, rewardSignList, rewardLevelList, rewardOnlineList, rewardChristmasList;
const WelfareGifts& GiftsOf(WelfareGift::Kind kind);
void InitSignData();  // anew from the table, for MonthSign
void InitLevelData();
void InitOnlineData(int day);
void InitSevenDayData();
void InitChristmasData();

WelfareGiftState GetState7Days(int id);
WelfareGiftState GetStateSign(int id);
WelfareGiftState GetStateOnline(int id);
WelfareGiftState GetStateChristmas(int id);
bool HasClaimable(WelfareGift::Kind kind);

// The place of the first that isn't taken; 0 when all are.
int GetWelfare7DaysIndex();
int GetWelfareLevelIndex();
int GetWelfareOnlineIndex();
int GetWelfareChristmasIndex();

// The counters of a kind have come. A status that crosses a claim leaves it waiting for its answer.
enum class GiftsTold { InStatus, AsAnswer };
void OnWelfare7Days(const PKS_ZC_FIRST_SEVEN_DAILY& m, GiftsTold told);
void OnWelfareSign(const PKS_ZC_SIGNING_DAILY& m, GiftsTold told);
void OnWelfareLevel(const PKS_ZC_LEVEL_REWARD& m, GiftsTold told);
void OnWelfareOnline(const PKS_ZC_ONLINE_REWARD& m, GiftsTold told);
void OnWelfareChristmas(const PKS_ZC_CHRISTMAS_SEVEN_DAILY& m, GiftsTold told);
void InvalidateWelfarePanel();
void InvalidateChristmasWelfarePanel();

bool SevenDayIsEnable();
bool WelfareSignOpen();
std::string RestTime();  // of the first seven days
std::string SignTitle();
bool CheckIsTodaySign();

// A missed day, for diamonds.
int ReissueCost();
void Reissue();
void ReSign();

// For the red dots.
bool HasSevenDayReward();
bool HasSignReward();
bool HasLevelReward();
bool HasChristmasReward();

void CheckZeroOclock();  // asks the server for the gifts of a new day

// A day can be signed for: its page opens when the player next arrives in a quiet place.
void OnNotifySignWelfare();
inline bool EnterZone_WSignOpen = false;

void OnOfflineExp(int piece, int totalMin, int curMin);  // what the player has earned while it was away

// "id:_:least:most:chance|…"; an entry that names nothing is left out.
base::List<base::Shared<RewardInfo>> ParseGiftRewards(std::string_view cell);

// --- nothing in the game calls this
// The month's page shows all its days at once.
int GetWelfareSignIndex();  // the line of six days that holds the first one that isn't signed for

}  // namespace PLAYER

namespace UI {
void TellRewardTaken();
}
