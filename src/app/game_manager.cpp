/*
 * Starts the client and takes it from scene to scene with a state machine that MainLoop advances
 * once a frame. ChangeScene only notes a name and sets CHANGE. The next frames fade out, end the
 * old framework and start the load; a preload follows, then the new framework begins and is
 * processed until the next request. These steps share the state, the next name, the framework and
 * the load handle, and a request may arrive during nearly any of them. Start must come first: it
 * sets up network, sound, texts and settings before it requests "Login".
 */
#include "app/game_manager.h"

#include "actors/actor.h"
#include "actors/journeys.h"
#include "app/cfg_save.h"
#include "app/display_quality.h"
#include "app/event_manager.h"
#include "app/framework.h"
#include "app/loading.h"
#include "app/logger.h"
#include "app/phone_native_util.h"
#include "app/sdk_util.h"
#include "app/steps.h"
#include "app/ui_adapter_util.h"
#include "base/clock.h"
#include "base/log.h"
#include "base/number.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/platform/device.h"
#include "engine/platform/storage.h"
#include "engine/platform/voice.h"
#include "engine/platform/window.h"
#include "engine/world/look.h"
#include "features/quests/quest_manager.h"
#include "hud/panel_player_info_simple.h"
#include "login/panel_loading.h"
#include "login/session.h"
#include "net/net.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "resources/preload_manager.h"
#include "scene/eff.h"
#include "scene/map_manager.h"
#include "scene/slow_motion.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/touch_lock.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace GameManager {

bool isPanelLoadingDone = false, isTest_SlowMode = false;

// --- the clock of the visit

DateTime curDateTime;
static double loginTime = 0;

void SetLoginTime(DateTime now) {
  curDateTime = now;
  loginTime = Clock::Current().Seconds();
}
float GetOnlineTime() { return static_cast<float>(Clock::Current().Seconds() - loginTime); }
// Runs on from the time given at login by the local clock, plus one second: 30 seconds after a
// login at 10:00:00 it gives 10:00:31.
DateTime GetNow() { return curDateTime.AddSeconds(GetOnlineTime() + 1); }

Component& Host() {
  static Ref<Component> host;
  if (!host) {
    auto object = Object::Make("GameManager");
    Scene::Keep(object);
    Object::Make("Managers", object);
    host = object->Add<Component>();
  }
  return *host;
}

// --- from scene to scene

