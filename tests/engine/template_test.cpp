/*
 * Builds objects from XML templates and checks their components, places and references. Each test
 * first offers its files from memory through Provide and then asks Instantiate for a path without
 * ".xml". Attributes reach a component through the fields named in its COMPONENT line. The last
 * test collects the log, because a damaged template shows itself by a message there.
 */
#include "engine/templates/template.h"

#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/platform/resource.h"
#include "engine/widgets/widget.h"
#include "memory_files.h"

namespace {
void Provide(std::map<std::string, std::string, std::less<>> files) {
  auto source = std::make_shared<MemoryFiles>();
  source->files = std::move(files);
  Resource::AddSource(source);
}

struct Panel_Sample : Component {
  int price = 0;
  Ref<Object> list;
  Ref<Widget> frame;
};
// The names listed here are the attributes a template may set. A number is parsed, and a path such
// as "Rows/Row" is looked up below the template's root.
COMPONENT(Panel_Sample, price, list, frame)

std::string g_logged;
}  // namespace

TEST(Template, AddsItsOwnComponentAndFindsReferences) {
  // The root asks for no component, but gets Panel_Sample because the file has that name. The
  // file's name also wins over name="x". Both references point to objects that come later in the
  // text, so they can be resolved only after those exist.
  Provide({{"UI/Panel_Sample.xml", R"(<Object name="x" price="30" list="Rows/Row" frame="Frame">
      <Widget name="Frame" size="80,20"/>
      <Object name="Rows"><Object name="Row" active="false" tag="t" layer="UI"/></Object>
    </Object>)"}});
  auto o = Instantiate("UI/Panel_Sample", nullptr);
  auto panel = o->Get<Panel_Sample>();
  EXPECT_EQ(o->name, "Panel_Sample(Clone)");
  EXPECT_EQ(panel->price, 30);
  EXPECT_EQ(panel->list, o->Find("Rows/Row"));
  EXPECT_EQ(panel->frame->Width(), 80);
  EXPECT_FALSE(panel->list->Active());
  EXPECT_EQ(panel->list->Layer(), 5);
}

TEST(Template, PlacesRowsColumnsAndCorners) {
  Provide({{"P.xml", R"(<Widget size="600,400" padding="20">
      <Row gap="10" size="*,*">
        <Widget name="A" size="100,*"/>
        <Column name="B" size="*,*" gap="8" align="right">
          <Widget name="C" size="50,40"/> <Widget name="D" size="*,30" pivot="topLeft"/> <Object name="E" size="*,*"/>
        </Column>
      </Row>
      <Widget name="Close" size="40,40" at="top right" offset="5,5"/>
    </Widget>)"}});
  auto o = Instantiate("P", nullptr);
  auto at = [&](const char* path) { return o->ToLocal(o->Find(path)->Position()); };
  // The padding leaves -280 to 280. A takes 100 from the left, so its centre is -230. After the
  // gap B gets 560 - 100 - 10 = 450, from -170 to 280, with its centre at 55.
  EXPECT_EQ(at("A"), Vector3(-230, 0));
  EXPECT_EQ(o->Find("A")->Get<Widget>()->Height(), 360);
  EXPECT_EQ(at("B"), Vector3(55, 0));
  // C ends at the right edge, so 280 - 25 = 255, and 180 - 20 = 160. D begins 40 + 8 lower, at
  // 132, and is measured at its top left corner.
  EXPECT_EQ(at("B/C"), Vector3(255, 160));
  EXPECT_EQ(at("B/D"), Vector3(-170, 132));
  // The corner inside the padding is 280, 180. Adding 5 and taking off half the size gives 265,
  // 165.
  EXPECT_EQ(at("Close"), Vector3(265, 165));
}

TEST(Template, SharedPartsTakeAttributesAndChildren) {
  // In {cost|5} the value after the bar is used when the attribute is not given. An empty "if"
  // leaves the element out. Children of a <Box> go where its <Content/> stands.
  Provide({{"UI/Common/Box.xml", R"(<Widget size="{size|60,60}" components="Panel_Sample" price="{cost|5}">
              <Widget name="icon" if="{icon|}" size="20,20"/> <Column name="inside"><Content/></Column>
            </Widget>)"},
           {"UI/Common/Widget.xml", R"(<Widget tag="{kind|plain}"><Content/></Widget>)"},
           {"UI/Common/Styles.xml", R"(<Styles><Style name="big" size="200,100" tag="styled"/></Styles>)"},
           {"P.xml", R"(<Object>
              <Box name="One" cost="7"><Box name="Inner" icon="x"/></Box>
              <Widget name="Two" style="big"/>
            </Object>)"}});
  auto o = Instantiate("P", nullptr);
  EXPECT_EQ(o->Find("One")->Get<Panel_Sample>()->price, 7);
  EXPECT_FALSE(o->Find("One/icon"));
  auto inner = o->Find("One/inside/Inner");
  // Inner states no cost and gets the default of 5; the 7 of the box around it is not handed down.
  EXPECT_EQ(inner->Get<Panel_Sample>()->price, 5);
  EXPECT_TRUE(inner->Find("icon"));
  EXPECT_EQ(o->Find("Two")->Get<Widget>()->Width(), 200);
}

TEST(Template, DamageIsOneClearLine) {
  AddLogSink([](LogLevel, std::string_view line) { g_logged += std::string(line) + "\n"; });
  Provide({{"Bad.xml", "<Object>\n<Widget>\n</Object>"},
           {"Odd.xml", "<Object>\n  <Widget name=\"a\" colour=\"blue?\" depht=\"3\"/>\n <Nothing/></Object>"},
           {"UI/Common/Ring.xml", "<Loop/>"},
           {"UI/Common/Loop.xml", "<Ring/>"},
           {"Endless.xml", "<Object><Ring/></Object>"}});
  EXPECT_FALSE(Instantiate("Bad", nullptr));
  EXPECT_NE(g_logged.find("Bad.xml:3"), std::string::npos) << g_logged;
  // An unknown attribute or component costs a message and not the whole template: the rest is
  // still built.
  EXPECT_TRUE(Instantiate("Odd", nullptr)->Find("a"));
  for (auto part : {"Odd.xml:2: <Widget name=\"a\">: colour=", "depht", "there is no component \"Nothing\""})
    EXPECT_NE(g_logged.find(part), std::string::npos) << g_logged;
  // Ring and Loop contain each other. The nesting has to be cut off, and the object around it is
  // made all the same.
  EXPECT_TRUE(Instantiate("Endless", nullptr));
  EXPECT_FALSE(Instantiate("Missing", nullptr));
}
