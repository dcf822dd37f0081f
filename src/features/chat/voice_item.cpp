/*
 * Shows a voice message as a bubble and keeps its wave, download sign and red dot in step with the
 * playing. Reports come in two ways: the automatic queue calls autoCallBack on the data, while a
 * tap goes through ManualBlock, which also makes this item the current one. Both pass
 * StateCallback first, which holds back the wave while the speech is being fetched;
 * OnPlayPercentNotify then finishes the job through finishCallback.
 */
#include "features/chat/voice_item.h"

#include "config/color.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/audio_manager.h"
#include "features/chat/chat_animations.h"
#include "features/chat/chat_manager.h"
#include "ui/custom_label.h"

COMPONENT(VoiceItem)

int VoiceItem::BubbleWidth(std::uint32_t seconds) {
  const int t = static_cast<int>(std::clamp<std::uint32_t>(seconds, 1, 60));
  // Up to 5 seconds each one adds 20, and after that only every full 5 do: 1 gives 50, 5 gives
  // 130, 12 gives 150. With the room added in SetTimeDurationLabel, the widest bubble is reached
  // at 30 seconds.
  return t <= 5 ? 50 + 20 * (t - 1) : 130 + 20 * ((t - 5) / 5);
}

void VoiceItem::OnDataSet() {
  voiceData = AsVoice(mData);
  finishCallback = Bind(this, &VoiceItem::AutoUpdateState);
  voiceData->autoCallBack = Bind(this, [this](AudioState state) {
    if (StateCallback(state)) AutoUpdateState(state);
  });
  Listen(Child("Voice")).click = Bind(this, &VoiceItem::OnAudioClick);
  SetTimeDurationLabel(voiceData->voiceDurationTime);
  SetHasPlayed(voiceData->isLocalAudio || voiceData->hasPlayed);
  ShowWords();
}

// Even short speech has room for the wave and the length; long speech ends at the row's edge.
void VoiceItem::SetTimeDurationLabel(std::uint32_t seconds) {
  constexpr int Room = 110, Widest = 330;
  const int width = std::min(Room + BubbleWidth(seconds), Widest);
  Child<Sprite>("Voice")->SetWidth(width);
  Child("Voice/End")->SetLocalPosition({static_cast<float>(mData->isLeft ? width : -width), -25});
  Child<Label>("Voice/End/DuringTime")->SetText(std::to_string(seconds) + "s");
}

void VoiceItem::ShowWords() {
  const std::string& words = WordsOf(*mData);
  if (words.empty() || words.find("code=3301") != words.npos) return;  // nothing was understood
  Child("Text")->SetActive(true);
  Child<CustomLabel>("Text")->SetText("[474037]" + ShownText(words) + COLOR::NEnd);
}

void VoiceItem::SetHasPlayed(bool hasPlayed) {
  voiceData->hasPlayed = hasPlayed;
  Child("Voice/End/RedPoint")->SetActive(!hasPlayed);
}

void VoiceItem::SetIsDownloading(bool isDownloading) {
  Child<AnimSending>("Voice/End/Downloading")->Show(isDownloading);
}

// --- the player taps it

AutoPlayQueue& VoiceItem::Queue() const {
  auto& chats = ChatManager::Inst();
  return IsPrivate() ? chats.PersonAutoPlayQ : chats.CurChannel().AutoPlayQ;
}

// With automatic playing, a tap on unheard speech goes on from there, and a tap on what is playing pauses it.
void VoiceItem::OnAudioClick() {
  if (!IsPrivate() && !ChatManager::Inst().IsAutoPlay()) return ManualBlock();
  AutoPlayQueue& queue = Queue();
  // Whether the speech was heard is looked up when this runs, which may be later than the tap if
  // the queue has to stop first.
  const Callback<void()> play = Bind(this, [this] {
    if (voiceData->hasPlayed) ManualBlock();
    else Queue().StartAutoPlay(voiceData);
  });
  if (!queue.IsAutoPlaying() || queue.Pause()) return play();
  queue.StopAutoPlay(true, queue.CurrentAuto() == voiceData ? nullptr : play);
}

void VoiceItem::ManualBlock() {
  if (voiceData->downloadState == LoadSate::Downloading) return;
  if (mIsPlaying) return StopAudio();
  // If the speech must be fetched first, its end is reported by OnPlayPercentNotify, and this
  // makes that report count as a tapped playback too.
  finishCallback = Bind(this, &VoiceItem::ManualUpdateState);
  AudioManager::PlayAudio(voiceData, Bind(this, [this](AudioState state) {
                            if (StateCallback(state)) ManualUpdateState(state);
                          }));
}

void VoiceItem::StopCurrent() {
  if (auto playing = current) playing->StopAudio();
}
void VoiceItem::StopAudio() {
  // The automatic variant only resets the display. ManualUpdateState would go on to start the
  // queue, though the player wanted silence.
  AutoUpdateState({});
  current = nullptr;
  AudioManager::StopAudio(*voiceData);
}

// --- the state of playing

bool VoiceItem::StateCallback(AudioState state) {
  SetIsDownloading(state.downloadStart);
  // Taking the listener off first keeps it from being added twice when a download is reported
  // again.
  Voice::On().playProgress -= Bind(this, &VoiceItem::OnPlayPercentNotify);
  if (!state.downloadStart) return true;
  voiceData->downloadState = LoadSate::Downloading;
  Voice::On().playProgress += Bind(this, &VoiceItem::OnPlayPercentNotify);
  return false;
}

void VoiceItem::OnPlayPercentNotify(int percent, const std::string& tag) {
  // Every listening item hears all progress, so the url tells whether this one is meant.
  if (percent != 100 || tag != voiceData->voiceUrl) return;
  // The automatic handler is put back before the chosen one runs, so a tap affects one playback
  // only.
  std::exchange(finishCallback, Bind(this, &VoiceItem::AutoUpdateState))({.isPlaying = true});
  voiceData->downloadState = LoadSate::Downloaded;
  SetIsDownloading(false);
}

void VoiceItem::AutoUpdateState(AudioState state) {
  mIsPlaying = state.isPlaying;
  auto wave = Child<AnimVoiceFillAmount>("Voice/Sprite_VoiceDuration");
  if (!mIsPlaying) return wave->Stop();
  wave->Play();
  SetHasPlayed(true);
}

void VoiceItem::ManualUpdateState(AudioState state) {
  if (state.isPlaying) {
    // The other item must stop before this one is entered, since StopAudio clears current.
    if (current != this) StopCurrent();
    current = this;
    return AutoUpdateState(state);
  }
  AutoUpdateState(state);
  if (current == this) current = nullptr;
  if (IsPrivate() || !ChatManager::Inst().IsAutoPlay()) return;
  // After a tapped playback in a channel with automatic playing, the queue takes over again if it
  // has something to offer.
  if (auto live = Queue().CheckAndPlayOnlineFirst()) Queue().StartAutoPlay(live);
}
