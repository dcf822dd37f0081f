#pragma once
#include <string>
#include <string_view>

#include "engine/core/object.h"
#include "engine/core/routine.h"

class Actor;
namespace engine {
class SoundClip;
class SoundSource;
}  // namespace engine

// Music, effect sounds and the guide's voice. Obeys CFG::isEnableBGM and CFG::isEnableSound.
namespace SOUND {

void Init();                    // once, when the game begins
void InitScene();               // with every scene …
void TerminateScene();          // … and at its end
void Process(float deltaTime);  // every frame: cross-fades, and clears away what has finished

// --- music, by its name in the table "BGM". The old piece fades out while the new one plays.
void PlayBGM(std::string_view keyName, float start_volume = 1);
Routine PlayBGMDelay(std::string key, float delaytime, float start_volume);  // for any component to start
void StopBGM(bool isFadeOut);
void CheckBGMOn(bool on);  // switched on again, it plays the music requested last
void SetCurrentBGMVolume(float ratio);
void PauseBGM();  // with all sounds
void ResumeBGM();

// --- effect sounds, by resource path. Null when sound is off or there is no such clip. Copies of the clip that already
// play become quieter.
Ptr<SoundSource> PlaySound(std::string_view path, bool loop = false, Ptr<Object> parentObject = nullptr,
                           float start_volume = 1);
Ptr<SoundSource> PlaySound(Shared<SoundClip> clip, bool loop = false, Ptr<Object> parentObject = nullptr,
                           float start_volume = 1);
Routine PlaySoundDelay(std::string path, float delaytime, bool loop = false, Ref<Object> parentObject = nullptr,
                       float start_volume = 1);
void PlayUnlessOtherSounds(std::string_view path);  // with the next Process, if nothing else has begun by then
float VolumeOf(const Actor& actor);                 // of the sounds that it makes
void PauseAllSound();
void ResumeAllSound();
bool CheckSoundName(std::string_view path);  // true when that clip isn't playing

// --- one voice at a time
void PlayGuideSound(std::string_view path);
void StopGuide();
std::string CheckLanguage(std::string_view path);  // the same line in the language of the characters

// --- nothing in the game calls this
void CheckSoundOn(bool on);  // everything, music too

}  // namespace SOUND
