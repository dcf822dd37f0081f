#include "ui/fade.h"

namespace FADE {

void State::Init(float fadeIn, float fadeOut) {
  m_elapsedTime = 0;
  m_fadeInTime = fadeIn;
  m_fadeOutTime = fadeOut;
}
void State::BeginFadeIn(DelegateOnFadeProcess onFadeIn) {
  m_step = STEP::FadeIn;
  m_elapsedTime = 0;
  m_fadeInDelegate = std::move(onFadeIn);
  m_fadeInDelegate(0);
}
void State::BeginFadeOut(DelegateOnFadeProcess onFadeOut) {
  m_step = STEP::FadeOut;
  m_elapsedTime = 0;
  m_fadeOutDelegate = std::move(onFadeOut);
  m_fadeOutDelegate(0);
}

void State::Process(float deltaTime) {
  if (m_step != STEP::FadeIn && m_step != STEP::FadeOut) return;
  STEP running = m_step;
  bool in = running == STEP::FadeIn;
  float length = in ? m_fadeInTime : m_fadeOutTime;
  m_elapsedTime += deltaTime;
  float ratio = length > 0 ? std::clamp(m_elapsedTime / length, 0.0f, 1.0f) : 1;
  if (ratio >= 1) m_step = in ? STEP::Show : STEP::Hide;  // before the call: its handler may begin the next fade
  (in ? m_fadeInDelegate : m_fadeOutDelegate)(ratio);
}

}  // namespace FADE
