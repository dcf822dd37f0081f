// Stand-ins for what the way into the world calls of features that are not there yet.
#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "base/not_built.h"
#include "engine/material.h"
#include "engine/resource.h"
#include "features/character/change_icon_manager.h"
#include "features/recharge/recharge_steps.h"
#include "features/wedding/lover_info.h"
#include "ui/preview_model.h"

#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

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

MISSING(void, SDKUtil::LoginDirect())
MISSING(void, SDKUtil::HKLogin())
MISSING(void, GameManager::LoadingAdvert())
