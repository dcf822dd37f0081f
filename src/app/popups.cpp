/*
 * Shows messages and panels after a delay or once a condition holds, through routines on Host(),
 * so a change of scene doesn't end them. Waits that concern one character are started under
 * OfCharacter, and EndWaits stops those together; the auto hunt timer has a name of its own by
 * which it is replaced or stopped.
 */
#include "app/popups.h"

#include "app/game_manager.h"
#include "base/format.h"
#include "config/cfg.h"
#include "config/color.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/dungeons/dungeon_info.h"
#include "features/quests/quest_manager.h"
#include "features/teams/team_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_function.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "player/verification.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace GameManager {
namespace {

constexpr UI::FloatingOptions Line{.depth = 99};

void Toast() {
  UI::TradeCompleteBox(
      TRADE_TYPE::BoxGetSuccess(),
      {.depth = 100, .c = COLOR::LightGreenColor, .iconname = "img_01", .soundpath = SOUND_PATH::GetReward});
}

void Show(std::string_view panel) { UI::MadePanel(panel)->SetVisible(true); }

}  // namespace

void EndWaits() { Host().Stop(OfCharacter); }

// --- Lines and toasts

static Routine ShowGains(std::vector<Gain> gains, float delay) {
  // Pauses after each line: three gains with a delay of 1 appear at 0, 1 and 2 seconds. The list
  // is taken by value, as the routine outlives its caller's copy.
  for (const Gain& gain : gains) {
    UI::FloatingBox(Format(TEXT::MESSAGE("GetCoin"), gain.name, gain.count), Line);
    co_await Seconds(delay);
  }
}
void DoMsg(std::vector<Gain> gains) { Host().Start(ShowGains(std::move(gains), 1)); }
void UpdateMsgDetail(std::vector<Gain> gains, float delay) { Host().Start(ShowGains(std::move(gains), delay)); }

void DoMsgDiamond(std::string text, float delay) {
  // The values are passed as parameters, not captured: a coroutine keeps its parameters, but
  // captures would vanish with the temporary lambda at the end of this statement.
  Host().Start([](std::string text, float delay) -> Routine {
    co_await Seconds(delay);
    UI::FloatingBox(text, Line);
  }(std::move(text), delay));
}
void DoTradeComplete(float delay) {
  Host().Start([](float delay) -> Routine {
    co_await Seconds(delay);
    Toast();
  }(delay));
}

static Routine GoddessSuccess() {
  co_await Seconds(0.8);
  // HUD and panel are looked up after the wait, since either may be gone by then; the toast
  // appears regardless.
  if (auto hud = UI::Hud()) hud->function->HideGoddessPool();
  if (auto pool = UI::FindPanel("Panel_GoddessPool")) pool->SetVisible(false);
  Toast();
}
void GetGoddessSuccess() { Host().Start(GoddessSuccess()); }

// --- Auto hunt

static Routine DoAutoHuntTimer() {
  co_await Seconds(DataListManager::inst.GetData("GameConfig", 10).GetFloat("default"));
  UI::MadeHud()->SetAutoHuntWork(true);
  UI::MessageLine("TempOperationEnd");
}
void AutoHuntTimer() {
  // Stops a running timer first, so that a new call starts the full time again and two never run
  // at once.
  StopAutoHuntTimer();
  Host().Start("DoAutoHuntTimer", DoAutoHuntTimer());
}
void StopAutoHuntTimer() { Host().Stop("DoAutoHuntTimer"); }

// --- Others

bool CanInvite = true;

void InviteTimer() {
  CanInvite = false;
  Host().After(DataListManager::inst.GetData("ChatConfig", 15).GetInt("Delta"), [] { CanInvite = true; });
}

void CheckTeamHelp() {
  Host().After(10, [] {
    // Tested when the wait ends, not at the call, so a player who has found a team meanwhile sends
    // nothing.
    if (TeamManager::IsAlone()) NET::GAME_REQ::Request_NeedTeamHelp(2);
  });
}

static Routine DoDungeonResPanel() {
  co_await Until([] { return UI::curDungeonResPanel && UI::curDungeonResPanel->isFinish; });
  co_await Seconds(1);
  auto dungeon = PLAYER::CurDungeonInfo;
  // Cards need dungeon data of a type other than OnHook, or the WonderLand mode, which counts even
  // without data.
  bool cards = (dungeon && dungeon->DungeonType != DEF_DUNGEON::OnHook) ||
               PLAYER::DungeonResMode == PLAYER::DungeonMode::WonderLand;
  // Checked only after the waits, during which the player may have left the dungeon.
  if (!PLAYER::IsInDungeon || !cards) co_return;
  if (UI::curDungeonResPanel) UI::curDungeonResPanel->SetVisible(false);
  Show("Panel_DungeonResCard");
}
void DungeonResPanel() { Host().Start(OfCharacter, DoDungeonResPanel()); }

static Routine DoRemoveCampBuild() {
  // Lets the call come before the quest exists. The wait may never be met, hence OfCharacter
  // below, through which EndWaits can stop it.
  co_await Until([] { return bool(QuestManager::campBuildQuest); });
  QuestManager::RemoveCampBuildQuest();
}
void RemoveCampBuildQuest() { Host().Start(OfCharacter, DoRemoveCampBuild()); }

}  // namespace GameManager
