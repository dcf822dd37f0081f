// Battle pets: the record with its rules, the roster and the chests' clocks.
#include <gtest/gtest.h>

#include "app/steps.h"
#include "config/color.h"
#include "features/mounts/gift_mount.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_red_dots.h"
#include "features/pets_world.h"
#include "login/server_manager.h"
#include "notify/red_checks.h"

using PetUids = std::vector<int>;

// Three sources are read here: the pet table, the mount table for the stag, and row 7, which has
// no HelpNature column and so yields an empty list. An id that neither table has throws instead of
// giving a blank record.
TEST(Pets, RecordsComeFromEitherTable) {
  PetsWorld world;
  PetInfoNew fox(world.kFox);
  EXPECT_TRUE(fox.IsPet() && fox.IsAlive());
  ASSERT_EQ(fox.helpNatureList.Count(), 1);  // an unknown attribute and a second of the same are left out
  EXPECT_EQ(fox.helpNatureList[0].value, 60);
  EXPECT_TRUE(PetInfoNew(world.kStag).IsMount());
  EXPECT_TRUE(PetInfoNew(7).helpNatureList.empty());
  EXPECT_THROW(PetInfoNew(12345), MissingValue);

  // Update on a piece takes the new pile count, 4 to 6, but leaves the stars at 3. The border
  // follows the row's Quality of 5 although its Grade is 1, and the next name comes from the pet
  // that UpgradeNext points to.
  PetInfoNew piece(world.Record(1, world.kOwlPiece, {.stars = 3, .count = 4}));
  piece.Update(world.Record(1, world.kOwlPiece, {.stars = 9, .count = 6}));
  EXPECT_EQ(piece.PieceCount, 6);
  EXPECT_EQ(piece.Stars, 3);
  EXPECT_EQ(piece.QualityBorder(), "orange_edge");
  EXPECT_EQ(piece.NextQualityName(), "Owl");
}

// Five stars make one level and the remainder is the count, so 39 gives level 7 and 4 over. A full
// round stays at level 8 with 0 over until the next star: 40 is final, while 41 starts again at
// level 0 with 1. Zero stars are not final, though they are also a multiple of forty.
TEST(Pets, StarsFoldIntoRoundsOfForty) {
  PetsWorld world;
  struct {
    int stars, level, count;
    bool final;
    const char *icon, *next;
  } cases[] = {{0, 0, 0, false, "star_white", "star_white"}, {5, 1, 0, false, "star_white", "star_green"},
               {6, 1, 1, false, "star_green", "star_green"}, {39, 7, 4, false, "star_red", "star_red"},
               {40, 8, 0, true, "star_red", "star_red"},     {41, 0, 1, false, "star_white", "star_white"},
               {80, 8, 0, true, "star_red", "star_red"}};
  for (auto& c : cases) {
    PetInfoNew pet(world.kFox, 1, c.stars);
    EXPECT_EQ(std::tuple(pet.StarLevel(), pet.StarCount(), pet.IsFinalStar(), pet.StarIconName(), pet.StarIconNext()),
              std::tuple(c.level, c.count, c.final, c.icon, c.next))
        << c.stars;
    // The cost does not fold with the display: 41 stars look like one star but cost 4100 gold.
    EXPECT_EQ(pet.GetRaiseStarCost().gold.Count, c.stars * 100);  // by all its stars
  }
  PetInfoNew pet(world.kFox, 1, 39);
  // The forecast for the next star has to match the score of a real record with 40 stars, so a
  // change to one calculation must reach the other.
  EXPECT_EQ(pet.NextStarScore(), PetInfoNew(world.kFox, 1, 40).Score());
  EXPECT_GT(pet.NextStarScore(), pet.Score());
}

