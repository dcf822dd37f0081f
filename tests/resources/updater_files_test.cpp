/*
 * Checks the readers and writers that the updater is built from: lenient XML, the lists that
 * Config parses, server entries, digests and files on disk, and LZ4 streams. The cases feed short
 * literal texts in and look at what Config, ServerManager or a stream holds afterwards. Config and
 * ServerManager keep their state for the whole process, so cases that first expect null or an
 * empty string need a process in which nothing has filled them yet.
 */
#include "base/log.h"
#include "login/server_manager.h"
#include "resources/asset_file_utils.h"
#include "resources/config.h"
#include "resources/lz4_util.h"
#include "resources/xml_parser.h"
#include "temp_folder.h"

TEST(XmlParser, ReadsLenientlyAndRefusesBrokenNesting) {
  // An end tag closes the innermost open element whatever its name: "</nonsense>" ends the third
  // item, which is why "item/" is found directly below the list. Elements still open at the end of
  // the text are accepted.
  auto root = XMLParser::Parse(R"(<?xml version="1.0"?><!-- <a> --><list one="1" two='a>b/>"' >text
    <item id="a&amp;b"/><item id = "lost" flag /><item id="x"></nonsense><![CDATA[<no>]]>
    <item/></list><other>)");
  EXPECT_EQ(root->GetValue("list>0>@one"), "1");
  EXPECT_EQ(root->GetValue("list>0>@two"), "a>b/>");
  EXPECT_EQ(root->GetValue("list>0>@three"), "");
  EXPECT_EQ(root->GetValue("list>0>_name"), "list");
  // Whatever follows an attribute in a path is ignored.
  EXPECT_EQ(root->GetValue("list>0>@one>more"), "1");
  EXPECT_EQ(root->GetNodeList("list>0>item")->Count(), 3);
  // Entities stay as they are written; nothing turns "&amp;" into "&".
  EXPECT_EQ(root->GetValue("list>0>item>0>@id"), "a&amp;b");
  // Blanks around "=" cost the attribute its value, but the element itself is kept and counted.
  EXPECT_EQ(root->GetValue("list>0>item>1>@id"), "");
  EXPECT_EQ(root->GetNodeList("list>0>none"), nullptr);
  EXPECT_EQ(root->GetNode("list>0>item>2")->Attribute("id"), "x");
  EXPECT_ANY_THROW(root->GetNode("list>1"));
  // "<item/>" without a blank is an element of that very name, and stays open.
  EXPECT_EQ(root->GetNodeList("list>0>item/")->Count(), 1);
  // The second "</a>" finds nothing left to close.
  EXPECT_ANY_THROW(XMLParser::Parse("<a></a></a>"));
  // "_name" is the path key for an element's own name, so no element may be called that.
  EXPECT_ANY_THROW(XMLParser::Parse("<a /><_name>"));
  // Unclosed elements alone are no error, so it is the depth of 100000 that has to be refused
  // here.
  std::string deep;
  for (int i = 0; i < 100000; ++i) deep += "<a>";
  EXPECT_ANY_THROW(XMLParser::Parse(deep));
}

TEST(UpdaterConfig, VersionsWordsAndAddresses) {
  // With several entries the last local version wins.
  Config::ParseLocalVersion("<Versions><Version local=\"1.0\" /><Version local=\"1.2\" /></Versions>");
  EXPECT_EQ(Config::mstrStreamVersion, "1.2");
  Config::SetRemoteVersion("<Versions><Version RemoteVer=\"2\" /></Versions>");
  // One Version element is too few. With two the answer counts as correct, even if the second has
  // no attributes.
  EXPECT_FALSE(Config::IsRemoteVersionCorrect());
  Config::SetRemoteVersion("<Versions><Version RemoteVer=\"2\" /><Version /></Versions>");
  EXPECT_TRUE(Config::IsRemoteVersionCorrect());
  // Entries are split at "|". The line break before C is dropped but the one after v stays, the
  // later A replaces the earlier, and "B=y=z" is skipped for its second "=". A word that isn't
  // known comes back as itself, hence the "B" in the result.
  Config::SetWordsInfo("A=x|B=y=z|\r\nC=w|A=v\n");
  EXPECT_EQ(Config::GetUdpateLangage("A") + Config::GetUdpateLangage("B") + Config::GetUdpateLangage("C"), "v\nBw");
  EXPECT_EQ(Config::GetUpdaterAddress("ResAddr"), nullptr);
  Config::SetUpdaterAddress(
      "<Addresses><Address ID=\"ResAddr\" IPAddr=\"h:1\" /><Address ID=\"ResAddr\" IPAddr=\"b\" />");
  // Here the first of two equal IDs wins, unlike the words above.
  EXPECT_EQ(Config::GetUpdaterAddress("ResAddr")->strIPAddress, "h:1");
}

