#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/core/math.h"

// Where widgets and 3D models meet in the picture of an orthographic camera. The camera draws its solid models first,
// each flat at the z of its object; then the widgets, which test depth (gpu::Depth::Test) and never write it. So z
// decides what is in front of a model, and at equal z the panel's rank.
namespace engine {
class Camera;
class Object;
class Renderer;
struct DrawPass;

inline float AreaOf(const Rect& r) { return r.width * r.height; }
// The parts of `all` around `hidden`; some may be empty.
std::array<Rect, 4> Around(const Rect& all, const Rect& hidden);

class Canvas {
 public:
  const Camera& camera;
  const Matrix toClip;  // from the world to the picture
  const int mask;       // layers to draw
  const DrawPass& pass;
  // The same for the widgets of one panel; multiply it with the panel's own matrix when vertices are in its space.
  Matrix ForPanel(int rank) const;
  // Particles and see-through models of that panel (not of one below it). Called right after its widgets.
  void DrawEffects(const Object& panel) const { DrawEffects(&panel); }
  void DrawEffects(const Object* panel) const;  // null: of no panel

  struct Effect {
    const Renderer* renderer;
    const Object* panel;
  };
  mutable std::vector<Effect> effects;  // still to be drawn
};

// The widgets' side, registered once at static initialisation.
class WidgetPainter {
 public:
  virtual ~WidgetPainter() = default;
  virtual const Object* PanelOf(const Object& object) const = 0;  // the draw panel on it or above; may be null
  virtual int Rank(const Object& panel) const = 0;                // its place among all panels, 0 = the lowest
  virtual void Draw(const Canvas& canvas) = 0;                    // all widgets on the canvas' layers
  virtual std::optional<Rect> Covered() const = 0;                // pixels of the screen that widgets wholly hide
  static void Use(WidgetPainter* painter);
};

}  // namespace engine
