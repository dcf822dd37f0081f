/*
 * Plays music, effect sounds and the guide's voice through sources added to one lasting object, or
 * for an effect sound to a given parent. Music has two sources: StopBGM hands the current one over
 * as the old one, and CrossFade, driven by Process, fades that out and destroys it. Effect sounds
 * gather in a list from which Process removes the finished ones. Init must run first, since it
 * makes the object that carries the sources, and Process must run every frame.
 */
#include "scene/sound.h"

#include "actors/actor.h"
#include "base/text.h"
#include "config/cfg.h"
#include "config/data_list_manager.h"
#include "engine/core/describe.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "engine/platform/sound.h"
#include "player/actor_info.h"

// On the object that carries all sources: music goes on from scene to scene.
class SOUND_PLAYER : public Component {
 protected:
  void Created() override { Scene::Keep(object); }
};
COMPONENT(SOUND_PLAYER);

namespace SOUND {
namespace {
constexpr float CrossFadeSeconds = 1;
constexpr float EffectVolume = 0.7f;
constexpr float Ducked = 0.1f;  // factor for a clip that still plays when it starts again

Ref<Object> soundObject;
// What CheckBGMOn was told last. PlayBGM asks CFG::isEnableBGM instead, so that must already be
// set when CheckBGMOn(true) is to start the music.
bool isEnableBGM = true;
float volume = 0.6f;  // of the music
float elapsedCrossFade = 0;
Ref<SoundSource> bgmOld, bgmSource;
std::string currentBgm;  // the latest request
std::vector<Ref<SoundSource>> sounds;
Ref<SoundSource> guide;
std::string fallback;  // see PlayUnlessOtherSounds

Ptr<SoundSource> NewSource(Ptr<Object> carrier) { return carrier ? carrier->Add<SoundSource>() : nullptr; }

void Begin(Ptr<SoundSource> source, Shared<SoundClip> clip, bool loop, float startVolume) {
  source->SetClip(std::move(clip));
  source->loop = loop;
  source->SetVolume(startVolume);
  source->Play();
}

void CrossFade(float deltaTime) {
  if (!bgmOld) return;
  elapsedCrossFade += deltaTime;
  const float t = std::clamp(elapsedCrossFade / CrossFadeSeconds, 0.0f, 1.0f);
  bgmOld->SetVolume(1 - t);
  // The new piece keeps its start volume until t overtakes it: begun at 0.3, it stays there for
  // 0.3 seconds and then rises with t to 1.
  if (bgmSource) SetCurrentBGMVolume(std::max(volume, t));
  if (elapsedCrossFade < CrossFadeSeconds) return;
  elapsedCrossFade = 0;
  Destroy(Ptr<Component>(bgmOld.Get()));
}
}  // namespace

void Init() {
  soundObject = Scene::Find("SOUND");
  if (!soundObject) soundObject = Object::Make("SOUND");
  soundObject->GetOrAdd<SOUND_PLAYER>();
}
void InitScene() {}
void TerminateScene() {}

void Process(float deltaTime) {
  CrossFade(deltaTime);
  // PlaySound clears the request whenever a clip begins, so one that is left here had no rival
  // since it was made. The exchange empties it first, so it is tried only once, even if its clip
  // is missing.
  if (!fallback.empty()) PlaySound(std::exchange(fallback, {}));
  // Switching sound off ends the running effect sounds here, with the next frame.
  std::erase_if(sounds, [](Ref<SoundSource>& source) {
    const bool goesOn = source && source->Playing() && CFG::isEnableSound;
    if (!goesOn) Destroy(Ptr<Component>(source.Get()));
    return !goesOn;
  });
  // A paused voice isn't playing either, but must stay to be resumed.
  if (guide && !guide->Playing() && !guide->Paused()) Destroy(Ptr<Component>(guide.Get()));
}

// --- music

void PlayBGM(std::string_view keyName, float start_volume) {
  Row row = DataListManager::inst.GetData("BGM", keyName);
  // An unknown name changes nothing: the music goes on and the last request stays.
  if (!row) return;
  if (CFG::isEnableBGM) {
    auto clip = Resource::Load<SoundClip>("Sound/BGM/" + row.GetString("FileName"));
    if (!bgmSource) bgmSource = NewSource(soundObject.Get());
    // Asking for the piece that is already on doesn't start it again, so scenes with the same
    // music join without a break.
    if (bgmSource && bgmSource->Clip() != clip) {
      // After this bgmSource is a fresh source without a clip, while the old one fades. If the new
      // clip is missing, the music therefore fades into silence.
      StopBGM(true);
      if (clip) {
        Begin(bgmSource.Get(), clip, true, start_volume);
        volume = start_volume;
      }
    }
  }
  // Kept even while music is off, so that CheckBGMOn can start it later.
  currentBgm = keyName;
}

Routine PlayBGMDelay(std::string key, float delaytime, float start_volume) {
  co_await Seconds(delaytime);
  PlayBGM(key, start_volume);
}

void StopBGM(bool isFadeOut) {
  if (!bgmSource) return;
  if (!isFadeOut) return bgmSource->Stop();
  // Only one piece can fade at a time; one that is still fading is cut off here.
  Destroy(Ptr<Component>(bgmOld.Get()));
  bgmOld = bgmSource;
  bgmSource = NewSource(soundObject.Get());
}

void CheckBGMOn(bool on) {
  if (on == isEnableBGM) return;
  isEnableBGM = on;
  if (on) PlayBGM(currentBgm, 1);
  else Destroy(Ptr<Component>(bgmSource.Get()));
}

void SetCurrentBGMVolume(float ratio) {
  if (!bgmSource) return;
  volume = ratio;
  bgmSource->SetVolume(volume);
}

void PauseBGM() {
  if (bgmSource) bgmSource->Pause();
  PauseAllSound();
}

void ResumeBGM() {
  if (bgmSource) bgmSource->Play();
  ResumeAllSound();
}

// --- effect sounds

Ptr<SoundSource> PlaySound(std::string_view path, bool loop, Ptr<Object> parentObject, float start_volume) {
  if (!CFG::isEnableSound) return nullptr;
  return PlaySound(Resource::Load<SoundClip>(path), loop, parentObject, start_volume);
}

Ptr<SoundSource> PlaySound(Shared<SoundClip> clip, bool loop, Ptr<Object> parentObject, float start_volume) {
  if (!CFG::isEnableSound || !clip) return nullptr;
  fallback.clear();
  // Each new start lowers the earlier copies again: one at 0.7 falls to 0.07, then to 0.007. The
  // new source isn't in the list yet and keeps its volume.
  for (auto& source : sounds)
    if (source && source->Clip() == clip) source->SetVolume(source->Volume() * Ducked);
  auto source = NewSource(parentObject ? parentObject : soundObject.Get());
  if (!source) return nullptr;
  Begin(source, std::move(clip), loop, start_volume * EffectVolume);
  sounds.push_back(source);
  return source;
}

void PlayUnlessOtherSounds(std::string_view path) { fallback = path; }

Routine PlaySoundDelay(std::string path, float delaytime, bool loop, Ref<Object> parentObject, float start_volume) {
  // Sound may also be switched off during the wait; PlaySound asks again afterwards.
  if (!CFG::isEnableSound) co_return;
  co_await Seconds(delaytime);
  PlaySound(path, loop, parentObject.Get(), start_volume);
}

float VolumeOf(const Actor& actor) {
  if (actor.IsMyActor()) return 0.8f;
  if (actor.Info->IsMonster()) return actor.Info->isBoss ? 1 : 0.6f;
  return 0.5f;
}

void PauseAllSound() {
  for (auto& source : sounds)
    if (source) source->Pause();
}

void ResumeAllSound() {
  for (auto& source : sounds)
    if (source) source->Play();
}

bool CheckSoundName(std::string_view path) {
  auto clip = Resource::Load<SoundClip>(path);
  // Looks only at the effect sounds; music and the guide's voice don't count.
  return std::none_of(sounds.begin(), sounds.end(), [&](auto& source) { return source && source->Clip() == clip; });
}

void CheckSoundOn(bool on) { SoundSource::SetMasterVolume(on ? 1 : 0); }

// --- the guide's voice

void PlayGuideSound(std::string_view path) {
  if (!CFG::isEnableSound) return;
  auto clip = Resource::Load<SoundClip>(CFG::isChangeLanuage ? CheckLanguage(path) : std::string(path));
  // A line that is still being spoken isn't started again. Once it has finished, Process removes
  // its source and it can be heard anew.
  if (!clip || (guide && guide->Clip() == clip)) return;
  StopGuide();
  guide = NewSource(soundObject.Get());
  if (guide) Begin(guide.Get(), clip, false, 1);
}

void StopGuide() { Destroy(Ptr<Component>(guide.Get())); }

std::string CheckLanguage(std::string_view path) {
  const auto parts = Split(path, "/");
  // The folder goes before the third part: "a/b/c" becomes "a/b/cantonese/c". A path with fewer
  // parts stays as it is.
  if (parts.size() < 3 || parts[2].empty()) return std::string(path);
  return Replace(path, parts[2], "cantonese/" + parts[2]);
}

}  // namespace SOUND
