/*
 * Runs two sets of prize wheels, one with windows given as dates and one with windows counted in
 * days from a server's opening. Current finds the event of now, and Init copies its slots, prices
 * and motion into fields for the screens. A draw goes out through RequestStartReward; its answer
 * reaches OnLuckyReward, which books the price and then lets OnRecReward stop the wheel. Winners
 * come from the server's history and from announcements. Both sets share the counters of
 * VIPManager, and InForce picks the set that an answer is about.
 */
#include "features/lucky_draw/luck_draw.h"

#include <array>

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
#include "net/messages/lucky_draw.h"
#include "net/questions.h"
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
  // The sample gives {1: 0, 2: 20}. An entry without exactly two fields, or with an unreadable or
  // negative price, is skipped. Of two entries with the same number the first stays, as emplace
  // doesn't overwrite.
  std::map<int, int> prices;
  for (auto& entry : Split(cell, "|"))
    if (const auto fields = Split(entry, ":"); fields.size() == 2 && ToInt(fields[1], -1) >= 0)
      prices.emplace(ToInt(fields[0]), ToInt(fields[1]));
  return prices;
}

// The price is booked here until the next status of recharging brings the server's numbers.
void BookDraw(const Turntable& wheels, int group, bool isTen) {
  // With 250 recharged and a cost of 100, one draw leaves 150, so RestTime falls from 2 to 1. For
  // diamonds just the count of single draws moves, and a draw of ten leaves it alone. The sums run
  // in 64 bits and are saturated, so they can't wrap.
  if (!DrawGroup::ForDiamonds(group))
    Accumulated(group) = Saturate(std::int64_t{Accumulated(group)} - wheels.AddCost(group));
  else if (!isTen) SinglesToday(group) = Saturate(std::int64_t{SinglesToday(group)} + 1);
}

}  // namespace

Turntable& LuckDraw::Inst() {
  static Turntable classic(false);
  return classic;
}
Turntable& LuckyDrawNew::Inst() {
  static Turntable young(true);
  return young;
}

// A wheel that still turns when its event ends is waiting for its answer.
Turntable& LuckDraw::InForce() {
  // One panel serves both diamond groups of a set, so asking for DiamondNor covers the advanced
  // wheel too.
  Turntable& young = LuckyDrawNew::Inst();
  return young.IsDiamondOpen() || young.ShownScreen(DrawGroup::DiamondNor) ? young : Inst();
}

LuckDrawMsg::LuckDrawMsg(std::string player, int itemId, int count, std::string format)
    : PlayerName(std::move(player)),
      ItemName(PLAYER::GetTargetName(itemId)),
      ItemId(itemId),
      ItemNum(count),
      Dec(std::move(format)) {}

std::string LuckDrawMsg::Text() const { return Format(Dec, PlayerName, ItemName, ItemNum); }

// --- the event

DateTime Turntable::CheckCurTime(int days) {
  const DateTime opening = GiftPacks::OpeningDay();
  return opening ? opening.AddDays(days) : DateTime();
}

// DateTime() when it can't be read.
DateTime Turntable::Bound(const Row& event, const char* column) const {
  return m_isNew ? CheckCurTime(event.GetInt(column)) : DateTimeParse(event.Get(column));
}

Row Turntable::Current(List<Window>& windows, const char* start, const char* end) {
  // In the classic set both values stay empty, so its windows are kept once read. In the other set
  // a changed opening day shifts the recharge and the diamond windows alike, so both lists have to
  // go, whichever was asked for.
  const DateTime opening = m_isNew ? GiftPacks::OpeningDay() : DateTime();
  if (std::exchange(m_opening, opening) != opening) {  // the player has chosen another server
    turntableList.clear();
    diamondTurntableList.clear();
  }
  if (windows.empty()) {
    auto events = DataListManager::inst.GetDataList(m_isNew ? "TurntableNew" : "Turntable");
    // Leaves before anything is stored: a filled list isn't worked out again until the opening day
    // changes, so bounds taken without a server must not get into it.
    if (!events || (m_isNew && !ServerManager::Instance().CurServer)) return {};
    for (Row event : *events) windows.push_back({Bound(event, start), Bound(event, end), event});
  }
  const DateTime now = RefreshTimer::GetSyncTime();
  // Both ends belong to the window, and where windows overlap the earlier row of the table wins.
  // An empty start, as from an unknown opening day, rules the row out.
  for (auto& window : windows)
    if (window.start && window.start <= now && now <= window.end) return window.event;
  return {};
}

