// The screens of battle pets, with the server's answers.
#include <gtest/gtest.h>

#include "base/number.h"
#include "config/color.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "features/pets/panel_pet.h"
#include "features/pets/panel_pet_box_res.h"
#include "features/pets/panel_pet_detail.h"
#include "features/pets/panel_pet_hatch_preview.h"
#include "features/pets/panel_pet_level.h"
#include "features/pets/panel_pet_preview_new.h"
#include "features/pets/panel_pet_quality.h"
#include "features/pets/pet_chest.h"
#include "features/pets/pet_help.h"
#include "features/pets/pet_preview.h"
#include "features/pets/pet_widgets.h"
#include "features/pets_world.h"
#include "features/quests/fighting_pets.h"
#include "net/messages/character.h"
#include "player/power.h"
#include "temp_folder.h"
#include "ui/panel_stack.h"
#include "ui/text_format.h"

namespace {

// Walks through the battle pet screens as a player would, with the server's part played by hand:
// tap, look at the request, send the changed records and the answer, then read the screen. The
// helpers open a screen or check that it is visible, and let it settle before it is used. A good
// part of the tests is about time, such as animations that hold news back, taps that come too
// early and answers that are lost, so the seconds given to Run matter. Records arrive apart from
// answers, usually just before them, and the order is part of what is tested.
struct PetScreensWorld : PetsWorld {
  PetScreensWorld() {
    // The package folder was noted while the members were set up, before this call redirects the
    // folders. Files written by the game go into the temporary one, while tables can still be read
    // from the package.
    Folders::Use(device.path, device.path, package);
    PrepareScreens();
    // The xml delimiter is needed because the name ends in a bracket followed by a quote, which
    // would close a plain raw string.
    Table(R"xml(<idspace id="SkipPushUIStack"><row name="Panel_DungeonToast(Clone)"/></idspace>)xml");
    std::string effects;
    Resource::Read("XML/Client/UIEffect.xml", effects);
    Table(effects);
    Hold(CurrenciesType::GOLD, 100000);
    Hold(CurrenciesType::Diamond, 1000);
  }
  const std::string package = Folders::Package();
  TempFolder device;  // which remembers the first filling
  // Stores the mark that the first filling is done, for tests in which its requests and flights
  // would be in the way.
  void SkipFirstFilling() { PLAYER::SavePetHelpUnlock(); }
  Part Hub(int tab) {
    // Init comes before the screen opens, so that it comes up on the wanted tab.
    UI::GetPanel<Panel_Pet>()->Init(tab);
    return Settled(Open<Panel_Pet>());
  }
  Part Detail(int uid, int page) {
    // The uid must belong to a pet that the test has already handed out with Own or Change.
    UI::GetPanel<Panel_PetDetail>()->Init(PLAYER::GetPet(uid), page);
    return Settled(Open<Panel_PetDetail>());
  }
  Part Settled(Part screen) {
    Run(0.4f);
    return screen;
  }
  // A screen that isn't visible is reported by name, but the test goes on with its object, so
  // later failures may follow from this one.
  template <class Screen>
  Part Shown() {
    EXPECT_TRUE(UI::IsPanelVisible<Screen>()) << UI::NameOf<Screen>();
    return Settled(UI::GetPanel<Screen>()->object);
  }
  // The last toast, which is removed.
  std::string Toast() {
    constexpr std::string_view name = "Panel_DungeonToast(Clone)";
    const std::string text = ui.Has(name) && ui[name].Shown() ? ui[name].Text() : "";
    // Lets the toast run out so that the next call can't read it again. Asking for a toast
    // therefore costs two seconds of game time, and the text has to be copied first.
    Run(2);
    return text;
  }
  // Grids may keep spare cells that are switched off, so just the active ones count.
  static int Cells(const Part& grid) { return std::ranges::count_if(grid->Children(), &Object::Active); }
  static Part Cell(const Part& grid, int index) { return grid->Child(index); }
};

using Drawn = PKS_ZC_PET_TREASURE;

}  // namespace

// Two helper slots are open and three pets are owned, so the two of the highest grade are asked
// for, the best first.
TEST(PetScreens, TheFirstHelpersFlyToTheirSlotsWhileThePowerWaits) {
  PetScreensWorld world;
  world.Own({world.Record(1, world.kFox + 2), world.Record(2, world.kFox + 1), world.Record(3, world.kFox)});
  auto hub = world.Hub(Panel_Pet::ChestTab);
  EXPECT_EQ(world.Sent<PKS_CZ_PET_HELP>()->Uid, 1);
  EXPECT_EQ(world.Sent<PKS_CZ_PET_HELP>()->Uid, 2);
  EXPECT_FALSE(world.Sent<PKS_CZ_PET_HELP>());
  // Both records come in one change and with a single answer, yet on the screen the pets still
  // arrive one after the other.
  world.Change({world.Record(1, world.kFox + 2, {.help = 0}), world.Record(2, world.kFox + 1, {.help = 0})});
  world.Receive(PKS_ZC_PET_HELP{});
  // The new power comes while the pets are in flight. It is held back until the last has landed,
  // so that the number doesn't give the result away.
  world.Receive(PKS_ZC_POWER{.Power = 500});
  // A moment between the two landings: the first pet has its tag, the second is still on its way,
  // and the power is untouched.
  world.Run(4.5f);
  const Part list = hub["PageGroup/Page2/Scroll View/Table"];
  EXPECT_TRUE(world.Cell(list, 0)["HelpTag"].Shown());
  EXPECT_FALSE(world.Cell(list, 1)["HelpTag"].Shown());
  EXPECT_EQ(PLAYER::Power, 0);
  world.Run(1);
  EXPECT_TRUE(world.Cell(list, 1)["HelpTag"].Shown());
  EXPECT_TRUE(world.Cell(hub["Left/HelpScrollView/Grid"], 2)["Lock"].Shown());
  EXPECT_EQ(PLAYER::Power, 500);

  hub.Click("Sprite_Close");
  world.Own({world.Record(1, world.kFox)});
  EXPECT_TRUE(PLAYER::CheckPetHelpOpen());  // never again
}

