/*
 * Covers the parts of the player's state that stand apart from items and levels: neighbours,
 * chatters, rewards, revival, skills, mounts, the zone battle and the joystick. The tests follow
 * one pattern: load small tables, change the shared PLAYER state, then compare what the PLAYER
 * functions return. Time comes from the world's clock, which moves when a test moves it, so
 * cooldowns and opening hours need no waiting.
 */
#include "app/refresh_timer.h"
#include "engine/controls/joystick.h"
#include "features/friends/chatters.h"
#include "features/mounts/mount_list.h"
#include "features/mounts/pet_info.h"
#include "features/pet_tree/pet_tree.h"
#include "features/skills/skill_info.h"
#include "hud/panel_joystick.h"
#include "login/server_manager.h"
#include "player/joystick.h"
#include "player/neighborhood.h"
#include "player/revive.h"
#include "player/reward_info.h"
#include "player/zone_battle.h"
#include "player_world.h"
#include "scene/gesture_input_on_phone.h"
#include "scene/player_joystick.h"

TEST(Neighbours, OnlyTheFirstOnesShow) {
  PlayerWorld world;
  world.Table("<idspace id='GameConfig'><r id='1' name='ScreenPcNum' default='2'/></idspace>");
  Ptr<Actor> others[3];
  for (auto& actor : others) PLAYER::AddNeighbor(*(actor = world.Make<Actor>("other")));
  // IsMask is true for the neighbours that show, here the first two.
  EXPECT_TRUE(others[0]->IsMask && others[1]->IsMask && !others[2]->IsMask);
  PLAYER::RemoveNeighbor(*others[0]);
  // A freed place does not go to somebody already waiting, and adding him again changes nothing.
  // He has to leave and come back, as below, to get it.
  PLAYER::AddNeighbor(*others[2]);  // already there
  EXPECT_FALSE(others[0]->IsMask || others[2]->IsMask);
  PLAYER::RemoveNeighbor(*others[2]);
  PLAYER::AddNeighbor(*others[2]);
  EXPECT_TRUE(others[2]->IsMask);
}

TEST(Chatters, TheOldestGo) {
  // The list holds 31, so the 32nd pushes out id 1. Updating id 2 keeps its old place, which makes
  // it the next to go when 33 arrives.
  for (int id = 1; id <= 32; ++id) PLAYER::UpdateChatter(id, id, 0);
  EXPECT_EQ(PLAYER::ChatterList.Count(), 31);
  EXPECT_FALSE(PLAYER::ChatterList.Contains(1));
  PLAYER::UpdateChatter(2, 99, 0);
  PLAYER::UpdateChatter(33, 1, 0);
  EXPECT_FALSE(PLAYER::ChatterList.Contains(2));  // news don't make anybody younger
}

TEST(Rewards, ByIdAndJob) {
  PlayerWorld world;
  world.Table("<idspace id='Currencies'><r id='3' atlas='Coins' icon='gold'/></idspace>");
  world.Table("<idspace id='Card'><r id='30005' AtlasName='A' icon='piece' Type='3' ItemType='3'/></idspace>");
  world.Table("<idspace id='Pet'><r id='40000001' AtlasName='P' IconName='cat' SubType='1'/></idspace>");
  world.Table("<idspace id='Job'><r id='1' name='Knight' JobItemId='5'/></idspace>");
  // Needed before parsing, because JOB in an id stands for the job's JobItemId in two digits:
  // 300JOB becomes 30005 for 5.
  world.actor->jobData = DataListManager::inst.GetData("Job", 1);
  using Type = PLAYER::RewardInfo::RewardType;
  struct {
    const char* id;
    Type type;
    const char* icon;
    bool piece;
  } cases[] = {
      {"3", Type::GOLD, "gold", false}, {"300JOB", Type::ITEM, "piece", true}, {"40000001", Type::PET, "cat", false}};
  for (auto& c : cases) {
    auto reward = PLAYER::ParseReward(c.id, 500);
    ASSERT_TRUE(reward) << c.id;
    EXPECT_EQ(std::tuple(reward->Type, reward->Icon, reward->isPiece, reward->Num),
              std::tuple(c.type, c.icon, c.piece, "500"));
  }
  // No table has a row for these ids, and the result is then null rather than an empty reward.
  for (auto nothing : {"8", "999", "30000"}) EXPECT_FALSE(PLAYER::ParseReward(nothing, 1));
}

