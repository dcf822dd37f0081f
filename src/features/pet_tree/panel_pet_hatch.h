#pragma once
#include "features/pet_tree/tree_popup.h"

struct PKS_ZC_PetHatch;

// Hatches the next form of a pet from the one before it.
class Panel_PetHatch final : public TreePopup {
 public:
  void Open(const Share::PetInfo& prevPet, Shared<Share::PetInfo> form);
  void UpdateMaterial();

 private:
  void OnAwake() override;
  void OnClose() override;
  void OnHatchBtnClick();
  void OnHatched(const PKS_ZC_PetHatch& m);
  void PlayGetEff();
  void BeautifulEffectCallBack(const Share::PetInfo& form);  // at the end of the effect

  Shared<Share::PetInfo> curPet;
};