TEST(PetScreens, TheFirstHelpersAreAskedForOnce) {
  PetScreensWorld world;
  world.Own({world.Record(1, world.kFox)});
  // The first visit asks. The second finds the request still open and keeps quiet, and after it
  // the server refuses. The third may therefore ask again.
  for (const bool asks : {true, false, true}) {
    auto hub = world.Hub(Panel_Pet::ChestTab);
    EXPECT_EQ(world.Sent<PKS_CZ_PET_HELP>().has_value(), asks);
    EXPECT_TRUE(PLAYER::isFirstInitPetHelp);
    hub.Click("Sprite_Close");
    if (!asks) world.Receive(PKS_ZC_PET_HELP{.Result = PKS_ZC_PET_HELP::RESULT::FAIL});
  }
  // The third request gets no answer at all. After half a minute it counts as lost, or the filling
  // would be stuck for good.
  world.Run(31);
  world.Hub(Panel_Pet::ChestTab);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_HELP>()) << "the answer was lost";
}

TEST(PetScreens, HelpersPutToRestAreNotAddedAgain) {
  // In the first round the filling is asked for here. In the second the pet already assists, so
  // there is nothing to ask, but the filling has to count as done just the same.
  for (const bool assistsAlready : {false, true}) {  // since the player used another device
    PetScreensWorld world;
    world.Own({world.Record(1, world.kFox, {.help = assistsAlready ? 0 : -1})});
    world.Hub(Panel_Pet::ListTab);
    EXPECT_NE(world.Sent<PKS_CZ_PET_HELP>().has_value(), assistsAlready);
    world.Change({world.Record(1, world.kFox, {.help = 0})});
    UI::CloseCurOpenPanel();  // before they have flown into their slots
    // Outlasts the wait for a lost answer, so that an open request can't be the reason for the
    // silence below.
    world.Run(31);
    world.Change({world.Record(1, world.kFox, {.help = -1})});
    world.Hub(Panel_Pet::ListTab);
    EXPECT_FALSE(world.Sent<PKS_CZ_PET_HELP>()) << assistsAlready;
  }
}

TEST(PetScreens, TheFirstFillingAlwaysEnds) {
  PetScreensWorld world;
  // Without pets there is nothing to fill, so the helpers count as open at once.
  world.Own({});
  EXPECT_TRUE(PLAYER::CheckPetHelpOpen());
  int power = 0;
  // Plain function pointers can't capture, so the first one reaches the world through
  // World::Current.
  void (*const ends[])() = {
      [] { World::Current().Receive(PKS_ZC_PET_HELP{.Result = PKS_ZC_PET_HELP::RESULT::FAIL}); },
      [] { UI::CloseCurOpenPanel(); },
      UI::LeaveScene,
  };
  // A refusal, the back key and a change of scene must each end the filling and let the waiting
  // power through. The power is a new number in each round, so an old value can't pass for it.
  for (const auto end : ends) {
    world.Own({world.Record(1, world.kFox), world.Record(2, world.kOwl)});
    world.Hub(Panel_Pet::ListTab);
    world.Receive(PKS_ZC_POWER{.Power = ++power});
    ASSERT_TRUE(PLAYER::isFirstInitPetHelp);
    end();
    EXPECT_TRUE(PLAYER::AreHelpPetsShown());
    EXPECT_EQ(PLAYER::Power, power);
    UI::HidePanel<Panel_Pet>();
  }
}