// A colour spans several grades and the step is the position within it: grade 2 is green with step
// 1, while grade 8 opens orange with step 0.
TEST(Pets, GradesHaveTiersAndAreReachedByExperience) {
  PetsWorld world;
  for (auto [grade, step, border] : {std::tuple(1, 0, "green_pet"),
                                     {2, 1, "green_pet"},
                                     {4, 1, "blue_pet"},
                                     {7, 2, "Purple_pet"},
                                     {8, 0, "orange_pet"},
                                     {17, 0, "red_blank_red"}}) {
    // Ids rise by one per grade, so the first fox's id plus grade - 1 is the fox of that grade.
    EXPECT_EQ(PetInfoNew::TierOf(grade).step, step);
    EXPECT_EQ(PetInfoNew(world.kFox + grade - 1).QualityBorder(), border);
  }
  PetInfoNew third(world.kFox + 2);
  EXPECT_EQ(third.QualityColor(), COLOR::Tip_Blue);
  // Experience is spent grade by grade from the pet's own grade: leaving 3 takes 30 and leaving 4
  // takes 40 more, so 69 still gives 4 and 70 gives 5. The huge value must stop at PetMaxQuality,
  // 18.
  for (auto [exp, grade] : {std::pair(29, 3), {30, 4}, {69, 4}, {70, 5}, {1 << 30, 18}})
    EXPECT_EQ(third.CalcQualityByEXP(exp), grade);
  // The result is a gain, not a total. Ferity is 30 plus 10 per grade, 60 at grade 3 and 80 at
  // grade 5, while agility and survival are the same in all grades.
  EXPECT_EQ(third.GetPropAddiValueByQuality(5), (PetInfoNew::Aptitudes{20, 0, 0}));  // past the row with an odd name
  // Table values are running totals, so the label subtracts the level before: 150 - 100 = 50
  // gained, out of 300 - 100 = 200.
  EXPECT_EQ(PetInfoNew(world.Record(1, world.kFox, {.level = 3, .exp = 150})).EXP_Label(), "[FF8E59]50[-]/200");
  EXPECT_EQ(PetInfoNew(world.kFox, 10).EXPNormalize(), 0);  // a level without a column
}

TEST(Pets, TheFullListIsSortedAndSurvivesBadEntries) {
  PetsWorld world;
  const DateTime made = PLAYER::createPlayerTime = DateTime(2024, 1, 1);
  world.Receive(PKS_ZC_PET_LIST{
      .Pets = {world.Record(1, world.kFox), world.Record(2, 12345), world.Record(3, world.kFox + 5, {.help = 7}),
               world.Record(4, world.kFox, {.help = 0}), world.Record(5, world.kOwl, {.slot = 1}),
               world.Record(6, world.kFox, {.slot = 0}), world.Record(7, world.kOwlPiece, {.count = 10})},
      .FruitFreeNum = 2,
      .CrystalTenNum = -1,
      .PcCreateTime = "never",
      .LegendPetState = "2"});
  // Fighters come first by slot (6, 5), then the helper 4, then grade 6 before grade 1. Uid 2 has
  // an unknown type and is dropped without losing those after it, and uid 7 goes to the list of
  // pieces.
  EXPECT_EQ(world.Uids(PLAYER::m_pet_list), (PetUids{6, 5, 4, 3, 1}));
  // Pet 3 claims help slot 7, which lies outside the four in the table, so it stays in the main
  // list but is not a helper.
  EXPECT_EQ(world.Uids(PLAYER::curHelpPetList), PetUids{4});
  EXPECT_EQ(PLAYER::LowestPetQualityCost, 100);
  EXPECT_TRUE(PLAYER::PetPieceCall && PLAYER::pet_piece_list[0]->CallPetPass);
  // A creation time that cannot be parsed leaves the earlier value in place.
  EXPECT_EQ(PLAYER::createPlayerTime, made);
  EXPECT_TRUE(PLAYER::GiftMountGot == PLAYER::GiftMountMode::Got &&
              PLAYER::GiftPetGot == PLAYER::GiftMountMode::Unlock);
  EXPECT_TRUE(PLAYER::firstCrystalTen && PLAYER::fruitFreeNum == 2);
  EXPECT_EQ(PLAYER::PetHelpUnlockCount(), 2);  // the fourth slot waits for the third

  // A full list replaces everything: pet 6 now arrives without a slot, so the fighters of the
  // previous list must be gone too.
  world.Own({world.Record(6, world.kFox)});
  EXPECT_TRUE(PLAYER::EquipPetList.empty());
  CharacterEnd::EquippedPets();
  EXPECT_TRUE(PLAYER::m_pet_list.empty());
}

