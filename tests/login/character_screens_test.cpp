/*
 * Drives the screens around a character and the notices before and after it: creation, the older
 * character list, announcements, the version notice and the opening words. The creation tests
 * share a world that fills the job and name tables, builds the scene from its template and then
 * presses its buttons. Their results are read from labels, from the requests sent and from the
 * next scene. Answers of the server are handed in with Receive, so no connection is needed. Time
 * passes only through Run and Frame, which the fading and delayed parts depend on.
 */
#include "app/game_manager.h"
#include "config/text.h"
#include "engine/controls/input_field.h"
#include "engine/core/frame.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "login/character_creation.h"
#include "login/panel_announcement.h"
#include "login/panel_born_comment.h"
#include "login/panel_check_version.h"
#include "login/panel_select_character.h"
#include "login/quit_panels.h"
#include "net/messages/barrack.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "net/requests/world.h"
#include "player/player.h"
#include "world.h"

namespace {

// Two base jobs for men, of which the second can't be chosen yet, and one for women.
struct CreationWorld : World {
  Part scene{nullptr};
  CreationWorld() {
    PrepareScreens();
    // Jobs 1, 5 and 6 are the base jobs; 2, 3 and 4 are reached through NextJob. The name column
    // is what a request carries, while JobName is what the player reads, and the two differ for
    // jobs 1 and 6.
    Table(R"(<idspace id="Job">
      <row id="1" name="Sword" JobName="Novice" Gender="m" NextJob="2|3" Flag="flag_a" Detail="begins"/>
      <row id="2" name="Knight" JobName="Knight" Gender="m" NextJob="4" Flag="flag_b" Detail="rides"/>
      <row id="3" name="Guard" JobName="Guard" Gender="m" NextJob="" Flag="flag_c" Detail="stands"/>
      <row id="4" name="Lord" JobName="Lord" Gender="m" NextJob="" Flag="flag_d" Detail="rules"/>
      <row id="5" name="Seer" JobName="Seer" Gender="m" NextJob="3|4" Flag="mushi_flag" Detail="soon"/>
      <row id="6" name="Sword2" JobName="Novice" Gender="f" NextJob="3|4" Flag="flag_e" Detail="begins"/></idspace>)");
    // The proposed names are put together from these: MoX is made of rows 5, 1 and 4, and mox of
    // rows 3, 1 and 2. The case of the outer letters thus tells for which sex a name was drawn.
    Table(R"(<idspace id="String_UserName"><row id="1" chs="o"/><row id="2" chs="x"/><row id="3" chs="m"/>
      <row id="4" chs="X"/><row id="5" chs="M"/></idspace>)");
    scene = Part(Instantiate("Scene/CreateCharacter", nullptr));
    Run(0.5f);
  }
  // An empty result means that the button sent nothing.
  std::optional<PKS_CB_CREATE_CHARACTER> Create(std::string_view name) {
    scene["Naming/Name"].Get<Input>()->SetValue(name);
    scene.Click("BtnCreate");
    return Sent<PKS_CB_CREATE_CHARACTER>();
  }
};

}  // namespace

// NextJob "2|3" offers Knight and Guard, with Knight shown at first. Choosing Guard changes the
// title and the detail, but the character still begins as the base job, sent by its name Sword and
// not by its title Novice.
TEST(Creation, SendsTheBaseJobWhateverIsShown) {
  CreationWorld world;
  Part& scene = world.scene;
  EXPECT_EQ(scene["Naming/Name"].Get<Input>()->Value(), "MoX");
  EXPECT_EQ(scene["JobName"].Text(), "Knight");  // what the first job may become
  Part(scene["Choice/Job/NextJobs"]->Child(1)).Click();
  EXPECT_EQ(scene["JobName"].Text(), "Guard");
  EXPECT_EQ(scene["Choice/Job/detail"].Text(), "stands");
  auto request = world.Create("Anna");
  ASSERT_TRUE(request);
  EXPECT_EQ(request->jobID, "Sword");
  EXPECT_EQ(request->charName, "Anna");
}

// A man is chosen at the start, so BtnMale changes nothing and the typed name stays. BtnFeMale
// really changes the sex and replaces the name.
TEST(Creation, ATapOnTheChosenSexKeepsTheName) {
  CreationWorld world;
  auto name = world.scene["Naming/Name"].Get<Input>();
  for (auto [button, kept] : {std::pair("BtnMale", true), {"BtnFeMale", false}}) {
    name->SetValue("Anna");
    world.scene.Click(button);
    EXPECT_EQ(name->Value() == "Anna", kept) << button;
  }
}

// The limit is 16, where a Chinese character counts as two: eight of them just fit and nine make
// 18. It isn't the length in UTF-8, in which eight already take 24 bytes.
TEST(Creation, ChecksTheName) {
  struct {
    const char* name;
    bool isSent;
  } const cases[] = {{"", false},
                     {"sixteen__letters", true},
                     {"seventeen_letters", false},
                     {"八个汉字的长名字", true},
                     {"九个汉字的更长名字", false}};
  CreationWorld world;
  for (auto& c : cases) {
    EXPECT_EQ(world.Create(c.name).has_value(), c.isSent) << c.name;
    // The refusal settles the request of this round. The loop then removes every message box, as a
    // round may leave more than one, before the next name is tried.
    world.Receive(PKS_BC_CREATE_CHARACTER{.result = PKS_BC_CREATE_CHARACTER::Result::FAILED_EXIST_ID});
    while (auto box = UI::GetRoot()->FindDeep("Panel_MessageBox(Clone)")) engine::Destroy(box);
    world.Run(1);
  }
}

