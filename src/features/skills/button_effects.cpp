#include "features/skills/button_effects.h"

#include "ui/panel_stack.h"
#include "ui/ui.h"

Ptr<Object> ButtonEffects::Show(std::string_view effect, Ptr<Object> button, float seconds, const Vector3& place) {
  return UI::CheckIdleMode() ? ShowAlways(effect, button, seconds, place) : nullptr;
}
Ptr<Object> ButtonEffects::ShowAlways(std::string_view effect, Ptr<Object> button, float seconds,
                                      const Vector3& place) {
  auto made = OBJ::CreateObject(effect, button, true);
  if (!made) return nullptr;
  made->SetLocalPosition(place);
  engine::Destroy(made, seconds);
  return made;
}
