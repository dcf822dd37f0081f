/*
 * InitResData parses the tables that are needed at once on the calling thread and puts the other
 * server tables into ServerStr, which worker threads then parse. A routine waits for their
 * counters, runs the steps that depend on complete tables, sets RestInit and empties the list.
 * WaitParseXMLDone holds the player at the loading screen until then and enters the world
 * afterwards. A deferred table can also be pulled forward by name with CustomParseXML.
 */
#include "resources/tables.h"

#include <atomic>
#include <mutex>
#include <thread>

#include "app/cfg_save.h"
#include "app/game_manager.h"
#include "app/phone_native_util.h"
#include "app/steps.h"
#include "base/log.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/rapid_xml.h"
#include "engine/core/scene.h"
#include "engine/platform/archive.h"
#include "engine/platform/http.h"
#include "login/panel_loading.h"
#include "login/server_manager.h"
#include "login/zone_connection.h"
#include "net/requests/world.h"
#include "resources/preload_manager.h"
#include "resources/res_manager.h"
#include "ui/ui.h"

namespace ResManager {
namespace {
struct Deferred {
  std::string path, text;
};

// The threads' work. The list stays as it is until both have ended; a text belongs to the thread that takes it first.
std::vector<Deferred> ServerStr;
// Guards the texts in ServerStr, not the list itself or the paths, which nobody changes while the
// threads run.
std::mutex taking;
constexpr std::string_view bigXML[] = {"XML/Server/ZoneMonster", "XML/Server/Zone"};
// The total starts at -1 so that it can't equal the index of 0 before LoadRestData has set it;
// otherwise the waiting routine could finish before the thread has begun.
std::atomic<int> ParseIndex, ParseTotal = -1, damaged;
std::atomic<bool> isLoadBigXMLFinish;
// Declared after the list and the mutex, hence destroyed before them: a jthread joins when
// destroyed, so both still exist while it finishes.
std::jthread mThread, mThreadParseBigXML;
bool started = false, RestInit = false, FirInit = true;

// A damaged table is left out: the game goes on without it, and nobody waits for it for ever.
void ParseTable(const std::string& path, std::string text) {
  try {
    if (DataListManager::inst.Parse(path, std::move(text))) return;
    LogError(path + ": this is no table");
  } catch (const std::exception& e) { LogError(path + ": " + e.what()); }
  // Atomic, as both threads may get here; a refused table and an exception count alike.
  ++damaged;
}

// Swapping the text for an empty one under the lock decides who parses the table. The lock is
// released before the parsing, so that two tables can be parsed at the same time. An empty text
// therefore means taken, not necessarily finished.
void ParseTable(Deferred& table) {
  std::unique_lock lock(taking);
  std::string text = std::exchange(table.text, {});
  lock.unlock();
  if (!text.empty()) ParseTable(table.path, std::move(text));
}

bool IsBig(const Deferred& table) { return std::ranges::find(bigXML, table.path) != std::end(bigXML); }
void LoadRestData() {
  ParseIndex = 0;
  ParseTotal = static_cast<int>(ServerStr.size());
  for (Deferred& table : ServerStr) {
    if (!IsBig(table)) ParseTable(table);
    // Big tables are counted too although they are skipped here, or the index would never reach
    // the total.
    ++ParseIndex;
  }
}
void LoadBigXML() {
  for (Deferred& table : ServerStr)
    if (IsBig(table)) ParseTable(table);
  isLoadBigXMLFinish = true;
}
// For devices with two cores: parses between the frames of the main thread.
Routine LoadBigXML2() {
  co_await Seconds(1);
  // The list can't be cleared during the pauses, since InitManager waits for the flag that is set
  // after this loop.
  for (Deferred& table : ServerStr) {
    if (!IsBig(table)) continue;
    ParseTable(table);
    co_await Seconds(0.3);
  }
  isLoadBigXMLFinish = true;
}
// Exactly two cores still count as few.
bool HasManyCores() { return PhoneNativeUtil::GetiOSCPUCoreCount() > 2; }

// Outlives the scenes, and runs the routines that wait for the threads.
Component& Waiter() {
  static Ref<Component> waiter;
  if (!waiter) {
    auto object = Object::Make("ResManager");
    Scene::Keep(object);
    waiter = object->Add<Component>();
  }
  return *waiter;
}

// The steps run before RestInit is set, so whoever sees TablesReady return true finds their work
// done. After the clearing CustomParseXML no longer finds any table.
void InitManager() {
  RunSteps(Moment::TablesReady);
  RestInit = true;
  ServerStr.clear();
}
Routine InitManagerWhenParsed() {
  // With few cores the first flag comes from LoadBigXML2, which WaitParseXMLDone starts, so this
  // can't end before that call.
  co_await Until([] { return isLoadBigXMLFinish && ParseIndex == ParseTotal; });
  InitManager();
}

// The title scene and the login need these.
bool IsNeededAtOnce(std::string_view path) {
  static constexpr std::string_view kParts[] = {"exp",   "UrlConfig",    "BattleConfig", "Wedding",      "Skill",
                                                "Guide", "Camp",         "Server_List",  "Equip",        "Card",
                                                "Pet",   "Announcement", "Advert",       "WelfareConfig"};
  return std::ranges::any_of(kParts, [&](auto part) { return path.find(part) != path.npos; });
}
bool IsAnnouncement(std::string_view name) {
  return name.find("Announcement") != name.npos || name.find("Advert") != name.npos;
}

// The text from its own archive, else the one that came with the program.
std::string FixedText(const char* archive, const char* name, const char* builtIn) {
  if (auto bundle = LoadBundle(archive))
    if (auto text = bundle->Load<TextAsset>(name)) return text->text;
  std::string text;
  Resource::Read(builtIn, text);
  return text;
}

void LoadClientTables() {
  for (auto& file : ResLoadXML("XML/Client")) {
    std::string path = "XML/Client/" + file.name;
    // AllResource is left out because InitResData has parsed it already.
    bool isTable = file.name != "WordCheck" && file.name.find("AllResource") == file.name.npos;
    if (isTable) ParseTable(path, std::move(file.text));
  }
}
void LoadServerTables() {
  bool hideAnnouncements = CFG::IsIOSCheck();
  for (auto& file : ResLoadXML("XML/Server/")) {
    std::string path = "XML/Server/" + file.name;
    // Filling the list needs no lock, as the threads start only after this function. Hidden
    // announcements are neither parsed nor put off.
    if (!IsNeededAtOnce(path)) ServerStr.push_back({path, std::move(file.text)});
    else if (!hideAnnouncements || !IsAnnouncement(file.name)) ParseTable(path, std::move(file.text));
  }
}

// A newer copy of one table. The answer may hold that table and no other.
Routine DownloadXML(std::string xmlName) {
  Row urls = DataListManager::inst.GetData("UrlConfig", 1);
  auto request = Http::Get(urls.Get(xmlName == "Announcement" ? "AnnounceURL" : "AdvertURL"));
  co_await request;
  if (!request->Error().empty()) {
    LogWarning("the table " + xmlName + " could not be fetched: " + request->Error());
    co_return;
  }
  try {
    RapidXml::RapidXmlParser parser;
    parser.Load(request->Text());
    // The table's own id is checked before the text reaches DataListManager, so an answer for
    // another table can't replace that one.
    if (RapidXml::RapidXmlParser::GetId(parser.FirstNode("idspace")) != xmlName)
      throw std::runtime_error("the answer is another table");
    if (!DataListManager::inst.Parse("", request->Text())) throw std::runtime_error("the answer is no table");
  } catch (const std::exception& e) { LogError("Resolution failure: " + xmlName + ": " + e.what()); }
}
}  // namespace

bool TablesReady() { return RestInit; }
int DamagedTables() { return damaged; }

void InitResData() {
  if (std::exchange(started, true)) return;
  // This table comes first because ResLoadXML uses it to find the archives of all the others.
  std::string archives = FixedText("Resource/XML/resXML", "AllResource", "XML/Client/AllResource.xml");
  if (!archives.empty()) ParseTable("AllResource", std::move(archives));
  LoadClientTables();  // first: they hold the switch for announcements
  LoadServerTables();
  // From here ServerStr must not grow or shrink until InitManager clears it, because the threads
  // hold references into it.
  mThread = std::jthread(LoadRestData);
  if (HasManyCores()) mThreadParseBigXML = std::jthread(LoadBigXML);
  Waiter().Start(InitManagerWhenParsed());
  if (!CFG::IsIOSCheck())
    for (const char* name : {"Announcement", "Advert"}) Waiter().Start(DownloadXML(name));
  Guarded("preload lists",
          [] { PreloadManager::Parse(FixedText("Resource/XML/preloadXML", "PreLoadRes", "XML/PreLoadRes.xml")); });
  loadBaseArchive();
  // Last, when the table of archives is parsed and the shared archives are open.
  ServeAllLookUps();
}

Routine WaitParseXMLDone() {
  if (!RestInit)
    Guarded("loading screen", [] {
      auto screen = UI::GetPanel<Panel_Loading>();
      screen->InitParseRes();
      screen->SetVisible(true);
    });
  // Without a thread for the big tables their parsing begins only now, behind the loading screen.
  if (!HasManyCores()) Waiter().Start(LoadBigXML2());
  while (!RestInit) co_await Seconds(1);
  // True for the first entry since the program started, and false from then on.
  if (std::exchange(FirInit, false)) RunSteps(Moment::FirstEntry);
  auto& servers = ServerManager::Instance();
  int server = servers.CurServer->ID;
  // The current server ends up in the recent list once: moved if it is there, added if not.
  if (std::ranges::count(servers.RecentList, server)) servers.MoveToEnd(server);
  else servers.AddRecent(server);
  CFG_SAVE::SaveConfig();
  CFG::last_logined_ip = std::to_string(server);
  NET::GAME_REQ::EnterWorld();
  NET::GAME_RES::AwaitZone();
}

}  // namespace ResManager

// Takes the full path or just its last part, so "Zone" finds "XML/Server/Zone". The table is
// parsed on the calling thread, and the worker that reaches it later finds its text gone and skips
// it.
void RapidXml::RapidXmlParser::CustomParseXML(const std::string& name) {
  for (auto& table : ResManager::ServerStr)
    if (table.path == name || ResManager::GetResLastPath(table.path) == name) return ResManager::ParseTable(table);
  LogError("找不到XML:" + name);
}
