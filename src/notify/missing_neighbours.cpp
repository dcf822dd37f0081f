// Stand-ins for what red dots ask of features that are not there yet.
#include "base/not_built.h"
#include "features/camps/camp_manager.h"
#include "features/family/family_manager.h"
#include "features/friends/friends.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/mounts/mount_activity.h"
#include "features/pets/pet_list.h"
#include "features/recharge/gift_packs.h"
#include "features/recharge/vip_manager.h"
#include "features/shop/shop.h"
#include "features/welfare/activity_manager.h"
#include "features/welfare/welfare.h"

// The result comes last as __VA_ARGS__, so it may be left out: for void the body ends in a bare
// return. #name hands the whole signature to NOT_BUILT as a string.
#define MISSING(result, name, ...) \
  STUB result name {               \
    NOT_BUILT(#name);              \
    return __VA_ARGS__;            \
  }
// A weak variable gives way at link time to an ordinary definition of the same name, instead of
// clashing with it.
#define MISSING_VALUE __attribute__((weak))

MISSING(bool, CampTotem::CheckNeedMaterial() const, false)
MISSING_VALUE bool FamilyManager::HasApplyEvent = false;
// ShowWinner is reached from GetContentMsg, for the notices that name a prize of the turntable.
MISSING(bool, FamilyManager::FunctionOpen(), false)
MISSING(bool, FamilyDungeonManager::RedEvent(), false)
MISSING(bool, Friends::IsShowRedDot(), false)
MISSING(int, LuckDraw::NormalRestTime(), 0)
MISSING(int, LuckDraw::AdvancedRestTime(), 0)
MISSING(void, LuckDraw::ShowWinner(int, const std::string&, int, int))
MISSING_VALUE int LuckDraw::DiamondAdvancedCost = 0;
// NewActivityDays answers 0 here, so in the new recharge mode an advert with a window from day 1
// to day 8 stays off.
MISSING(bool, PLAYER::MountCondition1(), false)
MISSING(bool, PLAYER::MountCondition2(), false)
MISSING(bool, PLAYER::IsHolidayMountDue(), false)
MISSING(List<PLAYER::PetChances>, PLAYER::FightingPetChances(), {})
MISSING(bool, PLAYER::FightPetRedDot(), false)
MISSING(bool, PLAYER::HolidayPetReady(), false)
MISSING(int, GiftPacks::NewActivityDays(), 0)
MISSING(bool, GiftPacks::HasReward(std::string_view), false)
MISSING(bool, VIPManager::VIPGiftObtainEvent(), false)
MISSING_VALUE List<std::string> Shop::timeLimitGoods;
MISSING(bool, ActivityManager::CanOpenBox(), false)
MISSING(bool, PLAYER::HasSevenDayReward(), false)
MISSING(bool, PLAYER::HasSignReward(), false)
MISSING(bool, PLAYER::HasLevelReward(), false)
MISSING(bool, PLAYER::HasChristmasReward(), false)
