// The HUD's menus: which entries are there, and what they do.
#include "actors/zone.h"
#include "engine/controls/button.h"
#include "engine/controls/popup_list.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/mounts/gift_mount.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_activity.h"
#include "hud/widget_function.h"
#include "hud/widget_menu.h"
#include "login/panel_loading.h"
#include "net/messages/mounts.h"
#include "net/messages/world.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

namespace {
// Opens the HUD over a "Limit" table of the test's own making. The table has to be written before
// the panel opens and Invalidate_Function asks for the menu anew, and the one frame afterwards
// lets that request take effect before a test looks.
struct MenuHud : Zone {
  // Rows of "Limit" that are out of reach.
  explicit MenuHud(std::initializer_list<int> closed = {}) {
    // Each id given gets one row, so {59, 119} makes two, both asking for level 99. Ids that
    // aren't named have no row at all, and their entries stay open.
    std::string rows;
    for (int id : closed) rows += "<row id='" + std::to_string(id) + "' level='99'/>";
    Table("<idspace id='Limit'>" + rows + "</idspace>");
    hud = Open<Panel_PlayerInfoSimple>();
    hud->Invalidate_Function();
    Frame();
  }
  OpenScreen<Panel_PlayerInfoSimple> hud{nullptr};
  Part Entry(std::string_view name) { return hud[name]; }
};
}  // namespace

TEST(HudMenu, SlidesOutInARow) {
  MenuHud world({44});  // no pets yet: what follows moves up
  EXPECT_FALSE(world.Entry("Sprite_Char").Shown());
  world.Entry("Widget_Hud_Player(Clone)").Click("Texture_job");
  // Waits for the slide to end, since the positions checked below are those at rest.
  world.Run(0.6f);
  EXPECT_TRUE(world.hud->Action_IsShowTime());
  EXPECT_FALSE(world.Entry("Widget_Function(Clone)").Shown()) << "both take the same place";
  Part menu = world.Entry("Widget_Action_new(Clone)");
  // The row starts at -880 and goes on in steps of 84: -880, -796, -712 and so on to -460 for the
  // sixth entry. A gap left for the closed entry would put those after it 84 too far to the right.
  float x = 400 - 1280;
  for (auto name : {"Sprite_Char", "Sprite_Equip", "Sprite_Mount", "Sprite_Guild", "Sprite_Firends", "Sprite_System"}) {
    EXPECT_TRUE(menu[name].Shown());
    EXPECT_NEAR(menu[name]->LocalPosition().x, x, 0.1f) << name;
    x += 84;
  }
  EXPECT_FALSE(menu["Sprite_Pet"].Shown());
  // Folding the row has to give the place back to Widget_Function.
  world.hud->ActionToggleClick();
  world.Run(0.6f);
  EXPECT_FALSE(menu["Sprite_Equip"].Shown());
  EXPECT_TRUE(world.Entry("Widget_Function(Clone)").Shown());
}

TEST(HudMenu, OpensWithTheLevel) {
  MenuHud world({59, 119});
  EXPECT_FALSE(world.Entry("Sprite_Dun").Shown());
  EXPECT_FALSE(world.Entry("Sprite_Stronger").Shown());
  EXPECT_TRUE(world.Entry("Sprite_Shop").Shown());
  world.hud->EnableFunctionMenu(false);
  // A disabled menu is told by the final alpha of its entry, which must be exactly 0, and not by
  // whether the entry is active.
  EXPECT_EQ(world.Entry("Sprite_Shop").Get<Sprite>()->FinalAlpha(), 0);
}

TEST(HudMenu, WhenFoldedOneDotStandsForAll) {
  MenuHud world;
  auto menu = world.hud->function;
  // Looks the dot up anew on each call, so it reports the state at that moment.
  auto dot = [&](std::string_view entry) { return world.Entry(entry)["event"].Get<Sprite>()->IsEnabled(); };
  menu->SetItemRed("grid/Sprite_Shop", true);
  EXPECT_TRUE(dot("Sprite_Shop"));
  EXPECT_FALSE(dot("Sprite_Function"));
  // Folding hides the shop's dot with its entry, so Sprite_Function has to take it over. Unfolding
  // gives it back, though nobody has cleared the shop's own mark.
  world.Entry("Sprite_Function").Click();
  EXPECT_FALSE(menu->IsMenuVisible());
  EXPECT_TRUE(dot("Sprite_Function"));
  world.Entry("Sprite_Function").Click();
  EXPECT_FALSE(dot("Sprite_Function"));
}

