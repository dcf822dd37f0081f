#pragma once
#include "ui/panel.h"

class PersonChat;

// What one can do with another player.
class Panel_Communicate final : public IPanel {
 public:
  void SetTargetInfo(Shared<PersonChat> chat) { mChat = std::move(chat); }  // before it is shown
  void OnAwake() override;
  void OnOpen() override;

 private:
  void OnChatClick();
  void OnFriend();
  void OnJoinTeamClick();
  void OnInvitTeamClick();
  void OnCheckEquipClick();
  void OnFightClick();
  void OnForbidClick();
  void ForbidConfirm(bool isYes);
  Shared<PersonChat> mChat;
};
