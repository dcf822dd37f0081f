#include "engine/world/fading.h"

#include "engine/draw/draw_pass.h"
#include "engine/world/look.h"
#include "engine/world/model.h"

namespace engine {
namespace {
constexpr float kSeconds = 0.25f;       // to fade or to come back
constexpr float kItself = 0.2f;         // nearer than that it is what is watched, in whatever shape
constexpr float kBeforeTheEye = 0.45f;  // of the way to the watched place

// Between two points, as the model itself sees them.
struct Line {
  Vector3 from, way;

  bool Meets(const Bounds& box) const {
    float first = 0, last = 1;
    const auto slab = [&](float start, float along, float low, float high) {
      if (std::abs(along) < 1e-6f) return start >= low && start <= high;
      const float a = (low - start) / along, b = (high - start) / along;
      first = std::max(first, std::min(a, b));
      last = std::min(last, std::max(a, b));
      return first <= last;
    };
    return slab(from.x, way.x, box.low.x, box.high.x) && slab(from.y, way.y, box.low.y, box.high.y) &&
           slab(from.z, way.z, box.low.z, box.high.z);
  }
  bool Meets(const Vector3& a, const Vector3& b, const Vector3& c) const {
    const Vector3 ab = b - a, ac = c - a, across = Cross(way, ac), start = from - a;
    const float size = Dot(ab, across);
    if (std::abs(size) < 1e-9f) return false;
    const Vector3 turned = Cross(start, ab);
    const float u = Dot(start, across) / size, v = Dot(way, turned) / size, at = Dot(ac, turned) / size;
    return u >= 0 && v >= 0 && u + v <= 1 && at > 0 && at < 1;
  }
  bool Meets(const Model& model) const {
    const auto parts = model.PartsAtRest();
    const auto corner = [&](std::size_t i) {
      auto& c = model.corners[model.triangles[i]];
      return parts[c.part].Point(c.place);
    };
    for (std::size_t i = 0; i + 2 < model.triangles.size(); i += 3)
      if (Meets(corner(i), corner(i + 1), corner(i + 2))) return true;
    return false;
  }
};

// Whether a good part of it is seen above the watched place and near the eye.
bool StandsBeforeTheEye(const DrawPass& pass, const Vector3& watched, const Bounds& box, const Matrix& place) {
  const Vector3 sight = watched - pass.eye, half = box.Size() * 0.4f;
  for (float x : {-1.0f, 1.0f})
    for (float z : {-1.0f, 1.0f}) {
      const Vector3 corner = place.Point(box.Centre() + Vector3(half.x * x, half.y, half.z * z));
      const float along = Dot(corner - pass.eye, sight) / Dot(sight, sight);
      const Vector4 seen = pass.toClip * Vector4{corner.x, corner.y, corner.z, 1};
      if (along > 0 && along < kBeforeTheEye && corner.y > watched.y + 1 && std::abs(seen.x) < seen.w &&
          std::abs(seen.y) < seen.w)
        return true;
    }
  return false;
}
}  // namespace

bool Fading::Hides(const DrawPass& pass, const Model& model, const Matrix& place) const {
  const Vector3& watched = *pass.look->watched;
  const Vector3 aside = place.Position() - watched;
  if (std::hypot(aside.x, aside.z) < kItself) return false;
  const Matrix back = place.Inverse();
  const Vector3 eye = back.Point(pass.eye);
  int hidden = 0;
  constexpr Vector2 figure[] = {{0, 0},        {0, 0.7f},     {0, -0.4f},    {0.3f, 0.4f},
                                {0.3f, -0.2f}, {-0.3f, 0.4f}, {-0.3f, -0.2f}};
  for (const Vector2 at : figure) {
    const Line line{eye, back.Point(watched + pass.right * at.x + Vector3(0, at.y, 0)) - eye};
    hidden += line.Meets(model.box) && line.Meets(model);
  }
  return hidden > (m_hides ? 0 : 1) || StandsBeforeTheEye(pass, watched, model.box, place);  // it doesn't flicker
}

float Fading::Now(const DrawPass& pass, const Model& model, const Matrix& place) {
  if (!pass.look->watched) {
    m_seen.reset();
    return m_gone = 0;
  }
  const float passed = m_seen ? std::max(0.0f, pass.time - m_time) / kSeconds : 1;
  const View view{pass.eye, *pass.look->watched, place};
  if (m_seen != view) m_hides = Hides(pass, model, place);
  m_seen = view;
  m_time = pass.time;
  m_gone = m_hides ? std::min(m_most, m_gone + passed) : std::max(0.0f, m_gone - passed);
  return m_gone;
}

}  // namespace engine
