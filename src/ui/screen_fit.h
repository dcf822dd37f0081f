#pragma once
#include <any>

#include "engine/core/component.h"
#include "engine/widgets/screen_anchor.h"

// On the UI root: its height in UI units follows the shape of the screen, and what stands at the sides leaves room for
// the device's notch, on whichever side that is.
class VekUIScale final : public Component {
 protected:
  void Created() override;
  void Frame() override { Fit(); }
  void Destroyed() override;

 private:
  void Fit();
  void OnIPhoneXMask(const std::any& orientation);
  float m_device_ratio = 0;
  bool m_notchIsLeft = true;
};

// Base of what depends on the shape of the screen, which a window can change at any time.
class ScreenFit : public Component {
 protected:
  virtual void Fit(Vector2 screen) = 0;  // in its first frame, and after each change
  void Frame() override;

 private:
  Vector2 m_screen;
};

// For a full-screen background: covers screens of any shape without being distorted.
class UIBGScale final : public ScreenFit {
 public:
  bool IsIPhoneXFullScreen = false;  // also the areas beside a notch

 private:
  void Fit(Vector2 screen) override;
};

// For a shade or a strip: makes it as large as the screen.
class FillsScreen final : public ScreenFit {
 public:
  bool widthOnly = false;

 private:
  void Fit(Vector2 screen) override;
};

// For a screen or a part that code has placed at an edge or corner: follows that edge when the screen changes.
class FollowsEdge final : public Component {
 public:
  Side edge = Side::Centre;

 private:
  void Created() override;
  void Enabled() override;
  void Frame() override { Follow(); }
  void Follow();
  Rect m_madeFor, m_placedFor;  // the screen then, without what the notch takes
};
