/*
 * Finds a model's clips by name and builds, at first request, one animation controller that later
 * callers share.
 */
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
  // Null without clips; that isn't remembered, so clips added later still count.
  if (m_controller || clips.empty()) return m_controller;
  m_controller = AnimationController::Make();
  if (FindClip("std")) m_controller->AddState("std");  // the first state is the default
  for (auto& c : clips) {
    // "std" already has its state from above, wherever it stands in the list.
    if (c->path != "std") m_controller->AddState(c->path);
    m_controller->SetClip(c->path, c);
  }
  return m_controller;
}

}  // namespace engine
