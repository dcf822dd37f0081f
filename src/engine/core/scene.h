#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/object.h"

namespace engine {

class SceneLoad : public Operation {
 public:
  bool Done() const override { return done; }
  bool done = false;
  std::string error;  // "" = the scene is there
};

enum class SceneMode { Replace, Add };

// The tree of everything that exists. Objects made by code belong to the current scene.
namespace Scene {
Object& Root();            // above all scenes; never destroyed
std::string Current();     // its name; may be empty
base::Ptr<Object> Home();  // where objects without a parent belong: the current scene

// Loads the scene at the end of a frame. Replace first destroys every object without Keep(). With an unknown scene, the
// operation ends with an error and nothing changes.
std::shared_ptr<SceneLoad> Load(std::string name, SceneMode mode = SceneMode::Replace);
void Keep(base::Ptr<Object> object);  // keeps it, and all below it, through every later change

// Active objects only.
base::Ptr<Object> Find(std::string_view path);  // the first name at any depth, then down the path
template <class T>
base::Ptr<T> First() {
  auto all = Root().AllBelow<T>();
  return all.empty() ? nullptr : all.front();
}
}  // namespace Scene

int LayerNumber(std::string_view name);  // −1 for an unknown one; −1 as a mask means every layer
namespace Layer {
inline constexpr int Default = 0, Effect = 1, UI = 5, Guide = 6, UI_Overstory = 7, Map = 8, CustomClip = 10,
                     Character = 12, Tok = 13, Ground = 14, CustomClipPopup = 17;
}

}  // namespace engine
