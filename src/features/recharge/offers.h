#pragma once
#include <string>

#include "ui/panel.h"

// What the recharge packs have to offer just now.
struct RechargeOffers {
  bool known = false;  // the packs and the VIP level have arrived

  bool firstRecharge = false;   // nothing has been recharged yet
  bool growthFund = false;      // not bought yet
  bool santoFund = false;       // its term runs …
  bool santoFundRest = false;   // … and a tier is left
  bool santoFundNew = false;    // … no tier has been claimed
  bool dailySpend = false;      // its term runs …
  bool dailySpendRest = false;  // … and a tier is left
  bool directRecharge = false;

  static RechargeOffers Now();
};

// Both show one page of offers.
class Panel_Discount : public IPanel {
 public:
  void Init(const std::string& page);
};
class Panel_Popup : public IPanel {
 public:
  void Init(const std::string& page);
};
