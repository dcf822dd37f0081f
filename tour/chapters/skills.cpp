// Skills: on the role screen, as the set for the arena, and the screens that no other one leads to.
#include "features/skills/panel_skill_details.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_slots.h"
#include "tour/chapter.h"

namespace tour {
namespace {

void ReadTheSkillsOfTheJobs() {
  Tap("Widget_Hud_Player/Texture_job");
  Tap("Widget_Action_new/Sprite_Char");
  Tap("Panel_RoleInfo/Tab2");
  WaitFor("Panel_RoleInfo/Panel_JobSkillPreview");
  Picture("the tree of jobs and their skills");
  Hold("Panel_SkillPreview/ListItem_SkillItem#1/Label_Name", 1);
  Expect("a skill's card goes with the finger", [] { return !Sees("Panel_SkillDetailInfo"); });
  CloseScreens();
}

void ArrangeTheSetOfTheArena() {
  Tap("Widget_Hud_Player/Texture_job");  // folds its menu
  Tap("Widget_Function/Sprite_Arena");
  Tap("Panel_Arena/Sprite_Skills");
  Picture("the combos");
  Tap("Panel_SkillOP/ComboSkill/Combo2/Sprite_Icon");
  Picture("a combo explained");
  Tap("Panel_SkillOP/SkillDetailInfo/Sprite_InfoMask");
  Drag("Panel_SkillOP/ComboSkill/Combo2/Sprite_Icon", "Panel_SkillOP/Slot1/Sprite_Icon");
  Expect("a combo is chosen for the arena", [] {
    const auto first = PLAYER::GetInventoryEquippedSkill(0);
    return first && SkillInfo::IsComboSkill(first->skillID);
  });
  Tap("Panel_SkillOP/BasicSkill/Basic3/Sprite_Icon");
  Picture("the skills for the arena");
  TapOutside();
  WaitUntilGone("Panel_SkillOP");
  CloseScreens();
}

const Chapter skillsChapter("skills", {},
                            {{"the role screen", ReadTheSkillsOfTheJobs},
                             {"the arena's set", ArrangeTheSetOfTheArena}});

void ShowCard(int skill) { OpenSkillDetail(Make<SkillInfo>(skill, 1), Panel_BaseSkillDetail::STATE::HIDE, {}, 80); }
int SkillIn(int slot) { return PLAYER::GetBasicSkillInfoBySlot(slot)->skillID; }

// Only the older skill bar opens the two cards, and only a screen that the bar itself opens brings it up.
const NoWayTo screens[] = {
    NoWayTo("Panel_SkillSlot"),
    NoWayTo("Panel_BasicSkillDetail", [] { ShowCard(SkillIn(0)); }),
    NoWayTo("Panel_ComboSkillDetail", [] { ShowCard(SkillInfo::CalComboSkillID(SkillIn(0), SkillIn(1))); }),
    NoWayTo("Panel_DarkMask"),
    NoWayTo("Panel_SkillMask"),
};

}  // namespace
}  // namespace tour
