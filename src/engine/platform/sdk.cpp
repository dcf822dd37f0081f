/*
 * Current returns what Use was last given, or a default without plug-ins.
 */
#include "engine/platform/sdk.h"

namespace engine {

static ChannelSdk* g_sdk = nullptr;

ChannelSdk& ChannelSdk::Current() {
  static ChannelSdk desktop;
  return g_sdk ? *g_sdk : desktop;
}
void ChannelSdk::Use(ChannelSdk* sdk) { g_sdk = sdk; }

}  // namespace engine
