#pragma once
#include "features/monster_cards/monster_card.h"
#include "ui/panel.h"

class ListItem_OgreCard;
class TabBar;

// The board: the player's cards in a row, and below them the slots into which they are dragged.
class Panel_MonsterCardMain final : public IPanel {
 public:
  static constexpr int AllQualities = 6;
  void Init(int quality);  // one more than that of the cards to show, or AllQualities
  int nowType = AllQualities;
  static inline Signal<> CloseEvent;

  // Called after the answers to wearing and taking off, whichever screen made the request.
  static void OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m);
  static void OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP& m);

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void AfterClose() override { CloseEvent(); }
  void OnUpdate() override;

  // --- nothing in the game calls this
  const List<Ref<ListItem_OgreCard>>& OgreList() const { return mOgreList; }  // the row

 private:
  Ptr<Object> Slot(int index) const;
  void FillSlots();
  void OnClickType(int tab);
  void OnClickEquip(int slot);
  void ShowSlotLimitInfo(int number);
  static void OnEquipAll(const PKS_ZC_MONSTERCARD_EQUIP& m);
  void OnReInforce() { Init(AllQualities); }
  void Step(int cells);
  int FirstInView() const;
  void OnClickLeft() { Step(-1); }
  void OnClickRight() { Step(1); }
  void OnClickHandBook();
  void OnClickAgree();
  void OnClickAllEquip();
  void OnClickAllReInforce();
  void OnClickInstruction();

  // card_drag.cpp. A drag holds its card's record, so the board may be drawn anew meanwhile.
  void OnPress(Ptr<Object> cell, bool down);
  void Swell(bool pressed);  // the pressed card of the row, and its neighbours a little
  void HoldCard();
  void Drop(const MonsterCard& card, const Vector3& at);
  void EndDrag();
  struct Drag {
    MonsterCard card;
    int touch = 0;
    int firstInView = 0;
    bool lifted = false;
    std::array<Ref<ListItem_OgreCard>, 3> swollen;  // left, pressed, right
  } m_drag;

  Ref<Object> mScrollView, mScrollGrid, m_dragImage;
  Ref<TabBar> m_tabs;
  float m_listStart = 0;
  List<Ref<ListItem_OgreCard>> mOgreList;
  std::array<bool, 2> m_arrowsGrey{};
};
