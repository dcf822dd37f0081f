#pragma once
#include "features/recharge/gift_pack.h"
#include "ui/elements.h"
#include "ui/panel.h"

class IGoods;
namespace engine {
class Label;
}

// A gift of the promotion shop that is on offer for a while: what is in it, its price, and the time that is left.
class GiftOffer : public IPanel {
 public:
  static void Show(Shared<IGoods> good);  // on the screen for items, or on that for pets
  virtual void Init(Shared<IGoods> good);

  void OnOpen() override;
  void OnUpdate() override;

 protected:
  void Prepare(const char* minutesKey);
  bool Buy();  // false: the player is short of diamonds, and has been told

  UI::Elements<Label> mLabels;
  Shared<IGoods> myGoods;

 private:
  const char* m_minutesKey = "";
  long m_shownSeconds = -1;
};

// An item, with the next reward for diamonds spent. Where the purchase reaches that, it stays open for the claim.
class Panel_GiftPack final : public GiftOffer {
 public:
  void Init(Shared<IGoods> good) override;
  void OnBought(int id);
  void OnAwake() override;
  void OnUpdate() override;

 private:
  void OnBuyBtnClick();
  void ShowTier();

  Shared<GiftPack> m_spending;
  int m_tier = 0;  // the id of its row
  SlotState m_shownState{};
};

class Panel_GiftPackPet final : public GiftOffer {
 public:
  void Init(Shared<IGoods> good) override;
  void OnAwake() override;

 private:
  void OnBuyBtnClick();
  Ref<Object> m_pet, eff;
};
