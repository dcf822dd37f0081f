#pragma once
#include <string>

#include "net/messages/actors.h"

// Entering and leaving the world, and what the player does on the map.
namespace NET::GAME_REQ {

enum class ReviveType { Home = 1, Entrance, Immediately };

void EnterWorld();
void SendOfflineLogin(int uid, std::uint32_t received);  // asks a zone server to take the player back after a loss
void BackToBarrack();                                    // these two only while a zone server is the peer
void LeaveWorld(bool is_end_game);
void RequestConnectToLogin();  // logs out, back to the login screen
void Request_MapLoadingDone(int mapID, int channel);
void Request_RefreshMonster(int dungeonUID, int enable);

void MoveZone(int zone_id, int gate_id);
void ChooseMap(int mapID, int channelID);
void SwitchMapBranch(int mapID);

// None of these is sent between two maps.
void Request_AutoPathFinding(std::string targetName, int targetType);  // a PathTarget
void Request_QuestWrap(int targetType, int targetID);
void Request_Trigger(int target_instance_id);
void TriggerAnswered();
void Request_Collect(int id);
void Request_LeaveBattleZone();

void Request_CollectDone(int id);
void Request_EnterZoneWar(int id);
void Request_PlayWrap(int id);
void Request_ChangeState(PKS_CZ_CHANGE_STATE::CharacterState state);
void Revive(ReviveType reviveType);
void Request_NeedTeamHelp(int step);

// --- nothing in the game calls this
void ConnectCross(int account_uid, const std::string& account_id, int character_uid);

}  // namespace NET::GAME_REQ
