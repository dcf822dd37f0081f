/*
 * Drives one fade at a time from the elapsed seconds. Init sets the times, a Begin method stores
 * its callback and calls it with 0 at once, and Process reports the ratio until the step becomes
 * Show or Hide, after which it does nothing.
 */
#include "ui/fade.h"

namespace FADE {

void State::Init(float fadeIn, float fadeOut, float delay) {
  m_elapsedTime = 0;
  m_fadeInTime = fadeIn;
  m_fadeOutTime = fadeOut;
  m_delay = delay;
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
  // The delay counts for fading in alone: with 0.5 of delay and a length of 1, the ratio is 0.25
  // after 0.75 seconds.
  float passed = m_elapsedTime - (in ? m_delay : 0);
  // A length of 0 jumps from 0 to 1 without a division.
  float ratio = length > 0 ? std::clamp(passed / length, 0.0f, 1.0f) : passed < 0 ? 0.0f : 1.0f;
  if (ratio >= 1) m_step = in ? STEP::Show : STEP::Hide;  // before the call: its handler may begin the next fade
  (in ? m_fadeInDelegate : m_fadeOutDelegate)(ratio);
}

}  // namespace FADE
