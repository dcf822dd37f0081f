// The framework of every map: the towns and fields of the world, dungeons, arenas, weddings.
#include "app/framework_zone.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "app/arrival.h"
#include "app/game_manager.h"
#include "app/refresh_timer.h"
#include "app/screens.h"
#include "app/sdk_util.h"
#include "app/steps.h"
#include "app/zone_hud.h"
#include "app/zone_touch.h"
#include "battle/local_server/server_entry.h"
#include "config/data_list_manager.h"
#include "engine/core/frame.h"
#include "engine/widgets/ui_root.h"
#include "features/arena/jjc_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/monster_cards/hunter_manager.h"
#include "features/quests/guide_manager.h"
#include "features/skills/skill_bar.h"
#include "features/teams/team_boss.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/welfare/welfare.h"
#include "hud/panel_player_info_simple.h"
#include "login/quit_panels.h"
#include "net/requests/arena.h"
#include "net/requests/welfare.h"
#include "net/requests/world.h"
#include "notify/red_event_manager.h"
#include "player/joystick.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "ui/delayed_refresh.h"
#include "ui/joystick_hint.h"
#include "ui/panel_resources.h"
#include "ui/panel_stack.h"
#include "ui/touch_lock.h"
#include "ui/wait.h"

namespace {
class FrameWork_Zone final : public IFrameWork {
  std::string_view ID() const override { return "Zone"; }
  void BeginScene() override {
    RunSteps(Moment::ZoneBegins);
    RunSteps(PLAYER::IsInDungeonMode() ? Moment::DungeonBegins : Moment::WorldBegins);
  }
  void OnPrimeUpdate() override { RunSteps(Moment::ZoneFirstFrame); }
  void Process(float) override { RunSteps(Moment::ZoneFrame); }
  void OnInputBack() override {
    if (UI::IsPanelVisible("Panel_Loading")) return;  // the player wouldn't see what this closes, or the question
    // The guide points into the open screen, and would catch the taps that answer the question whether to quit.
    if (GuideManager::HoldsScreens()) {
      if (auto question = UI::GetPanelExist<Panel_Quit>()) question->SetVisible(false);
      return;
    }
    // The back key means leaving only when nothing is open. A result screen stays, and leads on automatically.
    if (UI::CloseCurOpenPanel() || UI::IsWorldHidden() || PLAYER::MapTransforming) return;
    if (auto hud = UI::Hud(); hud && hud->Action_IsShowTime()) return hud->ActionToggleClick();  // folds the menu
    // If SendExit returns false, the game asks the question itself. The panel's visibility is
    // flipped, so the same call can also hide it.
    if (!SDKUtil::SendExit()) UI::GetPanel<Panel_Quit>()->SetVisible(!UI::IsPanelVisible<Panel_Quit>());
  }
  void EndScene() override {
    GuideManager::LeaveZone();
    RunSteps(Moment::ZoneEnds);
    // Still readable here, as OnChangeScene clears the name only after the scene has ended. Going
    // from map to map skips WorldLeft; going back to the login or the character list runs it.
    std::string next = GameManager::NextScene();
    if (next == "Login" || next == "SelectCharacter") RunSteps(Moment::WorldLeft);
  }
};

void ShowHud() {
  auto hud = UI::SetVisiblePanel<Panel_PlayerInfoSimple>(true);
  hud->notInvalidate_TargetHud();
  // The click is a toggle, so it is made only while the menu is unfolded; without the test it
  // would open a folded one.
  if (hud->Action_IsShowTime()) hud->ActionToggleClick();
  if (auto resources = UI::GetPanelExist<Panel_Resources>()) resources->Invalidate();
}
void ForgetTouch() {
  PLAYER::isDirtyInput = false;
  PLAYER::input_target_actor = nullptr;
}
}  // namespace

std::unique_ptr<IFrameWork> MakeZoneFrameWork() { return std::make_unique<FrameWork_Zone>(); }

// --- the beginning

void ZoneBegins::Screens() {
  UI::ReleaseWait();
  PLAYER::searchMonster = false;
  UI::TouchLock::ReleaseAll();
  ShowScreen("Panel_Chat");
}
void ZoneBegins::Bosses() { CharacterManager::ClearBosses(); }
void ZoneBegins::Camera() {
  VekGameCamera::inst().MoveMainCamera(false);
  VekGameCamera::inst().RefreshBloomFilter(MapManager::currentSceneName);
}

void DungeonBegins::Hud() {
  ForgetTouch();
  ShowHud();
  // One layout serves both calls, so the HUD and the joystick follow the same kind of zone. The
  // open world splits this into the steps Joystick and HudLayout.
  auto layout = ZoneHud::For(ZoneKind::Current());
  layout.Apply();
  PLAYER::DisableJoystick(layout.joystick);
}
void DungeonBegins::Map() { MapManager::OnEnterZone(); }
void DungeonBegins::Actors() { CharacterManager::OnEnterZone(); }