// Where the two windows belong to different events, each wheel takes the slots of its own.
List<Row> Turntable::CurActivityDataList() {
  const Row recharge = LuckDrawData(), diamond = DiamondLuckDrawData();
  List<Row> current;
  if (auto slots = DataListManager::inst.GetDataList(m_isNew ? "TurntableExtNew" : "TurntableExt"))
    for (Row slot : *slots) {
      const int group = slot.GetInt("Group");
      const Row& event = DrawGroup::ForDiamonds(group) ? diamond : recharge;
      // A slot names its event by ID in the time column. The event is tested before its ID is
      // read, so a closed window simply yields no slots.
      if (DrawGroup::IsKnown(group) && event && slot.GetInt("time") == event.ID()) current.push_back(slot);
    }
  return current;
}

void Turntable::Reset() {
  NormalList = AdvancedList = DiamondNormalList = DiamondAdvancedList = {};
  DiamondNormalSingle = DiamondAdvancedSingle = {};
}

void Turntable::Init() {
  // The lists are appended to below, so without the reset a second Init would hold the prizes
  // twice. Slots throws for an unknown group, but CurActivityDataList has already left those out.
  Reset();
  for (const Row& slot : CurActivityDataList())
    Slots(slot.GetInt("Group"))
        .push_back({slot.GetString("Type"), slot.GetInt("ItemsID"), slot.GetInt("Num"), slot.ID(),
                    slot.GetString("TipLabel")});
  if (const Row recharge = LuckDrawData()) {
    StartTime = Bound(recharge, "StartDate");
    EndTime = Bound(recharge, "EndDate");
    // RestTime and DiffToNext divide by these costs, so a zero must not get in; the former value
    // stays, which is 100 or 1000 at the start.
    if (recharge.GetInt("NormalCost") > 0) NormalAddCost = recharge.GetInt("NormalCost");
    if (recharge.GetInt("AdvancedCost") > 0) AdvancedAddCost = recharge.GetInt("AdvancedCost");
    Motion = MotionOf(recharge);
  }
  if (const Row diamond = DiamondLuckDrawData()) {
    DiamondStartTime = Bound(diamond, "DiamondStartDate");
    DiamondEndTime = Bound(diamond, "DiamondEndDate");
    DiamondNormalCost = diamond.GetInt("NormalDiamondCost");
    DiamondAdvancedCost = diamond.GetInt("AdvancedDiamondCost");
    DiamondNormalDiscount = diamond.GetInt("NormalDiamondDiscount");
    DiamondAdvancedDiscount = diamond.GetInt("AdvancedDiamondDiscount");
    // A discount price of 98 makes 980 for ten. The 64-bit factor keeps a large table price from
    // overflowing.
    DiamondTenNormalCost = std::int64_t{10} * DiamondNormalDiscount;
    DiamondTenAdvancedCost = std::int64_t{10} * DiamondAdvancedDiscount;
    DiamondNormalSingle = PricesByNumber(diamond.Get("NormalDiamondCostSingle"));
    DiamondAdvancedSingle = PricesByNumber(diamond.Get("AdvancedDiamondCostSingle"));
    Motion = MotionOf(diamond);
  }
}

// --- slots

Turntable::Prizes& Turntable::Slots(int group) {
  // Expects a group from 1 to 4; at() throws for others. The array is temporary but holds
  // pointers, so the reference that comes back is to the member itself.
  return *std::array{&NormalList, &AdvancedList, &DiamondNormalList, &DiamondAdvancedList}.at(group - 1);
}

std::string Turntable::GetRewardName(int id) const { return PLAYER::GetTargetName(GetRewardId(id)); }

