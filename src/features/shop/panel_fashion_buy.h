#pragma once
#include "ui/panel.h"

// Sells fashion coins for diamonds, in batches at a fixed price.
class Panel_FashionBuy final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override { UpdateNum(); }

 private:
  static constexpr int kBatch = 500, kBatchPrice = 50, mMaxNum = 10000;
  int Price() const { return mBuyNum / kBatch * kBatchPrice; }
  void UpdateNum();
  void SetNum(int coins);
  void OnClickReduce() { SetNum(mBuyNum - kBatch); }
  void OnClickAdd() { SetNum(mBuyNum + kBatch); }
  void OnClickMax() { SetNum(mMaxNum); }
  void OnClickOk();

  int mBuyNum = kBatch;
};
