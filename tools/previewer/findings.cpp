#include "findings.h"

#include "base/text.h"
#include "engine/controls/button.h"
#include "engine/controls/toggle.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "ui/ui.h"

namespace {
struct Place {
  const Label* label;
  Rect rect;  // on the UI root
};

std::string PathOf(const Object& o, const Object& root) {
  std::string path = o.name.empty() ? "…" : o.name;
  for (auto p = o.Parent(); p && p.Get() != &root; p = p->Parent())
    path = (p->name.empty() ? "…" : p->name) + "/" + path;
  return path;
}
Rect OnRoot(const Widget& widget) {
  Rect area = widget.Area();
  Bounds box;
  for (float x : {area.x, area.Right()})
    for (float y : {area.y, area.Top()}) box.Add(UiRoot::Current()->object->ToLocal(widget.object->ToWorld({x, y, 0})));
  return {box.low.x, box.low.y, box.Size().x, box.Size().y};
}
// What its list doesn't cut off. Of a widget that is scrolled out of sight the width or the height is negative.
Rect InSight(const Widget& widget) {
  const Rect whole = OnRoot(widget);
  auto panel = widget.Panel();
  if (!panel || !panel->Clipping()) return whole;
  const Vector4 clip = panel->FinalClip();
  auto corner = [&](float side) {
    return UiRoot::Current()->object->ToLocal(
        panel->object->ToWorld({clip.x + side * clip.z / 2, clip.y + side * clip.w / 2, 0}));
  };
  const float x = std::max(whole.x, corner(-1).x), y = std::max(whole.y, corner(-1).y);
  return {x, y, std::min(whole.Right(), corner(1).x) - x, std::min(whole.Top(), corner(1).y) - y};
}
// How far the one leaves the other on its worst side.
float Beyond(const Rect& inner, const Rect& outer) {
  return std::max({outer.x - inner.x, inner.Right() - outer.Right(), outer.y - inner.y, inner.Top() - outer.Top()});
}
float Overlap(const Rect& a, const Rect& b) {
  float x = std::min(a.Right(), b.Right()) - std::max(a.x, b.x), y = std::min(a.Top(), b.Top()) - std::max(a.y, b.y);
  return std::min(x, y);
}
// The nearest sprite above: buttons, rows and plates hold their texts. A caption below an icon stands on nothing.
Ptr<Sprite> GroundOf(const Place& place) {
  auto parent = place.label->object->Parent();
  auto sprite = parent ? parent->Get<Sprite>() : nullptr;
  if (!sprite) return nullptr;
  const Rect ground = OnRoot(*sprite);
  const float middle = place.rect.y + place.rect.height / 2;
  return middle > ground.y && middle < ground.Top() ? sprite : nullptr;
}
// A tooltip that lies over a text on a ground of its own: the text below can't be seen there.
bool IsHidden(const Place& below, const Place& above) {
  auto panel = above.label->Panel();
  if (!panel || !below.label->Panel() || !below.label->Panel()->IsBelow(*panel)) return false;
  for (auto& sprite : panel->object->AllBelow<Sprite>())
    if (Beyond(above.rect, OnRoot(*sprite)) <= 0) return true;
  return false;
}
// A box inside a screen has a dark ground of its own, which takes the touches of all that lies below it.
const Object* Storey(const Object& part) {
  const Object* above = &part;
  for (; above->Parent(); above = above->Parent().Get())
    for (Object* child : above->Children())
      if (auto ground = child->Get<Widget>(); ground && ground->IsActive() && child->Get<Collider>() &&
                                              static_cast<float>(ground->Width()) > UiRoot::Current()->ScreenSize().x)
        return above;
  return above;
}
}  // namespace

std::vector<std::string> Findings(const Object& root) {
  constexpr float kSlack = 3;
  std::vector<std::string> findings;
  if (root.LocalPosition().y >= UI::HidePosition.y) return findings;  // moved out of sight, and comes back
  std::vector<Place> labels;
  Vector2 size = UiRoot::Current()->ScreenSize();
  Rect screen{-size.x / 2, -size.y / 2, size.x, size.y};
  for (auto& label : root.AllBelow<Label>()) {
    if (label->Text().empty() || !label->IsActive() || label->FinalAlpha() < 0.05f) continue;
    if (label->object->name == "caret") continue;
    if (label->object->tag == "passing") continue;  // across the screen, and whatever is on it
    Place place{label.Get(), OnRoot(*label)};
    if (auto panel = label->Panel(); panel && !panel->Shows(label->object->Position())) continue;
    std::string name = "\"" + PathOf(*label->object, root) + "\" (" + base::TextPart(label->Text(), 0, 12) + ")";
    if (Overlap(place.rect, screen) <= 0) continue;  // folded away
    if (label->IsCut()) findings.push_back(name + " isn't shown whole");
    if (Beyond(place.rect, screen) > kSlack) findings.push_back(name + " leaves the screen");
    if (auto ground = GroundOf(place); ground && Beyond(place.rect, OnRoot(*ground)) > kSlack)
      findings.push_back(name + " is larger than what it stands on");
    for (auto& other : labels)
      if (Overlap(place.rect, other.rect) > kSlack && !IsHidden(other, place) && !IsHidden(place, other))
        findings.push_back(name + " covers \"" + PathOf(*other.label->object, root) + "\"");
    labels.push_back(place);
  }
  std::vector<std::pair<const Object*, Rect>> pressed;
  for (auto& collider : root.AllBelow<Collider>()) {
    auto widget = collider->object->Get<Widget>();
    bool pressable = collider->object->Get<Button>() || collider->object->Get<Toggle>();
    if (!widget || !collider->IsActive()) continue;
    if (Beyond(screen, OnRoot(*widget)) <= 0) {  // a shade: nothing under it can be pressed
      pressed.clear();
      continue;
    }
    if (!pressable) continue;
    Rect area = InSight(*widget);
    for (auto& [other, rect] : pressed)
      if (Overlap(area, rect) > kSlack && Storey(*other) == Storey(*collider->object))
        findings.push_back("\"" + PathOf(*collider->object, root) + "\" and \"" + PathOf(*other, root) +
                           "\" share a place to press");
    pressed.emplace_back(collider->object.Get(), area);
  }
  return findings;
}
