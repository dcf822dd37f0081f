/*
 * Small behaviours for single objects: a touch that hides a panel, a mark that is lit or not, dice
 * that blur, and a sprite whose fill follows two fields.
 */
#include "ui/small_widgets.h"

#include "engine/core/describe.h"
#include "engine/widgets/sprite.h"

COMPONENT(UI_TouchClose, panel)
COMPONENT(ListItem_PageBtn, isEnable)
COMPONENT(SZ, switchFlag)
COMPONENT(UIEffect_ActiveBuff, fillAmount, flip)

void UI_TouchClose::Pressed(bool /*down*/) {
  if (panel) panel->SetVisible(false);
}

void ListItem_PageBtn::Created() {
  sprite_on = object->Find("Sprite_On");
  // Apart from this, only Toggle updates the sprite; setting isEnable later doesn't show by
  // itself.
  if (sprite_on) sprite_on->SetActive(isEnable);
}
void ListItem_PageBtn::Toggle() {
  isEnable = !isEnable;
  if (sprite_on) sprite_on->SetActive(isEnable);
}

void SZ::Clicked() {
  auto dice = object->Get<Sprite>();
  if (!switchFlag || !dice) return;
  dice->SetSpriteName("button_shaizi_indistinct");
  After(0.35, Bind(this, [this] { object->Get<Sprite>()->SetSpriteName("button_shaizi"); }));
}

void UIEffect_ActiveBuff::Created() { targetSprite = object->Get<Sprite>(); }
void UIEffect_ActiveBuff::Frame() {
  if (!targetSprite || !targetSprite->IsEnabled()) return;
  // Copied in every frame, since changing the fields alone doesn't reach the sprite.
  targetSprite->SetFillAmount(fillAmount);
  targetSprite->SetFillInverted(flip);
}
