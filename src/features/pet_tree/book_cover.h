#pragma once
#include "ui/view.h"

class AbiltyBook;

// The part BookCover: one of the player's books, with its picture and a star for each perfect line. It follows what
// happens to its book.
class BookCover : public View {
 public:
  void Init(Shared<AbiltyBook> book);
  const Shared<AbiltyBook>& MyBook() const { return myBook; }
  virtual void Invalidate();
  Callback<void(Shared<AbiltyBook>)> tapped;
  static inline Signal<> booksChanged;

 private:
  void Created() override;
  void Clicked() override { tapped(myBook); }
  void SetStar(int solid);
  Shared<AbiltyBook> myBook;
};

enum class PetNodeBookState { Enable, Disable, BookIcon, CanCombine };  // can be opened, not yet, is the player's

// The same under a nest, where the place may still be empty.
class ListItem_PetNodeBook final : public BookCover {
 public:
  void Invalidate() override;
  PetNodeBookState myState = PetNodeBookState::Disable;

 private:
  void ChangeState();
};

// The part BookLine: one line of a book, with that text when something was rolled on it.
void ShowBookLine(const Object& part, const AbiltyBook& book, int index, const std::string& rolled);
