// Speech in the chat, with a voice service that answers.
#include <gtest/gtest.h>

#include "app/steps.h"
#include "engine/platform/voice.h"
#include "features/chat/channel_login.h"
#include "features/chat/login_data_manager.h"
#include "features/chat/p2p_session.h"
#include "features/chat/panel_chat_person.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/chat/voice_item.h"
#include "features/chat_world.h"

namespace {

// It notes what it is asked, and answers when the test says so.
struct SpeakingService : Voice {
  // The service installs itself for as long as it lives. Without the Use(nullptr) at its end, the
  // next caller of Voice would reach a destroyed object.
  SpeakingService() { Use(this); }
  ~SpeakingService() override { Use(nullptr); }
  std::vector<std::string> asked;
  OnAccount account;
  OnAnswer answer;
  OnRecorded recorded;
  OnRecognised recognised;
  Callback<void(int)> ended;
  Speech sent;

  // Just the latest answer is kept, so world.voice.answer(...) replies to the last request noted.
  // A retry made from inside that reply stores its own callback here, which lets a loop refuse one
  // try after another.
  int Note(std::string what, OnAnswer then) {
    asked.push_back(std::move(what));
    answer = std::move(then);
    return 0;
  }
  // A login is answered in two steps: the test calls account first, then answer for the second
  // callback.
  int TicketLogin(const Ticket& ticket, OnAccount first, OnAnswer second) override {
    account = first;
    return Note(ticket.ticket, second);
  }
  int JoinChannel(int, const std::string& wildcard, OnAnswer then) override { return Note("join " + wildcard, then); }
  int SendToChannel(const std::string&, const Speech& speech, OnAnswer then) override {
    sent = speech;
    return Note("to a channel", then);
  }
  int SendToUser(std::uint32_t user, const Speech&, OnAnswer then) override {
    return Note("to " + std::to_string(user), then);
  }
  // Recording and recognising are not noted in asked, so an empty list proves that nothing was
  // sent yet.
  int StopRecording(OnRecorded then) override {
    recorded = then;
    return 0;
  }
  int Recognise(const std::string&, const std::string&, OnRecognised then) override {
    recognised = then;
    return 0;
  }
  // Playing leaves no answer to give. Its end is told through ended, which the next Play replaces.
  int Play(const std::string&, const std::string&, const std::string& tag, Callback<void(int)> then) override {
    ended = then;
    return Note("play " + tag, nullptr);
  }
};

struct VoiceWorld : ChatWorld {
  // As a member of the derived type, the service is installed after ChatWorld is complete and
  // removed before any of it is taken down.
  SpeakingService voice;
  VoiceWorld() { voice.connected = true; }
  // Calls the callback of Voice directly, as if the service had delivered a line. The fifth part
  // of ext is the channel: 6 is the map, the same number that a recording made in the map's window
  // carries.
  void HearSpeech(const char* address, const char* ext = "9:face_mage_f:5:camp1:6:") {
    Voice::On().channelMessage({.userId = 5, .name = "Ben", .type = 1, .body = address, .seconds = 6, .ext = ext});
    Frame(2);
  }
};
using Asked = std::vector<std::string>;

}  // namespace

