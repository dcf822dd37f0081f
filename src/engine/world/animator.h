#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/platform/resource.h"
#include "engine/world/clip.h"

namespace engine {

// Named states on layers, each with a clip. The first state of a layer is its default.
class AnimationController final : public Asset {
 public:
  struct State {
    std::string name, path;  // "run", "Base Layer.run"
    std::string clip;        // its id
    int hash = 0;            // StateHash(path)
    float speed = 1;
  };
  struct Layer {
    std::string name = "Base Layer";
    std::vector<State> states;
  };
  static base::Shared<AnimationController> Make();
  void AddState(std::string_view name, std::string_view clip = "", int layer = 0, float speed = 1);  // "" = its name
  const std::vector<Layer>& Layers() const { return m_layers; }
  void NameLayer(int layer, std::string name);  // before its states are added

  // The same states with clips of its own.
  base::Shared<AnimationController> Override() const;
  base::Shared<Clip> GetClip(std::string_view id) const;  // null when absent
  void SetClip(std::string_view id, base::Shared<Clip> clip);
  float ClipLength(std::string_view id) const;  // seconds; 0 when absent
  int Changes() const { return m_changes; }     // counts SetClip()

 private:
  std::vector<Layer> m_layers;
  std::map<std::string, base::Shared<Clip>, std::less<>> m_clips;
  int m_changes = 0;
};

struct StateInfo {
  std::string_view path;     // "Base Layer.run"
  int hash = 0;              // StateHash(path)
  float length = 0;          // seconds
  float normalisedTime = 0;  // 1 = the end; keeps growing, also when the clip doesn't loop
  bool loop = false;
  bool IsName(std::string_view state) const;  // with or without its layer
};
int StateHash(std::string_view path);

// Plays the states of a controller on the objects below its own.
class Animator final : public Component {
 public:
  Animator();
  ~Animator() override;
  float speed = 1;  // 0 = frozen

  const base::Shared<AnimationController>& Controller() const;
  void SetController(base::Shared<AnimationController> controller);

  // Starts the state from its beginning. The length is a fraction of the new clip; until the fade is over the current
  // state is the one being left. 0: it switches at the next animation step.
  void CrossFade(std::string_view state, float length, int layer = 0);
  // Jumps: 0 = the start of the state, 1 = its last frame.
  void Play(std::string_view state, int layer = 0, float time = 0);
  void Play(int hash, int layer = 0, float time = 0);
  // How much of a layer shows over those below it: 0…1, at first 1. The first layer always shows wholly.
  void SetLayerWeight(int layer, float weight);
  void Evaluate();  // poses the model now
  StateInfo Current(int layer = 0) const;
  bool HasState(std::string_view state, int layer = 0) const;
  void Rebind();  // after objects below have been added or taken away

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend struct AnimationStep;
  struct Player;
  std::unique_ptr<Player> m_player;
};

// Clips by name, without states. Plays its default clip from the start when it is enabled.
class Animation final : public Component {
 public:
  Animation();
  ~Animation() override;
  base::Shared<Clip> clip;  // the default one
  bool playAutomatically = true;
  float speed = 1;
  void AddClip(base::Shared<Clip> added, std::string_view name);
  base::Shared<Clip> GetClip(std::string_view name) const;
  float Length(std::string_view name) const;  // seconds; 0 when absent
  bool Play(std::string_view name = "");      // from its start; false for an unknown one
  void CrossFade(std::string_view name, float seconds = 0.3f);
  void Stop();  // the pose stays
  bool Playing() const;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  friend struct AnimationStep;
  struct Player;
  std::unique_ptr<Player> m_player;
  std::map<std::string, base::Shared<Clip>, std::less<>> m_clips;
};

}  // namespace engine
