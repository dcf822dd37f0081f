/*
 * Plays through dungeons, wonderland, hunting grounds, open zones and teams as a client would, and
 * compares what the server answers with what the player then holds. Most tests follow one path:
 * GoIn enters and reports the map as loaded, Report claims the victory, GoOut leaves and waits for
 * the next arrival. Books, opened before a step, tells what that step gave or took. Tests that
 * restart the server keep the characters in a file of a temporary folder, so that progress can be
 * read back.
 */
#include "net/messages/dungeons.h"

#include "../temp_folder.h"
#include "base/number.h"
#include "base/text.h"
#include "game.h"
#include "net/messages/chat.h"
#include "net/messages/items.h"
#include "net/messages/teams.h"
#include "practice/camps.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "practice/open_world.h"
#include "practice/teams.h"
#include "practice/zones.h"

using namespace practice;

namespace {

constexpr int FirstStage = 1001, FirstElite = 2001, SweepTicket = 50004;
using IdType = PKS_CZ_ENTER_DUNGEON::DungeonIdType;
using Entry = PKS_ZC_ENTER_DUNGEON::RESULT;

PKS_ZC_ENTER_DUNGEON GoIn(Game& game, int id, IdType type = IdType::Dungeon) {
  const auto entered = game.Ask<PKS_ZC_ENTER_DUNGEON>(PKS_CZ_ENTER_DUNGEON{.DungeonId = id, .Type = type});
  // A refusal names no map to load, so waiting for an arrival would be in vain. Callers that
  // expect a refusal read Result from this answer.
  if (entered.Result != Entry::SUCCESS) return entered;
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = entered.myself->info->zoneID});
  EXPECT_TRUE(game.Until([&] { return game.Me().arrived; }));
  return entered;
}
PKS_ZC_DUNGEON_REWARD Report(Game& game, int id, int stars) {
  return game.Ask<PKS_ZC_DUNGEON_REWARD>(PKS_CZ_DUNGEON_END{.DungeonId = id, .stars = stars});
}
void GoOut(Game& game) {
  NET::Send(PKS_CZ_LEAVE_DUNGEON{});
  game.Arrive();
}

// What the player holds before something happens.
struct Books {
  // The character is copied, so later gains and losses don't reach it, while me stays a reference
  // to the living player. Gained is therefore the change up to the moment of the call, and
  // negative for what was spent.
  explicit Books(Player& player) : me(player), before(*player.world, std::make_shared<Character>(*player.character)) {}
  int Gained(int id) { return Held(me, id) - Held(before, id); }
  Player& me;
  Player before;
};

}  // namespace

TEST(PracticeDungeons, AllThatAVictoryShowsArrivesOnce) {
  Game game;
  game.Play();
  // Both lists are read only after other answers have been waited for, so they have to be kept
  // from the start.
  game.Keep<PKS_ZC_DUNGEON_MONSTER_REWARDS, PKS_ZC_DUNGEON_LOTTERY_LIST>();
  Books books(game.Me());
  EXPECT_EQ(GoIn(game, 4).Result, Entry::FAIL_NO_DUNGEON);
  EXPECT_EQ(GoIn(game, FirstStage).myself->info->zoneID, 101);
  // The books were opened before the refused entry too. A loss of exactly 5 shows that only the
  // successful one was charged.
  EXPECT_EQ(books.Gained(Stamina), -5);
  int goldOfMonsters = 0;
  for (const auto& monster : game.Next<PKS_ZC_DUNGEON_MONSTER_REWARDS>().monsterRewardList)
    for (const auto& drop : monster.itemList) goldOfMonsters += drop.RewardId == Gold ? drop.Number : 0;

  const auto won = Report(game, FirstStage, 4);
  // The report of 4 is 100 in binary, and the answer is 101: the lowest star is granted although
  // the report lacks it. The later report of 7, or 111, no longer changes anything.
  EXPECT_EQ(std::string(won.StarState), "101");
  EXPECT_EQ(std::string(Report(game, FirstStage, 7).StarState), "101") << "the same answer again";
  for (const auto& reward : won.Rewards) EXPECT_EQ(books.Gained(reward.RewardId), reward.Number) << reward.RewardId;
  // The gold that the monsters dropped is part of what was gained since the books were opened, so
  // the victory must have added some of its own.
  EXPECT_GT(books.Gained(Gold), goldOfMonsters);
  EXPECT_EQ(books.Gained(Diamonds), 10) << "for the first victory";

  Books cards(game.Me());
  const auto shown = game.Next<PKS_ZC_DUNGEON_LOTTERY_LIST>().itemList;
  // Each card is requested twice, once without waiting and once for the answer. Turning a card
  // must therefore be repeatable, or the prizes and the price below would be counted double.
  for (int step = 1; step <= 4; ++step) {
    const PKS_CZ_DUNGEON_LOTTERY turn{.step = step};
    NET::Send(turn);
    EXPECT_EQ(game.Ask<PKS_ZC_DUNGEON_LOTTERY_REWARD>(turn).step, step) << "asked twice after a loss, it is one card";
  }
  for (const int prize : shown) EXPECT_EQ(cards.Gained(prize), 1);
  // Four cards cost 20, 50 and 100, so one of them is free. A repeated request must not move on to
  // the next price.
  EXPECT_EQ(cards.Gained(Diamonds), -(20 + 50 + 100));
}

