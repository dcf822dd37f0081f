/*
 * Tests pets from drawing, feeding and activating them to their fights, and the books of the pet
 * tree. Requests go through Ask, whose answer is compared with what the player then holds. The
 * fights are run by Until, which steps the server until a condition holds or its steps run out, so
 * an expected false means that nothing happened in that time. Several tests set up units, life or
 * targets directly on the server to bring about one situation.
 */
#include "practice/pets.h"

#include "game.h"
#include "net/messages/arena.h"
#include "net/messages/mail.h"
#include "net/messages/pet_tree.h"
#include "net/messages/pets.h"
#include "practice/company.h"
#include "practice/instance.h"
#include "practice/ledger.h"
#include "practice/monster.h"
#include "temp_folder.h"

using namespace practice;

namespace {

constexpr int kFoxType = 40001001, kFoxPieces = 40901001;

// Fits answers that have a Result and a RESULT with SUCCESS. Any other result counts as a refusal,
// whatever its reason.
template <class Answer, class Request>
bool PetGranted(Game& game, const Request& request) {
  return game.Ask<Answer>(request).Result == Answer::RESULT::SUCCESS;
}

}  // namespace

TEST(PracticePetTree, EachBookKeepsItsTenRolls) {
  constexpr int Wisdom = 7, None = -1;
  Game game;
  game.PlayVeteran();
  SetCounter(game.Me(), Wisdom, 10000);
  const auto roll = [&](int book) {
    return game.Ask<PKS_ZC_RecastResult>(PKS_CZ_AbilityBookRecast{.positionid = book, .recasttimes = 10}).books;
  };
  const auto rolls = roll(1);
  // Rolled before anything is chosen for the first book, so that a store shared by both books
  // would lose the first ten.
  roll(2);
  const auto kept = game.Ask<PKS_ZC_RecastResult>(PKS_CZ_ChooseAbilityRecast{.num = 6, .positionid = 1});
  ASSERT_EQ(kept.result, PKS_ZC_RecastResult::RESULT::CHOOSE_SUCCESS);
  // The choice counts from zero, so 6 is the seventh roll.
  EXPECT_EQ(kept.books[0].A1->count, rolls[6].A1->count);

  // Leaves the world and enters it again, then collects the rolls that are told unasked. Results
  // from before are forgotten first, or they would be counted as news of this login.
  const auto toldAtLogin = [&] {
    game.Ask<PKS_ZC_BACK_TO_BARRACK>(PKS_CZ_BACK_TO_BARRACK{});
    game.Forget<PKS_ZC_RecastResult>();
    game.PlayVeteran();
    game.GetAcross();
    std::vector<std::pair<int, int>> books;  // and how many rolls of each
    while (game.Has<PKS_ZC_RecastResult>()) {
      const auto told = game.Next<PKS_ZC_RecastResult>().books;
      books.emplace_back(told[0].positionid, told.Count());
    }
    return books;
  };
  EXPECT_EQ(toldAtLogin(), (std::vector<std::pair<int, int>>{{2, 10}})) << "the first has chosen";
  game.Ask<PKS_ZC_RecastResult>(PKS_CZ_ChooseAbilityRecast{.num = None, .positionid = 2});
  EXPECT_TRUE(toldAtLogin().empty()) << "they were given up";
}

TEST(PracticePets, WhatCannotBePaidOrPlacedIsRefused) {
  Game game;
  game.Play();
  Player& me = game.Me();
  Give(me, {{kFoxType, 2}, {kFoxPieces, 9}});
  SetCounter(me, Gold, 199);
  const auto fox = PetsOf(me)[0].Uid, other = PetsOf(me)[1].Uid, pieces = PetsOf(me)[2].Uid;
  using Eat = PKS_CZ_PET_GAIN_REINFORCE_EXP;
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_GAIN_REINFORCE_EXP>(game, Eat{.Uid = fox, .PetUids = {other}}));
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_ACTIVATION>(game, PKS_CZ_PET_ACTIVATION{.Uid = pieces}));
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_FIGHTING>(game, PKS_CZ_PET_FIGHTING{.Uid = fox, .IsFighting = true}));
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_HELP>(game, PKS_CZ_PET_HELP{.Uid = fox, .IsHelp = true}));
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_RAISE_STAR>(game, PKS_CZ_PET_RAISE_STAR{.Uid = fox}));
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_REINCARNATION>(game, PKS_CZ_PET_REINCARNATION{.Uid = 5}));
  EXPECT_FALSE(PetGranted<PKS_ZC_PET_TREASURE>(game, PKS_CZ_PET_TREASURE{.BuyNum = 1}));

  // Gold is raised so that the meals are judged for what they are: the same pet twice, the eater
  // itself, and mere pieces. A refusal must not cost anything, so all 1000 are still there
  // afterwards.
  SetCounter(me, Gold, 1000);
  for (const base::List<std::uint64_t>& meal : {base::List<std::uint64_t>{other, other}, {fox}, {pieces}})
    EXPECT_FALSE(PetGranted<PKS_ZC_PET_GAIN_REINFORCE_EXP>(game, Eat{.Uid = fox, .PetUids = meal}));
  EXPECT_EQ(Held(me, Gold), 1000);

  // Nine pieces were refused above. The tenth makes a third fox and uses up all ten.
  Give(me, kFoxPieces, 1);
  EXPECT_TRUE(PetGranted<PKS_ZC_PET_ACTIVATION>(game, PKS_CZ_PET_ACTIVATION{.Uid = pieces}));
  EXPECT_EQ(Held(me, kFoxType), 3);
  EXPECT_EQ(Held(me, kFoxPieces), 0);
}

