#pragma once
#include "features/pet_tree/tree_popup.h"

struct PKS_ZC_PetBuy;

// What the next pet of the tree asks for, and the button that obtains it.
class Panel_PetGet final : public TreePopup {
 public:
  void Open(Shared<Share::PetInfo> petInfo, const Vector3& effectAt);  // a place in the world
  void Refresh();

 private:
  void OnAwake() override;
  void OnClose() override;
  void RefreshMaterial();
  void OnGetPetBtnClick();
  void OnAddVirtueBtnClick() { Ways()->Show(CurrenciesType::VirtueValue); }
  void OnPetBuy(const PKS_ZC_PetBuy& m);

  Shared<Share::PetInfo> myPetInfo;
  Vector3 EffPos;
};

// One form of a pet, large. It drops in from above.
class Panel_PetPreview final : public TreePopup {
 public:
  void Open(const Share::PetInfo& petInfo);

 private:
  void OnClose() override;
};
