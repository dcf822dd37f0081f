// Struck wood.
#include "sound.h"

// A tuned bar over a tube, hit with a soft mallet.
Wave marimba(double hertz, double, double force) {
  const double last = 1.1 * std::pow(262 / hertz, .5);
  return ring(hertz, {{1, .8 * force, last},
                      {1.001, .15 * force, last * 1.5},
                      {3.93, .2 * force * force, last * .25},
                      {9.2, .08 * force * force, .06},
                      {.37, .12 * force, .05}});
}

// A block, a board, a table top: the longer, the more hollow.
Wave knock(double hertz, double seconds, double force) {
  return ring(hertz, {{1, .6 * force, seconds},
                      {1.62, .35 * force, seconds * .7},
                      {2.41, .2 * force, seconds * .5},
                      {3.74, .1 * force, seconds * .3},
                      {.48, .3 * force, seconds * .8}});
}
