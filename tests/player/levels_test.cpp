/*
 * Checks the figures that follow from experience, money and power, and how the server's messages
 * write them into the player's record. Curves loads the job and experience tables, which the tests
 * of the messages need as well because a new level also sets PLAYER::exp_min and exp_max. The
 * player made by PlayerWorld answers to id 7, and the tests steer it through shared PLAYER,
 * CharacterManager and ServerEntry state.
 */
#include "battle/local_server/server_entry.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/quick_equip.h"
#include "features/pets/pet_help.h"
#include "features/recharge/vip_manager.h"
#include "net/messages/actors.h"
#include "net/messages/character.h"
#include "player/binding.h"
#include "player/calc.h"
#include "player/power.h"
#include "player_world.h"
#include "ui/delayed_refresh.h"

// A levelN cell is the total experience at which level N ends, so level 2 runs from 100 to 300.
// The job's expType names the row; pets have a row of their own.
static void Curves(World& world) {
  world.Table("<idspace id='Job'><r id='100' name='Knight' expType='type1'/></idspace>");
  world.Table(
      "<idspace id='exp'><r id='1' name='type1' level1='100' level2='300' level30='4000' level29='3500'/>"
      "<r id='2' name='pets' level1='10' level2='25'/></idspace>");
}

TEST(Levels, ByExperienceAndBack) {
  World world;
  Curves(world);
  auto range = Calc::GetExpRange("Knight", 2);
  EXPECT_EQ(std::pair(range.min, range.max), std::pair(100, 300));
  EXPECT_EQ(Calc::GetPetExpRange(1).min, 0);
  // Reaching a limit exactly already gives the next level, with cur counted from its start. For
  // 300 there is no level3 cell, hence level -1 and a max of 0.
  struct {
    int exp, level, min, max, cur;
  } cases[] = {{99, 1, 0, 100, 99}, {100, 2, 100, 300, 0}, {300, -1, 300, 0, 0}};
  for (auto& c : cases) {
    auto found = Calc::GetLevelByExp("type1", c.exp);
    EXPECT_EQ(std::tie(found.level, found.min, found.max, found.cur), std::tie(c.level, c.min, c.max, c.cur));
  }
  // A Chinese character counts as two, so 2 + 4.
  EXPECT_EQ(Calc::GetWordLen("ab中文"), 6);
}

TEST(Levels, OfVIPByMoney) {
  World world;
  world.Table(
      "<idspace id='VIP'><r id='0' AccumulateDiamond='0'/><r id='1' AccumulateDiamond='60' AccumulateCount='30'/>"
      "<r id='2' AccumulateDiamond='300' AccumulateCount='150'/></idspace>");
  // AccumulateCount picks the level, but min and max come from AccumulateDiamond: 30 reaches level
  // 1, which runs from 60 to 300. At the top level both are 300.
  struct {
    int money, level, min, max;
  } cases[] = {{29, 0, 0, 60}, {30, 1, 60, 300}, {500, 2, 300, 300}};
  for (auto& c : cases) {
    auto found = Calc::GetVIPLevelByExp(c.money);
    EXPECT_EQ(std::tie(found.level, found.min, found.max), std::tie(c.level, c.min, c.max));
  }
  // Level 1 asks for 30, so 10 are missing after 20.
  EXPECT_EQ(Calc::GetShortMoney(20, 1), 10);
  VIPManager::VIPLevel = 9;  // more than the table knows
  EXPECT_EQ(Actor_Info::VIPData().ID(), 2);
}

TEST(Binding, FillsTheRecordOfTheActor) {
  PlayerWorld world;
  Curves(world);
  EXPECT_EQ(PLAYER::CurrentSpeed(), 320);  // until the server names another
  NET::GAME_RES::BindCharacterStat(
      {.instance_id = 7, .property_list = {{.key = "Power", .value = 5}, {.key = "EP", .value = 6}}});
  // Power is kept out of stat here; it arrives through UpdateBattlePower.
  EXPECT_FALSE(world.info->stat.ContainsKey("Power"));
  EXPECT_EQ(world.info->stat["EP"], 6);

  // Key 32 is the health and 22 the speed. Binding them also refreshes the experience range, here
  // that of level 30.
  NET::GAME_RES::BindNature({.InstanceId = 7, .list = {{.key = 32, .value = 90}, {.key = 22, .value = 300}}});
  EXPECT_EQ(world.info->hp, 90);
  EXPECT_EQ(PLAYER::CurrentSpeed(), 300);
  EXPECT_EQ(std::pair(PLAYER::exp_min, PLAYER::exp_max), std::pair(3500, 4000));
  // A list with this result is dropped whole, so the health stays at 90.
  NET::GAME_RES::BindNature(
      {.InstanceId = 7, .list = {{.key = 32, .value = 1}}, .result = PKS_ZC_NATURELIST::Result::NoFieldObject});
  EXPECT_EQ(world.info->hp, 90);
}

