/*
 * Follows the player's items from the server's messages into the bag: jewels and stats, recipes,
 * wearing, selling, sorting and room. The Items fixture fills the tables that the cards read, and
 * Combining adds two recipes in which one makes the material of the other. Items enter through
 * PlayerWorld or PLAYER::AddCard and land in the shared PLAYER containers, which the tests then
 * read. Where a request goes out, a test looks at the message sent or calls the PLAYER reply
 * handler by hand.
 */
#include "features/equipment/jewels.h"
#include "features/pet_tree/need_material.h"
#include "net/messages/equipment.h"
#include "net/questions.h"
#include "player/bag.h"
#include "player/recipes.h"
#include "player_world.h"

// Ids of the tables below.
enum { Sword = 100, Blade, Ring, Hat, Ruby = 300, Opal, Ore = 400, Bar, Dust, Potion = 500 };

struct Items : testing::Test {
  PlayerWorld world;
  using CardInfo = Share::CardInfo;
  Items() {
    world.Table(R"(<idspace id="Card">
      <r id="100" Type="4" ItemType="0" Quality="3" IsVisible="1" levelLimit="10" Order="5" PRO_ATK="40" Score="100"/>
      <r id="101" Type="4" ItemType="0" Quality="4" IsVisible="1" levelLimit="10" Order="6" PRO_ATK="60" Score="120"/>
      <r id="102" Type="4" ItemType="3" Quality="2" IsVisible="1" Order="7" Score="50"/>
      <r id="103" Type="1" ItemType="6" Quality="2" IsVisible="1" Order="1"/>
      <r id="300" Type="2" ItemType="4" Quality="3" Grade="2" IsVisible="1" PRO_ATK="30" PRO_DEF="9" Order="9"/>
      <r id="301" Type="2" ItemType="4" Quality="5" Grade="3" IsVisible="1" PRO_ATK="45" Order="9"/>
      <r id="400" Type="2" ItemType="1" IsVisible="1" Order="8" SaleType="0"/>
      <r id="401" Type="2" ItemType="1" IsVisible="1" Order="8" SaleType="1"/>
      <r id="402" Type="2" ItemType="9" Order="8"/>
      <r id="500" Type="3" ItemType="6" IsVisible="1" Order="2" UnlockTime="60" levelLimit="1"/></idspace>)");
    world.Table("<idspace id='EquipMosaic'><r id='0' Jewel='2|2|3'/></idspace>");
    // Punch is the number of ordinary holes for a quality: two for the sword (3), three for the
    // blade (4).
    world.Table("<idspace id='EquipQuality'><r id='3' Punch='2'/><r id='4' Punch='3'/></idspace>");
    world.Table(
        "<idspace id='NatureORM'><r id='1' name='PRO_MAX_HP' NameCN='生命'/><r id='2' name='PRO_ATK' NameCN='攻击'/>"
        "<r id='3' name='PRO_DEF' NameCN='防御'/></idspace>");
  }
};

TEST_F(Items, TakeOverTheServersState) {
  auto sword = world.Give(1, Sword);
  EXPECT_EQ(sword->jewelList, PLAYER::CardList(2));  // as many as the quality gives
  EXPECT_EQ(sword->jewelGrade, (List<int>{2, 2, 3}));
  auto item =
      PKS_ZC_ITEM{.uid = 1,
                  .type_id = Sword,
                  .equip_index = 0,
                  .pileNum = 1,
                  .Strengthen = PKS_ZC_ITEM_STRENGTHEN{
                      .StrengthenLevel = 4, .StarLevel = 2, .Mosaics = {-1, Ruby, 0}, .VipMosaics = {Opal, 0, -1}}};
  EXPECT_EQ(PLAYER::AddCard(item), sword);  // the same item again
  EXPECT_EQ(PLAYER::inven.Count(), 1);
  // A -1 means different things in the two lists. The ordinary list keeps its three holes and
  // reports the first as empty, while the VIP list leaves out the place marked -1.
  ASSERT_EQ(sword->jewelList.size(), 3u);
  ASSERT_EQ(sword->jewelVIPList.size(), 2u);  // the third isn't open
  EXPECT_EQ(sword->GetEmptyHole().index, 0);
  // These levels are the Quality cells, 3 for the ruby and 5 for the opal, not their Grade. Only
  // the opal reaches 4.
  EXPECT_EQ(std::tuple(sword->jewelMaxLevel(), sword->jewelMinLevel(), sword->GetPassedJewelByLevel(4)),
            std::tuple(5, 3, 1));
  // Two VIP holes are open, so the next is the third and row 3 names the VIP level for it.
  world.Table("<idspace id='PunchExchangeRate'><r id='3' VipLevel='6'/></idspace>");
  world.Table("<idspace id='StringMessage'><r id='1' name='JewelHoleVIP' chs='VIP {0}'/></idspace>");
  TEXT::BindTable();
  EXPECT_EQ(sword->NextVIP(), "VIP 6");

  // It becomes another one, without its jewels.
  sword->BindMsg({.uid = 1, .type_id = Blade, .equip_index = -1, .pileNum = 1});
  // The message has no Strengthen part, so refining falls back to 0 and the star to 1 instead of
  // keeping 4 and 2.
  EXPECT_EQ(std::tuple(sword->Quality(), sword->RefineLevel, sword->Star), std::tuple(4, 0, 1));
  EXPECT_EQ(sword->jewelList, PLAYER::CardList(3));
  EXPECT_TRUE(sword->jewelVIPList.empty());
  sword->BindMsg({.uid = 1, .type_id = Ore, .equip_index = -1, .pileNum = 12});
  EXPECT_EQ(sword->pileNum, 12);
}

