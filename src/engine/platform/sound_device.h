#pragma once

namespace engine {
class Mixer;

// The sound device. It is opened with the first sound; if none is connected then, as soon as one is.
bool CanBeHeard();
Mixer& TheMixer();  // plays through the device

}  // namespace engine
