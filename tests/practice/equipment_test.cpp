// What the practice server refuses of jobs and equipment.
#include "net/messages/equipment.h"
#include "game.h"
#include "net/messages/character.h"
#include "net/messages/items.h"
#include "practice/equipment.h"
#include "practice/ledger.h"
#include "practice/numbers.h"

namespace practice {
namespace {

TEST(PracticeJobs, ANextJobNeedsItsLevelAndBringsItsWeapon) {
  using Result = PKS_CC_CHANGEJOB::ResultType;
  Game game;
  game.Play();
  const auto become = [&](const char* job) { return game.Ask<PKS_CC_CHANGEJOB>(PKS_CC_CHANGEJOB{.job = job}).result; };
  // The same job is asked for again after the experience for level 31 was given, so the level
  // alone is what is missing here.
  EXPECT_EQ(become("ShiZiJ"), Result::JobError);
  Give(game.Me(), Experience, ExperienceFor(game.There(), 31));
  for (auto* job : {"ShengQS", "nobody", ""}) EXPECT_EQ(become(job), Result::JobError) << job;
  Give(game.Me(), 20200102, 1);
  EXPECT_EQ(become("ShiZiJ"), Result::Success);
  EXPECT_EQ(Worn(game.Me(), 0)->type_id, 20100101);
  // The weapon in the bag was given as 20200102. The change of job turns it into 20100102, its
  // counterpart for the new job, while the weapon that the job brings is put on.
  EXPECT_EQ(Held(game.Me(), 20100102), 1) << "the sword in the bag is a spear, too";
  EXPECT_EQ(become("QiShi"), Result::JobError) << "the other line";
  EXPECT_EQ(become("ShenPG"), Result::JobError) << "skills and pieces are lacking";
}

TEST(PracticeJobs, AWeaponForTheJobIsOneThatItCanHold) {
  Game game;
  game.Play();
  auto& tables = game.There().tables;
  for (const Row& job : tables["Job"].rows) {
    // The job is set directly, which skips the conditions for a change, so that jobs of every line
    // and level can be tried on one player.
    game.Me().character->job = job.Name();
    const int given = Roll(game.Me(), "2JOB00102:1").at(0).id;
    EXPECT_EQ(tables["Card"][given].Int("jobLimit"), job.Int("JobItemId")) << job.Name();
    // Dividing by 100 drops the last two digits. 20100101 and 20100102 both give 201001 and count
    // as the same kind of weapon.
    EXPECT_EQ(given / 100, job.Int("PreviewWeaponL") / 100) << job.Name();
  }
}

TEST(PracticeEquipment, MissingMaterialsAreCombinedOnTheWay) {
  constexpr int Iron = 71030, Silver = 71031, StarIron = 71032;
  Game game;
  game.Play();
  Player& me = game.Me();
  const auto hold = [&](int iron, int silver) {
    // What the player already has is paid away first, so that it holds exactly the given numbers,
    // whatever it started with.
    for (const int type : {Iron, Silver}) ASSERT_TRUE(Pay(me, type, Held(me, type)));
    Give(me, {{Iron, iron}, {Silver, silver}});
  };
  const auto combine = [&] {
    const auto answer = game.Ask<PKS_ZC_ITEM_COMBIN>(PKS_CZ_ITEM_COMBIN{.TypeId = StarIron, .Number = 1});
    return answer.result == PKS_ZC_ITEM_COMBIN::RESULT::SUCCESS;
  };
  const int gold = Held(me, Gold);
  // The piece takes three of silver, and each missing one is made of three of iron. With one of
  // silver at hand, two are missing, which takes six of iron. Five are too few, and the refusal
  // must leave them untouched.
  hold(5, 1);
  EXPECT_FALSE(combine()) << "two of silver take six of iron";
  EXPECT_EQ(Held(me, Iron), 5);
  hold(7, 1);
  EXPECT_TRUE(combine());
  // Seven less the six that went into the two of silver.
  EXPECT_EQ(Held(me, Iron), 1);
  EXPECT_EQ(Held(me, Silver), 0);
  // The combining on the way costs gold too, so both prices are taken by the one request.
  EXPECT_EQ(Held(me, Gold), gold - 800 - 200);
}

TEST(PracticeEquipment, RefiningGoesAsFarAsItIsPaid) {
  Game game;
  game.PlayVeteran();
  const auto armour = [&] { return Worn(game.Me(), 2); };
  const auto refine = [&](bool all) {
    // The armour is looked up at each call, because its level changes with every success.
    return game.Ask<PKS_ZC_EQUIP_STRENGTHEN>(PKS_CZ_EQUIP_STRENGTHEN{.ItemUid = armour()->uid, .IsCostAll = all});
  };
  const int level = armour()->Strengthen->StrengthenLevel, gold = Held(game.Me(), Gold);
  EXPECT_EQ(refine(false).Level, level + 1);
  // The price of a step stands in the row of the level it starts from, so going from level to
  // level + 1 costs what row level says.
  EXPECT_EQ(Held(game.Me(), Gold), gold - game.There().tables["EquipRefine"][level].Int("Cost"));
  // The first request has already raised it to level + 1. One step more would give level + 2, so
  // this single request must have taken several.
  EXPECT_GT(refine(true).Level, level + 2);
  const int left = Held(game.Me(), Gold);
  // The request before went on until the next step couldn't be paid. Another one therefore fails,
  // and takes nothing.
  EXPECT_EQ(refine(true).Result, PKS_ZC_EQUIP_STRENGTHEN::RESULT::FAIL);
  EXPECT_EQ(Held(game.Me(), Gold), left);
}

// What a player has, and has put into its pieces: gold and things by their ids.
std::map<int, int> Wealth(Player& me) {
  auto& tables = me.world->tables;
  std::map<int, int> wealth{{Gold, Held(me, Gold)}};
  const auto add = [&](const Row& step, std::initializer_list<std::pair<const char*, const char*>> things) {
    wealth[Gold] += step.Int("Cost");
    for (const auto& [item, count] : things) wealth[step.Int(item)] += step.Int(count);
  };
  for (const auto& item : me.character->items) {
    // Pieces of equipment have type 4 and are left out, since the test swaps them. What was put
    // into them is added below.
    if (tables["Card"][item.type_id].Int("Type") != 4) wealth[item.type_id] += item.pileNum;
    // A piece at level 3 has paid the rows 0, 1 and 2. Stars begin at 1, so a piece with 3 stars
    // has paid the rows 1 and 2.
    for (int step = 0; step < item.Strengthen->StrengthenLevel; ++step)
      add(tables["EquipRefine"][step], {{"ItemID1", "Num1"}, {"ItemID2", "Num2"}});
    for (int star = 1; star < item.Strengthen->StarLevel; ++star)
      add(tables["EquipRaiseStar"][star], {{"ItemID", "Num"}});
    for (const auto* sockets : {&item.Strengthen->Mosaics, &item.Strengthen->VipMosaics})
      for (const int jewel : *sockets)
        if (jewel > 0) ++wealth[jewel];
  }
  // A step without a material can leave an entry with a count of 0. It would make two maps differ
  // that stand for the same wealth.
  std::erase_if(wealth, [](auto& thing) { return thing.second == 0; });
  return wealth;
}

TEST(PracticeEquipment, UpgradesPassToTheNextPieceWorn) {
  constexpr int Place = 2, Ruby = 64005, Topaz = 64103, Emerald = 64202;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  const auto putOn = [&](int type) {
    // The piece that is worn is passed over, so this finds the one in the bag. It has to be given
    // before the call, as the result is used unchecked.
    const auto found = std::ranges::find_if(
        me.character->items, [=](auto& item) { return item.type_id == type && item.equip_index != Place; });
    return game.Ask<PKS_ZC_CARD_EQUIP>(PKS_CZ_CARD_EQUIP{.card_uid = found->uid}).result;
  };
  struct {
    int from, to;
    const char* what;
  } const cases[] = {{30102, 30103, "a better one of the same kind"},
                     {30103, 33002, "fewer sockets and grades of its own"},
                     {33003, 30104, "a lower top"}};
  for (const auto& [from, to, what] : cases) {
    SCOPED_TRACE(what);
    // Other pieces for this place are removed from the bag, so that nothing but the new one can be
    // found and put on.
    std::erase_if(me.character->items, [&](auto& item) {
      return item.equip_index != Place && me.world->tables["Card"][item.type_id].Int("ItemType") == Place &&
             me.world->tables["Card"][item.type_id].Int("Type") == 4;
    });
    Wear(me, from);
    Give(me, to, 1);
    auto& old = *Worn(me, Place)->Strengthen;
    // The old piece is raised to its highest level, where there is the most to hand over.
    const int top = old.StrengthenLevel = me.world->tables["Card"][from].Int("Refine_Max_Lv");
    old.Mosaics = {Topaz, Ruby};
    old.VipMosaics = {Emerald, -1};
    old.baptizes[0] = {.grade = 1, .Natures = {{0, 2, 100}, {1, 2, 100}, {2, 2, 100}}, .fullNatureCount = 3};
    // The piece was changed behind the server's back, so the power must be counted anew before it
    // can be compared.
    Recount(me);
    const int power = me.power;
    const auto wealth = Wealth(me);
    ASSERT_EQ(putOn(to), PKS_ZC_CARD_EQUIP::RESULT::SUCCESS);
    const PKS_ZC_ITEM& worn = *Worn(me, Place);
    EXPECT_EQ(worn.type_id, to);
    EXPECT_EQ(worn.Strengthen->StrengthenLevel, top);
    EXPECT_EQ(worn.Strengthen->baptizes[0].fullNatureCount, 3);
    // Gold, materials and jewels, whether in the bag or in a piece, must add up to the same as
    // before. What the new piece has no room for may come back, but not get lost.
    EXPECT_EQ(Wealth(me), wealth);
    if (to != 30104) EXPECT_GT(me.power, power);
  }
}

TEST(PracticeEquipment, APhaseThatIsLeftGivesItsMaterialsBack) {
  constexpr int Boots = 30111, BetterBoots = 30112, Iron = 71030;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  Wear(me, Boots);
  Give(me, BetterBoots, 1);
  const int iron = Held(me, Iron);
  using Filled = PKS_ZC_ITEM_REINFORCE;
  EXPECT_EQ(game.Ask<Filled>(PKS_CZ_ITEM_REINFORCE{.item_uid = Worn(me, 5)->uid, .slot_id = 1}).result,
            Filled::RESULT::SUCCESS);
  EXPECT_EQ(Held(me, Iron), iron - 1);
  const auto better = std::ranges::find(me.character->items, BetterBoots, &PKS_ZC_ITEM::type_id)->uid;
  game.Ask<PKS_ZC_CARD_EQUIP>(PKS_CZ_CARD_EQUIP{.card_uid = better});
  EXPECT_EQ(Worn(me, 5)->type_id, BetterBoots);
  EXPECT_EQ(Held(me, Iron), iron);
}

TEST(PracticeEquipment, MaterialsSetInAPieceAreReturnedWhenItGoes) {
  constexpr int Boots = 30111, Iron = 71030, Ruby = 64005, Emerald = 64202;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  for (const bool isSold : {true, false}) {
    SCOPED_TRACE(isSold);
    const int iron = Held(me, Iron), rubies = Held(me, Ruby), emeralds = Held(me, Emerald);
    const int diamonds = Held(me, Diamonds);
    Give(me, Boots, 1);
    PKS_ZC_ITEM& boots = *std::ranges::find_if(
        me.character->items, [](auto& item) { return item.type_id == Boots && item.equip_index < 0; });
    // The uid is copied because the piece is gone after the sale, and the reference with it.
    const auto uid = boots.uid;
    // The jewels are written into the sockets without being taken from the bag. That is why the
    // player ends up with one more of each, while the iron, which was really paid, only returns to
    // its old count.
    boots.Strengthen->Mosaics = {Ruby, 0};
    boots.Strengthen->VipMosaics = {Emerald, -1};
    using Filled = PKS_ZC_ITEM_REINFORCE;
    ASSERT_EQ(game.Ask<Filled>(PKS_CZ_ITEM_REINFORCE{.item_uid = uid, .slot_id = 1}).result, Filled::RESULT::SUCCESS);
    EXPECT_EQ(Held(me, Iron), iron - 1);
    if (isSold) game.Ask<PKS_ZC_ITEM_SELL>(PKS_CZ_ITEM_SELL{.Uids = {uid}});
    else game.Ask<PKS_ZC_ITEM_UNRAVEL>(PKS_CZ_ITEM_UNRAVEL{.Uid = uid, .Num = 1});
    EXPECT_FALSE(FindItem(me, uid));
    EXPECT_EQ(Held(me, Iron), iron);
    EXPECT_EQ(Held(me, Ruby), rubies + 1);
    EXPECT_EQ(Held(me, Emerald), emeralds + 1);
    EXPECT_EQ(Held(me, Diamonds), diamonds) << "what a socket has cost counts as spent";
  }
}

TEST(PracticeEquipment, FourJewelsMakeABetterOneUpToTheBest) {
  constexpr int Jewel = 4, Four = 4;
  Game game;
  game.PlayVeteran();
  auto& tables = game.There().tables;
  for (const Row& recipe : tables["CardCombin"].rows) {
    const int jewel = recipe.Int("item1");
    // The table has recipes for other things as well. Only those that start from a jewel are
    // tried.
    if (tables["Card"][jewel].Int("Type") != 2 || tables["Card"][jewel].Int("ItemType") != Jewel) continue;
    Give(game.Me(), jewel, Four);
    const auto made = game.Ask<PKS_ZC_ITEM_RANDOM_COMBIN>(
        PKS_CZ_ITEM_RANDOM_COMBIN{.TypeId = jewel, .Number = 1, .CombinType = Four});
    // The result can be a normal or a special one, and either way exactly one must come out of the
    // four.
    EXPECT_EQ(made.NormalNum + made.SpecialNum, 1) << jewel;
  }
}

TEST(PracticeEquipment, AReinforcedPieceGivesTheMaterialsOfAllItsPhasesBack) {
  constexpr int Armour = 33001, Materials[] = {71030, 71031, 72010, 72011, 71000, 71010};
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  for (const int material : Materials) Give(me, material, 2);
  const auto held = [&] {
    std::vector<int> counts;
    for (const int material : Materials) counts.push_back(Held(me, material));
    return counts;
  };
  // The materials are counted after they were given and before any is used, so the sale at the end
  // must restore exactly these numbers.
  const auto before = held();
  Give(me, Armour, 1);
  // This relies on Give adding the new piece at the end of the bag.
  const auto uid = me.character->items.back().uid;
  const auto putIn = [&](int slot) {
    game.Ask<PKS_ZC_ITEM_REINFORCE>(PKS_CZ_ITEM_REINFORCE{.item_uid = uid, .slot_id = slot});
  };
  for (int slot = 1; slot <= 6; ++slot) putIn(slot);
  game.Ask<PKS_ZC_ITEM_CALLREINFORCE>(PKS_CZ_ITEM_CALLREINFORCE{.item_uid = uid});
  ASSERT_EQ(FindItem(me, uid)->type_id, Armour + 1);
  putIn(1);
  // The first slot has been filled twice, once in each phase, and both took the same material.
  EXPECT_EQ(Held(me, Materials[0]), before[0] - 2);
  game.Ask<PKS_ZC_ITEM_SELL>(PKS_CZ_ITEM_SELL{.Uids = {uid}});
  EXPECT_EQ(held(), before);
}

// With all six materials, each of which makes its owner stronger, as the next phase does.
void FinishPhase(Game& game, int place) {
  Player& me = game.Me();
  // The row belongs to the phase that the piece has now. It is kept, because the last request
  // changes the type of the piece and the row is still needed to name the one that must follow.
  const Row& phase = me.world->tables["CardReinforce"][Worn(me, place)->type_id];
  SCOPED_TRACE(phase.Id());
  const auto uid = Worn(me, place)->uid;
  int power = me.power;
  for (int slot = 1; slot <= 6; ++slot) {
    Give(me, phase.Int("slot" + std::to_string(slot)), 1);
    game.Ask<PKS_ZC_ITEM_REINFORCE>(PKS_CZ_ITEM_REINFORCE{.item_uid = uid, .slot_id = slot});
    // The exchange returns the power before this slot and stores the present one for the next.
    // Each material is thus compared with the one before it and not with the start.
    EXPECT_GT(me.power, std::exchange(power, me.power)) << slot;
  }
  game.Ask<PKS_ZC_ITEM_CALLREINFORCE>(PKS_CZ_ITEM_CALLREINFORCE{.item_uid = uid});
  EXPECT_EQ(Worn(me, place)->type_id, phase.Int("nextItem"));
  EXPECT_GT(me.power, power);
}

TEST(PracticeEquipment, NoPhaseMakesItsOwnerWeaker) {
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  auto& tables = game.There().tables;
  for (const int first : {33001, 30111, 30121}) {
    const int place = tables["Card"][first].Int("ItemType");
    Wear(me, first);
    Recount(me);
    // A phase that isn't finished leaves the type as it was, and the loop would never end. So it
    // also stops at the first failure.
    while (tables["CardReinforce"][Worn(me, place)->type_id].Int("nextItem") > 0 && !HasFailure())
      FinishPhase(game, place);
  }
}

TEST(PracticeEquipment, ABetterPieceTakesOverWhatFinishedPhasesGave) {
  constexpr int Boots = 30111, BestBoots = 30114, Place = 5, Iron = 71030;
  Game game;
  game.PlayVeteran();
  Player& me = game.Me();
  Wear(me, Boots);
  Recount(me);
  // Two finished phases have taken two of iron, one each. The better piece must answer for both,
  // although neither was put into it directly.
  for (int phase = 1; phase <= 2; ++phase) FinishPhase(game, Place);
  Give(me, BestBoots, 1);
  const int power = me.power;
  const auto best = std::ranges::find(me.character->items, BestBoots, &PKS_ZC_ITEM::type_id)->uid;
  game.Ask<PKS_ZC_CARD_EQUIP>(PKS_CZ_CARD_EQUIP{.card_uid = best});
  EXPECT_GT(me.power, power);
  const auto out = OutOf(me, *Worn(me, Place));
  EXPECT_TRUE(std::ranges::count_if(out, [](auto& one) { return one.id == Iron && one.count == 2; }))
      << "of each phase";
}

TEST(PracticeEquipment, ALockedLineStaysAndOneOfTenRollsIsKeptOnce) {
  Game game;
  game.PlayVeteran();
  const auto uid = Worn(game.Me(), 2)->uid;
  const auto lines = [&] { return Worn(game.Me(), 2)->Strengthen->baptizes[0].Natures; };
  // The first line is locked in each request, and the flag locks the other two along with it.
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
  // The locked line has the same value in all ten rolls and in the piece itself.
  for (auto& one : rolls) EXPECT_EQ(one.Natures[0].value, lines()[0].value);
  // The rolls are counted from 0 to 9, so 10 is refused. A refusal must not use them up, as number
  // 7 is chosen right after it.
  EXPECT_EQ(choose(10), 0);
  EXPECT_EQ(choose(7), 1);
  EXPECT_EQ(lines()[1].value, rolls[7].Natures[1].value);
  // One choice ends the offer, so a second roll from the same ten can't be taken.
  EXPECT_EQ(choose(3), 0);
}

}  // namespace
}  // namespace practice
