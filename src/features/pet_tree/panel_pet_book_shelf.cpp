/*
 * Slides in the player's ability books page by page, and asks for a new book to be made from its
 * materials. Open sets only the number of books; the page list then calls OnPageChanged, which
 * fills the rows from bookDic. A tapped cover goes through Panel_PetBookChildren to the book's own
 * panel. The combine panel sends its request through the book and closes at once; the answer
 * arrives later in OnCombine.
 */
#include "features/pet_tree/panel_pet_book_shelf.h"

#include "base/format.h"
#include "base/number.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/platform/window.h"
#include "engine/widgets/label.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/book_cover.h"
#include "features/pet_tree/need_material.h"
#include "features/pet_tree/panel_pet_ability_book.h"
#include "features/pet_tree/pet_tree.h"
#include "player/card_info.h"
#include "ui/item_cell.h"
#include "ui/list.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/page_list.h"
#include "ui/ui.h"

COMPONENT(Panel_PetBookShelf)
COMPONENT(ListItem_PetBookShelfItem)
COMPONENT(Panel_PetCombineBook)

static constexpr Vector3 kShelfAbove{0, 705, 0};
static constexpr float kShelfSeconds = 0.5f;

void Panel_PetBookShelf::OnAwake() {
  m_pages = Child<PageList>("Sheet/Pages");
  m_pages->shown = Bind(this, &Panel_PetBookShelf::OnPageChanged);
  Listen(Child("Sheet/Shelves")).press = Bind(this, &Panel_PetBookShelf::OnSwipe);
}

void Panel_PetBookShelf::Open(const AbilityBookMap& books) {
  Show();
  bookDic = books;
  m_pages->SetCount(bookDic.Count());
  // Asked after SetCount, so that it speaks of the new books. A single page needs no pager.
  m_pages->object->SetActive(m_pages->Pages() > 1);
  Child("Sheet")->SetLocalPosition(kShelfAbove);
  Tween::Position(Child("Sheet"), kShelfSeconds, {})->ease = Ease::InOut;
}

void Panel_PetBookShelf::OnButtonClose() { Start(DoDeactivate()); }
// The wait is as long as the slide, so the panel closes only when the sheet has left.
Routine Panel_PetBookShelf::DoDeactivate() {
  Tween::Position(Child("Sheet"), kShelfSeconds, kShelfAbove)->ease = Ease::InOut;
  co_await Seconds(kShelfSeconds);
  Close();
}

void Panel_PetBookShelf::OnPageChanged(int first, int count) {
  // Here i counts within the page and first within the whole map: with first = 8, row 2 shows
  // entry 10.
  FillList<ListItem_PetBookShelfItem>(Child("Sheet/Grid"), count,
                                      [&](auto& cell, int i) { cell.Init(bookDic.EntryAt(first + i).value); });
}

void Panel_PetBookShelf::OnSwipe(Ptr<Object>, bool down) {
  const float way = Pointer::Touch().total.x;
  // Judged on release, by the whole way of the finger. On a screen 1280 wide it must exceed 128:
  // -200 turns to the next page, 200 to the one before, 100 does nothing.
  if (!down && std::abs(way) > static_cast<float>(Screen::Width()) / 10)
    m_pages->Show(m_pages->Page() + (way < 0 ? 1 : -1));
}

void ListItem_PetBookShelfItem::Init(Shared<AbiltyBook> book) {
  auto pet = book->PetNode->CurrentPet();
  Child<Label>("Label_Pet")->SetText(pet ? pet->Name() : "");
  auto cover = Child<BookCover>("Cover");
  // The book is given away here, so its pet has to be read before.
  cover->Init(std::move(book));
  cover->tapped = OnBookItemClick;
}
void ListItem_PetBookShelfItem::OnBookItemClick(Shared<AbiltyBook> book) {
  UI::GetPanel<Panel_PetBookChildren>()->OpenAbilityBook(std::move(book));
}

// --- making a book

void Panel_PetCombineBook::OnAwake() { Clicks({{"Combine", &Panel_PetCombineBook::OnCombineBtnClick}}); }

void Panel_PetCombineBook::Open(Shared<AbiltyBook> book) {
  Show();
  myBook = std::move(book);
  mLabels["Msg"]->SetText(Format(TEXT::LABEL("PetCombineBookMsg"), 3));
  mLabels["Msg1"]->SetText(TEXT::LABEL("PetReqBookMsg"));
  std::vector<ItemLook> materials;
  for (auto& need : myBook->Book()->NeedList()) {
    if (need->NeedCount < 1) continue;
    materials.push_back(LookOf(*need->Material));
    materials.back().count = ToText(need->NeedCount);
  }
  FillItems(Child("Grid"), materials);
}

void Panel_PetCombineBook::OnCombineBtnClick() {
  myBook->Open(Bind(this, &Panel_PetCombineBook::OnCombine));
  // The panel doesn't wait for the answer, so OnCombine works from the message alone and not from
  // myBook.
  Close();
}

void Panel_PetCombineBook::OnCombine(const PKS_ZC_AbilityBook& m) {
  auto refuse = [](const char* key) { UI::MessageBox_YesNo(TEXT::LABEL(key), "MESSAGE_YES", "MESSAGE_NO"); };
  using enum PKS_ZC_AbilityBook::Result;
  switch (m.result) {
    case NEED_COMBINE: return refuse("NEED_COMBINE");
    case NOT_ENOUGH_MATERIAL: return refuse("NOT_ENOUGH_MATERIAL");
    case NOT_ENOUGH_VIRTUE: return refuse("NOT_ENOUGH_VIRTUE");
    case SUCCESS:
      // The quality is looked up in the player's books, so the new one must already stand there
      // under positionid.
      UI::FloatingBox(Format(TEXT::MESSAGE("GET_ABILITYBOOK"), PetTree::AbilityBooks.At(m.positionid)->Quality()));
      UI::GetPanel<Panel_PetBookChildren>()->OpenNewBook(m.positionid);
  }
}
