/*
 * Checks interface parts by building small trees of objects and comparing sizes, places and order
 * with numbers that can be worked out by hand. What a setter changes is mostly read back at once,
 * even below a hidden parent; where a widget or the screen has moved, RunFrame comes first so that
 * followers can catch up. The last test makes thousands of random changes and compares the mesh a
 * panel kept with one built anew.
 */
#include "engine/widgets/widget.h"

#include "base/format.h"
#include "base/random.h"
#include "engine/core/frame.h"
#include "engine/draw/camera.h"
#include "engine/platform/window.h"
#include "engine/templates/template.h"
#include "engine/text/text_measure.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel_mesh.h"
#include "engine/widgets/screen_anchor.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/ui_root.h"

namespace {
Ptr<Label> MakeLabel(std::string_view text, Ptr<Object> parent = nullptr) {
  auto label = Object::Make("label", parent)->Add<Label>();
  label->SetText(text);
  return label;
}
}  // namespace

TEST(Label, HasItsNewSizeRightAfterAChange) {
  auto hidden = Object::Make("screen");
  hidden->SetActive(false);
  auto label = MakeLabel("背包", hidden);
  label->SetFontSize(30);
  EXPECT_EQ(label->Width(), 60);
  EXPECT_EQ(label->Height(), 37);
  // The text holds a backslash and an n, which the label turns into a line break. The second line
  // decides the width: two letters of 30 make 60, and the rest adds more than 30.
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
  // Codes take no room, closed or not: six hex digits in either case, [b], [/b] and [-], even a
  // [-] that has nothing to end.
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
  label->SetText("获\\n得");
  EXPECT_EQ(label->LineCount(), 1);
}

TEST(Label, ShowsABoxForWhatTheFontLacks) {
  auto label = MakeLabel("获得");
  const int two = label->Width();
  label->SetText("获得😀");
  EXPECT_GT(label->Width(), two);
  for (auto* silent : {"\u200d", "\ufe0f", "\u2060", "\t"}) {
    label->SetText(std::string("获") + silent + "得");
    EXPECT_EQ(label->Width(), two) << "joiners and the like are never seen";
  }
}

