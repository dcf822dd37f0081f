// The advice on becoming stronger.
#include "features/quests/panel_stronger.h"
#include "features/quests/stronger_manager.h"
#include "features/quests/stronger_texts.h"
#include "net/messages/items.h"
#include "player/player_world.h"

// The passes turn on counts here: a line passes as perfect once reachPerfect is at least
// perfectNum, and that is asked before the minimum. In the last row only 3 of 6 reach the minimum,
// yet 2 of 2 are perfect, so it is a PerfectPass. CurNum shows progress towards the next tier, 3
// towards the minimum or 2 towards perfect, and 0 once nothing is left to reach.
TEST(Stronger, RatesWhatTheLevelAsksFor) {
  using enum StrongerItemInfo::State;
  struct {
    int minNum, perfectNum, reachMin, reachPerfect;
    StrongerItemInfo::State status;
    int shown;
  } cases[] = {{6, 6, 0, 0, NonePass, 0},
               {6, 6, 3, 1, NonePass, 3},
               {6, 6, 6, 2, MinPass, 2},
               {6, 6, 6, 6, PerfectPass, 0},
               {6, 2, 3, 2, PerfectPass, 0}};  // the best counts first
  World world;
  for (auto& c : cases) {
    StrongerItemInfo line;
    line.CurMinNum = c.reachMin;
    line.CurPerfectNum = c.reachPerfect;
    line.UpdateCondition(1, c.minNum, 5, c.perfectNum);
    EXPECT_EQ(line.Status, c.status) << c.reachMin << c.reachPerfect;
    EXPECT_EQ(line.CurNum, c.shown) << c.reachMin << c.reachPerfect;
  }
  // With -1 for both counts the value itself is compared: 2 is below 3, 3 just meets the minimum
  // and 9 just meets the perfect mark.
  StrongerItemInfo value;
  for (auto [now, status] : {std::pair(2, NonePass), std::pair(3, MinPass), std::pair(9, PerfectPass)}) {
    value.CurMin = now;
    value.UpdateCondition(3, -1, 9, -1);
    EXPECT_EQ(value.Status, status) << now;
  }
}

TEST(Stronger, CountsWhatThePlayerWears) {
  using enum StrongerItemInfo::State;
  PlayerWorld world;
  world.Table(R"(<idspace id="Stronger"><row name="equip" NameCn="Equipment" Index="0"/><row name="skill" Index="1"/>
    <row name="pet" Index="2"/><row name="gold" NameCn="Gold" Index="4"/></idspace>)");
  world.Table(R"(<idspace id="StrongerEquip"><row name="EquipRefine" OpIndex="1"/><row name="EquipStar" OpIndex="2"/>
    <row name="EquipJewel" OpIndex="3"/><row name="EquipBaptize" OpIndex="4"/></idspace>)");
  world.Table(R"(<idspace id="StrongerGoTo"><row name="GoldExchange" Dec="Buy gold" Type="gold"/></idspace>)");
  world.Table(
      R"(<idspace id="StrongerRoleLevel"><row id="30" EquipRefineMin="2:1" EquipRefinePerfect="5:2" EquipStarMin="1:1"
    EquipStarPerfect="1:1" EquipJewelMin="1:1" EquipJewelPerfect="1:1" EquipBaptizeMin="1:1" EquipBaptizePerfect="2:1"/></idspace>)");
  world.Table(R"(<idspace id="Card"><row id="20100101" Type="4" ItemType="1"/></idspace>)");
  StrongerManager::Init();
  world.Give(1, 20100101, 1, 0)->RefineLevel = 3;
  world.Give(2, 20100101, 1, 1)->RefineLevel = 1;
  // The conditions of level 30 have to be set before the worn items are held against them. Refine
  // asks 2:1 and 5:2, a value and the number of items: levels 3 and 1 give one item at 2 or more
  // but none at 5, hence MinPass.
  StrongerManager::UpdateAllCondition(30);
  StrongerManager::UpdateEquipInfo();
  auto status = [](int line) { return StrongerManager::Dic.At("equip")->Items.At(line)->Status; };
  EXPECT_EQ(status(1), MinPass);
  EXPECT_EQ(status(2), PerfectPass);
  EXPECT_EQ(status(3), None);  // there is no jewel at all
  EXPECT_EQ(status(4), NonePass);
  // Baptize asks 1:1 and 2:1, so one entry on a single card meets the minimum, the second is
  // perfect, and a third changes nothing.
  for (const auto expected : {MinPass, PerfectPass, PerfectPass}) {
    PLAYER::GetCardByUID(1)->baptizeList.push_back({});
    StrongerManager::UpdateEquipInfo();
    EXPECT_EQ(status(4), expected) << PLAYER::GetCardByUID(1)->baptizeList.Count();
  }
  EXPECT_TRUE(StrongerManager::NeedsWork());

  auto advice = world.Open<Panel_Stronger>();
  EXPECT_EQ(advice["conditions/Grid"].object->ChildCount(), 4);
  // This is the Index of the gold row, not its position: the indices run 0, 1, 2, 4.
  advice->SetIndex(4);
  world.Frame();
  EXPECT_EQ(advice["routes/Grid"]["Label_Dec"].Text(), "Buy gold");
}

// A remainder by five can't tell 0 from 5, so both ends of the white tier are looked at: no stars
// must read as 0 and a full tier as 5.
TEST(Stronger, NoPetIsNotAFullTier) {
  World world;
  world.Table(R"(<idspace id="StringLabel"><row name="RaiseStarWhite" chs="white {0}"/></idspace>)");
  TEXT::BindTable();
  EXPECT_NE(StrongerText::PetStars(0).find("white 0"), std::string::npos);
  EXPECT_NE(StrongerText::PetStars(5).find("white 5"), std::string::npos);
}
