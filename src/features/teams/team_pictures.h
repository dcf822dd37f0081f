#pragma once
#include <string_view>
#include <vector>

#include "ui/rewards.h"

class DungeonInfo;
namespace engine {
class Picture;
}

// What the screens of teams show of a dungeon and of a camp.
void ShowMonsterPortrait(Ptr<Picture> picture, std::string_view icon);
std::vector<UI::Reward> PossibleRewards(const DungeonInfo& dungeon);
inline const char* CampCrest(int camp) { return camp == 1 ? "zylm" : "hjwd"; }
