// Game and servers in one process, frame by frame.
#include "tour/stage.h"

#include <unistd.h>

#include <iomanip>
#include <stdexcept>

#include "app/display_quality.h"
#include "app/start.h"
#include "base/format.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "base/trace.h"
#include "engine/core/scene.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "net/host.h"
#include "net/net.h"
#include "player/player.h"
#include "practice/monster.h"
#include "practice/server.h"
#include "tour/outages.h"
#include "tour/report.h"
#include "tour/rough/rough.h"
#include "tour/servers.h"

namespace tour {
namespace {

std::unique_ptr<practice::Server> g_server;
practice::Ports g_ports{0, 0, 0};

// While the servers are away nobody else takes these ports: other chapters are other processes, and outgoing
// connections have higher ones.
std::unique_ptr<practice::Server> OpenServers(const std::filesystem::path& characters) {
  const int first = 10000 + getpid() % 7000 * 3;
  if (!g_ports.accounts) {
    try {
      return std::make_unique<practice::Server>(practice::Ports{first, first + 1, first + 2}, characters);
    } catch (const std::runtime_error&) {  // something else on this machine has one of them: any free ones will do
    }
  }
  return std::make_unique<practice::Server>(g_ports, characters);
}

// The addresses in the content are those of a server that anybody may run meanwhile: here they lead to our own.
class OwnAddresses final : public Resource::Source {
 public:
  bool Exists(std::string_view file) const override {
    return file == "XML/Local/Address.xml" || file == "XML/Server/UrlConfig.xml" ||
           file == "XML/Client/ConstConfig.xml";
  }
  bool Read(std::string_view file, std::string& bytes) const override {
    static thread_local bool reading = false;
    if (reading || !Exists(file)) return false;
    reading = true;
    const bool there = Resource::Read(file, bytes);
    reading = false;
    bytes = Replace(bytes, ":8080", ":" + std::to_string(g_ports.web));
    return there;
  }
  std::vector<std::string> Files(std::string_view) const override { return {}; }
};

// All that is logged goes to a file beside the pictures. A part, clip, sound or effect that isn't there, or a request
// without an answer, is a warning to the program, but a mistake to its player.
void Hear(LogLevel level, std::string_view line) {
  static std::ofstream& log = *new std::ofstream(TheStage().folder / "log.txt", std::ios::app);
  log << std::fixed << std::setprecision(1) << TheStage().clock.seconds << ' ' << line << std::endl;
  const auto isWrong = [&](std::string_view start) { return line.starts_with(start); };
  constexpr std::string_view wrong[] = {
      "there is no template", "there is no clip",           "there is no effect", "there is no resource \"Sound/",
      "nobody answers",       "a message was not answered", "still unanswered"};
  if (HasLied() || (level != LogLevel::Error && std::ranges::none_of(wrong, isWrong))) return;
  if (IsRough() && isWrong("nobody answers")) return;  // it may ignore what makes no sense
  constexpr double AMoment = 0.2;                      // until the answer is there
  const bool isSlow = TheStage().clock.seconds < TheStage().slowUntil + AMoment;
  const bool isOnABadLine = IsRough() || isSlow || TheStage().options.mishap != Mishap::None || !IsOnline();
  const bool isTappedTwice = InputDevice::Pointers().size() > 1;  // two fingers on one button ask once
  if ((isOnABadLine || isTappedTwice) && isWrong("still unanswered")) return;
  const std::string where = WhereItWasThrown();  // its functions, in place of their addresses
  Fault(std::string(line.substr(0, line.find(kThrownAt))) + (where.empty() ? "" : ", in " + where));
}

practice::Player* FindOnServer() {
  if (!g_server) return nullptr;
  const auto guests = ServerWorld().Guests();
  for (auto* guest : guests)  // the connection of an earlier player may linger
    if (guest->Uid() == PLAYER::current_character_uid) return guest;
  return guests.empty() ? nullptr : guests.front();
}

// Nobody dies while reading in the meadow.
void KeepAlive() {
  if (TheStage().frail || TheStage().setting.mortal) return;
  auto* player = FindOnServer();
  if (player && player->hp < player->maxHp / 2) practice::Heal(*player, player->maxHp / 2 - player->hp);
}

// Nobody sees that a frame takes longer before the title scene, behind the picture with the bar, or in the dark in
// which one scene makes way for the next.
bool IsLoading() {
  const auto screens = OpenScreens();
  const bool dark = screens == std::vector<std::string>{"Panel_Fade"};
  return dark || std::ranges::count(screens, "Panel_Loading") || Scene::Current().empty() ||
         Scene::Current() == "Launch";
}

}  // namespace

Stage& TheStage() {
  static auto& stage = *new Stage;
  return stage;
}

bool Begin() {
  Stage& stage = TheStage();
  setenv("SDL_AUDIODRIVER", stage.options.fine ? "dummy" : "none", 1);
  setenv("LP_NUM_THREADS", "0", 0);  // chapters run side by side: each draws on its own core
  Clock::Use(&stage.clock);
  RAND::Source().Seed(stage.options.visit.empty() ? stage.options.seed : Options().seed);  // a way known to lead there
  std::filesystem::create_directories(stage.folder / "device");
  SetConsoleLog(false);
  AddLogSink(Hear);
  TakePhone(stage.setting.notch);
  StartServers();
  if (!StartGame({.width = stage.setting.width,
                  .height = stage.setting.height,
                  .offScreen = true,
                  .headless = !IsOrdinaryTour() && !stage.options.fine,
                  .samples = stage.options.fine ? 4 : 1,
                  .quality = stage.options.low ? CFG::Quality::Low : -1,
                  .practicePay = true,
                  .data = stage.folder / "device"}))
    return false;
  Resource::AddSource(std::make_shared<OwnAddresses>());
  HOST::barrack_port = g_ports.accounts;
  Window::drawing = false;
  WatchCharges();
  BeginMishaps();
  return true;
}

void End() {
  Window::Close();
  StopServers();
}

void Frame(double seconds) {
  static double unserved = 0;
  WaitForOtherThreads();  // a chapter may have sent or loaded something since the last frame
  if (IsRough()) CountFrame();
  KeepAlive();
  TheStage().clock.Advance(seconds);
  DeliverLateAnswers();
  SufferOutages();
  unserved += seconds;
  if (TheStage().clock.seconds >= TheStage().slowUntil)
    if (const double passed = std::exchange(unserved, 0); g_server) g_server->Step(passed);
  WaitForOtherThreads();
  if (IsOrdinaryTour()) TheStage().lastFrame = WorkOf([&] { Window::Frame(seconds); });
  else Window::Frame(seconds);
  WaitForOtherThreads();
  if (IsRough()) return;
  CompareWorlds();
  WatchFooting(seconds);
  WatchElbowRoom(seconds);
  Watch(Window::drawing || IsLoading() ? 0 : TheStage().lastFrame.seconds);
  if (!IsOrdinaryTour() && CanTouch(TheStage().options.visit)) throw Arrived();
}

void Mistake(std::string line) {
  if (IsOrdinaryTour()) Fault(std::move(line));
}
void Fault(std::string line) {
  static auto& known = *new std::set<std::string>;
  static auto& lock = *new std::mutex;  // any thread may log an error
  const std::lock_guard guard(lock);
  if (!known.insert(line).second) return;
  const Stage& stage = TheStage();
  Report(stage.folder).Add("mistake", Format("{0}, at {1:F1} s: {2}", stage.step, stage.clock.seconds, line));
}

void Note(std::string_view name, std::string_view text) {
  Report(TheStage().folder).Add("note " + std::string(name), text);
}
std::string Noted(std::string_view name) { return Report(TheStage().folder).Last("note " + std::string(name)); }

// --- the servers ---

void StartServers() {
  g_server = OpenServers(TheStage().folder / "device/characters.xml");
  g_ports = g_server->Open();
  if (!IsOrdinaryTour()) ServerWorld().savesEvery = 120;
  constexpr const char* kThirdJobs[Lines] = {"ShengQS", "ShenPG", "YanFaS", "MingMu", "ShenSS", "LianNS"};
  const Setting& setting = TheStage().setting;
  ServerWorld().veteransJob = kThirdJobs[setting.line] + std::string(setting.sex == Woman ? "2" : "");
}
void StopServers() { g_server.reset(); }
bool ServersRun() { return bool(g_server); }
void LoseServersUntilLogin() {
  StopServers();
  WaitFor("Panel_MessageBox", 300);
  Picture("disconnected");
  StartServers();
  Tap("Panel_MessageBox/Button_Close");
  WaitForScene("Login");
  Tap("Panel_Announcement/Sprite_Ok");
}

practice::World& ServerWorld() {
  if (!g_server) throw Lost("the servers are stopped");
  return g_server->GetWorld();
}
practice::Player& OnServer() {
  auto* player = FindOnServer();
  if (!player) throw Lost("the player is not in the world");
  return *player;
}
void MakeFrail() {
  TheStage().frail = true;
  if (!OnServer().Dead()) OnServer().hp = 1;
}
void HardenMonsters() {
  for (practice::Unit* unit : ServerWorld().In(OnServer().zone))
    if (unit->kind == practice::Unit::MONSTER) unit->defence = 1'000'000;
}
bool IsInWorld() {
  return std::ranges::any_of(ServerWorld().In<practice::Player>(0), [](auto* player) { return !player->Wanders(); });
}
bool IsOnline() { return NET::IsOnline(); }

}  // namespace tour
