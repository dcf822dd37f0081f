#pragma once
#include "config/data_list.h"

// The newer turntable for diamonds; while it is open it takes the older one's place.
class LuckyDrawNew {
 public:
  static void Init();
  static bool IsDiamondOpen();
  static Row DiamondLuckDrawData();  // or none
};
