/*
 * Resizes the window and checks where anchored widgets, edge panels, shades and backdrops end up.
 * VekUIScale on the root turns the window's pixels into interface units, and the widgets follow in
 * the frames after a change, so each check first runs two frames. Positions count from the middle
 * of the screen, with y growing upwards.
 */
#include "ui/screen_fit.h"

#include "app/event_manager.h"
#include "app/ui_adapter_util.h"
#include "engine/platform/window.h"
#include "engine/widgets/widget.h"
#include "world.h"

TEST(ScreenFit, EdgesMakeRoomForTheNotch) {
  World world;
  world.PrepareScreens();
  Screen::SetResolution(1560, 720, false);
  // The margin is static and outlives this World, so the test puts it back at its end for those
  // that follow.
  const Vector2 before = UIAdapterUtil::adapterLeftSize;
  UIAdapterUtil::adapterLeftSize.x = 80;
  world.ui->Add<VekUIScale>();
  world.Frame();
  world.Template("UI/Panel/Panel_Sides", R"(<DrawPanel components="IPanel">
      <Widget name="left" components="ScreenAnchor" side="Left"/><Widget name="top" components="ScreenAnchor" side="Top"/>
      <Widget name="right" components="ScreenAnchor" side="TopRight"/></DrawPanel>)");
  auto panel = UI::MadePanel("Panel_Sides");
  panel->SetVisible(true);
  // Also compares the anchors with GetLeft and GetRight, so that widgets from templates and panels
  // placed by code agree on the same edges.
  auto stand = [&] {
    world.Frame(2);
    auto x = [&](const char* name) { return std::lround(Part(panel->object)[name].object->LocalPosition().x); };
    EXPECT_EQ(x("left"), std::lround(IPanel::GetLeft(UI::GetRootPanel()).x)) << "what code places";
    EXPECT_EQ(x("right"), std::lround(IPanel::GetRight(UI::GetRootPanel()).x));
    return std::vector{x("left"), x("top"), x("right")};
  };
  // 1560 units wide means edges at -780 and 780; the notch takes 80 on the left, which gives -700.
  // The top one stays in the middle.
  EXPECT_EQ(stand(), (std::vector{-700L, 0L, 780L}));
  EventManager::Dispatch(EventConst::OnIPhoneXMask, 3);
  EXPECT_EQ(stand(), (std::vector{-780L, 0L, 700L})) << "turned upside down";
  UIAdapterUtil::adapterLeftSize = before;
}

TEST(ScreenFit, EdgesAndShadesFollowTheWindow) {
  World world;
  world.PrepareScreens();
  world.ui->Add<VekUIScale>();
  world.Template("UI/Panel/Panel_Corner", R"(<DrawPanel components="IPanel FollowsEdge" edge="bottomRight">
      <Widget name="shade" components="FillsScreen"/>
      <Widget name="backdrop" size="1280,720" components="UIBGScale"/></DrawPanel>)");
  auto corner = UI::MadePanel("Panel_Corner");
  corner->SetShowPosition({640, -360});
  corner->SetVisible(true);
  auto shade = Part(corner->object)["shade"].Get<Widget>();
  auto backdrop = Part(corner->object)["backdrop"].Get<Widget>();
  struct Shape {
    int width, height;
    Vector2 units;
  };
  // The units never fall below 1280 by 720 here. 1024x768 is narrower than 16:9, so the width
  // stays 1280 and the height grows to 1280 * 768 / 1024 = 960; 1600x720 is wider, so the height
  // stays and the width grows.
  for (auto [width, height, units] :
       {Shape{1024, 768, {1280, 960}}, {1280, 720, {1280, 720}}, {1600, 720, {1600, 720}}}) {
    Screen::SetResolution(width, height, false);
    world.Frame(2);
    EXPECT_EQ(corner->object->LocalPosition(), Vector3(units.x / 2, -units.y / 2, 0)) << width;
    EXPECT_EQ(Vector2(shade->Width(), shade->Height()), units) << width;
    const Vector2 picture(backdrop->Width(), backdrop->Height());
    EXPECT_TRUE(picture.x >= units.x && picture.y >= units.y) << width << ": the backdrop covers the screen";
    EXPECT_TRUE(picture.x < units.x + 4 || picture.y < units.y + 4) << width << ": and no more";
    EXPECT_NEAR(picture.x / picture.y, 16 / 9.0, 0.01) << width;
    // Showing the panel again must not bring back the 640, -360 set above, which is the corner at
    // 1280x720 only.
    corner->SetVisible(false);
    corner->SetVisible(true);
    EXPECT_EQ(corner->object->LocalPosition(), Vector3(units.x / 2, -units.y / 2, 0)) << width << ", shown again";
  }
}