namespace {
// The path through these is CHANGE, LOAD, BEGIN, PROCESS, and back to CHANGE at the next request.
enum class SCENESTATE { NONE, BEGIN, CHANGE, LOAD, PROCESS };
SCENESTATE sceneState = SCENESTATE::NONE;
std::string nextScene;
std::unique_ptr<IFrameWork> m_currentFrameWork;
std::shared_ptr<SceneLoad> m_asyncOperation;
bool m_isPrimeUpdate = true;  // the first frame of a scene: no message is handled yet
UI::TouchLock m_leaving;      // held until the curtain has fallen: the character may be gone already

// Without a row for the zone or its picture no loading screen is shown, and OnBeginScene fades in
// instead.
void CheckLoading(int zone) {
  Row row = DataListManager::inst.GetData("Zone", zone);
  if (!row || !DataListManager::inst.GetData("Zone_LoadingPic", row.GetInt("LoadingPicture"))) return;
  auto screen = UI::GetPanel<Panel_Loading>();
  screen->Init(zone);
  screen->OnFinish = OnLoadingFinish;
  screen->SetVisible(true);
}

void OnEndScene() {
  UI::LeaveScene();
  EFF::TerminateScene();
  SOUND::TerminateScene();
  // The member is emptied before the call, so CurrentScene gives "None" while the old scene ends,
  // and an exception can't leave the old framework in place.
  if (auto ended = std::exchange(m_currentFrameWork, nullptr)) ended->OnEndScene();
}

void OnChangeScene() {
  SlowMotion::EndAll();  // before the fade, which it would slow too
  m_leaving.Take(UI::TouchLock::OwnMask);
  UI::FadeOut();
  // Until the fade is over, the function returns here and is run again from the top on the next
  // frame.
  if (!UI::IsFadeEnd()) return;
  m_leaving.Release();
  // A copy, since the ending scene may call ChangeScene and overwrite the name while this one is
  // still to be loaded.
  const std::string scene = nextScene;
  sceneState = SCENESTATE::LOAD;
  if (IsZoneScene(scene)) Guarded("loading screen", [] { CheckLoading(MapManager::zoneID); });
  Guarded("end of the scene", OnEndScene);  // the ending scene may still read nextScene
  Store::Save();                            // a phone may kill the game at any time
  // If the ending scene requested another one, the state is CHANGE again and the name must be
  // kept. The load below still starts, and the next frame begins the newer change.
  if (sceneState == SCENESTATE::LOAD) nextScene.clear();
  m_asyncOperation = Scene::Load(scene);
  m_currentFrameWork = MakeFrameWork(scene);
}

// Runs once per finished load: Loading is true during the wait, which keeps OnLoadScene from
// starting a second routine. The handle taken first identifies the load, so a routine left over
// from an earlier scene can't begin a later one.
Routine StartPreloadRes() {
  auto scene = m_asyncOperation;
  PreloadManager::Loading = true;
  Guarded("preload", [] {
    PreloadManager::StartPreload(Scene::Current());
    if (PLAYER::EnterFromWorld) PreloadManager::PreloadSet("greeting");
  });
  co_await Seconds(0.1);
  PreloadManager::Loading = false;
  // Another scene may have been requested since; it has a preload of its own.
  if (sceneState == SCENESTATE::LOAD && m_asyncOperation == scene) sceneState = SCENESTATE::BEGIN;
}
void OnLoadScene() {
  if (m_asyncOperation->Done() && !PreloadManager::Loading) Host().Start(StartPreloadRes());
}

void OnBeginScene() {
  sceneState = SCENESTATE::PROCESS;  // first: the scene may request another one while it begins
  m_isPrimeUpdate = true;
  EFF::InitScene();
  SOUND::InitScene();
  Guarded("begin of the scene", [] { m_currentFrameWork->OnBeginScene(); });
  auto screen = UI::GetPanelExist<Panel_Loading>();
  if (screen && screen->IsVisible()) screen->IsEnd = true;
  else UI::FadeIn();
  // Replaces the OnLoadingFinish that CheckLoading set. NeedWrap is cleared even when there is no
  // loading screen, so it doesn't carry over to a later scene.
  if (std::exchange(PLAYER::NeedWrap, false) && screen) screen->OnFinish = CharacterManager::DelayPlayWrap;
  MapManager::GetMeshTriangle();
}

void OnProcessScene(float dt) {
  if (!std::exchange(m_isPrimeUpdate, false)) NET::Process(dt);
  // A message handled just above may have requested another scene. The rest of the frame is then
  // skipped and touches are locked until the fade has ended.
  if (sceneState != SCENESTATE::PROCESS) return m_leaving.Take(UI::TouchLock::OwnMask);
  EFF::Process(dt);
  SOUND::Process(dt);
  m_currentFrameWork->OnProcess(dt);
}

class MainLoop final : public Component {
  void Frame() override {
    if (isTest_SlowMode) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    switch (sceneState) {
      case SCENESTATE::NONE: return;
      case SCENESTATE::BEGIN: return OnBeginScene();
      case SCENESTATE::CHANGE: return OnChangeScene();
      case SCENESTATE::LOAD: return OnLoadScene();
      case SCENESTATE::PROCESS: return OnProcessScene(Time::Frame());
    }
  }
  void Quitting() override {
    if (PLAYER::CurrentActor())
      Guarded("the channel's last report", [] { SDKUtil::SubmitGameInfo("4", SDKUtil::PlayersInfo()); });
    SDKUtil::Release();
    std::string scene = Scene::Current();
    if (!scene.empty() && scene != "Launch" && IsZoneScene(scene)) CFG_SAVE::SaveConfig();
    CFG_SAVE::SaveChatter();
    // Has to come before Terminate, which ends the connection that this message needs.
    if (NET::IsOnline() && MapManager::zoneID != 0) NET::GAME_REQ::LeaveWorld(true);  // the window was closed
    NET::Terminate();
  }
};

// --- the beginning

// Phones always fill their screen; a window on a desktop keeps its size.
void OnSetResolution() {
  static constexpr int kWidths[] = {1920, 1280, 1080};
  const int quality = CFG::DisplayQuality();
  if (quality == CFG::Quality::Low) Quality::Settings() = Quality::Low();
  // The quality is the index into kWidths, so a stored value outside High to Low must not get past
  // this line.
  if (!Screen::FullScreen() || quality < CFG::Quality::High || quality > CFG::Quality::Low) return;
  int width = kWidths[quality];
  LogInfo("=== Width " + std::to_string(width));
  // The height follows from the screen's own ratio, so the picture isn't distorted: width 1280 at
  // a ratio of 2 gives 640.
  Screen::SetResolution(width, static_cast<int>(static_cast<float>(width) / CFG::CameraRatio), true);
}
void InitVoice() {
  auto setting = [](const char* name) { return DataListManager::inst.GetData("GameConfig", name); };
  const Row id = setting("VoiceAppID"), oversea = setting("VoiceOversea");
  // An empty setting falls back on the built-in number, and an empty VoiceOversea counts as true.
  int application = id.Get("default").empty() ? CHAT::AppID : ToInt(id.Get("default"));
  bool overseas = oversea.Get("default").empty() || oversea.GetBoolean("default");
  Guarded("voice", [&] { Voice::Current().Initialise(std::to_string(application), Folders::Data(), overseas); });
}
}  // namespace

