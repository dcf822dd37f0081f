#pragma once
#include "features/friends/friend.h"
#include "ui/panel.h"
#include "ui/preview_model.h"

// One other player: who it is, what it wears, and the way to a fight that the server works out.
class Panel_FriendsInfo final : public IPanel {
 public:
  void Init(const PKS_ZC_FRIEND_DETAIL& msg, Shared<Friend> other);  // before each showing
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;

 private:
  void ShowEquipment(const PKS_ZC_FRIEND_DETAIL& msg);
  void ShowFunc();
  void OnFuncClick();
  void AddFriendResult(const PKS_ZC_ADD_FRIEND& m);
  void OnFightClick();

  Shared<Friend> m_friend;
  VekUtil::LookIds actorInfoAry{};
  Ref<Object> characterObj;
};
