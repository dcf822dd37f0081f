#pragma once
#include "player/bag.h"
#include "ui/panel.h"

class DropInfoNew;

// A gift box, and the three materials that it costs.
class ListItem_ChristmasExchange final : public View {
 public:
  void Init(PLAYER::CardList group);                                // the box, then its materials
  static int GetMaximumMaterialNum(const PLAYER::CardList& group);  // how many boxes the player can pay for

 protected:
  void Created() override;

 private:
  void OnCombineClick();
  void ConfirmCombineCallBack(int num);

  PLAYER::CardList cardList;
};

// Asks how many.
class Panel_CombineItem final : public IPanel {
 public:
  using ConfirmNumDelegate = Callback<void(int num)>;
  void init(int most, ConfirmNumDelegate callback);

  void OnAwake() override;
  void OnOpen() override { SetNum(1); }

 private:
  void SetNum(int num);
  void OnClickReduce() { SetNum(mUseNum - 1); }
  void OnClickAdd() { SetNum(mUseNum + 1); }
  void OnClickMax() { SetNum(mMaxNum); }
  void OnClickUseSure();

  ConfirmNumDelegate ConfirmNum;
  int mUseNum = 1, mMaxNum = 1;
};

void ShowHolidayWays(Shared<DropInfoNew> ways);  // over the holiday's screen, to which they lead back
