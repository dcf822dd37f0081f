// The bag, its tooltips and the workshop, with their real templates.
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "engine/controls/toggle.h"
#include "engine/core/scene.h"
#include "engine/platform/input_device.h"
#include "engine/widgets/label.h"
#include "engine/widgets/ui_root.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/items/drop_info_new.h"
#include "features/items/item_responses.h"
#include "features/items/list_item_item_detail.h"
#include "features/items/list_item_item_new.h"
#include "features/items/panel_item_detail.h"
#include "features/items/panel_item_operation.h"
#include "features/items/panel_item_unlock.h"
#include "features/items/panel_package_new.h"
#include "features/items/panel_use_item.h"
#include "features/quests/quest_manager.h"
#include "net/messages/equipment.h"
#include "player/bag.h"
#include "player/player_world.h"
#include "player/power.h"
#include "scene/map_manager.h"

// Ids of the tables below.
enum { Sword = 100, Blade, Shield, Sabre, Lance, Potion = 500, Present, Ore = 400, Bar, Ruby = 1300, Opal };

// Gives each test a player's world with small tables. Most tests put items in with Give, open a
// screen, tap it and then play the server by hand: what was sent is read with Sent, and the answer
// comes in through Receive.
struct Bag : testing::Test {
  PlayerWorld world;
  Bag() {
    world.PrepareScreens();
    // Score and Quality decide much of what follows. The Sword has no Score, the Sabre has 5 and
    // the Blade 9; the Lance has none but a higher Quality than the Sword. A pileMaxNum of 1 marks
    // what doesn't stack.
    world.Table(R"(<idspace id="Card">
      <r id="100" ItemName="剑" Type="4" ItemType="0" Quality="3" IsVisible="1" Cost="10" SaleType="3" pileMaxNum="1"/>
      <r id="101" ItemName="刃" Type="4" ItemType="0" Quality="6" Score="9" IsVisible="1" Cost="90" SaleType="3" pileMaxNum="1"/>
      <r id="103" ItemName="军刀" Type="4" ItemType="0" Quality="3" Score="5" IsVisible="1" pileMaxNum="1"/>
      <r id="104" ItemName="长枪" Type="4" ItemType="0" Quality="4" IsVisible="1" pileMaxNum="1"/>
      <r id="102" ItemName="盾" sexLimit="2" Type="4" ItemType="2" Quality="2" IsVisible="1" Cost="7" SaleType="3" pileMaxNum="1"/>
      <r id="400" ItemName="矿石" Type="2" ItemType="3" Quality="1" IsVisible="1" Cost="2" SaleType="3" pileMaxNum="99"
         DropPosition="4:7|2|9:0" ButtonType="2|1|3" DropText="5|6|7"/>
      <r id="401" ItemName="锭" Type="2" ItemType="3" Quality="1" IsVisible="1" pileMaxNum="99"/>
      <r id="500" ItemName="药" Type="3" ItemType="2" Quality="2" IsVisible="1" pileMaxNum="99"/>
      <r id="501" ItemName="礼物" Type="3" ItemType="1" IsVisible="1" UnlockTime="3600" CostDiamond="TRUE"/>
      <r id="1300" ItemName="红宝石" Type="2" ItemType="4" Quality="3" IsVisible="1" pileMaxNum="99"/>
      <r id="1301" ItemName="蛋白石" Type="2" ItemType="4" Quality="4" IsVisible="1" pileMaxNum="99"/>
      <r id="1302" ItemName="星石" Type="2" ItemType="4" Quality="8" IsVisible="1" pileMaxNum="99"/></idspace>)");
    // The limit of 20 places is what the full bag in UsedUpItemsMakeRoomForResults is built on.
    world.Table(R"(<idspace id="ConstConfig"><r id="1" InitialBagLimit="20" UnlockItemTimeCost="10"/></idspace>)");
    world.Table(R"(<idspace id="CardCombin"><r id="401" item1="400" count1="3" price="5"/>
                   <r id="1301" item1="1300" count1="3" price="5"/><r id="1302" item1="1301" count1="3" price="5"/></idspace>)");
    // Chances are parts of 10000: 2500 shows as 25%. With four rubies two results share the whole,
    // 9000 and 1000, while four opals have a single result at 10000.
    world.Table(R"(<idspace id="CardRandomCombine"><r id="1300" type2="2" type3="3" type4="4" price2="30" price3="20"
      price4="10" newItem2="1301:2500" newItem3="1301:9999" newItem4="1301:9000|1302:1000"/>
      <r id="1301" type2="2" type3="3" type4="4" newItem2="1302:2500" newItem3="1302:9999" newItem4="1302:10000"/></idspace>)");
    world.Table(R"(<idspace id="ItemsUnravel"><r id="100" item_cnt="1" item1="400" count1="2" price="1"/>
                   <r id="101" item_cnt="1" item1="400" count1="2" price="1"/>
                   <r id="103" item_cnt="1" item1="400" count1="2" price="1"/>
                   <r id="104" item_cnt="1" item1="400" count1="2" price="1"/></idspace>)");
    // The text is the bare placeholder, so the workshop's labels show nothing but the chance and
    // can be compared as they are.
    world.Table(R"(<idspace id="StringLabel"><r id="1" name="SeccessRate" chs="{0}"/></idspace>)");
    TEXT::BindTable();
    // Work in the workshop has a price, so the player needs gold for the requests to go out.
    world.Hold(CurrenciesType::GOLD, 1000);
  }
  // Looks for the first cell of this type below the given part, so the same type can be sought in
  // the worn row and in the grid apart. If there is none the Part holds no object, which is how
  // tests check for absence.
  Part Cell(const Part& screen, int type) {
    for (auto& cell : screen.object->AllBelow<ListItem_ItemNew>())
      if (cell->mCardInfo && cell->mCardInfo->type_id == type) return Part(cell->object);
    return Part(nullptr);
  }
};

