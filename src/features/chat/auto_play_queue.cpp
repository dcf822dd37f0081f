/*
 * Plays unheard speech in order of arrival, with PlayIndex as the position in AutoPlayCallback.
 * CheckAutoPlay starts a run, Play hands one speech to AudioManager, and its end calls PlayNext,
 * which goes on or finishes the run. While paused, mIsAutoPlaying stays true and only speech from
 * onlineCache starts it again.
 */
#include "features/chat/auto_play_queue.h"

#include "features/chat/audio_manager.h"
#include "features/chat/voice_item.h"

void AutoPlayQueue::QueueToAutoPlay(Speech data) {
  AutoPlayCallback.push_back(data);
  if (data->Source == MsgSouce::Channel_Online) onlineCache.push_back(data);
}

void AutoPlayQueue::Clear() {
  StopAutoPlay(false);
  AutoPlayCallback.clear();
  onlineCache.clear();
  PlayIndex = 0;
  mPaused = false;
}

void AutoPlayQueue::MarkPlayed(DateTime recTime) {
  for (auto& speech : AutoPlayCallback)
    if (speech->RecTime == recTime) speech->hasPlayed = true;
}

void AutoPlayQueue::CheckAutoPlay(bool manual) {
  if (AutoPlayCallback.empty()) return;
  if (mIsAutoPlaying) {
    if (auto live = mPaused ? CheckAndPlayOnlineFirst() : nullptr) StartAutoPlay(live);
  } else if (manual) {
    onlineCache.clear();
    // Skips all that has come so far: with five entries the index becomes 5, which is where the
    // next arrival will stand.
    PlayIndex = AutoPlayCallback.Count();
  } else if (auto unheard = FindNextToAutoPlay(true)) {
    VoiceItem::StopCurrent();
    mPaused = false;
    BeginAutoPlay(unheard);
  }
}

void AutoPlayQueue::StartAutoPlay(Speech target) {
  if (target->hasPlayed) return;
  mPaused = false;
  if (FindAndUpdateIndex(target)) BeginAutoPlay(target);
}

void AutoPlayQueue::StopAutoPlay(bool pause, Callback<void()> then) {
  onAutoPlayStop = std::move(then);
  if (!mIsAutoPlaying) return;
  // Set before StopAudio, because the ending it causes leads to PlayNext, which must see the flag
  // to run the callback instead of the next speech.
  autoPlayStopped = true;
  if (pause) mPaused = true;
  else mIsAutoPlaying = false;
  AudioManager::StopAudio(*mCurrentVoice);
}

AutoPlayQueue::Speech AutoPlayQueue::CheckAndPlayOnlineFirst() {
  // The cache is emptied even if several are unheard. The others aren't lost, as they still stand
  // in AutoPlayCallback behind the index.
  for (auto& live : std::exchange(onlineCache, {}))
    if (!live->hasPlayed) return FindAndUpdateIndex(live) ? live : nullptr;
  return nullptr;
}

// With check the entry at PlayIndex itself may be returned; without it the search begins one
// further, as that entry has just been played. From index 2, with 3 already heard, it returns 4.
AutoPlayQueue::Speech AutoPlayQueue::FindNextToAutoPlay(bool check) {
  if (PlayIndex >= AutoPlayCallback.Count()) return nullptr;
  if (check && !AutoPlayCallback[PlayIndex]->hasPlayed) return AutoPlayCallback[PlayIndex];
  while (PlayIndex + 1 < AutoPlayCallback.Count())
    if (!AutoPlayCallback[++PlayIndex]->hasPlayed) return AutoPlayCallback[PlayIndex];
  return nullptr;
}

bool AutoPlayQueue::FindAndUpdateIndex(const Speech& target) {
  const int found = AutoPlayCallback.IndexOf(target);
  if (found >= 0) PlayIndex = found;
  return found >= 0;
}

void AutoPlayQueue::BeginAutoPlay(Speech data) {
  mIsAutoPlaying = true;
  autoPlayStopped = false;
  Play(std::move(data));
}

// Speech that no row shows counts as heard, too; else it would be played again and again.
void AutoPlayQueue::Play(Speech data) {
  mCurrentVoice = data;
  auto tell = Bind(data.Get(), [speech = data.Get()](AudioState state) {
    if (speech->autoCallBack) speech->autoCallBack(state);
    else speech->hasPlayed = true;
  });
  AudioManager::PlayAudio(data, tell, Bind(this, &AutoPlayQueue::PlayNext));
}

void AutoPlayQueue::PlayNext() {
  if (std::exchange(autoPlayStopped, false)) return onAutoPlayStop();
  if (auto unheard = FindNextToAutoPlay(false)) Play(unheard);
  else mIsAutoPlaying = false;
}
