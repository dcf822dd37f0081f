/*
 * Plays the game by itself, off the screen, against a practice server in the same process. Frame
 * is the heartbeat: it moves the clock, the server and the window on together, so waiting, tapping
 * and walking are all counts of frames. Things are looked up by name below the scene's root and
 * touched at their pixel. Begin has to come first, since the folder, the ports and the log depend
 * on it. What isn't found or doesn't happen in time throws Lost; what merely looks wrong is kept
 * as a mistake, and the tour goes on.
 */
#include "tour/player.h"

#include <iomanip>

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "app/game_manager.h"
#include "app/start.h"
#include "app/zone_touch.h"
#include "base/clock.h"
#include "base/log.h"
#include "base/text.h"
#include "engine/controls/events.h"
#include "engine/controls/joystick.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/texture.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "engine/platform/storage.h"
#include "engine/platform/window.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "net/host.h"
#include "net/net.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "practice/server.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "tools/previewer/findings.h"
#include "tour/tour.h"
#include "ui/panel.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

namespace tour {

namespace {

constexpr double kFrame = 1.0 / 30;
constexpr double kFastest = 25;  // times real time: the network needs a little of it, too
constexpr int kFinger = 0;

struct State {
  std::string folder;
  ManualClock clock;
  std::unique_ptr<practice::Server> server;
  practice::Ports ports{0, 0, 0};
  std::vector<std::string> mistakes;
  std::mutex lock;
  int pictures = 0;
  bool frail = false;  // see MakeFrail
  std::chrono::steady_clock::time_point next = std::chrono::steady_clock::now();
};
// Made on first use and never destroyed, so that what still logs while the program exits finds it
// there.
State& My() {
  static auto& state = *new State;
  return state;
}

// Nobody dies while reading in the meadow, so that every tour goes the same way.
void KeepAlive(practice::World& world) {
  // Lifts the living to half of their health at least: with a maxHp of 500, 90 becomes 250 and 400
  // stays. The dead are left dead.
  for (auto* player : world.In<practice::Player>(0))
    if (player->guest && !player->Dead()) player->hp = std::max(player->hp, player->maxHp / 2);
}

// One step of everything, always in this order: health, clock, server, then the game. A stopped
// server is passed over, so the game can run on without one.
void Frame() {
  State& my = My();
  if (my.server && !my.frail) KeepAlive(my.server->GetWorld());
  std::this_thread::sleep_until(my.next);
  // 1/30 s of the game at 25 times its pace is 1333 microseconds. It is counted from now, not from
  // the last goal, so a slow frame isn't followed by a burst of hurried ones.
  my.next = std::chrono::steady_clock::now() + std::chrono::microseconds(static_cast<int>(kFrame / kFastest * 1e6));
  my.clock.Advance(kFrame);
  if (my.server) my.server->Step(kFrame);
  Window::Frame(kFrame);
}

// Takes no lock, because Hear calls it while holding the one that Mistake takes. A line that is
// already there isn't added again.
void Remember(std::string line) {
  auto& mistakes = My().mistakes;
  if (std::find(mistakes.begin(), mistakes.end(), line) == mistakes.end()) mistakes.push_back(std::move(line));
}

// The addresses in the content are those of a server that anybody may run meanwhile: here they lead to our own.
class OwnAddresses final : public Resource::Source {
 public:
  bool Exists(std::string_view file) const override {
    return file == "XML/Local/Address.xml" || file == "XML/Server/UrlConfig.xml";
  }
  bool Read(std::string_view file, std::string& bytes) const override {
    // The read below goes through Resource again and may come back here. The flag makes that inner
    // call answer false, so that another source gives the bytes; each thread has its own.
    static thread_local bool reading = false;
    if (reading || !Exists(file)) return false;
    reading = true;
    const bool there = Resource::Read(file, bytes);
    reading = false;
    // With 49152 as the web port, ":8080" becomes ":49152". The ports are looked up at each read,
    // so they must be known by then.
    bytes = base::Replace(bytes, ":8080", ":" + std::to_string(My().ports.web));
    return there;
  }
  std::vector<std::string> Files(std::string_view) const override { return {}; }
};

// All that is logged goes to a file beside the pictures. A part that isn't there is a warning to the program, but a
// mistake to its player.
void Hear(LogLevel level, std::string_view line) {
  // Opened at the first line that is logged, so the folder must exist before this sink is added.
  // Each line is flushed, and a crash leaves the log complete up to it.
  static std::ofstream& log = *new std::ofstream(My().folder + "/log.txt");
  const std::lock_guard guard(My().lock);
  log << std::fixed << std::setprecision(1) << My().clock.seconds << ' ' << line << std::endl;
  if (level == LogLevel::Error || line.starts_with("there is no template")) Remember(std::string(line));
}

// All that are shown and called so; "A/B" is a B somewhere in an A.
void Collect(Object& under, std::string_view name, std::vector<Ptr<Object>>& found) {
  // "Panel_ShopSystem/close" gives "Panel_ShopSystem" and "close"; a name without a slash leaves
  // the rest empty.
  const std::string_view first = name.substr(0, name.find('/'));
  const std::string_view rest = first.size() < name.size() ? name.substr(first.size() + 1) : "";
  for (int i = 0; i < under.ChildCount(); ++i) {
    auto child = under.Child(i);
    if (!child->ActiveInScene()) continue;
    const bool isIt = child->name == first || child->name == std::string(first) + "(Clone)";
    // Below a match only the rest is looked for, elsewhere still the whole name, so any depth may
    // lie between the two. Nothing is searched inside a full match. The order is depth first,
    // which is what the index in Find counts by.
    if (isIt && rest.empty()) found.push_back(child);
    else Collect(*child, isIt ? rest : name, found);
  }
}
std::vector<Ptr<Object>> Named(std::string_view name) {
  std::vector<Ptr<Object>> found;
  Collect(Scene::Root(), name, found);
  return found;
}

// The middle of its collider, where a finger would hit it, or else its own position. The first
// event camera is used, so it doesn't suit things in the world: these go through Camera::Main.
Vector2 PixelOf(Object& object) {
  Vector3 middle = object.Position();
  if (auto collider = object.GetBelow<Collider>()) middle = collider->object->ToWorld(collider->Centre());
  return EventCamera::All().front()->Camera()->WorldToScreen(middle).XY();
}

// Asks what a finger would really hit there. Anything that covers the middle makes the object
// unreachable, even if its edges are free.
bool Reachable(Object& object) {
  auto under = Pointer::ObjectAt(PixelOf(object));
  return under && under->IsBelow(object);
}

// The index counts only what can be reached: if the first of three is covered, index 0 gives the
// second.
Ptr<Object> Find(std::string_view name, int index) {
  int seen = 0;
  for (auto& object : Named(name))
    if (Reachable(*object) && seen++ == index) return object;
  return {};
}

// The finger stays down for two frames, about 0.07 s, far less than the rest after which Steer
// gets a joystick. The last frame lets the game act on the lifting.
void Touch(Vector2 pixel) {
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, pixel);
  Frame();
  Frame();
  InputDevice::FeedTouch(kFinger, TouchPhase::Ended, pixel);
  Frame();
}

// One colour almost everywhere is no screen.
bool Empty(const Texture& picture) {
  std::map<int, int> colours;
  int all = 0;
  // One pixel in each 16 by 16 square is enough: 1280x720 gives 80 * 45 = 3600 samples, and more
  // than 3492 of one colour mean an empty screen.
  for (int x = 8; x < picture.Width(); x += 16)
    for (int y = 8; y < picture.Height(); y += 16, ++all) {
      const Color c = picture.Pixel(x, y);
      // 32 steps for each part, so that nearly equal shades count as one colour.
      const auto part = [](float v) { return static_cast<int>(v * 31); };
      ++colours[part(c.r) << 10 | part(c.g) << 5 | part(c.b)];
    }
  return std::any_of(colours.begin(), colours.end(), [&](auto& c) { return c.second > all * 97 / 100; });
}

std::set<std::string> LookOver() {
  std::set<std::string> all;
  for (auto& panel : Scene::Root().AllBelow<IPanel>())
    if (panel->IsVisible())
      for (auto& finding : Findings(*panel->object))
        if (finding.find("Widget_MessageLine") == finding.npos)  // these rise over each other, and are gone
          all.insert(base::Replace(panel->object->name, "(Clone)", "") + ": " + finding);
  return all;
}

// Counts the pictures up at each call: the second one, "the meadow", becomes "002_the_meadow.png".
std::string FileName(std::string_view name) {
  char number[8];
  std::snprintf(number, sizeof number, "%03d_", ++My().pictures);
  std::string file = number + std::string(name) + ".png";
  std::replace(file.begin(), file.end(), ' ', '_');
  return My().folder + "/" + file;
}

}  // namespace

