// The HUD as a whole: its cards, what is redrawn, and its modes.
#include "actors/zone.h"
#include "allocations.h"
#include "engine/controls/button.h"
#include "engine/platform/storage.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_action_new.h"
#include "hud/widget_function.h"
#include "hud/widget_hud_boss.h"
#include "hud/widget_hud_player.h"
#include "hud/widget_hud_pvp.h"
#include "hud/widget_hud_target.h"
#include "hud/widget_leave_dungeon.h"
#include "hud/widget_leave_party.h"
#include "hud/widget_world_boss.h"
#include "net/messages/combat.h"
#include "net/messages/records.h"
#include "player/binding.h"
#include "scene/map_manager.h"
#include "ui/ui.h"

namespace {
// The HUD is opened as the fixture is built, before a test's own actors are spawned. Gauge reads
// the health gauge of a card unless another sprite is named.
struct RootHud : Zone {
  OpenScreen<Panel_PlayerInfoSimple> hud{Open<Panel_PlayerInfoSimple>()};
  Actor& me = (*this)[Me];
  std::string Text(std::string_view label) { return hud["Widget_Hud_Player(Clone)"][label].Text(); }
  float Gauge(const Part& card, const char* name = "Sprite_hpGauge") { return card[name].Get<Sprite>()->FillAmount(); }
};
}  // namespace

TEST(Hud, ShowsWhoThePlayerIs) {
  RootHud world;
  EXPECT_EQ(world.Text("Label_name"), "Hero");
  EXPECT_EQ(world.Text("Label_level"), "Lv10");
  EXPECT_EQ(world.Text("Label_hp"), "1000/1000");

  // What was lost stays behind the gauge for a moment.
  Part card = world.hud["Widget_Hud_Player(Clone)"];
  world.me.Info->hp = 250;
  // Health was written straight into Info, so the card has to be told to draw itself again. The
  // messages further down are received without such a call and must bring about the redraw
  // themselves.
  world.hud->Invalidate_PlayerHud();
  world.Frame(2);
  EXPECT_EQ(world.Text("Label_hp"), "250/1000");
  EXPECT_LT(world.Gauge(card), 0.9f);
  // Two frames after the loss the front gauge is already moving while the one behind it is still
  // full. A second later both are at 250 / 1000, or 0.25.
  EXPECT_EQ(world.Gauge(card, "Sprite_hpEffectGauge"), 1);
  world.Run(1);
  EXPECT_NEAR(world.Gauge(card), 0.25f, 0.002f);
  EXPECT_NEAR(world.Gauge(card, "Sprite_hpEffectGauge"), 0.25f, 0.002f);

  world.me.Info->hp = 1200;  // more than there can be: the maximum was out of date
  world.hud->Invalidate_PlayerHud();
  world.Frame();
  // The maximum is raised to the health, not the health cut to the maximum, so 1200 of 1000 reads
  // as 1200/1200.
  EXPECT_EQ(world.Text("Label_hp"), "1200/1200");

  const int health = static_cast<int>(NatureType::CAL_HP), most = static_cast<int>(NatureType::PRO_MAX_HP);
  world.Receive(PKS_ZC_NATURELIST{.InstanceId = Zone::Me,
                                  .list = {{.key = health, .value = 1400}, {.key = most, .value = 1500}}});
  world.Frame();
  EXPECT_EQ(world.Text("Label_hp"), "1400/1500");

  // The first message has to arrive before quarter is worked out, because the level's bounds are
  // read from PLAYER after it. With bounds of 100 and 500, a quarter of the way would be 200, not
  // 125.
  world.Receive(PKS_ZC_Currencies{.Currencies = {{.CoinNum = static_cast<int>(CurrenciesType::Exp), .Count = 1}}});
  const int quarter = PLAYER::exp_min + (PLAYER::exp_max - PLAYER::exp_min) / 4;
  world.Receive(
      PKS_ZC_Currencies{.Currencies = {{.CoinNum = static_cast<int>(CurrenciesType::Exp), .Count = quarter}}});
  world.Frame();
  EXPECT_NEAR(world.Gauge(card, "Sprite_exp_bar"), 0.25f, 0.01f);
}

