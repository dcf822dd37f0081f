#include "features/pet_tree/panel_pet_tree_children.h"

#include "engine/core/describe.h"
#include "features/pet_tree/panel_pet_book_shelf.h"
#include "features/pet_tree/panel_pet_description.h"
#include "features/pet_tree/panel_pet_get.h"
#include "features/pet_tree/panel_pet_hatch.h"
#include "features/pet_tree/panel_pet_mat_buy.h"
#include "ui/ui.h"

COMPONENT(Panel_PetTreeChildren)

void Panel_PetTreeChildren::OnAwake() { UI::AddPanel(this); }

// Each pop-up is named like its class.
template <class Popup>
Ref<Popup> Panel_PetTreeChildren::Shown() {
  SetVisible(true);
  return Child<Popup>(UI::NameOf<Popup>());
}

void Panel_PetTreeChildren::OpenGetPetPanel(Shared<Share::PetInfo> petInfo, const Vector3& effectAt) {
  Shown<Panel_PetGet>()->Open(std::move(petInfo), effectAt);
}
void Panel_PetTreeChildren::OpenPetHatch(Shared<Share::PetInfo> prevPet, Shared<Share::PetInfo> curPet) {
  Shown<Panel_PetHatch>()->Open(*prevPet, std::move(curPet));
}
void Panel_PetTreeChildren::OpenPreview(const Share::PetInfo& petInfo) { Shown<Panel_PetPreview>()->Open(petInfo); }
void Panel_PetTreeChildren::OpenBookshelf() { Shown<Panel_PetBookShelf>()->Open(); }
void Panel_PetTreeChildren::OpenCombineBook(Shared<AbiltyBook> book) {
  Shown<Panel_PetCombineBook>()->Open(std::move(book));
}
void Panel_PetTreeChildren::OpenMatBuy(Shared<IGoods> goods, int needCount) {
  Shown<Panel_PetMatBuy>()->Open(std::move(goods), needCount);
}
void Panel_PetTreeChildren::OpenDescription(std::string_view title, std::string_view content) {
  Shown<Panel_PetDescription>()->Open(title, content);
}

void Panel_PetTreeChildren::RefreshGetPetPanel() { Child<Panel_PetGet>("Panel_PetGet")->Refresh(); }
void Panel_PetTreeChildren::UpdateHatchPanel() { Child<Panel_PetHatch>("Panel_PetHatch")->UpdateMaterial(); }
