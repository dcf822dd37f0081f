#pragma once
#include <map>
#include <set>
#include <vector>

#include "practice/world.h"

// Teams of up to four. They last while a real player is in them with somebody else, or while they are listed for a
// dungeon, or in one.
namespace practice {

struct Party {
  int id = 0;
  int captain = 0;           // uid
  std::vector<int> members;  // uids, the captain's too
  std::set<int> away;        // members with a lost connection, as the others know it
  int scene = 0;             // of the dungeon that it is published for; 0: it isn't
  std::set<int> applicants;  // who wait for the captain's answer
  double quietUntil = 0;     // until then the company does nothing about it
  double keptUntil = 0;      // it lasts until then, even with nobody else in it
  int awaited = 0;           // the absent member for whom it waits, once all have been told
  // What a member's game was told of another's life, by the id of the one and the uid of the other.
  std::map<std::pair<int, int>, std::pair<int, int>> toldLife;
};

Party* PartyOf(Player& player);                  // null: it is in no team
std::vector<Player*> Teammates(Player& player);  // including the player; empty without a team
void TeamUp(Player& captain, Player& other);     // at once; the captain founds a team when it has none
void InviteToTeam(Player& captain, Player& invited);
void LeaveTeam(Player& player);  // the others are told
// The team stops looking for members. A captain of the company hands the lead to a player, who may want to go on then.
void SetOff(World& world, Party& party);
bool HasToWait(Player& captain);                // for a member who is away, fights or trains; all are told for whom
void CallForHelp(Player& listener, int scene);  // from one of the company whose team is listed for that dungeon

// --- their dungeons (team_dungeons.cpp)
const Row& TeamStage(World& world, int scene);  // an empty row when no team dungeon has that scene
bool IsForOneCamp(const Row& stage);
bool CanFollow(Player& captain, Player& other, const Row& stage);  // into that stage, as things stand now
void LeadTeamIn(Player& captain, const Row& stage);                // or the captain is told why not

}  // namespace practice
