/*
 * Runs the client's connection against two Peers on the loopback address, through login, change of
 * server, loss and return, and checks what becomes of requests that a loss has caught. Link sets
 * up a bare protocol, so a test registers the handlers it needs itself. The usual path is to enter
 * the zone, close or deafen it, wait for RETURNING, accept the next connection, read its
 * PKS_CZ_OFFLINE_LOGIN, answer it, and look at what follows. Tcp::silence and MapManager::zoneID
 * outlast a test, so those that change them set them back.
 */
#include "actors/character_manager.h"
#include "base/clock.h"
#include "battle/local_server/server_entry.h"
#include "config/data_list_manager.h"
#include "config/world_types.h"
#include "login/server_manager.h"
#include "net/host.h"
#include "net/messages/barrack.h"
#include "net/messages/chat.h"
#include "net/messages/dungeons.h"
#include "net/messages/equipment.h"
#include "net/messages/mounts.h"
#include "net/messages/quests.h"
#include "net/messages/recharge.h"
#include "net/messages/shop.h"
#include "net/messages/world.h"
#include "net/questions.h"
#include "net/requests/chat.h"
#include "net/requests/equipment.h"
#include "net/requests/mounts.h"
#include "net/requests/world.h"
#include "peer.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/wait.h"
#include "world.h"

namespace {

// The client without its own handlers, and the servers that it will find.
struct Link {
  Peer barrack, zone;
  Link() {
    // Made directly and not by NET::Init, which would also register the client's own handlers.
    NET::m_protocol = Make<Protocol>();
    auto server = Make<ServerItem>();
    server->IP = "127.0.0.1";
    ServerManager::Instance().CurServer = server;
    // The peers are members, so they are listening already and their ports are known.
    HOST::barrack_port = barrack.port;
    HOST::zone_port = zone.port;
  }
  // Runs before the peers are destroyed, so the client is gone before their sockets close and
  // doesn't take that for a loss.
  ~Link() { NET::Terminate(); }

  void EnterZone() {
    NET::m_protocol->ConnectToZoneServer(nullptr);
    ASSERT_TRUE(zone.Accept());
    // Despite its name, this is true for a connection to a zone server as well.
    ASSERT_TRUE(RunUntil(NET::IsConnectedToBarrack));
    NET::Process(0);
  }
};

// Global, so that handlers without captures can write to it. It keeps its text from test to test
// and has to be cleared before use.
std::string received;  // by the handlers of the tests

bool IsReturning() { return NET::m_protocol->Phase() == Protocol::RETURNING; }
// Connected() is what ends the phase RETURNING. The bare protocol has no handler that would call
// it, so without this one an answered client would go on asking.
void TakeBackWhenAsked() {
  NET::m_protocol->AddResponser(PKS_ZC_OFFLINE_LOGIN::messageId,
                                [](std::string_view) { NET::m_protocol->Connected(); });
}

}  // namespace

// The offline login names the player's character by its uid, so a test that comes back after a
// loss needs one first.
static void BeCharacter(int uid) {
  auto info = Make<Actor_Info>();
  info->uid = info->id = PLAYER::current_character_uid = PLAYER::current_character_Id = uid;
  CharacterManager::m_actorInfo_list.Set(uid, info);
}

