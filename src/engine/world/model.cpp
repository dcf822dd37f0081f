/*
 * Registers the loader for .glb models and answers questions about a loaded Model: where its parts
 * stand at rest, which clip has a name, and which controller plays its clips. MakeGeometry turns
 * corners and triangles into buffers for the card.
 */
#include "engine/world/model.h"

#include "engine/draw/gpu.h"

namespace engine {

static const AssetLoader g_loader(typeid(Model), {".glb"}, [](const std::string& bytes, auto&) {
  return base::Shared<Asset>(Model::Read(bytes).Get());
});

// One pass is enough because a parent stands before its children, so its matrix is already in
// `places`. `above` may refer into that same list, but the new matrix is finished before push_back
// can move the list.
std::vector<Matrix> Model::PartsAtRest(const Matrix& place) const {
  std::vector<Matrix> places, found(static_cast<std::size_t>(parts));
  for (auto& node : nodes) {
    auto& above = node.parent < 0 ? place : places[static_cast<std::size_t>(node.parent)];
    places.push_back(Matrix::Place(above, node.position, node.rotation, node.scale));
    if (node.part >= 0) found[static_cast<std::size_t>(node.part)] = places.back();
  }
  return found;
}
base::Shared<Clip> Model::FindClip(std::string_view name) const {
  for (auto& c : clips)
    if (c->path == name) return c;
  return nullptr;
}
// Built on the first call and then shared by all callers, so a change to the controller reaches
// each of them, and clips added to the model later are not in it.
base::Shared<AnimationController> Model::Controller() const {
  if (m_controller || clips.empty()) return m_controller;
  m_controller = AnimationController::Make();
  if (FindClip("std")) m_controller->AddState("std");  // the first state is the default
  for (auto& c : clips) {
    if (c->path != "std") m_controller->AddState(c->path);
    m_controller->SetClip(c->path, c);
  }
  return m_controller;
}

std::unique_ptr<gpu::Geometry> MakeGeometry(const std::vector<Model::Corner>& corners,
                                            const std::vector<std::uint32_t>& triangles) {
  using gpu::Kind;
  // These offsets and kinds must change together with Model::Corner. The last attribute starts at
  // `part` and takes two bytes, so it also carries `ink`.
  const std::initializer_list<gpu::Attribute> layout = {{0, 3, Kind::Float, offsetof(Model::Corner, place)},
                                                        {1, 3, Kind::Byte, offsetof(Model::Corner, normal)},
                                                        {2, 4, Kind::UByte, offsetof(Model::Corner, colour)},
                                                        {3, 2, Kind::Index, offsetof(Model::Corner, part)}};
  auto geometry = std::make_unique<gpu::Geometry>(layout, static_cast<int>(sizeof(Model::Corner)));
  geometry->SetVertices(corners.data(), corners.size() * sizeof(Model::Corner));
  geometry->SetIndices(std::span<const std::uint32_t>(triangles));
  return geometry;
}

}  // namespace engine
