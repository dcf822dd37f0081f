#pragma once
#include "practice/world.h"

// The other players. They are the same at every start of the server, with the same uids, so that a feature can keep
// them as friends or in a family. Each is a Player in no zone, with a name, a job, a level, gear and power.
namespace practice {

constexpr int CompanySize = 60;

void GatherCompany(World& world);
std::vector<Player*> Company(World& world);                            // by their uids; levels from 6 to 70
std::vector<Player*> CompanyNear(World& world, int level, int count);  // those whose level is nearest
bool IsOnline(World& world, int uid);                                  // one in five of the company never is

// The player with that uid or name: one in the world, one of the company, or an absent player's character, which can
// still be given things. Null for a stranger.
Player* Somebody(World& world, int uid);
Player* Somebody(World& world, std::string_view name);
std::vector<Player*> Everybody(World& world);  // all of them, the most powerful first: for ranks

// One of the company in a zone, or the stand-in of a player challenged in the arena. It fights everybody of another
// side who comes near; between fights it walks its `route`, or stays with the unit that it follows.
struct Companion : Player {
  using Player::Player;
  bool Wanders() const override { return true; }
  int follows = 0;         // the id of a unit
  double getsUpAfter = 8;  // seconds; below 0: it stays down
  Point home;              // where it gets up, unless it follows somebody
  double fell = 0;
  bool hasPets = false;  // its fighting pets are with it
};
Companion& Summon(World& world, int uid, int zone, Point near, int side = 0);  // those in the zone are told
void Dismiss(Player& companion);

// Gives a character once what it begins with: calls each feature's `created`, begins its first day, calls `more`.
void Furnish(Player& player, const std::function<void(Player&)>& more = {});
void Dress(Player& player);  // in the best gear for its job and level

}  // namespace practice
