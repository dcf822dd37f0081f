#pragma once

// While anybody holds one, the game runs at a sixth of its speed. It lets go when it dies, and when the scene ends.
// Nothing else sets the time scale.
class SlowMotion {
 public:
  SlowMotion() = default;
  SlowMotion(const SlowMotion&) = delete;
  SlowMotion& operator=(const SlowMotion&) = delete;
  ~SlowMotion() { End(); }

  void Begin();
  void End();
  static void EndAll();  // whoever holds them: a result screen ends the slow motion of the last blow
};