TEST(Protocol, LogsInChangesServersAndComesBack) {
  Link link;
  // With no port set, the zone server can be found only through the answer of the barrack server.
  HOST::zone_port = 0;
  auto& protocol = *NET::m_protocol;
  protocol.AddResponser(PKS_BC_TO_ZONE::messageId, [](std::string_view body) {
    auto m = wire::Decode<PKS_BC_TO_ZONE>(body);
    HOST::current_server_ip = m.ip;
    HOST::zone_port = m.port;
    PLAYER::CAPTCHA = m.tempmima;
    // The callback runs when the attempt has ended, so the request to enter goes out on the new
    // connection.
    NET::m_protocol->ConnectToZoneServer([] { NET::GAME_REQ::EnterWorld(); });
  });
  TakeBackWhenAsked();

  protocol.ConnectToBarrack([] { NET::Send(PKS_CB_USER_LOGIN{.account_id = "anna"}); });
  ASSERT_TRUE(link.barrack.Accept());
  EXPECT_EQ(link.barrack.Receive<PKS_CB_USER_LOGIN>().account_id, "anna");

  link.barrack.Send(PKS_BC_TO_ZONE{.tempmima = 4711, .ip = "127.0.0.1", .port = link.zone.port});
  ASSERT_TRUE(link.zone.Accept());
  EXPECT_EQ(link.zone.Receive<PKS_CZ_ENTER_WORLD>().CAPTCHA, 4711);

  int losses = 0;
  // Static, so that the lambda below needs no capture.
  static int* lost = &losses;
  NET::OnDisconnect([] { ++*lost; });
  BeCharacter(7);
  link.zone.Close();
  ASSERT_TRUE(RunUntil(IsReturning));
  // The loss is reported once, when the return begins. The count must still be 1 after the return
  // has succeeded.
  EXPECT_EQ(losses, 1);
  ASSERT_TRUE(link.zone.Accept());
  const auto login = link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
  EXPECT_EQ(login.uid, 7);
  // The number that the barrack server gave before the first entry serves again as proof at the
  // return.
  EXPECT_EQ(login.token, 4711);
  link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  EXPECT_TRUE(RunUntil(NET::IsOnline));
  EXPECT_TRUE(protocol.IsConnected());
  EXPECT_EQ(losses, 1);
}

// It may have failed again before the answer could come, and nobody reports that.
TEST(Protocol, TakesAnotherConnectionAfterFiveOfflineLogins) {
  // This clock moves only when it is advanced, so the number of logins doesn't depend on the speed
  // of the machine.
  ManualClock clock;
  Clock::Use(&clock);
  Link link;
  TakeBackWhenAsked();
  link.EnterZone();
  BeCharacter(7);
  link.zone.Close();
  ASSERT_TRUE(RunUntil(IsReturning));
  // Requested while nobody is there. It has to outlast a whole failed connection and arrive after
  // the second one is answered.
  NET::GAME_REQ::Chat("hello", 1, "", 0);
  // Leaves a connection unanswered for the given time and counts the offline logins that came over
  // it. It stops early when the client drops the connection by itself.
  const auto asks = [&](double seconds) {  // on the next connection
    EXPECT_TRUE(link.zone.Accept());
    EXPECT_TRUE(RunUntil(NET::IsConnectedToBarrack));
    for (double left = seconds; left > 0 && IsReturning() && NET::IsConnectedToBarrack(); left -= 0.1) {
      clock.Advance(0.1);
      NET::Process(0.1f);
    }
    // Receive gives the id 0 once the client has closed the connection, and that ends the count.
    int count = 0;
    while (link.zone.Receive().header.msg == PKS_CZ_OFFLINE_LOGIN::messageId) ++count;
    return count;
  };
  // After five logins without an answer the client drops this connection and opens another, which
  // the next Accept takes.
  EXPECT_EQ(asks(8), 5);
  ASSERT_TRUE(link.zone.Accept());
  link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
  link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  EXPECT_EQ(link.zone.Receive<PKS_CZ_CHAT>().chatChannel, 1) << "nothing is lost meanwhile";

  link.zone.Close();
  ASSERT_TRUE(RunUntil(IsReturning));
  const double lost = clock.seconds;
  while (IsReturning() && clock.seconds < lost + 300) asks(8);
  EXPECT_EQ(NET::m_protocol->Phase(), Protocol::GIVEN_UP);
  // The client tries for about 240 seconds after the loss. The tolerance is needed because asks()
  // moves the clock on by up to 8 seconds at a time. The 300 above just keeps the loop from
  // running forever.
  EXPECT_NEAR(clock.seconds - lost, 240, 10);
}

TEST(Protocol, TellsTheCallerThatAnAttemptFailed) {
  Link link;
  // This can't be read as an address, so the attempt ends before there is any connection.
  HOST::current_server_ip = "not.an.address";
  static int ended = 0;
  NET::m_protocol->ConnectToZoneServer([] { ++ended; });
  EXPECT_TRUE(RunUntil([] { return ended > 0; }));
  // Five more seconds of the client's time, in which a second call of the callback would show.
  for (int i = 0; i < 50; ++i) NET::Process(0.1f);
  EXPECT_EQ(ended, 1);
  // The callback reports the end of an attempt and not its success, so whoever passes one has to
  // ask for the connection.
  EXPECT_FALSE(NET::IsConnectedToBarrack());
}

