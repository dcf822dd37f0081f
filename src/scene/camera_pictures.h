#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/draw/camera.h"

namespace engine {
class Material;
}

// Smooth edges: the main camera's view, drawn larger and then made smaller.
class testalias : public Component, public CameraEffect {
 public:
  Shared<RenderTexture> TargetTexture;
  float scale = 2;
  bool CameraImage(const Texture& source, const Shared<RenderTexture>& destination) override;

 protected:
  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void Frame() override;

 private:
  Ref<Camera> depthcam;
  int l = 0;  // what the main camera used to draw
};

// A small picture of the map alone, for shaders that look for edges.
class getedge : public Component, public CameraEffect {
 public:
  Shared<RenderTexture> depthNormalTexture;
  std::string textureName = "NdotV";
  static Ref<Camera> theCam;  // of all of them
  Ptr<Material> material();
  void BeforeCamera(Camera& camera) override;

 protected:
  void Created() override;
  void Disabled() override;

 private:
  Shared<Material> m_Material;
};

// A texture that moves along.
class ScrollUV : public Component {
 public:
  float MscrollSpeed_X = 0.1f, MscrollSpeed_Y = 0.1f;  // widths and heights a second

 protected:
  void Frame() override;
};
