#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/describe.h"
#include "engine/math.h"
#include "engine/resource.h"

namespace engine {

// Turns, places and sizes of named objects over time, values of component fields, and events.
class Clip final : public Asset {
 public:
  struct Event {
    float time = 0;  // seconds
    std::string operation;
    Argument argument;
  };
  enum class Kind : std::uint8_t { Position, Rotation, Scale, Active, Field };
  struct Track {
    std::string target;  // path or name of the object; "" = the animated one
    Kind kind = Kind::Position;
    std::string component, field;  // of a field
    std::vector<float> times;      // none: the keys are spread evenly
    std::vector<Vector4> keys;     // rotations as quaternions
  };
  float length = 0;
  bool loop = false;
  std::vector<Track> tracks;
  std::vector<Event> events;  // by time
};

// Named states on layers, each with a clip.
class AnimationController : public Asset {
 public:
  struct State {
    std::string name;
    base::Shared<Clip> clip;
    float speed = 1;
    std::string next;  // goes on there when it has ended; "" = stays
  };
  struct Layer {
    std::string name = "Base Layer";
    std::vector<State> states;  // the first one is the default
  };
  std::vector<Layer> layers;
  // With other clips in the same states: put and get by the name of the base's clip.
  base::Shared<AnimationController> Override() const;
  base::Shared<Clip> GetClip(std::string_view id) const;  // none when absent
  void SetClip(std::string_view id, base::Shared<Clip> clip);
  float ClipLength(std::string_view id) const;  // seconds; 0 when absent

  static base::Shared<AnimationController> Make();

 private:
  std::vector<std::pair<std::string, base::Shared<Clip>>> m_overrides;
};

struct StateInfo {
  std::string_view name;     // "Base Layer.run"
  std::uint32_t hash = 0;    // StateHash(name)
  float length = 0;          // seconds
  float normalisedTime = 0;  // 1 = the end; keeps growing
  bool loop = false;
  bool IsName(std::string_view state) const;  // with or without its layer
};
std::uint32_t StateHash(std::string_view name);

// Plays the states of a controller on the objects below its own.
class Animator final : public Component {
 public:
  Animator();
  ~Animator() override;
  float speed = 1;  // 0 = frozen

  const base::Shared<AnimationController>& Controller() const;
  void SetController(base::Shared<AnimationController> controller);

  // Starts the state from its beginning. The length is a fraction of the new clip; until the fade is over the current
  // state is the one being left.
  void CrossFade(std::string_view state, float length, int layer = 0);
  // Jumps: 0 = the start of the state, 1 = its last frame.
  void Play(std::string_view state, int layer = 0, float time = 0);
  void Evaluate();  // poses the model now
  StateInfo Current(int layer = 0) const;
  bool Fading(int layer = 0) const;
  bool HasState(std::string_view state, int layer = 0) const;
  void Rebind();  // after objects below have been added or taken away

  struct Player;  // internal

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  friend struct AnimationSystem;
  std::unique_ptr<Player> m_player;
};

// Clips by name, without states. Plays its default clip from the start when it is enabled.
class Animation final : public Component {
 public:
  Animation();
  ~Animation() override;
  base::Shared<Clip> clip;  // the default one
  bool playAutomatically = true;
  void AddClip(base::Shared<Clip> added, std::string_view name);
  base::Shared<Clip> GetClip(std::string_view name) const;
  float Length(std::string_view name) const;  // seconds; 0 when absent
  bool Play(std::string_view name = "");      // false for an unknown one
  void CrossFade(std::string_view name, float seconds = 0.3f);
  void Stop();
  bool Playing() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend struct AnimationSystem;
  struct Running;
  std::unique_ptr<Running> m_running;
  std::map<std::string, base::Shared<Clip>, std::less<>> m_clips;
};

}  // namespace engine