TEST(Hud, ShowsTheTargetUntilABossTakesItsPlace) {
  RootHud world;
  world.Spawn(20);
  world.Spawn(21, {2, 2});
  world.Frame(2);
  Part card = world.hud["Widget_Hud_Target(Clone)"];
  EXPECT_FALSE(card.Shown());
  // The card stays hidden while there is no target, even with actors standing nearby.
  world.me.SetTarget(world[20].Info);
  world.Frame();
  EXPECT_TRUE(card.Shown());
  EXPECT_EQ(card["Label_name"].Text(), world[20].Info->name);
  EXPECT_EQ(card["Label_hp"].Text(), "300/300");

  world[21].Info->isBoss = true;
  // Only CAL_HP is changed, and the boss card has to show it as the current health: 120 of 300.
  world[21].Info->nature.Set(NatureType::CAL_HP, 120);
  MapManager::CurrentBoss = &world[21];
  world.Frame();
  Part boss = world.hud["Widget_Hud_Boss(Clone)"];
  EXPECT_TRUE(boss.Shown());
  // The player's target is still set at this point. The boss card simply goes first.
  EXPECT_FALSE(card.Shown());
  EXPECT_EQ(boss["Label_hp"].Text(), "120/300");
  // CurrentBoss still points to the actor, so its death alone has to close the card.
  world[21].ChangeState(CharacterState::DEAD, true);
  world.Frame();
  EXPECT_FALSE(boss.Shown());
}

TEST(Hud, BlockedPlayersStayHidden) {
  RootHud world;
  world.Enter(8, {1, 0});
  world.Frame(2);
  // A player is blocked by an entry in the store under their id. Targeting them then shows a toast
  // and no card.
  Store::SetText("8", "");
  world.me.SetTarget(world[8].Info);
  world.Frame();
  EXPECT_FALSE(world.hud["Widget_Hud_Target(Clone)"].Shown());
  EXPECT_TRUE(world.ui.Has("Panel_DungeonToast(Clone)"));
  // The entry is removed and the removal saved, so that the block doesn't outlast this test.
  Store::Delete("8");
  Store::Save();
}

TEST(Hud, LeavesDungeonsByTheRightButton) {
  using PLAYER::DungeonMode;
  // Each row gives a situation and which of the two buttons it shows, never both. The PVP type
  // counts when there is no dungeon mode. FamilyParty leads to the party's button in Dungeon mode,
  // but in WonderLand the usual one stays. Arena, Runfor and ArenaForFun show neither.
  struct {
    DungeonMode mode;
    int type;
    Util::PVPType pvp;
    bool leave, party;
  } cases[] = {
      {DungeonMode::None, 0, Util::PVPType::None, false, false},
      {DungeonMode::None, 0, Util::PVPType::Camp, true, false},
      {DungeonMode::None, 0, Util::PVPType::Server, true, false},
      {DungeonMode::Dungeon, DEF_DUNGEON::Normal, Util::PVPType::None, true, false},
      {DungeonMode::Dungeon, DEF_DUNGEON::ArenaForFun, Util::PVPType::None, false, false},
      {DungeonMode::Dungeon, DEF_DUNGEON::FamilyParty, Util::PVPType::None, false, true},
      {DungeonMode::WonderLand, DEF_DUNGEON::FamilyParty, Util::PVPType::None, true, false},
      {DungeonMode::Dungeon, DEF_DUNGEON::Family, Util::PVPType::None, true, false},
      {DungeonMode::Arena, 0, Util::PVPType::None, false, false},
      {DungeonMode::Runfor, 0, Util::PVPType::None, false, false},
  };
  RootHud world;
  for (auto& c : cases) {
    PLAYER::DungeonModeInfo = c.mode;
    PLAYER::CurDungeonInfo = base::Make<DungeonInfo>();
    PLAYER::CurDungeonInfo->DungeonType = c.type;
    MapManager::PVPType = c.pvp;
    // Hiding the HUD and showing it again makes it choose its buttons anew for the case just set.
    // Without this the buttons could still be those of the previous case.
    world.hud->SetVisible(false, true);
    world.hud->SetVisible(true, true);
    // Mode and type as numbers, to tell which row of the table has failed.
    auto name = std::to_string(static_cast<int>(c.mode)) + " " + std::to_string(c.type);
    EXPECT_EQ(world.hud->LeaveDungeon->object->Active(), c.leave) << name;
    EXPECT_EQ(world.hud->leaveParty->object->Active(), c.party) << name;
  }
}

