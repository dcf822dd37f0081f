#pragma once
#include "net/messages/names.h"

// What the client does with each received message: `bool NET::GAME_RES::OnOpenShop(const PKS_ZC_OPEN_SHOP& m)`, defined
// by the feature that it belongs to. They run on the main thread. The answer tells whether the handler went through to
// the end; nobody acts on it. What a handler throws is logged and ends the frame's dispatch.
#define HANDLER(owner, name, message) \
  namespace owner {                   \
  bool name(const message& m);        \
  }
#include "net/handlers.inc"
#undef HANDLER
