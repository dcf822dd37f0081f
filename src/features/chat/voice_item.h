#pragma once
#include "features/chat/msg_items.h"

class AutoPlayQueue;

// Something spoken: a bubble that is as long as the speech, and plays it when it is tapped.
class VoiceItem final : public MsgBaseItem {
 public:
  static void StopCurrent();  // what the player has tapped to hear
  static int BubbleWidth(std::uint32_t seconds);
  void ShowWords();  // the recognised ones

 private:
  void OnDataSet() override;
  bool IsPrivate() const { return mData->ChatType == DEF_CHAT::Type::Personal; }
  AutoPlayQueue& Queue() const;
  void OnAudioClick();
  void ManualBlock();
  void StopAudio();
  bool StateCallback(AudioState state);  // false while it is being fetched
  void OnPlayPercentNotify(int percent, const std::string& tag);
  void AutoUpdateState(AudioState state);
  void ManualUpdateState(AudioState state);
  void SetHasPlayed(bool hasPlayed);
  void SetIsDownloading(bool isDownloading);
  void SetTimeDurationLabel(std::uint32_t seconds);

  static inline Ref<VoiceItem> current;
  Shared<VoiceMsgData> voiceData;
  Callback<void(AudioState)> finishCallback;  // runs once it has been fetched
  bool mIsPlaying = false;
};
