#pragma once
#include "features/chat/chat_message.h"
#include "ui/view.h"

DEF_CHAT::Type CampChatOr(DEF_CHAT::Type otherwise);  // where the strip opens the chat: the camp, once that is unlocked

// One line on the strip: its channel, who says it, and the text with its faces.
class ListItem_FrontChatMsg final : public View {
 public:
  void Init(Shared<MsgBase> info);

  // --- nothing in the game calls this
  const Shared<MsgBase>& Info() const { return mInfo; }

 private:
  void GetText();
  void OnClickBG();
  void OnClickVoice();
  Shared<MsgBase> mInfo;
};

// One line that shows for six seconds.
class ListItem_ChatMsg final : public View {
 public:
  void FadeOut(float alpha);

  // --- nothing in the game calls these
  void Init(Shared<MsgBase> info, DEF_CHAT::Type type);  // a tap opens that channel
  void TweenStart();                                     // it moves up, out of the way of the next

 protected:
  void Frame() override;

 private:
  void GetName();
  void GetGender();
  void GetVoiceIcon();
  void GetText();
  void OnClickBG();
  void OnClickVoice();
  DEF_CHAT::Type mMsgType{};
  Shared<MsgBase> mInfo;
  double StartFadeTime = 0;
};
