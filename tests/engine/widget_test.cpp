#include "engine/widget.h"

#include "engine/draw_panel.h"
#include "engine/frame.h"
#include "engine/label.h"
#include "engine/panel_mesh.h"
#include "engine/sprite.h"
#include "engine/template.h"
#include "engine/text_measure.h"
#include "engine/ui_root.h"

namespace {
Ptr<Label> MakeLabel(std::string_view text, Ptr<Object> parent = nullptr) {
  auto label = Object::Make("label", parent)->Add<Label>();
  label->SetText(text);
  return label;
}
}  // namespace

TEST(Label, HasItsSizeInTheStatementAfterAChange) {
  auto hidden = Object::Make("screen");
  hidden->SetActive(false);
  auto label = MakeLabel("背包", hidden);
  label->SetFontSize(30);
  EXPECT_EQ(label->Width(), 60);
  EXPECT_EQ(label->Height(), 37);
  label->SetText("背包\\n战力 12");
  EXPECT_EQ(label->LineCount(), 2);
  EXPECT_GT(label->Width(), 90);
  label->SetSpacing(4);
  label->SetText("购买");
  EXPECT_EQ(label->Width(), 64);  // nothing behind the last letter
  EXPECT_EQ(Widget::Bounds(hidden).Size().x, 64);
}

TEST(Label, ReadsMarkup) {
  auto label = MakeLabel("获得");
  int plain = label->Width();
  for (auto* text : {"[ff00FF]获[-]得", "获[b]得", "[-][-]获得", "[00ff00]获[ff0000]得", "[b]获[/b]得[-]"}) {
    label->SetText(text);
    EXPECT_EQ(label->Width(), plain) << text;
  }
  for (auto* text : {"[获得]", "[12345]获得", "[gg0000]获得", "[B]获得"}) {
    label->SetText(text);
    EXPECT_GT(label->Width(), plain) << text;
  }
  label->SetMarkup(false);
  label->SetText("[-]获得");
  EXPECT_GT(label->Width(), plain);
}

TEST(Label, WrapsChineseAnywhereAndWordsWhole) {
  struct Case {
    const char* text;
    int width, lines;
  } cases[] = {
      {"铸剑人把一颗落星敲进了剑脊。", 140, 2},
      {"铸剑人把一颗落，星", 140, 2},        // the comma takes the letter before it along
      {"hello wonderful world", 110, 3},
      {"abcdefghijklmnopqrstuvwxyz", 60, 5},  // longer than a line: breaks inside
      {"一\n\n三", 100, 3},
      {"一", 1, 1},
  };
  auto label = MakeLabel("");
  label->SetFit(TextFit::Wrap);
  for (auto& c : cases) {
    label->SetWidth(c.width);
    label->SetText(c.text);
    EXPECT_EQ(label->LineCount(), c.lines) << c.text;
    EXPECT_EQ(label->Width(), c.width);
    EXPECT_EQ(label->Height(), c.lines * 25);
  }
  label->SetText("铸剑人把一颗落星敲进了剑脊。");
  label->SetWidth(60);
  label->SetMaxLines(2);
  EXPECT_EQ(label->Height(), 50);
}

TEST(TextMeasure, CountsInUtf16) {
  auto& s = TextMeasure::Current();
  s.size = 20;
  EXPECT_EQ(TextMeasure::Size("[ff0000]战力[-]").x, 40);
  EXPECT_GT(TextMeasure::Size("战力 ").x, 40);
  EXPECT_EQ(TextMeasure::CodeEnd("😀[ff0000]战", 2), 10);
  EXPECT_EQ(TextMeasure::CodeEnd(u"😀[ff0000]战", 2), 10);
  EXPECT_EQ(TextMeasure::CodeEnd("战[-]", 0), std::nullopt);
  s.markup = false;
  EXPECT_EQ(TextMeasure::CodeEnd("[-]", 0), std::nullopt);
  EXPECT_EQ(TextMeasure::SymbolAt("(smile)", 0), nullptr);
}

