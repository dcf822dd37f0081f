// Voices without words: a throat, and the mouth that colours it.
#include <algorithm>
#include <array>

#include "sound.h"

namespace {

// Sings syllables: a pulse train mixed with breath noise runs through one filter for the throat
// and four for the mouth, whose centres drift towards the resonances of each vowel. A voice is
// laid into its strip one syllable after the other. A crowd lays many such voices over each other,
// with pitch, tempo, start and loudness drawn for each.
std::array<double, 4> mouth(char vowel) {  // its four resonances in hertz
  switch (vowel) {
    case 'a': return {780, 1250, 2600, 3500};
    case 'e': return {480, 1850, 2550, 3500};
    case 'i': return {310, 2150, 2900, 3600};
    case 'o': return {480, 850, 2500, 3400};
    case 'u': return {330, 760, 2350, 3300};
    default: return {260, 1100, 2200, 3100};  // m
  }
}

}  // namespace

Wave voice(const std::vector<Syllable>& syllables, double size) {
  constexpr std::array<double, 4> loud{1, .5, .22, .1};
  // The list must not be empty. Equal lists start from equal seeds: a first pitch of 220 with 3
  // syllables gives 2203.
  Dice dice{uint32_t(syllables.front().from * 10 + syllables.size())};
  Wave strip;
  double at = 0;
  // Outlives the loop, so that each syllable starts with the mouth where the last one left it.
  std::array<double, 4> now = mouth(syllables.front().vowel);
  for (const Syllable& sound : syllables) {
    const std::array<double, 4> goal = mouth(sound.vowel);
    // The extra .04 seconds ring into the next syllable if there is no pause, since the position
    // moves on without them.
    const double length = sound.seconds + .04;
    std::array<Filter, 4> formants;
    Filter throat;
    double phase = 0;
    lay(strip,
        make(length,
             [&](double t) {
               const double part = t / length;
               const double hertz =
                   sound.from * std::pow(sound.to / sound.from, part) * (1 + .012 * std::sin(tau * 5.2 * t) * part);
               // The phase is summed up sample by sample, as the pitch keeps changing; hertz times
               // t would jump.
               phase = std::fmod(phase + hertz / rate, 1);
               const double open = phase < .6 ? std::pow(std::sin(tau / 2 * phase / .6), 2) : 0;
               // A hump of sine squared averages .5 over .6 of the cycle: taking off .3 keeps the
               // pulses centred on zero.
               throat.run(open - .3 + sound.breath * dice.roll() * (.4 + open), 2600);
               double sum = 0;
               for (size_t k = 0; k < 4; ++k) {
                 now[k] += (goal[k] - now[k]) * .0012;  // the mouth glides to the next vowel
                 formants[k].run(throat.low, now[k] * size, 5. + k);
                 sum += loud[k] * formants[k].band;
               }
               return .6 * sum * swell(t, length, std::min(.05, sound.seconds * .3), sound.seconds * .5);
             }),
        at, sound.vowel == 'm' ? .8 : 1);
    at += sound.seconds + sound.pause;
  }
  return strip;
}

Wave crowd(const std::vector<Syllable>& syllables, int people, double spread) {
  Dice dice{uint32_t(people)};
  Wave strip;
  for (int person = 0; person < people; ++person) {
    const double high = person % 2 ? 1.75 : 1;
    std::vector<Syllable> own = syllables;
    for (Syllable& syllable : own) {
      // One factor for both ends keeps the melody's interval.
      const double tune = high * std::pow(2, .28 * dice.roll());
      syllable.from *= tune;
      syllable.to *= tune;
      syllable.seconds *= 1 + .25 * dice.roll();
    }
    // Unrelated voices add up by power, hence the root: among four, each has half its loudness.
    const double loudness = (.6 + .3 * dice.roll()) / std::sqrt(people);
    lay(strip, voice(own, person % 2 ? 1.15 : 1), (.5 + .5 * dice.roll()) * spread, loudness);
  }
  return strip;
}