Row Turntable::Slot(int id) const {
  return DataListManager::inst.GetData(m_isNew ? "TurntableExtNew" : "TurntableExt", id);
}

// --- prices

int Turntable::RestTime(int group) const { return Accumulated(group) / AddCost(group); }
// For 250 at a cost of 100, RestTime is 2 and this is 50. At exactly 200 it is the whole 100, not
// 0.
int Turntable::DiffToNext(int group) const { return AddCost(group) - Accumulated(group) % AddCost(group); }

int Turntable::DiamondNorSingleTime() { return Saturate(std::int64_t{VIPManager::NormalFreeCnt} + 1); }
int Turntable::DiamondAdvSingleTime() { return Saturate(std::int64_t{VIPManager::AdvancedFreeCnt} + 1); }

// Looks up the number of today's next draw. With "1:0|2:20" and one draw made, the number is 2 and
// the price 20; the third isn't listed, so the regular cost counts.
int Turntable::SinglePrice(int group) const {
  const bool isAdvanced = DrawGroup::IsAdvanced(group);
  const auto& prices = isAdvanced ? DiamondAdvancedSingle : DiamondNormalSingle;
  const auto price = prices.find(isAdvanced ? DiamondAdvSingleTime() : DiamondNorSingleTime());
  if (price != prices.end()) return price->second;
  return isAdvanced ? DiamondAdvancedCost : DiamondNormalCost;
}

std::int64_t Turntable::TenPrice(int group) const {
  return DrawGroup::IsAdvanced(group) ? DiamondTenAdvancedCost : DiamondTenNormalCost;
}

// --- screens

const char* Turntable::ScreenOf(int group) const {
  // The two pages of a pair share one panel, and both sets share the recharge panel, so callers
  // compare StateInfo to learn which wheel is up.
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
  auto hud = UI::Hud();
  // While there is no HUD the exchange isn't reached, so wereOpen keeps the old state and a change
  // in the meantime is still noticed once the HUD is back.
  if (!hud || std::exchange(wereOpen, areOpen) == areOpen) return;
  hud->function->UpdateLuckyDraw();
  hud->function->UpdateDiamondLuckyDraw();
}
void ZoneFrame::LuckyDraw() { LuckDraw::CheckEnable(); }

// --- winners

Turntable::Notices& Turntable::Winners(int group) {
  return *std::array{&MsgNormalList, &MsgAdvancedList, &MsgDiamondNormalList, &MsgDiamondAdvancedList}.at(group - 1);
}

const Turntable::Notices& Turntable::SortReward(int group) {
  Notices& winners = Winners(group);
  std::ranges::sort(winners, OrderByToken);
  // Tokens grow with each new message, so the oldest stand in front: of 23 winners the first 3 go.
  // The stored list itself is cut, not a copy.
  if (winners.Count() > MaxShowNum) winners.erase(winners.begin(), winners.end() - MaxShowNum);
  return winners;
}

void Turntable::OnUpdateRewardList(int group) {
  const Notices& winners = SortReward(group);
  if (auto screen = ShownScreen(group); screen && screen->StateInfo() == group) screen->OnRefreshMsg(winners);
}

void Turntable::RequestRewardsList(int group) { NET::GAME_REQ::Request_LuckyRewardHistory(group); }

namespace NET::GAME_RES {

void OnLuckyRecordList(const PKS_ZC_TURNTABLE_HISTORY& m) {
  // Comes before the check of the group, so that an odd answer still frees the player. The history
  // replaces the list, and tokens follow the order of the message, so a later entry counts as
  // newer.
  UI::ReleaseWait();
  if (!DrawGroup::IsKnown(m.Group)) return;
  Turntable& wheels = LuckDraw::InForce();
  auto& winners = wheels.Winners(m.Group);
  winners.clear();
  for (auto& win : m.Infos)
    if (wheels.ShowInPanel(win.Id))
      winners.push_back(
          {win.Name, wheels.GetRewardId(win.Id), wheels.GetRewardNum(win.Id), wheels.GetRewardDec(win.Id)});
  wheels.OnRecRewardsList(m.Group);
}

}  // namespace NET::GAME_RES

