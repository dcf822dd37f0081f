#pragma once
#include "ui/view.h"

namespace engine {
class Label;
}

// The rise or fall of the player's power, counting up or down to the new value.
class Widget_CalPower final : public View {
 public:
  void OnInit(int from, int to);
  void QuickFadeOut();  // and then it is gone

 protected:
  void Created() override;
  void Frame() override;

 private:
  void UpdateMiddle();
  Ref<Object> mUp, mDown;
  Ref<Label> mUpLabel, mDownLabel, mMiddlLabel;
  int mFrom = 0, mTo = 0, mCurVal = 0;
  int mDeltaValue = 1, mLastValue = 1;  // step size, and that of the last step
  double mLastUpdateTime = 0;
};