TEST(Revive, WaitsLongerEachTime) {
  World world;
  world.Table("<idspace id='Zone'><r id='0' Revive='2'/></idspace>");
  // Rewriting the table is not enough; UpdateReviveInfo has to run for the new row to be taken up.
  // Zone 0 points to it with Revive='2'.
  auto rule = [&](const char* cells) {
    world.Table(Format("<idspace id='Revive'><r id='2' {0}/></idspace>", cells));
    PLAYER::UpdateReviveInfo();
  };
  rule("IsEntrance='1' IsImmediately='1' Time='5|10|20' Limit='3'");
  // Entrance wins when both ways are allowed.
  EXPECT_EQ(PLAYER::GetReviveType(), PLAYER::ReviveType::Entrance);
  const std::pair<int, int> cases[] = {{0, 5}, {2, 20}, {7, 20}};
  // The number of revivals so far picks the entry, and from the last one on it stays there: 7
  // still waits 20 seconds.
  for (auto [times, seconds] : cases) EXPECT_EQ((PLAYER::curReviveTimes = times, PLAYER::ReviveSeconds()), seconds);
  // The loop has left curReviveTimes at 7, beyond the limit of 3.
  EXPECT_TRUE(PLAYER::ExceededLimit());
  rule("");
  // Without a Time cell there is no wait.
  EXPECT_EQ(PLAYER::ReviveSeconds(), 0);
  EXPECT_TRUE(PLAYER::ExceededLimit());
}

TEST(SkillInfo, CombosAndCooldown) {
  World world;
  // The last digits of both skills are put together with the smaller first, 2 and 5 giving 1025,
  // so the order of the arguments does not matter. Taking the id apart returns the smaller skill
  // first.
  EXPECT_EQ(SkillInfo::CalComboSkillID(1005, 1002), 1025);
  EXPECT_EQ(SkillInfo::CalComboSkillID(1003, 1003), 1033);
  int first = 0, second = 0;
  SkillInfo::GetBasicIDsFromComboSkillID(1025, first, second);
  EXPECT_EQ(std::pair(first, second), std::pair(1002, 1005));
  EXPECT_TRUE(SkillInfo::IsComboSkill(1025) && !SkillInfo::IsComboSkill(1009));
  world.Table("<idspace id='Skill'><r id='1002' CoolTime='2'/></idspace>");
  SkillInfo skill(1002);
  EXPECT_FALSE(skill.IsOnCD());
  skill.StartCD();
  world.clock.Advance(2.02);
  // The cooldown lasts slightly longer than its CoolTime of 2: it is still on after 2.02 seconds
  // and over after 2.04.
  EXPECT_TRUE(skill.IsOnCD());
  world.clock.Advance(0.02);
  EXPECT_FALSE(skill.IsOnCD());
}

TEST(SkillInfo, DescribeThemselves) {
  World world;
  auto text = [&](const char* description, const char* factor, int level) {
    world.Table(
        Format("<idspace id='Skill'><r id='1' description='{0}' PureAtkParam='{1}'/></idspace>", description, factor));
    return SkillDescriptionParser::GetDescription(SkillInfo(1, level));
  };
  // The same factor reads differently by placeholder: {2:2} shows 0.15 as a percentage, 15, while
  // {1:2} below shows it as it is.
  EXPECT_EQ(text("Hits for {2:2}% and {3:2}.", "0.15", 1), "Hits for 15% and 0.");
  EXPECT_EQ(text("{3:2}", "1.5", 1), "7");
  EXPECT_EQ(text("{3:2}", "1.5", 10), "49");
  // An unknown placeholder such as {9:2} vanishes, but a brace that is not closed stays in the
  // text.
  EXPECT_EQ(text("{1:2}{9:2}, {open", "0.15", 1), "0.15, {open");

  world.Table(
      "<idspace id='Buff'><r id='1' description='{4}/{5}/{6}' ParamList='10|20|30|0|0|0|0|0|0|0|25'/></idspace>");
  Row buff = DataListManager::inst.GetData("Buff", 1);
  // The level picks the entry of ParamList for {4}, so level 2 gives 20. Level 0 has no entry and
  // leaves that place empty.
  EXPECT_EQ(BuffDescriptionParser::GetDescription(buff, 2), "20/5.0/");
  EXPECT_EQ(BuffDescriptionParser::GetDescription(buff, 0), "/0.0/");
}