void Turntable::OnRecRewardsList(int group) {
  Init();
  if (!UI::IsWanted(ScreenOf(group))) return;
  // Has to be visible before the next lines, as ShownScreen gives null for a hidden panel.
  UI::MadePanel(ScreenOf(group))->SetVisible(true);
  ShownScreen(group)->Init(group);
  ShownScreen(group)->OnRefreshMsg(SortReward(group));
}

void LuckDraw::ShowWinner(int noticeType, const std::string& player, int slotId, int count) {
  const int group = noticeType == NoticeType::LuckyDraw            ? DrawGroup::Normal
                    : noticeType == NoticeType::LuckyAdvancedDraw  ? DrawGroup::Advanced
                    : noticeType == NoticeType::LuckyDimaondNormal ? DrawGroup::DiamondNor
                                                                   : DrawGroup::DiamondAdv;
  Turntable& wheels = LuckDraw::InForce();
  auto screen = wheels.ShownScreen(group);
  // A win is dropped while its screen is closed; the history that opens the screen fills the list
  // anew.
  if (!screen || !wheels.ShowInPanel(slotId)) return;
  wheels.Winners(group).push_back({player, wheels.GetRewardId(slotId), count, wheels.GetRewardDec(slotId)});
  if (screen->StateInfo() == group) screen->DelayUpdateRewardList(wheels);
}

// --- draws

bool Turntable::IsOver(int group) { return !(DrawGroup::ForDiamonds(group) ? IsDiamondOpen() : IsOpen()); }

void Turntable::RequestStartReward(int group, bool isTen) {
  if (!DrawGroup::IsKnown(group)) return;
  if (DrawGroup::ForDiamonds(group)) NET::GAME_REQ::Request_DiamondLuckyReward(group, isTen);
  else NET::GAME_REQ::Request_LuckyReward(group);
}
bool Turntable::IsDrawing() {
  return NET::IsAsked(PKS_CZ_GET_TURNTABLE_REWARD::messageId) ||
         NET::IsAsked(PKS_CZ_GET_DIAMOND_TURNTABLE_REWARD::messageId);
}

namespace NET::GAME_RES {

void OnLuckyReward(const PKS_ZC_GET_TURNTABLE_REWARD& m) {
  using Result = PKS_ZC_GET_TURNTABLE_REWARD::RESULT;
  if (m.Result == Result::SUCCESS && DrawGroup::IsKnown(m.Group)) {
    // Booked before OnRecReward, so that the screen's UpdateInfo finds the new counters.
    BookDraw(LuckDraw::InForce(), m.Group, m.IsTen);
    LuckDraw::InForce().OnRecReward(m.Group, m.Id);
  }
  if (m.Result != Result::ERROR) return;
  UI::FloatingMessage("LuckyRewardErr");
  for (int group : {DrawGroup::Normal, DrawGroup::DiamondNor})  // a refusal may not name its wheel
    if (auto screen = LuckDraw::InForce().ShownScreen(group)) screen->GiveUp();
}

}  // namespace NET::GAME_RES

void Turntable::OnRecReward(int group, int slotId) {
  if (auto screen = ShownScreen(group)) {
    // The wheel is told to stop even for a slot that the table doesn't know; just the prize's name
    // needs the row. The red event below is raised even when the screen has been closed.
    screen->StopRouting(Slot(slotId).GetInt("Area"));
    screen->UpdateInfo();
    if (Slot(slotId)) screen->ShowRewardDelay(GetRewardName(slotId));
  }
  RedEventManager::Raise(DrawGroup::ForDiamonds(group) ? RedEvent::Diamond : RedEvent::Recharge);
}

void CharacterEnd::Turntables() {
  // The sets live as long as the program, so a character's winners have to be cleared here, or
  // they would still be listed for the next one.
  for (Turntable* wheels : {&LuckDraw::Inst(), &LuckyDrawNew::Inst()})
    for (int group = DrawGroup::Normal; DrawGroup::IsKnown(group); ++group) wheels->Winners(group).clear();
}
