/*
 * Holds the alpha and clipping of a panel and the shared list of active panels in drawing order.
 * Whatever may change that order only clears a flag, and InOrder sorts at the next request.
 * IsBelow is the order itself, and it rests on ItsScreen, which finds the panel that stands for a
 * whole group. The vertices are the work of the PanelMesh, which Prepare brings up to date.
 */
#include "engine/widgets/draw_panel.h"

#include "engine/core/describe.h"
#include "engine/widgets/panel_mesh.h"
#include "engine/widgets/ui_root.h"
#include "engine/widgets/widget_anchors.h"

namespace engine {

DESCRIBE(DrawPanel) {
  type.Property("depth", &T::OwnDepth, &T::SetOwnDepth);
  type.Property("alpha", &T::Alpha, &T::SetAlpha);
  type.Property("clipping", &T::Clipping, &T::SetClipping);
  type.Property("clip", &T::Clip, &T::SetClip);
  type.Property("clipOffset", &T::ClipOffset, &T::SetClipOffset);
}

DrawPanel::DrawPanel() : m_mesh(std::make_unique<PanelMesh>()) {}
DrawPanel::~DrawPanel() = default;

void DrawPanel::SetAlpha(float alpha) { m_alpha = alpha; }
float DrawPanel::FinalAlpha() const { return object->Parent() ? m_alpha * AlphaOf(*object->Parent()) : m_alpha; }

void DrawPanel::SetClipping(bool on) { m_clipping = on; }
void DrawPanel::SetClip(const Vector4& clip) { m_clip = clip; }
void DrawPanel::SetClipOffset(Vector2 offset) { m_clipOffset = offset; }
Vector4 DrawPanel::FinalClip() const {
  if (m_clipping) return {m_clip.x + m_clipOffset.x, m_clip.y + m_clipOffset.y, m_clip.z, m_clip.w};
  auto root = UiRoot::Current();
  Vector2 screen = root ? root->ScreenSize() : Vector2{1280, 720};
  return {0, 0, screen.x, screen.y};
}
const DrawPanel* DrawPanel::Above() const {
  return object->Parent() ? object->Parent()->GetAbove<DrawPanel>().Get() : nullptr;
}
bool DrawPanel::Shows(const Vector3& world) const {
  for (const DrawPanel* p = this; p; p = p->Above()) {
    if (!p->m_clipping) continue;
    Vector4 clip = p->FinalClip();
    // Each clip is in the space of its own panel, so the world point is converted anew at every
    // step. Width and height are halved around the centre: {0, 0, 300, 200} shows x from -150 to
    // 150.
    Vector3 point = p->object->ToLocal(world);
    if (std::abs(point.x - clip.x) > clip.z / 2 || std::abs(point.y - clip.y) > clip.w / 2) return false;
  }
  return true;
}

void DrawPanel::Prepare() { m_mesh->Update(*this); }

// --- the order of all panels

namespace {
struct Order {
  std::vector<DrawPanel*> panels;
  bool checked = false;
};
Order& order() {
  static Order o;
  return o;
}

int Level(const Object* o) {
  int level = 0;
  while ((o = o->Parent().Get())) ++level;
  return level;
}
// Parents come before their children, and siblings in their order.
bool EarlierInTree(const Object* a, const Object* b) {
  // The deeper object climbs to the level of the other: with levels 2 and 4, b goes up twice. If
  // both then meet, one was above the other, and a negative difference says that it was a.
  int ahead = Level(a) - Level(b);
  for (int i = 0; i < ahead; ++i) a = a->Parent().Get();
  for (int i = 0; i < -ahead; ++i) b = b->Parent().Get();
  if (a == b) return ahead < 0;
  // Ends at the latest at two roots, whose parents are both null.
  while (a->Parent() != b->Parent()) {
    a = a->Parent().Get();
    b = b->Parent().Get();
  }
  return a->Index() < b->Index();
}
bool Lower(const DrawPanel* a, const DrawPanel* b) { return a->IsBelow(*b); }
}  // namespace

const DrawPanel* DrawPanel::ItsScreen() const {
  const DrawPanel* screen = this;
  // Goes on to the top, so a screen inside another screen belongs to the outermost one.
  for (const DrawPanel* p = Above(); p; p = p->Above())
    if (p->m_turn > 0) screen = p;
  return screen;
}
bool DrawPanel::IsBelow(const DrawPanel& other) const {
  const DrawPanel *a = ItsScreen(), *b = other.ItsScreen();
  const bool sameScreen = a == b;
  // Inside one screen the panels compare for themselves; otherwise their screens stand for them,
  // so panels of two screens never mix.
  if (sameScreen) {
    a = this;
    b = &other;
  }
  // A panel isn't below itself, as std::sort requires.
  if (a == b) return false;
  if (a->Depth() != b->Depth()) return a->Depth() < b->Depth();
  // A panel that was never brought forward has turn 0 and so lies below every screen of its depth.
  if (!sameScreen && a->m_turn != b->m_turn) return a->m_turn < b->m_turn;
  float az = a->object->Position().z, bz = b->object->Position().z;
  if (az != bz) return az > bz;  // the nearer one is above
  return EarlierInTree(a->object.Get(), b->object.Get());
}

const std::vector<DrawPanel*>& DrawPanel::InOrder() {
  auto& o = order();
  if (!std::exchange(o.checked, true) && !std::is_sorted(o.panels.begin(), o.panels.end(), Lower))
    std::sort(o.panels.begin(), o.panels.end(), Lower);
  return o.panels;
}
// Own depths add up from the screen down: a screen at 10 with a panel of 2 inside gives 12, and
// one of 1 inside that gives 13.
int DrawPanel::Depth() const { return ItsScreen() == this ? m_depth : Above()->Depth() + m_depth; }
// Turns a total depth back into an own one: 15 below a panel at 10 is stored as 5.
void DrawPanel::SetDepth(int depth) { SetOwnDepth(ItsScreen() == this ? depth : depth - Above()->Depth()); }
void DrawPanel::SetOwnDepth(int depth) {
  m_depth = depth;
  order().checked = false;
}
void DrawPanel::BringForward() {
  static int turns = 0;
  m_turn = ++turns;
  order().checked = false;
}
// The world z decides between equal depths, so a move can change the order.
void DrawPanel::Moved() { order().checked = false; }
void DrawPanel::Switched(bool on) {
  if (on) {
    m_mesh->seen = false;
    order().panels.push_back(this);
    WatchMoves();
  } else {
    std::erase(order().panels, this);
  }
  order().checked = false;
  // While this panel is on, the mesh above leaves out its widgets; while it is off, that mesh
  // takes in those still active. Either way it has to be rebuilt.
  if (auto* above = Above()) above->m_mesh->reorder = true;
}
void DrawPanel::Rehomed() {
  order().checked = false;
  if (auto* above = Above()) above->m_mesh->reorder = true;
}

}  // namespace engine
