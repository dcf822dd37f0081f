// The stage of a replay: the ring, its spectators, and the two fighters up to the countdown.
#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/character_manager.h"
#include "app/game_manager.h"
#include "base/random.h"
#include "config/game_constants.h"
#include "config/rows.h"
#include "engine/core/scene.h"
#include "engine/world/animator.h"
#include "engine/world/collider.h"
#include "features/arena/arena_poses.h"
#include "features/arena/jjc_manager.h"
#include "features/arena/panel_arena_ready_go.h"
#include "features/arena/panel_pvp.h"
#include "hud/panel_player_info_simple.h"
#include "login/panel_loading.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/shader_mananger.h"
#include "scene/sound.h"
#include "scene/vek_game_camera.h"
#include "ui/ui.h"

// Loads the ring on top of the zone, fills its seats and brings the two fighters to the countdown.
// AddMap and SetActors run side by side: the first sets up ring, camera and spectators, the second
// waits for the fighters and, through mapGO, for the ring. Actors are found by id, and UntilMade
// bridges the time until the registry has them. The ids go into m_staffIds, from which Clear
// removes them. The countdown finally calls StartPVP. A spectator's look is drawn at random, with
// job and hair from the lists of one sex.
static Shared<Actor_Info> AnySpectator(int id) {
  static constexpr const char* jobMAry[] = {"ChuXinZ", "QiShi", "ShiZiJ", "ShaShou", "HuoFaS"};
  static constexpr const char* jobWAry[] = {"ChuXinZ2", "QiShi2", "ShiZiJ2", "ShaShou2", "HuoFaS2"};
  static constexpr int hairMAry[] = {1, 2, 3}, hairWAry[] = {51, 52, 54};
  const bool isMan = RAND::Range(0, 1) == 1;
  auto info = Make<Actor_Info>();
  info->id = id;
  info->isPc = true;
  info->jobID = (isMan ? jobMAry : jobWAry)[RAND::Range(0, 4)];
  info->sex = Actor_Info::GetSex(info->jobID);
  info->hairId = (isMan ? hairMAry : hairWAry)[RAND::Range(0, 2)];
  info->hudIcon = FaceOfJob(info->jobID);
  info->hp = 999;
  return info;
}

// Asks the registry repeatedly and has no limit of its own; if the actor doesn't come, the routine
// behind "wait" ends the replay.
static Wait UntilMade(int id) {
  return Until([id] { return bool(CharacterManager::GetActor(id)); });
}

// A scene that is loading can't be stopped, so this outlives the replay.
Routine JJCManager::LoadStage() {
  co_await Scene::Load("new_d_arena", SceneMode::Add);
  // If the replay ended during loading, Clear found no stage to destroy yet, so it is removed
  // here.
  if (!IsReplay()) DestroyStage();
}

void JJCManager::DestroyStage() {
  // Repeats for each name until nothing is found, so that several copies of the stage would all
  // go.
  for (auto name : {"d_arena_01", "d_arena_01_tok"})
    while (auto part = Scene::Find(name)) engine::Destroy(part);
}

Routine JJCManager::AddMap() {
  constexpr int VIEWER_BASEID = 989999;
  // Started on the game manager's host, out of reach of the StopAll in Clear. This routine doesn't
  // wait for it to finish, but looks for the ring itself.
  GameManager::Host().Start(LoadStage());
  co_await Until([] { return bool(Scene::Find("d_arena_01")); });
  // SetActors waits for this field. There is no further wait below, so camera and seats are set up
  // before SetActors can go on.
  mapGO = Scene::Find("d_arena_01");
  MapManager::SetMeshCollider(Scene::Find("d_arena_01_tok")->Get<Collider>());
  MapManager::ShowOverlay("opa_Arena");

  auto& camera = VekGameCamera::inst();
  camera.MoveMainCamera(false);
  camera.Init(mapGO, VekGameCamera::CameraMode::Fixed);
  camera.distance = 23.6f;
  camera.angle_x = 18.79f;
  camera.heightOffset = -1.5f;
  camera.widthOffset = -0.3f;

  // Ids count up seat by seat: the first spectator gets 989999, the second 990000.
  int id = VIEWER_BASEID;
  for (Object* seat : mapGO->Find("NPCRoot")->Children()) {
    // Listed at once and not when the actor appears, so that Clear also covers spectators still
    // being made.
    m_staffIds.push_back(id);
    CharacterManager::BindPVPPC(AnySpectator(id), NAVMESHUTIL::Vector3ToVec2(seat->Position()));
    Start(Seat(id++, NAVMESHUTIL::Vector3ToVec2(mapGO->Position())));
  }
}

