#include "ui/screen_fit.h"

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

void VekUIScale::Fit() {
  constexpr float kDesign = 0.5625f;  // 16:9
  if (Screen::Width() <= 0) return;
  float ratio = static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
  if (ratio == m_device_ratio || ratio > 1) return;  // held upright: wait until it is turned
  auto root = object->Get<UiRoot>();
  if (ratio <= kDesign) root->SetManualHeight(720);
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
  float newW = std::ceil(dW * std::max(wider, 1 / wider)), newH = std::ceil(dH * newW / dW);
  widget->SetKeepAspect(KeepAspect::Free);
  widget->SetSize(static_cast<int>(newW) + 2, static_cast<int>(newH));
  widget->SetKeepAspect(KeepAspect::ByWidth);
}

void FillsScreen::Fit(Vector2 screen) {
  auto widget = object->Get<Widget>();
  widget->SetSize(static_cast<int>(screen.x), widthOnly ? widget->Height() : static_cast<int>(screen.y));
}

void FollowsEdge::Created() { m_madeFor = m_placedFor = UIAdapterUtil::GetFullScreenSize(); }
void FollowsEdge::Enabled() {
  if (!object->Get<IPanel>()) return;
  m_placedFor = m_madeFor;  // a panel that shows goes back to the place that it chose when it was made
  Fit(UIAdapterUtil::GetFullScreenSize());
}
void FollowsEdge::Fit(Vector2 screen) {
  static constexpr Vector2 kOutwards[] = {{-1, -1}, {-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {0, 0}};
  const Vector2 grown = screen - std::exchange(m_placedFor, screen), way = kOutwards[static_cast<int>(edge)];
  object->SetLocalPosition(object->LocalPosition() + Vector3(grown.x * way.x / 2, grown.y * way.y / 2, 0));
}
