#pragma once
#include "base/date_time.h"
#include "ui/view.h"

class IGoods;

// A good on the shelf, or an empty place. A tap shows the good.
class ListItem_Shop : public View {
 public:
  virtual void Init(Shared<IGoods> good);
  void OnBtnClick();

 protected:
  Shared<IGoods> myGoods;
};

// The same in the promotion shop, with the price before the reduction and the time that is left.
class ListItem_Shop15 final : public ListItem_Shop {
 public:
  void Init(Shared<IGoods> good) override;
};

// What the shop's entry on the HUD says of a sale, for a few seconds.
class ListItem_ShopTip final : public View {
 public:
  void SetParam(std::string_view discount);  // in tenths of the full price

 protected:
  void Created() override { Clicks({{"Tip", &ListItem_ShopTip::OnClick}}); }
  void Frame() override;

 private:
  void OnClick();
  DateTime m_shownAt;
};

void ShowGoodsIcon(Ptr<Object> slot, const IGoods& good);  // on the shared part Slot
