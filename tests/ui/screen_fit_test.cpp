#include "ui/screen_fit.h"

#include "engine/platform/window.h"
#include "engine/widgets/widget.h"
#include "world.h"

TEST(ScreenFit, EdgesAndShadesFollowTheWindow) {
  World world;
  world.PrepareScreens();
  world.ui->Add<VekUIScale>();
  world.Template("UI/Panel/Panel_Corner", R"(<DrawPanel components="IPanel FollowsEdge" edge="bottomRight">
      <Widget name="shade" components="FillsScreen"/></DrawPanel>)");
  auto corner = UI::MadePanel("Panel_Corner");
  corner->SetShowPosition({640, -360});
  corner->SetVisible(true);
  auto shade = Part(corner->object)["shade"].Get<Widget>();
  struct Shape {
    int width, height;
    Vector2 units;
  };
  for (auto [width, height, units] :
       {Shape{1024, 768, {1280, 960}}, {1280, 720, {1280, 720}}, {1600, 720, {1600, 720}}}) {
    Screen::SetResolution(width, height, false);
    world.Frame(2);
    EXPECT_EQ(corner->object->LocalPosition(), Vector3(units.x / 2, -units.y / 2, 0)) << width;
    EXPECT_EQ(Vector2(shade->Width(), shade->Height()), units) << width;
    corner->SetVisible(false);
    corner->SetVisible(true);
    EXPECT_EQ(corner->object->LocalPosition(), Vector3(units.x / 2, -units.y / 2, 0)) << width << ", shown again";
  }
}