// Somebody has tapped, and looks at the sign.
TEST(Protocol, TriesAnotherZoneServerAtOnce) {
  Link link;
  link.EnterZone();
  static int ended = 0;
  NET::m_protocol->ConnectToZoneServer([] { ++ended; });
  for (int frame = 0; frame < 2000 && ended == 0; ++frame) {
    // Two thousand such frames add up to 0.2 seconds for the client but to at least 4 real ones. A
    // pause that is counted in frame time would therefore not end, and the test would fail.
    NET::Process(0.0001f);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  EXPECT_EQ(ended, 1);
}

TEST(Protocol, LosesNoRequestAndKeepsTheirOrder) {
  Link link;
  // Before the first connection a request is dropped. It has the channel 0 like the first one
  // expected below, so if it were sent after all, the second Receive would find 0 instead of 1.
  NET::GAME_REQ::Chat("lost without notice", 0, "", 0);
  link.EnterZone();
  const std::string text(20000, 'x');  // 20 MB: far more than the system holds for a peer that doesn't read
  for (int i = 0; i < 1000; ++i) NET::GAME_REQ::Chat(text, i, "", 0);
  // Too long for a frame, it has to be left out without blocking the heartbeat behind it.
  NET::GAME_REQ::Chat(std::string(70000, 'x'), 0, "", 0);  // can't be framed
  NET::Send(PKS_CZ_HEARTBEAT{});
  for (int i = 0; i < 1000; ++i) ASSERT_EQ(link.zone.Receive<PKS_CZ_CHAT>().chatChannel, i);
  link.zone.Receive<PKS_CZ_HEARTBEAT>();
}

// Once each, in their order: what the peer has never got, and what was requested while nobody was there.
TEST(Protocol, MessagesHeldUpByALossGoOutAfterTheReturn) {
  Link link;
  TakeBackWhenAsked();
  link.EnterZone();
  BeCharacter(7);
  // The number travels in the channel, so the peer can read the order from it.
  const auto say = [](int number, std::size_t length) { NET::GAME_REQ::Chat(std::string(length, 'x'), number, "", 0); };
  for (int i = 1; i <= 1000; ++i) say(i, 20000);
  // The peer reads just the first few of the 20 MB, so a large part is still on its way when the
  // line breaks.
  int last = 0;
  while (last < 3) last = link.zone.Receive<PKS_CZ_CHAT>().chatChannel;
  link.zone.Close();
  ASSERT_TRUE(RunUntil(IsReturning));
  say(1001, 1);
  // A movement isn't kept for later: after the return the peer gets 1001, 1002 and the two claims,
  // and nothing in between.
  NET::Send(PKS_CZ_CHARACTER_MOVE{});
  say(1002, 1);
  for (const int reward : {1, 2}) {  // the same words, for two different ones
    // Marks what the requests in this scope are about. The two claims have the same bytes, and
    // without the mark the second would look like a repetition of the first.
    const NET::AskingAbout claim(reward);
    NET::Send(PKS_CZ_DAILY_REWARD{.RechargeType = 1});
  }
  ASSERT_TRUE(link.zone.Accept());
  link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
  // Until the server has answered the login, none of the held messages may go out.
  EXPECT_TRUE(link.zone.Silent());
  link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  const int first = link.zone.Receive<PKS_CZ_CHAT>().chatChannel;
  // Where the client resumes depends on how much had reached the peer's system, so just a lower
  // bound is known. From there to 1002 there must be neither a gap nor a repetition.
  EXPECT_GT(first, 3);
  for (int i = first + 1; i <= 1002; ++i) ASSERT_EQ(link.zone.Receive<PKS_CZ_CHAT>().chatChannel, i);
  for (int claims = 0; claims < 2; ++claims) link.zone.Receive<PKS_CZ_DAILY_REWARD>();
  EXPECT_TRUE(link.zone.Silent());
}

// Or a player would leave the dungeon only in the game, which has ended its battle there, and not on the server.
TEST(Protocol, AnUnansweredRequestIsRepeatedAfterTheReturn) {
  Link link;
  TakeBackWhenAsked();
  NET::m_protocol->AddResponser(PKS_ZC_OPEN_SHOP::messageId, [](std::string_view) {});
  link.EnterZone();
  BeCharacter(7);
  NET::Send(PKS_CZ_OPEN_SHOP{.shop_type = 1});
  NET::Send(PKS_CZ_LEAVE_DUNGEON{.DungeonId = 3});
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = 1});
  link.zone.Receive<PKS_CZ_OPEN_SHOP>();
  link.zone.Receive<PKS_CZ_LEAVE_DUNGEON>();
  link.zone.Receive<PKS_CC_CARD_BUY>();
  // Of the three requests this one is answered and so is settled. The purchase isn't repeated
  // because it costs something, which leaves the request to leave the dungeon.
  link.zone.Send(PKS_ZC_OPEN_SHOP{.shop_type = 1});
  // Gives the answer time to arrive. If the line broke first, the shop would count as unanswered
  // and be asked for again.
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  link.zone.Close();
  ASSERT_TRUE(RunUntil(IsReturning));
  ASSERT_TRUE(link.zone.Accept());
  link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
  link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  EXPECT_EQ(link.zone.Receive<PKS_CZ_LEAVE_DUNGEON>().DungeonId, 3);
  EXPECT_TRUE(link.zone.Silent());
}

