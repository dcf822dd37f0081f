/*
 * Shows the worn cards with their effects, each dropping into its slot as the panel opens. OnAwake
 * collects the anchors once, in slot order, and each OnOpen builds the faces anew from
 * equipedList.
 */
#include "features/monster_cards/panel_agreement.h"

#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "features/monster_cards/list_item_ogre_card.h"
#include "features/monster_cards/monster_card_control.h"
#include "scene/sound.h"
#include "ui/ui.h"

COMPONENT(Panel_Agreement)

void Panel_Agreement::OnAwake() {
  UI::AddPanel(this);
  Clicks({{"BackBtn", &Panel_Agreement::OnClickBack}});
  for (int i = 1; i <= MonsterCardControl::kSlots; ++i) mSlotAnchors.push_back(Child("Slots/Slot" + std::to_string(i)));
}

void Panel_Agreement::OnOpen() {
  constexpr float kAbove = 480;
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // The faces of the last opening would otherwise stay on the anchors beside the new ones.
  for (auto& face : mItem)
    if (face) engine::Destroy(face->object);
  mItem.clear();
  const int unlocked = std::min(MonsterCardControl::EnabledCount(), MonsterCardControl::kSlots);
  for (int i = 0; i < unlocked; ++i) {
    auto& card = MonsterCardControl::equipedList[static_cast<std::size_t>(i)];
    if (!card) continue;
    auto& anchor = mSlotAnchors[static_cast<std::size_t>(i)];
    const float x = anchor->LocalPosition().x;
    // Just the height changes: the anchor jumps to y 480 and slides to 0 in 0.2 seconds, with the
    // face on it.
    anchor->SetLocalPosition({x, kAbove, 0});
    auto face = UI::CreateListItem<ListItem_OgreCard>(anchor, {});
    face->Init(card, ListItem_OgreCard::Effects);
    mItem.push_back(face);
    Tween::Position(anchor, 0.2f, {x, 0, 0});
  }
}
