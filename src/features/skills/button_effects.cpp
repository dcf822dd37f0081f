/*
 * Creates an effect on a skill button and has it destroyed after the given seconds; Show does so
 * only when the idle-mode check passes.
 */
#include "features/skills/button_effects.h"

#include "ui/panel_stack.h"
#include "ui/ui.h"

Ptr<Object> ButtonEffects::Show(std::string_view effect, Ptr<Object> button, float seconds) {
  return UI::CheckIdleMode() ? ShowAlways(effect, button, seconds) : nullptr;
}
Ptr<Object> ButtonEffects::ShowAlways(std::string_view effect, Ptr<Object> button, float seconds) {
  auto made = OBJ::CreateObject(effect, button, true);
  if (made) engine::Destroy(made, seconds);
  return made;
}
