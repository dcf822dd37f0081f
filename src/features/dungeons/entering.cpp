// Entering dungeons, stages of the wonderland, duels and races: the server's answer, and its data about the run.
#include <algorithm>

#include "actors/character_manager.h"
#include "app/refresh_timer.h"
#include "app/steps.h"
#include "base/format.h"
#include "base/log.h"
#include "config/rows.h"
#include "config/text.h"
#include "features/arena/jjc_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/panel_dungeon_entry.h"
#include "features/dungeons/path_points.h"
#include "features/dungeons/run_rewards.h"
#include "features/dungeons/victory.h"
#include "features/dungeons/wonderland.h"
#include "features/family/dungeon/family_dungeon_manager.h"
#include "features/family/family_party_rewards.h"
#include "features/family_war/family_battle_manager.h"
#include "features/teams/team_boss_dungeon.h"
#include "features/teams/team_manager.h"
#include "features/teams/tower_dungeon.h"
#include "net/messages/dungeons.h"
#include "notify/notice_manager.h"
#include "player/binding.h"
#include "player/coin.h"
#include "player/currencies.h"
#include "player/player.h"
#include "player/revive.h"
#include "player/zone_visit.h"
#include "scene/map_manager.h"
#include "scene/vek_game_camera.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

namespace Kind = DEF_DUNGEON;
using EnterType = PKS_ZC_ENTER_DUNGEON::DungeonType;

