/*
 * Checks what players own: paying, rewards, stacks, the overflow into the mailbox, experience,
 * worn gear, and the use of items. Most tests start a Game, change the belongings of its player
 * directly through functions such as Give, Pay and SetCounter, and then compare Held with the
 * messages that the client receives. Others send the client's own requests through Ask and judge
 * the answer. The marbles and the list of spendings are globals outside any Game, so they outlive
 * the test that changes them.
 */
#include "practice/ledger.h"

#include "../temp_folder.h"
#include "game.h"
#include "net/messages/character.h"
#include "net/messages/equipment.h"
#include "net/messages/items.h"
#include "net/messages/mail.h"
#include "practice/company.h"
#include "practice/feature.h"
#include "practice/looks.h"
#include "practice/numbers.h"

using namespace practice;

namespace {

constexpr int Potion = 31001, Feather = 30302, IronArmour = 30102, Present = 31103, BagTicket = 50010,
              StarlightBox = 31153;

// A kind of belongings, as a feature keeps it.
constexpr int Marble = 999'000'001;
int marbles = 0;
// Three functions are enough to make marbles payable: one claims the id, one counts and one
// changes. Paying arrives as a negative count, so 2 marbles less a price of 1 leave 1.
const Holding marbleHolding{{.is = [](World&, int id) { return id == Marble; },
                             .held = [](Player&, int) { return marbles; },
                             .change = [](Player&, int, int count) { marbles += count; }}};

std::vector<std::string> spent;
// Hears the payments of other tests in the process too, hence the limit of ten entries. The first
// test expects the list to be empty after its refusals, so nothing may have been paid before it.
const Feature listener{{.deed = [](Player&, const Deed& deed) {
  if (deed.what == "SPEND" && spent.size() < 10)
    spent.push_back(std::to_string(deed.id) + ":" + std::to_string(deed.count));
}}};

// Gives the first stack of the type in the order of the bag, or 0 if there is none.
std::uint64_t UidOf(Game& game, int type) {
  for (const auto& item : game.Me().character->items)
    if (item.type_id == type) return item.uid;
  return 0;
}

}  // namespace

TEST(PracticeLedger, APriceIsPaidWholeOrNotAtAll) {
  Game game;
  game.Play();
  Player& me = game.Me();
  SetCounter(me, Gold, 100);
  Give(me, {{Feather, 3}, {Marble, 2}});
  // With 100 gold, 3 feathers and 2 marbles, each price fails for its own reason: one feather
  // short, 60 + 60 gold in two entries that only fit singly, one marble short, a negative amount,
  // the id 0, and 4 times 2^30, which is 2^32 and would wrap to 0 in 32 bits.
  const Amounts refused[] = {
      {{Gold, 50}, {Feather, 4}}, {{Gold, 60}, {Gold, 60}}, {{Gold, 1}, {Marble, 3}}, {{Gold, -5}}, {{0, 5}},
      Times({{Gold, 1 << 30}}, 4)};
  for (const Amounts& price : refused) EXPECT_FALSE(Pay(me, price));
  EXPECT_EQ(Lacking(me, refused[0]), Feather);
  EXPECT_TRUE(spent.empty());

  // An entry of zero diamonds does not spoil the price, and the listener is told nothing of it: it
  // hears of three spendings, not four.
  EXPECT_TRUE(Pay(me, {{Gold, 100}, {Feather, 3}, {Marble, 1}, {Diamonds, 0}}));
  EXPECT_EQ(Held(me, Gold) + Held(me, Feather), 0);
  EXPECT_EQ(marbles, 1);
  EXPECT_EQ(spent, (std::vector<std::string>{"3:100", "30302:3", "999000001:1"}));
}

TEST(PracticeLedger, RewardsAreRolledAndStacked) {
  Game game;
  game.Play();
  Player& me = game.Me();
  // An entry is either id and count, or five parts that end with the chance: 10000 is certain and
  // gives 7 of id 4, while 0 gives nothing of id 5. JOB is replaced by the digits of the player's
  // job, here 02, so 20JOB0102 becomes 20020102. The bar at the end adds no entry.
  EXPECT_EQ(Roll(me, "3:500|4:1:7:7:10000|5:1:1:1:0|20JOB0102:1|"), (Amounts{{3, 500}, {4, 7}, {20020102, 1}}));
  game.Keep<PKS_ZC_ITEM_UPDATE>();
  Give(me, Potion, 100);  // it has 20, and 99 make a stack
  const auto told = game.Next<PKS_ZC_ITEM_UPDATE>().items_list;
  ASSERT_EQ(told.size(), 2u);
  // 20 + 100 are 120, which fill the old stack to 99 and leave 21 for a new one with a uid of its
  // own.
  EXPECT_EQ(std::pair(told[0].pileNum, told[1].pileNum), std::pair(99, 21));
  EXPECT_NE(told[0].uid, told[1].uid);
}

