// Stand-ins for what the flow from scene to scene calls of features that are not there yet.
#include "app/loading.h"
#include "base/not_built.h"
#include "login/panel_loading.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(void, Panel_Loading::Init(int))
MISSING(void, Panel_Loading::InitParseRes())
MISSING(void, GameManager::OnLoadingFinish(int))
