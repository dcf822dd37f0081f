// Stand-ins for the handlers of features that are not there yet.
#include "base/not_built.h"
#include "net/handlers.h"

#define HANDLER(owner, name, message)     \
  STUB bool owner::name(const message&) { \
    NOT_BUILT(#owner "::" #name);         \
    return true;                          \
  }
#include "net/handlers.inc"
#undef HANDLER
