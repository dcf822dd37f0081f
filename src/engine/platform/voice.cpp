/*
 * Hands out the installed voice service or a silent fallback; Use() stores the pointer without
 * owning it.
 */
#include "engine/platform/voice.h"

namespace engine {

static Voice* g_voice = nullptr;

Voice& Voice::Current() {
  static Voice silent;
  return g_voice ? *g_voice : silent;
}
void Voice::Use(Voice* voice) { g_voice = voice; }

Voice::Events& Voice::On() {
  static Events events;
  return events;
}

}  // namespace engine
