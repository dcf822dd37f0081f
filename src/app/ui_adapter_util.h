#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/object.h"

// How the screen's shape differs from the design. Lengths are in UI units.
namespace UIAdapterUtil {

inline constexpr float designWidth = 1280, designHeight = 720;

void SetManualHeight(float manualHeight);  // of the whole screen

// --- devices with a notch: what is left free beside it. x is −1 while there is none.
void InitAdapterSize();
extern Vector2 adapterLeftSize, adapterRightSize;
const std::string& GetDeviceModel();

Vector2 GetFullScreenSize();
Vector2 GetFullScreenSizeIPhoneX();  // without what is left free

void SetParticleEffectAdapter(Ptr<Object> effect);  // scales its particles with the screen; each call does so again

// --- nothing in the game calls these
float GetManualHeight();
float GetTop();
inline float GetBottom() { return -GetTop(); }
float GetScale();        // of the design to the screen
bool IsSpecialDevice();  // the table "iPhoneXAdapter" knows it

}  // namespace UIAdapterUtil
