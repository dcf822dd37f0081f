#pragma once
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// How the medicine on the attack panel comes back: a fill that goes round, and the seconds left.
class UI_Medicine final : public View {
 public:
  float CurValue = 0;                    // 0 … 1
  float Delta = 0.02f, Interval = 0.2f;  // CurValue grows by Delta every Interval seconds
  Callback<void()> OnFinish;
  void Run();  // from CurValue on

 protected:
  void Created() override;

 private:
  Routine DoFill();
  void ShowFill();
  Ref<Sprite> fg;
  Ref<Object> mask;
  Ref<Label> label;
  int seconds = 0;
};
