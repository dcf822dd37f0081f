/*
 * Records and plays speech and pauses the background music meanwhile. A playback reports its
 * states through one callback and its end through another, and the music returns only if no later
 * request has replaced the address in mCurrent.
 */
#include "features/chat/audio_manager.h"

#include "base/format.h"
#include "engine/platform/storage.h"
#include "scene/sound.h"

namespace RecordManager {

static std::vector<std::string> cleanList;

void startAudioRecord() {
  cleanList.push_back(Format("{0}/{1}.amr", Folders::Data(), DateTime::Now().FileTicks()));
  SOUND::PauseBGM();
  Voice::Current().StartRecording(cleanList.back());
}
void stopAudioRecord(Voice::OnRecorded callback) {
  SOUND::ResumeBGM();
  Voice::Current().StopRecording(std::move(callback));
}
void CleanUp() {
  for (auto& file : cleanList) Files::Delete(file);
}

}  // namespace RecordManager

namespace AudioManager {

static std::string mCurrent;  // the address of the latest request

void PlayAudio(Shared<VoiceMsgData> data, Callback<void(AudioState)> current, Callback<void()> next) {
  const bool isLocal = data->isLocalAudio;
  const std::string& url = data->voiceUrl;
  mCurrent = url;
  // A speech still downloading has its callbacks from the first request, so the new ones are
  // dropped; it does become mCurrent again.
  if (!isLocal && data->downloadState == LoadSate::Downloading) return;
  current({.downloadStart = !isLocal, .isPlaying = isLocal});
  SOUND::PauseBGM();

  const Callback<void(int)> ended = Bind(data.Get(), [=](int result) {
    const bool isStopped = result == 0 && std::exchange(data->waitForStop, false);
    // Back to UnLoaded after a failed download, else the check for Downloading would turn away
    // every later try.
    if (data->downloadState != LoadSate::Downloaded) data->downloadState = LoadSate::UnLoaded;
    current({.isStopped = isStopped});
    next();
    // Comes after next(), which may have started another speech; mCurrent then differs and the
    // music stays paused.
    if (mCurrent == data->voiceUrl) SOUND::ResumeBGM();
  });
  if (int refusal = Voice::Current().Play(isLocal ? url : "", isLocal ? "" : url, url, ended)) ended(refusal);
}

void StopAudio(VoiceMsgData& data) {
  data.waitForStop = true;
  Voice::Current().StopPlaying();
}

}  // namespace AudioManager