// Where the game runs the fight itself, the server is never told of an arrival.
TEST(PracticeDungeons, APlayerSeesItsOwnFaceThere) {
  Game game;
  game.Play();
  // GoIn won't do here, as it reports the map as loaded and waits for the arrival. This test is
  // about a player for whom that never happens.
  game.Ask<PKS_ZC_ENTER_DUNGEON>(PKS_CZ_ENTER_DUNGEON{.DungeonId = FirstStage, .Type = IdType::Dungeon});
  EXPECT_EQ(game.Ask<PKS_ZC_EMOTICON>(PKS_CZ_EMOTICON{.emot_id = 2}).emot_id, 2);
}

// The game fights on meanwhile. It repeats its report of the victory until the answer comes.
TEST(PracticeDungeons, AFightOutlastsANewStartOfTheServer) {
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const int uid = game.Play().myself->info->uid;
  GoIn(game, FirstStage);
  const int before = game.Me().Currency(Gold);
  const auto comeBack = [&] {
    game.Restart();
    game.Reconnect();
    // After a restart the client doesn't log in by name but resumes with its uid and the code it
    // already has. Waiting for the new instance id makes sure that the server has taken it back
    // before the test goes on.
    NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = game.code});
    game.Next<PKS_ZC_NEW_INSTANCE_ID>();
  };
  // The server restarts at three points: before the report, after the reward was paid, and after
  // the player has left. The fight must survive the first two, and be gone after the third.
  comeBack();
  const auto won = Report(game, FirstStage, 4);
  const int after = game.Me().Currency(Gold);
  EXPECT_GT(after, before);
  comeBack();
  // The cards are dealt again with the repeated answer, so the list must be kept before the report
  // is sent.
  game.Keep<PKS_ZC_DUNGEON_LOTTERY_LIST>();
  const auto again = Report(game, FirstStage, 4);
  EXPECT_EQ(again.Result, PKS_ZC_DUNGEON_REWARD::RESULT::SUCCESS);
  EXPECT_EQ(again.Rewards.Count(), won.Rewards.Count());
  EXPECT_EQ(game.Next<PKS_ZC_DUNGEON_LOTTERY_LIST>().itemList.Count(), 4);
  EXPECT_EQ(game.Me().Currency(Gold), after) << "paid once";
  GoOut(game);
  comeBack();
  EXPECT_NE(Report(game, FirstStage, 4).Result, PKS_ZC_DUNGEON_REWARD::RESULT::SUCCESS) << "it has left";
}

// Here the server has the monsters. Their wave comes again.
TEST(PracticeDungeons, AGoldDungeonOutlastsANewStartToo) {
  constexpr int GoldStage = 6001;
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const int uid = game.PlayVeteran().myself->info->uid;
  const int scene = GoIn(game, GoldStage).myself->info->zoneID;
  // The world and the player are looked up at each call, so the same count works before and after
  // the restart.
  const auto monsters = [&] { return game.There().In<Monster>(game.Me().zone).size(); };
  // This request brings the first wave. It isn't repeated after the restart, so the monsters
  // counted then must have come back by the server's own doing.
  NET::Send(PKS_CZ_REFRESH_MONSTER{});
  ASSERT_TRUE(game.Until([&] { return monsters() > 0; }));
  const std::size_t wave = monsters();
  game.Restart();
  // The zones are opened by the new server, so the client must learn their port before it connects
  // again.
  HOST::zone_port = game.server->Open().zones;
  game.Reconnect();
  NET::Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = game.code});
  game.Next<PKS_ZC_NEW_INSTANCE_ID>();
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = scene});
  EXPECT_TRUE(game.Until([&] { return monsters() == wave; })) << monsters() << " of " << wave;
  EXPECT_EQ(Report(game, GoldStage, 4).Result, PKS_ZC_DUNGEON_REWARD::RESULT::SUCCESS);
}

