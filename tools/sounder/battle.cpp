// Blows and spells: clear, but soft enough to hear a thousand times.
#include "sound.h"

std::vector<Sound> battle() {
  std::vector<Sound> sounds;
  // Every hit comes in two variants: the plain name, and "_2", a little lower and of other grain.
  const auto hit = [&](const std::string& name, Wave (*make)(uint32_t seed)) {
    sounds.push_back(effect("Battle/hit/" + name, -21, .35, [=] { return make(1); }));
    sounds.push_back(effect("Battle/hit/" + name + "_2", -21, .35, [=] { return faster(make(2), .9); }));
  };
  hit("sword", [](uint32_t seed) {
    return mix({{0, .5, breeze(.14, 700, 2200, seed)}, {.06, .35, clink(980, 0, .6)}, {.06, .8, tap(210, seed)}});
  });
  hit("blunt", [](uint32_t seed) {
    return mix({{0, .9, drum(115, .25, .8)}, {0, .7, knock(300, .11, .7)}, {0, .5, tap(170, seed)}});
  });
  hit("arrow", [](uint32_t seed) {
    return mix({{0, .5, breeze(.13, 2200, 900, seed)}, {.09, .9, knock(420, .09, .7)}, {.1, .3, lute(190, .1, .6)}});
  });
  hit("fire", [](uint32_t seed) {
    return mix({{0, .8, flame(.45, seed)}, {0, .6, drum(120, .22, .7)}, {.03, .35, crackle(.4, 1000, 70, seed)}});
  });
  hit("ice", [](uint32_t seed) {
    return mix({{0, .6, crackle(.35, 2100, 75, seed)}, {0, .7, tap(330, seed)}, {.02, .3, chime(pitch("E6"), 0, .6)}});
  });
  hit("slime", [](uint32_t seed) {
    return mix({{0, .8, bubble(190, .13)},
                {.06, .6, bubble(270 + 30. * seed, .11)},
                {.13, .4, bubble(400, .07)},
                {0, .4, tap(160, seed)}});
  });

  const auto skill = [&](const std::string& name, Wave (*make)()) {
    sounds.push_back(effect("Battle/skill/" + name, -20, .9, make));
  };
  skill("slash", [] {
    return mix({{0, .8, breeze(.3, 450, 2400, 3)}, {.16, .3, clink(880, 0, .6)}, {.17, .7, drum(105, .35, .7)}});
  });
  skill("fire", [] {
    return mix({{0, .5, breeze(.4, 300, 900, 4)},
                {.25, .9, flame(1.1, 5)},
                {.25, .8, drum(80, .6, .8)},
                {.3, .3, crackle(.9, 900, 50, 6)}});
  });
  skill("frost", [] {
    return mix({{0, .4, breeze(.8, 1500, 700, 7)},
                {0, .5, phrase(chime, "E6 D6 A5 G5 D5", .07, 0, .5)},
                {.3, .6, crackle(.7, 1900, 60, 8)},
                {.3, .4, tap(280, 9)}});
  });
  skill("heal", [] {
    return mix({{0, .4, phrase(viols, "D4 A4 D5", 0, .9)},
                {.05, .7, phrase(harp, "D4 A4 D5 E5 A5 D6", .09)},
                {.5, .4, phrase(chime, "A5 D6", .14, 0, .5)}});
  });
  skill("charge", [] {  // strength gathers, then goes
    return mix({{0, .6, breeze(1, 200, 1300, 10)},
                {0, .5, phrase(frame, "D3 D3 D3 E3 E3 G3 G3 A3", .11, .2)},
                {.92, .9, drum(85, .7, .9)},
                {.92, .5, phrase(horn, "D4 A4", 0, .4)}});
  });
  return sounds;
}