// A spectator looks to the middle, and cheers now and then.
Routine JJCManager::Seat(int id, Util::Vec2 middle) {
  co_await UntilMade(id);
  Ref<Actor> spectator = CharacterManager::GetActor(id);
  spectator->SetEnabled(false);
  // Takes the place to look from and the place to look at, here the position of the ring.
  spectator->SetForward(spectator->Info->cPos, middle);
  spectator->object->Add<JJCNPC>();
}

Routine JJCManager::SetFirstActor() {
  constexpr int Id = 0;
  // Nothing here binds this actor; the routine just waits for it. Its id is listed before the
  // wait, so it is removed even if the replay ends meanwhile.
  m_staffIds.push_back(Id);
  co_await UntilMade(Id);
  firstActor = CharacterManager::GetActor(Id);
  firstActor->SetVisibleTitle(false);
  firstActor->SetEnabled(false);
  // The sex completes the name of the pose, such as "First_M", and also selects the height and the
  // turn of the figure below.
  const std::string sex = Actor_Info::GetSex(firstActor->Info->jobID);
  Start(StrikePose(firstActor, "First_" + sex));
  if (firstActor->sm) firstActor->sm->distanceUp = sex == "M" ? 0.17f : 4.37f;
  if (firstActor->mAnimator)
    firstActor->mAnimator->object->SetLocalEuler(sex == "M" ? Vector3(13.5f, -53, 0) : Vector3(0, -39.75f, 0));
}

void JJCManager::ChanageHud() {
  UI::MadeHud()->HideHud();
  UI::SetVisiblePanel<Panel_PVP>(true);
  UI::SetVisiblePanel<Panel_PVPSkillSlot>(true);
  // The loading screen goes last, when the panels of the fight are already up behind it.
  UI::HidePanel<Panel_Loading>();
}

Routine JJCManager::SetActors(bool needFirActor) {
  // This is awaited, not started alongside: the fighters aren't looked for until the actor of id 0
  // has been made.
  if (needFirActor) co_await SetFirstActor();
  co_await UntilMade(ARENA::FirID);
  co_await UntilMade(ARENA::SecID);
  co_await Until([this] { return bool(mapGO); });
  // Until here Fighter() gives nothing. Both entries are needed before the loop below, since each
  // fighter gets the other as its target.
  actorList = {CharacterManager::GetActor(ARENA::FirID), CharacterManager::GetActor(ARENA::SecID)};
  // Clear recognises by this id that the switch took place, and then restores the one in
  // Arena::myId.
  PLAYER::current_character_Id = ARENA::FirID;
  Fighter(0)->object->SetActive(true);  // it was hidden, being far from the player, and nothing else shows it
  for (int side : {0, 1}) {
    Fighter(side)->BindPosition(true);
    Fighter(side)->SetTarget(Fighter(1 - side)->Info);
    Fighter(side)->SetForward(Fighter(side)->Info->cPos, Fighter(1 - side)->Info->cPos);
  }
  // Taken before the first line can change it; Over writes it back.
  mOriginPlayerSpeed = Fighter(0)->Info->nature[NatureType::speed];
  // All that had to be waited for is there, so the replay is no longer given up for lack of time.
  Stop("wait");
  ChanageHud();

  // A man shouts with the clip that is passed in; otherwise the same clip serves both sides.
  const auto shout = [this](int side, const char* ofAMan, float delay, float volume) {
    const bool isMan = Fighter(side)->Info->sex == "M";
    Start(SOUND::PlaySoundDelay(isMan ? ofAMan : "Sound/voice/voice_scr_f_atk_long_1", delay, false, nullptr, volume));
  };
  shout(0, "Sound/voice/voice_wiz_m_atk_long_1", 2.5f, 0.6f);
  shout(1, "Sound/voice/voice_m_skl_cast_3", 2.52f, 0.5f);
  Start(SOUND::PlaySoundDelay("Sound/system/jjc_chongfeng", 2.55f, false, nullptr, 0.7f));

  auto countdown = UI::GetPanel<Panel_ArenaReadyGo>();
  // Bound before the countdown is shown, so that its end can't come without a listener.
  countdown->OnFinish = Bind(this, &JJCManager::StartPVP);
  countdown->SetVisible(true);
}
