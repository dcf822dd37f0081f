/*
 * Turns what the player does about teams into messages for the server. Each function puts its
 * arguments into one message struct and passes it to Send at once. Nothing is checked or
 * remembered here and no callback is given, so a caller learns nothing about the outcome from
 * these functions.
 */
#include "net/requests/teams.h"

#include "net/messages/teams.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_CreateTeam(int teamType) { Send(PKS_CZ_CREATE_TEAM{.teamType = teamType}); }
void Request_InviteJoinTeam(int inviteUid) { Send(PKS_CZ_INVITE_JOIN_TEAM{.inviteUid = inviteUid}); }
// The answer comes first in the arguments but last in the message, because designated initializers
// must follow the order in which the struct declares its members.
void Request_AnswerInviteJoinTeam(bool agree, int captainUid) {
  Send(PKS_CZ_ANSWER_INVITE_JOIN_TEAM{.captainUid = captainUid, .agree = agree});
}
void Request_AskJoinTeam(int teamID, int memberUid, bool isHelp, int teamType) {
  Send(PKS_CZ_JOIN_TEAM{.teamID = teamID, .memberUid = memberUid, .teamType = teamType, .help = isHelp});
}
void Request_AnswerJoinTeam(bool agree, int applyUid) {
  Send(PKS_CZ_ANSWER_JOIN_TEAM{.applyUid = applyUid, .agree = agree});
}
void Request_QuitTeam() { Send(PKS_CZ_QUIT_TEAM{}); }
// This sends a kick with the uid of the member who has to go; the player's own leaving is
// Request_QuitTeam, which names nobody.
void Request_QuitTeamMember(int kickUid) { Send(PKS_CZ_KICK_TEAM_MEMBER{.kickUid = kickUid}); }
void Request_PublishTeam(int teamType) { Send(PKS_CZ_PUBLISH_TEAM{.teamType = teamType}); }
void Request_UnpublishTeam() { Send(PKS_CZ_UNPUBLISH_TEAM{}); }
void Request_TeamTypeList(int teamType) { Send(PKS_CZ_TEAM_TYPE_LIST{.teamType = teamType}); }
void Request_TransferCaptain(int memberUid) { Send(PKS_CZ_TRANSFER_CAPTAIN{.memberUid = memberUid}); }
void Request_AnswerTransferCaptain(bool agree, int captainUid) {
  Send(PKS_CZ_ANSWER_TRANSFER_CAPTAIN{.captainUid = captainUid, .agree = agree});
}
void Request_FollowCaptain(int captainUid) { Send(PKS_CZ_FOLLOW_CAPTAIN{.captainUid = captainUid}); }
void Request_IgnoreTeamHelp() { Send(PKS_CZ_IGNORE_TEAM_HELP{}); }
void Request_BuyTeamDungeonCnt(int dungeonType) { Send(PKS_CZ_BUY_TEAM_DUNGEON_COUNT{.dungeonType = dungeonType}); }
void Request_EnterTeamBossDungeon(int dungeonId) { Send(PKS_CZ_ENTER_TEAM_BOSS_DUNGEON{.dungeonId = dungeonId}); }

}  // namespace NET::GAME_REQ
