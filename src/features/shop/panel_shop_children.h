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
  std::int64_t Left() const;  // how often it may still be bought
  void ShowListed();          // as the shop has it by now

 protected:
  virtual void Show() = 0;
  virtual void OnBuySuccess(const PKS_CC_CARD_BUY& m) = 0;  // any answer of the server
  void Created() override;
  void Buy(int count);
  void Close();
  void CloseOver(const PKS_CC_CARD_BUY& m);  // unless it shows the next good by now
  Shared<IGoods> Listed() const;             // its successor, where the shop has got a new list meanwhile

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
  void DoBuySuccess(const PKS_CC_CARD_BUY& m);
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
  void PKSMsgBoxCallback(bool isYes);   // to buy fashion coins
  void PKSMsgBoxCallback1(bool isYes);  // to earn any other currency
  void DoBuySuccess(const PKS_CC_CARD_BUY& m);
  void Dress();
  void OnBuyBtnClick() { Buy(1); }

  Ref<Object> characterObj;
};

// Holds both, above a shop screen.
class Panel_ShopChildren final : public IPanel {
 public:
  void OpenPreview(Shared<IGoods> goods) { Open(preview, goods); }
  void OpenDetail(Shared<IGoods> goods) { Open(detail, goods); }
  void Close() { SetVisible(false); }
  static void RefreshShop();

  void OnAwake() override;

 private:
  void Open(Ptr<GoodsView> view, Shared<IGoods> goods);
  Ref<GoodsView> preview, detail;
};
