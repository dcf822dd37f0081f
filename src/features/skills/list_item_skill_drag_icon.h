#pragma once
#include "features/skills/skill_info.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Collider;
class DragItem;
class Label;
class Sprite;
}  // namespace engine

// A skill in a list: what it does, whether it is on the bar or can be raised. A touch opens its card.
class ListItem_SkillDragIcon final : public View {
 public:
  enum class ICONSTATE { NONE, BASIC_LOCK, BASIC_EQUIPPED, BASIC_UNEQUIPPED, COMBO };
  Shared<SkillInfo> Skill;  // or null
  void OnBtnClick();

  // --- nothing in the game calls these
  void OnInvalidate(Shared<SkillInfo> skill, bool isCombo);
  void OnInvalidate(Shared<SkillInfo> skill, std::string_view secSkillName);  // already joined with that one
  void SetSkillEvent(bool isEvent) { mIsEvent = isEvent; }
  void EnableSkillIcon();  // it needs its time from now on
  bool CanDrag() const;

 protected:
  void Created() override;

 private:
  static ICONSTATE StateOf(const SkillInfo* skill, bool isCombo);
  void Draw();
  void DrawCommon();
  void ShowTime();
  void ShowStatus(const std::string& text);
  void ShowLevel(int level);
  void CheckEvent();
  void DrawCombo();
  Vector3 GetIconUIPosition() const;

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Collider> mCollider;
  Ref<DragItem> mDrag;
  ICONSTATE mState = ICONSTATE::NONE;
  bool mIsEvent = false;  // it can be raised
};
