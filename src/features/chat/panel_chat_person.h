#pragma once
#include "features/chat/chat_message.h"
#include "ui/panel.h"

class InputModule;
class MsgTable;
class PersonChat;

// Private talks: the recent partners, and what was said with the chosen one.
class Panel_ChatPerson final : public IPanel {
 public:
  void OnAwake() override;
  void OnOpen() override;
  void OnClose() override;
  void OnInvalidate() override;
  void UpdateInputMode(bool voiceMode);
  Shared<PersonChat> wanted;  // to be chosen when it opens; null: whoever has written last

 private:
  void SetChatter(const Shared<PersonChat>& chat);
  void ResetHudList();
  void AddTable(PersonChat& chat);
  void ShowTableItems(const Shared<PersonChat>& chat);
  void ShowMsg(PersonChat& chat, const Shared<MsgBase>& info);
  void OnSendMsg(Shared<MsgBase> msg);
  void SendOfflineResponse(PersonChat& chat);
  void OnCloseClick() { SetVisible(false); }
  void OnMenuClick();
  void OnAddClick();
  void OnCheckEquip();
  void OnInvitTeam();
  void OnApplyTeam();

  Ref<InputModule> inputModule;
};

// One partner at its side.
class ListItem_Chater final : public View {
 public:
  void Init(Shared<PersonChat> chat);

 private:
  void OnSetIcon();
  void SetOnLine(bool enable);
  void SetKnown(bool enable);
  void Select(bool enable);
  void CheckFocus();
  void UpdateEvent();
  void OnClick();
  Shared<PersonChat> mChat;
};
