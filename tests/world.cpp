/*
 * Gives tests a game without a window loop: a clock they move themselves, an interface root,
 * templates and tables from strings, and messages to and from the servers. Time passes only in
 * Frame, which moves the clock and then runs one frame; Run and the gestures of Part are built on
 * it. Touches enter through InputDevice and are found through the event camera, so a tap takes the
 * same way as a finger's. Helpers outside the class reach the running World through g_world, so
 * one World at a time may exist.
 */
#include "world.h"

#include "config/data_list_manager.h"
#include "config/text.h"
#include "engine/controls/events.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "engine/platform/window.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/label.h"
#include "engine/widgets/ui_root.h"
#include "engine/world/collider.h"
#include "memory_files.h"
#include "net/net.h"
#include "net/questions.h"

namespace {
constexpr double kFrame = 1.0 / 30;
constexpr int kFinger = 0;
World* g_world = nullptr;
std::deque<std::pair<std::uint32_t, std::string>> g_sent;

// Reuses a root that is already there, so a later World may start on the one an earlier test made.
Ptr<Object> MakeRoot() {
  if (auto root = UiRoot::Current()) return root->object;
  auto root = Object::Make("UI Root");
  root->SetLayer(Layer::UI);
  root->Add<UiRoot>();
  auto camera = Object::Make("Camera", root);
  camera->ResetLocal();
  auto lens = camera->Add<Camera>();
  lens->orthographic = true;
  lens->size = 1;
  lens->near = -10;
  lens->far = 10;
  camera->Add<EventCamera>();
  return root;
}
// A window 1440 pixels high with a ManualHeight of 720 gives 2 pixels per unit.
float PixelsPerUnit() {
  return static_cast<float>(Screen::Height()) / static_cast<float>(UiRoot::Current()->ManualHeight());
}
}  // namespace

// The comma puts the test's clock in use before the root is made, so nothing built there reads
// another time.
World::World() : ui((Clock::Use(&clock), MakeRoot())) {
  g_world = this;
  NET::OnSend = [](std::uint32_t id, std::string_view body) { g_sent.emplace_back(id, body); };
  Frame();
}
World::~World() {
  NET::ForgetAllBut({});
  // The clock is a member and ends with this object, so nobody may keep pointing to it.
  Clock::Use(nullptr);
  g_world = nullptr;
}
void World::PrepareScreens() {
  // Does nothing once a root panel exists, so calling it again is harmless.
  if (UI::GetRoot()) return;
  Resource::AddShippedContent();
  TEXT::missingReadAsKeys = true;
  ui->GetOrAdd<DrawPanel>();
  UI::InitScene();
}
void World::Template(const std::string& path, std::string xml) {
  // Static, so templates stay for later Worlds in the same process until one with the same path
  // replaces them.
  static auto templates = std::make_shared<MemoryFiles>();
  Resource::RemoveSource(templates);
  templates->files[path + ".xml"] = std::move(xml);
  Resource::AddSource(templates);  // again, so that it counts as a change
}
void World::Table(std::string xml) {
  if (!DataListManager::inst.Parse("", std::move(xml))) ADD_FAILURE() << "this is no table";
}

// --- the servers

void World::Receive(std::uint32_t id, std::string_view body) {
  if (!NET::m_protocol) NET::Init();
  if (!NET::ParseServerMsg(id, body)) ADD_FAILURE() << "nobody handles the message " << id;
}
// Takes out the first message of this kind and puts the others back in their order. With 7:a, 8:b,
// 7:c waiting, TakeSent(7) gives a and leaves 8:b, 7:c. Empty when there is none.
std::optional<std::string> World::TakeSent(std::uint32_t id) {
  std::optional<std::string> found;
  for (auto& [kind, body] : std::exchange(g_sent, {}))
    if (kind == id && !found) found = body;
    else g_sent.emplace_back(kind, body);
  return found;
}

World& World::Current() { return *g_world; }

void World::Frame(int count) {
  for (int i = 0; i < count; ++i) {
    clock.Advance(kFrame);
    RunFrame(kFrame);
  }
}
// Rounds up to whole frames. The small subtraction absorbs float error: 0.1f * 30 is slightly
// above 3 and would otherwise run 4 frames.
void World::Run(float seconds) { Frame(static_cast<int>(std::ceil(static_cast<double>(seconds) / kFrame - 1e-3))); }