TEST_F(Bag, ShowsEachTabsItems) {
  world.Give(1, Sword, 1, 0);
  world.Give(2, Blade);
  world.Give(3, Ore, 12);
  world.Give(4, Potion, 1);
  auto bag = world.Open<Panel_PackageNew>();
  // Four things were given, but the worn sword takes no place in the bag, so three are counted.
  EXPECT_EQ(bag["bottomPanel/Label_Count"].Text(), "3/20");
  EXPECT_EQ(Cell(bag, Ore)["Label_Count"].Text(), "12");
  EXPECT_EQ(Cell(bag, Potion)["Label_Count"].Text(), "1");
  EXPECT_EQ(Cell(bag, Blade)["Label_Count"].Text(), "");  // never more than one
  EXPECT_TRUE(Cell(bag, Blade)["Sprite_Arrow"].Shown());  // better than what is worn
  EXPECT_TRUE(Cell(bag["equipRoot"], Sword).Shown());
  EXPECT_FALSE(Cell(bag["Grid"], Sword).object);
  // This tab holds Type 2, so the ore stays and the potion, of Type 3, goes.
  bag.Click("Tab3");
  EXPECT_TRUE(Cell(bag["Grid"], Ore).object);
  EXPECT_FALSE(Cell(bag["Grid"], Potion).object);
}

TEST_F(Bag, ATapWhileCellsSlideMeansTheItemThatLayThere) {
  for (int type : {Sword, Blade, Sabre, Lance}) world.Give(type, type);
  auto bag = world.Open<Panel_PackageNew>();
  world.Run(1);
  const auto cells = [&] { return bag["Grid"].object->AllBelow<ListItem_ItemNew>(); };
  // Records which item lay in which place before anything moves. Each uid equals its type here, so
  // the items are told apart easily.
  std::vector<std::uint64_t> lay;
  std::vector<Vector2> places;
  for (auto& cell : cells()) {
    lay.push_back(cell->CardInfo()->uid);
    places.push_back(Part(cell->object).Pixel());
  }
  // The chosen cell is the one whose toggle is on; 0 means that none is.
  const auto chosen = [&] {
    for (auto& one : cells())
      if (one->object->Get<Toggle>()->Value()) return one->CardInfo()->uid;
    return std::uint64_t{};
  };
  // The touch is fed in two halves so that the bag can be redrawn between them. With the first
  // item gone, the fourth one slides to the place under the finger, but the tap still means the
  // third.
  InputDevice::FeedTouch(1, TouchPhase::Began, places[2]);
  world.Frame();
  PLAYER::inven.Remove(lay[0]);  // sold
  bag->Invalidate();
  world.Frame();
  InputDevice::FeedTouch(1, TouchPhase::Ended, places[2]);
  world.Frame();
  EXPECT_EQ(chosen(), lay[2]) << "the finger lay there before";
  // After a pause the player has seen the new order, so the first place now stands for what lay
  // second before.
  world.Run(0.3f);
  world.TapAt(places[0], 0.1f);
  EXPECT_EQ(chosen(), lay[1]) << "by now it sees the others";
}

TEST_F(Bag, FollowsThePlayersPower) {
  auto bag = world.Open<Panel_PackageNew>();
  // The power changes while the bag is already open, so the label has to be kept up to date and
  // not just filled in on opening.
  PLAYER::Power = 4321;
  world.Frame();
  EXPECT_NE(bag["Label_PowerValue"].Text().find("4321"), std::string::npos);
}

TEST_F(Bag, ReusedCellsShowOnlyTheirNewContent) {
  auto cell = UI::CreateListItem<ListItem_ItemNew>(UI::GetRoot(), {});
  Part part = cell->object;
  cell->Init(3, 50, true);
  EXPECT_EQ(part["Label_ResCount"].Text(), "50");
  EXPECT_FALSE(part["Sprite_Icon"].Shown());
  // The cell showed an amount without an icon before. Filled with an item it must bring back the
  // icon, border and background and hide the amount that is left from the first use.
  cell->Init(world.Give(1, Ore, 12), false, false, false);
  EXPECT_TRUE(part["Sprite_Icon"].Shown() && part["Sprite_Border"].Shown() && part["Sprite_Bg"].Shown());
  EXPECT_FALSE(part["Label_ResCount"].Shown());
  cell->SetCount(4, 5);
  EXPECT_EQ(part["Label_ResCount"].Text(), "4/5");
}

TEST_F(Bag, ATicketForTheCurrentMapStartsNoJourney) {
  world.Table(R"(<idspace id="PVPExp"><r id="1" MapID="601" minLv="1" maxLv="99" maxExp="9" ticket="500"/></idspace>)");
  // The table was filled after the world was made, so whatever is derived from it is built anew
  // before the map is looked up.
  TablesReady::PVPExp();
  // Puts the player on the very map that the ticket, the potion of this table, leads to.
  MapManager::zoneID = PVPExpManager::GetSuitableMapId(30);
  world.Give(4, Potion, 5);
  auto bag = world.Open<Panel_PackageNew>();
  Cell(bag, Potion).Click();
  world.Frame();
  Part(UI::FindPanel("Panel_ItemDetail")->object).Click("Sprite_Func");
  world.Run(0.5f);
  world.ui["Panel_MessageBoxInfo1(Clone)"].Click("Button_Yes");
  EXPECT_EQ(PLAYER::WrapToWorldMapIndex, -1) << "the next quest would lead there";
}

