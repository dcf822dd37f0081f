#pragma once
#include <string_view>

#include "engine/core/object.h"

// The flashes of skill buttons.
namespace ButtonEffects {
inline constexpr std::string_view kAttack = "Effect/UI/effect/UI_effect/ui_effect_atk_quan",
                                  kPressed = "Effect/UI/effect/UI_effect/UI_effect_skill_quan",
                                  kReady = "Effect/UI/effect/UI_effect/UI_effect_skill_cd";
// Only while no screen is open.
Ptr<Object> Show(std::string_view effect, Ptr<Object> button, float seconds);  // or null
Ptr<Object> ShowAlways(std::string_view effect, Ptr<Object> button, float seconds);
}  // namespace ButtonEffects