TEST(PetScreens, ChestsCheckThePurseAndCountDown) {
  PetScreensWorld world;
  // Both free draws were used just now, so both chests start to count down.
  world.Receive(PKS_ZC_PET_LIST{.FruitTime = world.Ago(0), .CrystalTime = world.Ago(0), .FruitFreeNum = 2});
  auto hub = world.Hub(Panel_Pet::ChestTab);
  const Part gold = hub["item1"], diamond = hub["item2"];
  world.Run(33);
  gold.Click("CheckBtn");
  diamond.Click("CheckBtn");
  // After 33 seconds between 20 and 29 are left on the gold chest. The diamond chest still has
  // more than a day to go, and its hours run past 24 instead of starting again.
  EXPECT_TRUE(gold["FreeCnt"].Text().starts_with("00 : 00 : 2")) << gold["FreeCnt"].Text();
  EXPECT_TRUE(diamond["FreeCnt"].Text().starts_with("24 : 59"));

  world.Hold(CurrenciesType::GOLD, 1000);  // the price itself is too little
  gold.Click("Buy1");
  world.Run(1);
  EXPECT_FALSE(world.Sent<PKS_CZ_PET_TREASURE>());
  // The tap without enough gold sent no request but opened something over the hub, which has to go
  // before the next tap.
  UI::CloseCurOpenPanel();
  world.Hold(CurrenciesType::Diamond, 30);
  diamond.Click("Buy1");
  // The request leaves after a short delay, not with the tap, so time has to pass before it can be
  // found.
  world.Run(0.7f);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>()->IsDiamond);
  // The refusal says that no free draws are left. A failed answer must not overwrite the count,
  // and the free draw at the end works because it didn't.
  world.Receive(Drawn{.Result = Drawn::RESULT::TIME_ERROR, .FruitFreeNum = 0});
  EXPECT_EQ(world.Toast(), "TimeError");

  // Together with the time spent so far this is more than the minute that the gold chest needs.
  world.Run(30);
  gold.Click("Free");
  world.Run(0.7f);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>()->IsFree);
}

// Sets both free draws back to now, so that the buy buttons show and a tap on them costs
// something. CheckBtn has to come first, as it uncovers the buttons.
static Part ChestWithoutFreeDraw(PetScreensWorld& world, std::string_view name) {
  world.Receive(PKS_ZC_PET_LIST{.FruitTime = world.Ago(0), .CrystalTime = world.Ago(0)});
  const Part chest = world.Hub(Panel_Pet::ChestTab)[name];
  chest.Click("CheckBtn");
  return chest;
}

TEST(PetScreens, TheFirstTenForDiamondsStayPromisedUntilTheyAreDrawn) {
  PetScreensWorld world;
  world.Hold(CurrenciesType::Diamond, 100000);
  const Part diamond = ChestWithoutFreeDraw(world, "item2");
  // Set by hand, after the helper's pet list has been received.
  PLAYER::firstCrystalTen = true;
  // The refusal has to leave the promise standing, and the success uses it up. In both rounds it
  // still holds after the request, because just the answer decides.
  for (const auto result : {Drawn::RESULT::TIME_ERROR, Drawn::RESULT::SUCCESS}) {
    // Gives the chest time to accept a tap again after the round before.
    world.Run(3);
    diamond.Click("Buy10");
    world.Run(1);
    ASSERT_EQ(world.Sent<PKS_CZ_PET_TREASURE>().value().BuyNum, 10);
    EXPECT_TRUE(PLAYER::firstCrystalTen);
    world.Receive(Drawn{.Result = result, .TypeIds = List<int>(10, world.kFox)});
  }
  EXPECT_FALSE(PLAYER::firstCrystalTen);
}

// The request goes out a moment after the tap, and the answer to the first one may come in between.
TEST(PetScreens, ASecondTapBeforeAChestOpensPaysForNothing) {
  PetScreensWorld world;
  world.Hold(CurrenciesType::GOLD, 100000);
  const Part gold = ChestWithoutFreeDraw(world, "item1");
  gold.Click("Buy10");
  // After this long a new tap is accepted although the first request has had no answer.
  world.Run(6);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>());
  gold.Click("Buy10");
  world.Run(0.3f);
  // Arrives while the second tap is still waiting to be sent. The refusal clears that tap too, so
  // no request follows, but a fresh tap afterwards works as usual.
  world.Receive(Drawn{.Result = Drawn::RESULT::TIME_ERROR});
  world.Run(1);
  EXPECT_FALSE(world.Sent<PKS_CZ_PET_TREASURE>());
  gold.Click("Buy10");
  world.Run(1);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>());
}

TEST(PetScreens, ADrawShowsAsManyRewardsAsItCan) {
  PetScreensWorld world;
  const List<int> twelve(12, world.kFox);
  // Type 999 is unknown and gets no cell, so three types give two. Twelve are cut to the ten
  // places that there are, and an empty draw still opens the screen.
  for (auto [types, shown] :
       {std::pair(List<int>{}, 0), {{world.kBiscuit}, 1}, {{world.kFox, 999, world.kOwlPiece}, 2}, {twelve, 10}}) {
    world.Receive(Drawn{.TypeIds = types, .Nums = {3}});
    auto result = world.Shown<Panel_PetBoxRes>();
    EXPECT_FALSE(result["Sprite_OK"].Shown());
    // Enough for ten rewards to appear one after the other.
    world.Run(13);
    ASSERT_EQ(world.Cells(result["Table"]), shown);
    // Nums has one entry for the whole draw: the first reward shows x3, and those without a number
    // show an empty label.
    if (shown > 0) EXPECT_EQ(world.Cell(result["Table"], 0)["Label_Count"].Text(), "x3");
    if (shown > 1) EXPECT_EQ(world.Cell(result["Table"], 1)["Label_Count"].Text(), "");
    // The button repeats the kind of draw just made: more than one reward offers ten again,
    // otherwise a single one, even after an empty draw.
    result.Click(shown > 1 ? "Sprite_Buy10" : "Sprite_Buy");
    EXPECT_EQ(world.Sent<PKS_CZ_PET_TREASURE>()->BuyNum, shown > 1 ? 10 : 1);
  }
  // The last purchase gets no answer. The screen must not wait for it for ever.
  world.Run(60);
  EXPECT_FALSE(UI::IsPanelVisible<Panel_PetBoxRes>());
}

