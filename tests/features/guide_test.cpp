// The tutorial guide: what it asks for, what may be touched meanwhile, and what the server remembers.
#include "actors/character_manager.h"
#include "actors/zone.h"
#include "app/steps.h"
#include "config/world_types.h"
#include "engine/platform/window.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "features/dungeons/dungeon_info.h"
#include "features/pet_tree/list_item_pet_tree_node.h"
#include "features/quests/guide_hook.h"
#include "features/quests/guide_manager.h"
#include "features/quests/panel_guide_mask.h"
#include "features/quests/quest_manager.h"
#include "features/quests/unlock_screens.h"
#include "hud/auto_hunt.h"
#include "net/messages/pets.h"
#include "net/messages/quests.h"
#include "notify/panel_advert.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/panel_stack.h"
#include "ui/screen_fit.h"
#include "ui/touch_lock.h"

namespace {

// Drives the tutorial guide from outside: rows go into a table, progress arrives as a server
// message, and hooks report what the player did. The fixture supplies screens, rows and a button
// named Bag; Begin feeds in the progress, and Pass alternates a world frame with
// GuideManager::Process, so most changes show after some rounds. The tests then look at where the
// button hangs, whether the guide holds the screens, which row is current and what was saved.
// GuideManager and PLAYER keep their state outside the fixture, which is why some tests clear it
// or put it back.
GuideCallBackWrapper bag, bagClose;
// One hook answers to two event keys, so bag.Done() can satisfy a step that waits for bag_click as
// well as one that waits for item_click. A row pairs its keys with its types by position: in row
// 11 bag_click goes with next and bag_close with close2.
const GuideKeys keys(bag, "bag_click|item_click"), closeKeys(bagClose, "bag_close");

// Guide 1 has two steps, rows 11 and 12, and leads on to guide 2, whose level of 99 keeps row 21
// waiting. Tests that need other rows call Guides again before Begin.
struct Guided : Zone {
  Guided() {
    PrepareScreens();
    Guides(R"(
      <row id="11" guide_id="1" step_id="0" next_guide="2" condition="level:5" event_key="bag_click|bag_close"
           event_type="next|close2" operation="Bag" mask="1" mask_mode="2" restart="1"/>
      <row id="12" guide_id="1" step_id="1" event_key="item_click" event_type="next" restart="1"/>
      <row id="21" guide_id="2" step_id="0" next_guide="0" condition="level:99" event_key="bag_click" event_type="next"/>)");
    button = Make<Sprite>("Bag", UI::GetRoot())->object;
    // The guide waits until its target can take a tap, so the button needs a size and a collider.
    button->Get<Sprite>()->SetSize(80, 80);
    button->Add<Collider>();
    // Being first among its siblings lets a test tell a button put back in its old place from one
    // appended at the end.
    button->SetIndex(0);
  }
  void Guides(const std::string& rows) {
    Table("<idspace id=\"Guide\">" + rows + "</idspace>");
    GuideManager::Load();
  }
  // The progress is a row number times ten plus flags in the last digit, so 110 means row 11 with
  // no flag set. The second that passes gives the guide time to lift its target.
  void Begin(int progress) {
    Receive(PKS_ZC_GUIDE_INFO{.GuideId = progress});
    GuideManager::Begin = true;
    Pass(1);
  }
  // Runs 30 rounds a second, so 0.5 gives 15. Process follows Frame in each round and so sees what
  // that frame changed.
  void Pass(float seconds) {
    for (int i = 0; i < seconds * 30; ++i) {
      Frame();
      GuideManager::Process();
    }
  }
  // Empties the queue of save messages, so the next call reports just what was saved since. Of
  // several saves the last one counts; -1 means there was none.
  int Saved() {
    int last = -1;
    while (auto saved = Sent<PKS_CZ_SAVE_GUIDE>()) last = saved->GuideId;
    return last;
  }
  Ref<Object> button;
};

}  // namespace