TEST_F(Bag, UsesAsManyAsThePlayerChooses) {
  world.Give(4, Potion, 5);
  auto bag = world.Open<Panel_PackageNew>();
  Cell(bag, Potion).Click();
  world.Frame();
  Part detail = UI::FindPanel("Panel_ItemDetail")->object;
  ASSERT_TRUE(detail.Shown());
  detail.Click("Sprite_Func");
  world.Run(0.5f);
  EXPECT_FALSE(detail.Shown());
  Part ask = UI::FindPanel("Panel_UseItem")->object;
  // The box starts with the whole stack chosen; two taps on reduce bring 5 down to 3, the number
  // that is sent.
  EXPECT_EQ(ask["Label_UseNum"].Text(), "5/5");
  ask.Click("Sprite_Reduce");
  ask.Click("Sprite_Reduce");
  ask.Click("Sprite_UseBtn");
  auto use = world.Sent<PKS_CZ_ITEM_USE>();
  ASSERT_TRUE(use);
  EXPECT_EQ(std::tuple(use->Uid, use->Num, use->UseType), std::tuple(4u, 3, 0));

  // Somebody else uses one, too: that is no answer.
  world.Receive(PKS_ZC_ITEM_USE{.TypeId = Potion, .InstanceId = 99});
  EXPECT_TRUE(ask.Shown());
  // 7 is the player's own id, so this is an answer, but a failed one. The box stays open for
  // another try and closes on the successful answer below.
  world.Receive(PKS_ZC_ITEM_USE{.Result = PKS_ZC_ITEM_USE::RESULT::FAILED_OTHERERROR, .InstanceId = 7});
  EXPECT_TRUE(ask.Shown());
  world.Receive(PKS_ZC_ITEM_USE{.TypeId = Potion, .InstanceId = 7});
  world.Run(0.5f);
  EXPECT_FALSE(ask.Shown());
}

TEST_F(Bag, TappingOnDoesntCloseTheBoxJustOpened) {
  const struct {
    int item;
    const char *button, *box;
  } cases[] = {{Potion, "Sprite_Func", "Panel_UseItem"}, {Ore, "Sprite_GetWay", "Panel_GetMaterialNew"}};
  world.Give(3, Ore, 5);
  world.Give(4, Potion, 5);
  auto bag = world.Open<Panel_PackageNew>();
  for (auto& [item, button, box] : cases) {
    Cell(bag, item).Click();
    world.Run(2);
    const Vector2 place = Part(UI::FindPanel("Panel_ItemDetail")->object)[button].Pixel();
    // The pause comes after the tap. The third tap therefore follows the second by half a second
    // and counts as tapping on, while the one in the last check follows a pause of 1.2 seconds and
    // closes the box.
    const auto tap = [&](float pause) {
      world.TapAt(place, pause);
      return UI::IsPanelVisible(box);
    };
    EXPECT_TRUE(tap(0.5f) && tap(0.5f) && tap(1.2f)) << box;
    EXPECT_FALSE(UI::IsPanelVisible("Panel_ItemOperation")) << "its buttons lie below " << box;
    EXPECT_FALSE(tap(1.2f)) << "after a pause it is meant: " << box;
  }
}

TEST_F(Bag, TappingOnAfterPuttingOnAHatStaysInTheBag) {
  // Reuses the id of the Sword; the table below turns it into a hat.
  constexpr int Hat = 100;
  world.Table(
      R"(<idspace id="Card"><r id="100" Type="1" ItemType="6" sexLimit="2" IsVisible="1" pileMaxNum="1"/></idspace>)");
  world.Give(7, Hat);
  auto bag = world.Open<Panel_PackageNew>();
  bag.Click("Tab5");
  world.Run(0.5f);
  Cell(bag, Hat).Click();
  world.Run(2);
  const Vector2 place = Part(UI::FindPanel("Panel_ItemDetail")->object)["Sprite_Func"].Pixel();
  const auto tap = [&](float pause) {
    world.TapAt(place, pause);
    return UI::IsPanelVisible<Panel_ItemOperation>();
  };
  tap(0.3f);
  ASSERT_EQ(world.Sent<PKS_CZ_CARD_EQUIP>().value().card_uid, 7u);
  // The answer closes the item's card, so further taps at the same place land on the bag itself.
  world.Receive(PKS_ZC_CARD_EQUIP{.card_uid = 7});
  world.Run(0.2f);
  ASSERT_FALSE(UI::IsPanelVisible<Panel_ItemDetail>());
  // Tries both tapping on and a tap after a longer pause, as neither may open the workshop from
  // here.
  for (const float pause : {0.5f, 1.2f, 0.5f}) EXPECT_FALSE(tap(pause)) << "the way to the workshop lies elsewhere";
}

