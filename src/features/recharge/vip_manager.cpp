/*
 * The player's VIP state lives in static members that the server's messages refresh. Init builds
 * the products and levels from the tables; Update then takes over the totals, the purchase counts
 * and the claimed gifts and has the screens redrawn. Red dots, remaining purchases and prices are
 * answered from that state without asking the server. Orders are fetched page by page, gathered in
 * Records and drawn by Panel_VIP. Release takes back what belongs to the player and leaves what
 * the tables gave.
 */
#include "features/recharge/vip_manager.h"

#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/controls/taps.h"
#include "features/lucky_draw/luck_draw.h"
#include "features/recharge/bonus_treasure.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/panel_vip.h"
#include "hud/panel_player_info_simple.h"
#include "login/session.h"
#include "net/messages/recharge.h"
#include "net/questions.h"
#include "net/requests/recharge.h"
#include "notify/red_event_manager.h"
#include "player/calc.h"
#include "player/currencies.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace {

List<int> mListCharged;  // how often the products of the types 1 to 16 were bought
// Types count from 1 and the list from 0, so type 3 reads entry 2. A type outside the list counts
// as not bought, and so does every type before the first message.
int TimesCharged(int type) { return type >= 1 && type <= mListCharged.Count() ? mListCharged[type - 1] : 0; }

int CardConstant(const char* column) { return ConstConfig().GetInt(column); }

void RedrawScreen() {
  if (auto screen = UI::FindPanel("Panel_VIP")) screen->Invalidate();
}
void RedrawVIP() {
  RedrawScreen();
  RedEventManager::Raise(RedEvent::VIPChanage);
}

// Update passes this to DoWaitCurrentActor, so IsInited turns true when it has run and not already
// with the message.
void InitRecharge() {
  RedrawVIP();
  if (auto hud = UI::Hud()) hud->Invalidate_PlayerHud();
  RedEventManager::Raise(RedEvent::Recharge);
  VIPManager::IsInited = true;
}

// Both bounds are included, and the upper one is cut to the player's level, so a gift that isn't
// earned yet doesn't count.
bool GiftWaits(int from, int to) {
  for (auto& [level, info] : VIPManager::VIP)
    if (level >= from && level <= std::min(to, VIPManager::VIPLevel) && !info.Obtain) return true;
  return false;
}

}  // namespace

void TablesReady::Recharge() { VIPManager::Init(); }

// Builds both tables from nothing, so that a second run keeps no old entries. The marks of claimed
// gifts live in VIP and go with it until the next Update.
void VIPManager::Init() {
  constexpr int noLevel = 9999;
  RechargeItems.Clear();
  VIP.Clear();
  MaxLevel = 0;
  // Products are filed under their type and not their row's ID, because the purchase counts and
  // Pay go by the type.
  if (auto products = DataListManager::inst.GetDataList("VipRecharge"))
    for (Row row : *products)
      if (row.GetInt("Visible") != 0) RechargeItems.Set(row.GetInt("Type"), {row});
  auto levels = DataListManager::inst.GetDataList("VIP");
  if (!levels) return;
  for (Row row : *levels) {
    const int level = row.ID();
    // Left in, this row would become MaxLevel, and no player below it would be shown as having
    // reached the highest level.
    if (level == noLevel) continue;
    // Two levels get a mount in front of the rewards from the table. The bar at the end of its
    // text parts it from them.
    std::string mount;
    if (level == 5) mount = "50032099:1:1:1:10000|";
    if (level == 10) mount = "50035099:1:1:1:10000|";
    VIP.Set(level, {.Level = level, .Rewards = mount + row.GetString("FirReward")});
    MaxLevel = std::max(MaxLevel, level);
  }
}

