/*
 * Runs the start of the program as a chain in which each callback begins the next step: SDK, log
 * and screen, remote version, network check, then the resource list and the server list side by
 * side. ShowError halts the chain until the player answers, and its retry re-enters at the step it
 * was given, so earlier results are kept. The resource list's callback passes control to
 * GameUpdater. InitUI fills the members that the later steps use, so it has to come before any of
 * them.
 */
#include "app/launcher.h"

#include "app/instance.h"
#include "app/log_system.h"
#include "app/sdk_util.h"
#include "base/log.h"
#include "config/rapid_xml.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/platform/http.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"
#include "resources/config.h"
#include "resources/game_updater.h"
#include "resources/guide_ui.h"
#include "ui/screen_fit.h"

COMPONENT(Launcher)

void Launcher::Started() {
  // The table is static and outlives scenes, so entries from an earlier run go first; clearing it
  // after InitUI would lose the components registered there.
  Instance::ClearAll();
  RapidXml::RapidXmlParser::Register();
  Init();
  SetRootPath();
}

void Launcher::Init() {
  // The SDK's callback leads to InitConfig half a second later. With an empty channel name
  // InitConfig runs at once, without waiting for the callback.
  SDKUtil::InitSDK(Bind(this, [this] { Start(DelayConfig()); }));
  if (SDKUtil::Channel().empty()) InitConfig();
}
void Launcher::SetRootPath() {
  Config::mstrStreamSuffix = "jar:File://";
  Config::mstrArchiveRootPath = Folders::Data();
}

Routine Launcher::DelayConfig() {
  co_await Seconds(0.5);
  InitConfig();
}
// The order matters: the log is set up before the first line is written, and the version step
// needs the guide, the loader and the addresses that InitUI provides.
void Launcher::InitConfig() {
  RunLogSystem();
  LogSystem::Log("system start");
  InitUI();
  CurrentVersionHandler("");
}
void Launcher::RunLogSystem() {
  try {
    // Both switches are off, so lines go neither to the file nor to the console, and Init returns
    // before it uses the path or the 256. An exception is only logged, so the start goes on
    // without a log.
    LogSystem::Init(Folders::Data() + "/System.Log", false, false, 256);
  } catch (const std::exception& e) { LogSystem::LogError("RunLogSystem", e.what()); }
}

// A missing file and an empty one both give "", which callers take as "leave the setting alone".
static std::string BuiltIn(const char* name) {
  auto file = Resource::Load<TextAsset>(std::string("XML/Local/") + name);
  return file ? file->text : "";
}

void Launcher::InitUI() {
  if (!mGuideUI) {
    mGuideUI = object->Add<GuideUI>();
    if (auto root = Scene::Find("UI Root")) root->GetOrAdd<VekUIScale>();
  }
  mWebStreamLoader = object->GetOrAdd<WebStreamLoader>();
  mGameUpdater = object->GetOrAdd<GameUpdater>();
  if (auto text = BuiltIn("Address"); !text.empty()) Config::SetUpdaterAddress(text);
  if (auto text = BuiltIn("Version"); !text.empty()) Config::ParseLocalVersion(text);
  if (auto text = BuiltIn("Res"); !text.empty()) mGameUpdater->mStreamAssetResList = Config::ParserResVersionList(text);
  // The wording has to be in Config before ShowInfo below asks for the text of "InitGame".
  if (auto text = BuiltIn("Word"); !text.empty()) Config::SetWordsInfo(text);
  mGuideUI->CreateBackPanel();
  ShowInfo("InitGame");
}
void Launcher::CurrentVersionHandler(const std::string& version) {
  Config::version = version;
  LoadGameConfigFile();
}

void Launcher::ShowInfo(const char* word) { mGuideUI->ShowInfo(Config::GetUdpateLangage(word)); }
// The retry is the member function to run again, which repeats just that step: after "ResError"
// only the resource list is requested, not the version or the servers.
void Launcher::ShowError(const char* word, void (Launcher::*retry)()) {
  mGuideUI->ShowMBox(GuideUI::Failure, Config::GetUdpateLangage(word), Bind(this, retry), Bind(this, &Launcher::Quit));
}
void Launcher::Quit() {
  SDKUtil::Release();
  engine::Quit();
}

// --- the version

