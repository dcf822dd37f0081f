// The loading screen has gone, and the player stands in a zone: the server is told, and everything that waited for that
// moment runs, in the order of steps.inc.
#include "app/arrival.h"

#include "actors/actor.h"
#include "actors/own_way.h"
#include "app/advert.h"
#include "app/count_down.h"
#include "app/game_manager.h"
#include "app/loading.h"
#include "app/screens.h"
#include "app/steps.h"
#include "app/zone_hud.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/core/scene.h"
#include "features/arena/panel_arena_ready_go.h"
#include "features/dungeons/dungeon_info.h"
#include "features/equipment/quick_equip.h"
#include "features/family_war/family_battle_manager.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/guide_manager.h"
#include "features/quests/quest_manager.h"
#include "features/quests/treasure.h"
#include "features/recharge/offers.h"
#include "features/shop/promotion.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "login/session.h"
#include "net/requests/world.h"
#include "notify/panel_advert.h"
#include "player/function_router.h"
#include "player/joystick.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "ui/delayed_refresh.h"
#include "ui/panel_toast.h"
#include "ui/touch_lock.h"
#include "ui/wait.h"

namespace GameManager {
namespace {
Ref<Panel_DungeonToast> WaitPanel;  // "waiting for the others"

// A map with a boss for teams.
bool IsPVPMap() {
  // Without the table no map counts as one with a team boss.
  auto bosses = DataListManager::inst.GetDataList("TeamBossNPC");
  if (!bosses) return false;
  for (Row row : *bosses)
    if (row.GetInt("MapID") == MapManager::zoneID) return true;
  return false;
}

UI::TouchLock waitingLock;

// A message from the server ends the wait. If it gets lost, the player is released anyway.
void WaitForTheOthers(int seconds) {
  WaitPanel = UI::CreatePanel<Panel_DungeonToast>("UI/Panel/Dungeon/Panel_DungeonToast");
  WaitPanel->ShowToast(TEXT::MESSAGE("WaitingOtherPlayer"),
                       {.duringTime = 20, .fadeIn = 0.3f, .fadeOut = 0.2f, .width = 450});
  WaitPanel->SetVisible(true);
  // The lock outlasts the zone's own waiting time by UI::kPatience, so the server's message
  // normally comes first and the time limit only matters when it doesn't.
  waitingLock.Take(UI::TouchLock::ClearMask, seconds + UI::kPatience);
}

// Decides whether the QuietArrival steps may open screens by themselves: not in PVP, not in a
// dungeon, and not while the guide holds the screens.
bool IsBusy() {
  return MapManager::PVPType != Util::PVPType::None || PLAYER::IsInDungeonMode() || GuideManager::HoldsScreens();
}
}  // namespace

void OnLoadingFinish(int) {
  // A zone without a row in the table ends the arrival here: the server isn't told, no steps run
  // and isPanelLoadingDone keeps its value.
  Row zone = DataListManager::inst.GetData("Zone", MapManager::zoneID);
  if (!zone) return;
  if (IsPVPMap()) PLAYER::curTBDInfo = TeamBossDungeon::OfMap(MapManager::zoneID);
  // The wait begins before the server hears that the map is loaded, so the touch lock is already
  // in place when an answer that ends it can arrive.
  if (const int seconds = zone.GetInt("WaitingSeconds"); seconds > 0)
    Guarded("waiting for the others", [&] { WaitForTheOthers(seconds); });
  NET::GAME_REQ::Request_MapLoadingDone(MapManager::zoneID, PLAYER::Channel);
  PLAYER::MapTransforming = false;
  // The exchange clears the flag while reading it, so the FirstArrival steps run once for each
  // entry and not again at the next change of map.
  if (std::exchange(PLAYER::EnterFromWorld, false)) RunSteps(Moment::FirstArrival);
  RunSteps(Moment::Arrival);
  // Asked only after the Arrival steps, so whatever they change about dungeon, PVP or guide
  // already counts here.
  if (!IsBusy()) RunSteps(Moment::QuietArrival);
  RunSteps(Moment::ArrivalDone);
  isPanelLoadingDone = true;
}

void TurnOffAllAutoEff() {
  // The search object and FindTreasureState go together; the auto hunt effect is removed whether
  // or not a treasure search was on.
  if (PLAYER::SearchTreasure) {
    Destroy(PLAYER::SearchTreasure.Get());
    QuestManager::FindTreasureState = false;
  }
  Actor::DestroyAutoHunt();
}

// --- waiting maps

void EnableInteraction() {
  waitingLock.Release();
  PLAYER::DisableJoystick(true);
}
Routine DoWait(float delaytime) {
  co_await Seconds(delaytime);
  EnableInteraction();
}
// Ends the waiting notice but not the lock: touches stay blocked through the countdown, and only
// its OnFinish calls EnableInteraction. The handler is set before the panel is shown, so it is in
// place when the countdown starts.
void StartCountDown() {
  // Null when this session has had no waiting map yet, hence the test.
  if (WaitPanel) WaitPanel->SetVisible(false);
  auto countdown = UI::GetPanel<Panel_ArenaReadyGo>();
  countdown->OnFinish = EnableInteraction;
  countdown->SetVisible(true);
}

}  // namespace GameManager

