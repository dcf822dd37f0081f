#pragma once
// The families' war of this week, or of the last one until the next is drawn.
#include "practice/family.h"

namespace practice {

struct FamilyWar {
  enum Match { FirstSemi, SecondSemi, Final };
  base::DateTime week;                       // its Sunday
  std::vector<int> slots;                    // families: the first two meet, and the last two; 0: nobody
  std::map<int, int> winners;                // by match
  std::vector<std::string> champions;        // of earlier weeks, the latest first
  std::map<int, std::vector<int>> fighters;  // by family, as they were chosen
  KEEP(week, slots, winners, champions, fighters)

  std::array<int, 2> Sides(int match) const;  // the families
};
FamilyWar& WarOf(World& world);

// A column of FamilyConfig, such as "FinalsStart", in the week of the server's clock.
base::DateTime WarTime(World& world, std::string_view point);
base::DateTime WarTime(World& world, int match, std::string_view point);  // "PrepareEnd", "Start" or "End"
bool IsWarFighter(Player& player, int match);

bool IsWarBattleRunning(World& world);
void EndMatch(World& world, int match, int winner);  // everybody is notified
std::string AsRewardText(const Amounts& amounts);    // in the format of the war's messages

}  // namespace practice
