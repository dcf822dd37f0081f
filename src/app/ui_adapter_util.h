#pragma once
#include "engine/math.h"
#include "engine/object.h"

// How the screen's shape differs from the design.
namespace UIAdapterUtil {
inline constexpr float designWidth = 1280, designHeight = 720;
void SetManualHeight(float manualHeight);
float GetManualHeight();
Vector2 GetFullScreenSize();  // in UI units
Vector2 GetFullScreenSizeIPhoneX();  // in UI units, without the areas beside a notch
void SetParticleEffectAdapter(Ptr<Object> effect);
}  // namespace UIAdapterUtil
