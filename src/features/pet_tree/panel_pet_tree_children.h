#pragma once
#include "features/pet_tree/tree_popup.h"

class AbiltyBook;
class IGoods;

// Carries the pop-ups of the pet tree.
class Panel_PetTreeChildren final : public PopupHost {
 public:
  void OpenGetPetPanel(Shared<Share::PetInfo> petInfo, const Vector3& effectAt);
  void OpenPetHatch(Shared<Share::PetInfo> prevPet, Shared<Share::PetInfo> curPet);
  void OpenPreview(const Share::PetInfo& petInfo);
  void OpenBookshelf();
  void OpenCombineBook(Shared<AbiltyBook> book);
  void OpenMatBuy(Shared<IGoods> goods, int needCount);
  void OpenDescription(std::string_view title, std::string_view content);
  void RefreshGetPetPanel();
  void UpdateHatchPanel();

  void OnAwake() override;

 private:
  template <class Popup>
  Ref<Popup> Shown();
};
