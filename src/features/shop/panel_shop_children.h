#pragma once
#include "ui/elements.h"
#include "ui/panel.h"

class IGoods;
class Shop;
struct PKS_CC_CARD_BUY;
namespace engine {
class Label;
}

// One good, large, with the way to buy it.
class GoodsView : public View {
 public:
  void Open(Shared<IGoods> good);

 protected:
  virtual void Show() = 0;
  virtual void OnBuySuccess(const PKS_CC_CARD_BUY& m) = 0;  // any answer of the server
  void Created() override;
  void Buy(int count);
  void Close();
  Shared<IGoods> Listed() const;  // its successor, where the shop has got a new list meanwhile

  UI::Elements<Label> mLabels;
  Shared<IGoods> myGoods;
  Shared<Shop> myShop;
  bool isPackFull = false;  // when it was bought
};

// Any number of it.
class Panel_ShopDetail final : public GoodsView {
 protected:
  void Created() override;
  void Frame() override;

 private:
  void Show() override;
  void OnBuySuccess(const PKS_CC_CARD_BUY& m) override;
  void OnShortOfMoney();
  bool IsPromotion() const;
  void SetCount(int count);
  void OnAddBtnClick();
  void OnSubBtnClick() { SetCount(curBuyCnt - 1); }
  void OnMaxBtnClick();
  void OnBuyBtnClick() { Buy(curBuyCnt); }

  int curBuyCnt = 1;
  long m_shownSeconds = -1;
};

// One of it, worn by the player's figure.
class Panel_ShopPreview final : public GoodsView {
 protected:
  void Created() override;
  void Disabled() override;

 private:
  void Show() override;
  void OnBuySuccess(const PKS_CC_CARD_BUY& m) override;
  void OnShortOfMoney();
  void Dress();
  void OnBuyBtnClick() { Buy(1); }

  Ref<Object> characterObj;
};

// Holds both, above a shop screen.
class Panel_ShopChildren final : public IPanel {
 public:
  static void ShowGoodsDetail(Shared<IGoods> good);  // what can be worn is tried on
  void OnAwake() override;
};
