/*
 * Checks how servers are grouped into tabs, recommended, updated by the barrack and picked by the
 * player. Items are put into the shared ServerManager, and UpdateServerList then builds the groups
 * and fills in what the config supplies. Some tests look at the manager alone; the last two go
 * through the login screen and the list panel, down to the server that ends up as CurServer.
 */
#include "engine/controls/scroll_view.h"
#include "login/panel_login.h"
#include "login/panel_server_list.h"
#include "login/server_manager.h"
#include "net/messages/barrack.h"
#include "world.h"

namespace {

// Files the server under its ID but in no group yet; that takes UpdateServerList. IP, chat ID and
// note are left unset, so their defaults can be seen to arrive.
Shared<ServerItem> Add(int id, const char* name, bool recommended = false, bool hidden = false) {
  auto item = Make<ServerItem>();
  item->ID = id;
  item->Name = name;
  item->Recommand = recommended;
  item->Hide = hidden;
  item->StateInfo = ServerItem::State::Normal;
  ServerManager::Instance().Items.Set(id, item);
  return item;
}

struct ServerWorld : World {
  ServerWorld() {
    Table(R"(<idspace id="GameConfig"><row id="1" name="BarrackIP" default="127.0.0.1"/>
      <row id="2" name="ChatStartId" default="100"/><row id="3" name="ServerNotOpen" default="closed"/>
      <row id="4" name="GroupName" default="{0}-{1}"/></idspace>)");
  }
  ServerManager& servers = ServerManager::Instance();
  // Writes each group in its order as name and number of servers, so one comparison covers names,
  // order and sizes.
  std::string Tabs() {
    std::string all;
    for (auto& [name, group] : servers.Groups) all += name + ":" + std::to_string(group->Items.Count()) + " ";
    return all;
  }
};

}  // namespace

// IDs 1 and 10 share the first tab and 11 begins the second. The 4 in the first tab includes 998
// and 999, which don't go to the tab of their number, while 1000 does. The second update must not
// add anything twice.
TEST(Servers, ComeInTabsOfTen) {
  ServerWorld world;
  for (int id : {1, 10, 11, 998, 999, 1000}) Add(id, ("s" + std::to_string(id)).c_str());
  world.servers.UpdateServerList();
  world.servers.UpdateServerList();  // with every visit to the login scene
  EXPECT_EQ(world.Tabs(), "1-10:4 11-20:1 991-1000:1 ");
  auto& server = *world.servers.Items.At(11);
  EXPECT_EQ(server.IP, "127.0.0.1");
  // ChatStartId plus the server's ID: 100 + 11.
  EXPECT_EQ(server.ChatServerID, 111);
  EXPECT_EQ(server.Note, "closed");
}

// RecentList has the newest at its end, and the group turns it round. ID 99 belongs to no server
// and is left out, so two remain of three.
TEST(Servers, ListTheRecentOnesNewestFirst) {
  ServerWorld world;
  Add(3, "old");
  Add(7, "new");
  world.servers.RecentList = {3, 7, 99};
  world.Open<Panel_ServerList>();
  UI::GetPanel<Panel_ServerList>()->InitUI();
  auto& recent = *world.servers.Groups.EntryAt(0).value;
  EXPECT_EQ(recent.ID, ServerGroup::Recent);
  ASSERT_EQ(recent.Items.Count(), 2);
  EXPECT_EQ(recent.Items.EntryAt(0).key, "new");
}

TEST(Servers, DrawOneOfTheRecommended) {
  ServerWorld world;
  Add(1, "a", true);
  Add(2, "b", true);
  Add(3, "c");
  world.servers.UpdateServerList();
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) {
    // -1 asks for a new draw, and the second call must return the server just drawn. With 200
    // draws both recommended ones are all but certain to turn up, and the third never may.
    world.servers.RecommandId = -1;
    drawn.insert(world.servers.GetRecommand()->ID);
    EXPECT_EQ(world.servers.GetRecommand()->ID, world.servers.RecommandId);
  }
  EXPECT_EQ(drawn, (std::set<int>{1, 2}));
  // An ID that is set but unknown gives nothing, rather than another draw.
  world.servers.RecommandId = 9;
  EXPECT_FALSE(world.servers.GetRecommand());
}