TEST(Mounts, OwnedOnesComeFirst) {
  PlayerWorld world;
  world.Table(
      "<idspace id='PetMounts'><r id='1' Order='3' Quality='2' Model='11'/><r id='2' Order='1' Quality='5' Model='12'/>"
      "<r id='3' Order='2' Quality='5' Model='13'/></idspace>");
  // AddPet fills in pets that PetTree already knows, so they have to be there first. Below, 99 is
  // unknown and ignored, and the second 1 adds nothing.
  for (int id : {1, 2, 3}) PetTree::Pets.Set(id, Make<Share::PetInfo>(DataListManager::inst.GetData("PetMounts", id)));
  for (int id : {1, 99, 2, 3, 1}) PLAYER::AddPet({.TypeId = id, .EquipIndex = id == 3 ? 0 : -1});
  EXPECT_EQ(PLAYER::GetPetCount(), 3);
  PetTree::Pets.At(2)->IsHave = false;
  PLAYER::SortPetInfoList();
  std::vector<int> order;
  for (auto& pet : PLAYER::m_petInfo_list) order.push_back(pet->ID());
  // Pet 2 has the lowest Order and a Quality of 5, yet comes last because it is not owned.
  EXPECT_EQ(order, (std::vector<int>{3, 1, 2}));

  auto pet = PLAYER::GetPetById(1);
  pet->Pet_uid = 50;
  pet->IsExist = 1;
  // Links the pet with uid 50 to the instance 900 in the field and marks it as fighting.
  PLAYER::UpdatePetInfo(50, 900, 0, 1);
  EXPECT_EQ(PLAYER::GetCurEquipPetInfo(), pet);  // it fights
  // The answer is the Model cell, 11, not the row id 1.
  EXPECT_EQ(PLAYER::GetPetTypeId(900), 11);
  // A mount being ridden takes precedence over the pet that fights.
  world.info->mountId = 3;
  EXPECT_EQ(PLAYER::GetCurEquipPetInfo()->ID(), 3);
  // A last argument of 0 takes the pet out of the fight, and out of the player's list as well.
  PLAYER::UpdatePetInfo(50, 0, 0, 0);
  EXPECT_TRUE(world.info->fightMountIDList.empty());
  EXPECT_EQ(PLAYER::GetPetInstanceID(77), -1);
}

