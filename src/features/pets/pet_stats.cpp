// How strong a pet is, and would be after its next step.
#include "battle/rules/fighting.h"
#include "battle/rules/integration_manager.h"
#include "features/pets/pet_info_new.h"

void PetInfoNew::InitStats() {
  nature = IntegrationManager::SCP_PET_BIND_STAT(mData, Level, StarRatio());
  // Same row and level, one star further. At the final star this is not computed, so
  // nextStarNature must not be read as a gain there.
  if (!IsFinalStar()) nextStarNature = IntegrationManager::SCP_PET_BIND_STAT(mData, Level, NextStarRatio());
  // The score is taken from nature, so it must come after it.
  m_score = GetPowerScore(nature);
}

PetInfoNew::Aptitudes PetInfoNew::AptitudesOf(const Row& row) {
  if (!row) return {};
  return {row.GetInt("PRO_FERITY"), row.GetInt("PRO_AGILITY"), row.GetInt("PRO_SURVIVAL")};
}

float PetInfoNew::GetNormalized(int value, int total, float ratio, int widgetLen) {
  // The cast comes before the division and keeps the fraction: 30 of 120 with ratio 1 and length
  // 200 gives 50. A total of 0 or less gives 0 instead of a division by zero.
  return total > 0 ? static_cast<float>(value) / total * ratio * widgetLen : 0;
}

int PetInfoNew::GetPowerScore(const Util::Nature& stats) {
  List<std::pair<int, int>> byId;
  using enum NatureType;
  // A stat's id is its place in this list, from 1 for PRO_MAX_HP to 10 for PRO_AGILITY. Reordering
  // the list would hand the formula the wrong values.
  for (auto stat : {PRO_MAX_HP, PRO_ATK, PRO_DEF, PRO_HIT, PRO_DODGE, PRO_CRIT, PRO_TENACITY, PRO_FERITY, PRO_SURVIVAL,
                    PRO_AGILITY})
    byId.push_back({byId.Count() + 1, stats[stat]});
  return ::Fighting::SCP_PET_POWER(byId, {});
}

int PetInfoNew::NextQualityScore() const {
  // The next grade is rated at the same level with a star ratio of 0. Without a next row the
  // present score comes back, so the difference is 0.
  return nextQualityData ? GetPowerScore(IntegrationManager::SCP_PET_BIND_STAT(nextQualityData, Level, 0)) : Score();
}
int PetInfoNew::NextHatchScore() const {
  return nextData ? GetPowerScore(IntegrationManager::SCP_PET_BIND_STAT(nextData, Level, 0)) : Score();
}

void PetInfoNew::GetPropDic(PropList& sums, const PropInfo& more) {
  // The first entry of an ID is stored whole; later ones add only their Num.
  if (auto sum = sums.Find(more.ID)) sum->Num += more.Num;
  else sums.Set(more.ID, more);
}
