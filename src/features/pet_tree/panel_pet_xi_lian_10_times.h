#pragma once
#include <optional>

#include "features/pet_tree/ability_book.h"
#include "features/pet_tree/tree_popup.h"

class Panel_PetBookChildren;

// Ten results of re-rolling a book, of which the player keeps one. Locks, costs and the request stay with the book's
// own screen.
class Panel_PetXiLian10Times final : public TreePopup {
 public:
  void Open(Shared<AbiltyBook> book, const AbiltyBook::Locks& locks);
  void OnLockTogChanged();
  void OnButtonClose() override;

 private:
  void OnAwake() override;
  void OnClose() override;
  void InitAttrs();
  void EnableSaveBtn(bool unsaved);
  void UpdateXiLian10TCost();
  void OnAttrItemChanged(int result);
  void OnSaveBtnClick();
  void OnResetBtnClick();
  void OnSaveXiLianResult(const PKS_ZC_RecastResult& m);
  void ResetXiLian10T(bool isYes);
  void IsExit(bool isYes);

  Ref<Panel_PetBookChildren> parentPanel;
  Shared<AbiltyBook> myBook;
  AbiltyBook::Locks m_locks{};
  std::optional<int> curSelectedItem;
  bool isSaved = false;
};

class ListItem_XiLian10Times final : public View {
 public:
  void Init(const PKS_ZC_AbilityBook& result, int id, Callback<void(int id)> chosen);
  void Mark(int chosenId) { Child("chosen")->SetActive(ID == chosenId); }

 private:
  void Clicked() override { m_chosen(ID); }
  int ID = 0;  // its place among the results
  Callback<void(int)> m_chosen;
};
