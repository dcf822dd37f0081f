/*
 * Fills the parts of the skill screen: basic skills, combos, the bar and the page of details. Each
 * list finds its cells by numbered child names when created, and on a redraw hands every cell it
 * refreshes the mode and then its skill. The list of basic skills also tells the screen whether
 * anything can be raised.
 */
#include "features/skills/skill_inventory_lists.h"

#include "engine/core/describe.h"
#include "features/skills/panel_skill_op.h"
#include "features/skills/skill_cards.h"
#include "features/skills/skill_inventory.h"
#include "features/skills/skill_upgrade.h"
#include "login/session.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "ui/ui.h"

COMPONENT(SkillInventoryLeftPanel)
COMPONENT(SkillInventoryRightPanel)
COMPONENT(SkillInventorySlots)
COMPONENT(SkillDetailInfo)

void SkillInventoryLeftPanel::Created() {
  // Child names count from 1 and slots from 0, so "Basic1" shows slot 0. The medicine in slot 5
  // has no row.
  for (int i = 1; i <= 5; ++i) mItems.push_back(Child<ListItem_SkillInventoryItem>("Basic" + std::to_string(i)));
}
void SkillInventoryLeftPanel::OnInvalidate() {
  const int open = PLAYER::GetBasicUnlockCnt(PLAYER::CurrentActorInfo()->level);
  bool canRaise = false;
  for (int i = 0; i < std::ssize(mItems); ++i) {
    // The number of opened skills serves as a limit on slots: with 3 open, rows 0 to 2 get their
    // skills and the others null.
    auto skill = i < open ? PLAYER::GetBasicSkillInfoBySlot(i) : nullptr;
    auto& item = mItems[static_cast<std::size_t>(i)];
    // The mode must be set first, because the cell reads it inside OnInvalidate.
    item->LevelUpMode = LevelUpMode;
    item->OnInvalidate(skill);
    canRaise |= skill && PLAYER::JudgeSkillUpgrade(*skill);
  }
  UI::GetPanel<Panel_SkillOP>()->SetBtnEvent(canRaise);
}

void SkillInventoryRightPanel::Created() {
  // Five basic skills form 5 * 4 / 2 = 10 pairs, one row for each.
  for (int i = 1; i <= 10; ++i) mItems.push_back(Child<ListItem_SkillInventoryItem>("Combo" + std::to_string(i)));
}
void SkillInventoryRightPanel::OnInvalidate() {
  auto combos = PLAYER::GetInventoryComboSkillsArray();
  for (int i = 0; i < std::ssize(mItems); ++i) {
    auto& item = mItems[static_cast<std::size_t>(i)];
    item->LevelUpMode = LevelUpMode;
    item->OnInvalidate(i < combos.Count() ? combos[i] : nullptr);
  }
}

void SkillInventorySlots::Created() {
  for (int i = 0; i < 3; ++i) m_slots[i] = Child<ListItem_SkillInventorySlot>("Slot" + std::to_string(i + 1));
}
int SkillInventorySlots::OpenCount(int playerLevel, int jobLevel) {
  // The stricter of the two limits wins. Player level 13 allows three places, but with job level 2
  // two are open; player level 4 with job level 3 opens one.
  const int byLevel = playerLevel < 3 ? 0 : playerLevel < 5 ? 1 : playerLevel < 13 ? 2 : 3;
  const int byJob = jobLevel < 2 ? 0 : jobLevel < 3 ? 2 : 3;
  return std::min(byLevel, byJob);
}
void SkillInventorySlots::OnInvalidate() {
  const int open = OpenCount(PLAYER::CurrentActorInfo()->level, PLAYER::actorData.GetInt("Level"));
  for (int i = 0; i < 3; ++i) {
    m_slots[i]->object->SetActive(i < open);
    // A closed place is hidden and keeps its old contents until it opens.
    if (i >= open) continue;
    m_slots[i]->LevelUpMode = LevelUpMode;
    m_slots[i]->OnInvalidate(PLAYER::GetInventoryEquippedSkill(i));
  }
}

void SkillDetailInfo::Created() {
  mBasic = Child<ListItem_SkillBasicInfo>("Basic");
  mMask = Child("Sprite_InfoMask");
  Clicks({{"Sprite_InfoMask", &SkillDetailInfo::OnMaskClick}});
}
void SkillDetailInfo::OnMaskClick() { UI::GetPanel<Panel_SkillOP>()->DisableDetailInfo(); }
void SkillDetailInfo::OnInvalidate(Shared<SkillInfo> skill) {
  mBasic->object->SetActive(bool(skill));
  // Showing a skill leaves the mask as it is; hiding the page also removes the mask, which would
  // otherwise go on catching touches.
  if (skill) mBasic->OnInvalidate(*skill);
  else EnableMask(false);
}