TEST(Hud, KeepsOnlyTheFaceInTheArena) {
  RootHud world;
  auto menu = world.hud["Widget_Function(Clone)"];
  Ref<Object> gone = world.hud->buff_list_boss ? world.hud["Widget_MessageLine(Clone)"].object : nullptr;
  world.hud->OnArenaPanelOpen();
  EXPECT_TRUE(world.hud["Widget_Hud_Player(Clone)"].Shown());
  EXPECT_FALSE(menu.Shown());
  // The panel is raised to depth 34 while the arena is open, and Restore has to bring it down to 4
  // as well as show the menu again.
  EXPECT_EQ(world.hud->GetUIPanel()->Depth(), 34);
  // Restore has to cope with a widget that has been destroyed since the arena opened.
  engine::Destroy(gone);
  world.hud->Restore();
  EXPECT_TRUE(menu.Shown());
  EXPECT_EQ(world.hud->GetUIPanel()->Depth(), 4) << "outside of towns";
}

TEST(Hud, NothingCoversAnEntryWhenAllAreThere) {
  RootHud world;
  world.Spawn(20);
  world.Frame(2);
  world.me.SetTarget(world[20].Info);
  world.Frame(3);
  auto& hud = *world.hud.panel;
  // Turns on every sprite in the menu whose name starts with "Sprite_", whatever the player's
  // level would allow, except those ending in "New". This gives the fullest menu that the layout
  // has to hold.
  for (auto& sprite : hud.function->object->AllBelow<Sprite>(true))
    if (auto& name = sprite->object->name; name.starts_with("Sprite_"))
      sprite->object->SetActive(!name.ends_with("New"));
  // Has to come after the entries are switched on, so that the new ones get their places too.
  hud.function->Arrange();
  for (auto name : {"Sprite_Welfare", "Sprite_HonorBattle", "Toggle_EffMask", "Button_TeamDungeon", "Button_PetDie"})
    world.hud[name]->SetActive(true);
  // Brings up the world boss entry as well, with ten minutes on its clock.
  hud.worldBoss->Show(false, false, TimeSpan::FromSeconds(600));
  hud.OnUpdate();

  std::vector<Ptr<Widget>> entries;
  // PressScale marks what reacts to touch. Widgets that are disabled or fully transparent are left
  // out, since they take up no visible place.
  for (auto& button : hud.object->AllBelow<PressScale>())
    if (auto widget = button->object->Get<Widget>(); widget->IsEnabled() && widget->Alpha() > 0)
      entries.push_back(widget);
  // Makes sure that enough entries were found; with an empty list the loops below would pass
  // without checking a single pair.
  ASSERT_GT(entries.size(), 28u);
  // Compares the centres of each pair in the HUD's own coordinates, so the scale of the screen
  // doesn't matter. Entries 40 apart both ways are about 57 from each other and pass, while 50 in
  // a straight line is too close.
  for (auto& a : entries)
    for (auto& b : entries)
      if (a != b)
        EXPECT_GE(Distance(hud.object->ToLocal(a->object->Position()), hud.object->ToLocal(b->object->Position())), 55)
            << a->object->name << " and " << b->object->name;
}

TEST(Hud, TheQuestArrowShowsWhetherTheListIsOpen) {
  RootHud world;
  world.Run(0.5f);
  auto arrow = world.hud["tweenclose"];
  // The starting direction is remembered and not assumed, so the test only asks that the arrow
  // turns with the list.
  const Flip open = arrow.Get<Sprite>()->Flipped();
  arrow.Click();
  world.Run(0.5f);
  EXPECT_NE(arrow.Get<Sprite>()->Flipped(), open);
  world.hud->DisableTeam();  // opens them
  // No frame passes in between: DisableTeam has to turn the arrow itself.
  EXPECT_EQ(arrow.Get<Sprite>()->Flipped(), open);
}