TEST(PetScreens, TheNextFreeDrawMayBeMoreThanADayAway) {
  PetScreensWorld world;
  // Tells the result screen which chest was used, since no chest was tapped in this test.
  PLAYER::isCostDiamond = true;
  world.Receive(Drawn{.TypeIds = {world.kBiscuit}, .Nums = {1}, .CrystalTime = world.Ago(0)});
  auto result = world.Shown<Panel_PetBoxRes>();
  world.Run(3);
  EXPECT_TRUE(result["Label_FreeTime"].Text().starts_with("NextFree24 : 59")) << result["Label_FreeTime"].Text();
}

TEST(PetScreens, ATenDrawWaitsForEachRarePet) {
  PetScreensWorld world;
  // A plain fox between no others, then two pets worth a preview: an owl of grade 4 and a fox of
  // grade 17.
  world.Receive(Drawn{.TypeIds = {world.kFox, world.kOwl + 4, world.kFox + 17}});
  auto result = world.Shown<Panel_PetBoxRes>();
  world.Run(4);
  EXPECT_EQ(world.Shown<Panel_PetPreviewNew>()["Label_Name"].Text(), "Owl");
  // Just the fox before it has its cell. The draw stands still while the owl is looked at and goes
  // on when that screen is closed.
  EXPECT_EQ(world.Cells(result["Table"]), 1);
  UI::CloseCurOpenPanel();
  world.Run(1.5f);
  EXPECT_EQ(world.Shown<Panel_PetPreviewNew>()["Label_Name"].Text(), "Fox");  // at its last grade
  world.Run(9);                                                               // it closes by itself
  // The draw carries on after a preview that closed by itself in the same way, or the third cell
  // would be missing.
  EXPECT_EQ(world.Cells(result["Table"]), 3);
  result.Click("Sprite_OK");
}

TEST(PetScreens, TheBackKeyShowsAllOfATenDrawFirst) {
  PetScreensWorld world;
  world.Receive(Drawn{.TypeIds = List<int>(10, world.kFox), .Nums = List<int>(10, 1)});
  auto result = world.Shown<Panel_PetBoxRes>();
  // The first press asks for the whole draw at once, and the second comes 0.2 seconds later.
  // Neither may close the screen, or the player would lose sight of what was drawn.
  for (const float before : {0.5f, 0.2f}) {  // while the chest is shut, and in haste once more
    world.Run(before);
    UI::CloseCurOpenPanel();
  }
  world.Run(0.1f);
  ASSERT_TRUE(result.Shown());
  // The names are checked as well as the screen itself, since a cell could be there and still be
  // empty.
  for (int i = 0; i < 10; ++i) EXPECT_NE(world.Cell(result["Table"], i)["Label_Name1"].Text(), "") << i;
  EXPECT_TRUE(result["Sprite_OK"].Shown());
  // After this pause the press no longer counts as part of the hasty ones, and it closes the
  // screen.
  world.Run(0.5f);
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(result.Shown());
}

TEST(PetScreens, TappingOnShowsEachDrawBeforeBuyingTheNext) {
  PetScreensWorld world;
  for (const int count : {1, 10}) {
    // Keeps tapping where the button will be, even before it shows, and returns how long the taps
    // went on after that until one bought something.
    const auto tapsOn = [&] {
      world.Receive(Drawn{.TypeIds = List<int>(count, world.kFox), .Nums = List<int>(count, 1)});
      auto result = world.Shown<Panel_PetBoxRes>();
      const auto again = result[count == 1 ? "Sprite_Buy" : "Sprite_Buy10"];
      while (!again.Shown()) world.TapAt(again.Pixel(), 0.2f);
      double seen = 0;
      // The limit of 5 seconds ends the loop if no purchase is ever made, and the upper check
      // below then fails.
      for (; seen < 5 && !world.Sent<PKS_CZ_PET_TREASURE>(); seen += 0.2) {
        again.TapOn();
        world.Run(0.2f);
      }
      return seen;
    };
    const double seen = tapsOn();
    // More than a second means that the result could be seen. Less than 2.5 means that steady taps
    // aren't put off without end.
    EXPECT_GT(seen, 1) << count;
    EXPECT_LT(seen, 2.5) << count << ": it goes on";
    UI::HidePanel<Panel_PetBoxRes>();
    // Lets the hidden screen come to rest before the next size of draw.
    world.Run(1);
  }
}

