#pragma once

// On a bad line the connection is also lost in the middle of whatever the server leads, see README.md.
namespace tour {

void SufferOutages();   // in each frame
void SpareTheLine();    // a payment that is lost is lost: for a moment no outage begins
void AwaitTheLine();    // a player who has lost it taps nothing until it is back
bool IsLineInOutage();  // until the player is back. Nobody's patience counts meanwhile

}  // namespace tour
