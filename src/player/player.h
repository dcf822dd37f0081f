#pragma once
#include <string>

#include "base/date_time.h"
#include "base/ref.h"
#include "config/vec2.h"
#include "engine/core/math.h"

class Actor;
class DataList;
class Nature;
struct Actor_Info;

// All that is known of the player: one store, which the server's messages fill and every screen reads. Each subject has
// a header of its own beside this one, and each feature adds its own part in its own folder.
namespace PLAYER {

// --- who plays
extern int account_uid;
extern std::string account_id;
extern int current_character_uid;  // of the character, for ever
extern int current_character_Id;   // of its actor in this zone
extern std::string faceUrl;
extern int CAPTCHA;  // handed out by one server, shown to the next
extern int GameServerID;
extern std::string GameServerName;
extern base::DateTime createPlayerTime;  // when the character was made
extern bool AllLoginDone;                // into the chat's channels

base::Ref<Actor> CurrentActor();              // null while it isn't there
base::Shared<Actor_Info> CurrentActorInfo();  // known a little earlier than the actor
base::Ptr<::Nature> Nature();
int CurrentSpeed();  // the speed attribute of the player's actor

// --- where
extern int Channel, TotalChannel;
extern int DungeonUid;         // of the dungeon that the player is in
extern bool MapTransforming;   // between two maps
extern bool isEnterByTrigger;  // the way leads through a gate: there the player looks ahead, elsewhere at the camera
extern int InTriangleIndex;    // below 0: off the walkable ground

// --- where to, as actors/own_way.h keeps it: here it can only be read
extern const bool& isAutoPathfinding;  // a way that the server finds is being walked, or will be after loading
extern const std::string& autoPFTarget;
extern const int& autoPFType;  // a PathTarget
extern const Util::Vec2& autoDestination;
bool IsFindPathInClient();  // a way that the game has found is being walked

void EnterMap_AfterOnce();  // with every answer to entering a zone
void SaveCurPlayerDir();    // the player's next model will face the same way
extern bool petFlag;
extern int saveLookAngle;  // degrees; counts while petFlag is set

base::Ptr<const DataList> GameConfig();
float Discount();

// --- nothing in the game reads this
constexpr bool IsFindPathByJoystick = false;  // the stick leads straight on

}  // namespace PLAYER
