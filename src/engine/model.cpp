#include "engine/model.h"

namespace engine {

static const AssetLoader g_loader(typeid(Model), {".glb"}, [](const std::string& bytes, auto&) {
  return base::Shared<Asset>(Model::Read(bytes).Get());
});

base::Shared<Clip> Model::FindClip(std::string_view name) const {
  for (auto& c : clips)
    if (c->path == name) return c;
  return nullptr;
}
base::Shared<AnimationController> Model::Controller() const {
  if (m_controller || clips.empty()) return m_controller;
  m_controller = AnimationController::Make();
  auto& states = m_controller->layers.emplace_back().states;
  for (auto& c : clips)
    states.insert(c->path == "std" ? states.begin() : states.end(), {.name = c->path, .clip = c});
  return m_controller;
}

}  // namespace engine
