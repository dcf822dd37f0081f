#pragma once
#include "base/ref.h"

namespace local_server {

enum class PetType : int { Fighting = 1, Fragment, Mounts };

// A star level of pets.
struct PetRaiseStarModel {
  int Cost = 0;
  int Ratio = 0;  // what it adds to the pet's stats, in ten-thousandths
  int ItemId = 0, Num = 0;
};

struct PetUpgradeCostModel {
  int UpgradeCost = 0, ExchangeNum = 0;
};

// The tables "PetRaiseStar" and "PetUpgradeCost".
namespace PetLibrary {

void BindDatas();
Ptr<const PetRaiseStarModel> GetRaiseStar(int starLevel);

// --- nothing in the game calls this
Ptr<const PetUpgradeCostModel> GetUpgradeCost(int id);

}  // namespace PetLibrary

}  // namespace local_server
