#include "features/skills/skill_inventory.h"

#include "features/skills/skill_sets.h"
#include "net/handlers.h"
#include "net/messages/skills.h"
#include "net/requests/combat.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace PLAYER {

InventoryMode SkillInventoryMode = InventoryMode::Normal;
static bool ForArena() { return SkillInventoryMode == InventoryMode::JJC; }

Skill GetInventoryEquippedSkill(int barSlot) {
  if (!ForArena()) return GetEquippedSkill(barSlot);
  if (auto skill = GetEquippedSkillPVP(barSlot)) return skill;
  // As the server has sent them.
  return barSlot >= 0 && barSlot < mPVPSkills.Count() && !IsEmptySkillID(mPVPSkills[barSlot]->skillID) &&
                 mPVPSkills[barSlot]->Info
             ? mPVPSkills[barSlot]
             : nullptr;
}
bool CheckInventorySkillEquipped(int id) { return ForArena() ? CheckSkillEquippedPVP(id) : CheckSkillEquipped(id); }

int CheckCanUsedSkillID() {
  const int count = ForArena() ? GetBasicSkillsCntPVP() : GetBasicSkillsCnt();
  for (int slot = 0; slot < std::min(count, MedicineSlot + 1); ++slot) {
    auto skill = ForArena() ? GetBasicSkillInfoBySlotPVP(slot) : GetBasicSkillInfoBySlot(slot);
    if (skill && !skill->IsEquipped() && !skill->IsLocked && !skill->IsOnCD()) return skill->skillID;
  }
  return EmptySkill;
}
bool CheckSubSkillIsOnCD(int comboID) {
  if (ForArena()) return false;
  int first, second;
  SkillInfo::GetBasicIDsFromComboSkillID(comboID, first, second);
  auto rests = [](int id) {
    auto skill = GetSkillInfoByID(id);
    return skill && skill->IsOnCD();
  };
  return rests(first) || rests(second);
}

List<Skill> GetInventoryComboSkillsArray() {
  List<Skill> combos;
  for (int a = 0; a < MedicineSlot; ++a) {
    for (int b = a + 1; b < MedicineSlot; ++b) {
      auto first = GetBasicSkillInfoBySlot(a), second = GetBasicSkillInfoBySlot(b);
      if (!first || !second || SkillInfo::IsComboSkill(first->skillID) || SkillInfo::IsComboSkill(second->skillID))
        continue;
      const int id = SkillInfo::CalComboSkillID(first->skillID, second->skillID);
      auto combo = GetSkillInfoByID(id);
      if (!combo) combo = Make<SkillInfo>(id, (first->Level + second->Level) / 2);
      if (combo->Info && combo->expand) combos.push_back(combo);  // not every pair makes one
    }
  }
  return combos;
}

void Request_SkillInventoryEquipSkill(int slot, int id, int slot2, int id2) {
  if (!ForArena()) {
    NET::GAME_REQ::Request_EquipSkillSlot(slot, id);
    return;
  }
  int ids[3];
  for (int i = 0; i < 3; ++i) {
    auto skill = GetEquippedSkillPVP(i);
    if (!skill && i < mPVPSkills.Count()) skill = mPVPSkills[i];  // as the server has sent them
    ids[i] = skill ? skill->skillID : EmptySkill;
    if (i + 1 == slot) ids[i] = id;
    if (i + 1 == slot2) ids[i] = id2;
  }
  NET::GAME_REQ::Request_PVPSaveSkill(ids[0], ids[1], ids[2]);
}

// --- the arena's

List<Skill> mPVPSkills;
static List<Skill> mBaseSkillInfoPVP;
static SkillSets::Skills mBasicSkillsPVP;
static SkillSets::EmptyIDs mEmptySkillListPVP;

const List<Skill>& GetSkill(const List<int>& ids) {
  mPVPSkills.clear();
  for (int i = 0; i < std::min(ids.Count(), 3); ++i) mPVPSkills.push_back(Make<SkillInfo>(ids[i], 1));
  return mPVPSkills;
}
Skill GetBasicSkillInfoBySlotPVP(int slot) {
  return slot >= 0 && slot < mBaseSkillInfoPVP.Count() ? mBaseSkillInfoPVP[slot] : nullptr;
}
Skill GetBasicSkillInfoBySkillIDPVP(int id) {
  auto skill = mBasicSkillsPVP.Find(id);
  return skill ? *skill : nullptr;
}
int GetBasicSkillsCntPVP() { return mBasicSkillsPVP.Count(); }
Skill GetEquippedSkillPVP(int barSlot) { return SkillSets::InSlot(mBasicSkillsPVP, barSlot); }
bool CheckSkillEquippedPVP(int id) { return SkillSets::IsEquipped(mBasicSkillsPVP, id); }
void ClearSkillListPVP() { mBasicSkillsPVP.Clear(); }
void SetBasicSkillEquippedSlotBySkillIDPVP(int id, int slot) {
  if (auto skill = GetBasicSkillInfoBySkillIDPVP(id)) skill->Slot = slot;
}
void SetSkillEquippedSlotBySkillIDPVP(int id, int barSlot) {
  if (!IsEmptySkillIDPVP(id)) SetBasicSkillEquippedSlotBySkillIDPVP(id, barSlot);
}
void UpdateBasicSkillLockStatusPVP(int playerLevel) {
  for (auto& skill : mBaseSkillInfoPVP)
    if (skill) skill->IsLocked = skill->UnLockLevel > playerLevel;
}
int GetEmptySkillIDPVP() { return mEmptySkillListPVP.First(); }
bool IsEmptySkillIDPVP(int id) { return mEmptySkillListPVP.Contains(id); }
void UpdateEmptySkillListPVP(const Row& row) { mEmptySkillListPVP.Read(row); }

}  // namespace PLAYER

bool NET::GAME_RES::OnPVPSkillUpdate(const PKS_ZC_JJC_SKILL& m) {
  PLAYER::GetSkill(m.Skills);
  for (int i = 0; i < PLAYER::mPVPSkills.Count(); ++i) {
    PLAYER::mPVPSkills[i]->Slot = i;
    PLAYER::SetSkillEquippedSlotBySkillIDPVP(m.Skills[i], i);
  }
  UI::ReleaseWait();
  if (auto screen = UI::FindPanel("Panel_SkillOP")) screen->Invalidate();
  return true;
}
