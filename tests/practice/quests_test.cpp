/*
 * Checks how quests, treasures, guards and people's wishes pay out on the practice server, above
 * all that nothing is paid twice or too early. Tests put the player into a state with Give, Pay,
 * Place or Did, which act on the server directly, and then send the request that a game would
 * send. The effect is read from the answer and from Held, which counts what the player really has.
 * Two further tests go through the server's tables and check where people and monsters stand and
 * what bosses drop.
 */
#include "net/messages/quests.h"

#include <set>

#include "game.h"
#include "net/messages/items.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/numbers.h"
#include "practice/zones.h"

using namespace practice;

namespace {

PKS_ZC_QUEST_LIST QuestsOfVeteran(Game& game) {
  // Both kinds are kept from before the player enters, so the list sent on entry is there to be
  // read afterwards.
  game.Keep<PKS_ZC_QUEST_LIST, PKS_ZC_QUEST>();
  game.PlayVeteran();
  const auto quests = game.Next<PKS_ZC_QUEST_LIST>();
  game.Forget<PKS_ZC_QUEST>();  // what was news before it
  return quests;
}

}  // namespace

TEST(PracticeQuests, TheLastOneStaysAndPaysOnce) {
  Game game;
  const int last = QuestsOfVeteran(game).MainList[0].quest_id;
  const PKS_CZ_QUEST_COMPLETE handIn{.quest_id = last};
  // Handing in too early is answered with the quest as it stands, not with a reward.
  EXPECT_FALSE(game.Ask<PKS_ZC_QUEST>(handIn).is_complete);

  Give(game.Me(), Experience, 10'000'000);
  EXPECT_TRUE(game.Next<PKS_ZC_QUEST>().is_complete);
  const int before = Held(game.Me(), Gold);
  const auto news = game.Ask<PKS_ZC_UPDATE_QUESTS>(handIn);
  // The quest just paid is the first in the update, so the last one doesn't vanish from the list.
  EXPECT_EQ(news.UpdateList[0].quest_id, last);
  const int after = Held(game.Me(), Gold);
  EXPECT_GT(after, before);
  // It is open again after the payment, so the same request pays nothing more and the gold stays
  // as it was.
  EXPECT_FALSE(game.Ask<PKS_ZC_QUEST>(handIn).is_complete);
  EXPECT_EQ(Held(game.Me(), Gold), after);
}

TEST(PracticeQuests, SideQuestsComeOnceWithTheirLevel) {
  constexpr int Sheep = 2001, Mushrooms = 2021, Feathers = 2006, Feather = 30302, Hat = 30402, Flag = 2031;
  Game game;
  game.Keep<PKS_ZC_QUEST>();
  game.Play();
  Player& me = game.Me();
  // Gives away the feathers that a new player starts with, so that the counts below begin at zero.
  ASSERT_TRUE(Pay(me, Feather, Held(me, Feather)));
  // Raises the player to a level and returns the ids of the quests it was told about on the way.
  // Earlier news is dropped first. Called at a level already reached, it gives no experience and
  // only collects news.
  const auto reach = [&](int level) {
    std::set<int> told;
    game.Forget<PKS_ZC_QUEST>();
    while (me.level < level) Give(me, Experience, 50 * me.level);
    game.Pass(2);
    while (game.Has<PKS_ZC_QUEST>()) told.insert(game.Next<PKS_ZC_QUEST>().quest_id);
    return told;
  };
  EXPECT_TRUE(reach(3).contains(Sheep));
  EXPECT_TRUE(reach(10).contains(Feathers));
  const PKS_CZ_QUEST_COMPLETE handIn{.quest_id = Feathers};
  // Three feathers fulfil the quest and paying one away leaves two, so it must not count as done
  // any more. Three more make five, and handing in takes three, which leaves the two checked
  // below.
  Give(me, Feather, 3);
  ASSERT_TRUE(Pay(me, Feather, 1));
  reach(10);
  EXPECT_FALSE(game.Ask<PKS_ZC_QUEST>(handIn).is_complete) << "one is gone again";
  Give(me, Feather, 3);
  game.Ask<PKS_ZC_UPDATE_QUESTS>(handIn);
  EXPECT_EQ(Held(me, Hat), 1);
  EXPECT_EQ(Held(me, Feather), 2);
  // A quest that has been paid doesn't come back with later levels.
  EXPECT_FALSE(reach(14).contains(Feathers));
  EXPECT_TRUE(reach(15).contains(Mushrooms));
  EXPECT_FALSE(reach(25).contains(Flag)) << "it hangs where camps fight";
  me.character->camp = 1;
  // The level is still 25, so it is the camp together with the new day that brings the flag quest.
  game.There().SetClock(game.There().Clock().AddDays(1));
  EXPECT_TRUE(reach(25).contains(Flag)) << "it comes each day";
}

