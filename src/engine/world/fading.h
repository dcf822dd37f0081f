#pragma once
#include <optional>
#include <vector>

#include "engine/core/math.h"

namespace engine {
class Model;
struct DrawPass;

// A model that hides the watched place, or a part of the picture around it, fades as a whole and comes back by itself.
class Fading {
 public:
  explicit Fading(float most) : m_most(most) {}
  // Returns 0 for a model that is wholly visible. `pose` is where the moving parts of the model are now.
  float Now(const DrawPass& pass, const Model& model, const Matrix& place, const std::vector<Matrix>& pose = {});

 private:
  bool Hides(const DrawPass& pass, const Model& model, const Matrix& place, std::vector<Matrix> pose) const;
  struct View {
    Vector3 eye, watched;
    Matrix place;
    bool operator==(const View&) const = default;
  };
  std::optional<View> m_seen;  // empty: nothing is known yet
  float m_most, m_gone = 0;
  double m_time = 0;
  bool m_hides = false;
};

}  // namespace engine
