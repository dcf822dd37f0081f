#include "engine/platform/sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include "base/clock.h"
#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/platform/background.h"
#include "engine/platform/ogg.h"
#include "engine/platform/window.h"

namespace engine {
namespace {
constexpr int kRate = 44100, kMostChannels = 128;
float g_master = 1;
std::vector<SoundSource*>& Users() {  // by channel
  static std::vector<SoundSource*> users;
  return users;
}

bool DeviceReady() {
  if (Headless) return false;
  static const bool ready = [] {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
      if (SDL_GetNumAudioDevices(0) == 0) SDL_SetError("none found");  // opening one would print a page of complaints
      else if (Mix_OpenAudioDevice(kRate, AUDIO_S16SYS, 2, 1024, nullptr, /*allowed_changes=*/0) == 0) return true;
    }
    base::LogInfo(std::string("The game is silent: there is no sound device (") + SDL_GetError() + ")");
    return false;
  }();
  return ready;
}
}  // namespace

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

SoundClip::~SoundClip() {
  if (m_chunk) Mix_FreeChunk(m_chunk);
}
Mix_Chunk* SoundClip::Decoded() {
  constexpr float kWorthAThread = 1;  // seconds; a click must be heard at once
  if (!m_bytes.empty() && DeviceReady()) {
    auto decode = [bytes = std::exchange(m_bytes, {})] { return Ogg::Decode(bytes, kRate); };
    m_coming = m_seconds > kWorthAThread ? InBackground(std::move(decode))
                                         : std::async(std::launch::deferred, std::move(decode));
  }
  if (m_coming.valid() && !IsUnderWay(m_coming)) {
    m_samples = m_coming.get();
    if (m_samples.empty()) base::LogError(path + ".ogg: damaged");
    else m_chunk = Mix_QuickLoad_RAW(m_samples.data(), static_cast<Uint32>(m_samples.size()));
  }
  return m_chunk;
}

SoundSource::~SoundSource() { Stop(); }
void SoundSource::SetClip(base::Shared<SoundClip> clip) {
  if (m_clip == clip) return;
  Stop();
  m_clip = std::move(clip);
}
void SoundSource::SetVolume(float volume) {
  m_volume = volume;
  ApplyVolume();
}
void SoundSource::ApplyVolume() {
  if (m_channel >= 0)
    Mix_Volume(m_channel, static_cast<int>(std::clamp(m_volume * g_master, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

void SoundSource::Play() {
  if (!m_clip || !IsActive()) return;
  double now = base::Clock::Current().Seconds();
  if (m_paused) {
    m_paused = false;
    m_running = true;
    m_started = now;
    if (m_channel >= 0) Mix_Resume(m_channel);
    return;
  }
  Stop();
  m_running = true;
  m_started = now;
  m_played = 0;
  Sound();
}
void SoundSource::Frame() {
  if (m_awaitsClip && m_running) Sound();
}
void SoundSource::Sound() {
  Mix_Chunk* chunk = m_clip->Decoded();
  m_awaitsClip = m_clip->m_coming.valid();
  if (!chunk) return;
  auto& users = Users();
  int channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
  if (channel < 0 && users.size() < kMostChannels) {
    users.resize(std::max<std::size_t>(16, users.size() * 2));
    Mix_AllocateChannels(static_cast<int>(users.size()));
    channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
  }
  if (channel < 0) return;  // too many at once: this one isn't heard
  if (users.size() <= static_cast<std::size_t>(channel)) users.resize(static_cast<std::size_t>(channel) + 1);
  auto& user = users[static_cast<std::size_t>(channel)];
  if (user) user->m_channel = -1;  // its clip had ended
  user = this;
  m_channel = channel;
  ApplyVolume();
}
void SoundSource::Stop() {
  if (m_channel >= 0) {
    Mix_HaltChannel(m_channel);
    Users()[static_cast<std::size_t>(m_channel)] = nullptr;
    m_channel = -1;
  }
  m_running = m_paused = false;
}
void SoundSource::Pause() {
  if (!Playing()) return;
  m_played += base::Clock::Current().Seconds() - m_started;
  m_running = false;
  m_paused = true;
  if (m_channel >= 0) Mix_Pause(m_channel);
}
bool SoundSource::Playing() const {
  if (!m_running || !m_clip) return false;
  return loop || m_played + base::Clock::Current().Seconds() - m_started < m_clip->Seconds();
}

void SoundSource::SetMasterVolume(float volume) {
  g_master = std::clamp(volume, 0.0f, 1.0f);
  for (SoundSource* source : Users())
    if (source) source->ApplyVolume();
}

DESCRIBE(SoundSource) {
  type.Member("loop", &T::loop).Property("volume", &T::Volume, &T::SetVolume).Property("clip", &T::Clip, &T::SetClip);
}

}  // namespace engine
