// What others already call of this feature. The file goes when the feature is there.
#include "app/daily_resets.h"
#include "base/not_built.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/lucky_draw/lucky_draw_new.h"
#include "features/lucky_draw/red_pack_manager.h"

// Provides the costs and functions that other features use of the draws, the goddess pool and the
// red packet wall. The values describe features that are shut: false, 0, −1 or an empty row.
// CanClose alone among the bools gives true.
MISSING_VALUE int LuckDraw::DiamondAdvancedCost = 0;
MISSING_VALUE int LuckDraw::DiamondNorSingleTime = 0;
// A third argument is the value for the call; void entries have none. The −1 of SetRedPackWallType
// is the same "none so far" that redPackWallType starts with.
MISSING(void, DailyReset::RedPackets())
MISSING(void, GoddessPool::CheckVisible())
MISSING(bool, GoddessPool::NeedStartTimer(), false)
MISSING(bool, GoddessPool::CanClose(), true)
MISSING(void, GoddessPool::Close())
MISSING(bool, GoddessPool::ShowRedDot(), false)
MISSING(bool, LuckDraw::IsOpen(), false)
MISSING(Row, LuckDraw::DiamondLuckDrawData(), {})
MISSING(int, LuckDraw::NormalRestTime(), 0)
MISSING(int, LuckDraw::AdvancedRestTime(), 0)
MISSING(void, LuckDraw::ShowWinner(int, const std::string&, int, int))
MISSING(Row, LuckDraw::LuckDrawData(), {})
MISSING(void, LuckDraw::Init())
MISSING(void, LuckDraw::UpdateScreens())
MISSING(void, LuckyDrawNew::Init())
MISSING(bool, LuckDraw::IsDiamondOpen(), false)
MISSING(void, LuckDraw::RequestRewardsList(int))
MISSING(bool, LuckyDrawNew::IsDiamondOpen(), false)
MISSING(Row, LuckyDrawNew::DiamondLuckDrawData(), {})
MISSING(int, RedPackManager::SetRedPackWallType(), -1)
MISSING(bool, RedPackManager::CheckTime(), false)
MISSING(void, Panel_RedPackWall::Init())
