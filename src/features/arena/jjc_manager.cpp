// A replay from its request to its result.
#include "features/arena/jjc_manager.h"

#include "actors/actor.h"
#include "actors/actor_binding.h"
#include "actors/character_manager.h"
#include "app/steps.h"
#include "base/log.h"
#include "config/game_constants.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "features/arena/arena.h"
#include "features/arena/arena_messages.h"
#include "features/arena/panel_arena.h"
#include "features/arena/panel_arena_result.h"
#include "hud/auto_hunt.h"
#include "login/panel_loading.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "ui/notices.h"
#include "ui/panel_stack.h"
#include "ui/ui.h"

// Plays a fight whose course is already written in two scripts, by the clock. AwaitFight covers
// the wait for the data, Init registers both fighters and starts the stage routines, and after the
// countdown StartPVP and DoUpdate step through the scripts until Over shows the result. Two flags
// record what has to be undone: m_hidesScreens from the wait on, m_staged from Init on. Clear
// undoes the state in any phase, and Reset also gives back screens, camera and music.
bool JJCManager::isJJC = false, JJCManager::isPlaying = false;

void JJCManager::AwaitFight() {
  // An earlier wait or fight is cleared first. Otherwise m_hidesScreens would still be set, and
  // HideScreens would return without starting a new wait.
  Reset();
  inst().HideScreens();
  auto loading = UI::GetPanel<Panel_Loading>();
  loading->Init(ARENA::MapID);
  loading->SetVisible(true);
}

void JJCManager::HideScreens() {
  // The old value decides, so a second call changes nothing: after AwaitFight, the call in Init
  // neither closes panels again nor restarts the wait.
  if (std::exchange(m_hidesScreens, true)) return;
  PLAYER::StopAutoHunt();
  UI::HidePanel<Panel_Arena>();
  UI::CloseAllPanel(true);
  // SetActors stops this routine by the name "wait", so the two strings must match.
  Start("wait", LosePatience());
}

// Gives up unless the countdown begins in time.
Routine JJCManager::LosePatience() {
  // The time runs from HideScreens until both fighters stand in the ring, so it covers the loading
  // of the stage as well as the reply.
  co_await Seconds(15);
  GiveUp();
}

void JJCManager::GiveUp() {
  Reset();
  UI::FloatingMessage("NoFightToShow");
}

void JJCManager::Init(const Fight& fight, bool backToArena, bool needFirActor) {
  constexpr Util::Vec2 LeftPlace{998.5f, 1003.3f}, RightPlace{993.8f, 998.63f};
  JJCManager& manager = inst();
  if (manager.m_staged) return;         // one at a time
  if (PLAYER::MapTransforming) return;  // the loading screen belongs to a journey, which would end the stage
  bool leftWins = false, rightWins = false;
  auto left = NET::GAME_RES::ParseReplyCharacterInfo(fight.info1, true, leftWins);
  auto right = NET::GAME_RES::ParseReplyCharacterInfo(fight.info2, false, rightWins);
  if (!left || !right) {
    LogWarning("a fight can't be shown: the description of a fighter is damaged");
    return manager.GiveUp();
  }

  manager.HideScreens();  // they are back if the wait was given up
  // Kept before SetActors makes the left fighter the current character; Clear puts it back from
  // here.
  Arena::myId = PLAYER::current_character_Id;
  CharacterManager::BindPVPPC(left, LeftPlace);
  CharacterManager::BindPVPPC(right, RightPlace);
  // This assignment replaces the list, so it must come before AddMap and SetFirstActor, which
  // append their own ids to it.
  manager.m_staffIds = {left->id, right->id};
  manager.battleScriptDic = {BattleScript(fight.script1), BattleScript(fight.script2)};
  // Each parse has filled in whether its own fighter wins. If the player's name is on the right,
  // rightWins counts.
  manager.isWin = left->name == PLAYER::CurrentActorInfo()->name ? leftWins : rightWins;
  manager.mBackToArena = backToArena;
  // Set before the routines start, because LoadStage destroys the stage again if no replay is
  // staged when the scene has loaded.
  manager.m_staged = isJJC = true;
  manager.Start(manager.AddMap());
  manager.Start(manager.SetActors(needFirActor));
}

