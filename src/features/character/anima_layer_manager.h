#pragma once
#include <vector>

#include "base/ref.h"

namespace engine {
class Animator;
}

// A layer of an animator, and for how long it is wanted.
struct LayTime {
  int layer = 0;
  float time = 10;  // seconds
  bool mayChange = true;
  bool veryLong = true;  // its time stands still; only of one that may change

  void Pass(float seconds) {
    if (!veryLong || !mayChange) time -= seconds;
  }
};

// Shows one of an animator's upper layers at a time. One that may not change makes the others wait, and they are
// forgotten when their own time runs out meanwhile. Nothing in the game makes one.
class AnimaLayerManager {
 public:
  static constexpr LayTime zeroLayer{};
  explicit AnimaLayerManager(base::Ptr<engine::Animator> animator);  // with its controller; begins with the first layer
  void SetLayer(int layer, float time, bool mayChange, bool veryLong);
  void OnUpdateLayerTime(float seconds);  // every frame

 private:
  base::Ref<engine::Animator> m_animator;
  LayTime m_current = zeroLayer;
  int m_shown = 0;  // the layer
  std::vector<LayTime> m_waiting;
};
