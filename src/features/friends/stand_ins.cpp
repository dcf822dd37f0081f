// What others already call of this feature. The file goes when the feature is there.
#include "base/not_built.h"
#include "features/friends/friends.h"
#include "net/messages/friends.h"

// Starts empty, so walking through it finds nobody.
MISSING_VALUE List<Shared<Friend>> Friends::allFriends;
// A third argument is the value that callers get. Here GetFriend finds nobody, which makes every
// player a stranger to its callers; further down, there is room for another friend and no heart
// waits.
MISSING(Shared<Friend>, Friends::GetFriend(int), nullptr)
MISSING(bool, Friends::CanAddFriend(), true)
MISSING(void, Friends::GetDetail(int, Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)>))
STUB Friend::Friend(const PKS_ZC_PLAYER_DETAIL_INFO& info) : Friend(info.uid, info.level) {}
MISSING(void, Friend::AddFriend(Callback<void(const PKS_ZC_ADD_FRIEND&)>))
MISSING(void, Friend::Remove(Callback<void(const PKS_ZC_REMOVE_FRIEND&)>))
MISSING(void, Friend::AskFight())
MISSING(void, Friend::SetEquipProp(const PKS_ZC_PLAYER_DETAIL_INFO&))
MISSING(bool, Friends::IsShowRedDot(), false)
STUB Routine Friends::DoBoxTimer() {
  // The co_return below is what makes this a coroutine; it ends without waiting.
  NOT_BUILT("Friends::DoBoxTimer");
  co_return;
}
MISSING(void, Friends::GetHeartList())
MISSING(void, Friends::GetRedDot())
