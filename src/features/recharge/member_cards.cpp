/*
 * Holds the fixed table of the three member cards and finds a card by its row or by its product.
 */
#include "features/recharge/member_cards.h"

#include "features/recharge/vip_manager.h"

std::span<const MemberCard, 3> MemberCard::All() {
  using enum PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;
  // With 0 days, DaysLeft and RunsOut stop before they touch the last card's empty counter or null
  // NotifyDays. The table is static because callers keep references and pointers into it.
  static constexpr MemberCard cards[] = {
      {1, Week, 7, CurrenciesType::WeekDiamondObtainFreq, DiamondWeek, "WeekCard", VIPManager::WeekCardDiamondPerDay,
       VIPManager::WeekCardNotifyDays},
      {2, Month, 30, CurrenciesType::DiamondObtainFreq, DiamondMonth, "MonthCard", VIPManager::MonthCardDiamondPerDay,
       VIPManager::MonthCardNotifyDays},
      {3, Permanent, 0, {}, DiamondForever, "PermanentCard", VIPManager::PermanentCardDiamondPerDay, nullptr},
  };
  return cards;
}

const MemberCard& MemberCard::OfRow(int row) {
  for (auto& card : All())
    if (card.row == row) return card;
  ThrowMissing();
}

Ptr<const MemberCard> MemberCard::OfProduct(int product) {
  for (auto& card : All())
    if (card.product == product) return &card;
  return nullptr;
}