TEST(Servers, TakeTheirStatesFromTheBarrack) {
  ServerWorld world;
  // Servers 1, 2 and 7 lie in one tab and 11 in the next. The answer lists 7 and 2, so of their
  // tab only 1 is hidden. The recommendation moves from 1 to 2.
  for (int id : {1, 2, 7, 11}) Add(id, ("s" + std::to_string(id)).c_str(), id == 1);
  world.servers.UpdateServerList();
  static int refreshed = 0;
  world.servers.OnReflush = [] { ++refreshed; };
  world.Receive(
      PKS_BC_SERVER_LIST{.recommendMainId = 2, .list = {{.mainid = 7, .state = 3}, {.mainid = 2, .state = 0}}});
  auto item = [&](int id) { return world.servers.Items.At(id); };
  EXPECT_EQ(item(7)->StateInfo, ServerItem::State::Busy);
  EXPECT_EQ(item(2)->StateInfo, ServerItem::State::Lock);
  EXPECT_TRUE(item(2)->Recommand);
  EXPECT_FALSE(item(1)->Recommand);
  EXPECT_TRUE(item(1)->Hide);    // of this tab, and not in the list
  EXPECT_FALSE(item(11)->Hide);  // of another one
  world.Receive(PKS_BC_SERVER_LIST{.recommendMainId = 2, .list = {{.mainid = 77}}});  // unknown: changes nothing
  EXPECT_FALSE(item(11)->Hide);
  // Only the first answer called OnReflush; the one with the unknown server did not.
  EXPECT_EQ(refreshed, 1);
}

// Server 2 is recommended and so becomes the current one; server 4 is hidden and must be missing
// from its tab.
TEST(Servers, AreChosenFromTheList) {
  ServerWorld world;
  for (int id = 1; id <= 12; ++id) Add(id, ("s" + std::to_string(id)).c_str(), id == 2, id == 4);
  world.servers.UpdateServerList();
  auto login = world.Open<Panel_Login>();
  EXPECT_EQ(world.servers.CurServer->ID, 2);
  login.Click("Server");
  EXPECT_TRUE(world.Sent<PKS_CB_LAST_MAIN_IDS>());
  EXPECT_FALSE(UI::IsPanelVisible<Panel_ServerList>());
  // The panel opens only once the recent servers have arrived. With 11 before 1 in the answer, 1
  // is the newest and stands first.
  world.Receive(PKS_BC_LAST_MAIN_IDS{.lastMainIds = {11, 1}});
  world.Run(0.5f);
  ASSERT_TRUE(UI::IsPanelVisible<Panel_ServerList>());
  Part list = UI::GetPanel<Panel_ServerList>()->object;

  // Rows that are not active are skipped, since a grid may hold more rows than the tab shows.
  auto names = [&](const char* group) {
    std::string all;
    for (Object* row : list[group]->Children())
      if (row->Active()) all += Part(row).Text() + " ";
    return all;
  };
  EXPECT_EQ(names("ScrollView/Grid"), "RecentServer 11-20 1-10 ");
  EXPECT_EQ(names("Detail/ScrollView/Grid"), "s1 s11 ");
  Part(list["ScrollView/Grid"]->Child(2)).Click();
  EXPECT_EQ(names("Detail/ScrollView/Grid"), "s1 s2 s3 s5 s6 s7 s8 s9 s10 ");
  const auto view = list["Detail/ScrollView"]->Get<ScrollView>();
  const Vector3 start = view->object->LocalPosition();
  EXPECT_TRUE(view->IsEnabled()) << "six of them show";
  view->Scroll(-1);
  EXPECT_NE(view->object->LocalPosition(), start);
  // Choosing the same tab again is enough to bring the scrolled view back to where it began.
  Part(list["ScrollView/Grid"]->Child(2)).Click();
  EXPECT_EQ(view->object->LocalPosition(), start) << "each tab begins at its top";
  EXPECT_EQ(list["Label_RecVal"].Text(), "s2");
  // The third row is s3. Tapping it closes the panel, and both CurServer and the login screen's
  // label follow.
  Part(list["Detail/ScrollView/Grid"]->Child(2)).Click();
  EXPECT_FALSE(UI::IsPanelVisible<Panel_ServerList>());
  EXPECT_EQ(world.servers.CurServer->ID, 3);
  EXPECT_TRUE(login["Server"].Text().starts_with("s3"));
}

// Without a recommended server there is no current one and so no connection. The list must then
// open at once instead of waiting for an answer, or the player could never choose.
TEST(Servers, CanBeChosenWhenNoneIsRecommended) {
  ServerWorld world;
  Add(1, "s1");
  world.servers.UpdateServerList();
  auto login = world.Open<Panel_Login>();
  ASSERT_FALSE(world.servers.CurServer);
  login.Click("Server");
  ASSERT_TRUE(UI::IsPanelVisible<Panel_ServerList>()) << "there is nobody to ask for the recent ones";
  Part list = UI::GetPanel<Panel_ServerList>()->object;
  Part(list["Detail/ScrollView/Grid"]->Child(0)).Click();
  EXPECT_EQ(world.servers.CurServer->ID, 1);
}
