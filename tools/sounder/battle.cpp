// Blows and spells: clear, but soft enough to hear a thousand times.
#include "sound.h"

std::vector<Sound> battle() {
  std::vector<Sound> sounds;
  // Every hit comes in two variants: the plain name, and "_2", a little lower and of other grain.
  const auto hit = [&](const std::string& name, Wave (*make)(uint32_t seed)) {
    // Captures by value, since make is a parameter of hit and is gone when the function is called
    // later.
    sounds.push_back(effect("Battle/hit/" + name, -21, .35, [=] { return make(1); }));
    // Seed 2 changes the grain, and the factor .9 lowers the pitch by almost two semitones.
    sounds.push_back(effect("Battle/hit/" + name + "_2", -21, .35, [=] { return faster(make(2), .9); }));
  };
  // Each layer has a start in seconds, a loudness and a wave. The swish leads, and steel, sparks
  // and tap land together at .035. The steel takes no seed, so the variants differ there by the .9
  // alone.
  hit("sword", [](uint32_t seed) {
    return mix({{0, .3, breeze(.1, 1200, 3600, seed)},
                {.035, .75, steel(680, .6, .85)},
                {.035, .35, crackle(.1, 3800, 90, seed)},
                {.035, .35, tap(170, seed)}});
  });
  hit("blunt", [](uint32_t seed) {
    return mix({{0, .6, drum(125, .22, .8)},
                {0, .9, knock(460, .1, .7)},
                {0, .5, tap(340, seed)},
                {.004, .3, crackle(.1, 1700, 120, seed)}});
  });
  // The flight sinks from 2200 to 900 and still sounds when the arrow strikes at .09.
  hit("arrow", [](uint32_t seed) {
    return mix({{0, .5, breeze(.13, 2200, 900, seed)}, {.09, .9, knock(420, .09, .7)}, {.1, .3, lute(190, .1, .6)}});
  });
  // The embers enter .03 after the flame and the drum: 28 grains over .4 s.
  hit("fire", [](uint32_t seed) {
    return mix({{0, .8, flame(.45, seed)}, {0, .6, drum(120, .22, .7)}, {.03, .35, crackle(.4, 1000, 70, seed)}});
  });
  hit("ice", [](uint32_t seed) {
    return mix({{0, .6, crackle(.35, 2100, 75, seed)}, {0, .7, tap(330, seed)}, {.02, .3, chime(pitch("E6"), 0, .6)}});
  });
  // Three bubbles, each higher than the one before. The seed moves the middle one: 300 in the
  // first variant, and 330 in the second, which the factor .9 brings back to about 297.
  hit("slime", [](uint32_t seed) {
    return mix({{0, .8, bubble(190, .13)},
                {.06, .6, bubble(270 + 30. * seed, .11)},
                {.13, .4, bubble(400, .07)},
                {0, .4, tap(160, seed)}});
  });
  hit("dark", [](uint32_t seed) {
    return mix(
        {{0, .6, breeze(.3, 900, 180, seed)}, {.02, .8, drum(92, .3, .7)}, {.04, .4, viols(pitch("D3"), .12, .8)}});
  });

  // Skills have one variant and so take no seed. The seeds written into the layers below differ,
  // which keeps two noises in one mix from being the same.
  const auto skill = [&](const std::string& name, Wave (*make)()) {
    sounds.push_back(effect("Battle/skill/" + name, -20, .9, make));
  };
  // The next three begin 0.15 s after the third blow of each job, and come to their height when it lands.
  skill("slash", [] {
    // Steel and drum strike at .35, while the breeze is already falling.
    return mix({{0, .7, breeze(.45, 450, 2600, 3)}, {.35, .7, steel(560, .8, .85)}, {.35, .6, drum(105, .35, .7)}});
  });
  skill("fire", [] {
    // The breeze leads up to .5, where the flame breaks out; drum and embers follow within .04.
    return mix({{0, .5, breeze(.6, 300, 1100, 4)},
                {.5, .9, flame(1, 5)},
                {.52, .8, drum(80, .6, .8)},
                {.54, .3, crackle(.8, 900, 50, 6)}});
  });
  skill("charge", [] {  // a string is drawn, and lets go
    // Four notes, .07 apart, climb while the string is drawn. At .3 it lets go: the lute sounds,
    // and a second breeze falls where the first one rose.
    return mix({{0, .5, breeze(.32, 200, 1300, 10)},
                {0, .4, phrase(frame, "D3 E3 G3 A3", .07, .1)},
                {.3, .8, lute(196, .25, .9)},
                {.3, .6, breeze(.35, 3200, 900, 11)},
                {.31, .5, drum(110, .4, .8)}});
  });
  skill("frost", [] {
    // The bells run downwards and the frost breaks at .3, during the run.
    return mix({{0, .4, breeze(.8, 1500, 700, 7)},
                {0, .5, phrase(chime, "E6 D6 A5 G5 D5", .07, 0, .5)},
                {.3, .6, crackle(.7, 1900, 60, 8)},
                {.3, .4, tap(280, 9)}});
  });
  skill("heal", [] {
    // The viols hold a chord under the harp. Its six notes, .09 apart from .05 on, reach the last
    // at .5, just as the chimes come in.
    return mix({{0, .4, phrase(viols, "D4 A4 D5", 0, .9)},
                {.05, .7, phrase(harp, "D4 A4 D5 E5 A5 D6", .09)},
                {.5, .4, phrase(chime, "A5 D6", .14, 0, .5)}});
  });
  skill("thunder", [] {
    // The crack is 32 grains within .12 s; the rumble rolls on for more than a second after it.
    return mix({{0, .9, crackle(.12, 2600, 260, 11)}, {.01, .8, rumble(1.1, 260, 12)}, {0, .7, drum(75, .5, .9)}});
  });
  skill("quake", [] {
    return mix({{0, .7, drum(70, .6, 1)}, {0, .7, rumble(.8, 380, 13)}, {.03, .6, crackle(.5, 900, 60, 14)}});
  });
  // Two gusts, one rising and one falling, overlap from .2 to .5.
  skill("wind", [] { return mix({{0, .8, breeze(.5, 500, 2600, 15)}, {.2, .6, breeze(.5, 2200, 600, 16)}}); });
  skill("roar", [] { return mix({{0, .9, voice({{'a', .8, 130, 70, .6}}, .6)}, {0, .6, rumble(.9, 220, 17)}}); });
  skill("bless", [] {  // shields and strength
    // Harp and chimes both climb, the opposite of the curse below, where breeze and viols sink.
    return mix({{0, .6, phrase(harp, "D4 A4 D5 A5", .05)}, {.12, .4, phrase(chime, "D6 A6", .09, 0, .5)}});
  });
  skill("curse", [] { return mix({{0, .5, breeze(.5, 1300, 300, 18)}, {0, .7, phrase(viols, "A3 G3 E3", .12, .2)}}); });
  return sounds;
}
