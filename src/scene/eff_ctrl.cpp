/*
 * Finds the scroll view around an effect and the markers beside it, which give the limits of the
 * visible range. Started() picks the axis, the clipping shader and the range once; Frame() then
 * writes the range into the material. Where no view or no pair of markers is found, the type stays
 * None and Frame() does nothing.
 */
#include "scene/eff_ctrl.h"

#include <map>

#include "engine/controls/scroll_view.h"
#include "engine/core/describe.h"
#include "engine/world/particles.h"

COMPONENT(EffCtrl);

namespace {

// The visible range of each view, as it was when the first effect in it looked.
std::vector<std::pair<Ref<ScrollView>, Vector2>> s_ranges;

// `ownRenderer` is false for particle systems, which therefore keep the "UIhou" shader.
void UseClippingShader(Material& material, bool ownRenderer) {
  const std::string shader = material.ShaderName();
  if (shader == "VekEffect/3D/Additive(3D)" || (shader == "VekEffect/3D/Additive(UIhou)" && ownRenderer))
    material.SetShader("VekEffect/3D/Additive(3D)Clip");
  else if (shader == "VekEffect/3D/Additive(3D)_alpha") material.SetShader("VekEffect/3D/Additive(3D)AlphaClip");
}

}  // namespace

void EffCtrl::Started() {
  auto view = object->GetAbove<ScrollView>();
  if (!view || !view->object->Parent()) return;
  const std::string& name = view->object->name;
  if (name != "ScrollView" && name != "ScrollView2") return;
  // What follows the ten letters of "ScrollView" is added to the marker's name: "ScrollView2"
  // looks for "left2", "ScrollView" for "left".
  auto marker = [&, end = name.substr(10)](const char* side) { return view->object->Parent()->Find(side + end); };
  auto left = marker("left"), right = marker("right"), bottom = marker("bottom"), top = marker("top");
  Vector2 range;
  // Horizontal markers win if both pairs exist.
  if (left && right) {
    type = Type::H;
    range = {left->Position().x, right->Position().x};
  } else if (top && bottom) {
    type = Type::V;
    range = {bottom->Position().y, top->Position().y};
  } else {
    return;
  }

  m_renderer = object->Get<Renderer>();
  auto material = m_renderer ? m_renderer->OwnMaterial() : nullptr;
  if (material) UseClippingShader(*material, !dynamic_cast<ParticleSystem*>(m_renderer.Get()));

  std::erase_if(s_ranges, [](auto& one) { return !one.first; });
  auto known = std::find_if(s_ranges.begin(), s_ranges.end(), [&](auto& one) { return one.first == view; });
  if (known == s_ranges.end()) known = s_ranges.insert(known, {view, range});
  p1 = known->second.x;
  p2 = known->second.y;
}

void EffCtrl::Frame() {
  auto material = m_renderer ? m_renderer->OwnMaterial() : nullptr;
  if (type == Type::None || !material) return;
  material->Set(type == Type::H ? "_RangeMinH" : "_RangeMinV", p1);
  material->Set(type == Type::H ? "_RangeMaxH" : "_RangeMaxV", p2);
}
