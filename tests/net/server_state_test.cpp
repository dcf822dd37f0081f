/*
 * Checks how packed blocks, server lists, XML rows and script calls are read, mostly by feeding
 * bytes built by hand and comparing the result. Replies of the state server are put together by
 * two small helpers and go either straight to the parser or through a local socket to the manager.
 * The manager and the configuration are shared by the tests, so a test sets the values it relies
 * on and may find a list left by an earlier one. Broken input has to end in an exception, a
 * reported failure or a skipped entry, depending on the layer.
 */
#include <any>
#include <random>

#include "base/log.h"
#include "engine/platform/resource.h"
#include "net/quick_lz.h"
#include "net/script_call.h"
#include "net/server_state.h"
#include "net/static_xml.h"
#include "peer.h"
#include "resources/config.h"
#include "temp_folder.h"

using namespace std::string_literals;

// Four bytes in the machine's own order. The explicit length keeps zero bytes in the string.
static std::string Int(std::uint32_t value) { return {reinterpret_cast<const char*>(&value), 4}; }

// The body is 16 zero bytes, the number of texts, and the texts with a zero after each. The length
// in front counts itself and the flag, too: without texts the body has 20 bytes and the length
// says 28.
static std::string Reply(const std::vector<std::string>& texts, std::uint32_t flag = 0) {
  std::string body = std::string(16, '\0') + Int(static_cast<std::uint32_t>(texts.size()));
  for (auto& text : texts) body += text + '\0';
  return Int(static_cast<std::uint32_t>(body.size() + 8)) + Int(flag) + body;
}

TEST(QuickLZ, ExpandsBothLevels) {
  const auto block = [](int level, const std::string& items) {
    // The control word is read from its lowest bit. The 8 gives three zeros for plain bytes and a
    // one for a match, and the top bit marks where the word ends.
    const std::string body = Int(0x80000008) + items;  // three bytes, a match, and bytes again
    // The header takes 9 bytes: a flag byte, the size of the whole block and the size of the text.
    // The text has 3 + 9 + 2 = 14 bytes, since the match repeats "abc" three times by reading what
    // it has just written.
    return static_cast<char>(0x43 | level << 2) + Int(static_cast<std::uint32_t>(body.size() + 9)) + Int(14) + body;
  };
  // The suffix is needed because the second literal contains a zero byte, at which a plain C
  // string would end.
  const std::string first = block(1, "abc\x77\x45zz"), third = block(3, "abc\xDA\x00zz"s);
  EXPECT_EQ(QuickLZDecompress(first, 100), "abcabcabcabczz");
  EXPECT_EQ(QuickLZDecompress(third, 100), "abcabcabcabczz");
  EXPECT_EQ(QuickLZDecompress("\x04\x08\x05hello"s, 100), "hello");  // stored, with the short header
  EXPECT_THROW(QuickLZDecompress(block(2, "abcabcabcabczz"), 100), std::runtime_error);
  // The limit is one byte less than the text of 14.
  EXPECT_THROW(QuickLZDecompress(third, 13), std::runtime_error);
  // Every cut, down to the empty string, must be noticed instead of being read past.
  for (auto& whole : {first, third})
    for (std::size_t size = 0; size < whole.size(); ++size)
      EXPECT_THROW(QuickLZDecompress(whole.substr(0, size), 100), std::runtime_error);
}

