#pragma once
#include <string>

#include "base/date_time.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"
#include "player/reward_info.h"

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

  void Get();  // the server decides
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

const WelfareGifts& GiftsOf(WelfareGift::Kind kind);  // none before the first status
void InitGifts(WelfareGift::Kind kind);               // anew from their table, for the month or day of the counters
int FirstOpenGift(WelfareGift::Kind kind);            // the place of the first that isn't taken; 0 when all are
bool HasClaimable(WelfareGift::Kind kind);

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

}  // namespace PLAYER

namespace UI {
void TellRewardTaken();
}