void VIPManager::Update(const PKS_ZC_VIP_RECHARGE& m) {
  VIPExp = m.accumulate_total;
  // Worked out from VIPExp, so it has to come after it. GiftWaits measures the gifts by this
  // level.
  VIPLevel = Calc::GetVIPLevelByExp(VIPExp).level;
  NormalAccumulate = m.accumulate_turntable1;
  AdvancedAccumulate = m.accumulate_turntable2;
  NormalFreeCnt = m.daily_turntable3;
  AdvancedFreeCnt = m.daily_turntable4;
  mListCharged = {m.recharge1,  m.recharge2,  m.recharge3,  m.recharge4,  m.recharge5,  m.recharge6,
                  m.recharge7,  m.recharge8,  m.recharge9,  m.recharge10, m.recharge11, m.recharge12,
                  m.recharge13, m.recharge14, m.recharge15, m.recharge16};
  // "1|3|" marks the levels 1 and 3. An empty part is dropped, and a level that the table doesn't
  // have is passed over. Marks are set here and not taken back; that is left to Release and Init.
  for (auto& claimed : Split(m.vip_reward, "|", EmptyParts::Drop))
    if (auto info = VIP.Find(ToInt(claimed, -1))) info->Obtain = true;
  RedrawScreen();  // at once: the rest waits for the HUD, which isn't there in the tavern
  GameManager::DoWaitCurrentActor(InitRecharge);
  LuckDraw::UpdateScreens();
  RedEventManager::Raise(RedEvent::Recharge);
}

void CharacterEnd::VIP() { VIPManager::Release(); }

void VIPManager::Release() {
  // The levels and their rewards come from the tables and serve the next character too, so just
  // the marks are taken back.
  for (auto& [level, info] : VIP) info.Obtain = false;
  VIPLevel = VIPExp = NormalAccumulate = AdvancedAccumulate = NormalFreeCnt = AdvancedFreeCnt = 0;
  mListCharged = {};
}

// --- levels

bool VIPManager::VIPGiftObtainEvent() { return GiftWaits(0, VIPLevel); }
// With level 5 on show and the player at 7, the left dot looks at the levels 0 to 4 and the right
// one at 6 and 7.
bool VIPManager::LeftRed(int curLevel) { return GiftWaits(0, curLevel - 1); }
bool VIPManager::RightRed(int curLevel) { return GiftWaits(curLevel + 1, VIPLevel); }

void VIPManager::GetVIPReward(int level) {
  // OnGetVIPReward learns the level through AnsweredAbout and not from the message, so it is noted
  // before the request. The object needs its name: a temporary would be gone before the next line.
  const NET::AskingAbout gift(level);
  NET::GAME_REQ::Request_GetVIPReward(level);
}

void VIPManager::OnGetVIPReward(const PKS_ZC_GET_VIP_REWARD& msg) {
  const auto level = NET::AnsweredAbout();
  // Without a noted level, or with one that isn't in the table, no gift is marked.
  auto info = level ? VIP.Find(*level) : nullptr;
  if (info && msg.Result == PKS_ZC_GET_VIP_REWARD::RESULT::SUCCESS) {
    info->Obtain = true;
    UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward);
  }
  // Runs after a failure too, so that the screen shows the state as it is.
  RedrawVIP();
}

// --- products

int RechargeItem::RestTime() const { return std::max(Saturate(std::int64_t{LimitTime()} - TimesCharged(Type())), 0); }
bool RechargeItem::Charged() const {
  // A card counts as bought after one purchase, a bonus when its limit is used up, and a product
  // with another tag doesn't count at all.
  return Tag() == Card ? TimesCharged(Type()) > 0 : Tag() == Bonus && RestTime() == 0;
}

std::string RechargeItem::Price() const {
  return Dollar() > 0 ? "$" + ToText(Dollar()) : Format(TEXT::LABEL("RechargeValue"), Cost());
}

void RechargeItem::Pay() const { VIPManager::PayForProduct(ToText(Type()), Name(), Cost()); }

void VIPManager::PayForProduct(const std::string& productId, const std::string& productName, int productPrice) {
  // This costs real money, and repeated taps aren't meant to pay twice.
  if (const auto tapped = Pointer::Clicked()) engine::Taps::AwaitPause(*tapped);
  SDKUtil::YapForProduct({.id = productId,
                          .name = productName,
                          .price = productPrice,
                          .serverId = ToText(PLAYER::PayServerID),
                          .restDiamond = PLAYER::HeldCoin(CurrenciesType::Diamond)});
}

