#pragma once
#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {
namespace gpu {
class Geometry;
}

// A corner as the card reads it, and a buffer for such corners.
struct MeshCorner {
  Vector3 place, normal;
  Color colour;
  Vector2 coordinate;
};
std::unique_ptr<gpu::Geometry> MakeMeshGeometry();

// Triangles in space. Texture coordinates may leave 0…1.
class Mesh final : public Asset {
 public:
  static base::Shared<Mesh> Make();
  // "Quad": a square of side 1 that faces the camera; "Rim": the same without its middle; "Plane": one that lies on the
  // ground; "Box"; else a model's path.
  static base::Shared<Mesh> Find(std::string_view name);
  Mesh();
  ~Mesh() override;
  const std::vector<Vector3>& Vertices() const { return m_vertices; }
  const std::vector<int>& Triangles() const { return m_triangles; }  // three indices each, clockwise from the front
  const std::vector<Color>& Colours() const { return m_colours; }
  const Bounds& Box() const { return m_box; }
  void SetVertices(std::vector<Vector3> vertices);
  void SetTriangles(std::vector<int> triangles);
  void SetTextureCoordinates(std::vector<Vector2> coordinates, int set = 0);
  void SetColours(std::vector<Color> colours);

  const gpu::Geometry& Geometry() const;  // brought up to date

 private:
  std::vector<Vector3> m_vertices;
  std::vector<int> m_triangles;
  std::vector<Vector2> m_coordinates[2];
  std::vector<Color> m_colours;
  Bounds m_box;
  mutable std::unique_ptr<gpu::Geometry> m_geometry;
  mutable bool m_changed = true;
};

bool Parse(std::string_view text, base::Shared<Mesh>& out);

}  // namespace engine
