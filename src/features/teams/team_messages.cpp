// The server's messages about teams: the player's own, those that are published, and why a request has failed.
#include <algorithm>

#include "base/format.h"
#include "base/number.h"
#include "config/data_list_manager.h"
#include "config/game_constants.h"
#include "config/text.h"
#include "features/camps/camp_manager.h"
#include "features/chat/chat_manager.h"
#include "features/chat/chat_message.h"
#include "features/chat/tab_channel_data_manager.h"
#include "features/dungeons/dungeon_info.h"
#include "features/dungeons/dungeon_store.h"
#include "features/teams/panel_team_full.h"
#include "features/teams/panel_team_normal_dungeon.h"
#include "features/teams/team_entries.h"
#include "features/teams/team_manager.h"
#include "hud/panel_player_info_simple.h"
#include "hud/widget_quest.h"
#include "net/messages/teams.h"
#include "net/questions.h"
#include "net/requests/wedding.h"
#include "player/actor_info.h"
#include "player/player.h"
#include "scene/sound.h"
#include "ui/delayed_refresh.h"
#include "ui/notices.h"
#include "ui/ui.h"

namespace {

using Teams = TeamManager;
using Lobby = Panel_TeamNormalDungeon;
constexpr int TeamDone = 1;  // the result of every request that has gone well

void ShowMembers() {
  UI::MadeHud()->ShowCaptain(Teams::IsCaptain());
  UI::MadeHud()->Invalidate_Team();
  Lobby::Refresh();
}

// Also runs when the player has just left: there is no team then, IsAlone is false, and the rest
// is skipped, as LeaveOwnTeam has already dealt with the HUD.
void ShowMembersLeft() {
  ShowMembers();
  if (!Teams::IsAlone()) return;
  UI::MadeHud()->HideTeam();  // the quests have their place back
  UI::MadeHud()->quest->Show();
}

// Needs a team. Old entries are matched by captain rather than by team id, so a stale copy of the
// player's team goes and it isn't listed twice. A type of 0 means that it is formed for no
// dungeon, and it stays off the list.
void ListOwnTeamFirst() {
  std::erase_if(Teams::teamList, [](auto& team) { return team->captainUid == Teams::myTeam->captainUid; });
  if (Teams::myTeam->teamType > 0) Teams::teamList.insert(Teams::teamList.begin(), Teams::myTeam);
}

void LeaveOwnTeam() {
  Teams::isSingleTeam.End();
  // Must come before DelTeam, which sets myTeam to null and would leave the team in the list.
  Teams::teamList.Remove(Teams::myTeam);
  UI::MadeHud()->DisableTeam();
  UI::MadeHud()->ShowCaptain(false);
  UI::MadeHud()->ShowTeamDungeon(false);
  if (UI::IsPanelVisible<Lobby>()) Teams::GetTeamTypeList(Teams::NewTeamType);
  Teams::DelTeam();
  ChatManager::UpdateTeamChannel();
}

// In the team's channel, in the captain's name.
void SendKickChatMsg(int kickUid, int captainCamp) {
  auto captain = Teams::GetMember(Teams::myTeam->captainUid);
  auto kicked = Teams::GetMember(kickUid);
  const bool isMe = kickUid == PLAYER::current_character_uid;
  if (!captain || (!kicked && !isMe)) return;
  auto sender = Make<ChatPlayer>();
  sender->IsMySelf = false;
  sender->NickName = captain->name;
  sender->Level = ToText(captain->level);
  sender->HeadIcon = captain->HeadIcon();
  sender->GameUID = ToText(captain->uid);
  sender->Camp = CampTag(captainCamp);
  auto text = Format(TEXT::MESSAGE("KickMember"), isMe ? PLAYER::CurrentActorInfo()->name : kicked->name);
  TabChannelDataManager::QueueNotify(MakeTextMsg(DEF_CHAT::Type::Team, sender, text, MsgSouce::Channel_Online), true);
}

struct TeamRefusal {
  int result;
  const char* message;
};
// A result that isn't among the refusals passes in silence, so callers can hand over a success as
// well.
void TellTeamRefusal(int result, std::initializer_list<TeamRefusal> refusals) {
  for (auto& refusal : refusals)
    if (refusal.result == result) UI::FloatingMessage(refusal.message);
}

}  // namespace

