#pragma once
#include <string_view>

#include "player/reward_info.h"

namespace PLAYER {
// "id:drop type:least:most:ratio". Null for an id that names nothing; throws at other texts.
base::Shared<RewardInfo> ParseReward(std::string_view drop);
}  // namespace PLAYER
