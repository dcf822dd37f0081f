#pragma once
#include <string>

#include "config/data_list.h"

// What the client remembers on the way from the login into the world.
namespace PLAYER {

extern int ChatServerID, PayServerID;  // of the chosen server
extern int current_channel_Id;         // the requested one; the zone server says where the player really is
extern std::string IDFA;               // this device
extern Row actorData;                  // of the table "Job": the character that was sent into the world

extern bool InitFinish;     // the channel has named its server once
extern bool NeedAutoLogin;  // the login screen logs in by itself, once

extern bool EnterFromWorld;  // the next map is the first of this visit
extern bool EnterWorldMap;   // a map was entered, and the loading screen hasn't read this yet
extern int PassWorldMapNum;  // maps since the visit began

}  // namespace PLAYER
