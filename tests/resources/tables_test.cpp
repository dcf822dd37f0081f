/*
 * Checks how the tables are loaded: a few at once inside InitResData, the rest on threads while
 * frames go on. The fixture lays out small tables as shipped files, which must be in place before
 * InitResData is called. Each test then runs frames until the tables are ready and reads single
 * cells. Entering the world waits for the same moment, and one table can afterwards be replaced by
 * a fetched one.
 */
#include "resources/tables.h"

#include "app/steps.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "login/server_manager.h"
#include "resource_files.h"
#include "temp_folder.h"
#include "world.h"

namespace {
// Makes a table with a single row of id 1, the row that Cell reads.
std::string Table(const std::string& name, const std::string& cells) {
  return "<idspace id=\"" + name + "\"><row id=\"1\" " + cells + "/></idspace>";
}
int Cell(const char* table) { return DataListManager::inst.GetData(table, 1).GetInt("v"); }

struct Tables : testing::Test {
  TempFolder folder;
  World world;
  ResourceFiles& shipped = ResourceFiles::Use();
  Tables() {
    shipped.files["XML/Client/GameConfig.xml"] =
        "<idspace id=\"GameConfig\"><row id=\"1\" name=\"IOSCheck\" default=\"false\"/></idspace>";
    shipped.files["XML/Client/WordCheck.txt"] = "bad|worse";
    for (const char* name : {"Pet", "Monster", "Zone", "ZoneMonster", "Announcement"})
      shipped.files[std::string("XML/Server/") + name + ".xml"] = Table(name, "v=\"5\"");
  }
  void WaitForThreads() {
    // Frames have to run while waiting, because the steps for ready tables are taken on this
    // thread. It gives up after 5000 rounds of at least a millisecond each.
    for (int i = 0; i < 5000 && !ResManager::TablesReady(); ++i) {
      world.Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(ResManager::TablesReady());
  }
};
}  // namespace

TEST_F(Tables, UrgentOnesLoadFirstTheRestBehindTheTitle) {
  // "many" is no number, so this table can't be read.
  shipped.files["XML/Server/Damaged.xml"] = "<idspace id=\"Damaged\"><row id=\"many\"/></idspace>";
  // Static, so that the step's lambda can reach it without capturing anything.
  static std::vector<std::thread::id> builders;
  StepsOf(Moment::TablesReady) = {{"test", [] { builders.push_back(std::this_thread::get_id()); }}};
  ResManager::InitResData();
  EXPECT_EQ(Cell("Pet"), 5);           // on the list of those that are needed at once
  EXPECT_EQ(Cell("Announcement"), 5);  // the switch for them stands in a table, which comes first
  ResManager::InitResData();           // does nothing
  WaitForThreads();
  for (const char* name : {"Monster", "Zone", "ZoneMonster"}) EXPECT_EQ(Cell(name), 5) << name;
  EXPECT_EQ(ResManager::DamagedTables(), 1);  // it is left out, and nobody waits for it
  // One entry with this thread's id: the step ran a single time despite two calls of InitResData,
  // and not on a loading thread.
  EXPECT_EQ(builders, std::vector{std::this_thread::get_id()});
}

TEST_F(Tables, AreThereBeforeTheWorldIsEntered) {
  static int firstVisits = 0;
  StepsOf(Moment::FirstEntry) = {{"test", [] { ++firstVisits; }}};
  auto& servers = ServerManager::Instance();
  servers.CurServer = Make<ServerItem>();
  servers.CurServer->ID = 7;
  servers.RecentList = {7, 3};
  auto host = world.Make<Component>("Host");
  auto visit = host->Start(ResManager::WaitParseXMLDone());
  world.Run(3);
  EXPECT_FALSE(visit->ended);
  ResManager::InitResData();
  WaitForThreads();
  world.Run(1.1f);
  EXPECT_TRUE(visit->ended);
  // The server just entered moves to the end instead of being listed twice: 7, 3 becomes 3, 7.
  EXPECT_EQ(servers.RecentList, (std::deque{3, 7}));
  EXPECT_EQ(CFG::last_logined_ip, "7");
  host->Start(ResManager::WaitParseXMLDone());
  EXPECT_EQ(firstVisits, 1);

  // Twelve more servers join 3 and 7, which makes fourteen. The list keeps twelve, so 3 and 7 drop
  // out and 10 comes first.
  for (int id = 10; id < 22; ++id) {
    servers.CurServer->ID = id;
    host->Start(ResManager::WaitParseXMLDone());
  }
  EXPECT_EQ(servers.RecentList.size(), 12u);
  EXPECT_EQ(servers.RecentList.front(), 10) << "the oldest are forgotten";
}

TEST_F(Tables, OnlyTheTableAskedForIsFetched) {
  std::ofstream(folder.path + "/a.xml") << R"(<idspace ID="Announcement"><row id="1" v="8"/></idspace>)";
  // A trap: if this address were fetched as well, Monster would turn from 5 to 666.
  std::ofstream(folder.path + "/b.xml") << Table("Monster", "v=\"666\"");
  shipped.files["XML/Server/UrlConfig.xml"] = Table(
      "UrlConfig", "AnnounceURL=\"file://" + folder.path + "/a.xml\" AdvertURL=\"file://" + folder.path + "/b.xml\"");
  ResManager::InitResData();
  WaitForThreads();
  // The shipped 5 is there first and is replaced by 8 once the file has been fetched.
  for (int i = 0; i < 1000 && Cell("Announcement") != 8; ++i) {
    world.Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // Gives an unwanted fetch of the other file time to arrive, so that the 5 below proves
  // something.
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  world.Frame(3);
  EXPECT_EQ(Cell("Announcement"), 8);
  EXPECT_EQ(Cell("Monster"), 5);
}
