/*
 * Runs the buttons shown in a dungeon or a battle map. Init switches them on or off from the zone,
 * the quests and the state of the dungeon; later changes come through the public setters and
 * through a task on the KillStage currency, which looks again at the boss button. Leaving picks
 * its request by the kind of map and dungeon, in a dungeon after a question. The crystal and flag
 * buttons hand BattleAssistManager a step as a callback, and each call of that step looks up its
 * next target afresh.
 */
#include "hud/widget_leave_dungeon.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "config/world_types.h"
#include "engine/core/describe.h"
#include "engine/widgets/grid.h"
#include "engine/widgets/sprite.h"
#include "features/arena/pvp_exp_manager.h"
#include "features/camps/camp_battle_manager.h"
#include "features/camps/camp_manager.h"
#include "features/camps/panel_camp_build.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/panel_pve_reward.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_manager.h"
#include "features/quests/battle_assist_manager.h"
#include "features/quests/quest_manager.h"
#include "hud/auto_hunt.h"
#include "hud/family_help.h"
#include "hud/panel_player_info_simple.h"
#include "net/requests/dungeons.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "player/limit_id.h"
#include "player/player.h"
#include "player/verification.h"
#include "scene/map_manager.h"
#include "scene/sound.h"
#include "ui/icons.h"
#include "ui/message_box.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

COMPONENT(Widget_LeaveDungeon)

using Util::PVPType;
using namespace PLAYER;

void Widget_LeaveDungeon::Created() {
  mLeaveBtn = Child("Grid/Sprite_LeaveDungeon");
  mHelpBtn = Child("Grid/Sprite_Help");
  mFlagBtn = Child("Grid/Sprite_Flag");
  mCrystalBtn = Child("Grid/Sprite_Crystal");
  mNPCBtn = Child("Grid/Sprite_NPC");
  // The boss and reward buttons hang beside the grid, not in it, so switching them needs no
  // Reposition.
  mOnHookBtn = Child<Sprite>("Sprite_OnHook");
  m_checkReward = Child("Sprite_CheckReward");
  mGrid = Child<Grid>("Grid");
  Clicks({{"LeaveDungeon", &Widget_LeaveDungeon::OnClickLeave},
          {"Help", &Widget_LeaveDungeon::OnClickHelp},
          {"Flag", &Widget_LeaveDungeon::OnFlagClick},
          {"Crystal", &Widget_LeaveDungeon::OnCrystalClick},
          {"NPC", &Widget_LeaveDungeon::OnFindNPCClick},
          {"OnHook", &Widget_LeaveDungeon::OnHookClick},
          {"CheckReward", &Widget_LeaveDungeon::OnPVERewardClick}});
  // On a slow line a boss may fall before anybody has seen it. Even then the next one can be called.
  const auto again = Bind(this, [this](int, int) { After(0, Bind(this, &Widget_LeaveDungeon::CheckOnHook)); });
  // The task ignores the two numbers it is given and puts the check off with After(0); CheckOnHook
  // then reads the state as it is at that moment.
  RegisterCoinTask(CurrenciesType::KillStage, again, object->Id());
}

// --- which buttons there are

