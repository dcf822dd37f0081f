#pragma once
#include "practice/world.h"

// The other players. They are the same at every start of the server, with the same uids, so that a feature can keep
// them as friends or in a family. Each is a Player in no zone, with a name, a job, a level, gear and power.
namespace practice {

constexpr int CompanySize = 60;

void GatherCompany(World& world);
std::vector<Player*> Company(World& world);                            // by their uids; levels from 6 to 70
std::vector<Player*> CompanyNear(World& world, int level, int count);  // those whose level is nearest
bool IsOnline(World& world, int uid);                                  // of the company, one in five never is

// Whoever has that uid or name: in the world, of the company, or a character whose player is away, to whom one can give
// all the same. None for a stranger.
Player* Somebody(World& world, int uid);
Player* Somebody(World& world, std::string_view name);
std::vector<Player*> Everybody(World& world);  // all of them, the most powerful first: for ranks

// One of the company in a zone, or the stand-in of a player who is challenged in the arena. It fights all of another
// side that come near; between fights it walks its `route`, or stays with the one whom it follows.
struct Companion : Player {
  using Player::Player;
  bool Wanders() const override { return true; }
  int follows = 0;         // the id of a unit
  double getsUpAfter = 8;  // seconds; below 0: it stays down
  Point home;              // where it gets up, unless it follows somebody
  double fell = 0;
  bool hasPets = false;  // those that it has sent to fight are with it
};
Companion& Summon(World& world, int uid, int zone, Point near, int side = 0);  // those in the zone are told
void Dismiss(Player& companion);

// What a character begins with, once: each feature's `created`, its first day, and then `more`.
void Furnish(Player& player, const std::function<void(Player&)>& more = {});
void Dress(Player& player);  // in the best gear for its job and level

}  // namespace practice