TEST(HudMenu, TheGiftEntryChangesAsGiftsAreTaken) {
  using PLAYER::GiftMountMode;
  // The mount comes first: while it isn't Got, the entry shows its picture whatever the pet's
  // state. Once it is Got the pet's picture follows, and with both Got the entry goes away and a
  // click asks for nothing.
  struct {
    GiftMountMode mount, pet;
    const char* picture;  // null: no entry
    bool asks;
  } cases[] = {{GiftMountMode::Unlock, GiftMountMode::Lock, "main_img_djlq", true},
               {GiftMountMode::Got, GiftMountMode::Unlock, "main_btn_box1", true},
               {GiftMountMode::Got, GiftMountMode::Got, nullptr, false}};
  MenuHud world;
  for (auto& c : cases) {
    PLAYER::GiftMountGot = c.mount;
    PLAYER::GiftPetGot = c.pet;
    world.hud->function->UpdateGiftMount();
    auto entry = world.Entry("Sprite_Mount");
    // The action menu has a Sprite_Mount too, so the search starts at the function menu's own
    // object.
    auto gift = world.hud->function->object->FindDeep("Sprite_Mount");
    EXPECT_EQ(gift->Active(), c.picture != nullptr);
    if (c.picture) EXPECT_EQ(gift->Find("tip")->Get<Sprite>()->SpriteName(), c.picture);
    // Called directly and not by touch, so that the last case can be tried although its entry is
    // hidden.
    world.hud->function->OnMountClick();
    EXPECT_EQ(world.Sent<PKS_CZ_GET_LEGEND_MOUNTS>().has_value(), c.asks);
  }
}

TEST(HudMenu, DungeonsAreClosedFromInside) {
  MenuHud world;
  // The mode is a global that OnDunClick reads when it is called, so the same menu can be tried
  // inside and outside of a dungeon without being opened again.
  PLAYER::DungeonModeInfo = PLAYER::DungeonMode::Dungeon;
  world.hud->function->OnDunClick();
  EXPECT_FALSE(UI::IsPanelVisible("Panel_Battle"));
  PLAYER::DungeonModeInfo = PLAYER::DungeonMode::None;
  world.hud->function->OnDunClick();
  EXPECT_TRUE(UI::IsPanelVisible("Panel_Battle"));
}

// Two flags are followed here: auto_hunt says whether the hunt is running now, auto_hunt_mode
// whether the player wants it at all. A pause by code clears only the first, while a tap that
// stops the hunt clears both.
TEST(HudMenu, TheTogglesActByTouchAndByCode) {
  MenuHud world;
  world.Entry("Toggle_AutoHunt").Click();
  EXPECT_TRUE(PLAYER::auto_hunt && PLAYER::auto_hunt_mode);
  world.hud->SetAutoHuntWork(false);  // for a moment: it goes on by itself later
  EXPECT_TRUE(!PLAYER::auto_hunt && PLAYER::auto_hunt_mode);
  world.Entry("Toggle_AutoHunt").Click();
  world.Run(0.6f);
  // This tap comes 0.6 seconds after the one before and must not undo it. The wait of 1.1 seconds
  // that follows is long enough for the next tap to count again.
  world.Entry("Toggle_AutoHunt").TapOn();
  EXPECT_TRUE(PLAYER::auto_hunt && PLAYER::auto_hunt_mode) << "it was tapped twice";
  world.Run(1.1f);
  world.Entry("Toggle_AutoHunt").Click();
  world.Run(0.6f);
  world.Entry("Toggle_AutoHunt").TapOn();
  EXPECT_FALSE(PLAYER::auto_hunt || PLAYER::auto_hunt_mode) << "twice, to stop it";
  world.Run(1.1f);
  world.hud->SetAutoHuntWork(true);  // after a pause, just before the player taps it
  world.Run(0.7f);
  // The hunt was started by code 0.7 seconds ago, so a tap now is taken as a wish to start it and
  // leaves it on. A second later the same tap stops it.
  world.Entry("Toggle_AutoHunt").Click();
  EXPECT_TRUE(PLAYER::auto_hunt && PLAYER::auto_hunt_mode);
  world.Run(1);
  world.Entry("Toggle_AutoHunt").Click();
  EXPECT_FALSE(PLAYER::auto_hunt || PLAYER::auto_hunt_mode);

  UI::SetVisiblePanel<Panel_Loading>(true);
  world.hud->SetAutoHuntWork(true);  // on the way into a dungeon
  // Two seconds would be enough for a tap to stop the hunt, but they pass behind the loading
  // screen. The tap right after it must still leave the hunt on.
  world.Run(2);
  UI::SetVisiblePanel<Panel_Loading>(false);
  world.Entry("Toggle_AutoHunt").Click();
  EXPECT_TRUE(PLAYER::auto_hunt);
}

TEST(ChannelMenu, AsksOnlyForWhatThePlayerChooses) {
  MenuHud world;
  // Both numbers have to be set before OnInit, which fills the list from them: three channels give
  // three items, and channel 2 is the one selected.
  PLAYER::TotalChannel = 3;
  PLAYER::Channel = 2;
  auto menu = UI::CreateObjectItem<Widget_Menu>(UI::GetRoot());
  menu->OnInit();
  auto list = menu->object->GetBelow<PopupList>();
  EXPECT_EQ(list->items, (std::vector<std::string>{"频道 1", "频道 2", "频道 3"}));
  EXPECT_EQ(list->Value(), "频道 2");
  list->SetValue("频道 1");  // the first change after the start of the program isn't the player's
  EXPECT_FALSE(world.Sent<PKS_CZ_ZONE_CHANGECHANNEL>());
  list->SetValue("频道 3");
  EXPECT_EQ(world.Sent<PKS_CZ_ZONE_CHANGECHANNEL>()->channel, 3);
}
