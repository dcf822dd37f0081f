// How a pet grows: levels, grades, stars and hatching, what they cost, and whether the player can afford them.
#include <optional>

#include "base/format.h"
#include "base/number.h"
#include "base/text.h"
#include "config/data_list_manager.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/pets/pet_info_new.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_red_dots.h"
#include "player/actor_info.h"
#include "player/card_info.h"
#include "player/inventory.h"
#include "player/player.h"

namespace {

Row GradeRow(int grade) { return DataListManager::inst.GetData("PetUpgradeCost", grade); }
Row StarStep(int stars) { return DataListManager::inst.GetData("PetRaiseStar", stars); }

// All grades of one form have the same four digits in their names.
std::optional<int> LineOf(const Row& pet) {
  const std::string_view name = pet.Get("name");
  int line = 0;
  // The digits stand at positions 2 to 5, so "ab1234" gives 1234. A shorter name, or one with
  // something else there, belongs to no line.
  if (name.size() < 6 || !TryParse(name.substr(2, 4), line)) return {};
  return line;
}

}  // namespace

// --- level

int PetInfoNew::LevelEXPMAX() const {
  // LevelEXP runs on across levels and is not reset. With a range of 300 to 500 and LevelEXP at
  // 350, the level spans 200, 150 are missing, the bar stands at 0.25 and the label reads 50/200.
  const auto range = GetExpRange(Level);
  return range.max - range.min;
}

int PetInfoNew::LevelEXPNeed() const { return Saturate(std::int64_t{GetExpRange(Level).max} - LevelEXP); }

float PetInfoNew::EXPNormalize() const {
  const int span = LevelEXPMAX();
  // A level without a span would mean dividing by zero, so its bar stays empty.
  if (span <= 0) return 0;
  return std::clamp((static_cast<float>(LevelEXP) - GetExpRange(Level).min) / span, 0.f, 1.f);
}

std::string PetInfoNew::EXP_Label() const {
  return Format("[FF8E59]{0}[-]/{1}", std::int64_t{LevelEXP} - GetExpRange(Level).min, LevelEXPMAX());
}

// --- grades

PetInfoNew::Tier PetInfoNew::TierOf(int grade) {
  // Below grade 5 a tier has two grades, from 5 on it has three. Grades 3 and 4 give {2, 0} and
  // {2, 1}, grades 5, 6 and 7 give {3, 0} to {3, 2}, and 8 starts {4, 0}.
  if (grade < 5) return {(grade + 1) / 2, (grade + 1) % 2};
  return {(grade + 4) / 3, (grade + 4) % 3};
}

bool PetInfoNew::IsHighestQuality(int quality) { return quality == ConstConfig().GetInt("PetMaxQuality"); }

int PetInfoNew::QualityEXPMax() const { return GradeRow(Quality()).GetInt("UpgradeCost"); }
float PetInfoNew::QualityEXPNormalize() const { return GetNormalized(QualityEXP, QualityEXPMax(), 1, 1); }
int PetInfoNew::EXP() const { return GradeRow(Quality()).GetInt("ExchangeNum"); }
float PetInfoNew::CostParam() const { return GradeRow(Quality()).GetFloat("CostParam"); }
// Called on the pet that is eaten, with the CostParam() of the one that eats: 200 gold at a ratio
// of 1.5 cost 300.
int PetInfoNew::QualityCost(float ratio) const {
  return Saturate(static_cast<double>(GradeRow(Quality()).GetInt("GoldCost") * ratio));
}

int PetInfoNew::CalcQualityByEXP(std::int64_t exp) const {
  if (Quality() > LastGrade) return 1;
  std::int64_t needed = 0;
  // The experience counts from the start of the present grade, and the costs are added up until
  // one can't be met. With costs of 100 and then 200, 150 lead one grade up; exactly 100 are
  // enough for that too. The result doesn't go beyond LastGrade.
  for (int grade = std::max(Quality(), 1); grade < LastGrade; ++grade) {
    needed += GradeRow(grade).GetInt("UpgradeCost");
    if (needed > exp) return grade;
  }
  return LastGrade;
}

bool PetInfoNew::IsExceedMaxExp(std::int64_t expValue) {
  std::int64_t all = 0;
  for (int grade = 1; grade <= LastGrade; ++grade) all += GradeRow(grade).GetInt("UpgradeCost");
  return expValue >= all;
}

