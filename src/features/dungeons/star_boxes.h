#pragma once
#include <array>

#include "features/dungeons/dungeon_map.h"
#include "ui/view.h"

// The bar of stars with its three chests (the shared part StarBar). A touch shows what a chest holds, or opens it.
class StarBoxes final : public View {
 public:
  Callback<void(int number)> open;  // of one that can be opened, from 1
  void Show(const DungeonMap::Boxes& boxes, float value);
  void OnBoxClick(Ptr<Object> sprite);

 protected:
  void Created() override;
  void Enabled() override { Child("BoxPreview")->SetActive(false); }

 private:
  const DungeonMap::Boxes* m_boxes = nullptr;  // they stay as long as the game runs
};
