// Two whole games, each in a process of its own, on one practice server.
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "app/game_manager.h"
#include "engine/controls/input_field.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/storage.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_screens.h"
#include "features/chat/msg_items.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "net/messages/barrack.h"
#include "net/net.h"
#include "player/player.h"
#include "practice/server.h"
#include "resources/tables.h"
#include "temp_folder.h"
#include "ui/ui.h"
#include "world.h"

namespace {

// One whole game client, driven frame by frame. In the process that holds the server, Step also
// advances that server by a thirtieth of a second a frame. In the other process the pointer is
// null, and the server is reached through its port alone.
struct OneOfTwo : World {
  std::string package = Folders::Package();
  TempFolder folder;
  practice::Server* server;  // in the process that runs it

  // Members are initialised before this body runs, so package still holds the folder from before
  // the redirection and can be handed back unchanged, while the other two folders move to the
  // temporary one.
  explicit OneOfTwo(practice::Server* server) : server(server) {
    Folders::Use(folder.path, folder.path, package);
    NET::OnSend = nullptr;
    PrepareScreens();
    Scene::Keep(ui.object);
    ResManager::InitResData();
    GameManager::Start();
  }
  void Step() {
    if (server) server->Step(1.0 / 30);
    Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(3));  // so that neither runs far ahead of the other
  }
  // Gives up after 15000 frames, which is at least 45 seconds with the sleep in Step. The
  // condition is asked once more after the loop, so it must still hold when it is called again
  // right after it came true.
  bool Until(const std::function<bool()>& isSo) {
    for (int i = 0; i < 15000 && !isSo(); ++i) Step();
    return isSo();
  }
  // Pass(30) makes exactly 30 steps: the counter is seen as 30 down to 1 before a step each, then
  // as 0, which ends the loop. The extra call in Until sees -1, which also counts as done.
  void Pass(int frames) {
    Until([&] { return frames-- <= 0; });
  }

  bool Enter(int port, const char* account, const char* name) {
    Until([] { return GameManager::CurrentScene() == "Login"; });
    Pass(30);
    ServerManager::Instance().CurServer = base::Make<ServerItem>();
    ServerManager::Instance().CurServer->IP = "127.0.0.1";
    HOST::barrack_port = port;
    NET::m_protocol->ConnectToBarrack({});
    Until(NET::IsConnectedToBarrack);
    NET::Send(PKS_CB_USER_LOGIN{.account_id = account, .mainId = 1});
    Until([] { return GameManager::CurrentScene() != "Login"; });
    Pass(30);
    NET::Send(PKS_CB_CREATE_CHARACTER{.jobID = "ChuXinZ", .charName = name, .mainId = 1});
    const bool isIn = Until([] { return GameManager::isPanelLoadingDone && PLAYER::CurrentActor(); });
    Pass(120);  // the guide's mask closes the chat when it comes
    return isIn;
  }
  void Write(const char* screen, std::string_view text) {
    Pass(15);
    auto field = UI::FindPanel(screen)->object->GetBelow<Input>();
    field->SetValue(text);
    field->submit(field->object);
  }
  // The speaker of that text; null when it doesn't come.
  Shared<ChatPlayer> Reads(const char* screen, std::string_view text) {
    // Asked again every frame, since the text arrives over the network some time later. When
    // several rows hold the same text, the last one gives the speaker.
    Shared<ChatPlayer> sender;
    Until([&] {
      for (auto& row : UI::FindPanel(screen)->object->AllBelow<MsgBaseItem>())
        if (WordsOf(*row->Data()) == text) sender = row->Data()->playerInfo;
      return sender != nullptr;
    });
    return sender;
  }
};

// Ben greets the map, and answers the whisper that comes of it.
bool PlayBen(int port) {
  OneOfTwo ben(nullptr);
  if (!ben.Enter(port, "ben", "阿本")) return false;
  ShowChat(DEF_CHAT::Type::Map);
  ben.Write("Panel_ChatAbove", "有人吗/笑");
  if (!ben.Until([] { return ChatManager::Inst().UnreadPrivate() > 0; })) return false;
  ShowPrivateChat();
  const bool hasRead = ben.Reads("Panel_ChatPerson", "我在喷泉边") != nullptr;
  ben.Write("Panel_ChatPerson", "这就来");
  ben.Pass(30);
  return hasRead;
}

}  // namespace

// The fork comes before the server and the game exist, so the child inherits neither. It waits in
// read until the port comes through the pipe, and that is sent after Anna has entered and opened
// the map chat, so she is there when Ben greets.
TEST(PracticeChat, TwoPlayersReadEachOther) {
  int toBen[2], port = 0;
  ASSERT_EQ(pipe(toBen), 0);
  const pid_t ben = fork();
  // Each process closes the end it doesn't use: the parent the reading one, the child the writing
  // one. If the child kept its writing end, its read would never see the pipe close when the
  // parent goes away.
  close(toBen[ben ? 0 : 1]);
  // _exit ends the child here, so it neither returns into the test runner nor runs the remaining
  // tests a second time.
  if (ben == 0) _exit(read(toBen[0], &port, sizeof port) == sizeof port && PlayBen(port) ? 0 : 1);

  practice::Server server{practice::Ports{0, 0, 0}, {}, {2027, 3, 3, 12}};
  server.GetWorld().wanderers = 0;
  port = server.Open().accounts;
  OneOfTwo anna(&server);
  ASSERT_TRUE(anna.Enter(port, "anna", "安娜"));
  ShowChat(DEF_CHAT::Type::Map);
  ASSERT_EQ(write(toBen[1], &port, sizeof port), static_cast<ssize_t>(sizeof port));

  const auto sender = anna.Reads("Panel_ChatAbove", "有人吗/笑");
  ASSERT_TRUE(sender);
  EXPECT_EQ(sender->NickName, "阿本");
  auto partner = Make<PersonChat>();
  partner->Uid = std::stoi(sender->GameUID);
  partner->IsOnline = true;
  ShowPrivateChat(partner);
  anna.Write("Panel_ChatPerson", "我在喷泉边");
  EXPECT_TRUE(anna.Reads("Panel_ChatPerson", "这就来"));

  int status = -1;
  // A blocking waitpid would stop the server while Ben still needs it, so his end is polled
  // between steps. The check of status comes first because Until asks again after success, and a
  // second waitpid on a child already collected would fail.
  anna.Until([&] { return status != -1 || waitpid(ben, &status, WNOHANG) == ben; });
  EXPECT_EQ(status, 0);
}
