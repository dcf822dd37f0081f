#include "features/skills/skill_slots.h"

#include <array>

#include "features/quests/stronger_manager.h"
#include "features/quests/unlock_screens.h"
#include "features/skills/skill_locks.h"
#include "hud/panel_attack.h"
#include "ui/ui.h"

namespace PLAYER {

static std::array<Shared<SkillInfo>, MedicineSlot + 1> mBaseSkillInfo;

void UpdateBasicSkillList(const List<Shared<SkillInfo>>& skills) {
  mBasicSkills.Clear();
  const int count = std::min(skills.Count(), static_cast<int>(mBaseSkillInfo.size()));
  for (int slot = 0; slot < count; ++slot) SetSkillBySlot(slot, skills[slot], -1);
  for (auto& [id, skill] : mBasicSkills) {
    skill->UnLockLevel = skill->OpenLevel;
    skill->IsLocked = true;
  }
}
Shared<SkillInfo> GetBasicSkillInfoBySlot(int slot) {
  return slot >= 0 && slot <= MedicineSlot ? mBaseSkillInfo[static_cast<std::size_t>(slot)] : nullptr;
}
void SetSkillBySlot(int slot, Shared<SkillInfo> skill, int originID) {
  if (slot >= 0 && slot <= MedicineSlot) mBaseSkillInfo[static_cast<std::size_t>(slot)] = skill;
  if (skill) mBasicSkills.Set(skill->skillID, skill);
  if (originID != -1) mBasicSkills.Remove(originID);
}

void UpdateBasicSkillLockStatus(int actorLevel, int type) {
  constexpr int kLevelUp = 1, kJobChange = 2;
  for (auto& skill : mBaseSkillInfo) {
    if (!skill) continue;
    const bool isNew = (type == kJobChange && skill->IsUltimate) || (type == kLevelUp && skill->IsLocked);
    if (skill->UnLockLevel > actorLevel) {
      skill->IsLocked = true;
    } else if (isNew) {  // it opens when the player has seen it
      UI::GetPanel<Panel_SkillUnLock>()->Init(skill);
      UI::SetVisiblePanel<Panel_SkillUnLock>(true);
    } else {
      skill->IsLocked = false;
    }
  }
  if (auto panel = UI::GetPanelExist<Panel_Attack>()) panel->Invalidate();
  StrongerManager::UpdateSkillInfo();
}

}  // namespace PLAYER
