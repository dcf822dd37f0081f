// One level and one number of stars hold for all mounts.
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/parse.h"
#include "config/text.h"
#include "features/mounts/pet_info.h"

namespace Share {
namespace {

Row LevelRow(int level) { return DataListManager::inst.GetData("PetMountLevel", level); }
Row ImmuneRow(int stars) { return DataListManager::inst.GetData("PetMountImmune", stars); }

float CellOfStars(int stars, std::string_view column) {
  Row row = ImmuneRow(stars);
  return row ? row.GetFloat(column) : 0;
}
// A level has no ratio of its own: its row names a number of stars, and that row's percentage
// counts. A level that names 2 stars, with a Ratio of 150 there, gives 1.5.
float RatioOfLevel(int level) {
  Row row = LevelRow(level);
  return row ? CellOfStars(row.GetInt("ImmuneLevel"), "Ratio") / 100 : 0;
}

}  // namespace

bool PetInfo::HasNextLevel() { return bool(LevelRow(propLevel + 1)); }
// At the top level this is the current number of stars, so a comparison against the limit holds.
int PetInfo::ImmuneLevelLimit() { return HasNextLevel() ? LevelRow(propLevel + 1).GetInt("ImmuneLevel") : immuneLevel; }
int PetInfo::ImmuneNextLevel() { return ImmuneRow(immuneLevel + 1) ? immuneLevel + 1 : immuneLevel; }
bool PetInfo::IsOver() {
  auto table = DataListManager::inst.GetDataList("PetMountImmune");
  // Takes the rows to be numbered from 1: with 10 rows, 10 stars are the end. A missing table
  // counts as the end too.
  return !table || immuneLevel >= table->Count();
}
std::string PetInfo::NextPropLevel() { return HasNextLevel() ? ToText(propLevel + 1) : TEXT::LABEL("MaxText"); }

PropList PetInfo::GetBaseProp(int level) {
  PropList props;
  Row row = LevelRow(level);
  if (!row) return props;
  for (auto [id, value] : Parse::ParseInt_Int(row.Get("Prop")))
    if (Row attribute = DataListManager::inst.GetData("NatureORM", id))
      props.Set(id, {id, attribute.Name(), attribute.GetString("NameCN"), value});
  return props;
}

float PetInfo::PropRatio() { return RatioOfLevel(propLevel); }
float PetInfo::PropRatioNext1() { return RatioOfLevel(propLevel + 1); }
float PetInfo::PropRatio1() { return CellOfStars(immuneLevel, "Ratio") / 100; }
float PetInfo::PropRatioNext2() { return CellOfStars(ImmuneNextLevel(), "Ratio") / 100; }
// Without a row for the current stars the one below is read, and without that one the result is 0.
float PetInfo::ImmuneTimeExt() { return CellOfStars(ImmuneRow(immuneLevel) ? immuneLevel : immuneLevel - 1, "time"); }
float PetInfo::ImmuneNextTimeExt() { return CellOfStars(ImmuneNextLevel(), "time"); }

int PetInfo::Exp() {
  Row row = LevelRow(propLevel);
  return row ? row.GetInt("EXP") : 0;
}
int PetInfo::EXPNext() { return HasNextLevel() ? LevelRow(propLevel + 1).GetInt("EXP") : exp; }
float PetInfo::EXPProcess() {
  const float span = static_cast<float>(EXPNext()) - static_cast<float>(Exp());
  // At the top level, or when two rows don't ascend, the bar is full, which also avoids a division
  // by zero. Otherwise, with rows at 100 and 300, an exp of 150 gives 50 / 200 = 0.25.
  if (!HasNextLevel() || span <= 0) return 1;
  return std::clamp((static_cast<float>(exp) - static_cast<float>(Exp())) / span, 0.f, 1.f);
}

}  // namespace Share