bool JJCManager::NeedsActor(int id) { return IsReplay() && (id == Arena::myId || inst().m_staffIds.Contains(id)); }

void JJCManager::StartPVP() {
  // Lines fall due by the time since this moment: with a start at 100 and a clock at 101.5, the
  // scripts are asked for 1.5. It must therefore be set before the first CheckPlay.
  startTime = Time::Now();
  isPlaying = true;
  CheckPlay();
  Start(DoUpdate());
}

Routine JJCManager::DoUpdate() {
  // Ends early if a fighter disappears. Lines are played before the test for the end, so the last
  // one still begins.
  while (Fighter(0) && Fighter(1)) {
    CheckPlay();
    if (!IsPlaying()) break;
    co_await NextFrame();
  }
  isPlaying = false;
  co_await Seconds(1.06);
  Over();
}

// Plays at most one line of each script, so that each is seen to begin.
void JJCManager::CheckPlay() {
  for (int side : {0, 1})
    if (const ScriptLine* line = battleScriptDic[static_cast<std::size_t>(side)].Next(Time::Now() - startTime))
      Guarded("a line of a fight", [&] { Play(side, *line); });
}

// The fight goes on while either side has lines left, even if the other script has run out.
bool JJCManager::IsPlaying() const { return !battleScriptDic[0].IsOver() || !battleScriptDic[1].IsOver(); }

void JJCManager::Over() {
  OnActorHPChanged();
  UI::GetPanel<Panel_ArenaResult>()->Init(isWin, mBackToArena);
  UI::SetVisiblePanel<Panel_ArenaResult>(true);
  // Undoes what the lines did to the speed. The left fighter may be gone, as its loss also ends
  // the loop in DoUpdate.
  if (auto left = Fighter(0)) left->Info->nature.Set(NatureType::speed, mOriginPlayerSpeed);
}

// --- clearing up

void JJCManager::Reset() {
  if (!Exists()) return;
  // Read before Clear, which resets both flags; afterwards nothing would tell what to give back.
  const bool wasStaged = IsReplay(), hidScreens = inst().m_hidesScreens;
  inst().Clear();
  if (wasStaged) {
    for (auto name : {"Panel_PVP", "Panel_PVPSkillSlot", "Panel_ArenaReadyGo", "Panel_ArenaResult"})
      if (auto screen = UI::FindPanel(name)) screen->SetVisible(false);
    MapManager::RecoverMeshCollider();
    MapManager::RestoreMusicAndOverlay();
    // Clear has already restored the player's own id, so the camera turns to that character and
    // not to the left fighter.
    if (auto player = PLAYER::CurrentActor())
      VekGameCamera::inst().Init(player->object, VekGameCamera::CameraMode::Default);
  }
  // Apart from the stage, since a wait can end before a fight was staged.
  if (hidScreens) {
    UI::HidePanel<Panel_Loading>();
    UI::RecoverAll(true);
    UI::ForgetVisiblePanels();
  }
}

void JJCManager::OnEndScene() {
  if (Exists()) inst().Clear();
}
void ZoneEnds::Arena() { JJCManager::OnEndScene(); }

void JJCManager::Clear() {
  // Comes first, so that no routine of this object goes on with actors or a stage that are removed
  // below.
  StopAll();
  isPlaying = m_hidesScreens = false;
  if (!std::exchange(m_staged, false)) return;
  isJJC = false;
  const int ownId = std::exchange(Arena::myId, 0);  // in the next zone it may be somebody else's
  // The id is changed back just where SetActors had got as far as switching it. This must precede
  // the lookup of the player on the next line.
  if (PLAYER::current_character_Id == ARENA::FirID) PLAYER::current_character_Id = ownId;
  if (auto player = PLAYER::CurrentActor()) player->SetTarget(nullptr);
  for (int id : std::exchange(m_staffIds, {})) CharacterManager::RemoveActor(id);
  DestroyStage();
  VekGameCamera::inst().widthOffset = 0;  // the camera outlives the zone
  actorList = {};
  firstActor = nullptr;
  m_units = {};
  battleScriptDic = {BattleScript(), BattleScript()};
}
