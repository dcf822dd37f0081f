#pragma once

// Declares the handlers of all messages, for who calls them: the response table. Who defines one does without, so that
// a new message leaves the features as they are.
#define HANDLER(owner, name, message) \
  struct message;                     \
  namespace owner {                   \
  void name(const message& m);        \
  }
#include "net/handlers.inc"
#undef HANDLER
