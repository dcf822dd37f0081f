// Stand-ins for what the flow from scene to scene calls of features that are not there yet.
#include "app/loading.h"
#include "base/not_built.h"
#include "login/panel_loading.h"
#include "scene/eff.h"
#include "scene/map_manager.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(void, Panel_Loading::Init(int))
MISSING(void, Panel_Loading::InitParseRes())
MISSING(void, EFF::InitScene())
MISSING(void, EFF::Process(float))
MISSING(void, EFF::TerminateScene())
MISSING(void, MapManager::GetMeshTriangle())
MISSING(void, GameManager::OnLoadingFinish(int))
