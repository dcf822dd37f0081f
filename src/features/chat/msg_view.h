#pragma once
#include "features/chat/chat_message.h"
#include "ui/view.h"

class InputModule;
class MsgTable;
class VoiceItem;
struct ChannelInfo;

// One channel in the chat window. Its lines wait in the channel until it is shown.
class MsgView final : public View {
 public:
  void Init(DEF_CHAT::Type type);
  void TakeInput(InputModule& input);  // what the player says from now on is for this channel

 protected:
  void Frame() override;

 private:
  void OnSendMsg(Shared<MsgBase> msg);
  void SendMessage(Shared<MsgBase> msg);
  void SendWithItsWords(Shared<MsgBase> speech, Ref<VoiceItem> item);
  void OnRecording(bool records);

  Ptr<ChannelInfo> mChannelInfo;
  Ref<MsgTable> mTable;
  Ref<Object> m_empty;
  bool isRecording = false;
};
