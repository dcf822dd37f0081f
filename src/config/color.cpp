/*
 * Translates grades and star counts into colours, sprite names and texts. Nearly everything goes
 * through the table Grades: Of picks the row of a grade, and JewelGrade first folds the extra
 * grade of jewels into the last row. The star functions split a count into a tier and a remainder,
 * and the tier picks the row.
 */
#include "config/color.h"

#include <algorithm>

#include "base/format.h"
#include "config/text.h"

namespace COLOR_CARD {

// One row for each grade, 1 to 8.
struct Grade {
  const char* code;
  engine::Color tip;
  const char* title;
  const char* label;  // the end of its text keys
};
// The order is the meaning: grade 1 is the first row, and tier 0 of the stars uses it too.
static constexpr Grade Grades[] = {
    {NWhtie, COLOR::Tip_Default, "tip_black", "White"},   {NGreen, COLOR::Tip_Green, "tip_green", "Green"},
    {NBlue, COLOR::Tip_Blue, "tip_blue", "Blue"},         {NPurple, COLOR::Tip_Purple, "tip_purple", "Purple"},
    {NOrange, COLOR::Tip_Orange, "tip_orange", "Orange"}, {NGold, COLOR::Tip_Gold, "tip_gold", "Gold"},
    {NPink, COLOR::Tip_Pink, "tip_pink", "Pink"},         {NRed, COLOR::Tip_Red, "tip_red", "Red"},
};
static bool Known(int grade) { return grade >= 1 && grade <= 8; }
// A grade outside 1 to 8 gets the white row, so the index stays inside the table.
static const Grade& Of(int grade) { return Grades[Known(grade) ? grade - 1 : 0]; }
static int JewelGrade(int grade) { return grade == 9 ? 8 : grade; }

std::string NQualityColor(int quality) { return Of(quality).code; }
std::string GetJewelGrade(int grade) { return Of(JewelGrade(grade)).code; }

engine::Color GetQualityColor(int grade, bool isJewel, bool) {
  return isJewel ? GetJewelGradeColor(grade) : Of(grade).tip;
}
engine::Color GetJewelGradeColor(int grade, bool) {
  // Unlike the other jewel functions this does not fall back on the table: grade 1 and unknown
  // grades are pure white, not Tip_Default.
  return grade >= 2 && grade <= 9 ? Of(JewelGrade(grade)).tip : COLOR::WhiteColor;
}

std::string GetQualityTipTitle(int grade, bool isJewel) { return isJewel ? GetJewelTipTitle(grade) : Of(grade).title; }
std::string GetJewelTipTitle(int grade) { return Of(JewelGrade(grade)).title; }

std::string GetEquipType(int index) {
  static constexpr const char* keys[] = {"Weapon", "Necklace",  "Armor",    "Ring",       "Wrister",
                                         "Shoes",  "CampBadge", "VIPBadge", "FamilyBadge"};
  return index >= 0 && index < 9 ? TEXT::LABEL(keys[index]) : "";
}

// An unknown quality gives no text here, while GetCardColorName alone would call it white.
std::string GetPetQualiyStr(int quality) { return Known(quality) ? GetCardColorName(quality) : ""; }
std::string GetCardColorName(int quality) { return TEXT::LABEL(std::string(Of(quality).label) + "Color"); }
std::string GetBaptizeColorName(int quality) { return TEXT::LABEL(std::string("Baptize") + Of(quality).label); }

// The tier's label has a place for the number of stars.
static std::string Stars(int tier, int number) {
  // The tier is not checked, so callers must keep it within 0 to 7. Tier 2 uses the key
  // "RaiseStarBlue".
  return Format(TEXT::GivenLABEL(std::string("RaiseStar") + Grades[tier].label), number);
}

std::string GetPetStarStr(int stars, int& level, int& rest, bool restIsZero) {
  // Starts again after 40 stars: 40 stays 40 and 41 becomes 1.
  if (stars > 0) stars = (stars - 1) % 40 + 1;
  // One is taken off first, so that a full tier does not count as the next: 10 stars give level 1
  // and 5 stars, 13 give level 2 and 3. The clamp keeps the level valid for counts of 0 and less.
  level = std::clamp((stars - 1) / 5, 0, 7);
  rest = stars % 5 == 0 ? 5 : stars % 5;
  // Changes both the caller's value and the number in the text, but not the level.
  if (restIsZero) rest = 0;
  return Stars(level, rest);
}

std::string GetEquipStarStr(int star, bool isColor) {
  bool full = star > 7 && star % 8 == 0;
  // A full tier is taken back by one: 16 stars are tier 1 with 8 stars, 17 are tier 2 with 1.
  int tier = star / 8 - full;
  // 64 stars fill the last tier; from 65 on there is no text.
  if (tier < 0 || tier > 7) return "";
  std::string text = Stars(tier, full ? 8 : star % 8);
  // Tiers count from 0 and qualities from 1.
  return isColor ? NQualityColor(tier + 1) + text + COLOR::NEnd : text;
}

}  // namespace COLOR_CARD
