#pragma once
#include "ui/view.h"

class AbiltyBook;

// The part BookCover: a book with its picture and a star for each perfect line, or the empty place of one. It follows
// what happens to its book.
class BookCover final : public View {
 public:
  void Show(Shared<AbiltyBook> book);
  Callback<void(Shared<AbiltyBook>)> tapped;
  static inline Signal<> booksChanged;

 private:
  void Created() override;
  void Clicked() override { tapped(myBook); }
  void Invalidate();
  Shared<AbiltyBook> myBook;
};
