#pragma once
#include "features/friends/friend.h"

// The server's latest news of the player's friends, the players nearby and today's hearts. For each kind of request,
// the answer goes to the latest caller.
namespace Friends {

extern base::List<base::Shared<Friend>> allFriends;  // the lover, then who is online, then by level and power
extern base::List<base::Shared<Friend>> allNearby;
extern base::List<base::Shared<Friend>> heartList;  // to collect, then to return, then the rest
base::Shared<Friend> GetFriend(int uid);            // or null
void AddFriend(base::Shared<Friend> record);        // to the list, unless its uid is there
void RemoveFriend(const Friend& record);            // whichever has its uid

// --- requests
using FindFriendDelegate = base::Callback<void(base::Shared<Friend>)>;  // null: nobody has that name
void GetAllFriends(base::Callback<void(const PKS_ZC_FRIEND_LIST&)> answer);
void GetNearBy(base::Callback<void(const PKS_ZC_PLAYER_NEARBY&)> answer);
void GetHeartList(base::Callback<void(const PKS_ZC_HEART_LIST&)> answer = nullptr);
void Find(const std::string& name, FindFriendDelegate answer);
void GetDetail(int uid, base::Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)> answer);
void GetRedDot();  // whether hearts wait, unless that is known

// --- limits, from the table "FriendConfig"
int SendHeartLimit();
int ReciveHeartLimit();
int FriendsMaxCnt();
int FriendDegree();  // how much a heart adds to the friendship
bool CanAddFriend();

// --- today's hearts
int SendHeartCnt();
int ReceiveHeartCnt();
bool CanSendHeart();
bool CanReceiveHeart();
void SortHearList();
int Compare(const Friend& a, const Friend& b);  // below 0: a comes first; friends do, by level and power
bool IsShowRedDot();                            // hearts wait
bool IsReceiveAllHeart();                       // the opposite, worked out anew from the list

extern base::Signal<> Changed;    // a list, a record in one, or a count
extern base::Signal<> HeartCame;  // it isn't on the list yet

// --- nothing in the game calls these
int Physical();                  // the stamina in a heart
int UpdateFriendListInterval();  // minutes
bool CanUpdateFriendList();      // the list is that old
void SetIsShowRedDot(bool isShown);
void OnHeartListResult(const PKS_ZC_HEART_LIST& msg);  // only raises the dot, when one of them waits

}  // namespace Friends
