#pragma once
#include "base/date_time.h"
#include "ui/view.h"

class IGoods;

// A good on the shelf, or an empty place. A tap shows the good.
class ListItem_Shop : public View {
 public:
  virtual void Init(Shared<IGoods> good);
  void Onvalidate() { Init(myGoods); }  // whether the player can pay may have changed
  void OnBtnClick();

 protected:
  Shared<IGoods> myGoods;
};

// The same in the promotion shop, with the price before the reduction and the time that is left.
class ListItem_Shop15 final : public ListItem_Shop {
 public:
  void Init(Shared<IGoods> good) override;

 private:
  void CheckRed();
};

// What the shop's entry on the HUD says of a sale, for a few seconds.
class ListItem_ShopTip final : public View {
 public:
  void SetParam(std::string_view discount);  // in tenths of the full price

 protected:
  void Created() override { Clicks({{"Tip", &ListItem_ShopTip::OnBGClick}}); }
  void Frame() override;

 private:
  void OnBGClick();
  DateTime mStartTime;
};

// A button for a page of goods, which is lit or not. No screen has pages at present.
class ListItem_ShopPageBtn final : public View {
 public:
  // --- nothing in the game calls these
  void Init(std::string_view btnName);
  void Toggle() { Light(!isEnable); }

 private:
  void Light(bool on);
  bool isEnable = false;
};

void ShowGoodsIcon(Ptr<Object> slot, const IGoods& good);  // on the shared part Slot
