#pragma once
#include "config/vec2.h"

// After a lost connection the server has the player where it last heard of it, and lets it walk from there to where it
// says that it is. What the player strikes at meanwhile isn't hit, and the blow ends that walk halfway. So until the
// server has it there, the player strikes nobody and reports no further step.
namespace NET::GAME_REQ {

void TellPlace(double secondsAway = 0);  // which the player may have walked
bool IsPlaceAgreed();
void AwaitPlace();    // the player wants to strike: if that takes more than a moment, the sign for waiting says why not
void AgreeOnPlace();  // the server has put the player somewhere

// For the server's word that a walk has ended. True when the player has run on since, and is not to be stopped.
bool HasRunOn(Util::Vec2 stop);

// With each message. A line may also stand still for a while, and go on without having been lost: the server then takes
// up the player's way where it was.
void OnWord(double silence);  // seconds since the last one

}  // namespace NET::GAME_REQ
