#pragma once
#include <string_view>
#include <vector>

#include "features/camps/camp.h"
#include "ui/rewards.h"

class DungeonInfo;
namespace engine {
class Picture;
}

// What the screens of teams show of a dungeon.
void ShowMonsterPortrait(Ptr<Picture> picture, std::string_view icon);
std::vector<UI::Reward> PossibleRewards(const DungeonInfo& dungeon);
