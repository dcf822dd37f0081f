#include "features/lucky_draw/luck_draw.h"

#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/lucky_draw/turntable_screen.h"
#include "features/recharge/recharge_mode.h"
#include "features/recharge/vip_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "login/server_manager.h"
#include "net/handlers.h"
#include "net/messages/lucky_draw.h"
#include "net/requests/lucky_draw.h"
#include "notify/notice_type.h"
#include "notify/red_event_manager.h"
#include "player/power.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {

int& Accumulated(int group) {
  return DrawGroup::IsAdvanced(group) ? VIPManager::AdvancedAccumulate : VIPManager::NormalAccumulate;
}
int& SinglesToday(int group) {
  return DrawGroup::IsAdvanced(group) ? VIPManager::AdvancedFreeCnt : VIPManager::NormalFreeCnt;
}

WheelMotion MotionOf(const Row& event) {
  return {.StartDuring = event.GetFloat("StartDuring"),
          .StartTotalAngle = event.GetFloat("StartTotal"),
          .StopDuring = event.GetFloat("StopDuring"),
          .StopDuringAngle = event.GetFloat("StopDuringAngle"),
          .AutoDetal = event.GetFloat("AutoDetal"),
          .AutoTenDetal = event.GetFloat("AutoTenDetal")};
}

// "1:0|2:20"
std::map<int, int> PricesByNumber(std::string_view cell) {
  std::map<int, int> prices;
  for (auto& entry : Split(cell, "|"))
    if (const auto fields = Split(entry, ":"); fields.size() == 2 && ToInt(fields[1], -1) >= 0)
      prices.emplace(ToInt(fields[0]), ToInt(fields[1]));
  return prices;
}

Turntable& SetInForce() { return LuckyDrawNew::Inst().IsDiamondOpen() ? LuckyDrawNew::Inst() : LuckDraw::Inst(); }

}  // namespace

Turntable& LuckDraw::Inst() {
  static Turntable classic(false);
  return classic;
}
Turntable& LuckyDrawNew::Inst() {
  static Turntable young(true);
  return young;
}

Row LuckDraw::SlotInForce(int id) { return SetInForce().Slot(id); }

std::string LuckDrawMsg::Text() const {
  return Format(slot.Get("Dec"), PlayerName, PLAYER::GetTargetName(slot.GetInt("ItemsID")), ItemNum);
}

// --- the event

// None when it can't be read.
DateTime Turntable::Bound(const Row& event, const char* column) const {
  if (!m_isNew) return DateTime::Parse(event.Get(column));
  const DateTime opening = GiftPacks::OpeningDay();
  return opening ? opening.AddDays(event.GetInt(column)) : DateTime();
}

Row Turntable::Current(List<Window>& windows, const char* start, const char* end) {
  if (windows.empty()) {
    auto events = DataListManager::inst.GetDataList(m_isNew ? "TurntableNew" : "Turntable");
    if (!events || (m_isNew && !ServerManager::Instance().CurServer)) return {};
    for (Row event : *events) windows.push_back({Bound(event, start), Bound(event, end), event});
  }
  const DateTime now = RefreshTimer::GetSyncTime();
  for (auto& window : windows)
    if (window.start && window.start <= now && now <= window.end) return window.event;
  return {};
}

void Turntable::Init() {
  const Row recharge = LuckDrawData(), diamond = DiamondLuckDrawData();
  m_slots = {};
  if (auto slots = DataListManager::inst.GetDataList(m_isNew ? "TurntableExtNew" : "TurntableExt")) {
    for (Row slot : *slots) {
      const int group = slot.GetInt("Group");
      if (!DrawGroup::IsKnown(group)) continue;
      const Row& event = DrawGroup::ForDiamonds(group) ? diamond : recharge;
      if (event && slot.GetInt("time") == event.ID()) m_slots[group - 1].push_back(slot);
    }
  }
  if (recharge) {
    RechargeWindow = {Bound(recharge, "StartDate"), Bound(recharge, "EndDate"), recharge};
    if (recharge.GetInt("NormalCost") > 0) NormalAddCost = recharge.GetInt("NormalCost");
    if (recharge.GetInt("AdvancedCost") > 0) AdvancedAddCost = recharge.GetInt("AdvancedCost");
    Motion = MotionOf(recharge);
  }
  if (diamond) {
    DiamondWindow = {Bound(diamond, "DiamondStartDate"), Bound(diamond, "DiamondEndDate"), diamond};
    DiamondNormalCost = diamond.GetInt("NormalDiamondCost");
    DiamondAdvancedCost = diamond.GetInt("AdvancedDiamondCost");
    DiamondTenNormalCost = std::int64_t{10} * diamond.GetInt("NormalDiamondDiscount");
    DiamondTenAdvancedCost = std::int64_t{10} * diamond.GetInt("AdvancedDiamondDiscount");
    Motion = MotionOf(diamond);
  }
  DiamondNormalSingle = PricesByNumber(diamond.Get("NormalDiamondCostSingle"));
  DiamondAdvancedSingle = PricesByNumber(diamond.Get("AdvancedDiamondCostSingle"));
}

Row Turntable::Slot(int id) const {
  return DataListManager::inst.GetData(m_isNew ? "TurntableExtNew" : "TurntableExt", id);
}

// --- prices

int Turntable::RestTime(int group) const { return Accumulated(group) / AddCost(group); }
int Turntable::DiffToNext(int group) const { return AddCost(group) - Accumulated(group) % AddCost(group); }

bool Turntable::HasFreeDraw() { return VIPManager::NormalFreeCnt == 0; }

