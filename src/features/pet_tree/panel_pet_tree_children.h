/*
 * Declares the one entry through which other screens reach the tree's pop-ups, so that they need
 * not know the parts themselves. The parts are held by Ref and only declared here, which keeps
 * their headers out of this one.
 */
#pragma once
#include "features/pet_tree/pet_tree.h"
#include "features/pet_tree/tree_popup.h"

class IGoods;
class Panel_PetBookShelf;
class Panel_PetCombineBook;
class Panel_PetDescription;
class Panel_PetGet;
class Panel_PetHatch;
class Panel_PetMatBuy;
class Panel_PetPreview;

// Carries the pop-ups of the pet tree.
class Panel_PetTreeChildren final : public PopupHost {
 public:
  void OpenGetPetPanel(Shared<Share::PetInfo> petInfo, const Vector3& effectAt);
  // prevPet must not be null.
  void OpenPetHatch(Shared<Share::PetInfo> prevPet, Shared<Share::PetInfo> curPet);
  void OpenPreview(const Share::PetInfo& petInfo);
  void OpenBookshelf(const AbilityBookMap& books);
  void OpenCombineBook(Shared<AbiltyBook> book);
  void OpenDescription(std::string_view title, std::string_view content);
  void RefreshGetPetPanel();
  void UpdateHatchPanel();
  bool CheckPetPanel() const;  // one of them is open; the purchase doesn't count

  void OnAwake() override;

  // --- nothing in the game calls this
  void OpenMatBuy(Shared<IGoods> goods, int needCount);

 private:
  // Set in OnAwake and used without a check, so no method above may run before it.
  Ref<Panel_PetGet> getPetPanel;
  Ref<Panel_PetHatch> petHatchPanel;
  Ref<Panel_PetBookShelf> bookShelfPanel;
  Ref<Panel_PetCombineBook> combineBookPanel;
  Ref<Panel_PetDescription> desPanel;
  Ref<Panel_PetPreview> previewPanel;
  Ref<Panel_PetMatBuy> buyMatPanel;
};
