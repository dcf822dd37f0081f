#pragma once
#include <string>

#include "config/data_list.h"

class LuckDraw {
 public:
  static void Init();  // the turntable
  static void UpdateScreens();  // the turntables that are shown, after a status of recharging
  static bool IsOpen();
  static bool IsDiamondOpen();
  static Row DiamondLuckDrawData();  // or none
  static int NormalRestTime();    // draws that the player has earned, of either grade
  static int AdvancedRestTime();
  static int DiamondAdvancedCost;  // of one advanced draw
  static int DiamondNorSingleTime;  // 1: the next single draw for diamonds is today's free one
  static Row LuckDrawData();        // the turntable of these days, or none
  // Somebody has won that row of "TurntableExt": a line on the turntable of that notice, while it is open.
  static void ShowWinner(int noticeType, const std::string& player, int row, int count);
  static void RequestRewardsList(int type);  // DEF::LuckyDiamondNormal, …
};
