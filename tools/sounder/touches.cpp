// What the fingers do: buttons, windows, and things put in their place.
// All tuned effects keep to D, E, G and A, which every tune of the game shares.
#include "sound.h"

// Each entry pairs a name and a loudness with a recipe that runs when its sound is made, not when
// the list is built. A recipe lays its layers by start in seconds and by peak, and `effect` then
// adds the room, whose echo time stands before the recipe. The noises take a seed, and no two
// calls here share one.
std::vector<Sound> touches() {
  constexpr double soft = -25, plain = -22;
  return {
      effect("system/button_click", soft, .2, [] { return tap(330, 1); }),
      effect("system/button_click_2", soft, .25,
             [] {
               // The force of .4 can't set how loud the marimba is, for `mix` brings its peak to
               // .6 anyway; it can only change the shape of the tone.
               return mix({{0, .5, leaf(.14, 2)}, {.015, .6, marimba(pitch("D5"), .1, .4)}});
             }),
      effect("system/button_click_3", soft, .2,
             [] {
               return mix({{0, .8, tap(235, 3)}, {0, .25, knock(520, .06, .5)}});
             }),
      effect("system/button_click_4", soft, .2,
             [] {
               return mix({{0, .5, tap(290, 4)}, {.065, .8, tap(390, 5)}});
             }),
      effect("system/button_click_5", soft, .3,
             [] {
               return mix({{0, .8, tap(360, 6)}, {.01, .3, chime(pitch("A5"), 0, .4)}});
             }),
      effect("system/button_click_6", soft, .2,
             [] {
               return mix({{0, .8, tap(420, 7)}, {.02, .3, leaf(.17, 8)}});
             }),
      effect("system/button_click_big_2", plain, .4,
             [] {
               return mix({{0, .8, tap(210, 9)}, {0, .6, drum(110, .3, .7)}, {.03, .3, knock(480, .1, .6)}});
             }),
      effect("system/button_click_skill_up_ok", plain, .6,
             [] {
               // The notes start at .04, .11 and .18 seconds. They are scaled as one phrase, so
               // they keep their balance with one another.
               return mix({{0, .6, tap(330, 10)}, {.04, .7, phrase(harp, "A4 D5 A5", .07)}});
             }),
      effect("system/button_pick_up", plain, .3,
             [] {
               return mix({{0, .6, knock(430, .08, .6)}, {.03, .5, marimba(pitch("A5"), 0, .6)}});
             }),
      effect("system/pickup", plain, .3,
             [] {
               return mix({{0, .4, leaf(.12, 11)}, {.02, .7, phrase(marimba, "A4 D5", .06)}});
             }),

      effect("system/skill_window_open", plain, .5,
             [] {  // the cover creaks, the pages fall open
               // The second leaf starts at .24, while the first, which is given .38 seconds from
               // .04 on, still runs. The harp's notes fall at .1 and .19, in the midst of the
               // pages.
               return mix({{0, .5, tap(190, 12)},
                           {.04, .7, leaf(.38, 13)},
                           {.24, .3, leaf(.2, 14)},
                           {.1, .3, phrase(harp, "D4 A4", .09)}});
             }),
      effect("system/skill_window_close", plain, .4,
             [] {
               // Tap and drum share the start .17, so they land as one thud, before the .24
               // seconds of the page are over.
               return mix({{0, .5, leaf(.24, 15)}, {.17, .9, tap(160, 16)}, {.17, .4, drum(100, .2, .5)}});
             }),
      effect("system/skill_onopen2", plain, .8,
             [] {
               return mix({{0, .6, leaf(.3, 17)}, {.12, .5, phrase(chime, "A5 D6", .1, 0, .5)}});
             }),
      effect("system/Turn", plain, 1.2,
             [] {  // a whole chapter turns
               // Drum and harp wait until .62, near the end of the leaf's .75 seconds, so the page
               // seems to land on them. The room echoes longest here, for 1.2 seconds.
               return mix({{0, .8, leaf(.75, 18)},
                           {.1, .4, breeze(.9, 300, 900, 19)},
                           {.62, .7, drum(85, .7, .6)},
                           {.62, .4, phrase(harp, "D4 A4 D5", .08)}});
             }),

      effect("system/item_equip", plain, .3,
             [] {  // a strap, a buckle
               return mix({{0, .5, leaf(.12, 20)},
                           {.06, .8, tap(240, 21)},
                           {.13, .3, clink(1250, 0, .6)},
                           {.2, .6, tap(300, 22)}});
             }),
      effect("system/card_equip", plain, .5,
             [] {
               // The chime comes 20 milliseconds after the tap, which leaves the tap's sharp start
               // uncovered.
               return mix({{0, .6, leaf(.16, 23)}, {.12, .9, tap(300, 24)}, {.14, .4, chime(pitch("A5"), 0, .5)}});
             }),
      effect("system/skill_combo_equip", plain, .6,
             [] {
               return mix({{0, .6, knock(390, .09, .6)},
                           {.09, .8, knock(520, .1, .7)},
                           {.11, .4, phrase(chime, "D5 A5", .05, 0, .5)}});
             }),
      effect("system/dun_fanpai", plain, .5,
             [] {  // one card is turned
               // The harp takes no notice of its length, so the 0 does not shorten it: at A4 it
               // rings for about 2.5 seconds.
               return mix({{0, .7, leaf(.2, 25)}, {.15, .8, tap(340, 26)}, {.17, .3, harp(pitch("A4"), 0, .6)}});
             }),
      effect("system/dun_fanpai_start", plain, .4,
             [] {  // the cards are shuffled and dealt
               Wave cards;
               // The shuffle runs from .05 to about .92 seconds. Cards start .033 apart but last
               // .045, so neighbours overlap. `lay` takes a gain and not a peak, so each leaf
               // keeps its own height.
               for (int card = 0; card < 26; ++card) lay(cards, leaf(.045, 200 + card), .05 + .033 * card, .9);
               // Dealing starts at 1.15, after the shuffle has ended, and the sixth card comes at
               // 2.1. Each slide is mixed with its tap first, .08 apart, and the taps climb from
               // 280 to 350 Hz.
               for (int card = 0; card < 6; ++card)
                 lay(cards, mix({{0, .35, leaf(.13, 240 + card)}, {.08, .5, tap(280 + 14 * card, 250 + card)}}),
                     1.15 + .19 * card, 1);
               return cards;
             }),
  };
}
