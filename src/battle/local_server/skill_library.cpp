/*
 * Loads the skill tables into one library for the whole process and manages the separate skills
 * that a unit holds. BindSkillData has to run before skills are bound, because SkillManager builds
 * its own objects from the rows of the library's records. Level and cool-down thus belong to the
 * unit's copy. A skill that is exchanged moves to m_replaced instead of being destroyed, so a
 * pointer obtained from Get outlives the exchange.
 */
#include "battle/local_server/skill_library.h"

#include "base/clock.h"
#include "base/log.h"
#include "base/number.h"
#include "battle/local_server/skill_manager.h"
#include "config/data_list_manager.h"

namespace local_server {

namespace {
struct Library {
  std::unordered_map<int, std::unique_ptr<Skill>> allSkillLsit;
  std::unordered_map<int, SkillExpandModel> skillExpands;
};
// Built at the first call, so it does not depend on the order in which globals are set up.
Library& All() {
  static Library library;
  return library;
}
}  // namespace

void SkillLibrary::BindSkillData() {
  if (auto table = DataListManager::inst.GetDataList("Skill"))
    for (Row row : *table) try {
        // The first row with an id wins; binding again does not replace records to which others
        // hold pointers.
        All().allSkillLsit.try_emplace(row.ID(), std::make_unique<Skill>(row));
      } catch (const std::exception& e) {
        LogError("table Skill, id " + ToText(row.ID()) + ": " + e.what() + "; this and all later skills are left out");
        // Skills read so far stay, and SkillExpand is still read below.
        break;
      }
  if (auto table = DataListManager::inst.GetDataList("SkillExpand"))
    for (Row row : *table)
      All().skillExpands.try_emplace(row.ID(), SkillExpandModel{
                                                   .SkillId = row.ID(),
                                                   .CostItemId = row.GetInt("ItemId"),
                                                   .CostItemNum = row.GetInt("Num"),
                                                   .MaxLevel = row.GetInt("MaxLevel"),
                                                   .OpenLevel = row.GetInt("OpenLevel"),
                                                   .NextSkillId = row.GetString("NextId"),
                                                   .JobLimit = row.GetString("JobLimit"),
                                               });
}

Ptr<Skill> SkillLibrary::GetSkill(int skillId) {
  auto found = All().allSkillLsit.find(skillId);
  return found == All().allSkillLsit.end() ? nullptr : found->second.get();
}

Ptr<const SkillExpandModel> SkillLibrary::GetExpand(int skillId) {
  auto found = All().skillExpands.find(skillId);
  return found == All().skillExpands.end() ? nullptr : &found->second;
}

Ptr<Skill> SkillManager::Get(int skillId) const {
  auto found = skillList.Find(skillId);
  return found ? found->get() : nullptr;
}

void SkillManager::BingSkillList(int skillId, int level, DateTime lastCast) {
  // The id must be in the library, as the result is used unchecked.
  auto skill = std::make_unique<Skill>(SkillLibrary::GetSkill(skillId)->SkillData);
  skill->Level = level;
  skill->SetLastCastTime(lastCast);
  auto& place = skillList[skillId];
  if (place) m_replaced.push_back(std::move(place));
  place = std::move(skill);
}

// Goes by position: the first id is for the first skill, and so on. Skills 1001, 1002, 1003 with
// the ids {1001, 1010} become 1001, 1010, 1003; places beyond the ids keep their skill.
void SkillManager::ChangeAllSkillList(const List<int>& skillIds) {
  Skills changed;
  int place = 0;
  for (auto& [id, skill] : skillList) {
    const int newId = place < skillIds.Count() ? skillIds[place] : id;
    ++place;
    if (newId == id) continue;
    auto other = std::make_unique<Skill>(SkillLibrary::GetSkill(newId)->SkillData);
    other->TakeOver(*skill);
    m_replaced.push_back(std::exchange(skill, std::move(other)));
  }
  // The loop above swaps skills under their old keys. Here the list is rebuilt under the new ids,
  // in the same order.
  for (auto& [id, skill] : skillList) changed.Set(skill->Id, std::move(skill));
  skillList = std::move(changed);
}

// Passes each id on unchanged except the one to swap, so an id that is not held changes nothing.
void SkillManager::ChangeSkillList(int skillId, int newSkillId) {
  List<int> ids;
  for (auto& [id, skill] : skillList) ids.push_back(id == skillId ? newSkillId : id);
  ChangeAllSkillList(ids);
}

// A yes also starts the cool-down anew.
bool SkillManager::CheckCoolTime(int skillId) { return skillList.At(skillId)->CheckCD(); }
void SkillManager::SetLastCastTime(int skillId) { skillList.At(skillId)->SetLastCastTime(); }

void SkillManager::SetLastAnimTime(float seconds) {
  // A skill without such a time leaves the running wait as it is.
  if (seconds <= 0) return;
  lastAnimTime = Clock::Current().Seconds();
  playAnimTime = seconds;
}

// True once the animation is over, with 0.2 seconds of tolerance: one of 1 second begun at 50 lets
// the next skill through from about 50.8.
bool SkillManager::CheckPlayAnimTime() const {
  return playAnimTime <= 0 || Clock::Current().Seconds() - lastAnimTime - playAnimTime + 0.2 >= 0;
}

}  // namespace local_server
