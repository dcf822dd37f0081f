#pragma once
#include "features/pet_tree/pet_tree.h"
#include "features/pet_tree/tree_popup.h"

class PageList;
struct PKS_ZC_AbilityBook;

// All books of the player, page by page.
class Panel_PetBookShelf final : public TreePopup {
 public:
  void OnButtonClose() override;
  void Open(const AbilityBookMap& books);

 private:
  void OnAwake() override;
  void OnPageChanged(int first, int count);
  Routine DoDeactivate();
  void OnSwipe(Ptr<Object> area, bool down);

  AbilityBookMap bookDic;
  Ref<PageList> m_pages;
};

class ListItem_PetBookShelfItem final : public View {
 public:
  void Init(Shared<AbiltyBook> book);

 private:
  static void OnBookItemClick(Shared<AbiltyBook> book);
};

// What a book is made of, and the button that makes it.
class Panel_PetCombineBook final : public TreePopup {
 public:
  void Open(Shared<AbiltyBook> book);

 private:
  void OnAwake() override;
  void OnCombineBtnClick();
  void OnCombine(const PKS_ZC_AbilityBook& m);

  Shared<AbiltyBook> myBook;
};
