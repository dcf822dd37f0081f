#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class Camera;

// On the object "UI Root". It is scaled so that the screen is 2 world units high and ManualHeight() UI units; the width
// follows the screen's shape. The origin is the centre of the screen, y goes up.
class UiRoot final : public Component {
 public:
  static base::Ptr<UiRoot> Current();  // null before the first

  int ManualHeight() const { return m_manualHeight; }
  void SetManualHeight(int height);
  Vector2 ScreenSize() const;  // in UI units
  // Margins to leave empty at the sides of the screen, in UI units: a notch may lie there.
  float notchLeft = 0, notchRight = 0;
  Rect FreeArea() const;  // the rest of the screen

 private:
  void Created() override;
  void Destroyed() override;
  void Fit();
  int m_manualHeight = 720;
};

// Makes the camera on its object one that serves widgets; can be added later. Ordered as the cameras are drawn, by
// their depth: later ones draw and take touches above earlier ones.
class EventCamera final : public Component {
 public:
  static const std::vector<EventCamera*>& All();

  int eventMask = -1;  // layers that take touches
  bool useMouse = true, useTouch = true;

  base::Ptr<engine::Camera> Camera() const;  // null while there is none on the object

 private:
  void Created() override;
  void Destroyed() override;
};

// Copies a camera into the screen rectangle between two corner objects; takes touches only there. Moving or hiding this
// component's object moves or hides what it shows.
class ViewportCamera final : public Component {
 public:
  base::Ref<engine::Camera> source;
  base::Ref<Object> topLeft, bottomRight;
  float fullSize = 1;  // how much of the source's view it shows

  void Follow();  // at once; otherwise every frame

 private:
  void Created() override;
  void LateFrame() override;
};

}  // namespace engine
