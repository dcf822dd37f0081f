/*
 * Drives the game frame by frame through its scenes, from the start over login and character
 * selection into the world and out again. The tests request changes at awkward moments, such as
 * during loading or preloading, and check what must end, survive or be saved with a scene. Others
 * quit the game or deliver server messages. The last test covers the steps run when a character's
 * session ends.
 */
#include "actors/actor.h"
#include "app/game_manager.h"
#include "app/steps.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/input_device.h"
#include "engine/platform/storage.h"
#include "hud/panel_dead.h"
#include "net/host.h"
#include "net/messages/actors.h"
#include "net/messages/world.h"
#include "net/peer.h"
#include "player/player.h"
#include "player/revive.h"
#include "resources/preload_manager.h"
#include "scene/map_manager.h"
#include "temp_folder.h"
#include "ui/message_box.h"
#include "world.h"

namespace {
struct SceneFlow : testing::Test {
  World world;
  SceneFlow() {
    world.PrepareScreens();
    // Scene changes would otherwise take the interface away with the old scene.
    Scene::Keep(world.ui.object);
    for (const char* scene : {"Login", "Meadow"}) world.Template(std::string("Scene/") + scene, "<Object/>");
    GameManager::Start();
  }
  // Gives up after 300 frames. The assertion leaves only this helper, so the calling test goes on
  // after a failure.
  void RunUntil(std::string_view framework) {
    for (int i = 0; i < 300 && GameManager::CurrentScene() != framework; ++i) world.Frame();
    ASSERT_EQ(GameManager::CurrentScene(), framework);
  }
};
}  // namespace

TEST_F(SceneFlow, EachSceneHasItsFramework) {
  // Starting only schedules the login; no frame has run yet.
  EXPECT_EQ(GameManager::CurrentScene(), "None");
  EXPECT_EQ(GameManager::NextScene(), "Login");
  RunUntil("Login");
  GameManager::ChangeScene("SelectCharacter");
  GameManager::ChangeScene("Meadow");  // the last request counts
  // "Zone" is the framework that serves the scene "Meadow", so the two names differ.
  RunUntil("Zone");
  world.Run(1);
  EXPECT_EQ(Scene::Current(), "Meadow");
  EXPECT_TRUE(UI::IsPanelVisible("Panel_Chat"));
  GameManager::ChangeScene("SelectCharacter");
  RunUntil("SelectCharacter");
  world.Run(1);
  EXPECT_FALSE(UI::FindPanel("Panel_Chat"));  // it goes with the world, not with a zone
  InputDevice::FeedKey(Key::Back);            // back to the login
  // Nothing asks for saving here: the text must reach the file through the scene change alone.
  Store::SetText("chosen", "just before the game is killed");
  RunUntil("Login");
  EXPECT_NE(Files::Read(Folders::Data() + "/settings.json").find("just before"), std::string::npos);
}

TEST_F(SceneFlow, AMessageBoxEndsWithItsScene) {
  for (const char* scene : {"Login", "SelectCharacter", "CreateCharacter", "Meadow"}) {
    GameManager::ChangeScene(scene);
    world.Run(3);
    ASSERT_EQ(Scene::Current(), scene);
    // The reference turns false once the panel is destroyed, which shows that the box was removed
    // and not just hidden.
    const Ref<IPanel> box = UI::MessageBox("the line is lost");
    GameManager::ChangeScene("Login");
    world.Run(3);
    EXPECT_FALSE(box) << scene;
  }
}

TEST_F(SceneFlow, AChangeWhileASceneLoadsIsNotLost) {
  RunUntil("Login");
  for (int frame = 0; frame < 8; ++frame) {  // at every moment of the loading
    // Even rounds go to the world and odd ones to the login, so each request asks for a real
    // change.
    GameManager::ChangeScene(frame % 2 ? "Login" : "Meadow");
    RunUntil(frame % 2 ? "Login" : "Zone");
    world.Frame(frame);
  }
  // The eighth round ended at the login, so this change shows that none of the earlier ones left
  // the loading stuck.
  GameManager::ChangeScene("Meadow");
  world.Run(3);
  EXPECT_EQ(Scene::Current(), "Meadow");
}