// It counts all messages since the login, so it doesn't matter which of its returns have reached the server.
TEST(Protocol, SaysAtItsReturnHowMuchItHasReceived) {
  Link link;
  TakeBackWhenAsked();
  link.EnterZone();
  BeCharacter(7);
  const auto tell = [&](int messages) {
    // The bare protocol has no handler for these messages, and they count all the same.
    for (int i = 0; i < messages; ++i) link.zone.Send(PKS_ZC_CHAT{});
  };
  const auto receivedAtReturn = [&] {
    link.zone.Close();
    EXPECT_TRUE(RunUntil(IsReturning));
    EXPECT_TRUE(link.zone.Accept());
    return link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>().received;
  };
  tell(3);
  EXPECT_EQ(receivedAtReturn(), 3u);
  EXPECT_EQ(receivedAtReturn(), 3u) << "the line was lost again at once";
  link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  tell(2);
  // The three from before, the answer to the offline login, and the two new ones.
  EXPECT_EQ(receivedAtReturn(), 6u);
  // A connection that is made anew, and not as a return, starts the count from 0.
  link.EnterZone();
  tell(1);
  EXPECT_EQ(receivedAtReturn(), 1u);
}

TEST(Protocol, RequestsForAnotherZoneAreForgotten) {
  Link link;
  TakeBackWhenAsked();
  link.EnterZone();
  BeCharacter(7);
  link.zone.Close();
  ASSERT_TRUE(RunUntil(IsReturning));
  MapManager::zoneID = 1;
  // Belongs to zone 1. By the time of the return the player is in zone 2, where leaving that
  // dungeon would make no sense, so only the request made there is sent.
  NET::Send(PKS_CZ_LEAVE_DUNGEON{});
  MapManager::zoneID = 2;
  NET::Send(PKS_CZ_REFRESH_MONSTER{});
  ASSERT_TRUE(link.zone.Accept());
  link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
  link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  link.zone.Receive<PKS_CZ_REFRESH_MONSTER>();
  MapManager::zoneID = 0;
}

// Nobody closes the connection: the peer's system just neither receives nor sends anything any more.
TEST(Protocol, NoticesAPeerThatHasFallenSilent) {
  // Shortens the time after which a silent peer counts as lost, so that RunUntil doesn't give up
  // first.
  Tcp::silence = 1;
  // Both kinds of silence have to be noticed: data that nobody confirms, and a line on which
  // nothing is sent at all.
  for (const bool speaks : {true, false}) {
    Link link;
    TakeBackWhenAsked();
    link.EnterZone();
    BeCharacter(7);
    link.zone.FallSilent();
    if (speaks) NET::GAME_REQ::Chat("into the void", 1, "", 0);
    ASSERT_TRUE(RunUntil(IsReturning)) << speaks;
    ASSERT_TRUE(link.zone.Accept());
    link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
    link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
    // The peer's system never confirmed the line of chat, so it is sent again.
    if (speaks) EXPECT_EQ(link.zone.Receive<PKS_CZ_CHAT>().chatChannel, 1);
  }
  Tcp::silence = 20;
}