void Widget_LeaveDungeon::Init() {
  CheckFamilyHelp();
  InitCrystalCollect();
  InitFlagCollect();
  InitFindNPC(false);
  CheckOnHook();
  mGrid->Reposition();
}
// A family id of -1 hides the button, and so does any dungeon, PVP map or server battle. The
// layout is left alone here; Init repositions the grid afterwards.
void Widget_LeaveDungeon::CheckFamilyHelp() {
  HelpEnable(FamilyManager::RealTimeFamilyId != -1 && !IsInDungeon && !PVPExpManager::IsInMap() &&
             MapManager::PVPType != PVPType::Server);
}
void Widget_LeaveDungeon::HelpEnable(bool enable) { mHelpBtn->SetActive(enable); }
void Widget_LeaveDungeon::InitCrystalCollect() {
  mCrystalBtn->SetActive(MapManager::zoneID == DEF_PVP::ZONE1 && QuestManager::FindCampCrystalTask());
}
void Widget_LeaveDungeon::InitFlagCollect() {
  // Only filled in for the call: a found quest shows the button whether or not all is done.
  // OnFlagEvent is where allDone counts.
  bool allDone = false;
  mFlagBtn->SetActive(MapManager::zoneID == DEF_PVP::ZONE1 && QuestManager::FindCampFlagTask(allDone));
}
// With force the button shows in ZONE2 before the battle is over; in other zones force changes
// nothing. It lays out the grid itself because it is also called without Init.
void Widget_LeaveDungeon::InitFindNPC(bool force) {
  const bool over = CampBattleManager::CurState() == CampBattleManager::State::End;
  mNPCBtn->SetActive(MapManager::zoneID == DEF_PVP::ZONE2 && (over || force));
  mGrid->Reposition();
}
void Widget_LeaveDungeon::CheckOnHook() {
  // CurDungeonInfo may be null, so it is tested before its type is read.
  OnHookEnable(CurDungeonInfo && CurDungeonInfo->DungeonType == DEF_DUNGEON::OnHook && IsInDungeon &&
               DungeonModeInfo != DungeonMode::WonderLand);
}
void Widget_LeaveDungeon::OnHookEnable(bool enable) {
  mOnHookBtn->object->SetActive(enable);
  m_checkReward->SetActive(enable);
  if (enable) ShowBoss();
}
void Widget_LeaveDungeon::ShowBoss() {
  // The boss to call is the one after the stage held: with 4 held and a row for 5 the icon is that
  // of stage 5, without such a row that of stage 4. If neither has a row, the icon stays as it
  // was.
  int stage = HeldCoin(CurrenciesType::KillStage);
  if (PVEDataDic.Contains(stage + 1)) ++stage;  // else the last one again
  auto row = PVEDataDic.Find(stage);
  if (!row) return;
  Row boss = DataListManager::inst.GetData("Monster", row->Get("monsterName"));
  UI::UpdateItemIconSprite(mOnHookBtn, boss.Get("AtlasDungeon"), boss.Get("HudIconName"));
}
void Widget_LeaveDungeon::OnHookClick() {
  NET::GAME_REQ::Request_ActivationBoss();
  // The buttons go at once, without waiting for an answer, so a second press can't send the
  // request again. A change of KillStage brings them back through CheckOnHook.
  OnHookEnable(false);
}
void Widget_LeaveDungeon::OnPVERewardClick() {
  UI::SetVisiblePanel<Panel_PVEReward>(true)->Init(PVERewards, PVEExp, PVEGolds);
}

// --- leaving

static const char* LeaveQuestion() {
  using namespace DEF_DUNGEON;
  // Without dungeon info the type is 0, here and in ConfirmLeaveDungeon.
  const int type = CurDungeonInfo ? CurDungeonInfo->DungeonType : 0;
  if (DungeonModeInfo == DungeonMode::Dungeon) {
    for (int counted : {TeamNormal_1, TeamNormal_2, TeamNormal_3, TeamBoss, Tower})
      if (type == counted) return "LEAVE_DUNGEON_CNT";  // it costs an entry
    if (type == TeamGuard) return "LevelTeamGuardDungeon";
    if (type == OnHook) return "PVELeave";
  }
  // The family's question hangs on DungeonResMode, those above on DungeonModeInfo. A type that
  // matches nothing in its mode gets the general question.
  return DungeonResMode == DungeonMode::Dungeon && type == Family ? "FamilyLeaveDungeon" : "LEAVE_DUNGEON";
}

void Widget_LeaveDungeon::OnClickLeave() {
  if (UI::curDungeonResPanel && UI::curDungeonResPanel->IsVisible()) return;  // the result leads out
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // Outside a dungeon nothing is asked. A camp map and a server battle each have their own way
  // out; with another PVPType the click does nothing more.
  if (!IsInDungeon) {
    if (MapManager::PVPType == PVPType::Camp) MapManager::BackTown();
    if (MapManager::PVPType == PVPType::Server) NET::GAME_REQ::Request_LeaveBattleZone();
    return;
  }
  // The wedding's map has its own question and leaves by SendDungeonLeave directly, past
  // ConfirmLeaveDungeon.
  if (DataListManager::inst.GetData("WeddingConfig", 1).GetInt("MapID") == MapManager::zoneID) {
    UI::MessageBox_YesNo("WeddingSecondConfirm", Bind(this, [](bool isYes) {
                           if (isYes) SendDungeonLeave();
                         }));
    return;
  }
  EndsWithRun(UI::AskToLeave(LeaveQuestion(), Bind(this, &Widget_LeaveDungeon::ConfirmLeaveDungeon)));
}

