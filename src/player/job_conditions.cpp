/*
 * Reads the conditions of the next job as text, parses each into numbers and checks them against
 * the live actor, skills, pets and worn pieces. GetJobCondition supplies the strings,
 * ParseJobCondition the numbers and CheckCondition the verdict; CheckJobConditionPassed runs all
 * three for levels and quests alone. Nothing is cached here, so a check judges the player's
 * present state.
 */
#include "player/job_conditions.h"

#include "actors/actor.h"
#include "base/number.h"
#include "base/text.h"
#include "config/rows.h"
#include "config/world_types.h"
#include "features/monster_cards/monster_card_control.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/skills/skill_slots.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"

namespace PLAYER {
namespace {

// The values are the numbers in the condition text, so their order must stay.
enum Kind { Level = 1, QuestDone, MonsterCards, Skills, Pet, Pieces };

// Skills that a change of job has replaced are still listed, with the levels that their successors took on.
int SkillsOfLevel(int level) {
  int count = 0;
  // The look-up by ID leaves out replaced skills, which would otherwise count along with their
  // successors. MedicineSlot itself is included.
  for (int slot = 0; slot <= MedicineSlot; ++slot)
    if (auto skill = GetBasicSkillInfoBySlot(slot)) count += skill->Level >= level && GetSkillInfoByID(skill->skillID);
  return count;
}
int PiecesOfQuality(int quality) {
  int count = 0;
  for (int slot = 0; slot < EquipSlot::PieceCount; ++slot) {
    auto card = GetEquippedCard(slot);
    count += card && card->Quality() >= quality;
  }
  return count;
}
bool HasPetOfQuality(int quality) {
  return std::any_of(m_petInfo_list.begin(), m_petInfo_list.end(), [&](auto& p) { return p->Quality() >= quality; });
}

}  // namespace

JobCondition ParseJobCondition(std::string_view text) {
  auto parts = SplitInts(text, ":");
  // Absent parts become 0: "1:0" gives type 1, first 0 and second 0.
  parts.resize(3);
  return {parts[0], parts[1], parts[2]};
}

List<std::string> GetJobCondition() {
  auto actor = CurrentActor();
  if (!actor) return {};
  auto next = Split(actor->jobData.Get("NextJob"), "|", EmptyParts::Drop);
  if (next.empty()) return {};
  // Where several next jobs are listed, the first one's conditions are returned.
  return List<std::string>(Split(JobRow(ToInt(next[0])).Get("Standard"), "|"));
}

bool CheckCondition(const JobCondition& c) {
  auto actor = CurrentActor();
  switch (c.type) {
    case Level: return actor && actor->Level() >= c.second;
    // Strictly greater: with second at 20, a Task() of 20 fails and 21 passes.
    case QuestDone: return actor && actor->Task() > c.second;
    case MonsterCards: return MonsterCardControl::CountOfQuality(c.first) >= c.second;
    case Skills: return SkillsOfLevel(c.first) >= c.second;
    case Pet: return HasPetOfQuality(c.second);
    case Pieces: return PiecesOfQuality(c.first) >= c.second;
    default: return false;
  }
}

bool CheckJobConditionPassed() {
  bool asksForLevel = false;
  for (auto& text : GetJobCondition()) {
    auto condition = ParseJobCondition(text);
    // The other kinds are skipped, not failed, so a true result says nothing about them.
    if (condition.type != Level && condition.type != QuestDone) continue;
    if (!CheckCondition(condition)) return false;
    asksForLevel = asksForLevel || condition.type == Level;
  }
  return asksForLevel;
}

bool IsGetMaterialEnable() {
  auto info = CurrentActorInfo();
  return info && info->level >= ConstConfig().GetInt("EnableGetMaterialLevel");
}

}  // namespace PLAYER
