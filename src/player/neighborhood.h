#pragma once
#include "base/ref.h"

class Actor;

// Other players' characters and pets around the player. In a crowd only some are shown: the first that came.
namespace PLAYER {

extern bool IsMaskAll, eff_mask;  // settings: hide other players, hide effects
void CheckMaskALL(bool hideOthers);
bool HidesOthers();  // but never the one whom the player duels with
void CheckMaskEff(bool hideEffects);

void AddNeighbor(Actor& actor);
void RemoveNeighbor(Actor& actor);
void ClearNeighbors();
bool GetMark();  // one more may be shown
bool GetMark_Town();

}  // namespace PLAYER
