#pragma once
#include <future>

#include "engine/core/component.h"
#include "engine/platform/mixer.h"
#include "engine/platform/resource.h"

namespace engine {

// Recorded sound, Ogg Vorbis.
class SoundClip final : public Asset {
 public:
  float Seconds() const { return m_seconds; }

 private:
  friend class SoundSource;
  friend struct SoundLoader;
  const Mixer::Samples& Decoded();  // null without a sound device, or while another thread decodes it
  std::string m_bytes;
  std::future<std::vector<std::int16_t>> m_coming;
  Mixer::Samples m_samples;
  float m_seconds = 0;
};

// Plays one clip; an object may have any number. Hiding or destroying the object silences it. Without a sound device
// clips "play" silently for their length, so that waiting for the end always ends.
class SoundSource final : public Component {
 public:
  ~SoundSource() override;
  bool loop = false;

  const base::Shared<SoundClip>& Clip() const { return m_clip; }
  void SetClip(base::Shared<SoundClip> clip);  // stops the one before
  float Volume() const { return m_volume; }
  void SetVolume(float volume);  // above 1 = as loud as possible

  void Play();  // from the start, or from where it was paused
  void Stop();
  void Pause();
  bool Playing() const;  // false while paused
  bool Paused() const { return m_paused; }
  double Played() const;  // seconds since the start, without pauses

  static void SetMasterVolume(float volume);

 private:
  void Disabled() override { Stop(); }
  void Frame() override;
  void Sound();  // as soon as the clip is decoded
  base::Shared<SoundClip> m_clip;
  float m_volume = 1;
  int m_voice = 0;                     // of the mixer
  double m_started = 0, m_played = 0;  // real time; seconds before the last pause
  bool m_running = false, m_paused = false, m_awaitsClip = false;
};

}  // namespace engine
