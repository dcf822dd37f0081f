#pragma once
#include "base/list.h"
#include "features/chat/chat_message.h"

// Plays what is spoken in one place and hasn't been heard, one after the other.
class AutoPlayQueue : public base::Tracked {
 public:
  using Speech = base::Shared<VoiceMsgData>;

  void QueueToAutoPlay(Speech data);
  void CheckAutoPlay(bool manual);  // every frame while it may play; manual: it has just been switched on
  void StartAutoPlay(Speech target);
  // pause: it goes on with the next that comes. `then` runs when the stopped one has ended.
  void StopAutoPlay(bool pause, base::Callback<void()> then = nullptr);
  Speech CheckAndPlayOnlineFirst();         // the first unheard one that has come since the last look, or null
  void Clear();                             // also stops what is playing
  void MarkPlayed(base::DateTime recTime);  // all that came at that moment

  base::List<Speech> AutoPlayCallback;  // all that have come
  int PlayIndex = 0;                    // of the one that plays, or was looked at last
  bool IsAutoPlaying() const { return mIsAutoPlaying; }
  bool Pause() const { return mPaused; }
  const Speech& CurrentAuto() const { return mCurrentVoice; }

 private:
  Speech FindNextToAutoPlay(bool check);
  bool FindAndUpdateIndex(const Speech& target);
  void BeginAutoPlay(Speech data);
  void Play(Speech data);
  void PlayNext();

  base::List<Speech> onlineCache;
  Speech mCurrentVoice;
  bool mIsAutoPlaying = false, mPaused = false, autoPlayStopped = false;
  base::Callback<void()> onAutoPlayStop;
};
