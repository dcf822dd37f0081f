#pragma once
#include "features/quests/guide_hook.h"
#include "player/card_info.h"
#include "ui/panel.h"

class InlayPage;
class ListItem_EquipBaptize;
class ListItem_ItemDetail;
class StrengthPage;

// Everything that makes a worn piece better: the pieces on the left, and one of four pages for the chosen one.
class Panel_EquipOperation final : public IPanel {
 public:
  enum Mode { Refine = 1, RaiseStar, Inlay, Baptize };
  static inline GuideCallBackWrapper GuideDoneList;

  // Ways in; then show it.
  void EnterFromEquipUI();  // with the first piece
  void EnterOnTab(int tab);
  void EnterFromEquipDetail(std::uint64_t uid);  // from the bag, which it brings back
  void OpenInlay(std::uint64_t uid);             // the same, on the page of jewels

  int CurTab() const { return mCurTab; }
  void Init();                                               // the list of worn pieces, anew
  void OnEquipChanged(const Shared<Share::CardInfo>& card);  // that one is worked on
  void FocusOn(const Share::CardInfo& card);                 // … and scrolled to
  void GetEnoughEquip();                                     // on to the first piece that this page can make better
  void UpdateEquip();                                        // the player's items have changed
  void PlayRefineEff(std::uint64_t uid);
  void SetEquipEvent(const Share::CardInfo& card, bool enable);  // red dots
  void SetTabEvent(int mode, bool enable);
  static bool CanImprove(const Share::CardInfo& card, int mode);

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnTogValueChanged();

  Ref<ListItem_EquipBaptize> mBaptize;

 private:
  Ptr<ListItem_ItemDetail> RowOf(std::uint64_t uid) const;
  Ptr<Object> Tab(int mode) const;
  void CheckTabUnlockEvent();
  void UpdateMode();
  void ShowPage(bool isCheckCondition);
  void ScrollToChosen();

  List<Ref<ListItem_ItemDetail>> mEquipList;  // the rows that are shown
  Ref<ListItem_ItemDetail> mCurEquip;         // a row, not a piece
  Ref<StrengthPage> mRefine, mRaiseStar;
  Ref<InlayPage> mInlay;
  int mCurTab = Refine, mSpecifyTab = -1;
  bool isOpen = false, mPackageReOpen = false;
};
