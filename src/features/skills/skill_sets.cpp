/*
 * Looks up skills by bar slot or id in a map passed in, and keeps a list of ids meaning no skill.
 */
#include "features/skills/skill_sets.h"
#include "config/numbered_cells.h"

namespace SkillSets {

// The loop runs on after a match, so the last in the map's order wins.
Shared<SkillInfo> InSlot(const Skills& skills, int barSlot) {
  Shared<SkillInfo> found;
  for (auto& [id, skill] : skills)
    if (skill->Slot == barSlot) found = skill;
  return found;
}
bool IsEquipped(const Skills& skills, int id) {
  auto skill = skills.Find(id);
  return skill && (*skill)->IsEquipped();
}

bool EmptyIDs::Contains(int id) const { return id == PLAYER::EmptySkill || std::ranges::count(m_ids, id) > 0; }
void EmptyIDs::Read(const Row& row) {
  m_ids.clear();
  for (int i = 1, count = CountOfNumbered(row, "MaxEmptySkill"); i <= count; ++i)
    m_ids.push_back(row.GetInt("EmptySkill" + std::to_string(i)));
}

}  // namespace SkillSets
