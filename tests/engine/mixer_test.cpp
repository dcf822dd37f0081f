/*
 * Feeds known tones to the mixer and measures what comes out, without a sound device. Two numbers
 * tell most of the story: the peak shows the loudness, and the largest step between neighbouring
 * samples shows clicks. A listener pulls short blocks from its own mixer, and the time that passes
 * for the sounds is just what it has pulled.
 */
#include "engine/platform/mixer.h"

#include <gtest/gtest.h>

#include <cmath>

using engine::Mixer;

namespace {

// A tone of 100 Hz, so that neighbouring samples are never far from each other: what jumps is the mixer's doing.
Mixer::Samples Tone(float seconds, float height) {
  // Left and right alternate, so there are two values for each moment and i / 2 is the moment's
  // number.
  std::vector<std::int16_t> samples(static_cast<std::size_t>(seconds * Mixer::Rate) * 2);
  for (std::size_t i = 0; i < samples.size(); ++i)
    samples[i] =
        static_cast<std::int16_t>(height * 32767 * std::sin(6.2832f * 100 * static_cast<float>(i / 2) / Mixer::Rate));
  return std::make_shared<const std::vector<std::int16_t>>(std::move(samples));
}

// Measures the left channel. The last sample is kept from call to call, so a click between two
// blocks or two calls counts as well; jump and peak begin anew with each call.
struct Listener {
  Mixer mixer;
  int last = 0, jump = 0, peak = 0;
  void Hear(float seconds) {
    jump = peak = 0;
    for (float heard = 0; heard < seconds; heard += 0.01f) {
      // 441 pairs, 0.01 s at 44100 Hz. Time is rounded up to whole blocks, so 0.1025 s is heard as
      // eleven.
      std::int16_t out[882];
      mixer.Mix(out);
      for (std::size_t i = 0; i < std::size(out); i += 2) {
        jump = std::max(jump, std::abs(out[i] - last));
        peak = std::max(peak, std::abs(last = out[i]));
      }
    }
  }
};
// The steepest step of a tone of height 0.9 is 29490 * 6.2832 * 100 / 44100, about 420; the rest
// is leeway.
constexpr int kOfATone = 480;  // the most that one sample of it differs from the next

TEST(Mixer, ChangesNoLoudnessFromOneSampleToTheNext) {
  Listener ear;
  const int tone = ear.mixer.Play(Tone(10, 0.9f), false, 1);
  ear.Hear(0.1025f);  // in the middle of a swing
  // The first stretch holds the change itself and is searched for clicks. The second, when the
  // loudness has settled, gives the peak: 0.1 of 29490 is 2949.
  const auto change = [&](const char* what, int peak, auto&& how) {
    how();
    ear.Hear(0.1025f);
    EXPECT_LT(ear.jump, kOfATone) << what;
    ear.Hear(0.1025f);
    EXPECT_NEAR(ear.peak, peak, 60) << what;
  };
  change("softer", 2949, [&] { ear.mixer.SetGain(tone, 0.1f); });
  change("louder", 29490, [&] { ear.mixer.SetGain(tone, 1); });
  change("paused", 0, [&] { ear.mixer.Pause(tone); });
  change("going on", 29490, [&] { ear.mixer.Resume(tone); });
  change("all softer", 14745, [&] { ear.mixer.SetMasterGain(0.5f); });
  change("stopped", 0, [&] { ear.mixer.Stop(tone); });
}

TEST(Mixer, StartsASoundAtItsLatestLoudness) {
  Listener ear;
  // The gain is lowered before anything is mixed, so no fade from full loudness may be heard. Ten
  // equal tones in step add up to 10 * 0.01 * 29490 = 2949.
  for (int i = 0; i < 10; ++i) ear.mixer.SetGain(ear.mixer.Play(Tone(1, 0.9f), false, 1), 0.01f);
  ear.Hear(0.02f);
  EXPECT_NEAR(ear.peak, 2949, 60);
}

TEST(Mixer, TurnsDownACrowdInsteadOfCuttingItsHeights) {
  Listener ear;
  const auto tone = Tone(10, 0.9f);
  // Unchecked, the sum would peak near 590000, far over the 32767 that a sample can hold. The
  // first second lets the mixer settle; the second one is judged.
  for (int i = 0; i < 20; ++i) ear.mixer.Play(tone, false, 1);
  ear.Hear(1);
  ear.Hear(1);
  EXPECT_LT(ear.peak, 32000);
  EXPECT_LT(ear.jump, kOfATone) << "it still is a tone";
}

TEST(Mixer, EndsWhatHasEndedAndRepeatsLoops) {
  Listener ear;
  ear.mixer.Play(Tone(0.2f, 0.5f), false, 1);
  ear.Hear(0.3f);
  ear.Hear(0.3f);
  EXPECT_EQ(ear.peak, 0);
  // 0.2 s holds 20 whole swings, so the end meets the beginning smoothly and a jump at the seam
  // would be the mixer's.
  const int loop = ear.mixer.Play(Tone(0.2f, 0.5f), true, 1);
  ear.Hear(1);
  EXPECT_NEAR(ear.peak, 16383, 60);
  EXPECT_LT(ear.jump, kOfATone);
  ear.mixer.Stop(loop);
  int played = 0;
  while (played < 1000 && ear.mixer.Play(Tone(1, 0), false, 1)) ++played;
  EXPECT_LT(played, 1000) << "there is an end to how many sound at once";
}

// Also while nobody mixes, as without a sound server.
TEST(Mixer, StoppedSoundsMakeRoom) {
  // A loop does not end by itself, so 1000 of them fit only if Stop frees their places; Play
  // answers 0 when there is none. The unheard round shows that freeing does not depend on mixing.
  for (const bool isHeard : {true, false}) {
    Listener ear;
    for (int i = 0; i < 1000; ++i) {
      const int loop = ear.mixer.Play(Tone(0.01f, 0.1f), true, 1);
      ASSERT_NE(loop, 0) << "the " << i << "th, " << (isHeard ? "heard" : "unheard");
      if (isHeard) ear.Hear(0.01f);
      ear.mixer.Stop(loop);
      if (isHeard) ear.Hear(0.02f);
    }
  }
}

}  // namespace
