/*
 * Keeps the player's wall of red packets in static state and answers the screen from it and from
 * the config tables. Both server messages that carry a wall go through TakeWall, which replaces
 * the counts and each packet's state; then the panel is redrawn if it is visible. RedPack::Open
 * keeps a callback and sends a request, and OnRedPackOpen runs that callback once the answer shows
 * the packet open. Prices and period depend on redPackWallType, so it must be set before they are
 * asked for.
 */
#include "features/lucky_draw/red_pack_manager.h"

#include "app/daily_resets.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "features/lucky_draw/panel_red_pack_wall.h"
#include "features/welfare/welfare.h"
#include "net/messages/lucky_draw.h"
#include "net/requests/lucky_draw.h"
#include "player/actor_info.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

bool IsOnNow(const Row& wall) {
  const DateTime now = RefreshTimer::GetSyncTime(), start = DateTime::Parse(wall.Get("StartTime"));
  return start && start <= now && now < DateTime::Parse(wall.Get("EndTime"));
}

Ptr<Panel_RedPackWall> ShownWall() {
  return UI::IsPanelVisible<Panel_RedPackWall>() ? UI::GetPanel<Panel_RedPackWall>() : nullptr;
}

}  // namespace

void RedPack::Open(Callback<void()> done) {
  openCallback = std::move(done);
  NET::GAME_REQ::Request_RedPackWallInfo(idx);
}

int RedPack::Parse(std::string_view openInfo) const {
  for (auto& entry : Split(openInfo, "|"))
    if (const auto fields = Split(entry, ":"); fields.size() >= 2 && ToInt(fields[0]) == idx) return ToInt(fields[1]);
  return -1;
}

// Packets are numbered from 1 but stored from 0: Pack(1) is the first element, Pack(28) the last,
// and at() throws for any other idx.
std::array<RedPack, RedPackManager::OpenCntHistoryTotal> RedPackManager::packDic = [] {
  std::array<RedPack, OpenCntHistoryTotal> packs;
  for (int idx = 0; RedPack & pack : packs) pack.idx = ++idx;
  return packs;
}();
RedPack& RedPackManager::Pack(int idx) { return packDic.at(idx - 1); }

void RedPackManager::TakeWall(const PKS_ZC_REDPACKET_WALL& m) {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::RedPackWall);  // a later reset would undo the server's count
  openCntHistory = m.HistoryCount;
  openCntToday = m.DaylyCount;
  resetCnt = m.ResetCount;
  // The message is a complete picture: a packet that OpenInfo doesn't list is closed again, with
  // star 0. openCallback is left alone, as OnRedPackOpen still needs it.
  for (RedPack& pack : packDic) {
    const int star = pack.Parse(m.OpenInfo);
    pack.isOpen = star != -1;
    pack.star = pack.isOpen ? star : 0;
  }
}

void RedPackManager::OnRedPackWallInfo(const PKS_ZC_REDPACKET_WALL& m) {
  TakeWall(m);
  SetRedPackWallType();
  if (auto screen = ShownWall()) screen->Init();
}

void CharacterEnd::RedPackets() {
  // Reset() leaves resetCnt alone because OnReset uses it too, so the count is cleared separately
  // here.
  RedPackManager::Reset();
  RedPackManager::resetCnt = 0;
}

void DailyReset::RedPackets() { RedPackManager::openCntToday = 0; }

int RedPackManager::SetRedPackWallType() {
  // With no wall on now, the earlier type stays; if several periods overlap, the last row wins.
  if (auto walls = DataListManager::inst.GetDataList("RedPacketWall"))
    for (Row wall : *walls)
      if (IsOnNow(wall)) redPackWallType = wall.ID();
  return redPackWallType;
}
Row RedPackManager::Wall() { return DataListManager::inst.GetData("RedPacketWall", redPackWallType); }
bool RedPackManager::CheckTime() { return IsOnNow(Wall()); }
List<Shared<PLAYER::RewardInfo>> RedPackManager::RewardList() { return PLAYER::ParseGiftRewards(Wall().Get("Reward")); }

