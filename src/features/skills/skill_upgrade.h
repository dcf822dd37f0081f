#pragma once
#include "base/callback.h"
#include "features/skills/skill_info.h"

// What a skill's next level takes, and the requests for it.
namespace PLAYER {

bool JudgeSkillUpgradeMoney(int gold, int skillLevel);
bool JudgeSkillUpgradeLevel(int playerLevel, int skillLevel);
bool JudgeSkillUpgrade(int gold, int playerLevel, int skillLevel);
bool JudgeSkillUpgrade(const SkillInfo& skill);  // with the gold and the level of the player
int GetSkillUpgradeNeededMoney(int skillLevel);

// A skill at its top goes on as the next one: once the player's job allows that, and for books.
bool JobAllowsNextSkill(const SkillInfo& skill);
bool HasBooksFor(const SkillInfo& skill);

using LevelUpCB = base::Callback<void()>;
extern LevelUpCB SkillLevelUpCB;  // of the latest request
void RequestSkillLevelUp(int skillID, LevelUpCB done);
void OnSkillLevelUp();

// --- nothing in the game calls this
inline bool SkillUpgradeRedDot() { return false; }  // the dot comes from the node "Skill" instead

}  // namespace PLAYER
