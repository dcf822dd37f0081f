#include "login/session.h"

namespace PLAYER {

int ChatServerID = 101, PayServerID = 101, current_channel_Id = 0;
std::string IDFA;
Row actorData;
bool InitFinish = false, NeedAutoLogin = false;
bool EnterFromWorld = false, EnterWorldMap = false;
int PassWorldMapNum = 0;

}  // namespace PLAYER
