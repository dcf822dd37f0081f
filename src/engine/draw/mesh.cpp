/*
 * Keeps a mesh as plain lists and turns them into one buffer of corners when it is drawn. The
 * setters only store a list and mark the mesh as changed; Geometry() then joins the lists, works
 * out normals and uploads. Meshes come from a model file, from the few built-in shapes that Find
 * knows, or from code that fills the lists itself.
 */
#include "engine/draw/mesh.h"

#include "engine/draw/gpu.h"
#include "engine/draw/rim.h"
#include "engine/world/model.h"

namespace engine {

std::unique_ptr<gpu::Geometry> MakeMeshGeometry() {
  using gpu::Kind;
  // The offsets follow MeshCorner, so the two must change together.
  const std::initializer_list<gpu::Attribute> layout = {{0, 3, Kind::Float, offsetof(MeshCorner, place)},
                                                        {1, 3, Kind::Float, offsetof(MeshCorner, normal)},
                                                        {2, 4, Kind::Float, offsetof(MeshCorner, colour)},
                                                        {4, 2, Kind::Float, offsetof(MeshCorner, coordinate)}};
  return std::make_unique<gpu::Geometry>(layout, static_cast<int>(sizeof(MeshCorner)));
}

Mesh::Mesh() = default;
Mesh::~Mesh() = default;
base::Shared<Mesh> Mesh::Make() { return base::Make<Mesh>(); }

static const AssetLoader g_meshLoader(typeid(Mesh), {".glb"}, [](const std::string& bytes, auto&) {
  auto model = Model::Read(bytes);
  auto mesh = Mesh::Make();
  std::vector<Vector3> vertices;
  std::vector<Color> colours;
  auto parts = model->PartsAtRest();
  for (auto& c : model->corners) {
    // A mesh has no parts, so each corner is moved to its place at rest once and for all.
    vertices.push_back(parts[c.part].Point(c.place));
    auto& ink = model->inks[c.ink].colour;
    // Bytes become 0…1 and tint the ink. The corner's own alpha is 1, which leaves transparency to
    // the ink.
    colours.push_back(Color{c.colour[0] / 255.0f, c.colour[1] / 255.0f, c.colour[2] / 255.0f, 1} * ink);
  }
  mesh->SetVertices(std::move(vertices));
  mesh->SetColours(std::move(colours));
  mesh->SetTriangles({model->triangles.begin(), model->triangles.end()});
  return base::Shared<Asset>(mesh.Get());
});

// Squares of side 1, each turned from the one that faces the camera.
static base::Shared<Mesh> Squares(std::initializer_list<Vector3> turns, float out) {
  auto mesh = Mesh::Make();
  std::vector<Vector3> vertices;
  std::vector<Vector2> coordinates;
  std::vector<int> triangles;
  for (auto& turn : turns) {
    // Squares share no corners, so each face keeps its own normals and picture: a box has 24
    // corners and 36 indices.
    int first = static_cast<int>(vertices.size());
    for (Vector2 c : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
      // The square is pushed out before it is turned, so each face of a box moves along its own
      // direction. With out = 0.5 the first corner is (−0.5, −0.5, −0.5) before the turn.
      vertices.push_back(Quaternion::Euler(turn) * Vector3(c.x - 0.5f, c.y - 0.5f, -out));
      coordinates.push_back(c);
    }
    // Clockwise as seen from −z, which gpu::Use treats as the front.
    for (int i : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + i);
  }
  mesh->SetVertices(std::move(vertices));
  mesh->SetTextureCoordinates(std::move(coordinates));
  mesh->SetTriangles(std::move(triangles));
  return mesh;
}
// The square that faces the camera, for a picture that is empty in the middle.
static base::Shared<Mesh> Rim(float hollow) {
  auto mesh = Mesh::Make();
  std::vector<Vector3> vertices;
  std::vector<Vector2> coordinates;
  std::vector<int> triangles;
  for (int piece = 0; piece < kRimPieces; ++piece) {
    // Its corners are added just below, so the present size is the number of the first one.
    for (int i : {0, 1, 2, 0, 2, 3}) triangles.push_back(static_cast<int>(vertices.size()) + i);
    for (Vector2 at : RimPiece(piece, hollow)) {
      // The same point gives place and coordinate, so the picture lies exactly as on the whole
      // square.
      vertices.push_back({at.x - 0.5f, at.y - 0.5f, 0});
      coordinates.push_back(at);
    }
  }
  mesh->SetVertices(std::move(vertices));
  mesh->SetTextureCoordinates(std::move(coordinates));
  mesh->SetTriangles(std::move(triangles));
  return mesh;
}
base::Shared<Mesh> Mesh::Find(std::string_view name) {
  // The built-in shapes are made at the first call and shared by all who ask, so changing one
  // changes it for everybody.
  static auto* quad = new base::Shared<Mesh>(Squares({{0, 0, 0}}, 0));
  static auto* rim = new base::Shared<Mesh>(Rim(0.83f));
  static auto* plane = new base::Shared<Mesh>(Squares({{90, 0, 0}}, 0));
  static auto* box =
      new base::Shared<Mesh>(Squares({{0, 0, 0}, {0, 90, 0}, {0, 180, 0}, {0, 270, 0}, {90, 0, 0}, {270, 0, 0}}, 0.5f));
  if (name == "Rim") return *rim;
  return name == "Quad" ? *quad : name == "Plane" ? *plane : name == "Box" ? *box : Resource::Load<Mesh>(name);
}
// The result is stored either way, so a failure leaves null in out.
bool Parse(std::string_view text, base::Shared<Mesh>& out) { return (out = Mesh::Find(text)) != nullptr; }

void Mesh::SetVertices(std::vector<Vector3> vertices) {
  m_vertices = std::move(vertices);
  // Starting from an empty box lets it shrink as well as grow.
  m_box = {};
  for (auto& v : m_vertices) m_box.Add(v);
  m_changed = true;
}
void Mesh::SetTriangles(std::vector<int> triangles) {
  m_triangles = std::move(triangles);
  m_changed = true;
}
void Mesh::SetTextureCoordinates(std::vector<Vector2> coordinates, int set) {
  // Any set but 0 goes to the second place; Geometry() uploads only the first.
  m_coordinates[set != 0] = std::move(coordinates);
  m_changed = true;
}
void Mesh::SetColours(std::vector<Color> colours) {
  m_colours = std::move(colours);
  m_changed = true;
}

const gpu::Geometry& Mesh::Geometry() const {
  if (!m_geometry) m_geometry = MakeMeshGeometry();
  // Several setters in a row cost one upload, at the next call here.
  if (!std::exchange(m_changed, false)) return *m_geometry;
  std::vector<MeshCorner> corners(m_vertices.size());
  for (std::size_t i = 0; i < corners.size(); ++i) {
    corners[i].place = m_vertices[i];
    // Lists may be shorter than the vertices; the remaining corners keep the defaults of
    // MeshCorner.
    if (i < m_colours.size()) corners[i].colour = m_colours[i];
    if (i < m_coordinates[0].size()) corners[i].coordinate = m_coordinates[0][i];
  }
  std::vector<std::uint32_t> order;
  // One or two indices left over at the end are ignored: 7 indices give two triangles.
  for (std::size_t i = 0; i + 2 < m_triangles.size(); i += 3) {
    auto at = [&](std::size_t k) { return static_cast<std::size_t>(m_triangles[i + k]); };
    // A negative index becomes a huge number in the cast, so this test catches it too.
    if (std::max({at(0), at(1), at(2)}) >= corners.size()) continue;  // a triangle of missing corners
    // The length is twice the triangle's area, so large triangles weigh more in a shared corner.
    // In the quad both triangles give (0, 0, −1), and corner 0, which is in both, gets (0, 0, −2).
    // The sums are uploaded without being normalised.
    Vector3 normal = Cross(corners[at(1)].place - corners[at(0)].place, corners[at(2)].place - corners[at(0)].place);
    for (std::size_t k = 0; k < 3; ++k) {
      corners[at(k)].normal += normal;
      order.push_back(static_cast<std::uint32_t>(at(k)));
    }
  }
  m_geometry->SetVertices(corners.data(), corners.size() * sizeof(MeshCorner), gpu::Usage::Dynamic);
  m_geometry->SetIndices(std::span<const std::uint32_t>(order), gpu::Usage::Dynamic);
  return *m_geometry;
}

}  // namespace engine
