#include "player/zone_visit.h"

namespace PLAYER {

bool SendTriggerWrap = false;
float LastSendTrigger = -10, SendTriggerDelta = 2;
bool AutoCommitQuest = false;
float SkillAndFindTouchTime = 0;
bool IsFromArena = false, IsFromWonder = false, IsFromRunFor = false;
int ShowDungeonMapID = 0;

}  // namespace PLAYER