TEST_F(Bag, ButtonsStayInPlaceFromItemToItem) {
  // The rows differ in whether they can be sold and whether they have a way to be got, so the
  // cards show different sets of buttons.
  world.Table(R"(<idspace id="Card">
    <r id="100" Type="4" ItemType="0" IsVisible="1" SaleType="3" pileMaxNum="1"/>
    <r id="102" Type="4" ItemType="2" IsVisible="1" SaleType="3" pileMaxNum="1"/>
    <r id="400" Type="2" ItemType="3" IsVisible="1" SaleType="3" pileMaxNum="99" DropPosition="4:7" ButtonType="2" DropText="5"/>
    <r id="500" Type="3" ItemType="2" IsVisible="1" pileMaxNum="99"/>
    <r id="501" Type="3" ItemType="2" IsVisible="1" SaleType="3" pileMaxNum="99"/>
    <r id="502" Type="3" ItemType="2" IsVisible="1" SaleType="3" pileMaxNum="99" DropPosition="4:7" ButtonType="2" DropText="5"/>
    <r id="503" Type="3" ItemType="101" IsVisible="1" SaleType="3" pileMaxNum="99"/>
    <r id="1300" Type="2" ItemType="4" IsVisible="1" SaleType="3" pileMaxNum="99"/></idspace>)");
  const int items[] = {Sword, Shield, Ore, Potion, 501, 502, 503, Ruby};
  for (const int item : items) world.Give(static_cast<std::uint64_t>(item), item);
  auto bag = world.Open<Panel_PackageNew>();
  std::map<std::string, Vector2> places;
  for (const int item : items) {
    Cell(bag, item).Click();
    world.Run(0.5f);
    const bool isPiece = item == Sword || item == Shield;
    const Part card = UI::FindPanel(isPiece ? "Panel_EquipDetail" : "Panel_ItemDetail")->object;
    for (const std::string button : {"Sprite_Equip", "Sprite_Func", "Sprite_Sell", "Sprite_GetWay"}) {
      auto found = card.object->FindDeep(button);
      if (!found || !found->ActiveInScene()) continue;
      const Vector2 place = Part(found).Pixel();
      // Remembers the place where a button was first seen and returns that one for every later
      // item. Sprite_Equip shares its entry with Sprite_Func, because the main button should sit
      // in the same spot on both kinds of card.
      const auto& first = places.try_emplace(button == "Sprite_Equip" ? "Sprite_Func" : button, place).first->second;
      EXPECT_LT((place - first).Length(), 2) << button << " of " << item;
    }
  }
  // Items without a button are passed over above, so this makes sure that all three kinds were
  // really met.
  ASSERT_EQ(places.size(), 3u);
  EXPECT_GT(places["Sprite_Func"].x, places["Sprite_Sell"].x + 100);
}

TEST_F(Bag, ALongStoryLeavesTheButtonsOnTheScreen) {
  std::string story;
  for (int i = 0; i < 400; ++i) story += "风";
  world.Table(Format(R"(<idspace id="Card"><r id="100" Type="4" IsVisible="1" pileMaxNum="1" Description="{0}"/>
    <r id="500" Type="3" ItemType="2" IsVisible="1" pileMaxNum="99" Description="{0}"/></idspace>)",
                     story));
  world.Give(1, Sword);
  world.Give(4, Potion);
  const struct {
    int item;
    const char *card, *button;
  } cases[] = {{Sword, "Panel_EquipDetail", "Sprite_Equip"}, {Potion, "Panel_ItemDetail", "Sprite_Func"}};
  auto bag = world.Open<Panel_PackageNew>();
  for (auto& [item, card, button] : cases) {
    Cell(bag, item).Click();
    world.Run(0.5f);
    const Part detail = UI::FindPanel(card)->object;
    // If the long text pushed the buttons along with it, they would slip below this margin. The
    // next check makes sure that the text wasn't cut to make them fit.
    EXPECT_GT(detail[button].Pixel().y, 20) << card;
    EXPECT_EQ(detail[item == Sword ? "right/Story/Label_Detail" : "Label_Detail"].Text(), story);
  }
}

TEST_F(Bag, UsingAnItemDoesntAnswerAnEarlierOffer) {
  world.Give(4, Potion, 5);
  auto ask = UI::GetPanel<Panel_UseItem>();
  ask->Item = PLAYER::GetCardByUID(4);
  ask->SetVisible(true);
  // A static variable needs no capture in the callbacks. It keeps its value between runs, hence
  // the reset.
  static int answers;
  answers = 0;
  ask->OnUseSuccess = [] { ++answers; };
  const auto use = [&] {
    ask->OnClickUseSure();
    world.Receive(PKS_ZC_ITEM_USE{.TypeId = Potion, .InstanceId = 7});
  };
  // Turning the offer down has to drop its callback as well. Otherwise the next use, which has
  // nothing to do with it, would count as its success.
  ask->OnClickMask();
  ask->SetVisible(true);
  use();
  EXPECT_EQ(answers, 0);
  ask->SetVisible(true);
  // A callback set after the box was opened again belongs to this use and runs once.
  ask->OnUseSuccess = [] { ++answers; };
  use();
  EXPECT_EQ(answers, 1);
}

TEST_F(Bag, ABlueprintForOtherJobsOpensNoForge) {
  // The ore becomes a blueprint for the sword, and the sword is limited to another job. EquipForge
  // links the two through item1.
  world.Table(R"(<idspace id="Card"><r id="100" Type="4" ItemType="0" jobLimit="3"/>
    <r id="400" Type="2" ItemType="1" IsVisible="1" pileMaxNum="1"/></idspace>)");
  world.Table(R"(<idspace id="EquipForge"><r id="100" item1="400" count1="1"/></idspace>)");
  world.Give(1, Ore);
  auto bag = world.Open<Panel_PackageNew>();
  world.Run(0.5f);
  Cell(bag, Ore).Click();
  world.Run(0.5f);
  const Part detail = UI::FindPanel("Panel_ItemDetail")->object;
  detail.Click("Sprite_Func");
  EXPECT_FALSE(UI::IsPanelVisible("Panel_EquipForge"));
}

