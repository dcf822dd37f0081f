/*
 * Plays the part of a sales channel towards the game's SDK layer. The game's requests are recorded
 * by a test channel, and the tests send replies through its listeners as text of the form
 * "code=…&msg=…", then look at what the game does. They cover starting, login, quitting, role
 * reports, purchases and server choice, with and without a channel. The practice payment is tested
 * on its own at the end.
 */
#include "app/sdk_util.h"

#include <thread>

#include "app/practice_pay.h"
#include "config/cfg.h"
#include "engine/core/frame.h"
#include "engine/platform/sdk.h"
#include "login/panel_login.h"
#include "login/server_manager.h"
#include "login/session.h"
#include "world.h"

namespace {
// A channel with accounts and payment that writes down what it is asked.
class TestChannel final : public ChannelSdk {
 public:
  struct TestUser final : User {
    std::vector<std::string> calls;
    Parameter last;
    // Everything but "exit" is supported, which makes SendExit() return false and leaves the
    // question to the game.
    bool Supports(std::string_view function) override { return function != "exit"; }
    void Call(std::string_view function, const Parameter& parameter) override {
      calls.emplace_back(function);
      last = parameter;
    }
    // Whatever is asked, the answer is the text a test has put into server.
    std::string Ask(std::string_view) override { return server; }
    std::string Id() override { return "501"; }
    std::string server;
  } user;
  struct TestPay final : Pay {
    Texts bought;
    void Buy(const Texts& product, const std::string&) override { bought = product; }
  } pay;
  std::string id = "800075";
  std::string Channel() override { return id; }
  User* GetUser() override { return &user; }
  Pay* GetPay() override { return &pay; }
  TestChannel() { ChannelSdk::Use(this); }
  ~TestChannel() override { ChannelSdk::Use(nullptr); }
  static std::string Text(const Texts& texts, std::string_view key) {
    for (auto& [name, value] : texts)
      if (name == key) return value;
    // Tells an absent key from one with an empty value.
    return "none";
  }
};
}  // namespace

TEST(Sdk, TheChannelAnswers) {
  TestChannel channel;
  static int ready = 0;
  SDKUtil::InitSDK([] { ++ready; });
  // With a channel the callback waits for code 0, and a repeated code 0 must not run it again.
  EXPECT_EQ(ready, 0);
  channel.user.listener("code=0&msg=");
  EXPECT_EQ(ready, 1);
  EXPECT_EQ(channel.user.calls, (std::vector<std::string>{"showToolBar", "getAnnouncementInfo"}));
  channel.user.listener("code=0&msg=");
  EXPECT_EQ(ready, 1);

  EXPECT_EQ(SDKUtil::Token(), -1);
  // The info part holds another "=" and a second "msg"; the token must come from the first one.
  channel.user.listener("code=2&msg=4711&info=x=1&msg=2");
  EXPECT_EQ(SDKUtil::Token(), 4711);
  EXPECT_TRUE(SDKUtil::IsHKChannel());
  EXPECT_FALSE(SDKUtil::SendExit());  // the channel has no question of its own: the game asks

  // Of these two codes only 12 makes the game quit.
  channel.user.listener("code=19&msg=");
  EXPECT_FALSE(IsQuitting());
  channel.user.listener("code=12&msg=");
  EXPECT_TRUE(IsQuitting());
}

TEST(Sdk, WithoutAChannelTheGameGoesItsOwnWay) {
  static int ready = 0;
  SDKUtil::InitSDK([] { ++ready; });
  // With no channel to wait for, the callback runs within InitSDK.
  EXPECT_EQ(ready, 1);
  EXPECT_EQ(SDKUtil::Channel(), "999999");
  EXPECT_FALSE(SDKUtil::SendLogIn());
  EXPECT_FALSE(SDKUtil::IsLogged());
  // These calls have nobody to go to and pass if they return.
  SDKUtil::SubmitGameInfo("1", {});
  SDKUtil::YapForProduct({});
}