TEST(PetScreens, TappingOnAfterAFreeDrawPaysForNothing) {
  PetScreensWorld world;
  // Both last free draws lie a million seconds back, so both chests are free again.
  world.Receive(PKS_ZC_PET_LIST{.FruitTime = world.Ago(1e6), .CrystalTime = world.Ago(1e6), .FruitFreeNum = 2});
  const Part hub = world.Hub(Panel_Pet::ChestTab), chest = hub["item2"];
  for (auto one : {"item1", "item2"}) hub[one].Click("CheckBtn");
  chest.Click("Free");
  world.Run(1);
  ASSERT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>()->IsFree);
  // With the free draw used, the paid button takes its place, right where the player was tapping.
  world.Receive(Drawn{.TypeIds = {world.kBiscuit}, .Nums = {1}, .CrystalTime = world.Ago(0)});
  world.Run(4);
  world.Shown<Panel_PetBoxRes>().Click("Sprite_OK");
  // Taps once after the pause and looks for a request 0.4 seconds later. False can mean that the
  // tap was ignored or that its request hasn't left yet.
  const auto isPaid = [&](float pause) {
    world.Run(pause);
    chest["Buy1"].TapOn();
    world.Run(0.4f);
    return world.Sent<PKS_CZ_PET_TREASURE>().has_value();
  };
  // Six taps over 2.4 seconds, and none may cost anything: tapping on keeps the guard up.
  for (int i = 0; i < 6; ++i) EXPECT_FALSE(isPaid(0)) << i;
  hub["item1"]["Free"].TapOn();
  world.Run(0.9f);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>()) << "the other chest's is free, and heard at once";
  world.Receive(Drawn{.Result = Drawn::RESULT::TIME_ERROR});
  // After a second without taps this one is heard. It is false just because the request isn't out
  // after 0.4 seconds, and another half second brings it.
  EXPECT_FALSE(isPaid(1));
  world.Run(0.5f);
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_TREASURE>());
}

TEST(PetScreens, PiecesBecomeAPetOnlyWhenTheServerAgrees) {
  PetScreensWorld world;
  world.Own({world.Record(9, world.kOwlPiece, {.count = 10})});
  auto hub = world.Hub(Panel_Pet::PieceTab);
  // The refusal comes first and must leave the pieces as they were, so that the same pet can be
  // called again in the second round.
  for (auto result : {PKS_ZC_PET_ACTIVATION::RESULT::FAIL, PKS_ZC_PET_ACTIVATION::RESULT::SUCCESS}) {
    hub.Click("Sprite_Call");
    // The question appears outside the hub, so the button is looked up from the root of the
    // screens.
    world.Settled(world.ui).Click("Button_Yes");
    EXPECT_EQ(world.Sent<PKS_CZ_PET_ACTIVATION>()->Uid, 9);
    // Checked before the answer: agreeing to the question isn't enough to show the new pet.
    EXPECT_FALSE(UI::IsPanelVisible<Panel_PetPreviewNew>());
    world.Receive(PKS_ZC_PET_ACTIVATION{.Result = result});
    world.Run(0.5f);
  }
  EXPECT_EQ(world.Shown<Panel_PetPreviewNew>()["Label_Name"].Text(), "Owl");

  // The same preview also serves rewards and mounts, and the line below the name is what tells
  // them apart.
  ShowRewardPet(world.kOwlPiece);
  EXPECT_EQ(world.Shown<Panel_PetPreviewNew>()["Label_Prompt"].Text(), "Piect_PromptPre");
  for (int mount : {world.kStag, 50002001}) {
    ShowPetPreview(mount);
    EXPECT_EQ(world.Shown<Panel_PetPreviewNew>()["Label_Prompt"].Text(), "GuideMount");
  }
}

TEST(PetScreens, ADeadPetComesBackForDiamondsOrAfterItsRest) {
  PetScreensWorld world;
  world.SkipFirstFilling();
  // The rest lasts about 600 seconds. At 590 it still costs diamonds, and 12 seconds later it is
  // over and the same button asks without them.
  world.Own({world.Record(1, world.kFox, {.dead = world.Ago(590)})});
  auto hub = world.Hub(Panel_Pet::ListTab);
  hub.Click("Sprite_Revive");
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_REVIVE>()->IsDiamond);
  world.Run(12);
  EXPECT_EQ(hub["Label_Time"].Text(), "PetReviveEnd");
  hub.Click("Sprite_Revive");
  EXPECT_FALSE(world.Sent<PKS_CZ_PET_REVIVE>()->IsDiamond);
  // The revived pet can be opened from the list again, which shows that the answer alone was
  // enough to bring it back.
  world.Receive(PKS_ZC_PET_REVIVE{.PetUid = 1});
  world.Settled(hub).Click("ListItem_Pet(Clone)");
  world.Shown<Panel_PetDetail>();
}