int Turntable::SinglePrice(int group) const {
  const bool isAdvanced = DrawGroup::IsAdvanced(group);
  const auto& prices = isAdvanced ? DiamondAdvancedSingle : DiamondNormalSingle;
  const auto price = prices.find(Saturate(std::int64_t{SinglesToday(group)} + 1));
  if (price != prices.end()) return price->second;
  return isAdvanced ? DiamondAdvancedCost : DiamondNormalCost;
}

std::int64_t Turntable::TenPrice(int group) const {
  return DrawGroup::IsAdvanced(group) ? DiamondTenAdvancedCost : DiamondTenNormalCost;
}

// --- screens

const char* Turntable::ScreenOf(int group) const {
  if (!DrawGroup::ForDiamonds(group)) return "Panel_LuckyDraw";
  return m_isNew ? "Panel_DiamondLuckyDrawNew" : "Panel_DiamondLuckyDraw";
}

Ptr<TurntableScreen> Turntable::ShownScreen(int group) const {
  auto screen = UI::FindPanel(ScreenOf(group));
  return screen && screen->IsVisible() ? dynamic_cast<TurntableScreen*>(screen.Get()) : nullptr;
}

void LuckDraw::UpdateScreens() {
  for (auto screen : {Inst().ShownScreen(DrawGroup::Normal), Inst().ShownScreen(DrawGroup::DiamondNor),
                      LuckyDrawNew::Inst().ShownScreen(DrawGroup::DiamondNor)})
    if (screen) screen->UpdateInfo();
}

void LuckDraw::CheckEnable() {
  static std::array<bool, 3> wereOpen{};
  const std::array areOpen{Inst().IsOpen(), Inst().IsDiamondOpen(), LuckyDrawNew::Inst().IsDiamondOpen()};
  auto hud = UI::GetPanelExist<Panel_PlayerInfoSimple>();
  if (!hud || std::exchange(wereOpen, areOpen) == areOpen) return;
  hud->function->UpdateLuckyDraw();
  hud->function->UpdateDiamondLuckyDraw();
}
void ZoneFrame::LuckyDraw() { LuckDraw::CheckEnable(); }

// --- winners

void Turntable::AddWinner(int group, LuckDrawMsg winner) {
  auto& winners = m_winners.at(group - 1);
  winners.push_back(std::move(winner));
  if (winners.Count() > MaxShowNum) winners.erase(winners.begin());
}

void Turntable::RequestRewardsList(int group) { NET::GAME_REQ::Request_LuckyRewardHistory(group); }

bool NET::GAME_RES::OnLuckyRecordList(const PKS_ZC_TURNTABLE_HISTORY& m) {
  UI::ReleaseWait();
  if (!DrawGroup::IsKnown(m.Group)) return true;
  Turntable& wheels = SetInForce();
  wheels.ClearWinners(m.Group);
  for (auto& win : m.Infos)
    if (const Row slot = wheels.Slot(win.Id); slot && slot.GetInt("ShowInPanel") != 0)
      wheels.AddWinner(m.Group, {win.Name, slot, slot.GetInt("Num")});
  wheels.OnRecRewardsList(m.Group);
  return true;
}

void Turntable::OnRecRewardsList(int group) {
  Init();
  UI::MadePanel(ScreenOf(group))->SetVisible(true);
  ShownScreen(group)->Init(group);
  ShownScreen(group)->OnRefreshMsg(Winners(group));
}

void LuckDraw::ShowWinner(int noticeType, const std::string& player, int slotId, int count) {
  const int group = noticeType == NoticeType::LuckyDraw            ? DrawGroup::Normal
                    : noticeType == NoticeType::LuckyAdvancedDraw  ? DrawGroup::Advanced
                    : noticeType == NoticeType::LuckyDimaondNormal ? DrawGroup::DiamondNor
                                                                   : DrawGroup::DiamondAdv;
  Turntable& wheels = SetInForce();
  auto screen = wheels.ShownScreen(group);
  const Row slot = wheels.Slot(slotId);
  if (!screen || !slot) return;
  wheels.AddWinner(group, {player, slot, count});
  if (screen->StateInfo() == group) screen->DelayUpdateRewardList(wheels);
}

// --- draws

void Turntable::RequestStartReward(int group, bool isTen) {
  if (!DrawGroup::IsKnown(group)) return;
  if (DrawGroup::ForDiamonds(group)) NET::GAME_REQ::Request_DiamondLuckyReward(group, isTen);
  else NET::GAME_REQ::Request_LuckyReward(group);
}

bool NET::GAME_RES::OnLuckyReward(const PKS_ZC_GET_TURNTABLE_REWARD& m) {
  using Result = PKS_ZC_GET_TURNTABLE_REWARD::RESULT;
  if (m.Result == Result::SUCCESS && DrawGroup::IsKnown(m.Group)) SetInForce().OnRecReward(m.Group, m.Id, m.IsTen);
  if (m.Result != Result::ERROR) return true;
  UI::FloatingMessage("LuckyRewardErr");
  for (int group : {DrawGroup::Normal, DrawGroup::DiamondNor})  // a refusal may not name its wheel
    if (auto screen = SetInForce().ShownScreen(group)) screen->GiveUp();
  return true;
}

// The price is booked here until the next status of recharging brings the server's numbers.
void Turntable::OnRecReward(int group, int slotId, bool isTen) {
  if (!DrawGroup::ForDiamonds(group)) Accumulated(group) = Saturate(std::int64_t{Accumulated(group)} - AddCost(group));
  else if (!isTen) SinglesToday(group) = Saturate(std::int64_t{SinglesToday(group)} + 1);
  if (auto screen = ShownScreen(group)) screen->OnWon(Slot(slotId));
  RedEventManager::Raise(DrawGroup::ForDiamonds(group) ? RedEvent::Diamond : RedEvent::Recharge);
}
