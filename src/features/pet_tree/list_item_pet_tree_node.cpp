/*
 * Draws one nest of the pet tree and decides what a tap on its pet, its books or its forms leads
 * to. Init takes the node and paints everything from it; SetCurShowPet then changes just the form
 * on view, without asking the server. The cells for forms and books are children that already
 * exist in the layout and are filled or hidden by position. A tapped form calls back into the
 * nest, which repaints its whole row of forms.
 */
#include "features/pet_tree/list_item_pet_tree_node.h"

#include "base/format.h"
#include "config/color.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/draw/texture.h"
#include "engine/platform/resource.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/items/ways_to_get.h"
#include "features/mounts/card_face.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/book_cover.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/panel_pet_ability_book.h"
#include "features/pet_tree/panel_pet_tree.h"
#include "features/pet_tree/panel_pet_tree_children.h"
#include "features/pet_tree/pet_tree.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/small_parts.h"
#include "ui/ui.h"
#include "ui/usable.h"

COMPONENT(ListItem_PetTreeNode)
COMPONENT(ListItem_PetHuanHua)

GuideCallBackWrapper ListItem_PetTreeNode::GuideDoneList;

// The picture has a click of its own, apart from the cells for books and forms.
void ListItem_PetTreeNode::Created() {
  Listen(Child("Texture_Icon")).click = Bind(this, &ListItem_PetTreeNode::OnIconBtnClick);
}

void ListItem_PetTreeNode::Init(Shared<PetNode> node) {
  petNode = std::move(node);
  auto pet = petNode->CurrentPet();
  const bool shadow = petNode->IsShadow(), owned = pet->IsHave, ready = petNode->IsReady();
  isHighLight = ready;
  // This sets m_shown, which the stars and the row of forms read, so it needs petNode to be in
  // place already.
  SetCurShowPet(pet->SubType());

  Child("Label_Name")->SetActive(!shadow);
  Child<Picture>("Texture_Icon")->SetColour(shadow ? Color{0.09f, 0.09f, 0.09f} : Color{1, 1, 1});
  Child("Sprite_Lock")->SetActive(shadow);
  Child<Sprite>("Sprite_Nest")->SetColour(shadow ? Color{0.55f, 0.52f, 0.5f} : Color{1, 1, 1});
  std::string round = ready ? "tree_node_on" : "tree_node";
  Child<Sprite>("Sprite_IconBorder")->SetSpriteName(shadow ? "tree_node_locked" : round);
  SetEff_Highlight(ready);

  Child("Note")->SetActive(!shadow);
  Child("Note/StarGrid")->SetActive(owned);
  auto state = Child<Label>("Note/Label_Text");
  state->SetText(pet->GetStateInfo());
  state->SetColour(ready ? COLOR::PaleGreenColor : COLOR::PaleRedColor);

  Child("Sprite_Trunk")->SetActive(petNode->NodeNum == 1);
  // The line is filled only for a pet the player has in an unlocked nest; otherwise it is emptied,
  // so nothing stays from a node shown here before.
  SetVirtueLine(owned && !shadow ? petNode->LineLong() : 0);
  InitBookGroup();
}

void ListItem_PetTreeNode::SetCurShowPet(int index) {
  m_shown = petNode->Form(index);
  Child<Label>("Label_Name")->SetText(m_shown->Name());
  Child<Picture>("Texture_Icon")->SetTexture(Resource::Load<Texture>(PortraitOf(m_shown->IconName())));
  InitPetStar();
  InitHuanHuaGroup();
}

// Changes the effect alone; CanGet goes on answering from what Init found.
void ListItem_PetTreeNode::SetEff_Highlight(bool shown) { Child("Sprite_EffHighlight")->SetActive(shown); }
void ListItem_PetTreeNode::SetVirtueLine(float rate) { Child<Sprite>("Sprite_LineFg")->SetFillAmount(rate); }
void ListItem_PetTreeNode::InitPetStar() { Child<StarRow>("Note/StarGrid")->Show(m_shown->StarCount()); }

void ListItem_PetTreeNode::InitHuanHuaGroup() {
  auto group = Child("HuanHuaGroup");
  // With a single form there is nothing to choose, so the row is hidden.
  group->SetActive(petNode->IsHasPet() && !petNode->IsShadow() && petNode->Petlist.Count() > 1);
  for (int i = 0; i < group->ChildCount(); ++i) {
    // Forms are numbered from 1 and children from 0: the third child shows form 3. A form that is
    // null makes its cell hide.
    auto form = petNode->Form(i + 1);
    group->Child(i)->Get<ListItem_PetHuanHua>()->Init(form, form == m_shown, this);
  }
  group->Get<Grid>()->Reposition();
}