void TeamManager::OnCreateTeam(const PKS_ZC_CREATE_TEAM& m) {
  constexpr int LevelTooLow = 11;
  if (m.result == LevelTooLow) UI::FloatingBox("人物等级不足");
  if (m.result != TeamDone) return;
  auto listed = FindTeam(m.teamID);
  myTeam = listed ? listed : Make<Team>();
  myTeam->Update(m);
  // This and the listing come after Update, because ListOwnTeamFirst reads the captain and the
  // type that it has filled in.
  if (listed || isSingleTeam) myTeam->AddSelf();
  ListOwnTeamFirst();

  IsPublished = m.teamType > 0;
  TeamType = IsPublished ? m.teamType : 0;
  // A team formed for no dungeon leaves the lobby's choice alone: a type of 0 after NewTeamType 7
  // keeps 7, unless the team answers a call for help, which overwrites it.
  if (IsPublished || helpFlag) NewTeamType = m.teamType;
  UI::MadeHud()->EnableTeam(!m.memberList.empty());
  UI::MadeHud()->ShowTeamDungeon(IsPublished);
  ShowMembers();

  // Only an answer to a call for help fetches the lobby with GetPanel; otherwise one that doesn't
  // exist gives null, and counts as not on show.
  auto lobby = helpFlag ? UI::GetPanel<Lobby>() : UI::GetPanelExist<Lobby>();
  if (!lobby || !lobby->IsVisible()) {
    // With the lobby not on show, the flag is used up here, and a team that wasn't requested on a
    // dungeon's screen ends without the question about entries.
    if (!isSingleTeam.Take()) return;
    if (lobby && UI::IsWanted<Lobby>()) lobby->SetVisible(true);
    UI::MadeHud()->ShowTeamDungeon(true);
  }
  CheckEnterCount();
}

// Kicking the player drops the whole team; anyone else just leaves the list, for which the caller
// has made sure of myTeam. After LeaveOwnTeam IsPublished is false, so the last call passes false.
void TeamManager::OnKickMember(int kickUid) {
  if (kickUid == PLAYER::current_character_uid) LeaveOwnTeam();
  else myTeam->memberList.Remove(GetMember(kickUid));
  ShowMembersLeft();
  UI::MadeHud()->ShowTeamDungeon(IsPublished);
}

namespace NET {

void OnTreasureTeamDungeon(const PKS_ZC_TREASURE_TEAM_DUNGEON& m) {
  Row stage = DataListManager::inst.GetData("Stage", m.DungeonId);
  if (!stage) return;
  Teams::UseTreasure = true;
  Teams::SetTeamType(stage.GetInt("Scene"));
  Teams::GetTeamTypeList(stage.GetInt("Scene"));
}

}  // namespace NET

