/*
 * Gives the rest of the game the packs of the recharge mode in force, and passes on to them what
 * the player spends, reaches and claims. Manager picks one of the two managers at each call, so
 * callers follow a change of mode by themselves. The daily resets by pack and the clearing address
 * the managers directly, whatever the mode.
 */
#include "features/recharge/gift_packs.h"

#include "app/daily_resets.h"
#include "app/steps.h"
#include "features/recharge/member_cards.h"
#include "player/currencies.h"

namespace GiftPacks {

PackManager& Manager() {
  const bool isNew = IsNewRechargeMode();
  PackManager& manager = isNew ? GiftPackNewManager : GiftPackManager;
  // Does nothing once the chosen manager has a status, so it can run at each call and takes data
  // over at most once per switch.
  manager.FollowOn(isNew ? GiftPackManager : GiftPackNewManager);
  return manager;
}

bool HasReward(std::string_view key) {
  auto pack = Manager().GetGiftByName(key);
  return pack && pack->IsOpen() && pack->Event();
}

void CatchUp() {
  Currencies unused;  // these resets touch no counter, and must also be noted while the player isn't there
  for (auto& rules : PackRules::All())
    for (auto type : rules.dailyResets) RefreshTimer::RefreshRestTime(type, unused);
}

void OnDiamondsSpent(int today, int inAll) {
  if (auto pack = Get(PackKind::DailyCostDiamond); pack && pack->AlreadyPay != today) pack->UpdateSpent(today);
  if (auto pack = Get(PackKind::AccumulateDiamond); pack && pack->AlreadyPay != inAll) pack->UpdateSpent(inAll);
}

void OnLevelUp() {
  if (auto fund = Get(PackKind::GrowthFund)) fund->UpdateProgress();
}

void OnMemberCardReward(const PKS_ZC_GET_ACTIVITY_REWARD& m) {
  auto cards = Get(PackKind::Cards);
  for (auto& card : MemberCard::All())
    if (cards && static_cast<int>(card.claim) == static_cast<int>(m.Type)) cards->OnClaimed(card.row);
}

}  // namespace GiftPacks

void DailyReset::NewRechargePack(int key) {
  if (auto pack = GiftPackNewManager.GetByID(key)) pack->ResetState();
}

void DailyReset::ClassicRechargePack(int position) {
  // Positions count from 0 and ids from 1: position 0 resets the pack with id 1.
  if (auto pack = GiftPackManager.GetByID(position + 1)) pack->ResetState();
}

void CharacterEnd::GiftPacks() {
  GiftPackManager.Clear();
  GiftPackNewManager.Clear();
}
