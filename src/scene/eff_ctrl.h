#pragma once
#include "engine/core/component.h"

namespace engine {
class Renderer;
class ScrollView;
}  // namespace engine

// Cuts an effect inside a scroll view off where the view ends.
class EffCtrl : public Component {
 public:
  enum class Type { None, H, V };
  Type type = Type::None;

 protected:
  void Started() override;
  void Frame() override;

 private:
  Ref<Renderer> m_renderer;
  float p1 = 0, p2 = 0;  // the visible range
};