TEST(Pets, UpdatesChangeRecordsInPlace) {
  PetsWorld world;
  world.Own(
      {world.Record(1, world.kFox), world.Record(2, world.kOwl + 1), world.Record(9, world.kOwlPiece, {.count = 3})});
  // This handle is kept across the update below. Seeing grade 5 through it shows that the record
  // was changed rather than replaced, which other holders of a pet rely on.
  auto fox = PLAYER::GetPet(1);
  EXPECT_TRUE(PLAYER::FightSpace && fox->FightPlacePass);

  // One message mixes cases: two known pets change, type 12345 is skipped, a pile of 0 leaves the
  // piece count at 3, and uid 3, not owned before, is added.
  world.Change({world.Record(1, world.kFox + 4, {.slot = 0}), world.Record(2, world.kOwl + 1, {.slot = 1, .help = 0}),
                world.Record(8, 12345), world.Record(9, world.kOwlPiece, {.count = 0}),
                world.Record(3, world.kOwl + 2)});
  EXPECT_EQ(fox->Quality(), 5);
  EXPECT_EQ(world.Uids(PLAYER::EquipPetList), (PetUids{1, 2}));
  EXPECT_EQ(world.Uids(PLAYER::GetIdlePets()), PetUids{3});
  // Only the idle pet counts towards the lowest cost: pet 3 of grade 3 costs 300, although the
  // equipped pet 2 of grade 2 would cost 200.
  EXPECT_EQ(PLAYER::LowestPetQualityCost, 300);
  EXPECT_EQ(PLAYER::GetPetPiece(9)->PieceCount, 3);
  EXPECT_FALSE(PLAYER::FightSpace || PLAYER::CanEquipPet());  // the third slot is locked

  // One removal message covers pets and pieces alike, and a removed pet must leave the helper and
  // fighter lists as well as the main one.
  world.Receive(PKS_ZC_REMOVE_PET{.PetUids = {2, 9}});
  EXPECT_TRUE(PLAYER::curHelpPetList.empty() && PLAYER::pet_piece_list.empty());
  EXPECT_EQ(world.Uids(PLAYER::EquipPetList), PetUids{1});
}

TEST(Pets, SpendingAPetsPiecesUpdatesTheHolidaysDot) {
  PetsWorld world;
  world.Own({world.Record(9, world.kOwlPiece, {.count = 30})});
  RedEventManager::Init();
  world.Run(1);
  // Without this check a dot that was already raised would satisfy the last line, and the removal
  // would prove nothing.
  ASSERT_FALSE(RedEventManager::IsRaised(RedEvent::HolidayLimitTimePet));
  world.Receive(PKS_ZC_REMOVE_PET{.PetUids = {9}});
  EXPECT_TRUE(RedEventManager::IsRaised(RedEvent::HolidayLimitTimePet));
}

TEST(Pets, HatchingCountsOnlyIdleOthers) {
  PetsWorld world;
  world.Own({world.Record(1, world.kFox, {.stars = 40}), world.Record(2, world.kFox, {.slot = 0}),
             world.Record(3, world.kFox, {.help = 0}), world.Record(4, world.kFox, {.stars = 9}),
             world.Record(5, world.kFox)});
  // Pet 1 is the one left out by uid, 2 is fighting and 3 is helping, so 4 and 5 remain. Pet 5 has
  // one star against nine and therefore the lower score.
  auto spare = PLAYER::GetPetCntById(world.kFox, false, 1);
  EXPECT_EQ(spare.count, 2);
  EXPECT_EQ(spare.minScore->Uid, 5);
  EXPECT_EQ(PLAYER::GetPet(1)->GetHatchCost().item.Count, 5);
  // The form picks the cost: 100 above the base id is the second form, which takes 20 stones
  // instead of 5.
  EXPECT_EQ(PetInfoNew(world.kFox + 100).GetHatchCost().item.Count, 20);
  EXPECT_EQ(PLAYER::GetPetInfo({world.kOwl}, 0), nullptr);
}

TEST(Pets, RedDotsAskForAllThatAStepTakes) {
  PetsWorld world;
  world.Own({world.Record(1, world.kFox, {.slot = 0, .stars = 3}),
             world.Record(2, world.kOwl, {.slot = 1, .stars = 40}), world.Record(3, world.kFox, {.stars = 3})});
  // Joins the names of the steps that a pet can take now, so one comparison also catches a step
  // that should not be lit.
  auto lit = [](int uid) {
    auto pet = PLAYER::GetPet(uid);
    return std::string(pet->RaiseStarPass() ? "star " : "") + (pet->RevivePass() ? "hatch " : "") +
           (pet->RefinePass() ? "grade " : "") + (pet->LevelUpPass() ? "level " : "");
  };
  EXPECT_EQ(lit(1) + lit(2), "");
  world.Give(10, world.kStarStone, 2);
  world.Give(11, world.kHatchStone, 5);
  // One gold short of the 300 that three stars cost, yet enough for the 100 that eating a pet of
  // grade 1 takes.
  world.Hold(CurrenciesType::GOLD, 299);
  EXPECT_EQ(lit(1), "grade ");
  world.Hold(CurrenciesType::GOLD, 1000);
  world.Give(12, world.kBiscuit);
  EXPECT_EQ(lit(1), "star grade level ");
  EXPECT_EQ(lit(2), "hatch grade level ");
  // Pet 3 matches pet 1 in type and stars but is idle, and idle pets show no dots.
  EXPECT_EQ(lit(3), "");
  EXPECT_EQ(world.Uids(PLAYER::StarRedDot().pets), PetUids{1});
  EXPECT_EQ(world.Uids(PLAYER::HatchRedDot().pets), PetUids{2});
  EXPECT_TRUE(PLAYER::PetRedDot());
}

