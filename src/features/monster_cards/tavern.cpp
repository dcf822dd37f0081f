/*
 * Loads the hunters' room as an added scene, seats one figure on each marked place and points the
 * shared game camera at the room. DoMap runs over several frames, waiting for the actors that it
 * has asked for. Seat fills animList in the order of the hunters, and Pose, DoAnim and IsReady
 * depend on that order and count. m_watched records that the camera and the mesh collider were
 * taken over, so that Leave and Destroyed put them back in that case alone.
 */
#include "features/monster_cards/tavern.h"

#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/anim_clip_path.h"
#include "actors/character_manager.h"
#include "base/log.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "engine/world/collider.h"
#include "features/monster_cards/hunter_manager.h"
#include "net/messages/actors.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/shader_mananger.h"
#include "scene/vek_game_camera.h"

namespace {
constexpr const char* NPCName[HunterManager::kHunters] = {"LieRenWWA", "LeiNuo", "LuoAn", "DaXianZ", "GaiEr"};
constexpr float kDistanceUp[HunterManager::kHunters] = {5.28f, 2.7f, 2.7f, 2.7f, 2.7f};  // for their shading
constexpr float kTargetHeight[HunterManager::kHunters] = {0.56f, -0.06f, 0.9f, 0.56f, 0.21f};
}  // namespace

Routine Tavern::DoMap() {
  constexpr float kFarOff = -999;
  co_await Scene::Load("new_d_hunter", SceneMode::Add);
  for (auto name : {"h_jiuguan", "h_jiuguan_tok", "h_jiuguan_groud", "Jiuguan_NPCRoot"}) {
    auto part = Scene::Find(name);
    if (!part) {
      GiveUpUnlessReady();
      co_return;
    }
    // The list is empty just for the first part, so the room lies at height 0 and the other three
    // lie 0.05 higher.
    part->SetPosition({kFarOff, m_parts.empty() ? 0 : 0.05f, kFarOff});
    m_parts.push_back(part);
  }
  const Ref<Object> room = m_parts[0], places = m_parts[3];
  for (int i = 0; i < HunterManager::kHunters; ++i) {
    const Vector3 at = places->Find(NPCName[i])->Position();
    // The places are read after their root has been moved, so these are the final positions. The
    // NPC is bound by x and z alone; Seat sets the full position, height included.
    CharacterManager::BindNPC({.instance_id = HunterManager::IdOf(i), .npcName = NPCName[i], .x = at.x, .y = at.z});
  }
  // One hunter after the other, as the index into animList is the order of seating. Binding
  // doesn't promise an actor at once, hence the wait.
  for (int i = 0; i < HunterManager::kHunters; ++i) {
    while (!CharacterManager::GetActor(HunterManager::IdOf(i))) co_await NextFrame();
    Seat(*CharacterManager::GetActor(HunterManager::IdOf(i)), *places->Find(NPCName[i]));
    co_await NextFrame();
    Pose(i, i == HunterManager::curHunterIdx ? "Idle" : "Sit");
  }

  HunterManager::onInitFinish();
  // By now the player may have gone, and then the collider and the camera must stay as they are.
  if (!HunterManager::IsHunter()) co_return;  // nobody waits for it any more
  MapManager::SetMeshCollider(m_parts[1]->Get<Collider>());
  m_watched = true;
  auto& camera = VekGameCamera::inst();
  camera.MoveMainCamera(false);
  camera.smooth = 100;
  camera.Init(room, VekGameCamera::CameraMode::Fixed);
  camera.distance = 10.69f;
  camera.angle_x = 12.66f;
  camera.heightOffset = 2.08f;
  camera.widthOffset = -0.8f;
}

// The zone takes no moves while the room is being set up.
void Tavern::GiveUpUnlessReady() {
  if (m_watched) return;
  LogError("the tavern can't be set up");
  HunterManager::Recover();
}

// The count of animList is the index of the hunter being seated, because the animator is added
// last. For the third one it is 2, which gives 2.7 and 0.9. Adding the animator earlier would
// shift both tables by one.
void Tavern::Seat(Actor& actor, const Object& place) {
  if (actor.sm) {
    actor.sm->distanceUp = kDistanceUp[animList.Count()];
    actor.sm->targetHeight = kTargetHeight[animList.Count()];
  }
  actor.object->SetActive(true);
  actor.SetVisibleTitle(false);
  actor.SetEnabled(false);
  actor.object->SetPosition(place.Position());
  actor.object->SetRotation(place.Rotation());
  actor.overrideController =
      Resource::Load<AnimationController>("Character/BaseAnimator/Hunter Animator Controller")->Override();
  // The place names the clips that its figure uses. They go into the override before the animator
  // gets it.
  for (auto& [name, clip] : place.Get<AnimClipPath>()->All()) actor.overrideController->SetClip(name, clip);
  actor.mAnimator->SetController(actor.overrideController);
  animList.push_back(actor.mAnimator);
}

bool Tavern::IsReady() const { return animList.Count() == HunterManager::kHunters; }
void Tavern::Pose(int hunter, const std::string& clip) {
  // Hunter 1 with "Sit" fades to "LeiNuo_Sit". A null animator is skipped, but the hunter must
  // have been seated, or the index is out of range.
  if (auto animator = animList[hunter]) animator->CrossFade(NPCName[hunter] + ("_" + clip), 0.1f);
}
// Waits for the length of the clip and half a second more. Without an animator it waits just the
// half second, and the callback still runs.
Routine Tavern::DoAnim(int hunter, std::string clip, std::string after, Callback<void()> then) {
  Pose(hunter, clip);
  co_await Seconds(0.5 + (animList[hunter] ? animList[hunter]->Controller()->ClipLength(clip) : 0));
  Pose(hunter, after);
  then();
}

// Parts and actors go even if DoMap stopped half way, since m_parts holds what had been found
// until then.
void Tavern::Leave() {
  for (auto& part : m_parts)
    if (part) engine::Destroy(part);
  for (int i = 0; i < HunterManager::kHunters; ++i) CharacterManager::RemoveActor(HunterManager::IdOf(i));
  if (!m_watched) return;
  MapManager::RecoverMeshCollider();
  if (auto me = PLAYER::CurrentActor()) VekGameCamera::inst().Init(me->object, VekGameCamera::CameraMode::Default);
}

// Also at the end of the scene, which the camera outlives.
void Tavern::Destroyed() {
  if (!m_watched || !VekGameCamera::Exists()) return;
  auto& camera = VekGameCamera::inst();
  // DoMap changed these values on a camera that is shared with the rest of the game, so they would
  // otherwise carry over into the next view.
  camera.widthOffset = 0;
  camera.smooth = 5;
  camera.MoveMainCamera(false);
}
