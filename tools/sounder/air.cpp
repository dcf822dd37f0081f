// Wind, fire, ice and water.
#include <algorithm>

#include "sound.h"

// The band glides by equal ratios, as the ear hears pitch: from 1200 to 3600 it is near 2078
// halfway. Both ends must be above zero. Rise and fall, .45 and .55, fill the whole length.
Wave breeze(double seconds, double from, double to, uint32_t seed) {
  Dice dice(seed);
  Filter air, soft;
  return make(seconds, [&](double t) {
    const double part = t / seconds;
    air.run(dice.roll(), from * std::pow(to / from, part), 1.6);
    soft.run(air.band, 4500);
    return soft.low * swell(t, seconds, seconds * .45, seconds * .55);
  });
}

// A flame breathes; its roar sinks as it dies down.
Wave flame(double seconds, uint32_t seed) {
  // A second seed keeps the gusts from following the same rolls as the roar.
  Dice dice(seed), gusts(seed + 1);
  Filter roar, flicker;
  return make(seconds, [&](double t) {
    flicker.run(gusts.roll(), 14);
    // Sinks from 1200 to about 345 at the end.
    roar.run(dice.roll(), 300 + 900 * std::exp(-3 * t / seconds), .8);
    return roar.low * (.6 + 8 * std::abs(flicker.low)) * swell(t, seconds, .03, seconds * .8);
  });
}

// Small grains that burst by chance: embers when low, frost when high.
Wave crackle(double seconds, double hertz, double density, uint32_t seed) {
  // A density of 90 over .1 s gives nine grains.
  Dice dice(seed);
  Wave strip(size_t(seconds * rate));
  for (int grain = 0; grain < density * seconds; ++grain) {
    // With rolls from -1 to 1, the power of 1.5 crowds the grains towards the start. The .08
    // leaves room for the last one to ring out, so seconds must be greater than that.
    const double when = std::pow(.5 + .5 * dice.roll(), 1.5) * (seconds - .08);
    const double tone = hertz * std::pow(2, .9 * dice.roll());
    lay(strip, ring(tone, {{1, .5, .05}, {1.7, .3, .03}}), when, (.6 + .4 * dice.roll()) * (1 - .7 * when / seconds));
  }
  return strip;
}

Wave rumble(double seconds, double hertz, uint32_t seed) {
  Dice dice(seed), far(seed + 9);
  Filter earth, roll;
  return make(seconds, [&](double t) {
    roll.run(far.roll(), 5);
    // Starts at 2.2 times hertz and has almost settled on hertz by the end.
    earth.run(dice.roll(), hertz * (1 + 1.2 * std::exp(-5 * t / seconds)), .9);
    return earth.low * (.5 + 14 * std::abs(roll.low)) * swell(t, seconds, .02, seconds * .85);
  });
}

Wave bubble(double hertz, double seconds) {
  double phase = 0;
  return make(seconds, [&](double t) {
    // The phase is summed step by step because the pitch moves: 190 climbs to 399.
    phase += tau * hertz * (1 + 1.1 * t / seconds) / rate;
    return .5 * std::sin(phase) * swell(t, seconds, .006, seconds * .8);
  });
}
