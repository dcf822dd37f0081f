#pragma once
#include "engine/core/component.h"

namespace engine {
class Widget;
}

// A box whose page is only as high as the text on it. The page keeps its middle and is at most as high as in the
// template; its backgrounds shrink with it, and what lies above and below moves closer.
class FitsPage final : public Component {
 public:
  Ref<engine::Widget> page, text;
  int margin = 38;  // above and below the text

  void Fit();  // at once; otherwise every frame

 protected:
  void LateFrame() override { Fit(); }

 private:
  int m_textHeight = 0, m_folded = 0;
};
