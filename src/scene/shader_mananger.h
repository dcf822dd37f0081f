#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

class Actor;
namespace engine {
class Camera;
class Material;
class Renderer;
}  // namespace engine

// On an actor: how its model is drawn, and its shadow. It keeps some cameras around the model, which never draw: a
// shader may use their views.
class shader_mananger : public Component {
 public:
  enum class SHADER_TYPE { DIFFUSE, GRADIENT };
  SHADER_TYPE shaderType = SHADER_TYPE::DIFFUSE;

  // The camera behind the model looks at a point targetHeight above its feet, from this far away and up.
  float targetHeight = 0, distanceAway = 11.38f, distanceUp = 2.7f;
  float distanceAway_pre = 11.38f, distanceUp_pre = 2.7f;  // of a preview

  void Init(Ptr<Object> model, Ptr<Object> skeleton);
  void BindRenderer();  // after things were put on or taken off
  void setShader();
  void StartHitGlow();
  void addMaterial(Ptr<Object> /*effect*/, float /*time*/) {}  // what is attached keeps its own look

  void TellViews(Material& material);  // sets its cameras' views and the map's corners, if the shader reads them

  void BindShadow();
  void DestroyShadow();

  std::vector<Ref<Renderer>> Renderers;

  // --- nothing in the game calls these
  Ptr<Object> Axis() const { return m_axis; }
  void SwitchShader(std::string_view shaderName);  // in place of the usual one
  void addMaterial(Shared<Material> material);
  static bool IsVisibleFrom(const Bounds& bounds, const Camera& camera);  // at least a part of it
  Ptr<Camera> Cam() const { return m_cam; }
  Ptr<Camera> DistCamera() const { return m_distCam; }

 protected:
  void Enabled() override;
  void LateFrame() override;

 private:
  void set2DCamera();
  void setDistCamera();
  void ScaleAxis();
  void Collect();
  void Light(Material& material) const;
  void PlaceCameras();
  Routine HitGlow();
  bool IsPreview() const;

  SHADER_TYPE m_shaderType_old = SHADER_TYPE::DIFFUSE;
  Ref<Actor> myActor;
  Ref<Object> rootObject, m_ref_node, m_axis, distT;
  Ref<Camera> m_cam, m_distCam, lookCamera;
  std::vector<Ref<Material>> mats;
  Vector2 leftTop, bottomRight;  // of the map
  float hitglow = 1;
  Color hitcolor;
};
