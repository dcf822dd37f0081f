#pragma once
#include <memory>

#include "engine/core/component.h"
#include "engine/core/math.h"

namespace engine {
class DrawPanel;
class UiMesh;

enum class Pivot : std::uint8_t { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };
enum class KeepAspect : std::uint8_t { Free, ByWidth, ByHeight };  // the other side follows

// A rectangle of the user interface: base of labels, sprites and pictures, and by itself an invisible area. It is
// measured in UI units and drawn by the DrawPanel above it. Hidden ones measure and lay out exactly as shown ones.
//
// Three ways to hide: the object inactive (no place in grids, routines end), the widget disabled (keeps its place, the
// widgets below stay), alpha 0 (hides those below too).
class Widget : public Component {
 public:
  int Width() const { return Settled().m_width; }
  int Height() const { return Settled().m_height; }
  void SetWidth(int width) { SetSize(width, m_height); }
  void SetHeight(int height) { SetSize(Width(), height); }
  virtual void SetSize(int width, int height);  // it grows away from the pivot

  int Depth() const { return m_depth; }  // inside its panel; higher ones are drawn above
  void SetDepth(int depth);

  const Color& Colour() const { return m_colour; }
  void SetColour(const Color& colour);
  float Alpha() const { return m_colour.a; }  // multiplies the widgets below
  void SetAlpha(float alpha) { SetColour(m_colour.WithAlpha(alpha)); }
  float FinalAlpha() const;  // with everything above it

  Pivot PivotPoint() const { return m_pivot; }
  void SetPivot(Pivot pivot);  // which point of the widget lies at the object's place
  KeepAspect Aspect() const { return m_aspect; }
  void SetKeepAspect(KeepAspect aspect);

  // An edge that follows another widget's: at that part of its width (0 left, 1 right) plus some units.
  struct EdgeAnchor {
    base::Ref<Widget> target;
    float relative = 0;
    int absolute = 0;
  };
  void SetLeftAnchor(EdgeAnchor anchor) { SetEdge(0, std::move(anchor)); }
  void SetRightAnchor(EdgeAnchor anchor) { SetEdge(1, std::move(anchor)); }
  void FollowAnchors();  // at once; otherwise every frame

  // Its own rectangle around the object's place, y up.
  Rect Area() const;
  bool ContainsPoint(const Vector3& world) const;

  // The box of all widgets on the object and below it that are switched on, in the object's own space; right at once.
  static engine::Bounds Bounds(base::Ptr<const Object> object);

  base::Ptr<DrawPanel> Panel() const;  // the one above that draws it; null outside of one

 protected:
  ~Widget() override;
  // Derived classes call Changed() when they look different; Draw() then comes before the next picture.
  void Changed();
  virtual void Draw(UiMesh& mesh) const;
  // Sizes that follow from the contents are worked out when somebody asks for them.
  virtual void Settle() const {}
  void Unsettle();
  void TakeSize(int width, int height) const;  // inside Settle()

  void Switched(bool on) override;
  void Moved() override;
  void Rehomed() override;

 private:
  friend struct PanelMesh;
  const Widget& Settled() const {
    if (m_unsettled) {
      m_unsettled = false;
      Settle();
    }
    return *this;
  }
  void SetEdge(int edge, EdgeAnchor anchor);
  void Leave();

  Color m_colour;
  mutable int m_width = 100, m_height = 100;
  int m_depth = 0;
  Pivot m_pivot = Pivot::Centre;
  KeepAspect m_aspect = KeepAspect::Free;
  mutable bool m_unsettled = false;
  bool m_redraw = false;                  // not only moved
  bool m_wasAlone = false;                // disabled while its object was shown
  float m_shape = 1;                      // width / height, kept
  std::unique_ptr<EdgeAnchor[]> m_edges;  // left, right; few have them
  // Its place in the panel that draws it.
  base::Ref<DrawPanel> m_panel;
  int m_slot = -1, m_changedAt = -1, m_room = 0;
};

}  // namespace engine