// --- the way ---

bool Begin(const std::string& folder) {
  State& my = My();
  my.folder = folder;
  Clock::Use(&my.clock);
  // Whatever the folder held is deleted. The device folder must be there before the servers start,
  // as their characters.xml lies in it.
  std::filesystem::remove_all(my.folder);
  std::filesystem::create_directories(my.folder + "/device");
  SetConsoleLog(false);
  AddLogSink(Hear);
  StartServers();
  if (!StartGame({.offScreen = true, .data = my.folder + "/device"})) return false;
  Resource::AddSource(std::make_shared<OwnAddresses>());
  HOST::barrack_port = my.ports.accounts;
  Window::drawing = false;
  return true;
}

// The server goes before the device folder that holds its characters. The pictures and the log
// stay.
void End() {
  Window::Close();
  My().server.reset();
  std::filesystem::remove_all(My().folder + "/device");
}

void Mistake(std::string line) {
  const std::lock_guard guard(My().lock);
  Remember(std::move(line));
}
const std::vector<std::string>& Mistakes() { return My().mistakes; }

void StartServers() {
  State& my = My();
  // After a stop the ports of the last run are asked for again. The game needs that, because Begin
  // tells it the accounts port only once.
  my.server = std::make_unique<practice::Server>(my.ports, my.folder + "/device/characters.xml");
  my.ports = my.server->Open();
}
void StopServers() { My().server.reset(); }
void Recover() {
  if (!My().server) return;
  for (auto* player : My().server->GetWorld().In<practice::Player>(0))
    if (player->guest && !player->Dead()) player->hp = player->maxHp;
}
void MakeFrail() {
  // Without this flag the next Frame would lift the health to half again. It holds until Arrive.
  // Unlike Recover, this needs a running server.
  My().frail = true;
  auto& world = My().server->GetWorld();
  for (auto* player : world.In<practice::Player>(0))
    if (player->guest && !player->Dead()) player->hp = 1;
}
bool IsInWorld() {
  const auto players = My().server->GetWorld().In<practice::Player>(0);
  return std::any_of(players.begin(), players.end(), [](auto* player) { return !player->Wanders(); });
}
// The protocol is looked at only once there is a connection. While the game is reconnecting it
// doesn't count as online.
bool IsOnline() { return NET::IsConnectedToBarrack() && !NET::m_protocol->OnReconnect; }