TEST(PracticePets, AMountOwnedAlreadyIsCompensated) {
  constexpr int SnowBear = 50032099;
  Game game;
  game.Play();
  const auto letters = [&] { return game.Ask<PKS_ZC_EMAIL_OPENE_BOX>(PKS_CZ_EMAIL_OPENE_BOX{}).Emails; };
  Give(game.Me(), SnowBear, 1);  // for the holiday's bells
  // Counted after the first bear, so the one letter more can only come from the second. The newest
  // letter is the last in the list.
  const int before = letters().Count();
  Give(game.Me(), SnowBear, 1);  // with a VIP level
  ASSERT_EQ(letters().Count(), before + 1);
  EXPECT_EQ(letters().back().Rewards, "61104:5");
}

TEST(PracticePets, FreeDrawsWaitAndAllThatIsShownArrives) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  const PKS_CZ_PET_TREASURE free{.BuyNum = 1, .IsFree = true};
  EXPECT_EQ(game.Ask<PKS_ZC_PET_TREASURE>(free).FruitFreeNum, 4);
  // Four free draws are left, but the next one has to wait, so asking again at once is refused for
  // the time and not for the number.
  EXPECT_EQ(game.Ask<PKS_ZC_PET_TREASURE>(free).Result, PKS_ZC_PET_TREASURE::RESULT::TIME_ERROR);

  const int diamonds = Held(me, Diamonds);
  // A draw may bring a pet or an item, so the holdings of all ids in both tables are noted
  // beforehand. The same id may be drawn twice: two draws of 1 raise its expected number by 2,
  // which is why the sums are complete before the first comparison.
  std::map<int, int> before;
  for (auto table : {"Pet", "Card"})
    for (auto& row : game.There().tables[table].rows) before[row.Id()] = Held(me, row.Id());
  const auto ten = game.Ask<PKS_ZC_PET_TREASURE>(PKS_CZ_PET_TREASURE{.BuyNum = 10, .IsDiamond = true});
  ASSERT_EQ(ten.TypeIds.Count(), 10);
  for (int i = 0; i < 10; ++i) before[ten.TypeIds[i]] += ten.Nums[i];
  for (int id : ten.TypeIds) EXPECT_EQ(Held(me, id), before[id]) << id;
  EXPECT_EQ(Held(me, Diamonds), diamonds - 900);
}

TEST(PracticePets, FightersJoinInAgainstAMonsterThatIsAfterTheirPlayer) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  ASSERT_TRUE(game.Until([&] { return me.arrived; }));
  const Point at = me.At(game.There().now);
  Monster& monster = Spawn(game.There(), game.There().tables["Monster"].rows[0].Id(), me.zone, {at.x + 2, at.y}, 50);
  // Neither attack nor ill will, so that the monster cannot end the test by killing someone, and
  // only its target decides whether the pets join in.
  monster.attack = 0;
  monster.harmless = true;
  me.target = monster.id;  // it has struck once, and was left alone
  EXPECT_FALSE(game.Until([&] { return monster.hp < monster.maxHp; }, 200));
  // The player's own target did not bring the pets in. Being the target of the monster does.
  monster.target = me.id;
  EXPECT_TRUE(game.Until([&] { return monster.hp < monster.maxHp; }, 200));
}

