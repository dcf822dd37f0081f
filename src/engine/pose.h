#pragma once
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/clip.h"
#include "engine/object.h"

namespace engine {

// Brings the objects below one into the pose of clips. What no clip names is never touched; what one clip names and
// another doesn't stands at rest in the other.
class Pose {
 public:
  struct Part {
    const Clip* clip;
    float seconds;  // in the clip
    float weight;   // 1 = wholly
    bool whole;     // what it doesn't name goes to rest; else it stays as the parts before have left it
  };
  explicit Pose(Object& root) : m_root(&root) {}
  void Set(std::span<const Part> parts);  // later ones over earlier ones
  void Forget();                          // the objects are looked up again

 private:
  struct Local {
    Vector3 position, scale;
    Quaternion rotation;
  };
  struct Joint {
    base::Ref<Object> object;
    Local rest;
  };
  struct Tracks {
    std::int16_t position = -1, rotation = -1, scale = -1;
  };
  struct Binding {
    base::Shared<Clip> clip;
    std::vector<Tracks> joints;
    std::vector<const Clip::Track*> others;  // flags and fields
  };
  const Binding& Bind(const Clip& clip);
  std::size_t FindJoint(const std::string& name);
  void Drive(const Clip::Track& track, float seconds, float length);

  base::Ref<Object> m_root;
  std::vector<Joint> m_joints;
  std::vector<std::string> m_names;  // of the joints
  std::unordered_map<const Clip*, Binding> m_bindings;
};

}  // namespace engine