// --- what the player does ---

void Wait(float seconds) {
  // Rounded down, plus one: 0.7 s are 21 frames, and even 0 s is one.
  for (int i = 0; i < static_cast<int>(seconds / kFrame) + 1; ++i) Frame();
}

void WaitUntil(const char* what, const std::function<bool()>& isSo, float most) {
  // Asked before the first frame, then once after each, so a condition may count frames, as the
  // one in Arrive does. The limit is in seconds of the game, not real ones.
  for (double waited = 0; !isSo(); waited += kFrame) {
    if (waited > most) throw Lost(std::string("it waits in vain: ") + what);
    Frame();
  }
}

void WaitFor(std::string_view panel, float most) {
  WaitUntil((std::string(panel) + " to open").c_str(), [&] { return Sees(panel); }, most);
}
void WaitUntilGone(std::string_view panel, float most) {
  WaitUntil((std::string(panel) + " to close").c_str(), [&] { return !Sees(panel); }, most);
}
void WaitForScene(std::string_view scene, float most) {
  WaitUntil(("the scene " + std::string(scene)).c_str(), [&] { return GameManager::CurrentScene() == scene; }, most);
}

void Tap(std::string_view name) { Tap(name, 0); }
void Tap(std::string_view name, int index) {
  Ptr<Object> object;
  // The condition keeps what it found, and no frame passes before the touch, so the object is
  // still where it was seen to be reachable.
  WaitUntil((std::string(name) + " to be there for a tap").c_str(), [&] { return bool(object = Find(name, index)); },
            10);
  Touch(PixelOf(*object));
}

void TapAt(float x, float y) {
  Touch({x * static_cast<float>(Screen::Width()), y * static_cast<float>(Screen::Height())});
}

void Type(std::string_view field, std::string_view text) {
  Tap(field);
  // Selects what the field holds, so that the text replaces it instead of being added.
  InputDevice::FeedKey(Key::SelectAll);
  Frame();
  InputDevice::FeedText(text);
  Frame();
}

void PressBack() {
  InputDevice::FeedKey(Key::Back);
  Frame();
}

bool Sees(std::string_view name) { return !Named(name).empty(); }

void Open(std::string_view panel) {
  auto made = UI::MadePanel(panel);
  if (!made) throw Lost("there is no " + std::string(panel) + " to open");
  made->SetVisible(true);
  Frame();
}

void CloseScreens() {
  constexpr int Most = 20;
  for (int i = 0; i < Most; ++i) UI::CloseCurOpenPanel();
  Wait(1);
}

