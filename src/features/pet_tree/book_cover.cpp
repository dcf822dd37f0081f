#include "features/pet_tree/book_cover.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/widgets/sprite.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/need_material.h"
#include "player/card_info.h"
#include "ui/icons.h"
#include "ui/small_parts.h"

COMPONENT(BookCover)

void BookCover::Created() { booksChanged += Bind(this, &BookCover::Invalidate); }

void BookCover::Show(Shared<AbiltyBook> book) {
  myBook = std::move(book);
  Invalidate();
}

void BookCover::Invalidate() {
  if (!myBook) return;
  const bool owned = myBook->IsHavaBook;
  std::string cover = myBook->CanOpen() ? "AddBook" : "AddBook_Gray";
  if (owned) cover = "IconBg" + ToText(myBook->OpenLines()) + "_big";
  Child<Sprite>("cover")->SetSpriteName(cover);
  Child("glow")->SetActive(myBook->CanOpen());

  auto icon = Child<Sprite>("ico");
  icon->object->SetActive(owned);
  if (owned)
    UI::UpdateItemIconSprite(icon, myBook->Book()->Material->AtlasName(), myBook->Book()->Material->IconName());

  const int solid = myBook->SolidStars();
  auto stars = Child<Widget>("stars");
  stars->object->SetActive(solid > 0);
  stars->SetWidth(std::max(solid, 1) * stars->Height());
  if (solid > 0) stars->object->Get<StarRow>()->Show(solid, solid);
}