TEST(PetScreens, TheBackKeyLeadsBackStepByStep) {
  PetScreensWorld world;
  world.SkipFirstFilling();
  world.Own({world.Record(1, world.kFox, {.slot = 0})});
  world.Hub(Panel_Pet::ListTab).Click("ListItem_Pet(Clone)");
  world.Shown<Panel_PetDetail>().Click("Sprite_Quality");
  world.Shown<Panel_PetQuality>();
  // The hub and the detail screen are hidden, not finished, while a deeper screen is open. The
  // steps back below bring them up in reverse order.
  EXPECT_FALSE(UI::IsPanelVisible<Panel_Pet>());
  UI::CloseCurOpenPanel();
  auto detail = world.Shown<Panel_PetDetail>();
  detail.Click("Tab3");
  // Opened twice to see that the second visit doesn't put another model beside the first, and that
  // the main model returns after each.
  for (int i = 0; i < 2; ++i) {
    detail.Click("Sprite_Info");
    EXPECT_LE(world.Shown<Panel_PetHatchPreview>()["model1Slot/Form/Model"]->ChildCount(), 1);
    UI::CloseCurOpenPanel();
    EXPECT_TRUE(detail["MainModel"].Shown());
  }
  UI::CloseCurOpenPanel();
  world.Shown<Panel_Pet>();
  UI::CloseCurOpenPanel();
  EXPECT_TRUE(UI::CheckIdleMode());

  // Opened from elsewhere, so closing it must lead to an empty screen and not to a hub that wasn't
  // open.
  ImprovePet(0, PetWork::Level)->SetVisible(false);  // the advice on becoming stronger has its own way back
  EXPECT_TRUE(UI::CheckIdleMode());
}

TEST(PetScreens, ClearingTheScreenReopensNothing) {
  PetScreensWorld world;
  world.SkipFirstFilling();
  world.Own({world.Record(1, world.kFox, {.slot = 0})});
  for (const bool forTalk : {true, false})
    for (std::string_view button : {"", "Sprite_Quality", "Sprite_LevelUp"}) {
      world.Hub(Panel_Pet::ListTab).Click("ListItem_Pet(Clone)");
      auto detail = world.Shown<Panel_PetDetail>();
      if (!button.empty()) detail.Click(button);
      if (forTalk) UI::HidePanelWithNpc();
      else UI::CloseAllPanel(false);
      EXPECT_TRUE(UI::CheckIdleMode()) << button;
    }
  UI::ForgetVisiblePanels();
}

TEST(PetScreens, WhoeverOpenedTheHubWaitsUntilItIsClosed) {
  PetScreensWorld world;
  world.SkipFirstFilling();
  world.Own({world.Record(1, world.kFox)});
  int returns = 0;
  auto hub = world.Hub(Panel_Pet::ListTab);
  auto screen = UI::GetPanel<Panel_Pet>();
  // The counter is captured by reference, so it is declared before the hub and has to outlive the
  // event.
  screen->OnCloseEvent = Bind(screen.Get(), [&returns] { ++returns; });
  hub.Click("ListItem_Pet(Clone)");
  world.Shown<Panel_PetDetail>().Click("Sprite_Close");
  // The hub was hidden while the detail screen was open and has come back. Neither counts as
  // closing, and the event waits for the hub's own close button.
  EXPECT_EQ(returns, 0);
  world.Shown<Panel_Pet>().Click("Sprite_Close");
  EXPECT_EQ(returns, 1);
}

TEST(PetScreens, FightingAndAssistingNeedAFreeSlot) {
  PetScreensWorld world;
  // Both pets fight and assist at the same time, so two pets fill both kinds of slot.
  world.Own({world.Record(1, world.kFox, {.slot = 0, .help = 0}), world.Record(2, world.kFox, {.slot = 1, .help = 0}),
             world.Record(3, world.kOwl)});
  auto detail = world.Detail(3, Panel_PetDetail::InfoPage);
  detail.Click("Sprite_Equip");
  EXPECT_EQ(world.Toast(), "PetFSlotIsFull");
  detail.Click("Sprite_Help");
  EXPECT_EQ(world.Toast(), "PetHelpSpaceNotEnough");

  // The new record has neither slot nor help, which frees one place of each kind with a single
  // change.
  world.Change({world.Record(1, world.kFox)});
  detail.Click("Sprite_Equip");
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_FIGHTING>()->IsFighting);
  detail.Click("Sprite_Help");
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_HELP>()->IsHelp);
  // The record changes first and the answer follows. The toast belongs to the answer, while the
  // label goes by the record.
  world.Change({world.Record(3, world.kOwl, {.slot = 0, .help = 0})});
  world.Receive(PKS_ZC_PET_HELP{});
  EXPECT_EQ(world.Toast(), "PetHelpSuccess");
  EXPECT_EQ(detail["Label_EquipTxt"].Text(), "PetUnequip");
}

TEST(PetScreens, TappingOnDoesntRecallAPetJustSentToFight) {
  PetScreensWorld world;
  world.Own({world.Record(3, world.kOwl)});
  auto button = world.Detail(3, Panel_PetDetail::InfoPage)["Sprite_Equip"];
  button.Click();
  EXPECT_TRUE(world.Sent<PKS_CZ_PET_FIGHTING>()->IsFighting);
  // From here on the same button means recall, and the following taps were meant for what it said
  // before.
  world.Change({world.Record(3, world.kOwl, {.slot = 0})});
  world.Receive(PKS_ZC_PET_FIGHTING{});
  // The taps are half a second apart, and none may send a request. Each keeps the guard up, so it
  // doesn't run out in the middle of steady tapping.
  for (int i = 0; i < 3; ++i) {
    world.Run(0.5f);
    button.TapOn();
    EXPECT_FALSE(world.Sent<PKS_CZ_PET_FIGHTING>());
  }
  button.Click();
  EXPECT_FALSE(world.Sent<PKS_CZ_PET_FIGHTING>()->IsFighting) << "the player has read that it may rest now";
}

