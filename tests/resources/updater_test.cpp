/*
 * Runs the launcher against an UpdateServer with real files and compares the data folder with what
 * the server offers. Start sets up the program without a window and steps it frame by frame, until
 * a box appears or the title scene is reached. Killed does the same in a forked child and can end
 * it in the middle of its work; Updated is the run that is left to finish. The server serves
 * whole, damaged, cut or slow archives, and its record of requests shows what was really fetched.
 * The last test draws the real screens and saves pictures of them.
 */
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "app/launcher.h"
#include "app/start.h"
#include "engine/controls/events.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/http.h"
#include "engine/platform/resource.h"
#include "engine/widgets/label.h"
#include "login/server_manager.h"
#include "picture_file.h"
#include "temp_folder.h"
#include "update_server.h"
#include "world.h"

using Served = UpdateServer::Served;

namespace {
// A folder of content that leads to the server.
std::string AddressesOf(const std::string& data, const UpdateServer& server) {
  // The domain and the IP address are the same, so either choice leads to the test's server.
  std::string addresses = "<Addresses>";
  for (const char* id : {"VersionAddr", "ResXMLAddr", "ServerAddr", "ResAddr"})
    addresses += std::string("<Address ID=\"") + id + "\" DomainAddr=\"" + server.Address() + "\" IPAddr=\"" +
                 server.Address() + "\" />";
  Files::Write(data + "/content/XML/Local/Address.xml", addresses + "</Addresses>");
  return data + "/content";
}

// The program's start, with everything but a window.
class Start {
 public:
  // The order matters: the folders are chosen and the address file and shipped list written before
  // the content folder is added and the launcher starts, so that it finds them.
  Start(const std::string& data, const UpdateServer& server, const std::string& shippedList = "") {
    Folders::Use(data, data, ProgramFolder().string());
    std::string own = AddressesOf(data, server);
    if (!shippedList.empty()) Files::Write(own + "/XML/Local/Res.xml", shippedList);
    world.PrepareScreens();
    Resource::AddFolder(own);
    Object::Make("Launcher")->Add<Launcher>();
  }
  World world;

  bool Frame() {  // false in the title scene
    world.Frame();
    // Gives the threads and the server half a millisecond a frame; 4000 frames thus last at least
    // two seconds.
    usleep(500);
    return Scene::Current() != "Title";
  }
  bool RunUntil(const std::function<bool()>& done) {
    // Ends after 4000 frames or in the title scene. The condition is asked once more at the end,
    // so one that comes true with the title scene still counts.
    for (int i = 0; i < 4000 && !done(); ++i)
      if (!Frame()) break;
    return done();
  }
  bool ReachesTitle() {
    return RunUntil([] { return Scene::Current() == "Title"; });
  }
  // The text of the next box, or "".
  std::string Box() {
    // Returns at once if a box is still up. The result is also empty when the frames run out, so
    // an empty text doesn't prove that the title scene was reached.
    RunUntil([&] { return world.ui.Has("Label_Message") || Scene::Current() == "Title"; });
    return world.ui.Has("Label_Message") ? world.ui["Label_Message"].Text() : "";
  }
};

// Names and times of what the updater has written. Other threads may be at work on them.
std::string FilesOf(const std::string& data) {
  // The set sorts the entries, because a directory is listed in no fixed order. Logs are left out,
  // or their growth would count as a change. The calls with an error code keep a file that
  // vanishes meanwhile from throwing.
  std::set<std::string> files;
  std::error_code ignored;
  for (std::filesystem::recursive_directory_iterator it(data, ignored), end; it != end; it.increment(ignored))
    if (it->is_regular_file(ignored) && it->path().extension() != ".log")
      files.insert(it->path().string() + std::to_string(it->last_write_time(ignored).time_since_epoch().count()));
  return std::accumulate(files.begin(), files.end(), std::string());
}

// The same in a process of its own, which is killed after so many changes of its files. False when it came to
// the title scene before.
bool Killed(const std::string& data, const UpdateServer& server, int changes) {
  // The launcher lives in the child alone, so each run begins without the state of the one before.
  pid_t child = fork();
  if (child == 0) {
    Start start(data, server);
    std::string seen = FilesOf(data);
    // A child that still isn't done after 20000 frames is killed too, and so counts as not
    // updated.
    for (int frame = 0; frame < 20'000 && changes > 0; ++frame) {
      // _exit skips exit handlers and static destructors, which the child has inherited from the
      // test process.
      if (!start.Frame()) _exit(0);
      // std::exchange stores the new listing and returns the old one. Changes that fall into the
      // same frame count once.
      if (std::string now = FilesOf(data); std::exchange(seen, now) != now) --changes;
    }
    // SIGKILL can't be caught: nothing is flushed or tidied up, and the files stay as they are at
    // that moment.
    raise(SIGKILL);
  }
  int status = 0;
  waitpid(child, &status, 0);
  return WIFSIGNALED(status);
}
// 4000 changes are far more than these small updates make, so the child gets to the title scene
// before the count runs out.
bool Updated(const std::string& data, const UpdateServer& server) { return !Killed(data, server, 4000); }

// Different seeds give different texts: Text(1) begins with 7920 and 15839. The last number is not
// cut, so the text can be a few digits longer than asked.
std::string Text(int seed, std::size_t size = 2000) {
  std::string text;
  while (text.size() < size) text += std::to_string(seed += 7919);
  return text;
}
}  // namespace

