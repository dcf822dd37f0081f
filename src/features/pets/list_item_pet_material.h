#pragma once
#include "features/items/list_item_item_new.h"

struct PetMaterial;

// One line of the price of a star or a hatch. Only an item tells of itself when it is tapped.
class ListItem_PetMaterial final : public ListItem_ItemNew {
 public:
  void ShowGold(const PetMaterial& gold);
  void ShowItem(const PetMaterial& item);
  void ShowPets(const PetMaterial& pets, int held);

 protected:
  void OpenTooltip(const Vector3& place, Vector2 direction) override;

 private:
  void Show(const PetMaterial& cost, std::string_view border, std::string_view amount);
};
