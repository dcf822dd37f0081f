// What the server says of teams: the player's own, those that are published, and why a request has failed.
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
#include "net/messages/teams.h"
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

Ptr<Panel_PlayerInfoSimple> TeamHud() { return UI::GetPanel<Panel_PlayerInfoSimple>(); }
void ShowMembers() {
  TeamHud()->ShowCaptain(Teams::IsCaptain());
  TeamHud()->Invalidate_Team();
  Lobby::Refresh();
}

void ListOwnTeamFirst() {
  std::erase_if(Teams::teamList, [](auto& team) { return team->captainUid == Teams::myTeam->captainUid; });
  if (Teams::myTeam->teamType > 0) Teams::teamList.insert(Teams::teamList.begin(), Teams::myTeam);
}

void LeaveOwnTeam() {
  Teams::isSingleTeam.End();
  Teams::teamList.Remove(Teams::myTeam);
  TeamHud()->DisableTeam();
  TeamHud()->ShowCaptain(false);
  TeamHud()->ShowTeamDungeon(false);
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
  if (listed || isSingleTeam) myTeam->AddSelf();
  ListOwnTeamFirst();

  IsPublished = m.teamType > 0;
  TeamType = IsPublished ? m.teamType : 0;
  if (IsPublished || helpFlag) NewTeamType = m.teamType;
  TeamHud()->EnableTeam(!m.memberList.empty());
  TeamHud()->ShowTeamDungeon(IsPublished);
  ShowMembers();

  auto lobby = helpFlag ? UI::GetPanel<Lobby>() : UI::GetPanelExist<Lobby>();
  if (!lobby || !lobby->IsVisible()) {
    if (!isSingleTeam.Take()) return;
    if (lobby && UI::IsWanted<Lobby>()) lobby->SetVisible(true);
    TeamHud()->ShowTeamDungeon(true);
  }
  CheckEnterCount();
}

void TeamManager::OnKickMember(int kickUid) {
  if (kickUid == PLAYER::current_character_uid) LeaveOwnTeam();
  else myTeam->memberList.Remove(GetMember(kickUid));
  ShowMembers();
  TeamHud()->ShowTeamDungeon(IsPublished);
}

namespace NET {

bool OnTreasureTeamDungeon(const PKS_ZC_TREASURE_TEAM_DUNGEON& m) {
  Row stage = DataListManager::inst.GetData("Stage", m.DungeonId);
  if (!stage) return true;
  Teams::UseTreasure = true;
  Teams::SetTeamType(stage.GetInt("Scene"));
  Teams::GetTeamTypeList(stage.GetInt("Scene"));
  return true;
}

}  // namespace NET

