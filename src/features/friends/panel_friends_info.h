#pragma once
#include "features/friends/friend.h"
#include "ui/panel.h"
#include "ui/preview_model.h"

class ListItem_Friends;

// One other player: who it is, what it wears, and the way to a fight that the server works out.
class Panel_FriendsInfo final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;

  // --- nothing in the game calls this
  // Before each showing. row: of the friends' screen, when it was opened from one.
  void Init(const PKS_ZC_FRIEND_DETAIL& msg, Shared<Friend> other, Ptr<ListItem_Friends> row = nullptr);

 private:
  void ShowEquipment(const PKS_ZC_FRIEND_DETAIL& msg);
  void GetChaterInfo(const PKS_ZC_FRIEND_DETAIL& msg);
  void ShowFunc();
  void OnCloseClick() { SetVisible(false); }
  void OnFuncClick();
  void AddFriendResult(const PKS_ZC_ADD_FRIEND& m);
  void OnFightClick();

  Shared<Friend> m_friend;
  Ref<ListItem_Friends> myItem;
  Friend target;  // as somebody to talk to
  std::string jobID;
  VekUtil::LookIds actorInfoAry{};
  Ref<Object> characterObj;
};