TEST(Guide, LetsThePlayerTouchWhatItAsksFor) {
  Guided world;
  world.Begin(110);
  auto mask = UI::GetPanel<Panel_GuideMask>();
  EXPECT_TRUE(mask->IsVisible());
  EXPECT_EQ(world.button->Parent(), mask->object);
  // The camera listens to the button's layer alone, so touches on other layers go nowhere while
  // the mask is up.
  EXPECT_EQ(EventCamera::All().front()->eventMask, 1 << world.button->Layer());
  EXPECT_TRUE(GuideManager::HoldsScreens());

  bag.Done();
  EXPECT_EQ(world.button->Parent(), UI::GetRoot());
  EXPECT_EQ(world.button->Index(), 0);  // and in its old place
  // Row 12 is current now, and 12 * 10 without flags makes 120.
  EXPECT_EQ(world.Saved(), 120);
  bag.Done();  // it waits for that no longer
  EXPECT_EQ(GuideManager::CurGuideID, 12);
  // Right after the change of step the hook did nothing, although item_click is among its keys.
  // Once 15 rounds have run, the same call completes row 12.
  world.Pass(0.5f);
  bag.Done();  // the same hook under its other name
  EXPECT_EQ(GuideManager::CurGuideID, 21);
  world.Pass(1);
  EXPECT_FALSE(GuideManager::HoldsScreens());  // not at this level
  EXPECT_FALSE(mask->IsVisible());
}

TEST(Guide, MakesWayForTheNewsOfAFeature) {
  Guided world;
  world.Begin(110);
  auto news = UI::SetVisiblePanel<Panel_MenuUnLock>(true);
  world.Pass(1);
  // The mask goes and the button returns to its place, yet the guide still holds the screens: it
  // is interrupted, not ended, and takes up the same step when the news is closed.
  EXPECT_FALSE(UI::IsPanelVisible<Panel_GuideMask>());
  EXPECT_EQ(world.button->Parent(), UI::GetRoot());
  EXPECT_TRUE(GuideManager::HoldsScreens());

  news->SetVisible(false);
  world.Pass(1);
  EXPECT_EQ(world.button->Parent(), UI::GetPanel<Panel_GuideMask>()->object);
  bag.Done();
  EXPECT_EQ(GuideManager::CurGuideID, 12);
}

TEST(Guide, SkippedInTheArenaLeavesNoMaskBehind) {
  Guided world;
  world.Begin(110);
  UI::CloseAllPanel(false);
  world.Pass(0.2f);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_GuideMask>()) << "the guide goes on there";
  GuideManager::OnSkip();
  // The recovery comes after the skip, so a mask that it brought back would show up in the last
  // check.
  UI::RecoverAll(false);
  world.Pass(0.2f);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_GuideMask>());
}

TEST(Guide, FollowsTheWindowsShape) {
  Guided world;
  // The operation is a path: Bag is looked for below Corner.
  world.Guides(R"(<row id="11" guide_id="1" step_id="0" next_guide="0" condition="level:5"
      event_key="bag_click" event_type="next" operation="Corner|Bag" mask="1" mask_mode="2" restart="1"/>)");
  auto corner = world.NewObject("Corner", UI::GetRoot());
  corner->SetLocalPosition({500, 0, 0});
  corner->Add<FollowsEdge>()->edge = Side::Right;
  // Keeping the local position puts the button exactly on the corner, with an offset of zero. The
  // last check expects that offset again once the guide has put it back.
  world.button->SetParent(corner, Parenting::KeepLocal);
  world.Begin(110);
  const float x = world.button->Position().x;
  // Widens the window to 7:3 at the same height, which moves the right edge outwards. The lifted
  // button hangs in the mask by then, so it has to follow a corner that is no longer its parent.
  Screen::SetResolution(Screen::Height() * 7 / 3, Screen::Height(), false);
  world.Pass(1);
  EXPECT_EQ(world.button->Parent(), UI::GetPanel<Panel_GuideMask>()->object);
  EXPECT_GT(world.button->Position().x, x);
  GuideManager::GuideDone();
  EXPECT_EQ(world.button->LocalPosition(), Vector3());
}

TEST(Guide, BeginsOnTheHudWhenNoWindowCoversIt) {
  Guided world;
  world.Guides(R"(
    <row id="11" guide_id="1" step_id="0" next_guide="0" event_key="bag_click" event_type="next" operation="Hud|Bag" restart="1"/>)");
  auto hud = world.Make<IPanel>("Hud", UI::GetRoot());
  hud->band = UI::Band::Fixed;
  world.button->SetParent(hud->object);
  auto advert = UI::SetVisiblePanel<Panel_Advert>(true);
  world.Begin(110);
  EXPECT_FALSE(GuideManager::HoldsScreens());
  EXPECT_EQ(world.button->Parent(), hud->object);
  // Closing the advert is enough: the guide keeps trying by itself and needs no new message from
  // the server.
  advert->SetVisible(false);
  world.Pass(1);
  EXPECT_TRUE(GuideManager::HoldsScreens());
}