TEST(PracticeDungeons, ChestsNeedTheirStarsAndStayOpen) {
  using Result = PKS_ZC_DUNGEON_AREA_REWARD::RESULT;
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const int uid = game.Play().myself->info->uid;
  const auto open = [&](int step) {
    return game.Ask<PKS_ZC_DUNGEON_AREA_REWARD>(PKS_CZ_DUNGEON_AREA_REWARD{.dungeonType = 1, .areaId = 1, .step = step})
        .result;
  };
  EXPECT_EQ(open(1), Result::STAR_FAIL);
  // The better run comes first. If the last run replaced the earlier one, the stage would end with
  // one star instead of three, and the chest would stay shut.
  for (const int stars : {7, 1}) {
    GoIn(game, FirstStage);
    Report(game, FirstStage, stars);
    GoOut(game);
  }
  Books books(game.Me());
  EXPECT_EQ(open(1), Result::SUCCESS);
  EXPECT_EQ(open(1), Result::STEP_FAIL);
  EXPECT_EQ(open(2), Result::STAR_FAIL);
  // The refused requests for steps 1 and 2 lie between the opening of the books and this line, so
  // the sums also show that they paid nothing.
  EXPECT_EQ(std::pair(books.Gained(Diamonds), books.Gained(71000)), std::pair(20, 5));

  // Everything read from here on must come from the file, as the new server has seen neither the
  // runs nor the chest.
  game.Restart();
  game.Connect();
  game.Login("anna");
  game.EnterZone(uid);
  const auto states = game.Ask<PKS_ZC_DUNGEONSTATES>(PKS_CZ_GET_DUNGEONSTATE{});
  EXPECT_EQ(states.DungeonStates[0].StarCount, 3) << "the best run counts";
  EXPECT_EQ(states.normalAreaReward[0].step, 1);
}

TEST(PracticeDungeons, AChestOpensThoseBeforeIt) {
  using Result = PKS_ZC_DUNGEON_AREA_REWARD::RESULT;
  Game game;
  game.PlayVeteran();
  Books books(game.Me());
  for (const Result result : {Result::SUCCESS, Result::STEP_FAIL})
    EXPECT_EQ(game.Ask<PKS_ZC_DUNGEON_AREA_REWARD>(PKS_CZ_DUNGEON_AREA_REWARD{.dungeonType = 1, .areaId = 2, .step = 3})
                  .result,
              result);
  // One request for step 3 pays steps 1, 2 and 3 together, 120 in all. The second request is
  // refused and adds nothing.
  EXPECT_EQ(books.Gained(Diamonds), 20 + 40 + 60);
}

TEST(PracticeDungeons, SweepsTakeTicketsStaminaAndEntries) {
  using Result = PKS_ZC_DUNGEON_RAIDS::RESULT;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  const auto sweep = [&](int id, int count) {
    return game.Ask<PKS_ZC_DUNGEON_RAIDS>(PKS_CZ_DUNGEON_RAIDS{.DungeonId = id, .Count = count});
  };
  Books books(me);
  Amounts shown;
  for (const auto& run : sweep(FirstElite, 3).Raids)
    for (const auto& reward : run.Rewards) shown.push_back({reward.RewardId, reward.Number});
  ASSERT_FALSE(shown.empty());
  // The same thing can turn up in several of the three runs, while the books know only its total.
  // The rewards are summed by id before they are compared.
  for (const auto& [id, count] : Summed(shown)) EXPECT_EQ(books.Gained(id), count);
  EXPECT_EQ(std::pair(books.Gained(SweepTicket), books.Gained(Stamina)), std::pair(-3, -30));

  // Three sweeps have used up the entries of this stage. Sweeping and walking in draw on the same
  // number, so both are refused until it is reset for 20 diamonds.
  EXPECT_EQ(sweep(FirstElite, 1).Result, Result::FAIL_NO_NUMBER);
  EXPECT_EQ(GoIn(game, FirstElite).Result, Entry::FAIL_NO_NUMBER);
  game.Ask<PKS_ZC_RESET_DUNGEON_NUMBER>(PKS_CZ_RESET_DUNGEON_NUMBER{.DungeonId = FirstElite});
  EXPECT_EQ(books.Gained(Diamonds), -20);
  game.Keep<PKS_ZC_DUNGEONSTATES>();
  me.character->vip = 9;
  // The VIP level was changed directly, without any message. Telling the server of a recharge is
  // what makes it send the states again.
  Did(me, {.what = "RECHARGE"});
  for (const auto& state : game.Next<PKS_ZC_DUNGEONSTATES>().DungeonStates)
    if (state.DungeonUid == FirstElite) EXPECT_EQ(state.ResetNum, 10 - 1) << "of those that the new VIP level allows";
  // Three sweeps took 30, so one takes 10 and 9 is just too little.
  SetCounter(me, Stamina, 9);
  EXPECT_EQ(sweep(FirstElite, 1).Result, Result::FAIL_NO_STAMINA);
  ASSERT_TRUE(Pay(me, SweepTicket, Held(me, SweepTicket)));
  // The first stage costs 5, which the remaining 9 would cover. So it is the missing ticket that
  // is named here.
  EXPECT_EQ(sweep(FirstStage, 1).Result, Result::FAIL_NO_RAID_LOTTERY);
  // A refused sweep takes nothing, whichever of its conditions failed.
  EXPECT_EQ(Held(me, Stamina), 9);
}

