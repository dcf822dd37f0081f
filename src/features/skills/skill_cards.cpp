/*
 * Fills cards with a skill's texts and pictures. Created collects the labels and sprites below the
 * object, and later calls address them by name, so it must run before a card is filled. The two
 * larger cards share ShowSkill and add their own level; the small one keeps a row from Init and
 * reads it in OnInvalidate.
 */
#include "features/skills/skill_cards.h"

#include "config/rows.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/skills/panel_skill_detail_info.h"
#include "ui/icons.h"
#include "ui/ui.h"

COMPONENT(ListItem_SkillBasicInfo)
COMPONENT(ListItem_SkillComboInfo)
COMPONENT(ListItem_SkillSimpleIcon)

static std::string CardLevelText(int level) { return TEXT::MESSAGE("SKILLUP_LEVEL") + std::to_string(level); }

void SkillCard::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
}
// Leaves "Lv" to the caller, since a combo works out its level from its parts.
void SkillCard::ShowSkill(const SkillInfo& skill) {
  mLabels["Name"]->SetText(skill.skillName);
  mLabels["Des"]->SetText(SkillDescriptionParser::GetDescription(skill));
  mLabels["CD"]->SetText(TEXT::MESSAGE("SKILLCD") + std::to_string(skill.totalCooltime));
  UI::UpdateItemIconSprite(mSprites["Final"], skill.AtlasName, skill.icon);
}

void ListItem_SkillBasicInfo::OnInvalidate(const SkillInfo& skill) {
  ShowSkill(skill);
  mLabels["Lv"]->SetText(CardLevelText(skill.Level));
}

void ListItem_SkillComboInfo::OnInvalidate(const SkillInfo& skill) {
  ShowSkill(skill);
  UI::UpdateItemIconSprite(mSprites["Direction"], skill.AtlasName, "Img_JianTou");
  int ids[2];
  SkillInfo::GetBasicIDsFromComboSkillID(skill.skillID, ids[0], ids[1]);
  int levels = 0;
  for (int i : {0, 1}) {
    // Both parts must be among PLAYER::mBasicSkills, for an ID that isn't there yields null.
    auto part = PLAYER::GetSkillInfoByID(ids[i]);
    const std::string number = std::to_string(i + 1);
    UI::UpdateItemIconSprite(mSprites["Skill" + number], part->AtlasName, part->icon);
    mLabels["Lv" + number]->SetText(CardLevelText(part->Level));
    levels += part->Level;
  }
  // The average of both parts, rounded down: levels 3 and 4 show 3.
  mLabels["Lv"]->SetText(CardLevelText(levels / 2));
}

void ListItem_SkillSimpleIcon::Created() {
  mLabels = UI::GetUIElement<Label>(object);
  mSprites = UI::GetUIElement<Sprite>(object);
  Clicks({{"edge", &ListItem_SkillSimpleIcon::OnClick}});
}
void ListItem_SkillSimpleIcon::Init(int skillID, bool isLocked) {
  mSkillData = SkillRow(skillID);
  mIsLock = isLocked;
}
void ListItem_SkillSimpleIcon::OnInvalidate() {
  UI::UpdateItemIconSprite(mSprites["icon"], mSkillData.Get("AtlasName"), mSkillData.Get("icon"));
  mLabels["name"]->SetText(mSkillData.Get("SkillName"));
  mLabels["status"]->SetEnabled(mIsLock);
  // The lock picture is optional, unlike the label "status".
  if (auto& lock = mSprites["lock"]) lock->SetEnabled(mIsLock);
}
void ListItem_SkillSimpleIcon::OnClick() {
  // Shows the skill at level 1, whatever level the player has reached.
  UI::SetVisiblePanel<Panel_SkillDetailInfo>(true)->Show(Make<SkillInfo>(mSkillData.ID(), 1));
}
