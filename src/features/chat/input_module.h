#pragma once
#include "base/list.h"
#include "features/chat/chat_message.h"
#include "ui/view.h"

namespace engine {
class Input;
}

// The bar under the chat: it makes lines of what the player types or speaks, and hands them to its owner.
class InputModule final : public View {
 public:
  Callback<void(Shared<MsgBase>)> ActionSendOnClick;
  // Each of these may be missing; one that says no tells the player why.
  Callback<bool(const std::string&)> onTextCheck;
  Callback<bool()> onVoiceCheck, onSendDelta;
  Callback<void(bool)> onRecording;

  void OfferVoiceMode(bool offers);  // the small button changes between typing and speaking; else it records itself
  Shared<MsgBase> TakeLine(std::string text);  // without any check; it can be recalled, and the field is empty again

 protected:
  void Created() override;

 private:
  void OnSendClick();
  void OnRecentClick();
  void OnEmotionClick();
  void OnModeClick();
  bool MayRecord();

  Ref<Input> textInput;
  List<std::string> mRecentWords;  // the oldest first
  int mRecentIndex = 0;            // how far back the next recall goes
  float mLastRecentPress = 0;
  bool mIsVoiceMode = false;
};
