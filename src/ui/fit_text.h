#pragma once
#include <string>

#include "engine/core/component.h"

namespace engine {
class Label;
}

// Makes the letters of the label beside it smaller while its text is larger than the room it has: the height of texts
// that wrap, else the width. One that may have only so many lines has no room for more.
class FitText final : public Component {
 public:
  int room = 100, smallest = 18;

  // At once, for who lays out what lies below: a text that wraps gets so much room, and ends where that does.
  void FitInto(int height);

 protected:
  void Created() override;
  void Frame() override;

 private:
  void Fit();
  Ref<Label> m_label;
  std::string m_text;
  int m_fontSize = 0, m_lineHeight = 0;  // as the template has them
};
