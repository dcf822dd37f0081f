// A wooden flute and a soft horn.
#include <algorithm>

#include "sound.h"

Wave flute(double hertz, double seconds, double force) {
  const double length = seconds + .07;
  Dice dice{uint32_t(hertz * 3 + seconds * 100)};
  Filter air;
  double phase = 0;
  return make(length, [&](double t) {
    const double late = std::clamp((t - .25) / .5, 0., 1.);  // the vibrato comes with time
    const double beat = std::sin(tau * 4.7 * t);
    phase += tau * hertz * (1 + .0035 * late * beat - .012 * std::exp(-t / .018)) / rate;
    const double breath = swell(t, length, .055, .09) * (1 + .08 * late * beat);
    air.run(dice.roll(), hertz * 1.01, 6);
    const double tone = std::sin(phase) + .36 * breath * std::sin(2 * phase) + .2 * breath * std::sin(3 * phase) +
                        .07 * breath * std::sin(4 * phase);
    return force * .5 * breath * (tone + (.1 + .5 * std::exp(-t / .03)) * air.band);
  });
}

// The louder a horn, the more overtones: each of them follows a higher power of the breath.
Wave horn(double hertz, double seconds, double force) {
  const double length = seconds + .12;
  double phase = 0;
  return make(length, [&](double t) {
    phase += tau * hertz * (1 + .0015 * std::sin(tau * 4.3 * t) - .01 * std::exp(-t / .03)) / rate;
    const double swelling = .82 + .18 * std::sin(tau / 2 * std::min(1., t / length));
    const double breath = swell(t, length, .075, .16) * swelling * force;
    const double bright = .47 + .35 * breath;
    double sum = 0, loud = breath;
    for (int k = 1; k <= 12 && k * hertz < 5000; ++k, loud *= bright) sum += loud * std::sin(k * phase);
    return sum * .5;
  });
}