TEST(Guide, BeginsWhenWhatItPointsAtTakesATap) {
  Guided world;
  UI::TouchLock lock;
  Ref<Object> cover;
  constexpr int Foe = 20;
  // Each entry can both set up its obstacle and take it away again. The world is shared by all
  // cases, so an obstacle left behind would spoil the ones after it.
  const struct {
    const char* what;
    std::function<void(bool)> keepsItAway;
  } cases[] = {
      {"hidden", [&](bool so) { world.button->SetActive(!so); }},
      {"switched off", [&](bool so) { world.button->Get<Collider>()->SetEnabled(!so); }},
      {"off the screen",
       [&](bool so) {
         world.button->SetLocalPosition({so ? 2000.0f : 0, 0, 0});
       }},
      {"covered",
       [&](bool so) {
         if (!so) return Destroy(cover.Get());
         auto above = world.Make<Sprite>("Cover", UI::GetRoot());
         // Larger and deeper than the button and with a collider of its own, so a tap on the
         // button's place lands on the cover.
         above->SetSize(200, 200);
         above->SetDepth(9);
         above->object->Add<Collider>();
         cover = above->object;
       }},
      {"locked", [&](bool so) { so ? lock.Take() : lock.Release(); }},
      {"in a dungeon",
       [](bool so) { PLAYER::DungeonModeInfo = so ? PLAYER::DungeonMode::Dungeon : PLAYER::DungeonMode::None; }},
      {"in a battle", [](bool so) { MapManager::PVPType = so ? Util::PVPType::Camp : Util::PVPType::None; }},
      {"on the hunt", [](bool so) { PLAYER::auto_hunt = so; }},
      {"beside a foe", [&](bool so) {
         so ? world.Spawn(Foe, {3, 0}) : CharacterManager::RemoveActor(Foe);
       }}};
  for (auto& [what, keepsItAway] : cases) {
    // Without this the guide begun in the case before would still hold the screens, and the first
    // check would fail.
    GuideManager::Clear();
    keepsItAway(true);
    world.Begin(110);
    EXPECT_FALSE(GuideManager::HoldsScreens()) << what;
    EXPECT_EQ(world.button->Parent(), UI::GetRoot()) << what;
    keepsItAway(false);
    world.Pass(0.1f);
    EXPECT_TRUE(GuideManager::HoldsScreens()) << "no longer " << what;
  }
}

TEST(Guide, WaitsUntilAVictoryIsOver) {
  Guided world;
  // Unlike the dungeon case above, this sets IsInDungeon and leaves DungeonModeInfo alone, so the
  // guide has to look at both.
  PLAYER::IsInDungeon = true;  // it is over, and the prizes are still to come
  world.Begin(110);
  EXPECT_FALSE(GuideManager::HoldsScreens());
  PLAYER::IsInDungeon = false;
  world.Pass(0.1f);
  EXPECT_TRUE(GuideManager::HoldsScreens());
}

TEST(Guide, ForADungeonWaitsUntilThePlayerIsInOne) {
  Guided world;
  world.Guides(R"(<row id="11" guide_id="1" step_id="0" next_guide="0" condition="starttype:2"
      event_key="bag_click" event_type="next" operation="Bag" restart="1"/>)");
  world.Begin(110);
  // An arrival outside a dungeon doesn't satisfy starttype:2. The second arrival, with the mode
  // set, begins the guide at once, without a round of Process.
  Arrival::Guides();
  world.Pass(0.1f);
  EXPECT_FALSE(GuideManager::HoldsScreens());
  PLAYER::DungeonModeInfo = PLAYER::DungeonMode::Dungeon;
  Arrival::Guides();
  EXPECT_TRUE(GuideManager::HoldsScreens());
  // The mode lives outside the world, so it is put back for the tests that follow.
  PLAYER::DungeonModeInfo = PLAYER::DungeonMode::None;
}

