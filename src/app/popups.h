#pragma once
#include <string>
#include <vector>

#include "engine/core/routine.h"

// What comes a little later than the moment in which somebody asks for it: after a while, or when the player, a screen
// or some data is there. It runs on the game manager, so whoever asked may be gone by then.
namespace GameManager {

// --- Lines and toasts
struct Gain {
  std::string name, count;
};
void DoMsg(std::vector<Gain> gains);  // one a second
void UpdateMsgDetail(std::vector<Gain> gains, float delay);
void DoMsgDiamond(std::string text, float delay);
void DoTradeComplete(float delay);
void GetGoddessSuccess();

// --- Auto hunt goes on by itself when the player has been idle for a while
void AutoHuntTimer();
void StopAutoHuntTimer();

// --- Others
extern bool CanInvite;        // into the team; not again for a while after InviteTimer
void CheckTeamHelp();         // asks again when nobody has come
void DungeonResPanel();       // the cards, once the result has been shown
void RemoveCampBuildQuest();  // once it is there

inline constexpr const char* OfCharacter = "of the character";  // the name of such routines as EndWaits ends
void EndWaits();  // ends all that still waits for something of this character; ClearSaveInfo calls it

// --- nothing in the game calls this
void InviteTimer();

}  // namespace GameManager
