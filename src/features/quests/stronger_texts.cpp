/*
 * Writes what the advice says of a rated line: Advice tells how it stands, Tip how to get on. Both
 * choose a label by the line's status and fill it with the next level and the present numbers,
 * without changing the line.
 */
#include "features/quests/stronger_texts.h"

#include "base/format.h"
#include "base/number.h"
#include "config/color.h"
#include "config/text.h"
#include "features/quests/fighting_pets.h"

namespace StrongerText {
using enum StrongerItemInfo::State;

std::string EquipStars(int star) { return COLOR_CARD::GetEquipStarStr(star, true); }
std::string PetStars(int stars) {
  int tier = 0, rest = 0;
  // This call also fills tier, which the colour below needs, so the text has to be made in a
  // statement of its own.
  const std::string text = COLOR_CARD::GetPetStarStr(stars, tier, rest, stars == 0);
  return COLOR_CARD::NQualityColor(tier + 1) + text + COLOR::NEnd;
}

// The column holds the key of the label, not the text itself.
static std::string Label(const StrongerItemInfo& line, const char* column) { return TEXT::LABEL(line.row.Get(column)); }

// "6 pieces at 10 (2/6)"
static std::string OfEquipment(const StrongerItemInfo& line) {
  // PerfectPass never gets here, as Advice answers it first. At MinPass with 2 of 6 pieces at the
  // best level 10, the values are 6, 10, 2, 6.
  const bool least = line.Status != MinPass;
  if (line.Status == None) return TEXT::LABEL("StrongEquipJewelNone");
  if (line.Name() == "EquipBaptize") return TEXT::LABEL("StrongEquipBaptizeMin");
  const int level = least ? line.Min : line.Perfect, count = least ? line.MinNum : line.PerfectNum;
  return Format(TEXT::LABEL("Strong" + line.Name() + (least ? "Min" : "Perfect")), count,
                line.Name() == "EquipStar" ? EquipStars(level) : ToText(level), line.CurNum, count);
}
static std::string OfPets(const StrongerItemInfo& line) {
  const bool stars = line.Name() == "PetStar";
  // Without pets, UpdatePetInfo stores 1 for level and stars, so 0 is shown instead. The score of
  // "PetRefine" is already 0 then.
  const bool none = line.Name() != "PetRefine" && FightingPets().empty();
  const int now = none ? 0 : line.CurMin;
  auto text = [&](int value) { return stars ? PetStars(value) : ToText(value); };
  return Format(Label(line, line.Status == MinPass ? "Perfect" : "Min"), text(line.Target()), text(now));
}
static std::string OfSkills(const StrongerItemInfo& line) {
  if (line.Status == PerfectPass)
    return Format(Label(line, "PassPerfect"), line.CurMin) + "，" + TEXT::LABEL("StrongPerfect");
  // The present value comes before the target here; OfPets passes them the other way round, so the
  // labels are not interchangeable.
  return Format(Label(line, line.Status == MinPass ? "Perfect" : "Min"), line.CurMin, line.Target());
}
std::string Advice(const StrongerItemInfo& line) {
  const std::string& page = line.Parent->Name;
  // Skills go first because they have their own text for PerfectPass, with the level in it.
  if (page == "skill") return OfSkills(line);
  if (line.Status == PerfectPass) return TEXT::LABEL("StrongPerfect");
  return page == "equip" ? OfEquipment(line) : OfPets(line);
}

std::string Tip(const StrongerItemInfo& line) {
  if (line.Status == PerfectPass) return Label(line, "PassPerfectTip");
  if (line.Status == None) return line.Name() == "EquipJewel" ? Label(line, "NoneTip") : "";
  const bool least = line.Status == NonePass;
  const std::string tip = Label(line, least ? "MinTip" : "PerfectTip");
  const int level = line.Target(), count = least ? line.MinNum : line.PerfectNum;
  const std::string& page = line.Parent->Name;
  if (line.Name() == "EquipBaptize") return tip;
  if (page == "equip")
    return Format(tip, count, line.Name() == "EquipStar" ? EquipStars(level) : ToText(level), line.CurNum, count);
  if (line.Name() == "PetStar") return Format(tip, PetStars(level), PetStars(line.CurMin));
  // Left for skills and for the pets' level and score, which are plain numbers.
  return Format(tip, level, line.CurMin);
}

}  // namespace StrongerText
