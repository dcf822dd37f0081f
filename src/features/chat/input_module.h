#pragma once
#include <optional>

#include "base/list.h"
#include "features/chat/chat_message.h"
#include "ui/view.h"

namespace engine {
class Input;
struct Symbol;
}  // namespace engine

// The bar under the chat: it makes lines of what the player types or speaks, and hands them to its owner.
class InputModule final : public View {
 public:
  using SendAction = Callback<void(Shared<MsgBase>)>;
  SendAction ActionSendOnClick;
  // Each of these may be missing; one that says no tells the player why.
  Callback<bool(const std::string&)> onTextCheck;
  Callback<bool()> onVoiceCheck, onSendDelta;
  Callback<void(bool records)> onBtnVoiceStateChanged;
  bool ChannelMode = true;  // false: it serves private talks

  Ptr<Input> TextInput() const { return textInput; }
  static std::vector<Symbol> symbolList();  // the faces that can stand in a line
  void SendTextDirect(std::string text);    // without any check; the field is empty again
  void SetRecent(const std::string& text);  // it can be recalled
  void GiveBack(const std::string& text);   // to the field, or only to be recalled when another one was begun there

  void OfferVoiceMode(bool offers);  // the small button changes between typing and speaking; else it records itself
  void SetIsTextInput(bool types);
  void SetTweenOpen(bool open);  // the bar slides up, and back

  // --- nothing in the game calls these
  bool IsTextInput() const { return isTextInput; }
  bool TweenOpen() const { return mTweenOpen; }

 protected:
  void Created() override;

 private:
  void OnSendClick();
  void OnRecentClick();
  void OnEmotionClick();
  void OnModeClick() { SetIsTextInput(!isTextInput); }
  bool MayRecord();

  Ref<Input> textInput;
  List<std::string> mRecentWords;  // the oldest first
  int mRecentIndex = 0;            // how far back the next recall goes
  double mLastRecentPress = 0;
  bool isTextInput = true, mTweenOpen = false;
  std::optional<Vector3> m_restingPlace;  // known once it has slid
};