TEST(Updater, BringsArchivesInLineWithTheServer) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data";
  server.Put("Resource/UI", "bag", Text(1));
  server.Put("Resource/UI", "old", Text(2));
  server.Put("Resource/Sound", "bag", Text(3));  // the same name in another folder
  server.Put("Resource/XML", "tables", Text(4));
  server.Put("Resource/UI", "two words", Text(5), Served::Plain);
  EXPECT_TRUE(Updated(data, server));
  EXPECT_EQ(server.Compare(data), "");

  // Requests hands over what was asked since the last call; this call drops the requests of the
  // first run.
  server.Requests();
  EXPECT_TRUE(Updated(data, server));
  EXPECT_EQ(server.Requests().size(), 3u) << "only the three lists";

  server.Put("Resource/UI", "bag", Text(6));
  server.Put("Resource/XML", "tables", Text(7));
  server.Withdraw("Resource/UI", "old");
  EXPECT_TRUE(Updated(data, server));
  EXPECT_EQ(server.Compare(data), "");
  // Three lists and the two changed archives. The withdrawn one is deleted without a request.
  EXPECT_EQ(server.Requests().size(), 5u);
}

TEST(Updater, FetchesDamagedArchivesAgainAtTheNextStart) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data";
  server.Put("Resource/UI", "bag", Text(1), Served::Damaged);
  server.Put("Resource/XML", "tables", Text(2), Served::Damaged);
  server.Put("Resource/UI", "shop", Text(3));
  EXPECT_TRUE(Updated(data, server));  // the game starts all the same
  // Neither damaged archive may be left behind as if it were installed, while the intact one is
  // there.
  EXPECT_EQ(server.Compare(data), "Resource/UI/bag is missing; Resource/XML/tables is missing; ");
  // The same content as before, now undamaged: the next start has to notice that the files are
  // missing.
  server.Put("Resource/UI", "bag", Text(1));
  server.Put("Resource/XML", "tables", Text(2));
  EXPECT_TRUE(Updated(data, server));
  EXPECT_EQ(server.Compare(data), "");
}

TEST(Updater, AsksBeforeLargeDownloadsAndAfterFailedOnes) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data";
  // Large enough for a question; the small archives of the other tests are fetched without one.
  server.Put("Resource/UI", "bag", Text(1, 100000));
  server.Put("Resource/UI", "shop", Text(2), Served::Cut);
  Start start(data, server);
  EXPECT_EQ(start.Box().find("发现新的旅途，需要下载 "), 0u) << start.Box();
  start.world.ui.Click("Button_Yes");
  // Waits for the progress first, since Box would return the question again if it were still up.
  EXPECT_TRUE(start.RunUntil([&] { return start.world.ui["Progress"].Shown(); }));
  EXPECT_EQ(start.Box(), "文件下载失败，请重试。");
  server.Put("Resource/UI", "shop", Text(2));
  server.Requests();
  start.world.ui.Click("Button_Yes");
  EXPECT_TRUE(start.ReachesTitle());
  EXPECT_EQ(server.Compare(data), "");
  // The retry fetches the failed archive alone: neither the lists nor the finished bag are asked
  // for again.
  EXPECT_EQ(server.Requests(), std::vector<std::string>{"Resource_7/UI/shop.orvel"});
  EXPECT_TRUE(ServerManager::Instance().Items.Contains(7));
}

