// What opens lies on top, and templates are found in their feature's folder.
#include "engine/controls/events.h"
#include "engine/widgets/draw_panel.h"
#include "ui/panel_stack.h"
#include "world.h"

namespace {
struct Layers : World {
  Layers() {
    PrepareScreens();
    // Each has a list far above itself, which still must not come between other screens.
    auto add = [&](std::string name, std::string band) {
      Template("UI/Panel/Pets/" + name, R"(<DrawPanel components="IPanel" band=")" + band + R"(">
          <DrawPanel name="list" depth="50"><Widget name="row" size="200,200" components="Collider"/></DrawPanel></DrawPanel>)");
    };
    for (auto name : {"Panel_1", "Panel_2", "Panel_3"}) add(name, "window");
    add("Panel_B", "box");
    add("Panel_H", "hud");
  }
  // The panel is made at the first call, and later calls give the same one, so the tests can name
  // a screen by its last character.
  static Ptr<IPanel> Of(char name) { return UI::MadePanel(std::string("Panel_") + name); }
  static void Show(std::string_view names) {
    for (char name : names) Of(name)->SetVisible(true);
  }
  static void Hide(std::string_view names) {
    for (char name : names) Of(name)->SetVisible(false);
  }
  // From the bottom up; a list is a dot.
  static std::string Order() {
    std::string order;
    for (auto* panel : DrawPanel::InOrder()) {
      auto& name = panel->object->name;
      // Index 6 is the character after "Panel_", so Panel_3(Clone) gives 3. The dot that follows
      // is its list, and "3.1." means that the list of 3 lies below screen 1. Other panels are
      // left out by the length and start of their names.
      if (name == "list") order += '.';
      else if (name.size() == std::strlen("Panel_1(Clone)") && name.starts_with("Panel_")) order += name[6];
    }
    return order;
  }
};
}  // namespace

TEST(Depth, ANewScreenIsOnTopOfItsBandAndTakesTheTouches) {
  Layers world;
  // The band decides first, hud below window below box; within the window band the order of
  // showing counts, hence 3, 1, 2.
  world.Show("B31H2");
  EXPECT_EQ(world.Order(), "H.3.1.2.B.");
  world.Hide("B3");
  world.Show("3");
  EXPECT_EQ(world.Order(), "H.1.2.3.");

  // The last two rounds show 2 and then 1, which leaves 3 at the bottom. Depths must not climb
  // into the box band meanwhile, as the B shown at the end proves.
  for (int i = 0; i < 100; ++i) {  // screens that open each other without end stay below the boxes
    world.Hide(i % 2 ? "1" : "2");
    world.Show(i % 2 ? "1" : "2");
  }
  EXPECT_EQ(world.Order(), "H.3.2.1.");
  static int taps = 0;
  Part top(world.Of('1')->object);
  Listen(top["row"].object).click += [](Ptr<Object>) { ++taps; };
  top.Click("row");
  EXPECT_EQ(taps, 1);
  world.Show("B");
  EXPECT_EQ(world.Order(), "H.3.2.1.B.");
}

TEST(Depth, ASetDepthHoldsForOneShowing) {
  Layers world;
  world.Show("12");
  // One less than the depth of 2 puts 3 between 1 and 2, and the showing that follows must keep it
  // there.
  world.Of('3')->SetDepth(world.Of('2')->Depth() - 1);
  world.Show("3");
  EXPECT_EQ(world.Order(), "1.3.2.") << "set before the showing";
  // This depth is set while the screen closes, so it belongs to the showing that ends, and the
  // next one goes to the top as usual.
  world.Of('3')->OnCloseEvent = [] { Layers::Of('3')->SetDepth(1); };
  world.Hide("3");
  world.Show("3");
  EXPECT_EQ(world.Order(), "1.2.3.");
  world.Of('1')->SetDepth(33);
  world.Hide("2");
  world.Show("2");
  EXPECT_EQ(world.Order(), "3.1.2.") << "set after the showing";
  // The list keeps its distance of 50 from the screen: 33 + 50 = 83.
  EXPECT_EQ(Part(world.Of('1')->object)["list"].Get<DrawPanel>()->Depth(), 83);
}

TEST(Depth, ScreensComeBackInTheirOldOrder) {
  Layers world;
  // Hiding makes the screens in the order 1, 2, 3 without showing them, so that a recovery by
  // order of making would be noticed: they must return as 3, 1, 2.
  world.Hide("123");  // made in this order
  world.Show("312");
  UI::CloseAllPanel(false);
  EXPECT_EQ(world.Order(), "");
  UI::RecoverAll(false);
  EXPECT_EQ(world.Order(), "3.1.2.");
  UI::CloseCurOpenPanel();
  EXPECT_EQ(world.Order(), "3.1.");
}

TEST(Templates, AreFoundInTheirFeaturesFolder) {
  // Two features have a Panel_Twice and a Medal of their own. The Medal inside a panel must come
  // from that panel's folder, and ListItem_Guest is found in the feature's folder although the
  // call names UI/ListItem/.
  Layers world;
  world.Template("UI/Panel/Arena/Panel_Twice", R"(<DrawPanel components="IPanel" tag="arena"/>)");
  world.Template("UI/Panel/Wedding/Panel_Twice",
                 R"(<DrawPanel components="IPanel" tag="wedding"><Medal/></DrawPanel>)");
  world.Template("UI/Panel/Arena/Medal", R"(<Object name="of the arena"/>)");
  world.Template("UI/Panel/Wedding/Medal", R"(<Object name="of the wedding"/>)");
  world.Template("UI/Panel/Wedding/ListItem_Guest", "<Widget/>");
  Part made(UI::MadePanel("Panel_Twice")->object);
  EXPECT_EQ(made->tag, "wedding") << "one of the preferred folders";
  EXPECT_TRUE(made.Has("of the wedding"));
  EXPECT_TRUE(UI::CreateItem("UI/ListItem/", "ListItem_Guest", made.object, {}));
}
