/*
 * Follows the player from the login screen to the barrack's answers. A peer on this machine plays
 * the barrack: the client connects to it, and later messages are mostly handed in directly with
 * Receive. The login tests need an order of steps, since the button comes after a delay and the
 * login itself after the connection, the version check and the announcements. The barrack tests
 * skip the screen and check what each answer does to the next scene, the stored characters, the
 * message boxes and the queue.
 */
#include "login/panel_login.h"

#include "app/game_manager.h"
#include "config/cfg.h"
#include "config/text.h"
#include "engine/platform/input_device.h"
#include "engine/platform/window.h"
#include "login/barrack_responses.h"
#include "login/login_backdrop.h"
#include "login/panel_announcement.h"
#include "login/panel_message_wait.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "net/messages/barrack.h"
#include "net/peer.h"
#include "player/player.h"
#include "ui/small_panels.h"
#include "ui/wait.h"
#include "world.h"

namespace {

// One server, and a barrack that has taken the client's version.
struct LoginWorld : World {
  // The argument becomes the value of EnablePassword, so "1" makes the login ask for a password.
  // Config, server and last account are all set before a test opens Panel_Login, which takes its
  // first state from them.
  explicit LoginWorld(const char* needsPassword = "0") {
    Table(std::string(R"(<idspace id="GameConfig"><row id="3" name="ServerNotOpen" default="closed"/>
      <row id="4" name="GroupName" default="{0}-{1}"/><row id="5" name="EnablePassword" default=")") +
          needsPassword + "\"/></idspace>");
    auto server = ::Make<ServerItem>();
    server->ID = 1;
    server->Name = "Valley";
    server->IP = "127.0.0.1";
    server->Recommand = true;
    server->StateInfo = ServerItem::State::Normal;
    ServerManager::Instance().Items.Set(1, server);
    ServerManager::Instance().UpdateServerList();
    CFG::last_logined_id = "anna";
  }
  Peer barrack;
  // The port must be known before the client connects, and the peer must accept before the client
  // can count as connected. A failed ASSERT leaves only this function, not the test that called
  // it. The last two frames give the screen time to notice the connection.
  void Connect() {
    HOST::barrack_port = barrack.port;
    if (!NET::m_protocol) NET::Init();
    NET::m_protocol->ConnectToBarrack(nullptr);
    ASSERT_TRUE(barrack.Accept());
    ASSERT_TRUE(RunUntil(NET::IsConnectedToBarrack));
    Frame(2);
  }
  // The list holds an entry of type 2 in front of the one asked for, so a type that matters has to
  // be found behind another.
  void Announce(int type) { Receive(PKS_BC_ANNOUNCEMENT{.list = {{.type = 2}, {.type = type}}}); }
  // The player has read the announcements, and the login button is there.
  void Settle() {
    // A test may have connected already, to look at what is sent before the announcements. The 2.6
    // seconds cover the delay of the login button, and the announcements are closed only if they
    // are open.
    if (!NET::IsConnectedToBarrack()) Connect();
    Receive(PKS_BC_CHECK_VERSION{});
    Run(2.6f);
    if (UI::IsPanelVisible<Panel_Announcement>()) Part(UI::GetPanel<Panel_Announcement>()->object).Click("Sprite_Ok");
    Run(0.5f);
  }
};
// The text of the toast now on the screen, or an empty string if there is none.
std::string Floating() {
  auto toast = UI::GetRoot()->FindDeep("Panel_DungeonToast(Clone)");
  return toast ? Part(toast).Text() : "";
}

}  // namespace

TEST(Login, WaitsForTheAnnouncement) {
  LoginWorld world;
  auto login = world.Open<Panel_Login>();
  // The button is hidden at first and comes after 2.6 seconds even without a connection. Pressing
  // it then only brings up the note from ServerNotOpen.
  EXPECT_FALSE(login["Button_Login"].Shown());
  world.Run(2.6f);
  login.Click("Button_Login");
  EXPECT_EQ(Part(UI::GetPanel<Panel_MessageConfirm>()->object)["Label_Message"].Text(), "closed");
  UI::GetPanel<Panel_MessageConfirm>()->SetVisible(false);

  // The version check waits for the connection: none has gone out before Connect, and one has
  // right after it.
  EXPECT_FALSE(world.Sent<PKS_CB_CHECK_VERSION>());
  world.Connect();
  EXPECT_TRUE(world.Sent<PKS_CB_CHECK_VERSION>());
  world.Announce(3);
  world.Settle();
  login.Click("Button_Login");
  auto request = world.Sent<PKS_CB_USER_LOGIN>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->account_id, "anna");
  EXPECT_EQ(request->mainId, 1);
  // A login without a password still sends its request, with -1 for the token and the password
  // left unset rather than empty.
  EXPECT_EQ(request->token, -1);
  EXPECT_FALSE(request->password.HasValue());
  world.Run(10);
  EXPECT_TRUE(UI::IsWaiting()) << "however long the line is silent";
  world.Receive(PKS_BC_USER_LOGIN{.result = PKS_BC_USER_LOGIN::RESULT::FAILED_NOTFOUND_ID});
  EXPECT_FALSE(UI::IsWaiting());
}

