/*
 * Converts screen pixels to UI units and works out the room that a notch takes on the left and
 * right. InitAdapterSize stores these insets once, and GetFullScreenSizeIPhoneX takes them off the
 * width. A manual height other than the design's has to be set before that, because the notch is
 * converted with it.
 */
#include "app/ui_adapter_util.h"

#include "app/phone_native_util.h"
#include "base/number.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/platform/window.h"
#include "engine/world/particles.h"

namespace UIAdapterUtil {

static float manualHeight = designHeight, adapterScale = 1;
static bool isSpecialDevice = false;
Vector2 adapterLeftSize{-1, 0}, adapterRightSize{-1, 0};

void SetManualHeight(float height) {
  manualHeight = height;
  adapterScale = Div(designHeight, height);
}
float GetManualHeight() { return manualHeight; }
float GetScale() { return adapterScale; }
float GetTop() { return manualHeight * 0.5f; }

const std::string& GetDeviceModel() {
  static const std::string model = CFG::iPhoneXDebug ? "iPhone X" : PhoneNativeUtil::GetPhoneModel();
  return model;
}
bool IsSpecialDevice() { return isSpecialDevice; }

// Pixels to UI units, for the shape that the screen has now: a window can change it.
Vector2 GetFullScreenSize() {
  if (Screen::Height() <= 0) return {};
  return {std::ceil(static_cast<float>(Screen::Width()) * manualHeight / static_cast<float>(Screen::Height())),
          std::ceil(manualHeight)};
}
// Insets of 90 and −90 take 180 off the width; the initial −1 and −1 cancel out.
Vector2 GetFullScreenSizeIPhoneX() { return GetFullScreenSize() + Vector2{adapterRightSize.x - adapterLeftSize.x, 0}; }

void InitAdapterSize() {
  // A left inset of 0 or more means that an earlier call has done the work.
  if (adapterLeftSize.x >= 0 || !PhoneNativeUtil::IsAndroidNotchEnable()) return;
  float inset = 90;
  if (Row row = DataListManager::inst.GetData("iPhoneXAdapter", GetDeviceModel())) {
    isSpecialDevice = true;
    inset = row.GetFloat("size");
  } else if (int notch = PhoneNativeUtil::GetNotchHeight(); notch >= 1) {
    // On 2400 × 1080 pixels with a manual height of 720 the width is 1600 units, so a notch of 80
    // pixels gives 53.
    inset = std::trunc(static_cast<float>(notch) * GetFullScreenSize().x / static_cast<float>(Screen::Width()));
  }
  adapterLeftSize.x = inset;
  adapterRightSize.x = -inset;
}

void SetParticleEffectAdapter(Ptr<Object> effect) {
  if (adapterScale == 1 || !effect) return;
  for (auto& particles : effect->AllBelow<ParticleSystem>(true)) {
    for (Span* span : {&particles->size, &particles->speed, &particles->rotation})
      *span = {span->low * adapterScale, span->high * adapterScale};
    particles->object->SetLocalScale(particles->object->LocalScale() * adapterScale);
  }
}

}  // namespace UIAdapterUtil