TEST(PracticeDungeons, BenefitEntriesRunOutAndAreBoughtAtRisingPrices) {
  using Result = PKS_ZC_BUY_BENEFIT_DUGEON_COUNT::RESULT;
  constexpr int GoldMine = 6001;
  Game game;
  game.PlayVeteran();
  for (int run = 0; run < 2; ++run) {
    EXPECT_TRUE(GoIn(game, GoldMine).canQuickFinish);
    EXPECT_FALSE(game.Ask<PKS_ZC_DUNGEON_REWARD>(PKS_CZ_QUICK_FINISH_DUNGEON{}).Rewards.empty());
    GoOut(game);
  }
  EXPECT_EQ(GoIn(game, GoldMine).Result, Entry::FAIL_NO_NUMBER);
  // The number of entries on sale is checked at VIP level 0: two are sold, for 20 and 40, and the
  // third is refused without being charged.
  game.Me().character->vip = 0;
  Books books(game.Me());
  for (const Result result : {Result::SUCCESS, Result::SUCCESS, Result::COUNT})
    EXPECT_EQ(game.Ask<PKS_ZC_BUY_BENEFIT_DUGEON_COUNT>(PKS_CZ_BUY_BENEFIT_DUGEON_COUNT{.dungeonType = 6}).result,
              result);
  EXPECT_EQ(books.Gained(Diamonds), -(20 + 40));
  EXPECT_EQ(GoIn(game, GoldMine).Result, Entry::SUCCESS);
}

TEST(PracticeWonderland, EveryStageHoldsTheMonsterThatWinsIt) {
  Game game;
  game.PlayVeteran();
  World& world = game.There();
  for (const Row& stage : world.tables["Wonderland"].rows) {
    // The stages are entered one after another without leaving. Each entry has to move the player
    // out of the last stage, or the monsters of the wrong one would be searched.
    ASSERT_EQ(GoIn(game, stage.Id(), IdType::Wonderland).Result, Entry::SUCCESS) << stage.Id();
    int wanted = 0;
    for (const Monster* monster : world.In<Monster>(game.Me().zone)) {
      EXPECT_TRUE(world.GroundOf(monster->zone).Free(monster->home));
      // The condition of a stage reads like "2:Name:1". Only a monster whose name fits the whole
      // text counts, and there must be exactly one, since the stage could not be won with none.
      wanted += stage.Text("VictCond") == "2:" + monster->name + ":1";
    }
    EXPECT_EQ(wanted, 1) << stage.Id();
  }
}

TEST(PracticeWonderland, TurnsAwayPlayersOfTooLowALevel) {
  constexpr int FirstStage = 101;
  Game game;
  game.Play();
  EXPECT_EQ(GoIn(game, FirstStage, IdType::Wonderland).Result, Entry::FAIL_LEVEL);
}

