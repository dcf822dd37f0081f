#include "app/start.h"

#include "app/game_manager.h"
#include "engine/scene.h"
#include "picture_file.h"

TEST(Start, ReachesTheLoginScene) {
  std::string data = testing::TempDir() + "vek_start_" + std::to_string(getpid());
  if (!StartGame({.offScreen = true, .update = false, .data = data})) GTEST_SKIP() << "nothing can be drawn here";
  Window::drawing = false;
  for (int i = 0; i < 600 && GameManager::CurrentScene() != "Login"; ++i) {
    Window::Frame(1.0 / 30);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the tables are read on threads of their own
  }
  Window::drawing = true;
  for (int i = 0; i < 40; ++i) Window::Frame(1.0 / 30);  // until the curtain has gone
  EXPECT_EQ(Scene::Current(), "Login");
  SavePicture("login_scene");
  std::filesystem::remove_all(data);
}
