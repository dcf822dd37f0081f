#pragma once
#include "features/pet_tree/tree_popup.h"

class IGoods;
struct PKS_CC_CARD_BUY;

// Sells what is missing of a material for hatching.
class Panel_PetMatBuy final : public TreePopup {
 public:
  // --- nothing in the game calls this
  void Open(Shared<IGoods> goods, int needCount);

 private:
  void OnAwake() override;
  void OnClose() override;
  void UpdateBuyNum(int count);
  void OnBuyBtnClick() { Child("MyBox")->SetActive(true); }
  void OnCloseBoxClick() { Child("MyBox")->SetActive(false); }
  void OnAddBtnClick() { UpdateBuyNum(buyCnt + 1); }
  void OnReduceBtnClick() { UpdateBuyNum(buyCnt - 1); }
  void OnBuyMaxBtnClick() { UpdateBuyNum(buyLimit); }
  void OnConfirmBuyBtnClick();
  void OnBuySuccess(const PKS_CC_CARD_BUY& m);

  Shared<IGoods> myGoods;
  int buyCnt = 1, buyLimit = 0;
};
