// Descriptions of skills and buffs: texts with placeholders in braces.
#include "base/log.h"
#include "base/number.h"
#include "base/text.h"
#include "features/skills/skill_info.h"

namespace {

// An unclosed brace is kept as it is.
std::string Fill(std::string_view text, const auto& value) {
  std::string filled;
  while (true) {
    // The closing brace is sought from the opening one on, so a stray "}" before it stays plain
    // text.
    auto open = text.find('{'), close = text.find('}', open == text.npos ? 0 : open);
    filled += text.substr(0, close == text.npos ? text.npos : open);
    if (open == text.npos || close == text.npos) return filled;
    // Inserted text isn't searched again: the next round starts behind the closing brace.
    filled += value(text.substr(open + 1, close - open - 1));
    text.remove_prefix(close + 1);
  }
}

std::string_view ParamColumn(int index) {
  // Counts on from 2, so 3 is Damage, 4 FirstOwn and 5 SecondOwn; 1 and all other numbers fall to
  // AtkParam.
  enum { PureAttack = 2, Damage, FirstOwn, SecondOwn };
  switch (index) {
    case PureAttack: return "PureAtkParam";
    case Damage: return "DamageParam";
    case FirstOwn: return "SkillParam1";
    case SecondOwn: return "SkillParam2";
    default: return "AtkParam";
  }
}

// The bonus of a skill at that level, by its factor.
int Growth(float factor, int level) {
  // The constants are floats widened to double, which keeps their float rounding. At level 10 with
  // factor 2 the power term is about 25.1, the bracket 1025.1 * 0.03 + 2 or about 32.75, and the
  // result about 65.5 before Saturate.
  const double power = std::pow(level, static_cast<double>(4.4f)) * static_cast<double>(0.001f);
  return Saturate(static_cast<double>(factor) * ((power + level * 100) * static_cast<double>(0.03f) + 2));
}

}  // namespace

std::string SkillDescriptionParser::GetDescription(const SkillInfo& skill) {
  return Fill(skill.Description, [&](std::string_view placeholder) -> std::string {  // "kind:column"
    auto parts = SplitInts(placeholder, ":");
    // A placeholder without both numbers vanishes from the text. "{2:3}" reads DamageParam and
    // shows it times 100, so 0.25 becomes 25.
    if (parts.size() < 2) return "";
    float value = skill.Info.GetFloat(ParamColumn(parts[1]));
    enum { AsItIs = 1, PerCent, ByLevel };
    switch (parts[0]) {
      case AsItIs: return ToText(value);
      case PerCent: return ToText(value * 100);
      case ByLevel: return ToText(Growth(value, skill.Level));
      default: return "";
    }
  });
}

std::string BuffDescriptionParser::GetDescription(const Row& buff, int level) {
  // Dropped empty parts shift the later ones down: "5||7" has 7 at index 1.
  auto params = Split(buff.Get("ParamList"), "|", EmptyParts::Drop);
  auto param = [&](int i) { return i >= 0 && i < static_cast<int>(params.size()) ? params[i] : std::string(); };
  return Fill(buff.Get("description"), [&](std::string_view placeholder) -> std::string {
    constexpr int perLevel = 10;
    enum { FigureOfLevel = 4, Cost };
    switch (ToInt(placeholder)) {
      case FigureOfLevel: return param(level - 1);
      // The entry at index 10 is in tenths for each level: 25 at level 3 gives 3 * (25 / 10) =
      // 7.5.
      case Cost: return FixedText(static_cast<float>(level) * (ToFloat(param(perLevel)) / 10), 1);
      default: return "";
    }
  });
}
