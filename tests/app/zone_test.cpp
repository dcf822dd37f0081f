/*
 * Checks what happens around being in a zone: which parts of the HUD a kind of zone shows, when a
 * tap on a gate becomes a request to the server, what an arrival sets off, and how the advert
 * picture is fetched and kept. Taps are set as input first and acted on by ProcessInput, which may
 * leave them pending for a later call. Arrivals run lists of steps by moment and may leave the
 * screen locked until the server or a time limit frees it.
 */
#include "app/advert.h"
#include "app/arrival.h"
#include "app/game_manager.h"
#include "app/loading.h"
#include "app/steps.h"
#include "app/zone_hud.h"
#include "app/zone_touch.h"
#include "engine/core/scene.h"
#include "engine/draw/texture.h"
#include "engine/platform/storage.h"
#include "engine/widgets/ui_root.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "login/session.h"
#include "net/messages/world.h"
#include "player/joystick.h"
#include "player/player_world.h"
#include "scene/map_manager.h"
#include "temp_folder.h"
#include "ui/ui.h"
#include "ui/wait.h"

TEST(Zone, DecidesWhatTheHudShows) {
  using Util::PVPType;
  auto town = ZoneHud::For({.isTown = true});
  EXPECT_FALSE(town.attack);
  EXPECT_TRUE(town.quest && town.endsAutoHunt);
  auto field = ZoneHud::For({});
  EXPECT_TRUE(field.attack && *field.autoHunt && !field.endsAutoHunt);

  auto camps = ZoneHud::For({.pvp = PVPType::Camp});
  EXPECT_TRUE(camps.battleMode && !camps.quest && !*camps.autoHunt && *camps.effectMask);
  auto servers = ZoneHud::For({.pvp = PVPType::Server});
  EXPECT_TRUE(*servers.package && *servers.effectMask && !servers.endsAutoHunt);
  // Camp zones have auto hunt off, as checked above; giving experience is the one difference that
  // turns it on here.
  EXPECT_TRUE(*ZoneHud::For({.pvp = PVPType::Camp, .givesPVPExp = true}).autoHunt);

  ZoneKind dungeon{.isDungeon = true, .dungeonType = DEF_DUNGEON::Coin, .tracksConditions = true};
  EXPECT_TRUE(ZoneHud::For(dungeon).conditions && ZoneHud::For(dungeon).miniMap);
  EXPECT_FALSE(ZoneHud::For(dungeon).team) << "the conditions stand in its place";
  // tracksConditions is still true from above, so the type of the dungeon alone brings the team
  // back.
  dungeon.dungeonType = DEF_DUNGEON::TeamGuard;
  EXPECT_TRUE(ZoneHud::For(dungeon).team);
  dungeon.dungeonType = DEF_DUNGEON::FamilyParty;
  EXPECT_FALSE(ZoneHud::For(dungeon).attack || ZoneHud::For(dungeon).joystick || *ZoneHud::For(dungeon).autoHunt);
  EXPECT_FALSE(ZoneHud::For({.isDungeon = true, .isDuel = true}).miniMap);
  EXPECT_TRUE(ZoneHud::For({.isDungeon = true, .isFamilyWar = true, .isAudience = true}).hidden);
  auto wedding = ZoneHud::For({.isDungeon = true, .isWedding = true});
  EXPECT_TRUE(wedding.wedding && !wedding.chat && !wedding.notices);
}

namespace {
// A gate that asks for level 50, and a player in front of it whose level each test sets when it
// matters. The gate is a trigger that warps, so a successful tap shows as a
// PKS_CZ_CHARACTER_TRIGGER message.
struct Touches : testing::Test {
  PlayerWorld world;
  Ptr<Actor> gate;
  Touches() {
    world.PrepareScreens();
    auto info = Make<Actor_Info>();
    info->id = 40;
    info->IsTrigger = true;
    info->level = 50;
    gate = world.Make<Actor>("gate");
    gate->Info = info;
    gate->isTriggerWarp = true;
  }
  // Does in one go what a frame does in two steps. PLAYER::isDirtyInput tells afterwards whether
  // the tap was used up (false) or is still pending (true).
  void Tap() {
    PLAYER::SetInput(gate, {}, false, true);
    ProcessInput();
  }
  bool Asked() { return world.Sent<PKS_CZ_CHARACTER_TRIGGER>().has_value(); }
};
}  // namespace

TEST_F(Touches, AGateForHigherLevelsDoesntRepeatItselfAtOnce) {
  Tap();
  EXPECT_FALSE(PLAYER::isDirtyInput);
  EXPECT_FALSE(Asked());
  EXPECT_TRUE(world.ui.Has("Panel_DungeonToast(Clone)"));
  // The gate has been silent for 1 at the second tap and for 2.1 at the last ProcessInput, so the
  // pause it keeps lies between the two.
  world.Run(1);
  Tap();
  EXPECT_TRUE(PLAYER::isDirtyInput);  // looked at again …
  world.Run(1.1f);
  ProcessInput();
  EXPECT_FALSE(PLAYER::isDirtyInput);  // … until it may speak again
  // Exactly the gate's own level is enough.
  world.info->level = 50;
  Tap();
  EXPECT_TRUE(Asked());
}

