/*
 * Writes a staged fight as text: one line about each fighter, and for each a script of timed
 * actions. Writer first gathers entries for both sides, the opening places, nine rounds of blows
 * and the closing lines, and only then turns weights into amounts of life and formats the result.
 * The winner is fixed from the start; chance only shapes the way there. All draws come from one
 * generator, so adding, dropping or moving a draw changes what follows it for the same seed.
 */
#include "practice/fight_script.h"

#include <algorithm>
#include <array>
#include <random>

#include "base/format.h"
#include "base/text.h"
#include "practice/looks.h"
#include "practice/pets.h"

namespace practice {
namespace {

using base::Format;

// On the game's stage; the fighters come from both ends of its diagonal.
constexpr Point Middle{996.15f, 1000.96f};
// Round r begins at tick 8 + 8 * r and the winner answers 4 ticks later, so the last blows start
// at tick 76 and the closing line stands at 84.
constexpr int Rounds = 9, RoundTicks = 8, FirstRound = 8;

// For one fight only: a second Write would add to the entries of the first. The players are kept
// as pointers and must outlive it.
class Writer {
 public:
  Writer(Player& left, Player& right, int winner, int seed)
      : m_players{&left, &right}, m_winner(winner), m_chance(static_cast<unsigned>(seed)) {}

  FightScript Write() {
    for (int side : {0, 1}) Begin(side);
    for (int round = 0; round < Rounds; ++round) {
      const int tick = FirstRound + round * RoundTicks;
      // The loser sits out the last round, so that the last blow is the winner's.
      if (round + 1 < Rounds) Act(1 - m_winner, round, tick);
      Act(m_winner, round, tick + RoundTicks / 2);
    }
    const int end = FirstRound + Rounds * RoundTicks + 4;
    Line(m_winner, end, "17");
    if (const Row* pet = PetOf(1 - m_winner)) Line(1 - m_winner, end - 4, "12_" + pet->Name());
    // Amounts are 0 until this has run, so it must come before Script.
    for (int side : {0, 1}) ShareOutLife(side);
    return {Description(0), Description(1), Script(0), Script(1)};
  }

 private:
  struct Entry {
    int tick;
    // Still a format string: Script fills in the amount once it is known.
    std::string text;  // of a blow, with {0} for its amount
    int weight = 0, amount = 0;
  };

  Player& Who(int side) const { return *m_players[static_cast<std::size_t>(side)]; }
  std::vector<Entry>& Of(int side) { return m_entries[static_cast<std::size_t>(side)]; }
  // A remainder gives the same numbers everywhere, since the standard fixes what mt19937 yields
  // but not what its distributions make of it.
  int Draw(int below) { return static_cast<int>(m_chance() % static_cast<unsigned>(below)); }
  void Line(int side, int tick, std::string text) { Of(side).push_back({tick, std::move(text)}); }

  // So far from the middle on its own half, and so far to the side.
  static std::string Place(int side, float back, float aside = 0) {
    // 0.707 splits a distance evenly over both axes of the diagonal: side 0 at 2 from the middle
    // gets 1.41 on each, "997.56_1002.37".
    const float along = (side == 0 ? back : -back) * 0.707f, across = aside * 0.707f;
    return Format("{0:f2}_{1:f2}", Middle.x + along + across, Middle.y + along - across);
  }
  float Reach(int side) const {
    const auto blows = base::SplitInts(Who(side).Job().Text("ATTACK"), "-");
    return blows.empty() ? 2 : Who(side).world->tables["Skill"][blows[0]].Float("CastRange");
  }
  // Half the gap between the fighters. The shorter reach decides: with 6 and 3 each stands 1.5
  // from the middle. The result stays within 1 and 2.2.
  float Stand() const { return std::clamp(std::min(Reach(0), Reach(1)), 2.0f, 4.4f) / 2; }

  // The row of Derive that looks like the fighter's first pet.
  const Row* PetOf(int side) const {
    Player& player = Who(side);
    const auto pets = FightersOf(player);
    if (pets.empty()) return nullptr;
    const std::string& model = player.world->tables["Pet"][pets[0].TypeId].Text("type");
    for (const Row& row : player.world->tables["Derive"].rows)
      if (row.Text("type") == model && row.Text("Race") == "Pet") return &row;
    return nullptr;
  }

  void Begin(int side) {
    Line(side, 0, Format("0_{0}_300", Place(side, Stand())));
    const Row* pet = PetOf(side);
    if (!pet) return;
    // Opposite signs keep the two pets on opposite flanks of the diagonal.
    const float aside = side == 0 ? -1.4f : 1.4f;
    Line(side, 0, Format("10_{0}_{1}_{2}", pet->Id(), Place(side, 3.6f, aside), 10 + side));
    Line(side, 4, Format("13_{0}_{1}", pet->Name(), Place(side, Stand() - 0.8f, aside)));
  }