TEST(Updater, GivesUpOnAServerThatIsTooSlow) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data";
  server.Put("Resource/UI", "shop", Text(1), Served::Dripping);
  Http::patience = 1;
  Start start(data, server);
  std::string box;
  // One call of Box may run out of frames before the download is given up, so it gets up to ten.
  for (int tries = 0; tries < 10 && box.empty(); ++tries) box = start.Box();
  EXPECT_EQ(box, "文件下载失败，请重试。");
  Http::patience = 15;
  server.Put("Resource/UI", "shop", Text(1));
  start.world.ui.Click("Button_Yes");
  EXPECT_TRUE(start.ReachesTitle());
  EXPECT_EQ(server.Compare(data), "");
}

TEST(Updater, KeepsItsArchivesWhenAHotspotAnswers) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data";
  server.Put("Resource/UI", "bag", Text(1));
  // A complete state is needed first, so that there is something to lose.
  ASSERT_TRUE(Updated(data, server));
  Start start(data, server);
  // A login page, a bare word, a list that breaks off before its end tag, and a list whose size is
  // no number. All must be refused before an archive is touched.
  for (const char* page : {"<html><body><form action=\"/login\"><input name=\"room\"></form></body></html>", "Welcome",
                           "<Resources Version=\"7\">\n\t<Resource ID=\"a\" Path=\"Resource/UI\" Size=\"1\" />",
                           "<Resources><Resource ID=\"a\" Path=\"b\" Size=\"many\" /></Resources>"}) {
    server.AnswerEverythingWith(page);
    EXPECT_EQ(start.Box(), "资源列表读取失败，请重试。") << page;
    EXPECT_EQ(server.Compare(data), "") << page;
    // Asks again, which fails as well until the next page is set.
    start.world.ui.Click("Button_Yes");
  }
  // Waits for the box that follows the last click, so that the answers don't change in the middle
  // of a retry.
  start.Box();
  server.AnswerEverythingWith("");
  start.world.ui.Click("Button_Yes");
  EXPECT_TRUE(start.ReachesTitle());
  EXPECT_EQ(server.Compare(data), "");
}

// Without it the game goes on with the servers that it came with.
static void AwaitGameServers(bool come) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  server.HoldBack("Servers.xml");
  Start start(temp.path + "/data", server);
  const auto hasPassed = [began = Time::Real()](float seconds) { return Time::Real() > began + seconds; };
  // RunUntil also stops at the title scene, so success means that ten seconds went by without it.
  EXPECT_TRUE(start.RunUntil([&] { return hasPassed(10); })) << "it is in the title scene already";
  if (come) server.HoldBack("Servers.xml", false);
  EXPECT_TRUE(start.ReachesTitle());
  // Server 7 is in the served list only, so it tells whether that list arrived.
  EXPECT_EQ(ServerManager::Instance().Items.Contains(7), come);
  EXPECT_FALSE(hasPassed(20));
}
TEST(Updater, WaitsForTheListOfGameServers) { AwaitGameServers(true); }
TEST(Updater, DoesNotWaitForItForever) { AwaitGameServers(false); }

