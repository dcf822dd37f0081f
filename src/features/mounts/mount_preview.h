#pragma once
#include "engine/core/object.h"

// Shows a mount on a screen: alone, or under the player's character. The shared part MountStage has it on its
// "MainModel", in a glade, where a drag turns it; any other object takes it as components="MountPreview".
//   Child<MountPreview>("MainModel")->ShowRider(50001001);   // a row of "PetMounts"
// A figure that can't be built leaves the place empty.
class MountPreview final : public Component {
 public:
  void ShowMount(int mountId);
  void ShowRider(int mountId);
  void ShowBeside(int mountId);  // the character stands beside it
  void Clear();

 protected:
  void Created() override;

 private:
  enum class Scene { Empty, Mount, Rider, Beside };
  bool Begin(Scene scene, int mountId);
  Ptr<Object> CreatePetPreview(int mountId, float x);
  Ptr<Object> CreateCharacterPreview(int mountId, float x);
  void CharModelRotate_rotateEventMsg();

  Ref<Object> characterObj, petObj;
  Scene m_scene = Scene::Empty;
  int m_mountId = 0;
  std::array<int, 10> m_looks{};
};

// How much smaller than on other mounts a rider is shown, on whatever screen.
float RiderScale(int mountId);

// On the model of a mount: of its parts, those named "Effect" show in the world, "Effect_Preview" on screens.
class MountEffect final : public Component {
 public:
  std::string sceneEffPrefix = "Effect", previewEffPrefix = "Effect_Preview";
  void SetEffectActive(bool sceneEffActive, bool previewEffActive);
  void ShowSceneEffect() { SetEffectActive(true, false); }
  void ShowPreviewEffect() { SetEffectActive(false, true); }

 protected:
  void Created() override;

 private:
  void Collect(Object& part);
  std::vector<Ref<Object>> sceneEffs, previewEffs;
};
