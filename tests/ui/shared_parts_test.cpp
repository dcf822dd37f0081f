// Buttons, lists, prices and rewards as templates use them.
#include "../player/player_world.h"
#include "base/format.h"
#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/dungeons/dungeon_rewards.h"
#include "features/items/list_item_item_new.h"
#include "ui/panel_stack.h"
#include "ui/rewards.h"
#include "ui/small_parts.h"
#include "ui/usable.h"

namespace {
// Holds a row for each kind of reward: 3 and 53 are currencies, 30001 is a card and 40000001 a
// pet. Ids outside these tables count as unknown in the tests below.
struct PartsWorld : PlayerWorld {
  PartsWorld() {
    PrepareScreens();
    Table(R"(<idspace id="Currencies"><row id="3" name="GOLD" icon="coin" atlas="Common"/>
             <row id="53" name="FamilyContribution" icon="coin_family" atlas="Common"/></idspace>)");
    Table(R"(<idspace id="Card"><row id="30001" ItemName="药" Type="2" Quality="1"/></idspace>)");
    Table(R"(<idspace id="PetMounts"><row id="40000001" SubType="3" Quality="2"/></idspace>)");
  }
  // Wraps the XML in a panel of 900 by 600 and runs one frame, so that the parts are laid out
  // before a test measures or touches them. The path is the same each time, so a later call
  // replaces the earlier template.
  Part Show(const std::string& xml) {
    Template("UI/Sample", R"(<DrawPanel size="900,600">)" + xml + "</DrawPanel>");
    auto made = OBJ::CreateObject("UI/Sample", ui.object, true);
    Frame();
    return made;
  }
};
}  // namespace

TEST(SharedParts, AGreyButtonGetsItsLookBack) {
  PartsWorld world;
  auto buy = world.Show(R"(<Button name="Buy" look="gold" icon="crown" label="Label_Buy"/>)")["Buy"];
  auto caption = buy["Label_Buy"].Get<Label>();
  const Color own = caption->Colour();
  UI::SetUsable(buy.object, false);
  // Twice on purpose: the second call must not take the grey look for the button's own, or the
  // gold sprite and the caption's colour could not come back below.
  UI::SetUsable(buy.object, false);
  EXPECT_EQ(buy.Get<Sprite>()->SpriteName(), "btn_off");
  EXPECT_FALSE(caption->Colour() == own);
  // A grey button lets go of touches too: the pointer finds something else at its place.
  EXPECT_NE(Pointer::ObjectAt(buy.Pixel()).Get(), buy.object.Get());
  UI::SetUsable(buy.object, true);
  buy.Click();
  EXPECT_EQ(buy.Get<Sprite>()->SpriteName(), "btn_gold");
  EXPECT_TRUE(caption->Colour() == own);
}

TEST(SharedParts, AListBeginsInItsCornerAndSaysWhenItIsEmpty) {
  PartsWorld world;
  auto list = world.Show(R"(<List name="List" size="400,300" cellWidth="400" cellHeight="100" empty="空"/>)")["List"];
  // The first cell touches the upper edge: half the list's height less half a cell, 150 - 50 =
  // 100.
  EXPECT_EQ(list["Grid"]->LocalPosition().y, 100);
  // Twenty rows of 100 are far more than the 300 in view, so the drag below really moves the list.
  FillRewards(list.object, std::vector<UI::Reward>(20, {3, 1}));
  EXPECT_FALSE(list["empty"].Shown());
  Part(list["Grid"]->Child(2)).Drag({0, 250});
  world.Run(1);
  FillRewards(list.object, {});
  EXPECT_TRUE(list["empty"].Shown());
  EXPECT_NEAR(list["empty"].Pixel().y, 360, 2);  // wherever it had been scrolled to
}

