/*
 * Keeps the online gifts going from one day to the next on the device's side. ReceiveTimeOnline is
 * the index of the next gift and GetTimeOnline the moment its wait counts from. Once the index has
 * passed the list, a stored midnight decides when CheckRefreshNewWelfare starts the next day, and
 * ZoneFrame asks for that once a second.
 */
#include "features/welfare/online_reward.h"

#include "app/game_manager.h"
#include "app/steps.h"
#include "base/number.h"
#include "engine/platform/storage.h"
#include "features/welfare/panel_welfare.h"
#include "features/welfare/welfare.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "notify/red_event_manager.h"
#include "ui/ui.h"

namespace PLAYER {

static constexpr std::string_view kNextOnlineDay = "WelfareOnline";

TimeSpan RestOnlineTime() {
  if (ReceiveTimeOnline < 0 || ReceiveTimeOnline >= rewardOnlineList.Count()) return {};
  // A wait of 10 minutes with 4 gone leaves 6; with 12 gone it is −2. A clock before the start
  // counts as nothing gone, so the wait never grows.
  return rewardOnlineList[ReceiveTimeOnline]->Wait() - std::max(GameManager::GetNow() - GetTimeOnline, TimeSpan{});
}

bool CanReceiveOnlineWelfare() { return HasClaimable(WelfareGift::WelfareOnline); }

bool OnlineWelfareIsEnable() { return endWelfareOnlineDay >= ReceiveDayOnline; }

// The welfare screen does this when it closes.
void ShowOnlineGiftOnHud() {
  auto hud = UI::Hud();
  if (hud && !UI::IsPanelVisible<Panel_Welfare>()) hud->action->InitWelfare();
}

void SaveLastReceiveTime() { Store::SetText(kNextOnlineDay, GameManager::GetNow().AddDays(1).Date().ToString()); }

bool IsBeyondWelfareRefreshTime() {
  DateTime midnight;
  // A missing or unreadable moment counts as not yet reached.
  return DateTime::TryParse(Store::GetText(kNextOnlineDay), midnight) && GameManager::GetNow() > midnight;
}

void CheckRefreshNewWelfare() {
  if (rewardOnlineList.empty() || ReceiveTimeOnline < rewardOnlineList.Count() || !IsBeyondWelfareRefreshTime()) return;
  ReceiveTimeOnline = 0;
  // Widened before adding, so the largest int can't overflow.
  ReceiveDayOnline = Saturate(std::int64_t{ReceiveDayOnline} + 1);
  InitOnlineData(ReceiveDayOnline);
  Store::Delete(kNextOnlineDay);
  InvalidateWelfarePanel();
  ShowOnlineGiftOnHud();
  RedEventManager::Raise(RedEvent::WelfareOnLine);
}

}  // namespace PLAYER

// Midnight needn't be looked for in every frame, and reading the stored moment allocates.
void ZoneFrame::Welfare() {
  static std::int64_t checked = 0;
  const std::int64_t second = GameManager::GetNow().ticks / TimeSpan::FromSeconds(1).ticks;
  if (std::exchange(checked, second) != second) PLAYER::CheckRefreshNewWelfare();
}
