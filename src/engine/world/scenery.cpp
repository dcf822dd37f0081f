/*
 * Builds a place from its zone file, one line for each thing. Build destroys what stood there,
 * then reads the lines: some set the light, the lamps or the start, and the others name models,
 * whose corners are joined into one Cell for each square and kind, flat or not. Only after the
 * last line are the cells turned into geometry, the spots worked out, the world's look replaced
 * and a floor laid for rays. A Cell draws itself in as few calls as the fading of its pieces
 * allows.
 */
#include "engine/world/scenery.h"

#include "base/log.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/shader.h"
#include "engine/world/collider.h"
#include "engine/world/fading.h"
#include "engine/world/figure.h"
#include "engine/world/look.h"
#include "engine/world/model.h"
#include "engine/world/spots.h"

namespace engine {
namespace {
constexpr float kCell = 10;         // metres; smaller cells only cost more draw calls
constexpr float kPieceGone = 0.8f;  // how much of a piece fades when it hides the player

// The pieces of one cell. Their inks are painted into the corners' colours, so only two are left: paint and glow.
class Cell final : public Renderer {
 public:
  // Both lists are only filled between Add and Finish, which hands them to the geometry and
  // empties them.
  std::vector<Model::Corner> corners;
  std::vector<std::uint32_t> triangles;
  Bounds box;
  bool ground = false;  // lies flat and throws no shadow

  // Bakes a piece into the cell: afterwards its corners are in the space of the cell's object and
  // need neither the model's parts nor its inks. The box grows even without a graphics device, so
  // bounds and floor still come out right.
  void Add(const base::Shared<Model>& piece, const Matrix& place) {
    const Model& model = *piece;
    if (!gpu::Available()) return box.Add(ToWorld(model.box, place));  // its corners are never drawn
    auto parts = model.PartsAtRest(place);
    auto first = static_cast<std::uint32_t>(corners.size());
    // Must come before the triangles are added, since their present count is where this piece
    // begins.
    if (!ground) m_pieces.push_back({piece, place, static_cast<int>(triangles.size()), Fading(kPieceGone)});
    for (auto c : model.corners) {
      Vector3 normal(c.normal[0], c.normal[1], c.normal[2]);
      // Scaled to a length of 127 so that each component fits a signed byte: 0, 0.6, 0.8 becomes
      // 0, 76, 102.
      normal = parts[c.part].Direction(normal).Normalised() * 127;
      c.place = parts[c.part].Point(c.place);
      c.normal[0] = static_cast<std::int8_t>(std::lround(normal.x));
      c.normal[1] = static_cast<std::int8_t>(std::lround(normal.y));
      c.normal[2] = static_cast<std::int8_t>(std::lround(normal.z));
      auto& ink = model.inks[c.ink];
      // Inks can be brighter than 1, and without the limit the byte would wrap: 200 * 1.5 = 300
      // stays at 255.
      auto paint = [](std::uint8_t v, float by) {
        return static_cast<std::uint8_t>(std::lround(std::min(255.0f, v * by)));
      };
      c.colour[0] = paint(c.colour[0], ink.colour.r);
      c.colour[1] = paint(c.colour[1], ink.colour.g);
      c.colour[2] = paint(c.colour[2], ink.colour.b);
      // Draw supplies a single part, number 0, and two inks: 0 for paint and 1 for glow.
      c.part = 0;
      c.ink = ink.glow;
      corners.push_back(c);
      box.Add(c.place);
    }
    // The zones are laid out as seen in a mirror, see Scenery::Build: the front is on the other side.
    for (std::size_t i = 0; i + 2 < model.triangles.size(); i += 3)
      for (std::size_t k : {0u, 2u, 1u}) triangles.push_back(first + model.triangles[i + k]);
  }
  // Call it once, after the last Add and before the first Draw, which needs the geometry.
  void Finish() {
    m_geometry = MakeGeometry(corners, triangles);
    corners = {};
    triangles = {};
  }
  Bounds WorldBounds() const override { return ToWorld(box, object->World()); }
  void Draw(const DrawPass& pass) const override {
    if (ground && pass.onlyDepth) return;
    auto& m = object->World().m;
    const Vector4 part[] = {{m[0], m[4], m[8], m[12]}, {m[1], m[5], m[9], m[13]}, {m[2], m[6], m[10], m[14]}};
    // White, as the colours are already in the corners; only the last value tells glow from paint.
    const Vector4 ink[] = {{1, 1, 1, 0}, {1, 1, 1, 1}};
    auto& shader = pass.replacement ? *pass.replacement : SharedMaterial()->UsedShader();
    Tint tint = Tint::Of(*SharedMaterial());
    const auto draw = [&](int first, int end) {
      if (first >= end) return;
      auto& program = shader.Begin(pass, Vertices::Figure, *SharedMaterial(), tint);
      program.Set("part", std::span<const Vector4>(part));
      program.Set("ink", std::span<const Vector4>(ink));
      m_geometry->Draw(first, end - first);
    };
    // Pieces lie in the order of their indices, so all between two fading ones go in one call. If
    // the second of three pieces with 300, 60 and 90 indices fades, the calls are 0 to 300, 300 to
    // 360 faded, and 360 to 450. With a replacement shader, as for the shadow map, nothing fades
    // and one call draws all.
    int drawn = 0;
    if (!pass.replacement)
      for (auto& piece : m_pieces) {
        const float gone = piece.fading.Now(pass, *piece.model, piece.place);
        if (gone == 0) continue;
        draw(drawn, piece.first);
        drawn = piece.first + static_cast<int>(piece.model->triangles.size());
        tint.gone = gone;
        draw(piece.first, drawn);
        tint.gone = 0;
      }
    draw(drawn, m_geometry->Count());
  }

