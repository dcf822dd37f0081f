// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "engine/draw/material.h"
#include "engine/platform/resource.h"
#include "features/character/change_icon_manager.h"
#include "features/character/panel_player_detail_info.h"
#include "features/character/titles.h"

MISSING_VALUE Shared<Friend> Panel_PlayerDetailInfo::player;
STUB void ChangeIconManager::UpdateFaceIcon(Ptr<Picture> faceIcon, const std::string& faceUrl, std::string_view faceName,
                                            IconCallback, bool) {
  if (!faceUrl.empty()) NOT_BUILT("ChangeIconManager::UpdateFaceIcon");
  faceIcon->SetMaterial(Resource::Load<Material>("UI/Texture/Hud_Icon/pc/" + std::string(faceName)));
}
MISSING(void, PLAYER::TakeOffTitle(int))
