#pragma once
#include "features/skills/skill_cards.h"
#include "ui/panel.h"

// A card that explains one skill.
class Panel_SkillDetailInfo final : public IPanel {
 public:
  void OnAwake() override;
  void Show(Shared<SkillInfo> skill);  // null: hides the card
  void EnableMask(bool isEnabled) { mMask->SetActive(isEnabled); }
  void OnMaskClick() { SetVisible(false); }

 private:
  Ref<ListItem_SkillBasicInfo> mBasic;
  Ref<Object> mMask;
};
