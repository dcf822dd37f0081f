#pragma once
#include "base/ref.h"

namespace Share {

// One item of the player.
class CardInfo : public base::Tracked {
 public:
  int levelLimit() const;
  int sexLimit() const;  // see Actor_Info::CheckGender
};

}  // namespace Share
