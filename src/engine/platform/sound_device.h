#pragma once

namespace engine {
class Mixer;

// The sound device. It is opened with the first sound, or later, as soon as there is one.
bool CanBeHeard();
Mixer& TheMixer();  // plays through the device

}  // namespace engine
