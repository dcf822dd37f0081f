/*
 * Turns a press into a recording and the recording into a voice message for the owner. A press
 * starts the recorder and a countdown toast; release, timeout or disabling all meet in StopRecord,
 * which either passes the result to OnAudioRecordStop or discards it.
 */
#include "features/chat/voice_button.h"

#include "base/log.h"
#include "engine/controls/events.h"
#include "engine/core/describe.h"
#include "features/chat/audio_manager.h"
#include "features/chat/toast_manager.h"
#include "features/chat/voice_item.h"

COMPONENT(VoiceButton, toastAnchor, IsVoiceRecogOn)

void VoiceButton::Pressed(bool down) {
  if (!down) return StopRecord(!m_hasSlid && Pointer::Touch().under == object);
  if (mState != State::Normal || (mayRecord && !mayRecord())) return;
  mState = State::Pressed;
  m_hasSlid = false;
  onRecording(true);
  RecordManager::startAudioRecord();
  VoiceItem::StopCurrent();
  ToastManager::Show(toastAnchor, ToastManager::Toast::RecordAnim, "", MAX_RECORD_TIME,
                     Bind(this, [this] { StopRecord(true); }));
}

void VoiceButton::Dragged(Vector2) {
  constexpr float FarEnough = 72;
  m_hasSlid = true;
  const Touch& touch = Pointer::Touch();
  const Vector3 way =
      Pointer::LocalPoint(*object, touch.position) - Pointer::LocalPoint(*object, touch.position - touch.total);
  // The slide must go at least 72 along y and no less than it goes sideways: (50, 80) cancels,
  // (90, 80) doesn't.
  if (mState != State::Pressed || way.y < FarEnough || way.y < std::abs(way.x)) return;
  mState = State::ReleaseToCancel;
  ToastManager::Show(toastAnchor, ToastManager::Toast::ReleaseToCancel);
}

void VoiceButton::StopRecord(bool keep) {
  // Only the first call after a press gets past this, so a finger lifted after the timeout does
  // nothing more.
  if (std::exchange(mState, State::Normal) == State::Normal) return;
  ToastManager::Hide();
  onRecording(false);
  if (keep) RecordManager::stopAudioRecord(Bind(this, &VoiceButton::OnAudioRecordStop));
  else RecordManager::stopAudioRecord(nullptr);
}

void VoiceButton::OnAudioRecordStop(std::uint32_t milliseconds, const std::string& file) {
  if (milliseconds < 1000) return ToastManager::Show(toastAnchor, ToastManager::Toast::ShortTime, "", 0.5f);
  // Started seconds count in full: 1000 ms give 1, 1200 ms give 2, and 60400 ms would give 61 but
  // are held at 60.
  auto speech = MakeVoiceMsg(IsVoiceRecogOn, file, std::min(MAX_RECORD_TIME, (milliseconds - 1) / 1000 + 1));
  speech->isLeft = false;
  speech->isLocalAudio = true;
  speech->playerInfo = ChatPlayer::Myself();
  onRecorded(Shared<MsgBase>(speech.Get()));
  LogInfo("OnAudioRecordStop :" + speech->playerInfo->FaceUrl);
}
