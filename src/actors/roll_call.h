#pragma once

// After a lost connection the server names anew who is in the zone. Whom it leaves out has gone meanwhile: a monster
// has fallen, which counts like any other. Only where it sends no lists, but names them one by one, does it just go.
namespace CharacterManager {

void CallTheRoll();               // the player is back, and nobody has been named yet
void EndSilence(double seconds);  // the server speaks again, after so long: what it says is handled next
void OnNamed(int id);             // by whatever the server tells of somebody
void OnList();                    // of monsters or players has come …
void OnListOfPeople();            // … or of people and things, whom the server needn't name: the game has kept them
void OnWord();                    // after each message: the first that comes late enough ends the roll
void ForgetRoll();                // the player has left the zone

}  // namespace CharacterManager
