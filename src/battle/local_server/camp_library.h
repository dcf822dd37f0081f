#pragma once
#include <array>

#include "battle/local_server/natures.h"

namespace local_server {

// A totem of a camp, charged a number of times.
struct TotemChargedModel {
  NatureList CostItems;  // item id, count
  NatureList Natures;    // what it gives to the players of the camp
  int StartQuest = 0, LimitQuest = 0;
};

// The tables "CampConfig" and "CampTotemCharged".
namespace CampLibrary {

struct Config {
  int RandomReward = 0, ReplaceCost = 0;
  int QuestMainId = 0, QuestSubIds = 0, QuestOpenLevel = 0;
  int TotemMaxNum = 0;  // the highest number of charges
};

void BindDatas();
// Totems count from 1 to 4. Null for a number of charges that the table lacks.
Ptr<const TotemChargedModel> GetTotem(int totemId, int charges);

}  // namespace CampLibrary

}  // namespace local_server