TEST(PracticeWonderland, VictoriesChestsAndPrayersPay) {
  constexpr int EndOfFirstMap = 105, Coins = 36;
  Game game;
  game.PlayVeteran();
  game.Keep<PKS_ZC_WONDERLAND_STATE>();
  GoIn(game, EndOfFirstMap, IdType::Wonderland);
  Books books(game.Me());
  Report(game, EndOfFirstMap, 7);
  EXPECT_EQ(books.Gained(Coins), 24);
  const auto state = game.Ask<PKS_ZC_WONDERLAND_STATE>(PKS_CZ_LEAVE_DUNGEON{});
  EXPECT_EQ(std::pair(state.ChallengeCount, state.RewardCount), std::pair(2, 6));

  using Chest = PKS_ZC_AREA_REWARD::RESULT;
  // A chest that was opened and one that lacks its stars are refused with different results.
  // Neither pays, so the coins below grow by 60 once.
  for (const auto& [map, result] :
       {std::pair{1, Chest::SUCCESS}, {1, Chest::FAIL_HAS_OPENED}, {6, Chest::FAIL_NO_STAR}})
    EXPECT_EQ(game.Ask<PKS_ZC_AREA_REWARD>(PKS_CZ_AREA_REWARD{.Id = map, .IndexNum = 3}).Result, result);
  EXPECT_EQ(books.Gained(Coins), 24 + 60);

  // New books are opened so that the costs and gains of the prayer aren't mixed with those of the
  // chest.
  Books prayers(game.Me());
  auto prayer = game.Ask<PKS_ZC_WONDERLAND_PRAYER>(PKS_CZ_WONDERLAND_PRAYER{});
  int fees = 0;
  // How many tries it takes isn't fixed, so the fee is added up along the way. Try number n costs
  // 10 times n, counted from 0: the first is free, and all four together would cost 60.
  for (int redeemed = 0; prayer.MonsterState != "11111" && redeemed < 4; ++redeemed) {
    prayer = game.Ask<PKS_ZC_WONDERLAND_PRAYER>(PKS_CZ_RESET_PRAYER{});
    fees += 10 * redeemed;
  }
  EXPECT_EQ(prayer.PrayDegree, 4);
  using Claim = PKS_ZC_GET_PRAYER::RESULT;
  for (const Claim result : {Claim::SUCCESS, Claim::FAIL_NO_RUN_PRAY})
    EXPECT_EQ(game.Ask<PKS_ZC_GET_PRAYER>(PKS_CZ_GET_PRAYER_REWARD{}).Result, result);
  EXPECT_EQ(std::pair(prayers.Gained(Gold), prayers.Gained(Diamonds)), std::pair(20000, -fees));
}

TEST(PracticeHuntingGround, ItsBossOpensTheNextHerdAndItsHourEnds) {
  constexpr int HuntingGround = 19001, SecondsHunted = 62, KillStage = 63;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  World& world = game.There();
  // This leaves 5 seconds of an hour of 3600. The test waits for more than 10, so the time runs
  // out during the hunt and the next entry is refused.
  SetCounter(me, SecondsHunted, 3595);
  GoIn(game, HuntingGround);
  const double entered = world.now;
  Books books(me);
  // How many stand there depends on what the veteran's pets have slain meanwhile.
  ASSERT_TRUE(game.Until([&] { return world.now - entered > 10 && !world.In<Monster>(me.zone).empty(); }));
  game.Keep<PKS_ZC_PVE_EXP_BOSS>();
  NET::Send(PKS_CZ_ACTIVATION_BOSS{});
  // The kind of the herd is noted after the boss was asked for. The first monster of another kind
  // is then taken for the boss.
  const int herd = world.In<Monster>(me.zone).front()->row.Id();
  ASSERT_TRUE(game.Until([&] {
    return std::ranges::any_of(world.In<Monster>(me.zone), [&](Monster* one) { return one->row.Id() != herd; });
  }));
  // Damage as high as its remaining life fells each monster at once. Hurt reduces the life, and
  // Settle then deals with the consequences, using the damage that Hurt reports.
  for (Monster* monster : world.In<Monster>(me.zone))
    if (!monster->Dead()) Settle(world, *monster, me, Hurt(world, *monster, {.damage = monster->hp}).damage);
  EXPECT_EQ(game.Next<PKS_ZC_PVE_EXP_BOSS>().Stage, 1);
  EXPECT_EQ(me.Currency(KillStage), 3);

  const auto bag = Report(game, HuntingGround, 1).Rewards;
  EXPECT_GE(bag.size(), 2u);
  // The books were opened at the entry, so the bag must list all that was gained during the hunt
  // and not just the share of the last fight.
  for (const auto& reward : bag) EXPECT_EQ(books.Gained(reward.RewardId), reward.Number);
  GoOut(game);
  EXPECT_EQ(GoIn(game, HuntingGround).Result, Entry::FAIL_NO_EXP_TIME);
}

