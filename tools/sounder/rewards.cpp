// What the journal gives: coins, stars, pages filled, and a name that grows.
#include "sound.h"

namespace {

// Lays the coins into one strip, .055 apart with a small scatter. The added .01 keeps the first
// from starting before zero: a roll of -1 gives .01 - .01 = 0. Each coin takes its rolls in the
// order time, force, pitch; another order would turn the same seed into another handful.
Wave coins(int count, uint32_t seed) {
  Dice dice(seed);
  Wave strip;
  for (int coin = 0; coin < count; ++coin) {
    const double when = .055 * coin + .01 * dice.roll() + .01, force = .5 + .2 * dice.roll();
    // clink() ignores its second number, so 0 will do.
    lay(strip, clink(1500 + 350 * dice.roll(), 0, force), when, 1);
  }
  return strip;
}

}  // namespace

// Only lists recipes; the waves are made when main calls a maker. Its workers do so in several
// threads at once, so the makers capture nothing and build everything they need themselves. The
// gains in a mix just weigh its parts against each other, since level() later sets the loudness of
// the whole.
std::vector<Sound> rewards() {
  // Targets in LUFS, 2 dB apart: one step is about 1.26 times the amplitude.
  constexpr double plain = -22, bright = -20, grand = -18;
  // The seeds of the taps, leaves and quills all differ, so that no two of them share their noise.
  return {
      effect("system/item_buy", plain, .3,
             [] {
               // The fourth coin falls near 3 * .055 + .01 = .175, so the tap and the leaf at .2
               // close the purchase just after it.
               return mix({{0, .5, coins(4, 1)}, {.2, .7, tap(200, 2)}, {.2, .3, leaf(.12, 3)}});
             }),
      effect("system/no_money", plain, .3,
             [] {  // an empty purse on a table
               // The second knock is lower and longer than the first, and the lute falls together
               // with it.
               return mix({{0, .8, knock(230, .12, .6)},
                           {.13, .8, knock(190, .16, .6)},
                           {.13, .4, lute(pitch("D3"), .12, .5)}});
             }),
      effect(
          "system/reward_get", bright, 1,
          [] {
            // The fifth harp note starts at 4 * .06 = .24, and the chimes take over right behind
            // it at .26.
            return mix({{0, .7, phrase(harp, "D4 A4 D5 G5 A5", .06)}, {.26, .5, phrase(chime, "A5 D6", .09, 0, .5)}});
          }),
      effect("system/reward_saodang", bright, 1,
             [] {  // many at once
               // Seven coins from .1 reach about .1 + 6 * .055 + .01 = .44, so the chime at .42
               // rings among the last of them.
               return mix({{0, .7, phrase(harp, "D4 E4 G4 A4 D5 E5 G5 A5", .05)},
                           {.1, .3, coins(7, 6)},
                           {.42, .5, chime(pitch("D6"), 0, .5)}});
             }),
      effect("system/quest_count", plain, .4,
             [] {  // a tick in the margin
               // A stroke of quill() begins every .11 seconds and fills half of that time, so .16
               // holds two strokes, and the marimba lands in the second.
               return mix({{0, .4, quill(.16, 7)}, {.12, .7, marimba(pitch("A5"), 0, .5)}});
             }),
      effect("system/quest_sucess", bright, 1,
             [] {
               // The third chime comes at .1 + 2 * .12 = .34, just where the harp joins it.
               return mix({{0, .3, quill(.2, 8)},
                           {.1, .6, phrase(chime, "G5 A5 D6", .12, 0, .6)},
                           {.34, .5, phrase(harp, "D4 A4 D5", .02)}});
             }),
      effect("system/quest_complete", bright, 1.3,
             [] {  // the seal under a finished page
               // The chimes start at .16, .27, .38 and .49; harp and viols wait for the last one.
               // Change the step of .11 and their .49 has to move too.
               return mix({{0, .8, tap(170, 9)},
                           {.02, .4, drum(95, .5, .6)},
                           {.16, .6, phrase(chime, "D5 G5 A5 D6", .11, 0, .6)},
                           {.49, .6, phrase(harp, "D4 A4 D5 A5", .03)},
                           {.49, .25, phrase(viols, "D4 A4", 0, .7)}});
             }),
      effect("system/dun_star", bright, 1,
             [] {
               return mix(
                   {{0, .8, tap(220, 10)}, {0, .5, bronze(pitch("A5"), 0, .5)}, {.05, .3, chime(pitch("D6"), 0, .4)}});
             }),
      effect("system/dun_complete1", plain, .5,
             [] {
               return mix({{0, .5, leaf(.12, 11)}, {.04, .8, phrase(marimba, "D5 A5", .05)}});
             }),
      effect("system/dun_complete2", grand, 1.5,
             [] {
               // The horn climbs in steps of .16, and everything meets on the chord at .5. Horn,
               // drum and harp share that start, so move them together.
               return mix({{0, .7, drum(85, .8, .7)},
                           {0, .6, phrase(horn, "A4 D5", .16, .2)},
                           {.32, .6, phrase(horn, "E5", .16, .2)},
                           {.5, .8, phrase(horn, "D4 A4 D5", 0, 1.1)},
                           {.5, .7, drum(85, 1, .8)},
                           {.5, .5, phrase(harp, "D4 A4 D5 A5 D6", .05)}});
             }),

      effect("system/char_levelup", grand, 1.6,
             [] {
               // The ninth harp note falls at 8 * .045 = .36, where horn and drum come in; a note
               // more or less would shift that meeting.
               return mix({{0, .5, phrase(harp, "D4 E4 G4 A4 D5 E5 G5 A5 D6", .045)},
                           {.36, .8, phrase(horn, "D4 A4 D5", 0, 1.2)},
                           {.36, .8, drum(85, 1, .8)},
                           {.42, .5, phrase(chime, "D5 A5 D6 E6", .1, 0, .6)}});
             }),
      effect("system/sys_levelup", bright, 1,
             [] {
               return mix({{0, .6, phrase(harp, "A4 D5 E5 A5", .06)},
                           {.2, .6, phrase(horn, "A4 D5", 0, .6)},
                           {.2, .5, drum(95, .6, .6)},
                           {.24, .4, chime(pitch("D6"), 0, .5)}});
             }),
      effect("system/job_up", grand, 1.8,
             [] {  // a new calling: the whole band stands up
               // Three steps of .24 lead to the chord at .72. The horn notes last .28, longer than
               // a step, so they flow into each other.
               return mix({{0, .7, phrase(horn, "D4 G4 A4", .24, .28)},
                           {0, .4, phrase(drum, "D2 D2 D2", .24, .4)},
                           {.72, .9, phrase(horn, "D4 A4 D5", 0, 1.5)},
                           {.72, .4, phrase(viols, "D4 A4 D5 A5", 0, 1.5)},
                           {.72, .9, drum(80, 1.2, .9)},
                           {.8, .5, phrase(chime, "D5 A5 D6 E6 A5 D6", .14, 0, .6)}});
             }),
      effect("system/sys_status_wiz_up", plain, 1,
             [] {
               return mix({{0, .4, breeze(.7, 350, 1300, 12)}, {.05, .6, phrase(harp, "D5 E5 G5 A5 D6", .07)}});
             }),
      effect("system/sys_equipreinforce_jihuo", bright, 1.2,
             [] {  // a rune wakes up
               return mix({{0, .4, breeze(.5, 300, 1100, 13)},
                           {.28, .7, bronze(pitch("D5"), 0, .6)},
                           {.34, .5, phrase(chime, "A5 D6", .09, 0, .5)}});
             }),
      effect("system/sys_equipreinforce_jinjie", grand, 1.4,
             [] {
               // The run on the harp ends with a note at .1 + 5 * .06 = .4, shortly before drum
               // and bell strike together at .45.
               return mix({{0, .5, breeze(.6, 250, 1000, 14)},
                           {.1, .5, phrase(harp, "D4 G4 A4 D5 G5 A5", .06)},
                           {.45, .8, drum(90, .9, .8)},
                           {.45, .7, bronze(pitch("A4"), 0, .7)},
                           {.52, .5, phrase(chime, "D5 A5 D6", .1, 0, .6)}});
             }),
      effect("system/sys_reinforce_success", bright, 1,
             [] {
               return mix({{0, .6, clink(640, 0, .8)},
                           {0, .7, tap(210, 15)},
                           {.16, .7, phrase(chime, "D5 A5 D6", .08, 0, .6)}});
             }),
      effect("system/forge_loop", plain, .5,
             [] {  // three blows
               Wave blows;
               // The blows fall at 0, .2 and .4, rise from 590 over 615 to 640 hertz and grow from
               // .8 to 1. Each tap gets its own seed, 16 to 18, so 19 is the next free one.
               for (int blow = 0; blow < 3; ++blow)
                 lay(blows, mix({{0, .45, clink(590 + 25 * blow, 0, .7)}, {0, .8, tap(190, 16 + blow)}}), .2 * blow,
                     .8 + .1 * blow);
               return blows;
             }),
      effect("system/forge_sucess", bright, 1.2,
             [] {
               return mix({{0, .8, bronze(pitch("D5"), 0, .7)},
                           {0, .5, tap(200, 19)},
                           {.07, .6, phrase(harp, "D4 A4 D5 A5", .06)}});
             }),
      effect("system/card_starup", bright, 1.3,
             [] {
               // Six chimes in steps of .09 fill the time up to .54, where the viols enter as if
               // on a seventh step.
               return mix({{0, .6, phrase(chime, "D5 E5 G5 A5 D6 E6", .09, 0, .5)},
                           {0, .4, breeze(1.1, 300, 1400, 20)},
                           {.54, .5, phrase(viols, "D4 A4", 0, .7)}});
             }),

      effect("system/pet_get", bright, .8,
             [] {  // somebody small is pleased
               // Four marimba notes of .11 each end at .44, and there the voice answers with the
               // harp.
               return mix({{0, .7, phrase(marimba, "D5 A5 G5 D6", .11, 0, .6)},
                           {.44, .4, voice({{'u', .09, 620, 900}, {'i', .13, 800, 1050}}, 1.5)},
                           {.44, .4, phrase(harp, "D4 A4 D5", .04)}});
             }),
      effect("system/pet_reward", bright, .8,
             [] {
               return mix({{0, .7, phrase(chime, "A5 D6", .06, 0, .6)}, {0, .5, marimba(pitch("D5"), 0, .6)}});
             }),
      effect("system/pet_chest_start", plain, .5,
             [] {  // something moves in the chest
               Wave chest;
               // The pitch goes round 170, 193 and 216, and the gain grows from .6 to .9. (i > 3)
               // counts as 0 or 1, so the fourth knock is at .33 but the fifth at .44 + .16 = .6:
               // a pause before the last three.
               for (int i = 0; i < 7; ++i)
                 lay(chest, mix({{0, .7, knock(170 + 23 * (i % 3), .12, .6)}, {.02, .2, clink(1300, 0, .4)}}),
                     .11 * i + (i > 3) * .16, .6 + .05 * i);
               return chest;
             }),
      effect("system/pet_chest_open", bright, 1.3,
             [] {
               // Seven harp notes from .2 in steps of .06 leave the next step at .62, and the
               // chime takes it.
               return mix({{0, .7, knock(200, .18, .7)},
                           {.08, .5, leaf(.35, 21)},
                           {.2, .6, phrase(harp, "D4 G4 A4 D5 G5 A5 D6", .06)},
                           {.62, .5, chime(pitch("D6"), 0, .5)}});
             }),
      effect("system/login_titleappear", grand, 2,
             [] {  // ink becomes gold
               // The harp has played its last note at .3 + 5 * .12 = .9 when the bell strikes at
               // 1; the viols lie under both.
               return mix({{0, .5, leaf(.7, 22)},
                           {.1, .4, phrase(viols, "D4 A4 D5", 0, 2)},
                           {.3, .7, phrase(harp, "D4 A4 D5 E5 A5 D6", .12)},
                           {1, .6, bronze(pitch("D5"), 0, .6)},
                           {1.1, .4, phrase(chime, "A5 D6 E6", .16, 0, .5)}});
             }),
  };
}
