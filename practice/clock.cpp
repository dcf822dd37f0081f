/*
 * Turns written times into moments, and starts a player's new day. ParseMoment works from the date
 * it is given and knows nothing of the world, while the functions that take a player or a world go
 * by the world's clock or day. BeginDay compares the day stored in the character with the world's,
 * so calling it again on the same day does nothing.
 */
#include "practice/clock.h"

#include <pugixml.hpp>

#include "base/text.h"
#include "net/messages/world.h"
#include "practice/feature.h"
#include "practice/ledger.h"

namespace practice {

base::DateTime ParseMoment(std::string_view text, base::DateTime today) {
  constexpr std::string_view Days[] = {"sun ", "mon ", "tue ", "wed ", "thu ", "fri ", "sat "};
  std::string rest(text);
  for (char& letter : rest) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  base::DateTime day = today.Date();
  if (const auto* named = std::ranges::find(Days, rest.substr(0, 4)); named != std::end(Days)) {
    // Counts the days to the named one: on a Wednesday (3), "mon" (1) gives (1 - 3 + 7) % 7 = 5,
    // and "wed" gives 0, which is today.
    day = day.AddDays(static_cast<double>((named - Days - day.DayOfWeek() + 7) % 7));
    rest.erase(0, 4);
  } else if (base::DateTime whole; rest.find_first_of("-/") != rest.npos && base::DateTime::TryParse(rest, whole)) {
    return whole;
  }
  base::TimeSpan time;
  // A number without a colon is refused, and so is a time below zero or of 24 hours and more, so
  // the result stays within the chosen day.
  if (rest.find(':') == rest.npos || !base::TimeSpan::TryParse(rest, time) || time.ticks < 0 || time.Days() > 0)
    throw std::invalid_argument("\"" + std::string(text) + "\" is no time like \"sat 19:58\"");
  return day + time;
}

base::DateTime OpeningOf(const Player& player) {
  pugi::xml_document list;
  list.load_file((player.world->tables.Content() / "../practice/web/Servers.xml").c_str());
  const auto server =
      list.child("Servers").find_child_by_attribute("ID", std::to_string(player.character->server).c_str());
  return base::DateTime::Parse(WithDates(server.attribute("OpenTime").value(), *player.world));
}

std::string WithDates(std::string_view text, const World& world) {
  return base::Replace(text, "{yesterday}", world.Clock().AddDays(-1).ToString("yyyy-MM-dd"));
}

void KeepInThePast(const World& world, base::DateTime& began) { began = std::min(began, world.Clock()); }

void TellTime(Player& player) {
  constexpr int Time = 1001;
  const std::string now = player.world->Clock().ToString();
  player.Send(PKS_ZC_SEND{.commandID = Time, .argsString = {now}, .now = now});
}

namespace {
// The counters that the game resets each morning; the server does the same.
constexpr int CountedFromZero[] = {8, 9, 11, 12, 15, 16, 17, 23, 24, 25, 30, 40, 41, 46, 47, 48, 49, 50, 55, 61, 65};
struct Allowance {
  int counter;
  const char* column;
  const char* table = "ConstConfig";
};
constexpr Allowance Allowances[] = {
    {26, "CoinDungeonCount"},         {27, "ExpDungeonCount"},          {28, "TreasureDungeonCount"},
    {33, "TeamNormalDungeonCount_1"}, {42, "TeamNormalDungeonCount_2"}, {43, "TeamNormalDungeonCount_3"},
    {39, "TeamBossDungeonCount"},     {51, "DiamondBlessTotal"},        {52, "DailyBlessTotal"},
    {58, "TreasureTeamDungeonCount"}, {69, "TowerRewardCount"},         {64, "Limit", "FamilyDungeonConfig"},
};
}  // namespace

void BeginDay(Player& player) {
  World& world = *player.world;
  // Stores the new day before anything else runs, so a second call from within a `newDay` handler
  // returns at once. It tests for a different day, not a later one, so a clock set back also
  // begins a day.
  if (std::exchange(player.character->day, world.Day()) == world.Day()) return;
  for (const int counter : CountedFromZero)
    if (player.Currency(counter)) SetCounter(player, counter, 0);
  for (const auto& [counter, column, table] : Allowances)
    SetCounter(player, counter, world.tables[table][1].Int(column));
  // Comes last, so that the handlers find the counters already reset.
  Each(&Moments::newDay, player);
}

}  // namespace practice
