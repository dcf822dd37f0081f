#pragma once
#include "ui/view.h"

// The entries at the top of the HUD. Each shows while its feature has something to offer.
class Widget_Function : public View {
 public:
  void CheckStronger();
  void CheckDiscount();
  void HideGoddessPool();
  void UpdateLuckyDraw();
  void UpdateDiamondLuckyDraw();
  void UpdateRedPackWall();
};
