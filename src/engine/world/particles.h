#pragma once
#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/draw/renderer.h"

namespace engine {
namespace gpu {
class Geometry;
}

struct Span {  // a value between two limits
  float low = 0, high = 0;
  bool operator==(const Span&) const = default;
};
bool Parse(std::string_view text, Span& out);  // "2" or "1,3"

// Sparks, smoke, leaves: many small pictures that face the camera. Activating its object plays it from the beginning;
// deactivating stops and empties it.
class ParticleSystem final : public Renderer {
 public:
  enum class Shape : std::uint8_t { Point, Sphere, Cone, Box, Circle };  // the cone opens along z
  // --- how they are born
  float duration = 5;  // seconds; then it ends or begins again
  bool playOnAwake = true;
  float rate = 10;              // a second
  std::vector<Vector2> bursts;  // time, count
  int most = 1000;
  Shape shape = Shape::Cone;
  float angle = 25, radius = 0.5f;
  Vector3 box{1, 1, 1};
  Span life{5, 5}, speed{5, 5}, size{1, 1}, rotation, spin;  // degrees
  Color colour, colour2;                                     // between these
  bool worldSpace = false;                                   // they stay behind when the object moves
  // --- how they change
  Vector3 force;  // in a second
  float gravity = 0, drag = 0;
  std::vector<Color> colours;  // factors over their life
  std::vector<float> sizes;
  bool stretched = false;     // along their way
  bool flat = false;          // in the object's own x and z, such as rings on the ground; else they face the camera
  float nearer = 0;           // drawn nearer by this: the figure that it surrounds doesn't hide it
  int columns = 1, rows = 1;  // pictures in the texture, shown one after the other

  void Play(bool children = true);
  void Stop(bool children = true);  // no new ones; those that are there live on
  void Clear(bool children = true);
  bool Alive(bool children = true) const;
  bool Playing() const { return m_playing; }
  bool Loop() const { return m_loop; }
  void SetLoop(bool loop) { m_loop = loop; }
  int Count() const;

  ParticleSystem();
  ~ParticleSystem() override;
  Bounds WorldBounds() const override;
  void Draw(const DrawPass& pass) const override;

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  friend struct ParticleStep;
  struct Particle;
  template <class F>
  void WithChildren(bool children, F call);
  void Advance(float seconds);
  void Emit(float age);
  std::vector<Particle> m_particles;
  std::unique_ptr<gpu::Geometry> m_geometry;
  float m_time = 0, m_owed = 0;
  bool m_playing = false, m_loop = true;
};

}  // namespace engine
