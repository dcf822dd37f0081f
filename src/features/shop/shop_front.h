#pragma once
#include "ui/view.h"

class IPanel;
class Shop;
namespace engine {
class Grid;
class Label;
}  // namespace engine

// What all shop screens have in common (the part ShopFront): the salesclerk at her counter with the player's money, and
// the shelves with the goods.
//   m_front->Open(SHOP::Camp);
class ShopFront final : public View {
 public:
  void Open(int shopID);               // asks the server for the goods, and makes it Panel_ShopSystem::curShop
  void OnRefresh();                    // the shelves anew
  void AskRefresh();                   // other goods, for diamonds
  bool exchangesFashionCoins = false;  // at the price of the day, instead of selling them in batches
  static void RedrawAll();

 protected:
  void Created() override;
  void Enabled() override;
  void Frame() override;

 private:
  void OnList();
  void OnNPCClick();
  void OnAddCoinClick();
  Routine DoNPCWord();

  Shared<Shop> m_shop;
  Ref<Grid> m_grid;
  Ref<Label> m_coin, m_words;
  int m_shownCoins = -1;
  bool m_listed = false, m_speaking = false;
};

// For whoever is short of a shop's currency.
void OfferFashionCoins();
void ShowWaysToEarn(const Shop& shop);
Ptr<IPanel> ShownShopScreen();  // or none
