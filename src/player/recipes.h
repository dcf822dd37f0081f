#pragma once
#include "player/card_info.h"

namespace Share {

// What can be made of an item, and at what price in gold. All 0 and none for products, which nobody owns.
struct Recipes {
  Row combinedata;  // how the item itself is combined

  base::Shared<CardInfo> CombineTarget;  // what it is combined to
  int CombineRecipe = 0;                 // the row of that in "CardCombin"; 0: there is none
  int CombineCost = 0, CombineNeedCnt = 0;

  base::Shared<CardInfo> DecomTarget;  // what it is taken apart to
  int DecomCost = 0, DecomNeedCnt = 0;

  // Combining at random: the more items it takes, the better the chances.
  Row randomCombinedata;
  struct Kind {
    int Price = 0, Type = 0;
  } CombineKind[3];  // kinds 2, 3 and 4
  struct Product {
    base::Shared<CardInfo> Target;
    int Succeed = 0;
  } RandomCombineTarget[4];  // 2 to 5
};

}  // namespace Share
