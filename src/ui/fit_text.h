#pragma once
#include <string>

#include "engine/core/component.h"

namespace engine {
class Label;
}

// Shrinks the letters of its object's label until the text fits `room`: the height of texts that wrap, else the width.
// A label with a limit of lines has no room for more.
class FitText final : public Component {
 public:
  int room = 100, smallest = 18;

  // At once, for code that places what lies below: a text that wraps gets this room, and is cut at its end.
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
