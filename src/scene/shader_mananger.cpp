/*
 * Chooses the shaders of a character's materials and feeds them, frame by frame, with the hit glow
 * and with matrices from two helper cameras. Init() has to run first: it finds the camera that
 * looks at the character, builds the helpers and calls BindRenderer(), which sets shaders, map
 * corners and shadow. Collect() gathers renderers and materials from the model again whenever
 * shaders are set or switched. LateFrame() then writes the current values into all the materials
 * it holds, so other methods need only change the fields.
 */
#include "scene/shader_mananger.h"

#include "actors/actor.h"
#include "config/cfg.h"
#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shader.h"
#include "engine/draw/texture.h"
#include "engine/world/figure.h"
#include "scene/set_top_camera.h"
#include "scene/vek_game_camera.h"
#include "ui/pallete_manager.h"

COMPONENT(shader_mananger, shaderType);

namespace {

constexpr Vector3 DistRotation{25.5f, 134.45f, 0};
constexpr float GlowSeconds = 0.1f, GlowStrength = 3;
constexpr float PreviewOutline = 0.3f;
constexpr const char* Standard = "VekCharacterShader";

Vector4 AsInput(Vector2 v) { return {v.x, v.y, 0, 0}; }

enum class Kind { Head, Palette, Effect, Body };
// A shader that isn't listed counts as Body, so setShader() replaces it with the standard one. A
// shader that must survive as it is has to be entered here.
Kind KindOf(const std::string& shader) {
  static const std::map<std::string, Kind> kinds = {
      {"VekHeadTopShader", Kind::Head},
      {"Adaptation/VekHeadPreview" + Adaptation::GetAdaptionShader(), Kind::Head},
      {"VekCharacterWithGradient", Kind::Palette},
      {"VekEffect/3D/Additive(3D)", Kind::Effect},
      {"VekEffect/3D/Alpha Blended(3D)", Kind::Effect},
      {"VekEffect/2D/Additive Tint(2D)", Kind::Effect},
      {"VekCharacterShader_alpha", Kind::Effect},
      {"VekEffect/3D/Additive(3D)_alpha", Kind::Effect},
      {"VekEffect/3D/Alpha Blended(3D)_alpha", Kind::Effect}};
  auto found = kinds.find(shader);
  return found == kinds.end() ? Kind::Body : found->second;
}

// A material without a palette texture keeps its values.
void TellPaletteSize(Material& material) {
  auto palette = material.TextureValue("_palleteTex");
  if (!palette) return;
  material.Set("palletexscale", palette->Width());
  material.Set("palleteyscale", palette->Height());
}

}  // namespace

bool shader_mananger::IsPreview() const { return myActor && myActor->isPreviewModel; }

void shader_mananger::Init(Ptr<Object> model, Ptr<Object> skeleton) {
  // Has to be first: IsPreview(), on which the choice of camera below depends, reads myActor.
  myActor = object->Get<Actor>();
  lookCamera = IsPreview() ? Pointer::Camera() : Ptr<Camera>(VekGameCamera::inst().mainCamera.Get());
  // A preview seen through Camera_Viewport is measured by the camera of the UI root instead, if
  // there is one.
  if (IsPreview() && lookCamera && lookCamera->object->name == "Camera_Viewport")
    if (auto camera = Scene::Find("UI Root/Camera")) lookCamera = camera->Get<Camera>();
  rootObject = model;
  m_ref_node = skeleton;
  set2DCamera();
  setDistCamera();
  BindRenderer();
}

void shader_mananger::set2DCamera() {
  m_cam = Object::Make("PersonalCamera", object)->Add<Camera>();
  // Stays off because it draws nothing itself: only its matrices are used, in TellViews().
  m_cam->SetEnabled(false);
  m_cam->orthographic = true;
  m_cam->size = 1;
  m_cam->near = 0;
  m_cam->far = 30;
  m_axis = Object::Make("AxisTransform", object);
  m_axis->SetLocalPosition({});
  ScaleAxis();
}