TEST(Label, WrapsChineseAnywhereAndWordsWhole) {
  // With letters 20 wide, 140 holds seven, so the fourteen of the first case fill two lines
  // exactly. In the second case the comma would be the eighth and may not begin a line, so the
  // break moves before the seventh letter. An empty line counts as one, and a width of 1 still
  // takes a letter.
  struct Case {
    const char* text;
    int width, lines;
  } cases[] = {
      {"铸剑人把一颗落星敲进了剑脊。", 140, 2},
      {"铸剑人把一颗落，星", 140, 2},  // the comma takes the letter before it along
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
  // Positions count UTF-16 units, for UTF-8 text as well: the face takes two, so the code starts
  // at 2 and its eight characters end at 10. In bytes the face would take four.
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
  // Bounds are measured in the row's own space, so its scale of 0 does not enter: the far widget
  // reaches 100 + 10 * 2 = 120. Once its object is off, the near one's 10 is left.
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
  // An anchor names a widget, a share of its width and a distance. The area spans -150 to 150, so
  // the edges lie at -140 and 150, with the centre at 5. Moved and narrowed it spans 50 to 150,
  // which gives 60 and 150.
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
  // The clip is given by centre and size, so with the offset it shows y from -70 to 30. The inner
  // panel sets no clip and must still hide 40, because the outer one does.
  outer->SetClipOffset({0, -20});
  auto inner = Object::Make("inner", outer->object)->Add<DrawPanel>();
  auto shows = [&](float x, float y) { return inner->Shows(root->object->ToWorld({x, y, 0})); };
  EXPECT_TRUE(shows(0, -60));
  EXPECT_FALSE(shows(0, 40));
}

TEST(ScreenAnchor, FollowsTheShapeOfTheScreen) {
  auto root = Object::Make("UI Root")->Add<UiRoot>();
  auto o = Object::Make("corner", root->object);
  o->SetLocalPosition({0, 0, -5});
  auto anchor = o->Add<ScreenAnchor>();
  anchor->side = Side::TopRight;
  anchor->offset = {-24, -24};
  auto expect = [&](float x, float y) {
    RunFrame(0.03);
    EXPECT_NEAR(Distance(o->LocalPosition(), {x, y, -5}), 0, 0.01f);
  };
  // The screen starts as 1280 by 720, hence 640 - 24 and 360 - 24. With 640 units of height, 1560
  // pixels become 1386.7 units, and half of that less 24 is about 669.3.
  expect(616, 336);
  Screen::SetResolution(1560, 720, false);
  expect(756, 336);
  root->SetManualHeight(640);
  expect(780 * 640 / 720.0f - 24, 296);
}

TEST(ViewportCamera, ShowsOnlyTheRectangleBetweenItsCorners) {
  auto root = Object::Make("UI Root")->Add<UiRoot>();
  auto camera = [&](const char* name) {
    auto c = Object::Make(name, root->object)->Add<Camera>();
    c->object->ResetLocal();
    c->orthographic = true;
    c->near = -10;
    c->far = 10;
    return c;
  };
  auto source = camera("Camera"), own = camera("view");
  auto view = own->object->Add<ViewportCamera>();
  view->source = source;
  view->topLeft = Object::Make("a", root->object);
  view->bottomRight = Object::Make("b", root->object);
  view->topLeft->SetLocalPosition({-640, 180});
  view->bottomRight->SetLocalPosition({0, -180});
  RunFrame(0.03);
  // The corners span 640 of 1280 units across and 360 of 720 upwards, starting 180 above the lower
  // edge: 180 / 720 = 0.25. Half the root's height of view makes the size 0.5.
  EXPECT_NEAR(own->area.x, 0, 1e-4);
  EXPECT_NEAR(own->area.width, 0.5, 1e-4);
  EXPECT_NEAR(own->area.y, 0.25, 1e-4);
  EXPECT_NEAR(own->size, 0.5, 1e-4);  // the same scale as around it
}

TEST(DrawPanel, OrdersByDepthThenByNearness) {
  auto make = [](const char* name, int depth, float z) {
    auto panel = Object::Make(name)->Add<DrawPanel>();
    panel->SetDepth(depth);
    panel->object->SetLocalPosition({0, 0, z});
    return panel;
  };
  // Within depth 1, d is nearest with its z of -5 and comes last; b and c tie and stand as they
  // were made.
  make("b", 1, 0);
  make("a", 0, 0);
  make("d", 1, -5);
  make("c", 1, 0);
  std::string order;
  for (auto* panel : DrawPanel::InOrder()) order += panel->object->name;
  EXPECT_EQ(order, "abcd");
}

// Whatever happens to widgets, the parts that are written again must fit what a new start gives.
TEST(DrawPanel, KeepsUpWithEveryChange) {
  RAND::Source().Seed(7);
  auto top = Object::Make("top")->Add<DrawPanel>();
  std::vector<Ref<Object>> all{top->object};
  auto any = [&] { return all[static_cast<std::size_t>(RAND::Index(0, static_cast<int>(all.size())))]; };
  auto shown = [&](DrawPanel& panel) {
    std::string text;
    panel.Prepare();
    auto& v = panel.Mesh().vertices;
    for (std::size_t i = 0; i < v.size(); i += 4) {
      // Opposite corners in one place make a quad without area. It draws nothing, so a kept mesh
      // may differ from a new one in these.
      if (v[i].x == v[i + 2].x && v[i].y == v[i + 2].y) continue;
      text +=
          Format("{0:f1} {1:f1} {2:f1} {3} {4}|", v[i].x, v[i].y, v[i + 2].x, int(v[i].colour[3]), int(v[i].colour[0]));
    }
    return text;
  };
  for (int step = 0; step < 6000; ++step) {
    // Destroyed objects leave empty references in the list, which must go before any() can pick
    // one.
    std::erase_if(all, [](auto& o) { return !o; });
    auto o = any();
    auto widget = o->Get<Widget>();
    auto label = o->Get<Label>();
    auto part = static_cast<float>(RAND::Index(1, 100));
    switch (RAND::Index(0, 14)) {
      case 0:
      case 1:
      case 2: {
        if (all.size() > 60) break;
        auto made = Object::Make("w", o);
        all.push_back(made);
        if (RAND::Index(0, 8) == 0) made->Add<DrawPanel>();
        else if (RAND::Index(0, 2)) made->Add<Label>()->SetText("战力");
        else made->Add<Sprite>()->SetSpriteName("tile");
        break;
      }
      case 3: o->SetLocalPosition({part, part}); break;
      case 4: o->SetLocalScale(part / 50); break;
      case 5: o->SetActive(!o->Active()); break;
      case 6:
        if (widget) widget->SetEnabled(!widget->IsEnabled());
        break;
      case 7:
        if (widget) widget->SetAlpha(part / 100);
        break;
      case 8:
        if (widget) widget->SetDepth(static_cast<int>(part) / 20);
        break;
      case 9:
        if (label) label->SetText(std::string(static_cast<std::size_t>(part) / 8, 'x'));
        break;
      case 10:
        // any() may pick the object itself or one below it, so such parents are tried too.
        if (o != all[0]) o->SetParent(any(), Parenting::KeepLocal);
        break;
      case 11:
        if (o != all[0] && all.size() > 30) Destroy(o);
        break;
      case 12:
        if (widget && RAND::Index(0, 5) == 0) Destroy(Ptr<Component>(widget));
        break;
      case 13: RunFrame(0.03); break;
    }
    if (step % 3) continue;
    // Runs over a copy, so the loop does not depend on the original list staying unchanged.
    for (DrawPanel* panel : std::vector(DrawPanel::InOrder())) {
      auto kept = shown(*panel);
      // The kept text has to be taken first: the flag makes the next Prepare write the mesh anew,
      // and that result is what the kept one is measured by.
      panel->Mesh().reorder = true;
      ASSERT_EQ(kept, shown(*panel)) << "step " << step;
    }
  }
}