TEST(ChatVoice, ChannelsAreJoinedOneAtATime) {
  VoiceWorld world;
  world.info->name = "A\"B";
  PLAYER::LogChatSystem(DEF_CHAT::Type::All);
  PLAYER::LogChatSystem(DEF_CHAT::Type::Team);
  // The later passes must not start a second login while the first is unanswered, so a single
  // ticket is noted.
  for (int i = 0; i < 3; ++i) PLAYER::ProcessLogChannelQue();
  // The quote in the player's name has to be escaped, or the ticket would no longer be valid JSON.
  const std::string ticket =
      R"({"nickname":"A\"B","uid":"105906183","iconUrl":"face_knight_m","level":30,"vip":0,"ext":""})";
  EXPECT_EQ(world.voice.asked, Asked{ticket});

  world.voice.account({{.result = 1}});  // it is tried again as a whole
  EXPECT_FALSE(world.voice.connected);
  world.voice.account({{}, 77});
  EXPECT_EQ(LoginDataManager::userInfo.UserId, 77);
  // This is the login's second callback. Joining waits for it: the next pass of the queue takes
  // the first channel.
  world.voice.answer({});
  EXPECT_TRUE(PLAYER::AllLoginDone);
  PLAYER::ProcessLogChannelQue();
  EXPECT_EQ(world.voice.asked, (Asked{ticket, ticket, "join 4:101:-1"}));

  // Each refusal is given to the callback of the newest try. Three requests were noted before, so
  // seven means that four more followed before the state became Error.
  for (int i = 0; i < PLAYER::MaxTryLogin; ++i) world.voice.answer({.result = 1});
  EXPECT_EQ(world.voice.asked.size(), 7u);
  EXPECT_EQ(PLAYER::LogChannelStateInfo, PLAYER::LogChannelState::Error);
  // After the error nothing drains the queue here, so a hundred more requests must not make it
  // grow without end.
  for (int i = 0; i < 100; ++i) PLAYER::LogChatSystem(DEF_CHAT::Type::Map);
  EXPECT_LE(PLAYER::LogChannelQue.size(), 16u);
}

TEST(ChatVoice, ARecordingGoesWithItsWords) {
  VoiceWorld world;
  auto window = world.Window(DEF_CHAT::Type::Map);
  window["Sprite_Talk"].Hold(0.5f);
  // The length is in milliseconds. 999 is refused with a toast, while 1001 below is accepted.
  world.voice.recorded(999, "short.amr");
  EXPECT_TRUE(world.Shows("ShortTimeToast"));

  world.Run(2);
  // The callback of the first hold was still stored. It can only be emptied by stopping the
  // recording with no one to receive it.
  window["Sprite_Talk"].Drag({0, 150});
  EXPECT_FALSE(world.voice.recorded);  // discarded

  world.Run(2);
  window["Sprite_Talk"].Hold(0.5f);
  world.voice.recorded(1001, "long.amr");
  // The sound waits for its words: nothing goes out until the recognition has answered.
  EXPECT_EQ(world.voice.asked, Asked{});
  world.voice.recognised({}, "hello");
  EXPECT_TRUE(world.Shows("hello"));
  // 1001 ms are sent as 2 seconds, so a begun second counts as a whole one.
  EXPECT_EQ(std::tuple(world.voice.sent.seconds, world.voice.sent.text, world.voice.sent.ext),
            std::tuple(2u, "hello", "30:face_knight_m:7::6:"));
  // The service never answers this line. A minute later it must still have been sent just once.
  world.Run(61);
  EXPECT_EQ(world.voice.asked, Asked{"to a channel"});
}

TEST(ChatVoice, WithoutTheServiceSpeechIsRefused) {
  VoiceWorld world;
  world.voice.connected = false;
  auto window = world.Window(DEF_CHAT::Type::Map);
  window["Sprite_Talk"].Hold(0.5f);
  // The length would be fine, so the refusal can only come from the missing connection, and no row
  // may be left behind.
  world.voice.recorded(3000, "a.amr");
  EXPECT_TRUE(world.Shows("当前没有网络"));
  EXPECT_TRUE(world.Lines(window).empty());
}

TEST(ChatVoice, APrivateLineIsResentToItsOwnPartner) {
  VoiceWorld world;
  world.Window(DEF_CHAT::Type::Map);
  world.Hear(DEF_CHAT::Type::Personal, "psst", 5);
  auto screen = world.Open<Panel_ChatPerson>();
  screen.Click("Sprite_Switch");
  screen["VoiceInput"].Hold(0.5f);
  world.voice.recorded(3000, "a.amr");
  // After 121 seconds without an answer the row offers TimeOut, and the click sends the line a
  // second time.
  world.Run(121);
  screen["ListItem_ChatVoiceOwn(Clone)"].Click("TimeOut");

  world.Hear(DEF_CHAT::Type::Personal, "me too", 6);
  // The player now talks to 6. The third sending must still go to 5, so the receiver has to come
  // from the line and not from the open chat.
  world.chats.ChangeChatter(6);
  Voice::On().reconnected();
  const std::string toFive = "to " + std::to_string(PLAYER::GetChatID(5));
  EXPECT_EQ(world.voice.asked, (Asked{toFive, toFive, toFive}));
}

