// Stand-ins for the steps of features that are not there yet.
#include "app/steps.h"
#include "base/not_built.h"

#define STEP(moment, name) \
  STUB void moment::name() { NOT_BUILT(#moment "::" #name); }
#include "app/steps.inc"
#undef STEP
