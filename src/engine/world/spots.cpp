/*
 * Lays flat dark squares just above the ground and draws many of them with one call. DrawSpots
 * collects a matrix per spot, from the look's fixed list and, through SpotUnder, from the figures,
 * and packs each into three rows. The rows go to the shader in batches as "part", and Many()
 * supplies a mesh whose corners carry the index of their square. Mesh and material are made on
 * first use and kept.
 */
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
// As many squares on the ground as a figure may have parts, drawn at once.
const gpu::Geometry& Many() {
  static auto* geometry = [] {
    std::vector<Model::Corner> corners;
    std::vector<std::uint32_t> triangles;
    for (int i = 0; i < kMostParts; ++i) {
      const auto first = static_cast<std::uint32_t>(corners.size());
      // Two triangles over corners 0 to 3, sharing the edge between 1 and 2.
      for (std::uint32_t corner : {0u, 1u, 2u, 2u, 1u, 3u}) triangles.push_back(first + corner);
      for (float x : {-1.0f, 1.0f})
        for (float z : {-1.0f, 1.0f}) corners.push_back({.place = {x, 0.03f, z}, .part = static_cast<std::uint8_t>(i)});
    }
    return MakeGeometry(corners, triangles).release();
  }();
  return *geometry;
}

}  // namespace

// A spot wider than the thing that stands there, and moved a little to where its shadow would fall.
Matrix SpotUnder(const Look& look, const Vector3& at, const Quaternion& turn, const Vector3& size) {
  // A shadow's tip lies size.y * xz / y away from the sun; the spot moves a fifth of that. With
  // size.y 2 and toSun (0.6, 0.8, 0) it moves by -0.3 in x. The sun must stand above the horizon.
  const Vector3 away = Vector3(look.toSun.x, 0, look.toSun.z) * (-0.2f * size.y / look.toSun.y);
  // The squares reach from -1 to 1, so the scale is half a width: a thing of 1 x 2 x 1 gets least
  // 0.6 and scale 1.2.
  const float least = 0.3f * std::max(size.x, size.z) + 0.15f * size.y;  // a signpost is thin
  return Matrix::Place(at + away, turn, {0.6f * size.x + least, 1, 0.6f * size.z + least});
}

void DrawSpots(const DrawPass& pass, std::span<const Renderer* const> figures) {
  static auto* material = new base::Shared<Material>(Material::Make("Spot"));
  std::vector<Vector4> rows;
  auto add = [&](const Matrix& place) {
    for (int i = 0; i < 3; ++i) rows.push_back({place.m[i], place.m[4 + i], place.m[8 + i], place.m[12 + i]});
  };
  const Vector3 middle = pass.eye + pass.forward * 14;
  for (auto& place : pass.look->spots)
    if (Distance(place.Position(), middle) < 30) add(place);
  for (auto* r : figures) {
    auto* figure = dynamic_cast<const Figure*>(r);
    // Root() must be the figure's own object, so a figure that hangs under another root adds no
    // spot.
    if (!figure || !figure->castsShadow || &figure->Root() != figure->object.Get()) continue;
    const Vector3 size = figure->GetModel()->box.Size() * figure->object->WorldScale().x;
    add(SpotUnder(*pass.look, figure->object->Position(), {}, size));
  }
  auto& program = (*material)->UsedShader().Begin(pass, Vertices::Figure, **material);
  const Vector4 ink[] = {{1, 1, 1, 0}};
  program.Set("ink", std::span<const Vector4>(ink));
  int each = Many().Count() / kMostParts;
  // Counts rows, three to a spot, so a batch holds at most kMostParts spots. Without spots nothing
  // is drawn.
  for (std::size_t i = 0; i < rows.size(); i += kMostParts * 3) {
    std::size_t count = std::min<std::size_t>(rows.size() - i, kMostParts * 3);
    program.Set("part", std::span<const Vector4>(&rows[i], count));
    Many().Draw(0, static_cast<int>(count / 3) * each);
  }
}

}  // namespace engine