// Type adds to what is in the field, so the second call makes "123456" of the five characters.
// Five are refused with a toast and no request, six are enough. The password is checked on this
// side only: the request goes out without it.
TEST(Login, RefusesShortPasswordsAndSendsNone) {
  LoginWorld world("1");
  auto login = world.Open<Panel_Login>();
  world.Announce(2);
  world.Settle();
  login["accGrid/Input_Password"].Type("12345");
  login.Click("Button_Login");
  EXPECT_FALSE(world.Sent<PKS_CB_USER_LOGIN>());
  EXPECT_EQ(Floating(), "密码太短");
  login["accGrid/Input_Password"].Type("6");
  login.Click("Button_Login");
  auto request = world.Sent<PKS_CB_USER_LOGIN>();
  ASSERT_TRUE(request);
  EXPECT_FALSE(request->password.HasValue());
}

TEST(Login, ToALockedServerNeedsTapsInTheCorners) {
  LoginWorld world;
  ServerManager::Instance().Items.At(1)->StateInfo = ServerItem::State::Lock;
  auto login = world.Open<Panel_Login>();
  world.Announce(1);  // closed for everybody, too
  world.Settle();

  // The taps are placed by shares of the screen, so they hit the corners at any window size. Each
  // touch begins and ends with two frames after it, so that both phases are seen as separate
  // events.
  const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  auto tap = [&](float y, int count) {
    for (int i = 0; i < count; ++i) {
      InputDevice::FeedTouch(3, TouchPhase::Began, {0.95f * width, y * height});
      world.Frame(2);
      InputDevice::FeedTouch(3, TouchPhase::Ended, {0.95f * width, y * height});
      world.Frame(2);
    }
  };
  // Four taps at one height must be followed soon by four at the other. A gap of 2.5 seconds
  // breaks the sequence, one of 1.5 does not, and after a failure both halves are done again.
  tap(0.9f, 4);
  world.Run(2.5f);  // too long
  tap(0.1f, 4);
  EXPECT_FALSE(SkipLogin::canSkip);
  tap(0.9f, 4);
  world.Run(1.5f);
  tap(0.1f, 4);
  EXPECT_TRUE(SkipLogin::canSkip);
  login.Click("Button_Login");
  EXPECT_TRUE(world.Sent<PKS_CB_USER_LOGIN>());
}

// With no server to choose, the label falls back to a text that begins with ServerItem, and the
// login button answers with a message instead of a request.
TEST(Login, WithoutAnyServerShowsTheNote) {
  LoginWorld world;
  ServerManager::Instance().Items.Clear();
  ServerManager::Instance().Groups.Clear();
  auto login = world.Open<Panel_Login>();
  EXPECT_TRUE(login["Server"].Text().starts_with("ServerItem"));
  world.Run(2.6f);
  login.Click("Button_Login");
  EXPECT_TRUE(UI::IsPanelVisible<Panel_MessageConfirm>());
}

TEST(Login, ButtonPulsesEverySeventyOneFrames) {
  LoginWorld world;
  auto login = world.Open<Panel_Login>();
  auto swells = [&] { return login["Button_Login"]->LocalScale().x > 1; };
  world.Run(2.6f);  // 78 frames and the first: the second pulse has begun to count
  while (swells()) world.Frame();
  while (!swells()) world.Frame();
  while (swells()) world.Frame();
  // By now the swelling seen first and the whole one after it are over, so counting starts exactly
  // at the end of a swell. The quiet frames and the swollen ones that follow add up to one full
  // period.
  int again = 0;
  while (!swells()) {
    world.Frame();
    ++again;
  }
  while (swells()) {
    world.Frame();
    ++again;
  }
  EXPECT_EQ(again, 71);
}

