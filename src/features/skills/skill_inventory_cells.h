#pragma once
#include "features/skills/skill_info.h"
#include "ui/elements.h"
#include "ui/view.h"

class Panel_SkillOP;
namespace engine {
class Collider;
class DragItem;
class Label;
class Sprite;
}  // namespace engine

// A skill of the player that can be dragged onto the skill bar or, in the other mode, raised by a touch.
class ListItem_SkillInventoryItem final : public View {
 public:
  int ComboIndex = -1;                        // of the template: above 0 for combos
  int UnLockLevel = -1, JobUnLockLevel = -1;  // of the template: what the player and its job need
  bool LevelUpMode = false;
  Shared<SkillInfo> Skill;  // or null
  void OnInvalidate(Shared<SkillInfo> skill);
  void OnClick();

 protected:
  void Created() override;
  void Frame() override;

 private:
  bool IsCombo() const { return ComboIndex > 0; }
  std::string Missing() const;
  void ShowTexts();
  void ShowCost();
  Routine Flash();

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Object> Equipped, m_chosen;
  Ref<Panel_SkillOP> m_screen;
  Ref<DragItem> mDrag;
  Ref<Collider> mCollider;
  bool mCanLevelUp = false;
};

// A place of the skill bar.
class ListItem_SkillInventorySlot final : public View {
 public:
  enum class STATE { NONE, EQUIPPED };
  STATE State = STATE::NONE;
  int EquippedSlotID = -1;  // of the template: as requests count them, from 1
  bool LevelUpMode = false;
  Shared<SkillInfo> Skill;  // or null
  void OnInvalidate(Shared<SkillInfo> skill);
  void OnClick();
  void PlaySkillCombo();  // two skills have become one here

 protected:
  void Created() override;
  void Frame() override;

 private:
  UI::Elements<Sprite> mSprites;
  Ref<DragItem> mDrag;
};
