#pragma once
#include "config/vec2.h"

// After a lost connection, or one that stood still for a while, the server has the player where it last heard of it,
// and lets it walk from there after all that it hears. What the player strikes at meanwhile isn't hit, and the blow
// ends that walk halfway. So who wants to strike then says first where it stands, and reports no further step until the
// server has it there.
namespace NET::GAME_REQ {

void TellPlace(double secondsAway = 0);  // after a loss: which the player may have walked
void AgreeOnPlace();                     // the server has put the player somewhere, or leads it

void AwaitPlace();         // before a strike; if it takes more than a moment, the sign for waiting says why not
bool IsPlaceAgreed();      // no strike waits for it
void LeavePlaceInDoubt();  // the player has other wishes now

// For the server's word that a walk has ended. True when the player has run on since, and is not to be stopped.
bool HasRunOn(Util::Vec2 stop);

void OnWord(double silence);  // with each message: seconds since the last one

}  // namespace NET::GAME_REQ
