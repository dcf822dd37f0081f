// Warm skins, and seeds in a gourd.
#include "sound.h"

// A big drum: the tone sinks as the skin comes to rest; the overtones let a phone play it too.
Wave drum(double hertz, double seconds, double force) {
  double phase = 0;
  Dice dice{uint32_t(hertz)};
  Filter felt;
  const Wave skin = ring(hertz, {{1.59, .3 * force, seconds * .5},
                                 {2.14, .24 * force, seconds * .4},
                                 {2.92, .16 * force, seconds * .25},
                                 {4.2, .08 * force, seconds * .15}});
  return make(seconds, [&](double t) {
    phase += tau * hertz * (1 + .5 * std::exp(-t / .03)) / rate;
    felt.run(dice.roll() * std::exp(-t / .012), 900);
    const size_t i = size_t(t * rate + .5);
    return (.8 * force * std::sin(phase) * std::exp(-6.9 * t / seconds) + .5 * force * felt.low +
            (i < skin.size() ? skin[i] : 0)) *
           swell(t, seconds, .001, seconds * .3);
  });
}

// A frame drum under the fingertips.
Wave frame(double hertz, double seconds, double force) {
  Dice dice{uint32_t(hertz * 5)};
  Filter finger;
  const Wave skin = ring(hertz, {{1, .6 * force, seconds},
                                 {1.59, .35 * force, seconds * .7},
                                 {2.3, .2 * force, seconds * .45},
                                 {3.6, .1 * force, seconds * .25}});
  return make(double(skin.size()) / rate, [&](double t) {
    finger.run(dice.roll() * std::exp(-t / .008), 1900, 1);
    return skin[size_t(t * rate + .5)] + .35 * force * finger.band * swell(t, seconds, .001, .02);
  });
}

Wave shaker(double hertz, double seconds, double force) {
  Dice dice{uint32_t(hertz + force * 1000)};
  Filter gourd;
  return make(seconds, [&](double t) {
    gourd.run(dice.roll(), hertz, 1.2);
    return force * .5 * gourd.band * swell(t, seconds, seconds * .3, seconds * .7);
  });
}
