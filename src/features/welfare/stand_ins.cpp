// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/welfare/activity_manager.h"
#include "features/welfare/online_reward.h"
#include "features/welfare/panel_chrismas_gift.h"
#include "features/welfare/panel_welfare.h"
#include "features/welfare/welfare.h"

// A static data member needs a definition to link against; this one starts at 0.
MISSING_VALUE int ActivityManager::curActivityValue = 0;
// Where a line ends in a value, that is the answer callers get. Each is the one for nothing to do:
// no red dot, no box to open, no reward to claim and no time left to wait. Callers can therefore
// ask as usual and simply find nothing on offer.
MISSING(void, ActivityManager::CheckBoxState())
MISSING(bool, ActivityManager::OnGetReward(const PKS_ZC_GET_ACTIVITY_REWARD&), false)
MISSING(bool, ActivityManager::IsHaveRedDot(), false)
MISSING(bool, ActivityManager::CanOpenBox(), false)
MISSING(void, ActivityManager::Invalidate(const Row&, const PKS_ZC_QUEST&))
MISSING(void, ActivityManager::InitBoxList(std::string_view))
MISSING(void, ActivityManager::OpenWipeoutObtain(int))
MISSING(TimeSpan, PLAYER::RestOnlineTime(), {})
MISSING(bool, PLAYER::CanReceiveOnlineWelfare(), false)
MISSING(void, Panel_ChrismasGift::Init(Shared<Share::CardInfo>))
MISSING(void, Panel_Welfare::ShowOnline())
MISSING(void, PLAYER::OnNotifySignWelfare())
MISSING(void, PLAYER::OnOfflineExp(int, int, int))
MISSING(bool, PLAYER::HasSevenDayReward(), false)
MISSING(bool, PLAYER::HasSignReward(), false)
MISSING(bool, PLAYER::HasLevelReward(), false)
MISSING(bool, PLAYER::HasChristmasReward(), false)
MISSING(void, PLAYER::CheckZeroOclock())
