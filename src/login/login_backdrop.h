#pragma once
#include <string>
#include <vector>

#include "engine/core/object.h"
#include "ui/screen_fit.h"

// Another picture for a <Backdrop> of a template; none when there is no such picture.
void SetBackdrop(Ptr<Object> backdrop, const std::string& texture);

// Lets the backdrop cover screens of any shape.
class LoginBGScale final : public ScreenFit {
  void Fit(Vector2 screen) override;
};

// Fills the sky with clouds: some at once, then one every few seconds. They drift and go by themselves.
class LogInUIBgAni final : public Component {
 public:
  float createMinY = -257, createMaxY = 506;
  float createX = 1270;             // where they come from
  int maxObjCount = 12;             // at a time
  int randomMinTime = 3;            // seconds between two
  int startCount = 4;               // at once
  std::vector<std::string> clouds;  // templates

 protected:
  void Started() override { randTime = 1; }
  void Frame() override;

 private:
  float curTime = 0, randTime = 0;
};

// A way in for those who run the game while it is closed for everybody else: four taps into the upper right corner of
// the screen, then four into the lower right one. The barrack still decides about the login.
class SkipLogin final : public Component {
 public:
  static inline Ref<SkipLogin> Inst;
  static inline bool canSkip = false;  // until the program ends

  enum class OptState { None, TRClick, Wait, BRClick };
  void Reset();
  static bool IsInTopRight();
  static bool IsInBottomRight();

 protected:
  void Created() override { Inst = this; }
  void Frame() override;

 private:
  static constexpr float clickLmtSec = 3;  // for the taps of one corner, from the first on
  static constexpr float waitLmtSec = 2;   // between the corners
  static constexpr int clickLmtCnt = 4;
  bool Tap(bool isInCorner, int& count, double firstTime);  // true with the last tap of the corner

  OptState myState = OptState::None;
  int clickTRCnt = 0, clickBRCnt = 0;
  double waitTime = 0, clickTRTime = 0, clickBRTime = 0;
};
