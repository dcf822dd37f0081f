#pragma once
#include <vector>

#include "features/skills/skill_info.h"

// What the player's skills in the zone and those for the arena have in common.
namespace SkillSets {

using Skills = base::OrderedMap<int, base::Shared<SkillInfo>>;      // by skill id
base::Shared<SkillInfo> InSlot(const Skills& skills, int barSlot);  // the latest of several; or none
bool IsEquipped(const Skills& skills, int id);

// The ids that stand for no skill.
class EmptyIDs {
 public:
  int First() const { return m_ids.empty() ? PLAYER::EmptySkill : m_ids.front(); }
  bool Contains(int id) const;

  // --- nothing in the game calls this
  void Read(const Row& row);

 private:
  std::vector<int> m_ids;
};

}  // namespace SkillSets
