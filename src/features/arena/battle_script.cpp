/*
 * Turns the texts of a recorded fight into typed values and hands out its lines in time.
 * BattleScript parses a whole script when it is made; Next then moves a cursor through the lines
 * that were good. A single line or fighter is refused as a whole if one needed field is bad, while
 * scripts and buff lists drop the bad entries and go on. The number checks go through ReadWhole.
 */
#include "features/arena/battle_script.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/text.h"
#include "config/game_constants.h"

// The whole text must be a number.
template <class Number>
static bool ReadWhole(std::string_view text, Number& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars stops at the first odd character, so "12a" fails on the end test. The last test
  // also refuses infinity and NaN.
  return error == std::errc() && end == text.data() + text.size() && std::abs(static_cast<double>(number)) < 0x1p32;
}

std::optional<ScriptLine> ScriptLine::Parse(std::string_view text) {
  // Of each argument: i a whole number, f any number, t a text.
  static constexpr std::pair<Code, std::string_view> Forms[] = {
      {Move, "ffi"},      {Cast, "iffi"},  {HitLands, "iii"},  {TakeHit, "ii"},    {Heal, "i"},
      {Buffs, "t"},       {Stun, ""},      {Attack, "iiii"},   {KnockBack, "fff"}, {Summon, "iffi"},
      {UnitAttacks, "t"}, {UnitDies, "t"}, {UnitMoves, "tff"}, {Stop, ""},         {PetAttacks, "iii"}};
  const auto fields = base::Split(text, "_");
  ScriptLine line;
  int code = 0;
  if (fields.size() < 2 || !ReadWhole(fields[0], line.tick) || line.tick < 0 || !ReadWhole(fields[1], code)) return {};
  const auto form = std::ranges::find_if(Forms, [&](auto& known) { return known.first == code; });
  // Two fields for tick and code, then the arguments: Cast needs six. Further fields are ignored.
  if (form == std::end(Forms) || fields.size() < 2 + form->second.size()) return {};
  line.code = form->first;
  for (std::size_t i = 0; i < form->second.size(); ++i) {
    const std::string& field = fields[2 + i];
    // Whole numbers are read as int first, so "3.5" is refused where i is asked for.
    // "10_0_3.5_2_150" becomes tick 10, Move, numbers 3.5, 2 and 150. A text argument leaves its
    // place in numbers at 0: the x of UnitMoves is numbers[1].
    int whole = 0;
    if (form->second[i] == 't') line.text = field;
    else if (form->second[i] == 'i' && ReadWhole(field, whole)) line.numbers[i] = whole;
    else if (form->second[i] == 'i' || !ReadWhole(field, line.numbers[i])) return {};
  }
  return line;
}

BattleScript::BattleScript(std::string_view text) {
  bool lastIsGood = false;
  for (const auto& element : base::Split(text, "\n")) {
    const auto line = ScriptLine::Parse(element);
    if (line) m_lines.push_back(*line);
    lastIsGood = line.has_value();
  }
  // A damaged last line is not in m_lines, so it must not count as cut off.
  m_cutOff = lastIsGood && !text.ends_with('\n');
}

const ScriptLine* BattleScript::Next(float elapsed) {
  constexpr float Tick = 0.2f;
  if (m_cursor == m_lines.size()) return nullptr;
  const int tick = m_lines[m_cursor].tick;
  // Tick 15 is due at 3 s. The first test also keeps the second from reading before the first
  // line. Each call hands out one line at most, so a caller repeats it until it gets null.
  const bool isDue = m_cursor == 0 || tick == m_lines[m_cursor - 1].tick || elapsed >= static_cast<float>(tick) * Tick;
  return isDue ? &m_lines[m_cursor++] : nullptr;
}

// A cut-off line counts as done beforehand: with five lines the script is over once four are out.
bool BattleScript::IsOver() const { return m_cursor + (m_cutOff ? 1 : 0) >= m_lines.size(); }

static std::optional<ScriptBuff> GetBuffMsg(std::string_view record) {
  const auto fields = base::Split(record, "@");
  ScriptBuff buff;
  if (fields.size() < 6 || !ReadWhole(fields[0], buff.instance) || !ReadWhole(fields[1], buff.owner) ||
      !ReadWhole(fields[2], buff.id) || !ReadWhole(fields[5], buff.seconds))
    return {};
  // The script names the owner by side; other values are taken as actor ids already.
  if (buff.owner == 0) buff.owner = ARENA::FirID;
  else if (buff.owner == 1) buff.owner = ARENA::SecID;
  return buff;
}

std::vector<ScriptBuff> ParseBuffList(std::string_view text) {
  const auto records = base::Split(text, "%");
  std::vector<ScriptBuff> buffs;
  std::size_t count = 0;
  if (records.empty() || !ReadWhole(records[0], count)) return buffs;
  // Stops at the announced count or at the last record, whichever comes first: a count of 3 with
  // two records reads two.
  for (std::size_t i = 1; i <= count && i < records.size(); ++i)
    if (const auto buff = GetBuffMsg(records[i])) buffs.push_back(*buff);
  return buffs;
}

std::optional<FighterDescription> FighterDescription::Parse(std::string_view text) {
  const auto fields = base::Split(text, "%");
  if (fields.size() < 10) return {};
  FighterDescription fighter{.name = fields[0], .job = fields[2]};
  int won = 0;
  const std::pair<std::size_t, int*> numbers[] = {
      {1, &fighter.level},  {3, &fighter.maxHp},   {4, &fighter.mount},      {5, &fighter.root},
      {6, &fighter.weapon}, {7, &fighter.headTop}, {8, &fighter.headMiddle}, {9, &won}};
  // One bad number refuses the fighter, and ParseReplyCharacterInfo then returns null.
  for (const auto& [place, number] : numbers)
    if (!ReadWhole(fields[place], *number)) return {};
  fighter.won = won == 1;
  return fighter;
}