 private:
  struct Piece {
    base::Shared<Model> model;
    Matrix place;
    int first;  // the first of its indices
    Fading fading;
  };
  mutable std::vector<Piece> m_pieces;  // those that may fade
  std::unique_ptr<gpu::Geometry> m_geometry;
};

const Look& LookNamed(const std::string& name) {
  if (name == "cave") return Look::Cave();
  if (name == "mist") return Look::Mist();
  return name == "embers" ? Look::Embers() : Look::Day();
}
}  // namespace

void Scenery::SetZone(const std::string& name) {
  m_zone = name;
  // A name set before Created is only stored; Created then builds it.
  if (m_created) Build();
}
void Scenery::Created() {
  m_created = true;
  Build();
}

void Scenery::Build() {
  // Walks a copy, as Destroy may change the list of children. Every child goes, whoever made it.
  for (auto* child : std::vector(object->Children())) Destroy(base::Ptr<Object>(child));
  std::string text;
  if (m_zone.empty()) return;
  if (!Resource::Read("Zone/" + m_zone + ".scene", text)) {
    base::LogError("there is no zone \"" + m_zone + "\"");
    return;
  }
  // Flat pieces get cells of their own, because they have another layer and cast no shadow.
  std::map<std::tuple<int, int, bool>, Cell*> cells;
  std::set<base::Shared<Model>, decltype([](auto& a, auto& b) { return a.Get() < b.Get(); })> held;  // read once each
  auto material = Material::Make("Scenery");
  std::istringstream lines(text);
  Look look = Look::Day();
  struct Standing {
    Vector3 at;
    Quaternion turn;
    Vector3 size;
  };
  std::vector<Standing> standing;
  Bounds all;
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::string name;
    if (!(words >> name) || name == "walk") continue;
    if (name == "light") {
      // A light line replaces the whole look, so the lamps read before it are carried over.
      Look before = std::move(look);
      words >> name;
      look = LookNamed(name);
      look.lamps = std::move(before.lamps);
      continue;
    }
    Vector3 at;
    float yaw = 0, scale = 1;
    // Numbers left out at the end of a line keep their defaults, yaw 0 and scale 1.
    words >> at.x >> at.y >> at.z >> yaw >> scale;
    if (name == "hero") {
      start = at;
      continue;
    }
    if (name == "glow") {
      // The fifth number, elsewhere the scale, is the lamp's fourth value; the yaw before it is
      // read but not used.
      look.lamps.push_back({at.x, at.y, at.z, scale});
      continue;
    }
    auto model = Resource::Load<Model>("Models/" + name);
    if (!model) continue;
    held.insert(model);
    bool ground = model->box.high.y <= 0.1f;
    // Rounded down, not towards zero: x = -3 belongs to cell -1, or the cells around zero would be
    // twice as wide.
    auto& cell =
        cells[{static_cast<int>(std::floor(at.x / kCell)), static_cast<int>(std::floor(at.z / kCell)), ground}];
    if (!cell) {
      auto made = Object::Make(ground ? "Ground" : "Cell", object);
      made->SetLayer(ground ? Layer::Map : object->Layer());
      cell = made->Add<Cell>().Get();
      cell->ground = ground;
      cell->SetSharedMaterial(material);
    }
    // Zones and walk grids count x to the left, as the model files do, so the loaded model is mirrored back.
    cell->Add(model, Matrix::Place(at, Quaternion::Euler(0, yaw, 0), {-scale, scale, scale}));
    if (ground) all.Add(cell->box);
    else if (model->box.high.y * scale > 0.6f &&
             at.y + model->box.low.y * scale < 0.5f) {  // no grass, nothing that hangs
      standing.push_back({at, Quaternion::Euler(0, yaw, 0), model->box.Size() * scale});
    }
  }
  for (auto& [place, cell] : cells) cell->Finish();
  // Waits for the last line, since SpotUnder is given the look and a later light line would have
  // thrown the spots away.
  for (auto& [at, turn, size] : standing) look.spots.push_back(SpotUnder(look, at, turn, size));
  Look::World() = look;
  if (all.Empty()) return;
  auto ground = Object::Make("Floor", object);
  ground->SetLayer(Layer::Ground);
  auto collider = ground->Add<Collider>();
  // One box under all the ground, gaps included, with its top at height 0. Ground from x = -20 to
  // 40 gives centre 10 and width 60.
  collider->SetCentre({all.Centre().x, -0.05f, all.Centre().z});
  collider->SetSize({all.Size().x, 0.1f, all.Size().z});
}

DESCRIBE(Scenery) { type.Property("zone", &T::Zone, &T::SetZone); }

}  // namespace engine
