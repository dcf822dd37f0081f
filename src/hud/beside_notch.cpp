/*
 * Keeps the room that a HUD widget must leave at each side, with at least one side at 0. It is
 * measured on creation and again at each event, after which NotchMoved lets the derived widget
 * react.
 */
#include "hud/beside_notch.h"

#include "app/event_manager.h"
#include "app/phone_native_util.h"
#include "app/ui_adapter_util.h"

void BesideNotch::Created() {
  Take(PhoneNativeUtil::GetDeviceOrientation());
  EventManager::AddListener(EventConst::OnIPhoneXMask, Bind(this, &BesideNotch::OnIPhoneXMask));
}
void BesideNotch::Destroyed() {
  EventManager::RemoveListener(EventConst::OnIPhoneXMask, Bind(this, &BesideNotch::OnIPhoneXMask));
}
void BesideNotch::Take(int orientation) {
  constexpr int NotchLeft = 1;
  const bool left = orientation == NotchLeft;
  iphoneXsideLeft = left ? std::max(0.0f, UIAdapterUtil::adapterLeftSize.x) : 0;
  iphoneXsideRight = left ? 0 : std::max(0.0f, UIAdapterUtil::adapterRightSize.x);
}
void BesideNotch::OnIPhoneXMask(const std::any& orientation) {
  // An event without an int keeps the old widths.
  if (auto code = std::any_cast<int>(&orientation)) Take(*code);
  NotchMoved();
}