TEST(PracticeHuntingGround, ItsHerdFollowsAPlayerWhoStepsAside) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  World& world = game.There();
  GoIn(game, 19001);
  ASSERT_TRUE(game.Until([&] { return !world.In<Monster>(me.zone).empty(); }));
  // The player is moved directly, without walking, so any foe within 3 afterwards has come after
  // it.
  world.Place(me, me.zone, {13, 18});
  EXPECT_TRUE(game.Until([&] { return NearestFoe(world, me, 3); })) << "the game looks for nobody far away";
}

TEST(PracticeExperienceMaps, StrayMonstersComeToAPlayerWithNoneLeft) {
  constexpr int Map = 5003, WorldMap = 4;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  World& world = game.There();
  NET::Send(PKS_CZ_QUEST_WRAP{.targetID = Map, .targetType = WorldMap});
  game.Arrive();
  ASSERT_TRUE(game.Until([&] { return InstanceOf(me) && NearestFoe(world, me, 8); }));
  // This takes the player away from the monsters it has just met. Two seconds later there must be
  // one within 8 again.
  world.Place(me, me.zone, {27, -35});
  game.Pass(2);
  EXPECT_TRUE(NearestFoe(world, me, 8)) << "the game looks for nobody far away";
}

// The hunt follows them, and stands still for good before one that it can't reach.
TEST(PracticeDungeons, TheirWaysLieOnWalkableGround) {
  Server server({0, 0, 0}, {});
  World& world = server.GetWorld();
  for (const Row& zone : world.tables["Zone"].rows)
    for (const auto& point : base::Split(zone.Text("DungeonPos"), "_", base::EmptyParts::Drop)) {
      // The text holds pairs like "3,4_5,6", which stand for the points (3, 4) and (5, 6). Empty
      // parts are dropped, so a zone without a way is passed over.
      const auto at = base::Split(point, ",");
      EXPECT_TRUE(world.GroundOf(zone.Id()).Free({base::ToFloat(at[0]), base::ToFloat(at[1])}))
          << zone.Name() << " " << point;
    }
}

TEST(PracticePeople, AreVisitedWhereOneCanStand) {
  Server server({0, 0, 0}, {});
  World& world = server.GetWorld();
  for (const Row& place : world.tables["ZoneNPC"].rows) {
    const int zone = ZoneNamed(world, place.Text("zoneName"));
    const auto beside = Beside(world, zone, place);
    // The test must stop here if there is no such place, because the loop below reads it.
    ASSERT_TRUE(beside && world.GroundOf(zone).Free(*beside)) << place.Name();
    for (const Unit* other : world.In(zone)) {  // nor does anybody stand just before them, as the camera sees it
      // The point lies 1.4 off along both axes, which makes about 2 in a straight line. Only
      // people are looked at, since monsters and players move on.
      const Point before{beside->x - 1.4f, beside->y + 1.4f};
      if (other->kind == Unit::NPC) EXPECT_GT(Distance(other->to, before), 0.6f) << other->name << ", " << place.Name();
    }
  }
}

// The corner of a house in a road would lead them around the whole town.
TEST(PracticePeople, AreReachedWithoutLongDetours) {
  Server server({0, 0, 0}, {});
  World& world = server.GetWorld();
  for (const Row& zone : world.tables["Zone"].rows) {
    if (!IsOpenWorld(zone)) continue;
    const std::vector<Point> places = ArrivalsIn(world, zone.Id());
    for (const Point from : places)
      for (const Point to : places) {
        float length = 0;
        Point at = from;
        // The exchange hands over the last corner and keeps the new one, so each leg is added
        // once. A way from (0, 0) by (3, 0) to (3, 4) sums up to 7, and its limit is 1.5 times 5
        // plus 4, or 11.5. The added 4 leaves short ways room to go around something.
        for (const Point corner : world.GroundOf(zone.Id()).Way(from, to))
          length += Distance(std::exchange(at, corner), corner);
        EXPECT_LT(length, 1.5f * Distance(from, to) + 4)
            << zone.Name() << ": " << from.x << " " << from.y << " to " << to.x << " " << to.y;
      }
  }
}

