#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {

// Places, turns and sizes of named objects over time, values of component fields, and events.
class Clip final : public Asset {
 public:
  struct Event {  // calls an operation of a component on the animated object
    float time = 0;
    std::string operation;
    Argument argument;
  };
  enum class Kind : std::uint8_t { Position, Rotation, Scale, Active, Field };
  struct Track {
    std::string target;  // name or path of the object; "" = the animated one
    Kind kind = Kind::Position;
    std::string component, field;
    std::vector<float> times;   // in order; empty: the keys are spread evenly
    std::vector<Vector4> keys;  // rotations as quaternions
  };
  float length = 0;  // seconds
  bool loop = false;
  std::vector<Track> tracks;
  std::vector<Event> events;  // by time

  void Finish();  // call this after adding everything: turns take the short way, events are sorted
};

// "Effect/UI/Shake" is a clip file; "Models/knight_m#run" a clip of a model.
base::Shared<Clip> LoadClip(std::string_view path);
bool Parse(std::string_view text, base::Shared<Clip>& out);

}  // namespace engine
