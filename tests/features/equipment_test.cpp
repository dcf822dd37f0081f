// The screens on which pieces are made better, made, and offered.
#include "net/messages/equipment.h"
#include "features/recharge/vip_manager.h"

#include "app/steps.h"
#include "engine/controls/toggle.h"
#include "engine/platform/input_device.h"
#include "engine/world/collider.h"
#include "features/equipment/baptize.h"
#include "features/equipment/baptize_results.h"
#include "features/equipment/forge.h"
#include "features/equipment/inlay_page.h"
#include "features/equipment/panel_equip_combine.h"
#include "features/equipment/panel_equip_detail.h"
#include "features/equipment/panel_equip_forge.h"
#include "features/equipment/panel_equip_operation.h"
#include "features/equipment/quick_equip.h"
#include "features/equipment/quick_prompts.h"
#include "features/equipment/reinforce.h"
#include "features/equipment/strength_pages.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_package_new.h"
#include "features/items/panel_use_item.h"
#include "features/quests/guide_manager.h"
#include "net/messages/quests.h"
#include "net/requests/equipment.h"
#include "notify/red_event_manager.h"
#include "player/player_world.h"
#include "ui/panel_stack.h"

namespace {
// Fixture for the tests below: it loads the tables, and its helpers open the smithy, hand over
// pieces and play the server's part. Static state such as the VIP level and callbacks isn't
// rebuilt with the fixture, so a test that sets it has to put it back.
struct Smithy : testing::Test {
  // These numbers are the row ids of the Card table below, counted on from the given ones: Boots
  // is 101, HighBoots 104, Bar 403, BigRuby 411. Inserting a name in the middle shifts those after
  // it away from their rows.
  enum {
    Sword = 100,
    Boots,
    Hat,
    GoodBoots,
    HighBoots,
    Stone = 400,
    Powder,
    Ore,
    Bar,
    Ruby = 410,
    BigRuby,
    Potion = 500
  };
  PlayerWorld world;
  Smithy() {
    world.PrepareScreens();
    // The attributes that the wearable rows share. HighBoots is written out in full instead,
    // because its levelLimit has to be 99 where this says 1.
    const char* piece =
        "Type='4' IsVisible='1' Quality='2' Refine_Max_Lv='2' MaxRaiseStar='9' Time='1' sexLimit='2' "
        "jobLimit='0' levelLimit='1'";
    const char* material = "Type='2' IsVisible='1' Quality='1' pileMaxNum='99'";
    // ItemType of a wearable row is also the place where it is worn: 0 for the sword, 2 for the
    // hat, 5 for the three kinds of boots, which therefore compete with each other. Score ranks
    // them: 9 for GoodBoots, 99 for HighBoots, none for Boots.
    world.Table(
        Format("<idspace id='Card'><r id='100' ItemType='0' {0}/><r id='101' ItemType='5' {0}/>"
               "<r id='102' ItemType='2' {0}/><r id='103' ItemType='5' Score='9' {0}/>"
               "<r id='104' Type='4' ItemType='5' Score='99' IsVisible='1' Time='1' levelLimit='99'/><r id='400' "
               "ItemType='1' {1}/><r id='401' ItemType='1' {1}/>"
               "<r id='402' ItemType='1' {1}/><r id='403' ItemType='1' {1}/>"
               "<r id='410' ItemType='4' {1}/><r id='411' ItemType='4' {1}/>"
               "<r id='500' Type='3' ItemType='2' IsVisible='1' pileMaxNum='99'/></idspace>",
               piece, material));
    // The row is picked by the piece's present RefineLevel. From level 0 a step takes 100 gold,
    // two Stone and one Powder; from level 1 it takes nine Stone, which tests use to make a piece
    // unrefinable while only two are in the bag.
    world.Table(R"(<idspace id="EquipRefine"><r id="0" Cost="100" ItemID1="400" Num1="2" ItemID2="401" Num2="1"/>
      <r id="1" Cost="200" ItemID1="400" Num1="9" ItemID2="401" Num2="1"/><r id="2"/></idspace>)");
    world.Table(R"(<idspace id="ConstConfig"><r id="1" EnableGetMaterialLevel="99"/></idspace>)");
    world.Table(R"(<idspace id="EquipBaptize"><r id="1" COL="FFFFFF" Nature2="0:100"/></idspace>)");
    // The recipes form a chain: two Stone make an Ore for 200, and one Ore makes a Bar for 300, so
    // a Bar made from Stone costs 500 in all. Three Ruby make a BigRuby for 10.
    world.Table(R"(<idspace id="CardCombin"><r id="411" item_cnt="1" item1="410" count1="3" price="10"/>
      <r id="402" item_cnt="1" item1="400" count1="2" price="200"/>
      <r id="403" item_cnt="1" item1="402" count1="1" price="300"/></idspace>)");
  }
  // The tab is set on the panel before it is opened, so that the screen comes up on it.
  OpenScreen<Panel_EquipOperation> OpenTab(int tab) {
    UI::GetPanel<Panel_EquipOperation>()->EnterOnTab(tab);
    return world.Open<Panel_EquipOperation>();
  }
  // Puts on a sword with uid 1 whose sockets come from a server message. In the lists a jewel's id
  // is a filled socket, 0 an empty one and -1 one that has still to be bought.
  Shared<Share::CardInfo> WearWithSockets(List<int> normal, List<int> vip) {
    auto sword = world.Give(1, Sword, 1, 0);
    sword->BindMsg({.uid = 1,
                    .type_id = Sword,
                    .pileNum = 1,
                    .Strengthen = PKS_ZC_ITEM_STRENGTHEN{.Mosaics = normal, .VipMosaics = vip}});
    return sword;
  }
  // A roll with the given number of lines, which differ only in their first field, the index i.
  static PKS_ZC_BAPTIZE_NatureGrade Rolled(int grade, int lines = 3) {
    PKS_ZC_BAPTIZE_NatureGrade roll{.grade = grade};
    for (int i = 0; i < lines; ++i) roll.Natures.push_back({i, 2, 50});
    return roll;
  }
  // What the player puts on in the next seconds, as the server allows it.
  List<int> PutOn() {
    // Plays the server for 80 steps of 0.1 seconds, eight in all, and returns the type ids in the
    // order in which they were asked for. An empty list means that nothing was requested in that
    // time, which is how tests prove that a piece stays off.
    List<int> worn;
    for (int i = 0; i < 80; ++i) {
      world.Run(0.1f);
      // Sent takes the request out of the queue, so the same one isn't counted again in the next
      // step.
      const auto asked = world.Sent<PKS_CZ_CARD_EQUIP>();
      if (!asked) continue;
      const auto piece = PLAYER::GetCardByUID(asked->card_uid);
      worn.push_back(piece->type_id);
      // The answer has to arrive before the next step, since it is what marks the piece as worn
      // and lets the queue of offers move on. The place is the piece's own ItemType.
      world.Receive(PKS_ZC_CARD_EQUIP{
          .card_uid = piece->uid, .equip_index = piece->ItemType, .character_uid = 7, .card_type_id = piece->type_id});
    }
    return worn;
  }
  // Rows get 1 to 5 lines in turn, so ten rows have 1, 2, 3, 4, 5, 1, 2, 3, 4, 5 lines and the
  // sheet has to cope with uneven ones. The frame afterwards lets it react before the test looks.
  void ReceiveRolls(std::uint64_t uid, int grade, int rows) {
    PKS_ZC_EQUIP_BATPIZE_BATCH batch{.Result = 1, .ItemUid = uid};
    for (int i = 0; i < rows; ++i) batch.BaptizeNatureLst.push_back(Rolled(grade, 1 + i % 5));
    world.Receive(batch);
    world.Frame();
  }
};

// The first case has exactly what the step from level 0 takes: 100 gold and two Stone. The others
// each spoil one condition, the level or a single piece of gold.
TEST_F(Smithy, RefiningIsAskedForOnlyWithLevelGoldAndMaterials) {
  world.Give(1, Sword, 1, 0);
  auto stones = world.Give(10, Stone, 2);
  world.Give(11, Powder);
  const struct {
    int level, gold, stones;
    bool sent;
  } cases[] = {{30, 100, 2, true}, {0, 100, 2, false}, {30, 99, 2, false}};
  for (auto& with : cases) {
    world.info->level = with.level;
    world.Hold(CurrenciesType::GOLD, with.gold);
    stones->pileNum = with.stones;
    auto screen = OpenTab(Panel_EquipOperation::Refine);
    screen.Click("Sprite_SimpleReFine");
    auto sent = world.Sent<PKS_CZ_EQUIP_STRENGTHEN>();
    EXPECT_EQ(sent && sent->IsCostAll && sent->ItemUid == 1, with.sent) << with.level << " " << with.gold;
    // Time passes and the panels close, so that the next case opens the screen afresh instead of
    // meeting what the last tap left behind.
    world.Run(6);
    UI::CloseAllPanel(false);
  }
  stones->pileNum = 1;
  world.Give(12, Stone, 50);
  EXPECT_FALSE(OpenTab(Panel_EquipOperation::Refine)["Sprite_ReFine"].Get<Collider>()->IsEnabled())
      << "only the first stack counts";
}

// Level and materials suffice and only gold is lacking, so the tap can't refine anything. The
// guide step must count as done all the same, or a player without gold would be stuck in it.
TEST_F(Smithy, TheRefiningGuideReleasesPlayersOutOfGold) {
  world.Give(1, Sword, 1, 0);
  world.Give(10, Stone, 2);
  world.Give(11, Powder);
  world.info->level = 30;
  world.Hold(CurrenciesType::GOLD, 0);
  // Static, so that the callback can count without capturing anything.
  static int done = 0;
  ListItem_EquipRefine::GuideDoneList.Done = [] { ++done; };
  OpenTab(Panel_EquipOperation::Refine).Click("Sprite_ReFine");
  // The callback is a static member and would go on counting in later tests.
  ListItem_EquipRefine::GuideDoneList.Done = nullptr;
  EXPECT_EQ(done, 1);
}

// The screen may leave a piece by itself only after the player has asked something of it and it
// can't be refined further. The test walks through the states around that rule: chosen, refined,
// moved on, returned to, and another tab.
TEST_F(Smithy, AfterRefiningAnotherRefinablePieceIsChosen) {
  auto sword = world.Give(1, Sword, 1, 0), boots = world.Give(2, Boots, 1, 5);
  world.Give(10, Stone, 2);
  world.Give(11, Powder);
  world.Hold(CurrenciesType::GOLD, 1000);
  RedEventManager::Init();
  // Both routes by which a change reaches the screen, the direct call and the raised event,
  // followed by 0.6 seconds for a delayed reaction.
  const auto news = [&] {  // of items or gold
    UI::GetPanel<Panel_EquipOperation>()->UpdateEquip();
    RedEventManager::Raise(RedEvent::Card);
    world.Run(0.6f);
  };
  boots->RefineLevel = 1;  // its next step takes nine stones
  // The current card is set to something that can't be refined, so the screen can only have found
  // the boots through the uid given to EnterFromEquipDetail.
  PLAYER::curCard = world.Give(12, Powder);
  UI::GetPanel<Panel_EquipOperation>()->EnterFromEquipDetail(2);
  auto screen = world.Open<Panel_EquipOperation>();
  news();
  EXPECT_EQ(screen->CurCard(), boots) << "the player has chosen it, and asked for nothing yet";

  screen->FocusOn(*sword);
  screen.Click("Sprite_ReFine");
  EXPECT_EQ(world.Sent<PKS_CZ_EQUIP_STRENGTHEN>().value().ItemUid, 1u);
  // Stands for the server's result. The sword is now at level 1 and would need nine Stone, the
  // boots are at level 0 and need two, and two are in the bag, so the boots are the piece to go on
  // to.
  std::swap(sword->RefineLevel, boots->RefineLevel);
  world.Receive(PKS_ZC_EQUIP_STRENGTHEN{});
  news();
  EXPECT_EQ(screen->CurCard(), boots);
  // Comes directly after the move to the boots. The button has stayed under the finger while the
  // piece behind it changed, so this tap must not spend materials on the boots.
  screen["Sprite_ReFine"].TapOn();
  EXPECT_FALSE(world.Sent<PKS_CZ_EQUIP_STRENGTHEN>()) << "who taps on means the sword";
  screen->FocusOn(*sword);
  news();
  EXPECT_EQ(screen->CurCard(), sword) << "the player has come back to it";

  // Marks the sword as worked on without sending a request. That alone frees the screen to go on
  // to the boots at the next news, where before it stayed.
  screen->WorksOnPiece();
  news();
  EXPECT_EQ(screen->CurCard(), boots);
  screen["tabGroup/Tab3"].Get<Toggle>()->SetValue(true);
  EXPECT_EQ(screen->CurCard(), sword) << "for another page, nobody has chosen the boots";
}

// The two ordinary sockets show at each VIP level tested. Those for VIPs need level 1 and level 3
// by the table, so at 0 neither shows, not even the one with a jewel in it.
TEST_F(Smithy, SocketsForVipsAreShownAndSoldByVipLevel) {
  using enum SocketLine::Kind;
  world.Table(R"(<idspace id="PunchExchangeRate"><r id="1" VipLevel="1"/><r id="2" VipLevel="3"/></idspace>)");
  auto sword = WearWithSockets({Ruby, 0}, {Ruby, -1});
  const auto kinds = [&](int vip) {
    std::vector<SocketLine::Kind> all;
    for (auto& line : SocketsOf(*sword, vip)) all.push_back(line.kind);
    return all;
  };
  EXPECT_EQ(kinds(0), (std::vector{Socket, Socket}));
  // Level 2 opens the first VIP socket. The second isn't bought and needs level 3, so it is only
  // announced; at level 3 the same line turns into an offer.
  EXPECT_EQ(kinds(2), (std::vector{Socket, Socket, Socket, Tip}));
  EXPECT_EQ(kinds(3), (std::vector{Socket, Socket, Socket, ForSale}));
  // The index counts within the VIP sockets: the line is the fourth on the screen, but the second
  // of its list.
  EXPECT_EQ(SocketsOf(*sword, 3).back().index, 1);
}

// Both pieces have a socket for sale in the second row, so after the screen goes on, the same spot
// sells a socket of another piece. Taps there are ignored until the player has paused.
TEST_F(Smithy, TappingOnBuysNoSocketForTheNextPiece) {
  world.Table(R"(<idspace id="PunchExchangeRate"><r id="1" VipLevel="1" VolumeCost="100"/></idspace>)");
  world.Hold(CurrenciesType::Diamond, 500);
  VIPManager::VIPLevel = 1;
  WearWithSockets({Ruby}, {-1});
  auto boots = world.Give(2, Boots, 1, 5);
  boots->BindMsg({.uid = 2,
                  .type_id = Boots,
                  .pileNum = 1,
                  .Strengthen = PKS_ZC_ITEM_STRENGTHEN{.Mosaics = {Ruby}, .VipMosaics = {-1}}});
  auto screen = OpenTab(Panel_EquipOperation::Inlay);
  // Waits, taps the socket for sale and reports whether the question about buying came up. It is
  // answered with No, so that nothing is bought and the box doesn't lie over the next tap.
  const auto isAsked = [&](float pause) {
    world.Run(pause);
    Part(screen["SV1"]["Grid"]->Child(1)).TapOn();
    world.Frame();
    const bool isOpen = world.ui.Has("Panel_MessageBoxInfo1(Clone)");
    if (isOpen) world.ui["Panel_MessageBoxInfo1(Clone)"].Click("Button_No");
    return isOpen;
  };
  EXPECT_TRUE(isAsked(1) && isAsked(0.9f)) << "as often as one likes";
  screen->GoOnTo(*boots);
  // The second tap comes a whole second after the move and is still refused, though 0.9 seconds
  // were enough on one piece: tapping on prolongs the wait. Only a pause of 1.1 seconds without
  // taps ends it.
  EXPECT_FALSE(isAsked(0.5f) || isAsked(0.5f));
  EXPECT_TRUE(isAsked(1.1f));
  // The level is static and would carry over into other tests.
  VIPManager::VIPLevel = 0;
}

// The index of the socket being filled must not be cleared in the middle of UpdateEquip's frame,
// because other code running in that frame may still ask for it. It goes back to -1, meaning none,
// in the frames that follow.
TEST_F(Smithy, TheSocketBeingFilledIsKnownThroughoutAFrame) {
  WearWithSockets({0, 0}, {});
  auto screen = OpenTab(Panel_EquipOperation::Inlay);
  auto page = screen.Get<InlayPage>();
  page->JewelScrollIndex = 1;
  screen->UpdateEquip();  // the jewel has left the bag
  EXPECT_EQ(page->JewelScrollIndex, 1);
  world.Frame(2);
  EXPECT_EQ(page->JewelScrollIndex, -1);
}

// A perfect line would be lost by rolling again, so taps are held back for a moment after one
// appears. Ordinary results can be rolled away quickly.
TEST_F(Smithy, RollingOnPausesAtAPerfectLine) {
  auto sword = world.Give(1, Sword, 1, 0);
  world.Table(R"(<idspace id="EquipBaptizeCost"><r id="1" Lock0="400:1:10" Lock1="400:2:20"/></idspace>)");
  world.Give(10, Stone, 99);
  // The upper end of the range 0:100 that the fixture's EquipBaptize table gives for nature 2,
  // which is the nature of the lines from Rolled.
  constexpr int Best = 100;
  sword->baptizeList = {Rolled(1)};
  auto screen = OpenTab(Panel_EquipOperation::Baptize);
  const auto rolls = [&](int value, float pause) {  // what comes out
    world.Run(pause);
    screen["Sprite_BaptizeOne"].TapOn();
    if (!world.Sent<PKS_CZ_EQUIP_BATPIZE>()) return false;
    // The reply carries only a result and the uid, so the new value has to be on the card before
    // it is delivered. The screen reads the roll from there.
    sword->baptizeList[0].Natures[0].value = value;
    world.Receive(PKS_ZC_EQUIP_BATPIZE{.Result = 1, .ItemUid = 1});
    return true;
  };
  EXPECT_TRUE(rolls(50, 1.1f) && rolls(60, 0.5f) && rolls(Best, 0.5f));
  // Refused at 0.6 and 1.2 seconds after the perfect roll; the tap at 1.8 goes through. Refused
  // taps don't prolong this wait, unlike the one for sockets.
  EXPECT_FALSE(rolls(50, 0.6f) || rolls(50, 0.6f));
  EXPECT_TRUE(rolls(Best, 0.6f)) << "it has been seen";
  EXPECT_FALSE(rolls(50, 0.5f)) << "and so has to be the next one";
  // Locks the first line, the one that rolls changes. It can't be lost any more, so being perfect
  // must no longer slow the player down.
  Part(screen["Baptize/Group"]->Child(0)).Click();
  EXPECT_TRUE(rolls(Best, 1) && rolls(Best, 0.5f) && rolls(Best, 0.5f)) << "a locked one stays";
}

// A piece that the screen has gone on to by itself isn't the player's choice, and another tab goes
// back to the chosen one. Tapping its row makes it the choice, even though it is already the
// current piece.
TEST_F(Smithy, AnotherTabReturnsToThePlayersChosenPiece) {
  const auto sword = world.Give(1, Sword, 1, 0), boots = world.Give(2, Boots, 1, 5);
  auto screen = OpenTab(Panel_EquipOperation::Refine);
  screen->WorksOnPiece();
  screen->GoOnTo(*boots);
  screen["tabGroup/Tab4"].Click();
  EXPECT_EQ(screen->CurCard(), sword);
  // The rounds build on each other: the first starts with the sword chosen and ends with the
  // boots, the second goes back the other way.
  for (const auto& piece : {sword, boots}) {  // the player taps the one that the screen has gone on to
    screen["tabGroup/Tab1"].Get<Toggle>()->SetValue(true);
    screen->WorksOnPiece();
    const auto other = piece == sword ? boots : sword;
    screen->GoOnTo(*other);
    // Leaves time between the screen's own move and the tap, so that the tap counts as meant.
    world.Run(1);
    for (auto& row : screen["ScrollView/Grid"].object->AllBelow<ListItem_ItemDetail>())
      if (row->Card() == other) Part(row->object).Click();
    screen["tabGroup/Tab4"].Get<Toggle>()->SetValue(true);
    EXPECT_EQ(screen->CurCard(), other);
  }
}

TEST_F(Smithy, TenResultsOfAnyShapeAreShownOrDropped) {
  world.Give(1, Sword, 1, 0)->baptizeList = {Rolled(1)};
  // Batches that must not open the sheet: for a uid that the player doesn't own, for grade 2 and
  // grade 0 where the sword only has grade 1, and without any rows.
  for (auto [uid, grade, rows] : {std::tuple{9u, 1, 10}, {1u, 2, 10}, {1u, 0, 10}, {1u, 1, 0}}) {
    ReceiveRolls(uid, grade, rows);
    EXPECT_FALSE(UI::IsPanelVisible<Panel_BaptizeTenResult>()) << uid << " " << grade << " " << rows;
  }
  // More than ten rows are accepted as well, and the tenth can still be chosen.
  ReceiveRolls(1, 1, 14);
  Part sheet = UI::GetPanel<Panel_BaptizeTenResult>()->object;
  sheet.Click("Sprite_Save");
  EXPECT_FALSE(world.Sent<PKS_CZ_EQUIP_BATPIZE_CHOOSE>()) << "none is chosen";
  Part(sheet["Grid"]->Child(9)).Click();
  sheet.Click("Sprite_Save");
  // The choice is sent as an index from 0, so the tenth row is 9.
  EXPECT_EQ(world.Sent<PKS_CZ_EQUIP_BATPIZE_CHOOSE>().value().num, 9);
  EXPECT_FALSE(PLAYER::isNeedToShowTenBaptize);
}

// Results that haven't been chosen or discarded come back with the tab after the panels were
// closed. They belong to one character, though, and must not turn up for the next.
TEST_F(Smithy, TenResultsOutliveTheBackKeyButNotTheCharacter) {
  world.Give(1, Sword, 1, 0)->baptizeList = {Rolled(1)};
  const auto comeBack = [&] {
    UI::CloseAllPanel(false);
    OpenTab(Panel_EquipOperation::Baptize);
    return UI::IsPanelVisible<Panel_BaptizeTenResult>();
  };
  ReceiveRolls(1, 1, 10);
  EXPECT_TRUE(comeBack());
  // An entry is put in first, so that finding the list empty at the end proves that
  // CharacterEnd::Equipment has cleared it.
  PLAYER::ReInforceInven.Set(1, {});
  CharacterEnd::Equipment();
  EXPECT_FALSE(comeBack());
  EXPECT_TRUE(PLAYER::ReInforceInven.Empty());
}

// Keeping a row leaves the sheet open after the server's answer; discarding sends -1 and closes it
// for good. The kept round comes first, so the second batch arrives on a sheet that is still open.
TEST_F(Smithy, TenDiscardedResultsStayClosed) {
  world.Give(1, Sword, 1, 0)->baptizeList = {Rolled(1)};
  for (const bool isKept : {true, false}) {
    ReceiveRolls(1, 1, 10);
    const Part sheet = UI::GetPanel<Panel_BaptizeTenResult>()->object;
    world.Run(0.5f);
    if (isKept) Part(sheet["Grid"]->Child(2)).Click();
    sheet.Click(isKept ? "Sprite_Save" : "Sprite_Close");
    world.Run(0.5f);
    if (!isKept) world.ui.Click("Button_Yes");
    EXPECT_EQ(world.Sent<PKS_CZ_EQUIP_BATPIZE_CHOOSE>()->num, isKept ? 2 : -1);
    world.Receive(PKS_ZC_EQUIP_BATPIZE_CHOOSE{.Result = 1, .ItemUid = 1, .grade = 1});
    EXPECT_EQ(sheet.Shown(), isKept);
  }
}

// StepAside hides the sheet for another screen and returns the function that brings it back. The
// buttons must work afterwards as if it had stayed.
TEST_F(Smithy, TenResultsCanBeChosenAfterAVisitToTheShop) {
  world.Give(1, Sword, 1, 0)->baptizeList = {Rolled(1)};
  for (const bool isKept : {true, false}) {
    ReceiveRolls(1, 1, 10);
    auto screen = UI::GetPanel<Panel_BaptizeTenResult>();
    const auto comeBack = screen->StepAside();
    comeBack();
    world.Run(0.5f);
    const Part sheet = screen->object;
    if (isKept) Part(sheet["Grid"]->Child(2)).Click();
    sheet.Click(isKept ? "Sprite_Save" : "Sprite_Close");
    world.Run(0.5f);
    if (!isKept) world.ui.Click("Button_Yes");
    const auto answer = world.Sent<PKS_CZ_EQUIP_BATPIZE_CHOOSE>();
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->num, isKept ? 2 : -1);
    // No answer from the server is delivered here, so a discarded sheet has to close as soon as
    // the player confirms.
    EXPECT_EQ(sheet.Shown(), isKept);
  }
}

