/*
 * Builds figures of a mount, of the player's character, or of both on its object, and fits their
 * size, place and effects to a screen. Each Show call goes through Begin, which refuses when
 * scene, mount and looks are unchanged, and otherwise destroys the old figures and remembers the
 * new request before anything is built. PlaceFigure then gives each figure its pose and switches
 * its MountEffect from the world's parts to the screen's. Drags arrive as a message that shifts
 * the heights of two figures standing side by side.
 */
#include "features/mounts/mount_preview.h"

#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/world/collider.h"
#include "features/character/char_model_rotate.h"
#include "player/actor_info.h"
#include "player/inventory.h"
#include "player/player.h"
#include "ui/preview_model.h"

COMPONENT(MountPreview)
COMPONENT(MountEffect, sceneEffPrefix, previewEffPrefix)

// The rows of the largest mounts say how much to shrink them.
static float Shrunk(int mountId, std::string_view column) {
  Row row = DataListManager::inst.GetData("PetMounts", mountId);
  // A missing row, an empty cell and a value of zero or less all give 1, so callers can multiply
  // without a check.
  const float scale = row ? row.GetFloat(column) : 0;
  return scale > 0 ? scale : 1;
}
float RiderScale(int mountId) { return Shrunk(mountId, "RiderScale"); }
static float SizeOnStage(int mountId, bool ridden) {
  // With ShowScale 0.5 and RiderScale 0.8 a mount alone gets 0.5 * 260 = 130, and its rider 0.5 *
  // 220 * 0.8 = 88. A character without a mount has ID 0 and takes the 260.
  return Shrunk(mountId, "ShowScale") * (ridden && mountId != 0 ? 220 * RiderScale(mountId) : 260);
}

static Ptr<Object> PlaceFigure(Ptr<Object> figure, float x, float size) {
  if (!figure) return nullptr;
  figure->SetLocalPosition({x, 0, 0});
  figure->SetLocalScale(size);
  figure->SetLocalEuler({0, -30, 0});
  if (auto box = figure->Get<Collider>()) box->SetEnabled(false);
  // MountEffect starts with the world's effects showing, so a figure on a screen has to be
  // switched over.
  if (auto effects = figure->GetBelow<MountEffect>()) effects->ShowPreviewEffect();
  return figure;
}

void MountPreview::Created() {
  object->tag = "OneFigure";
  CharModelRotate::rotateEventMsg += Bind(this, &MountPreview::CharModelRotate_rotateEventMsg);
}

// Screens are redrawn at every change of money, so a figure that already stands there isn't built again.
bool MountPreview::Begin(Scene scene, int mountId) {
  // Without a current actor the last looks are kept, so that only scene and mount decide.
  const auto looks = PLAYER::CurrentActorInfo() ? PLAYER::GetCharacterEquipInfo() : m_looks;
  if (scene == m_scene && mountId == m_mountId && looks == m_looks) return false;
  Clear();
  m_scene = scene;
  m_mountId = mountId;
  m_looks = looks;
  return true;
}

void MountPreview::ShowMount(int mountId) {
  if (Begin(Scene::Mount, mountId)) petObj = CreatePetPreview(mountId, 0);
}
void MountPreview::ShowRider(int mountId) {
  if (Begin(Scene::Rider, mountId)) characterObj = CreateCharacterPreview(mountId, 0);
}
void MountPreview::ShowBeside(int mountId) {
  constexpr float kApart = 150;
  if (!Begin(Scene::Beside, mountId)) return;
  characterObj = CreateCharacterPreview(0, kApart);
  petObj = CreatePetPreview(mountId, -kApart / 2);
}

void MountPreview::Clear() {
  if (characterObj) engine::Destroy(characterObj);
  if (petObj) engine::Destroy(petObj);
  // No Show call asks for Empty, so after this the next one builds again even for the same mount.
  m_scene = Scene::Empty;
}

Ptr<Object> MountPreview::CreatePetPreview(int mountId, float x) {
  Row row = DataListManager::inst.GetData("PetMounts", mountId);
  return row ? PlaceFigure(VekUtil::MakePreviewPet(row.Name(), object, true, true), x, SizeOnStage(mountId, false))
             : nullptr;
}
Ptr<Object> MountPreview::CreateCharacterPreview(int mountId, float x) {
  constexpr std::size_t kMountLook = 8;
  auto me = PLAYER::CurrentActorInfo();
  if (!me) return nullptr;
  // The mount goes into a copy: written into m_looks, it would spoil the comparison in Begin.
  auto looks = m_looks;
  looks[kMountLook] = mountId;
  return PlaceFigure(VekUtil::MakePreviewCharacter(me->jobID, looks, object, true, true), x,
                     SizeOnStage(mountId, true));
}

// Of two figures side by side, the one that the turn brings to the front sinks a little, and the other rises.
void MountPreview::CharModelRotate_rotateEventMsg() {
  constexpr float kMost = 10;
  if (!characterObj || !petObj) return;
  // Adding 360 first brings angles from -360 up into the range 0 to 4 quarters. At 90 degrees rise
  // is 1 (character at -10, mount at +10), at 180 it is 0, at 270 it is -1.
  const float quarters = std::fmod(object->LocalEuler().y + 360, 360.f) / 90;
  float rise = quarters - 4;
  if (quarters <= 1) rise = quarters;
  else if (quarters <= 3) rise = 2 - quarters;
  characterObj->SetLocalPosition({characterObj->LocalPosition().x, -rise * kMost, 0});
  petObj->SetLocalPosition({petObj->LocalPosition().x, rise * kMost, 0});
}

void MountEffect::Created() {
  // Parts are gathered before any is switched off, because Collect doesn't descend into inactive
  // children.
  Collect(*object);
  ShowSceneEffect();
}
void MountEffect::Collect(Object& part) {
  // The whole name has to match, despite the fields being called prefixes: a part named "Effect_1"
  // lands in neither list.
  if (part.name == previewEffPrefix) previewEffs.push_back(&part);
  else if (part.name == sceneEffPrefix) sceneEffs.push_back(&part);
  for (Object* child : part.Children())
    if (child->Active()) Collect(*child);
}
void MountEffect::SetEffectActive(bool sceneEffActive, bool previewEffActive) {
  for (auto& effect : sceneEffs)
    if (effect) effect->SetActive(sceneEffActive);
  for (auto& effect : previewEffs)
    if (effect) effect->SetActive(previewEffActive);
}
