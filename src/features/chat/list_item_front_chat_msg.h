#pragma once
#include "features/chat/chat_message.h"
#include "ui/view.h"

// One line of the chat on the HUD: its channel, who says it, and the text with its faces.
class ListItem_FrontChatMsg final : public View {
 public:
  void Init(Shared<MsgBase> info);
  const Shared<MsgBase>& Info() const { return mInfo; }

 private:
  void GetText();
  Shared<MsgBase> mInfo;
};

// One line that shows for six seconds.
class ListItem_ChatMsg final : public View {
 public:
  void Init(Shared<MsgBase> info, DEF_CHAT::Type type);

 protected:
  void Frame() override;

 private:
  float StartFadeTime = 0;
};
