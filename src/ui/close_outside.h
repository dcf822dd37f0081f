#pragma once
#include "engine/core/component.h"

// On a tooltip or pop-up: a press anywhere else closes it, and so does the back key when no screen is open. A panel is
// hidden, anything else switched off.
class CloseOutside final : public Component {
 public:
  Ref<Object> keep;  // a press there doesn't close it either, such as the button that opens it
  void Close();

 protected:
  void Enabled() override;
  void Frame() override;

 private:
  long m_since = 0;  // the press that opens it doesn't close it
};