// The player agreed to lose the old results, not these.
TEST_F(Smithy, TenNewResultsCloseQuestionsAboutTheOldOnes) {
  // Both buttons first ask whether the present results may be lost. If a new batch arrives
  // meanwhile, the question has to go, since a Yes would now throw away rows that the player
  // hasn't seen.
  world.Give(1, Sword, 1, 0)->baptizeList = {Rolled(1)};
  world.Give(10, Stone, 99);
  ReceiveRolls(1, 1, 10);
  const Part sheet = UI::GetPanel<Panel_BaptizeTenResult>()->object;
  for (auto [button, question] :
       {std::pair{"Sprite_TenAgain", "Panel_SaveBaptizeResult(Clone)"}, {"Sprite_Close", "Panel_MessageBox(Clone)"}}) {
    sheet.Click(button);
    world.Run(0.5f);
    EXPECT_TRUE(world.ui[question].Shown());
    ReceiveRolls(1, 1, 10);
    // The question may have been destroyed or merely hidden; either will do.
    EXPECT_FALSE(world.ui.Has(question) && world.ui[question].Shown()) << question;
  }
}

// A jewel is made as often as the bag allows, other items one at a time with their missing
// ingredients made on the way.
TEST_F(Smithy, CombiningAsksForOneItemOrForAllJewels) {
  const auto open = [&](int item) {
    UI::GetPanel<Panel_EquipCombine>()->GoTo(1, item);
    return world.Open<Panel_EquipCombine>();
  };
  const auto asked = [&] {
    auto sent = world.Sent<PKS_CZ_ITEM_COMBIN>().value();
    return std::pair(sent.TypeId, sent.Number);
  };
  // The stacks are added up: 4 + 3 = 7 Ruby, three for each BigRuby, give two with one left over.
  world.Give(10, Ruby, 4);
  world.Give(11, Ruby, 3);
  open(BigRuby).Click("Sprite_Btn");
  EXPECT_EQ(asked(), std::pair(int{BigRuby}, 2));

  EXPECT_EQ(open(Bar)["Label_CostVal"].Text(), "300") << "nothing to make it of";
  // Two Stone make the missing Ore for 200, and the Bar itself costs 300. With 499 gold the sum of
  // 500 is just out of reach.
  world.Give(12, Stone, 2);
  world.Hold(CurrenciesType::GOLD, 499);
  EXPECT_EQ(open(Bar)["Label_Cost"].Text(), "NeedCost");
  world.Hold(CurrenciesType::GOLD, 500);
  auto screen = open(Bar);
  EXPECT_EQ(screen["Label_CostVal"].Text(), "500") << "with the ore on the way";
  screen.Click("Sprite_CombineEnable");
  EXPECT_EQ(asked(), std::pair(int{Bar}, 1));
}

