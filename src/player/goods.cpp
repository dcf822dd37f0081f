/*
 * Carries out an offer's life: InitGoods ties it to a shop and a table row, the paying methods
 * compare its price with what the player holds, Buy sends the request and keeps the reply, and
 * ResBuy runs that reply when the answer arrives.
 */
#include "player/goods.h"

#include "base/format.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/shop/shop.h"
#include "net/messages/shop.h"
#include "net/requests/shop.h"
#include "player/currencies.h"
#include "player/inventory.h"

void IGoods::InitGoods(Ref<Shop> shop, const Row& row) {
  myShop = shop;
  goodsData = row;
  if (row.Get("FamilyLevel").empty()) return;
  FamilyLimitLevel = row.GetInt("FamilyLevel");
  LimitInfo = Format(TEXT::LABEL("FamilyGoodsLimit"), FamilyLimitLevel);
}

int IGoods::CoinCnt() const {
  constexpr int firstItem = 54;
  int type = CurrentCurrenciesType();
  return type < firstItem ? PLAYER::HeldCoin(static_cast<CurrenciesType>(type)) : PLAYER::HeldCount(type);
}
// Multiplied in 64 bits: 50000 pieces at 50000 each would overflow an int.
bool IGoods::CheckCoin(int count) const { return Max() >= count && CoinCnt() >= std::int64_t{count} * UnitPrice(); }
int IGoods::GetBuyMax() const {
  int max = Max(), price = UnitPrice();
  // With 100 coins, a price of 30 and a Max of 10 this gives 3. A price of 0 returns Max and
  // avoids the division.
  return max > 0 && price > 0 ? std::min(max, CoinCnt() / price) : max;
}

void IGoods::Buy(int count, BuyReply reply) {
  callback = std::move(reply);
  NET::GAME_REQ::BuyCard(TypeId(), count, myShop->ID());
}
void IGoods::ResBuy(const PKS_CC_CARD_BUY& m) {
  bool bought = m.result == PKS_CC_CARD_BUY::RESULT::SUCCESS;
  // Set before the reply runs, so the reply sees it.
  if (bought) IsBuy = true;
  auto answer = callback;  // a copy: it may buy again
  answer(m);
  if (bought && HaveNum() == 0 && myShop) myShop->ReLoad4Zero(*this);
}

List<Shared<PLAYER::RewardInfo>> IGoods::RewardList() const {
  List<Shared<PLAYER::RewardInfo>> rewards;
  Row use = DataListManager::inst.GetData("ItemUse", goodsData.GetInt("ItemsID"));
  for (auto& drop : Split(use.Get("Reward"), "|", EmptyParts::Drop)) rewards.push_back(PLAYER::ParseReward(drop));
  return rewards;
}
