#pragma once
#include <string>

#include "config/data_list.h"

// One line of what a step of a pet costs: gold, an item, or another pet that is used up.
struct PetMaterial {
  static constexpr int kGold = 3;

  PetMaterial() = default;
  PetMaterial(int id, int count, bool isPet);

  int Id = 0, Count = 0;
  bool isPet = false;
  Row data;  // in "Pet" or "Card"; gold needs none

  std::string Name() const;
  std::string AtlasName() const { return data.GetString("AtlasName"); }
  std::string IconName() const { return data.GetString(isPet ? "IconName" : "icon"); }
};

// The whole price of a star or of a hatch.
struct PetCost {
  PetMaterial gold, item;
  PetMaterial pets;  // only for a hatch

  bool HasGold() const;
  bool HasItem() const;  // on the first stack
};
