// The back key with the shipped tables: it closes screens and never strands the player.
#include "config/data_list_manager.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "features/pet_tree/panel_pet_description.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/wait.h"
#include "world.h"

namespace {
// Loads the shipped versions of the two tables, because they decide how the real screens behave.
// Panel_Below is a bare panel that stands for an ordinary screen which the back key may close.
struct BackKeyWorld : World {
  BackKeyWorld() {
    PrepareScreens();
    for (std::string table : {"SkipPushUIStack", "DisableJoy"}) {
      std::string text;
      Resource::Read("XML/Client/" + table + ".xml", text);
      Table(text);
    }
    Template("UI/Panel/Panel_Below", R"(<DrawPanel components="IPanel"/>)");
  }
};
}  // namespace

TEST(BackKey, EveryRowOfItsTablesNamesAScreen) {
  BackKeyWorld world;
  for (auto [table, column] : {std::pair("SkipPushUIStack", "name"), std::pair("DisableJoy", "ui")}) {
    int rows = 0;
    for (Row row : *DataListManager::inst.GetDataList(table)) {
      std::string_view name = row.Get(column);
      // Rows name the made object, not its template. For Panel_Chat(Clone) the bracket is at index
      // 10, which leaves Panel_Chat for the lookup.
      EXPECT_TRUE(name.ends_with("(Clone)") && UI::HasPanel(name.substr(0, name.find('(')))) << table << ": " << name;
      ++rows;
    }
    // An empty table would pass the loop without a single check.
    EXPECT_GT(rows, 20) << table;
  }
}

TEST(BackKey, SkipsNoticesAndScreensThatNeedAnAnswer) {
  BackKeyWorld world;
  auto below = UI::MadePanel("Panel_Below");
  below->SetVisible(true);
  const auto kept = {"Panel_Login",          "Panel_Dead",        "Panel_Chat",
                     "Panel_DungeonResCard", "Panel_DungeonFail", "Panel_GuideMask"};
  for (auto name : kept) Guarded(name, [&] { UI::MadePanel(name)->SetVisible(true); });  // without their data
  UI::FloatingBox("a toast");
  UI::Wait();
  // One press has to pass the toast, the wait and all the kept screens, and still find the
  // ordinary screen that was opened before them.
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(below->IsVisible());
  for (auto name : kept) EXPECT_TRUE(UI::IsPanelVisible(name)) << name;
}

TEST(BackKey, TheQuestionToQuitAppearsOnlyOverTheWorld) {
  BackKeyWorld world;
  auto question = UI::MadePanel("Panel_Quit");
  question->SetVisible(true);
  // The chat belongs to the view of the world and leaves the question standing; the dungeon's
  // result screen takes it away.
  UI::MadePanel("Panel_Chat")->SetVisible(true);
  EXPECT_TRUE(question->IsVisible());
  Guarded("without its data", [] { UI::MadePanel("Panel_DungeonResCard")->SetVisible(true); });
  EXPECT_FALSE(question->IsVisible());
}

TEST(BackKey, ClosesWhatLiesAboveEverythingFirst) {
  BackKeyWorld world;
  const auto board = UI::MadePanel("Panel_Below");
  board->SetVisible(true);
  // The whole tree moves to the higher layer, so the board stays above the box that opens after
  // it. What lies on top counts here, not what opened last.
  board->object->SetLayer(Layer::UI_Overstory, engine::Reach::Tree);
  const Ref<IPanel> later = UI::MessageBox("opens beneath it");
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(board->IsVisible());
  // A box is destroyed when it closes, so a Ref that still holds shows that the first press left
  // it alone.
  EXPECT_TRUE(later);
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(later);
}

TEST(BackKey, ClosesARepeatedNoticeBeforeNewerScreens) {
  BackKeyWorld world;
  const Ref<IPanel> notice = UI::MessageBox("full");
  const auto later = UI::MadePanel("Panel_Below");
  later->SetVisible(true);
  // The same text makes no second box but brings the first one forward again. That is why one
  // press ends notice, although Panel_Below was opened after it.
  UI::MessageBox("full");
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(notice);
  EXPECT_TRUE(later->IsVisible());
}

TEST(BackKey, ClosesABoxAndNothingElse) {
  BackKeyWorld world;
  auto below = UI::MadePanel("Panel_Below");
  below->SetVisible(true);
  Ref<IPanel> box = UI::MessageBox("Hello");
  EXPECT_NO_THROW(UI::CloseCurOpenPanel());
  EXPECT_FALSE(box);
  EXPECT_TRUE(below->IsVisible());
}

TEST(BackKey, ClosesABoxInAWindowBeforeThatWindow) {
  BackKeyWorld world;
  // Replaces the bare panel by one with two boxes inside, a help popup and an InnerBox.
  world.Template(
      "UI/Panel/Panel_Below",
      R"(<DrawPanel components="IPanel"><HelpPopup name="Help"/><Widget name="Box" components="InnerBox"/></DrawPanel>)");
  auto window = UI::MadePanel("Panel_Below");
  window->SetVisible(true);
  window->object->Find("Help")->Get<Panel_PetDescription>()->Open("Rules", "Be kind.");
  // Each press closes one box: Box first, which comes after Help in the template, then Help. Both
  // are only switched off, so they can still be found in the window, which goes with the third
  // press.
  for (auto box : {"Box", "Help"}) {
    EXPECT_TRUE(window->object->Find(box)->Active());
    UI::CloseCurOpenPanel();
    EXPECT_FALSE(window->object->Find(box)->Active());
    EXPECT_TRUE(window->IsVisible()) << box;
  }
  UI::CloseCurOpenPanel();
  EXPECT_FALSE(window->IsVisible());
}
