// Leaving dungeons: the end that the client reports, the server's verdict on it, and the way back.
#include <optional>

#include "app/game_manager.h"
#include "app/popups.h"
#include "app/screens.h"
#include "base/format.h"
#include "battle/local_server/client.h"
#include "battle/local_server/server_entry.h"
#include "config/text.h"
#include "engine/core/frame.h"
#include "features/arena/panel_arena_result.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/lottery.h"
#include "features/dungeons/panel_dungeon_condition_track.h"
#include "features/dungeons/panel_dungeon_res.h"
#include "features/dungeons/panel_dungeon_res_card.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/dungeons/wonderland.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/tower_dungeon.h"
#include "net/messages/dungeons.h"
#include "net/requests/dungeons.h"
#include "player/player.h"
#include "player/zone_visit.h"
#include "scene/sound.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

using EndType = PKS_CZ_DUNGEON_END::DungeonIdType;
using Result = PKS_ZC_DUNGEON_REWARD::RESULT;

namespace PLAYER {

// Kept until the verdict, as the server may have stopped before it read the report or answered it.
static struct {
  int id, uid;
  EndType type;
  int stars;
  bool isOpen = false;
} report;

static void SendReport() { NET::GAME_REQ::Request_DungeonEnd(report.id, report.uid, report.type, report.stars); }
bool AwaitsVerdict() { return report.isOpen && IsInDungeon && report.uid == DungeonUid; }
void ReportEndAgain() {
  if (AwaitsVerdict()) SendReport();
}

void SendDungeonEnd() {
  // Monsters still alive drop their rewards.
  if (auto& battle = ServerEntry::inst(); battle.IsStart) battle.Client->Read(local_server::Client::DUNGEON_END, "");
  const bool wonderland = DungeonModeInfo == DungeonMode::WonderLand;
  if (!wonderland && DungeonModeInfo != DungeonMode::Dungeon) return;
  const SoloStage& stage = RunStage();
  report = {stage.ID, DungeonUid, wonderland ? EndType::Wonderland : EndType::Dungeon,
            CheckDungeonStar(stage.StarCondition), true};
  SendReport();
}
void SetDungeonEnd() {
  KilledMonsterInDungeon.clear();
  CurVictoryCondtion.clear();
  DungeonModeInfo = DungeonMode::None;
  if (auto track = UI::GetPanelExist<Panel_DungeonConditionTrack>(); track && track->IsVisible())
    track->SetVisible(false);
}

// --- the way out

static std::optional<int> leftRun;  // the uid of the last run that was to be left
static constexpr const char* kWayOut = "the way out";

void SendDungeonLeave() { NET::GAME_REQ::Request_DungeonLeave(RunStage().ID, DungeonUid); }
void BeginLeaving() {
  GameManager::Host().Stop(kWayOut);  // the answer decides
  leftRun = DungeonUid;
}
static Routine AskAgain() {
  constexpr float kPause = 5;
  co_await Seconds(kPause);
  if (IsInDungeon && leftRun == DungeonUid && !MapTransforming) SendDungeonLeave();
}
void LeaveLater() {
  GameManager::Host().Stop(kWayOut);
  GameManager::Host().Start(kWayOut, AskAgain());
}

// --- the server's verdict

static void ShowArenaResult(bool isWin) {
  auto result = UI::GetPanel<Panel_ArenaResult>();
  result->Init(isWin, false);
  result->SetVisible(true);
}

static void OnLost() {
  if (DungeonResMode == DungeonMode::Runfor) IsFromRunFor = true;
  if (DungeonResMode != DungeonMode::Dungeon) return;
  const int type = CurDungeonInfo->DungeonType;
  if (type == DEF_DUNGEON::OnHook) return;
  if (type == DEF_DUNGEON::ArenaForFun) return ShowArenaResult(false);
  ShowDefeat();
}

static void PlayResultSound() {
  SOUND::StopBGM(true);
  SOUND::PlaySound("Sound/system/wind");
}
// In slow motion, until the screen has slid in.
template <class Screen>
static void ShowResult(const PKS_ZC_DUNGEON_REWARD& m) {
  auto screen = UI::GetPanel<Screen>();
  screen->SetRes(m);
  if (!screen->IsVisible()) screen->slowMotion.Begin();  // an open one doesn't slide in again
  PlayResultSound();
  screen->SetVisible(true);
}

static void OnDungeonWon(const PKS_ZC_DUNGEON_REWARD& m) {
  DungeonInfo& dungeon = *CurDungeonInfo;
  switch (dungeon.DungeonType) {
    case DEF_DUNGEON::Arena: return;
    case DEF_DUNGEON::TeamBoss: ::TeamBoss::OnResult(m); return PlayResultSound();
    case DEF_DUNGEON::ArenaForFun: return ShowArenaResult(true);
    case DEF_DUNGEON::FamilyParty: return ShowScreen("Panel_FamilyPartyRes");
    default: break;
  }
  UpdatePassedDungeon({dungeon.ID, m.StarCount, dungeon.RestEnterCnt - 1, dungeon.BuyRestTime}, m.StarState);
  SetProcessingDungeon();
  UI::GetPanel<Panel_DungeonRes>()->CloseUI = dungeon.DungeonType == DEF_DUNGEON::OnHook;
  ShowResult<Panel_DungeonRes>(m);
}

static void OnWon(const PKS_ZC_DUNGEON_REWARD& m) {
  if (DungeonResMode == DungeonMode::Dungeon) OnDungeonWon(m);
  if (DungeonResMode == DungeonMode::WonderLand) {
    UpdatePassedWonderLandInfo(CurWLDungeonInfo->ID, m.StarCount, m.StarState);
    UpdateProcessingWonderLandInfo();
    --WondLandRestTime;
    ShowResult<Panel_WonderLandRes>(m);
  }
  if (DungeonResMode == DungeonMode::Runfor) {
    IsFromRunFor = true;
    ShowArenaResult(true);
  }
}

// --- the cards after a victory

static Callback<void(const PKS_ZC_DUNGEON_LOTTERY_REWARD&)> lotteryCallback;

void SelectLottery(int step, Callback<void(const PKS_ZC_DUNGEON_LOTTERY_REWARD&)> callback) {
  UI::Wait(true);
  lotteryCallback = std::move(callback);
  NET::GAME_REQ::Request_DungeonLettery(step);
}

}  // namespace PLAYER

