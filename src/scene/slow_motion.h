#pragma once

// The game runs at a sixth of its speed from Begin() to End(); if several of these have begun, until the last one ends.
// Each also ends when it is destroyed, and with the scene. Nothing else sets the time scale.
class SlowMotion {
 public:
  SlowMotion() = default;
  SlowMotion(const SlowMotion&) = delete;
  SlowMotion& operator=(const SlowMotion&) = delete;
  ~SlowMotion() { End(); }

  void Begin();
  void End();
  static void EndAll();  // of all objects: a result screen ends the slow motion of the last blow
};
