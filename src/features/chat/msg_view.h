#pragma once
#include "features/chat/chat_message.h"
#include "ui/view.h"

class AutoPlayQueue;
class InputModule;
class MsgItem;
class MsgTable;
class VoiceItem;
struct ChannelInfo;

// One channel in the chat window. Its lines wait in the channel until it is shown. How the channels differ stands in
// channel_rules.h.
class MsgView final : public View {
 public:
  void Init(DEF_CHAT::Type type);
  void TakeInput(InputModule& input);  // what the player says from now on is for this channel
  void ChangeAutoPlay(bool enable);

  // --- nothing in the game calls these
  void clearList();
  static std::vector<Ptr<Object>> GetChildList(const Object& parent);

 protected:
  void Frame() override;

 private:
  Ptr<MsgItem> ShowMsg(const Shared<MsgBase>& info);

  bool OnVoiceEnable();
  bool OnTextEnable(const std::string& str);
  bool OnSendDelta();
  void DoSendMsg(Shared<MsgBase> msg);
  void SendMessage(Shared<MsgBase> msg);
  void SendWithItsWords(Shared<VRMsgData> speech, Ref<VoiceItem> item);
  void startTextRecognize(Shared<VRMsgData> data, Callback<void()> callback);

  AutoPlayQueue& AutoPlayQ() const;
  void QueueToAutoPlay(const Shared<MsgBase>& target);
  void onBtnVoiceStateChange(bool records);
  void SafeStopAutoPlay();
  void SafeRestoreAutoPlay();

  Ptr<ChannelInfo> mChannelInfo;
  Ref<MsgTable> mTable;
  Ref<Object> m_empty;
  bool mIsAutoPlay = false, AutoPlayRestore = false, isRecording = false;
};