// The game asks the first stack whether there is enough.
TEST(PracticeLedger, TheFirstStackIsEmptiedLast) {
  Game game;
  game.Play();
  Player& me = game.Me();
  Give(me, Feather, 999 + 60);
  const auto stacks = [&] {
    base::List<int> counts;
    for (const auto& item : me.character->items)
      if (item.type_id == Feather) counts.push_back(item.pileNum);
    return counts;
  };
  // Names the uid of the first stack, yet the 50 come off the last one: 60 - 50 = 10.
  EXPECT_TRUE(TakeItem(me, UidOf(game, Feather), 50));
  EXPECT_EQ(stacks(), (base::List<int>{999, 10}));
  // Takes the 10 of the second stack first and the other 938 from the first: 999 - 938 = 61.
  EXPECT_TRUE(Pay(me, Feather, 948));
  EXPECT_EQ(stacks(), base::List<int>{61});
}

TEST(PracticeLedger, WhatTheBagCannotHoldGoesToTheMailbox) {
  Game game;
  game.Play();
  Player& me = game.Me();
  game.Keep<PKS_ZC_UPDATE_EMAILITEMS>();
  Give(me, IronArmour, FreePlaces(me));
  Give(me, Potion, 100);  // it has 20, and 99 make a stack
  // The old stack still takes 79 potions although no place is free. The other 21 wait in the
  // mailbox, and Held does not count them.
  EXPECT_EQ(Held(me, Potion), 99);
  const auto pile = game.Next<PKS_ZC_UPDATE_EMAILITEMS>().UpdateList[0];
  EXPECT_EQ(std::pair(pile.TypeId, pile.PileNum), std::pair(+Potion, 21));
  const auto collect = [&] { return game.Ask<PKS_ZC_UPDATE_EMAILITEMS>(PKS_CZ_GET_EMAILITEMS{.IsGetAll = 1}); };
  // Collecting into a full bag takes nothing out of the mailbox, so the pile is still there once
  // the bag has more room.
  EXPECT_TRUE(collect().RemoveList.empty());
  AddToCounter(me, BagPlaces);
  EXPECT_EQ(collect().RemoveList, base::List<std::uint64_t>{pile.Uid});
  EXPECT_EQ(Held(me, Potion), 120);
}

TEST(PracticeLedger, EqualItemsInTheMailboxFormOneStack) {
  constexpr int DragonScale = 72030;
  Game game;
  game.Keep<PKS_ZC_UPDATE_EMAILITEMS>();
  game.Play();
  Player& me = game.Me();
  Give(me, IronArmour, FreePlaces(me));
  for (int i = 0; i < 3; ++i) Give(me, DragonScale, 2);
  base::List<PKS_ZC_EMAILITEM> piles;
  // One message comes for each gift. They tell of the same pile with its new total, so the last
  // one says 6 and not 2.
  for (int i = 0; i < 3; ++i) {
    const auto news = game.Next<PKS_ZC_UPDATE_EMAILITEMS>();
    EXPECT_TRUE(news.RemoveList.empty()) << "as if something had been taken out";
    piles.insert(piles.end(), news.UpdateList.begin(), news.UpdateList.end());
  }
  EXPECT_EQ(piles.back().Uid, piles.front().Uid);
  EXPECT_EQ(piles.back().PileNum, 6);
}

// The game itself offers to sell spare gear, and to take it apart.
TEST(PracticeLedger, ANewcomerWearsTheBestThatItHas) {
  constexpr int Equipment = 4;
  Game game;
  game.Play();
  Player& me = game.Me();
  const auto card = [&](const PKS_ZC_ITEM& item) -> const Row& { return game.There().tables["Card"][item.type_id]; };
  for (auto& item : me.character->items) {
    const Row& piece = card(item);
    if (piece.Int("Type") != Equipment) continue;
    // Worn is dereferenced unchecked, so a place for which the player has a piece must not be
    // empty.
    EXPECT_GE(card(*Worn(me, piece.Int("ItemType"))).Int("Score"), piece.Int("Score")) << item.type_id;
  }
}

