#pragma once
#include "base/list.h"

namespace Share {
class CardInfo;
}

// A chest for being active on a day.
class IActivityBox : public base::Tracked {
 public:
  virtual ~IActivityBox() = default;
  virtual const base::List<base::Shared<Share::CardInfo>>& RewardList() const = 0;
};