TEST(PracticeQuests, StarsCostDiamondsAndPayWhatTheyShow) {
  Game game;
  constexpr int Slimes = 4001;
  QuestsOfVeteran(game);
  constexpr int ToTheEnd = 5;
  const int most = MostExperience(game.There());
  // Leaves room for exactly 5 points of experience, so that a reward cut to the limit can be told
  // from a full one.
  Give(game.Me(), Experience, most - ToTheEnd - Held(game.Me(), Experience));
  const int diamonds = Held(game.Me(), Diamonds), gold = Held(game.Me(), Gold);
  const auto draw = [&](const auto& request) {  // other quests may have news at the same time
    auto quest = game.Ask<PKS_ZC_QUEST>(request);
    while (quest.quest_id != Slimes && !HasFailure()) quest = game.Next<PKS_ZC_QUEST>();
    return quest;
  };
  // Sums paid so far, not single prices: three draws are free and the fourth costs 10.
  for (const int paid : {0, 0, 0, 10}) {
    draw(PKS_CZ_REFRESH_DAILY_QUEST_STARS{.TaskId = Slimes});
    EXPECT_EQ(Held(game.Me(), Diamonds), diamonds - paid);
  }
  // Daily is copied out of the answer, which itself is gone after this line. The quick draw goes
  // straight to five stars and costs another 100, which makes 110 in all.
  const auto shown = *draw(PKS_CZ_QUICK_REFRESH_DAILY_QUEST_STARS{.TaskId = Slimes}).Daily;
  EXPECT_EQ(shown.Stars, 5);
  EXPECT_EQ(Held(game.Me(), Diamonds), diamonds - 110);

  for (int i = 0; i < 10; ++i) Did(game.Me(), {.what = "KILL", .name = "Slime"});
  game.Ask<PKS_ZC_UPDATE_QUESTS>(PKS_CZ_QUEST_COMPLETE{.quest_id = Slimes});
  // The gold paid must be what was shown before the quest was done, so the reward isn't worked out
  // anew at the end.
  EXPECT_EQ(Held(game.Me(), Gold), gold + shown.RewardValue2);
  EXPECT_EQ(shown.RewardValue1, ToTheEnd) << "more experience can't come";
  EXPECT_EQ(Held(game.Me(), Experience), most);
}

TEST(PracticeQuests, SetTheHeroDownBesidePeopleNotInsideThem) {
  Game game;
  World& world = game.There();
  for (const Row& person : world.tables["ZoneNPC"].rows) {
    const int zone = ZoneNamed(world, person.Text("zoneName"));
    const auto at = Beside(world, zone, person);
    // Has to hold before the place is read in the loop below, since there may be none.
    ASSERT_TRUE(at) << person.Name();
    // The person itself is among the units, so this also checks the distance to the one the hero
    // is set beside.
    for (const Unit* other : world.In(zone))
      EXPECT_TRUE(other->kind != Unit::NPC || Distance(other->to, *at) > 1.5f) << person.Name() << " " << other->name;
  }
}

TEST(PracticeQuests, ATreasureLiesAWalkAwayAndItsMapIsSpentWhenItIsFound) {
  constexpr int Map = 31301;
  Game game;
  game.Play();
  Player& me = game.Me();
  const int maps = Held(me, Map);
  const auto uid = std::ranges::find(me.character->items, Map, &PKS_ZC_ITEM::type_id)->uid;
  game.Keep<PKS_ZC_ITEM_USE>();  // until it has come, the map can't be used again
  const int meadow = ZoneNamed(game.There(), "Field");
  EXPECT_EQ(game.Ask<PKS_ZC_USE_TREASURE>(PKS_CZ_ITEM_USE{.Uid = uid, .Num = 1}).ZoneId, meadow) << "not in the town";
  game.There().Place(me, meadow, {});
  // Looking at the map costs nothing, however often: after one use in the town and fifty here, the
  // number of maps is unchanged. Only the event at the place takes one.
  for (int i = 0; i < 50; ++i) {
    const auto place = game.Ask<PKS_ZC_USE_TREASURE>(PKS_CZ_ITEM_USE{.Uid = uid, .Num = 1});
    EXPECT_GT(Distance({place.PosX, place.PosY}, me.At(game.There().now)), 2);
  }
  EXPECT_EQ(Held(me, Map), maps);
  EXPECT_FALSE(game.Ask<PKS_ZC_TREASURE_EVENT_REWRD>(PKS_CZ_TREASURE_RANDOM_EVENT{.ItemId = Map}).Ids.empty());
  EXPECT_EQ(Held(me, Map), maps - 1);
  NET::Send(PKS_CZ_TREASURE_RANDOM_EVENT{.ItemId = Map});  // once more, as after a lost connection
  game.Pass(1);
  // The repeated request finds no treasure open, so it brings neither a reward nor the loss of a
  // second map.
  EXPECT_FALSE(game.Has<PKS_ZC_TREASURE_EVENT_REWRD>());
  EXPECT_EQ(Held(me, Map), maps - 1);
}

