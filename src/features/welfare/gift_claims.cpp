// Claims of gifts, and the server's answers, which carry only counters, and no result.
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "config/text.h"
#include "features/lucky_draw/goddess_pool.h"
#include "features/lucky_draw/red_pack_manager.h"
#include "features/welfare/online_reward.h"
#include "features/welfare/panel_christmas_activity.h"
#include "features/welfare/panel_welfare.h"
#include "features/welfare/welfare.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/welfare.h"
#include "net/subjects.h"
#include "notify/red_event_manager.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

// The claims that wait for their answers. They outlive the lists, which every status rebuilds.
Shared<WelfareGift> curWelfare, curSign, curWelfareLevel, curWelfareOnline, curWelfareChristmas;
const NET::Subjects ofGiftClaims(curWelfare, curSign, curWelfareLevel, curWelfareOnline, curWelfareChristmas);

constexpr struct {
  Shared<WelfareGift>* pending;
  void (*request)();
  RedEvent dot;
} kGiftClaims[] = {
    {&curWelfare, NET::GAME_REQ::Request_ReceiveWelfare, RedEvent::Welfare7Day},
    {&curSign, NET::GAME_REQ::Request_Sign, RedEvent::WelfareSign},
    {&curWelfareLevel, NET::GAME_REQ::Request_LevelWelfare, RedEvent::WelfareLevel},
    {&curWelfareOnline, NET::GAME_REQ::Request_OnlineWelfare, RedEvent::WelfareOnLine},
    {&curWelfareChristmas, NET::GAME_REQ::Request_ReceiveWelfareChristmas, RedEvent::Christmas7Day},
};

bool IsTaken(const WelfareGift& gift) {
  const bool ofPastDay = gift.kind == WelfareGift::WelfareOnline && gift.data.GetInt("Day") < PLAYER::ReceiveDayOnline;
  return ofPastDay || gift.State() == WelfareGiftState::Claimed;
}

// Call this after storing the counters of a kind and making its list.
void CountersCame(WelfareGift::Kind kind, PLAYER::GiftsTold told) {
  auto& pending = *kGiftClaims[kind].pending;
  if (pending && IsTaken(*pending)) {
    std::exchange(pending, nullptr)->OnGet();
  } else if (pending && told == PLAYER::GiftsTold::AsAnswer) {
    pending = nullptr;
    UI::FloatingBox(TEXT::LABEL("GetRewardFail"));
  }
  if (kind == WelfareGift::WelfareChristmas) PLAYER::InvalidateChristmasWelfarePanel();
  else PLAYER::InvalidateWelfarePanel();
  RedEventManager::Raise(kGiftClaims[kind].dot);
}

}  // namespace

void WelfareGift::Get() {
  *kGiftClaims[kind].pending = Shared<WelfareGift>(this);
  kGiftClaims[kind].request();
}

void WelfareGift::OnGet() const {
  if (kind == WelfareOnline && Id == PLAYER::rewardOnlineList.Count()) PLAYER::SaveLastReceiveTime();
  UI::TellRewardTaken();
  auto screen = UI::GetPanelExist<Panel_Welfare>();
  if (kind == WelfareSign && screen) screen->CloseSoon();
}

void WorldLeft::Welfare() {
  for (auto& claim : kGiftClaims) *claim.pending = nullptr;
}

