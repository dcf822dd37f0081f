#pragma once
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/core/object.h"
#include "engine/world/clip.h"

namespace engine {

// Brings the objects below one into the pose of clips. What no clip names is never touched; what one clip names and
// another doesn't stands at rest in the other.
class Pose {
 public:
  struct Part {
    const Clip* clip;
    float seconds;  // in the clip
    float weight;   // 1 = wholly
    bool whole;     // true: objects that it doesn't name go to rest; false: they stay as earlier parts left them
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
    Object* object = nullptr;
    Local rest;
  };
  struct Tracks {
    const Clip::Track *position = nullptr, *rotation = nullptr, *scale = nullptr;
  };
  struct Binding {
    base::Shared<Clip> clip;
    std::vector<Tracks> joints;
    std::vector<const Clip::Track*> others;  // flags and fields
    std::size_t keys = 0;                    // of every track, when all are spread alike; else 0
  };
  const Binding& Bind(const Clip& clip);
  std::size_t FindJoint(const std::string& name);
  void CheckObjects();
  void SetOne(const Binding& binding, float seconds);
  void Drive(const Clip::Track& track, float seconds, float length);

  base::Ref<Object> m_root;
  std::vector<Joint> m_joints;
  std::vector<base::Ref<Object>> m_objects;  // of the joints; looked at only when posed objects have died
  std::vector<std::string> m_names;
  std::unordered_map<const Clip*, Binding> m_bindings;
  unsigned m_deaths = 0;
};

}  // namespace engine
