// Stand-ins for what the way into the world calls of features that are not there yet.
#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "app/ui_adapter_util.h"
#include "base/not_built.h"
#include "config/cfg.h"
#include "config/cfg_save.h"
#include "engine/ui_root.h"
#include "login/server_manager.h"
#include "net/requests/world.h"
#include "resources/res_manager.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(std::string, SDKUtil::Channel(), "")
MISSING(int, SDKUtil::Token(), -1)
MISSING(bool, SDKUtil::IsLogged(), false)
MISSING(bool, SDKUtil::IsHKChannel(), false)
MISSING(bool, SDKUtil::SendLogIn(), false)
MISSING(void, SDKUtil::LoginDirect())
MISSING(void, SDKUtil::HKLogin())
MISSING(void, SDKUtil::ChangeServer())
MISSING(void, SDKUtil::AccountSwitch())

MISSING(void, GameManager::LoadingAdvert())
MISSING(void, GameManager::StartTeamBossFreshTimer(const std::string&))
MISSING(float, UIAdapterUtil::GetManualHeight(), designHeight)
STUB Vector2 UIAdapterUtil::GetFullScreenSize() {
  NOT_BUILT("UIAdapterUtil::GetFullScreenSize");
  return UiRoot::Current()->ScreenSize();
}

MISSING(void, ResManager::UnloadAsset())
STUB void ResManager::WaitParseXMLDone() {
  NOT_BUILT("ResManager::WaitParseXMLDone");
  auto& servers = ServerManager::Instance();
  servers.MoveToEnd(servers.CurServer->ID);
  CFG_SAVE::SaveConfig();
  CFG::last_logined_ip = std::to_string(servers.CurServer->ID);
  NET::GAME_REQ::EnterWorld();
}
