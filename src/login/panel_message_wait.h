#pragma once
#include "ui/panel.h"

namespace engine {
class Label;
}

// The queue of a full server.
class Panel_MessageWait final : public IPanel {
 public:
  void Init(int place);
  void OnAwake() override;
  void ConfirmClick();  // leaves the queue

 private:
  Ref<Label> mText;
};