TEST(QuickLZ, ExpandsWhatItPacked) {
  // A fixed seed gives the same texts in every run.
  std::mt19937 random(1);
  const auto letters = [&](std::size_t count, unsigned kinds) {
    std::string text;
    while (text.size() < count) text += static_cast<char>(random() % kinds);
    return text;
  };
  // Random bytes don't shrink by themselves. Where they come twice, only a match across the long
  // run between them can save space.
  const std::string far = letters(900, 256);
  const std::pair<std::string, bool> cases[] = {{"", false},
                                                {"aaaaaaaaaa", false},
                                                {letters(3000, 256), false},
                                                {std::string(3000, 'a'), true},
                                                {letters(50'000, 3), true},
                                                {far + std::string(20'000, 'b') + far + letters(9000, 12), true},
                                                {far + std::string(140'000, 'b') + far, true}};
  for (int level : {1, 3})
    for (auto& [text, pays] : cases) {
      const std::string block = QuickLZCompress(text, level);
      // The limit equals the size of the text, so an exact fit must pass. Comparing inside
      // EXPECT_TRUE keeps up to 141,800 raw bytes out of the message.
      EXPECT_TRUE(QuickLZDecompress(block, text.size()) == text) << level << " " << text.size();
      // Nine bytes are what the long header adds. A block that isn't below text plus nine has
      // gained nothing.
      EXPECT_EQ(block.size() < text.size() + 9, pays) << level << " " << text.size();
    }
  EXPECT_THROW(QuickLZCompress("abc", 2), std::runtime_error);
}

// Of five texts two servers remain: the empty and the broken one are skipped, and the second Oak
// replaces the first at its position in the list.
TEST(ServerState, ReadsTheReply) {
  const auto servers = ParseServerStates(Reply(
      {"1/Oak/10.0.0.1/8001/0/1/2", "", "2/Elm/10.0.0.2/8002/2/0/1", "broken/text", "3/Oak/10.0.0.1/8003/1/1/0"}));
  ASSERT_EQ(servers.size(), 2u);
  EXPECT_EQ(servers[0].Port, 8003);  // the later one of that name, with its own place
  EXPECT_EQ(servers[0].No, 3);
  EXPECT_EQ(servers[1].State, ServerInfo::Stopped);
  EXPECT_EQ(servers[1].NewService, ServerInfo::NewServer);
  EXPECT_THROW(ParseServerStates("short"), std::exception);
  // The count sits at byte 24, behind the length, the flag and the 16 zeros. Here it claims over
  // four billion texts while none follow.
  EXPECT_TRUE(ParseServerStates(Reply({}).substr(0, 24) + Int(0xFFFFFFFF)).empty());
}

TEST(ServerState, AsksTheServer) {
  Peer server;
  auto& manager = ServerStateManager::GetInstance();
  // Stays at -1 until the callback has run, then holds 0 or 1. It is atomic because the callback
  // may come from another thread.
  std::atomic<int> outcome = -1;
  manager.onServerListOK = [&](bool ok) { outcome = ok; };
  manager.Ask("127.0.0.1", server.port);
  ASSERT_TRUE(server.Accept());
  server.Send(Reply({"1/Oak/10.0.0.1/8001/0/1/2"}));
  ASSERT_TRUE(RunUntil([&] { return outcome >= 0; }));
  EXPECT_EQ(outcome, 1);
  EXPECT_EQ(manager.GetServerByIP("10.0.0.1").Name, "Oak");

  outcome = -1;
  manager.Ask("127.0.0.1", server.port);
  ASSERT_TRUE(server.Accept());
  // The length announces about 2 GB that never come. The manager must report a failure.
  server.Send(Int(0x7FFFFFFF) + Int(0));
  ASSERT_TRUE(RunUntil([&] { return outcome >= 0; }));
  EXPECT_EQ(outcome, 0);
  EXPECT_FALSE(manager.dataIsReady);
  EXPECT_EQ(manager.Servers()->size(), 1u);  // the last good list stays
}

TEST(ServerState, TakesConfiguredServersAndWritesThemDown) {
  TempFolder folder;
  auto& manager = ServerStateManager::GetInstance();
  const auto server = [](const char* name, const char* use) {
    return Config::Attributes{{"ID", "1"},          {"No", "0"},      {"Name", name},
                              {"IP", "10.0.0.1"},   {"Port", "8001"}, {"State", "2"},
                              {"Recommended", "1"}, {"New", "0"},     {"Useage", use}};
  };
  // Only the first entry has the use that is set below, so just one of the two is taken and
  // written down. Its name needs escaping in the file.
  Config::mDictServerList = {server("<Oak>", "examined"), server("Elm", "")};
  Config::mbVerifyVersion = true;
  Config::mstrVersionUseage = "examined";
  EXPECT_TRUE(manager.ReadLocalServerList());
  manager.SaveLocalServerList();
  EXPECT_EQ(Files::Read(folder.path + "/ServerList.xml"),
            "<Servers>\n\t\t<Server ID=\"1\" No=\"0\" Name=\"&lt;Oak&gt;\" IP=\"10.0.0.1\" Port=\"8001\" State=\"2\" "
            "Recommended=\"1\" New=\"0\" />\n</Servers>\n");
  Config::mDictServerList.clear();
  EXPECT_FALSE(manager.ReadLocalServerList());
  // An empty configuration clears the list, unlike a failed request to the server, which keeps it.
  EXPECT_TRUE(manager.Servers()->empty());
}

TEST(StaticXML, FindsRowsByAttribute) {
  struct Memory : Resource::Source {
    bool Exists(std::string_view file) const override { return file == "XML/Rules.xml"; }
    bool Read(std::string_view file, std::string& bytes) const override {
      bytes =
          "<?xml version=\"1.0\"?><!-- --><rules><a/><r k=\"1\" v=\"x\"><in><i n=\"2\" v=\"y\"/></in></r>"
          "<r k=\"1\" v=\"z\"/></rules>";
      return Exists(file);
    }
    std::vector<std::string> Files(std::string_view) const override { return {}; }
  };
  Resource::AddSource(std::make_shared<Memory>());
  using namespace Server::Game::GameLib;
  // Two rows have this key, and the first in the file wins. The element without the attribute is
  // passed over.
  auto row = StaticXML::GetData("Rules", "1", "k");
  ASSERT_TRUE(row);
  EXPECT_EQ((*row)["v"], "x");
  EXPECT_EQ((*row)["none"], "");
  EXPECT_EQ((*row->GetChild("in", "n", "2"))["v"], "y");
  EXPECT_FALSE(row->GetChild("out", "n", "2"));
  EXPECT_FALSE(StaticXML::GetData("Rules", "3", "k"));
  // A missing file throws, while a missing row or child merely gives an empty result.
  EXPECT_THROW(StaticXML::GetXML("Missing"), std::runtime_error);
}

TEST(CSScript, CallsByName) {
  // Registered with the prefix "Server." but called without it. Unknown classes and functions give
  // an empty value and don't throw.
  Server::CSScript::Add("Server.Sum", "Add",
                        [](auto& p) { return std::any_cast<int>(p[0]) + std::any_cast<int>(p[1]); });
  EXPECT_EQ(std::any_cast<int>(Server::CSScript::Invoke("Sum", "Add", {1, 2})), 3);
  EXPECT_FALSE(Server::CSScript::Invoke("Sum", "Take", {}).has_value());
  EXPECT_FALSE(Server::CSScript::Invoke("Other", "Add", {}).has_value());
}

TEST(ServerState, AsksNobodyWithoutAWholeAddress) {
  auto& manager = ServerStateManager::GetInstance();
  const auto configure = [](const std::string& value) {
    Config::SetUpdateGuideInfo("<Resources><Resource ID=\"StateServerPath\" Value=\"" + value + "\"/></Resources>");
  };
  // The address needs three parts divided by colons. With fewer, each attempt logs one more error
  // and returns.
  for (int errors = 0; auto value : {"", "127.0.0.1:9"}) {
    configure(value);
    manager.RequestServerState();
    EXPECT_EQ(LoggedErrors(), ++errors) << value;
  }
  // Three parts are there, but one has a port that is no number and the other a name in place of
  // an IP address.
  for (auto value : {"127.0.0.1:port:1", "a.name:9:1"}) {
    configure(value);
    EXPECT_ANY_THROW(manager.RequestServerState()) << value;
  }
}