TEST(UpdaterConfig, ResourceLists) {
  // Of four entries one is left: the second "a b" is a duplicate, and the last two would lead out
  // of the resource folder with ".." in the ID or, behind a backslash, in the path.
  auto list =
      Config::ParserResVersionList(R"(<Resources Version="7"><Resource ID="a b" Path="Resource/X" Size="12" Md5="M"
 /><Resource ID="a b" Path="Resource/X" Size="9" /><Resource ID="../../evil" Path="Resource" Size="1" />
 <Resource ID="x" Path="..\up" /></Resources>)");
  ASSERT_EQ(list.Count(), 1);
  EXPECT_EQ(list.At("Resource/X/a b")->Size, 12);
  // The list has to survive being written out and parsed again, with the blank in its key.
  auto again = Config::ParserResVersionList(Config::ResourceListText(list));
  EXPECT_EQ(again.At("Resource/X/a b")->Md5, "M");
  EXPECT_ANY_THROW(Config::ParserResVersionList("<Resources><Resource ID=\"a\" Size=\"1.5\" /></Resources>"));
  // What a hotspot's login page answers is no list; an empty list is one.
  EXPECT_FALSE(Config::HasResources("<html><body>Log in</body></html>"));
  EXPECT_FALSE(Config::HasResources(""));
  EXPECT_TRUE(Config::HasResources("<Resources Version=\"7\"></Resources>"));
}

TEST(UpdaterConfig, ServersAndChannelFiles) {
  // The first entry with an ID wins, so server 3 stays "One". IsOpen="1" shows a server, while "2"
  // hides it.
  Config::ParserServerList(R"(<Servers><Server ID="3" Name="One" State="2" IsOpen="1" Ip="1.2.3.4" />
<Server ID="3" Name="Two" /><Server ID="4" IsOpen="2" Recommand="1" /></Servers>)");
  auto& items = ServerManager::Instance().Items;
  ASSERT_EQ(items.Count(), 2);
  EXPECT_EQ(items.At(3)->Name, "One");
  EXPECT_FALSE(items.At(3)->Hide);
  EXPECT_EQ(items.At(3)->StateInfo, ServerItem::State::Crowed);
  EXPECT_TRUE(items.At(4)->Hide && items.At(4)->Recommand);
  EXPECT_EQ(Config::GetPushServer(), nullptr);
  // Text before the opening tag is skipped.
  Config::SetPushServerList("junk<PushServers><Server ID=\"1\" Port=\"80\" /></PushServers>");
  EXPECT_EQ(Config::GetPushServer()->strServerPort, "80");
  EXPECT_EQ(Config::GetUpdaterConfig("StateServerPath", "Value"), "");
  Config::SetUpdateGuideInfo("<Resources><Resource ID=\"StateServerPath\" Value=\"h:1:2\" /></Resources>");
  EXPECT_EQ(Config::GetUpdaterConfig("StateServerPath", "Value"), "h:1:2");
}

TEST(AssetFiles, WrittenAndDigested) {
  TempFolder temp;
  const std::string& folder = temp.path;
  // GetMd5 writes its hex digits in upper case and GetTextMd5 in lower case, so their results
  // don't compare equal as strings.
  EXPECT_EQ(AssetFileUtils::GetMd5(""), "D41D8CD98F00B204E9800998ECF8427E");
  EXPECT_EQ(AssetFileUtils::GetTextMd5(""), "d41d8cd98f00b204e9800998ecf8427e");
  std::string path = folder + "/new/file";
  EXPECT_FALSE(AssetFileUtils::DeleteAsset(path));
  // The folder "new" doesn't exist yet and is made on the way.
  EXPECT_TRUE(AssetFileUtils::WriteLocalAsset(path, "long text"));
  // The shorter text must replace the longer one entirely; a remainder of "long text" would change
  // the digest.
  EXPECT_TRUE(AssetFileUtils::WriteLocalAsset(path, "short"));
  EXPECT_EQ(AssetFileUtils::GetFileMd5(path), AssetFileUtils::GetMd5("short"));
  EXPECT_FALSE(AssetFileUtils::GetLocalRes());
  AssetFileUtils::WriteFile(folder + "/localRes.xml", "<Resources>\n</Resources>\n");
  EXPECT_EQ(AssetFileUtils::GetLocalRes()->Count(), 0);
}

