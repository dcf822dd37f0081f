/*
 * Plays the world map panel the way a player does, from a tap on an area over the submenu of its
 * zones to the journey that begins after the map has closed. Atlas is a zone with the player on
 * map 1 at level 12. Its taps enter through InputDevice as touches at the pixel where a part is
 * drawn, while submenu buttons are clicked directly. Further tests compare the panel's labels with
 * the zone table and the camp battle clock, and make sure that a journey is dropped once the hero
 * is gone.
 */
#include <gtest/gtest.h>

#include "actors/zone.h"
#include "app/refresh_timer.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/picture.h"
#include "features/camps/camp_battle_manager.h"
#include "features/quests/quest_manager.h"
#include "scene/map_manager.h"
#include "scene/panel_world_map.h"
#include "scene/polygon_button.h"
#include "scene/zone_lists.h"

namespace {

struct Atlas : Zone {
  Atlas() {
    // Level 12 is enough for areas 1 and 4, which the tests open, and too low for area 3.
    MapManager::zoneID = 1;
    (*this)[Me].Info->level = 12;
  }
  void TapArea(const Part& map, int area) { TapOn(map, "Area_" + std::to_string(area)); }
  void TapOn(const Part& map, const std::string& part) {
    auto place = map[part.c_str()]->Position();
    const Vector2 pixel = Pointer::Camera()->WorldToScreen(place).XY();
    // Press and release need a frame between them, or the map would not see the finger go down
    // before it lifts.
    InputDevice::FeedTouch(1, TouchPhase::Began, pixel);
    Frame();
    InputDevice::FeedTouch(1, TouchPhase::Ended, pixel);
    Frame(10);
  }
};

TEST(WorldMap, LeadsToTheZonesOfAnArea) {
  Atlas zone;
  auto map = zone.Open<Panel_WorldMap>();
  zone.Run(0.5f);
  EXPECT_EQ(map->GetCurMapIdx(), 1);
  EXPECT_TRUE(map["Map_1"].Get<Picture>()->IsEnabled());
  EXPECT_TRUE(map["Icon"]->IsBelow(*map["Map_1"].object));
  // At level 12 the cover is off areas 1 and 2 and still lies on area 3, whose tap is refused
  // below.
  EXPECT_FALSE(map["Tex_wu"]["Wu_1"].Shown());
  EXPECT_FALSE(map["Tex_wu"]["Wu_2"].Shown());
  EXPECT_TRUE(map["Tex_wu"]["Wu_3"].Shown());

  // The two refused areas are tapped first, so the submenu seen afterwards can only come from area
  // 1.
  zone.TapArea(map, 5);
  EXPECT_FALSE(map["SubMenu"].Shown()) << "it has no zones";
  zone.TapArea(map, 3);
  EXPECT_FALSE(map["SubMenu"].Shown()) << "the player's level is too low";
  zone.TapArea(map, 1);
  ASSERT_TRUE(map["SubMenu"].Shown());
  EXPECT_FALSE(map["mapBtn1"].Shown());
  map.Click("mapBtn0");  // where the player is
  zone.Run(0.3f);
  EXPECT_TRUE(map.Shown());
  map.Click("Sprite_CloseMenu");
  zone.TapOn(map, "bg_4");  // the name
  EXPECT_EQ(map["mapBtn0"].Text(), "青禾坡");
  // The button is the same as before, but the submenu now belongs to area 4, so it leads to map 2.
  map.Click("mapBtn0");
  zone.Run(0.6f);
  EXPECT_FALSE(map.Shown());
  EXPECT_EQ(PLAYER::WrapToWorldMapIndex, 2);
  EXPECT_EQ(zone[zone.Me].Info->WrapInfo, Actor_Info::QuestWrapStatus::Start);
}

TEST(WorldMap, SaysFromWhichLevelOnAnAreaIsOpen) {
  Atlas zone;
  auto map = zone.Open<Panel_WorldMap>();
  std::map<int, int> levels;  // by area
  // An area opens at the lowest mapLv of its zones. 999 is only a start for the minimum: rows with
  // 20 and 15 give 20, then 15.
  for (Row row : *DataListManager::inst.GetDataList("Zone"))
    if (const int area = row.GetInt("AreaID"); area > 0)
      levels[area] = std::min(levels.try_emplace(area, 999).first->second, row.GetInt("mapLv"));
  EXPECT_GT(levels.size(), 4u);
  for (const auto& [area, level] : levels)
    EXPECT_EQ(map["Wu_" + std::to_string(area) + "_Level"]["level"].Text(), "· " + std::to_string(level) + " 级");
}

TEST(WorldMap, NamesTheMinutesUntilACampBattle) {
  Atlas zone;
  zone[zone.Me].Info->level = 30;
  TEXT::BindTable();
  CampBattleManager::Init();
  // Two minutes lie between the first two times, yet the number falls only from 2 to 1: a last
  // half minute is still told as 1, not 0.
  for (const auto& [now, text] : {std::pair("2027-03-01 12:27:30", "阵营战将在 2 分钟后开始"),
                                  {"2027-03-01 12:29:30", "阵营战将在 1 分钟后开始"},
                                  {"2027-03-01 12:30:00", ""}}) {
    RefreshTimer::Sync(now, now);
    // The state is worked out from the synchronised clock before the panel opens, since the panel
    // shows what it finds then.
    CampBattleManager::CalcCurState(RefreshTimer::GetSyncTime(), false);
    auto map = zone.Open<Panel_WorldMap>();
    EXPECT_EQ(map["Label_CampBattleStart"].Text(), text) << now;
    map->SetVisible(false);
  }
}

TEST(WorldMap, TakesATapWhileAThumbRests) {
  Atlas zone;
  auto map = zone.Open<Panel_WorldMap>();
  zone.Run(0.5f);
  constexpr int Thumb = 2;
  // This finger stays down during the whole tap, which TapArea makes with finger 1.
  InputDevice::FeedTouch(Thumb, TouchPhase::Began, {150, 20});
  zone.Frame();
  zone.TapArea(map, 1);
  EXPECT_TRUE(map["SubMenu"].Shown());
  InputDevice::FeedTouch(Thumb, TouchPhase::Ended, {150, 20});
  zone.Frame();
}

// The map closes first, and the journey begins a moment later.
TEST(WorldMap, NoJourneyBeginsAfterTheHeroHasLeft) {
  Atlas zone;
  auto map = zone.Open<Panel_WorldMap>();
  zone.Run(0.5f);
  zone.TapArea(map, 4);
  const int before = PLAYER::WrapToWorldMapIndex;
  map.Click("mapBtn0");
  // The hero goes inside the delay between the click and the journey; 0.6 seconds is the wait
  // after which the first test sees it begun.
  CharacterManager::RemoveAll();
  zone.Run(0.6f);
  EXPECT_NO_THROW(MapManager::Teleport(2));
  EXPECT_EQ(PLAYER::WrapToWorldMapIndex, before);
}

TEST(WorldMap, ZoneListsAskTheServerAtOnce) {
  Atlas zone;
  auto portal = zone.Open<Panel_TownPortal>();
  zone.Run(0.3f);
  portal.Click("Button_OK");
  zone.Run(0.3f);
  EXPECT_FALSE(portal.Shown());
  auto list = zone.Open<Panel_ZoneMove>();
  zone.Run(0.4f);
  EXPECT_EQ(list["Label_name"].Text(), "橡木镇");
}

}  // namespace