void shader_mananger::setDistCamera() {
  // Hung on the skeleton if there is one, so that it follows its movement, and otherwise on the
  // object itself.
  distT = Object::Make("DistCameraParent", m_ref_node ? Ptr<Object>(m_ref_node.Get()) : object);
  distT->SetLocalPosition({});
  m_distCam = Object::Make("DistCamera", distT.Get())->Add<Camera>();
  // One unit in front of its parent; PlaceCameras() makes it look back there.
  m_distCam->object->SetLocalPosition({0, 0, 1});
  m_distCam->SetEnabled(false);
}

// Fits the axis to the shape of the picture: at 2000 by 1000 pixels the scale is 1.7 across and
// 0.85 in the other two directions. Enabled() may come before Init(), when there is neither axis
// nor camera, hence the test.
void shader_mananger::ScaleAxis() {
  if (!m_axis || !lookCamera) return;
  const float shape = lookCamera->PixelWidth() / lookCamera->PixelHeight();
  m_axis->SetLocalScale(Vector3(shape * 0.5f, 0.5f, 0.5f) * 1.7f);
}
void shader_mananger::Enabled() { ScaleAxis(); }

// The corners are copied, so after another map has been measured this must run again for the
// materials to learn of it.
void shader_mananger::BindRenderer() {
  setShader();
  leftTop = SetTopCamera::inst().mapstart;
  bottomRight = SetTopCamera::inst().mapend;
  BindShadow();
}

// Both lists are built anew from the model. A material from addMaterial() that isn't on the model
// therefore drops out here.
void shader_mananger::Collect() {
  Renderers.clear();
  mats.clear();
  if (!rootObject) return;
  for (auto& renderer : rootObject->AllBelow<Renderer>()) {
    Renderers.push_back(renderer);
    for (auto& material : renderer->Materials()) mats.push_back(material);
  }
}

// In a preview the outline has 0.3 of its normal width.
void shader_mananger::Light(Material& material) const {
  material.Set("_lighting", 1);
  material.Set("_lightTex", Resource::Load<Texture>("rimtex"));
  material.Set("_outlinesize", Actor::outlineSizeNormal * (IsPreview() ? PreviewOutline : 1));
}

// DIFFUSE swaps the shaders of heads and bodies and leaves effects and palettes theirs; GRADIENT
// gives each renderer's object a PalleteManager. Lighting is set for all types, after the swap, so
// that it reaches the shader that stays.
void shader_mananger::setShader() {
  Collect();
  if (shaderType == SHADER_TYPE::GRADIENT)
    for (auto& renderer : Renderers) renderer->object->GetOrAdd<PalleteManager>();
  for (auto& material : mats) {
    const Kind kind = KindOf(material->ShaderName());
    if (shaderType == SHADER_TYPE::DIFFUSE && kind == Kind::Palette) TellPaletteSize(*material);
    if (shaderType == SHADER_TYPE::DIFFUSE && (kind == Kind::Head || kind == Kind::Body)) {
      const std::string head = IsPreview() ? "Adaptation/VekHeadPreview" : "Adaptation/VekHeadTopShader";
      const char* body = IsPreview() && myActor->usePreviewShader ? "VekCharacterShader_Preview" : Standard;
      material->SetShader(kind == Kind::Head ? head + Adaptation::GetAdaptionShader() : body);
      // Alpha doesn't exceed 1, so a threshold of 1.5 discards the whole figure. SwitchShader()
      // brings it down to 0.5.
      if (myActor && !IsPreview()) material->Set("_Cutoff", 1.5f);  // until the actor shows itself
    }
    Light(*material);
  }
}

// Only materials with the standard shader are switched; heads, effects and preview bodies keep
// theirs. Since Collect() runs first, parts added to the model since the last time are included.
void shader_mananger::SwitchShader(std::string_view shaderName) {
  Collect();
  for (auto& material : mats) {
    if (material->ShaderName() != Standard) continue;
    material->SetShader(shaderName);
    material->Set("_Cutoff", 0.5f);
    Light(*material);
  }
}

