/*
 * Shows or hides the card of one skill; a null skill also takes away the mask, which Show never
 * switches back on by itself.
 */
#include "features/skills/panel_skill_detail_info.h"

#include "engine/core/describe.h"
#include "ui/ui.h"

COMPONENT(Panel_SkillDetailInfo)

void Panel_SkillDetailInfo::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({-100, 0});
  mBasic = Child<ListItem_SkillBasicInfo>("Basic");
  mMask = Child("Sprite_InfoMask");
  Clicks({{"InfoMask", &Panel_SkillDetailInfo::OnMaskClick}});
}
void Panel_SkillDetailInfo::Show(Shared<SkillInfo> skill) {
  mBasic->object->SetActive(bool(skill));
  if (skill) mBasic->OnInvalidate(*skill);
  else EnableMask(false);
}
