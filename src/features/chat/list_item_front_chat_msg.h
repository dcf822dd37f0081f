#pragma once
#include "features/chat/chat_message.h"
#include "ui/view.h"

DEF_CHAT::Type CampChatOr(DEF_CHAT::Type otherwise);  // where the strip opens the chat: the camp, once that is unlocked

// One line on the strip: its channel, who says it, and the text with its faces.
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
  void Init(Shared<MsgBase> info, DEF_CHAT::Type type);  // a tap opens that channel

 protected:
  void Frame() override;

 private:
  float StartFadeTime = 0;
};