void VIPManager::SendOrderId(const std::string& order) { NET::GAME_REQ::Request_SaveOrder(order, 0); }

// --- the members' cards

int VIPManager::WeekCardDiamondPerDay() { return CardConstant("WeekCardDiamondPerDay"); }
int VIPManager::MonthCardDiamondPerDay() { return CardConstant("MonthCardDiamondPerDay"); }
int VIPManager::PermanentCardDiamondPerDay() { return CardConstant("PermanentCardDiamondPerDay"); }
int VIPManager::WeekCardNotifyDays() { return CardConstant("WeekCardNotifyDays"); }
int VIPManager::MonthCardNotifyDays() { return CardConstant("MonthCardNotifyDays"); }
const RechargeItem* VIPManager::MonthCard() { return RechargeItems.Find(MemberCard::Month); }

// --- orders

void CharacterEnd::Recharge() {
  VIPManager::Clear();
  BonusTreasure::currentTreasure = BonusTreasure::currentTreasureReceive = 0;
}

void VIPManager::RequestFirstPage() {
  // 0 stands for no page yet. It lets the request through even if totalRecPage still holds the
  // number from an earlier visit.
  curRecPage = 0;
  Clear();
  RequestNextPage();
}

void VIPManager::RequestNextPage() {
  // At page 3 of 3 the player is told so and nothing is sent. The first test is there because the
  // total isn't known before the first answer.
  if (curRecPage >= 1 && curRecPage >= totalRecPage) return UI::FloatingBox(TEXT::LABEL("IsLastPage"));
  // OnNextPage ends this wait, directly for an empty page and otherwise through OnRefreshRecord. A
  // new way out of it has to do the same.
  UI::Wait();
  NET::GAME_REQ::Request_GetRechargeHistory(curRecPage + 1);
}

void VIPManager::OnNextPage(const PKS_ZC_RECHARGE_HISTORY& msg) {
  constexpr int perPage = 10;
  // An empty page leaves curRecPage and the orders as they are, so the next request asks for the
  // same page again.
  if (msg.Infos.empty()) {
    UI::ReleaseWait();
    return UI::FloatingBox(TEXT::LABEL("NoRecord"));
  }
  curRecPage = std::max(msg.page, 0);
  // Rounded up: 21 orders give (21 + 9) / 10 = 3 pages. The sum is made in 64 bits, so a huge
  // count can't overflow it.
  totalRecPage = Saturate((std::int64_t{msg.tatolCount} + perPage - 1) / perPage);
  for (auto& info : msg.Infos) {
    const std::string order = info.OrderId;
    // Pages overlap when an order is added between two requests; the entry that is already there
    // stays.
    if (Records.Contains(order)) continue;
    // A time that can't be parsed is shown just as the server wrote it.
    DateTime time;
    Records.Set(order,
                {.StateInfo = info.State == 0 ? RechargeRecord::State::PROCESSING : RechargeRecord::State::SUCCESS,
                 .ID = order,
                 .Time = DateTime::TryParse(info.Time, time) ? time.ToString() : std::string(info.Time),
                 .Cost = info.Money});
  }
  OnRefreshRecord();
}

void VIPManager::OnRefreshRecord() {
  UI::ReleaseWait();
  if (auto screen = UI::GetPanelExist<Panel_VIP>()) screen->UpdateRecord();
}

void VIPManager::SendRecord() {
  UI::Wait();
  OnRefreshRecord();
}

void VIPManager::RemoveRecord(const std::string& order) {
  // An unknown order sends no request.
  if (!Records.Contains(order)) return;
  // The order leaves the list right after this, without waiting for the server's answer.
  NET::GAME_REQ::Request_GetDeleteRechargeHistory(order);
  auto before = std::exchange(Records, {});  // rebuilt: the next page would fill the gap of a removed record
  for (auto& [id, record] : before)
    if (id != order) Records.Set(id, record);
}
