// The workshop: filter, ringing bodies, mixing, and the hall.
#include <algorithm>
#include <array>
#include <utility>

#include "sound.h"

// The two private fields carry the state from sample to sample, so each signal needs a filter of
// its own, run once per sample and in order. `sharpness` must not be 0.
void Filter::run(double in, double hertz, double sharpness) {
  // The cap holds the angle below a quarter turn, where the tangent would run off to infinity.
  const double g = std::tan(tau / 2 * std::min(hertz, rate * .45) / rate);
  const double damping = 1 / sharpness;
  high = (in - (damping + g) * first - second) / (1 + g * (g + damping));
  band = g * high + first;
  first = g * high + band;
  low = g * band + second;
  second = g * band + low;
}

double swell(double time, double length, double rise, double fall) {
  // A rise of 1e-9 leaves sample 0 silent and has the next one at full height; a rise of 0 would
  // divide 0 by 0 at the start.
  const double up = std::clamp(time / rise, 0., 1.);
  const double down = std::clamp((length - time) / fall, 0., 1.);
  return (.5 - .5 * std::cos(tau / 2 * up)) * (.5 - .5 * std::cos(tau / 2 * down));
}

Wave ring(double hertz, const std::vector<Partial>& partials, double longest) {
  double seconds = 0;
  for (const Partial& partial : partials) seconds = std::max(seconds, partial.fall);
  seconds = std::min(seconds, longest);
  std::vector<double> sum(size_t(seconds * rate));
  for (const auto& [ratio, level, fall] : partials) {
    const double turn = tau * hertz * ratio / rate;
    if (turn > tau * .4) continue;
    // Over `fall` seconds these factors multiply to 10^-3, which is 60 dB.
    const double keep = std::pow(10, -3 / (fall * rate));
    // Each sample follows from the two before it, which gives a fading sine without calling sin
    // every time.
    const double a = 2 * keep * std::cos(turn), b = -keep * keep;
    double last = 0, now = level * std::sin(turn);
    const size_t end = std::min(sum.size(), size_t(fall * 1.3 * rate));
    for (size_t i = 1; i < end; ++i) {
      sum[i] += now;
      const double next = a * now + b * last;
      last = now;
      now = next;
    }
  }
  return make(seconds, [&](double t) {
    // The half is added because t * rate may come out just under a whole number, and cutting it
    // off would read the sample before.
    return sum[size_t(t * rate + .5)] * swell(t, seconds, 1e-9, std::min(.1, seconds / 3));
  });
}

void lay(Wave& strip, const Wave& wave, double seconds, double gain) {
  const size_t at = size_t(std::lround(seconds * rate));
  strip.resize(std::max(strip.size(), at + wave.size()));
  for (size_t i = 0; i < wave.size(); ++i) strip[at + i] += float(gain * wave[i]);
}

Wave mix(std::initializer_list<Layer> layers) {
  Wave strip;
  for (const auto& [at, peak, wave] : layers) {
    // The tiny floor keeps a silent wave from dividing by 0. Where layers overlap their peaks add
    // up: .8 and .25 can reach 1.05.
    double loudest = 1e-9;
    for (const float sample : wave) loudest = std::max(loudest, std::abs(double(sample)));
    lay(strip, wave, at, peak / loudest);
  }
  return strip;
}

Wave faster(const Wave& wave, double ratio) {
  return make((wave.size() - 2) / ratio / rate, [&](double t) {
    // At a ratio of 1.5, sample 3 is read at place 4.5, halfway between samples 4 and 5.
    const double place = t * rate * ratio, part = place - std::floor(place);
    const size_t i = std::min(size_t(place), wave.size() - 2);
    return wave[i] * (1 - part) + wave[i + 1] * part;
  });
}

// Eight echoes feed one another. A loop is played twice, so that its end rings into its start.
Clip hall(const Wave& dry, double seconds, bool loop) {
  constexpr std::array<int, 8> lengths{1129, 1327, 1559, 1787, 2003, 2267, 2593, 2917};
  std::array<Wave, 8> lines;
  std::array<double, 8> keep, soft{};
  for (size_t k = 0; k < 8; ++k) {
    lines[k].resize(lengths[k]);
    // A longer line loses more on each pass, so that all eight fall by 60 dB in `seconds`.
    keep[k] = std::pow(10, -3 * lengths[k] / (seconds * rate));
  }
  const size_t size = dry.size() + (loop ? 0 : size_t(seconds * rate));
  Clip clip{Wave(size), Wave(size), loop};
  Filter thin;
  for (size_t i = 0, time = 0; i < size * (loop ? 2 : 1); ++i, ++time) {
    // In a loop the second round overwrites the first, while the lines still hold the end of the
    // sound.
    const size_t here = i % size;
    thin.run(here < dry.size() ? dry[here] : 0, 160);
    std::array<double, 8> out;
    double sum = 0;
    for (size_t k = 0; k < 8; ++k) {
      soft[k] += .45 * (lines[k][time % lengths[k]] * keep[k] - soft[k]);
      out[k] = soft[k];
      sum += out[k];
    }
    // Taking a quarter of the sum from each of eight lines mixes them without changing their
    // energy: a lone 1 becomes .75 and seven times -.25, whose squares still add up to 1. All
    // lines must be read before the first is written.
    for (size_t k = 0; k < 8; ++k) lines[k][time % lengths[k]] = float(out[k] - sum / 4 + thin.high * .35);
    clip.left[here] = float(out[0] - out[2] + out[4] - out[6]);
    clip.right[here] = float(out[1] - out[3] + out[5] - out[7]);
  }
  return clip;
}

double pitch(int key) { return 440 * std::pow(2, (key - 69) / 12.); }

double pitch(std::string_view note) {
  constexpr std::string_view names = "C D EF G A B";
  const int sharp = note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0;
  // The place in `names` counts semitones above C: "Bb4" gives 11 - 1 + 48 + 12 = 70.
  return pitch(int(names.find(note[0])) + sharp + 12 * (note.back() - '0') + 12);
}

Wave phrase(Player player, std::string_view notes, double step, double length, double force) {
  Wave strip;
  double at = 0;
  while (!notes.empty()) {
    const size_t end = std::min(notes.find(' '), notes.size());
    lay(strip, player(pitch(notes.substr(0, end)), length, force), at);
    notes.remove_prefix(std::min(end + 1, notes.size()));
    at += step;
  }
  return strip;
}

Sound effect(std::string name, double lufs, double echo, std::function<Wave()> make) {
  return {std::move(name), lufs, [=] {
            Wave dry;
            lay(dry, make(), .005);  // a breath of silence, for the encoder smears what starts too sharply
            Wave wave = hall(dry, echo).left;
            double loudest = 0;
            for (size_t i = 0; i < wave.size(); ++i) {
              // The echo's share grows with the room: .164 for .2 seconds, .334 for 1.2, and never
              // above .38.
              wave[i] = float(std::min(.13 + .17 * echo, .38) * wave[i] + (i < dry.size() ? dry[i] : 0));
              loudest = std::max(loudest, std::abs(double(wave[i])));
            }
            // In a silent wave `loudest` is 0 and no sample lies below it, so nothing is cut.
            while (std::abs(wave.back()) < loudest * .002)  // the silence at its end
              wave.pop_back();
            // This comes after the cut, so that the fade lies on the new end and the last sample
            // is exactly 0.
            for (size_t i = 0; i < wave.size(); ++i)
              wave[i] *= float(swell(double(i) / rate, double(wave.size() - 1) / rate, .0008, .03));
            return Clip{wave, {}, false};
          }};
}
