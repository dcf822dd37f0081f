#include "player/player.h"

namespace PLAYER {

int account_uid = 0;
std::string account_id;
int current_character_uid = 0;
int current_character_Id = 0;
int CAPTCHA = 0;

bool AllLoginDone = false;

bool MapTransforming = false;
bool isEnterByTrigger = false;
int isAutoPathfinding = 0;
std::string autoPFTarget;
int autoPFType = 0;
Util::Vec2 autoDestination;
bool IsFindPathByJoystick = false;
int InTriangleIndex = -1;
engine::Vector3 input_point;

}  // namespace PLAYER