// In a battle of the client's own there is something to play meanwhile.
TEST(Protocol, TheWaitSignAppearsOnlyWhenPlayMustStop) {
  World world;
  world.PrepareScreens();
  // The round without a battle comes last, which also leaves IsStart false for later tests.
  for (const bool fightsHere : {true, false}) {
    Link link;
    link.EnterZone();
    ServerEntry::inst().IsStart = fightsHere;
    link.zone.Close();
    ASSERT_TRUE(RunUntil(IsReturning));
    // One more frame, in which the sign can follow the change of phase.
    NET::Process(0);
    EXPECT_EQ(UI::IsWaiting(), !fightsHere);
  }
}

// The server may have it or not: a chat line is sent again, but nothing is paid twice, and a player who still wants the
// thing may buy it anew. A purchase that never went out is made after the return.
TEST(Protocol, APurchaseWhoseConfirmationIsLostIsNotMadeAgain) {
  Tcp::silence = 1;
  Link link;
  TakeBackWhenAsked();
  link.EnterZone();
  BeCharacter(7);
  const auto comeBack = [&] {
    ASSERT_TRUE(RunUntil(IsReturning));
    ASSERT_TRUE(link.zone.Accept());
    link.zone.Receive<PKS_CZ_OFFLINE_LOGIN>();
    link.zone.Send(PKS_ZC_OFFLINE_LOGIN{.result = 1});
  };

  // The peer still gets what the client sends, but its confirmations no longer reach the client.
  // For the client it stays open whether any of the requests has arrived.
  DeafenClientsOf(link.zone.port);
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = 1});
  NET::Send(PKS_CZ_OPEN_SHOP{.shop_type = 1, .shoudongRefresh = true});  // other goods for diamonds
  NET::Send(PKS_CZ_OPEN_SHOP{.shop_type = 2, .shoudongRefresh = false});
  // The first journey costs something and the second is free, though both have the same message
  // type.
  for (const int where : {PathTarget::WorldMap, PathTarget::Npc}) NET::Send(PKS_CZ_QUEST_WRAP{.targetType = where});
  NET::GAME_REQ::Chat("hello", 1, "", 0);
  EXPECT_EQ(link.zone.Receive<PKS_CC_CARD_BUY>().card_type_id, 1);
  for (const int shop : {1, 2}) EXPECT_EQ(link.zone.Receive<PKS_CZ_OPEN_SHOP>().shop_type, shop);
  for (int journeys = 0; journeys < 2; ++journeys) link.zone.Receive<PKS_CZ_QUEST_WRAP>();
  EXPECT_EQ(link.zone.Receive<PKS_CZ_CHAT>().chatChannel, 1);
  // The first purchase of this card is still open, so this one isn't sent, neither now nor after
  // the return.
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = 1});  // nothing has happened yet
  // Six requests are unconfirmed. The card, the refreshed shop 1 and the journey over the world
  // map cost something and are given up; shop 2, the quest's journey and the chat are sent again
  // in their old order.
  comeBack();
  EXPECT_EQ(link.zone.Receive<PKS_CZ_OPEN_SHOP>().shop_type, 2) << "who only looks into a shop sees its goods";
  EXPECT_EQ(link.zone.Receive<PKS_CZ_QUEST_WRAP>().targetType, PathTarget::Npc) << "a quest's teleport is free";
  EXPECT_EQ(link.zone.Receive<PKS_CZ_CHAT>().chatChannel, 1);
  EXPECT_TRUE(link.zone.Silent());
  // The return has settled the old purchase, so the card can be bought again. The second tap falls
  // into the wait for the answer to the first and sends nothing.
  for (int taps = 0; taps < 2; ++taps) NET::Send(PKS_CC_CARD_BUY{.card_type_id = 1});
  EXPECT_EQ(link.zone.Receive<PKS_CC_CARD_BUY>().card_type_id, 1);
  EXPECT_TRUE(link.zone.Silent());

  link.zone.FallSilent();
  NET::GAME_REQ::Chat("into the void", 2, "", 0);
  std::this_thread::sleep_for(std::chrono::milliseconds(500));  // the system has noticed, and holds back what follows
  // This purchase hasn't left the client, so it can't have been paid. It may go out after the
  // return, unlike one that was sent without a confirmation.
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = 2});
  comeBack();
  SocketData next = link.zone.Receive();
  // Shop 2 has been answered at no point, so it may be asked for a second time.
  const bool isShopAskedAgain = next.header.msg == PKS_CZ_OPEN_SHOP::messageId;  // unless it has waited too long
  if (isShopAskedAgain) next = link.zone.Receive();
  EXPECT_EQ(next.header.msg, PKS_CZ_CHAT::messageId);
  EXPECT_EQ(wire::Decode<PKS_CZ_CHAT>(next.data).chatChannel, 2);
  EXPECT_EQ(link.zone.Receive<PKS_CC_CARD_BUY>().card_type_id, 2);
  EXPECT_TRUE(link.zone.Silent());
  Tcp::silence = 20;
}

