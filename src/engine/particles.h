#pragma once
#include <memory>
#include <vector>

#include "engine/math.h"
#include "engine/renderer.h"

namespace engine {

struct Range {
  float low = 0, high = 0;
  bool operator==(const Range&) const = default;
};

// Sparks, smoke, leaves: many small pictures that face the camera. Activating its object plays it from the beginning;
// deactivating stops and empties it.
class ParticleSystem final : public Renderer {
 public:
  enum class Shape : std::uint8_t { Point, Sphere, Cone, Box, Circle };
  // --- how they are born
  float duration = 5;  // seconds; then it ends or begins again
  bool playOnAwake = true;
  float rate = 10;             // a second
  std::vector<Vector2> bursts; // time, count
  int most = 1000;
  Shape shape = Shape::Cone;
  float angle = 25, radius = 0.5f;  // of the cone; of all round shapes
  Vector3 box{1, 1, 1};
  Range life{5, 5}, speed{5, 5}, size{1, 1}, rotation{0, 0}, spin{0, 0};  // the size at the start; degrees
  Color startColour, startColour2;  // between these
  bool worldSpace = false;          // they stay behind when the object moves
  // --- how they change
  Vector3 force;               // a second
  float gravity = 0, drag = 0;
  std::vector<Color> colours;  // over their life
  std::vector<float> sizes;    // factors over their life
  bool stretched = false;      // along their way
  int columns = 1, rows = 1;   // frames in the picture, run through once in a life

  void Play(bool children = true);
  void Stop(bool children = true);  // no new ones; those there live on
  void Clear(bool children = true);
  bool Alive(bool children = true) const;
  bool Playing() const { return m_playing; }
  bool Loop() const { return m_loop; }
  void SetLoop(bool loop) { m_loop = loop; }
  float StartSize() const { return size.high; }
  void SetStartSize(float s) { size = {s, s}; }
  float StartSpeed() const { return speed.high; }
  void SetStartSpeed(float s) { speed = {s, s}; }
  float StartRotation() const { return rotation.high; }
  void SetStartRotation(float degrees) { rotation = {degrees, degrees}; }
  int Count() const;

  ParticleSystem();
  ~ParticleSystem() override;
  Bounds WorldBounds() const override;
  void Draw(const DrawPass& pass) const override;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend struct ParticleStep;
  struct Particle;
  void Advance(float seconds);
  void Emit(float age);
  std::vector<Particle> m_particles;
  float m_time = 0, m_owed = 0;
  bool m_playing = false, m_loop = true;
};

}  // namespace engine