// An account without characters goes to creation, one with characters to the selection. There the
// one played last on this device, uid 8, is chosen again.
TEST(Barrack, LeadsToTheCharacters) {
  LoginWorld world;
  world.PrepareScreens();
  CFG::last_play_character_uid = 8;
  PKS_BC_USER_LOGIN answer{.account_uid = 5, .account_id = "anna"};
  world.Receive(answer);
  EXPECT_EQ(GameManager::NextScene(), "CreateCharacter");
  EXPECT_TRUE(world.Sent<PKS_CB_LAST_MAIN_IDS>());  // this device knows no recent servers
  EXPECT_EQ(PLAYER::account_uid, 5);

  answer.character_list = {{.uid = 7}, {.uid = 8}};
  world.Receive(answer);
  EXPECT_EQ(GameManager::NextScene(), "SelectCharacter");
  EXPECT_EQ(PLAYER::current_character_uid, 8);
  // Deleting that character takes it from the list and also clears the remembered uid, which would
  // otherwise point to nobody.
  world.Receive(PKS_BC_DELETE_CHARACTER{.deleted_char_uid = 8});
  EXPECT_EQ(NET::BARRACK_RES::GetCharacterArray().Count(), 1);
  EXPECT_EQ(CFG::last_play_character_uid, 0);
}

TEST(Barrack, ExplainsItsRefusals) {
  LoginWorld world;
  world.PrepareScreens();
  // Reads the message and removes its box, so that the next answer can't be judged by the text of
  // the one before. It gives an empty string if no box came up.
  auto box = [&] {
    auto found = UI::GetRoot()->FindDeep("Panel_MessageBox(Clone)");
    std::string text = found ? Part(found)["Label_Message"].Text() : "";
    if (found) engine::Destroy(found);
    return text;
  };
  using Login = PKS_BC_USER_LOGIN::RESULT;
  for (auto [result, text] : {std::pair(Login::FAILED_WRONG_VERSION, "LOGIN_WRONG_VERSION"),
                              {Login::FAILED_NOTFOUND_ID, "LOGIN_WRONG_ID"},
                              {Login::SERVER_NOT_OPEN, "SERVER_NOT_OPEN"}}) {
    world.Receive(PKS_BC_USER_LOGIN{.result = result});
    EXPECT_EQ(box(), text);
  }
  world.Receive(PKS_BC_CREATE_CHARACTER{.result = PKS_BC_CREATE_CHARACTER::Result::FAILED_UNKNOWN});
  EXPECT_EQ(box(), "BARRACK_CREATE_FAILED_KNOWN");
  EXPECT_THROW(world.Receive(PKS_BC_CREATE_CHARACTER{}), MissingValue);  // a success without its character
  // The throw must come before anything is stored, or an empty character would remain in the list.
  EXPECT_TRUE(NET::BARRACK_RES::GetCharacterArray().empty());
  world.Receive(PKS_BC_TO_ZONE{.result = PKS_BC_TO_ZONE::RESULT::SERVER_CLOSE});
  EXPECT_EQ(box(), "SERVER_CLOSE");
}

TEST(Barrack, LetsThePlayerQueue) {
  LoginWorld world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="StringMessage"><row name="WaitQue" chs="{0} before, {1}"/></idspace>)");
  // The table has just been added, so the texts are bound again for WaitQue to be found.
  TEXT::BindTable();
  const PKS_BC_TO_ZONE wait{.result = PKS_BC_TO_ZONE::RESULT::WAIT};
  world.Receive(wait);
  EXPECT_FALSE(UI::IsWaiting()) << "for what nobody has asked";
  UI::Wait();
  world.Receive(wait);
  EXPECT_TRUE(UI::IsWaiting());
  // The two texts fit five seconds for each place in the line: 13 places make 65 seconds, shown as
  // 1 minute, and 12 make 60, still shown in seconds. Minutes thus begin above sixty.
  world.Receive(PKS_BC_TO_ZONE{.result = PKS_BC_TO_ZONE::RESULT::FULL, .currentlinenum = 13});
  Part queue = UI::GetPanel<Panel_MessageWait>()->object;
  EXPECT_EQ(queue["Label_Message"].Text(), "13 before, 1MINUTES");
  world.Receive(PKS_BC_WAIT_QUEUE{.num = 12});
  EXPECT_EQ(queue["Label_Message"].Text(), "12 before, 60Second");
  world.Frame(10);
  // Leaving the queue leads back to the login scene.
  queue.Click("Button_Yes");
  EXPECT_EQ(GameManager::NextScene(), "Login");
}