namespace NET::GAME_RES {

void OnDungeonResult(const PKS_ZC_DUNGEON_REWARD& m) {
  PLAYER::report.isOpen = false;
  const bool isWon = m.Result == Result::SUCCESS;
  // A lost challenge isn't decided here, but by the player's death, which may not have been shown yet.
  if (isWon || PLAYER::DungeonResMode != PLAYER::DungeonMode::Runfor) PLAYER::DecideRun(isWon);
  auto dungeon = PLAYER::CurDungeonInfo;
  if (dungeon && dungeon->DungeonType == DEF_DUNGEON::Tower) TowerDungeon::OnResult(m);
  else if (isWon) PLAYER::OnWon(m);
  else PLAYER::OnLost();
}

// Sent beforehand, so that a dungeon fought by the client pays what the server decides.
void OnDungeonRewards(const PKS_ZC_DUNGEON_MONSTER_REWARDS& m) { ServerEntry::inst().SetRewards(m); }

void OnPVEExpBoss(const PKS_ZC_PVE_EXP_BOSS& m) {
  UI::FloatingBox(Format(TEXT::MESSAGE("PVESuccess"), m.Name, m.Stage / 2 + 1));
}

}  // namespace NET::GAME_RES

namespace NET {

void OnDungeonLottery(const PKS_ZC_DUNGEON_LOTTERY_LIST& m) {
  UI::GetPanel<Panel_DungeonResCard>()->Init(m.itemList);
  GameManager::DungeonResPanel();
}
void OnDungeonLotteryReward(const PKS_ZC_DUNGEON_LOTTERY_REWARD& m) { PLAYER::lotteryCallback(m); }

}  // namespace NET