TEST(Guide, GoesBackAndCanBeSkipped) {
  Guided world;
  world.Begin(110);
  // There is no step before row 11, so going back stays on it.
  bagClose.Back(bagClose.BackStep);
  EXPECT_EQ(GuideManager::CurGuideID, 11);
  world.Pass(1);
  Part(UI::GetPanel<Panel_GuideMask>()->object).Click("Sprite_Skip");
  // A skip leaves out the rest of the guide: row 12 is passed over, too.
  EXPECT_EQ(GuideManager::CurGuideID, 21);
  EXPECT_EQ(world.Saved(), 210);
  GuideManager::OnSkip();
  EXPECT_TRUE(GuideManager::IsOver);
  // Guide 2 is the last, so skipping it ends everything: 21 * 10 plus 1, the flag for being over.
  EXPECT_EQ(world.Saved(), 211);
}

TEST(Guide, ResumesAfterAJourneyIfItsScreenIsThere) {
  Guided world;
  world.Guides(R"(
    <row id="11" guide_id="1" step_id="0" next_guide="0" event_key="bag_click" event_type="next" restart="1"/>
    <row id="12" guide_id="1" step_id="1" event_key="item_click" event_type="next" operation="Bag" restart="1"/>)");
  // The second round sends 110 again to start over from row 11. With its target active the guide
  // resumes at row 12; with the target hidden it falls back to the guide's first row.
  for (const bool isThere : {true, false}) {
    world.Begin(110);
    bag.Done();
    world.Pass(0.5f);
    ASSERT_EQ(GuideManager::CurGuideID, 12);
    GuideManager::LeaveZone();
    EXPECT_FALSE(UI::IsPanelVisible<Panel_GuideMask>());
    world.button->SetActive(isThere);
    Arrival::Guides();
    EXPECT_EQ(GuideManager::CurGuideID, isThere ? 12 : 11);
  }
}

TEST(Guide, ARedrawnListDoesntShowTheLiftedRowTwice) {
  Guided world;
  world.Begin(110);
  ASSERT_NE(world.button->Parent(), UI::GetRoot());
  auto anew = world.Make<Sprite>("Bag", UI::GetRoot())->object;
  // The list has made a new row while the old one hung in the mask. Putting the old one back would
  // show two, so it is destroyed, and the reference to it becomes empty.
  bag.Done();
  world.Frame();
  EXPECT_FALSE(world.button);
  EXPECT_TRUE(anew->Active());
}

TEST(Guide, FindsATargetThatWasMadeAnew) {
  Guided world;
  world.Begin(110);
  Destroy(world.button.Get());
  auto another = world.Make<Sprite>("Bag", UI::GetRoot())->object;
  world.Pass(1);
  EXPECT_EQ(another->Parent(), UI::GetPanel<Panel_GuideMask>()->object);
}

TEST(Guide, IsOverWithItsQuest) {
  Guided world;
  world.Table(R"(<idspace id="Quest"><row id="1002" Tag="1"/><row id="1003" Tag="1"/></idspace>)");
  world.Guides(R"(
      <row id="11" guide_id="1" step_id="0" next_guide="2" condition="quest:1002" event_key="bag_click" event_type="next" restart="1"/>
      <row id="21" guide_id="2" step_id="0" next_guide="0" condition="quest:1003" event_key="bag_click" event_type="next" restart="1"/>)");
  world.Begin(110);
  EXPECT_EQ(GuideManager::CurGuideID, 11) << "its quest is still to come";
  // Quest 1003 comes after 1002 in the table, so its arrival means that 1002 is done, even though
  // no message ever said so.
  QuestManager::UpdateQuest({.quest_id = 1003, .Tag = QuestTag::Main});
  world.Pass(0.1f);
  EXPECT_EQ(GuideManager::CurGuideID, 21) << "the quest was handed in before the guide began";
  EXPECT_TRUE(GuideManager::HoldsScreens());
}

TEST(Guide, OnceItIsOverNoQuestWaitsForIt) {
  Guided world;
  world.Guides(R"(
      <row id="11" guide_id="1" step_id="0" next_guide="0" condition="quest:1002" event_key="bag_click" event_type="next" restart="1"/>)");
  world.Begin(110);
  EXPECT_TRUE(GuideManager::WaitsForQuest(1002));
  GuideManager::OnSkip();
  EXPECT_FALSE(GuideManager::WaitsForQuest(1002));
}