// Cells of the bag are reused: the one that opened the tooltip shows the boots by the time Sell is
// tapped. The tooltip has to keep the piece itself instead of asking the cell.
TEST_F(Smithy, ATooltipSellsThePieceThatItOpenedWith) {
  auto cell = UI::CreateListItem<ListItem_ItemNew>(world.NewObject("bag"), {});
  cell->Init(world.Give(1, Sword), false, true, false);
  auto tooltip = world.Open<Panel_EquipDetail>();
  tooltip->Init(cell, {1, -1}, true, false);
  cell->Init(world.Give(2, Boots), false, true, false);
  world.Frame();
  tooltip.Click("Sprite_Sell");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_SELL>().value().Uids[0], 1u);
  // A removal message left at its defaults doesn't name the piece shown, so the tooltip must stay.
  world.Receive(PKS_ZC_CARD_REMOVE{});
  EXPECT_TRUE(tooltip.Shown());
}

TEST_F(Smithy, ABadgeThatWasPutAsideCanBePutOnAgain) {
  // Loads the sword's row anew with ItemType 10. At place 10 it is worn and has no button for
  // putting it on; at -1 it lies in the bag and has one.
  world.Table("<idspace id='Card'><r id='100' Type='4' ItemType='10' IsVisible='1'/></idspace>");
  for (const int place : {10, -1}) {
    auto cell = UI::CreateListItem<ListItem_ItemNew>(world.NewObject("bag"), {});
    cell->Init(world.Give(1, Sword, 1, place), false, true, false);
    auto tooltip = world.Open<Panel_EquipDetail>();
    tooltip->Init(cell, {1, -1}, true, false);
    EXPECT_EQ(tooltip["Sprite_Equip"].Shown(), place < 0);
    tooltip->SetVisible(false);
  }
}

