// Which skills of the player's bar can be raised.
#include "features/skills/skill_slots.h"
#include "features/skills/skill_upgrade.h"
#include "notify/red_checks.h"
#include "player/actor_info.h"
#include "player/currencies.h"
#include "player/player.h"

static void Rate(SkillInfo& skill) {
  const int playerLevel = PLAYER::CurrentActorInfo()->level;
  // At the top of a skill the next step is a break-through, which takes an item in place of gold.
  const bool isTop = skill.Level >= skill.MaxLevel;
  skill.LevelUpGoldPass = isTop || PLAYER::JudgeSkillUpgradeMoney(PLAYER::HeldCoin(CurrenciesType::GOLD), skill.Level);
  skill.UpgradePass = !isTop || (PLAYER::JobAllowsNextSkill(skill) && PLAYER::HasBooksFor(skill));
  skill.LevelUpLevelPass = PLAYER::JudgeSkillUpgradeLevel(playerLevel, skill.Level);
  skill.LevelUpMaxPass = skill.Level <= skill.MaxLevel && skill.LevelUpLevelPass;
}

void RedChecks::Skills() {
  auto& node = RedEventManager::Node("Skill");
  for (int slot = 0; slot <= PLAYER::MedicineSlot; ++slot) {
    auto skill = PLAYER::GetBasicSkillInfoBySlot(slot);
    const bool canRise = skill && !skill->IsLocked && !skill->IsMedicine;  // the skill list omits medicine
    if (canRise) Rate(*skill);
    node.Set("Skill" + std::to_string(slot + 1), canRise && skill->LevelUpGoldPass && skill->LevelUpLevelPass &&
                                                     skill->UpgradePass && skill->LevelUpMaxPass);
  }
  RedEventManager::Node("TopSkill").Set("Skill", node.Any());
  RedEventManager::Node("PlayerHud").Set("Skill", node.Any());
}
