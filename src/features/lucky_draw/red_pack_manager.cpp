#include "features/lucky_draw/red_pack_manager.h"

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/lucky_draw/panel_red_pack_wall.h"
#include "net/handlers.h"
#include "net/messages/lucky_draw.h"
#include "net/requests/lucky_draw.h"
#include "player/actor_info.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

// Of the packets that were asked for; answers don't say which they are about.
std::array<Callback<void()>, RedPackManager::OpenCntHistoryTotal> s_whenOpened;

bool IsOnNow(const Row& wall) {
  const DateTime now = RefreshTimer::GetSyncTime(), start = DateTime::Parse(wall.Get("StartTime"));
  return start && start <= now && now < DateTime::Parse(wall.Get("EndTime"));
}

// The opened ones are listed as "3:2|17:5": packet and star.
void TakeWall(const PKS_ZC_REDPACKET_WALL& m) {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::RedPackWall);  // now, or it would undo the server's count
  RedPackManager::openCntHistory = m.HistoryCount;
  RedPackManager::openCntToday = m.DaylyCount;
  RedPackManager::resetCnt = m.ResetCount;
  RedPackManager::packs = {};
  for (auto& entry : Split(m.OpenInfo, "|")) {
    const auto fields = Split(entry, ":");
    const int index = fields.size() < 2 ? 0 : ToInt(fields[0]);
    if (index < 1 || index > RedPackManager::OpenCntHistoryTotal) continue;
    if (auto& pack = RedPackManager::packs[index - 1]; !pack.isOpen) pack = {true, ToInt(fields[1])};
  }
}

void ShowWall() {
  if (UI::IsPanelVisible<Panel_RedPackWall>()) UI::GetPanel<Panel_RedPackWall>()->Init();
}

}  // namespace

void RedPackManager::OnRedPackWallInfo(const PKS_ZC_REDPACKET_WALL& m) {
  TakeWall(m);
  SetRedPackWallType();
  ShowWall();
}

void DailyReset::RedPackets() { RedPackManager::openCntToday = 0; }

int RedPackManager::SetRedPackWallType() {
  if (auto walls = DataListManager::inst.GetDataList("RedPacketWall"))
    for (Row wall : *walls)
      if (IsOnNow(wall)) redPackWallType = wall.ID();
  return redPackWallType;
}
Row RedPackManager::Wall() { return DataListManager::inst.GetData("RedPacketWall", redPackWallType); }
bool RedPackManager::CheckTime() { return IsOnNow(Wall()); }

// --- opening

int RedPackManager::CanOpenCnt() { return Actor_Info::VIPData().GetInt("RedPacketWallOpenNum"); }

// The last price of a wall is never asked: from there on, packets are free.
std::optional<int> RedPackManager::OpenNextPackCost() {
  List<int> prices;
  if (auto table = DataListManager::inst.GetDataList("RedPacketWallCost"))
    for (Row row : *table)
      if (row.GetInt("time") == redPackWallType) prices.push_back(row.GetInt("cost"));
  if (prices.empty()) return {};
  return openCntToday < prices.Count() - 1 ? prices[std::max(openCntToday, 0)] : 0;
}

void RedPackManager::Open(int index, Callback<void()> done) {
  s_whenOpened.at(index - 1) = std::move(done);
  NET::GAME_REQ::Request_RedPackWallInfo(index);
}

void RedPackManager::OnRedPackOpen(const PKS_ZC_GET_REDPACKET_WALL& m) {
  if (m.Result != PKS_ZC_GET_REDPACKET_WALL::RESULT::SUCCESS) return UI::FloatingMessage("RedPackOpenFail");
  const auto before = packs;
  TakeWall(*m.Info);
  ShowWall();
  for (int i = 0; i < OpenCntHistoryTotal; ++i)
    if (packs[i].isOpen && !before[i].isOpen) std::exchange(s_whenOpened[i], nullptr)();
}

bool NET::GAME_RES::OnRedPackOpen(const PKS_ZC_GET_REDPACKET_WALL& m) {
  RedPackManager::OnRedPackOpen(m);
  return true;
}

// --- a new wall

bool RedPackManager::ResetOpenCondi() {
  const Row config = DataListManager::inst.GetData("RedPacketWallConfig", 1);
  return Actor_Info::VIPData().ID() > config.GetInt("resetMinVipLV") &&
         std::int64_t{OpenCntHistoryTotal} - openCntHistory < config.GetInt("resetMinRemainingNums") &&
         resetCnt < config.GetInt("resetMaxCount");
}

int RedPackManager::ResetCost() {
  constexpr int Prices = 30;
  const Row price = DataListManager::inst.GetData("RedPacketWallResetCost", std::min(resetCnt, Prices - 1) + 1);
  return price ? price.GetInt("cost") : -1;
}

void RedPackManager::Reset() {
  openCntToday = openCntHistory = 0;
  packs = {};
  s_whenOpened = {};
}

bool NET::GAME_RES::OnRedPackReset(const PKS_ZC_RESET_REDPACKET_WALL& m) {
  const bool isReset = m.Result == PKS_ZC_RESET_REDPACKET_WALL::RESULT::SUCCESS;
  if (isReset) {
    RedPackManager::Reset();
    ShowWall();
  }
  UI::FloatingMessage(isReset ? "RedPackResetSuccess" : "RedPackResetFail");
  return true;
}