// --- steps

void FirstArrival::Advert() {
  // The picture is loaded in the background. If it isn't there by the first arrival, this step
  // shows nothing and doesn't wait for it.
  if (!GameManager::advertTexture || !Verification::Verify(LIMIT::Advert)) return;
  UI::GetPanel<Panel_Advert>()->Init(GameManager::advertTexture);
  ShowScreen("Panel_Advert");
}
void FirstArrival::Offers() {
  if (!FamilyBattleManager::isInFamilyWar()) GameManager::DoCheckDiscount();
}

void Arrival::AutoPathFinding() {
  // If the flag is still set at arrival, the way is requested again from the new map, with the
  // target and type kept in PLAYER.
  if (PLAYER::isAutoPathfinding) NET::GAME_REQ::Request_AutoPathFinding(PLAYER::autoPFTarget, PLAYER::autoPFType);
}
// From a certain quest on, the character fights automatically in dungeons that have a button to stop it.
void Arrival::AutoHunt() {
  using enum PLAYER::DungeonMode;
  auto mode = PLAYER::DungeonModeInfo;
  auto dungeon = PLAYER::CurDungeonInfo;
  // The quest must lie beyond 1400: with main quest 1400 nothing happens, with 1401 the checks go
  // on. Without a main quest or outside dungeons it ends here too.
  if (!QuestManager::curMainQuest || QuestManager::curMainQuest->ID <= 1400 || mode == None) return;
  // A null dungeon makes this false, so missing dungeon data rules out automatic fighting, except
  // in WonderLand, which the next line lets through without looking at the dungeon.
  bool ordinary = mode != Arena && mode != Runfor && dungeon && dungeon->DungeonType != DEF_DUNGEON::ArenaForFun;
  if (!ordinary && mode != WonderLand) return;
  // A zone whose HUD entry says nothing about auto hunt counts as one without the button.
  if (!ZoneHud::For(ZoneKind::Current()).autoHunt.value_or(false)) return;
  PLAYER::auto_hunt = true;
  // The flag and the button of the HUD are set together, so that the button shows the state the
  // character is really in.
  UI::MadeHud()->SetAutoHuntWork(true);
}
void Arrival::QuickEquip() { PLAYER::CheckFastList(PLAYER::QuickEquipMode::OnLine); }

// After a run, the dungeon list that the player came from opens again. Closing it leads back to the world.
void QuietArrival::DungeonMap() {
  // The number is taken out even if the next line returns, so a list that is passed over now
  // doesn't open at some later arrival.
  const int list = std::exchange(PLAYER::ShowDungeonMapID, 0);
  if (TeamManager::UseTreasure || list <= 0) return;
  if (auto screen = PLAYER::OpenPanel(list)) screen->OnCloseEvent = [] {};
}

// These steps also run when a character is left, through CharacterEnd::Errands, so whatever is
// reset here must be right to reset in both cases.
void JourneyOff::Errands() {
  using Assist = BattleAssistManager;
  NET::GAME_REQ::HeadNowhere();
  PLAYER::NeedWrap = MapManager::StartToPVPEnd = false;
  PLAYER::WrapToWorldMapIndex = -1;
  Assist::AutoCrystalInPVP1 = Assist::AutoFlagInPVP1 = Assist::AutoNPCInPVP2 = false;
}
void ArrivalDone::Checks() {
  UI::Delay(UI::DelayType::CHECK_VIP);
  UI::Delay(UI::DelayType::CHECK_STRONGEREQUIP);
}
void ArrivalDone::PromotionShop() {
  // ArrivalDone steps run even when IsBusy kept the quiet ones back, so this one has to rule out
  // dungeons itself.
  if (!PLAYER::IsInDungeonMode()) PLAYER::CheckShowPromotionShop();
}