TEST(Sdk, ReportsAndPurchases) {
  World world;
  world.PrepareScreens();
  TestChannel channel;
  SDKUtil::InitSDK(nullptr);
  SDKUtil::SubmitGameInfo("4", {.uid = 12, .name = "Ann", .level = 30, .vip = 6});
  // A reference into the channel's last parameter: the next call overwrites it, so the role is
  // checked before the purchase.
  auto& role = std::get<ChannelSdk::Texts>(channel.user.last);
  EXPECT_EQ(TestChannel::Text(role, "roleId"), "12");
  EXPECT_EQ(TestChannel::Text(role, "vipLevel"), "6");
  // A player without a party is reported with the word for "none", not with an empty text.
  EXPECT_EQ(TestChannel::Text(role, "partyName"), "无");

  SDKUtil::YapForProduct(
      {.id = "5", .name = "Diamonds", .price = 30, .playerName = "Ann", .playerId = 12, .playerLevel = 3});
  EXPECT_EQ(channel.user.calls.back(), "sendCustomEvent");
  EXPECT_EQ(TestChannel::Text(channel.pay.bought, "Product_Price"), "30");
  // No VIP level was given for the product, so it goes out as 0.
  EXPECT_EQ(TestChannel::Text(channel.pay.bought, "Vip_Level"), "0");
  // The waiting panel stays until the payment is answered. Code 5 leaves it open, code 2 closes
  // it.
  EXPECT_TRUE(world.ui.Has("Panel_Wait(Clone)"));
  channel.pay.listener("code=5&msg=");  // says nothing about this purchase
  EXPECT_TRUE(world.ui.Has("Panel_Wait(Clone)"));
  channel.pay.listener("code=2&msg=");
  world.Run(1);
  EXPECT_FALSE(world.ui.Has("Panel_Wait(Clone)"));
}

TEST(Sdk, ServersCanBeChosenInTheChannelsOwnList) {
  World world;
  world.PrepareScreens();
  world.Table(R"(<idspace id="Channel"><row id="1" name="800075" channel="abc"/></idspace>)");
  auto& servers = ServerManager::Instance();
  // Server 7 has to be known beforehand, since the channel's answer refers to it by that number in
  // serverCode.
  servers.Items.Set(7, Make<ServerItem>());
  servers.Items.At(7)->ID = 7;
  servers.UpdateItem(servers.Items.At(7), "1", 1);
  TestChannel channel;
  SDKUtil::InitSDK(nullptr);
  channel.user.server = R"({"serverCode": "7", "serverName": "Oak", "address": "127.0.0.1", "port": "1"})";
  channel.user.listener("code=50004&msg=");
  ASSERT_TRUE(servers.CurServer);
  EXPECT_EQ(servers.CurServer->HKName, "Oak");
  EXPECT_TRUE(UI::IsPanelVisible<Panel_Login>());
  EXPECT_TRUE(PLAYER::InitFinish);
  // An answer that is not JSON must not hold up the login. The id is then the user's 501, "$" and
  // the channel name from the table.
  channel.user.server = "no answer";
  channel.user.listener("code=50002&msg=");  // goes on with the login
  EXPECT_EQ(CFG::last_logined_id, "501$abc");
}

TEST(Sdk, ThePracticeChannelTakesOnePaymentAtATime) {
  World world;
  // Nothing can be fetched from this path, so each accepted payment ends with code 1.
  world.Table(R"(<idspace id="UrlConfig"><r id="1" PracticePay="file:///no/till"/></idspace>)");
  UsePracticePay();
  auto pay = ChannelSdk::Current().GetPay();
  static std::string answers;
  pay->listener = [](const std::string& answer) { answers += answer.substr(0, 6) + " "; };
  // The second round shows that a finished payment makes room for a new one.
  for (const bool hasEnded : {false, true}) {
    pay->Buy({}, "");
    pay->Buy({}, "");
    // The second purchase is turned down at once with code 7, while the first is still open.
    // Taking the text out empties it for the next answer.
    EXPECT_EQ(std::exchange(answers, ""), "code=7 ") << hasEnded;
    // The result takes real time, so frames alternate with short sleeps, for at most 500 rounds.
    for (int i = 0; i < 500 && answers.empty(); ++i) {
      world.Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(std::exchange(answers, ""), "code=1 ") << hasEnded;
  }
  pay->listener = nullptr;
  ChannelSdk::Use(nullptr);
}
