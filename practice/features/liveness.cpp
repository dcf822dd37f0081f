// The day's liveness: quests that count the player's deeds, stamina at mealtimes, tickets for sweeps, and five chests.
// A claim that is refused is answered without rewards.
#include <algorithm>

#include "net/messages/quests.h"
#include "net/messages/welfare.h"
#include "practice/feature.h"
#include "practice/ledger.h"

namespace practice {
namespace {

using Claim = PKS_CZ_GET_ACTIVITY_REWARD::ActivityType;
constexpr int DailyActivity = 4;                                                              // the Tag of such quests
constexpr int MealsHad = 18, TicketsTaken = 19, GateDefencesLeft = 34, SecondsOnMeadow = 62;  // currencies

constexpr int GateDefenceRow = 5;  // in the calendar, which shows how many are left

// The day's progress of one player. The points aren't stored: ValueOf works them out from the
// counts, so clearing the record also clears the points.
struct Liveness {
  // Capped at the quest's goal, except for meals, whose count goes on so that each meal brings
  // points.
  std::map<int, int> counts;  // by quest
  // One digit for each chest, from left to right; '1' means opened.
  std::string chests = "00000";
  // Not kept: it starts as false, and WatchTheHours then reports a meal that is being served.
  bool mealIsServed = false;  // as the player was told last
  KEEP(counts, chests)
};
const Kept<Liveness> livenesses("Liveness");

std::vector<const Row*> Chores(Player& me) {
  std::vector<const Row*> all;
  for (const Row& quest : me.world->tables["Quest"].rows)
    if (quest.Int("Tag") == DailyActivity) all.push_back(&quest);
  return all;
}

// The meal of these hours, from 1, unless already had; else 0.
int DueMeal(Player& me) {
  const double hour = me.world->Clock().TimeOfDay().TotalHours();
  // MealsHad is the number of the latest meal eaten, not how many. Who skips the first and eats
  // the second has 2 there, and the first isn't offered any more.
  for (int meal = me.Currency(MealsHad) + 1; meal <= 3; ++meal) {
    // Two rows belong to a meal: the even one holds its hours, the odd one before it the stamina.
    // Meal 2 has its hours in row 4 and its stamina in row 3.
    const std::string& hours = me.world->tables["RecoveryConfig"][2 * meal].Text("RecValue");
    // The text has the form "11|14", and stoi stops at the bar. Both ends belong to the meal:
    // 14:00 sharp is still in time, 14:01 isn't.
    if (hour >= std::stoi(hours) && hour <= std::stoi(hours.substr(hours.find('|') + 1))) return meal;
  }
  return 0;
}

// The quest for meals begins again at each meal, since a finished quest has no button.
bool IsForMeals(const Row& quest) { return quest.Text("ActivityDeed") == "MEAL"; }
int TimesDone(Player& me, const Row& quest) {
  // Other quests stop at their goal and give 0 or 1, while meals can give more: a goal of 1 and
  // three meals make 3. The max avoids a division by zero for a quest without a goal.
  return livenesses(me).counts[quest.Id()] / std::max(1, quest.Int("prog_arg1"));
}
int CountOf(Player& me, const Row& quest) {
  // While a meal is due, its quest is shown with 0. The stored count stays, so the points already
  // earned aren't lost.
  return IsForMeals(quest) && DueMeal(me) ? 0 : std::min(livenesses(me).counts[quest.Id()], quest.Int("prog_arg1"));
}
bool IsDone(Player& me, const Row& quest) { return CountOf(me, quest) >= quest.Int("prog_arg1"); }

PKS_ZC_QUEST DescribeChore(Player& me, const Row& quest) {
  return {.quest_id = quest.Id(),
          .complete_count = CountOf(me, quest),
          .is_complete = IsDone(me, quest),
          .Tag = DailyActivity};
}

PKS_ZC_ACTIVITY_VALUE ValueOf(Player& me) {
  int points = 0;
  for (const Row* quest : Chores(me)) points += TimesDone(me, *quest) * quest->Int("ActivityValue");
  return {.BoxState = livenesses(me).chests, .Num = points};
}

void AddChores(Player& me, PKS_ZC_QUEST_LIST& list) {
  list.ActicityValue = ValueOf(me);
  for (const Row* quest : Chores(me)) list.ActicityList.push_back(DescribeChore(me, *quest));
}

// The column "ActivityDeed" names the deed; after a colon, a dungeon's type or the deed's name.
bool IsChore(Player& me, const Deed& deed, const std::string& wanted) {
  const auto colon = wanted.find(':');
  // Without a colon, colon is npos and substr gives the whole text, so "MEAL" is compared in full.
  if (deed.what != std::string_view(wanted).substr(0, colon)) return false;
  if (colon == wanted.npos) return true;
  // "DUNGEON:19" asks for a deed DUNGEON whose Stage row has the Type 19. For other deeds the part
  // after the colon must equal the deed's name.
  return wanted.substr(colon + 1) ==
         (deed.what == "DUNGEON" ? me.world->tables["Stage"][deed.id].Text("Type") : deed.name);
}

void CountChores(Player& me, const Deed& deed) {
  for (const Row* quest : Chores(me)) {
    if (!IsChore(me, deed, quest->Text("ActivityDeed"))) continue;
    int& count = livenesses(me).counts[quest->Id()];
    if (IsForMeals(*quest)) ++count;
    else if (IsDone(me, *quest)) continue;
    else count = std::min(count + deed.count, quest->Int("prog_arg1"));
    me.Send(DescribeChore(me, *quest));
    // Points come with a finished quest, so the total is sent at that moment and not at each step.
    if (IsDone(me, *quest)) me.Send(ValueOf(me));
  }
}

void WatchTheHours(World& world) {
  if (!world.Every(5)) return;
  for (Player* player : world.Guests()) {
    // This stays true for the rest of the day and is reported at each check; CountChores ignores
    // it once the quest is done.
    if (player->Currency(SecondsOnMeadow) >= world.tables["ConstConfig"][1].Int("PveExpTime"))
      CountChores(*player, {.what = "MEADOW"});
    const bool isServed = DueMeal(*player) != 0;
    // Stores the new state and goes on only if it differs from the old one, so the quest is sent
    // when a meal begins, ends or has been eaten.
    if (std::exchange(livenesses(*player).mealIsServed, isServed) == isServed) continue;
    for (const Row* quest : Chores(*player))
      if (IsForMeals(*quest)) player->Send(DescribeChore(*player, *quest));
  }
}

// --- claims

Amounts OpenChest(Player& me) {
  std::string& chests = livenesses(me).chests;
  for (const Row& band : me.world->tables["ActivityReward"].rows) {
    if (me.level < band.Int("MinLv") || me.level > band.Int("MaxLv")) continue;
    // Chests open from left to right. With "10000" next is 1, so number is "2", and ActivityNode2
    // and Reward2 apply.
    const auto next = chests.find('0');
    const std::string number = std::to_string(next + 1);
    // The test for npos has to come first: with all chests open, number names no column.
    if (next == chests.npos || ValueOf(me).Num < band.Int("ActivityNode" + number)) break;
    chests[next] = '1';
    return Reward(me, band.Text("Reward" + number));
  }
  return {};
}

Amounts HaveMeal(Player& me) {
  const int meal = DueMeal(me);
  if (meal == 0) return {};
  const Amounts stamina{{Stamina, me.world->tables["RecoveryConfig"][2 * meal - 1].Int("RecValue")}};
  // Has to come before Did: as long as the meal is due, CountOf gives 0, and CountChores would
  // describe the quest as unfinished.
  SetCounter(me, MealsHad, meal);
  Give(me, stamina);
  Did(me, {.what = "MEAL"});
  return stamina;
}

Amounts TakeTickets(Player& me) {
  constexpr int SweepTicket = 50004;
  // All that is left is taken at once. If the player's VIP row allows 5 and 2 were taken, 3
  // remain; a higher level on the same day lets it claim the difference.
  const int left = me.world->tables["VIP"][me.character->vip].Int("WipeoutObtainFreq") - me.Currency(TicketsTaken);
  if (left <= 0) return {};
  AddToCounter(me, TicketsTaken, left);
  Give(me, SweepTicket, left);
  Did(me, {.what = "TICKETS"});
  return {{SweepTicket, left}};
}

void ClaimOfTheDay(Player& me, const PKS_CZ_GET_ACTIVITY_REWARD& m) {
  // Any type other than Box and Physical is taken as a claim for tickets.
  const Amounts given = m.Type == Claim::Box        ? OpenChest(me)
                        : m.Type == Claim::Physical ? HaveMeal(me)
                                                    : TakeTickets(me);
  me.Send(PKS_ZC_GET_ACTIVITY_REWARD{.Type = static_cast<PKS_ZC_GET_ACTIVITY_REWARD::ActivityType>(m.Type),
                                     .Rewards = AsRewardItems(given)});
  if (m.Type == Claim::Box) me.Send(ValueOf(me));
}

void NewLiveness(Player& me) {
  // The whole record is replaced, so mealIsServed is reset too and a running meal is reported
  // anew.
  livenesses(me) = {};
  for (const int counter : {MealsHad, TicketsTaken}) SetCounter(me, counter, 0);
  SetCounter(me, GateDefencesLeft, me.world->tables["Activity"][GateDefenceRow].Int("CountMax"));
  // Counters are reset for everybody, but there is no point in describing quests to a player who
  // can't hear it.
  if (!me.HasEars()) return;
  for (const Row* quest : Chores(me)) me.Send(DescribeChore(me, *quest));
  me.Send(ValueOf(me));
}

// Its first chest is opened, and the second one is near.
void LivenessOfVeteran(Player& me) { livenesses(me) = {{{3001, 3}, {3002, 1}, {3010, 1}, {3011, 1}}, "10000"}; }

const Answers answers{ClaimOfTheDay};
const Additions additions{AddChores};
const Feature feature{
    {.step = WatchTheHours, .veteran = LivenessOfVeteran, .newDay = NewLiveness, .deed = CountChores}};

}  // namespace
}  // namespace practice
