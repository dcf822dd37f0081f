// What the player brings into a battle: items, bonuses, totems and the tables behind them.
#include "base/log.h"
#include "battle/local_server/camp_library.h"
#include "battle/local_server/pet_library.h"
#include "battle/local_server/skill_library.h"
#include "dungeon.h"
#include "player/card_info.h"

namespace {

// A small set of rows with some damage on purpose: a splash type that can't be read, a refinement
// without a value and one with an empty part. Tests call this before ServerDataManager's Init,
// which builds its data from these tables.
void Tables() {
  const auto table = Dungeon::Table;
  table("Skill", R"(<r id="1001" SplashType="Circle" Start="This"/><r id="1002" SplashType="Ring"/>
                    <r id="1003" SplashType="1"/>)");
  table("SkillExpand", R"(<r id="1001" OpenLevel="9"/>)");
  table("EquipRefine", R"(<r id="1" Weapon="2:20|3:10"/><r id="2" Weapon="2"/><r id="3" Ring="2:15||3:8"/>)");
  table("EquipRaiseStar", R"(<r id="2" Ratio="500"/>)");
  table("EquipRaiseStarExt", R"(<r id="1" StarLv="2" EquipNum="2" PRO_MAX_HP="100" PRO_ATK="10" PRO_DEF="1"/>
                                <r id="2" StarLv="3" EquipNum="2" PRO_MAX_HP="900" PRO_ATK="90" PRO_DEF="9"/>)");
  table("EquipMosaicExt", R"(<r id="1" JewelLv="2" EquipNum="1" PRO_MAX_HP="7" PRO_ATK="7" PRO_DEF="7"/>)");
  table("Card", R"(<r id="10" Type="4" ItemType="0" Quality="3" PRO_ATK="100" PRO_DEF="0"/>
                   <r id="11" Type="4" ItemType="3" Quality="3" PRO_MAX_HP="50"/>
                   <r id="12" Type="1" PRO_HIT="5"/><r id="13" Type="3" PRO_ATK="999"/>
                   <r id="20" Type="2" ItemType="4" Quality="2" PRO_ATK="15"/>)");
  table("EquipQuality", R"(<r id="3" Punch="2"/>)");
  table("PunchExchangeRate", R"(<r id="1" VipLevel="0"/><r id="2" VipLevel="4"/><r id="3" VipLevel="2"/>)");
  table("CampTotemCharged", R"(<r id="3" Num="5" Nature1="1:200" Nature2="1:40|3:4"/><r id="4" Nature1="1:300"/>)");
  table("PetRaiseStar", R"(<r id="2" Ratio="700"/>)");
}

// A slot of -1 means that the item is carried but not worn. Strengthen stays unset unless a test
// fills it in.
PKS_ZC_ITEM Item(std::uint64_t uid, int type, int slot) { return {.uid = uid, .type_id = type, .equip_index = slot}; }

TEST(BattleTables, OneBadRowCostsOnlyItself) {
  Tables();
  ServerDataManager& data = ServerDataManager::inst();
  data.Init();
  EXPECT_EQ(LoggedErrors(), 2);  // the ring, and the weapon without a value
  EXPECT_TRUE(SkillLibrary::GetSkill(1001));
  EXPECT_FALSE(SkillLibrary::GetSkill(1003));  // skills end at the first bad one
  EXPECT_EQ(SkillLibrary::GetExpand(1001)->OpenLevel, 9);
  // Row 2 is dropped whole. The ring's row logs its empty part, but stays with the two values
  // around it.
  EXPECT_EQ(data.EquipRefines.Count(), 2);
  EXPECT_EQ(data.EquipRefines.At(3).GetNatures(3), (NatureList{{2, 15}, {3, 8}}));
  // The row has nothing for slot 7, which gives an empty list and no error.
  EXPECT_TRUE(data.EquipRefines.At(3).GetNatures(7).empty());
  EXPECT_EQ(data.JewelInfos.Count(), 1);
  // Camp 2 reads the column Nature2, which holds two values for totem 3.
  EXPECT_EQ(CampLibrary::GetTotem(2, 3)->Natures.Count(), 2);
  EXPECT_EQ(PetLibrary::GetRaiseStar(2)->Ratio, 700);
}

TEST(BattleItems, AddTheirPartsInOrder) {
  Tables();
  ServerDataManager::inst().Init();
  PlayerChar player;
  player.VipLevel = 3;
  // Level 3 passes the first row and stops at the second, which asks for 4. The third asks for 2
  // only, but isn't reached.
  EXPECT_EQ(PlayerChar::GetVipJewelNum(3), 1);  // the table's order counts
  PKS_ZC_ITEM weapon = Item(1, 10, 0), ring = Item(2, 11, 3);
  weapon.Strengthen =
      PKS_ZC_ITEM_STRENGTHEN{.StrengthenLevel = 1, .StarLevel = 2, .Mosaics = {20, 20}, .VipMosaics = {-1}};
  player.BindItemList({weapon, ring, Item(3, 12, 6), Item(4, 13, -1), Item(5, 404, -1)});
  // Type 404 has no row in Card, so of the five items four go in.
  EXPECT_EQ(player.Inven.ItemList.Count(), 4);
  // Counts only what isn't worn, which is the item of type 13.
  EXPECT_EQ(player.Inven.ItemCount(), 1);
  // The ring came without Strengthen. Its quality 3 has Punch 2, so it gets two sockets.
  EXPECT_EQ(player.Inven.GetItem(2)->Msg.Strengthen->Mosaics.Count(), 2);  // sockets by its quality

  player.Info.camp = 1;
  // Totem 3 is used in both columns: 200 + 40 for life and 4 for defence, the amounts added below.
  player.Info.Totem1 = player.Info.Totem2 = 3;
  player.BindPcItemNatures();
  const auto stat = [&](NatureType key) { return player.Nature[key]; };
  // (100 + 20) × 1.05 + 2 × 15 of the weapon, 7 for its jewels; a single item with stars is no set.
  EXPECT_EQ(stat(NatureType::PRO_ATK), 126 + 30 + 7);
  // The 10 comes from the weapon's refinement, the 7 from the jewel bonus and the 4 from the
  // totem.
  EXPECT_EQ(stat(NatureType::PRO_DEF), 10 + 7 + 4);
  EXPECT_EQ(stat(NatureType::PRO_MAX_HP), 50 + 7 + 240);
  EXPECT_EQ(stat(NatureType::PRO_HIT), 5);

  Items& worn = *player.Inven.GetItem(1);
  player.ExciseJewelNature(worn, 0, 20, false);
  // One jewel of 15 has gone; the other one and the bonus of 7 are still there.
  EXPECT_EQ(stat(NatureType::PRO_ATK), 126 + 15 + 7);
  player.AddStarPercentage(worn, 1);
  player.UnequipItem(player.Inven.GetItem(1));
  EXPECT_EQ(stat(NatureType::PRO_ATK), 7);
  EXPECT_EQ(player.Inven.GetItemEquip(0), nullptr);
  // Only the difference counts when camp 1 goes from totem 3 to totem 4: 300 - 200 = 100.
  EXPECT_EQ(player.Inven.GetUpdateTotemNature(1, 3, 4).At(1), 100);
}

TEST(BattleItems, GoInWithTheirSockets) {
  const auto jewel = [](int type) {
    auto card = Make<Share::CardInfo>();
    card->type_id = type;
    return card;
  };
  Share::CardInfo card;
  // The gap in the middle must stay as a 0, or the third jewel would slip into the second socket.
  card.jewelList = {jewel(7), nullptr, jewel(8)};
  card.jewelVIPList = {jewel(9)};
  const PKS_ZC_ITEM item = ToItem(card, 77, 3);
  EXPECT_EQ(item.owner_uid, 77);
  EXPECT_EQ(item.Strengthen->StarLevel, 1);
  EXPECT_EQ(item.Strengthen->Mosaics, (List<int>{7, 0, 8}));
  // The shorter list is filled with zeros up to three sockets.
  EXPECT_EQ(item.Strengthen->VipMosaics, (List<int>{9, 0, 0}));
}

TEST(WalkGrid, ReadsNoMoreThanTheFileHolds) {
  // Builds a grid file: 8 bytes of version, 4 bytes of count, then two 32-bit numbers for each
  // cell. The count is given separately, so that it can lie about the cells that follow.
  const auto file = [](double version, std::int32_t count, std::vector<std::int32_t> cells) {
    std::string bytes(reinterpret_cast<char*>(&version), 8);
    bytes.append(reinterpret_cast<char*>(&count), 4);
    return bytes.append(reinterpret_cast<char*>(cells.data()), cells.size() * 4);
  };
  // The data holds two cells. A negative count, one cell too many and a count that would need 16
  // GB must all be refused.
  for (int count : {-1, 3, 2'000'000'000}) EXPECT_ANY_THROW(WalkGridFile::Read(file(0.1, count, {0, 0, 1, 0})));
  EXPECT_ANY_THROW(WalkGridFile::Read("short"));
  // The cells are 4,000,000,000 apart, more than a 32-bit int holds, so the grid's size must not
  // be worked out in one.
  EXPECT_ANY_THROW(WalkGrid({{-2'000'000'000, 0}, {2'000'000'000, 2'000'000'000}}));
  EXPECT_FALSE(WalkGrid({}).HasPath({0, 0}, {0, 0}));

  // The ground is (0, 0), (1, 1), (2, 1) and, cut off from these, (5, 1).
  const WalkGrid grid(WalkGridFile::Read(file(0.1, 4, {0, 0, 1, 1, 2, 1, 5, 1})).cells);
  EXPECT_TRUE(grid.HasPath({0, 0}, {2, 1}));
  EXPECT_FALSE(grid.HasPath({0, 0}, {5, 1}));
  EXPECT_FALSE(grid.HasPath({0, 0}, {1, 0}));
  // A diagonal step is allowed although neither (1, 0) nor (0, 1) is ground.
  EXPECT_TRUE(grid.IsDirect({0, 0}, {1, 1}));
  // The first can be reached, but not in a straight line; the second is no ground; the last must
  // not overflow on its way to the lookup.
  for (const Cell blocked : {Cell{2, 1}, Cell{1, 0}, Cell{2'000'000'000, -2'000'000'000}})
    EXPECT_FALSE(grid.IsDirect({0, 0}, blocked));
  // Halves go to the even neighbour: 2.5 becomes 2, -2.5 becomes -2 and 3.5 becomes 4.
  EXPECT_EQ(Cell::At({2.5f, -2.5f}), (Cell{2, -2}));
  EXPECT_EQ(Cell::At({3.5f, 0.49f}), (Cell{4, 0}));
}

TEST(BattlePlayer, RidesAsFastAsTheGameShows) {
  Dungeon dungeon;
  PlayerEntry rider;
  rider.info = {.uid = 78, .jobID = "QiShi", .level = 30};
  rider.pets.Mounts.push_back({.TypeId = 9, .EquipIndex = 0});
  // The speed handed in is taken as it stands; the mount that is ridden adds nothing to it.
  rider.natures.push_back({static_cast<int>(NatureType::speed), 215});
  EXPECT_EQ(ServerEntry::inst().AddPlayer(rider).Nature[NatureType::speed], 215);
}

TEST(BattleItems, AreCountedFoundAndMoved) {
  Tables();
  Dungeon::Table("CardReinforce",
                 R"(<r id="10" attributeslot1="2" attrNumslot1="30" attributeslot6="2" attrNumslot6="5"/>)");
  ServerDataManager::inst().Init();
  PlayerChar player;
  PKS_ZC_ITEM worn = Item(1, 10, 0);
  worn.Strengthen = PKS_ZC_ITEM_STRENGTHEN{.Mosaics = {20, 0}};
  player.BindItemList({worn, Item(2, 10, -1), Item(3, 10, -1), Item(4, 12, 6)});
  Inventory& bag = player.Inven;
  using Uids = List<std::uint64_t>;
  const auto equipped = [&] {
    Uids uids;
    bag.ForeachEquippedItem([&](Items& item) { uids.push_back(item.Msg.uid); });
    return uids;
  };
  // Three items of type 10 in all, two when the worn one is left out.
  EXPECT_EQ(std::pair(bag.GetItemCount(10, false), bag.GetItemCount(10, true)), std::pair(3, 2));
  // Worn items aren't handed out, and it is all or nothing: asking for three when two are free
  // gives an empty list.
  for (auto& [count, uids] : {std::pair{1, Uids{2}}, {2, Uids{2, 3}}, {3, Uids{}}})
    EXPECT_EQ(bag.GetItemsUidArray(count, 10), uids) << count;
  // The first free one is found, not the worn item that precedes it.
  EXPECT_EQ(bag.GetItemByTypeId(10)->Msg.uid, 2u);
  EXPECT_FALSE(bag.GetItemByIndex(-1) || bag.GetItemByIndex(4));
  // A socket holds a jewel's type or 0 when empty; -1 means that there is no such socket.
  for (auto [socket, isVip, holds] :
       {std::tuple{0, false, 20}, {1, false, 0}, {2, false, -1}, {-1, false, -1}, {5, true, -1}})
    EXPECT_EQ(bag.GetItem(1)->CkeckEquipGemByIndex(socket, isVip), holds) << socket;

  const int attack = player.Nature[NatureType::PRO_ATK];
  // Slot 1 adds 30 and slot 6 adds 5 to nature 2, the attack, 35 together. SetItemReinforceState
  // takes both back.
  for (int slot : {1, 6}) player.BindItemStat(1, slot);
  EXPECT_EQ(player.Nature[NatureType::PRO_ATK], attack + 35);
  player.SetItemReinforceState(1);
  EXPECT_EQ(player.Nature[NatureType::PRO_ATK], attack);

  EXPECT_EQ(equipped(), Uids{1}) << "clothes are no equipment";
  bag.RemoveItem(bag.GetItem(1));
  bag.EquipItem(bag.GetItem(3), 0);
  EXPECT_EQ(equipped(), Uids{3});
  EXPECT_EQ(bag.GetUpdateTotemNature(1, 3, 4).At(1), 100);
}

}  // namespace
