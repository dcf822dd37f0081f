/*
 * Simulates particle systems on the CPU and draws each one as a single batch of quads. Enabled
 * systems stand in a shared list, and once in a frame the particle step calls Advance on each,
 * which moves the old particles, drops the dead ones and lets Emit add new ones. Draw and
 * WorldBounds only read the result. With worldSpace a particle is stored in world coordinates from
 * its birth, otherwise in those of its object, and each method that uses its place must make that
 * distinction.
 */
#include "engine/world/particles.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/draw/mesh.h"
#include "engine/draw/shader.h"
#include "engine/draw/texture.h"

namespace engine {
namespace {
// Particles have their own random numbers: the game's must not depend on what is drawn.
float Random() {
  // An xorshift generator: the state must not be 0, or it would stay 0 for ever. The upper 24 bits
  // divided by 2^24 fit a float exactly and give 0 up to, but not including, 1.
  static std::uint32_t state = 0x9E3779B9;
  state ^= state << 13;
  state ^= state >> 17;
  state ^= state << 5;
  return static_cast<float>(state >> 8) / 16777216.0f;
}
float Random(const Span& s) { return s.low + (s.high - s.low) * Random(); }
Vector3 RandomDirection() {
  // An even z together with an even turn covers the sphere evenly. The max keeps rounding from
  // giving the root a negative number.
  float z = Random() * 2 - 1, turn = Random() * 360 * kDegree, r = std::sqrt(std::max(0.0f, 1 - z * z));
  return {r * std::cos(turn), r * std::sin(turn), z};
}

// The value at t of a list that is spread over 0…1.
template <class T>
T Over(const std::vector<T>& list, float t, const T& otherwise) {
  // With three entries and t = 0.75, `at` is 1.5, halfway between the second and the third. At t =
  // 1 both indices are the last entry.
  if (list.empty()) return otherwise;
  float at = t * static_cast<float>(list.size() - 1);
  auto i = std::min(static_cast<std::size_t>(at), list.size() - 1), next = std::min(i + 1, list.size() - 1);
  return Lerp(list[i], list[next], at - static_cast<float>(i));
}

std::vector<ParticleSystem*>& ActiveSystems() {
  static auto* all = new std::vector<ParticleSystem*>;
  return *all;
}
}  // namespace

bool Parse(std::string_view text, Span& out) {
  // Two numbers are tried first. A single one, such as "3", gives a span from 3 to 3.
  Vector2 both;
  if (Parse(text, both)) out = {both.x, both.y};
  else if (Parse(text, out.low)) out.high = out.low;
  else return false;
  return true;
}

struct ParticleSystem::Particle {
  Vector3 place, way;  // way: movement in a second
  float age, life, size, rotation, spin;
  Color colour;
};

ParticleSystem::ParticleSystem() = default;
ParticleSystem::~ParticleSystem() = default;
void ParticleSystem::Created() {
  // A material that was set earlier stays; only a system without one gets the glowing dot.
  if (!m_materials.empty()) return;
  auto spark = Material::Make("VekEffect/3D/Additive(3D)");
  spark->SetMainTexture(Texture::Dot());
  SetSharedMaterial(spark);
}
void ParticleSystem::Enabled() {
  Renderer::Enabled();
  ActiveSystems().push_back(this);
  // Starts this system alone, as the ones below it have a playOnAwake of their own.
  if (playOnAwake) Play(false);
}
void ParticleSystem::Disabled() {
  Renderer::Disabled();
  // The list holds plain pointers, so a system must leave it here, before it can be destroyed.
  std::erase(ActiveSystems(), this);
  Stop(false);
  Clear(false);
}

template <class F>
void ParticleSystem::WithChildren(bool children, F call) {
  if (!children) return call(*this);
  for (auto& system : object->AllBelow<ParticleSystem>(true)) call(*system);
}
void ParticleSystem::Play(bool children) {
  WithChildren(children, [](ParticleSystem& s) {
    if (!s.IsActive()) return;
    // A system that is already playing goes on where it is; only a stopped one starts from the
    // beginning. Particles still in flight stay in both cases.
    if (!s.m_playing) s.m_time = s.m_owed = 0;
    s.m_playing = true;
  });
}
void ParticleSystem::Stop(bool children) {
  // Ends only the emission. Advance carries the remaining particles to the end of their lives, and
  // until then Alive stays true.
  WithChildren(children, [](ParticleSystem& s) { s.m_playing = false; });
}
void ParticleSystem::Clear(bool children) {
  WithChildren(children, [](ParticleSystem& s) { s.m_particles.clear(); });
}
bool ParticleSystem::Alive(bool children) const {
  if (m_playing || !m_particles.empty()) return true;
  if (children)
    for (auto& system : object->AllBelow<ParticleSystem>())
      if (system->m_playing || !system->m_particles.empty()) return true;
  return false;
}
int ParticleSystem::Count() const { return static_cast<int>(m_particles.size()); }

// `age` is how long ago within this frame the particle was due. It starts that much older and
// further along its way, so that a long frame doesn't release its particles in one clump.
void ParticleSystem::Emit(float age) {
  if (Count() >= most) return;
  Vector3 place, way(0, 0, 1);
  switch (shape) {
    case Shape::Point: way = RandomDirection(); break;
    case Shape::Sphere:
      way = RandomDirection();
      // The cube root fills the sphere evenly: half the radius holds an eighth of the volume, and
      // 0.125 gives 0.5.
      place = way * (radius * std::cbrt(Random()));
      break;
    case Shape::Box: place = Scaled(box, {Random() - 0.5f, Random() - 0.5f, Random() - 0.5f}); break;
    case Shape::Cone:
    case Shape::Circle: {
      // The square root spreads places evenly over the disc. In a cone `out` also sets the tilt:
      // with an angle of 30, a particle halfway out leans 15 degrees and one in the middle goes
      // straight.
      float turn = Random() * 360 * kDegree, out = std::sqrt(Random());
      Vector3 side(std::cos(turn), std::sin(turn), 0);
      place = side * (radius * out);
      float open = std::min(angle, 89.0f) * kDegree * out;
      way = shape == Shape::Circle ? side : side * std::sin(open) + Vector3(0, 0, std::cos(open));
      break;
    }
  }
  Particle p;
  p.place = place;
  p.way = way * Random(speed);
  // The lower limit keeps Draw from dividing by 0 when it takes age / life.
  p.life = std::max(0.01f, Random(life));
  p.size = Random(size);
  p.rotation = Random(rotation);
  p.spin = Random(spin);
  p.colour = Lerp(colour, colour2, Random());
  // Converted once, at birth, so that the particle stays behind when the object moves on. The size
  // takes the scale here too, which is why Draw then uses 1.
  if (worldSpace) {
    p.place = object->ToWorld(p.place);
    p.way = object->World().Direction(p.way);
    p.size *= object->WorldScale().x;
  }
  p.place += p.way * age;
  p.age = age;
  if (p.age < p.life) m_particles.push_back(p);
}

void ParticleSystem::Advance(float seconds) {
  Vector3 pull = force - Vector3(0, 9.81f * gravity, 0);
  // Old particles move before new ones are emitted, as Emit has already brought the new ones to
  // the end of this frame.
  for (auto& p : m_particles) {
    p.age += seconds;
    p.way += pull * seconds;
    // Without the limit a long frame would turn the movement round: drag 5 over 0.5 s gives 1 -
    // 2.5 = -1.5.
    if (drag > 0) p.way *= std::max(0.0f, 1 - drag * seconds);
    p.place += p.way * seconds;
    p.rotation += p.spin * seconds;
  }
  std::erase_if(m_particles, [](auto& p) { return p.age >= p.life; });
  float left = seconds;
  // With duration 1, m_time 0.9 and a frame of 0.25, the first pass takes 0.1 and leaves 0.15,
  // which a looping system spends from 0 on.
  while (m_playing && left > 0) {  // to the end of the duration, then from the start again if it loops
    float part = std::min(left, std::max(0.0f, duration - m_time)), from = m_time;
    m_time += part;
    left -= part;
    for (auto& burst : bursts)
      if (burst.x >= from && (burst.x < m_time || (part > 0 && burst.x == from)))
        for (int i = std::min(base::Saturate(burst.y), most); i > 0; --i) Emit(left + m_time - burst.x);
    // No more particles can be due than there is room for.
    for (m_owed = std::min(m_owed + rate * part, static_cast<float>(most) + 1); m_owed >= 1 && Count() < most;
         m_owed -= 1)
      Emit(left + std::min(part, (m_owed - 1) / std::max(rate, 1e-6f)));
    // Whole particles that found no room are dropped and only the fraction is kept, so they don't
    // all burst out once there is room.
    m_owed -= std::floor(m_owed);
    if (m_time < duration) break;
    // A duration near 0 must not loop: `left` would hardly shrink or not at all, and the loop
    // above might not end.
    if (m_loop && duration > 0.001f) m_time = 0;
    else m_playing = false;
  }
}

struct ParticleStep {
  static void Run() {
    float passed = Time::Frame();
    // Advance must not enable or disable a system, as that would change the list during this loop.
    for (ParticleSystem* system : ActiveSystems()) system->Advance(passed);
  }
};
static const FrameStep g_particleStep(Step::Particles, ParticleStep::Run);

Bounds ParticleSystem::WorldBounds() const {
  Bounds box;
  float widest = 0;
  for (auto& p : m_particles) {
    box.Add(worldSpace ? p.place : object->ToWorld(p.place));
    widest = std::max(widest, p.size);
  }
  // An empty box is returned as it is, before `reach` could give it a size.
  if (box.Empty()) return box;
  Vector3 reach = Vector3(1, 1, 1) * (worldSpace ? widest : widest * std::abs(object->WorldScale().x));
  return {box.low - reach, box.high + reach};
}

void ParticleSystem::Draw(const DrawPass& pass) const {
  auto& material = SharedMaterial();
  if (m_particles.empty() || !material || pass.onlyDepth || pass.replacement || !gpu::Available()) return;
  // Shared by all systems to reuse their memory, so Draw must not run on two threads at once.
  static std::vector<MeshCorner> corners;
  static std::vector<std::uint32_t> order;
  corners.clear();
  order.clear();
  float scale = worldSpace ? 1 : std::abs(object->WorldScale().x);
  const Vector3 right = flat ? object->Right() : pass.right, up = flat ? object->Forward() : pass.up;
  int pictures = std::max(1, columns * rows);
  for (auto& p : m_particles) {
    float t = p.age / p.life, half = p.size * scale * Over(sizes, t, 1.0f) / 2;
    Vector3 middle = (worldSpace ? p.place : object->ToWorld(p.place)) - pass.forward * nearer;
    float turn = p.rotation * kDegree;
    Vector3 x = (right * std::cos(turn) + up * std::sin(turn)) * half;
    Vector3 y = (up * std::cos(turn) - right * std::sin(turn)) * half;
    if (stretched) {
      // The long side follows the movement instead of the rotation: at speed 10 it reaches 0.3
      // further each way.
      Vector3 way = worldSpace ? p.way : object->World().Direction(p.way);
      y = way.Normalised() * (half + way.Length() * 0.03f);
      x = Cross(y, pass.forward).Normalised() * half;
    }
    // Pictures run along the rows from the top. With 4 columns and 2 rows, t = 0.5 gives picture
    // 4, the first of the lower row, with u = 0 and v = 0.
    int picture = std::min(pictures - 1, static_cast<int>(t * static_cast<float>(pictures)));
    float w = 1.0f / static_cast<float>(std::max(1, columns)), h = 1.0f / static_cast<float>(std::max(1, rows));
    float u = static_cast<float>(picture % std::max(1, columns)) * w;
    float v = 1 - static_cast<float>(picture / std::max(1, columns) + 1) * h;
    Color c = p.colour * Over(colours, t, Color());
    auto first = static_cast<std::uint32_t>(corners.size());
    corners.push_back({middle - x - y, pass.forward, c, {u, v}});
    corners.push_back({middle - x + y, pass.forward, c, {u, v + h}});
    corners.push_back({middle + x + y, pass.forward, c, {u + w, v + h}});
    corners.push_back({middle + x - y, pass.forward, c, {u + w, v}});
    for (std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) order.push_back(first + i);
  }
  // Made at the first draw that has particles, hence the const_cast in a const method.
  auto& geometry = const_cast<ParticleSystem*>(this)->m_geometry;
  if (!geometry) geometry = MakeMeshGeometry();
  geometry->SetVertices(corners.data(), corners.size() * sizeof(MeshCorner), gpu::Usage::Dynamic);
  geometry->SetIndices(std::span<const std::uint32_t>(order), gpu::Usage::Dynamic);
  // The corners are already in world coordinates, so toWorld is the identity.
  material->UsedShader().Begin(pass, Vertices::Mesh, *material).Set("toWorld", Matrix());
  geometry->Draw();
}

// Material and loop go through their getters and setters; the others are reached directly as
// fields.
DESCRIBE(ParticleSystem) {
  type.Property("material", &T::SharedMaterial, &T::SetSharedMaterial);
  type.Property("loop", &T::Loop, &T::SetLoop);
  type.Member("duration", &T::duration).Member("playOnAwake", &T::playOnAwake).Member("rate", &T::rate);
  type.Member("bursts", &T::bursts).Member("most", &T::most).Member("shape", &T::shape).Member("angle", &T::angle);
  type.Member("radius", &T::radius).Member("box", &T::box).Member("life", &T::life).Member("speed", &T::speed);
  type.Member("size", &T::size).Member("rotation", &T::rotation).Member("spin", &T::spin);
  type.Member("colour", &T::colour).Member("colour2", &T::colour2).Member("worldSpace", &T::worldSpace);
  type.Member("force", &T::force).Member("gravity", &T::gravity).Member("drag", &T::drag);
  type.Member("colours", &T::colours).Member("sizes", &T::sizes).Member("stretched", &T::stretched);
  type.Member("flat", &T::flat).Member("nearer", &T::nearer);
  type.Member("columns", &T::columns).Member("rows", &T::rows);
}

}  // namespace engine
