// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/mounts/gift_mount.h"
#include "features/mounts/mount_activity.h"
#include "features/mounts/panel_mount_new.h"
#include "features/mounts/pet_info.h"

MISSING_VALUE PLAYER::GiftState PLAYER::GiftMountGot = PLAYER::GiftState::Got;
MISSING_VALUE PLAYER::GiftState PLAYER::GiftPetGot = PLAYER::GiftState::Got;
MISSING(bool, MountActivityManager::CheckTime(), false)
MISSING(bool, PLAYER::MountCondition1(), false)
MISSING(bool, PLAYER::MountCondition2(), false)
MISSING(bool, PLAYER::IsHolidayMountDue(), false)
MISSING(void, PLAYER::InitMount(const PKS_ZC_PET_MOUNTS_STRENGTHEN&))
MISSING(void, MountActivityManager::Init())
MISSING(void, Panel_MountNew::SetCurMount(int))
MISSING(void, Panel_MountNew::ShowModel(bool))
