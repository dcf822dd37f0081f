/*
 * Lets a player finish certain dungeons at once. ZoneFirstFrame::Pass has UpdateInfo decide
 * whether the button shows; a press then ends the run or says that the boss must fall first.
 */
#include "hud/widget_pass_now.h"

#include "actors/actor.h"
#include "app/steps.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "hud/auto_hunt.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/dungeons.h"
#include "player/player.h"
#include "ui/notices.h"

COMPONENT(Widget_PassNow)

static bool MayPass() {
  using namespace PLAYER;
  constexpr int LeastVip = 2;
  auto player = CurrentActor();
  if (!player || player->VipLevel() < LeastVip || !CurDungeonInfo || !IsInDungeon) return false;
  const int type = CurDungeonInfo->DungeonType;
  // Compares a range, so a type numbered between Coin and Treasure gets the button too.
  return DungeonResMode != DungeonMode::WonderLand && type >= DEF_DUNGEON::Coin && type <= DEF_DUNGEON::Treasure;
}

void Widget_PassNow::Created() {
  mPass = Child("Sprite_Pass");
  mPass->SetActive(false);
}
void Widget_PassNow::UpdateInfo() {
  const bool may = MayPass();
  mPass->SetActive(may);
  if (!may) return;
  // Assigned, not added, because this runs again and handlers would pile up. ShowQuickFinish is
  // read at the press, so it may change while the button is shown.
  Listen(mPass).click = Bind(this, [this](Ptr<Object>) {
    if (PLAYER::ShowQuickFinish) OnPassClick();
    else OnLockClick();
  });
}
void Widget_PassNow::OnPassClick() {
  NET::GAME_REQ::Request_DungeonFinish();
  PLAYER::SetDungeonEnd();
  PLAYER::StopAutoHunt();
}
void Widget_PassNow::OnLockClick() { UI::FloatingMessage("NeedKillBoss"); }

void ZoneFirstFrame::Pass() {
  if (auto hud = UI::Hud()) hud->PassNow->UpdateInfo();
}
