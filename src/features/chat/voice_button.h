#pragma once
#include "engine/core/component.h"
#include "features/chat/chat_message.h"

// Hold to talk: it records while it is pressed, for a minute at most. A finger that slides away discards the recording.
class VoiceButton final : public Component {
 public:
  static constexpr std::uint32_t MAX_RECORD_TIME = 60;
  Ref<Object> toastAnchor;
  bool IsVoiceRecogOn = true;  // the speech is to get its words
  Callback<bool()> mayRecord;  // null: always
  Callback<void(bool)> onRecording;
  Callback<void(Shared<MsgBase>)> onRecorded;  // of the player

 protected:
  void Pressed(bool down) override;
  void Dragged(Vector2 pixels) override;
  void Disabled() override { StopRecord(false); }

 private:
  void StopRecord(bool keep);
  void OnAudioRecordStop(std::uint32_t milliseconds, const std::string& file);
  enum class State { Normal, Pressed, ReleaseToCancel } mState = State::Normal;
  bool m_hasSlid = false;
};
