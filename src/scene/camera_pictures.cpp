/*
 * Draws extra pictures of the scene with hidden cameras and moves textures along. testalias draws
 * the scene into a texture of its own, empties the main camera's mask meanwhile and supplies that
 * texture as the camera's image. getedge has one camera shared by all its instances and publishes
 * its picture as a global texture for shaders. ScrollUV stands alone and only shifts a material's
 * offset.
 */
#include "scene/camera_pictures.h"

#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/scene.h"
#include "engine/draw/material.h"
#include "engine/draw/renderer.h"
#include "engine/draw/texture.h"
#include "scene/vek_game_camera.h"

COMPONENT(testalias, scale);
COMPONENT(getedge, textureName);
COMPONENT(ScrollUV, MscrollSpeed_X, MscrollSpeed_Y);

namespace {
Ptr<Camera> MainCamera() {
  return VekGameCamera::Exists() ? Ptr<Camera>(VekGameCamera::inst().mainCamera.Get()) : nullptr;
}

// A camera at `parent` with the view of `like`; it draws only on request.
Ptr<Camera> HiddenCamera(const char* name, Ptr<Object> parent, const Camera& like) {
  auto camera = Object::Make(name, parent)->Add<Camera>();
  camera->object->ResetLocal();
  camera->SetEnabled(false);
  camera->background = like.background;
  camera->fieldOfView = like.fieldOfView;
  camera->near = like.near;
  camera->far = like.far;
  return camera;
}
}  // namespace

void testalias::Created() {
  auto own = object->Get<Camera>();
  auto main = MainCamera();
  if (!own || !main) return SetEnabled(false);
  // With a scale of 2, a view of 1000 by 500 gets a texture of 2000 by 1000, four times the
  // pixels.
  if (!TargetTexture)
    TargetTexture = RenderTexture::Make(Saturate(own->PixelWidth() * scale), Saturate(own->PixelHeight() * scale), 24);
  depthcam = HiddenCamera("Smooth Camera", object, *own);
  depthcam->clear = own->clear;
  // Kept before Enabled sets the main camera's mask to 0; the hidden camera draws these layers in
  // its place.
  l = main->mask;
  depthcam->mask = l;
}

void testalias::Enabled() {
  // A mask that has been changed since Created is left alone. Disabled, however, puts l back
  // whatever the mask is by then.
  if (auto main = MainCamera(); main && main->mask == l) main->mask = 0;
}
void testalias::Disabled() {
  if (auto main = MainCamera()) main->mask = l;
}

void testalias::Frame() {
  if (!depthcam) return;
  depthcam->target = TargetTexture;
  depthcam->Draw();
  depthcam->target = {};
}

// The source is ignored, because the picture was already drawn in Frame. False means that nothing
// was written to the destination.
bool testalias::CameraImage(const Texture&, const Shared<RenderTexture>& destination) {
  if (!TargetTexture) return false;
  CopyTexture(*TargetTexture, destination);
  return true;
}

Ref<Camera> getedge::theCam;

// The first instance that finds a main camera makes the shared one, below its own object. Later
// instances reuse it but point it at their own texture, so the one created last decides where it
// draws.
void getedge::Created() {
  auto main = MainCamera();
  if (!theCam && main) {
    theCam = HiddenCamera("Depth Camera", object, *main);
    theCam->mask = 1 << Layer::Map;
  }
  if (!theCam) return;
  theCam->SetEnabled(false);
  if (!depthNormalTexture) depthNormalTexture = RenderTexture::Make(128, 128, 24);
  theCam->target = depthNormalTexture;
  Material::Global().Set(textureName, Shared<Texture>(depthNormalTexture.Get()));
}

void getedge::BeforeCamera(Camera&) {
  if (theCam) theCam->Draw("cameraEffect/GetIMGforEdgeFilter");
}

Ptr<Material> getedge::material() {
  if (!m_Material) m_Material = Material::Make("cameraEffect/GetIMGforEdgeFilter");
  return m_Material.Get();
}
void getedge::Disabled() { m_Material = {}; }

void ScrollUV::Frame() {
  auto renderer = object->Get<MeshRenderer>();
  // The remainder keeps the offset below one whole texture: at a speed of 0.1, 25 seconds give 2.5
  // and so 0.5.
  const auto offset = [](float speed) { return static_cast<float>(std::fmod(Time::Now() * speed, 1)); };
  if (auto material = renderer ? renderer->OwnMaterial() : nullptr)
    material->textureOffset = {offset(MscrollSpeed_X), offset(MscrollSpeed_Y)};
}