TEST_F(Smithy, AForgeThatHasSucceededTakesNoSecondTap) {
  // The row's id is the type of the result, 101 for Boots. The 50 gold given below pay for exactly
  // one piece.
  world.Table(R"(<idspace id="EquipForge">
    <r id="101" item1="400" count1="1" item2="401" count2="1" item3="402" count3="1" price="50"/></idspace>)");
  for (int material : {Stone, Powder, Ore}) world.Give(static_cast<std::uint64_t>(material), material);
  world.Hold(CurrenciesType::GOLD, 50);
  auto forge = world.Open<Panel_EquipForge>();
  forge->Init(PLAYER::GetCardsFromMaterial(Stone).At(Stone));
  forge.Click("Sprite_Forge");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_FORGE>().value().TypeId, Boots);
  world.Receive(PKS_ZC_ITEM_FORGE{.item = PKS_ZC_ITEM{.type_id = Boots}});
  EXPECT_FALSE(forge["Sprite_Forge"].Get<Collider>()->IsEnabled());
  // After success the window closes by itself, and until then its button stays disabled.
  world.Run(2.3f);
  EXPECT_FALSE(forge.Shown());
}

// One piece takes two Ore and three are in the bag. Down to two the offer holds; at one it can't
// be fulfilled and has to vanish by itself.
TEST_F(Smithy, TheOfferToForgeEndsWithItsMaterials) {
  world.Table(R"(<idspace id="EquipForge">
    <r id="101" item1="400" count1="1" item2="401" count2="1" item3="402" count3="2" price="50"/></idspace>)");
  world.Give(1, Stone);
  world.Give(2, Powder);
  PLAYER::matForgeList = {world.Give(3, Ore, 3)};
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem);
  for (const auto& [left, isOffered] : {std::pair(2, true), {1, false}}) {
    world.Receive(PKS_ZC_ITEM_UPDATE{.items_list = {{.uid = 3, .type_id = Ore, .equip_index = -1, .pileNum = left}}});
    world.Run(0.5f);
    EXPECT_EQ(UI::IsPanelVisible<Panel_ForgeFast>(), isOffered);
  }
}

