#pragma once
#include <vector>

#include "engine/component.h"
#include "engine/material.h"
#include "engine/math.h"

namespace engine {
class RenderTexture;

enum class Clear : std::uint8_t { Sky, Colour, Depth, Nothing };

// Shows the scene from its object's place, looking along its forward direction. A disabled one isn't drawn by itself,
// but still gives matrices and draws on request.
class Camera final : public Component {
 public:
  bool orthographic = false;
  float size = 1;  // of an orthographic one: half the height that it shows
  float fieldOfView = 60, near = 0.3f, far = 1000;
  Color background{0, 0, 0, 0};
  Clear clear = Clear::Colour;
  int mask = -1;     // layers that it draws
  float depth = 0;   // later ones draw above earlier ones
  Rect area{0, 0, 1, 1};  // of the target, as a fraction
  base::Shared<RenderTexture> target;  // none: the screen

  float PixelWidth() const;
  float PixelHeight() const;
  Matrix Projection() const;
  Matrix View() const;  // from world to camera space
  Ray ScreenRay(Vector2 pixel) const;
  // z is the distance in front of the camera.
  Vector3 WorldToViewport(const Vector3& world) const;  // 0…1 from the bottom left
  Vector3 ViewportToWorld(const Vector3& viewport) const;
  Vector3 WorldToScreen(const Vector3& world) const;  // in pixels
  Vector3 ScreenToWorld(const Vector3& pixel) const;
  bool Sees(const Bounds& box) const;

  void Draw();                              // now
  void Draw(std::string_view replacement);  // everything with that shader

  static base::Ptr<Camera> Main();          // the first active one tagged "MainCamera"; may be none
  static std::vector<Camera*> InOrder();    // active ones, as they are drawn

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  Rect PixelArea() const;
};

// Lets bright places shine over their edges.
class Bloom final : public Component {
 public:
  float threshhold = 0.8f, intensity = 0.6f, blurSize = 1;
  int blurIterations = 2;
};

}  // namespace engine
