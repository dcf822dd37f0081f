/*
 * Sends the requests about friends, hearts and duels, one message per call. Other players are
 * named by their int uid, and only the search goes by name. The online query is the one request
 * that may send nothing.
 */
#include "net/requests/friends.h"

#include "net/messages/friends.h"
#include "net/net.h"
#include "net/written.h"

namespace NET::GAME_REQ {

void Request_FriendList() { Send(PKS_CZ_FRIEND_LIST{}); }
void Request_NearBy() { Send(PKS_CZ_PLAYER_NEARBY{}); }
// The name passes through AsTyped first, while FamilySearch sends its text unchanged.
void Request_SearchFriend(const std::string& name) { Send(PKS_CZ_SEARCH_FRIEND{.Name = AsTyped(name)}); }
void Request_FriendDetail(int friendUid) { Send(PKS_CZ_PLAYER_DETAIL_INFO{.uid = friendUid}); }
void Request_AddFriend(int uid) { Send(PKS_CZ_ADD_FRIEND{.friend_uid = uid}); }
void Request_RemoveFriend(int uid) { Send(PKS_CZ_REMOVE_FRIEND{.friend_uid = uid}); }
void Request_HeartList() { Send(PKS_CZ_HEART_LIST{}); }
void Request_SendHeart(int uid) { Send(PKS_CZ_SEND_HEART{.friend_uid = uid}); }
void Request_ReciveHeart(int uid) { Send(PKS_CZ_RECEIVE_HEART{.friend_uid = uid}); }
void Request_RedDot() { Send(PKS_CZ_HAS_NEW_HEART{}); }
void Request_FriendReflushOnline(int uid, const List<std::int32_t>& list) {
  // An empty list is skipped, as there is nobody to ask about.
  if (!list.empty()) Send(PKS_CZ_STRANGER_LIST{.uid = uid, .uidList = list});
}
void Request_FigthWithFriend(int id) { Send(PKS_CZ_FRIEND_CHALLENGE{.friendUid = id}); }
void Request_PVPChallenge(int targetUid) { Send(PKS_CZ_PVP_CHALLENGE{.destUid = targetUid}); }
// The answer names the challenger by sourceUid, the counterpart of destUid in the challenge.
void Request_AnswerPVPChallenge(bool agree, int sourceUid) {
  Send(PKS_CZ_ANSWER_PVP_CHALLENGE{.agree = agree, .sourceUid = sourceUid});
}

}  // namespace NET::GAME_REQ
