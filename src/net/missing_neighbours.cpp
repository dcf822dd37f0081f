// Stand-ins for what the network calls of features that are not there yet.
#include "actors/message_handlers.h"
#include "app/game_manager.h"
#include "base/not_built.h"
#include "features/arena/panel_arena.h"
#include "features/quests/guide_manager.h"
#include "login/server_manager.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(std::string, GameManager::CurrentScene(), "None")
MISSING(void, GameManager::ChangeScene(const std::string&))
MISSING(void, GameManager::ClearSaveInfo())
MISSING(void, Arena::MatchMsgBoxTransform(const std::string&))
MISSING(bool, GuideManager::RaidsOver(), false)

MISSING(void, NET::GAME_RES::OnMove(Actor&, const PKS_ZC_FieldObject_MOVE&))



__attribute__((weak)) ServerManager& ServerManager::Instance() {
  static ServerManager manager;
  return manager;
}