TEST_F(Bag, ShowsHowAPieceIsPutOn) {
  auto shield = world.Give(3, Shield);
  auto bag = world.Open<Panel_PackageNew>();
  // The request goes out when the flight is over, not when it begins; until then the mask keeps
  // touches away.
  bag->PlayEquipAnim(shield);
  world.Run(0.1f);
  EXPECT_TRUE(UI::IsPanelVisible("Panel_GuideMask"));  // takes all touches
  world.Run(2);
  EXPECT_EQ(world.Sent<PKS_CZ_CARD_EQUIP>()->card_uid, 3u);
  world.Receive(PKS_ZC_CARD_EQUIP{.card_uid = 3, .equip_index = 2, .character_uid = 7, .card_type_id = Shield});
  world.Run(0.5f);
  EXPECT_TRUE(Cell(bag["equipRoot"], Shield).object);
  // A click on a tab after the answer shows that the bag can be used again and the mask stays
  // away.
  bag.Click("Tab3");
  EXPECT_FALSE(UI::IsPanelVisible("Panel_GuideMask"));
}

TEST_F(Bag, SaysWhyAPieceIsRefused) {
  for (const int named : {7, 0}) {  // the server may give its reason alone
    // The message shows the name of the result without its leading FAILED_.
    world.Receive(PKS_ZC_CARD_EQUIP{.character_uid = named, .result = PKS_ZC_CARD_EQUIP::RESULT::FAILED_NOTFOUND_CARD});
    const Part box = world.ui["Panel_MessageBox(Clone)"];
    EXPECT_EQ(box["Label_Message"].Text(), "NOTFOUND_CARD") << named;
    // Takes the box away before the next round, which would otherwise find this one and pass
    // without a message of its own.
    engine::Destroy(box.object);
    world.Frame();
  }
}

TEST_F(Bag, AFlightThatIsCutShortLeavesNothingBehind) {
  // Touches are locked when the camera listens to the guide's layer and to nothing else.
  auto locked = [] { return EventCamera::All().front()->eventMask == 1 << Layer::Guide; };
  auto shield = world.Give(3, Shield);
  auto bag = world.Open<Panel_PackageNew>();
  const int parts = bag.object->ChildCount();
  bag->PlayEquipAnim(shield);
  // At 0.7 seconds the copy is still in the air. Hiding the bag now must undo the lock, remove the
  // copy and still send the request that the end of the flight would have sent.
  world.Run(0.7f);
  bag->SetVisible(false);
  EXPECT_FALSE(locked());
  EXPECT_EQ(bag.object->ChildCount(), parts) << "the flying copy";
  EXPECT_TRUE(world.Sent<PKS_CZ_CARD_EQUIP>()) << "it is put on at once";

  world.Open<Panel_PackageNew>()->PlayEquipAnim(shield);
  world.Run(0.7f);
  // A pile of 0 removes the shield in mid-flight. The request from the first part was read above,
  // so one found below could come only from this flight.
  world.Receive(PKS_ZC_ITEM_UPDATE{.items_list = {{.uid = 3, .type_id = Shield, .equip_index = -1, .pileNum = 0}}});
  world.Run(1.5f);
  EXPECT_FALSE(world.Sent<PKS_CZ_CARD_EQUIP>()) << "it is gone";
  EXPECT_FALSE(locked());

  auto other = world.Give(4, Shield);
  // The bag needs a frame to make a cell for the new shield before it can fly from there.
  bag->Invalidate();
  world.Frame();
  bag->PlayEquipAnim(other);
  ASSERT_TRUE(locked());
  // The end of the scene is the third way to cut a flight short, and it must release the lock as
  // well.
  UI::OnEndScene();
  EXPECT_FALSE(locked());
}

TEST_F(Bag, FollowsTheServer) {
  world.Give(1, Ore, 5);
  // One update both removes and adds: a pile of 0 takes the item away, and an unknown uid brings
  // in a new one.
  world.Receive(PKS_ZC_ITEM_UPDATE{.items_list = {{.uid = 1, .type_id = Ore, .equip_index = -1, .pileNum = 0},
                                                  {.uid = 2, .type_id = Bar, .equip_index = -1, .pileNum = 3}}});
  EXPECT_FALSE(PLAYER::GetCardByUID(1));
  EXPECT_EQ(PLAYER::GetCardByUID(2)->pileNum, 3);
  world.Receive(PKS_ZC_ITEM_UPDATE{.items_list = {{.uid = 1, .type_id = Ore, .equip_index = -1, .pileNum = 0}}});
  EXPECT_FALSE(PLAYER::GetCardByUID(1)) << "told again, after a lost connection";

  world.Give(3, Ruby);
  // Currencies first, each reward once; only stacks that are there take no new place.
  auto info = NET::GAME_RES::GetItemInfo({Ruby, 3, Opal, Ruby, 3}, {1, 10, 2, 4, 5});
  // Currency 3 comes to 10 + 5 = 15 and Ruby to 1 + 4 = 5, each in one entry. A ruby stack is
  // there already and the currency needs no place, so Opal alone adds one.
  EXPECT_EQ(info.ids, (List<int>{3, Ruby, Opal}));
  EXPECT_EQ(info.nums, (List<int>{15, 5, 2}));
  EXPECT_EQ(info.addCnt, 1);
}

TEST_F(Bag, KnowsWhereThingsAreGot) {
  auto card = world.Give(1, Ore, 5);
  auto& ways = card->dropInfo()->DropActionList;  // the second one leads nowhere
  ASSERT_EQ(ways.size(), 2u);
  EXPECT_EQ(std::tuple(ways[0]->TypeID(), ways[0]->ActionID(), ways[0]->ButtonName()), std::tuple(4, 7, "check"));
  // The ways are three lists matched by position. When the second entry is left out, its button
  // type goes with it, so this one is 9:0 with type 3.
  EXPECT_EQ(ways[1]->ButtonName(), "buy");
  EXPECT_TRUE(ways[1]->Go());
  EXPECT_TRUE(UI::IsPanelVisible("Panel_ItemOperation"));
}

