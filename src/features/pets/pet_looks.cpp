// The colours and sprites by which screens show a pet's grade, stars and type.
#include <span>

#include "base/format.h"
#include "base/text.h"
#include "config/color.h"
#include "features/pets/pet_info_new.h"

namespace {

// Counted from 1; the last name serves for all other numbers.
std::string NthOrLast(std::span<const char* const> names, int n) {
  // Any n outside the list, 0 included, gets the last name, so the last entry of each table below
  // is also its fallback. With the eight pet borders, 1, 8 and 9 all give "green_pet". The list
  // must not be empty.
  return n >= 1 && n <= std::ssize(names) ? names[n - 1] : names.back();
}
constexpr const char* kPetBorders[] = {"green_pet",  "blue_pet", "Purple_pet",    "orange_pet",
                                       "yellow_pet", "pink_pet", "red_blank_red", "green_pet"};
constexpr const char* kPieceBorders[] = {"edgeBg",      "green_edge",  "blue_pet_edge", "Purple_edge",
                                         "orange_edge", "yellow_edge", "pink_edge",     "red_blank_edge"};
constexpr const char* kPieceFills[] = {"pieceFg", "pieceFg", "pieceFg", "pieceFg", "pieceFg1"};
constexpr const char* kStarIcons[] = {"star_white", "star_green", "star_blue", "star_purple", "star_orange",
                                      "star_gold",  "star_pink",  "star_red",  "star_black"};
// The empty last name means that an unknown type gets no sprite name rather than a wrong one.
constexpr const char* kTypeIcons[] = {"gong", "fang", "fu", ""};

int TierOfRow(const Row& row) { return PetInfoNew::TierOf(row.GetInt("Grade")).tier; }
// The colour index lies one above the tier, so tier 2 asks for colour 3. Pieces don't come this
// way for their own colour: QualityColor passes their "Quality" unshifted.
Color TierColor(const Row& row) { return COLOR_CARD::GetQualityColor(TierOfRow(row) + 1); }

}  // namespace

Color PetInfoNew::QualityColor() const {
  return IsPiece() ? COLOR_CARD::GetQualityColor(mData.GetInt("Quality")) : TierColor(mData);
}
Color PetInfoNew::NextQualityColor() const { return TierColor(NextQualityOrOwn()); }
Color PetInfoNew::HatchQualityColor() const { return TierColor(nextData); }
Color PetInfoNew::GetQualityColor(std::int64_t exp) const {
  // Integer division groups the grades by threes: 4, 5 and 6 give 2 + 2 = 4, and 7 gives 3 + 2 =
  // 5.
  return COLOR_CARD::GetQualityColor((CalcQualityByEXP(exp) + 2) / 3 + 2);
}

std::string PetInfoNew::GetQualityName(int quality) {
  const auto [tier, step] = TierOf(quality);
  // The string for the tier serves as the pattern, and the step with the closing colour mark is
  // put into it. Step 0 adds no number, step 1 adds "+1".
  return Format(COLOR_CARD::GetPetQualiyStr(tier + 1), (step != 0 ? Format("+{0}", step) : "") + COLOR::NEnd);
}
std::string PetInfoNew::QualityName() const {
  const std::string name = Name_CN();
  // The step is read from the end of the name, as its last two characters: a name ending in "+2"
  // yields "+2". This relies on steps of one digit. The length test keeps the start position from
  // going below 0.
  const bool hasStep = name.find('+') != name.npos && TextLength(name) >= 2;
  return Format(COLOR_CARD::GetPetQualiyStr((IsPiece() ? mData.GetInt("Quality") : TierOfRow(mData)) + 1),
                hasStep ? TextPart(name, TextLength(name) - 2, 2) : "");
}

std::string PetInfoNew::GetBorderName(int index) const {
  // The same index means different colours in the two tables: 3 is "Purple_pet" for a pet but
  // "blue_pet_edge" for a piece.
  return NthOrLast(IsPiece() ? kPieceBorders : kPetBorders, index);
}
std::string PetInfoNew::QualityBorder() const {
  return GetBorderName(IsPiece() ? mData.GetInt("Quality") : TierOfRow(mData));
}
// The tier is that of the hatched pet, but the table is still chosen by what this record is now.
std::string PetInfoNew::HatchQualityBorder() const { return GetBorderName(TierOfRow(nextData)); }
std::string PetInfoNew::QualityPieceBG() const { return NthOrLast(kPieceFills, mData.GetInt("Quality")); }

// Level 0 falls outside the table and gives "star_black", which is why the two callers below clamp
// to at least 1.
std::string PetInfoNew::GetStarColorByLevel(int level) { return NthOrLast(kStarIcons, level); }
std::string PetInfoNew::StarIconName() const {
  return GetStarColorByLevel(std::clamp(StarLevel2() + 1, 1, HighestStarLevel));
}
std::string PetInfoNew::StarIconNext() const {
  // Seven stars are level 7 / 5 = 1, so the next one is "star_green". At forty, 8 + 1 is clamped
  // to 8 and the icon stays "star_red".
  return GetStarColorByLevel(std::clamp(StarLevel() + 1, 1, HighestStarLevel));
}
Color PetInfoNew::StarColor() const { return COLOR_CARD::GetQualityColor(StarLevel()); }
Color PetInfoNew::HatchStarColor() { return COLOR_CARD::GetQualityColor(HighestStarLevel); }

// Types count from 0 and the table from 1, hence the shift: type 0 gives "gong", type 2 "fu".
std::string PetInfoNew::TypeIcon() const { return NthOrLast(kTypeIcons, Type() + 1); }
std::string PetInfoNew::HatchTypeIcon() const { return NthOrLast(kTypeIcons, HatchType() + 1); }
