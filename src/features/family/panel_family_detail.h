/*
 * Declares the family page and the row for one of its members. The page keeps the shown FamilyInfo
 * and hands each row a shared FamilyMemberInfo; it also remembers which row is the player's, so a
 * change in contribution can redraw that row alone.
 */
#pragma once
#include "features/family/family_info.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Input;
class Label;
class ScrollView;
}  // namespace engine

class ListItem_FamilyMem final : public View {
 public:
  void Init(Shared<FamilyMemberInfo> info);

 private:
  void OnClick();
  Shared<FamilyMemberInfo> mInfo;
};

// The family's page for a member: its numbers, its two texts, its members, and the ways to all that it does together.
class Panel_FamilyDetail final : public View {
 public:
  static Ptr<Panel_FamilyDetail> Shown();  // or null
  void Init(Shared<FamilyInfo> info);
  void ResetScrollPos();
  void UpdateApplyBtnEvent(bool enable);
  void UpdateFamilyDungeonRedEvent();

 protected:
  void Created() override;

 private:
  void UpdateContribution(int before, int after);
  void UpdateUnlockContribution(int before, int after);
  void ShowContribution();

  void OnTextTab(int index);
  void SetEditing(bool editing);
  bool IsWriting() const;
  void OnEditClick();
  void OnConfirmClick();
  void OnCancelClick() { ShowText(); }
  void ShowText();
  const std::string& TextOnShow() const;

  void OnQuitClick();
  void OnPracticeClick();
  void OnBlessClick();
  void OnBattleClick();
  void OnApplyListClick();
  void OnHomeClick();
  void OnDragFinish();

  // Null until the first Init.
  Shared<FamilyInfo> mInfo;
  UI::Elements<Label> mLabels;
  Ref<ScrollView> mScrollView;
  Ref<Input> mWordInput;
  // The row of the current player, set again on each Init; null when the list does not contain
  // them.
  Ref<ListItem_FamilyMem> mOwnerMem;
  // Chooses which of the two texts is shown, edited and saved.
  bool IsDeclarationMode = true;
};