TEST_F(Smithy, TappingOnDoesntCloseTheForgeJustOpened) {
  world.Table(R"(<idspace id="EquipForge">
    <r id="101" item1="400" count1="1" item2="401" count2="1" item3="402" count3="1" price="50"/></idspace>)");
  world.Give(1, Stone);
  world.Give(2, Powder);
  PLAYER::matForgeList = {world.Give(3, Ore)};
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem);
  world.Run(2);
  // The spot is read once, while the offer shows. Later taps go to the same pixel whatever lies
  // there, as a finger would that keeps tapping after the forge has opened.
  const Vector2 place = Part(UI::FindPanel("Panel_ForgeFast")->object)["Sprite_Equip"].Pixel();
  const auto tap = [&](float pause) {
    world.TapAt(place, pause);
    return UI::IsPanelVisible<Panel_EquipForge>();
  };
  EXPECT_TRUE(tap(0.5f) && tap(0.5f) && tap(1.2f)) << "the offer lay beside it, and has gone";
  EXPECT_FALSE(tap(1.2f)) << "after a pause it is meant";
}

// An offer that is left alone runs out, then the bag opens and the pieces go on one after another
// as the server confirms them.
TEST_F(Smithy, AllBetterPiecesArePutOnInOneVisitToTheBag) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem,
                        {world.Give(1, Sword), world.Give(2, Boots), world.Give(3, Hat)});
  world.Run(2.5f);
  ASSERT_TRUE(UI::IsPanelVisible<Panel_PackageNew>()) << "where it is seen";
  EXPECT_EQ(PutOn(), (List<int>{Sword, Boots, Hat}));
  EXPECT_FALSE(UI::IsPanelVisible<Panel_EquipFast>());
  UI::HidePanel<Panel_PackageNew>();
  // With nothing left to put on, the bag must not come up a second time.
  world.Run(5);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_PackageNew>());
}

