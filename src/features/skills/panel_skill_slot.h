#pragma once
#include <vector>

#include "features/skills/list_item_skill_icon.h"
#include "ui/panel.h"

// The skill bar at the right edge of the zone: up to three skills, and the button that attacks.
class Panel_SkillSlot final : public IPanel {
 public:
  bool mIsEventoryMode = false;  // its skills can be looked at and dragged instead of used
  void OnAwake() override;
  void OnOpen() override { Invalidate(); }
  void OnInvalidate() override;
  void OnUpdate() override;

  Ptr<ListItem_SkillIcon> Icon(int slot) const;  // or null
  void EndCooling(int slot);

  void OnBtnClick();
  void OnBtnPress(Ptr<Object> button, bool isPressed);

  // --- nothing in the game calls these
  void SetEquipSlotSkillIsCooltime(int skillID);  // its time begins
  void OnCleanClick();                            // takes every skill off
  void LockSkillIcon(int slot, bool isLocked);
  bool GetIconLock(int slot) const;
  static void SearchNPC();  // turns to the nearest one that talks

 private:
  void UpdateSkillSlotCnt();
  void UpdateState();
  void CheckAttackLongPress();
  std::vector<Ref<ListItem_SkillIcon>> mESkillSlots;  // by slot of the bar
  Ref<Object> mEquipSlotRoot;
  Ref<Sprite> mLockBtn;
  float mPressTime = 0;
  bool mCheckBeign = false;  // the button is held, and not yet for long
};
