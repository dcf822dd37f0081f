/*
 * Draws a book's cover, the place for a book under a nest, and a single line of a book. Covers
 * subscribe to booksChanged when created, so raising that signal repaints them from their books
 * without the sender knowing them. Invalidate is virtual: a place under a nest runs the common
 * drawing first and then adjusts it to its own state.
 */
#include "features/pet_tree/book_cover.h"

#include "base/number.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/panel_pet_ability_book.h"
#include "player/card_info.h"
#include "ui/icons.h"
#include "ui/small_parts.h"

COMPONENT(BookCover)
COMPONENT(ListItem_PetNodeBook)

void BookCover::Created() { booksChanged += Bind(this, &BookCover::Invalidate); }

void BookCover::Init(Shared<AbiltyBook> book) {
  myBook = std::move(book);
  Invalidate();
}

void BookCover::Invalidate() {
  // The signal can reach a cover that has not been given a book yet.
  if (!myBook) return;
  auto& item = *myBook->Book()->Material;
  Child<Sprite>("cover")->SetSpriteName("IconBg" + ToText(myBook->OpenLines()) + "_big");
  UI::UpdateItemIconSprite(Child<Sprite>("ico"), item.AtlasName(), item.IconName());
  SetStar(Panel_PetBookChildren::GetStarCnt(myBook->Stars()));
}

void BookCover::SetStar(int solid) {
  auto stars = Child<Widget>("stars");
  stars->object->SetActive(solid > 0);
  // One square per star; with none, the width stays at one square instead of zero.
  stars->SetWidth(std::max(solid, 1) * stars->Height());
  if (solid > 0) stars->object->Get<StarRow>()->Show(solid, solid);
}

void ListItem_PetNodeBook::Invalidate() {
  if (!MyBook()) return;
  // This must come before ChangeState, which replaces the cover picture where the player has no
  // book.
  BookCover::Invalidate();
  myState = MyBook()->CanOpen() ? PetNodeBookState::Enable : PetNodeBookState::Disable;
  if (MyBook()->IsHavaBook) myState = PetNodeBookState::BookIcon;
  ChangeState();
}

void ListItem_PetNodeBook::ChangeState() {
  const bool owned = myState == PetNodeBookState::BookIcon, invites = !owned && myState != PetNodeBookState::Disable;
  if (!owned) Child<Sprite>("cover")->SetSpriteName(invites ? "AddBook" : "AddBook_Gray");
  Child("ico")->SetActive(owned);
  Child("glow")->SetActive(invites);
}

void ShowBookLine(const Object& part, const AbiltyBook& book, int index, const std::string& rolled) {
  auto& line = book.Lines.at(static_cast<std::size_t>(index));
  // The first line counts as open whatever its type, as in OpenLines. The lock's active state
  // matters beyond looks: the panel ignores the toggle of a hidden lock.
  const bool open = index == 0 || line.CanCast();
  part.Find("text")->Get<Label>()->SetText(line.IsRolled() ? rolled
                                                           : TEXT::LABEL(open ? "PetPropEmpty" : "PetPropDisabled"));
  part.Find("star")->SetActive(line.IsPerfect());
  part.Find("lock")->SetActive(open);
  part.Find("lock/caption")->Get<Label>()->SetText(TEXT::LABEL("PetPropLock"));
}