TEST_F(Items, WithoutARowReadAsMissingCells) {
  // No Card row has this id. The item is still kept, but among the invisible ones; a missing
  // number reads as -7 and a missing text as empty, and the score must come out as 0 rather than
  // be built from -7.
  auto unknown = world.Give(9, 12345, 2);
  EXPECT_EQ(PLAYER::invenInvisible.Count(), 1);
  EXPECT_EQ(std::tuple(unknown->Quality(), unknown->Name(), unknown->BorderName()), std::tuple(-7, "", ""));
  EXPECT_FALSE(unknown->CanSell());
  EXPECT_EQ(unknown->PowerScore(), 0);
  EXPECT_FALSE(unknown->CanCombine());
}

TEST_F(Items, GrowStrongerWithRefiningJewelsAndStars) {
  world.Table("<idspace id='EquipRefine'><r id='0' Weapon='1:100|2:50'/><r id='1' Weapon='2:70'/></idspace>");
  world.Table("<idspace id='EquipRaiseStar'><r id='1' Ratio='250'/><r id='2' Ratio='1500'/></idspace>");
  CardInfo sword(0, Sword);
  auto base = sword.BaseProp();
  EXPECT_EQ(base.At(1).Num, 100);  // the sword itself gives no life
  // 40 from the card's PRO_ATK and 50 from refine row 0.
  EXPECT_EQ(base.At(2).Num, 90);
  EXPECT_EQ(sword.GetBaseProp(1).Count(), 1);
  EXPECT_EQ(sword.GetBaseProp(9).Count(), 0);
  // Ruby and opal add up across both lists, 30 + 45 = 75 attack. The ruby's PRO_DEF of 9 is not
  // counted, as the single entry shows. The ruby is sent in second place yet read from
  // jewelList[0] below, so an index in that list is not the place in the message.
  sword.BindJewelList({0, Ruby}, {Opal, -1});
  auto jewels = sword.MountProp();
  ASSERT_EQ(jewels.Count(), 1);
  EXPECT_EQ(std::tuple(jewels.At(0).ID, jewels.At(0).CName, jewels.At(0).Num), std::tuple(2, "攻击", 75));
  EXPECT_EQ(sword.jewelList[0]->JewelPropAddition(), "攻击: 30");

  EXPECT_EQ(CardInfo::GetStarRatio(0), 0);
  // A Ratio of 250 becomes 2 whole percent; the rest is cut off.
  EXPECT_EQ(CardInfo::GetStarRatio(1), 2);
  // The first number is a percentage on top. 3330 life weighs 333, and 15 percent more is 382.95,
  // which is cut to 382, not rounded.
  const std::tuple<int, int, int> cases[] = {{0, 333, 333}, {15, 101, 116}, {15, 333, 382}, {10, 7, 7}};
  for (auto [star, value, result] : cases)  // life weighs a tenth
    EXPECT_EQ(CardInfo::GetPowerScore({{1, {1, "", "", value * 10}}}, star, {}), result) << star << " " << value;
}

TEST_F(Items, UnlockForDiamondsOrWithTime) {
  world.Table("<idspace id='ConstConfig'><r id='1' UnlockItemTimeCost='2'/></idspace>");
  // A minute costs 2 once it has begun: 61 seconds are two minutes and cost 4.
  const std::pair<int, int> cases[] = {{0, 0}, {1, 2}, {60, 2}, {61, 4}, {3600, 120}};
  for (auto [seconds, cost] : cases) EXPECT_EQ(CardInfo::GetUnlockCost(seconds), cost);
  CardInfo potion(1, Potion);
  potion.GetTimestamp = 1577836800;  // 2020-01-01 08:00 in Beijing
  // UnlockTime is in seconds, so 60 adds one minute.
  EXPECT_EQ(potion.TotalUnlockTime(), DateTime(2020, 1, 1, 8, 1, 0));
}