TEST(ZoneBattle, HasItsDaysAndHours) {
  PlayerWorld world;
  world.Table("<idspace id='BattleConfig'><r id='1' StartBattleDay='3'/></idspace>");
  world.Table("<idspace id='Activity'><r id='10' OpenLevel='30'/></idspace>");
  world.Table(
      "<idspace id='BattleTime'><r id='1' Start='12:00' End='13:00'/><r id='2' Start='20:00' End='21:00'/></idspace>");
  world.Table("<idspace id='BattleMapList'><r id='1' time='2' zoneId='5'/></idspace>");
  world.Table("<idspace id='StringLabel'><r id='1' name='ZoneBattleOpen' chs=' days'/></idspace>");
  TEXT::BindTable();
  auto server = Make<ServerItem>();
  // The day of opening is not counted: three days after the 30th of December is the 2nd of
  // January, so on the 1st one day is left.
  server->OpenTime = "2025-12-30 18:00:00";
  server->RealID = 5;
  ServerManager::Instance().CurServer = server;
  // A slot includes its end, so 13:00:00 still belongs to the first. Entering also needs the slot
  // that BattleMapList gives the server's zone: zone 5 has slot 2, so 12:30 is refused and 20:00
  // allowed. After the last slot the next opening is 12:00 again.
  struct {
    const char* now;  // of the first of January, the third day, and the second
    bool day;
    int slot;
    bool mayEnter;
    const char* opens;
  } cases[] = {{"2026-01-01 23:59:59", false, -1, false, "1 days"}, {"2026-01-02 12:30:00", true, 1, false, nullptr},
               {"2026-01-02 13:00:00", true, 1, false, nullptr},    {"2026-01-02 15:00:00", true, -1, false, "20:00"},
               {"2026-01-02 20:00:00", true, 2, true, nullptr},     {"2026-01-02 22:00:00", true, -1, false, "12:00"}};
  for (auto& c : cases) {
    world.clock.unixTicks = (DateTime::Parse(c.now).AddDays(-3) - DateTime(1970, 1, 1)).ticks;  // the device's is off
    // Hands over the server's time, which must decide the results and not the device's clock,
    // three days behind.
    RefreshTimer::Sync(c.now, c.now);
    DateTime start;
    EXPECT_EQ(PLAYER::ZoneBattleDay(), c.day) << c.now;
    EXPECT_EQ(PLAYER::GetBattleTimeData(start), c.slot) << c.now;
    EXPECT_EQ(PLAYER::CanEnterZoneBattle(), c.mayEnter) << c.now;
    EXPECT_EQ(PLAYER::ZoneBattleOpenTime().value_or("none"), c.opens ? c.opens : "none") << c.now;
  }
  // Under this clock two readings in one call differ, while world.clock stands still between
  // steps.
  struct : base::Clock {  // goes on between two readings, as the real one does
    double seconds = 0;
    double Seconds() override { return seconds += 0.001; }
    std::int64_t UnixTicks() override { return 0; }
    int LocalOffset(std::int64_t) override { return 0; }
  } running;
  base::Clock::Use(&running);
  EXPECT_EQ(PLAYER::ZoneBattleOpenTime(), "12:00");
  // The running clock is a local of this test and must not stay in use after it.
  base::Clock::Use(&world.clock);
  server->OpenTime = "soon";
  // An opening time that cannot be parsed means no battle day and no text.
  EXPECT_FALSE(PLAYER::ZoneBattleDay() || PLAYER::ZoneBattleOpenTime());
}

TEST(Joystick, GoesOnAndOff) {
  PlayerWorld world;
  world.PrepareScreens();
  auto hint = UI::GetPanel<Panel_Joystick>();
  EXPECT_FALSE(PLAYER::UsingJoystick());
  // Must do nothing when no joystick object exists.
  PLAYER::DisableJoystick(true);  // there is none outside a zone
  auto place = Object::Make("VirtualJoystick");
  auto stick = Object::Make("ActorJoystick", place)->Add<engine::Joystick>();
  stick->object->Add<JoystickFadeInOut>();
  PLAYER::EnableJoystick();
  EXPECT_TRUE(PLAYER::IsUsingJoystick() && stick->drawn);
  PLAYER::DisableJoystickFadeOut();
  // The two questions differ: once the fade-out is disabled the joystick is still there for
  // UsingJoystick, but IsUsingJoystick already says no.
  EXPECT_TRUE(PLAYER::UsingJoystick() && !PLAYER::IsUsingJoystick());
  PLAYER::DisableJoystick(true);
  // Switching it off stops the drawing and brings up the hint panel in its place.
  EXPECT_TRUE(!PLAYER::UsingJoystick() && !stick->drawn && hint->IsVisible() && hint->Enable);
  auto screen = world.Make<IPanel>("Panel_Bag");
  UI::AddPanel("Panel_Bag", screen);
  screen->SetVisible(true);
  PLAYER::DisableJoystick(false);  // a screen takes its place
  EXPECT_FALSE(hint->IsVisible());
}
