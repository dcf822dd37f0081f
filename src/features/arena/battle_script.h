#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What one fighter does in a fight that the server has worked out: lines of "tick_code_argument_…", in ticks of 0.2 s.
struct ScriptLine {
  enum Code {
    Move = 0,          // x, y, speed
    Cast = 1,          // skill, x, y, target
    HitLands = 2,      // amount, target, kind
    TakeHit = 3,       // amount, kind
    Heal = 4,          // amount
    Buffs = 5,         // a list, see ParseBuffList
    Stun = 6,          //
    Attack = 7,        // attack speed, target, amount, kind
    KnockBack = 8,     // x, y, seconds
    Summon = 10,       // row of "Derive", x, y, unit id
    UnitAttacks = 11,  // name
    UnitDies = 12,     // name
    UnitMoves = 13,    // name, x, y
    Stop = 17,         //
    PetAttacks = 21    // target, amount, kind
  };
  int tick = 0;
  Code code = Stop;
  std::array<double, 4> numbers{};  // by their places among the arguments
  std::string text;                 // the one argument that is no number

  int Int(std::size_t argument) const { return static_cast<int>(numbers[argument]); }
  float Float(std::size_t argument) const { return static_cast<float>(numbers[argument]); }

  static std::optional<ScriptLine> Parse(std::string_view line);  // empty for an unknown code or a damaged line
};

class BattleScript {
 public:
  explicit BattleScript(std::string_view text = "");

  // The next line if it is due, `elapsed` seconds after the start; else null. The first line always is, and so is one
  // with the same tick as the line before.
  const ScriptLine* Next(float elapsed);
  bool IsOver() const;

 private:
  std::vector<ScriptLine> m_lines;
  std::size_t m_cursor = 0;
  bool m_cutOff = false;  // the last line has no line feed: nobody waits for it
};

// "count%record%…", each "instance@owner@buff@level@caster@seconds".
struct ScriptBuff {
  std::uint32_t instance = 0;
  int owner = 0, id = 0;  // owner: an actor's id
  float seconds = 0;
};
std::vector<ScriptBuff> ParseBuffList(std::string_view text);  // without the damaged ones

// "name%level%job%life%mount%costume%weapon%hat%glasses%won"
struct FighterDescription {
  std::string name, job;
  int level = 0, maxHp = 0, mount = 0, root = 0, weapon = 0, headTop = 0, headMiddle = 0;
  bool won = false;

  static std::optional<FighterDescription> Parse(std::string_view text);
};
