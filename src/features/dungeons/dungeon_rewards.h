#pragma once
#include <string_view>

#include "player/reward_info.h"

namespace PLAYER {
base::Shared<RewardInfo> ParseReward(std::string_view drop);  // "id:drop type:least:most:ratio"
}