void WorldBegins::Hud() {
  ForgetTouch();
  PLAYER::DungeonResMode = PLAYER::DungeonMode::None;
  ShowHud();
}
void WorldBegins::LocalBattle() { ServerEntry::inst().Release(); }
void WorldBegins::Map() { MapManager::OnEnterZone(); }
// Has to run before Arena, which clears IsFromArena; afterwards a return from the arena would look
// like any other arrival.
void WorldBegins::Joystick() {
  if (!PLAYER::IsFromArena && !PLAYER::IsFromWonder && PLAYER::ShowDungeonMapID == 0) PLAYER::DisableJoystick(true);
}
void WorldBegins::Arena() {
  JJCManager::isJJC = false;  // also after a fight that was left without its result
  // The flag is cleared as it is read, so the arena screen is requested once and not again on the
  // next map.
  if (std::exchange(PLAYER::IsFromArena, false)) NET::GAME_REQ::Request_OpenArenaPanel();
}
void WorldBegins::TeamBoss() {
  if (::TeamBoss::HasResult()) GameManager::ShowWorldBossRes();
}
void WorldBegins::Actors() {
  CharacterManager::OnEnterZone();
  // Cleared after OnEnterZone, which therefore still runs with the old values.
  PLAYER::IsInDungeon = PLAYER::IsChallenageNPC = false;
}
void WorldBegins::WorldBoss() { GameManager::CheckShowWorldBoss(); }
void WorldBegins::HudLayout() { ZoneHud::For(ZoneKind::Current()).Apply(); }

// --- the first frame

void ZoneFirstFrame::Actors() { CharacterManager::OnProcess(0); }
void ZoneFirstFrame::LocalBattle() {
  // There are three cases: the open world needs nothing here, a dungeon that isn't run on the
  // client has its monsters requested from the server, and one that is run on the client starts
  // the local server with the zone's row.
  if (!PLAYER::IsInDungeonMode()) return;
  if (!PLAYER::IsDungeonOnClient()) return NET::GAME_REQ::Request_RefreshMonster(PLAYER::DungeonUid, 1);
  ServerEntry::inst().Start(DataListManager::inst.GetData("Zone", MapManager::zoneID));
  // Needs a current actor by the first frame, since the pointer is dereferenced here. The battle
  // is started first, then the player joins it.
  ServerEntry::inst().AddActor(*PLAYER::CurrentActor());
}
// NewDay calls this as well, so it can run more than once in the same zone.
void ZoneFirstFrame::RedDots() {
  using enum RedEventManager::EventType;
  if (PLAYER::IsInDungeonMode()) return;
  for (auto dot :
       {DungeonUpdate, Card, Gold, Level, Welfare7Day, WelfareSign, WelfareLevel, WelfareOnLine, Christmas7Day,
        ChristmasExchange, ChristmasMount, VIPChanage, Recharge, Shop, Diamond, Mount, FamilyDungeonRefresh, Apply})
    RedEventManager::Raise(dot);
  // Both ends are included and the loop counts through the enum's numbers, so a value declared
  // between Gift1 and Gift9, or between GiftNew1 and GiftNew13, is raised too.
  for (auto [first, last] : {std::pair{Gift1, Gift9}, {GiftNew1, GiftNew13}})
    for (int dot = static_cast<int>(first); dot <= static_cast<int>(last); ++dot)
      RedEventManager::Raise(static_cast<RedEvent>(dot));
}
void ZoneFirstFrame::Checks() {
  for (auto check : {UI::DelayType::CHECK_PET_DIE, UI::DelayType::CHECK_TEAMINFO, UI::DelayType::CHECK_FAMILY,
                     UI::DelayType::CHECK_DISCOUNT})
    UI::Delay(check);
}
void ZoneFirstFrame::Movement() { NET::GAME_REQ::ResetMovePoint(); }

// --- every frame

void ZoneFrame::Requests() {
  // While this holds, neither the requests nor the input are processed, though the other steps of
  // the frame go on.
  if (HunterManager::IsHunter()) return;
  NET::GAME_REQ::Process(Time::Frame());
  ProcessInput();
}
void ZoneFrame::Actors() { CharacterManager::OnProcess(Time::Frame()); }
void ZoneFrame::Screens() { UI::Process(); }
// Called in every zone, also in the open world, where WorldBegins::LocalBattle has released the
// server.
void ZoneFrame::LocalBattle() { ServerEntry::inst().Update(Time::Frame()); }
void ZoneFrame::Stamina() { RefreshTimer::AutoRecoverPhy(); }
void ZoneFrame::Midnight() { PLAYER::CheckZeroOclock(); }
void ZoneFrame::NewDay() {
  // Static, because each map gets a new framework: the values carry over from one zone to the
  // next.
  static std::int64_t minute = 0, resets = 0;
  // Returning here leaves both values untouched while there is no character.
  if (!PLAYER::CurrentActor()) return;
  if (std::exchange(minute, RefreshTimer::Minute()) != minute) RefreshTimer::RefreshAll();
  if (std::exchange(resets, RefreshTimer::Resets()) == resets) return;
  ZoneFirstFrame::RedDots();
  // Requested in dungeons too, where RedDots returns without raising anything.
  NET::GAME_REQ::Request_GetWelfare();
}

// --- the end

void ZoneEnds::Actors() { CharacterManager::OnLeaveZone(); }
void ZoneEnds::Screens() { UI::OnEndScene(); }
// EndScene gets here only on the way to the login or the character list; between maps the chat
// panel stays.
void WorldLeft::Chat() { UI::RemoveChatPanel(); }
