/*
 * Listens to SOUND by reading which sources play and how loud, without any ears. Ears sets up a
 * music table and the "SOUND" object, and Run moves both the world and SOUND::Process, which fades
 * need. The tests cover music, copies of a clip, effects, button clicks and spoken guides.
 */
#include <gtest/gtest.h>

#include "config/cfg.h"
#include "engine/core/scene.h"
#include "engine/platform/resource.h"
#include "engine/platform/sound.h"
#include "engine/templates/template.h"
#include "scene/sound.h"
#include "world.h"

namespace {

struct Ears {
  World world;
  Ears() {
    Resource::AddShippedContent();
    // The row "Gone" is in the table but its file doesn't exist, which is a different case from a
    // name without a row.
    world.Table(R"(<idspace id="BGM"><row id="1" name="Town" FileName="Town"/><row id="2" name="Boss" FileName="Boss"/>
                   <row id="3" name="Gone" FileName="NoSuchFile"/></idspace>)");
    SOUND::Init();
  }
  void Run(float seconds) {
    for (float passed = 0; passed < seconds; passed += 1 / 30.0f) {
      world.Frame();
      SOUND::Process(1 / 30.0f);
    }
  }
  std::string Playing() {  // and how loud
    std::string all;
    // Gives clip names with volumes in percent, such as "Town 50;Boss 100;". It needs Init to have
    // run, as the object "SOUND" is used unchecked.
    for (auto& source : Scene::Find("SOUND")->AllBelow<SoundSource>())
      if (source->Playing())
        all += std::string(source->Clip()->Name()) + " " + std::to_string(std::lround(source->Volume() * 100)) + ";";
    return all;
  }
};

TEST(Sound, MusicFadesFromOnePieceToTheNext) {
  Ears ears;
  SOUND::PlayBGM("Town");
  ears.Run(1.1f);
  EXPECT_EQ(ears.Playing(), "Town 100;");
  SOUND::PlayBGM("Boss");
  SOUND::PlayBGM("Boss");  // plays already
  // The old piece takes a second to fade, so it is at 50 halfway, while the new one is already at
  // full volume.
  ears.Run(0.5f);
  EXPECT_EQ(ears.Playing(), "Town 50;Boss 100;");
  ears.Run(0.6f);
  EXPECT_EQ(ears.Playing(), "Boss 100;");
  // An unknown row leaves the music as it is. A row whose file is missing still replaces it, and
  // silence follows.
  SOUND::PlayBGM("NoSuchRow");
  ears.Run(1.1f);
  EXPECT_EQ(ears.Playing(), "Boss 100;");
  SOUND::PlayBGM("Gone");
  ears.Run(1.1f);
  EXPECT_EQ(ears.Playing(), "");
}

TEST(Sound, MusicSwitchedOnAgainPlaysTheLatestPiece) {
  Ears ears;
  SOUND::PlayBGM("Town");
  // The assignment sets the flag and passes it on in one go. Switching off needs no fade, so
  // nothing plays even before a frame has passed.
  SOUND::CheckBGMOn(CFG::isEnableBGM = false);
  EXPECT_EQ(ears.Playing(), "");
  // The wish is remembered while music is off and is what plays once it is on again.
  SOUND::PlayBGM("Boss");
  EXPECT_EQ(ears.Playing(), "");
  SOUND::CheckBGMOn(CFG::isEnableBGM = true);
  ears.Run(1.1f);
  EXPECT_EQ(ears.Playing(), "Boss 100;");
}

TEST(Sound, ACopyOfAClipMakesTheEarlierOnesQuiet) {
  Ears ears;
  const char* path = "Sound/system/char_levelup";
  EXPECT_TRUE(SOUND::CheckSoundName(path));
  for (int i = 0; i < 3; ++i) SOUND::PlaySound(path);
  // Each new copy cuts the earlier ones to a tenth: 70 becomes 7 and then 0.7, which is rounded to
  // 1.
  EXPECT_EQ(ears.Playing(), "char_levelup 1;char_levelup 7;char_levelup 70;");
  EXPECT_FALSE(SOUND::CheckSoundName(path));
  EXPECT_EQ(SOUND::PlaySound("Sound/none"), nullptr);

  // The loop is watched through a Ref, since switching sound off destroys it. CheckSoundName is
  // false while a clip plays and true again when it may be started.
  auto loop = Ref(SOUND::PlaySound("Sound/system/Turn", true).Get());
  ears.Run(20);
  EXPECT_EQ(ears.Playing(), "Turn 70;") << "those that have ended are gone";
  CFG::isEnableSound = false;
  ears.Run(0.1f);
  EXPECT_FALSE(loop);
  EXPECT_EQ(SOUND::PlaySound(path), nullptr);
}

TEST(Sound, ASpellAndItsHitSoundOnce) {
  Ears ears;
  const auto strike = [] { Instantiate("Effect/Common/Thunder", nullptr); };
  strike();
  // The second strike comes 0.03 seconds after the first and adds no sound. After another 0.1
  // seconds one is heard, and the first drops from 42 to about 4.
  ears.Run(0.03f);
  strike();
  EXPECT_EQ(ears.Playing(), "thunder 42;");
  ears.Run(0.1f);
  strike();
  EXPECT_EQ(ears.Playing(), "thunder 4;thunder 42;") << "the next one is heard again";
}

TEST(Sound, AButtonClicksUnlessItsHandlerHasASound) {
  Ears ears;
  // The click waits for the next SOUND::Process, so a sound started after it in the same frame can
  // still replace it.
  SOUND::PlayUnlessOtherSounds("Sound/system/button_click");
  SOUND::PlaySound("Sound/system/char_levelup");
  ears.Run(0.03f);
  EXPECT_TRUE(SOUND::CheckSoundName("Sound/system/button_click"));
  SOUND::PlayUnlessOtherSounds("Sound/system/button_click");
  ears.Run(0.03f);
  EXPECT_FALSE(SOUND::CheckSoundName("Sound/system/button_click"));
}

TEST(Sound, OneGuideSpeaksAtATime) {
  Ears ears;
  SOUND::PlayGuideSound("Sound/guide/200");
  SOUND::PlayGuideSound("Sound/guide/1060");
  EXPECT_EQ(ears.Playing(), "1060 100;");
  ears.Run(30);
  EXPECT_EQ(Scene::Find("SOUND")->Get<SoundSource>(), nullptr);
  // The language folder goes in behind "Sound/guide/", and paths outside that folder stay as they
  // are.
  EXPECT_EQ(SOUND::CheckLanguage("Sound/guide/200"), "Sound/guide/cantonese/200");
  EXPECT_EQ(SOUND::CheckLanguage("Sound/200"), "Sound/200");
}

}  // namespace
