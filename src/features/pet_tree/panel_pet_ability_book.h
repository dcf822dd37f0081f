#pragma once
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/tree_popup.h"

class Panel_PetAbilityBook;
class Panel_PetDescription;
class Panel_PetXiLian10Times;

// Carries an open ability book, the results of ten re-rolls, and their help; they reach each other through it.
class Panel_PetBookChildren final : public PopupHost {
 public:
  void OpenAbilityBook(Shared<AbiltyBook> book);
  void OpenNewBook(int position);  // unless the player has gone on meanwhile
  void OpenXiLian10Times(Shared<AbiltyBook> book, const AbiltyBook::Locks& locks);  // the book makes room for them …
  void ResetAbilityBookPos();                                                       // … and comes back
  void OpenDescription(std::string_view title, std::string_view content);
  void InvalidateAbilityBook();
  void LockToggleOnChange(int line, bool locked);
  void OnXiLian10TBtnClick();
  bool XiLian10TVisible() const;
  static int GetStarCnt(const List<Star>& stars);  // the solid ones

  void OnAwake() override;

  // --- nothing in the game calls this
  void RefreshIQ();

 private:
  Ref<Panel_PetAbilityBook> xiLianPanel;
  Ref<Panel_PetXiLian10Times> xiLian10TPanel;
  Ref<Panel_PetDescription> desPanel;
};

// One book: its lines are opened for diamonds, locked, and re-rolled for the tree's coin.
class Panel_PetAbilityBook final : public TreePopup {
 public:
  void Open(Shared<AbiltyBook> book);
  void OnInvalidate();
  void RefreshCoin();
  void LockToggleOnChange(int line, bool locked);
  void OnXiLian10TBtnClick() { Recast(10); }
  void SetInView(bool inView);  // it makes room for the ten results
  void UpdateXiLianCost();

 private:
  void OnAwake() override;
  void OnClose() override;
  void UpdateAttr(int index);
  AbiltyBook::Locks Locks() const;  // a closed line has none
  bool CheckIsLockAll() const;
  void OnXiLianBtnClick() { Recast(1); }
  void Recast(int times);
  void OnXiLian(const PKS_ZC_RecastResult& m);
  void OnXiLian10T(const PKS_ZC_RecastResult& m);
  void AskForLines(const char* key, int fee, Callback<void()> yes);
  void OnEnableBtnClick();
  void OnEnableAllBtnClick();
  template <class Message>
  void OnOpenAttr(const Message& m);
  void ShowGetMaterial();
  void OnHelpBtnClick();
  Ptr<Object> LineAt(int index) const;

  Ref<Panel_PetBookChildren> parentPanel;
  Shared<AbiltyBook> myBook;
  int cost1t = 0, cost10t = 0;  // with the locks as they are
};
