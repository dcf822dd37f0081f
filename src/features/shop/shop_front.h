#pragma once
#include "ui/view.h"

class IPanel;
class DropInfoNew;
class Shop;
struct PKS_ZC_OPEN_SHOP;
namespace engine {
class Grid;
class Label;
}  // namespace engine

// What all shop screens have in common (the part ShopFront): the salesclerk at her counter with the player's money, and
// the shelves with the goods.
//   m_front->Open(SHOP::Camp);
class ShopFront final : public View {
 public:
  void Open(int shopID);  // asks the server for the goods, and makes it Panel_ShopSystem::curShop
  void OnRefresh();       // the shelves anew
  void OnRefreshPrice();  // the player's money, and which goods it would buy
  void AskRefresh();      // other goods, for diamonds
  // Its keeper talks by herself, and exchanges fashion coins at the price of the day instead of selling batches.
  bool isInTown = false;
  static void RedrawAll();
  static void ListAll();  // what is shown is out of date: asks the server anew

 protected:
  void Created() override;
  void Started() override;
  void Enabled() override;
  void Frame() override;

 private:
  void List();
  void OnMinute();
  void OnList(const PKS_ZC_OPEN_SHOP& m);
  void NPCWord();
  void OnNPCClick();
  void OnAddCoinBtnClick();
  Routine DoNPCWord();

  Shared<Shop> m_shop;
  Ref<Grid> m_grid;
  Ref<Label> m_coin, m_words;
  std::int64_t m_delivery = 0;  // the delivery whose goods it shows
  int m_shownCoins = -1;
  bool m_listed = false, m_speaking = false;
};

// For whoever is short of a shop's currency.
void OfferFashionCoins();
void ShowWaysToEarn(Shared<DropInfoNew> coin);  // they lead back to the shop screen that is shown

void CloseGoodsScreens();  // all that a shop screen opens over itself
