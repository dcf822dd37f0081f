/*
 * Keeps a widget's size, look and anchored edges, and tells the mesh of its panel what has to be
 * drawn again. Setters for size, colour and pivot return early when nothing changes and otherwise
 * call Changed(), which notes the widget in the mesh. A new depth, or being switched on without a
 * slot, asks for a new order instead. The link to the panel is made in Switched() and cut in
 * Leave().
 */
#include "engine/widgets/widget.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/panel_mesh.h"
#include "engine/widgets/widget_anchors.h"

namespace engine {

DESCRIBE(Widget) {
  type.Property("width", &T::Width, &T::SetWidth);
  type.Property("height", &T::Height, &T::SetHeight);
  type.Property("depth", &T::Depth, &T::SetDepth);
  type.Property("color", &T::Colour, &T::SetColour);
  type.Property("alpha", &T::Alpha, &T::SetAlpha);
  type.Property("pivot", &T::PivotPoint, &T::SetPivot);
  type.Property("keepAspect", &T::Aspect, &T::SetKeepAspect);
}

Widget::~Widget() { Leave(); }

// --- size and look

void Widget::SetSize(int width, int height) {
  // The dependent side is computed from the leading one and the value passed for it is ignored: at
  // shape 2, ByWidth turns a width of 300 into a height of 150, and a lone SetHeight() has no
  // effect.
  if (m_aspect == KeepAspect::ByWidth) height = static_cast<int>(std::lround(static_cast<float>(width) / m_shape));
  if (m_aspect == KeepAspect::ByHeight) width = static_cast<int>(std::lround(static_cast<float>(height) * m_shape));
  width = std::max(0, width);
  height = std::max(0, height);
  if (width == m_width && height == m_height) return;
  m_width = width;
  m_height = height;
  Changed();
}
// Sets the size without Changed() or the aspect rule; Unsettle() has already asked for the redraw.
void Widget::TakeSize(int width, int height) const {
  m_width = width;
  m_height = height;
}
void Widget::Unsettle() {
  m_unsettled = true;
  Changed();
}
void Widget::SetKeepAspect(KeepAspect aspect) {
  m_aspect = aspect;
  m_shape = m_width > 0 && m_height > 0 ? static_cast<float>(m_width) / static_cast<float>(m_height) : 1;
}
void Widget::SetDepth(int depth) {
  if (m_depth == depth) return;
  m_depth = depth;
  if (m_panel && m_slot >= 0) m_panel->m_mesh->reorder = true;
}
void Widget::SetColour(const Color& colour) {
  if (m_colour == colour) return;
  // Alpha also multiplies the widgets below, while Changed() notes only this one, so the mesh is
  // told separately.
  bool faded = m_colour.a != colour.a;
  m_colour = colour;
  Changed();
  if (faded && m_panel) m_panel->m_mesh->Faded(*this);
}
float Widget::FinalAlpha() const {
  float alpha = m_colour.a;
  if (auto panel = object->Get<DrawPanel>()) alpha *= panel->Alpha();
  return object->Parent() ? alpha * AlphaOf(*object->Parent()) : alpha;
}
float AlphaOf(const Object& object) {
  float alpha = 1;
  for (const Object* o = &object; o; o = o->Parent().Get()) {
    if (auto w = o->Get<Widget>(); w && w->IsEnabled()) alpha *= w->Alpha();
    if (auto p = o->Get<DrawPanel>()) alpha *= p->Alpha();
  }
  return alpha;
}

void Widget::SetPivot(Pivot pivot) {
  if (m_pivot == pivot) return;
  m_pivot = pivot;
  Changed();
}
Rect Widget::Area() const {
  auto w = static_cast<float>(Width()), h = static_cast<float>(Height());
  int p = static_cast<int>(m_pivot);
  // Relies on the order of the Pivot values: p % 3 is the column and p / 3 the row from the top.
  // BottomRight is 8, which gives column 2 and row 2, so the area starts at (-w, 0) and the
  // object's place is its lower right corner.
  return {-w * static_cast<float>(p % 3) / 2, -h * static_cast<float>(2 - p / 3) / 2, w, h};
}
bool Widget::ContainsPoint(const Vector3& world) const { return Area().Contains(object->ToLocal(world).XY()); }

// The matrix leads from the current object to the start object, whose own place, rotation and
// scale are left out; hence the box is in its space. All four corners are added because a child
// may be turned. Disabled widgets count, inactive children do not.
static void AddBounds(const Object& o, const Matrix& toStart, engine::Bounds& box) {
  if (auto w = o.Get<Widget>()) {
    Rect a = w->Area();
    for (Vector2 p : {Vector2{a.x, a.y}, {a.Right(), a.y}, {a.x, a.Top()}, {a.Right(), a.Top()}})
      box.Add(toStart.Point(p));
  }
  for (const Object* child : o.Children())
    if (child->Active())
      AddBounds(*child, toStart * Matrix::Place(child->LocalPosition(), child->LocalRotation(), child->LocalScale()),
                box);
}
engine::Bounds Widget::Bounds(base::Ptr<const Object> object) {
  engine::Bounds box;
  if (object) AddBounds(*object, {}, box);
  return box;
}

// --- edges that follow

static auto& Anchored() {
  static std::vector<base::Ref<Widget>> all;
  return all;
}
void FollowAnchors() {
  if (Anchored().empty()) return;
  std::erase_if(Anchored(), [](auto& w) { return !w; });
  for (auto& w : Anchored()) w->FollowAnchors();
}
static const FrameStep g_follow(Step::Draw, FollowAnchors);

void Widget::SetEdge(int edge, EdgeAnchor anchor) {
  // The array for both edges is made once, so the widget is registered once; an edge without a
  // target stays where it is.
  if (!m_edges) {
    m_edges = std::make_unique<EdgeAnchor[]>(2);
    Anchored().push_back(this);
  }
  m_edges[edge] = std::move(anchor);
  FollowAnchors();
}
void Widget::FollowAnchors() {
  if (!m_edges || !object->Parent()) return;
  Rect own = Area();
  float from[2] = {object->LocalPosition().x + own.x, object->LocalPosition().x + own.Right()},
        to[2] = {from[0], from[1]};
  for (int i = 0; i < 2; ++i) {
    const EdgeAnchor& edge = m_edges[i];
    if (!edge.target) continue;
    Rect other = edge.target->Area();
    Vector3 point = edge.target->object->ToWorld({other.x + other.width * edge.relative, 0});
    // A target 200 wide, centred at 0 under the same parent, with relative 1 and absolute -10 puts
    // the edge at -100 + 200 - 10 = 90.
    to[i] = object->Parent()->ToLocal(point).x + static_cast<float>(edge.absolute);
  }
  if (std::abs(to[0] - from[0]) < 0.01f && std::abs(to[1] - from[1]) < 0.01f) return;
  SetWidth(static_cast<int>(std::lround(to[1] - to[0])));
  Vector3 place = object->LocalPosition();
  // Area() is read again here, as its left edge depends on the width just set and on the pivot.
  place.x = to[0] - Area().x;
  object->SetLocalPosition(place);
}

// --- its place in the panel

base::Ptr<DrawPanel> Widget::Panel() const {
  if (m_panel) return m_panel;
  return object->GetAbove<DrawPanel>();
}
void Widget::Changed() {
  // Set before the early return: a widget already noted for a mere move must still be drawn anew.
  m_redraw = true;
  if (m_changedAt >= 0 || m_slot < 0 || !m_panel) return;
  m_panel->m_mesh->Note(*this);
}
void Widget::Moved() {
  if (m_changedAt >= 0 || m_slot < 0 || !m_panel) return;
  m_panel->m_mesh->Note(*this);
}
void Widget::Switched(bool on) {
  if (on) WatchMoves();
  if (!m_panel) m_panel = object->GetAbove<DrawPanel>();
  if (!m_panel) return;
  PanelMesh& mesh = *m_panel->m_mesh;
  if (m_slot < 0) mesh.reorder |= on;
  else if (on) Changed();
  else mesh.Hide(m_slot);
  // When only the widget is disabled, not its object, its alpha no longer affects the widgets below.
  bool alone = !on && object->ActiveInScene();
  if (m_slot >= 0 && (alone || m_wasAlone)) mesh.reorder |= mesh.slots[static_cast<std::size_t>(m_slot)].below;
  m_wasAlone = alone;
}
void Widget::Rehomed() {
  Leave();
  if (IsActive()) Switched(true);
}
void Widget::Leave() {
  // The mesh has to let go of the widget before its panel and slot are forgotten.
  if (m_panel) m_panel->m_mesh->Remove(*this);
  m_panel = nullptr;
  m_slot = m_changedAt = -1;
}

void Widget::Draw(UiMesh&) const {}

}  // namespace engine
