#pragma once
#include <string>
#include <string_view>

#include "engine/object.h"

namespace engine {
class SoundSource;
}

namespace SOUND {
// By resource path; none when sound is off or there is no such clip.
Ptr<engine::SoundSource> PlaySound(std::string_view path, bool loop = false, Ptr<Object> parentObject = nullptr,
                                   float start_volume = 1);
void CheckBGMOn(bool on);  // switches the background music
void StopBGM(bool fade);
engine::Routine PlayBGMDelay(std::string key, float delay, float start_volume);  // a row of "BGM"
}  // namespace SOUND
