#pragma once
#include <cstdint>
#include <string>

#include "base/list.h"

// Friends, duels and mail.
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
void Request_FriendReflushOnline(int uid, const base::List<std::int32_t>& list);  // who of these is online
void Request_FigthWithFriend(int id);
void Request_PVPChallenge(int targetUid);
void Request_AnswerPVPChallenge(bool agree, int sourceUid);
void Request_EmailOpen();
void Request_EmailDetail(int email_id);
void Request_EmailAttachment(int email_id);
void Request_EmailGet(std::uint64_t email_id, bool isAll);

}  // namespace NET::GAME_REQ