// It still reads what has been sent to it, and answers when it goes on.
TEST(Protocol, NothingIsPaidTwiceWhileTheServerStandsStill) {
  World world;
  Link link;
  static std::optional<int> bought;
  // AnsweredAbout gives the number that AskingAbout held when the request was made, as the answer
  // itself doesn't name the mount.
  NET::m_protocol->AddResponser(PKS_ZC_ACTIVATE_MOUNTS::messageId,
                                [](std::string_view) { bought = NET::AnsweredAbout(); });
  NET::m_protocol->AddResponser(PKS_ZC_CHAT::messageId, [](std::string_view) {});
  link.EnterZone();
  const auto buy = [] {
    const NET::AskingAbout mount(3);
    NET::Send(PKS_CZ_ACTIVATE_MOUNTS{.TypeId = 3});
  };
  buy();
  EXPECT_EQ(link.zone.Receive<PKS_CZ_ACTIVATE_MOUNTS>().TypeId, 3);
  // For 90 seconds of the client's time the purchase stays open, however long the answer takes.
  for (int halfMinutes = 0; halfMinutes < 3; ++halfMinutes) {
    world.Run(30);
    // Handed in directly and not over the connection, so it must not pass for a sign that the
    // server is answering again.
    NET::ParseServerMsg(PKS_ZC_CHAT::messageId, "");  // a battle of the client's own goes on
  }
  // The first purchase is still waiting for its answer, so this one is held back.
  buy();
  EXPECT_TRUE(link.zone.Silent());
  link.zone.Send(PKS_ZC_HEARTBEAT{});
  link.zone.Send(PKS_ZC_ACTIVATE_MOUNTS{});
  ASSERT_TRUE(RunUntil([] { return bought.has_value(); }));
  // The late answer is still matched with the purchase it belongs to.
  EXPECT_EQ(bought, 3);
}