// The second base job for men is Seer: choosing it hides the create button and shows the note to
// wait.
TEST(Creation, RefusesJobsThatAreNotReady) {
  CreationWorld world;
  Part& scene = world.scene;
  Part(scene["Choice/BaseJobs"]->Child(1)).Click();
  EXPECT_FALSE(scene["BtnCreate"].Shown());
  EXPECT_TRUE(scene["Choice/Job/wait"].Get<Label>()->IsEnabled());
  scene.Click("BtnFeMale");  // has no second job: the last one is chosen
  EXPECT_TRUE(scene["BtnCreate"].Shown());
  EXPECT_EQ(scene["Naming/Name"].Get<Input>()->Value(), "mox");
  EXPECT_EQ(world.Create("Anna")->jobID, "Sword2");
}

// The button works both ways: the scale goes from 260 to 450 and back, and the naming part is
// hidden while the figure is near.
TEST(Creation, ShowsTheFigureFromNear) {
  CreationWorld world;
  Part& scene = world.scene;
  scene.Click("Zoom");
  EXPECT_EQ(scene["ModelBox"]->LocalScale().x, 450);
  EXPECT_FALSE(scene["Naming"].Shown());
  scene.Click("Zoom");
  EXPECT_EQ(scene["ModelBox"]->LocalScale().x, 260);
  EXPECT_TRUE(scene["Naming"].Shown());
}

// Only the tables of the creation world are wanted here, so its scene is removed first. The rows
// of the list are found by uid.
TEST(Characters, StandInTheOldListToo) {
  CreationWorld world;
  engine::Destroy(world.scene.object);
  world.Receive(PKS_BC_USER_LOGIN{.character_list = {{.uid = 7, .jobID = "Sword", .charName = "Anna"},
                                                     {.uid = 8, .jobID = "Sword", .charName = "Bert"}}});
  auto list = world.Open<Panel_SelectCharacter>();
  list.Click("8");
  EXPECT_EQ(PLAYER::current_character_uid, 8);
  EXPECT_FALSE(list["Button_Create"].Shown());
  world.Receive(PKS_BC_USER_LOGIN{});
  // The new, empty character list reaches the screen only when it is drawn again.
  list->Invalidate();
  world.Frame(2);
  list.Click("Button_Create");
  EXPECT_EQ(GameManager::NextScene(), "CreateCharacter");
}

TEST(Announcements, ShowTheChosenText) {
  World world;
  world.PrepareScreens();
  world.Table(
      R"(<idspace id="Announcement"><row id="1" Type="1" Title="One"/><row id="2" Type="1" Title="Two"/></idspace>)");
  auto screen = world.Open<Panel_Announcement>();
  screen->Init({{.id = 1, .content = "first"}, {.id = 2, .content = "second"}, {.id = 3, .content = "third"}});
  world.Run(0.5f);
  EXPECT_EQ(screen["Label_Content"].Text(), "first");
  Part(screen["LeftScrollView/Grid"]->Child(1)).Click();
  EXPECT_EQ(screen["Label_Content"].Text(), "second");
  Part(screen["LeftScrollView/Grid"]->Child(2)).Click();  // has no row in the table
  EXPECT_EQ(screen["Label_Content"].Text(), "third");
  // The same screen is filled a second time with fewer entries. The row left over stays in the
  // grid but must be inactive, and the text must be that of the new first entry.
  screen->Init({{.id = 2, .content = "alone"}});
  EXPECT_EQ(screen["Label_Content"].Text(), "alone");
  EXPECT_FALSE(screen["LeftScrollView/Grid"]->Child(1)->Active());
}

TEST(VersionNotice, HasTheButtonsOfItsKind) {
  World world;
  auto notice = world.Open<Panel_CheckVersion>();
  // Static, so that the lambda can write to it without a capture. It starts at -1 because a No is
  // stored as 0 and would otherwise look like no answer.
  static int answer = -1;
  notice->BindCallback(VersionCallback_YesNo([](bool yes) { answer = yes; }));
  notice->SetMessage(VERSION_MSG_TYPE::ERROR, "old");
  EXPECT_TRUE(notice["Button_Close"].Shown());
  EXPECT_FALSE(notice["Button_Yes"].Shown());
  notice->SetMessage(VERSION_MSG_TYPE::YESNO, "update?");
  EXPECT_FALSE(notice["Button_Close"].Shown());
  world.Run(0.5f);
  notice.Click("Button_No");
  EXPECT_EQ(answer, 0);
  EXPECT_FALSE(notice.object);
}

// In the raw string \n is a backslash and an n. The pair appears as one line break in a single
// step, while the lone backslash at the end is kept as it is. Each step adds one character, the
// first already on opening.
TEST(BornComment, WritesItselfAndGoes) {
  World world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="TextEmotion"><row id="9999" msg_chs="风\n灯\" text_sound="" word_sound=""/></idspace>)");
  auto comment = world.Open<Panel_BornComment>();
  EXPECT_EQ(comment["Label"].Text(), "风");
  comment->DisplayWords();
  EXPECT_EQ(comment["Label"].Text(), "风\n");
  world.Run(1);
  EXPECT_EQ(comment["Label"].Text(), "风\n灯\\");
  // The words fade before the panel does: after 7.2 seconds the label is clear but the panel still
  // stands, and 1.2 seconds later it is destroyed.
  world.Run(6.2f);
  EXPECT_EQ(comment["Label"].Get<Label>()->Alpha(), 0);
  ASSERT_TRUE(comment.object);
  EXPECT_GT(comment->GetUIPanel()->Alpha(), 0);
  world.Run(1.2f);
  EXPECT_FALSE(comment.object);
}
