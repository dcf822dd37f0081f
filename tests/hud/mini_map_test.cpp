/*
 * Checks the small map of the HUD: which part of the zone its window shows, which actors have an
 * icon, and what its buttons do. Each test starts from a fixture that sets the zone's corners,
 * clears the icons, opens the panel and then has the actors report themselves. Icons are cleared
 * and deleted through static methods of the panel, so the clearing must come before the actors
 * report.
 */
#include "actors/zone.h"
#include "config/cfg.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/sprite.h"
#include "hud/map_window.h"
#include "hud/panel_mini_map.h"
#include "scene/map_manager.h"
#include "scene/panel_world_map.h"
#include "scene/set_top_camera.h"

namespace {
struct MapOfTown : Zone {
  MapOfTown() {
    PrepareScreens();
    MapManager::zoneID = 1;
    // The corners are opposite ones, upper left and lower right, which makes a zone of 100 by 100
    // around the origin. A player in its middle is therefore at 0.5 of the picture.
    SetTopCamera::inst().mapstart = {-50, 50};
    SetTopCamera::inst().mapend = {50, -50};
    Panel_MiniMap::OnInit();
    map = Open<Panel_MiniMap>().panel;
    for (auto& [id, actor] : CharacterManager::m_actor_list) actor->CheckShowMinimap();
    Run(0.2f);
  }
  // Counts what lies under "MiniMap" besides the fixed children. Another fixed child would need a
  // higher Template, or it would pass for an icon.
  int Icons() const { return map->object->Find("MiniMap")->ChildCount() - Template; }
  const Rect& Window() const { return Part(map->object)["MiniMapMesh"].Get<MapWindow>()->Part(); }
  static constexpr int Template = 2;  // the window and its frame
  Ref<Panel_MiniMap> map;
};
}  // namespace

TEST(MiniMap, ThePlayerIsInTheMiddle) {
  MapOfTown zone;
  EXPECT_FLOAT_EQ(zone.Window().Centre().x, 0.5f);
  EXPECT_FLOAT_EQ(zone.Window().width, 0.512f);  // a picture of 512 pixels, a zone of 100
  ASSERT_EQ(zone.Icons(), 1);
  auto icon = zone.map->object->Find("MiniMap")->Child(MapOfTown::Template);
  EXPECT_NEAR(icon->LocalPosition().x, 13, 0.01f);
  EXPECT_NEAR(icon->LocalPosition().y, -12, 0.01f);
  EXPECT_EQ(icon->GetBelow<Sprite>()->SpriteName(), "minimap_img_user");
  zone.map->ZoomIn();
  zone.Run(0.2f);
  // Zooming in shows a smaller part of the picture: 0.512 / 1.2 is about 0.427.
  EXPECT_NEAR(zone.Window().width, 0.512f / 1.2f, 1e-4f);
}

TEST(MiniMap, OthersComeAndGo) {
  MapOfTown zone;
  zone.Enter(8, {5, 5});
  zone.Frame(2);
  EXPECT_EQ(zone.Icons(), 2);
  // Reporting an actor twice must not give it a second icon.
  zone[8].CheckShowMinimap();
  EXPECT_EQ(zone.Icons(), 2);
  Panel_MiniMap::DeleteIcon(8);
  EXPECT_EQ(zone.Icons(), 1);
  Panel_MiniMap::OnInit();
  EXPECT_EQ(zone.Icons(), 0);
}

TEST(MiniMap, CanBeFoldedAndHidesOthers) {
  MapOfTown zone;
  Part map(zone.map->object);
  CFG::isEnableMaskPC = false;
  map.Click("Sprite_Eye");
  EXPECT_TRUE(CFG::isEnableMaskPC);
  EXPECT_TRUE(map["Sprite_Eyeoff"].Shown());
  map.Click("Sprite_Minimap");
  EXPECT_FALSE(map["MiniMap"].Shown() || map["Sprite_WorldMap"].Shown() || map["Sprite_Eyeoff"].Shown());
  map.Click("Sprite_Minimap");
  EXPECT_TRUE(map["MiniMap"].Shown());
}

TEST(MiniMap, LeadsToTheWorldMap) {
  MapOfTown zone;
  Part(zone.map->object).Click("Sprite_WorldMap");
  zone.Run(0.5f);
  auto world = UI::GetPanelExist<Panel_WorldMap>();
  ASSERT_TRUE(world && world->IsVisible());
  EXPECT_EQ(world->GetUIPanel()->Alpha(), 1);
}
