#pragma once
#include "base/callback.h"

// The timed fade of a panel: the callbacks get 0 when it begins, then a growing ratio each frame, 1 at its end.
namespace FADE {

enum class STEP { Hide, FadeIn, Show, FadeOut };
using DelegateOnFadeProcess = Callback<void(float ratio)>;

class State {
 public:
  void Init(float fadeIn, float fadeOut, float delay = 0);  // seconds; the step stays as it is
  bool FadesOut() const { return m_fadeOutTime > 0; }
  bool IsShow() const { return m_step == STEP::Show; }
  void BeginFadeIn(DelegateOnFadeProcess onFadeIn);
  void BeginFadeOut(DelegateOnFadeProcess onFadeOut);
  void Process(float deltaTime);

 private:
  float m_elapsedTime = 0, m_fadeInTime = 0, m_fadeOutTime = 0, m_delay = 0;
  STEP m_step = STEP::Hide;
  DelegateOnFadeProcess m_fadeInDelegate, m_fadeOutDelegate;
};

}  // namespace FADE