TEST(Widget, GrowsAwayFromItsPivot) {
  auto w = Object::Make("w")->Add<Widget>();
  w->SetSize(100, 50);
  w->SetPivot(Pivot::TopLeft);
  EXPECT_EQ(w->Area(), (Rect{0, -50, 100, 50}));
  w->SetPivot(Pivot::BottomRight);
  EXPECT_EQ(w->Area(), (Rect{-100, 0, 100, 50}));
  w->SetKeepAspect(KeepAspect::ByWidth);
  w->SetWidth(40);
  EXPECT_EQ(w->Height(), 20);
  w->SetWidth(-5);
  EXPECT_EQ(w->Width(), 0);
}

TEST(Widget, MeasuresWhatIsSwitchedOnBelow) {
  auto row = Object::Make("row");
  row->SetActive(false);  // a screen is filled while it is hidden
  row->SetLocalScale(0);  // … and may grow from nothing
  auto make = [&](float x, float scale) {
    auto o = Object::Make("w", row);
    o->SetLocalPosition({x, 0});
    o->SetLocalScale(scale);
    auto w = o->Add<Widget>();
    w->SetSize(20, 10);
    return w;
  };
  make(0, 1);
  auto far = make(100, 2);
  EXPECT_EQ(Widget::Bounds(row).high.x, 120);
  far->SetEnabled(false);  // keeps its place
  EXPECT_EQ(Widget::Bounds(row).high.x, 120);
  far->object->SetActive(false);
  EXPECT_EQ(Widget::Bounds(row).high.x, 10);
  EXPECT_TRUE(Widget::Bounds(Object::Make("empty")).Empty());
}

TEST(Widget, EdgesFollowAnotherWidget) {
  auto area = Object::Make("area")->Add<Widget>(), line = Object::Make("line")->Add<Widget>();
  area->SetSize(300, 50);
  line->SetLeftAnchor({area, 0, 10});
  line->SetRightAnchor({area, 1, 0});
  EXPECT_EQ(line->Width(), 290);
  EXPECT_EQ(line->object->LocalPosition().x, 5);
  area->object->SetLocalPosition({100, 0});
  area->SetWidth(100);
  RunFrame(0.03);
  EXPECT_EQ(line->Width(), 90);
  EXPECT_EQ(line->object->LocalPosition().x, 105);
}

TEST(Sprite, KeepsWhatItHadForAnUnknownAtlas) {
  auto sprite = Object::Make("s")->Add<Sprite>();
  auto atlas = Make<Atlas>();
  sprite->SetSprite(atlas, "coin");
  sprite->SetSprite(nullptr, "gem");
  EXPECT_EQ(sprite->Atlas(), atlas);
  EXPECT_EQ(sprite->SpriteName(), "coin");
  sprite->SetFillAmount(7);
  EXPECT_EQ(sprite->FillAmount(), 1);
  auto copy = Copy(sprite->object, nullptr)->Get<Sprite>();
  EXPECT_EQ(copy->SpriteName(), "coin");
  EXPECT_EQ(copy->Atlas(), atlas);
}

TEST(DrawPanel, ClipsTogetherWithPanelsAbove) {
  auto root = Object::Make("UI Root")->Add<UiRoot>();
  EXPECT_NEAR(root->object->ToWorld({0, 360, 0}).y, 1, 1e-5);
  auto outer = Object::Make("outer", root->object)->Add<DrawPanel>();
  EXPECT_EQ(outer->FinalClip().w, 720);
  outer->SetClipping(true);
  outer->SetClip({0, 0, 100, 100});
  outer->SetClipOffset({0, -20});
  auto inner = Object::Make("inner", outer->object)->Add<DrawPanel>();
  auto shows = [&](float x, float y) { return inner->Shows(root->object->ToWorld({x, y, 0})); };
  EXPECT_TRUE(shows(0, -60));
  EXPECT_FALSE(shows(0, 40));
}

TEST(DrawPanel, OrdersByDepthThenByNearness) {
  auto make = [](const char* name, int depth, float z) {
    auto panel = Object::Make(name)->Add<DrawPanel>();
    panel->SetDepth(depth);
    panel->object->SetLocalPosition({0, 0, z});
    return panel;
  };
  make("b", 1, 0);
  make("a", 0, 0);
  make("d", 1, -5);
  make("c", 1, 0);
  std::string order;
  for (auto* panel : DrawPanel::InOrder()) order += panel->object->name;
  EXPECT_EQ(order, "abcd");
}
