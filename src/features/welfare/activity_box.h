#pragma once
#include "base/list.h"
#include "base/ref.h"
#include "config/data_list.h"

namespace Share {
class CardInfo;
}

enum class ActivityBoxState { Inactive, Active, Received };

// One of the day's five chests, which open with the liveness.
class ActivityBox : public base::Tracked {
 public:
  ActivityBox(const Row& band, int number, bool isOpened, int liveness);  // a row of "ActivityReward"; from 1

  int MyActivityValue;  // at which it opens
  ActivityBoxState MyState;
  base::List<base::Shared<Share::CardInfo>> RewardList;
};
