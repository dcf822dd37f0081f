/*
 * Reads bosses from the tables, decides whether the team may enter a boss's dungeon, and keeps a
 * fight's result until it can be shown. PLAYER::curTBDInfo is the boss in focus: moving to its
 * zone and entering dereference it, so it has to be set before either. A result takes two steps:
 * OnResult stores the message with the boss's name and opens the leaving panel, and ShowResult
 * later takes it out and opens the result panel.
 */
#include "features/teams/team_boss_dungeon.h"

#include <optional>

#include "app/steps.h"
#include "base/format.h"
#include "config/data_list_manager.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/dungeons/dungeon_store.h"
#include "features/dungeons/victory.h"
#include "features/teams/panel_world_boss_over.h"
#include "features/teams/panel_world_boss_res.h"
#include "features/teams/team_manager.h"
#include "net/messages/dungeons.h"
#include "net/messages/teams.h"
#include "net/requests/teams.h"
#include "net/requests/world.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/notices.h"
#include "ui/ui.h"
#include "ui/wait.h"

TeamBossDungeon::TeamBossDungeon(Row boss) {
  // An empty row leaves the defaults, which is how the lookups below answer for a boss they don't
  // find.
  if (!boss) return;
  auto& tables = DataListManager::inst;
  DungeonID = boss.ID();
  MapID = boss.GetInt("MapID");
  MinLevelReq = boss.GetInt("MinLevel");
  MaxLevelReq = boss.GetInt("MaxLevel");
  // A lower bound despite its name: the fewest members the dungeon asks for.
  if (Row stage = tables.GetData("Stage", DungeonID)) MemberCntLimit = stage.GetInt("LeastPcCount");
  if (Row npc = tables.GetData("NPC", boss.GetInt("NPCID"))) {
    BossIcon = npc.Get("Icon");
    BossName = npc.Get("NpcName");
    BossLevel = "Lv." + npc.GetString("level");
    NPCName = npc.Name();
  }
  Row texts = tables.GetData("DungeonText", DungeonID);
  BossMapName = texts.Get("NameCHS");
  BossReward = texts.Get("DescriptionCHS");
  BossDesc = texts.Get("RuleDescriptionCHS");
}

// The first matching row wins when several share a value. The result isn't null: without a match
// it is a boss made from an empty row.
static Shared<TeamBossDungeon> FirstBossWith(std::string_view column, int value) {
  if (auto bosses = DataListManager::inst.GetDataList("TeamBossNPC"))
    for (Row row : *bosses)
      if (row.GetInt(column) == value) return Make<TeamBossDungeon>(row);
  return Make<TeamBossDungeon>(Row());
}
Shared<TeamBossDungeon> TeamBossDungeon::OfMap(int mapID) { return FirstBossWith("MapID", mapID); }
Shared<TeamBossDungeon> TeamBossDungeon::OfNPC(int npcID) { return FirstBossWith("NPCID", npcID); }
Shared<TeamBossDungeon> TeamBossDungeon::OfDungeon(int dungeonID) {
  return Make<TeamBossDungeon>(DataListManager::inst.GetData("TeamBossNPC", dungeonID));
}

// --- the way in

namespace PLAYER {

Shared<TeamBossDungeon> curTBDInfo;

// Groups the bosses by their lowest level: levels 40, 40 and 60 make two bands. The bosses are
// made anew with each call, so compare them by DungeonID and not by pointer.
OrderedMap<int, List<Shared<TeamBossDungeon>>> teamBossDungeonDic() {
  OrderedMap<int, List<Shared<TeamBossDungeon>>> bands;
  for (auto& [id, dungeon] : DungeonsOf(DEF_DUNGEON::TeamBoss)) {
    auto boss = TeamBossDungeon::OfDungeon(id);
    bands[boss->MinLevelReq].push_back(boss);
  }
  return bands;
}

bool MoveToTeamBossZone() {
  // False means that the player is already on the boss's map and no request was sent.
  if (MapManager::zoneID == curTBDInfo->MapID) return false;
  NET::GAME_REQ::MoveZone(curTBDInfo->MapID, 0);
  return true;
}

// Gives the message for the first condition that fails, or nothing when the team may go. The team
// check has to stay in front, since myTeam is dereferenced further down.
static std::optional<std::string> WhyNotToTheBoss(const TeamBossDungeon& boss, BossChecks checks) {
  if (!TeamManager::InTeam()) return std::string(TEXT::MESSAGE("Team_FAIL_NO_TEAM"));
  if (CurrentActorInfo()->level < boss.MinLevelReq) return Format(TEXT::MESSAGE("TeamMemberLvInvalid"), "您");
  // CheckMemberLevel returns true when somebody doesn't fit, and leaves that member's name for the
  // message.
  if (std::string name;
      checks == BossChecks::WholeTeam && TeamManager::CheckMemberLevel(boss.MinLevelReq, boss.MaxLevelReq, name))
    return Format(TEXT::MESSAGE("TeamMemberLvInvalid"), name);
  // GetMemberCnt leaves the player out, hence the 1: two others make 3, which is enough for a
  // limit of 3.
  if (TeamManager::myTeam->GetMemberCnt() + 1 < boss.MemberCntLimit)
    return Format(TEXT::MESSAGE("TeamMemberCntInvalid"), boss.MemberCntLimit);
  if (!TeamManager::IsCaptain()) return std::string(TEXT::MESSAGE("TeamNotCaptain"));
  if (!CampManager::CurCamp()) return std::string(TEXT::MESSAGE("NoCamp"));
  return {};
}

void EnterTeamBossDungeon(BossChecks checks) {
  if (auto why = WhyNotToTheBoss(*curTBDInfo, checks)) return UI::FloatingBox(*why);
  NET::GAME_REQ::Request_EnterTeamBossDungeon(curTBDInfo->DungeonID);
}

}  // namespace PLAYER

