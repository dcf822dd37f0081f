/*
 * Sets how dark the guide's mask is and whether it can be skipped. SetMode gives the mask its
 * alpha at once, and for the delayed modes starts a routine that waits and then fades to dark.
 */
#include "features/quests/panel_guide_mask.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"
#include "engine/widgets/widget.h"
#include "engine/world/collider.h"
#include "features/quests/guide_manager.h"
#include "ui/ui.h"

COMPONENT(Panel_GuideMask)

static constexpr float DarkAlpha = 0.69f, MinAlpha = 0.004f;  // not 0: it has to take touches

void Panel_GuideMask::OnAwake() {
  UI::AddPanel(this);
  sprite = Child<Widget>("_FrameBG");
  skip = Child<Widget>("Sprite_Skip");
  Clicks({{"Skip", &Panel_GuideMask::OnSkip}});
}

void Panel_GuideMask::SetMode(int mode, bool isGuide) {
  skip->object->SetActive(isGuide);
  // A routine still waiting from an earlier mode would otherwise darken the new one.
  Stop("darken");
  if (mode >= Faint && mode <= Unseen) sprite->SetAlpha(mode == Unseen ? 0 : mode == Dark ? DarkAlpha : MinAlpha);
  // Faint and Dark change the alpha alone; the modes after them also show the panel.
  if (mode < DarkLater || mode > Unseen) return;
  SetVisible(true);
  if (mode == DarkLater) Start("darken", Darken(4.5f, 0.5f));
  if (mode == DarkSoon) Start("darken", Darken(0.1f, 0.3f));
}
Routine Panel_GuideMask::Darken(float delay, float seconds) {
  co_await Seconds(delay);
  Tween::Alpha(sprite->object, seconds, DarkAlpha);
}
void Panel_GuideMask::OnClose() {
  if (auto fade = sprite->object->Get<TweenAlpha>()) engine::Destroy(fade);
}
void Panel_GuideMask::OnSkip() { GuideManager::OnSkip(); }
