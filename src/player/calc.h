#pragma once
#include <string_view>

// Levels by experience, and back.
namespace Calc {

struct Range {
  int min = 0, max = 0;
};
Range GetExpRange(std::string_view jobID, int level);
Range GetPetExpRange(int level);

struct Level {
  int level = -1;  // −1 beyond the table
  int min = 0, max = 0;
  int cur = 0;  // what lies above min
};
Level GetLevelByExp(std::string_view curve, int exp);  // a row of the table "exp"
Level GetVIPLevelByExp(int recharged);
int GetShortMoney(int recharged, int vipLevel);  // what is missing for that VIP level

int GetWordLen(std::string_view word);  // characters; those outside ASCII count twice

}  // namespace Calc
