#pragma once
#include "practice/world.h"

namespace practice {

enum TargetType { ToPerson = 1, ToMonster, ToThing, ToWorldMap };  // where the game asks to be led or teleported

// Takes a player to a zone: to the given place, or to its start there. The others see it leave, and arrive when its
// game has loaded the zone.
void EnterZone(Player& player, int zone, std::optional<Point> at = {});
void SetZone(Player& player, int zone, Point at);       // its game isn't told
void ShowEntrance(Player& player);                      // tells its game to load the zone that it stands in
void LeaveZone(Player& player);                         // the others no longer see it
Point StartOf(const Player& player, int zone);          // where it begins there
bool GoThrough(Player& player, std::string_view door);  // false: that is no door
int ZoneNamed(World& world, std::string_view name);     // its id
// A free place beside somebody or something: a door, a person, a monster.
std::optional<Point> Beside(World& world, int zone, Point middle);
std::optional<Point> Beside(World& world, int zone, const Row& place);  // beside what the row puts into the zone
// The places of arrival in a zone: by coach or map, through its doors, on the way to somebody or something.
std::vector<Point> ArrivalsIn(World& world, int zone);

}  // namespace practice
