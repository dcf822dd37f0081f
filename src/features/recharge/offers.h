#pragma once
#include <string>

#include "features/recharge/pack_row.h"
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
  void GoToPack(const std::string& key);
  void OnInvalidate() override;  // also below other screens, on which its packs are bought and taken

 protected:
  virtual void ShowPage(int page) = 0;
  void Prepare();
  void OnP1BtnClick();  // to the recharge

 private:
  void ShowPage1();
  int m_page = 0;
};

// "2" the santo fund, "3" the month card, "4" what today's recharges bring.
class Panel_Discount final : public OfferScreen {
 public:
  void OnAwake() override;

 private:
  void ShowPage(int page) override;
  void ShowPage2();
  void ShowPage3();
  void ShowPage4();
  void OnP3BtnClick() { OnP1BtnClick(); }
};

// A slot of the santo fund, or of today's recharges. Its button leads to that pack's page.
class ListItem_Discount final : public ListItem_WelfareActivity {
 public:
  void Init(Shared<GiftPack> pack, int idx);

 private:
  void OnBtnClick();
  std::string tabName;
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
