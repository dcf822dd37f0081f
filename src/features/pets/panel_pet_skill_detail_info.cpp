/*
 * Fills a tip with the icon, name, cooldown and description from a skill's row. OnPress is the
 * entrance for icons and serves both the press and the release.
 */
#include "features/pets/panel_pet_skill_detail_info.h"

#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/pets/pet_info_new.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(Panel_PetSkillDetailInfo)

void ShowPetSkillIcon(Ptr<Sprite> icon, int skillId) {
  Row skill = SkillRow(skillId);
  // Blanked first, so that the picture of the previous skill can't stay behind.
  icon->SetSpriteName("");
  UI::UpdateItemIconSprite(icon, skill.Get("AtlasName"), skill.Get("icon"));
}

void Panel_PetSkillDetailInfo::OnPress(bool down, int skillId, Vector2 place) {
  // A release and a skill without a row end the same way, so a tip left open is hidden in both
  // cases.
  if (!down || !SkillRow(skillId)) return UI::HidePanel<Panel_PetSkillDetailInfo>();
  auto tip = UI::GetPanel<Panel_PetSkillDetailInfo>();
  // Filled and placed before it is shown, so the tip doesn't appear with the last skill or in the
  // last place.
  tip->Fill(skillId);
  tip->SetPosition(place);
  tip->SetVisible(true);
}

void Panel_PetSkillDetailInfo::OnAwake() {
  UI::AddPanel(this);
  SetShowPosition({-343.3f, -51.9f});
}

void Panel_PetSkillDetailInfo::Init(const PetInfoNew& info) { Fill(info.skillId1()); }
void Panel_PetSkillDetailInfo::InitHatch(const PetInfoNew& info) { Fill(info.HatchSkill()); }

void Panel_PetSkillDetailInfo::Fill(int skillId) {
  Row skill = SkillRow(skillId);
  ShowPetSkillIcon(Child<Sprite>("Sprite_Final"), skillId);
  Child<Label>("Label_Name")->SetText(skill.Get("SkillName"));
  Child<Label>("Label_CD")->SetText(TEXT::MESSAGE("SKILLCD") + skill.GetString("CoolTime"));
  Child<Label>("Label_Des")->SetText(skill.Get("description"));
}
