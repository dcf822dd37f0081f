// Stand-ins for what the HUD calls of features that are not there yet.
#include "base/not_built.h"
#include "engine/describe.h"
#include "features/camps/honor_battle_manager.h"
#include "features/camps/panel_camp.h"
#include "features/family/family_manager.h"
#include "features/family_war/family_battle_manager.h"
#include "features/items/panel_equip_operation.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/lucky_draw/lucky_draw_new.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/mail/email_manager.h"
#include "features/mounts/gift_mount.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/pet_info.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/recharge/bonus_treasure.h"
#include "features/recharge/panel_vip.h"
#include "features/shop/panel_shop_system.h"
#include "features/teams/team_manager.h"
#include "features/welfare/activity_manager.h"
#include "features/welfare/online_reward.h"
#include "features/welfare/panel_welfare.h"

// The last argument is the answer callers get. The questions whether something is open or in its
// time get false, and so do those about red dots, while CanClose gets true and SetRedPackWallType
// -1. An answer of {} is a default value of the result type, such as an empty string for
// UnreadCnt. A macro holds only within its source file, so this one is separate from its twin in
// missing_features.cpp, and a change to one does not reach the other.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// Needed for variables, which have no body to report from: they can be read without any notice
// from NOT_BUILT.
#define MISSING_VALUE __attribute__((weak))

// --- what the entries show, and where they lead
MISSING(std::string, EmailManager::UnreadCnt(), {})
MISSING(void, ActivityManager::CheckBoxState())
MISSING(bool, ActivityManager::IsHaveRedDot(), false)
MISSING(TimeSpan, PLAYER::RestOnlineTime(), {})
MISSING(bool, PLAYER::CanReceiveOnlineWelfare(), false)
MISSING(void, Panel_Welfare::ShowOnline())
MISSING(void, Panel_VIP::OnPowerClick())
MISSING(void, Panel_ShopSystem::Init(int))
COMPONENT(ListItem_ShopTip)
MISSING(void, ListItem_ShopTip::Init(std::string_view))
MISSING(void, BonusTreasure::Update())

MISSING(bool, LuckDraw::IsOpen(), false)
MISSING(Row, LuckDraw::DiamondLuckDrawData(), {})
MISSING(bool, LuckyDrawNew::IsDiamondOpen(), false)
MISSING(Row, LuckyDrawNew::DiamondLuckDrawData(), {})
MISSING(void, GoddessPool::CheckVisible())
MISSING(bool, GoddessPool::NeedStartTimer(), false)
MISSING(bool, GoddessPool::CanClose(), true)
MISSING(void, GoddessPool::Close())
MISSING(bool, GoddessPool::ShowRedDot(), false)
MISSING(int, RedPackManager::SetRedPackWallType(), -1)
MISSING(bool, RedPackManager::CheckTime(), false)
MISSING(void, Panel_RedPackWall::Init())

MISSING(bool, MountActivityManager::CheckTime(), false)
MISSING_VALUE PLAYER::GiftState PLAYER::GiftMountGot = PLAYER::GiftState::Got;
// Starts at Got, as GiftMountGot does, so code that compares with Got sees both gifts as settled
// from the start.
MISSING_VALUE PLAYER::GiftState PLAYER::GiftPetGot = PLAYER::GiftState::Got;
// Null until something assigns it, whatever the two states above say.
MISSING_VALUE Shared<Share::PetInfo> PLAYER::GiftMount;
// The parameter types must match the declaration in the class exactly, or the definition does not
// compile. The parameters have no names because the body does not use them.
MISSING(void, Panel_PetPreviewNew::Init(Shared<Share::PetInfo>, bool, bool, bool))
MISSING(void, Panel_Pet::Init(int))
MISSING(bool, PLAYER::ShowPetTreasure(), false)
MISSING(void, Panel_EquipOperation::Init(Shared<Share::CardInfo>))
MISSING(void, Panel_EquipOperation::EnterFromEquipUI())

MISSING(bool, TeamManager::IsCaptain(), false)
MISSING(int, TeamManager::TeamType(), 0)
MISSING(void, Panel_Camp::Init(int))
MISSING(void, Panel_CampSelect::Init(bool))
MISSING(bool, HonorBattleManager::InBattleTime(), false)
MISSING(void, HonorBattleManager::InitTime())
MISSING_VALUE DateTime HonorBattleManager::StopTime;
// Returns nothing, so the caller cannot tell from it whether a reward is on its way.
MISSING(void, FamilyBattleManager::Request_OBReward())

// --- fighting
MISSING(float, Share::PetInfo::ImmuneTimeExt(), 0)
MISSING(bool, FamilyDungeonManager::IsInFamilyDungeon(), false)
MISSING_VALUE bool FamilyDungeonManager::LeaveFromRevive = false;
// Also defined in missing_features.cpp, so keep the two alike. It leaves LeaveFromRevive
// untouched.
MISSING(void, FamilyDungeonManager::RequestLeaveDungeon())
