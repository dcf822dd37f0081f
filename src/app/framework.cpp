/*
 * Runs the life of a scene and supplies the frameworks of the three account scenes. The public
 * methods of IFrameWork do the common work, such as switching the game cameras and freeing
 * resources, and call the virtual hooks that a scene overrides. The game manager asks
 * MakeFrameWork for an object, then calls OnBeginScene, OnProcess on each frame and OnEndScene, in
 * that order. A scene without an entry in the table gets the zone framework.
 */
#include "app/framework.h"

#include "app/framework_zone.h"
#include "app/game_manager.h"
#include "app/sdk_util.h"
#include "app/steps.h"
#include "engine/draw/material.h"
#include "engine/draw/renderer.h"
#include "engine/platform/input_device.h"
#include "engine/platform/resource.h"
#include "login/panel_barracks.h"
#include "login/panel_login.h"
#include "login/server_manager.h"
#include "login/session.h"
#include "net/net.h"
#include "resources/res_manager.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

// The game camera is there from the first zone on.
static void SetGameCameras(bool active) {
  if (VekGameCamera::Exists()) VekGameCamera::inst().SetActiveCamaras(active);
}

void IFrameWork::OnBeginScene() {
  SetGameCameras(false);
  // Set before the hook, so that frames and EndScene still follow if BeginScene throws.
  m_isEnable = true;
  BeginScene();
}
void IFrameWork::OnProcess(float deltaTime) {
  if (!m_isEnable) return;
  if (!std::exchange(m_isUpdated_Prime, true)) {
    // OnBeginScene switched the cameras off; they come back only with the first frame, before the
    // scene's own first update.
    SetGameCameras(true);
    OnPrimeUpdate();
  }
  if (InputDevice::BackKey()) OnInputBack();
  Process(deltaTime);
}
void IFrameWork::OnEndScene() {
  // Another scene may be requested while this one still loads. Then it never began and has nothing
  // to end, but the resources are unloaded all the same.
  if (m_isEnable) EndScene();
  ResManager::UnLoadRes();
}

namespace {

class FrameWork_Login final : public IFrameWork {
  std::string_view ID() const override { return "Login"; }
  void BeginScene() override {
    if (NET::m_protocol) NET::m_protocol->OnLogin();
    UI::RemoveChatPanel();  // the panel outlives scenes, and a chat line may have come after the last zone
    RunSteps(Moment::LoginBegins);
    if (!ServerManager::Instance().CurServer || !SDKUtil::IsLogged()) {
      PLAYER::InitFinish = false;
      SDKUtil::SendLogIn();
    }
    UI::SetVisiblePanel<Panel_Login>(true);
    SOUND::PlayBGM("Login", 1);
  }
  void OnInputBack() override { UI::CloseCurOpenPanel(); }
  void EndScene() override {
    if (auto login = UI::GetPanelExist<Panel_Login>()) login->SetVisible(false);
    UI::OnEndScene();
  }
};

class FrameWork_SelectCharacter final : public IFrameWork {
  std::string_view ID() const override { return "SelectCharacter"; }
  void BeginScene() override {
    UI::SetVisiblePanel<Panel_Barracks>(true);
    SOUND::PlayBGM("Barrack", 1);
  }
  void OnInputBack() override {
    NET::Reconnect();
    GameManager::ChangeScene("Login");
  }
  void EndScene() override { UI::OnEndScene(); }
};

// Its screens are part of the scene itself.
class FrameWork_CreateCharacter final : public IFrameWork {
  std::string_view ID() const override { return "CreateCharacter"; }
  void BeginScene() override { SOUND::PlayBGM("Barrack", 1); }
  void OnInputBack() override {
    GameManager::ChangeScene("SelectCharacter");
    if (!VekGameCamera::Exists()) return;
    if (auto overlay = VekGameCamera::inst().opaEffect->Get<Renderer>())
      overlay->SetSharedMaterial(Resource::Load<Material>("Effect/opa/Materials/opa"));
  }
  void EndScene() override { UI::OnEndScene(); }  // boxes aren't part of the scene
};

// Gives each class a maker of the same plain function type, which a constexpr table can hold.
template <class T>
std::unique_ptr<IFrameWork> Make() {
  return std::make_unique<T>();
}
struct Entry {
  std::string_view scene;
  std::unique_ptr<IFrameWork> (*make)();
};
constexpr Entry kAccountScenes[] = {{"Login", Make<FrameWork_Login>},
                                    {"SelectCharacter", Make<FrameWork_SelectCharacter>},
                                    {"CreateCharacter", Make<FrameWork_CreateCharacter>}};
}  // namespace

// An unknown or empty name counts as a zone too, so a caller that may have no scene must test for
// that first, as MainLoop::Quitting does.
bool IsZoneScene(std::string_view scene) {
  return scene != "Title" && std::ranges::find(kAccountScenes, scene, &Entry::scene) == std::end(kAccountScenes);
}
std::unique_ptr<IFrameWork> MakeFrameWork(std::string_view scene) {
  for (auto& entry : kAccountScenes)
    if (entry.scene == scene) return entry.make();
  return MakeZoneFrameWork();
}