// The game keeps the messages that arrive while it loads the zone, so nobody appears out of nothing.
TEST(PracticePeople, AreNamedBeforeTheZoneIsLoaded) {
  constexpr int Field = 2;
  Game game;
  game.Play();
  ASSERT_TRUE(game.Until([&] { return game.Me().arrived; }));
  // The lists of the first zone must go, or they would be taken for those of the field.
  game.Forget<PKS_ZC_NPC_INFOList>();
  game.Forget<PKS_ZC_MONSTER_INFOList>();
  EnterZone(game.Me(), Field);
  EXPECT_FALSE(game.Next<PKS_ZC_NPC_INFOList>().npc_list.empty());
  EXPECT_FALSE(game.Next<PKS_ZC_MONSTER_INFOList>().monster_list.empty());
  // The test hasn't reported the field as loaded, so both lists came before the arrival.
  EXPECT_FALSE(game.Me().arrived);
}

// The others hold it in a fight at close quarters.
TEST(PracticeMonsters, ABossAlsoStrikesDistantArchers) {
  constexpr int FamilyTree = 5308;
  constexpr float ArrowsReach = 7;
  Game game;
  game.PlayVeteran();
  World& world = game.There();
  Player& me = game.Me();
  // Both have so much life that neither falls before the boss has struck the player.
  me.maxHp = me.hp = 100'000'000;
  const Point at = me.At(world.now);
  Monster& tree = Spawn(world, FamilyTree, me.zone, {at.x + ArrowsReach, at.y}, 1000);
  tree.attack = 10;
  Companion& fencer = Summon(world, CompanyNear(world, 60, 1)[0]->Uid(), me.zone, at);
  world.Place(fencer, me.zone, {tree.to.x + 3, tree.to.y});
  fencer.nextThought = world.now + 1000;  // it stands there, and the tree has no reason to walk
  fencer.maxHp = fencer.hp = me.hp;
  // The boss aims at the fencer, who stands within 3 of it. A loss of the player's life therefore
  // comes from a blow that reaches beyond the target.
  tree.target = fencer.id;
  EXPECT_TRUE(game.Until([&] { return me.hp < me.maxHp; }));
  // The distance is checked at the end as well, or the boss could have walked up to the player and
  // struck it from nearby.
  EXPECT_GT(Distance(me.At(world.now), tree.At(world.now)), 5);
}

TEST(PracticeTeams, TheKeyOfTheVaultIsSpentWhenItsTeamSetsOff) {
  constexpr int Key = 31302, Vault = 18001, VaultEntries = 58;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  Give(me, Key, 2);
  const int keys = Held(me, Key);
  const auto uid = std::ranges::find(me.character->items, Key, &PKS_ZC_ITEM::type_id)->uid;
  // Using the key only shows it to the team and names the dungeon. It is spent on setting off, one
  // for each entry, which is why the count is still the same here.
  EXPECT_EQ(game.Ask<PKS_ZC_TREASURE_TEAM_DUNGEON>(PKS_CZ_ITEM_USE{.Uid = uid, .Num = 1}).DungeonId, Vault);
  EXPECT_EQ(Held(me, Key), keys);
  TeamUp(me, *CompanyNear(game.There(), me.level, 1)[0]);
  for (const int spent : {1, 2}) {
    EXPECT_EQ(GoIn(game, Vault).Result, PKS_ZC_ENTER_DUNGEON::RESULT::SUCCESS);
    EXPECT_EQ(Held(me, Key), keys - spent);
    GoOut(game);
  }
  LeaveTeam(me);
  SetCounter(me, VaultEntries, 2);
  TeamUp(me, *CompanyNear(game.There(), me.level, 1)[0]);
  EXPECT_EQ(GoIn(game, Vault).Result, PKS_ZC_ENTER_DUNGEON::RESULT::SUCCESS);
  EXPECT_EQ(Held(me, Key), keys - 2) << "to another team it has shown none, and only helps";
}

// A player in a team that one of the company leads.
struct JoinedTeam : Game {
  JoinedTeam() {
    PlayVeteran();
    captain = CompanyNear(There(), Me().level, 1)[0];
    TeamUp(*captain, Me());
  }
  // The captain is taken from the party at each call and not from the field below, because setting
  // off can pass the lead to the player.
  void SetOffTo(int stage) { LeadTeamIn(*Somebody(There(), PartyOf(Me())->captain), There().tables["Stage"][stage]); }
  Player* captain;
};

TEST(PracticeTeams, APlayerInACompanionsTeamLeadsItAfterSettingOff) {
  constexpr int Well = 9001;
  JoinedTeam game;
  EXPECT_EQ(PartyOf(game.Me())->captain, game.captain->Uid());
  game.SetOffTo(Well);
  EXPECT_EQ(game.Next<PKS_ZC_TRANSFER_CAPTAIN>().newCaptainUid, game.Me().Uid());
  EXPECT_TRUE(InstanceOf(game.Me())) << "there as before";
}