TEST(Protocol, HandsMessagesToTheirHandlers) {
  Link link;
  auto& protocol = *NET::m_protocol;
  received.clear();
  protocol.AddResponser(PKS_ZC_CHAT::messageId, [](std::string_view body) {
    auto m = wire::Decode<PKS_ZC_CHAT>(body);
    // An exception from a handler may cost this one message but not those behind it.
    if (m.message.empty()) throw std::runtime_error("nothing said");
    received += m.message;
  });
  protocol.AddResponser(PKS_CC_CARD_BUY::messageId, [](std::string_view) { received += "[handler]"; });
  // A second handler for the same id is refused instead of replacing the first.
  EXPECT_THROW(protocol.AddResponser(PKS_ZC_CHAT::messageId, nullptr), std::invalid_argument);
  // An id without a handler is reported by the result and not by an exception.
  EXPECT_FALSE(NET::ParseServerMsg(1, ""));
  link.EnterZone();

  const auto say = [](const char* text) {
    return SocketData(PKS_ZC_CHAT::messageId, wire::Encode(PKS_ZC_CHAT{.message = text})).Bytes();
  };
  // A field begins here and its length is missing, so decoding throws inside the handler.
  const auto fault = SocketData(PKS_ZC_CHAT::messageId, "\x0A").Bytes();
  // All six go out in one piece. The empty text, the unknown id and the damaged body are passed
  // over, so "a", "b" and "c" remain in their order.
  link.zone.Send(say("a") + say("") + SocketData(12345, "unknown").Bytes() + say("b") + fault + say("c"));
  EXPECT_TRUE(RunUntil([] { return received == "abc"; })) << received;

  received.clear();
  const auto reply = [](std::string_view body) { received += "[reply " + std::to_string(body.size()) + "]"; };
  NET::Send(PKS_CC_CARD_BUY{.card_type_id = 1}, [](std::string_view) { received += "never"; });
  // A second request of the same type takes the place of the first one's reply, which is therefore
  // not called.
  NET::Send(PKS_CC_CARD_BUY{}, reply);
  link.zone.Send(say("d"));
  link.zone.Send(PKS_CC_CARD_BUY{});
  link.zone.Send(PKS_CC_CARD_BUY{});
  // The reply is called once, for the first answer and before the handler. The handler gets both
  // answers.
  EXPECT_TRUE(RunUntil([] { return received == "d[reply 8][handler][handler]"; })) << received;
}