void ListItem_PetTreeNode::InitBookGroup() {
  auto group = Child("BookGroup");
  group->SetActive(petNode->IsHasPet() && !petNode->IsShadow());
  for (int i = 0; i < group->ChildCount(); ++i) {
    auto cell = group->Child(i)->Get<ListItem_PetNodeBook>();
    cell->object->SetActive(i < petNode->AbilityBookCount());
    // Cells beyond the node's books are left here, before EntryAt would be asked for an entry past
    // the end.
    if (!cell->object->Active()) continue;
    cell->Init(petNode->BookList.EntryAt(i).value);
    cell->tapped = OnBookBtnClick;
  }
  group->Get<Grid>()->Reposition();
}

// The order decides what the player is told first. Virtue comes before the book item: if 500 is
// required and 420 held, the notice says 80 and nothing is sent. After that, an item in the bag is
// used at once, one without a recipe leads to the ways to get it, and one with a recipe to the
// combining panel.
void ListItem_PetTreeNode::OnBookBtnClick(Shared<AbiltyBook> book) {
  if (book->IsHavaBook) return UI::GetPanel<Panel_PetBookChildren>()->OpenAbilityBook(book);
  const int lacking = book->VirtueRequire() - PLAYER::HeldCoin(CurrenciesType::VirtueValue);
  if (lacking > 0) return UI::FloatingBox(Format(TEXT::MESSAGE("PetVirtueReq"), lacking));
  if (book->Book()->IsHave()) return book->Open(OnOpenBook);
  if (book->Book()->NeedList().empty()) return UI::ShowWaysToGet(book->BookID(), "Panel_Mount");
  UI::GetPanel<Panel_PetTreeChildren>()->OpenCombineBook(book);
}
void ListItem_PetTreeNode::OnOpenBook(const PKS_ZC_AbilityBook& m) {
  // The player may have left the tree before the answer came; then no book panel pops up.
  if (m.result == PKS_ZC_AbilityBook::Result::SUCCESS && Panel_PetTree::Find())
    UI::GetPanel<Panel_PetBookChildren>()->OpenNewBook(m.positionid);
}

void ListItem_PetTreeNode::OnIconBtnClick() {
  if (petNode->IsShadow()) return;
  auto host = UI::GetPanel<Panel_PetTreeChildren>();
  SOUND::PlaySound(petNode->IsHasPet() ? SOUND_PATH::BtnClick6 : SOUND_PATH::BtnClick1);
  if (petNode->IsHasPet()) return host->OpenPreview(*m_shown);
  // Reached only when the player doesn't have the pet yet, so the guide step is not completed by
  // opening a preview.
  host->OpenGetPetPanel(m_shown, Child("Sprite_EffHighlight")->Position());
  GuideDoneList.Done();
}

// --- a form

void ListItem_PetHuanHua::Init(Shared<Share::PetInfo> form, bool isShown, Ptr<ListItem_PetTreeNode> petTreeNode) {
  petInfo = std::move(form);
  myPetNodeItem = petTreeNode;
  // Shadow is the fallback, for no form at all or one that is neither owned nor ready to hatch.
  // Owning it comes before being able to hatch it.
  myState = PetHuanHuaState::Shadow;
  if (petInfo && petInfo->IsHave) myState = isShown ? PetHuanHuaState::Checked : PetHuanHuaState::UnChecked;
  else if (petInfo && petInfo->IsAllowIllusion()) myState = PetHuanHuaState::Highlight;
  ChangeState();
}

void ListItem_PetHuanHua::ChangeState() {
  object->SetActive(myState != PetHuanHuaState::Shadow);
  UI::SetGrey(Child("icon"), myState == PetHuanHuaState::Highlight);
  Child("highlight")->SetActive(myState == PetHuanHuaState::Highlight);
  Child("chosen")->SetActive(myState == PetHuanHuaState::Checked);
}

// The nest answers by running Init on its form cells again, this one included, which moves the
// chosen mark.
void ListItem_PetHuanHua::Select() { myPetNodeItem->SetCurShowPet(petInfo->SubType()); }

void ListItem_PetHuanHua::Clicked() {
  if (myState != PetHuanHuaState::Highlight) return Select();
  // Hatching starts from the form before this one, so both are handed over.
  UI::GetPanel<Panel_PetTreeChildren>()->OpenPetHatch(petInfo->PetNode->GetPrevPetInfo(petInfo->SubType()), petInfo);
}