TEST(Pets, FreeDrawsComeAfterTheirWaits) {
  PetsWorld world;
  // With two draws left the wait is 60 seconds, with one left it is 300, and both edges count as
  // due. With none left no wait is long enough.
  for (auto [left, ago, due] :
       {std::tuple(3, 60, true), {2, 59, false}, {2, 60, true}, {1, 299, false}, {1, 300, true}, {0, 9999, false}}) {
    PLAYER::fruitFreeNum = left;
    PLAYER::InitPetTimer(world.Ago(ago), world.Ago(0));
    EXPECT_EQ(PLAYER::FruitRedDot(), due) << left << " " << ago;
  }
  // The unreadable first time keeps the value from the loop's last round, 9999 seconds ago, while
  // the second is still taken.
  PLAYER::InitPetTimer("soon", world.Ago(90000));
  EXPECT_EQ(PLAYER::fruitTime.ToString(), world.Ago(9999));
  EXPECT_TRUE(PLAYER::ShowPetTreasure());
}

TEST(Pets, TenDiamondDrawsAreCheaperInTheFirstDays) {
  PetsWorld world;
  // The handle shares its object with CurServer, so moving OpenTime later changes the price
  // without setting the server again.
  auto server = ServerManager::Instance().CurServer = Make<ServerItem>();
  server->OpenTime = world.Ago(6 * 86400);
  // 300 * 0.8 = 240 for ten. The discount leaves the single draw at 30, and the number shown is
  // the rate in tenths, 8.
  EXPECT_EQ(PLAYER::PetDrawPrice(10, true), 240);
  EXPECT_EQ(PLAYER::PetDrawPrice(1, true), 30);
  EXPECT_EQ(PLAYER::PetDiscountNumber(), 8);
  server->OpenTime = world.Ago(7 * 86400);  // it ends at midnight
  EXPECT_EQ(PLAYER::PetDrawPrice(10, true), 300);
}

TEST(Pets, TheirRedDotsFollowTheFighters) {
  PetsWorld world;
  RedEventManager::Init();
  // Runs the pet checks afresh and then writes one mark per place of the node, so every call sees
  // the current stock.
  const auto lit = [](std::string_view node) {
    RedChecks::Pets();
    std::string places;
    for (auto& [place, on] : RedEventManager::Node(node).Condition) places += on ? "!" : ".";
    return places;
  };
  const auto hasWork = [&] { return lit("PetPanel")[1] == '!'; };
  world.Own({world.Record(1, world.kFox, {.slot = 1, .level = 30}), world.Record(2, world.kOwl, {.slot = 2})});
  EXPECT_FALSE(hasWork());

  world.Give(10, world.kBiscuit);
  EXPECT_EQ(lit("PetLevelUp"), ".!.") << "the fox is as high as its player";
  world.Give(11, world.kStarStone, 2);
  // Both fighters have one star, so each needs 100 gold and two stones. The stock covers only one
  // of them, yet both light up, because each pet is tested against the whole stock.
  for (auto [gold, stars] : {std::pair{99, "..."}, {100, "!!."}}) {
    world.Hold(CurrenciesType::GOLD, gold);
    EXPECT_EQ(lit("PetRaiseStar"), stars);
  }
  EXPECT_EQ(lit("PetRefine"), "...") << "there is nobody to eat";

  // Without gold no paid step can light the panel, so the final check rests on the free place
  // alone.
  world.Hold(CurrenciesType::GOLD, 0);
  world.Own({world.Record(1, world.kFox, {.slot = 1, .level = 30}), world.Record(2, world.kOwl)});
  EXPECT_EQ(lit("PetLevelUp"), "...");
  EXPECT_TRUE(hasWork()) << "a place is free for the owl";
}
