#pragma once
#include "features/family_war/family_battle_manager.h"
#include "ui/panel.h"

// The family's fighters for the war, beside those who could be. The leader and the deputies choose while there is time:
// one tap picks a candidate and shows where it would go, a second one moves it there. The others may look.
class Panel_FamilyBattleMember final : public IPanel {
 public:
  void OnAwake() override;
  void OnButtonClose() override { OnCloseClick(); }
  void OnOpen() override;
  void OnClose() override { FamilyBattleManager::ClearSubmitList(); }
  void OnInvalidate() override;
  void RefreshMember();  // the lists have come anew

  void OnCandidateClick(const FamilyBattleMemberInfo& member);
  void OnFighterClick(int uid);

 private:
  static constexpr int cntPerPage = 15;
  int PageCount() const { return std::max(1, (limitCount + cntPerPage - 1) / cntPerPage); }
  static bool MayEdit();  // or tells the player why not
  void DrawFighters();
  void TurnPage(int by);
  void OnLeftClick() { TurnPage(-1); }
  void OnRightClick() { TurnPage(1); }
  void OnSortClick();
  void ConfirmSort();
  void OnSubmitClick() { FamilyBattleManager::SubmitMemberList(); }
  void OnCloseClick();
  void OnDragFinish();
  Routine DoTimer();

  int limitCount = 0, curPage = 0;
  int curSelected = 0;  // the uid of the picked candidate
};

class ListItem_UnBattleMember final : public View {
 public:
  void Init(const FamilyBattleMemberInfo& member, bool picked);

 private:
  void OnBgClick();
  std::optional<FamilyBattleMemberInfo> info;
};

class ListItem_BattleMember final : public View {
 public:
  void Init(const FamilyBattleMemberInfo* fighter, bool reserved);  // null: a free place

 private:
  void OnBgClick();
  int uid = 0;
};
