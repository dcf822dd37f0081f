#pragma once
#include <cstdint>
#include <string>

#include "base/ref.h"
#include "config/vec2.h"
#include "engine/math.h"
#include "player/actor_info.h"

class Actor;
namespace Share {
class CardInfo;
}

// The player. Features add what is theirs in headers of their own.
namespace PLAYER {

extern int account_uid;
extern std::string account_id;
extern int current_character_uid;
extern int current_character_Id;  // of the player's actor in the zone
extern int CAPTCHA;               // handed out by one server, shown to the next

extern bool AllLoginDone;  // into the chat's channels

extern bool MapTransforming;  // between two maps
extern bool isEnterByTrigger;
extern int isAutoPathfinding;
extern std::string autoPFTarget;
extern int autoPFType;
extern Util::Vec2 autoDestination;
extern bool IsFindPathByJoystick;
extern int InTriangleIndex;          // below 0: off the walkable ground
extern engine::Vector3 input_point;  // touched last

base::Ref<Actor> CurrentActor();  // none while it isn't there
base::Ref<Actor_Info> CurrentActorInfo();
base::Ref<Share::CardInfo> GetCardByUID(std::uint64_t uid);  // from the bag, or none
base::Ref<Share::CardInfo> GetEquippedCard(int position);    // worn: 0 to 5 the battle pieces, 6 to 8 the badges
int CurrentSpeed();                                          // the speed attribute of the player's actor
bool JoystickEnabled();

// What the settings say is shown.
void CheckMaskALL(bool hideOthers);
void CheckMaskEff(bool hideEffects);
void CheckDisplayTeam(bool show);

}  // namespace PLAYER
