/*
 * Declares the family war requests, which return nothing to the caller.
 */
#pragma once
#include "base/list.h"

// The weekly war of the families.
namespace NET::GAME_REQ {

void Request_GetFamilyWarInfo();
void Request_OpenFamilyWarMember(int filter, int page);
// The list holds uids as 32-bit integers, not the 64-bit kind used for items.
void Request_SaveFamilyWarMember(const base::List<std::int32_t>& uidList);
void Request_EnterFamilyWar(int dungeonId);
void Request_CollectItem(int type, int instanceId);
void Request_GetFamilyWarReward();
void Request_FamilyBattleObserver();

}  // namespace NET::GAME_REQ