TEST(PetScreens, MissingMaterialsCountAsNone) {
  PetScreensWorld world;
  world.Own({world.Record(1, world.kFox)});
  const Part costs = world.Detail(1, Panel_PetDetail::StarPage)["LSMatGrid"];
  // The bag is empty, so the material has no goods to ask for a count. It still has to appear, as
  // none held of two needed.
  EXPECT_TRUE(std::ranges::any_of(costs->AllBelow<Label>(),
                                  [](auto& label) { return label->Text() == UI::HeldOfNeeded(0, 2); }));
}

TEST(PetScreens, NoBarIsLeftToFillAtTheHighestGrade) {
  PetScreensWorld world;
  world.SkipFirstFilling();
  // Grade 17 is the last, so 16 still has a bar and 17 has none.
  for (auto [grade, rises] : {std::pair{16, true}, {17, false}}) {
    world.Own({world.Record(1, world.kFox + grade)});
    EXPECT_EQ(world.Hub(Panel_Pet::ListTab)["ListItem_Pet(Clone)"]["Bar"].Shown(), rises);
    UI::HidePanel<Panel_Pet>();
  }
}

TEST(PetScreens, OnlyAGrantedStarIsCelebrated) {
  PetScreensWorld world;
  world.Own({world.Record(1, world.kFox, {.stars = 5})});
  world.Give(10, world.kStarStone, 2);
  auto detail = world.Detail(1, Panel_PetDetail::StarPage);
  // The burst is looked for by the name of its effect, which exists below the detail screen just
  // once it has been started.
  const auto bursts = [&] { return detail.Has("Eff_UI_ChongWu_shengxing_xingxingbao(Clone)"); };
  detail.Click("Sprite_LevelStar");
  ASSERT_TRUE(world.Sent<PKS_CZ_PET_RAISE_STAR>());
  world.Receive(PKS_ZC_PET_RAISE_STAR{.Result = PKS_ZC_PET_RAISE_STAR::RESULT::FAIL});
  EXPECT_FALSE(bursts());
  world.Settled(detail).Click("Sprite_LevelStar");
  // The sixth star arrives before the answer does. Two frames pass so that a burst started by the
  // record alone would have had its chance.
  world.Change({world.Record(1, world.kFox, {.stars = 6})});
  world.Frame(2);
  world.Receive(PKS_ZC_PET_RAISE_STAR{});
  EXPECT_TRUE(bursts());
  // The score has to be the one with the new star, so the label is compared with the pet as it is
  // now.
  EXPECT_EQ(detail["Label_LSScore1"].Text(), ToText(PLAYER::GetPet(1)->Score()));
}

TEST(PetScreens, APriceIsRedOnlyUntilThePurseIsFull) {
  PetScreensWorld world;
  world.Own({world.Record(1, world.kFox, {.stars = 5})});
  // Empties the purse before the screen opens, so that the first cell, which holds the price in
  // gold, starts out red.
  world.Hold(CurrenciesType::GOLD, 0);
  auto detail = world.Detail(1, Panel_PetDetail::StarPage);
  const auto isRed = [&] { return world.Cell(detail["LSMatGrid"], 0)["Label_Count"].Text().starts_with(COLOR::NRed); };
  EXPECT_TRUE(isRed());
  // Sent as a message and not set with Hold, because the open screen has to notice the change
  // without being reopened.
  world.Receive(
      PKS_ZC_Currencies{.Currencies = {{.CoinNum = static_cast<int>(CurrenciesType::GOLD), .Count = 100000}}});
  EXPECT_FALSE(isRed());
}

TEST(PetScreens, HatchingChecksStarsThenPets) {
  PetScreensWorld world;
  // Pet 1 is one star short of 80. Pet 2 would do as material but is fighting, so it can't be
  // used.
  world.Own({world.Record(1, world.kFox + 100, {.stars = 79}), world.Record(2, world.kFox, {.slot = 0})});
  world.Give(10, world.kHatchStone, 20);
  EXPECT_EQ(PLAYER::GetPetLvMaterial().at(0)->CurrentCount(), 0) << "the player has no biscuit";
  auto detail = world.Detail(1, Panel_PetDetail::HatchPage);
  detail.Click("Sprite_Hatch");
  EXPECT_EQ(world.Toast(), "PetHatchCondiError");
  // With the stars in order the next check speaks up. The stones are enough, so the missing
  // material is the pet: number 3, which is idle, settles it.
  world.Change({world.Record(1, world.kFox + 100, {.stars = 80})});
  detail.Click("Sprite_Hatch");
  EXPECT_EQ(world.Toast(), "MaterialNotEnough");

  world.Change({world.Record(3, world.kFox, {.stars = 0})});
  detail.Click("Sprite_Hatch");
  ASSERT_TRUE(world.Sent<PKS_CZ_PET_REINCARNATION>());
  world.Change({world.Record(1, world.kFox + 200, {.stars = 81})});
  world.Receive(PKS_ZC_PET_REINCARNATION{});
  // The text comes at the end of an animation, not with the answer.
  world.Run(1.7f);
  EXPECT_TRUE(detail["Label_HText"].Shown());

  UI::GetPanel<Panel_PetHatchPreview>()->Init(PetInfoNew(7));  // a line of one form
  auto forms = world.Open<Panel_PetHatchPreview>();
  EXPECT_TRUE(forms["model1Slot/Form"].Shown());
  EXPECT_FALSE(forms["model2Slot/Form"].Shown());
}