TEST_F(Bag, LocksSomeThingsForAWhile) {
  auto card = world.Give(1, Present);
  card->GetTimestamp = 1'000'000'000;
  auto unlock = world.Open<Panel_ItemUnlock>();
  struct Case {
    int secondsLeft;
    bool canUse;
  };
  for (auto [left, canUse] : {Case{61, false}, Case{0, true}}) {
    // Sets the clock to just so many seconds before the unlocking. At 0 the present can be used
    // already, so the moment itself counts as unlocked; before it the player is offered to open it
    // at once.
    RefreshTimer::Sync("", (card->TotalUnlockTime() - TimeSpan::FromSeconds(left)).ToString());
    unlock->Init(card, {1, -1});
    EXPECT_EQ(unlock["Sprite_UseBtn"].Shown(), canUse);
    EXPECT_EQ(unlock["Sprite_UseImm"].Shown(), !canUse);
  }
  // 61 seconds cost twice the table's 10, as a minute that has begun is charged in full.
  EXPECT_EQ(Share::CardInfo::GetUnlockCost(61), 20);
}

// --- the workshop

using Type = Panel_ItemOperation::OptType;

// Init comes before the screen is opened, so it opens with its kind of work and its items already
// set. The lists are drawn from the package, hence the call of InitPackage after Give in the
// tests.
struct Workshop : Bag {
  OpenScreen<Panel_ItemOperation> OpenWith(Type type, const PLAYER::CardList& cards) {
    UI::GetPanel<Panel_ItemOperation>()->Init(type, cards);
    return world.Open<Panel_ItemOperation>();
  }
};

TEST_F(Workshop, CombinesAtRandom) {
  world.Give(1, Ruby, 7);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Combine, PLAYER::ComposableList(true));
  struct Case {
    const char *option, *chance, *label;
  };
  // The three options use two, three or four jewels. The third has two possible results and shows
  // them side by side in labels of their own, while the others use the middle label.
  for (auto& [option, chance, label] :
       {Case{"Sprite_First", "25%", "Label_RandomContent2"}, Case{"Sprite_Second", "99%", "Label_RandomContent2"},
        Case{"Sprite_Third", "90%", "Label_LeftContent2"}, Case{"Sprite_Third", "10%", "Label_RightContent2"}}) {
    workshop.Click(option);
    EXPECT_EQ(workshop[label].Text(), chance);
  }
  workshop.Click("Sprite_Second");
  workshop.Click("Sprite_RandomCombineAll");
  auto sent = world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>();
  ASSERT_TRUE(sent);
  // Seven rubies at three a time make two goes, with one left over. CombinType carries the number
  // of jewels used per go.
  EXPECT_EQ(std::tuple(sent->TypeId, sent->Number, sent->CombinType), std::tuple(Ruby, 2, 3));
  world.Receive(PKS_ZC_ITEM_RANDOM_COMBIN{.NormalNum = 1, .FailNum = 1});
  ASSERT_TRUE(UI::IsPanelVisible("Panel_RandomCombineTips"));
  const Part total(UI::FindPanel("Panel_RandomCombineTips")->object);
  for (auto* outcome : {"Made", "Others"}) EXPECT_TRUE(total[outcome].Get<ListItem_ItemNew>()) << outcome;
}

TEST_F(Workshop, ShowsOnlyResultsThatThereAre) {
  world.Give(1, Opal, 4);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Combine, PLAYER::ComposableList(true));
  workshop.Click("Sprite_Third");
  // Four opals have one certain result. It takes the middle label like the other single results,
  // and the label for a second one stays hidden.
  EXPECT_EQ(workshop["Label_RandomContent2"].Text(), "100%");
  EXPECT_TRUE(workshop["Label_RandomContent2"].Shown());
  EXPECT_FALSE(workshop["Label_RightContent2"].Shown());
}

TEST_F(Workshop, WorksOnlyOnThePieceThatItShows) {
  world.Give(1, Sword);
  world.Give(2, Sword);
  PLAYER::InitPackage();
  // The third argument picks the piece shown first. Both swords are of one type, so just the uid
  // tells whether the right one went.
  UI::GetPanel<Panel_ItemOperation>()->Init(Type::Decompose, PLAYER::DecomposableList(), PLAYER::GetCardByUID(2));
  auto workshop = world.Open<Panel_ItemOperation>();
  workshop.Click("Sprite_Combine");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_UNRAVEL>()->Uid, 2u);
  workshop->SetVisible(false);

  world.Give(3, Ruby, 7);
  PLAYER::InitPackage();
  // Shows rubies and hides the page, so that the workshop could still remember them when it opens
  // with an empty list.
  OpenWith(Type::Combine, PLAYER::ComposableList(true))->SetVisible(false);
  workshop = OpenWith(Type::Combine, {});
  EXPECT_TRUE(workshop["ScrollView/empty"].Shown());
  workshop.Click("Sprite_CombineAll");
  EXPECT_FALSE(world.Sent<PKS_CZ_ITEM_COMBIN>()) << "the page is empty";
}

