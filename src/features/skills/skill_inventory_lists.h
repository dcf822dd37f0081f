#pragma once
#include <vector>

#include "features/skills/skill_inventory_cells.h"

class ListItem_SkillBasicInfo;

// The player's basic skills, in the order of their slots.
class SkillInventoryLeftPanel final : public View {
 public:
  bool LevelUpMode = false;
  void OnInvalidate();

 protected:
  void Created() override;

 private:
  std::vector<Ref<ListItem_SkillInventoryItem>> mItems;
};

// The combos that they make.
class SkillInventoryRightPanel final : public View {
 public:
  bool LevelUpMode = false;
  void OnInvalidate();

 protected:
  void Created() override;

 private:
  std::vector<Ref<ListItem_SkillInventoryItem>> mItems;
};

// The skill bar. Its places open with the level of the player and the rank of its job.
class SkillInventorySlots final : public View {
 public:
  bool LevelUpMode = false;
  void OnInvalidate();
  static int OpenCount(int playerLevel, int jobLevel);

 protected:
  void Created() override;

 private:
  Ref<ListItem_SkillInventorySlot> m_slots[3];
};

// The page that explains a skill. A touch on it closes it.
class SkillDetailInfo final : public View {
 public:
  void OnInvalidate(Shared<SkillInfo> skill);  // null: hides the page
  void EnableMask(bool isEnabled) { mMask->SetActive(isEnabled); }
  void OnMaskClick();

 protected:
  void Created() override;

 private:
  Ref<ListItem_SkillBasicInfo> mBasic;
  Ref<Object> mMask;
};