TEST(AssetFiles, TheGameMayCloseWhileTheyAreChecked) {
  TempFolder temp;
  Folders::Use(temp.path, temp.path, "");
  // Runs in the child process of EXPECT_EXIT. Four detached threads go on computing digests while
  // std::exit tears down the static objects, and the child must still end with code 0. Nothing
  // here asks for the settings to be saved, yet the file has to be there afterwards.
  const auto close = [] {
    Store::SetInt("chosen", 1);
    AssetFileUtils::GetMd5("");
    for (int i = 0; i < 4; ++i)
      std::thread([] {
        while (true) AssetFileUtils::GetMd5("text");
      }).detach();
    std::exit(0);
  };
  EXPECT_EXIT(close(), testing::ExitedWithCode(0), "");
  EXPECT_TRUE(Files::Exists(temp.path + "/settings.json")) << "the last choice is lost";
}

TEST(AssetFiles, CompressedFiles) {
  TempFolder temp;
  std::string noise(3000000, 0);
  for (char& c : noise) c = static_cast<char>(std::rand());
  // Covers no data, exactly 1 MiB, one byte more, and noise that hardly shrinks. Even noise may
  // grow by no more than 30 bytes.
  for (const std::string& plain : {std::string(), std::string(1 << 20, 'a'), std::string((1 << 20) + 1, 'b'), noise}) {
    std::stringstream in(plain), packed, out;
    LZ4Util::Compress(in, packed);
    EXPECT_LE(packed.str().size(), plain.size() + 30);
    LZ4Util::Decompress(packed, out);
    // Compared as a bool, so that a failure prints the size and not megabytes of data.
    EXPECT_TRUE(out.str() == plain) << plain.size();
  }
  auto read = [](std::string bytes) {
    std::stringstream in(bytes), out;
    LZ4Util::Decompress(in, out);
    return out.str();
  };
  using namespace std::string_literals;
  // Three pieces, the middle one empty, are joined to "abc". The s suffix keeps the zero bytes, at
  // which a plain literal would end. The literals are split because "\x02bc" would be read as a
  // single hex escape.
  EXPECT_EQ(read("\x02\x01"
                 "a"
                 "\x00\x00"
                 "\x00\x02"
                 "bc"s),
            "abc");
  // Damaged input has to end in an exception, never in a short result that looks complete.
  for (const std::string& damaged : {"\x02"s,
                                     "\x02\x05"
                                     "ab"s,
                                     "\x03\x02\x03"
                                     "abc"s,
                                     "\x07\x02\x02"
                                     "ab"s,
                                     "\x03\xff\xff\xff\xff\x07\x02"
                                     "ab"s,
                                     "\x02\xff\xff\xff\xff\xff\xff\xff\xff\x7f"s, "a plain archive, uncompressed"s})
    EXPECT_THROW(read(damaged), std::runtime_error) << damaged;
  // 3 MiB of zeros pack into very little. The third argument limits the output to 2 MiB, and the
  // error must come before more than that is written.
  std::stringstream zeros(std::string(3 << 20, 0)), bomb, out;
  LZ4Util::Compress(zeros, bomb);
  EXPECT_THROW(LZ4Util::Decompress(bomb, out, 2 << 20), std::runtime_error);
  EXPECT_LE(out.str().size(), 2u << 20) << "it ends before the disk is full";
  LZ4Util::DecompressFile(temp.path + "/none", temp.path + "/out");  // says so in the log
}

TEST(UpdaterFiles, AChannelFindsItsOwnSettings) {
  // The channel has to be set first, since it decides which Property is taken while the list is
  // read.
  Config::channelName = "shop";
  Config::SetCustomInfoList(R"(junk<Resources><Resource ID="appid" Value="1"/><Resource ID="version" Value="2.0"/>
    <Channel><Property ID="other" NoticeName="a"/><Property ID="shop" NoticeName="b"/><Property ID="shop" NoticeName="c"/>
    </Channel></Resources><Resources><Resource ID="appid" Value="3"/></Resources>)");
  // A later Resources block overrides single values: appid goes from 1 to 3 while version stays
  // 2.0. Among the properties of one channel the first wins, so the notice name is "b" and not
  // "c".
  EXPECT_EQ(std::tuple(Config::GetCustomValue("appid"), Config::version, Config::strNoticeName),
            std::tuple("3", "2.0", "b"));
  EXPECT_EQ(Config::GetCustomValue("seed"), "");
  EXPECT_THROW(Config::SetCustomInfoList("no tags"), std::invalid_argument);
}