void TapGround(float x, float z) {
  auto camera = Camera::Main();
  if (!camera) throw Lost("there is no world to tap at");
  Touch(camera->WorldToScreen({x, 0, z}).XY());
}

// A touch on the chest, since others may walk past the feet. When it is off the screen or behind a button, the player
// goes there first.
void TapPerson(std::string_view name) {
  for (auto& [id, actor] : CharacterManager::m_actor_list) {
    if (!actor || actor->Info->name != name) continue;
    // Worked out anew at each call, since walking moves the camera and the person may have moved,
    // too.
    const auto pixel = [&] { return Camera::Main()->WorldToScreen(actor->View_Pos() + Vector3{0, 1, 0}).XY(); };
    constexpr float Margin = 80;
    const Vector2 at = pixel();
    const bool onScreen = at.x > Margin && at.x < static_cast<float>(Screen::Width()) - Margin && at.y > Margin &&
                          at.y < static_cast<float>(Screen::Height()) - Margin;
    if (!onScreen || Pointer::ObjectAt(at)) WalkTo(actor->View_Pos().x, actor->View_Pos().z);
    return Touch(pixel());
  }
  throw Lost("nobody here is called " + std::string(name));
}
void Arrive() {
  constexpr int Second = 30;
  // The change must be seen to begin. Otherwise the wait below could be over at once, still in the
  // old zone.
  WaitUntil(
      "the way to another zone to open", [] { return PLAYER::MapTransforming; }, 15);
  int clear = 0;  // frames without a curtain
  WaitUntil(
      "the other zone",
      [&] {
        const bool there = !PLAYER::MapTransforming && !Sees("Panel_Loading") && !Sees("Panel_Fade");
        // Any frame with a curtain starts the count again, so a short gap between two curtains
        // isn't taken for the arrival: 31 clear frames in a row are needed.
        return (clear = there ? clear + 1 : 0) > Second;
      },
      120);
  My().frail = false;
}

// A finger that rests on the ground for a moment gets a joystick.
void Steer(float x, float y, float seconds) {
  constexpr float Rest = 0.6f;
  const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  const Vector2 from{width * 0.125f, height * 0.243f};
  // Both directions are scaled by the height, so the angle is the same on any shape of screen. At
  // 1280x720, 0, 1 pulls the stick 72 pixels up from 160, 175.
  const Vector2 to = from + Vector2{x, y} * (height * 0.1f);
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, from);
  Wait(Rest);
  for (double held = 0; held < seconds; held += kFrame) {
    InputDevice::FeedTouch(kFinger, TouchPhase::Moved, to);
    Frame();
  }
  InputDevice::FeedTouch(kFinger, TouchPhase::Ended, to);
  Frame();
}

// As after a tap on that ground, wherever it is now and whoever stands on it.
void WalkTo(float x, float z) {
  // Within 1.5 of the goal is there; less than 0.1 in half a second is standing still. Whoever
  // stands still too early is sent off again, ten times at most.
  constexpr double Near = 1.5, Still = 0.1;
  const auto at = [] { return PLAYER::CurrentActor()->Pos(); };
  const auto far = [&] { return Util::Vec2::GetRange(at(), {x, z}); };
  for (int i = 0; i < 10 && far() > Near; ++i) {
    NormalTouchEvent({x, 0, z});
    Util::Vec2 before;
    do {
      before = at();
      Wait(0.5f);
    } while (Util::Vec2::GetRange(before, at()) > Still && far() > Near);
  }
  if (far() > Near) throw Lost("it doesn't get to where it wants to walk");
}

void Picture(std::string_view name) {
  Window::drawing = true;
  Frame();
  Window::drawing = false;
  const std::string file = FileName(name);
  if (!Window::SavePicture(file)) throw Lost("there is no picture to keep");
  std::printf("  %s\n", file.c_str());
  LogInfo("picture: " + std::string(name));
  std::fflush(stdout);
  if (Empty(*Window::Picture())) Mistake("\"" + std::string(name) + "\" is an empty screen");
  // What moves may pass over something else: only what stays so is a mistake.
  static auto& known = *new std::set<std::string>;
  // Only what both looks find is told, and once in the whole tour. What the second look alone
  // finds isn't marked as known, so a later picture can still tell it.
  auto seen = LookOver();
  std::erase_if(seen, [&](auto& finding) { return known.contains(finding); });
  if (seen.empty()) return;
  Wait(0.7f);
  for (const auto& finding : LookOver())
    if (seen.contains(finding) && known.insert(finding).second) Mistake(finding + ", in \"" + std::string(name) + "\"");
}

}  // namespace tour
