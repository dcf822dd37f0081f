#pragma once
#include "engine/controls/drag_item.h"
#include "features/skills/skill_info.h"

class ListItem_SkillIcon;
class ListItem_SkillInventoryItem;
class ListItem_SkillInventorySlot;
struct GuideCallBackWrapper;

// A skill's picture that can be taken along: a copy follows the finger, and ends where it is let go.
class SkillDrag : public DragItem {
 public:
  void OnDragStart() override;
  void OnDragDropCancel() override;

  // --- nothing in the game calls these
  // The skill that a place of the bar would hold after `src` was dropped there.
  static int CalTargetSkillID(const SkillInfo& src, Ptr<const SkillInfo> target);
  static int GetTargetSkillID(int targetESlotID, const SkillInfo& srcInfo);

 protected:
  virtual Vector3 CopyOffset() const { return {}; }
  virtual void Begin(SkillDrag& /*source*/) {}  // on the copy
};

// From the list of skills onto a place of the bar: takes the place, or makes a combo with the skill there.
class DragDropSkillItem final : public SkillDrag {
 public:
  static GuideCallBackWrapper GuideDoneList;
  void OnDragDropMove(Vector3 delta) override;
  void OnDragDropRelease(Ptr<Object> surface) override;

 protected:
  Vector3 CopyOffset() const override { return {0, 0, -100}; }
  void Begin(SkillDrag& source) override;

 private:
  bool Drop(ListItem_SkillInventorySlot* place);  // false when it was refused
  Shared<SkillInfo> mSkillInfo;
};

// From one place of the bar to another, or off it.
class DragDropSkillSlot final : public SkillDrag {
 public:
  static GuideCallBackWrapper GuideDoneList;
  void OnDragDropRelease(Ptr<Object> surface) override;

 protected:
  Vector3 CopyOffset() const override { return {0, 0, -100}; }
  void Begin(SkillDrag& source) override;

 private:
  Shared<SkillInfo> mSkillInfo;
};

// The same on the skill bar of the zone.
class UI_DragDropSkill final : public SkillDrag {
 public:
  void OnDragDropRelease(Ptr<Object> surface) override;
  void OnDragDropCancel() override;

 protected:
  void Begin(SkillDrag& source) override;

 private:
  Ref<ListItem_SkillIcon> mBaseSkillIcon;  // from which it was taken
};

// Can be taken, but nowhere put down.
class UI_DragDropSkills final : public SkillDrag {
 public:
  void OnDragDropRelease(Ptr<Object> surface) override;
};