// --- recipes: a bar takes 2 ores, an ore 3 dust

struct Combining : Items {
  Combining() {
    world.Table(
        "<idspace id='CardCombin'><r id='401' item1='400' count1='2' price='10' item_cnt='1'/>"
        "<r id='400' item1='402' count1='3' price='1' item_cnt='1'/></idspace>");
  }
};

TEST_F(Combining, MakesMissingMaterialsFirst) {
  world.Give(1, Ore, 1);
  PLAYER::AddCard({.uid = 2, .type_id = Dust, .equip_index = -1, .pileNum = 5});
  PLAYER::inven.Set(2, PLAYER::GetCardByUID(2));  // dust shows in the bag, too
  // Plans with a new bar each time, so nothing worked out for an earlier purse carries over.
  auto plan = [&] {
    CardInfo bar(0, Bar);
    std::vector<int> needed;
    bool can = bar.CanCombine();
    for (auto& material : bar.NeedList()) needed.push_back(material->NeedCount);
    return std::pair(can, needed);
  };
  world.Hold(CurrenciesType::GOLD, 23);  // 2 ores at 10 each, 3 dust at 1
  // The ore entry is what is still missing, 2 less the 1 held. The dust entry is the full 3 for
  // that ore, whether 5 or 2 are held.
  EXPECT_EQ(plan(), std::pair(true, (std::vector<int>{1, 3})));
  world.Hold(CurrenciesType::GOLD, 22);
  EXPECT_FALSE(plan().first);
  world.Hold(CurrenciesType::GOLD, 100);
  // Gold is plentiful now, so it is the two dust, one short of three, that stop the plan.
  PLAYER::GetCardByUID(2)->pileNum = 2;
  EXPECT_EQ(plan(), std::pair(false, (std::vector<int>{1, 3})));
  EXPECT_TRUE(CardInfo(0, Ore).NeedList()[0]->NeedCount == 3);
  EXPECT_TRUE(CardInfo(0, Dust).NeedList().empty());
}

TEST_F(Combining, MakesAsManyAsThePlayerCanPay) {
  auto ore = world.Give(1, Ore, 7);
  EXPECT_EQ(ore->recipes().CombineTarget->type_id, Bar);
  auto asked = [&](bool all, int gold) {
    world.Hold(CurrenciesType::GOLD, gold);
    ore->combineAll = all;
    // Cleared so that the check below proves Combine sets it, which it does even when too little
    // gold keeps the request from going out.
    PLAYER::curCard = nullptr;
    ore->Combine(nullptr);
    EXPECT_EQ(PLAYER::curCard, ore);
    auto sent = world.Sent<PKS_CZ_ITEM_COMBIN>();
    NET::ForgetAllBut({});
    return sent ? sent->Number : 0;
  };
  // Seven ores at two a bar give 3. Here the price of 10 counts once per bar, so 10 gold makes one
  // and 9 sends nothing.
  EXPECT_EQ(asked(true, 1000), 3);
  EXPECT_EQ(asked(true, 10), 1);
  EXPECT_EQ(asked(false, 1000), 1);
  EXPECT_EQ(asked(true, 9), 0);
}

TEST_F(Combining, AtRandomByKind) {
  world.Table(
      "<idspace id='CardRandomCombine'><r id='400' newItem2='401:30' newItem3='300:20' newItem4='301:10|100:5' "
      "price2='0' price3='10' price4='10' type2='2' type3='3' type4='4'/></idspace>");
  auto ore = world.Give(1, Ore, 7);
  // The targets of the kinds stand in one flat list: 401, 300, 301, then 100 with its chance of 5.
  // Index 3 is therefore the second target of kind 4.
  EXPECT_EQ(ore->recipes().RandomTarget[3].Target->type_id, Sword);
  EXPECT_EQ(ore->recipes().RandomTarget[3].Succeed, 5);
  ore->randomCombineAll = true;
  auto asked = [&](int type) {
    ore->randomCombineType = type;
    ore->RandomCombine(nullptr);
    auto sent = world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>();
    return sent ? sent->Number : 0;
  };
  world.Hold(CurrenciesType::GOLD, 10);
  // Kind 2 takes two ores, so seven make 3. Kind 3 takes three and would make 2, but 10 gold pays
  // for one. Kinds 0 and 5 have no targets and send nothing.
  EXPECT_EQ(asked(2), 3);  // free
  EXPECT_EQ(asked(3), 1);
  EXPECT_EQ(asked(0), 0);
  EXPECT_EQ(asked(5), 0);
}

