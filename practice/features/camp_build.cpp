// The building of the camp: a gem is fetched from the plain, may be blessed there, and is handed in for experience.
#include "net/messages/actors.h"
#include "net/messages/camps.h"
#include "net/messages/quests.h"
#include "practice/camps.h"
#include "practice/feature.h"
#include "practice/ledger.h"

namespace practice {
namespace {

// Carries one errand per player through a small state machine held in Building. TakeOnBuild opens
// it, GatherGem reacts to COLLECT deeds by setting and then rerolling the gem, and HandInGem pays
// for it and clears the state. Each of these steps ends by sending the new state to the player
// through DescribeGem. The camp's rules come from the CampConfig table, and the quest they point
// to names what has to be collected.
constexpr int BuildsADay = 3, BestGem = 4;

// While taken is false, gem and blessings are 0. A gem of 0 means that none is carried, and a
// carried one lies between 1 and BestGem.
struct Building {
  bool taken = false;
  int left = 0;  // today, including the one that was taken
  int gem = 0, blessings = 0;
  KEEP(taken, left, gem, blessings)
};
const Kept<Building> buildings("CampBuilding");

const Row& BuildRules(Player& me) { return me.world->tables["CampConfig"][1]; }
const Row& BuildQuest(Player& me) { return me.world->tables["Quest"][BuildRules(me).Int("QuestSubIds")]; }

PKS_ZC_QUEST DescribeBuild(Player& me) {
  const bool carries = CarriesGem(me);
  return {.quest_id = BuildQuest(me).Id(),
          .complete_count = carries,
          .is_complete = carries,
          .Tag = BuildQuest(me).Int("Tag")};
}
PKS_ZC_ACQUISITION_TASK DescribeGem(Player& me) {
  const Building& building = buildings(me);
  return {.BlessingCount = building.blessings, .AcquisitionCount = building.left, .GemId = building.gem};
}

void TakeOnBuild(Player& me, const PKS_CZ_GET_ACQUISITION_TASK&) {
  using Result = PKS_ZC_GET_ACQUISITION_TASK::RESULT;
  Building& building = buildings(me);
  const base::TimeSpan hour = me.world->Clock().TimeOfDay();
  // Both ends of the opening time count as open. The opening time must not be later than the
  // closing time, or no hour would pass.
  if (hour < base::TimeSpan::Parse(BuildRules(me).Text("AcquisitionOpenTime")) ||
      hour > base::TimeSpan::Parse(BuildRules(me).Text("AcquisitionCloseTime")))
    return me.Send(PKS_ZC_GET_ACQUISITION_TASK{.Result = Result::TIME_ERROR});
  if (building.taken || building.left < 1 || !me.character->camp)
    return me.Send(PKS_ZC_GET_ACQUISITION_TASK{.Result = Result::NO_TIMES});
  // The old left is read before the assignment replaces it. It isn't lowered here but in
  // HandInGem.
  building = {.taken = true, .left = building.left, .blessings = BuildRules(me).Int("BlessingMaxCount")};
  me.Send(DescribeGem(me));
  me.Send(DescribeBuild(me));
}

// A blessing mostly makes the gem brighter.
void GatherGem(Player& me, const Deed& deed) {
  Building& building = buildings(me);
  if (deed.what != "COLLECT" || !building.taken) return;
  if (deed.name == BuildQuest(me).Text("prog_id1") && !building.gem) {
    building.gem = me.world->chance.Range(1, 2);
    // Only the first gem turns the quest complete, so a blessing doesn't send this again.
    me.Send(DescribeBuild(me));
  } else if (deed.name.starts_with("jiachi") && building.gem && building.blessings > 0) {
    --building.blessings;
    // The blessing is spent whatever the roll. The clamp keeps a 1 that rolls -1 at 1, since 0
    // would mean no gem, and a 4 that rolls 2 at 4.
    building.gem = std::clamp(building.gem + me.world->chance.Range(-1, 2), 1, BestGem);
  } else {
    return;
  }
  me.Send(DescribeGem(me));
  me.world->Tell(me.zone, PKS_ZC_ACQUISITION_BRICK_ID{.InstanceId = me.id, .BrickId = building.gem}, &me);
}

bool HandInGem(Player& me, const PKS_CZ_QUEST_COMPLETE& m) {
  Building& building = buildings(me);
  if (m.quest_id != BuildQuest(me).Id()) return false;
  // True without a gem: the quest is this one, but nothing is paid or changed.
  if (!building.gem) return true;
  World& world = *me.world;
  const int camp = me.character->camp, wage = Obtainable(me, {Experience, me.level * 100}).count;
  const PKS_ZC_ACQUISITION_TASK_REWARD reward{
      .Exp1 = wage * 2,
      .Exp2 = wage * 3,
      .Exp3 = wage * 4,
      .Exp4 = wage * 5,
      .GemId = building.gem,
      .LowerCampAddExp = CampByPrestige(world, camp).size() < CampByPrestige(world, OtherCamp(camp)).size(),
      .NoDeadAddExp = true,  // nobody fights on the plain
      .ClanFightingWinnersAddExp = LastVictor(world) == camp};
  const Row& rules = BuildRules(me);
  // The flags count as 0 or 1, so a bonus is added only where its flag is set. The sum is in
  // ten-thousandths.
  const int more = rules.Int("NoDeadAddExp") + reward.LowerCampAddExp * rules.Int("LowerCampAddExp") +
                   reward.ClanFightingWinnersAddExp * rules.Int("ClanFightingWinnersAddExp");
  // The factor gem + 1 matches Exp1 to Exp4 above. A wage of 3000 with gem 2 and 2000 more gives
  // 3000 * 3 * 12000 / 10000 = 10800.
  Give(me, Experience, wage * (building.gem + 1) * (10000 + more) / 10000);
  Reward(me, BuildQuest(me).Text("Reward"));

  // This comes after the payment, which still needs the gem. The message below then shows the
  // lowered count and no gem, while its reward keeps the gem handed in.
  building = {.left = building.left - 1};
  auto news = DescribeGem(me);
  news.IsDeleteTask = 1;
  news.Reward = reward;
  me.Send(news);
  world.Tell(me.zone, PKS_ZC_ACQUISITION_BRICK_ID{.InstanceId = me.id}, &me);
  Did(me, {.what = "QUEST", .id = m.quest_id});
  return true;
}

void ListBuild(Player& me, PKS_ZC_QUEST_LIST& quests) {
  quests.AcquisitionManager = DescribeGem(me);
  if (buildings(me).taken) quests.AcquisitionTask = DescribeBuild(me);
}
void ShowGem(Player& me, PKS_ZC_CHARACTER_INFO& looks) { looks.brickId = buildings(me).gem; }

void AllowBuilds(Player& me) {
  // An errand left open overnight stays open and uses up one of the new day's: 3 become 2 when it
  // is handed in.
  buildings(me).left = BuildsADay;
  me.Send(DescribeGem(me));
}

const Answers answers{TakeOnBuild, HandInGem};
const Additions additions{ListBuild, ShowGem};
const Feature feature{{.newDay = AllowBuilds, .deed = GatherGem}};

}  // namespace

bool CarriesGem(Player& player) { return buildings(player).gem > 0; }

}  // namespace practice