// The request has closed the question, and there is no other way to get up.
TEST_F(SceneFlow, AFallenHeroIsAskedAgainWhileTheTownIsFull) {
  RunUntil("Login");
  GameManager::ChangeScene("Meadow");
  RunUntil("Zone");
  world.Table("<idspace id='Job'><r id='100' name='ChuXinZ'/></idspace>");
  world.Table("<idspace id='Revive'><r id='1' IsHome='1' Limit='9'/></idspace>");
  // The uid matches the character message below, which makes that actor the player's own and gives
  // CurrentActor() something to return.
  PLAYER::current_character_Id = PLAYER::current_character_uid = 7;
  PLAYER::reviveData = DataListManager::inst.GetData("Revive", 1);
  world.Receive(PKS_ZC_CHARACTER_INFO{.uid = 7, .id = 7, .jobID = "ChuXinZ"});
  world.Run(1);
  const PKS_ZC_ENTER_ZONE isFull{.result = PKS_ZC_ENTER_ZONE::RESULT::FULLPC};
  // The same answer arrives twice. For a living hero it opens nothing; once AlreadyOnDead is set,
  // it brings the panel up.
  world.Receive(isFull);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Dead>());
  PLAYER::CurrentActor()->AlreadyOnDead = true;
  world.Receive(isFull);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_Dead>());
}

TEST_F(SceneFlow, QuittingInTheWorldKeepsTheSettings) {
  TempFolder folder;
  RunUntil("Login");
  GameManager::ChangeScene("Meadow");
  RunUntil("Zone");
  world.Run(1);
  // Entering the world has not written the file, so its later presence is due to quitting.
  EXPECT_FALSE(Files::Exists(folder.path + "/CFG.xml"));
  engine::Quit();
  world.Frame();
  EXPECT_TRUE(Files::Exists(folder.path + "/CFG.xml"));
}

TEST_F(SceneFlow, ClosingTheWindowLeavesTheWorld) {
  Peer zone;
  RunUntil("Login");
  // Points the client at the local peer, which has to accept before the connection can count as
  // online.
  HOST::zone_port = zone.port;
  NET::m_protocol->ConnectToZoneServer(nullptr);
  ASSERT_TRUE(zone.Accept());
  // The leading colons pick the global function, since the fixture's own RunUntil hides it.
  ASSERT_TRUE(::RunUntil(NET::IsOnline));
  // Set by hand because the test never leaves the login scene.
  MapManager::zoneID = 1;
  engine::Quit();
  world.Frame();
  EXPECT_TRUE(zone.Receive<PKS_CZ_LEAVE_WORLD>().is_end_game);
}

TEST_F(SceneFlow, AChangeDuringThePreloadHasAPreloadOfItsOwn) {
  // Waits for the preload of the first scene to be under way, so that the request falls into the
  // middle of it.
  for (int i = 0; i < 300 && !PreloadManager::Loading; ++i) world.Frame();
  ASSERT_TRUE(PreloadManager::Loading);
  GameManager::ChangeScene("Meadow");
  // Set after the request, and back at -1 once Meadow stands, so the second preload has used it
  // up.
  PreloadManager::ZoneID = 7;
  world.Run(3);
  EXPECT_EQ(Scene::Current(), "Meadow");
  EXPECT_EQ(PreloadManager::ZoneID, -1);
}

TEST(Steps, RunInOrderAndOneByOne) {
  // Static, so that the steps can reach it without a capture.
  static std::string run;
  StepsOf(Moment::CharacterEnd) = {
      {"first", [] { run += "1"; }}, {"broken", [] { throw MissingValue("test"); }}, {"last", [] { run += "2"; }}};
  // The exception of the middle step must not stop the one after it, hence "12".
  GameManager::ClearSaveInfo();
  EXPECT_EQ(run, "12");
}
