/*
 * Holds the root of all objects, with one home for the current scene and one for kept objects
 * below it. Load only queues a request; ChangeScene carries it out later, destroying the home for
 * a replacement and building the scene's template below a new one. Both homes are held by
 * references that turn null on destruction, and are made again on demand.
 */
#include "engine/core/scene.h"

#include <algorithm>
#include <array>

#include "base/log.h"
#include "base/text.h"
#include "engine/core/scheduler.h"
#include "engine/templates/template.h"

namespace engine {
namespace {
struct Pending {
  std::string name;
  SceneMode mode;
  std::shared_ptr<SceneLoad> load;
};
struct State {
  base::Ref<Object> home, kept;
  std::string current;
  std::vector<Pending> pending;
};
State& state() {
  static State s;
  return s;
}

std::array<std::string_view, 32> LayerNames() {
  std::array<std::string_view, 32> names{};
  names[Layer::Default] = "Default";
  names[Layer::Effect] = "Effect";
  names[Layer::UI] = "UI";
  names[Layer::Guide] = "Guide";
  names[Layer::UI_Overstory] = "UI_Overstory";
  names[Layer::Map] = "Map";
  names[Layer::CustomClip] = "CustomClip";
  names[Layer::Character] = "Character";
  names[Layer::Tok] = "Tok";
  names[Layer::CustomClipPopup] = "CustomClipPopup";
  return names;
}
}  // namespace

namespace Scene {
Object& Root() {
  static Object* root = [] {
    // Not through Make, which would ask for the home and so for the root again. The flag is set by
    // hand, as there is no parent to take it from.
    auto* o = new Object("");
    o->m_activeInScene = true;
    return o;
  }();
  return *root;
}
base::Ptr<Object> Home() {
  auto& home = state().home;
  // Naming the root as parent keeps Make from calling Home again.
  if (!home) home = Object::Make("Scene", &Root());
  return home;
}
std::string Current() { return state().current; }

std::shared_ptr<SceneLoad> Load(std::string name, SceneMode mode) {
  auto load = std::make_shared<SceneLoad>();
  state().pending.push_back({std::move(name), mode, load});
  return load;
}
void Keep(base::Ptr<Object> object) {
  auto& kept = state().kept;
  if (!kept) kept = Object::Make("Kept", &Root());
  // Out of the home's tree, the object isn't reached when a replacement destroys that home.
  object->SetParent(kept);
}

static base::Ptr<Object> FindActive(const Object& below, std::string_view head) {
  for (Object* o : below.Children()) {
    if (!o->ActiveInScene()) continue;
    // The homes directly below the root are searched but never match themselves.
    if (o->name == head && &below != &Root()) return o;
    if (auto found = FindActive(*o, head)) return found;
  }
  return nullptr;
}
base::Ptr<Object> Find(std::string_view path) {
  auto parts = base::Split(path, "/");
  // Only the first part is searched at any depth. If the rest doesn't fit below that object, no
  // other of the same name is tried.
  auto found = FindActive(Root(), parts[0]);
  for (std::size_t i = 1; found && i < parts.size(); ++i) {
    auto& all = found->Children();
    // The own flag is enough, as the object above is known to be active in the scene.
    auto next = std::find_if(all.begin(), all.end(), [&](Object* o) { return o->Active() && o->name == parts[i]; });
    found = next == all.end() ? nullptr : *next;
  }
  return found;
}
}  // namespace Scene

void ChangeScene() {
  auto& s = state();
  if (s.pending.empty()) return;
  // The queue is emptied first, so a load requested by a hook during this loop waits for the next
  // call.
  for (auto& next : std::exchange(s.pending, {})) {
    base::Guarded("scene", [&] {
      // Tested before anything is destroyed, so an unknown name leaves the current scene standing.
      if (!HasTemplate("Scene/" + next.name)) {
        next.load->error = "there is no scene \"" + next.name + "\"";
        base::LogError(next.load->error);
        return;
      }
      if (next.mode == SceneMode::Replace) {
        Destroy(s.home);
        s.current = next.name;
      }
      // After a replacement Home() makes a fresh home; with Add it returns the existing one, so a
      // later replacement destroys the added scene, too.
      auto scene = Instantiate("Scene/" + next.name, Scene::Home());
      if (scene) scene->name = next.name;
    });
    // Also set after an error, or routines awaiting the load would never go on.
    next.load->done = true;
  }
}

int LayerNumber(std::string_view name) {
  static const auto names = LayerNames();
  auto it = std::find(names.begin(), names.end(), name);
  // Unnamed slots hold empty strings, so an empty name would match slot 2; it has to be turned
  // away. "UI" gives 5.
  return it == names.end() || name.empty() ? -1 : static_cast<int>(it - names.begin());
}

}  // namespace engine
