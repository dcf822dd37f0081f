// Dragging a card from the row down into a slot, and out of it again.
#include "base/format.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/scroll_view.h"
#include "engine/widgets/widget.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/monster_cards/panel_monster_card_main.h"
#include "ui/message_box.h"

// A release is ignored here, because HoldCard notices the end itself when the touch is gone. While
// one card is held, further presses do nothing.
void Panel_MonsterCardMain::OnPress(Ptr<Object> cell, bool down) {
  if (!down || m_drag.card) return;
  m_drag = {cell->Get<ListItem_OgreCard>()->mOgreCard, Pointer::Touch().id, FirstInView()};
  if (cell->Parent() != mScrollGrid.Get()) return;
  // Takes the pressed cell and its neighbours. At place 0 the left one would be -1, so swollen[0]
  // stays null and Swell passes over it. A card pressed in a slot has returned before and swells
  // nothing.
  for (int side = -1; side <= 1; ++side)
    if (const int place = cell->Index() + side; place >= 0 && place < mOgreList.Count())
      m_drag.swollen[static_cast<std::size_t>(side + 1)] = mOgreList[place];
  Swell(true);
}

// The scale is set outright, but the depth is added and later subtracted, so each Swell(true)
// needs exactly one Swell(false).
void Panel_MonsterCardMain::Swell(bool pressed) {
  constexpr struct {
    float scale;
    int depth;
  } kSwelling[] = {{1.05f, 10}, {1.1f, 20}, {1.05f, 10}};
  for (std::size_t i = 0; i < m_drag.swollen.size(); ++i) {
    auto& cell = m_drag.swollen[i];
    if (!cell) continue;
    cell->object->SetLocalScale(pressed ? kSwelling[i].scale : 1);
    cell->AddDepth(pressed ? kSwelling[i].depth : -kSwelling[i].depth);
  }
}

// Sideways a touch scrolls the row. Once it has gone far enough down, or up from a slot, it lifts the card, and the row
// goes back to its place.
void Panel_MonsterCardMain::HoldCard() {
  constexpr float kFarEnough = 48;
  if (!m_drag.card) return;
  auto* touch = Pointer::Find(m_drag.touch);
  if (!touch) {
    // Copied because EndDrag clears m_drag, and Drop still needs the card.
    const Drag ended = m_drag;
    EndDrag();
    if (ended.lifted) Drop(ended.card, m_dragImage->Position());
    return;
  }

  auto& board = *m_dragImage->Parent();
  const Vector3 at = Pointer::LocalPoint(board, touch->position);
  // The way from the touch's start, positive upwards. A move from y 100 to 40 gives -60: a card in
  // the row counts this as 60, more than 48, and is lifted; one in a slot stays.
  const float risen = at.y - Pointer::LocalPoint(board, touch->position - touch->total).y;
  if (!m_drag.lifted && (m_drag.card->SlotIndex < 0 ? -risen : risen) > kFarEnough) {
    m_drag.lifted = touch->dragging = true;
    mScrollView->Get<ScrollView>()->SetEnabled(false);
    // Undoes any scrolling since the press: from 2 to 4 gives a step of -2.
    Step(m_drag.firstInView - FirstInView());
    ListItem_OgreCard::ShowOn(m_dragImage, m_drag.card);
    m_dragImage->SetActive(true);
  }
  m_dragImage->SetLocalPosition({at.x, at.y, 0});
}

void Panel_MonsterCardMain::EndDrag() {
  Swell(false);
  m_drag = {};
  m_dragImage->SetActive(false);
  mScrollView->Get<ScrollView>()->SetEnabled(true);
}

void Panel_MonsterCardMain::Drop(const MonsterCard& card, const Vector3& at) {
  if (card->SlotIndex >= 0) {
    const bool aboveTheSlots = Slot(0)->ToLocal(at).y > Slot(0)->Get<Widget>()->Height() / 2.f;
    if (aboveTheSlots) card->Unequip(OnUnequip);
    return;
  }
  for (int slot = 0; slot < MonsterCardControl::EnabledCount(); ++slot) {
    if (!Slot(slot)->Get<Widget>()->ContainsPoint(at)) continue;
    // Holds card and slot by value, as the player may answer the box long after Drop has returned.
    Callback<void(bool)> wear = Bind(this, [card, slot](bool isYes) {
      if (isYes) card->Equip(slot, OnEquip);
    });
    auto& worn = MonsterCardControl::equipedList[static_cast<std::size_t>(slot)];
    if (worn) UI::MessageBox_YesNo(Format(TEXT::MESSAGE("ReplaceMonsterCard"), worn->CNName(), card->CNName()), wear);
    else wear(true);
    return;
  }
}
