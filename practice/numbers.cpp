/*
 * Adds up a player's fighting values and tells the game when they change. A sum starts from the
 * rows of the job and the level, the features add their parts, and shares then scale the result.
 * BindNumbers copies this into the player; Recount remembers the old state, calls it, and sends
 * messages according to what differs. The level has to be found first, because it picks the row
 * that the sum starts from.
 */
#include "practice/numbers.h"

#include "base/number.h"
#include "net/messages/character.h"
#include "practice/feature.h"
#include "practice/looks.h"

namespace practice {

void Numbers::Add(std::string_view attribute, int value) { attributes[std::string(attribute)] += value; }

// The cells are sorted by name, so those with the prefix lie together and the loop can end at the
// first other one. Negative cells count as 0, and each product is cut to a whole number by itself:
// 15 times 0.5 adds 7.
void Numbers::Add(const Row& row, double times) {
  for (auto cell = row.cells.lower_bound("PRO_"); cell != row.cells.end() && cell->first.starts_with("PRO_"); ++cell)
    Add(cell->first, static_cast<int>(std::max(0, base::ToInt(cell->second)) * times));
}

int Numbers::operator[](std::string_view attribute) const {
  const auto found = attributes.find(attribute);
  return found == attributes.end() ? 0 : found->second;
}

int Numbers::Power() const {
  const Numbers& n = *this;
  return power + n["PRO_MAX_HP"] / 2 + n["PRO_ATK"] * 8 + n["PRO_DEF"] * 4 + n["PRO_HIT"] + n["PRO_DODGE"] +
         n["PRO_CRIT"] + n["PRO_TENACITY"];
}

Numbers BareNumbersOf(Player& player) {
  Numbers numbers;
  numbers.Add(player.Job());
  numbers.Add(player.world->tables["PlayerProperty"][player.level]);
  return numbers;
}

Numbers NumbersOf(Player& player) {
  Numbers numbers = BareNumbersOf(player);
  Each(&Moments::numbers, player, numbers);
  // Shares come after the features, so that they scale the whole sum. The product needs 64 bits:
  // 1,000,000 with a share of 5000 passes through 5,000,000,000 and adds 500,000.
  for (const auto& [attribute, share] : numbers.shares)
    numbers.Add(attribute, static_cast<int>(std::int64_t{numbers[attribute]} * share / 10000));
  return numbers;
}

// A level's threshold is in the column of the level below: level 2 reads "level1".
int ExperienceFor(World& world, int level) { return world.tables["exp"][1].Int("level" + std::to_string(level - 1)); }

static int LastLevel(World& world) { return static_cast<int>(world.tables["PlayerProperty"].rows.size()); }
int MostExperience(World& world) { return ExperienceFor(world, LastLevel(world) + 1) - 1; }

// With thresholds of 100 for level 2 and 300 for level 3, 299 gives level 2 and 300 gives level 3.
// A missing cell reads as 0, so it counts as reached.
int LevelOf(World& world, const Character& character) {
  const auto held = character.currencies.find(1);
  const int experience = held == character.currencies.end() ? 0 : held->second;
  int level = 1;
  while (level < LastLevel(world) && ExperienceFor(world, level + 1) <= experience) ++level;
  return level;
}

// Applies to the current walk as well.
static void SetPace(Player& player, int pace) {
  if (player.speed == pace) return;
  player.speed = pace;
  // Put back after Walk, so the corners still ahead survive whatever it does to them.
  auto corners = std::exchange(player.corners, {});
  player.world->Walk(player, player.to);
  player.corners = std::move(corners);
}

void BindNumbers(Player& player) {
  player.name = player.character->name;
  player.level = LevelOf(*player.world, *player.character);
  const Numbers numbers = NumbersOf(player);
  // Has to be asked before maxHp changes: 100 of 100 becomes 120 of 120, but 50 of 100 stays 50.
  const bool whole = player.hp >= player.maxHp;
  player.attributes = numbers.attributes;
  player.power = numbers.Power();
  player.maxHp = std::max(1, numbers["PRO_MAX_HP"]);
  player.hp = whole ? player.maxHp : std::min(player.hp, player.maxHp);
  player.attack = numbers["PRO_ATK"];
  player.defence = numbers["PRO_DEF"];
  player.hit = numbers["PRO_HIT"];
  player.dodge = numbers["PRO_DODGE"];
  player.critical = numbers["PRO_CRIT"];
  player.tenacity = numbers["PRO_TENACITY"];
  const int pace = player.Job().Int("BasicSPD");
  // A haste of 2500 turns a pace of 400 into 300; the result stays at least 1.
  SetPace(player, std::max(1, pace - pace * numbers.haste / 10000));
}

PKS_ZC_NATURELIST DescribeNature(Player& player) {
  const Row& job = player.Job();
  // A copy, because Recount compares player.attributes, and the entries added here would look like
  // a change.
  auto values = player.attributes;
  values["speed"] = player.speed;
  values["attackSpeed"] = job.Int("BasicASPD");
  values["attackRange"] = job.Int("BasicRANGE");
  values["CAL_HP"] = player.hp;
  PKS_ZC_NATURELIST nature{.InstanceId = player.id};
  for (const Row& attribute : player.world->tables["NatureORM"].rows) {
    const auto own = values.find(attribute.Name());
    // The player's own value wins, even a 0; the job's cell only fills a gap, and only when it
    // isn't 0.
    if (own != values.end()) nature.list.push_back({.key = attribute.Id(), .value = own->second});
    else if (const int value = job.Int(attribute.Name()))
      nature.list.push_back({.key = attribute.Id(), .value = value});
  }
  return nature;
}

static void TellLevel(Player& player) {
  if (!player.Dead()) player.hp = player.maxHp;
  if (player.zone <= 0) return;
  auto full = DescribeFully(player);
  player.Send(PKS_ZC_LEVELUP{.instance_id = player.id,
                             .info = std::move(full.info),
                             .stat = std::move(full.stat),
                             .currencies = std::move(full.currencies),
                             .nature = std::move(full.nature)});
  player.world->Tell(player.zone, PKS_ZC_LEVELUP_BROADCAST{.info = Describe(player)}, &player);
}

void Recount(Player& player) {
  const int level = player.level, power = player.power, speed = player.speed;
  const auto attributes = player.attributes;
  BindNumbers(player);
  if (player.level > level) TellLevel(player);
  else if (player.attributes != attributes || player.speed != speed) player.Send(DescribeNature(player));
  if (player.power != power) player.Send(PKS_ZC_POWER{.Power = player.power});
  // Rising from level 5 to 8 reports a count of 3.
  if (player.level > level) Did(player, {.what = "LEVEL", .id = player.level, .count = player.level - level});
}

}  // namespace practice
