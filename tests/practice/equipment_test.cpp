// What the practice server refuses of jobs and equipment.
#include "net/messages/equipment.h"
#include "game.h"
#include "net/messages/character.h"
#include "net/messages/items.h"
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
  Give(game.Me(), 20200102, 1);
  EXPECT_EQ(become("ShiZiJ"), Result::Success);
  EXPECT_EQ(Worn(game.Me(), 0)->type_id, 20100101);
  EXPECT_EQ(Held(game.Me(), 20100102), 1) << "the sword in the bag is a spear, too";
  EXPECT_EQ(become("QiShi"), Result::JobError) << "the other line";
  EXPECT_EQ(become("ShenPG"), Result::JobError) << "skills and pieces are lacking";
}

TEST(PracticeJobs, AWeaponForTheJobIsOneThatItCanHold) {
  Game game;
  game.Play();
  auto& tables = game.There().tables;
  for (const Row& job : tables["Job"].rows) {
    game.Me().character->job = job.Name();
    const int given = Roll(game.Me(), "2JOB00102:1").at(0).id;
    EXPECT_EQ(tables["Card"][given].Int("jobLimit"), job.Int("JobItemId")) << job.Name();
    EXPECT_EQ(given / 100, job.Int("PreviewWeaponL") / 100) << job.Name();
  }
}

TEST(PracticeEquipment, MissingMaterialsAreCombinedOnTheWay) {
  constexpr int Iron = 71030, Silver = 71031, StarIron = 71032, Dust = 71010;
  Game game;
  game.Play();
  Player& me = game.Me();
  const auto hold = [&](int iron, int silver) {
    for (const int type : {Iron, Silver, Dust}) ASSERT_TRUE(Pay(me, type, Held(me, type)));
    Give(me, {{Iron, iron}, {Silver, silver}, {Dust, 2}});
  };
  const auto combine = [&] {
    const auto answer = game.Ask<PKS_ZC_ITEM_COMBIN>(PKS_CZ_ITEM_COMBIN{.TypeId = StarIron, .Number = 1});
    return answer.result == PKS_ZC_ITEM_COMBIN::RESULT::SUCCESS;
  };
  const int gold = Held(me, Gold);
  hold(5, 1);
  EXPECT_FALSE(combine()) << "two of silver take six of iron";
  EXPECT_EQ(Held(me, Iron), 5);
  hold(7, 1);
  EXPECT_TRUE(combine());
  EXPECT_EQ(Held(me, Iron), 1);
  EXPECT_EQ(Held(me, Silver), 0);
  EXPECT_EQ(Held(me, Gold), gold - 800 - 200);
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
