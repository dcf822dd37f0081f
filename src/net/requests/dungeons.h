/*
 * Declares the dungeon and wonderland requests. The message definitions are included because the
 * signatures use the DungeonIdType nested in the enter and end messages, and a nested type cannot
 * be declared ahead without its class.
 */
#pragma once
#include "net/messages/dungeons.h"

// Dungeons and the wonderland.
namespace NET::GAME_REQ {

void Request_EnterDungeon(int id, int uid, PKS_CZ_ENTER_DUNGEON::DungeonIdType type);
// Also stops the local battle, so it is more than a plain request.
void Request_DungeonLeave(int id, int uid);
void Request_DungeonEnd(int id, int uid, PKS_CZ_DUNGEON_END::DungeonIdType type, int star);
void Request_DungeonFinish();
void Request_DungeonRaids(int id, int times);
void Request_DungeonResetEnterNum(int id);
void Request_BenefitDungeonBuy(int type);
void Requeset_OpenDungeonRewardBox(int type, int areaID, int step);
void Request_DungeonLettery(int step);
void Request_ActivationBoss();
void Request_WonderLandBuyEnterNum(int num);
void Request_WonderLandBoxReward(int stepID, int boxIdx);
void Request_WonderLandPray();
void Request_WonderLandPrayObtain();
void Request_WonderLandPrayRedeem();

// --- nothing in the game calls these
void Request_DungeonStamina(int id);
void Request_BattleEntry(int instanceID);

}  // namespace NET::GAME_REQ
