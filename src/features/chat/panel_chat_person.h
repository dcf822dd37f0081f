#pragma once
#include "features/chat/chat_message.h"
#include "ui/panel.h"

class MsgTable;
class PersonChat;

// Private talks: the recent partners, and what was said with the chosen one.
class Panel_ChatPerson final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  Shared<PersonChat> wanted;  // to be chosen when it opens; none: whoever has written last

 private:
  void SetChatter(const Shared<PersonChat>& chat);
  void ShowUnread(PersonChat& chat);
  MsgTable& TableOf(PersonChat& chat);
  void OnSendMsg(Shared<MsgBase> msg);
  void OnMenuClick();
  void OnAddClick();
  void OnCheckEquip();
  void OnInvitTeam();
  void OnApplyTeam();
};

// One partner at its side.
class ListItem_Chater final : public View {
 public:
  void Init(const PersonChat& chat);
};