namespace NET::GAME_RES {

// --- the team begins and ends

bool OnCreateTeam(const PKS_ZC_CREATE_TEAM& m) {
  if (!PLAYER::CurrentActorInfo()) UI::Delay(UI::DelayType::UPDATE_CREATETEAM, m);
  else UI::UpdateCreateTeam(m);
  return true;
}

bool OnQuitTeam(const PKS_ZC_QUIT_TEAM& m) {
  constexpr int NoTeam = 3, InDungeon = 20;
  TellTeamRefusal(m.result, {{NoTeam, "NoTeam"}, {InDungeon, "CantLeaveTeamInDungeon"}});
  if (m.result == TeamDone || m.result == NoTeam) LeaveOwnTeam();
  // After a refusal it is forgotten, or a later quit would lead to the wedding.
  if (Teams::joinWeddingFlag.Take() && m.result == TeamDone) GAME_REQ::Request_EnterMarriageDungeon();
  return true;
}

bool OnKickTeamMember(const PKS_ZC_KICK_TEAM_MEMBER& m) {
  if (m.result != TeamDone || !Teams::myTeam) return true;
  SendKickChatMsg(m.kickUid, m.captainCamp);
  Teams::OnKickMember(m.kickUid);
  return true;
}

// --- its members

bool OnTeamMember(const PKS_ZC_TEAM_MEMBER& m) {
  auto team = Teams::myTeam;
  if (!team || team->IsContainsMember(m.uid)) return true;
  team->memberList.push_back(Make<TeamMember>(m, false));
  TeamHud()->EnableTeam(true);
  ShowMembers();
  if (!Teams::IsCaptain() || !team->IsFull() || !Teams::IsPublished) return true;
  if (auto dungeon = PLAYER::GetTeamDungeon(team->teamType)) {
    UI::GetPanel<Panel_TeamFull>()->Init(dungeon);
    UI::SetVisiblePanel<Panel_TeamFull>(true);
  }
  return true;
}

bool OnMemberQuitTeam(const PKS_ZC_MEMBER_QUIT_TEAM& m) {
  auto member = Teams::GetMember(m.quitUid);
  if (!member) return true;
  if (member->isCaptain) Teams::UpdateCaptain(m.captainUid);
  Teams::myTeam->memberList.Remove(member);
  ShowMembers();
  return true;
}

bool OnTransferCaptain(const PKS_ZC_TRANSFER_CAPTAIN& m) {
  TellTeamRefusal(m.result, {{15, "TeamMemberOffline"}, {18, "TeamMemLeave"}});
  if (m.result != TeamDone || !Teams::myTeam) return true;
  Teams::UpdateCaptain(m.newCaptainUid);
  TeamHud()->ShowTeamDungeon(Teams::IsPublished);
  ShowMembers();
  return true;
}

bool OnTeamMemberOnline(const PKS_ZC_TEAM_MEMBER_ONLINE& m) {
  auto member = Teams::GetMember(m.memberUid);
  if (!member) return true;
  member->isOnline = true;
  ShowMembers();
  return true;
}

bool OnTeamMemberOffline(const PKS_ZC_TEAM_MEMBER_OFFLINE& m) {
  auto member = Teams::GetMember(m.memberUid);
  if (!member) return true;
  if (m.memberUid == Teams::myTeam->captainUid) Teams::UpdateCaptain(m.captainUid);
  member->isOnline = member->isCaptain = false;
  ShowMembers();
  return true;
}

bool OnTeamMemberHP(const PKS_ZC_TEAM_MEMBER_HP& m) {
  auto member = Teams::GetMember(m.memberUid);
  if (!member) return true;
  member->hp = m.hp;
  member->maxHp = m.maxHp;
  TeamHud()->Invalidate_Team();
  return true;
}

// --- the teams that are published

bool OnTeamTypeList(const PKS_ZC_TEAM_TYPE_LIST& m) {
  Teams::teamList.clear();
  for (auto& info : m.teamList) {
    const bool ofOneCamp = PLAYER::IsWorldBossDungeon(info.teamType) || PLAYER::IsTeamGuardDungeon(info.teamType);
    if (Teams::myTeam && info.captainUid == Teams::myTeam->captainUid) {
      Teams::myTeam->Update(info);
      Teams::IsPublished = true;
      ListOwnTeamFirst();
    } else if (!ofOneCamp || info.captainCamp == static_cast<int>(PLAYER::campType)) {
      Teams::teamList.emplace_back(Make<Team>())->Update(info);
    }
  }
  if (PLAYER::IsInDungeon || !UI::IsWanted<Lobby>()) return true;  // the team has set off meanwhile
  if (!UI::IsPanelVisible<Lobby>()) SOUND::PlaySound(SOUND_PATH::BtnClick1);
  UI::SetVisiblePanel<Lobby>(true)->Invalidate();
  return true;
}

bool OnPublishTeam(const PKS_ZC_PUBLISH_TEAM& m) {
  if (m.result != TeamDone || !Teams::myTeam) return true;
  Teams::myTeam->AddSelf();
  Teams::TeamType = Teams::NewTeamType = Teams::myTeam->teamType = m.teamType;
  Teams::IsPublished = true;
  ListOwnTeamFirst();
  TeamHud()->ShowTeamDungeon(true);
  Lobby::Refresh();
  if (UI::IsPanelVisible<Lobby>()) CheckEnterCount();
  return true;
}

// A team changes its dungeon in two steps: it is withdrawn, and then published anew.
bool OnUnpublishTeam(const PKS_ZC_UNPUBLISH_TEAM& m) {
  if (m.result != TeamDone) return true;
  Teams::isSingleTeam.End();
  Teams::IsPublished = false;
  Teams::teamList.Remove(Teams::myTeam);
  TeamHud()->ShowTeamDungeon(false);
  Lobby::Refresh();
  if (!Teams::SameDungeon()) Teams::PublishTeam();
  return true;
}

// --- refusals

bool OnJoinTeam(const PKS_ZC_JOIN_TEAM& m) {
  UI::RemoveFloatingBox();
  TellTeamRefusal(m.result, {{3, "TeamJoinFail1"},
                             {4, "TeamInvalidMap"},
                             {6, Teams::helpFlag ? "TeamIsFull" : "TeamJoinFail2"},
                             {12, "TeamJoinFail3"},
                             {20, "TeamInDungeon"},
                             {58, "TeamAlreadyInDungeon"}});
  Teams::ForgetRequest();
  return true;
}

bool OnInviteJoinTeam(const PKS_ZC_INVITE_JOIN_TEAM& m) {
  UI::RemoveFloatingBox();
  TellTeamRefusal(
      m.result,
      {{2, "TeamInviteFail"}, {6, "TeamJoinFail2"}, {7, "InviteFail"}, {8, "TeamJoinFail4"}, {20, "TeamInDungeon"}});
  return true;
}

bool OnFollowCaptain(const PKS_ZC_FOLLOW_CAPTAIN& m) {
  TellTeamRefusal(m.result,
                  {{11, "FollowCaptainLevelLimit"}, {20, "TeamInDungeon"}, {64, "NearCaptain"}, {84, "PVPCantUseFly"}});
  return true;
}

bool OnAnswerCaptain(const PKS_ZC_ANSWER_JOIN_TEAM& m) {
  constexpr int InOtherTeam = 19;
  if (m.result == InOtherTeam) UI::FloatingBox(Format(TEXT::MESSAGE("AlreadyInOtherTeam"), m.applyName));
  return true;
}

bool OnAnswerInviteJoinTeam(const PKS_ZC_ANSWER_INVITE_JOIN_TEAM& m) {
  UI::FloatingBox(Format(TEXT::MESSAGE("TeamRefuseJoin"), m.inviterName));
  return true;
}

bool OnAnswerJoinTeam(const PKS_ZC_ANSWER_ASK_JOIN_TEAM& m) {
  Teams::ForgetRequest();
  UI::FloatingBox(Format(TEXT::MESSAGE("TeamRefuseAsk"), m.captainName));
  return true;
}

}  // namespace NET::GAME_RES
