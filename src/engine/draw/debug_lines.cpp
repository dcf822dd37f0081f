/*
 * Gathers the lines asked for during a frame into one mesh on a single object. The first line
 * makes the object, later ones append to its mesh, and a frame step at Step::Input destroys it, so
 * each line must be asked for again in every frame.
 */
#include "engine/draw/debug_lines.h"

#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"

namespace engine {
namespace {

base::Ref<Object> g_debugLines;  // of this frame, as one mesh

Mesh& DebugLineMesh() {
  if (!g_debugLines) {
    g_debugLines = Object::Make("Debug lines");
    auto renderer = g_debugLines->Add<MeshRenderer>();
    renderer->SetMesh(Mesh::Make());
    renderer->SetSharedMaterial(Material::Make("VekEffect/2D/Alpha Blended Tint(2D) Front"));
  }
  return *g_debugLines->Get<MeshRenderer>()->GetMesh();
}

const FrameStep g_forgetDebugLines(Step::Input, [] {
  // The reference is emptied too, so the next line makes a new object.
  if (g_debugLines) Destroy(std::exchange(g_debugLines, nullptr));
});

}  // namespace

// Two crossed ribbons, so that it is seen from every side.
void DrawDebugLine(const Vector3& from, const Vector3& to, const Color& colour) {
  constexpr float kHalfWidth = 0.008f;
  if (from == to) return;
  const Vector3 along = (to - from).Normalised();
  // Near the y axis the cross product with it shrinks towards zero, so steep lines use x.
  const Vector3 across = Cross(along, std::abs(along.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0)).Normalised();

  Mesh& mesh = DebugLineMesh();
  auto corners = mesh.Vertices();
  auto triangles = mesh.Triangles();
  auto colours = mesh.Colours();
  for (const Vector3& side : {across * kHalfWidth, Cross(along, across) * kHalfWidth}) {
    // The second ribbon of a first line starts at corner 4.
    for (int corner : {0, 1, 2, 2, 1, 3}) triangles.push_back(static_cast<int>(corners.size()) + corner);
    corners.insert(corners.end(), {from - side, from + side, to - side, to + side});
  }
  // Only the new corners get this colour; earlier lines keep theirs.
  colours.resize(corners.size(), colour);
  mesh.SetVertices(std::move(corners));
  mesh.SetTriangles(std::move(triangles));
  mesh.SetColours(std::move(colours));
}

}  // namespace engine
