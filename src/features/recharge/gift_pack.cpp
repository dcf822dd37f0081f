#include "features/recharge/gift_pack.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/recharge/member_cards.h"
#include "features/recharge/recharge_mode.h"
#include "features/recharge/recharge_steps.h"
#include "features/recharge/vip_manager.h"
#include "net/messages/recharge.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/calc.h"
#include "player/player.h"
#include "ui/notices.h"
#include "ui/purchase.h"
#include "ui/ui.h"
#include "ui/vek_util.h"

bool PLAYER::FinishFirRecharge = false, PLAYER::FinishSecRecharge = false;

void PackSlot::SetGot(int count) {
  got = count;
  if (got == row.GetInt("Num")) state = SlotState::Done;
  else if (got == paid) state = SlotState::Waiting;
  else if (got < paid) state = SlotState::Ready;
}

GiftPack::GiftPack(const PackRules& rules, const Row& row, bool isNew)
    : rules(rules), mData(row), isNew(isNew), lastTimeID(rules.measure ? -1 : 0) {
  Refresh();
  auto table = DataListManager::inst.GetDataList(rules.slots);
  if (rules.hasTerm || !table) return;
  if (Kind() == PackKind::Cards) {
    for (auto& card : MemberCard::All())
      if (Row product = table->Get(card.row); product.GetInt("Visible") == 1) giftList.push_back({product});
  } else {
    for (Row slot : *table)
      if (Kind() != PackKind::FirstRecharge || slot.ID() == 1) giftList.push_back({slot});
  }
}

// --- the term

// Classic terms are dates, and the last one that fits counts. New ones are days from the server's opening, and the
// first one counts; when none does, the times are those of the last.
void GiftPack::Refresh() {
  auto terms = rules.hasTerm ? DataListManager::inst.GetDataList(mData.Get("time")) : nullptr;
  if (!terms) return;
  const DateTime now = RefreshTimer::GetSyncTime();
  Row found;
  for (Row term : *terms) {
    if (isNew) {
      const bool announced = rules.measure && term.ID() == 1;  // the first targets show before they count
      if (!GiftPacks::CheckCurTime(term.GetInt("StartDate"), term.GetInt("EndDate"), startTime, endTime, announced))
        continue;
      found = term;
      break;
    }
    DateTime start, end;
    if (!DateTime::TryParse(term.Get("StartDate"), start) || !DateTime::TryParse(term.Get("EndDate"), end)) continue;
    if (now < start || now > end) continue;
    found = term;
    startTime = start;
    endTime = end;
  }
  if (!found) return;
  TotalValue = found.GetString("TotalValue");
  isFirstTerm = found.ID() == 1;
  if (found.ID() > lastTimeID) Load(found.ID());
}

void GiftPack::Load(int term) {
  lastTimeID = term;
  giftList.clear();
  if (auto table = DataListManager::inst.GetDataList(std::string(rules.slots) + (isNew ? "New" : "")))
    for (Row row : *table)
      if (row.GetInt("time") == term) giftList.push_back({.row = row, .rest = isFirstTerm ? row.GetInt("MaxNum") : 0});
  Changed();
}

bool GiftPack::IsOpen() {
  if (!rules.hasTerm) return true;
  Refresh();
  if (isNew) return GiftPacks::IsNewRechargeMode();
  const DateTime now = RefreshTimer::GetSyncTime();
  return startTime <= now && now < endTime;
}

bool GiftPack::CheckDisable() const {
  const DateTime now = RefreshTimer::GetSyncTime();
  return rules.hasTerm && (now < startTime || now > endTime);
}

bool GiftPack::CheckVisible() const { return RefreshTimer::GetSyncTime() >= endTime; }

bool GiftPack::HasTab() {
  if (Kind() == PackKind::DirectRecharge) return false;
  if (Kind() == PackKind::FirstRecharge) return !Any(SlotState::Done);
  if (!rules.hasTerm) return true;
  Refresh();
  return isNew ? !CheckVisible() : !CheckDisable();
}