// --- opening

int RedPackManager::CanOpenCnt() { return Actor_Info::VIPData().GetInt("RedPacketWallOpenNum"); }

// The last price of a wall is never charged: from there on, packets are free.
std::optional<int> RedPackManager::OpenNextPackCost() {
  List<int> prices;
  if (auto table = DataListManager::inst.GetDataList("RedPacketWallCost"))
    for (Row row : *table)
      if (row.GetInt("time") == redPackWallType) prices.push_back(row.GetInt("cost"));
  if (prices.empty()) return {};
  // With prices 10, 20 and 30, the first packet of the day costs 10, the second 20, and from the
  // third on 0.
  return openCntToday < prices.Count() - 1 ? prices[std::max(openCntToday, 0)] : 0;
}

// The answer doesn't name its packets: they are those that were requested and are open now.
void RedPackManager::OnRedPackOpen(const PKS_ZC_GET_REDPACKET_WALL& m) {
  if (m.Result != PKS_ZC_GET_REDPACKET_WALL::RESULT::SUCCESS) return UI::FloatingMessage("RedPackOpenFail");
  TakeWall(*m.Info);
  if (auto screen = ShownWall()) screen->Refresh();
  // The exchange empties the callback before it runs, so it runs once, and it may call Open again
  // without the new callback being wiped.
  for (RedPack& pack : packDic)
    if (pack.isOpen) std::exchange(pack.openCallback, nullptr)();
}

namespace NET::GAME_RES {

void OnRedPackOpen(const PKS_ZC_GET_REDPACKET_WALL& m) { RedPackManager::OnRedPackOpen(m); }

}  // namespace NET::GAME_RES

// --- a new wall

bool RedPackManager::ResetOpenCondi() {
  const Row config = DataListManager::inst.GetData("RedPacketWallConfig", 1);
  // Both limits are strict: with resetMinRemainingNums at 5, 24 opened packets leave 4 and pass,
  // while 23 leave 5 and don't. The 64-bit difference can't overflow, whatever count the server
  // sent.
  return Actor_Info::VIPData().ID() > config.GetInt("resetMinVipLV") &&
         std::int64_t{OpenCntHistoryTotal} - openCntHistory < config.GetInt("resetMinRemainingNums") &&
         resetCnt < ResetCntTotal();
}

int RedPackManager::ResetCost() {
  constexpr int Prices = 30;
  // Rows start at 1: no reset so far reads row 1, 29 resets read row 30, and higher counts stay on
  // row 30.
  const Row price = DataListManager::inst.GetData("RedPacketWallResetCost", std::min(resetCnt, Prices - 1) + 1);
  return price ? price.GetInt("cost") : -1;
}

int RedPackManager::ResetCntTotal() {
  return DataListManager::inst.GetData("RedPacketWallConfig", 1).GetInt("resetMaxCount");
}

void RedPackManager::ResetRequest() { NET::GAME_REQ::Request_ResetRedPackWall(); }

void RedPackManager::OnReset(const PKS_ZC_RESET_REDPACKET_WALL& m) {
  if (m.Result != PKS_ZC_RESET_REDPACKET_WALL::RESULT::SUCCESS) return UI::FloatingMessage("RedPackResetFail");
  Reset();
  if (auto screen = ShownWall()) screen->Refresh();
  UI::FloatingMessage("RedPackResetSuccess");
}

void RedPackManager::Reset() {
  openCntToday = openCntHistory = 0;
  for (RedPack& pack : packDic) pack.Reset();
}

namespace NET::GAME_RES {

void OnRedPackReset(const PKS_ZC_RESET_REDPACKET_WALL& m) { RedPackManager::OnReset(m); }

}  // namespace NET::GAME_RES