Ptr<Object> World::NewObject(std::string name, Ptr<Object> parent) {
  auto object = Object::Make(std::move(name), parent ? parent : Ptr<Object>(ui.object));
  object->SetLayer(Layer::UI);
  return object;
}

// --- parts

Part Part::operator[](std::string_view name) const {
  // A name with a slash is a path from this object; one without is searched at any depth. A miss
  // is reported and gives an empty Part, so the test goes on.
  Ptr<Object> found;
  if (object) found = name.find('/') == name.npos ? object->FindDeep(name) : object->Find(name);
  if (!found) ADD_FAILURE() << "there is no \"" << name << "\"" << (object ? " in \"" + object->name + "\"" : "");
  return found;
}
bool Part::Has(std::string_view name) const {
  return object && (name.find('/') == name.npos ? object->FindDeep(name) : object->Find(name));
}
std::string Part::Text() const {
  auto label = object ? object->GetBelow<Label>() : nullptr;
  return label ? label->Text() : "";
}

Vector2 Part::Pixel() const {
  // Aims at the middle of the first collider at or below the object, since that is what a touch
  // hits, and falls back to the object's own position.
  Vector3 middle = object->Position();
  if (auto collider = object->GetBelow<Collider>()) middle = collider->object->ToWorld(collider->Centre());
  return EventCamera::All().front()->Camera()->WorldToScreen(middle).XY();
}

// Puts a finger on the part; false when it can't be reached.
static bool PutFinger(const Part& part) {
  if (!part.Shown()) {
    ADD_FAILURE() << "a touch on " << (part.object ? "\"" + part.object->name + "\", which is hidden" : "nothing");
    return false;
  }
  Vector2 pixel = part.Pixel();
  // Looks up what a finger would really hit, so a covered or clipped part fails the test instead
  // of being pressed.
  auto under = Pointer::ObjectAt(pixel);
  if (!under || !under->IsBelow(*part.object)) {
    ADD_FAILURE() << "a touch on \"" << part.object->name << "\" goes to "
                  << (under ? "\"" + under->name + "\" above it" : "the world: it has no collider or is cut off");
    return false;
  }
  while (InputDevice::IsUnwanted(pixel)) World::Current().Frame();  // deliberate taps come later
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, pixel);
  World::Current().Frame();
  return true;
}
static void Leave(Vector2 pixel) {
  InputDevice::FeedTouch(kFinger, TouchPhase::Ended, pixel);
  World::Current().Frame();
}

void World::TapAt(Vector2 pixel, float pause) {
  // Press and release arrive in the same frame, and nothing checks what lies at the pixel.
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, pixel);
  InputDevice::FeedTouch(kFinger, TouchPhase::Ended, pixel);
  Run(pause);
}
void Part::Click() const { Hold(0); }
void Part::TapOn() const {
  InputDevice::FeedTouch(kFinger, TouchPhase::Began, Pixel());
  World::Current().Frame();
  // The place is worked out again, so the release follows a part that moved during the frame.
  Leave(Pixel());
}
void Part::Hold(float seconds) const {
  // Pixel needs an object, so a hidden or empty part goes to PutFinger first, only to have the
  // failure reported.
  if (!Shown()) return void(PutFinger(*this));
  Vector2 pixel = Pixel();
  if (!PutFinger(*this)) return;
  World::Current().Run(seconds);
  Leave(pixel);
}
static void Pull(const Part& part, Vector2 way, float seconds) {
  Vector2 start = part.Pixel();
  if (!PutFinger(part)) return;
  // One step per frame at 30 frames a second, so half a second makes 15; at least one, so that a
  // duration of 0 still moves.
  int steps = std::max(1, static_cast<int>(std::lround(seconds * 30)));
  for (int i = 1; i <= steps; ++i) {
    Vector2 at = start + way * (static_cast<float>(i) / static_cast<float>(steps));
    InputDevice::FeedTouch(kFinger, TouchPhase::Moved, at);
    World::Current().Frame();
  }
  // The finger rests for three frames before it lifts, so the release doesn't come straight out of
  // the movement.
  World::Current().Frame(3);
  Leave(start + way);
}
void Part::Drag(Vector2 units, float seconds) const { Pull(*this, units * PixelsPerUnit(), seconds); }
void Part::DragTo(const Part& target, float seconds) const { Pull(*this, target.Pixel() - Pixel(), seconds); }
void Part::Type(std::string_view text) const {
  // The tap gives the field the focus before the text arrives.
  Click();
  InputDevice::FeedText(text);
  World::Current().Frame();
}