void Widget_LeaveDungeon::ConfirmLeaveDungeon(bool isYes) {
  if (!isYes) return;
  // Read again instead of being kept from the click, since the dungeon may have changed while the
  // question was open.
  const int type = CurDungeonInfo ? CurDungeonInfo->DungeonType : 0;
  if (type == DEF_DUNGEON::OnHook && IsInDungeonMode()) {
    // An OnHook run is ended, not just left: the server is told and the run is closed on this side
    // too.
    SendDungeonEnd();
    SetDungeonEnd();
  } else if (type == DEF_DUNGEON::Family) {
    StopAutoHunt();
    UI::Wait();
    // Returns early because this branch has already stopped the auto hunt, before it began to
    // wait.
    return FamilyDungeonManager::RequestLeaveDungeon();
  } else {
    SendDungeonLeave();
  }
  StopAutoHunt();
}

// --- for the family and the camp

void Widget_LeaveDungeon::OnClickHelp() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  CallFamilyForHelp();
}

void Widget_LeaveDungeon::OnCrystalClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  if (!Verification::Verify(LIMIT::Activities) || !CampManager::CanReceiveBuildMession())
    return UI::FloatingMessage("CantCollectCrystal");
  if (QuestManager::campBuildQuest) {
    // The step is handed over first, then run once by hand so that the first target doesn't wait
    // for the callback.
    BattleAssistManager::Start(BattleAssistManager::State::Crystal, Bind(this, &Widget_LeaveDungeon::OnCryStalEvent));
    return OnCryStalEvent();
  }
  UI::SetVisiblePanel<Panel_CampBuild>(true)->AcceptDone = Bind(this, &Widget_LeaveDungeon::OnAcceptDone);
}
// Repeats the click after a pause. If campBuildQuest is set by then, the click goes on to
// collecting; if not, the panel opens again.
void Widget_LeaveDungeon::OnAcceptDone() { After(1, Bind(this, &Widget_LeaveDungeon::OnCrystalClick)); }

// The next thing to carry or to charge; home when there is nothing left to do.
void Widget_LeaveDungeon::OnCryStalEvent() {
  constexpr int LastGem = 3;
  auto quest = QuestManager::campBuildQuest;
  if (!quest) return UI::FloatingMessage("CrystalDone");
  // A complete quest still leaves gems to charge while BlessingCount is at least 1 and LastGemId
  // at most 3. With a count of 2 and gem 3 the player goes on charging; with gem 4, or a count of
  // 0, it heads home to the quest's NPC.
  if (quest->IsComplete && (CampManager::BlessingCount < 1 || CampManager::LastGemId > LastGem)) {
    MapManager::BackTown();
    return NET::GAME_REQ::HeadFor(quest->data.GetString("complete_trigger"), PathTarget::Npc);
  }
  auto player = CurrentActor();
  if (!player) return;
  const char* what = quest->IsComplete ? DEF_PVP::JiaChi : DEF_PVP::BanZhuan;
  // With no goods in reach of the search nothing is sent, and the step ends without a message.
  if (auto goods = CharacterManager::FindNearestGoods(player->View_Pos(), quest->ID, what))
    NET::GAME_REQ::Request_Collect(goods->Info->id);
}

void Widget_LeaveDungeon::OnFlagClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  // Checked on the click only; when the step calls itself back it skips this and relies on the
  // quest lookup.
  if (QuestManager::campDailyDic.Count() == 0) return UI::FloatingMessage("CantFlag");
  OnFlagEvent();
}
void Widget_LeaveDungeon::OnFlagEvent() {
  // The step enters itself again on each call, before it knows whether there is another flag.
  BattleAssistManager::Start(BattleAssistManager::State::Flag, Bind(this, &Widget_LeaveDungeon::OnFlagEvent));
  bool allDone = false;
  auto quest = QuestManager::FindCampFlagTask(allDone);
  if (allDone) return MapManager::BackTown();
  auto flag = quest ? CharacterManager::FindNPCByQuestID(quest->ID) : nullptr;
  if (flag) NET::GAME_REQ::Request_Collect(flag->Info->id);
}

void Widget_LeaveDungeon::OnFindNPCClick() {
  SOUND::PlaySound(SOUND_PATH::BtnClick6);
  OnFindNPCEvent();
}
void Widget_LeaveDungeon::OnFindNPCEvent() { MapManager::MoveToNPC("ZhenYZFB"); }