TEST(Guide, IsSkippedWhenItsQuestIsDone) {
  Guided world;
  world.Table(R"(<idspace id="Quest"><row id="1002" Tag="1"/></idspace>)");
  world.Guides(R"(
      <row id="11" guide_id="1" step_id="0" next_guide="2" condition="quest:1002" event_key="bag_click|quest_check" event_type="next|pass"/>
      <row id="21" guide_id="2" step_id="0" next_guide="0" condition="level:99" event_key="bag_click" event_type="next"/>)");
  // Here the quest itself is reported complete. The pair quest_check and pass then carries the
  // guide over row 11 without a tap.
  QuestManager::UpdateQuest({.quest_id = 1002, .is_complete = true, .Tag = QuestTag::Main});
  world.Begin(110);
  EXPECT_EQ(GuideManager::CurGuideID, 21);
}

TEST(Guide, GoesOnWhereThePlayerLeftIt) {
  // In the last digit 1 stands for the guide being over and 2 for the raids: 213 sets both, 122
  // just the second. Row 12 goes back to row 11, the beginning of its guide. 210 counts as over
  // without its flag, and 0 has no row at all.
  struct {
    int saved, step;
    bool over, raids;
  } cases[] = {{120, 11, false, false},  // from its beginning
               {122, 11, false, true},
               {210, 21, true, false},  // can't begin anew: it was the last one
               {213, 21, true, true},
               {0, 0, true, false}};
  Guided world;
  for (auto& c : cases) {
    GuideManager::Clear();
    world.Receive(PKS_ZC_GUIDE_INFO{.GuideId = c.saved});
    EXPECT_EQ(GuideManager::CurGuideID, c.step) << c.saved;
    EXPECT_EQ(GuideManager::IsOver, c.over) << c.saved;
    EXPECT_EQ(GuideManager::RaidsOver, c.raids) << c.saved;
  }
}

TEST(Guide, LeavesOutWhatThePlayerHasDoneOrCantDo) {
  Guided world;  // its player is a knight, and wears nothing
  constexpr int Fox = 40001001;
  world.Receive(PKS_ZC_PET_LIST{.Pets = {{.Uid = 1, .TypeId = Fox, .Type = 1, .EquipIndex = 0}}});
  // Each of the first three rows pairs a check with pass, so one call of Begin runs through 11, 12
  // and 13 and stops at row 21, whose level isn't reached.
  world.Guides(R"(
    <row id="11" guide_id="1" step_id="0" next_guide="2" event_key="bag_click|job_check" event_type="next|pass" restart="1"/>
    <row id="12" guide_id="1" step_id="1" event_key="item_click|pet_check" event_type="next|pass" restart="1"/>
    <row id="13" guide_id="1" step_id="2" event_key="item_click|equip_check" event_type="next|pass" restart="1"/>
    <row id="21" guide_id="2" step_id="0" next_guide="0" condition="level:99" event_key="bag_click" event_type="next"/>)");
  world.Begin(110);
  EXPECT_EQ(GuideManager::CurGuideID, 21);
  EXPECT_FALSE(GuideManager::HoldsScreens());
}

TEST(Guide, CanPointAtTheSecondPetOfTheTree) {
  Guided world;
  world.Table(
      R"(<idspace id="Guide"><row id="11" guide_id="1" step_id="0" operation="Tree|Node|Texture_Icon"/></idspace>)");
  // The current step is built by hand, without GuideManager::Load, so that GetObtainPet can be
  // called directly on a tree that grows node by node.
  GuideManager::CurGuideInfo = ::Make<GuideInfo>();
  GuideStepInfo& step = GuideManager::CurGuideInfo->CurStep;
  step.row = DataListManager::inst.GetData("Guide", 11);
  auto tree = world.NewObject("Tree", UI::GetRoot());
  for (int nodes : {1, 2, 3}) {
    UI::CreateListItem<ListItem_PetTreeNode>(tree, {})->object->name = "Node";
    EXPECT_FALSE(GuideManager::GetObtainPet());
    // With one node there is no second pet and nothing is found. With two the target appears, and
    // with three there is still just one, so repeated calls don't pile up.
    ASSERT_EQ(step.OperationItem.Count(), nodes > 1 ? 1 : 0);
  }
  EXPECT_TRUE(step.OperationItem[0] == tree->Child(1)->Find("Texture_Icon"));
}
