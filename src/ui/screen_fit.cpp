/*
 * Fits the interface to the shape of the screen. VekUIScale checks every frame, giving the root
 * its height in units and the room beside the notch. Parts based on ScreenFit are called only when
 * the full screen size differs from that of the frame before. FollowsEdge instead watches the
 * root's free area and shifts its object by as much as its edge has moved.
 */
#include "ui/screen_fit.h"

#include "app/event_manager.h"
#include "app/phone_native_util.h"
#include "app/ui_adapter_util.h"
#include "engine/core/describe.h"
#include "engine/platform/window.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget.h"
#include "ui/panel.h"

COMPONENT(VekUIScale)
COMPONENT(UIBGScale, IsIPhoneXFullScreen)
COMPONENT(FillsScreen, widthOnly)
COMPONENT(FollowsEdge, edge)

static constexpr int kNotchLeft = 1;  // a device orientation; in all others the notch is on the right

void VekUIScale::Created() {
  m_notchIsLeft = PhoneNativeUtil::GetDeviceOrientation() == kNotchLeft;
  EventManager::AddListener(EventConst::OnIPhoneXMask, Bind(this, &VekUIScale::OnIPhoneXMask));
  Fit();
}
void VekUIScale::Destroyed() {
  EventManager::RemoveListener(EventConst::OnIPhoneXMask, Bind(this, &VekUIScale::OnIPhoneXMask));
}
void VekUIScale::OnIPhoneXMask(const std::any& orientation) {
  // The pointer form of any_cast gives null for another type, so an event without an int leaves
  // the side as it was.
  if (auto code = std::any_cast<int>(&orientation)) m_notchIsLeft = *code == kNotchLeft;
}
void VekUIScale::Fit() {
  constexpr float kDesign = 0.5625f;  // 16:9
  // Done before the early returns below, since the notch can change sides while the ratio stays
  // the same.
  if (auto root = object->Get<UiRoot>()) {
    const float notch = std::max(0.0f, UIAdapterUtil::adapterLeftSize.x);
    root->notchLeft = m_notchIsLeft ? notch : 0;
    root->notchRight = m_notchIsLeft ? 0 : notch;
  }
  if (Screen::Width() <= 0) return;
  float ratio = static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
  if (ratio == m_device_ratio || ratio > 1) return;  // held upright: wait until it is turned
  auto root = object->Get<UiRoot>();
  if (ratio <= kDesign) root->SetManualHeight(720);
  // A 4:3 screen has the ratio 0.75 and gets a height of 960, which keeps the width at 1280. A
  // screen wider than 16:9 keeps the height of 720 and gains width instead.
  if (ratio > kDesign) root->SetManualHeight(static_cast<int>(ratio * 720 / kDesign));
  UIAdapterUtil::SetManualHeight(static_cast<float>(root->ManualHeight()));
  m_device_ratio = ratio;
}

void ScreenFit::Frame() {
  const Vector2 screen = UIAdapterUtil::GetFullScreenSize();
  if (std::exchange(m_screen, screen) != screen) Fit(screen);
}

void UIBGScale::Fit(Vector2) {
  constexpr float dW = UIAdapterUtil::designWidth, dH = UIAdapterUtil::designHeight;
  auto widget = object->Get<Widget>();
  Vector2 size = IsIPhoneXFullScreen
                     ? Vector2{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}
                     : UIAdapterUtil::GetFullScreenSizeIPhoneX();
  float w = std::ceil(size.x), h = std::ceil(size.y);
  if (!widget || w <= 0 || h <= 0) return;
  const float wider = (w / h) / (dW / dH);  // than the design; a narrower screen is higher, and loses the sides
  // At 1.25 the picture grows by 1.25 to cover the width; at 0.8 it grows by 1 / 0.8, again 1.25,
  // to cover the height.
  float newW = std::ceil(dW * std::max(wider, 1 / wider)), newH = std::ceil(dH * newW / dW);
  // Set free while both sizes are written, so that neither changes the other; afterwards the
  // height follows the width again.
  widget->SetKeepAspect(KeepAspect::Free);
  widget->SetSize(static_cast<int>(newW) + 2, static_cast<int>(newH));
  widget->SetKeepAspect(KeepAspect::ByWidth);
}

void FillsScreen::Fit(Vector2 screen) {
  auto widget = object->Get<Widget>();
  widget->SetSize(static_cast<int>(screen.x), widthOnly ? widget->Height() : static_cast<int>(screen.y));
}

static Rect Area() {
  auto root = UiRoot::Current();
  return root ? root->FreeArea() : Rect();
}
void FollowsEdge::Created() { m_madeFor = m_placedFor = Area(); }
void FollowsEdge::Enabled() {
  if (!object->Get<IPanel>()) return;
  // Follow moves by a difference, so the object must by now stand where it stood for m_madeFor.
  m_placedFor = m_madeFor;  // a panel that shows goes back to the place that it chose when it was made
  Follow();
}
void FollowsEdge::Follow() {
  // Indexed by the value of Side, so the order must match that enum. A 0 leaves its axis alone,
  // and the last entry never moves anything.
  static constexpr Vector2 kOutwards[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {0, 0}};
  const Rect area = Area();
  if (area == m_placedFor) return;
  const Vector2 way = kOutwards[static_cast<int>(edge)];
  const auto place = [way](const Rect& screen) {
    return Vector3(way.x < 0   ? screen.x
                   : way.x > 0 ? screen.Right()
                               : 0,
                   way.y < 0   ? screen.y
                   : way.y > 0 ? screen.Top()
                               : 0,
                   0);
  };
  // When the right edge goes from 640 to 600, an object on that side moves by -40. The shift is
  // added to the present position, so the object keeps its distance from the edge.
  object->SetLocalPosition(object->LocalPosition() + place(area) - place(std::exchange(m_placedFor, area)));
}
