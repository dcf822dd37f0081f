/*
 * Serves the skill screens with what is equipped, what is free and which combos can be made, for
 * the zone or for the arena as SkillInventoryMode says. In the zone's mode the answers come from
 * the player's own skills; in the arena's they start from the ids in mPVPSkills, with levels
 * looked up among the player's skills. Changes to the bar aren't applied here but sent as
 * requests. The arena's list is replaced when the server's update arrives, which then redraws the
 * screen.
 */
#include "features/skills/skill_inventory.h"

#include "config/rows.h"
#include "net/messages/skills.h"
#include "net/requests/combat.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace PLAYER {

InventoryMode SkillInventoryMode = InventoryMode::Normal;
static bool ForArena() { return SkillInventoryMode == InventoryMode::JJC; }

List<Skill> mPVPSkills;
// The list is cleared and refilled on each call, so a reference kept from before shows the new
// skills. Ids past the third place are dropped.
const List<Skill>& GetSkill(const List<int>& ids) {
  mPVPSkills.clear();
  for (int i = 0; i < std::min(ids.Count(), kArenaPlaces); ++i) mPVPSkills.push_back(Make<SkillInfo>(ids[i], 1, i));
  return mPVPSkills;
}
// A basic id is looked up twice and so gives its own level. For a combo the division rounds down:
// levels 3 and 6 give 4.
int PresentLevel(int id) {
  int first = id, second = id;
  if (SkillInfo::IsComboSkill(id)) SkillInfo::GetBasicIDsFromComboSkillID(id, first, second);
  auto a = GetSkillInfoByID(first), b = GetSkillInfoByID(second);
  return a && b ? (a->Level + b->Level) / 2 : 1;
}
static int ArenaSkill(int place) { return place < mPVPSkills.Count() ? mPVPSkills[place]->skillID : EmptySkill; }

Skill GetInventoryEquippedSkill(int barSlot) {
  if (!ForArena()) return GetEquippedSkill(barSlot);
  // ArenaSkill checks its place only against the end of the list, so a negative slot has to be
  // caught here.
  const int id = barSlot < 0 ? EmptySkill : ArenaSkill(barSlot);
  // The arena's skill is a new object on each call, with its present level in place of the 1
  // stored in the list.
  return IsEmptySkillID(id) || !SkillRow(id) ? nullptr : Make<SkillInfo>(id, PresentLevel(id), barSlot);
}
bool CheckInventorySkillEquipped(int id) {
  if (!ForArena()) return CheckSkillEquipped(id);
  return std::ranges::any_of(mPVPSkills, [id](auto& skill) { return skill->skillID == id; });
}

int CheckCanUsedSkillID() {
  for (int slot = 0; slot <= MedicineSlot; ++slot) {
    auto skill = GetBasicSkillInfoBySlot(slot);
    if (!skill || skill->IsLocked || CheckInventorySkillEquipped(skill->skillID)) continue;
    // The arena has no use for the medicine and ignores cooldowns; in the zone a skill that is
    // cooling down is passed over.
    if (ForArena() ? !skill->IsMedicine : !skill->IsOnCD()) return skill->skillID;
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

static Skill ComboOf(const SkillInfo& first, const SkillInfo& second) {
  if (SkillInfo::IsComboSkill(first.skillID) || SkillInfo::IsComboSkill(second.skillID)) return nullptr;
  const int id = SkillInfo::CalComboSkillID(first.skillID, second.skillID);
  auto combo = GetSkillInfoByID(id);
  if (!combo) combo = Make<SkillInfo>(id);
  // A combo that the player already holds is the shared object, so this level is written into it
  // for its other users too.
  combo->Level = PresentLevel(id);
  return combo->Info && combo->expand ? combo : nullptr;
}
bool MakeCombo(const SkillInfo& first, const SkillInfo& second) { return bool(ComboOf(first, second)); }

List<Skill> GetInventoryComboSkillsArray() {
  List<Skill> combos;
  // Stopping before the medicine leaves slots 0 to 4, thus ten pairs at most. Pairs without a
  // combo leave no gap in the result.
  for (int a = 0; a < MedicineSlot; ++a) {
    for (int b = a + 1; b < MedicineSlot; ++b) {
      auto first = GetBasicSkillInfoBySlot(a), second = GetBasicSkillInfoBySlot(b);
      if (auto combo = first && second ? ComboOf(*first, *second) : nullptr) combos.push_back(combo);
    }
  }
  return combos;
}

void Request_SkillInventoryEquipSkill(int slot, int id, int slot2, int id2) {
  if (!ForArena()) {
    NET::GAME_REQ::Request_EquipSkillSlot(slot, id);
    return;
  }
  std::array ids{ArenaSkill(0), ArenaSkill(1), ArenaSkill(2)};
  // With 1002, 1005, 1000 in the places, putting 1005 into place 1 gives 1005, 1002, 1000. The
  // default kNoSlot is below 1, so an unused second pair changes nothing.
  const auto put = [&](int place, int skill) {
    if (place < 1 || place > kArenaPlaces) return;
    int& here = ids[static_cast<std::size_t>(place - 1)];
    // A skill from another place changes places with the one here, so that none is there twice.
    if (auto there = std::ranges::find(ids, skill); !IsEmptySkillID(skill) && there != ids.end()) *there = here;
    here = skill;
  };
  put(slot, id);
  put(slot2, id2);
  NET::GAME_REQ::Request_PVPSaveSkill(ids[0], ids[1], ids[2]);
}

}  // namespace PLAYER

namespace NET::GAME_RES {

void OnPVPSkillUpdate(const PKS_ZC_JJC_SKILL& m) {
  PLAYER::GetSkill(m.Skills);
  UI::ReleaseWait();
  if (auto screen = UI::FindPanel("Panel_SkillOP")) screen->Invalidate();
}

}  // namespace NET::GAME_RES
