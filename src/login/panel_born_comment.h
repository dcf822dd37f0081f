#pragma once
#include <string>

#include "ui/panel.h"

namespace engine {
class Label;
}

// A text that writes itself in silence, and fades when the music begins. It shows once and is gone.
class Panel_BornComment final : public IPanel {
 public:
  float DisplaySpeed = 0.06f;  // seconds between two characters
  float StartFadeOffset = 5;   // seconds until it fades …
  float WordFadeOutTime = 2;   // … and how long the text takes for it …
  float FadeOutTime = 3;       // … and the rest
  void DisplayWords();

  void OnAwake() override;
  void OnOpen() override;
  void OnUpdate() override;

 private:
  void FadeOut();
  Ref<Label> mLabel;
  std::string mTextSoundPath, mWordSoundPath;
  std::string mTotalMsg;
  std::size_t m_displayedBytes = 0;
  double mOldTime = 0, mStartTime = 0, mFadeStartTime = 0;
  bool mBeginFade = false;
};
