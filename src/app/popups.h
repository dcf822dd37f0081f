#pragma once
#include <string>
#include <vector>

#include "engine/core/routine.h"

// Actions that run some time after they are requested: after a while, or when the player, a screen or some data is
// there. They run on the game manager, so the object that requested them may be gone by then.
namespace GameManager {

// --- Lines and toasts
struct Gain {
  std::string name, count;
};
void DoMsg(std::vector<Gain> gains);  // shows one a second
void UpdateMsgDetail(std::vector<Gain> gains, float delay);
void DoMsgDiamond(std::string text, float delay);
void DoTradeComplete(float delay);
void GetGoddessSuccess();

// --- Auto hunt goes on by itself when the player has been idle for a while
void AutoHuntTimer();
void StopAutoHuntTimer();

// --- Others
extern bool CanInvite;        // into the team; not again for a while after InviteTimer
void CheckTeamHelp();         // repeats a call for help when nobody has come
void DungeonResPanel();       // the cards, once the result has been shown
void RemoveCampBuildQuest();  // once it exists

inline constexpr const char* OfCharacter = "of the character";  // the name of routines that EndWaits ends
void EndWaits();  // ends all that still waits for something of this character; ClearSaveInfo calls it

// --- nothing in the game calls this
void InviteTimer();

}  // namespace GameManager