TEST(PracticePets, FallInFightsBetweenPlayersWhichCostsNothing) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  World& world = game.There();
  const auto livingPets = [&] {
    return std::ranges::count_if(world.In(me.zone),
                                 [](Unit* unit) { return unit->kind == Unit::PET && !unit->Dead(); });
  };
  ASSERT_TRUE(game.Until([&] { return livingPets() > 0; }));
  const auto all = livingPets();
  // A hundred times the attack of the foe, so that the player outlasts its pets.
  me.hp = me.maxHp = 1'000'000'000;
  Companion& foe = Summon(world, CompanyNear(world, 60, 1)[0]->Uid(), me.zone, me.to, 1);
  foe.attack = 10'000'000;
  EXPECT_TRUE(game.Until([&] { return livingPets() == 0; }));
  // Death at the hands of a player's side leaves no time of death on the pet, so there is nothing
  // to wait out or pay for afterwards.
  for (const auto& pet : FightersOf(me)) EXPECT_TRUE(pet.DeadTime.empty());
  Dismiss(foe);

  constexpr float FarAway = 30, StepsOfASecond = 20;
  world.Place(me, me.zone, {me.to.x + FarAway, me.to.y});
  // 20 seconds of 20 steps each, 400 steps in all, are too short for their rest. The player was
  // moved 30 away before, and that does not bring them back sooner either.
  EXPECT_FALSE(game.Until([&] { return livingPets() > 0; }, 20 * StepsOfASecond)) << "they rest, wherever it goes";
  // Changed while they rest, so that the message at their return shows whether it is made from the
  // present state or from one saved when they fell.
  for (auto& pet : PetsOf(me)) pet.Strengthen->StarLevel = 60;
  game.Keep<PKS_ZC_UPDATE_PET_LIST>();
  EXPECT_TRUE(game.Until([&] { return livingPets() == all; }));
  EXPECT_EQ(game.Next<PKS_ZC_UPDATE_PET_LIST>().Pets.at(0).Strengthen->StarLevel, 60) << "as it is by now";
}

TEST(PracticePets, AnArenaRivalsPetsJoinTheFight) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  World& world = game.There();
  Player& rival = *CompanyNear(world, 60, 1)[0];
  NET::Send(PKS_CZ_JJC_CHALLENGE_PC{.challenge_uid = rival.Uid()});
  ASSERT_TRUE(game.Until([&] { return InstanceOf(me) != nullptr; }));
  // Tells the server that the client has loaded the arena's map, as the real game does after the
  // change of zone.
  NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = ZoneId(me.zone)});
  const auto pets = [&] {
    return std::ranges::count(world.In(me.zone), Unit::PET, [](const Unit* unit) { return unit->kind; });
  };
  // Counts the pets of both sides, so one missing on either side keeps the condition false.
  EXPECT_TRUE(game.Until([&] { return pets() == std::ssize(FightersOf(me)) + std::ssize(FightersOf(rival)); }));
  bool joinIn = false;
  for (int blows = 0; blows < 20 && !joinIn; ++blows) {
    // The attacker may have left the world by the time its message is read, so the result of Find
    // is checked before its side is.
    const Unit* by = world.Find(game.Next<PKS_ZC_CHARACTER_ATTACK>().attacker_id);
    joinIn = by && by->side != me.side;
  }
  EXPECT_TRUE(joinIn);
}

TEST(PracticePets, AllComeBackAfterARestartHoweverMany) {
  constexpr int Many = 700;
  TempFolder folder;
  Game game(folder.path + "/characters.xml");
  const int uid = game.Play().myself->info->uid;
  Give(game.Me(), kFoxType, Many);
  ASSERT_EQ(Held(game.Me(), kFoxType), Many);
  // The last of 700 is marked as a fighter. It must come first in the first list after the
  // restart, though it was stored at the end.
  PetsOf(game.Me()).back().EquipIndex = 1;

  game.Restart();
  game.Connect();
  game.Login("anna");
  game.Keep<PKS_ZC_PET_LIST, PKS_ZC_UPDATE_PET_LIST>();
  game.EnterZone(uid);
  // The first list need not hold all pets. The loop adds up the updates that follow until 700 are
  // told, and stops early if a message fails to come.
  const auto first = game.Next<PKS_ZC_PET_LIST>().Pets;
  EXPECT_EQ(first[0].EquipIndex, 1) << "those that fight are known at once";
  std::size_t told = first.size();
  while (told < Many && !HasFailure()) told += game.Next<PKS_ZC_UPDATE_PET_LIST>().Pets.size();
  EXPECT_EQ(told, Many);
}
