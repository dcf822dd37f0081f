/*
 * Sends the requests of the family war, from its member list to its rewards, as one message each.
 */
#include "net/requests/family_war.h"

#include "net/messages/family_war.h"
#include "net/net.h"

namespace NET::GAME_REQ {

void Request_GetFamilyWarInfo() { Send(PKS_CZ_GET_FAMILY_WAR_INFO{}); }
// The filter comes first here but Page comes first in the message: (1, 3) sends page 3 with filter
// 1.
void Request_OpenFamilyWarMember(int filter, int page) {
  Send(PKS_CZ_OPEN_FAMILY_WAR_MEMBER{.Page = page, .Filter = filter});
}
void Request_SaveFamilyWarMember(const List<std::int32_t>& uidList) {
  // An empty list is sent as well, unlike in Request_FriendReflushOnline.
  Send(PKS_CZ_SAVE_FAMILY_WAR_MEMBER{.Uids = uidList});
}
void Request_EnterFamilyWar(int dungeonId) { Send(PKS_CZ_ENTER_FAMILY_WAR{.DungeonId = dungeonId}); }
void Request_CollectItem(int type, int instanceId) {
  Send(PKS_CZ_COLLECT_ITEM{.type = type, .instanceId = instanceId});
}
void Request_GetFamilyWarReward() { Send(PKS_CZ_GET_FAMILY_WAR_REWARD{}); }
void Request_FamilyBattleObserver() { Send(PKS_CZ_GET_FAMILY_WAR_OBSERVER_REWARD{}); }

}  // namespace NET::GAME_REQ
