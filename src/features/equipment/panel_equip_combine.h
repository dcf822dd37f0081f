#pragma once
#include <array>

#include "config/data_list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/elements.h"
#include "ui/panel.h"

// Combines an item out of others, and these out of others again. Jewels have a simpler face, which combines all at
// once.
class Panel_EquipCombine final : public IPanel {
 public:
  static constexpr int kDeepest = 3;
  int Step = 1;     // how far down the recipes the player has gone
  int ItemID = -1;  // what is to be made
  void GoTo(int step, int item);
  void CombineSuccess();  // back to the step above

  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void AfterClose() override;
  void OnInvalidate() override;

 private:
  enum class CombineMode { SimpleCombine, Combine, None };  // the first: missing materials are combined on the way
  void ShowPath();
  bool ShowMaterials(const Row& recipe);  // the player has them all
  void ShowCost(const Row& recipe, bool MaterialEnough);
  void ShowJewel(const Row& recipe);
  void ShowButton(CombineMode mode);
  void OnClickCombine() { Combine(1); }
  void OnClickSimpleCombine() { Combine(mCanCombineNum); }
  void Combine(int count);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  std::array<int, kDeepest> m_path{};
  int mCanCombineNum = 0;
};

// An item on that screen: a step of the path, what is made, or a material with its count.
class ListItem_EquipReInforceItem final : public View {
 public:
  bool Show(int step, int item, int needCnt = 0);  // the player has so many on its first stack

 private:
  void Created() override;
  void OnClickItem();
  int Step = -1, ItemID = -1;
};