static std::string TimeUntil(DateTime moment) {
  const TimeSpan left = moment - RefreshTimer::GetSyncTime();
  return Format(TEXT::LABEL("Gift4BtmTxt"), left.Days(), left.Hours(), left.Minutes());
}
std::string GiftPack::RestTime() const { return TimeUntil(endTime); }
std::string GiftPack::WaitTime() const { return TimeUntil(startTime); }

// --- the slots

Ptr<PackSlot> GiftPack::Find(int rowID) {
  for (auto& slot : giftList)
    if (slot.row.ID() == rowID) return &slot;
  return nullptr;
}

bool GiftPack::Any(SlotState state) const {
  return std::any_of(giftList.begin(), giftList.end(), [&](auto& slot) { return slot.state == state; });
}

bool GiftPack::IsNotBuyAll() const { return Any(SlotState::Waiting) || Any(SlotState::Ready); }

bool GiftPack::Event() {
  if (rules.measure) SlotRules::Targets(*this);
  return Kind() == PackKind::SantoFund ? IsNotBuyAll() : Any(SlotState::Ready);
}

std::int64_t GiftPack::Missing(const PackSlot& slot) const {
  const bool countsMoney = Kind() == PackKind::AccumulateRecharge || Kind() == PackKind::DailyCost;
  return std::int64_t{slot.row.GetInt("Diamond")} - (countsMoney ? VekUtil::MoneyChangDiamond(AlreadyPay) : AlreadyPay);
}

std::map<int, Row> GiftPack::GiftListForDiscount() const {
  std::map<int, Row> ahead;
  for (int i = 0; i < giftList.Count(); ++i)
    if (giftList[i].row.GetInt("Money") > AlreadyPay) ahead[i] = giftList[i].row;
  return ahead;
}

int GiftPack::TargetIdx() const {
  for (int i = 0; i < giftList.Count(); ++i)
    if (giftList[i].state != SlotState::Done) return i;
  return 0;
}

int GiftPack::GetUIIdx() const {
  auto player = PLAYER::CurrentActorInfo();
  const bool byLevel = Kind() == PackKind::GrowthFund;
  for (int i = 0; i < giftList.Count(); ++i)
    if (giftList[i].state != SlotState::Done &&
        (!byLevel || (player && player->level >= giftList[i].row.GetInt("Level"))))
      return i;
  return byLevel ? 0 : giftList.Count() - 2;
}

void GiftPack::Changed() {
  if (Kind() == PackKind::FirstRecharge) PLAYER::FinishFirRecharge = !Any(SlotState::Waiting);
  if (Kind() == PackKind::GrowthFund) PLAYER::FinishSecRecharge = IsPay;
  // The classic events count the cards as the seventh pack, and the two before them in the table as eighth and ninth.
  int number = ID();
  if (!isNew && number >= 7 && number <= 9) number = number == 9 ? 7 : number + 1;
  const RedEvent first = isNew ? RedEvent::GiftNew1 : RedEvent::Gift1;
  const bool hasDot = Kind() != PackKind::DirectRecharge;
  if (hasDot) RedEventManager::Raise(static_cast<RedEvent>(static_cast<int>(first) + number - 1));
  const char* tabs = isNew ? "Panel_WelfareActivityNew" : "Panel_WelfareActivity";
  if (auto shown = UI::FindPanel(hasDot ? tabs : "Panel_DirectRecharge")) shown->Invalidate();
}

void GiftPack::Update(const PKS_ZC_VIP_RECHARGE& status) {
  Refresh();
  rules.update(*this, status);
  Changed();
}

void GiftPack::UpdateSpent(int diamonds) {
  if (isNew) Refresh();
  SlotRules::Thresholds(*this, diamonds, "");
  Changed();
}

void GiftPack::UpdateProgress() {
  if (rules.measure) SlotRules::Targets(*this);
  else if (Kind() == PackKind::GrowthFund) SlotRules::Levels(*this);
  Changed();
}

