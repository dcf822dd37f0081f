/*
 * Turns the layout attributes of a template's elements into rectangles and then into places of
 * objects. The passes must run in order: Measure finds natural sizes from the leaves up and may
 * already resize or wrap widgets, Arrange gives each box its rectangle from the root down, and
 * PlaceObjects writes the results to widgets and local positions. They share the LayoutBox tree
 * but read the attributes afresh from the XML. Arrange sends the children of rows and columns
 * through ArrangeLine, floating ones and those of a stack through PlaceFloating.
 */
#include "engine/templates/template_layout.h"

#include "base/number.h"
#include "base/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

namespace engine {
namespace {
enum class Flow { Row, Column, Stack };

struct Length {
  float fixed = -1, share = 0;  // neither: the natural length
};
// Lengths end up as whole numbers, and so do their sums.
float Bounded(float length) {
  constexpr float kLongest = 100000;
  // NaN is caught first because clamp would hand it on. The limit leaves sums room in an int: a
  // thousand of the longest lengths make 100 million.
  return std::isnan(length) ? 0 : std::clamp(length, -kLongest, kLongest);
}
Length ReadLength(std::string_view text) {
  // "480" is fixed, "2*" a share of 2, "*" a share of 1, empty natural. A negative number counts
  // as natural too, since `fixed` is used only from 0 up.
  text = base::Trim(text);
  if (text.ends_with('*'))
    return {-1, text.size() == 1 ? 1 : Bounded(base::ToFloat(text.substr(0, text.size() - 1), 1))};
  return {text.empty() ? -1 : Bounded(base::ToFloat(text, -1)), 0};
}
struct Size {
  Length width, height;
};
Size SizeOf(const LayoutBox& box) {
  std::string_view text = box.source.attribute("size").value();
  auto comma = text.find(',');
  return {ReadLength(text.substr(0, comma)), comma == text.npos ? Length() : ReadLength(text.substr(comma + 1))};
}

Flow FlowOf(const LayoutBox& box) {
  std::string_view tag = box.source.name(), layout = box.source.attribute("layout").value();
  if (tag == "Row" || layout == "row") return Flow::Row;
  if (tag == "Column" || layout == "column") return Flow::Column;
  return Flow::Stack;
}
// Placed on its own, outside the row.
bool Floats(const LayoutBox& box) { return box.source.attribute("at") || box.source.attribute("pos"); }

struct Padding {
  float left = 0, top = 0, right = 0, bottom = 0;
};
Padding PaddingOf(const LayoutBox& box) {
  auto parts = base::Split(box.source.attribute("padding").value(), ",", base::EmptyParts::Drop);
  float v[4] = {};
  // One number goes to all sides. Two alternate: "10,4" gives left and right 10, top and bottom 4.
  // Of three, the last also serves as the bottom.
  for (std::size_t i = 0; i < 4 && !parts.empty(); ++i)
    v[i] = Bounded(base::ToFloat(parts[parts.size() == 1   ? 0
                                       : parts.size() == 2 ? i % 2
                                                           : std::min(i, parts.size() - 1)]));
  return {v[0], v[1], v[2], v[3]};
}

bool Has(std::string_view words, std::string_view word) {
  for (auto& w : base::Split(words, " "))
    if (w == word) return true;
  return false;
}
}  // namespace

bool IsLayoutAttribute(std::string_view name) {
  // TemplateBuilder::Set skips these names; one that is missing here would be sought as a
  // component's field and complained about.
  static const std::set<std::string_view> names{"size",    "at",    "offset", "pos",   "gap",
                                                "padding", "align", "spread", "layout"};
  return names.contains(name);
}

void Measure(LayoutBox& box) {
  for (auto& child : box.children) Measure(child);
  Size size = SizeOf(box);
  Flow flow = FlowOf(box);
  Padding pad = PaddingOf(box);
  float gap = Bounded(box.source.attribute("gap").as_float()), along = 0, across = 0;
  int inFlow = 0;
  for (auto& child : box.children) {
    Vector2 n = child.natural;
    if (flow == Flow::Column) std::swap(n.x, n.y);
    if (flow == Flow::Stack) {
      if (child.source.attribute("pos")) continue;
      along = std::max(along, n.x);
    } else if (!Floats(child)) {
      // The gap counts from the second child on: widths 100 and 60 with gap 10 make 170.
      along += n.x + (inFlow++ ? gap : 0);
    }
    if (flow == Flow::Stack || !Floats(child)) across = std::max(across, n.y);
  }
  Vector2 content = flow == Flow::Column ? Vector2{across, along} : Vector2{along, across};
  if (!box.children.empty()) content += {pad.left + pad.right, pad.top + pad.bottom};
  // A widget that shows something itself has its own size; its children lie on it.
  if (auto widget = box.object ? box.object->Get<Widget>() : nullptr) {
    // A text with a given width wraps to it.
    bool givenWidth = size.width.fixed >= 0 || size.width.share > 0;
    // Read before wrapping and SetWidth can change it, as the height to report while the width is
    // only a share.
    const int unwrapped = widget->Height();
    if (givenWidth && !box.source.attribute("fit"))
      if (auto label = box.object->Get<Label>()) label->SetFit(TextFit::Wrap);
    if (size.width.fixed >= 0) widget->SetWidth(static_cast<int>(size.width.fixed));
    if (size.height.fixed >= 0) widget->SetHeight(static_cast<int>(size.height.fixed));
    Vector2 own{static_cast<float>(widget->Width()), static_cast<float>(widget->Height())};
    // A width given as a share isn't known yet, nor is the number of lines in it.
    if (size.width.share > 0 && size.height.fixed < 0) own.y = static_cast<float>(unwrapped);
    // Children can make the natural size larger than the widget's own, never smaller.
    if (box.children.empty() || own.x > content.x) content.x = own.x;
    if (box.children.empty() || own.y > content.y) content.y = own.y;
  }
  box.natural = {size.width.fixed >= 0 ? size.width.fixed : content.x,
                 size.height.fixed >= 0 ? size.height.fixed : content.y};
}

namespace {
// Places the child inside the room, as its `at` or `pos` demands; centred by default.
Rect PlaceFloating(const LayoutBox& child, const Rect& room, const Rect& parent) {
  Size size = SizeOf(child);
  float w = size.width.share > 0 ? room.width * std::min(1.0f, size.width.share) : child.natural.x;
  float h = size.height.share > 0 ? room.height * std::min(1.0f, size.height.share) : child.natural.y;
  Vector2 offset;
  if (auto text = child.source.attribute("offset")) Parse(std::string_view(text.value()), offset);
  if (auto text = child.source.attribute("pos")) {
    Vector2 pos;
    Parse(std::string_view(text.value()), pos);
    pos += parent.Centre() + offset;
    auto widget = child.object ? child.object->Get<Widget>() : nullptr;
    int pivot = static_cast<int>(widget ? widget->PivotPoint() : Pivot::Centre);
    // The arithmetic takes pivots as numbered row by row from the top left: % 3 is the column, / 3
    // the row. With pivot 0, pos {120, 40} and a size of 80 by 40, the rectangle is {120, 0, 80,
    // 40}, its top left corner at pos.
    return {pos.x - w * static_cast<float>(pivot % 3) / 2, pos.y - h * static_cast<float>(2 - pivot / 3) / 2, w, h};
  }
  std::string_view at = child.source.attribute("at").value();
  float x = Has(at, "left") ? room.x : Has(at, "right") ? room.Right() - w : room.x + (room.width - w) / 2;
  float y = Has(at, "bottom") ? room.y : Has(at, "top") ? room.Top() - h : room.y + (room.height - h) / 2;
  return {x + offset.x, y + offset.y, w, h};
}

void ArrangeLine(LayoutBox& box, const Rect& room, Flow flow) {
  bool row = flow == Flow::Row;
  std::vector<LayoutBox*> line;
  for (auto& child : box.children)
    if (!Floats(child)) line.push_back(&child);
  if (line.empty()) return;
  float gap = Bounded(box.source.attribute("gap").as_float());
  float left = (row ? room.width : room.height) - gap * static_cast<float>(line.size() - 1), shares = 0;
  auto along = [&](LayoutBox* c) { return row ? SizeOf(*c).width : SizeOf(*c).height; };
  // Fixed and natural lengths are taken off first, and shares divide the rest. A room of 500 with
  // gap 10 and sizes "120", "*", "2*" leaves 500 - 20 - 120 = 360, so the shares get 120 and 240.
  // If the rest is negative, shares get 0 and the line runs over its end.
  for (LayoutBox* c : line) {
    if (float share = along(c).share; share > 0) shares += share;
    else left -= row ? c->natural.x : c->natural.y;
  }
  std::string_view spread = box.source.attribute("spread").value(), align = box.source.attribute("align").value();
  float at = 0;
  if (shares == 0 && left > 0) {
    if (spread == "centre") at = left / 2;
    if (spread == "end") at = left;
    // Three children of 100 in a room of 400 with gap 10 leave 80, so each gap becomes 10 + 40 =
    // 50.
    if (spread == "between" && line.size() > 1) gap += left / static_cast<float>(line.size() - 1);
  }
  for (LayoutBox* c : line) {
    Length own = along(c), other = row ? SizeOf(*c).height : SizeOf(*c).width;
    float length = own.share > 0 ? std::max(0.0f, left) * own.share / shares : row ? c->natural.x : c->natural.y;
    float room2 = row ? room.height : room.width, thick = row ? c->natural.y : c->natural.x;
    // Across the line nothing is divided: any share fills the whole room, and "stretch" does so
    // unless a size is fixed.
    if (other.share > 0 || (align == "stretch" && other.fixed < 0)) thick = room2;
    float shift = (room2 - thick) / 2;
    // Without `align`, columns start at the left while rows stay centred.
    if (align == "left" || align == "bottom" || (align.empty() && !row)) shift = 0;
    if (align == "right" || align == "top") shift = room2 - thick;
    // A column runs downwards though y points up: in a room from 0 to 300, two children of 50 with
    // gap 10 get y 250 and 190.
    Rect rect = row ? Rect{room.x + at, room.y + shift, length, thick}
                    : Rect{room.x + shift, room.Top() - at - length, thick, length};
    at += length + gap;
    Arrange(*c, rect);
  }
}
}  // namespace

void Arrange(LayoutBox& box, const Rect& rect) {
  box.rect = rect;
  Padding pad = PaddingOf(box);
  Rect room{rect.x + pad.left, rect.y + pad.bottom, rect.width - pad.left - pad.right,
            rect.height - pad.top - pad.bottom};
  Flow flow = FlowOf(box);
  if (flow != Flow::Stack) ArrangeLine(box, room, flow);
  // `at` is measured inside the padding, `pos` from the centre of the full rectangle, so both are
  // passed.
  for (auto& child : box.children)
    if (flow == Flow::Stack || Floats(child)) Arrange(child, PlaceFloating(child, room, rect));
}

// `origin` is the place, within the root, of the object that holds this box's object; subtracting
// it gives the local position. A box without an object passes it on unchanged.
void PlaceObjects(LayoutBox& box, Vector2 origin) {
  if (box.object) {
    const Rect& rect = box.rect;
    Vector2 own = rect.Centre();  // where the object itself sits
    if (auto widget = box.object->Get<Widget>()) {
      // Sets only a size that differs: a label without a given width goes on fitting its text.
      int w = static_cast<int>(std::lround(rect.width)), h = static_cast<int>(std::lround(rect.height));
      if (widget->Width() != w) widget->SetWidth(w);
      if (widget->Height() != h) widget->SetHeight(h);
      Rect area = widget->Area();  // relative to the object's place, which the pivot decides
      // For a rectangle at y 0 with height 20 and a text wrapped to 60 with its pivot at the top,
      // area.y is -60 and own.y 60. The correction below adds 40 * -60 / 60 = -40, which puts the
      // pivot at 20, the rectangle's top, and the text grows downwards.
      own = {rect.x - area.x, rect.y - area.y};
      // A text that has wrapped to another height grows away from its pivot.
      if (area.height > 0) own.y += (area.height - rect.height) * area.y / area.height;
    }
    if (auto panel = box.object->Get<DrawPanel>(); panel && panel->Clipping() && rect.width > 0)
      panel->SetClip({0, 0, rect.width, rect.height});
    // Rounding comes before `origin` is subtracted and passed on, so rounding errors don't add up
    // with depth.
    own = {std::round(own.x), std::round(own.y)};  // whole units keep texts and thin lines sharp
    if (!box.source.attribute("position"))         // "position" gives the exact place in space
      box.object->SetLocalPosition({own.x - origin.x, own.y - origin.y, box.object->LocalPosition().z});
    // The children of a ground picture hang on its parent, so they keep the parent's origin.
    if (!box.ground) origin = own;
  }
  for (auto& child : box.children) PlaceObjects(child, origin);
}

}  // namespace engine
