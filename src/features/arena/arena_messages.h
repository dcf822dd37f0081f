#pragma once
#include <string>
#include <string_view>

#include "base/ref.h"

struct Actor_Info;

namespace NET {
int GetFirChallengeID();  // the actors of a watched fight: the left one,
int GetSecChallengeID();  // and the right one
}  // namespace NET

namespace NET::GAME_RES {

// A fighter of a watched fight, and whether it has won. Null for a damaged description or an unknown job.
base::Shared<Actor_Info> ParseReplyCharacterInfo(std::string_view info, bool isLeft, bool& win);

// --- nothing in the game calls these
void InitJJCSkill(int skill1, int skill2, int skill3);  // the player's three for the arena
// One of five levels by its number, else 1. A basic skill's number is its last digit; a combo has the mean of its two.
int GetLevel(int index, int level1, int level2, int level3, int level4, int level5);
int GetSkillLevel(int skillId, int level1, int level2, int level3, int level4, int level5);
std::string GetTimeFormat(std::string_view timeStr);             // "2017,3,5,14,7,9"
inline bool OnShowRuleDetail(std::string_view) { return true; }  // the rules come from the tables

}  // namespace NET::GAME_RES
