// Small bells, bronze and coins.
#include "sound.h"

// A music box: nearly a pure tone, with the tick of its tongue.
Wave chime(double hertz, double, double force) {
  const double last = 1.9 * std::pow(523 / hertz, .4);
  return ring(hertz, {{1, .55 * force, last},
                      {1.0015, .25 * force, last * 1.2},
                      {2.0, .2 * force, last * .5},
                      {3.01, .12 * force * force, last * .3},
                      {5.4, .09 * force * force, .16}});
}

// A bell of a town hall, made small: hum, prime, tierce, quint and nominal.
Wave bronze(double hertz, double, double force) {
  const double last = 3 * std::pow(440 / hertz, .5);
  return ring(hertz, {{.5, .3 * force, last * 1.2},
                      {1, .45 * force, last},
                      {1.004, .2 * force, last * .9},
                      {1.19, .08 * force, last * .6},
                      {1.5, .1 * force, last * .5},
                      {2, .3 * force, last * .45},
                      {2.01, .12 * force, last * .4},
                      {3.01, .1 * force * force, last * .25},
                      {4.1, .06 * force * force, last * .15}});
}

// A blade that meets another: a free bar, whose overtones lie far apart and outshine it. Each is double, and beats.
Wave steel(double hertz, double seconds, double force) {
  return ring(hertz, {{1, .22 * force, seconds * .6},
                      {2.756, .42 * force, seconds},
                      {2.771, .26 * force, seconds * .9},
                      {5.404, .4 * force, seconds * .8},
                      {5.437, .24 * force, seconds * .7},
                      {8.933, .26 * force * force, seconds * .45},
                      {13.345, .14 * force * force, seconds * .2}});
}

// Two coins that touch: bright, uneven and soon over.
Wave clink(double hertz, double, double force) {
  return ring(hertz, {{1, .4 * force, .35},
                      {1.48, .3 * force, .28},
                      {2.09, .2 * force, .2},
                      {2.56, .12 * force, .14},
                      {.31, .2 * force, .04}});
}
