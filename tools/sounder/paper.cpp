// The journal itself: its pages, its leather, and the quill.
#include <algorithm>

#include "sound.h"

// A page that turns: air below, and many small folds that snap above it.
Wave leaf(double seconds, uint32_t seed) {
  Dice dice(seed);
  Filter air, folds;
  double snap = 0;
  return make(seconds, [&](double t) {
    const double part = t / seconds, lift = std::sin(tau / 2 * std::pow(part, .7));
    if (dice.roll() > 1 - .012 * lift) snap = dice.roll();
    snap *= .93;
    air.run(dice.roll(), 500 + 1300 * lift, .9);
    folds.run(snap, 2300 + 900 * part, .8);
    return (.35 * air.band + .9 * folds.band) * lift * swell(t, seconds, .01, seconds * .4);
  });
}

Wave tap(double hertz, uint32_t seed) {
  Dice dice(seed);
  Filter hide;
  const Wave board = ring(hertz, {{1, .5, .07}, {1.7, .25, .045}, {.5, .3, .08}});
  return make(double(board.size()) / rate, [&](double t) {
    hide.run(dice.roll() * std::exp(-t / .006), hertz * 2.5, .8);
    return board[size_t(t * rate + .5)] + .5 * hide.low * swell(t, .08, .0015, .04);
  });
}

// A few strokes of a pen.
Wave quill(double seconds, uint32_t seed) {
  Dice dice(seed);
  Filter nib;
  return make(seconds, [&](double t) {
    const double stroke = std::max(0., std::sin(tau * t / .11));
    nib.run(dice.roll() * stroke, 1700 + 900 * stroke, 2);
    return .4 * nib.band * swell(t, seconds, .01, .05);
  });
}
