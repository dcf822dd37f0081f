#pragma once
#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/tree_popup.h"

class Panel_PetXiLian10Times;

// Carries an open ability book, the results of ten re-rolls, and their help.
class Panel_PetBookChildren final : public PopupHost {
 public:
  void OpenAbilityBook(Shared<AbiltyBook> book);
  void OnAwake() override;
};

// One book: its lines are opened for diamonds, locked, and re-rolled for the tree's coin.
class Panel_PetAbilityBook final : public TreePopup {
 public:
  void Open(Shared<AbiltyBook> book);
  void OnInvalidate();
  AbiltyBook::Locks Locks() const;  // a closed line has none
  void LockToggleOnChange(int line, bool locked);
  void OnXiLian10TBtnClick() { Recast(10); }
  void SetInView(bool inView);  // it makes room for the ten results
  void UpdateXiLianCost();

 private:
  void OnAwake() override;
  void OnClose() override;
  void RefreshCoin();
  void ShowLine(int index);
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
  Ptr<Panel_PetXiLian10Times> TenResults() const;

  Shared<AbiltyBook> myBook;
};