namespace NET::GAME_RES {

// Only refusals come this way; the team gets in by the ordinary entry of a dungeon.
void OnEnterTeamBossDungeon(const PKS_ZC_ENTER_TEAM_BOSS_DUNGEON& m) {
  // Each code has its text. Those with namesMember put the name of the member from the message
  // into it; the others show the text as it is. A code that is neither here nor TooFewMembers
  // shows nothing.
  static constexpr struct {
    int result;
    const char* message;
    bool namesMember = false;
  } Refusals[] = {{15, "TeamBossOffLine", true},
                  {16, "TeamMemberLvInvalid", true},
                  {27, "NoCamp"},
                  {28, "TeamBossFull"},
                  {29, "TeamBossClose"},
                  {30, "TeamBossNotSameCamp"},
                  {32, "TeamBossAlreadyRecord", true}};
  constexpr int TooFewMembers = 26;
  // Comes before any look at the code, so the wait ends even for a result without a message.
  UI::ReleaseWait();
  // Stands apart from the table because its text takes a number from the boss in focus and not a
  // member's name.
  if (const auto boss = PLAYER::curTBDInfo; boss && m.result == TooFewMembers)
    UI::FloatingBox(Format(TEXT::MESSAGE("TeamMemberCntInvalid"), boss->MemberCntLimit));
  for (auto& refusal : Refusals) {
    if (refusal.result != m.result) continue;
    if (!refusal.namesMember) UI::FloatingMessage(refusal.message);
    else if (auto team = TeamManager::myTeam)
      UI::FloatingBox(Format(TEXT::MESSAGE(refusal.message), team->GetMemberName(m.memberUid)));
  }
}

}  // namespace NET::GAME_RES

// --- the result

namespace TeamBoss {

static std::optional<PKS_ZC_DUNGEON_REWARD> teamBossResMsg;
static std::string foughtBoss;  // the boss in focus is another one once its map has loaded

void OnResult(const PKS_ZC_DUNGEON_REWARD& m) {
  teamBossResMsg = m;
  // The name is looked up while CurDungeonInfo still is the dungeon of the fight. An id without a
  // boss gives an empty name.
  foughtBoss = TeamBossDungeon::OfDungeon(PLAYER::CurDungeonInfo->ID)->BossName;
  PLAYER::LetBossFall();
  UI::SetVisiblePanel<Panel_WorldBossOver>(true);
}

bool HasResult() { return teamBossResMsg.has_value(); }

void ShowResult() {
  // Takes the result out before showing it, so a second call finds nothing.
  // Panel_WorldBossRes::Init relies on that, as it charges stamina each time it runs.
  auto result = std::exchange(teamBossResMsg, {});
  if (!result) return;
  // With the focus cleared, the entry panel picks the boss of the map it is next opened on.
  PLAYER::curTBDInfo = nullptr;
  UI::GetPanel<Panel_WorldBossRes>()->Init(*result, foughtBoss);
  UI::SetVisiblePanel<Panel_WorldBossRes>(true);
}

}  // namespace TeamBoss

// Drops a result that was not shown yet and the boss in focus, so that neither turns up later.
// foughtBoss may stay, as it is read only together with a result, and OnResult sets both.
void CharacterEnd::TeamBoss() {
  ::TeamBoss::teamBossResMsg.reset();
  PLAYER::curTBDInfo = nullptr;
}
