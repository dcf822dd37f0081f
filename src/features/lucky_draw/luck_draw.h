#pragma once

class LuckDraw {
 public:
  static bool IsDiamondOpen();
  static void RequestRewardsList(int type);  // DEF::LuckyDiamondNormal, …
};