// Closing the bag cuts short what the player watches, not the requests: both pieces are still
// asked for.
TEST_F(Smithy, ClosingTheBagEarlyStillPutsEverythingOn) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword), world.Give(2, Boots)});
  world.Run(2.5f);
  UI::GetPanel<Panel_PackageNew>()->OnButtonClose();
  EXPECT_EQ(PutOn(), (List<int>{Sword, Boots}));
  EXPECT_FALSE(UI::IsPanelVisible<Panel_EquipFast>());
}

TEST_F(Smithy, ATouchSkipsTheAnimationOfPuttingPiecesOn) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword), world.Give(2, Boots)});
  world.Run(2.5f);
  ASSERT_TRUE(UI::IsPanelVisible<Panel_PackageNew>());
  InputDevice::FeedTouch(0, TouchPhase::Began, {10, 10});
  world.Frame(3);
  InputDevice::FeedTouch(0, TouchPhase::Ended, {10, 10});
  // PutOn isn't used, so no answer arrives in between. Both requests must already be waiting, in
  // the order of the offers.
  for (const std::uint64_t piece : {1, 2}) {
    const auto asked = world.Sent<PKS_CZ_CARD_EQUIP>();
    EXPECT_TRUE(asked && asked->card_uid == piece) << piece;
  }
  EXPECT_TRUE(UI::IsPanelVisible<Panel_PackageNew>());
  EXPECT_FALSE(UI::IsPanelVisible("Panel_GuideMask")) << "the bag takes touches again";
}

