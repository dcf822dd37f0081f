#pragma once

// Declares the handlers of all messages, for files that call them. Files that only define handlers don't include this,
// so that a new message doesn't recompile them.
#define HANDLER(owner, name, message) \
  struct message;                     \
  namespace owner {                   \
  void name(const message& m);        \
  }
#include "net/handlers.inc"
#undef HANDLER
