// Stand-ins for what the way into the world calls of features that are not there yet.
#include "base/not_built.h"
#include "engine/material.h"
#include "engine/resource.h"
#include "features/arena/jjc_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/honor_battle_manager.h"
#include "features/character/change_icon_manager.h"
#include "features/friends/friends.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/mail/email_manager.h"
#include "features/mounts/mount_activity.h"
#include "features/recharge/recharge_steps.h"
#include "features/shop/shop.h"
#include "features/wedding/lover_info.h"

// The name carries its parameter list; commas inside those parentheses do not split the macro's
// arguments. What follows as a third argument is returned, and for void it is left out.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }

MISSING(void, WeddingManager::ResetLoverInfo())
__attribute__((weak)) bool PLAYER::FinishFirRecharge = false, PLAYER::FinishSecRecharge = false;

// Only a face with an address of its own is reported as not built; in both cases the picture then
// gets the material named by faceName. The callback is not called, so no caller may wait for it.
STUB void ChangeIconManager::UpdateFaceIcon(Ptr<Picture> faceIcon, const std::string& faceUrl, std::string_view faceName,
                                            IconCallback, bool) {
  if (!faceUrl.empty()) NOT_BUILT("ChangeIconManager::UpdateFaceIcon");
  faceIcon->SetMaterial(Resource::Load<Material>("UI/Texture/Hud_Icon/pc/" + std::string(faceName)));
}
// Weak, so that a strong definition elsewhere takes its place at link time without a clash.
__attribute__((weak)) bool PLAYER::isRankGoDown = false;
MISSING(void, EmailManager::BindRewards(const List<PKS_ZC_EMAILITEM>&))
MISSING(void, Friends::GetHeartList())
MISSING(void, Shop::InitTimeLimitGift(std::string_view))
MISSING(void, PLAYER::InitMount(const PKS_ZC_PET_MOUNTS_STRENGTHEN&))
MISSING(void, CampManager::Init(int, const List<int>&))
MISSING(void, CampBattleManager::Init())
MISSING(void, HonorBattleManager::Init())
MISSING(void, LuckDraw::Init())
MISSING(void, MountActivityManager::Init())
