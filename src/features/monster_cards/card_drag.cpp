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

void Panel_MonsterCardMain::OnPress(Ptr<Object> cell, bool down) {
  if (down && !m_drag.card) m_drag = {cell->Get<ListItem_OgreCard>()->mOgreCard, Pointer::Touch().id};
}

// Sideways a touch scrolls the row; once it has gone far enough towards the other side, it lifts the card.
void Panel_MonsterCardMain::FollowDrag() {
  constexpr float kFarEnough = 48;
  if (!m_drag.card) return;
  auto* touch = Pointer::Find(m_drag.touch);
  if (!touch) {
    const Drag ended = m_drag;
    EndDrag();
    if (ended.lifted) Drop(ended.card, m_dragImage->Position());
    return;
  }

  auto& board = *m_dragImage->Parent();
  const Vector3 at = Pointer::LocalPoint(board, touch->position);
  const float risen = at.y - Pointer::LocalPoint(board, touch->position - touch->total).y;
  if (!m_drag.lifted && (m_drag.card->SlotIndex < 0 ? -risen : risen) > kFarEnough) {
    m_drag.lifted = touch->dragging = true;
    mScrollView->Get<ScrollView>()->SetEnabled(false);
    ListItem_OgreCard::ShowOn(m_dragImage, m_drag.card);
    m_dragImage->SetActive(true);
  }
  m_dragImage->SetLocalPosition({at.x, at.y, 0});
}

void Panel_MonsterCardMain::EndDrag() {
  const bool lifted = std::exchange(m_drag, {}).lifted;
  m_dragImage->SetActive(false);
  mScrollView->Get<ScrollView>()->SetEnabled(true);
  if (lifted && IsVisible()) Step(0);
}

void Panel_MonsterCardMain::Drop(const MonsterCard& card, const Vector3& at) {
  if (card->SlotIndex >= 0) {
    const bool aboveTheSlots = Slot(0)->ToLocal(at).y > Slot(0)->Get<Widget>()->Height() / 2.f;
    if (aboveTheSlots) card->Unequip(OnUnequip);
    return;
  }
  for (int slot = 0; slot < MonsterCardControl::EnabledCount(); ++slot) {
    if (!Slot(slot)->Get<Widget>()->ContainsPoint(at)) continue;
    Callback<void(bool)> wear = Bind(this, [card, slot](bool isYes) {
      if (isYes) card->Equip(slot, [](const PKS_ZC_MONSTERCARD_EQUIP& m) { OnEquip(m); });
    });
    auto& worn = MonsterCardControl::equipedList[static_cast<std::size_t>(slot)];
    if (worn) UI::MessageBox_YesNo(Format(TEXT::MESSAGE("ReplaceMonsterCard"), worn->CNName(), card->CNName()), wear);
    else wear(true);
    return;
  }
}
