/*
 * Checks what the player can do with equipment: suits, stars, refining, reinforcing, forging,
 * offers of better pieces, and baptized lines with their locks. The fixture supplies the cards;
 * each test adds the recipes or labels it needs and puts materials in the bag. Most checks only
 * ask whether something could be done now, so the tests change one amount or level at a time and
 * ask again.
 */
#include "net/messages/equipment.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/baptize.h"
#include "features/equipment/equip_checks.h"
#include "features/equipment/forge.h"
#include "features/equipment/quick_equip.h"
#include "features/equipment/reinforce.h"
#include "features/quests/quest_manager.h"
#include "net/messages/friends.h"
#include "player_world.h"

struct Equipment : testing::Test {
  PlayerWorld world;
  using CardInfo = Share::CardInfo;
  // Cards 100 to 105 are one piece of each kind, all with a score of 50. Card 110 is of the same
  // kind as 105 but better, at 60, and needs level 40. 400 to 402 are materials.
  Equipment() {
    std::string cards = "<idspace id='Card'>";
    for (int kind = 0; kind < 6; ++kind)
      cards += Format(
          "<r id='{0}' Type='4' ItemType='{1}' IsVisible='1' Score='50' levelLimit='10' Refine_Max_Lv='90' "
          "MaxRaiseStar='9' jobLimit='5'/>",
          100 + kind, kind);
    world.Table(cards +
                "<r id='110' Type='4' ItemType='5' IsVisible='1' Score='60' levelLimit='40'/>"
                "<r id='400' Type='2' ItemType='1' IsVisible='1'/><r id='401' Type='2' ItemType='1' IsVisible='1'/>"
                "<r id='402' Type='2' ItemType='1' IsVisible='1'/>"
                "<r id='500' Type='3' ItemType='2' IsVisible='1' levelLimit='30'/>"
                "<r id='501' Type='3' ItemType='6' IsVisible='1' levelLimit='30'/></idspace>");
  }
  // Piece i gets uid i + 1 and place i. Only six such cards exist, so `pieces` can be 6 at most.
  void Wear(int pieces, int star) {
    for (int i = 0; i < pieces; ++i) world.Give(static_cast<std::uint64_t>(i + 1), 100 + i, 1, i)->Star = star;
  }
};

TEST_F(Equipment, SuitsGrowStepByStep) {
  world.Table(
      "<idspace id='EquipRaiseStarExt'><r id='1' StarLv='2' EquipNum='4'/><r id='2' StarLv='3' EquipNum='6'/>"
      "<r id='3' StarLv='4' EquipNum='9'/></idspace>");
  // A missing row counts as 0, so all six numbers can be compared at once.
  auto numbers = [](const PLAYER::SuitProgress& p) {
    return std::tuple(p.cur ? p.cur.ID() : 0, p.above, p.aboveLimit, p.next ? p.next.ID() : 0, p.below, p.belowLimit);
  };
  Wear(5, 3);
  // Five pieces with 3 stars pass row 1, which wants four with 2, and are one short of row 2,
  // which wants six with 3.
  EXPECT_EQ(numbers(PLAYER::GetRaiseStarExt()), std::tuple(1, 5, 4, 2, 5, 6));
  EXPECT_EQ(numbers(PLAYER::GetRasieStartExtBlock()), std::tuple(2, 5, 6, 0, 0, 0));
  PLAYER::EquipList others(2, {.strengthInfo = PKS_ZC_ITEM_STRENGTHEN{.StarLevel = 2}});
  others.push_back({});
  EXPECT_EQ(numbers(PLAYER::GetRaiseStarExt(&others)), std::tuple(0, 0, 0, 2, 0, 6));
  // Another player's list can be given instead. Two pieces have 2 stars and the third is empty, so
  // this is 2 of the 4 for row 1.
  EXPECT_EQ(numbers(PLAYER::GetRasieStartExtBlock(&others)), std::tuple(1, 2, 4, 0, 0, 0));
  EXPECT_EQ(numbers(PLAYER::GetInlayExt()), std::tuple(0, 0, 0, 0, 0, 0));
}

// Eight stars make a tier, and counting starts again at 1 in the next: 9 is 9 - 8 = 1 in green, 16
// is still 8 in green. 64 is the last of the eighth tier, red, and beyond it there is no name.
TEST_F(Equipment, StarsHaveTiers) {
  world.Table(
      "<idspace id='StringLabel'><r id='1' name='RaiseStarWhite' chs='W{0}'/><r id='2' name='RaiseStarGreen' "
      "chs='G{0}'/>"
      "<r id='3' name='RaiseStarRed' chs='R{0}'/></idspace>");
  TEXT::BindTable();
  const std::pair<int, const char*> cases[] = {{0, "W0"},  {1, "W1"},  {8, "W8"}, {9, "G1"},
                                               {16, "G8"}, {64, "R8"}, {65, ""}};
  for (auto [star, name] : cases) EXPECT_EQ(PLAYER::GetStarName(star), name);
}

