#pragma once
#include "features/quests/guide_hook.h"
#include "features/skills/skill_info.h"
#include "ui/elements.h"
#include "ui/view.h"

namespace engine {
class Collider;
class DragItem;
class Label;
class PressScale;
class Sprite;
}  // namespace engine

// A place of the skill bar. A tap uses the skill, holding it opens the skill screen; an empty place takes the first
// skill that is free.
class ListItem_SkillIcon final : public View {
 public:
  Shared<SkillInfo> Skill;  // or null
  int EquippedSlotID = -1;  // from 0
  static GuideCallBackWrapper GuideDoneList;

  void OnInvalidate(Shared<SkillInfo> skill, int slot, bool isInventoryMode);
  bool IsOnCD() const { return mIsCooltime; }
  void SetIsOnCD(bool isCooling) { mIsCooltime = isCooling; }
  void Process();  // every frame while it cools down

  void OnDragDropStart();
  void OnDragDropRelease();

  // --- nothing in the game calls these
  void CoolParts();  // the skills of which a combo is made need their time too
  void SetPressStatus(bool isOn);
  void Lock(bool isLocked);
  bool GetLockStatus() const;
  void AutoCastSkill();

 protected:
  void Created() override;
  void Pressed(bool down) override;
  void PressLost() override { mIsLongPress = false; }
  void PhysicsStep() override;
  void Clicked() override;

 private:
  void SetEmptySkill();
  void ShowDetails();
  void OpenSkills();
  void Equip();
  void Cast();
  Routine CastLater(float delay);

  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<DragItem> mDrag;
  Ref<PressScale> mScale;
  Ref<Collider> mCollider;
  int mCanUsedIndex = -1;  // the skill that an empty place offers
  bool mIsEventoryMode = false, mIsCooltime = false, mIsLongPress = false;
  double mPressStart = 0;
};

// The last place of a list of skills, with a hint.
class ListItem_SkillLastSlotIcon final : public View {
 public:
  enum class ICONSTATE { NONE, BASIC, COMBO, BASIC_LOCK };

  // --- nothing in the game calls these
  void OnInvalidate();
  void SetClickable(bool isClickable);
  void SetState(int state);  // others change nothing

 protected:
  void Created() override;

 private:
  UI::Elements<Label> mLabels;
  UI::Elements<Sprite> mSprites;
  Ref<Collider> mCollider;
  ICONSTATE mState = ICONSTATE::NONE;
};
