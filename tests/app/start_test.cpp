/*
 * Starts the program off screen, drives its frames by hand to the login and on into a town, and
 * saves a picture of both. One helper polls for a scene instead of waiting a fixed time. At the
 * end a refused zone entry is fed straight to its handler to check what that clears.
 */
#include "app/start.h"

#include "app/game_manager.h"
#include "engine/core/scene.h"
#include "engine/world/scenery.h"
#include "features/quests/quest_manager.h"
#include "net/handlers.h"
#include "net/messages/world.h"
#include "picture_file.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "ui/wait.h"

// The whole program, from its start to a town. Its pictures are there to be looked at.
TEST(Start, ReachesTheLoginAndAZone) {
  std::string data = testing::TempDir() + "vek_start_" + std::to_string(getpid());
  if (!StartGame({.offScreen = true, .update = false, .data = data})) GTEST_SKIP() << "nothing can be drawn here";
  auto run = [](int frames, auto until) {
    // Frames spent waiting aren't drawn; the single frame after the loop is, so that SavePicture
    // has something current to take. When the condition never comes true, the loop ends at its
    // limit and leaves it to the checks that follow to fail.
    Window::drawing = false;
    for (int i = 0; i < frames && !until(); ++i) {
      Window::Frame(1.0 / 30);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the tables are read on threads of their own
    }
    Window::drawing = true;
    Window::Frame(1.0 / 30);
  };
  run(600, [] { return GameManager::CurrentScene() == "Login"; });
  run(40, [] { return false; });  // until the curtain has gone
  EXPECT_EQ(Scene::Current(), "Login");
  SavePicture("login_scene");

  MapManager::zoneID = 1;
  GameManager::ChangeScene("Town");
  run(600, [] { return GameManager::CurrentScene() == "Zone" && Scene::Current() == "Town"; });
  auto land = Scene::First<Scenery>();
  ASSERT_TRUE(land);
  auto arrival = Object::Make("arrival");
  arrival->SetPosition(land->start);
  VekGameCamera::inst().Init(arrival, VekGameCamera::CameraMode::Default);
  run(40, [] { return false; });
  SavePicture("town_scene");

  UI::Wait();
  // Both start from values other than the expected ones, so that the handler has to change them.
  QuestManager::FindTreasureState = true;
  PLAYER::WrapToWorldMapIndex = 3;
  NET::GAME_RES::OnEnterZone({.result = PKS_ZC_ENTER_ZONE::RESULT::LEVEL});
  EXPECT_FALSE(UI::IsWaiting()) << "who isn't let into a zone reads why";
  EXPECT_FALSE(QuestManager::FindTreasureState) << "and doesn't dig for what lies there";
  EXPECT_EQ(PLAYER::WrapToWorldMapIndex, -1) << "nor sets out for it later";
  std::filesystem::remove_all(data);
}