namespace NET::GAME_RES {

// --- the team begins and ends

void OnCreateTeam(const PKS_ZC_CREATE_TEAM& m) {
  if (!PLAYER::CurrentActorInfo()) UI::Delay(UI::DelayType::UPDATE_CREATETEAM, m);
  else UI::UpdateCreateTeam(m);
}

void OnQuitTeam(const PKS_ZC_QUIT_TEAM& m) {
  constexpr int NoTeam = 3, InDungeon = 20;
  TellTeamRefusal(m.result, {{NoTeam, "NoTeam"}, {InDungeon, "CantLeaveTeamInDungeon"}});
  // NoTeam ends the team here as well: the server knows of none, so whatever is still shown is out
  // of date.
  if (m.result == TeamDone || m.result == NoTeam) LeaveOwnTeam();
  // After a refusal it is forgotten, or a later quit would lead to the wedding.
  if (Teams::joinWeddingFlag.Take() && m.result == TeamDone) GAME_REQ::Request_EnterMarriageDungeon();
}

void OnKickTeamMember(const PKS_ZC_KICK_TEAM_MEMBER& m) {
  if (m.result != TeamDone || !Teams::myTeam) return;
  // Comes before the removal, while both names can still be found in the team.
  SendKickChatMsg(m.kickUid, m.captainCamp);
  Teams::OnKickMember(m.kickUid);
}

// --- its members

void OnTeamMember(const PKS_ZC_TEAM_MEMBER& m) {
  auto team = Teams::myTeam;
  // A member who is in the list already isn't added again, and the full team isn't announced a
  // second time.
  if (!team || team->IsContainsMember(m.uid)) return;
  team->memberList.push_back(Make<TeamMember>(m, false));
  UI::MadeHud()->EnableTeam(true);
  ShowMembers();
  // It is the captain who takes the team in, so the panel opens only there, and only for a
  // published team.
  if (!Teams::IsCaptain() || !team->IsFull() || !Teams::IsPublished) return;
  if (auto dungeon = PLAYER::GetTeamDungeon(team->teamType)) {
    UI::GetPanel<Panel_TeamFull>()->Init(dungeon);
    UI::SetVisiblePanel<Panel_TeamFull>(true);
  }
}

void OnMemberQuitTeam(const PKS_ZC_MEMBER_QUIT_TEAM& m) {
  auto member = Teams::GetMember(m.quitUid);
  if (!member) return;
  if (member->isCaptain) Teams::UpdateCaptain(m.captainUid);
  Teams::myTeam->memberList.Remove(member);
  ShowMembersLeft();
}

void OnTransferCaptain(const PKS_ZC_TRANSFER_CAPTAIN& m) {
  TellTeamRefusal(m.result, {{15, "TeamMemberOffline"}, {18, "TeamMemLeave"}});
  if (m.result != TeamDone || !Teams::myTeam) return;
  Teams::UpdateCaptain(m.newCaptainUid);
  UI::MadeHud()->ShowTeamDungeon(Teams::IsPublished);
  ShowMembers();
}

void OnTeamMemberOnline(const PKS_ZC_TEAM_MEMBER_ONLINE& m) {
  auto member = Teams::GetMember(m.memberUid);
  if (!member) return;
  member->isOnline = true;
  ShowMembers();
}

void OnTeamMemberOffline(const PKS_ZC_TEAM_MEMBER_OFFLINE& m) {
  auto member = Teams::GetMember(m.memberUid);
  if (!member) return;
  // If the captain drops out, the message names the next one. The flag is cleared after that, so
  // the absent member isn't shown as captain.
  if (m.memberUid == Teams::myTeam->captainUid) Teams::UpdateCaptain(m.captainUid);
  member->isOnline = member->isCaptain = false;
  ShowMembers();
}

void OnTeamMemberHP(const PKS_ZC_TEAM_MEMBER_HP& m) {
  auto member = Teams::GetMember(m.memberUid);
  if (!member) return;
  member->hp = m.hp;
  member->maxHp = m.maxHp;
  UI::MadeHud()->Invalidate_Team();
}

// --- the teams that are published

void OnTeamTypeList(const PKS_ZC_TEAM_TYPE_LIST& m) {
  // Tested before the clear, so that an overtaken answer leaves the present list as it is.
  if (IsOvertaken()) return;
  Teams::teamList.clear();
  for (auto& info : m.teamList) {
    // For these two sorts of dungeon only teams of the player's camp are listed; the player's own
    // team is taken before that test.
    const bool ofOneCamp = PLAYER::IsWorldBossDungeon(info.teamType) || PLAYER::IsTeamGuardDungeon(info.teamType);
    if (Teams::myTeam && info.captainUid == Teams::myTeam->captainUid) {
      // Updated in place, so myTeam stays the same object, and put first whatever its place in the
      // message: A, own, B becomes own, A, B.
      Teams::myTeam->Update(info);
      Teams::IsPublished = true;
      ListOwnTeamFirst();
    } else if (!ofOneCamp || info.captainCamp == static_cast<int>(PLAYER::campType)) {
      Teams::teamList.emplace_back(Make<Team>())->Update(info);
    }
  }
  if (PLAYER::IsInDungeon || !UI::IsWanted<Lobby>()) return;  // the team has set off meanwhile
  if (!UI::IsPanelVisible<Lobby>()) SOUND::PlaySound(SOUND_PATH::BtnClick1);
  UI::SetVisiblePanel<Lobby>(true)->Invalidate();
}

void OnPublishTeam(const PKS_ZC_PUBLISH_TEAM& m) {
  if (m.result != TeamDone || !Teams::myTeam) return;
  Teams::myTeam->AddSelf();
  // All three become equal, which ends a change of dungeon. It must precede ListOwnTeamFirst,
  // which leaves out a team of type 0.
  Teams::TeamType = Teams::NewTeamType = Teams::myTeam->teamType = m.teamType;
  Teams::IsPublished = true;
  ListOwnTeamFirst();
  UI::MadeHud()->ShowTeamDungeon(true);
  Lobby::Refresh();
  if (UI::IsPanelVisible<Lobby>()) CheckEnterCount();
}

// A team changes its dungeon in two steps: it is withdrawn, and then published anew.
void OnUnpublishTeam(const PKS_ZC_UNPUBLISH_TEAM& m) {
  if (m.result != TeamDone) return;
  Teams::isSingleTeam.End();
  Teams::IsPublished = false;
  Teams::teamList.Remove(Teams::myTeam);
  UI::MadeHud()->ShowTeamDungeon(false);
  Lobby::Refresh();
  // TeamType outlives the withdrawal and so tells the cases apart: 5 and 5 is a plain withdrawal,
  // while 5 and a new choice of 7 publishes for 7.
  if (!Teams::SameDungeon()) Teams::PublishTeam();
}

// --- refusals

void OnJoinTeam(const PKS_ZC_JOIN_TEAM& m) {
  UI::RemoveFloatingBox();
  TellTeamRefusal(m.result, {{3, "TeamJoinFail1"},
                             {4, "TeamInvalidMap"},
                             {6, Teams::helpFlag ? "TeamIsFull" : "TeamJoinFail2"},
                             {12, "TeamJoinFail3"},
                             {20, "TeamInDungeon"},
                             {58, "TeamAlreadyInDungeon"}});
  // Must follow the notice, whose text for result 6 depends on helpFlag.
  Teams::ForgetRequest();
  if (UI::IsPanelVisible<Lobby>()) Teams::GetTeamTypeList(Teams::NewTeamType);  // it shows that team as it was
}

void OnInviteJoinTeam(const PKS_ZC_INVITE_JOIN_TEAM& m) {
  // Takes away the box that InviteJoinTeam has put up to wait.
  UI::RemoveFloatingBox();
  TellTeamRefusal(
      m.result,
      {{2, "TeamInviteFail"}, {6, "TeamJoinFail2"}, {7, "InviteFail"}, {8, "TeamJoinFail4"}, {20, "TeamInDungeon"}});
}

void OnFollowCaptain(const PKS_ZC_FOLLOW_CAPTAIN& m) {
  TellTeamRefusal(m.result,
                  {{11, "FollowCaptainLevelLimit"}, {20, "TeamInDungeon"}, {64, "NearCaptain"}, {84, "PVPCantUseFly"}});
}

void OnAnswerCaptain(const PKS_ZC_ANSWER_JOIN_TEAM& m) {
  constexpr int InOtherTeam = 19;
  if (m.result == InOtherTeam) UI::FloatingBox(Format(TEXT::MESSAGE("AlreadyInOtherTeam"), m.applyName));
}

void OnAnswerInviteJoinTeam(const PKS_ZC_ANSWER_INVITE_JOIN_TEAM& m) {
  UI::FloatingBox(Format(TEXT::MESSAGE("TeamRefuseJoin"), m.inviterName));
}

void OnAnswerJoinTeam(const PKS_ZC_ANSWER_ASK_JOIN_TEAM& m) {
  // A captain's no ends the request, so that a team made later isn't taken for its answer.
  Teams::ForgetRequest();
  UI::FloatingBox(Format(TEXT::MESSAGE("TeamRefuseAsk"), m.captainName));
}

}  // namespace NET::GAME_RES