TEST(PracticeLedger, AllThatTheVeteranIsGivenFitsIntoItsBag) {
  Game game;
  game.Connect();
  const int uid = game.Login("veteran").character_list[0].uid;
  NET::Send(PKS_CZ_ENTER_WORLD{.character_uid = uid, .CAPTCHA = game.ConnectToZone(uid)});
  // A gift that found no place in the bag would be a further entry here.
  EXPECT_EQ(game.Next<PKS_ZC_ENTER_WORLD>().EmailItems.Count(), 3);  // those that the mailbox itself has for it
  EXPECT_GE(FreePlaces(*Somebody(game.There(), uid)), 30);
}

TEST(PracticeLedger, ExperienceBringsItsLevelAtOnce) {
  Game game;
  game.Play();
  game.Keep<PKS_ZC_LEVELUP>();
  // One point below the threshold of level 12 leads to level 11 in a single step, and the missing
  // point then brings 12.
  Give(game.Me(), Experience, ExperienceFor(game.There(), 12) - 1);
  EXPECT_EQ(game.Next<PKS_ZC_LEVELUP>().info->level, 11);
  Give(game.Me(), Experience, 1);
  EXPECT_EQ(game.Next<PKS_ZC_LEVELUP>().info->level, 12);
}

// The game reckons the level from it, in the choice of characters.
TEST(PracticeLedger, ExperienceEndsWithTheLastLevel) {
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  game.Play();
  const int most = MostExperience(game.There());
  Give(game.Me(), Experience, most - 5);
  // Reward returns what was really credited: of 2000 experience only the 5 below the limit count.
  // At the limit the entry is left out altogether, not told as 0.
  EXPECT_EQ(Reward(game.Me(), "1:2000|3:7"), (Amounts{{Experience, 5}, {Gold, 7}}));
  EXPECT_EQ(Reward(game.Me(), "1:2000|3:7"), (Amounts{{Gold, 7}})) << "what is told of it is true";
  game.Me().character->currencies[Experience] = most + 2000;  // as an older file has it
  game.Restart();
  game.Connect();
  const auto stored = game.Login("anna").character_list.at(0);
  // Experience beyond the limit is cut when it is loaded, to one point below what the level after
  // the last would need.
  EXPECT_EQ(stored.exp, ExperienceFor(game.There(), stored.level + 1) - 1);
}

TEST(PracticeLedger, WornPiecesAddHealthAndPower) {
  Game game;
  game.Play();
  const auto& cards = game.There().tables["Card"];
  Give(game.Me(), IronArmour, 1);
  const int life = game.Me().maxHp, power = game.Me().power;
  // The new armour replaces the piece worn in place 2, so life grows only by the difference
  // between the two cards.
  const int more = cards[IronArmour].Int("PRO_MAX_HP") - cards[Worn(game.Me(), 2)->type_id].Int("PRO_MAX_HP");
  // Takes the message with the old power out of the way, so that the next one read belongs to the
  // change of armour.
  EXPECT_EQ(game.Next<PKS_ZC_POWER>().Power, power);
  const auto nature = game.Ask<PKS_ZC_NATURELIST>(PKS_CZ_CARD_EQUIP{.card_uid = UidOf(game, IronArmour)});
  EXPECT_NEAR(nature.list[0].value, life + more * 1.01, 1.5);  // every piece has its first star
  EXPECT_GT(game.Next<PKS_ZC_POWER>().Power, power);
  // Power falls below its first value, not just back to it, because the place is now empty and the
  // piece worn there at the start is in the bag.
  EXPECT_LT(game.Ask<PKS_ZC_POWER>(PKS_CZ_CARD_UNEQUIP{.card_uid = Worn(game.Me(), 2)->uid}).Power, power);
  game.Ask<PKS_ZC_CARD_UNEQUIP>(PKS_CZ_CARD_UNEQUIP{.card_uid = Worn(game.Me(), WeaponPlace)->uid});
  EXPECT_EQ(Describe(game.Me()).dummyBLWeapon, 0) << "bare hands, also at the next login";
  EXPECT_EQ(game.Ask<PKS_ZC_CARD_EQUIP>(PKS_CZ_CARD_EQUIP{.card_uid = UidOf(game, Potion)}).result,
            PKS_ZC_CARD_EQUIP::RESULT::FAILED_NOTFOUND_CARD);
}

