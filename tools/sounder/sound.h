// What the pages of the sounder share: waves, and the tools that shape them.
#pragma once

#include <cmath>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <numbers>
#include <string>
#include <string_view>
#include <vector>

constexpr int rate = 44100;  // samples a second
constexpr double tau = 2 * std::numbers::pi;

using Wave = std::vector<float>;  // one channel

// A finished sound. A loop goes on from its last sample to its first.
struct Clip {
  Wave left, right;  // a mono clip has no right
  bool loop = false;
};

// How a sound enters the game: its resource name, its loudness in LUFS, and its recipe.
struct Sound {
  std::string name;
  double loudness;
  std::function<Clip()> make;
};

// Repeatable chance.
class Dice {
 public:
  explicit Dice(uint32_t seed) : state(seed * 2654435761u + 1) {}
  double roll() {  // -1 to 1
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return state / 2147483648.0 - 1;
  }

 private:
  uint32_t state;
};

// A state-variable filter whose pitch may move from sample to sample.
class Filter {
 public:
  double low = 0, band = 0, high = 0;
  void run(double in, double hertz, double sharpness = .7);

 private:
  double first = 0, second = 0;
};

// A wave from a function of the time in seconds.
template <class Sample>
Wave make(double seconds, Sample sample) {
  Wave wave(size_t(seconds * rate));
  for (size_t i = 0; i < wave.size(); ++i) wave[i] = float(sample(double(i) / rate));
  return wave;
}

// Rises from 0 to 1 in `rise` seconds, is back at 0 after `length`, and falls for `fall`.
double swell(double time, double length, double rise, double fall);

// One tone of a body that was struck; `fall` is the time in which it gets 60 dB softer.
struct Partial {
  double ratio, level, fall;
};
Wave ring(double hertz, const std::vector<Partial>& partials, double longest = 4);

// Lays a wave on a strip of time, which grows when needed.
void lay(Wave& strip, const Wave& wave, double seconds, double gain = 1);

struct Layer {  // `peak` is the height that the wave gets in the mix
  double at, peak;
  Wave wave;
};
Wave mix(std::initializer_list<Layer> layers);
Wave faster(const Wave& wave, double ratio);  // like a tape: higher and shorter

Clip hall(const Wave& dry, double seconds, bool loop = false);  // only the echo

// An effect: a mono sound in a room that echoes for some seconds.
Sound effect(std::string name, double lufs, double echo, std::function<Wave()> make);

double pitch(std::string_view note);  // "A4" is 440 Hz
double pitch(int key);                // 69 is 440 Hz

double loudness(const Clip& clip, bool whole);  // LUFS: of the whole, or of its loudest moment
void level(Clip& clip, double lufs);
void write(const std::string& path, const Clip& clip);
Clip read(const std::string& path);

// Every tuned instrument is played alike: pitch, length, and force from 0 to 1.
using Player = Wave (*)(double hertz, double seconds, double force);
Wave phrase(Player player, std::string_view notes, double step, double length = .3, double force = .7);

Wave lute(double hertz, double seconds, double force);  // strings.cpp
Wave harp(double hertz, double seconds, double force);
Wave bass(double hertz, double seconds, double force);
Wave viols(double hertz, double seconds, double force);
Wave chime(double hertz, double seconds, double force);  // bells.cpp
Wave bronze(double hertz, double seconds, double force);
Wave clink(double hertz, double seconds, double force);
Wave steel(double hertz, double seconds, double force);
Wave marimba(double hertz, double seconds, double force);  // wood.cpp
Wave knock(double hertz, double seconds, double force);
Wave flute(double hertz, double seconds, double force);  // pipes.cpp
Wave horn(double hertz, double seconds, double force);
Wave drum(double hertz, double seconds, double force);  // drums.cpp
Wave frame(double hertz, double seconds, double force);
Wave shaker(double hertz, double seconds, double force);

Wave leaf(double seconds, uint32_t seed);  // paper.cpp: a page that turns
Wave tap(double hertz, uint32_t seed);     // a finger on leather
Wave quill(double seconds, uint32_t seed);

Wave breeze(double seconds, double from, double to, uint32_t seed);  // air.cpp: a swish
Wave flame(double seconds, uint32_t seed);
Wave crackle(double seconds, double hertz, double density, uint32_t seed);
Wave rumble(double seconds, double hertz, uint32_t seed);
Wave bubble(double hertz, double seconds);

// voice.cpp: one sound of a voice that says no words. The vowel is one of "aeioum".
struct Syllable {
  char vowel;
  double seconds, from, to;  // pitch in hertz
  double breath = .1;
  double pause = 0;
};
Wave voice(const std::vector<Syllable>& syllables, double size = 1);  // a small body is above 1
Wave crowd(const std::vector<Syllable>& syllables, int people, double spread);

std::vector<Sound> touches();  // the pages of recipes
std::vector<Sound> rewards();
std::vector<Sound> scenes();
std::vector<Sound> battle();
std::vector<Sound> tunes();
