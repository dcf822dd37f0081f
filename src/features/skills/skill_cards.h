#pragma once
#include "features/skills/skill_info.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

// What the cards of single skills and of combos say: picture, name, level, time and effect.
class SkillCard : public View {
 protected:
  void Created() override;
  void ShowSkill(const SkillInfo& skill);
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
};

class ListItem_SkillBasicInfo final : public SkillCard {
 public:
  void OnInvalidate(const SkillInfo& skill);
};

// Also shows the two skills that make the combo.
class ListItem_SkillComboInfo final : public SkillCard {
 public:
  // --- nothing in the game calls this
  void OnInvalidate(const SkillInfo& skill);
};

// A small picture with a name. A touch opens the skill's card.
class ListItem_SkillSimpleIcon final : public View {
 public:
  void Init(int skillID, bool isLocked);
  void OnInvalidate();
  void OnClick();

 protected:
  void Created() override;

 private:
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Row mSkillData;
  bool mIsLock = true;
};