TEST(Levels, NewOnesAlsoOpenItemsOfSkippedLevels) {
  PlayerWorld world;
  Curves(world);
  world.Table(
      "<idspace id='Card'><r id='500' Type='3' ItemType='2' IsVisible='1' levelLimit='29'/>"
      "<r id='100' Type='4' ItemType='0' IsVisible='1' Time='1' levelLimit='28'/>"
      "<r id='101' Type='4' ItemType='1' IsVisible='1' Time='1' levelLimit='27'/></idspace>");
  PLAYER::IsInDungeon = true;
  auto potion = world.Give(1, 500), armour = world.Give(2, 100), hat = world.Give(3, 101);
  PLAYER::RememberWhatIsOff();
  // Going from 27 to 30 passes the limits 28 and 29 in one message.
  world.info->level = 27;
  world.Receive(PKS_ZC_LEVELUP{.instance_id = 8});  // somebody unknown
  EXPECT_TRUE(PLAYER::fastList.empty());
  PKS_ZC_CHARACTER_INFO knight{.uid = 7, .id = 7, .jobID = "Knight", .level = 30};
  world.Receive(PKS_ZC_LEVELUP{.instance_id = 7, .info = knight});
  EXPECT_EQ(PLAYER::fastList, (PLAYER::CardList{potion, armour, hat}));
  EXPECT_TRUE(PLAYER::IsPutOnByItself(armour));
  EXPECT_FALSE(PLAYER::IsPutOnByItself(hat)) << "it lay there before";
  EXPECT_EQ(PLAYER::exp_max, 4000);
}

TEST(Levels, NewsFindThePlayerByItsUidDuringABattle) {
  PlayerWorld world;
  Curves(world);
  auto monster = world.Make<Actor>("monster");
  monster->Info = ::Make<Actor_Info>();
  monster->Info->id = 8;
  CharacterManager::m_actorInfo_list.Set(8, monster->Info);
  CharacterManager::m_actor_list.Set(8, monster);
  // While the local server runs, ids belong to the battle: 8 is the monster's, and only uid 7
  // tells that the news is for the player.
  PLAYER::IsInDungeon = ServerEntry::inst().IsStart = true;
  world.info->level = 29;
  const PKS_ZC_CHARACTER_INFO knight{.uid = 7, .id = 8, .jobID = "Knight", .level = 30};
  world.Receive(PKS_ZC_LEVELUP{.instance_id = 8, .info = knight});
  EXPECT_EQ(world.info->level, 30);
  world.Receive(PKS_ZC_CHARACTER_INFO{.uid = 7, .id = 9, .jobID = "Knight", .level = 31});
  // ServerEntry is shared by the whole process, so the flag must not stay set for later tests.
  ServerEntry::inst().IsStart = false;
  EXPECT_EQ(PLAYER::current_character_Id, 7);
  EXPECT_EQ(world.info->level, 31);
  EXPECT_NE(monster->Info->level, 30);
}

TEST(Power, WaitsForTheCharacter) {
  PlayerWorld world;
  PLAYER::current_character_Id = 0;
  PLAYER::UpdateBattlePower({.Power = 500});
  // With no character yet the power is put off, and a later Process applies it once the id is
  // known.
  UI::Process();
  EXPECT_EQ(PLAYER::Power, 0);
  PLAYER::current_character_Id = 7;
  UI::Process();
  EXPECT_EQ(std::tuple(PLAYER::Power, world.info->power, world.info->stat["Power"]), std::tuple(500, 500, 500));
}

TEST(Power, WaitsForThePetsFirstShow) {
  PlayerWorld world;
  PLAYER::isFirstInitPetHelp = true;
  PLAYER::UpdateBattlePower({.Power = 500});
  PLAYER::UpdateBattlePower({.Power = 600});
  EXPECT_EQ(PLAYER::Power, 0);
  // The later of the two held values wins, and showing again changes nothing.
  PLAYER::ShowBattlePower();
  PLAYER::ShowBattlePower();
  EXPECT_EQ(PLAYER::Power, 600);
}

TEST(Binding, ShortDescriptionsIncludeHealth) {
  auto nature = NET::GAME_RES::GetCharNature({.id = 9, .hp = 40, .maxHp = 50, .speed = 250});
  // Copied to a map so that the order of the list does not matter.
  std::map<int, int> values;
  for (auto& one : nature.list) values[one.key] = one.value;
  EXPECT_EQ(values, (std::map<int, int>{{1, 50}, {22, 250}, {32, 40}}));
}