TEST(ChatVoice, AReconnectionStopsAtALineThatWasGivenUp) {
  VoiceWorld world;
  const auto send = [&] {
    auto speech = MakeVoiceMsg(false, "a.amr", 1);
    speech->playerInfo = ChatPlayer::Myself();
    world.chats.SendMessage(Shared<MsgBase>(speech.Get()));
  };
  send();
  // The first line is given up after this wait, while the second one is still fresh when the
  // connection returns.
  world.Run(121);
  send();
  // The first reconnection meets the given-up line and sends nothing, so the count stays at 2. The
  // next one gets past it and resends one line, which makes 3.
  Voice::On().reconnected();
  EXPECT_EQ(world.voice.asked.size(), 2u);
  Voice::On().reconnected();
  EXPECT_EQ(world.voice.asked.size(), 3u);
}

TEST(ChatVoice, TheNextCharacterResendsNothingOfTheLast) {
  VoiceWorld world;
  const Shared<MsgBase> speech(MakeVoiceMsg(false, "mine.amr", 2).Get());
  speech->playerInfo = ChatPlayer::Myself();
  world.chats.SendMessage(speech);
  // The line is still unanswered and would be resent on reconnection if the end of the character
  // did not drop it.
  CharacterEnd::Chatters();
  Voice::On().reconnected();
  EXPECT_EQ(world.voice.asked, Asked{"to a channel"});
}

TEST(ChatVoice, SpeechPlaysByATapOrOneAfterTheOther) {
  VoiceWorld world;
  auto window = world.Window(DEF_CHAT::Type::Map);
  world.HearSpeech("lost", "9:face:5::99:");  // names no channel
  world.HearSpeech("a");
  EXPECT_EQ(world.Lines(window).size(), 1u);
  // Two taps lead to one request: "play a" stands once in the list below. The red point goes only
  // when playing has really begun.
  window.Click("Voice");
  window.Click("Voice");  // it is still being fetched
  EXPECT_TRUE(window["RedPoint"].Shown());
  Voice::On().playProgress(100, "a");
  EXPECT_FALSE(window["RedPoint"].Shown());
  world.voice.ended(0);

  window.Click("Sprite_Setting");
  world.Run(0.3f);
  world.ui.Click("Sprite_AutoSelection");
  // Both lines arrive before either is played. The second may start only after ended was called
  // for the first, and the two frames give it time to do so.
  world.HearSpeech("b");
  world.HearSpeech("c");
  for (auto address : {"b", "c"}) {
    Voice::On().playProgress(100, address);
    world.voice.ended(0);
    world.Frame(2);
  }
  EXPECT_EQ(world.voice.asked, (Asked{"play a", "play b", "play c"}));
  // The width grows in steps and not evenly: 5 and 9 seconds share 130, and 10 seconds get 150.
  for (auto [seconds, width] : {std::pair(0u, 50), {2u, 70}, {5u, 130}, {9u, 130}, {10u, 150}, {60u, 350}})
    EXPECT_EQ(VoiceItem::BubbleWidth(seconds), width);
}

TEST(ChatVoice, MissedLinesAreShownBeforeNewOnes) {
  const auto line = [](std::uint32_t index) {
    auto msg = MakeTextMsg(DEF_CHAT::Type::Personal, Make<ChatPlayer>(), "");
    msg->ServerMsgIndex = index;
    return msg;
  };
  P2PSession session(5);
  session.OnCloundMsgNotif({.beginId = 2, .endid = 4, .unread = 2});
  session.RequestOfflineMsg(true, nullptr);
  session.QueueOnline(line(5));
  session.QueueLimitNotify(line(4), 2);
  EXPECT_EQ(session.UnReadCount(), 0);
  session.QueueLimitNotify(line(3), 2);
  for (auto index : {1u, 2u}) {
    session.RequestCloundMsg(2, false);  // the second time that page has begun already
    session.QueueLimitNotify(line(index), 2);
  }
  std::vector<std::uint32_t> order;
  for (auto& msg : session.GetHistory()) order.push_back(msg->ServerMsgIndex);
  EXPECT_EQ(order, (std::vector<std::uint32_t>{1, 2, 3, 4, 5}));
}
