#pragma once
#include "features/monster_cards/monster_card.h"
#include "ui/panel.h"

class TabBar;

// The board: the player's cards in a row, and below them the slots into which they are dragged.
class Panel_MonsterCardMain final : public IPanel {
 public:
  static constexpr int AllQualities = 6;
  void Init(int quality);  // 2 to 5: those of the quality below that
  int nowType = AllQualities;
  static inline Signal<> CloseEvent;

  // What follows the answers to wearing and taking off, wherever that was asked for; false for a refusal.
  static bool OnEquip(const PKS_ZC_MONSTERCARD_EQUIP& m);
  static void OnUnequip(const PKS_ZC_MONSTERCARD_UNEQUIP& m);

  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate() override;

 private:
  Ptr<Object> Slot(int index) const;
  void FillSlots();
  void OnClickType(int tab);
  void OnClickEquip(int slot);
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
  void FollowDrag();
  void Drop(const MonsterCard& card, const Vector3& at);
  void EndDrag();
  struct Drag {
    MonsterCard card;
    int touch = 0;
    bool lifted = false;
  } m_drag;

  Ref<Object> mScrollView, mScrollGrid, m_dragImage;
  Ref<TabBar> m_tabs;
  float m_listStart = 0;
  int m_cards = 0;
  std::array<bool, 2> m_arrowsGrey{};
};
