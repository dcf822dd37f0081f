/*
 * Opens the pop-ups of the pet tree for the other screens. Each Open method makes the host visible
 * and then passes its arguments to the part that shows them. The parts belong to the host's own
 * template and are looked up in OnAwake. PopupHost hides the host again when no part is active any
 * more.
 */
#include "features/pet_tree/panel_pet_tree_children.h"

#include "engine/core/describe.h"
#include "features/pet_tree/panel_pet_book_shelf.h"
#include "features/pet_tree/panel_pet_description.h"
#include "features/pet_tree/panel_pet_get.h"
#include "features/pet_tree/panel_pet_hatch.h"
#include "features/pet_tree/panel_pet_mat_buy.h"
#include "ui/ui.h"

COMPONENT(Panel_PetTreeChildren)

void Panel_PetTreeChildren::OnAwake() {
  UI::AddPanel(this);
  // Found by name, so these strings must match the template; the methods below use the results
  // unchecked.
  getPetPanel = Child<Panel_PetGet>("Panel_PetGet");
  petHatchPanel = Child<Panel_PetHatch>("Panel_PetHatch");
  bookShelfPanel = Child<Panel_PetBookShelf>("Panel_PetBookShelf");
  combineBookPanel = Child<Panel_PetCombineBook>("Panel_PetCombineBook");
  desPanel = Child<Panel_PetDescription>("Panel_PetDescription");
  previewPanel = Child<Panel_PetPreview>("Panel_PetPreview");
  buyMatPanel = Child<Panel_PetMatBuy>("Panel_PetMatBuy");
}

void Panel_PetTreeChildren::OpenGetPetPanel(Shared<Share::PetInfo> petInfo, const Vector3& effectAt) {
  SetVisible(true);
  getPetPanel->Open(std::move(petInfo), effectAt);
}
void Panel_PetTreeChildren::OpenPetHatch(Shared<Share::PetInfo> prevPet, Shared<Share::PetInfo> curPet) {
  SetVisible(true);
  // The earlier form is dereferenced here and must not be null. PetNode::GetPrevPetInfo gives null
  // where there is no lower form.
  petHatchPanel->Open(*prevPet, std::move(curPet));
}
void Panel_PetTreeChildren::OpenPreview(const Share::PetInfo& petInfo) {
  SetVisible(true);
  previewPanel->Open(petInfo);
}
void Panel_PetTreeChildren::OpenBookshelf(const AbilityBookMap& books) {
  SetVisible(true);
  bookShelfPanel->Open(books);
}
void Panel_PetTreeChildren::OpenCombineBook(Shared<AbiltyBook> book) {
  SetVisible(true);
  combineBookPanel->Open(std::move(book));
}
void Panel_PetTreeChildren::OpenMatBuy(Shared<IGoods> goods, int needCount) {
  SetVisible(true);
  buyMatPanel->Open(std::move(goods), needCount);
}
void Panel_PetTreeChildren::OpenDescription(std::string_view title, std::string_view content) {
  SetVisible(true);
  desPanel->Open(title, content);
}

// Neither of these two shows the host or opens its part; they only pass the news on.
void Panel_PetTreeChildren::RefreshGetPetPanel() { getPetPanel->OnRefreshCurrencies(); }
void Panel_PetTreeChildren::UpdateHatchPanel() { petHatchPanel->UpdateMaterial(); }

bool Panel_PetTreeChildren::CheckPetPanel() const {
  // The tree asks this in every frame to rest its highlights. The description is tested through
  // its object, which is the same test as in TreePopup::IsOpen.
  return getPetPanel->IsOpen() || petHatchPanel->IsOpen() || bookShelfPanel->IsOpen() || previewPanel->IsOpen() ||
         combineBookPanel->IsOpen() || desPanel->object->Active();
}
