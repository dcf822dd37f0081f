#pragma once
#include <vector>

#include "engine/draw/gpu.h"
#include "engine/widgets/ui_mesh.h"

namespace engine {
class DrawPanel;
class Object;
class Widget;

// What one panel draws: a slot of rectangles for each widget, in drawing order. A widget that changes writes its own
// slot again. The whole panel is rebuilt when a widget is new, needs more room or changes its place in the order.
struct PanelMesh {
  PanelMesh();

  struct Slot {
    Widget* widget;  // null when it has gone
    int above = -1;  // the slot of the nearest widget above it
    Matrix toPanel;
    int first = 0, room = 0, used = 0;  // rectangles
    int call = 0, layer = 0;
    bool below = false;  // there are widgets below it
  };
  struct Call {  // one draw call
    int first = 0, count = 0, layer = 0;
    std::vector<base::Shared<Texture>> textures;
  };
  std::vector<Slot> slots;
  std::vector<Call> calls;
  std::vector<UiVertex> vertices;
  std::vector<Widget*> changed;  // null where one has gone
  gpu::Geometry geometry;
  float scale = 1, seenScale = 0;  // pixels of the screen for each of the panel's units
  int glyphAge = 0;
  bool reorder = true, upload = true;
  bool seen = false;  // since it was switched on

  // --- called by the widgets
  void Note(Widget& widget);
  void Remove(Widget& widget);
  void Hide(int slot);
  void Faded(const Widget& widget);

  // Brings everything in line with the widgets; costs nothing when nothing has changed.
  void Update(DrawPanel& panel);
  void CheckLayers();
  int FirstOf(const Widget& widget) const;  // its first rectangle; those before it lie below

 private:
  void Rebuild(DrawPanel& panel);
  void Collect(DrawPanel& panel, Object& object, const Matrix& toPanel, Widget* above);
  void Write(Slot& slot, UiMesh& mesh);
  void Redraw(Slot& slot);
  float AlphaFor(const Slot& slot) const;
};

}  // namespace engine