// The bag is full: what comes can only take the place of what goes.
TEST_F(Workshop, UsedUpItemsMakeRoomForResults) {
  // These 19 potions have a place each, and the item added in works fills the twentieth. Three
  // ores or two rubies are used up whole and leave a place; one more of either leaves a rest that
  // keeps it.
  for (int uid = 1; uid < 20; ++uid) world.Give(uid, Potion);
  const auto works = [&](Type type, const char* button, int item, int count) {
    world.Give(99, item, count);
    PLAYER::InitPackage();
    auto workshop = OpenWith(type, type == Type::Combine ? PLAYER::ComposableList() : PLAYER::DecomposableList());
    workshop.Click(button);
    workshop->SetVisible(false);
    PLAYER::RemoveCard(99);
    // All three kinds are read before they are combined with ||. Short-circuiting would leave a
    // message in the queue, and the next call would take it for its own.
    const bool combined = bool(world.Sent<PKS_CZ_ITEM_COMBIN>()), drawn = bool(world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>()),
               unmade = bool(world.Sent<PKS_CZ_ITEM_UNRAVEL>());
    return combined || drawn || unmade;
  };
  EXPECT_TRUE(works(Type::Combine, "Sprite_Combine", Ore, 3));
  EXPECT_FALSE(works(Type::Combine, "Sprite_Combine", Ore, 4));
  EXPECT_TRUE(works(Type::Combine, "Sprite_RandomCombine", Ruby, 2));
  EXPECT_FALSE(works(Type::Combine, "Sprite_RandomCombine", Ruby, 3));
  EXPECT_TRUE(works(Type::Decompose, "Sprite_Combine", Sword, 1));
}

// The ways to get something lead to a list of all kinds.
TEST_F(Workshop, WorksOnJewelsAndOthersInOneList) {
  world.Give(1, Ruby, 7);
  world.Give(2, Ore, 7);
  world.Give(3, Sword);
  world.Give(4, Blade);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Combine, PLAYER::ComposableList());
  const auto choose = [&](int row) {
    world.Run(0.5f);
    Part(workshop["ScrollView/Grid"]->Child(row)).Click();
  };
  // The second round goes back from ore to ruby, so a mode left over from the other kind would
  // show up.
  for (int round = 0; round < 2; ++round) {
    choose(0);
    workshop.Click("Sprite_RandomCombine");
    EXPECT_TRUE(world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>());
    world.Receive(PKS_ZC_ITEM_RANDOM_COMBIN{.NormalNum = 1});
    choose(1);
    workshop.Click("Sprite_Combine");
    EXPECT_TRUE(world.Sent<PKS_CZ_ITEM_COMBIN>());
    world.Receive(PKS_ZC_ITEM_COMBIN{});
  }
  choose(0);
  workshop->SetVisible(false);

  workshop = OpenWith(Type::Decompose, PLAYER::DecomposableList());
  workshop.Click("Sprite_Combine");
  // The removal comes before the answer to the request, so when the answer arrives the list
  // already lacks the sword and the blade moves up.
  world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {3}});
  world.Receive(PKS_ZC_ITEM_UNRAVEL{});
  EXPECT_EQ(workshop["Label_ItemName1"].Text(), "刃");
}

// What is used up makes way for the next item by itself.
TEST_F(Workshop, TappingOnUsesUpNothingElse) {
  world.Give(9, Sword, 1, 0);
  for (int uid : {1, 2}) world.Give(uid, Sword);
  world.Give(3, Sabre);
  world.Give(6, Lance);
  world.Give(4, Ruby, 2);
  world.Give(5, Opal, 4);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Decompose, PLAYER::DecomposableList());
  for (const int row : {2, 0})
    Part(workshop["ScrollView/Grid"]->Child(row)).Click();  // it has looked at the good piece
  // Here the pause comes before the tap, so it is the time since the tap before.
  const auto tapOn = [&](const char* button, float pause = 0.5f) {
    world.Run(pause);
    workshop[button].TapOn();
  };
  // Plays the server for one request: removes the piece, answers, and returns its uid, or 0 if
  // nothing was sent.
  const auto takesApart = [&] {
    const auto sent = world.Sent<PKS_CZ_ITEM_UNRAVEL>();
    if (!sent) return std::uint64_t{};
    world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {sent->Uid}});
    world.Receive(PKS_ZC_ITEM_UNRAVEL{});
    return sent->Uid;
  };
  for (const std::uint64_t junk : {1, 2}) {
    tapOn("Sprite_Combine");
    EXPECT_EQ(takesApart(), junk) << "as fast as one likes";
  }
  for (const std::uint64_t good : {3, 6}) {
    // Seven taps half a second apart take longer in all than the single pause that follows, yet
    // send nothing. What counts is the pause since the last tap, not the time that the piece has
    // been on show.
    for (int i = 0; i < 6; ++i) tapOn("Sprite_CombineAll");
    tapOn("Sprite_Combine");
    EXPECT_EQ(takesApart(), 0u) << "better than what is worn, or purple";
    tapOn("Sprite_Combine", 1.1f);
    EXPECT_EQ(takesApart(), good);
  }
  workshop->SetVisible(false);

  workshop = OpenWith(Type::Combine, PLAYER::ComposableList(true));
  tapOn("Sprite_RandomCombine", 1.1f);
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>()->TypeId, Ruby);
  // Both rubies are used up, so the opals take their place without being chosen. They are guarded
  // like the good pieces: quick taps do nothing, a tap after a pause works.
  world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {4}});
  world.Receive(PKS_ZC_ITEM_RANDOM_COMBIN{.FailNum = 1});
  for (int i = 0; i < 3; ++i) tapOn("Sprite_RandomCombine");
  EXPECT_FALSE(world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>()) << "better jewels";
  tapOn("Sprite_RandomCombine", 1.1f);
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_RANDOM_COMBIN>()->TypeId, Opal);
}

