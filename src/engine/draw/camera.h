#pragma once
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {
class Bloom;
class Camera;
class RenderTexture;
class Texture;
struct DrawPass;

enum class Clear : std::uint8_t { Sky, Colour, Depth, Nothing };

// Shows the scene from its object's place, looking along its forward direction. A disabled camera draws only on
// request, but still returns matrices.
class Camera final : public Component {
 public:
  bool orthographic = false;
  float size = 1;  // of an orthographic one: half the height that it shows
  float fieldOfView = 60, near = 0.3f, far = 1000;
  Clear clear = Clear::Colour;
  Color background{0, 0, 0, 0};
  int mask = -1;                       // layers that it draws
  float depth = 0;                     // higher ones draw above lower ones
  Rect area{0, 0, 1, 1};               // of the target, as a fraction
  base::Shared<RenderTexture> target;  // null: the screen

  float PixelWidth() const;
  float PixelHeight() const;
  Matrix Projection() const;
  Matrix View() const;  // from world to camera space
  Ray ScreenRay(Vector2 pixel) const;
  // z is the distance in front of the camera. Viewport: 0…1 from the bottom left; screen: pixels.
  Vector3 WorldToViewport(const Vector3& world) const;
  Vector3 ViewportToWorld(const Vector3& viewport) const;
  Vector3 WorldToScreen(const Vector3& world) const;
  Vector3 ScreenToWorld(const Vector3& pixel) const;
  bool Sees(const Bounds& box) const;

  void Draw() { Draw({}); }                 // now
  void Draw(std::string_view replacement);  // everything with that shader

  static base::Ptr<Camera> Main();               // the first active one tagged "MainCamera"; may be null
  static const std::vector<Camera*>& InOrder();  // active ones, as they are drawn

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  Rect PixelArea() const;
  void DrawInto(const RenderTexture& to, DrawPass& pass, const Rect& hidden) const;
  void DrawApart(const RenderTexture& like, DrawPass& pass, const Rect& hidden, const Bloom* bloom);

  // The world's picture before it reaches the screen. Its glow is made from this; and while a window covers all but a
  // border of it, the picture is reused for some frames.
  struct Apart {
    base::Shared<RenderTexture> picture;
    const Texture* glow = nullptr;  // null without bloom
    Rect hidden;                    // where nothing was drawn
    long until = 0;                 // the frame in which it is too old
  } m_apart;
};

// Base of components that may change the picture of the camera on their object.
class CameraEffect {
 public:
  virtual void BeforeCamera(Camera&) {}
  // Called when the picture is finished: fill the destination, or return false to leave the picture as it is.
  virtual bool CameraImage(const Texture&, const base::Shared<RenderTexture>&) { return false; }

 protected:
  ~CameraEffect() = default;
};

// Lets bright places shine over their edges.
class Bloom final : public Component {
 public:
  float threshhold = 0.8f, intensity = 0.6f, blurSize = 1;
  int blurIterations = 2;
};

}  // namespace engine
