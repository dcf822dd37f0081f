/*
 * Declares the requests for friends, hearts and duels. None returns a value, so the outcome has to
 * be picked up from the server's answer.
 */
#pragma once
#include <cstdint>
#include <string>

#include "base/list.h"

// Friends and duels.
namespace NET::GAME_REQ {

void Request_FriendList();
void Request_NearBy();
void Request_SearchFriend(const std::string& name);
void Request_FriendDetail(int friendUid);
void Request_AddFriend(int uid);
void Request_RemoveFriend(int uid);
void Request_HeartList();
void Request_SendHeart(int uid);
void Request_ReciveHeart(int uid);
void Request_RedDot();
// With an empty list nothing is sent, so no answer should be waited for.
void Request_FriendReflushOnline(int uid, const base::List<std::int32_t>& list);  // asks who of these is online
void Request_FigthWithFriend(int id);
void Request_PVPChallenge(int targetUid);
void Request_AnswerPVPChallenge(bool agree, int sourceUid);

}  // namespace NET::GAME_REQ