namespace PLAYER {

bool IsInDungeon = false, IsChallenageNPC = false, IsFromForFun = false, ShowQuickFinish = false;
Shared<DungeonInfo> CurDungeonInfo;
// Enter sets both to the same mode. IsInDuel goes by the first, RunStage by the second.
DungeonMode DungeonModeInfo = DungeonMode::None, DungeonResMode = DungeonMode::None;
bool IsInDuel() {
  if (DungeonModeInfo == DungeonMode::Arena || DungeonModeInfo == DungeonMode::Runfor) return true;
  // A duel for fun runs in the same mode as ordinary dungeons, so just the type of the current
  // dungeon tells it apart.
  return IsInDungeonMode() && CurDungeonInfo && CurDungeonInfo->DungeonType == DEF_DUNGEON::ArenaForFun;
}

// True for normal and elite dungeons, and set anew each time a dungeon or a wonderland stage is
// opened.
static bool foughtByClient = false;
bool IsDungeonOnClient() { return foughtByClient; }
// Needs a current run: the pointer is followed without a test, and in the wonderland
// CurDungeonInfo is null, so the mode has to be looked at first.
SoloStage& RunStage() {
  if (DungeonResMode == DungeonMode::WonderLand) return *CurWLDungeonInfo;
  return *CurDungeonInfo;
}

// --- refusals

static void Refuse(const PKS_ZC_ENTER_DUNGEON& m) {
  using enum PKS_ZC_ENTER_DUNGEON::RESULT;
  // Pairs results with message keys, and two results share DUNGEONFAILED_RESTTIME. Results that
  // need another kind of notice are handled after the loop.
  static constexpr struct {
    PKS_ZC_ENTER_DUNGEON::RESULT result;
    const char* message;
  } Reasons[] = {{FAIL_NO_STAMINA, "DUNGEONFAILED_STAMINA"},
                 {FAIL_NO_NUMBER, "DUNGEONFAILED_RESTTIME"},
                 {FAIL_LEVEL, "LackLevel"},
                 {FAIL_NO_EXP_TIME, "DUNGEONFAILED_RESTTIME"},
                 {FAIL_IN_TEAM, "Team_FAIL_IN_TEAM"},
                 {FAIL_NO_TEAM, "Team_FAIL_NO_TEAM"},
                 {FAIL_TEAM_MEMBER_OFFLINE, "Team_FAIL_TEAM_MEMBER_OFFLINE"},
                 {FAIL_TEAM_MEMBER_COUNT, "Team_FAIL_TEAM_MEMBER_COUNT"},
                 {FAIL_NOT_TEAM_CAPTAIN, "Team_FAIL_NOT_TEAM_CAPTAIN"},
                 {FAIL_NOT_SAMP_CAMP, "DungeonErrorCampNotSame"}};
  for (auto& reason : Reasons)
    if (reason.result == m.Result) return UI::FloatingMessage(reason.message);
  if (m.Result == FAIL_NO_DUNGEON) return UI::FloatingBox("no corressponse dungeon");
  // This refusal names the member whose level doesn't fit, so it needs the team list. Without a
  // team, or with a result not handled above, nothing is shown.
  if (m.Result != FAIL_MEMBER_LEVEL || !TeamManager::myTeam) return;
  for (auto& member : TeamManager::myTeam->memberList)
    if (member->uid == m.memberUid) UI::FloatingBox(Format(TEXT::MESSAGE("TeamMemberLvInvalid"), member->name));
}

// --- what some kinds of dungeons need besides

static void TellTreasureEntries() {
  RefreshTimer::RefreshRestTime(RefreshTimer::RefreshType::TreasureTeamDungeon);
  const int most = ConstConfig().GetInt("TreasureTeamDungeonCount");
  // The entries left are held as a currency, so the coins must be up to date when this is called.
  const int left = HeldCoin(CurrenciesType::TreasureTeamDungeonCount);
  NoticeManager::Inst().AddSystemMsg(left < 1 ? Format(TEXT::MESSAGE("TreasureEnterFull"), most)
                                              : Format(TEXT::MESSAGE("TreasureEnterRest"), left, most));
}

static void Prepare(const DungeonInfo& dungeon, const PKS_ZC_CHARACTER_INFO& myself) {
  const int type = dungeon.DungeonType;
  for (int ofTeams : {Kind::TeamNormal_1, Kind::TeamNormal_2, Kind::TeamNormal_3, Kind::TeamBoss, Kind::TeamGuard,
                      Kind::TeamByKey, Kind::Tower})
    if (type == ofTeams) TeamManager::OnEnterDungeon();
  if (type == Kind::Tower) TowerDungeon::ResetTowerInfo();
  // Details that are already set are kept, and otherwise they are found by the dungeon's id.
  if (type == Kind::TeamBoss && !curTBDInfo) curTBDInfo = TeamBossDungeon::OfDungeon(dungeon.ID);
  if (type == Kind::Family) FamilyDungeonManager::CurId = dungeon.ID;
  if (type == Kind::FamilyBattle) FamilyBattleManager::IsAudience = myself.IsObserver;
  if (type == Kind::OnHook) {
    // The currency counts the time already used, so a limit of 3600 with 600 used leaves 3000.
    PVERestSeconds = ConstConfig().GetInt("PveExpTime") - HeldCoin(CurrenciesType::PveExpTime);
    InPVEDungeon = true;
  }
  // The screen to open again after the run.
  static constexpr struct {
    int type, function;
  } Screens[] = {{Kind::Coin, 17},         {Kind::Exp, 18},          {Kind::Treasure, 19},
                 {Kind::TeamNormal_1, 36}, {Kind::TeamNormal_2, 37}, {Kind::TeamNormal_3, 38}};
  // Cleared first, so that a type without a row below doesn't keep the screen of an earlier run.
  ShowDungeonMapID = 0;
  for (auto& screen : Screens)
    if (screen.type == type) ShowDungeonMapID = screen.function;
}

static void LoadDungeon(int scene) {
  LoadDungeonPoints(scene);
  MapManager::LoadMap(scene);
}

static void OpenWonderland(int stage) {
  IsFromWonder = false;
  foughtByClient = false;
  CurDungeonInfo = nullptr;  // else the last one would decide how this run goes on
  // If the id isn't in TotalWLInfo, the stage chosen before stands, and the next line relies on
  // there being one.
  if (auto asked = TotalWLInfo.Find(stage)) CurWLDungeonInfo = *asked;  // the player may have tapped another since
  LoadDungeon(CurWLDungeonInfo->SceneID);
}
static void OpenDungeon(Shared<DungeonInfo> dungeon, EnterType type, const PKS_ZC_CHARACTER_INFO& myself) {
  // These two give the dungeon another kind, for this visit only.
  if (type == EnterType::Arena || type == EnterType::Runfor) dungeon = Make<DungeonInfo>(*dungeon);
  // Holds the same object as the local pointer, so the type assigned below is seen here too. For
  // arena and race this is the copy, which keeps the store's own dungeon unchanged.
  CurDungeonInfo = dungeon;
  if (type == EnterType::Arena) {
    JJCManager::isJJC = true;
    dungeon->DungeonType = Kind::Arena;
  } else if (type == EnterType::Runfor) {
    dungeon->DungeonType = Kind::RunFor;
  } else {
    if (type == EnterType::ForFun) IsFromForFun = true;
    Prepare(*dungeon, myself);
  }
  // Has to follow the change of type, so that an arena or race on the scene of a normal dungeon
  // doesn't count as fought by the client.
  foughtByClient = dungeon->DungeonType == Kind::Normal || dungeon->DungeonType == Kind::Elite;
  LoadDungeon(dungeon->SceneID);
  VekGameCamera::inst().MoveMainCamera(false);
}

static DungeonMode ModeOf(EnterType type) {
  switch (type) {
    case EnterType::Dungeon:
    case EnterType::ForFun: return DungeonMode::Dungeon;
    case EnterType::Wonderland: return DungeonMode::WonderLand;
    case EnterType::Arena: return DungeonMode::Arena;
    case EnterType::Runfor: return DungeonMode::Runfor;
    // An unlisted type keeps the mode that was set before.
    default: return DungeonModeInfo;
  }
}

// Carries out a granted entry: it checks the message, clears the last run's rewards, opens the
// stage and then binds the character data that came with it. The return for an unknown dungeon
// stands before the first change, so the current state is left alone in that case.
static void Enter(const PKS_ZC_ENTER_DUNGEON& m) {
  // The message is ignored unless it has all of the player's own character, and a known dungeon.
  const PKS_ZC_CHARACTER_INFO& info = *m.myself->info;
  const PKS_ZC_CHARACTER_STAT& stat = *m.myself->stat;
  const PKS_ZC_NATURELIST& nature = *m.myself->nature;
  const PKS_ZC_Currencies& currencies = *m.myself->currencies;
  // For the wonderland, DungeonId is the id of a stage in TotalWLInfo, so it is not looked up
  // among the dungeons.
  const auto dungeon = m.Type == EnterType::Wonderland ? nullptr : GetDungeonInfo(m.DungeonId);
  if (m.Type != EnterType::Wonderland && !dungeon)
    return LogError(Format("the server opens the dungeon {0}, which no table has", m.DungeonId));

  ResetPVEReward();
  ResetFamilyPartyReward();
  if (dungeon) OpenDungeon(dungeon, m.Type, info);
  else OpenWonderland(m.DungeonId);

  CharacterManager::ClearQueue();
  Channel = m.Channel;
  DungeonUid = m.DungeonUid;
  IsInDungeon = true;
  // ModeOf may read the old DungeonModeInfo, which is replaced after the call.
  DungeonResMode = DungeonModeInfo = ModeOf(m.Type);
  TotalChannel = 1;
  RunSteps(Moment::JourneyOff);  // no journey goes on afterwards
  // When the server's start time can't be read, the synchronised time of this moment takes its
  // place.
  if (!DateTime::TryParse(m.startTime, DungeonStartTime)) DungeonStartTime = RefreshTimer::GetSyncTime();

  NET::GAME_RES::BindCharacterInfo(info, true);
  NET::GAME_RES::BindCharacterStat(stat);
  NET::GAME_RES::BindNature(nature);
  ::Coin::SetCoinInfo(currencies);
  // Comes after SetCoinInfo, because the notice reads the entries left from the coins just
  // received. In the wonderland CurDungeonInfo is null, hence the test.
  if (CurDungeonInfo && CurDungeonInfo->DungeonType == Kind::TeamByKey) TellTreasureEntries();
  if (auto entry = UI::GetPanelExist<Panel_DungeonEntry>()) entry->SetVisible(false);
  SetDungeonInitPos({info.posX, info.posY});
  UpdateReviveInfo();
  curReviveTimes = m.reviveCount;
  ShowQuickFinish = m.canQuickFinish;
}

}  // namespace PLAYER

namespace NET::GAME_RES {

void OnEnterDungeon(const PKS_ZC_ENTER_DUNGEON& m) {
  // Done before looking at the result, so that a refusal ends the waiting as well.
  UI::ReleaseWait();
  if (m.Result == PKS_ZC_ENTER_DUNGEON::RESULT::SUCCESS) PLAYER::Enter(m);
  else PLAYER::Refuse(m);
}

}  // namespace NET::GAME_RES