  // `form` has {0} for the amount and {1} for the kind. The last round hits for certain.
  void Blow(int side, int tick, int round, const std::string& form, int weight) {
    enum Kind { Plain, Critical, Miss };
    // Of ten draws two are critical and one misses; the last round skips the draw and is critical.
    const int luck = round + 1 == Rounds ? 0 : Draw(10);
    const Kind kind = luck < 2 ? Critical : luck == 9 ? Miss : Plain;
    // Draw(3) runs for each kind of blow, so the kind doesn't shift later draws. A weight of 10
    // becomes 10 to 12, 20 or 0.
    const int weights[] = {weight + Draw(3), weight * 2, 0};
    Of(side).push_back({tick, Format(form, "{0}", static_cast<int>(kind)), weights[kind]});
  }

  void Act(int side, int round, int tick) {
    constexpr int Might = 5911, Guard = 5910, Burning = 79;  // rows of Buff
    const int other = 1 - side;
    // Skills are used in even rounds after the first: rounds 2, 4, 6 and 8 take BasicSkill2, 3, 4
    // and 1. One not aimed at an enemy gives way to a plain blow.
    const Row& skill =
        Who(side).world->tables["Skill"][Who(side).Job().Int(Format("BasicSkill{0}", round / 2 % 4 + 1))];
    if (round % 2 == 0 && round > 0 && skill.Text("Target") == "Enemy") {
      Line(side, tick, Format("1_{0}_0_0_{1}", skill.Id(), other));
      Blow(side, tick + 2, round, Format("2_{0}_{1}_{2}", "{0}", other, "{1}"), 18);
    } else {
      // The inner placeholders are passed as text to survive this pass: against side 1 it yields
      // "7_1000_1_{0}_{1}", Blow fills in the kind, and Script the amount.
      Blow(side, tick, round, Format("7_1000_{0}_{1}_{2}", other, "{0}", "{1}"), 10);
    }
    if (const Row* pet = PetOf(side); pet && round % 2 == 1) {
      Line(side, tick + 3, "11_" + pet->Name());
      Blow(side, tick + 3, round, Format("21_{0}_{1}_{2}", other, "{0}", "{1}"), 4);
    }
    if (round == 1) Line(side, tick + 1, Format("5_1%{0}@{1}@{2}@1@0@8", 1 + side, side, side == 0 ? Might : Guard));
    if (round == 4 && side == m_winner) {
      Line(other, tick + 2, Format("5_1%3@{0}@{1}@1@0@5", other, Burning));
      // Puts the loser 0.9 further back; the line in round 5 returns it to its stand, so the two
      // belong together.
      Line(other, tick + 2, Format("8_{0}_0.2", Place(other, Stand() + 0.9f)));
    }
    if (round == 5 && side == m_winner) Line(other, tick + 1, Format("0_{0}_300", Place(other, Stand())));
  }

  // Shares out among this side's blows how much life they take: all of it from a loser, most of it from a winner.
  void ShareOutLife(int side) {
    const std::int64_t life = Who(1 - side).maxHp;
    const std::int64_t taken = side == m_winner ? life : life * (55 + Draw(35)) / 100;
    // Act adds entries out of order. The sort must be stable, so that a pet's line stays before
    // its blow at the same tick.
    std::ranges::stable_sort(Of(side), {}, &Entry::tick);
    std::int64_t allWeight = 0, weight = 0, dealt = 0;
    for (const Entry& entry : Of(side)) allWeight += entry.weight;
    for (Entry& entry : Of(side)) {
      weight += entry.weight;
      // Each blow gets the running share less what was dealt, so rounding loses nothing: 100 over
      // three equal weights gives 33, 33 and 34. If all blows missed, the divisor is 1 and the
      // amounts stay 0.
      entry.amount = static_cast<int>(taken * weight / std::max<std::int64_t>(1, allWeight) - dealt);
      dealt += entry.amount;
    }
  }

  std::string Script(int side) {
    std::string script;
    for (const Entry& entry : Of(side)) script += Format("{0}_{1}\n", entry.tick, Format(entry.text, entry.amount));
    return script;
  }

  std::string Description(int side) const {
    Player& player = Who(side);
    const auto looks = Describe(player);
    // The name loses its "%" because that separates the fields.
    return Format("{0}%{1}%{2}%{3}%0%{4}%{5}%{6}%{7}%{8}", base::Replace(player.name, "%", ""), player.level,
                  looks.jobID, player.maxHp, looks.dummyRoot, looks.dummyBLWeapon, looks.dummyHeadTop,
                  looks.dummyHeadMiddle, side == m_winner ? 1 : 0);
  }

  std::array<Player*, 2> m_players;
  int m_winner;
  std::mt19937 m_chance;
  std::array<std::vector<Entry>, 2> m_entries;
};

}  // namespace

FightScript WriteFight(Player& left, Player& right, bool leftWins, int seed) {
  return Writer(left, right, leftWins ? 0 : 1, seed).Write();
}

}  // namespace practice
