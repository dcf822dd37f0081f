#pragma once
#include <memory>

#include "base/ordered_map.h"
#include "battle/local_server/skill.h"

namespace local_server {

// The skills of one unit, each with a level and a cool-down of its own.
class SkillManager {
 public:
  using Skills = OrderedMap<int, std::unique_ptr<Skill>>;
  const Skills& SkillList() const { return skillList; }
  Ptr<Skill> Get(int skillId) const;

  void BingSkillList(int skillId, int level, DateTime lastCast);  // throws for an id that the library lacks

  bool CheckCoolTime(int skillId);  // true when the skill is ready; then its cool-down starts anew
  void SetLastCastTime(int skillId);

  // While the animation of a skill plays, the unit starts no other: until 0.2 s before its end.
  void SetLastAnimTime(float seconds);
  bool CheckPlayAnimTime() const;

  // --- nothing in the game calls these
  // Puts other skills in the place of the first ones, with their levels and cast times.
  void ChangeAllSkillList(const List<int>& skillIds);
  void ChangeSkillList(int skillId, int newSkillId);

 private:
  Skills skillList;
  std::vector<std::unique_ptr<Skill>> m_replaced;  // buffs may still go back to them
  double lastAnimTime = 0;
  float playAnimTime = 0;
};

}  // namespace local_server