TEST_F(Smithy, TheBestOfSeveralPiecesForOnePlaceIsPutOn) {
  // The pieces arrive one by one, with the wanted one neither first nor last, so the result can't
  // come from the order. HighBoots has the best score, 99, but its levelLimit rules it out.
  for (auto& piece : {world.Give(1, Boots), world.Give(2, GoodBoots), world.Give(3, Boots), world.Give(4, HighBoots)})
    PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {piece});
  world.Run(2.5f);
  EXPECT_EQ(PutOn(), List<int>{GoodBoots}) << "the highest are for a higher level";
}

TEST_F(Smithy, AnOfferEndsOnceSomethingBetterIsWorn) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Boots), world.Give(2, Sword)});
  world.Run(0.5f);
  // Worn at place 5 from outside the queue. Boots would now be worse than what is there, so their
  // offer is dropped and the sword's moves up.
  world.Give(3, GoodBoots, 1, 5);
  world.Run(0.1f);
  EXPECT_EQ(UI::GetPanel<Panel_EquipFast>()->Offered()->type_id, Sword);
}

// The time of an offer must not end in a change that the player can't see. It waits for the window
// to close and then opens the bag as usual.
TEST_F(Smithy, NothingIsPutOnBehindAWindow) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword)});
  auto window = world.Open<Panel_EquipCombine>();
  world.Run(5);
  EXPECT_FALSE(world.Sent<PKS_CZ_CARD_EQUIP>() || UI::IsPanelVisible<Panel_PackageNew>());
  window->SetVisible(false);
  world.Run(3);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_PackageNew>());
}

// A touch that began before the bag opens would otherwise land on something in it. The bag waits
// as long as the finger is down and follows within half a second of its release.
TEST_F(Smithy, TheBagDoesNotComeUpUnderAFinger) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword)});
  world.Run(0.5f);
  InputDevice::FeedTouch(0, TouchPhase::Began, {10, 10});
  world.Run(5);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_PackageNew>());
  InputDevice::FeedTouch(0, TouchPhase::Ended, {10, 10});
  world.Run(0.5f);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_PackageNew>());
}

// A player who has opened the bag is busy there, so nothing is put on automatically. The offers
// stay visible and queued until it closes.
TEST_F(Smithy, ManyOffersWaitWhileTheBagIsOpen) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword), world.Give(2, Boots)});
  auto offer = UI::GetPanel<Panel_EquipFast>();
  auto bag = world.Open<Panel_PackageNew>();
  world.Run(10);
  EXPECT_FALSE(world.Sent<PKS_CZ_CARD_EQUIP>());
  EXPECT_EQ(PLAYER::fastList.size(), 2u);
  EXPECT_TRUE(offer->IsVisible());
  bag->SetVisible(false);
  world.Run(6);  // each has its time again, and is put on before the player's eyes
  EXPECT_TRUE(bag->IsVisible());
}

// What the player took off is offered back, but the offer has no time limit that ends in putting
// it on.
TEST_F(Smithy, ARemovedPieceIsOfferedButNotPutOnByItself) {
  auto sword = world.Give(1, Sword, 1, 0);
  PLAYER::UnEquip(1);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::UnEquip, {sword});
  world.Run(5);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_EquipFast>());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_PackageNew>());
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(2, Boots)});
  EXPECT_EQ(PutOn(), List<int>{Boots}) << "it blocks nothing";
  // The bag has to go before the sword's offer can show again; the offer has outlasted the boots
  // that went ahead of it.
  UI::HidePanel<Panel_PackageNew>();
  world.Frame();
  EXPECT_EQ(UI::GetPanel<Panel_EquipFast>()->Offered(), sword);
}

// The server reports a removal in two messages, here with the item update first. Seen alone, that
// looks like a piece that has become free to wear, and it must not be put on for that.
TEST_F(Smithy, ARemovedPieceStaysOffWhicheverNewsComesFirst) {
  world.Give(1, Sword, 1, 0);
  const PKS_ZC_ITEM_UPDATE changed{.items_list = {{.uid = 1, .type_id = Sword, .equip_index = -1, .pileNum = 1}}};
  world.Receive(changed);
  world.Receive(PKS_ZC_CARD_UNEQUIP{.card_uid = 1, .character_uid = 7});
  EXPECT_EQ(PutOn(), List<int>());
  EXPECT_TRUE(UI::IsPanelVisible<Panel_EquipFast>());
}

TEST_F(Smithy, ARemovedPieceStaysOffAfterALogin) {
  auto sword = world.Give(1, Sword);
  // What lies in the bag at login counts as taken off. Without this the sword would be put on as
  // soon as the offers start.
  PLAYER::RememberWhatIsOff();
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::OnLine);
  EXPECT_EQ(PutOn(), List<int>());
  EXPECT_TRUE(UI::IsPanelVisible<Panel_EquipFast>());
  UI::HidePanel<Panel_EquipFast>();
  // Pieces whose level limit has just been reached are treated as new, which overrides the memory
  // that they were off.
  PLAYER::CheckPackageFast(sword->levelLimit);
  EXPECT_EQ(PutOn(), List<int>{Sword}) << "a new level has opened it";
}

