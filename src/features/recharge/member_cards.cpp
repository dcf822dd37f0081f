#include "features/recharge/member_cards.h"

#include "config/data_list_manager.h"

std::span<const MemberCard, 3> MemberCard::All() {
  using enum PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;
  static constexpr MemberCard cards[] = {
      {1, Week, 7, CurrenciesType::WeekDiamondObtainFreq, DiamondWeek, "WeekCard"},
      {2, Month, 30, CurrenciesType::DiamondObtainFreq, DiamondMonth, "MonthCard"},
      {3, Permanent, 0, {}, DiamondForever, "PermanentCard"},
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

static int CardConstant(std::string_view card, const char* what) {
  return DataListManager::inst.GetData("ConstConfig", 1).GetInt(std::string(card) + what);
}
int MemberCard::DiamondPerDay() const { return CardConstant(name, "DiamondPerDay"); }
int MemberCard::NotifyDays() const { return CardConstant(name, "NotifyDays"); }