TEST(SharedParts, APriceIsRedWhileThePlayerIsShort) {
  PartsWorld world;
  auto part = world.Show(R"(<Price name="Price"/>)");
  world.Hold(CurrenciesType::GOLD, 99);
  part.Get<PriceTag>()->Show(CurrenciesType::GOLD, 100);
  EXPECT_EQ(part.Text(), "100");
  EXPECT_TRUE(part.Get<Label>()->Colour() == COLOR::Tip_Red);
  // Show isn't called again; the tag has to notice by itself that the player now holds enough.
  world.Hold(CurrenciesType::GOLD, 100);
  world.Frame();
  EXPECT_FALSE(part.Get<Label>()->Colour() == COLOR::Tip_Red);
}

TEST(SharedParts, ALargeAmountDoesntCoverItsCoin) {
  PartsWorld world;
  const auto amount = world.Show(R"(<Money key="gold"/>)")["Label_gold"].Get<Label>();
  // The largest signed 32-bit number, 2147483647, as CoinFormat shortens it, so the widest text of
  // its kind.
  amount->SetText("21亿4748万");
  world.Frame(2);
  Ptr<Sprite> coin;
  for (auto& sprite : amount->object->Parent()->AllBelow<Sprite>(true))
    if (sprite->SpriteName() == "coin") coin = sprite;
  // The label grows to the left from its position, so position less width is its left edge. The
  // coin is placed by its middle, hence the half width on the other side.
  EXPECT_GE(amount->object->LocalPosition().x - static_cast<float>(amount->Width()),
            coin->object->LocalPosition().x + static_cast<float>(coin->Width()) / 2);
}

TEST(SharedParts, ALongNameFitsTheTitleOfItsBox) {
  PartsWorld world;
  const auto title = world.Show(R"(<Popup label="Label_Name"/>)")["Label_Name"].Get<Label>();
  title->SetText("住在长名字里的人");
  world.Frame(2);
  EXPECT_LE(title->Width(), 228);  // between the ornaments
  // The size after the long name is kept for comparison: a short name that follows must be written
  // larger again, not in the shrunken size.
  const int size = title->FontSize();
  title->SetText("旅人");
  world.Frame(2);
  EXPECT_GT(title->FontSize(), size);
}

TEST(SharedParts, ALineOfARankingHoldsLongNamesAndLargeNumbers) {
  PartsWorld world;
  const auto row = world.Show(R"(<RankRow size="480,72"/>)");
  // Both texts have to fit in one row of 480, and neither may be cut to make room for the other.
  row.Get<RankRow>()->Show(12, "住在长名字里的人", "贡献 23600160");
  world.Frame(2);
  for (const char* part : {"name", "value"}) EXPECT_FALSE(row[part].Get<Label>()->IsCut()) << part;
}

TEST(SharedParts, RewardsOfEveryKindGetACellWithATooltip) {
  PartsWorld world;
  auto list = world.Show(R"(<RewardList name="List" size="440,96"/>)")["List"];
  // Rewards are written as id:count with | between them. 99999 is in no table and is dropped, so
  // three of the four get a cell, in the order of the text.
  FillRewards(list.object, UI::ParseRewards("53:20|99999:1|30001:2|40000001:1"), {.centred = true});
  auto cells = list->AllBelow<ListItem_ItemNew>();
  ASSERT_EQ(cells.size(), 3u);  // not the unknown one
  EXPECT_EQ(cells[0]->mSprites["Icon"]->SpriteName(), "coin_family");
  EXPECT_EQ(cells[1]->mLabels["ResCount"]->Text(), "x2");
  EXPECT_TRUE(cells[2]->isPet);
  // With three centred cells, the second stands in the middle of the screen, at pixel 640.
  EXPECT_NEAR(Part(cells[1]->object).Pixel().x, 640, 1);
  // The screens are named in the order of the cells: currency, card, pet.
  for (std::size_t i = 0; const char* screen : {"Panel_ResourceDetail", "Panel_ItemDetail", "Panel_PetPreviewNew"}) {
    const Part cell = cells[i++]->object;
    // Each tooltip is opened twice, since a screen that was closed must come up again on the next
    // tap.
    for (const char* look : {"the first look", "another one"}) {
      world.Run(0.5f);
      cell.Click();
      EXPECT_TRUE(UI::IsPanelVisible(screen)) << screen << ", " << look;
      UI::CloseCurOpenPanel();
    }
  }
}