void Start() {
  // A second call does nothing: ChangeScene below takes the state out of NONE, and nothing sets it
  // back.
  if (sceneState != SCENESTATE::NONE) return;
  // Measured before OnSetResolution, which divides by it.
  CFG::CameraRatio = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  OnSetResolution();
  NET::Init();
  SOUND::Init();
  // Static, because the global logger is set to its address and is used after Start returns.
  static LOGGER logger;
  Logger::Log::SetGlobalLogger(&logger);
  Guarded("texts", TEXT::BindTable);
  UI::InitScene();
  UI::LoadItemIconAtlas();
  Guarded("settings", CFG_SAVE::LoadConfig);
  InitVoice();
  ChangeScene("Login");
  Host().object->Add<MainLoop>();
  UIAdapterUtil::InitAdapterSize();
}

std::string CurrentScene() { return std::string(m_currentFrameWork ? m_currentFrameWork->ID() : "None"); }
std::string NextScene() { return nextScene; }
// Only notes the request; the change begins when MainLoop next sees the state. A second call
// before then replaces the first.
void ChangeScene(const std::string& scene) {
  sceneState = SCENESTATE::CHANGE;
  nextScene = scene;
}

void OnChangeDeviceOrientation(std::string_view orientation) {
  if (PhoneNativeUtil::IsAndroidNotchEnable() && !orientation.empty())
    EventManager::Dispatch(EventConst::OnIPhoneXMask, StrictInt(orientation));
}

// Waits for three things in turn: the player's character, the visible HUD, and currencies that
// hold both diamond counters.
static Routine WaitCurrentActor() {
  co_await Until([] { return PLAYER::CurrentActor() != nullptr; });
  co_await Until([] { return UI::IsPanelVisible<Panel_PlayerInfoSimple>(); });
  co_await Until([] {
    auto coins = PLAYER::Currrencise();
    return coins && coins->ContainKey(CurrenciesType::DiamondObtainFreq) &&
           coins->ContainKey(CurrenciesType::WeekDiamondObtainFreq);
  });
}
static Routine RunAfter(TaskHandle wait, Callback<void()> action) {
  co_await wait;
  action();
}
// Both routines run on the host, which is kept between scenes, so the action may be called in a
// later scene than the one that asked for it.
void DoWaitCurrentActor(Callback<void()> action) {
  Host().Start(RunAfter(Host().Start(WaitCurrentActor()), std::move(action)));
}

void ClearSaveInfo() {
  RunSteps(Moment::CharacterEnd);
  isPanelLoadingDone = false;
}

}  // namespace GameManager

// In the title scene.
class GameStart final : public Component {
  void Started() override { GameManager::Start(); }
};
COMPONENT(GameStart)