// The hat was taken off by the player and stays off even when it is passed in as a new item.
// Neither it nor the boots may hold up the sword behind them.
TEST_F(Smithy, APieceThatCantBePutOnGivesWayToTheNext) {
  auto hat = world.Give(1, Hat, 1, 2);
  PLAYER::UnEquip(1);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(2, HighBoots), hat, world.Give(3, Sword)});
  EXPECT_EQ(PutOn(), List<int>{Sword}) << "one is for a higher level, one was taken off";
}

// A piece to wear goes before items to use. The potions move back and stay in the list once; a
// second entry would offer them twice.
TEST_F(Smithy, AnOvertakenOfferComesOnceAfterTheOthers) {
  auto potions = world.Give(1, Potion, 5), sword = world.Give(2, Sword);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {potions, sword});
  world.Run(0.2f);
  EXPECT_EQ(UI::GetPanel<Panel_EquipFast>()->Offered(), sword);
  EXPECT_EQ(PLAYER::fastList, (PLAYER::CardList{sword, potions}));
}

// The window for using the potions is open when the sword arrives. The offer has to survive until
// the reply to the use has come.
TEST_F(Smithy, APieceGainedWhileUsingAnItemIsPutOnAfterwards) {
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Potion, 5)});
  world.Run(0.5f);
  UI::GetPanel<Panel_EquipFast>()->OnUseClick();
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(2, Sword)});
  world.Run(0.5f);
  UI::GetPanel<Panel_UseItem>()->OnClickUseSure();
  world.Receive(PKS_ZC_ITEM_USE{.TypeId = Potion, .InstanceId = 7});
  EXPECT_EQ(PutOn(), List<int>{Sword});
}

// The boots leave place 5 because the better pair takes it, not because the player took them off.
// They therefore don't count as removed and are put on by themselves once the better pair is gone.
TEST_F(Smithy, AReplacedPieceIsPutOnAgainOnceTheBetterOneIsGone) {
  auto boots = world.Give(1, Boots, 1, 5);
  world.Give(2, GoodBoots);
  world.Receive(PKS_ZC_CARD_EQUIP{.card_uid = 2, .equip_index = 5, .character_uid = 7, .card_type_id = GoodBoots});
  ASSERT_FALSE(boots->IsEquipped());
  PLAYER::RemoveCard(2);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::OnLine);
  EXPECT_EQ(PutOn(), List<int>{Boots});
}

TEST_F(Smithy, OffersWaitUntilNoWindowIsOpen) {
  auto window = world.Open<Panel_EquipCombine>();
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword)});
  world.Run(1);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_EquipFast>());
  window->SetVisible(false);
  world.Run(0.5f);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_EquipFast>());
}

// The weapon that a quest gives is worn before the guide leads to the fight that it is for.
TEST_F(Smithy, TheGuideAndOffersTakeTurns) {
  world.Table(R"(<idspace id="Guide"><row id="11" guide_id="1" step_id="0" next_guide="0" event_key="quest_click"
      event_type="next" restart="1"/></idspace>)");
  GuideManager::Load();
  // Frames and guide steps alternate at 30 a second, since world.Frame alone doesn't run the
  // guide.
  auto pass = [&](float seconds) {
    for (int i = 0; i < seconds * 30; ++i) {
      world.Frame();
      GuideManager::Process();
    }
  };
  // The window holds the offer back, so that offer and guide are both waiting when it closes. The
  // offer has to win.
  auto talk = world.Open<Panel_EquipCombine>();
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(1, Sword)});
  talk->SetVisible(false);
  world.Receive(PKS_ZC_GUIDE_INFO{.GuideId = 110});
  GuideManager::Begin = true;
  pass(1);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_EquipFast>());
  EXPECT_FALSE(GuideManager::HoldsScreens());
  pass(2);
  ASSERT_TRUE(UI::IsPanelVisible<Panel_PackageNew>()) << "the sword is put on there";
  UI::HidePanel<Panel_PackageNew>();
  pass(0.5f);
  EXPECT_TRUE(GuideManager::HoldsScreens());
  // Once the guide holds the screen the roles are reversed: the new piece waits in the queue until
  // Clear releases it.
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {world.Give(2, Boots)});
  pass(1);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_EquipFast>()) << "nobody could tap it";
  GuideManager::Clear();
  pass(1);
  EXPECT_TRUE(UI::IsPanelVisible<Panel_EquipFast>());
}

// The hero disappears in two steps, first the actor and then its info, while screens may still be
// open. Code that they call has to manage without either: no exception, and no request sent.
TEST_F(Smithy, ScreensOutlastTheHeroForAMoment) {
  auto sword = world.Give(1, Sword);
  CharacterManager::m_actor_list.Clear();  // it is on its way to another zone
  EXPECT_NO_THROW(Baptize::NextGradeConditions(*sword));
  CharacterManager::m_actorInfo_list.Clear();  // it has logged out
  EXPECT_FALSE(NET::GAME_REQ::EquipItem(1));
  EXPECT_FALSE(world.Sent<PKS_CZ_CARD_EQUIP>());
}

TEST_F(Smithy, InterruptedOffersResumeWithoutFinishedOnes) {
  auto sword = world.Give(1, Sword), boots = world.Give(2, Boots), hat = world.Give(3, Hat);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem, {sword, boots, hat});
  UI::CloseAllPanel(false);
  // Marks the sword as worn behind the queue's back. Calling CheckFastList without pieces resumes
  // the old queue and drops entries that are done; the boots, removed from the bag below, go the
  // same way.
  sword->equip_index = 0;
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem);
  EXPECT_EQ(PLAYER::fastList, (PLAYER::CardList{boots, hat}));
  UI::CloseAllPanel(false);
  PLAYER::RemoveCard(boots->uid);
  PLAYER::CheckFastList(PLAYER::QuickEquipMode::NewItem);
  EXPECT_EQ(PLAYER::fastList, PLAYER::CardList{hat});
}
}  // namespace
