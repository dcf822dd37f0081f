/*
 * Adds stereo voices into 16-bit output. Play, the control calls and Mix share the voice list
 * under one lock. A control call sets just a voice's target and slope; Mix then walks the loudness
 * there frame by frame, drops voices that have ended, and scales the sum by master gain and
 * limiter.
 */
#include "engine/platform/mixer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {
namespace {
constexpr std::size_t kMostVoices = 128;
constexpr float kChangeSeconds = 0.01f;  // for a change of loudness
constexpr float kLoudest = 0.95f;
constexpr float kRecovers = 1 + 1 / (0.3f * Mixer::Rate);  // factor for each sample after too loud a moment
}  // namespace

bool Mixer::Voice::Add(std::span<float> sum) {
  const float aim = Aim();
  for (std::size_t i = 0; i + 1 < sum.size(); i += 2) {
    if (step != 0) {
      now += step;
      // The sum of many small steps rarely hits the target exactly, so the ramp is pinned there
      // and ended.
      if (step > 0 ? now >= aim : now <= aim) now = aim, step = 0;
    }
    // A stopped voice ends once it has faded out; a paused one stays in the list and keeps its
    // position.
    if (now == 0 && stopped) return false;
    if (now == 0 && paused) return true;
    if (at + 1 >= samples->size()) {
      if (!loop || samples->size() < 2) return false;
      at = 0;
    }
    sum[i] += now * (*samples)[at];
    sum[i + 1] += now * (*samples)[at + 1];
    at += 2;
  }
  return true;
}

int Mixer::Play(Samples samples, bool loop, float gain) {
  const std::lock_guard guard(m_lock);
  std::erase_if(m_voices, [](const Voice& v) { return v.stopped && v.now == 0; });  // done here, as Mix() may never run
  if (m_voices.size() >= kMostVoices) return 0;
  m_voices.push_back(
      {.number = ++m_last, .samples = std::move(samples), .loop = loop, .gain = gain, .now = gain, .step = 0});
  return m_last;
}

template <class Change>
void Mixer::Alter(int voice, Change change) {
  const std::lock_guard guard(m_lock);
  const auto found = std::ranges::find(m_voices, voice, &Voice::number);
  if (found == m_voices.end()) return;
  change(*found);
  // Pausing before the first Mix thus gives silence at once.
  if (found->at == 0) found->now = found->Aim();  // not heard yet, so it needs no transition
  // The slope starts from the present loudness, so a change in mid-fade causes no jump. From 1 to
  // 0 it is -1/441 for each frame.
  found->step = (found->Aim() - found->now) / (kChangeSeconds * Rate);
}
void Mixer::SetGain(int voice, float gain) {
  Alter(voice, [&](Voice& v) { v.gain = gain; });
}
void Mixer::Pause(int voice) {
  Alter(voice, [](Voice& v) { v.paused = true; });
}
void Mixer::Resume(int voice) {
  Alter(voice, [](Voice& v) { v.paused = false; });
}
void Mixer::Stop(int voice) {
  Alter(voice, [](Voice& v) { v.stopped = true; });
}
void Mixer::SetMasterGain(float gain) {
  const std::lock_guard guard(m_lock);
  m_master = gain;
}

void Mixer::Mix(std::span<std::int16_t> out) {
  constexpr float kFull = std::numeric_limits<std::int16_t>::max(), kStep = 1 / (kChangeSeconds * Rate);
  const std::lock_guard guard(m_lock);
  m_sum.assign(out.size(), 0);
  std::erase_if(m_voices, [&](Voice& voice) { return !voice.Add(m_sum); });
  for (std::size_t i = 0; i + 1 < out.size(); i += 2) {
    m_masterNow += std::clamp(m_master - m_masterNow, -kStep, kStep);
    const float left = m_sum[i] * m_masterNow, right = m_sum[i + 1] * m_masterNow;
    const float peak = std::max(std::abs(left), std::abs(right)) / kFull;
    m_room = std::min(m_room * kRecovers, 1.0f);
    // Both channels share one factor, which keeps the balance. A peak of 1.9 times full scale
    // gives 0.5, so the casts below can't overflow.
    if (peak * m_room > kLoudest) m_room = kLoudest / peak;
    out[i] = static_cast<std::int16_t>(left * m_room);
    out[i + 1] = static_cast<std::int16_t>(right * m_room);
  }
}

}  // namespace engine
