#pragma once
#include <span>
#include <string_view>

#include "base/ref.h"
#include "net/messages/welfare.h"
#include "player/currencies.h"

// A card is bought with money and gives diamonds every day: for a week, a month, or for ever.
struct MemberCard {
  int row;      // of "VipRecharge"
  int product;  // that row's "Type"
  int days;     // how long one purchase lasts; 0: for ever
  CurrenciesType counter;
  PKS_CZ_GET_ACTIVITY_REWARD::ActivityType claim;
  std::string_view name;  // how its texts begin
  int (*DiamondPerDay)();
  int (*NotifyDays)();  // null for the one that never runs out

  int DaysLeft() const { return days ? PLAYER::HeldCoin(counter) : 0; }
  bool RunsOut() const { return days && DaysLeft() <= NotifyDays(); }  // it is time to offer it again

  static std::span<const MemberCard, 3> All();
  static const MemberCard& OfRow(int row);                    // throws for any other row
  static base::Ptr<const MemberCard> OfProduct(int product);  // null for any other product
  static constexpr int Week = 13, Month = 1, Permanent = 14;
};