TEST(PracticeTeams, ATeamWaitsForAPlayerWithATicketOrAFightToLose) {
  constexpr int Well = 9001, Field = 2, Front = 502;
  JoinedTeam game;
  game.Keep<PKS_ZC_CHAT_LIST>();
  // An instance of a field is a place that the player would lose by being called away, so the team
  // must wait.
  const int map = Open<Instance>(game.There(), Field).zone;
  EnterZone(game.Me(), map);
  // The second try would repeat the notice if the server didn't remember having sent it.
  for (int tries = 0; tries < 2; ++tries) game.SetOffTo(Well);
  EXPECT_EQ(game.Me().zone, map);
  EXPECT_TRUE(game.Next<PKS_ZC_CHAT_LIST>().list.at(0).content.starts_with("你还没回来"));
  game.GetAcross();
  EXPECT_FALSE(game.Has<PKS_ZC_CHAT_LIST>()) << "it is told once";

  const int front = Open<Battlefield>(game.There(), Front).zone;  // nobody fights there now
  // Both zones are read before the first round, so the moves inside the loop don't change them.
  // Entering a zone anew also takes the player out of the dungeon of the round before.
  for (const int zone : {front, game.Me().character->zone}) {
    EnterZone(game.Me(), zone);
    game.SetOffTo(Well);
    EXPECT_TRUE(IsInDungeon(game.Me())) << zone;
  }
}

TEST(PracticeTeams, APlayerWhoBarsATeamFromABossIsToldToo) {
  constexpr int Treant = 12001;
  JoinedTeam game;
  // The clock is set to 20:05, counted from the start of its day, so the outcome doesn't depend on
  // when the test runs.
  game.There().SetClock(game.There().Clock().Date().AddHours(20).AddMinutes(5));
  game.captain->character->camp = game.Me().character->camp = 1;
  game.Me().level = 1;
  game.SetOffTo(Treant);
  EXPECT_EQ(game.Next<PKS_ZC_ENTER_TEAM_BOSS_DUNGEON>().memberUid, game.Me().Uid());
}

TEST(PracticeTeams, NobodyIsCalledToASleepingBossOrWithoutACamp) {
  constexpr int Lair = 402;
  Game game;
  game.PlayVeteran();
  game.Keep<PKS_ZC_NEED_TEAM_HELP>();
  const struct {
    int minute, camp;
    bool isCalled;
  } cases[] = {{45, 1, false}, {5, 0, false}, {5, 1, true}};
  for (auto& c : cases) {
    game.There().SetClock(game.There().Clock().Date().AddHours(20).AddMinutes(c.minute));
    game.Me().character->camp = c.camp;
    practice::CallForHelp(game.Me(), Lair);
    game.Pass(1);
    EXPECT_EQ(game.Has<PKS_ZC_NEED_TEAM_HELP>(), c.isCalled) << c.minute << " " << c.camp;
  }
}

TEST(PracticeTeams, NobodyIsCalledToABossAlreadyBeaten) {
  constexpr int Treant = 12001, Lair = 402;
  Game game;
  game.PlayVeteran();
  game.Keep<PKS_ZC_NEED_TEAM_HELP>();
  World& world = game.There();
  Player& me = game.Me();
  world.SetClock(world.Clock().Date().AddHours(20).AddMinutes(5));
  TeamUp(me, *CompanyNear(world, me.level, 1)[0]);
  Teammates(me).back()->character->camp = me.character->camp = 1;
  ASSERT_EQ(GoIn(game, Treant).Result, Entry::SUCCESS);
  // The fall is reported to the instance directly, which counts as a victory without a fight.
  InstanceOf(me)->Fell(*world.In<Monster>(me.zone).at(0), me);
  GoOut(game);
  LeaveTeam(me);
  for (const bool hasWokenAgain : {false, true}) {
    // An hour later, at 21:05, the boss is awake again, and the earlier victory no longer keeps
    // the call away.
    if (hasWokenAgain) world.SetClock(world.Clock().AddHours(1));
    practice::CallForHelp(me, Lair);
    game.Pass(1);
    EXPECT_EQ(game.Has<PKS_ZC_NEED_TEAM_HELP>(), hasWokenAgain);
  }
}
