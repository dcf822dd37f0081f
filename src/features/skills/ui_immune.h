#pragma once
#include "ui/view.h"

namespace engine {
class Sprite;
}

// The time that a button needs, as a cover that shrinks.
class UI_Immune final : public View {
 public:
  float Delta = 0.01f, Interval = 0, CurValue = 0;  // CurValue grows by Delta every Interval seconds, up to 1
  Callback<void()> OnFinish;
  void Run();
  bool IsRunning() const;

 protected:
  void Created() override;
  void Frame() override;

 private:
  double m_lastStep = 0;
  Ref<Sprite> fg;
};
