#pragma once
#include "config/data_list.h"

// How the player may come back to life on this map.
namespace PLAYER {

enum class ReviveType { Home = 1, Entrance, Immediately };

extern Row reviveData;      // the map's row of the table "Revive"
extern int curReviveTimes;  // on this map
void UpdateReviveInfo();    // with every map
bool CanRevive();

// Only while CanRevive():
ReviveType GetReviveType();
int ReviveSeconds();  // to wait
bool ExceededLimit();
int ReviveCost();
bool IsBossDungeon();

bool IsFirBorn();  // the player has just begun the game

}  // namespace PLAYER
