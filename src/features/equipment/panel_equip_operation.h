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
  void SpecifyTab(int tab) { mSpecifyTab = tab; }
  void EnterFromEquipUI();  // with the first piece
  void EnterOnTab(int tab);
  void EnterFromEquipDetail(std::uint64_t uid);  // from the bag, which it brings back
  void OpenInlay(std::uint64_t uid);             // the same, on the page of jewels

  int CurTab() const { return mCurTab; }
  Shared<Share::CardInfo> CurCard() const;
  void Init();                                               // the list of worn pieces, anew
  void OnEquipChanged(const Shared<Share::CardInfo>& card);  // chooses this piece, and shows its page
  void FocusOn(const Share::CardInfo& card);                 // … and scrolls to it
  void GoOnTo(const Share::CardInfo& card);                  // the same, but chosen by the screen itself
  void SetCurEquip(std::uint64_t uid);                       // the choice alone; the page stays as it is
  void SetCurEquip(int index);
  void GetEnoughEquip_Refine() { GetEnoughEquip(Refine); }  // on to the first piece for which that can be done now
  void GetEnoughEquip_RaiseStar() { GetEnoughEquip(RaiseStar); }
  void UpdateEquip();  // the player's items have changed
  // A request was made for the chosen piece. When the piece can't go further, the screen may go on to another one; it
  // never leaves a piece that the player has only chosen.
  void WorksOnPiece() { m_workedOn = CurCard()->uid; }
  void KeepPiece() { m_workedOn = 0; }  // the player has chosen it, even if the screen had moved on to it before
  bool MayGoOn() const { return m_workedOn && m_workedOn == CurCard()->uid; }
  void UpdateBaptizeValues();
  void PlayRefineEff(std::uint64_t uid);
  void SetEquipEvent(const Share::CardInfo& card, bool enable);  // red dots
  void SetTabEvent(int mode, bool enable);
  void ClearAllItemsRed();
  bool CheckCurEquipEvent(const Share::CardInfo& card) const { return CanImprove(card, mCurTab); }  // on this page, now

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  Callback<void()> PageNow() override;
  void OnTogValueChanged();
  void OnClickClose() { SetVisible(false); }

  Ref<ListItem_EquipBaptize> mBaptize;

  // --- nothing in the game calls these
  static inline Signal<> OnCheckEvent;
  void SwitchToInlay();  // chooses the first piece that a jewel of the bag would fit
  void ClearGrid();
  void OnUnclockTabClick();

 private:
  Ptr<ListItem_ItemDetail> RowOf(std::uint64_t uid) const;
  Ptr<Object> Tab(int mode) const;
  bool IsAtWork() const { return IsVisible() && mCurEquip; }  // without gear it is empty
  void CheckTabUnlockEvent();
  void UpdateMode();
  void UpdateCurEquip(ListItem_ItemDetail& row, Shared<Share::CardInfo> card, bool redEvent) const;
  static bool CanImprove(const Share::CardInfo& card, int mode);
  void GetEnoughEquip(int mode);
  void ShowPage(bool isCheckCondition);
  void DoSVPos();  // scrolls to the chosen piece

  List<Ref<ListItem_ItemDetail>> mEquipList;  // the rows that are shown
  Ref<ListItem_ItemDetail> mCurEquip;         // a row, not a piece
  Ref<StrengthPage> mRefine, mRaiseStar;
  Ref<InlayPage> mInlay;
  std::uint64_t m_workedOn = 0;
  int mCurTab = Refine, mSpecifyTab = -1;
};
