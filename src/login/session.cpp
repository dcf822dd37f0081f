/*
 * Defines the values shared between login and world, and resets the map count, the power and both
 * recharge marks when CharacterEnd runs.
 */
#include "login/session.h"

#include "app/steps.h"
#include "features/recharge/recharge_steps.h"
#include "player/power.h"

namespace PLAYER {

int ChatServerID = 101, PayServerID = 101, current_channel_Id = 0;
std::string IDFA;
Row actorData;
bool InitFinish = false, NeedAutoLogin = false;
bool EnterFromWorld = false, EnterWorldMap = false;
int PassWorldMapNum = 0;

}  // namespace PLAYER

void CharacterEnd::Progress() {
  PLAYER::Power = PLAYER::PassWorldMapNum = 0;
  PLAYER::FinishFirRecharge = PLAYER::FinishSecRecharge = false;
}
