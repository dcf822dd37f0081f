#pragma once

// After a lost connection the server names everybody in the zone anew. Whoever it leaves out has gone: a monster has
// fallen, and its death counts. If it sends no lists, but names actors one by one, missing monsters just go.
namespace CharacterManager {

void CallTheRoll();               // the player is back, and nobody has been named yet
void EndSilence(double seconds);  // the server speaks again, after so long; its message is handled next
void OnNamed(int id);             // by AddActor: the server has announced that actor
void OnList();                    // a list of monsters or players …
void OnListOfPeople();            // … or of people and things; it may not come, as the game has kept them
void OnWord();                    // after each message: the first that comes late enough ends the roll
void ForgetRoll();                // the player has left the zone

}  // namespace CharacterManager
