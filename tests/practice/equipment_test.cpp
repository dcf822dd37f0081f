// What the practice server refuses of jobs and equipment.
#include "net/messages/equipment.h"
#include "game.h"
#include "net/messages/character.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

namespace practice {
namespace {

TEST(PracticeJobs, ANextJobNeedsItsLevelAndBringsItsWeapon) {
  using Result = PKS_CC_CHANGEJOB::ResultType;
  Game game;
  game.Play();
  const auto become = [&](const char* job) { return game.Ask<PKS_CC_CHANGEJOB>(PKS_CC_CHANGEJOB{.job = job}).result; };
  EXPECT_EQ(become("ShiZiJ"), Result::JobError);
  Give(game.Me(), Experience, ExperienceFor(game.There(), 31));
  for (auto* job : {"ShengQS", "nobody", ""}) EXPECT_EQ(become(job), Result::JobError) << job;
  EXPECT_EQ(become("ShiZiJ"), Result::Success);
  EXPECT_EQ(Worn(game.Me(), 0)->type_id, 20100101);
  EXPECT_EQ(become("QiShi"), Result::JobError) << "the other line";
  EXPECT_EQ(become("ShenPG"), Result::JobError) << "skills and pieces are lacking";
}

TEST(PracticeEquipment, RefiningGoesAsFarAsItIsPaid) {
  Game game;
  game.PlayVeteran();
  const auto armour = [&] { return Worn(game.Me(), 2); };
  const auto refine = [&](bool all) {
    return game.Ask<PKS_ZC_EQUIP_STRENGTHEN>(PKS_CZ_EQUIP_STRENGTHEN{.ItemUid = armour()->uid, .IsCostAll = all});
  };
  const int level = armour()->Strengthen->StrengthenLevel, gold = Held(game.Me(), Gold);
  EXPECT_EQ(refine(false).Level, level + 1);
  EXPECT_EQ(Held(game.Me(), Gold), gold - game.There().tables["EquipRefine"][level].Int("Cost"));
  EXPECT_GT(refine(true).Level, level + 2);
  const int left = Held(game.Me(), Gold);
  EXPECT_EQ(refine(true).Result, PKS_ZC_EQUIP_STRENGTHEN::RESULT::FAIL);
  EXPECT_EQ(Held(game.Me(), Gold), left);
}

TEST(PracticeEquipment, ALockedLineStaysAndOneOfTenRollsIsKeptOnce) {
  Game game;
  game.PlayVeteran();
  const auto uid = Worn(game.Me(), 2)->uid;
  const auto lines = [&] { return Worn(game.Me(), 2)->Strengthen->baptizes[0].Natures; };
  const auto roll = [&](int grade, bool others) {
    return game.Ask<PKS_ZC_EQUIP_BATPIZE_BATCH>(PKS_CZ_EQUIP_BATPIZE_BATCH{uid, grade, true, others, others});
  };
  const auto choose = [&](int number) {
    return game.Ask<PKS_ZC_EQUIP_BATPIZE_CHOOSE>(PKS_CZ_EQUIP_BATPIZE_CHOOSE{uid, 1, number}).Result;
  };
  EXPECT_EQ(roll(1, true).Result, 0) << "all are locked";
  EXPECT_EQ(roll(99, false).Result, 0);
  const auto rolls = roll(1, false).BaptizeNatureLst;
  ASSERT_EQ(rolls.Count(), 10);
  for (auto& one : rolls) EXPECT_EQ(one.Natures[0].value, lines()[0].value);
  EXPECT_EQ(choose(10), 0);
  EXPECT_EQ(choose(7), 1);
  EXPECT_EQ(lines()[1].value, rolls[7].Natures[1].value);
  EXPECT_EQ(choose(3), 0);
}

}  // namespace
}  // namespace practice
