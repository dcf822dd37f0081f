#pragma once
#include <set>
#include <string>
#include <vector>

#include "practice/kept.h"
#include "practice/world.h"

// What the files about marriages and their ceremonies share.
namespace practice {

constexpr int LoverCheck = 49065;               // an item
constexpr const char* Registrar = "司仪 明河";  // who writes the letters

struct Marriage {
  int groom = 0, bride = 0;  // uids
  int number = 0, happiness = 0;
  std::string time;      // of the wedding: "2027.3.14:2", the date and the slot
  bool invited = false;  // the invitations have gone out …
  std::set<int> guests;  // … to these players
  std::set<int> called;  // which of the two were asked to come in
  KEEP(groom, bride, number, happiness, time, invited, guests, called)
};
std::vector<Marriage>& Marriages(World& world);
Marriage* MarriageOf(World& world, int uid);  // null while that player is single

struct Slot {
  std::string time;  // as in Marriage
  base::DateTime start, stagesBegin, end;
};
std::vector<Slot> SlotsFrom(World& world, base::DateTime day, int days);

// A player is asked; one of the company says yes after a moment.
void Propose(Player& suitor, Player& beloved, const std::string& time);

}  // namespace practice