TEST_F(Equipment, RefiningNeedsLevelGoldAndBothMaterials) {
  world.Table(
      "<idspace id='EquipRefine'><r id='29' Cost='10' ItemID1='400' Num1='2' ItemID2='401' Num2='1'/>"
      "<r id='28' Cost='10' ItemID1='400' Num1='2'/></idspace>");
  Wear(1, 1);
  auto& sword = *PLAYER::GetCardByUID(1);
  // The level picks the row, so this is row 29 with 10 gold, two of 400 and one of 401. Until the
  // 401 arrives the check fails.
  sword.RefineLevel = 29;
  world.Hold(CurrenciesType::GOLD, 10);
  world.Give(10, 400, 2);
  EXPECT_FALSE(PLAYER::CheckEquipRefineEvent(sword));
  world.Give(11, 401);
  EXPECT_TRUE(PLAYER::CheckEquipRefineEvent(sword));
  EXPECT_TRUE(PLAYER::CheckEquipEvent(sword));
  world.Table("<idspace id='Limit'><r id='55' level='99'/></idspace>");
  DataListManager::inst.Limit();
  sword.RefineLevel = 28;
  EXPECT_FALSE(PLAYER::CheckEquipRefineEvent(sword));
  sword.RefineLevel = 30;  // the player's level
  EXPECT_FALSE(PLAYER::CheckEquipRefineEvent(sword));
  // Two of the 10 are in the bag, so 8 are still needed.
  EXPECT_EQ(PLAYER::GetItemNeedCount(400, 10), 8);
}

// Two ways lead to a dot: all six slots are filled, or an empty one can be filled now. A material
// counts as there if it can be combined from others.
TEST_F(Equipment, ReinforcingTakesSixMaterials) {
  world.Table(
      "<idspace id='CardReinforce'><r id='100' slot1='400' slot1Level='30' slot2='401' slot2Level='31'/></idspace>");
  world.Table(
      "<idspace id='CardCombin'><r id='400' item1='402' count1='2' price='7'/><r id='401' item1='400' count1='3' "
      "price='5'/></idspace>");
  Wear(1, 1);
  EXPECT_FALSE(PLAYER::CheckCardEvent(100));
  auto& status = PLAYER::ReInforceInven[1];
  status.Active.fill(true);
  EXPECT_TRUE(PLAYER::CheckCardEvent(100));
  status.Active = {false, false, true, true, true, true};
  // The first slot asks for level 30, which is reached, but the bag has no 400 yet, so the event
  // below stays off.
  EXPECT_TRUE(PLAYER::CheckCardSlotActive(100, 0));
  EXPECT_FALSE(PLAYER::CheckCardEvent(100));
  // Two of 402 make one 400, which is enough for the first slot. For a 401 it would take three of
  // 400, and so 2 * 3 = 6 of 402.
  auto dust = world.Give(10, 402, 2);
  EXPECT_TRUE(PLAYER::CheckCardEvent(100));  // combined
  int total = 0;
  EXPECT_FALSE(PLAYER::CheckItemCombin(total, 401));
  dust->pileNum = 6;
  EXPECT_TRUE(PLAYER::CheckItemCombin(total, 401));
  // Both steps are in the sum, 5 for the 401 and 7 for the 400.
  EXPECT_EQ(total, 12);
  EXPECT_FALSE(PLAYER::CheckItemCombin(total, 401, 0, 1, 1));  // not so deep
}

TEST_F(Equipment, ForgingShowsWhatTheBagHasInFull) {
  world.Table(
      "<idspace id='EquipForge'><r id='100' item1='400' count1='2' item2='401' count2='1' item3='402' count3='1' "
      "price='9'/>"
      "<r id='105' item1='400' count1='3' item2='401' count2='1' item3='402' count3='1' price='8'/></idspace>");
  // The 400s lie in two stacks of 2 and 3. Neither is enough for everything alone, but card 105
  // needs three of them.
  world.Give(1, 400, 2);
  world.Give(2, 401);
  world.Give(3, 402);
  world.Give(4, 400, 3);
  auto products = [](const PLAYER::CardList& list) { return list.empty() ? 0 : list[0]->type_id; };
  EXPECT_EQ(products(PLAYER::CheckShowForge()), 105);  // the weapon is for another job
  EXPECT_EQ(PLAYER::GetCardsFromMaterial(402).Count(), 1);
  EXPECT_EQ(products(PLAYER::GetCardsFromScroll(CardInfo(0, 400))), 0);
  world.Table("<idspace id='Job'><r id='1' name='Knight' JobItemId='5'/></idspace>");
  world.actor->jobData = DataListManager::inst.GetData("Job", 1);
  auto list = PLAYER::CheckShowForge();
  // The product comes first, and its three materials follow it. Behind card 100 that is the 400,
  // of which it needs 2.
  ASSERT_EQ(list.size(), 4u);
  EXPECT_EQ(std::tuple(list[0]->type_id, list[0]->Evolution_Price, list[1]->ForgeNeedCnt), std::tuple(100, 9, 2));
  // No stack has 6, and the first one is still returned instead of nothing.
  EXPECT_EQ(PLAYER::GetForgeMaterial(400, 6)->pileNum, 2);  // the first stack
  world.Hold(CurrenciesType::GOLD, 9);
  EXPECT_TRUE(list[0]->CanForget());
  world.Hold(CurrenciesType::GOLD, 8);
  EXPECT_FALSE(list[0]->CanForget());
}

