/*
 * Sends what moves the player into, through and out of the world, and prepares the client for it.
 * Where a request leads to another map, the journey is begun before the message goes out. Several
 * requests are dropped silently while PLAYER::MapTransforming is set. Leaving works only while the
 * protocol's host is a zone. Triggers also share a small memory of the last target, which
 * TriggerAnswered clears.
 */
#include "net/requests/world.h"

#include "actors/actor.h"
#include "actors/character_manager.h"
#include "actors/own_way.h"
#include "app/game_manager.h"
#include "config/world_types.h"
#include "engine/core/frame.h"
#include "features/dungeons/run_rewards.h"
#include "features/quests/quest_manager.h"
#include "net/messages/combat.h"
#include "net/messages/dungeons.h"
#include "net/messages/quests.h"
#include "net/messages/teams.h"
#include "net/messages/world.h"
#include "net/net.h"
#include "player/player.h"
#include "scene/map_manager.h"
#include "ui/wait.h"

namespace NET::GAME_REQ {

// All four values come from PLAYER, so they must have been filled in before this is called.
void EnterWorld() {
  Send(PKS_CZ_ENTER_WORLD{.account_uid = PLAYER::account_uid,
                          .account_id = PLAYER::account_id,
                          .character_uid = PLAYER::current_character_uid,
                          .CAPTCHA = PLAYER::CAPTCHA});
}
// Sends the same message as EnterWorld, but with the caller's ids, and leaves CAPTCHA at its
// default.
void ConnectCross(int account_uid, const std::string& account_id, int character_uid) {
  Send(PKS_CZ_ENTER_WORLD{.account_uid = account_uid, .account_id = account_id, .character_uid = character_uid});
}
// The token is the same PLAYER::CAPTCHA that EnterWorld sends.
void SendOfflineLogin(int uid, std::uint32_t received) {
  Send(PKS_CZ_OFFLINE_LOGIN{.uid = uid, .token = PLAYER::CAPTCHA, .received = received});
}

void BackToBarrack() {
  if (m_protocol->Host != Protocol::ZONE) return;
  MapManager::zoneID = 0;
  Send(PKS_CZ_BACK_TO_BARRACK{});
}
// When the game goes on, the protocol is marked as connecting after the message has been handed to
// Send. With is_end_game that step is left out.
void LeaveWorld(bool is_end_game) {
  if (m_protocol->Host != Protocol::ZONE) return;
  MapManager::zoneID = 0;
  Send(PKS_CZ_LEAVE_WORLD{.is_end_game = is_end_game});
  if (!is_end_game) m_protocol->SetConnecting();
}
// LeaveWorld has to come before ConnectToBarrack, as it sends nothing once the host is no zone.
// The scene changes only in the callback, not on return from here.
void RequestConnectToLogin() {
  if (IsOnline()) LeaveWorld(true);  // or the character would stand there for minutes, as after a lost connection
  GameManager::ClearSaveInfo();
  UI::Wait(false);  // the zone is still shown, but nobody is there to play
  m_protocol->ConnectToBarrack([] { GameManager::ChangeScene("Login"); });
}

void Request_MapLoadingDone(int mapID, int channel) {
  Send(PKS_CZ_MAP_LOADING_DONE{.mapId = mapID, .channel = channel});
}
void Request_RefreshMonster(int dungeonUID, int enable) {
  Send(PKS_CZ_REFRESH_MONSTER{.DungeonUID = dungeonUID, .Enable = enable});
}

void MoveZone(int zone_id, int gate_id) {
  MapManager::BeginJourney();
  Send(PKS_CZ_MOVE_ZONE{.zone_id = zone_id, .gate_id = gate_id});
}
void ChooseMap(int mapID, int channelID) { Send(PKS_CZ_CHOOSE_MAP{.mapId = mapID, .channel = channelID}); }
// The argument travels as the channel, whatever its name says.
void SwitchMapBranch(int mapID) { Send(PKS_CZ_ZONE_CHANGECHANNEL{.channel = mapID}); }

// The name is a copy: it may belong to the current route, which ends here.
void Request_AutoPathFinding(std::string targetName, int targetType) {
  if (PLAYER::MapTransforming) return;
  // The client follows the server and heads for the target before the request is sent, so this
  // doesn't wait for an answer.
  FollowServer();
  HeadFor(targetName, targetType);
  Send(PKS_CZ_CHARACTER_AUTOPATHFINDING{.targetName = targetName, .targetType = targetType});
}
void Request_QuestWrap(int targetType, int targetID) {
  if (!PLAYER::MapTransforming) Send(PKS_CZ_QUEST_WRAP{.targetID = targetID, .targetType = targetType});
}
// An unanswered request isn't repeated for a while, as each answer would open the conversation again.
static int triggered = 0;
// When the last trigger was sent, in the seconds of Time::Real. It only counts together with the
// target in triggered.
static double triggeredAt = 0;
// For example, target 7 is sent at 10.0 s. Again at 12.5 s it is held back, as 2.5 < 3; at 13.0 s
// it is sent once more. Another target is sent at once, and so is the same one after
// TriggerAnswered. Even a request held back ends the player's own way and follows the server.
void Request_Trigger(int target_instance_id) {
  constexpr float kPatience = 3;
  if (PLAYER::MapTransforming) return;
  PLAYER::GoOwnWay();
  FollowServer();
  if (triggered == target_instance_id && Time::Real() - triggeredAt < kPatience) return;
  triggered = target_instance_id;
  triggeredAt = Time::Real();
  // This stands after the test for repeats, so that a request held back begins no journey. A
  // target without an actor is still sent, just without these preparations.
  if (auto gate = CharacterManager::GetActor(target_instance_id); gate && gate->isTriggerWarp) {
    MapManager::BeginJourney();
    PLAYER::isEnterByTrigger = true;
  }
  Send(PKS_CZ_CHARACTER_TRIGGER{.target_instance_id = target_instance_id});
}
// 0 stands for no target waiting, so the next tap on the same one isn't held back.
void TriggerAnswered() { triggered = 0; }
void Request_Collect(int id) {
  if (PLAYER::MapTransforming) return;
  FollowServer();  // the server first leads a distant player there
  Send(PKS_CZ_CHARACTER_COLLECT{.TargetId = id});
}
void Request_LeaveBattleZone() {
  if (!PLAYER::MapTransforming) Send(PKS_CZ_LEAVE_BATTLE_ZONE{});
}

void Request_CollectDone(int id) { Send(PKS_CZ_CHARACTER_GOODS{.target_instance_id = id}); }
// The same message as Request_QuestWrap, with the target type fixed to WorldMap.
void Request_EnterZoneWar(int id) { Send(PKS_CZ_QUEST_WRAP{.targetID = id, .targetType = PathTarget::WorldMap}); }
void Request_PlayWrap(int id) { Send(PKS_CZ_QUEST_PLAY_WRAP{.instanceID = id}); }
void Request_ChangeState(PKS_CZ_CHANGE_STATE::CharacterState state) { Send(PKS_CZ_CHANGE_STATE{.Type = state}); }
// Only a revival at Home counts as a journey and a leaving; the other types just send. The enum's
// numbers are what the server gets: 1 for Home, 2 for Entrance, 3 for Immediately.
void Revive(ReviveType reviveType) {
  if (reviveType == ReviveType::Home) {
    MapManager::BeginJourney();
    PLAYER::BeginLeaving();
  }
  Send(PKS_CZ_REVIVE{.type = static_cast<int>(reviveType)});
}
void Request_NeedTeamHelp(int step) { Send(PKS_CZ_NEED_TEAM_HELP{.step = step}); }

}  // namespace NET::GAME_REQ
