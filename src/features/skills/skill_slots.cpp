/*
 * Keeps the player's skills in two views that share the same objects: an array by slot and the map
 * mBasicSkills by id. SetSkillBySlot writes to both, so changes should pass through it. Being
 * opened by level and being placed on the bar are separate states, held in each skill's IsLocked
 * and Slot. After skills are replaced, UpdateBasicSkillLockStatus has to run to open those that
 * the level allows.
 */
#include "features/skills/skill_slots.h"

#include <array>

#include "config/numbered_cells.h"
#include "features/quests/quest_manager.h"
#include "features/quests/stronger_manager.h"
#include "features/quests/unlock_screens.h"
#include "features/skills/skill_locks.h"
#include "hud/panel_attack.h"
#include "notify/red_event_manager.h"
#include "player/actor_info.h"
#include "player/verification.h"
#include "ui/ui.h"

namespace PLAYER {

static constexpr int kSlots = MedicineSlot + 1;
static std::array<Skill, kSlots> mBaseSkillInfo;
static std::vector<int> mEmptySkillList;

void UpdateBasicSkillList(const List<Skill>& skills) {
  ClearSkillList();
  for (int slot = 0; slot < std::min(skills.Count(), kSlots); ++slot) SetSkillBySlot(slot, skills[slot], -1);
  // A new list starts out locked whatever the player's level; UpdateBasicSkillLockStatus later
  // compares UnLockLevel with it.
  for (auto& [id, skill] : mBasicSkills) {
    skill->UnLockLevel = skill->OpenLevel;
    skill->IsLocked = true;
  }
}
// This empties the map by id; the array by slot keeps its entries until SetSkillBySlot replaces
// them.
void ClearSkillList() { mBasicSkills.Clear(); }
// A null skill empties the slot but leaves its former skill in the map unless originID names it.
// Removal comes last, so originID must differ from the new skill's id, or the new entry would go
// too. A slot outside 0 to 5 touches the map alone.
void SetSkillBySlot(int slot, Skill skill, int originID) {
  if (slot >= 0 && slot < kSlots) mBaseSkillInfo[static_cast<std::size_t>(slot)] = skill;
  if (skill) mBasicSkills.Set(skill->skillID, skill);
  if (originID != -1) mBasicSkills.Remove(originID);
}

Skill GetBasicSkillInfoBySlot(int slot) {
  return slot >= 0 && slot < kSlots ? mBaseSkillInfo[static_cast<std::size_t>(slot)] : nullptr;
}
int GetBasicSkillsCnt() { return mBasicSkills.Count(); }
// The slot must hold a skill.
int GetBasicSkillUnlockLevel(int slot) { return GetBasicSkillInfoBySlot(slot)->OpenLevel; }
int GetBasicUnlockCnt(int playerLevel) {
  int count = 0;
  // This goes by OpenLevel and not by IsLocked, so a skill counts as soon as the level is reached,
  // even before its unlock screen was seen.
  for (int slot = 0; slot < std::min(GetBasicSkillsCnt(), kSlots); ++slot)
    if (auto skill = GetBasicSkillInfoBySlot(slot); skill && skill->OpenLevel <= playerLevel) ++count;
  return count;
}

namespace {
// Presents a character and a job to Verification as the values that its conditions ask for. The
// character is held by reference and must outlive this object. Without a main quest the task is 0.
struct Character final : Util::Conditions {
  Character(const Actor_Info& character, const Row& job) : info(character), job(job) {}
  int Level() const override { return info.level; }
  int JobLevel() const override { return job.GetInt("Level"); }
  int Task() const override { return QuestManager::curMainQuest ? QuestManager::curMainQuest->ID : 0; }
  int VipLevel() const override { return info.stat["VIP"]; }
  const Actor_Info& info;
  Row job;
};
}  // namespace
bool CheckSkillUnlock(const Actor_Info& character, const Row& job, int limit) {
  const Character one(character, job);
  return Verification::Verify(limit, &one);
}

// Skills off the bar have slot -1, so asking for -1 would return one of those.
Skill GetEquippedSkill(int barSlot) {
  Skill found;  // the latest of several
  for (auto& [id, skill] : mBasicSkills)
    if (skill->Slot == barSlot) found = skill;
  return found;
}
bool CheckSkillEquipped(int id) {
  auto skill = GetSkillInfoByID(id);
  return skill && skill->IsEquipped();
}
int CheckCanUsedEvent() {
  for (int slot = 0; slot < std::min(GetBasicSkillsCnt(), kSlots); ++slot)
    if (auto skill = GetBasicSkillInfoBySlot(slot); skill && !skill->IsEquipped() && !skill->IsLocked)
      return skill->skillID;
  return -1;
}

int GetEmptySkillID() { return mEmptySkillList.empty() ? EmptySkill : mEmptySkillList.front(); }
// EmptySkill counts even when the list has been filled with other ids.
bool IsEmptySkillID(int id) { return id == EmptySkill || std::ranges::count(mEmptySkillList, id) > 0; }
void UpdateEmptySkillList(const Row& row) {
  mEmptySkillList.clear();
  for (int i = 1, count = CountOfNumbered(row, "MaxEmptySkill"); i <= count; ++i)
    mEmptySkillList.push_back(row.GetInt("EmptySkill" + std::to_string(i)));
}

void UpdateBasicSkillLockStatus(int actorLevel, int type) {
  for (auto& skill : mBaseSkillInfo) {
    if (!skill) continue;
    // A change of job announces the ultimate skill even if it was open before; a rise in level
    // announces just those still locked.
    const bool isNew =
        (type == SkillsOpen::ByJobChange && skill->IsUltimate) || (type == SkillsOpen::ByLevelUp && skill->IsLocked);
    // The level is tested first, so nothing is announced too early. With UnLockLevel 10, a player
    // at 9 keeps the skill locked; at 10 a rise in level brings up the screen, while a silent
    // update opens the skill at once.
    if (skill->UnLockLevel > actorLevel) {
      skill->IsLocked = true;
    } else if (isNew) {  // it is unlocked once the player has seen the screen
      UI::GetPanel<Panel_SkillUnLock>()->Init(skill);
      UI::SetVisiblePanel<Panel_SkillUnLock>(true);
    } else {
      skill->IsLocked = false;
    }
  }
  // The buttons and hints are refreshed after the loop, when the locks are settled.
  if (auto panel = UI::GetPanelExist<Panel_Attack>()) panel->Invalidate();
  RedEventManager::Raise(RedEvent::SkillLevel);
  StrongerManager::UpdateSkillInfo();
}

}  // namespace PLAYER
