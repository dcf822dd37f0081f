/*
 * Opens notices and questions through UI, lets simulated time run, and clicks buttons in the box
 * found by name in the widget tree. Answers reach the tests through callbacks that append to one
 * shared list. The rest is read from the boxes themselves: their text, how many are open, and
 * where pictures lie in a message.
 */
#include "ui/message_box.h"

#include "config/text.h"
#include "engine/controls/toggle.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/panel_message_box.h"
#include "world.h"

namespace {
// Not emptied between tests: the first test compares the whole list and so needs it empty at its
// start, while later ones look at the last entry.
std::vector<std::string> g_answers;
void Answer(bool isYes) { g_answers.push_back(isYes ? "yes" : "no"); }

struct Asking : World {
  Asking() { PrepareScreens(); }
  Part Box(const char* name = "Panel_MessageBox(Clone)") { return ui[name]; }
};
}  // namespace

TEST(MessageBox, AnswersOnceAndEnds) {
  Asking world;
  world.Table(R"(<idspace id="StringMessage"><row id="1" name="SELL" chs="卖掉它？"/></idspace>)");
  TEXT::BindTable();
  UI::MessageBox_YesNo("SELL", Answer);
  world.Run(0.3f);
  auto box = world.Box();
  EXPECT_EQ(box["Label_Message"].Text(), "卖掉它？");
  EXPECT_FALSE(box["Button_Close"].Shown());
  box.Click("Button_Yes");
  EXPECT_FALSE(box.object);
  EXPECT_EQ(g_answers, std::vector<std::string>{"yes"});

  UI::MessageBox("no key: shown as it stands", [] { g_answers.push_back("closed"); });
  world.Run(0.3f);
  EXPECT_EQ(world.Box()["Label_Message"].Text(), "no key: shown as it stands");
  EXPECT_FALSE(world.Box()["Sprite_Background_Dark"].Shown());
  world.Box().Click("Button_Close");
  EXPECT_EQ(g_answers.back(), "closed");
  EXPECT_FALSE(world.ui.Has("Panel_MessageBox(Clone)"));
}

// Nothing darkens the buttons beside a notice, so the one that was refused can be tapped again.
TEST(MessageBox, ShowsTheSameNoticeOnlyOnce) {
  Asking world;
  const auto open = [] { return UI::GetRoot()->AllBelow<Panel_MessageBox>().size(); };
  const auto full = UI::MessageBox("full"), young = UI::MessageBox("too young");
  // The repeat gets the open box back and lifts it: the other notice came later, yet now lies
  // below.
  EXPECT_EQ(UI::MessageBox("full"), full);
  EXPECT_EQ(open(), 2u);
  EXPECT_TRUE(young->GetUIPanel()->IsBelow(*full->GetUIPanel()));
  UI::MessageBox_YesNo("too young", Answer);
  EXPECT_EQ(open(), 3u) << "a question is always asked";
}

TEST(MessageBox, HandsBackItsNumberAndItsTick) {
  Asking world;
  UI::MessageBox_YesNo(
      "?", [](bool isYes, int n) { g_answers.push_back(std::to_string(isYes) + std::to_string(n)); }, 7);
  world.Run(0.3f);
  world.Box().Click("Button_No");
  // The 0 is false for No, the 7 is the number given with the question.
  EXPECT_EQ(g_answers.back(), "07");

  UI::MessageBox_YesNoCheckBox("?", "not again today", [](bool isYes, bool tick) {
    g_answers.push_back(isYes ? "yes" : tick ? "no, ticked" : "no");
  });
  world.Run(0.3f);
  auto box = world.Box("Panel_MessageBoxCheckBox(Clone)");
  box.Click("Toggle");
  box.Click("Button_No");
  EXPECT_EQ(g_answers.back(), "no, ticked");
}

TEST(MessageBox, PutsPicturesIntoTheText) {
  Asking world;
  auto label = [&](std::string_view message) {
    auto box = UI::MessageBoxInfo1(message, "YES", "NO", false);
    return box->object;
  };
  // Places are taken relative to the label, so they don't depend on where the box puts it.
  auto pictures = [](Ptr<Object> box) {
    std::vector<Vector3> places;
    for (Object* child : box->Children())
      if (child->name == "Sprite_ICO(Clone)")
        places.push_back(child->LocalPosition() - box->Find("Label_Message")->LocalPosition());
    return places;
  };
  // A percent sign that begins no picture name stays in the text.
  auto plain = label("成功率 50%，继续吗？");
  EXPECT_EQ(plain->Find("Label_Message")->Get<Label>()->Text(), "成功率 50%，继续吗？");
  EXPECT_TRUE(pictures(plain).empty());

  auto one = label("花费%Glod 和%Glod 。");  // the same picture twice
  // Spaces keep the room for each picture, which is a sprite of its own.
  EXPECT_EQ(one->Find("Label_Message")->Get<Label>()->Text(), "花费           和           。");
  auto places = pictures(one);
  ASSERT_EQ(places.size(), 2u);
  EXPECT_EQ(places[0].y, 3);
  EXPECT_GT(places[1].x, places[0].x + 30);

  // The words fill the first line, so the gap wraps and its picture drops from y 3 to -10.
  auto two = label("这一行的字刚好多到放不下最后那一枚金币了%Glod");
  places = pictures(two);
  ASSERT_EQ(places.size(), 1u);
  EXPECT_EQ(places[0].y, -10);  // it begins the second line
}
