/*
 * Folds and unfolds a small menu of events and moves the red dot along with it: folded, the dot is
 * on the button that opens the menu, unfolded, on the entry inside. Unfolding also stops the
 * automatic hunt.
 */
#include "hud/widget_activity.h"

#include "app/screens.h"
#include "engine/core/describe.h"
#include "engine/widgets/sprite.h"
#include "features/welfare/activity_manager.h"
#include "hud/auto_hunt.h"

COMPONENT(Widget_Activity)

void Widget_Activity::Created() {
  menuGO = Child("menu");
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"Func", &Widget_Activity::OnToggleClick}, {"Activity", &Widget_Activity::OnActivityClick}});
  menuGO->SetActive(false);
}

void Widget_Activity::SetRed(std::string_view key, bool on) {
  mSprites[key]->object->Find("event")->Get<Sprite>()->SetEnabled(on);
}
void Widget_Activity::HideActivityRedDot() { SetRed("Activity", false); }
void Widget_Activity::RedDotInvalidate() {
  const bool news = ActivityManager::IsHaveRedDot();
  SetRed("Func", news && !isMenuVisible);
  // While folded, the entry's dot keeps its last state; the next unfolding sets it anew, because
  // OnToggleClick ends up here.
  if (isMenuVisible) SetRed("Activity", news && !UI::IsPanelVisible("Panel_Activity"));
}
void Widget_Activity::OnToggleClick() {
  isMenuVisible = !isMenuVisible;
  menuGO->SetActive(isMenuVisible);
  RedDotInvalidate();
  if (!isMenuVisible) return;
  PLAYER::StopAutoHunt();
}
void Widget_Activity::OnActivityClick() {
  ShowScreen("Panel_Activity");
  HideActivityRedDot();
}