TEST(PetScreens, EatingPetsIsPreviewedAndConfirmed) {
  PetScreensWorld world;
  // Pet 2 assists and pet 1 is the eater, so neither is offered. That leaves six owls and the fox
  // of grade 7, seven cells in all.
  List<PKS_ZC_PET> pets{world.Record(1, world.kFox + 2, {.qualityExp = 5}), world.Record(2, world.kFox, {.help = 0})};
  for (int uid = 10; uid < 16; ++uid) pets.push_back(world.Record(uid, world.kOwl));
  pets.push_back(world.Record(20, world.kFox + 7));
  world.Own(pets);
  world.Detail(1, Panel_PetDetail::InfoPage).Click("Sprite_Quality");
  auto screen = world.Shown<Panel_PetQuality>();
  EXPECT_EQ(world.Cells(screen["Table"]), 7);
  screen.Click("Sprite_Quality");
  EXPECT_EQ(world.Toast(), "PetNotEnough");

  screen.Click("Sprite_QuickSel");
  world.Frame();
  // The 5 points already held and 50 from the choice make 55, where 30 are needed. That is enough
  // for one grade, which the preview shows as a gain of 10.
  EXPECT_EQ(screen["Label_ProcessValue"].Text(), "55/30");
  EXPECT_EQ(screen["Aptitudes/Prop1/Value"].Text(), WithGain(60, 10));
  // Adds what the first quick choice left out, so that all seven are chosen. The question has to
  // come before the request, as eaten pets are gone.
  screen.Click("Sprite_QuickSel");
  screen.Click("Sprite_Quality");  // one of them is precious
  EXPECT_FALSE(world.Sent<PKS_CZ_PET_GAIN_REINFORCE_EXP>());
  world.Settled(world.ui).Click("Button_Yes");
  const auto eaten = world.Sent<PKS_CZ_PET_GAIN_REINFORCE_EXP>()->PetUids;
  EXPECT_EQ(eaten.Count(), 7);

  world.Receive(PKS_ZC_REMOVE_PET{.PetUids = eaten});
  EXPECT_EQ(world.Cells(screen["Table"]), 0);
  // The pet rises before the answer comes, so the result screen has to rely on values kept from
  // before. From grade 2 to 17 are 15 steps of 10, hence 60 and a gain of 150.
  world.Change({world.Record(1, world.kFox + 17)});
  world.Receive(PKS_ZC_PET_GAIN_REINFORCE_EXP{.TypeId = world.kFox + 17});
  EXPECT_FALSE(screen.Shown());  // it can rise no further
  world.Shown<Panel_PetDetail>();
  EXPECT_EQ(world.Shown<Panel_PetQualityRes>()["Box/Aptitudes/Prop1/Value"].Text(), WithGain(60, 150));
}

TEST(PetScreens, FeedingStopsAtThePlayersLevel) {
  PetScreensWorld world;
  world.Own({world.Record(1, world.kFox, {.level = 29, .exp = 4950})});
  world.Give(10, world.kBiscuit, 30);
  world.Detail(1, Panel_PetDetail::InfoPage).Click("Sprite_LevelUp");
  auto screen = world.Shown<Panel_PetLevel>();
  // Taps one button and returns how many biscuits were asked for, or -1 if nothing went out. The
  // answer carries no new record, so the pet's level and experience stay as they are until Change
  // is called.
  const auto fed = [&](std::string_view button) {
    screen.Click(button);
    const auto request = world.Sent<PKS_CZ_PET_GAIN_EXP>();
    if (request) world.Receive(PKS_ZC_PET_GAIN_EXP{});
    world.Run(0.5f);
    return request ? request->ItemNum : -1;
  };
  // The button for ten stays hidden until the player has fed one at a time three times.
  for (int taps = 0; taps < 3; ++taps) {
    EXPECT_FALSE(screen["Sprite_FuncTen"].Shown());
    EXPECT_EQ(fed("Sprite_Func"), 1);
  }
  // There are plenty of biscuits left, so it is the limit that cuts ten down to four.
  EXPECT_EQ(fed("Sprite_FuncTen"), 4);
  EXPECT_EQ(world.Toast(), "PetExpMax");
  // So close to the limit a whole pile has no room and nothing is sent, but a single biscuit may
  // still fill the rest. At 5400 the limit is reached and that is refused too.
  world.Change({world.Record(1, world.kFox, {.level = 30, .exp = 5350})});
  EXPECT_EQ(fed("Sprite_FuncTen"), -1);
  EXPECT_EQ(fed("Sprite_Func"), 1);
  world.Change({world.Record(1, world.kFox, {.level = 30, .exp = 5400})});
  EXPECT_EQ(fed("Sprite_Func"), -1);
}
