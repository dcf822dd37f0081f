#pragma once
#include "engine/platform/voice.h"
#include "features/chat/chat_message.h"

// The game's music rests while speech is recorded or played.

namespace RecordManager {
void startAudioRecord();
void stopAudioRecord(engine::Voice::OnRecorded callback);

// --- nothing in the game calls this
void CleanUp();  // deletes the recordings of this run
}  // namespace RecordManager

namespace AudioManager {
// `current` gets each new state; `next` runs when the speech has ended, or was refused.
void PlayAudio(base::Shared<VoiceMsgData> data, base::Callback<void(AudioState)> current,
               base::Callback<void()> next = nullptr);
void StopAudio(VoiceMsgData& data);
}  // namespace AudioManager
