#pragma once
#include <string>

#include "ui/panel.h"

// What the classic packs have to offer when the player enters the world. A young server offers nothing by itself.
namespace GameManager {
void DoCheckDiscount();  // once the packs are there
void ShowDiscountPanel();
bool IsDiscountEnable();  // the HUD shows its entry
}  // namespace GameManager

// A screen that shows one of the pages "1" to "4" below its "PageRoot". All its buttons lead elsewhere. The first page
// is the same on both: the first recharge with the week card.
class OfferScreen : public IPanel {
 public:
  void Init(const std::string& page);  // the caller shows the screen

 protected:
  virtual void ShowPage(int page) = 0;
  void Prepare();
  void GoRecharge();
  void GoToPack(const std::string& key);

 private:
  void ShowPage1();
};

// "2" the santo fund, "3" the month card, "4" what today's recharges bring.
class Panel_Discount final : public OfferScreen {
 public:
  void OnAwake() override;

 private:
  void ShowPage(int page) override;
  void ShowSantoFund();
  void ShowMonthCard();
  void ShowDailyCost();
};

// Banners: "2" the santo fund, "3" the turntable for diamonds, "4" the promotion shop.
class Panel_Popup final : public OfferScreen {
 public:
  void OnAwake() override;

 private:
  void ShowPage(int page) override;
  void OnBtnClick() { GoToPack("SantoFund"); }
  void OnBtn3Click();
  void OnBtn4Click();
};
