/*
 * Turns a monster's icon name and a dungeon's list of card ids into what the screens can show: a
 * material on a picture, and a list of rewards.
 */
#include "features/teams/team_pictures.h"

#include "base/number.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "engine/widgets/picture.h"
#include "features/dungeons/dungeon_info.h"
#include "player/reward_info.h"

void ShowMonsterPortrait(Ptr<Picture> picture, std::string_view icon) {
  // An empty name takes the material off, so a picture used before doesn't keep the last monster.
  picture->SetMaterial(icon.empty() ? nullptr
                                    : Resource::Load<Material>("UI/Texture/Hud_Icon/mon/" + std::string(icon)));
}

std::vector<UI::Reward> PossibleRewards(const DungeonInfo& dungeon) {
  std::vector<UI::Reward> rewards;
  for (auto& id : dungeon.Reward) rewards.push_back({ToInt(PLAYER::ParseCardIDByJob(id))});
  return rewards;
}