void GiftPack::SetRestRewardDic(const std::vector<MSG_ZC_ACTIVITY_COUNTER_ITEM>& counts) {
  if (isFirstTerm && RefreshTimer::GetSyncTime() < startTime) return;
  for (auto& count : counts)
    if (auto slot = Find(count.Id)) slot->rest = count.Num;
  UpdateProgress();
}

void GiftPack::CatchUp() const {
  for (auto type : rules.dailyResets) RefreshTimer::RefreshRestTime(type);
}

void GiftPack::ResetState() {
  Refresh();
  const bool byVIP = Kind() == PackKind::Privilege;
  for (auto& slot : giftList) {
    slot = {slot.row};
    if (byVIP && Calc::GetShortMoney(AlreadyPay, slot.row.GetInt("Level")) < 1) slot.state = SlotState::Ready;
  }
  if (!byVIP) AlreadyPay = 0;
  if (auto held = PLAYER::Currrencise(); held && Kind() == PackKind::DailyCostDiamond)
    held->Set(CurrenciesType::DailyUsedDiamond, 0);
  Changed();
}

// --- paying and claiming

static void BuyBundle(GiftPack& pack, const Row& bundle) {
  if (VIPManager::VIPLevel < bundle.GetInt("Level")) UI::MessageBox_YesNo("PrivilegeGiftTip", UI::PayBoxCallBack);
  else if (!UI::CheckDiamondEnough(bundle.GetInt("Diamond"))) pack.GetReward(bundle.ID());
}

void GiftPack::Pay(int rowID) {
  using enum PackKind;
  if (Kind() == GrowthFund) {
    const Row fund = DataListManager::inst.GetData("GrowthFund", 1);
    return VIPManager::PayForProduct("18", fund.GetString("ProductId"), fund.GetInt("Money"));
  }
  auto slot = Find(rowID);
  if (!slot) return;
  const Row row = slot->row;
  if (Kind() == Privilege) return BuyBundle(*this, row);
  if (Kind() != Cards && slot->state != SlotState::Waiting) return UI::FloatingMessage("NoTimeToday");
  if (Kind() != SantoFund && Kind() != DirectRecharge) return UI::PayBoxCallBack(true);  // any product will do
  const bool isProduct = Kind() == DirectRecharge || List<int>{10, 11, 12, 17}.Contains(row.GetInt("Type"));
  VIPManager::PayForProduct(isProduct ? row.GetString("Type") : "0", row.GetString("ProductId"), row.GetInt("Money"));
}

void GiftPack::GetReward(int rowID) {
  auto slot = Find(rowID);
  if (!slot || !rules.claim) return;
  if (Kind() != PackKind::Cards) m_claims.push_back(rowID);  // a card's answer names it, and may never come
  rules.claim(*this, slot->row);
}

int GiftPack::GetNextID() const {
  for (int i = 0; i < giftList.Count(); ++i)
    if (giftList[i].state == SlotState::Ready && std::ranges::count(m_claims, giftList[i].row.ID()) == 0) return i;
  return -1;
}

void GiftPack::GetAll() {
  const int next = GetNextID();
  isGetAll = next >= 0;
  if (isGetAll) GetReward(giftList[next].row.ID());
}

void GiftPack::OnGetReward(bool given) {
  if (!given) UI::FloatingBox(TEXT::LABEL("GetRewardFail"));
  if (m_claims.empty()) return;
  const int rowID = m_claims.front();
  m_claims.pop_front();
  if (given) OnClaimed(rowID);
  if (given && isGetAll) GetAll();
}

void GiftPack::OnClaimed(int rowID) {
  using enum PackKind;
  if (auto slot = Find(rowID)) {  // a new term may have come in between
    if (Kind() == SantoFund || Kind() == DailyRecharge || Kind() == Privilege)
      slot->SetGot(Saturate(slot->got + std::int64_t{1}));
    else slot->state = SlotState::Done;
  }
  Changed();
  if (Kind() != GrowthFund) UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward);
}

void GiftPack::ForgetClaims() {
  m_claims.clear();
  isGetAll = false;
}
