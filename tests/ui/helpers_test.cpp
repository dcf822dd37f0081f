// Tabs, countdowns, pages, item slots, tooltips, rich text.
#include "engine/controls/toggle.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "screens.h"
#include "ui/close_outside.h"
#include "ui/countdown.h"
#include "ui/custom_label.h"
#include "ui/item_cell.h"
#include "ui/page_list.h"
#include "ui/tab_bar.h"

namespace {
// Callbacks append to this, so one comparison checks their values, their order and their number.
std::string g_told;
}  // namespace

TEST(Helpers, TabsChooseOneAndItsPage) {
  Screens world;
  auto part = world.Show(R"(<DrawPanel size="600,400" components="TabBar" pages="pages"><Row at="top">
      <Tab name="A" text="a" on="true"/><Tab name="B" text="b"/></Row>
      <Object name="pages"><Object name="1"/><Object name="2"/></Object></DrawPanel>)");
  auto tabs = part->Get<TabBar>();
  tabs->chosen = [](int i) { g_told += std::to_string(i); };
  // Choosing tells the callback even though A is already on from the template, while the second
  // click on B tells nothing: 0, then 1.
  tabs->Choose(0);
  part.Click("B");
  part.Click("B");
  EXPECT_EQ(g_told, "01");
  EXPECT_EQ(tabs->Index(), 1);
  // The index counts from 0 and the pages are named from 1, so index 1 shows page 2.
  EXPECT_TRUE(part["pages/2"].Shown());
  EXPECT_FALSE(part["pages/1"].Shown());
  EXPECT_FALSE(part["A/on"].Shown());
}

TEST(Helpers, CountsDownOnceASecond) {
  Screens world;
  auto part = world.Show(R"(<Label components="Countdown"/>)");
  part->Get<Countdown>()->Begin(62, {.format = "{0:mm:ss}", .finished = [] { g_told += "over"; }});
  EXPECT_EQ(part.Text(), "01:02");
  world.Run(1.1f);
  EXPECT_EQ(part.Text(), "01:01");
  part->SetActive(false);
  // The time goes on while the label is switched off: 1.1 + 70 seconds are more than 62. Once it
  // is on again, it finishes at once, and only one time.
  world.Run(70);
  EXPECT_EQ(g_told, "");
  part->SetActive(true);
  world.Frame(2);
  EXPECT_EQ(g_told, "over");
  EXPECT_EQ(part.Text(), "00:00");
}

TEST(Helpers, TurnsPages) {
  Screens world;
  auto part = world.Show(R"(<DrawPanel size="600,400"><Pages name="pages" perPage="4"/></DrawPanel>)");
  auto pages = part["pages"]->Get<PageList>();
  pages->shown = [](int first, int count) { g_told += std::to_string(first) + "+" + std::to_string(count) + " "; };
  pages->SetCount(9);
  part.Click("next");
  part.Click("next");
  // Nine entries at four a page start at 0, 4 and 8, and the last page holds just one.
  EXPECT_EQ(g_told, "0+4 4+4 8+1 ");
  EXPECT_EQ(part["page"].Text(), "3/3");
  EXPECT_FALSE(part["next"].Shown());
  // Five entries need only two pages, so the current page falls back from index 2 to 1, the last
  // one left.
  pages->SetCount(5);
  EXPECT_EQ(pages->Page(), 1);
}

TEST(Helpers, ItemsFillTheirSlots) {
  Screens world;
  auto part = world.Show(R"(<DrawPanel><Object name="rewards" components="Grid"/></DrawPanel>)");
  // The second entry is empty: it still gets a slot, but one without an icon.
  FillItems(part["rewards"].object, {{"Common", "coin", 9, "12"}, {}});
  auto slots = part["rewards"]->AllBelow<ItemCell>();
  ASSERT_EQ(slots.size(), 2u);
  EXPECT_EQ(slots[0]->object->Find("grade")->Get<Sprite>()->SpriteName(), "grade_8");
  EXPECT_EQ(slots[0]->object->Find("count")->Get<Label>()->Text(), "12");
  EXPECT_FALSE(slots[1]->object->Find("icon")->Active());
}

TEST(Helpers, ATooltipClosesWithAPressElsewhere) {
  Screens world;
  auto part = world.Show(R"(<DrawPanel size="900,600"><Tooltip name="tip" size="200,200"/>
      <Button name="beside" pos="300,0" text="x"/></DrawPanel>)");
  // A press on the tooltip itself must not count as elsewhere.
  part.Click("tip");
  EXPECT_TRUE(part["tip"].Shown());
  part.Click("beside");
  EXPECT_FALSE(part["tip"].Shown());
}

namespace {
// The label under test gets its templates for words and faces from its own children. They are
// inactive, which is how Runs tells them from the runs made from a text.
struct RichWorld : Screens {
  Part part = Show(R"(<CustomLabel size="200,20" symbolFont="UI/Emoticon/Atlas/emotion_font"
      textTemplate="./words" faceTemplate="./face" block="./block" pivot="topLeft">
      <Sprite name="block"/><Label name="words" fontSize="20" pivot="topLeft" active="false"/>
      <Sprite name="face" size="28,28" atlas="UI/Emoticon/Atlas/emotion_font" active="false"/></CustomLabel>)");
  std::vector<std::string> Runs() {  // in order of their places
    std::map<std::pair<float, float>, std::string> runs;
    for (Object* child : part->Children()) {
      if (!child->Active() || child->name == "block") continue;
      // Heights fall from line to line, so the negated y sorts the lines from the top down and x
      // sorts within a line. A run at y -34 comes after one at y -8. Faces are written in angle
      // brackets to tell them from words.
      auto label = child->Get<Label>();
      runs[{-child->LocalPosition().y, child->LocalPosition().x}] =
          label ? label->Text() : "<" + child->Get<Sprite>()->SpriteName() + ">";
    }
    std::vector<std::string> texts;
    for (auto& [place, text] : runs) texts.push_back(text);
    return texts;
  }
};
using Texts = std::vector<std::string>;
}  // namespace

TEST(RichText, BreaksLinesAndPlacesFaces) {
  RichWorld world;
  auto text = world.part->Get<CustomLabel>();
  text->SetText("你好/笑世界");
  auto runs = world.Runs();
  EXPECT_EQ(runs.size(), 3u);
  EXPECT_NE(std::find(runs.begin(), runs.end(), "<face_01>"), runs.end());
  // The face, 28 high, is taller than the words of 20 and sets the height of the line: 8 once,
  // then 28 + 6, together 42.
  EXPECT_EQ(text->block->Height(), 8 + 28 + 6);

  text->SetText("一二三四五六七八九十一二三");  // 20 each, in 200
  // Ten characters of 20 fill the 200 exactly, and the other three go to a second line, which
  // starts with the colour code.
  EXPECT_EQ(world.Runs(), (Texts{"一二三四五六七八九十", "[474037]一二三"}));
  EXPECT_EQ(text->block->Width(), 216);
  // 8 once and 20 + 6 for each of the two lines make 60.
  EXPECT_EQ(text->block->Height(), 8 + 20 + 6 + 20 + 6);

  text->SetText("first\n\nthird");
  // The empty line between the two breaks makes no run of its own.
  EXPECT_EQ(world.Runs(), (Texts{"first", "[474037]third"}));

  // A word with a face that doesn't fit moves as a whole, once.
  text->SetText("some words and more/笑more");
  runs = world.Runs();
  EXPECT_EQ(std::count(runs.begin(), runs.end(), "<face_01>"), 1);
  text->SetText("");
  EXPECT_EQ(text->Text(), "some words and more/笑more");
}