TEST(Protocol, HandlesTheLastMessagesBeforeALoss) {
  // Static, so that the handler needs no capture.
  static Link* link;
  Link both;
  link = &both;
  received.clear();
  NET::m_protocol->AddResponser(PKS_ZC_CHAT::messageId, [](std::string_view) {  // while it runs, the server leaves
    link->zone.Send(PKS_CC_CARD_BUY{});
    link->zone.Close();
    // Holds up the client's frame until the loss has been noticed. The last message and the loss
    // are then both waiting when the handler returns, and the message has to be handled before the
    // phase changes.
    for (int i = 0; i < 2000 && NET::IsConnectedToBarrack(); ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
  });
  NET::m_protocol->AddResponser(PKS_CC_CARD_BUY::messageId,
                                [](std::string_view) { received = IsReturning() ? "too late" : "in time"; });
  both.EnterZone();
  both.zone.Send(PKS_ZC_CHAT{});
  ASSERT_TRUE(RunUntil([] { return !received.empty(); }));
  EXPECT_EQ(received, "in time");
}

TEST(Protocol, AllHandlersAreRegistered) {
  NET::Init();
  // A zero byte can't begin a valid field, so reading the body would throw.
  EXPECT_NO_THROW(NET::ParseServerMsg(PKS_ZC_HEARTBEAT::messageId, std::string(1, '\0')));  // its body isn't read
  EXPECT_TRUE(NET::ParseServerMsg(0x10005136, ""));  // shared by two types; the list is the one that is handled
  EXPECT_TRUE(NET::ParseServerMsg(PKS_BC_USER_LOGIN::messageId, ""));
  // This handler does read its body, and an unreadable one is passed on to the caller as an
  // exception.
  EXPECT_THROW(NET::ParseServerMsg(PKS_BC_USER_LOGIN::messageId, "\x08\x63"), wire::Unreadable);
  NET::Terminate();
}

TEST(HOST, ListsTheServersOfTheTable) {
  DataListManager::inst.Parse("", R"(<idspace id="Server_List"><r id="1" key="Oak" ip="@10.0.0.1"/><r id="2" key="Elm"/>
    </idspace>)");
  HOST::LoadServerList();
  // This entry is there although the table doesn't list it.
  EXPECT_EQ(HOST::server_list.At("localhost"), "127.0.0.1");
  // The "@" before the address is taken off. A row without an address gets an empty one.
  EXPECT_EQ(HOST::server_list.At("Oak"), "10.0.0.1");
  EXPECT_EQ(HOST::server_list.At("Elm"), "");
  // A row may not use the name of the entry that is there anyway.
  DataListManager::inst.Parse("", R"(<idspace id="Server_List"><r id="1" key="localhost" ip="@1"/></idspace>)");
  EXPECT_THROW(HOST::LoadServerList(), std::invalid_argument);
}

TEST(FrameCutter, CutsTheStreamWhereverItIsSplit) {
  // Two whole frames and the first byte of a third, which has to be kept without being reported or
  // refused. The second id has its top bit set, so it shows whether ids stay unsigned: 0x80000888
  // is 2147485832.
  const std::string stream = SocketData(1, "").Bytes() + SocketData(0x80000888, "hello").Bytes() + "\x05";
  for (std::size_t split = 0; split <= stream.size(); ++split) {
    FrameCutter cutter;
    std::string seen;
    auto put = [&](std::string_view part) {
      // The bytes are written into the cutter's own space first. Received is then told their
      // number, and it calls back for each frame that has become complete.
      std::copy(part.begin(), part.end(), cutter.Space().begin());
      return cutter.Received(part.size(), [&](SocketData d) { seen += std::to_string(d.header.msg) + d.data + ";"; });
    };
    // At the first and the last split one of the parts is empty, which has to be accepted too.
    EXPECT_TRUE(put(std::string_view(stream).substr(0, split)) && put(std::string_view(stream).substr(split)));
    EXPECT_EQ(seen, "1;2147485832hello;") << split;
  }
  // A body of 32762 bytes is the longest that is taken. With one more, Received returns false and
  // hands out nothing.
  for (const std::size_t size : {32762, 32763}) {
    FrameCutter cutter;
    // Cut to the capacity, so that the copy below doesn't write past the cutter's space.
    const std::string bytes = SocketData(7, std::string(size, 'x')).Bytes().substr(0, FrameCutter::Capacity);
    std::copy(bytes.begin(), bytes.end(), cutter.Space().begin());
    std::size_t got = 0;
    EXPECT_EQ(cutter.Received(bytes.size(), [&](SocketData d) { got = d.data.size(); }), size == 32762);
    EXPECT_EQ(got, size == 32762 ? size : 0);
  }
}

TEST(Requests, CommandsAndPoses) {
  ManualClock clock;
  Clock::Use(&clock);
  Link link;
  link.EnterZone();
  clock.Advance(1);
  // The text is split at "~" and empty parts are skipped: "kick" becomes the function, and "anna"
  // and "now" its arguments.
  NET::GAME_REQ::Request_Command("~kick~anna~~now", {});
  NET::GAME_REQ::Pose(1);
  NET::GAME_REQ::Emoticon(2);
  clock.Advance(0.4);
  // Comes 0.4 seconds after the first pose and is dropped. The next one comes after 0.6 and is
  // sent, so the shortest interval lies between the two. The emoticon wasn't held back by the pose
  // just before it.
  NET::GAME_REQ::Pose(3);
  clock.Advance(0.2);
  NET::GAME_REQ::Pose(4);
  const auto command = link.zone.Receive<PKS_CZ_Command>();
  EXPECT_EQ(command.functionName, "kick");
  EXPECT_EQ(command.args, (List<wire::Text>{"anna", "now"}));
  EXPECT_EQ(link.zone.Receive<PKS_CZ_POSE>().pose_id, 1);
  EXPECT_EQ(link.zone.Receive<PKS_CZ_EMOTICON>().emot_id, 2);
  EXPECT_EQ(link.zone.Receive<PKS_CZ_POSE>().pose_id, 4);
}

TEST(Requests, MountsAndTenBaptisms) {
  Link link;
  link.EnterZone();
  NET::GAME_REQ::Request_Pet(0x1'0000'0007, true, 5);
  // The three flags are the locks in their order, so the second one has to arrive as lockindex2.
  NET::GAME_REQ::Request_BaptizeTen(2, 9, false, true, false);
  EXPECT_EQ(link.zone.Receive<PKS_CZ_CHARACTER_PET>().pet_uid, 7);  // the lower half
  const auto baptism = link.zone.Receive<PKS_CZ_EQUIP_BATPIZE_BATCH>();
  EXPECT_EQ(baptism.ItemUid, 9u);
  EXPECT_TRUE(baptism.lockindex2);
}
