#pragma once
#include <string>

struct PKS_ZC_POWER;

// The player's combat power.
namespace PLAYER {

extern int Power;    // as last shown; 0: not known yet
void ForgetPower();  // of a character that leaves
void UpdateBattlePower(const PKS_ZC_POWER& m);
void ShowBattlePower();                       // shows a change held back until the pet screen's first animation ended
void ShowBattlePower(int before, int after);  // a note on the HUD that it rises or falls

std::string GetTargetName(int id);  // of a reward: a currency, an item or a pet

}  // namespace PLAYER