TEST(PracticeQuests, ATreasureIsFoundWhenItsGuardHasFallen) {
  constexpr int Map = 31301;
  Game game;
  game.Play();
  Player& me = game.Me();
  World& world = game.There();
  const int wood = ZoneNamed(world, "Forest"), maps = Held(me, Map);
  world.Place(me, wood, {});
  game.Ask<PKS_ZC_USE_TREASURE>(
      PKS_CZ_ITEM_USE{.Uid = std::ranges::find(me.character->items, Map, &PKS_ZC_ITEM::type_id)->uid, .Num = 1});
  const auto guards = game.Ask<PKS_ZC_TREASURE_KILL_MONSTER>(PKS_CZ_TREASURE_RANDOM_EVENT{.ItemId = Map});
  std::vector<Monster*> there = world.In<Monster>(wood);
  // Leaves only monsters of the guard's kind. Their number must match what the game was told, so
  // they really stand in the zone.
  std::erase_if(there, [&](auto* one) { return one->row.Id() != guards.MonsterId; });
  ASSERT_EQ(std::ssize(there), guards.MonsterNum);

  game.Keep<PKS_ZC_TREASURE_EVENT_REWRD>();
  const PKS_CZ_TREASURE_KILL_MONSTER slain{.EventId = guards.EventId};
  // A claim while the guard is alive is ignored, and the map isn't spent.
  NET::Send(slain);
  game.Pass(1);
  EXPECT_EQ(Held(me, Map), maps) << "it still stands there";
  there[0]->hp = 0;
  Settle(world, *there[0], me, 1);  // a pet has done it: the game counts only the player's own blows
  // The reward comes from the death itself, without another request. The claim sent afterwards
  // must then find nothing left to pay.
  EXPECT_FALSE(game.Next<PKS_ZC_TREASURE_EVENT_REWRD>().Ids.empty());
  NET::Send(slain);
  game.Pass(1);
  EXPECT_FALSE(game.Has<PKS_ZC_TREASURE_EVENT_REWRD>());
  EXPECT_EQ(Held(me, Map), maps - 1);
}

TEST(PracticeMonsters, StartApartAndBossesFillTwentyHeaps) {
  Game game;
  World& world = game.There();
  // Gives the world time to set up its monsters before they are looked at.
  for (int second = 0; second < 8; ++second) world.Step(1);
  const auto meadow = world.In<Monster>(ZoneNamed(world, "Field"));
  ASSERT_GT(meadow.size(), 40u);
  for (const Monster* one : meadow)
    for (const Monster* other : meadow) EXPECT_TRUE(one == other || Distance(one->home, other->home) > 1) << one->name;

  for (const Row& monster : world.tables["Monster"].rows)
    EXPECT_TRUE(monster.Int("IsBoss") != 1 || LootOf(*Company(world)[0], monster).at(1).count / 20 > 0)
        << monster.Name();
}

TEST(PracticeQuests, PeopleAskForAThingBeforeTheyTakeIt) {
  constexpr int Bread = 30301, Wish = 8701, Thanks = 8705;
  Game game;
  game.Keep<PKS_ZC_INTERACTION_BROADCAST>();
  game.PlayVeteran();
  Player& me = game.Me();
  int mayor = 0;
  for (const Unit* unit : game.There().In(me.zone)) {  // he alone is left to talk
    if (unit->name == "ZhenZhang") mayor = unit->id;
    else if (unit->kind == Unit::NPC) game.There().Remove(unit->id);
  }
  const auto talk = [&] {
    return game.Ask<PKS_ZC_INTERACTION>(PKS_CZ_CHARACTER_TRIGGER{.target_instance_id = mayor}).argInt;
  };
  // Drops what was murmured before, so that the answer shows the state after the latest talk.
  const auto murmurs = [&] {
    game.Forget<PKS_ZC_INTERACTION_BROADCAST>();
    return game.Next<PKS_ZC_INTERACTION_BROADCAST>().interaction->message;
  };
  Give(me, Bread, 3);
  const int bread = Held(me, Bread);
  EXPECT_EQ(murmurs(), "QuestCompleteComment");
  // The first talk only names the wish and takes no bread. The second takes three and gives
  // thanks, and the third is an ordinary talk again.
  EXPECT_EQ(talk(), Wish);
  EXPECT_EQ(Held(me, Bread), bread);
  EXPECT_EQ(talk(), Thanks);
  EXPECT_EQ(Held(me, Bread), bread - 3);
  EXPECT_NE(talk(), Thanks) << "once a day";
  EXPECT_EQ(murmurs(), "NpcComment");
}
