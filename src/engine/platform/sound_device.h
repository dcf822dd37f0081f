#pragma once

namespace engine {
class Mixer;

// The device that makes sounds heard. It is opened with the first one, or later, as soon as there is one.
bool CanBeHeard();
Mixer& TheMixer();  // whose sum it plays

}  // namespace engine