namespace PLAYER {

void Reissue() {
  curWelfare = nullptr;
  NET::GAME_REQ::Request_ReparationWelfare();
}
void ReSign() {
  curSign = nullptr;
  NET::GAME_REQ::Request_SignReparation();
}

void OnWelfare7Days(const PKS_ZC_FIRST_SEVEN_DAILY& m, GiftsTold told) {
  MaxDaySeven = m.MaxDay;
  ReceiveDaySeven = m.ReceiveDay;
  ReparationDaySeven = m.ReparationDay;
  InitSevenDayData();
  CountersCame(WelfareGift::Welfare7Days, told);
}
void OnWelfareChristmas(const PKS_ZC_CHRISTMAS_SEVEN_DAILY& m, GiftsTold told) {
  MaxChristmas = m.MaxDay;
  ReceiveChristmas = m.ReceiveDay;
  InitChristmasData();
  CountersCame(WelfareGift::WelfareChristmas, told);
}
void OnWelfareSign(const PKS_ZC_SIGNING_DAILY& m, GiftsTold told) {
  MaxDaySign = m.MaxDay;
  MonthSign = m.Month;
  ReceiveDaySign = m.ReceiveDay;
  ReparationDaySign = m.ReparationDay;
  InitSignData();
  CountersCame(WelfareGift::WelfareSign, told);
  if (HasClaimable(WelfareGift::WelfareSign)) OnNotifySignWelfare();
}
void OnWelfareLevel(const PKS_ZC_LEVEL_REWARD& m, GiftsTold told) {
  ReceiveLevel = m.ReceiveLevel;
  InitLevelData();
  CountersCame(WelfareGift::WelfareLevel, told);
}
void OnWelfareOnline(const PKS_ZC_ONLINE_REWARD& m, GiftsTold told) {
  ReceiveDayOnline = m.Day;
  ReceiveTimeOnline = m.ReceiveTime;
  if (DateTime time; DateTime::TryParse(m.GetTime, time)) GetTimeOnline = time;
  InitOnlineData(ReceiveDayOnline);
  CountersCame(WelfareGift::WelfareOnline, told);
  ShowOnlineGiftOnHud();
}

void InvalidateWelfarePanel() {
  if (auto screen = UI::GetPanelExist<Panel_Welfare>()) screen->Invalidate();
}
void InvalidateChristmasWelfarePanel() {
  if (auto screen = UI::GetPanelExist<Panel_ChristmasActivity>()) screen->Invalidate();
  if (auto hud = UI::Hud()) hud->Invalidate_Function();
}

}  // namespace PLAYER

namespace NET::GAME_RES {

void OnWelfare(const PKS_ZC_WELFARE& m) {
  // A damaged part doesn't stop the others.
  const auto take = [](auto store, const auto& part) {
    Guarded("welfare", [&] { store(*part, PLAYER::GiftsTold::InStatus); });
  };
  take(PLAYER::OnWelfare7Days, m.FirstSeven);
  take(PLAYER::OnWelfareChristmas, m.ChristmasSeven);
  take(PLAYER::OnWelfareSign, m.Signing);
  take(PLAYER::OnWelfareLevel, m.Level);
  take(PLAYER::OnWelfareOnline, m.Online);
  for (auto dot : {RedEvent::ChristmasExchange, RedEvent::ChristmasMount}) RedEventManager::Raise(dot);
  if (m.GoddessPool) GoddessPool::Init(m.GoddessPool->State);
  if (m.RedPacketWall) RedPackManager::OnRedPackWallInfo(*m.RedPacketWall);
}
void OnWelfare7Days(const PKS_ZC_FIRST_SEVEN_DAILY& m) { PLAYER::OnWelfare7Days(m, PLAYER::GiftsTold::AsAnswer); }
void OnChristmas(const PKS_ZC_CHRISTMAS_SEVEN_DAILY& m) { PLAYER::OnWelfareChristmas(m, PLAYER::GiftsTold::AsAnswer); }
void OnSign(const PKS_ZC_SIGNING_DAILY& m) { PLAYER::OnWelfareSign(m, PLAYER::GiftsTold::AsAnswer); }
void OnWelfareLevel(const PKS_ZC_LEVEL_REWARD& m) { PLAYER::OnWelfareLevel(m, PLAYER::GiftsTold::AsAnswer); }
void OnWelfareOnline(const PKS_ZC_ONLINE_REWARD& m) { PLAYER::OnWelfareOnline(m, PLAYER::GiftsTold::AsAnswer); }

}  // namespace NET::GAME_RES

// --- a new day

void PLAYER::CheckZeroOclock() {
  static DateTime lastCheckTime;
  const DateTime now = RefreshTimer::GetSyncTime();
  if (lastCheckTime && now.Day() == lastCheckTime.Day()) return;
  if (std::exchange(lastCheckTime, now)) NET::GAME_REQ::Request_GetWelfare();
}

void PLAYER::OnNotifySignWelfare() {
  if (!CurrentActor()) UI::DelayOnce(UI::DelayType::NOTIFY_SIGN);
  else if (WelfareSignOpen()) EnterZone_WSignOpen = true;
}

void QuietArrival::SignIn() {
  if (!std::exchange(PLAYER::EnterZone_WSignOpen, false) || !PLAYER::HasSignReward()) return;
  auto screen = UI::GetPanel<Panel_Welfare>();
  screen->TargetPage = Panel_Welfare::SignPage;
  screen->SetVisible(true);
}