TEST_F(Items, RepliesGoToTheLatestRequest) {
  struct Screen : Tracked {
    std::string heard;
    void Sword(const PKS_ZC_CARD_UNEQUIP&) { heard += "sword "; }
    void Ring(const PKS_ZC_CARD_UNEQUIP&) { heard += "ring "; }
    void Sold(const PKS_ZC_CARD_REMOVE&) { heard += "sold "; }
  };
  auto screen = std::make_unique<Screen>();
  auto sword = world.Give(1, Sword), ring = world.Give(2, ::Ring);
  sword->Unequip(Bind(screen.get(), &Screen::Sword));
  ring->Unequip(Bind(screen.get(), &Screen::Ring));
  // There is one callback for unequipping, not one per item. The ring's request replaced the
  // sword's, and it stays in place after the first reply.
  PLAYER::OnUnequip({});
  PLAYER::OnUnequip({});
  EXPECT_EQ(screen->heard, "ring ring ");
  PLAYER::curCard = nullptr;
  PLAYER::Sell({sword, ring}, Bind(screen.get(), &Screen::Sold));
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_SELL>()->Uids, (List<std::uint64_t>{1, 2}));
  PLAYER::OnSell({});
  EXPECT_EQ(screen->heard, "ring ring sold ");
  screen = nullptr;  // its screen has closed
  // The callback must do nothing here, since Bind was given a Tracked object that no longer
  // exists.
  PLAYER::OnSell({});
}

// --- the player's own

TEST_F(Items, AreWornInSlots) {
  struct Viewer : Tracked {
    std::vector<std::pair<int, int>> seen;
    void See(const PLAYER::EquipEventArgs& e) { seen.emplace_back(e.type_id, e.equip_index); }
  } viewer;
  // Bound before the items are given, so seen also shows that items which arrive already worn
  // raise no event.
  PLAYER::EquipSuccessEvent += Bind(&viewer, &Viewer::See);
  world.Give(1, Sword, 1, 0);
  world.Give(2, Blade);
  world.Give(3, ::Ring, 1, 10);  // a badge
  EXPECT_EQ(PLAYER::currEquipCount, 2);
  // The argument is not the slot number: 6 finds the ring worn in slot 10.
  EXPECT_EQ(PLAYER::GetEquippedCard(6)->uid, 3u);
  EXPECT_FALSE(PLAYER::GetEquippedCard(8));
  PLAYER::Equip(2, 0);
  // The sword's coming off is told before the blade's going on.
  EXPECT_EQ(viewer.seen, (std::vector<std::pair<int, int>>{{Sword, -1}, {Blade, 0}}));
  EXPECT_EQ(PLAYER::currEquipCount, 2);
  PLAYER::Equip(2, 3);  // moves
  EXPECT_EQ(std::tuple(PLAYER::equipSlots[0], PLAYER::equipSlots[3], PLAYER::currEquipCount), std::tuple(0u, 2u, 2));
  PLAYER::Equip(77, 3);  // only empties the slot
  EXPECT_EQ(std::tuple(PLAYER::equipSlots[3], PLAYER::currEquipCount), std::tuple(0u, 1));
  // There is no slot 13 and no item 77, so neither call may change the count.
  PLAYER::Equip(2, 13);
  PLAYER::UnEquip(77);
  EXPECT_EQ(PLAYER::currEquipCount, 1);
}

TEST_F(Items, AreFoundByTypeAndPlace) {
  PLAYER::AddInVisibleCard({.uid = 1, .type_id = Ore, .equip_index = -1, .pileNum = 9});
  world.Give(2, Ore, 3);
  world.Give(3, Ore, 4);
  EXPECT_EQ(PLAYER::GetCardByID(Ore)->uid, 2u);
  // The first visible stack alone counts, neither 3 + 4 nor the 9 hidden ones.
  EXPECT_EQ(PLAYER::HeldCount(Ore), 3);
  EXPECT_FALSE(PLAYER::GetCardByIndex(2));
  // For something not held GetMaterial still returns a card, with a pile of 0, and does not put it
  // in the bag.
  EXPECT_EQ(PLAYER::GetMaterial(Bar)->pileNum, 0);
  EXPECT_EQ(PLAYER::inven.Count(), 2);
  PLAYER::RemoveCard(2);
  PLAYER::RemoveCard(3);
  // With the visible bag empty the index falls back to the hidden items, but CheckHave goes on
  // ignoring them.
  EXPECT_EQ(PLAYER::GetCardByIndex(0)->uid, 1u);
  EXPECT_FALSE(PLAYER::CheckHave(Ore));
}

