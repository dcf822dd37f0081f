/*
 * Declares a panel of actions on one player, who is set from outside and then serves both the
 * drawing and the clicks.
 */
#pragma once
#include "ui/panel.h"

class PersonChat;
struct PKS_ZC_ADD_FRIEND;

// What one can do with another player.
class Panel_Communicate final : public IPanel {
 public:
  void SetTargetInfo(Shared<PersonChat> chat) { mChat = std::move(chat); }  // before it is shown
  void OnAwake() override;
  void OnOpen() override;

 private:
  void InitListener();
  void OnMaskClick() { SetVisible(false); }
  void OnCloseClick() { SetVisible(false); }
  void OnChatClick();
  void OnFriend();
  void AddFriendResult(const PKS_ZC_ADD_FRIEND& m);
  void OnJoinTeamClick();
  void OnInvitTeamClick();
  void OnCheckEquipClick();
  void OnFightClick();
  void OnForbidClick();
  void ForbidConfirm(bool isYes);
  // Shared with whoever passed it in, so IsKnown, once set by AddFriendResult, is seen there too.
  Shared<PersonChat> mChat;
};
