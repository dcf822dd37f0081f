#include "features/skills/button_effects.h"

#include "ui/panel_stack.h"
#include "ui/ui.h"

Ptr<Object> ButtonEffects::Show(std::string_view effect, Ptr<Object> button, float seconds, const Vector3& place) {
  if (!UI::CheckIdleMode()) return nullptr;
  auto made = OBJ::CreateObject(effect, button, true);
  if (!made) return nullptr;
  made->SetLocalPosition(place);
  engine::Destroy(made, seconds);
  return made;
}
