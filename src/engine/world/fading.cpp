/*
 * Works out how much of a model is to fade so that the watched place stays in view. Now() is
 * called when the model is drawn and moves the faded share towards its limit or back to 0 by the
 * time passed. Hides() makes the decision: it draws lines from the eye to points around the
 * watched place and across the picture, and counts those that the model's triangles block. The
 * view and the last decision are kept between calls.
 */
#include "engine/world/fading.h"

#include "engine/draw/draw_pass.h"
#include "engine/world/look.h"
#include "engine/world/model.h"

namespace engine {
namespace {
constexpr float kSeconds = 0.25f;       // to fade or to come back
constexpr float kSecondsOfFigures = 1;  // slower, so that leaning over for a blow causes no flicker
constexpr float kItself = 0.2f;         // a model nearer than that is the watched one itself
constexpr float kBeforeTheEye = 0.7f;   // of the way to the watched place

// Between two points, in the model's own space.
struct Line {
  // `way` is the whole stretch, not a unit vector, so 0 is the eye and 1 the far end in both tests
  // below.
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
    // Strict at both ends: a triangle that touches the eye or the target doesn't block the line.
    return u >= 0 && v >= 0 && u + v <= 1 && at > 0 && at < 1;
  }
};

// Lines of sight: the model hides the view if it blocks `needed` of them.
struct Sights {
  int needed;
  std::vector<Line> lines{};

  void Add(const Line& line, const Bounds& box) {
    if (line.Meets(box)) lines.push_back(line);
  }
  bool CanBeEnough() const { return std::ssize(lines) >= needed; }
  bool AreEnoughWith(const Vector3& a, const Vector3& b, const Vector3& c) {
    // A blocked line is removed, so it counts once however many triangles cross it. With needed =
    // 2, two triangles blocking one line each bring it to 0.
    needed -= static_cast<int>(std::erase_if(lines, [&](const Line& line) { return line.Meets(a, b, c); }));
    return needed <= 0;
  }
};
}  // namespace

bool Fading::Hides(const DrawPass& pass, const Model& model, const Matrix& place, std::vector<Matrix> pose) const {
  const Vector3& watched = *pass.look->watched;
  const Vector3 aside = place.Position() - watched;
  if (std::hypot(aside.x, aside.z) < kItself) return false;
  const Matrix back = place.Inverse();
  const Vector3 eye = back.Point(pass.eye), sight = watched - pass.eye;
  // A model that hides already goes on doing so with one blocked line fewer than it took to start:
  // 1 instead of 2 for the figure, 2 instead of 3 for the picture.
  const int more = m_hides ? 0 : 1;  // so it doesn't flicker

  // A posed model 3 high gets 1.5 more on each side in x and z.
  const float lean = pose.empty() ? 0 : model.box.Size().y / 2;  // a blow or a fall reaches out of the box
  const Bounds box{model.box.low - Vector3(lean, 0, lean), model.box.high + Vector3(lean, 0, lean)};
  Sights figure{1 + more}, picture{2 + more};
  for (const Vector2 at :
       {Vector2(0, 0), {0, 0.7f}, {0, -0.4f}, {0.3f, 0.4f}, {0.3f, -0.2f}, {-0.3f, 0.4f}, {-0.3f, -0.2f}})
    figure.Add({eye, back.Point(watched + pass.right * at.x + Vector3(0, at.y, 0)) - eye}, box);
  // Offsets grow with the distance, so the grid covers the same part of the picture from near and
  // far: at a distance of 10, x = 0.6 means 6 to the side.
  const float far = std::sqrt(Dot(sight, sight));
  for (const float x : {-0.6f, -0.3f, 0.0f, 0.3f, 0.6f})
    for (const float y : {-0.3f, -0.1f, 0.1f, 0.3f}) {
      const Vector3 way = (sight + (pass.right * x + pass.up * y) * far) * kBeforeTheEye;
      picture.Add({eye, back.Point(pass.eye + way) - eye}, box);
    }
  // Lines that miss the box can't be blocked, so often the triangles needn't be walked at all.
  if (!figure.CanBeEnough() && !picture.CanBeEnough()) return false;

  // The pose comes in world coordinates, the lines are in the model's space. It needs a matrix for
  // each part number that the corners use.
  for (Matrix& part : pose) part = back * part;
  const auto parts = pose.empty() ? model.PartsAtRest() : std::move(pose);
  const auto corner = [&](std::size_t i) {
    auto& c = model.corners[model.triangles[i]];
    return parts[c.part].Point(c.place);
  };
  for (std::size_t i = 0; i + 2 < model.triangles.size(); i += 3) {
    const Vector3 a = corner(i), b = corner(i + 1), c = corner(i + 2);
    if (figure.AreEnoughWith(a, b, c) || picture.AreEnoughWith(a, b, c)) return true;
  }
  return false;
}

float Fading::Now(const DrawPass& pass, const Model& model, const Matrix& place, const std::vector<Matrix>& pose) {
  if (!pass.look->watched) {
    // Forgetting the view makes the next call with a watched place count as the first one.
    m_seen.reset();
    return m_gone = 0;
  }
  const float seconds = pose.empty() ? kSeconds : kSecondsOfFigures;
  // The first time, 1 is enough to jump straight to the end without a visible fade. Later, 0.05 s
  // of 0.25 adds 0.2. A second call at the same time adds 0, so several passes don't hasten it.
  const float passed = m_seen ? static_cast<float>(std::max(0.0, pass.time - m_time)) / seconds : 1;
  const View view{pass.eye, *pass.look->watched, place};
  // A model at rest is tested again only when the eye, the watched place or the model has moved. A
  // pose isn't part of the view, so posed models are tested on each call.
  if (m_seen != view || !pose.empty()) m_hides = Hides(pass, model, place, pose);
  m_seen = view;
  m_time = pass.time;
  m_gone = m_hides ? std::min(m_most, m_gone + passed) : std::max(0.0f, m_gone - passed);
  return m_gone;
}

}  // namespace engine
