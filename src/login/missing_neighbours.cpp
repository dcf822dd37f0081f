// Stand-ins for what the way into the world calls of features that are not there yet.
#include "actors/actor.h"
#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "app/ui_adapter_util.h"
#include "base/not_built.h"
#include "config/cfg.h"
#include "config/cfg_save.h"
#include "engine/material.h"
#include "engine/resource.h"
#include "engine/ui_root.h"
#include "features/character/change_icon_manager.h"
#include "features/recharge/recharge_steps.h"
#include "features/wedding/lover_info.h"
#include "login/server_manager.h"
#include "net/requests/world.h"
#include "resources/res_manager.h"
#include "ui/preview_model.h"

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

MISSING(void, Actor::ShowWeapon())
MISSING(void, Actor::PreviewBindWeapon())
MISSING(void, WeddingManager::ResetLoverInfo())
__attribute__((weak)) bool PLAYER::FinishFirRecharge = false, PLAYER::FinishSecRecharge = false;

STUB void ChangeIconManager::UpdateFaceIcon(Ptr<Picture> faceIcon, const std::string& faceUrl, std::string_view faceName,
                                            IconCallback, bool) {
  if (!faceUrl.empty()) NOT_BUILT("ChangeIconManager::UpdateFaceIcon");
  faceIcon->SetMaterial(Resource::Load<Material>("UI/Texture/Hud_Icon/pc/" + std::string(faceName)));
}
STUB Ptr<Object> VekUtil::MakePreviewCharacter(std::string_view, const LookIds&, Ptr<Object>, bool, bool) {
  NOT_BUILT("VekUtil::MakePreviewCharacter");
  return nullptr;
}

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
