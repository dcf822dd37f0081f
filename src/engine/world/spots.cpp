#include "engine/world/spots.h"

#include "engine/core/object.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/shader.h"
#include "engine/world/figure.h"
#include "engine/world/look.h"
#include "engine/world/model.h"

namespace engine {
namespace {
// As many spots as a figure may have parts, drawn at once.
const gpu::Geometry* Many() {
  static auto* geometry = new std::unique_ptr<gpu::Geometry>;
  if (*geometry) return geometry->get();
  auto spot = Resource::Load<Model>("Models/blob_shadow");
  if (!spot) return nullptr;
  std::vector<Model::Corner> corners;
  std::vector<std::uint32_t> triangles;
  for (int i = 0; i < kMostParts; ++i) {
    for (auto t : spot->triangles) triangles.push_back(static_cast<std::uint32_t>(corners.size()) + t);
    auto first = corners.insert(corners.end(), spot->corners.begin(), spot->corners.end());
    for (auto c = first; c != corners.end(); ++c) c->part = static_cast<std::uint8_t>(i);
  }
  *geometry = MakeGeometry(corners, triangles);
  return geometry->get();
}
}  // namespace

void DrawSpots(const DrawPass& pass, std::span<const Renderer* const> figures) {
  static auto* material = new base::Shared<Material>(Material::Make("Spot"));
  auto* geometry = Many();
  if (!geometry) return;
  std::vector<Vector4> rows;
  auto add = [&](const Matrix& place) {
    for (int i = 0; i < 3; ++i) rows.push_back({place.m[i], place.m[4 + i], place.m[8 + i], place.m[12 + i]});
  };
  Vector3 middle = pass.eye + pass.forward * 14;
  for (auto& place : pass.look->spots)
    if (Distance(place.Position(), middle) < 30) add(place);
  for (auto* r : figures) {
    auto* figure = dynamic_cast<const Figure*>(r);
    if (!figure || !figure->castsShadow || &figure->Root() != figure->object.Get()) continue;
    Vector3 size = figure->GetModel()->box.Size() * figure->object->WorldScale().x;
    float reach = std::min(size.x, size.z) * 0.75f;
    add(Matrix::Place(figure->object->Position(), {}, {reach, 1, reach}));
  }
  auto& program = (*material)->UsedShader().Begin(pass, Vertices::Figure, **material);
  const Vector4 ink[] = {{1, 1, 1, 0}};
  program.Set("ink", std::span<const Vector4>(ink));
  int each = geometry->Count() / kMostParts;
  for (std::size_t i = 0; i < rows.size(); i += kMostParts * 3) {
    std::size_t count = std::min<std::size_t>(rows.size() - i, kMostParts * 3);
    program.Set("part", std::span<const Vector4>(&rows[i], count));
    geometry->Draw(0, static_cast<int>(count / 3) * each);
  }
}

}  // namespace engine
