#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

namespace engine {
class Label;
}

// Over the tower defence: the wave, who has got through, and the time until the next wave.
class Panel_Tower final : public IPanel {
 public:
  void OnAwake() override;
  void Refresh();
  void NextWave(int second);
  void Warnning();  // the edges of the screen flash

 private:
  void ShowSeconds(int left);
  void Revert();

  UI::Elements<Label> mLabels;
  Ref<Object> m_warning;
  int m_waitsFrom = 0;
};