TEST(Updater, CopiesWhatCameWithTheProgram) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data";
  server.Put("Resource/UI", "bag", Text(1));
  server.Put("Resource/UI", "shop", Text(2));
  // Read before shop changes below, so the shipped list describes the older archives.
  std::string shipped = Files::Read(temp.path + "/site/Res.xml");
  for (const char* name : {"bag", "shop"})
    Files::Write(data + "/content/Resource/UI/" + std::string(name) + ".orvel",
                 Files::Read(temp.path + "/site/Resource_7/UI/" + name + ".orvel"));
  server.Put("Resource/UI", "shop", Text(3));  // newer than the shipped one
  Start start(data, server, shipped);
  EXPECT_TRUE(start.ReachesTitle());
  EXPECT_EQ(server.Compare(data), "");
  auto fetched = server.Requests();
  // The lists are fetched in any case; only the archives matter here. Bag must come from the
  // program's folder and shop from the server.
  std::erase_if(fetched, [](const std::string& file) { return !file.ends_with(".orvel"); });
  EXPECT_EQ(fetched, std::vector<std::string>{"Resource_7/UI/shop.orvel"});
}

// From a complete older state, with the process killed one change of its files later each time, until it had the time
// to finish.
TEST(Updater, RecoversFromAKillAtAnyStep) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  std::string data = temp.path + "/data", before = temp.path + "/before";
  for (int i = 0; i < 4; ++i) server.Put("Resource/UI", "part" + std::to_string(i), Text(i));
  server.Put("Resource/XML", "tables", Text(10));
  ASSERT_TRUE(Updated(before, server));
  // One changed, one new, one withdrawn and one changed table, so that the kills fall into each
  // kind of work.
  server.Put("Resource/UI", "part0", Text(20));
  server.Put("Resource/UI", "new", Text(21));
  server.Put("Resource/XML", "tables", Text(22));
  server.Withdraw("Resource/UI", "part2");

  // On a busy machine several changes fall into one frame: that makes fewer rounds, and nothing else.
  int kills = 0;
  for (;; ++kills) {
    // Every round starts from the same older state; otherwise the repair of one round would leave
    // nothing to do for the next.
    std::filesystem::remove_all(data);
    std::filesystem::copy(before, data, std::filesystem::copy_options::recursive);
    // Round 0 is killed after one change, round 1 after two, and so on. False means that the
    // update finished first, and its result is checked after the loop.
    if (!Killed(data, server, kills + 1)) break;
    ASSERT_LT(kills, 100) << "it never comes to an end";
    ASSERT_TRUE(Updated(data, server)) << kills;
    ASSERT_EQ(server.Compare(data), "") << kills;
  }
  // Without a single kill the loop would have proved nothing.
  EXPECT_GT(kills, 0);
  EXPECT_EQ(server.Compare(data), "");
}

TEST(Updater, ShowsQuestionsProgressAndFailures) {
  TempFolder temp;
  UpdateServer server(temp.path + "/site");
  // Large enough to bring up the question, while the cut archive below leads to the failure box.
  server.Put("Resource/XML", "tables", std::string(25'000'000, 'x'));
  server.Put("Resource/UI", "shop", Text(2), Served::Cut);
  Folders::Use(temp.path, temp.path, ProgramFolder().string());
  if (!StartGame({.offScreen = true, .data = temp.path + "/data"})) GTEST_SKIP() << "nothing can be drawn here";
  Resource::AddFolder(AddressesOf(temp.path + "/data", server));
  auto wait = [](const char* name) {  // for a part of the screen
    for (int i = 0; i < 3000 && !Scene::Find(name); ++i) Window::Frame(1.0 / 30);
    EXPECT_TRUE(Scene::Find(name)) << name;
  };
  // Nothing is drawn while waiting; drawing is switched on for the pictures.
  Window::drawing = false;
  wait("Tip");
  Window::drawing = true;
  Window::Frame(0.1);
  SavePicture("updater_start");
  wait("Label_Message");
  // Lets a second of game time pass, so that the box is not caught while it appears.
  for (int i = 0; i < 10; ++i) Window::Frame(0.1);
  SavePicture("updater_question");
  auto yes = Scene::Find("Button_Yes");
  Listen(yes).click(yes);
  wait("Progress");
  // Waits for a picture with some progress in it. The blank in " 0%" keeps 10% or 20% from
  // matching.
  for (int i = 0; i < 200 && Scene::Find("Progress")->Get<Label>()->Text().find(" 0%") != std::string::npos; ++i)
    Window::Frame(0.01);
  SavePicture("updater_progress");
  wait("Label_Message");
  for (int i = 0; i < 10; ++i) Window::Frame(0.1);
  SavePicture("updater_failure");
}
