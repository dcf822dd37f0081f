#pragma once
#include "features/pet_tree/tree_popup.h"

struct PKS_ZC_PetBuy;
namespace Share {
class CardInfo;
}

// What the next pet of the tree asks for, and the button that obtains it.
class Panel_PetGet final : public TreePopup {
 public:
  void Open(Shared<Share::PetInfo> petInfo, const Vector3& effectAt);  // a place in the world
  void OnRefreshCurrencies();                                          // all that follows the player's belongings

 private:
  void OnAwake() override;
  void OnClose() override;
  void RefreshMaterial();
  void RefreshVirtue();
  void RefreshCoin();
  void RefreshGetBtn();
  bool LevelCondition() const;
  bool MaterialCondition() const;
  bool VirtueCondition() const;
  void OnMatIconClick(const Share::CardInfo& material);
  void OnGetPetBtnClick();
  void OnAddVirtueBtnClick() { Ways()->Show(CurrenciesType::VirtueValue); }
  void OnPetBuy(const PKS_ZC_PetBuy& m);
  void PlayGetEff();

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