TEST_F(Items, OfTheBagAreGroupedAndOrdered) {
  world.Give(1, Ruby);
  world.Give(2, Sword);
  world.Give(3, Blade, 1, 0);
  world.Give(4, Hat);
  world.Give(5, Hat, 1, 6);
  world.Give(6, Opal);
  PLAYER::InitPackage();
  auto uids = [](int type) {
    std::vector<std::uint64_t> list;
    for (auto& card : PLAYER::cardDic.At(type)) list.push_back(card->uid);
    return list;
  };
  using L = std::vector<std::uint64_t>;
  // The worn hat stays listed and goes first, while the worn blade is left out of type 4.
  EXPECT_EQ(std::tuple(uids(1), uids(2), uids(4)), std::tuple(L{5, 4}, L{1, 6}, L{2}));
  EXPECT_EQ(PLAYER::inven.EntryAt(0).key, 4u);
  EXPECT_EQ(PLAYER::GetJewelListByEquip(*PLAYER::GetCardByUID(2)).size(), 3u);  // the ruby twice, the opal once
  EXPECT_EQ(PLAYER::GetEquipListByJewelID(3).size(), 1u);
  PLAYER::SortCardByUID();
  // The worn blade, 3, comes ahead of uid 1, so the order is not by uid alone.
  EXPECT_EQ(PLAYER::inven.EntryAt(0).key, 3u);
}

TEST_F(Items, HaveLimitedRoom) {
  world.Table(
      "<idspace id='ConstConfig'><r id='1' InitialBagLimit='1' VolumeExpansionId='401' "
      "VolumeExpansionDiamond='20'/></idspace>");
  world.Table("<idspace id='InventoryExchangeRate'><r id='1' VolumeCost='2'/><r id='2' VolumeCost='3'/></idspace>");
  EXPECT_EQ(PLAYER::PackCntMax(), 1);
  world.Give(1, Ore, 500);
  world.Give(2, Hat);
  world.Give(3, Sword, 1, 0);
  // The ore takes the single place. Neither the hat nor the worn sword counts, or there would be
  // no room even for 0 more.
  EXPECT_TRUE(PLAYER::CheckPackageVolume(0));
  EXPECT_FALSE(PLAYER::CheckPackageVolume(1));
  // More ore fits in a full bag because it joins a stack already there; a bar would need a place
  // of its own.
  EXPECT_TRUE(PLAYER::IsRestPackageEnough(CardInfo(0, Ore)));
  EXPECT_FALSE(PLAYER::IsRestPackageEnough(CardInfo(0, Bar)));
  world.Hold(CurrenciesType::InventoryMaxCount, 1);
  // One bought step adds five places to the initial one.
  EXPECT_EQ(PLAYER::PackCntMax(), 6);
  world.Give(4, Bar, 1);
  EXPECT_EQ(PLAYER::NeedDiamond(), 40);
  // Past the last row its cost of 3 goes on applying.
  world.Hold(CurrenciesType::InventoryMaxCount, 7);  // beyond the table
  EXPECT_EQ(PLAYER::PackNeedCert(), 3);
}

TEST_F(Items, WorthWearingAreMarked) {
  world.Give(1, Sword, 1, 0);
  world.Give(2, Sword);
  world.Give(3, Blade);
  world.Give(4, Blade);
  world.Give(5, ::Ring);
  // The spare sword is no better than the worn one and stays out. Both blades are listed, not just
  // one, and so is the ring, which has an empty slot.
  EXPECT_EQ(PLAYER::GetRecommendList(), (List<std::uint64_t>{3, 4, 5}));
}

TEST(BagOrder, WornClothesComeFirst) {
  PlayerWorld world;
  world.Table(R"(<idspace id="Card"><r id="1" Type="1" Order="1"/><r id="2" Type="1" Order="2"/>
    <r id="3" Type="2" Order="9"/><r id="4" Type="2" Order="5"/></idspace>)");
  PLAYER::CardList cards{world.Give(3, 3), world.Give(1, 1), world.Give(4, 4), world.Give(2, 2, 1, 6)};
  PLAYER::SortList(cards);
  std::string ids;
  for (auto& card : cards) ids += std::to_string(card->type_id);
  // Type goes first, then worn before unworn, then Order: card 2 is worn and beats card 1 despite
  // its higher Order, and card 4 with 5 comes before card 3 with 9.
  EXPECT_EQ(ids, "2143");
}
