#pragma once
#include "login/server_manager.h"
#include "net/host.h"
#include "net/messages/actors.h"
#include "net/messages/barrack.h"
#include "net/messages/combat.h"
#include "net/messages/friends.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "practice/server.h"

const base::DateTime AnyNoon{2027, 3, 3, 12};  // what a test finds doesn't depend on when it runs

// The practice server and the game's own link to it, without the game's handlers: what comes is kept here.
class Game {
 public:
  explicit Game(std::filesystem::path characters = {}, int wanderers = 6)
      : m_file(characters), server(std::make_unique<practice::Server>(practice::Ports{0, 0, 0}, characters, AnyNoon)) {
    There().wanderers = wanderers;
    Received().clear();
    NET::m_protocol = Make<Protocol>();
    auto here = Make<ServerItem>();
    here->IP = "127.0.0.1";
    ServerManager::Instance().CurServer = here;
    HOST::barrack_port = server->Open().accounts;
    for (int i = 0; i < 20; ++i) server->Step(0.05);  // in its first second the world fills
    Keep<PKS_BC_ANNOUNCEMENT, PKS_ZC_ENTER_ZONE, PKS_ZC_SEND, PKS_ZC_NPC_INFOList, PKS_ZC_CHARACTER_ENTERList,
         PKS_ZC_MONSTER_INFOList, PKS_ZC_CHARACTER_STOP, PKS_ZC_REVIVE, PKS_ZC_REWARD, PKS_ZC_CHARACTER_ATTACK,
         PKS_ZC_MONSTER_REMOVE, PKS_ZC_CHARACTER_SKILL, PKS_ZC_NEW_INSTANCE_ID>();
  }
  ~Game() { NET::Terminate(); }

  void Step(double seconds = 0.05) {
    server->Step(seconds);
    NET::Process(static_cast<float>(seconds));
    std::this_thread::sleep_for(std::chrono::microseconds(300));
  }
  bool Until(const std::function<bool()>& done, int steps = 4000) {
    for (int i = 0; i < steps && !done(); ++i) Step();
    return done();
  }

  // Lets so many seconds pass on the server, so that all that was said before gets across, however slow the machine is.
  // One step is added, as twenty of them may add up to a little less than a second.
  void Pass(double seconds) {
    GetAcross();
    for (int i = 0; i <= seconds * 20; ++i) Step();
    GetAcross();
  }
  void GetAcross() {
    Keep<PKS_ZC_STREANGER_LIST>();
    Forget<PKS_ZC_STREANGER_LIST>();
    NET::Send(PKS_CZ_STRANGER_LIST{});  // messages keep their order in both directions
    for (int i = 0; i < 20000 && !Has<PKS_ZC_STREANGER_LIST>(); ++i) Step(0);
  }

  // The next of its kind; an empty one and a failure when none comes. Kept are those listed above, and others from the
  // first call on.
  template <class Message>
  Message Next(int steps = 4000) {
    Keep<Message>();
    auto& waiting = Received()[Message::messageId];
    EXPECT_TRUE(Until([&] { return !waiting.empty(); }, steps)) << Message::schema.name << " didn't come";
    if (waiting.empty()) return {};
    const std::string body = std::move(waiting.front());
    waiting.pop_front();
    return wire::Decode<Message>(body);
  }
  template <class Message>
  bool Has() {
    return !Received()[Message::messageId].empty();
  }
  template <class Message>
  void Forget() {
    Received()[Message::messageId].clear();
  }
  template <class... Message>
  void Keep() {
    (
        [&] {
          if (!Received().try_emplace(Message::messageId).second) return;
          NET::m_protocol->AddResponser(
              Message::messageId, [](std::string_view body) { Received()[Message::messageId].emplace_back(body); });
        }(),
        ...);
  }

  void Connect() {
    NET::m_protocol->ConnectToBarrack({});
    ASSERT_TRUE(Until(NET::IsConnectedToBarrack));
  }
  PKS_BC_USER_LOGIN Login(const char* account) {
    NET::Send(PKS_CB_USER_LOGIN{.account_id = account, .mainId = 1});
    return Next<PKS_BC_USER_LOGIN>();
  }
  PKS_BC_CHARACTER_INFO Create(const char* name) {
    NET::Send(PKS_CB_CREATE_CHARACTER{.jobID = "ChuXinZ", .charName = name, .mainId = 1});
    auto made = Next<PKS_BC_CREATE_CHARACTER>();
    EXPECT_EQ(made.result, PKS_BC_CREATE_CHARACTER::Result::SUCCESS);
    return *made.character;
  }
  // To the zone server, without a word said there.
  int ConnectToZone(int uid) {
    NET::Send(PKS_CB_TO_ZONE{.character_uid = uid});
    const auto way = Next<PKS_BC_TO_ZONE>();
    HOST::current_server_ip = way.ip;
    HOST::zone_port = way.port;
    Reconnect();
    return way.tempmima;
  }
  void Reconnect() {
    NET::m_protocol->ConnectToZoneServer({});
    EXPECT_TRUE(Until(NET::IsConnectedToBarrack));
  }
  PKS_ZC_ENTER_ZONE EnterZone(int uid) {
    code = ConnectToZone(uid);
    NET::Send(PKS_CZ_ENTER_WORLD{.character_uid = uid, .CAPTCHA = code});
    EXPECT_EQ(Next<PKS_ZC_ENTER_WORLD>().result, PKS_ZC_ENTER_WORLD::RESULT::SUCCESS);
    return Arrive();
  }
  PKS_ZC_ENTER_ZONE Arrive() {
    auto zone = Next<PKS_ZC_ENTER_ZONE>();
    NET::Send(PKS_CZ_MAP_LOADING_DONE{.mapId = zone.zoneID, .channel = zone.channel});
    return zone;
  }
  // A new character, standing in the town.
  PKS_ZC_ENTER_ZONE Play() {
    Connect();
    Login("anna");
    return EnterZone(Create("安娜").uid);
  }
  PKS_ZC_ENTER_ZONE PlayVeteran() {
    Connect();
    return EnterZone(Login("veteran").character_list[0].uid);
  }

  // The server's side of it.
  practice::World& There() { return server->GetWorld(); }
  practice::Player& Me() { return *There().Guests().at(0); }
  template <class Answer, class Request>
  Answer Ask(const Request& request) {
    Keep<Answer>();
    Forget<Answer>();
    NET::Send(request);
    return Next<Answer>();
  }
  // The server restarts with its file; nobody is logged in.
  void Restart() {
    const auto clock = There().Clock();
    server.reset();
    server = std::make_unique<practice::Server>(practice::Ports{0, 0, 0}, m_file, clock);
    HOST::barrack_port = server->Open().accounts;
    HOST::zone_port = server->Open().zones;
    for (auto& [id, waiting] : Received()) waiting.clear();
  }

 private:
  static std::map<std::uint32_t, std::deque<std::string>>& Received() {
    static std::map<std::uint32_t, std::deque<std::string>> received;
    return received;
  }
  std::filesystem::path m_file;

 public:
  std::unique_ptr<practice::Server> server;
  int code = 0;
};
