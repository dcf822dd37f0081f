#pragma once
#include "base/list.h"
#include "ui/panel.h"

struct PKS_ZC_PetResource;

// What the pets have brought today, one after another. Show it, then Init.
class Panel_PetRewards final : public IPanel {
 public:
  void Init(const List<PKS_ZC_PetResource>& resources);
  void OnAwake() override;
  void AfterClose() override;

 private:
  void OnOKBtnClick() { SetVisible(false); }
  Routine DoItemMove(int rows);
  Ref<Object> grid;
};

class ListItem_PetResource final : public View {
 public:
  using Counts = std::array<int, 3>;  // diamonds, the tree's coin, virtue
  Counts Init(const PKS_ZC_PetResource& petResInfo);
};
