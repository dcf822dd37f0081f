// Plucked and bowed strings.
#include <algorithm>

#include "sound.h"

namespace {

struct Body {
  double place;  // where the finger plucks, as a part of the string
  double dull;   // how fast the overtones fade out towards the top
  double last;   // seconds that a string of 220 Hz rings
  double thump;  // the wood that sounds along
};

// Each tone is a pair, a hair apart: the first falls fast, the second sings on.
Wave pluck(double hertz, double force, const Body& body) {
  const double last = body.last * std::pow(220 / hertz, .45);
  std::vector<Partial> partials;
  for (int k = 1; k * hertz < 8000 && k <= 24; ++k) {
    const double stretched = k * std::sqrt(1 + 8e-5 * k * k);
    const double loud = std::sin(tau / 2 * k * body.place) / k *
                        std::exp(-body.dull * (1.5 - force) * (k - 1) * std::sqrt(hertz / 220));
    const double fall = last / (1 + .22 * (k - 1));
    partials.push_back({stretched, loud * .65, fall * .5});
    partials.push_back({stretched * 1.0006, loud * .35, fall});
  }
  partials.push_back({105 / hertz, body.thump, .12});
  partials.push_back({213 / hertz, body.thump * .7, .09});
  Wave wave = ring(hertz, partials);
  for (float& sample : wave) sample *= float(force);
  return wave;
}

Wave damp(Wave wave, double seconds, double fall) {  // the hand stops the string
  wave.resize(std::min(wave.size(), size_t((seconds + fall) * rate)));
  for (size_t i = 0; i < wave.size(); ++i)
    wave[i] *= float(swell(double(i) / rate, double(wave.size()) / rate, 1e-9, fall));
  return wave;
}

}  // namespace

Wave lute(double hertz, double seconds, double force) {
  return damp(pluck(hertz, force, {.17, .07, 2.2, .25}), seconds, .25);
}

Wave harp(double hertz, double, double force) { return pluck(hertz, force, {.37, .14, 3.4, .08}); }

Wave bass(double hertz, double seconds, double force) {
  return damp(pluck(hertz, force, {.27, .1, 2.4, .2}), seconds, .12);
}

// Four players a little out of tune with one another, bowing softly.
Wave viols(double hertz, double seconds, double force) {
  const double rise = std::min(.3, seconds * .4), length = seconds + .45;
  Wave sum(size_t(length * rate));
  for (int player = 0; player < 4; ++player) {
    Dice dice{uint32_t(hertz * 7 + force * 5000) + player};  // no two groups are alike
    const double tune = 1 + .0028 * dice.roll(), wave = 4.6 + .6 * dice.roll();
    double phase = .5 + .5 * dice.roll();
    Filter wood;
    lay(sum,
        make(length,
             [&](double t) {
               const double step = hertz * tune * (1 + .002 * std::sin(tau * wave * t + player)) / rate;
               phase = std::fmod(phase + step, 1);
               double saw = 2 * phase - 1;  // with its corner rounded, so that nothing whistles
               if (phase < step) saw -= -std::pow(phase / step - 1, 2);
               if (phase > 1 - step) saw -= std::pow((phase - 1) / step + 1, 2);
               const double bow = swell(t, length, rise, .45);
               wood.run(saw, std::min(900 + 1.6 * hertz, 2800.) * (.6 + .4 * bow) * (.6 + .6 * force));
               return wood.low * bow * force * .25;
             }),
        0, 1);
  }
  return sum;
}
