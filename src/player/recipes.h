#pragma once
#include "player/card_info.h"

namespace Share {

// What can be made of an item, and at what price in gold. Products, which nobody owns, have none.
struct Recipes {
  Row combinedata;  // in "CardCombin": how the item itself is made …
  Row CombineRow;   // … and what it is combined to
  base::Shared<CardInfo> CombineTarget;
  int CombineCost = 0, CombineNeedCnt = 0;

  base::Shared<CardInfo> DecomTarget;  // what it is taken apart to
  int DecomCost = 0, DecomNeedCnt = 0;

  // Combining at random: the more items it takes, the better the chances.
  Row randomCombinedata;
  struct {
    int Type = 0, Price = 0;
  } RandomKind[3];  // CombineType2 to 4, CombinePrice2 to 4
  struct {
    base::Shared<CardInfo> Target;
    int Succeed = 0;
  } RandomTarget[4];  // RandomCombineTarget2 to 5, CombineSucceed2 to 5
};

}  // namespace Share
