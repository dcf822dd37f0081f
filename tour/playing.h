#pragma once
#include <functional>
#include <string>

#include "config/data_list.h"

namespace tour {

// In a dungeon that has just been entered: lets the character fight by itself until the victory, takes what is offered,
// and leaves. With a name it keeps pictures of the way; with `fight` it fights like that instead.
void WinDungeon(const std::string& name = "", const std::function<void()>& fight = {});
bool IsDungeonOver();  // won, lost, or the player lies there
bool StandsABoss();    // in the player's sight

// Taps what the guide points at, for as long as it does, or up to that step. False: it points at nothing.
bool FollowTheGuide(int until = 0);

// The row of the player's next job; the first of two.
Row NextJob();

void ExpectTheWorld(const std::string& when);  // with nothing open
void BeSpokenTo();                             // in the town, whatever is open: as at the end of a walk to somebody

// Does it while the player is led to somebody. On a bad line the player may arrive first: then a talk closes what was
// open, and it is done again.
void DoOnTheWay(const std::function<void()>& something);

// Closes the cards that offer to wear, use or forge what has just come into the bag.
void WaveOffNewItems();

}  // namespace tour
