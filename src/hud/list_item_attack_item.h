#pragma once
#include "features/skills/skill_info.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// One skill button of the attack panel.
class ListItem_AttackItem final : public View {
 public:
  Shared<SkillInfo> Skill;  // the one on the button
  void Init(Shared<SkillInfo> skill);
  void SkillIconClick() { OnClickNormalSkill(); }
  void OnClickNormalSkill();
  void Process(float deltaTime);  // every frame while the skill needs its time
  void AutoCastSkill();           // as soon as the running attack can be broken off

 protected:
  void Created() override;

 private:
  Routine OnClickSkill_Delay(float delaytime);
  Routine Press();
  void SearchAndMove(const Row& skill);
  Ref<Sprite> mIcon, mCD, m_ring;
  Ref<Label> mLockTitle, m_time;
  Ref<Object> m_ready;  // the flash at the end
  int m_seconds = -1;   // shown on the button
};