// The material gets the values of each frame from now on, but neither a new shader nor lighting.
void shader_mananger::addMaterial(Shared<Material> material) { mats.push_back(material); }

// --- the shadow

static void CastShadow(Ptr<Object> model, bool casts) {
  if (!model) return;
  for (auto& figure : model->AllBelow<Figure>(true)) figure->castsShadow = casts;
}
void shader_mananger::BindShadow() {
  // Only the exact text "false" forbids the shadow; an empty or other value leaves it to the
  // general setting.
  const bool never = myActor && myActor->data.Get("useShadow") == "false";
  CastShadow(rootObject, CFG::isEnableDecalShadow && !never);
}
void shader_mananger::DestroyShadow() { CastShadow(rootObject, false); }

// --- every frame

void shader_mananger::PlaceCameras() {
  const Vector3 point = object->Position() + Vector3(0, targetHeight, 0);
  const float away = IsPreview() ? distanceAway_pre : distanceAway, up = IsPreview() ? distanceUp_pre : distanceUp;
  Vector3 view = lookCamera->object->Forward();
  // The axis takes the full direction of view, before it is flattened. The camera below uses the
  // flat one, so its distance doesn't shrink when the view tilts down.
  m_axis->SetForward(view);
  view.y = 0;
  m_cam->object->SetPosition(point + Vector3(0, up, 0) - view.Normalised() * away);
  m_cam->object->LookAt(point);
  if (!distT) return;
  // The camera is a child of distT, so it keeps looking at its parent when distT is turned
  // afterwards.
  m_distCam->object->LookAt(distT->Position());
  distT->SetEuler(DistRotation + Vector3(0, VekGameCamera::inst().object->Euler().y - VekGameCamera::Yaw, 0));
}

void shader_mananger::LateFrame() {
  if (!Camera::Main() || !lookCamera || !m_cam) return;
  // Whoever changes shaderType need not call setShader(); the change takes effect here, before the
  // values of the frame are written.
  if (shaderType != m_shaderType_old) {
    m_shaderType_old = shaderType;
    setShader();
  }
  static const InputName glow("_hitglow"), colour("_hitcolor");
  // Materials may have gone since Collect(), and the loop below uses them without a test.
  std::erase_if(mats, [](auto& material) { return !material; });
  for (auto& material : mats) {
    material->Set(glow, hitglow);
    material->Set(colour, hitcolor);
    TellViews(*material);
  }
}

// Most of the work is spared for shaders that read none of the six inputs: the cameras are placed
// only for those that do.
void shader_mananger::TellViews(Material& material) {
  static const std::array<InputName, 6> inputs = {"_2DCamVP", "_PosM", "_2D_V", "_AxisM", "mapstart", "mapend"};
  const Shader& shader = material.UsedShader();
  if (std::ranges::none_of(inputs, [&](InputName input) { return shader.Reads(input); })) return;
  if (!lookCamera || !m_cam || !m_distCam) return;
  PlaceCameras();
  // Names are bound by position, so the order of the array matters. By it _PosM gets the matrix of
  // m_axis, and _AxisM the projection and view of m_distCam.
  const auto& [camera, place, distance, axis, start, end] = inputs;
  material.Set(camera, m_cam->Projection() * m_cam->View());
  material.Set(place, m_axis->World());
  material.Set(distance, m_distCam->View());
  material.Set(axis, m_distCam->Projection() * m_distCam->View());
  material.Set(start, AsInput(leftTop));
  material.Set(end, AsInput(bottomRight));
}

bool shader_mananger::IsVisibleFrom(const Bounds& bounds, const Camera& camera) { return camera.Sees(bounds); }

void shader_mananger::StartHitGlow() { Start(HitGlow()); }
// Only the two fields change; LateFrame() carries them to the materials. At rest the strength is
// 1, not 0.
Routine shader_mananger::HitGlow() {
  hitglow = GlowStrength;
  hitcolor = COLOR::HitColor;
  co_await Seconds(GlowSeconds);
  hitglow = 1;
  hitcolor = Color();
}
