#pragma once
#include "base/list.h"
#include "player/reward_info.h"
#include "ui/list.h"

// Rewards as slots, from the given one on. Unknown ones are left out; those for a job are the player's.
void FillRewards(UI::RowGroup group, const base::List<base::Shared<PLAYER::RewardInfo>>& rewards, int first = 0);
