#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/platform/resource.h"

namespace engine {
class Material;
class Renderer;
class Texture;
}  // namespace engine

// A dark patch under a model, as large as the model is wide.
class DecalFootprint : public Component {
 public:
  Shared<Texture> tex;
  float mulScale = 1;
  int depth = 0;  // the later, the higher

 protected:
  void Created() override;
  void Enabled() override;
  void Lay();                               // flat on the ground, every frame
  bool Follow(const Vector3& proportions);  // false: there is nothing to follow
  Ptr<Material> DecalMaterial() const;

  std::vector<Ref<Renderer>> m_list_skinnedMeshRenderer;
  Ref<Object> m_pelvis;
  float m_inity = 0;

 private:
  virtual Vector3 Proportions() const = 0;
};

// The shadow of an actor.
class work : public DecalFootprint {
 public:
  // --- nothing in the game calls these
  void EnableShadow() { m_isShadow = true; }
  void fadeout(float seconds);

 protected:
  void LateFrame() override;

 private:
  Vector3 Proportions() const override { return {0.8f, 0.8f, 0.7f}; }
  bool m_isShadow = false;
};

// The same for effects.
class work_eff : public DecalFootprint {
 protected:
  void LateFrame() override;

 private:
  Vector3 Proportions() const override { return {0.32f, 0.24f, 0.7f}; }
};

// A patch that can drift towards something.
class setscreenspacedecalinfo : public Component {
 public:
  Ref<Object> t;
  float n = 0.5f;  // how far

 protected:
  void Created() override;
  void LateFrame() override;

 private:
  Vector3 initpos;
};
