/*
 * Plays clips through the mixer and times them by the clock. A clip keeps its compressed bytes
 * until it is first needed, and a source that must wait for decoding asks again in Frame. As
 * Playing goes by time and not by the mixer, a clip without a voice ends too.
 */
#include "engine/platform/sound.h"

#include "base/clock.h"
#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/platform/background.h"
#include "engine/platform/ogg.h"
#include "engine/platform/sound_device.h"

namespace engine {

struct SoundLoader {
  static base::Shared<Asset> Load(std::string& bytes, const std::string&) {
    auto clip = base::Make<SoundClip>();
    clip->m_seconds = Ogg::SecondsOf(bytes);
    if (clip->m_seconds < 0) return nullptr;
    clip->m_bytes = std::move(bytes);
    return base::Shared<Asset>(clip.Get());
  }
};
static const AssetLoader g_loader(typeid(SoundClip), {".ogg"}, SoundLoader::Load);

const Mixer::Samples& SoundClip::Decoded() {
  constexpr float kWorthAThread = 1;  // seconds; a click must be heard at once
  if (!m_bytes.empty() && CanBeHeard()) {
    // Taking the bytes out ensures that decoding starts just once.
    auto decode = [bytes = std::exchange(m_bytes, {})] { return Ogg::Decode(bytes, Mixer::Rate); };
    // A deferred decode runs inside get() below, on the calling thread.
    m_coming = m_seconds > kWorthAThread ? InBackground(std::move(decode))
                                         : std::async(std::launch::deferred, std::move(decode));
  }
  if (m_coming.valid() && !IsUnderWay(m_coming)) {
    // get() leaves m_coming invalid, which tells Sound() that there is nothing more to wait for.
    auto samples = m_coming.get();
    if (samples.empty()) base::LogError(path + ".ogg: damaged");
    else m_samples = std::make_shared<const std::vector<std::int16_t>>(std::move(samples));
  }
  return m_samples;
}

SoundSource::~SoundSource() { Stop(); }
void SoundSource::SetClip(base::Shared<SoundClip> clip) {
  if (m_clip == clip) return;
  Stop();
  m_clip = std::move(clip);
}
void SoundSource::SetVolume(float volume) {
  m_volume = volume;
  TheMixer().SetGain(m_voice, std::clamp(volume, 0.0f, 1.0f));
}

void SoundSource::Play() {
  if (!m_clip || !IsActive()) return;
  double now = base::Clock::Current().Seconds();
  if (m_paused) {
    m_paused = false;
    m_running = true;
    m_started = now;
    TheMixer().Resume(m_voice);
    return;
  }
  // Has to come first, as it clears the flags set below.
  Stop();
  m_running = true;
  m_started = now;
  m_played = 0;
  Sound();
}
void SoundSource::Frame() {
  // A loop keeps trying until it has a voice. A single play tries again just while its clip is
  // being decoded.
  if (m_running && !m_voice && (loop || m_awaitsClip)) Sound();
}
void SoundSource::Sound() {
  const auto& samples = m_clip->Decoded();
  // Read after Decoded(), which may start or finish the decoding.
  m_awaitsClip = m_clip->m_coming.valid();
  if (!samples) return;
  m_voice = TheMixer().Play(samples, loop, std::clamp(m_volume, 0.0f, 1.0f));
}
void SoundSource::Stop() {
  // Voice numbers start at 1, so stopping 0 does nothing.
  TheMixer().Stop(std::exchange(m_voice, 0));
  m_running = m_paused = false;
}
void SoundSource::Pause() {
  if (!Playing()) return;
  // Taken while m_running is still set: 2 seconds from before plus 3 since resuming give 5.
  // Afterwards the 3 would be lost.
  m_played = Played();
  m_running = false;
  m_paused = true;
  TheMixer().Pause(m_voice);
}
bool SoundSource::Playing() const {
  if (!m_running || !m_clip) return false;
  return loop || Played() < m_clip->Seconds();
}
double SoundSource::Played() const { return m_played + (m_running ? base::Clock::Current().Seconds() - m_started : 0); }

void SoundSource::SetMasterVolume(float volume) { TheMixer().SetMasterGain(std::clamp(volume, 0.0f, 1.0f)); }

DESCRIBE(SoundSource) {
  type.Member("loop", &T::loop).Property("volume", &T::Volume, &T::SetVolume).Property("clip", &T::Clip, &T::SetClip);
}

}  // namespace engine