TEST(PracticeLedger, ItemsDoWhatTheyPromiseOrStay) {
  using Result = PKS_ZC_ITEM_USE::RESULT;
  Game game;
  game.Play();
  Player& me = game.Me();
  const auto use = [&](int type, int count, int how = 0) {
    return game.Ask<PKS_ZC_ITEM_USE>(PKS_CZ_ITEM_USE{.Uid = UidOf(game, type), .Num = count, .UseType = how});
  };
  me.hp = 1;
  EXPECT_EQ(use(Potion, 2).Result, Result::SUCCESS);
  EXPECT_GT(me.hp, me.maxHp * 6 / 10);
  EXPECT_EQ(Held(me, Potion), 18);
  me.hp = me.maxHp / 2;
  // Asks for 18 but uses 2. From half of full health one potion is not enough and a second one
  // fills it, so the other 16 stay.
  EXPECT_EQ(use(Potion, 18).Result, Result::SUCCESS);
  EXPECT_EQ(me.hp, me.maxHp);
  EXPECT_EQ(Held(me, Potion), 16) << "no more than heal";
  EXPECT_EQ(use(Potion, 1).Result, Result::FAILED_CANNOTUSETHIS);
  EXPECT_EQ(Held(me, Potion), 16);

  Give(me, Feather, 1);
  EXPECT_EQ(use(Feather, 1).Result, Result::FAILED_CANNOTUSETHIS);
  EXPECT_EQ(Held(me, Feather), 1);

  // Some boxes open early for diamonds, others have to wait.
  SetCounter(me, Diamonds, 100);
  Give(me, StarlightBox, 1);
  EXPECT_EQ(use(Present, 1, 1).Result, Result::FAILED_CANNOTUSETHIS);
  EXPECT_EQ(use(StarlightBox, 1, 1).Result, Result::FAILED_UNLOCK_DIAMOND);
  // Leaves 110 seconds of a wait of two hours. Opening early costs a diamond for each minute
  // begun, so 2 now, while the full wait would have cost 120 and the player had only 100.
  game.There().SetClock(game.There().Clock().AddHours(2).AddSeconds(-110));
  EXPECT_EQ(use(StarlightBox, 1).Nums[0], 2);  // for two minutes
  EXPECT_EQ(use(StarlightBox, 1, 1).Result, Result::SUCCESS);
  // The box is paid for and then gives 150 diamonds: 100 - 2 + 150 = 248, from which the last line
  // of the test goes on.
  EXPECT_EQ(Held(me, Diamonds), 100 - 2 + 150);
  game.There().SetClock(game.There().Clock().AddHours(23));
  EXPECT_EQ(use(Present, 1).Result, Result::SUCCESS);
  EXPECT_EQ(Held(me, Diamonds), 248 + 50);
}

TEST(PracticeLedger, RoomInTheBagCostsTicketsAndThenDiamonds) {
  using Result = PKS_ZC_ADD_INVENTORY_COUNT::RESULT;
  Game game;
  game.Play();
  SetCounter(game.Me(), Diamonds, 30);
  const auto buy = [&] { return game.Ask<PKS_ZC_ADD_INVENTORY_COUNT>(PKS_CZ_ADD_INVENTORY_COUNT{}).Result; };
  // Four purchases use up the tickets and 20 of the 30 diamonds. The 10 that are left do not pay
  // for a fifth, and the refused purchase does not raise the counter.
  for (int i = 0; i < 4; ++i) EXPECT_EQ(buy(), Result::SUCCESS);
  EXPECT_EQ(Held(game.Me(), BagTicket), 0);
  EXPECT_EQ(Held(game.Me(), Diamonds), 10);
  EXPECT_EQ(buy(), Result::NO_DIAMOND);
  EXPECT_EQ(game.Me().Currency(22), 4);
}

TEST(PracticeLedger, AnOverfullBagStillComesIntoTheWorld) {
  Game game;
  const int uid = game.Play().myself->info->uid;
  for (int i = 0; i < 8; ++i) Give(game.Me(), IronArmour, 200);
  const std::size_t held = game.Me().character->items.size();
  game.Ask<PKS_ZC_BACK_TO_BARRACK>(PKS_CZ_BACK_TO_BARRACK{});
  game.Connect();
  game.Login("anna");
  game.Keep<PKS_ZC_ITEM_UPDATE>();
  const int code = game.ConnectToZone(uid);
  // A large bag comes in parts: the first ones with the answer, the others in updates. HasFailure
  // ends the loop once a message fails to come, as the sum would then not grow any more.
  auto told = game.Ask<PKS_ZC_ENTER_WORLD>(PKS_CZ_ENTER_WORLD{.character_uid = uid, .CAPTCHA = code}).items_list.size();
  while (told < held && !HasFailure()) told += game.Next<PKS_ZC_ITEM_UPDATE>().items_list.size();
  EXPECT_EQ(told, held);
}
