/*
 * Keeps the vertices of all widgets of one panel, in drawing order and split into draw calls. Each
 * widget has a slot, a range of quads with some room to grow, so a change is normally rewritten in
 * place by Redraw. When the order, the tree, the layers or the room no longer fit, the reorder
 * flag makes Update run Rebuild, which collects and writes everything again. Slots, calls and
 * ranges count quads, of four vertices each. The scratch data is shared by all panels, so their
 * updates mustn't overlap.
 */
#include "engine/widgets/panel_mesh.h"

#include <cstddef>

#include "engine/core/object.h"
#include "engine/text/glyph_cache.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"

namespace engine {
namespace {
struct Found {
  Widget* widget;
  Widget* above;
  Matrix toPanel;
};
// Kept between calls, so that drawing doesn't allocate.
struct Scratch {
  std::vector<Found> found;
  UiMesh mesh;
};
Scratch& scratch() {
  static Scratch s;
  return s;
}

Matrix StepUp(const Object& o) { return Matrix::Place(o.LocalPosition(), o.LocalRotation(), o.LocalScale()); }
// Multiplies the steps from the object up to the panel, leaving out the panel's own place. So the
// vertices stay right when only the panel moves.
Matrix ToPanel(const Object& panel, const Object& object) {
  if (&object == &panel) return {};
  Matrix m = StepUp(object);
  for (const Object* o = object.Parent().Get(); o && o != &panel; o = o->Parent().Get()) m = StepUp(*o) * m;
  return m;
}
auto At(int i) { return static_cast<std::size_t>(i); }
}  // namespace

PanelMesh::PanelMesh()
    : geometry({{0, 3, gpu::Kind::Float, offsetof(UiVertex, x)},
                {1, 2, gpu::Kind::Float, offsetof(UiVertex, u)},
                {2, 4, gpu::Kind::UByte, offsetof(UiVertex, colour)},
                {3, 2, gpu::Kind::Index, offsetof(UiVertex, texture)}},
               sizeof(UiVertex)) {}

void PanelMesh::Note(Widget& widget) {
  // The index lets Remove find the entry without a search. A widget mustn't be noted twice, or its
  // first entry could no longer be cleared.
  widget.m_changedAt = static_cast<int>(changed.size());
  changed.push_back(&widget);
}
void PanelMesh::Remove(Widget& widget) {
  // Entries are emptied and not erased, because the other widgets remember their indices.
  if (widget.m_changedAt >= 0) changed[At(widget.m_changedAt)] = nullptr;
  if (widget.m_slot < 0) return;
  Hide(widget.m_slot);
  slots[At(widget.m_slot)].widget = nullptr;
  // Slots below it refer to this one for their alpha, so the chain has to be made anew.
  if (slots[At(widget.m_slot)].below) reorder = true;
}
void PanelMesh::Hide(int slot) {
  Slot& s = slots[At(slot)];
  if (s.used == 0) return;
  // Four equal vertices make a quad without area. The range stays, so no other slot has to move.
  std::fill_n(vertices.begin() + s.first * 4, s.used * 4, UiVertex());
  s.used = 0;
  upload = true;
}
// The alpha of a widget is written into the vertices of all widgets below it, so each of them has
// to be drawn again.
void PanelMesh::Faded(const Widget& widget) {
  if (widget.m_slot < 0 || !slots[At(widget.m_slot)].below) return;
  for (auto& s : slots) {
    int above = s.above;
    while (above >= 0 && above != widget.m_slot) above = slots[At(above)].above;
    if (above >= 0 && s.widget) s.widget->Changed();
  }
}

void PanelMesh::CheckLayers() {
  // A draw call holds one layer only, so a widget that changes layers needs another call.
  for (auto& s : slots)
    if (s.widget && s.widget->object->Layer() != s.layer) reorder = true;
}

int PanelMesh::FirstOf(const Widget& widget) const { return widget.m_slot < 0 ? 0 : slots[At(widget.m_slot)].first; }

float PanelMesh::AlphaFor(const Slot& slot) const {
  float alpha = 1;
  for (int i = slot.above; i >= 0; i = slots[At(i)].above)
    if (slots[At(i)].widget) alpha *= slots[At(i)].widget->Alpha();
  return alpha;
}
void PanelMesh::Write(Slot& s, UiMesh& mesh) {
  float alpha = AlphaFor(s);
  // Writes nothing for a widget that can't be seen, which leaves its slot with no used quads.
  if (alpha * s.widget->Alpha() <= 0.002f) return;
  mesh.Begin(s.toPanel, scale, alpha);
  s.widget->Draw(mesh);
}

void PanelMesh::Update(DrawPanel& panel) {
  // The vertices hold places in the glyph pages, which count only for the age they were written
  // at.
  if (glyphAge != GlyphCache::Age()) reorder = true;
  for (std::size_t i = 0; i < changed.size() && !reorder; ++i) {
    Widget* w = changed[i];
    if (!w) continue;
    w->m_changedAt = -1;
    if (!w->IsActive()) continue;
    w->object->World();  // computed, so that the next move is noticed
    // An active widget on the list must have a slot by now; one that has none needs reorder set
    // before this loop.
    Slot& s = slots[At(w->m_slot)];
    Matrix toPanel = ToPanel(*panel.object, *w->object);
    if (toPanel == s.toPanel && !w->m_redraw) continue;  // only the panel has moved
    s.toPanel = toPanel;
    Redraw(s);
  }
  // Comes after the loop, so a widget that outgrew its room there is still right in this picture.
  if (reorder) Rebuild(panel);
  changed.clear();
}

void PanelMesh::Redraw(Slot& s) {
  UiMesh& mesh = scratch().mesh;
  Call& call = calls[At(s.call)];
  mesh.vertices.clear();
  // Lends the call's textures to the mesh, so that the numbers already written for the other slots
  // stay valid and new textures are added behind them.
  mesh.textures.swap(call.textures);
  Write(s, mesh);
  mesh.textures.swap(call.textures);
  s.widget->m_redraw = false;
  int count = static_cast<int>(mesh.vertices.size() / 4);
  if (count > s.room || call.textures.size() > UiMesh::kTextures) {
    // Ten quads ask for 17. The wish is kept in the widget, as the slot doesn't outlive the
    // rebuild.
    s.widget->m_room = std::max(s.widget->m_room, count * 3 / 2 + 2);  // it may well grow again
    reorder = true;
    return;
  }
  auto place = vertices.begin() + s.first * 4;
  std::copy(mesh.vertices.begin(), mesh.vertices.end(), place);
  // Clears what is left of a longer picture: from 10 quads to 7, the last three are emptied.
  if (count < s.used) std::fill(place + count * 4, place + s.used * 4, UiVertex());
  s.used = count;
  upload = true;
}

void PanelMesh::Collect(DrawPanel& panel, Object& object, const Matrix& toPanel, Widget* above) {
  for (auto& owned : object.Components()) {
    Component& c = *owned;
    if (!c.IsActive()) continue;
    // Another active panel takes this object and everything below it. One that is off was skipped
    // above, so its widgets are collected here.
    if (typeid(c) == typeid(DrawPanel) && &c != &panel) return;
    if (auto* w = dynamic_cast<Widget*>(&c)) {
      scratch().found.push_back({w, above, toPanel});
      // The next widget on the same object counts as below this one, and so do those of the
      // children.
      above = w;
    }
  }
  for (Object* child : object.Children())
    if (child->ActiveInScene()) Collect(panel, *child, toPanel * StepUp(*child), above);
}

void PanelMesh::Rebuild(DrawPanel& panel) {
  // Widgets that aren't found again mustn't keep an index into the old slots.
  for (auto& s : slots)
    if (s.widget) s.widget->m_slot = -1;
  for (Widget* w : changed)
    if (w) w->m_changedAt = -1;
  changed.clear();
  slots.clear();
  calls.clear();
  vertices.clear();
  glyphAge = GlyphCache::Age();
  reorder = false;
  upload = true;

  auto& found = scratch().found;
  found.clear();
  Collect(panel, *panel.object, {}, nullptr);
  // Stable, so that widgets of equal depth and z keep the order of the tree.
  std::stable_sort(found.begin(), found.end(), [](const Found& a, const Found& b) {
    if (a.widget->m_depth != b.widget->m_depth) return a.widget->m_depth < b.widget->m_depth;
    return a.toPanel.m[14] > b.toPanel.m[14];  // the nearer one is above
  });
  for (auto& f : found) {
    if (f.widget->m_panel != &panel) f.widget->Leave();
    f.widget->m_panel = &panel;
    f.widget->m_slot = static_cast<int>(slots.size());
    slots.push_back({f.widget, -1, f.toPanel});
  }
  // A second pass, since the widget above may be sorted behind the one below and gets its slot
  // only in the loop before.
  for (std::size_t i = 0; i < found.size(); ++i) {
    if (!found[i].above) continue;
    slots[i].above = found[i].above->m_slot;
    slots[At(slots[i].above)].below = true;
  }

  UiMesh& mesh = scratch().mesh;
  mesh.vertices.clear();
  mesh.textures.clear();
  auto begin = [&](int layer) { calls.push_back({static_cast<int>(mesh.vertices.size() / 4), 0, layer, {}}); };
  auto end = [&] {
    calls.back().count = static_cast<int>(mesh.vertices.size() / 4) - calls.back().first;
    calls.back().textures = std::exchange(mesh.textures, {});
  };
  for (auto& s : slots) {
    s.layer = s.widget->object->Layer();
    s.widget->object->World();
    s.widget->m_redraw = false;
    // Only neighbours in the order share a call, so a layer that returns later gets a new one and
    // the drawing order holds.
    if (calls.empty() || calls.back().layer != s.layer) {
      if (!calls.empty()) end();
      begin(s.layer);
    }
    std::size_t start = mesh.vertices.size(), textures = mesh.textures.size();
    Write(s, mesh);
    // Takes back what the widget wrote and writes it again as the first of a new call. If the call
    // had no textures yet, a new one wouldn't help.
    if (mesh.textures.size() > UiMesh::kTextures && textures > 0) {  // too many for one call: a new one begins
      mesh.vertices.resize(start);
      mesh.textures.resize(textures);
      end();
      begin(s.layer);
      Write(s, mesh);
    }
    s.call = static_cast<int>(calls.size()) - 1;
    s.first = static_cast<int>(start / 4);
    s.used = static_cast<int>((mesh.vertices.size() - start) / 4);
    s.room = std::max(s.used, s.widget->m_room);
    // Fills the spare room with empty quads, which belong to the call's count, so Redraw can use
    // them without touching the calls.
    mesh.vertices.resize(start + At(s.room) * 4);
  }
  if (!calls.empty()) end();
  // The old buffer goes to the scratch mesh, where the next rebuild uses its memory again.
  vertices.swap(mesh.vertices);
}

}  // namespace engine
