#pragma once
#include <string_view>

#include "base/date_time.h"
#include "base/list.h"

// The two summoning chests. Tables and messages call the one for gold "fruit", the one for diamonds "crystal".
namespace PLAYER {

extern base::DateTime fruitTime, crystalTime;  // of the last free draws
extern int fruitFreeNum;                       // free draws for gold that are left today
extern int fruitNum, crystalNum;               // draws so far
extern bool firstCrystalTen;                   // the first ten for diamonds are still to come
extern bool isCostDiamond;                     // the last draw was of the diamond chest …
extern bool isFreeDraw;                        // … and free

void ReadServerTime(std::string_view text, base::DateTime& time);  // one that can't be read changes nothing
void InitPetTimer(std::string_view fruit, std::string_view crystal);

int FruitFreeNum();  // of a day
int FruitCostOne();
int FruitCostTen();
int CrystalCostOne();
int CrystalCostTen();          // without the discount
base::List<int> OrangeList();  // the best that the chests hold

base::TimeSpan UntilFreeDraw(bool isDiamond);  // 0 or less: the wait is over
bool IsFreeDrawDue(bool isDiamond);
bool ShowPetTreasure();  // in one of the chests, also while they are locked
bool FruitRedDot();
bool CrystalRedDot();

// In a server's first days, ten draws for diamonds are cheaper.
base::DateTime GetDiscountCloseTime();
bool IsPetDiscountOn();
int PetDiscountNumber();  // 8: for eight tenths of the price
int PetDrawPrice(int count, bool isDiamond);

}  // namespace PLAYER
