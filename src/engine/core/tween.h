#pragma once
#include "base/callback.h"
#include "engine/core/curve.h"
#include "engine/core/math.h"
#include "engine/core/moving.h"

namespace engine {

enum class Ease { Linear, InOut };  // InOut: quadratic
enum class Repeat { Once, Loop, PingPong };

// Changes something from one value to another in game time. The functions below start one from the present value; a
// running one of the same kind on that object is replaced and its end handlers are forgotten. The last value is exactly
// the target.
class Tween : public Moving {
 public:
  float seconds = 1;
  float delay = 0;
  Ease ease = Ease::Linear;
  Curve curve;  // if it has keys, it is applied to the eased time
  Repeat repeat = Repeat::Once;
  base::Signal<> started, finished;

  static base::Ptr<Tween> Position(base::Ptr<Object> object, float seconds, const Vector3& target);  // local
  static base::Ptr<Tween> Scale(base::Ptr<Object> object, float seconds, const Vector3& target);
  static base::Ptr<Tween> Rotation(base::Ptr<Object> object, float seconds, const Vector3& euler);
  static base::Ptr<Tween> Alpha(base::Ptr<Object> object, float seconds, float target);  // of its widget or panel
  static base::Ptr<Tween> Width(base::Ptr<Object> object, float seconds, int target);

  void PlayForward() { Play(true); }
  void PlayBackward() { Play(false); }
  void Play(bool forward);  // from where it stands
  void Reset();             // to its beginning; when it plays backwards, that is the target
  bool Running() const { return m_running; }
  // A tween that code has begun doesn't run in a copy of its object.
  bool BegunByCode() const { return m_byCode; }
  void Rest(bool rest) {
    if (rest) SetEnabled(false);
  }

  // From the start (0) to the target (1). The finishing call comes with exactly 1, played backwards with 0.
  virtual void Update(float factor, bool finished) = 0;

  void Begin(float length);  // restarts forwards, all else at its default; 0 or less: at the target at once

 protected:
  void Enabled() override;
  bool Step() override;

 private:
  void Apply(double factor, bool last);
  bool Advance(double passed);  // true at the end
  double m_factor = 0, m_waited = 0, m_seen = 0, m_ahead = 0;
  bool m_forward = true, m_running = false, m_begun = false, m_byCode = false;
};

class TweenPosition : public Tween {
 public:
  Vector3 from, to;
  void Update(float factor, bool finished) override;
};
class TweenScale : public Tween {
 public:
  Vector3 from{1, 1, 1}, to{1, 1, 1};
  void Update(float factor, bool finished) override;
};
class TweenRotation : public Tween {
 public:
  Vector3 from, to;  // degrees
  void Update(float factor, bool finished) override;
};
class TweenAlpha : public Tween {
 public:
  float from = 1, to = 1;
  void Update(float factor, bool finished) override;
};
class TweenColour : public Tween {
 public:
  Color from, to;
  void Update(float factor, bool finished) override;
};
class TweenWidth : public Tween {
 public:
  int from = 0, to = 0;
  void Update(float factor, bool finished) override;
};

// Between two anchors that may themselves move. Without `from` it begins where the object was.
class TweenTransform : public Tween {
 public:
  base::Ref<Object> from, to;
  bool parentWhenFinished = false;  // the object becomes a child of `to`
  static base::Ptr<TweenTransform> Begin(base::Ptr<Object> object, float seconds, base::Ptr<Object> from,
                                         base::Ptr<Object> to);
  void Update(float factor, bool finished) override;

 private:
  bool m_startKnown = false;
  Vector3 m_position, m_scale;
  Quaternion m_rotation;
};

}  // namespace engine