PetInfoNew::Aptitudes PetInfoNew::GetPropAddiValueByQuality(int quality) const {
  const auto line = LineOf(mData);
  // Stays in place if no row of the same line has the wanted grade, so the comparison falls back
  // on the pet's own row.
  Row found = mData;
  for (Row row : *DataListManager::inst.GetDataList("Pet"))
    if (line && LineOf(row) == line && row.GetInt("Grade") == quality) found = row;
  Aptitudes gain = AptitudesOf(found);
  // Turns the found values into gains: 150 there against 120 of its own leave 30. Callers that
  // want totals have to add their own values again.
  for (std::size_t i = 0; i < gain.size(); ++i) gain[i] -= OwnAptitudes()[i];
  return gain;
}

// --- stars

int PetInfoNew::FoldedStars() const { return Stars < 1 ? Stars : (Stars - 1) % (HighestStarLevel * StarsInLevel) + 1; }
// With a star count of 0 the level below is given, so a StarLevel() of 3 becomes 2. At the final
// star nothing is taken off.
int PetInfoNew::StarLevel2() const { return StarCount() == 0 && !IsFinalStar() ? StarLevel() - 1 : StarLevel(); }

// A negative Ratio in the table counts as 0, and so does a pet without stars.
int PetInfoNew::StarRatio() const { return Stars < 1 ? 0 : std::max(StarStep(Stars).GetInt("Ratio"), 0); }
int PetInfoNew::NextStarRatio() const {
  return Stars < 1 || !StarStep(Stars) ? 0 : std::max(StarStep(Stars + 1).GetInt("Ratio"), 0);
}

PetCost PetInfoNew::GetRaiseStarCost() const {
  // The price stands in the row of the stars the pet has now, not of those it will have.
  Row row = StarStep(Stars);
  return {.gold = {PetMaterial::kGold, row.GetInt("Cost"), false},
          .item = {row.GetInt("ItemID"), row.GetInt("Num"), false}};
}

// --- hatching

std::string PetInfoNew::HatchStarCondition() { return TEXT::LABEL("PetCanRevive"); }

PetCost PetInfoNew::GetHatchCost() const {
  List<int> kinds;  // of which one is used up
  for (auto& id : Split(mData.Get("Reborn1"), "|")) kinds.push_back(ToInt(id));
  int kind = kinds.empty() ? 0 : kinds[0];
  // The first kind listed is the default; if a pet is found for the list, its kind takes over. An
  // empty list leaves 0.
  if (auto spare = PLAYER::GetPetInfo(kinds, Id())) kind = spare->Id();

  Row config = DataListManager::inst.GetData("PetConfig", 1);
  // The first hatching reads the columns that end in 1, later ones those that end in 2.
  const std::string round = HatchCnt() == 0 ? "1" : "2";
  return {.gold = {PetMaterial::kGold, config.GetInt("PetHatchGold" + round), false},
          .item = {config.GetInt("PetHatchID" + round), config.GetInt("PetHatchCnt" + round), false},
          .pets = {kind, mData.GetInt("Reborn1Num"), true}};
}

// --- red dots

bool PetInfoNew::RaiseStarPass() const {
  // Raising stars needs a pet short of its final star and RevivePass one that has it, so the two
  // dots are never due together.
  if (!FightsForPlayer() || IsFinalStar() || !PLAYER::PetRaiseStarOpen()) return false;
  const PetCost cost = GetRaiseStarCost();
  return cost.HasGold() && cost.HasItem();
}

bool PetInfoNew::RevivePass() const {
  if (!FightsForPlayer() || !IsFinalStar() || !CanHatch() || !PLAYER::PetReviveOpen()) return false;
  const PetCost cost = GetHatchCost();
  return cost.HasGold() && cost.HasItem();
}

bool PetInfoNew::RefinePass() const {
  // kNoPetToEat is a marker and not a price, so it is ruled out before gold is looked at.
  return FightsForPlayer() && !IsFinalQuality() && PLAYER::LowestPetQualityCost != PLAYER::kNoPetToEat &&
         PLAYER::RefinePetGoldEnough() && PLAYER::PetRefineOpen();
}

bool PetInfoNew::LevelUpPass() const {
  // A pet can't be raised past the player's own level, so there is no dot once it has caught up.
  if (!FightsForPlayer() || !PLAYER::PetLevelUpOpen() || Level >= PLAYER::CurrentActorInfo()->level) return false;
  std::int64_t food = 0;  // one of each stack
  for (auto& [uid, card] : PLAYER::PetExtCard) food += card->PetExp();
  // Holds only if one card from each stack is enough together: cards worth 30 and 50 cover a need
  // of 80, however many of each there are.
  return food >= LevelEXPNeed();
}