TEST_F(Equipment, BetterPiecesAreOffered) {
  // In a dungeon offers are only collected, so `fastList` can be read here before a screen takes
  // them.
  PLAYER::IsInDungeon = true;  // the offers wait
  auto offered = [] {
    std::vector<std::uint64_t> uids;
    // Empties the list as it reads it, so each check starts with no offers from the one before.
    for (auto& card : std::exchange(PLAYER::fastList, {})) uids.push_back(card->uid);
    return uids;
  };
  using L = std::vector<std::uint64_t>;
  using enum PLAYER::QuickEquipMode;
  world.Give(1, 105, 1, 5);
  auto same = world.Give(2, 105), high = world.Give(3, 110), first = world.Give(4, 103), second = world.Give(5, 103);
  PLAYER::CheckFastList(NewItem, {same, high, first, second});
  EXPECT_EQ(offered(), L{4});  // an equal pair of shoes isn't better, the others are for level 40
  PLAYER::CheckFastList(OnLine);
  // Coming online looks through the whole bag and must find the same as the news of single cards.
  // Of the two equal cards 103 only one is offered.
  EXPECT_EQ(offered(), L{4});
  world.info->level = 40;
  PLAYER::CheckFastList(UnEquip, {same});
  // At level 40 card 110 may be worn, and its 60 beats the 50 of the worn piece.
  EXPECT_EQ(offered(), L{3});
  auto potion = world.Give(6, 500), map = world.Give(7, 501);
  // The potion is handed in twice and offered once; the map is never offered.
  PLAYER::CheckFastList(NewItem, {potion, map, potion});
  EXPECT_EQ(offered(), L{6});
  PLAYER::InitPackage();
  PLAYER::CheckPackageFast(30);
  // Reaching level 30 brings the potion, whose limit is 30, together with the better pieces.
  EXPECT_EQ(offered(), (L{6, 3, 4}));
  PLAYER::current_character_Id = 0;
  PLAYER::CheckFastList(OnLine);
  EXPECT_TRUE(offered().empty());
}

TEST_F(Equipment, BaptizedLinesShowTheirWorth) {
  world.Table("<idspace id='EquipBaptize'><r id='1' COL='aa:bb:cc' Nature3='0:10:20:30'/></idspace>");
  world.Table("<idspace id='NatureORM'><r id='3' name='PRO_DEF' NameCN='防御'/></idspace>");
  world.Table(
      "<idspace id='StringLabel'><r id='1' name='BaptizeAttributes0' chs='{0} {1} {2} {3} {4}-{5}'/>"
      "<r id='2' name='BaptizeAttributesFull1' chs='{0} {1} {2}!'/><r id='3' name='BaptizeTenEmpty' "
      "chs='-'/></idspace>");
  TEXT::BindTable();
  using Baptize::Line;
  // The bounds 0, 10, 20 and 30 make three ranges with a colour each. A bound belongs to the range
  // below it, so 10 is still aa and 11 is bb. A value under the lowest takes the first colour, and
  // 30, the highest, gets the text for a full line. An id of -1 is an empty line.
  const std::tuple<int, int, Line, const char*> cases[] = {{3, 10, Line::Full, "aa 防御 10 eed2bf 0-30"},
                                                           {3, 11, Line::Full, "bb 防御 11 eed2bf 0-30"},
                                                           {3, -4, Line::Full, "aa 防御 -4 eed2bf 0-30"},
                                                           {3, 30, Line::Short, "cc 防御 30!"},
                                                           {-1, 5, Line::Full, "-"}};
  for (auto [id, value, line, text] : cases) EXPECT_EQ(Baptize::GetNatureName(id, value, 1, line), text);
  EXPECT_EQ(Baptize::GetMaxValueAttributeNum(
                {{.id = 3, .value = 30}, {.id = 3, .value = 1}, {.id = -1}, {.id = 3, .value = 30}}, 1),
            1);
}

TEST_F(Equipment, LocksAreKeptUntilAnotherPieceIsWorn) {
  Baptize::SaveBaptizeLocksPref(0, 3, 5);
  // The locks are bits: 5 is 4 + 1, so of three lines the outer two are locked. An 8 doesn't fit
  // in three bits and gives no locks at all.
  EXPECT_EQ(Baptize::SetupLocksFromState(Baptize::GetBaptizeLocksPref(0, 3)), (std::vector<bool>{true, false, true}));
  EXPECT_TRUE(Baptize::SetupLocksFromState(8).empty());
  // Locks are kept for each character, so 8 doesn't see those of 7.
  world.info->uid = 8;
  EXPECT_EQ(Baptize::GetBaptizeLocksPref(0, 3), -1);
  world.info->uid = 7;
  world.Give(1, 100);
  // Another piece at place 0 has other lines, so the locks kept for that place are dropped.
  PLAYER::Equip(1, 0);
  EXPECT_EQ(Baptize::GetBaptizeLocksPref(0, 3), -1);
}