// The addresses come from a file of the build; without one the request fails, and the player can retry or quit.
enum class Part { Domain, Ip };
// An unknown key is logged and leaves the root empty, so "Version.xml" becomes "/Version.xml".
static std::string AddressOf(const char* key, Part part, const char* file) {
  auto* address = Config::GetUpdaterAddress(key);
  if (!address) LogSystem::LogError(key, " address error!");
  std::string root = !address ? "" : part == Part::Ip ? address->strIPAddress : address->strDomainAddress;
  return root + "/" + file;
}

void Launcher::LoadGameConfigFile() {
  ShowInfo("LoadConfigInfo");
  Instance::Get<WebStreamLoader>()->ReadStream(AddressOf("VersionAddr", Part::Ip, "Version.xml"),
                                               Bind(this, &Launcher::OnVersionLoadCallback));
}
void Launcher::OnVersionLoadCallback(const std::string&, WebLoadStatus status, const std::string& content) {
  LogSystem::Log("StartGuide OnGameConfigLoadCallback");
  // A failed download and an incorrect version share one retry, which fetches the file again;
  // nothing later runs until a version passes both tests.
  if (status != WebLoadStatus::WLS_SUCCESS) return ShowError("VersionError", &Launcher::LoadGameConfigFile);
  Config::SetRemoteVersion(content);
  mGameUpdater->mstrDestVersion = Config::mstrVersionRemote;
  Config::mbVerifyVersion = mGameUpdater->IsVerifyVersion(Config::mstrVersionRemote);
  if (!Config::IsRemoteVersionCorrect()) return ShowError("RemoteVersionError", &Launcher::LoadGameConfigFile);
  CheckVersionUpdate();
}
void Launcher::CheckVersionUpdate() {
  ShowInfo("CheckVersionUpdate");
  LogSystem::Log("OnCheckVersionUpdate  ", true);
  StartNetCheck();
}
void Launcher::StartNetCheck() {
  LogSystem::Log("StartGuide::StartNetCheck");
  // Asks about the host that the resource list comes from. A retry repeats this check alone, as
  // the version is already known.
  if (Network::Reachable(AddressOf("ResXMLAddr", Part::Domain, "Res.xml"))) return RunStartGuide();
  LogSystem::Log("the network is not reachable");
  ShowError("NetError", &Launcher::StartNetCheck);
}

// --- the lists, both at once

void Launcher::RunStartGuide() {
  LogSystem::Log("StartGuide::RunStartGuide");
  ShowInfo("UpdateConfigList");
  LoadResourceFile();
  LoadServerConfigFile();
}
void Launcher::LoadResourceFile() {
  std::string address = AddressOf("ResXMLAddr", Part::Domain, "Res.xml");
  LogSystem::Log(object->name, " ", address);
  mWebStreamLoader->ReadStream(address, Bind(this, &Launcher::OnResLoadCallback));
}
void Launcher::OnResLoadCallback(const std::string&, WebLoadStatus status, const std::string& content) {
  // The content is parsed only after a successful download, and a list that can't be parsed counts
  // as a failed one. The updater therefore starts only with a parsed list.
  if (status != WebLoadStatus::WLS_SUCCESS || !mGameUpdater->ParseRemoteResList(content))
    return ShowError("ResError", &Launcher::LoadResourceFile);
  mGameUpdater->RunUpdaterResource();
}
void Launcher::LoadServerConfigFile() {
  // Begun before the request, so that the End in the callback has a wait to close however soon the
  // answer comes.
  mGameUpdater->awaitsServers.Begin(15);
  mWebStreamLoader->ReadStream(AddressOf("ServerAddr", Part::Domain, "Servers.xml"),
                               Bind(this, &Launcher::OnServerLoadCallback));
}
void Launcher::OnServerLoadCallback(const std::string&, WebLoadStatus status, const std::string& content) {
  // Ends the wait on success and failure alike; otherwise a failed download would leave it open.
  mGameUpdater->awaitsServers.End();
  // A download that succeeds but holds no servers also falls through to the built-in list. If that
  // is empty too, Config keeps what it has, and no error box opens.
  if (status == WebLoadStatus::WLS_SUCCESS && Config::HasServers(content)) return Config::ParserServerList(content);
  if (auto text = BuiltIn("Servers"); !text.empty()) Config::ParserServerList(text);
}