TEST(SharedParts, ALongLineOfRewardsScrollsToItsLast) {
  PartsWorld world;
  auto list = world.Show(R"(<RewardList name="List" size="264,96"/>)")["List"];
  FillRewards(list.object, std::vector<UI::Reward>(5, {3, 10}));
  auto cells = list->AllBelow<ListItem_ItemNew>();
  Part(cells[2]->object).Drag({-220, 0});
  world.Run(1);
  // Click fails unless the touch really reaches the cell, so this also proves that the drag
  // brought the last one into view.
  Part(cells[4]->object).Click();
  EXPECT_TRUE(UI::IsPanelVisible("Panel_ResourceDetail"));
}

TEST(SharedParts, ALineOfRewardsThatDoesNotScrollHoldsAllOfThem) {
  for (const char* side : {"left", "centre"}) {
    PartsWorld world;
    auto line = world.Show(Format(R"(<Rewards name="Line" size="352,88" side="{0}"/>)", side))["Line"];
    // Fills the same line anew on each call, so that a later count can show what an earlier one
    // left behind.
    const auto place = [&](int count) {  // of the first and the last cell's middle
      FillRewards(line.object, std::vector<UI::Reward>(static_cast<std::size_t>(count), {3, 10}));
      const auto cells = line->AllBelow<ListItem_ItemNew>();
      return std::pair(Part(cells.front()->object).Pixel().x, Part(cells.back()->object).Pixel().x);
    };
    // Four cells of 88 fill the 352 exactly, with the outer ones 1.5 * 88 = 132 from the middle.
    // Seven have to shrink to 352 / 7 = 50.3 each, and the outer ones then stand 3 * 50.3 = 150.9
    // away. A full line looks the same on either side setting.
    const auto four = place(4), seven = place(7);
    EXPECT_NEAR(four.first, 640 - 132, 1) << side;
    EXPECT_NEAR(four.second, 640 + 132, 1) << side;
    EXPECT_NEAR(seven.first, 640 - 150.9, 1) << side;
    EXPECT_NEAR(seven.second, 640 + 150.9, 1) << side;
    EXPECT_EQ(place(4), four) << side << ": the next ones are as large as ever";
  }
}

TEST(SharedParts, AGiftTellsHowManyPiecesOfAPetAreInIt) {
  PartsWorld world;
  const auto gift = UI::RewardsOf({PLAYER::ParseReward("40000001:1:10:10:10000")});
  // The amount is 10, not the 1 that follows the id.
  EXPECT_EQ(gift[0].count, 10);
}

TEST(SharedParts, TheMarkForMoreScrollsToTheRight) {
  PartsWorld world;
  auto shelf = world.Show(
      R"(<List name="List" size="400,100" movement="horizontal" columns="0" cellWidth="100" cellHeight="100"/>
      <DrawPanel name="More" size="40,40" at="right" components="MoreMark" list="List"><Sprite name="mark" sprite="disc"
        size="40,40"/></DrawPanel>)");
  // Six cells of 100 in a list 400 wide leave 200 out of sight, so the mark has something to point
  // to.
  FillRewards(shelf["List"].object, std::vector<UI::Reward>(6, {3, 1}));
  world.Frame(2);
  ASSERT_TRUE(shelf["mark"].Shown());
  shelf["mark"].Click();
  world.Run(1);
  // At the end of the list nothing more is hidden, and the mark goes away by itself.
  EXPECT_FALSE(shelf["mark"].Shown());
}
