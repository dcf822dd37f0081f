// Claims of gifts, and what the server says of them. Its answers carry counters alone, and no result.
#include <array>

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
#include "net/handlers.h"
#include "net/requests/welfare.h"
#include "notify/red_event_manager.h"
#include "player/player.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

constexpr struct {
  void (*request)();
  RedEvent dot;
} kGiftClaims[] = {
    {NET::GAME_REQ::Request_ReceiveWelfare, RedEvent::Welfare7Day},
    {NET::GAME_REQ::Request_Sign, RedEvent::WelfareSign},
    {NET::GAME_REQ::Request_LevelWelfare, RedEvent::WelfareLevel},
    {NET::GAME_REQ::Request_OnlineWelfare, RedEvent::WelfareOnLine},
    {NET::GAME_REQ::Request_ReceiveWelfareChristmas, RedEvent::Christmas7Day},
};

std::array<Shared<WelfareGift>, WelfareGift::KindCount> s_pendingGifts;

bool IsTaken(const WelfareGift& gift) {
  const bool ofPastDay = gift.kind == WelfareGift::WelfareOnline && gift.data.GetInt("Day") < PLAYER::ReceiveDayOnline;
  return ofPastDay || gift.State() == WelfareGiftState::Claimed;
}

void OnGiftTaken(const WelfareGift& gift) {
  if (gift.kind == WelfareGift::WelfareOnline && gift.Id == PLAYER::GiftsOf(gift.kind).Count())
    PLAYER::SaveLastReceiveTime();
  UI::TellRewardTaken();
  if (gift.kind == WelfareGift::WelfareSign) UI::HidePanel<Panel_Welfare>();
}

void ShowGifts(WelfareGift::Kind kind) {
  auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>();
  if (kind == WelfareGift::WelfareChristmas) {
    if (auto screen = UI::GetPanelExist<Panel_ChristmasActivity>()) screen->Invalidate();
    if (hud) hud->Invalidate_Function();
  } else if (auto screen = UI::GetPanelExist<Panel_Welfare>()) {
    screen->Invalidate();
  }
  if (kind == WelfareGift::WelfareOnline) PLAYER::ShowOnlineGiftOnHud();
  RedEventManager::Raise(kGiftClaims[kind].dot);
}

enum class Told { InStatus, AsAnswer };

// After the counters of a kind are stored. A status that crosses a claim leaves it waiting for its answer.
void CountersCame(WelfareGift::Kind kind, Told told) {
  PLAYER::InitGifts(kind);
  auto& pending = s_pendingGifts[kind];
  if (pending && IsTaken(*pending)) {
    OnGiftTaken(*std::exchange(pending, nullptr));
  } else if (pending && told == Told::AsAnswer) {
    pending = nullptr;
    UI::FloatingBox(TEXT::LABEL("GetRewardFail"));
  }
  ShowGifts(kind);
}

void TakeCounters(const PKS_ZC_FIRST_SEVEN_DAILY& m, Told told) {
  PLAYER::MaxDaySeven = m.MaxDay;
  PLAYER::ReceiveDaySeven = m.ReceiveDay;
  PLAYER::ReparationDaySeven = m.ReparationDay;
  CountersCame(WelfareGift::Welfare7Days, told);
}
void TakeCounters(const PKS_ZC_CHRISTMAS_SEVEN_DAILY& m, Told told) {
  PLAYER::MaxChristmas = m.MaxDay;
  PLAYER::ReceiveChristmas = m.ReceiveDay;
  CountersCame(WelfareGift::WelfareChristmas, told);
}
void TakeCounters(const PKS_ZC_SIGNING_DAILY& m, Told told) {
  PLAYER::MaxDaySign = m.MaxDay;
  PLAYER::MonthSign = m.Month;
  PLAYER::ReceiveDaySign = m.ReceiveDay;
  PLAYER::ReparationDaySign = m.ReparationDay;
  CountersCame(WelfareGift::WelfareSign, told);
  if (PLAYER::HasClaimable(WelfareGift::WelfareSign)) PLAYER::OnNotifySignWelfare();
}
void TakeCounters(const PKS_ZC_LEVEL_REWARD& m, Told told) {
  PLAYER::ReceiveLevel = m.ReceiveLevel;
  CountersCame(WelfareGift::WelfareLevel, told);
}
void TakeCounters(const PKS_ZC_ONLINE_REWARD& m, Told told) {
  PLAYER::ReceiveDayOnline = m.Day;
  PLAYER::ReceiveTimeOnline = m.ReceiveTime;
  if (DateTime time; DateTime::TryParse(m.GetTime, time)) PLAYER::GetTimeOnline = time;
  CountersCame(WelfareGift::WelfareOnline, told);
}

bool TakeAnswer(const auto& counters) {
  TakeCounters(counters, Told::AsAnswer);
  return true;
}

}  // namespace

void WelfareGift::Get() {
  s_pendingGifts[kind] = Shared<WelfareGift>(this);
  kGiftClaims[kind].request();
}

void PLAYER::Reissue() {
  s_pendingGifts[WelfareGift::Welfare7Days] = nullptr;
  NET::GAME_REQ::Request_ReparationWelfare();
}
void PLAYER::ReSign() {
  s_pendingGifts[WelfareGift::WelfareSign] = nullptr;
  NET::GAME_REQ::Request_SignReparation();
}
void WorldLeft::Welfare() { s_pendingGifts = {}; }

namespace NET::GAME_RES {

bool OnWelfare(const PKS_ZC_WELFARE& m) {
  // A damaged part costs only itself.
  const auto take = [](const auto& part) { Guarded("welfare", [&] { TakeCounters(*part, Told::InStatus); }); };
  take(m.FirstSeven);
  take(m.ChristmasSeven);
  take(m.Signing);
  take(m.Level);
  take(m.Online);
  for (auto dot : {RedEvent::ChristmasExchange, RedEvent::ChristmasMount}) RedEventManager::Raise(dot);
  if (m.GoddessPool) GoddessPool::Init(m.GoddessPool->State);
  if (m.RedPacketWall) RedPackManager::OnRedPackWallInfo(*m.RedPacketWall);
  return true;
}
bool OnWelfare7Days(const PKS_ZC_FIRST_SEVEN_DAILY& m) { return TakeAnswer(m); }
bool OnChristmas(const PKS_ZC_CHRISTMAS_SEVEN_DAILY& m) { return TakeAnswer(m); }
bool OnSign(const PKS_ZC_SIGNING_DAILY& m) { return TakeAnswer(m); }
bool OnWelfareLevel(const PKS_ZC_LEVEL_REWARD& m) { return TakeAnswer(m); }
bool OnWelfareOnline(const PKS_ZC_ONLINE_REWARD& m) { return TakeAnswer(m); }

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
