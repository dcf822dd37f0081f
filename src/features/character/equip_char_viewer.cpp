/*
 * Stands a figure on a stage while the viewer is enabled: the player's own, or one of a given job
 * in the player's looks. EnableCreateModelByJob only notes the job, so it has to be called before
 * the viewer is enabled, and the choice lasts until Disabled clears it. The card events are
 * followed for the same span, and ReplacePreview goes back to the player's own figure at any time.
 */
#include "features/character/equip_char_viewer.h"

#include "actors/actor.h"
#include "engine/core/describe.h"
#include "engine/world/animator.h"
#include "features/character/stage_figure.h"
#include "features/equipment/equip_icon.h"
#include "player/inventory.h"
#include "player/player.h"
#include "scene/vek_game_camera.h"

COMPONENT(EquipCharViewer)

static constexpr float kViewerHeight = -125;

void EquipCharViewer::Enabled() {
  UI_DragDropCard::DragStartEvent += Bind(this, &EquipCharViewer::OnEquipCardDrag);
  UI_DragDropCard::ReleaseEvent += Bind(this, &EquipCharViewer::OnEquipCardRelease);
  CreateCharacter(mCreateModelByJob);
}
void EquipCharViewer::Disabled() {
  UI_DragDropCard::DragStartEvent -= Bind(this, &EquipCharViewer::OnEquipCardDrag);
  UI_DragDropCard::ReleaseEvent -= Bind(this, &EquipCharViewer::OnEquipCardRelease);
  engine::Destroy(characterObj);
  mCreateModelByJob = false;
  // Hands the game camera back to the player's actor, if both still exist.
  if (auto player = PLAYER::CurrentActor(); player && VekGameCamera::Exists())
    VekGameCamera::inst().Init(player->object, VekGameCamera::CameraMode::Default);
}

void EquipCharViewer::EnableCreateModelByJob(std::string job) {
  mCreateModelByJob = true;
  mJobID = std::move(job);
}
void EquipCharViewer::ReplacePreview() { CreateCharacter(false); }
void EquipCharViewer::CreateCharacter(bool byJob) {
  engine::Destroy(characterObj);
  if (!byJob) {
    characterObj = StandPlayer(Child("MainModel"), kViewerHeight);
    return;
  }
  auto looks = PLAYER::GetCharacterEquipInfo();
  // The figure of another job stands without weapons and mount; the player's other looks stay.
  looks[Look::WeaponLeft] = looks[Look::WeaponRight] = looks[Look::Mount] = 0;
  characterObj = StandFigure(mJobID, looks, Child("MainModel"), kViewerHeight);
}
Routine EquipCharViewer::ChangeAnim() {
  co_await Seconds(0.01);
  // Looked up only after the wait, as the figure may have been destroyed or replaced meanwhile.
  if (auto animator = characterObj ? characterObj->GetBelow<Animator>() : nullptr) animator->CrossFade("std", 0.01f);
}

// Widgets that lie nearer cover the figure.
void EquipCharViewer::PutSlotsInFront(bool inFront) {
  auto slots = object->Find("EquipSlotRoot");
  if (!slots) return;
  Vector3 place = slots->LocalPosition();
  // A z of -1 is nearer than 0; x and y are kept.
  slots->SetLocalPosition({place.x, place.y, inFront ? -1.0f : 0.0f});
}
