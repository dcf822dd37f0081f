#pragma once
#include "base/callback.h"
#include "base/list.h"
#include "engine/core/routine.h"

struct PKS_ZC_ADD_FRIEND;
struct PKS_ZC_PLAYER_DETAIL_INFO;
struct PKS_ZC_REMOVE_FRIEND;

// Another player, as far as one knows them: a friend, or somebody who may become one.
class Friend : public base::Tracked {
 public:
  explicit Friend(int uid, int level = 0) : uid(uid), level(level) {}
  explicit Friend(const PKS_ZC_PLAYER_DETAIL_INFO& info);
  int uid, level;
  void AddFriend(base::Callback<void(const PKS_ZC_ADD_FRIEND&)> answer);
  void Remove(base::Callback<void(const PKS_ZC_REMOVE_FRIEND&)> answer);
  void AskFight();
  void SetEquipProp(const PKS_ZC_PLAYER_DETAIL_INFO& info);
};

namespace Friends {
extern base::List<base::Shared<Friend>> allFriends;
base::Shared<Friend> GetFriend(int uid);  // or none
bool CanAddFriend();                      // there is room for one more
void GetDetail(int uid, base::Callback<void(const PKS_ZC_PLAYER_DETAIL_INFO&)> answer);
engine::Routine DoBoxTimer();  // refuses a duel that the player doesn't answer in time
void GetHeartList();           // asks the server for the friends' gifts
bool IsShowRedDot();                      // hearts of friends wait
void GetRedDot();              // asks the server for the friends' red dots, unless they are known
}  // namespace Friends