TEST(Hud, EndsFightingByItself) {
  RootHud world;
  world.hud->SetAutoHuntWork(true);
  EXPECT_TRUE(PLAYER::auto_hunt && world.hud->IsAutoHunt());
  // Resetting has to stop the hunt in PLAYER and on the HUD alike, and leave AutoCommitQuest on.
  PLAYER::ResetAuto(true);
  EXPECT_FALSE(PLAYER::auto_hunt || world.hud->IsAutoHunt());
  EXPECT_TRUE(PLAYER::AutoCommitQuest);
}

TEST(Hud, CostsNothingWhileNothingChanges) {
  RootHud world;
  // Lets everything that moves or is filled in at the start come to rest, because only a HUD at
  // rest is expected to allocate nothing.
  world.Run(3);
  // Without a working counter the zero below would prove nothing, so the test is skipped.
  if (!CountAllocations()) GTEST_SKIP();
  g_allocations = 0;
  // Calls the HUD's update directly, which keeps the allocations of the rest of the frame out of
  // the count.
  for (int i = 0; i < 10; ++i) world.hud->OnUpdate();
  EXPECT_EQ(g_allocations, 0);
}

TEST(HudCards, UpdatesNeverShowMoreHealthThanTheMaximum) {
  RootHud world;
  auto info = base::Make<Actor_Info>();
  info->name = "Ann";
  info->level = 12;
  info->hp = 90;
  info->nature.Set(NatureType::PRO_MAX_HP, 80);
  auto card = UI::CreateObjectItem<Widget_Hud_PVP>(UI::GetRoot());
  card->OnInit(info);
  Part part(card->object);
  // OnInit shows the numbers as they are given, even 90 of 80. OnInvalidate cuts them: 95 of 80
  // becomes 80.
  EXPECT_EQ(part["Label_hp"].Text(), "90 / 80");
  card->OnInvalidate(95, 80);
  EXPECT_EQ(part["Label_hp"].Text(), "80 / 80");

  auto plain = UI::CreateObjectItem<Widget_Hud>(UI::GetRoot());
  plain->OnInit("", "Bob", 7, 50, 100, true);
  Part other(plain->object);
  EXPECT_EQ(other["Label_level"].Text(), "7");
  plain->OnInvalidate(20, 100, 8);
  plain->OnUpdate();
  // Unlike the player's own card, this one drops to 20 / 100 in a single update, while the gauge
  // behind still holds the old 50 / 100.
  EXPECT_FLOAT_EQ(world.Gauge(other), 0.2f) << "a loss shows at once";
  EXPECT_FLOAT_EQ(world.Gauge(other, "Sprite_hpEffectGauge"), 0.5f);
}

TEST(Hud, ATouchedBuffSaysWhatItDoesUntilItEnds) {
  RootHud world;
  world.Table(R"(<idspace id="Buff"><row id="1" name="Heal" description="It heals" IsVisible="1" DurationTime="9"/>
             <row id="2" name="Guard" description="It guards" IsVisible="1" DurationTime="9"/></idspace>)");
  constexpr int Me = Zone::Me;
  // The last number of each buff is its time: Heal has 9 seconds and Guard 2, so Guard ends during
  // the run of two seconds below and Heal doesn't.
  world.Receive(PKS_ZC_CHARACTER_BUFF{.instance_id = Me, .buff_list = {{1, Me, 1, 1, Me, 9}, {2, Me, 2, 1, Me, 2}}});
  world.Frame(2);
  // Joins the text of all open messages. If a second touch left the first message standing, the
  // result would hold both texts and not match.
  const auto said = [] {
    std::string texts;
    for (auto& label : UI::GetGroupUIMSG()->AllBelow<Label>()) texts += label->Text();
    return texts;
  };
  const auto touch = [&](std::string_view buff) {
    world.hud["Widget_BuffList(Clone)"].Click(buff);
    world.Frame();
    return said();
  };
  EXPECT_EQ(touch("Heal"), "It heals");
  EXPECT_EQ(touch("Guard"), "It guards");
  world.Run(2);
  EXPECT_EQ(said(), "") << "its buff has ended";
  EXPECT_EQ(touch("Heal"), "It heals");
  // Heal still has time left after these 3.1 seconds, so here the message goes away by itself and
  // not because its buff has ended.
  world.Run(3.1f);
  EXPECT_EQ(said(), "");
}
