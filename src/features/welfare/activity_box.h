#pragma once
#include "base/callback.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"

struct PKS_ZC_GET_ACTIVITY_REWARD;
namespace Share {
class CardInfo;
}

using ActivityReply = base::Callback<void(const PKS_ZC_GET_ACTIVITY_REWARD&)>;

enum class ActivityBoxState { Inactive, Active, Received };

// One of the day's five chests, which open with the liveness.
class ActivityBox : public base::Tracked {
 public:
  ActivityBox(const Row& band, int number, bool isOpened, int liveness);  // a row of "ActivityReward"; from 1

  int MyActivityValue;  // at which it opens
  ActivityBoxState MyState;
  base::List<base::Shared<Share::CardInfo>> RewardList;

  // The server opens the first one that is due. Chests are made anew all the time, so the claim outlives them.
  static void GetReward(ActivityReply reply);
  static void GetRewardResult(const PKS_ZC_GET_ACTIVITY_REWARD& m);
  static inline ActivityReply rewardCallback;
};
