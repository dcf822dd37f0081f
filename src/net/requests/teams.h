/*
 * Declares the calls by which other code asks the server about teams. They take only int and bool,
 * so the header needs no includes and callers don't see the message structs.
 */
#pragma once

// Teams and their dungeons.
namespace NET::GAME_REQ {

void Request_CreateTeam(int teamType);
void Request_InviteJoinTeam(int inviteUid);
// The bool comes first. As int and bool convert into each other silently, swapped arguments would
// still compile.
void Request_AnswerInviteJoinTeam(bool agree, int captainUid);
void Request_AskJoinTeam(int teamID, int memberUid, bool isHelp, int teamType);
void Request_AnswerJoinTeam(bool agree, int applyUid);
void Request_QuitTeam();
void Request_QuitTeamMember(int kickUid);
void Request_PublishTeam(int teamType);
void Request_UnpublishTeam();
void Request_TeamTypeList(int teamType);
void Request_TransferCaptain(int memberUid);
void Request_AnswerTransferCaptain(bool agree, int captainUid);
void Request_FollowCaptain(int captainUid);
void Request_IgnoreTeamHelp();
void Request_BuyTeamDungeonCnt(int dungeonType);
void Request_EnterTeamBossDungeon(int dungeonId);

}  // namespace NET::GAME_REQ
