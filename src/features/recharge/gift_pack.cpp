/*
 * Keeps the slots of one gift pack, with what is paid and claimed in them, under rules that differ
 * by pack. Packs in terms get their slots in Refresh, which finds the running term and calls Load
 * when a newer one begins; the others fill theirs once in the constructor. The server's status,
 * spending, counts and resets change the slots, and Changed passes that on to the red marks and
 * open screens. A claim goes out through GetReward and comes back to OnGetReward, which marks the
 * slot and, in a run begun by GetAll, asks for the next.
 */
#include "features/recharge/gift_pack.h"

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/recharge/recharge_mode.h"
#include "features/recharge/recharge_steps.h"
#include "features/recharge/vip_manager.h"
#include "net/messages/recharge.h"
#include "net/questions.h"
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
  // Tested first, because a slot that is used up may have got equal to paid as well. With Num 3
  // and paid 2, got 1 is Ready and 2 is Waiting; with 3 paid and got it is Done.
  if (got == row.GetInt("Num")) state = SlotState::Done;
  else if (got == paid) state = SlotState::Waiting;
  else if (got < paid) state = SlotState::Ready;
}

GiftPack::GiftPack(const PackRules& rules, const Row& row, bool isNew)
    : rules(rules), mData(row), isNew(isNew), lastTimeID(rules.measure ? -1 : 0) {
  Refresh();
  auto table = DataListManager::inst.GetDataList(rules.slots);
  // Packs in terms already got their slots from Refresh above.
  if (rules.Is(InTerms) || !table) return;
  for (Row slot : *table)
    if (!rules.offers || rules.offers(slot)) giftList.push_back({slot});
}

// --- the term

// Classic terms are dates, and the last one that includes today counts. New ones are days from the server's opening:
// the first one that includes today counts; if none does, the times are those of the last.
void GiftPack::Refresh() {
  auto terms = rules.Is(InTerms) ? DataListManager::inst.GetDataList(mData.Get("time")) : nullptr;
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
  // Only a higher id loads, so repeated calls of Refresh keep the states of the slots.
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
  if (!rules.Is(InTerms)) return true;
  Refresh();
  if (isNew) return GiftPacks::IsNewRechargeMode();
  const DateTime now = RefreshTimer::GetSyncTime();
  return startTime <= now && now < endTime;
}

bool GiftPack::CheckDisable() const {
  const DateTime now = RefreshTimer::GetSyncTime();
  return rules.Is(InTerms) && (now < startTime || now > endTime);
}

bool GiftPack::CheckVisible() const { return RefreshTimer::GetSyncTime() >= endTime; }

bool GiftPack::HasTab() {
  if (rules.Is(Apart)) return false;
  if (rules.Is(OneReward)) return !Any(SlotState::Done);
  if (!rules.Is(InTerms)) return true;
  Refresh();
  // A new pack keeps its tab until its end, also before its start; a classic one has it only
  // during the term.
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
  // A tempting pack keeps its mark while a slot is left to buy or to claim; others need one to
  // claim.
  return rules.Is(Tempting) ? IsNotBuyAll() : Any(SlotState::Ready);
}

std::int64_t GiftPack::Missing(const PackSlot& slot) const {
  // Both sides are in diamonds, so money is converted first. A slot of 500 with 300 paid lacks
  // 200; past the threshold the result is negative.
  return std::int64_t{slot.row.GetInt("Diamond")} -
         (rules.Is(ByMoney) ? VekUtil::MoneyChangDiamond(AlreadyPay) : AlreadyPay);
}

std::map<int, Row> GiftPack::GiftListForDiscount() const {
  std::map<int, Row> ahead;
  // The key is the place in giftList, not the id of the row.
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
  const bool byLevel = rules.Is(ByLevel);
  for (int i = 0; i < giftList.Count(); ++i)
    if (giftList[i].state != SlotState::Done &&
        (!byLevel || (player && player->level >= giftList[i].row.GetInt("Level"))))
      return i;
  return byLevel ? 0 : giftList.Count() - 2;
}

void GiftPack::Changed() {
  const RedEvent first = isNew ? RedEvent::GiftNew1 : RedEvent::Gift1;
  // Relies on the red events of the packs standing in a row in the order of their ids, which start
  // at 1: id 3 raises Gift1 + 2.
  if (!rules.Is(Apart)) RedEventManager::Raise(static_cast<RedEvent>(static_cast<int>(first) + ID() - 1));
  const char* tabs = isNew ? "Panel_WelfareActivityNew" : "Panel_WelfareActivity";
  for (auto screen : {rules.Is(Apart) ? "Panel_DirectRecharge" : tabs, "Panel_Discount"})
    if (auto shown = UI::FindPanel(screen)) shown->Invalidate();
}

void GiftPack::Update(const PKS_ZC_VIP_RECHARGE& status) {
  // A new term has to load first, or the status would go into the old slots.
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
  else if (rules.Is(ByLevel)) SlotRules::Levels(*this);
  Changed();
}

void GiftPack::SetRestRewardDic(const std::vector<MSG_ZC_ACTIVITY_COUNTER_ITEM>& counts) {
  // The first targets may show ahead of their start. Until then the counts are ignored, and rest
  // keeps the MaxNum that Load gave it.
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
  // Only the row survives; the state, the counts and rest go back to their defaults.
  for (auto& slot : giftList) slot = {slot.row};
  const int paid = std::exchange(AlreadyPay, 0);
  if (rules.renewed) rules.renewed(*this, paid);
  Changed();
}

// --- paying and claiming

void GiftPack::Pay(int rowID) { rules.pay(*this, Find(rowID).Get()); }

void GiftPack::GetReward(int rowID) {
  auto slot = Find(rowID);
  if (!slot || !rules.claim) return;
  // The answer names no row, so OnGetReward gets the id back from AnsweredAbout. The object has to
  // live while claim sends.
  const NET::AskingAbout claim(rowID);
  rules.claim(*this, slot->row);
}

void GiftPack::GetAll() {
  // One claim at a time: OnGetReward calls this again after a success, until no slot is Ready. A
  // refusal ends the run.
  const auto next = std::ranges::find(giftList, SlotState::Ready, &PackSlot::state);
  isGetAll = next != giftList.end();
  if (isGetAll) GetReward(next->row.ID());
}

void GiftPack::OnGetReward(bool given) {
  if (!given) UI::FloatingBox(TEXT::LABEL("GetRewardFail"));
  const auto claim = NET::AnsweredAbout();
  isGetAll &= given;
  if (!given || !claim) return;
  OnClaimed(*claim);
  if (isGetAll) GetAll();
}

void GiftPack::OnClaimed(int rowID) {
  if (auto slot = Find(rowID)) {  // a new term may have come in between
    // With Num 5 and 3 paid, got rises from 1 to 2 and the slot stays Ready, so GetAll claims it
    // again.
    if (rules.Is(ClaimedOften)) slot->SetGot(Saturate(slot->got + std::int64_t{1}));
    else slot->state = SlotState::Done;
  }
  Changed();
  if (!rules.Is(TellsGains)) UI::TradeSucceeded(TRADE_TYPE::BoxGetSuccess(), SOUND_PATH::GetReward);
}
