#include "engine/platform/sound_device.h"

#include <SDL.h>

#include "base/clock.h"
#include "base/log.h"
#include "engine/core/frame.h"
#include "engine/platform/mixer.h"
#include "engine/platform/window.h"

namespace engine {
namespace {
std::string g_driver;  // the first driver found; "" before that
SDL_AudioDeviceID g_output = 0;

void FillOutput(void*, Uint8* bytes, int size) {
  TheMixer().Mix({reinterpret_cast<std::int16_t*>(bytes), static_cast<std::size_t>(size) / sizeof(std::int16_t)});
}

bool OpenOutput() {
  if (SDL_GetNumAudioDevices(0) <= 0) {  // opening one would print a page of complaints
    SDL_SetError("none found");
    return false;
  }
  SDL_AudioSpec wanted{};
  wanted.freq = Mixer::Rate;
  wanted.format = AUDIO_S16SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.callback = FillOutput;
  g_output = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, /*allowed_changes=*/0);
  if (g_output) SDL_PauseAudioDevice(g_output, 0);
  return g_output != 0;
}

bool StartOutput() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    g_driver = SDL_GetCurrentAudioDriver();
    if (OpenOutput()) return true;
  }
  base::LogInfo(std::string("The game is silent: there is no sound device (") + SDL_GetError() + ")");
  return false;
}

// Headphones come and go, and sound servers restart. The driver never notices a new server, so it is restarted as well.
// It stays the same driver, as another could take the device from a server that is just starting.
void KeepOutput() {
  if (g_driver.empty() || (g_output && SDL_GetAudioDeviceStatus(g_output) != SDL_AUDIO_STOPPED)) return;
  constexpr double kBetweenTries = 2;  // seconds
  static double next = 0;
  const double now = base::Clock::Current().Seconds();
  if (now < next) return;
  next = now + kBetweenTries;
  if (std::exchange(g_output, 0)) SDL_AudioQuit();
  if (SDL_GetCurrentAudioDriver() || SDL_AudioInit(g_driver.c_str()) == 0) OpenOutput();
}
const FrameStep g_keepOutput(Step::Input, KeepOutput);
}  // namespace

Mixer& TheMixer() {
  static auto& mixer = *new Mixer;  // the device plays to the very end of the program
  return mixer;
}

bool CanBeHeard() {
  if (Headless) return false;
  [[maybe_unused]] static const bool started = StartOutput();
  return g_output != 0;
}

}  // namespace engine