TEST_F(Touches, WaitForTheEndOfASkill) {
  world.info->level = 60;
  world.info->PlaySkillStatus = SkillPlay::Moving;
  Tap();
  EXPECT_TRUE(PLAYER::isDirtyInput);
  world.info->PlaySkillStatus = SkillPlay::Unset;
  // No second tap: the one made during the skill was kept, and it is what reaches the server now.
  ProcessInput();
  EXPECT_TRUE(Asked());
}

TEST_F(Touches, ReleasingASteeringThumbStartsNoTalk) {
  world.info->level = 60;
  // The steered case comes first, while no request has been sent yet that could be taken for its
  // own.
  for (const bool hasSteered : {true, false}) {
    PLAYER::TouchHoldTime = 1;
    PLAYER::JoystickTouchMoved = hasSteered;
    Tap();
    EXPECT_EQ(Asked(), !hasSteered);
  }
}

TEST_F(Touches, ASecondFingerDoesntTurnSteeringIntoATap) {
  world.info->level = 60;
  PLAYER::TouchHoldTime = 1;
  PLAYER::JoystickTouchMoved = true;
  // Whether the thumb has steered must be settled here, when the input is set. The two lines below
  // change the same fields before ProcessInput runs, and a decision made from them there would see
  // a fresh tap.
  PLAYER::SetInput(gate, {}, false, true);
  PLAYER::TouchHoldTime = 0;  // as it comes down
  PLAYER::JoystickTouchMoved = false;
  ProcessInput();
  EXPECT_FALSE(Asked());
}

TEST(Arrival, IsToldToTheServerAndWaitingMapsLockTheScreen) {
  PlayerWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Zone"><row id="1" WaitingSeconds="0"/><row id="2" WaitingSeconds="20"/></idspace>)");
  // Static, so that the step below needs no capture and may stay in the lists after this test has
  // ended. The assignment replaces the real steps of the four moments by one that counts.
  static int others = 0;
  for (auto moment : {Moment::FirstArrival, Moment::Arrival, Moment::QuietArrival, Moment::ArrivalDone})
    StepsOf(moment) = {{"test", [] { ++others; }}};
  auto arrive = [&](int zone) {
    MapManager::zoneID = zone;
    GameManager::OnLoadingFinish(0);
    return world.Sent<PKS_CZ_MAP_LOADING_DONE>().has_value();
  };
  // The table has no zone 99. The count of 4 after the next arrival is one for each moment, so
  // nothing ran for this one.
  EXPECT_FALSE(arrive(99));
  PLAYER::EnterFromWorld = true;
  EXPECT_TRUE(arrive(1));
  EXPECT_EQ(others, 4);
  EXPECT_TRUE(GameManager::isPanelLoadingDone);

  int all = EventCamera::All().front()->eventMask;
  EXPECT_TRUE(arrive(2));
  EXPECT_EQ(others, 7);  // no first arrival any more
  EXPECT_EQ(EventCamera::All().front()->eventMask, 1 << Layer::Guide);
  GameManager::EnableInteraction();
  EXPECT_EQ(EventCamera::All().front()->eventMask, all);

  // A limit counted from the first arrival would run out during the next Run. The lock checked
  // after it must therefore count from the second arrival: 20 seconds of waiting plus the
  // patience, tested one second before and one second after.
  world.Run(10);
  arrive(2);  // the server never says that the wait is over
  world.Run(20 + UI::kPatience - 1);
  EXPECT_EQ(EventCamera::All().front()->eventMask, 1 << Layer::Guide);
  world.Run(2);
  EXPECT_EQ(EventCamera::All().front()->eventMask, all);
}

TEST(Arrival, ACompleteQuestOfTheCampGreetsThePlayer) {
  PlayerWorld world;
  world.PrepareScreens();
  auto quest = Make<Quest>();
  quest->ID = 7;
  QuestManager::campDailyDic.Set(7, quest);
  QuietArrival::CampQuests();
  EXPECT_FALSE(UI::IsPanelVisible("Panel_QuestDetail"));
  // The dictionary refers to this same quest, so setting the flag here is enough for the second
  // call to find it complete.
  quest->IsComplete = true;
  QuietArrival::CampQuests();
  EXPECT_TRUE(UI::IsPanelVisible("Panel_QuestDetail"));
}

TEST(Advert, IsKeptOnceItIsWhole) {
  TempFolder folder;
  World world;
  // Two by two pixels of four bytes each make the 16 bytes.
  std::string picture = Texture::Make(2, 2, std::vector<std::uint8_t>(16, 200))->ToPng();
  Files::Write(folder.path + "/web/spring.png", picture);
  auto fetch = [&](const std::string& name) {
    // The loop below waits for this to be set again; the picture of an earlier fetch would end it
    // at once. A fetch that fails is known only by all 500 rounds passing without a picture.
    GameManager::advertTexture = nullptr;
    GameManager::FetchAdvert("file://" + folder.path + "/web/" + name);
    for (int i = 0; i < 500 && !GameManager::advertTexture; ++i) {
      world.Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return bool(GameManager::advertTexture);
  };
  ASSERT_TRUE(fetch("spring.png"));
  std::string kept = Store::GetText("advert");
  // The stored path ends in the name without its extension.
  EXPECT_TRUE(kept.ends_with("/Advert/spring"));
  Files::Write(kept, "cut");  // damaged later: it is fetched again
  ASSERT_TRUE(fetch("spring.png"));
  EXPECT_TRUE(Texture::Decode(Files::Read(kept)));
  EXPECT_FALSE(fetch("gone.png"));  // another one: the old picture goes
  EXPECT_FALSE(Files::Exists(kept));
}