TEST_F(Workshop, AnItemThePlayerChoosesNextWorksAtOnce) {
  for (int uid : {1, 2, 3}) world.Give(uid, Lance);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Decompose, PLAYER::DecomposableList());
  world.Run(1.5f);
  workshop["Sprite_Combine"].TapOn();
  world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {world.Sent<PKS_CZ_ITEM_UNRAVEL>().value().Uid}});
  world.Receive(PKS_ZC_ITEM_UNRAVEL{});
  // The next lance has moved up by itself, and 0.7 seconds later the player picks one. The button
  // then works 0.7 seconds after that tap, sooner than for a piece that nobody chose.
  world.Run(0.7f);
  Part(workshop["ScrollView/Grid"]->Child(1)).TapOn();
  world.Run(0.7f);
  workshop["Sprite_Combine"].TapOn();
  EXPECT_TRUE(world.Sent<PKS_CZ_ITEM_UNRAVEL>());
}

TEST_F(Workshop, AsksBeforePreciousThingsGo) {
  world.Give(1, Sword);
  world.Give(2, Blade);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Decompose, PLAYER::DecomposableList());
  // The sword goes without a question; the blade, of Quality 6, needs one.
  workshop.Click("Sprite_Combine");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_UNRAVEL>()->Uid, 1u);
  // It is gone, and the other one takes its place.
  world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {1}});
  world.Receive(PKS_ZC_ITEM_UNRAVEL{});
  EXPECT_EQ(workshop["Label_ItemName1"].Text(), "刃");
  // Waits out the guard against tapping on, so that the lack of a request below is due to the
  // question alone.
  world.Run(2);
  workshop.Click("Sprite_Combine");
  EXPECT_FALSE(world.Sent<PKS_CZ_ITEM_UNRAVEL>());
  world.Run(0.5f);
  world.ui.Click("Button_Yes");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_UNRAVEL>()->Uid, 2u);
}

// On a line that stands still the button becomes active again, and the answer comes under the second question.
TEST_F(Workshop, AQuestionIsAboutOnePreciousThing) {
  for (int uid : {1, 2}) world.Give(uid, Blade);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Decompose, PLAYER::DecomposableList());
  const auto ask = [&] {
    workshop.Click("Sprite_Combine");
    world.Run(0.5f);
  };
  ask();
  world.ui.Click("Button_Yes");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_UNRAVEL>()->Uid, 1u);
  world.Run(4);
  ask();
  // The late answer to the first request removes blade 1 while the second question, which was
  // about it, is still open. Blade 2 is now the piece on show, and a yes must not be taken to mean
  // it.
  world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {1}});
  world.Receive(PKS_ZC_ITEM_UNRAVEL{});
  world.Frame();
  world.ui.Click("Button_Yes");
  EXPECT_FALSE(world.Sent<PKS_CZ_ITEM_UNRAVEL>()) << "nobody was asked about the other one";
}

TEST_F(Workshop, AsksBeforeBaptizedLinesAreLost) {
  auto sword = world.Give(1, Sword);
  // A line with attribute -1 is empty, so a piece that has just such lines loses nothing and needs
  // no question.
  for (const int attribute : {-1, 2}) {
    sword->baptizeList = {{.grade = 1, .Natures = {{0, attribute, 50}}}};
    EXPECT_EQ(sword->IsStrengthened(), attribute > 0);
  }
}

TEST_F(Workshop, SellsWhatNobodyWants) {
  world.Give(11, Sword, 1, 0);
  world.Give(12, Shield, 1, 2);
  world.Give(1, Sword);
  world.Give(2, Blade);
  world.Give(3, Shield);
  world.Give(4, Ore, 20);
  PLAYER::InitPackage();
  auto workshop = OpenWith(Type::Sell, PLAYER::SellList());
  // Ticks what is no better than the piece worn: the sword for 10 and the shield for 7 make 17.
  // The blade has the higher Score, and the ore is no equipment, so neither adds to the sum.
  workshop->OnCheckbox();
  EXPECT_EQ(workshop["Label_SellGoldValue"].Text(), "17");
  Cell(workshop, Shield).Click();  // keeps it after all
  EXPECT_EQ(workshop["Label_SellGoldValue"].Text(), "10");
  workshop.Click("Sprite_SellConfirm");
  EXPECT_EQ(world.Sent<PKS_CZ_ITEM_SELL>()->Uids, (List<std::uint64_t>{1}));
  world.Receive(PKS_ZC_CARD_REMOVE{.card_uid_list = {1}});
  // A sold piece leaves the sum as well, so it can't be counted or sent again.
  EXPECT_EQ(workshop["Label_SellGoldValue"].Text(), "0");
}

TEST_F(Workshop, KeepsWhatIsBetterThanWhatIsWorn) {
  // Builds the package anew and returns the uids of the pieces that would be ticked for sale.
  const auto ticked = [] {
    PLAYER::InitPackage();
    List<std::uint64_t> uids;
    for (auto& card : PLAYER::GetSellEquip()) uids.push_back(card->uid);
    return uids;
  };
  world.Give(1, Sword, 1, 0);
  world.Give(2, Sword);
  world.Give(3, Sabre);
  world.Give(4, Shield);
  // An equal sword counts as no better and is ticked, while the worn one isn't offered. The shield
  // is kept because there is nothing to compare it with; in SellsWhatNobodyWants one is worn, and
  // the spare is ticked.
  EXPECT_EQ(ticked(), List<std::uint64_t>{2}) << "the sabre is better, and no shield is worn";
}
