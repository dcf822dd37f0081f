// What happens around the player: warnings, weather, the crowd, and people who speak.
#include "sound.h"

std::vector<Sound> scenes() {
  // The same three steps of loudness as in rewards(), so that sounds from both lists sit side by
  // side.
  constexpr double plain = -22, bright = -20, grand = -18;
  // The guide and the shopkeepers murmur: the words stand on the screen.
  const auto speak = [](std::string name, double lufs, double size, std::vector<Syllable> syllables) {
    // The maker runs long after speak() has returned, so [=] has to copy the syllables and the
    // size; references would point to parameters that are gone.
    return effect(name, lufs, .3, [=] { return voice(syllables, size); });
  };
  return {
      effect("system/boss_waring1", grand, 1.8,
             [] {  // far drums, and a horn that knows what comes
               // The first horn call lasts .8 and horn() adds .12, so from .1 it sounds until 1.02
               // and reaches into the second call at 1, which adds the octave. D3 and E3 in the
               // viols rub against each other underneath.
               return mix({{0, .9, drum(70, 1, .9)},
                           {.34, .6, drum(70, .8, .7)},
                           {1, .9, drum(70, 1.2, .9)},
                           {.1, .6, phrase(horn, "D3 A3", 0, .8)},
                           {1, .8, phrase(horn, "D3 A3 D4", 0, 1.2)},
                           {0, .3, phrase(viols, "D3 E3", 0, 2)}});
             }),
      effect("system/sys_pinch", plain, .8,
             [] {  // a heart that beats faster
               Wave heart;
               // The gaps between the beats are .46, .4 and .34, each .06 shorter than the one
               // before. Within a beat the second stroke follows after .13, lower and softer.
               for (const double at : {0., .46, .86, 1.2})
                 lay(heart, mix({{0, .8, drum(78, .35, .7)}, {.13, .5, drum(70, .35, .6)}}), at, 1);
               return mix({{0, .8, heart}, {0, .25, phrase(viols, "A3 D4", 0, 1.2)}});
             }),
      effect("system/readygo", bright, .9,
             [] {
               // Three equal knocks count at half seconds, and drum and horn answer at 1.5, on the
               // fourth count. The even spacing is what lets a player foresee the start.
               return mix({{0, .7, knock(390, .15, .7)},
                           {.5, .7, knock(390, .15, .7)},
                           {1, .7, knock(390, .15, .7)},
                           {1.5, .9, drum(85, .9, .9)},
                           {1.5, .7, phrase(horn, "D4 A4 D5", 0, .6)}});
             }),
      effect("system/jjc_chongfeng", bright, 1,
             [] {  // forward!
               // The fourth short horn note falls at 3 * .13 = .39, and the held chord starts with
               // it. The drum goes on with the same step to 6 * .13 = .78.
               return mix({{0, .8, phrase(horn, "A4 A4 A4 D5", .13, .14)},
                           {.39, .7, phrase(horn, "A4 D5", 0, .7)},
                           {0, .6, phrase(drum, "D2 D2 D2 D2 D2 D2 D2", .13, .3)}});
             }),
      effect(
          "system/jjc_huanhu", bright, 1,
          [] {  // the crowd cheers
            Wave hands;
            // One set of dice serves all the claps. Made anew inside the loop, it would give each
            // clap the same time, force and pitch.
            Dice dice(31);
            for (int clap = 0; clap < 150; ++clap) {
              // Rolls from -1 to 1 spread the claps from .1 to 2.3, densely enough to blur into
              // applause; no clap may come out before zero.
              const double when = 1.2 + 1.1 * dice.roll(), force = .5 + .2 * dice.roll();
              // shaker() seeds its noise from hertz and force, so rolling both also varies the
              // grain of the claps and not only their pitch.
              lay(hands, shaker(1300 + 400 * dice.roll(), .035, force), when, 1);
            }
            return mix({{0, .8, crowd({{'e', .25, 190, 260, .2}, {'a', .9, 260, 200, .25}}, 36, .5)}, {0, .4, hands}});
          }),
      effect("system/jjc_xusheng", plain, 1,
             [] {  // and sighs
               return crowd({{'u', .3, 200, 190, .3}, {'u', 1, 190, 120, .35}}, 28, .3);
             }),
      effect("system/wind", plain, 1.2,
             [] {
               // The second gust sets in at 1.2, while the first still blows, so that the wind
               // doesn't drop between them.
               return mix({{0, .6, breeze(2.6, 300, 620, 32)},
                           {1.2, .7, breeze(2.8, 520, 260, 33)},
                           {.3, .3, breeze(3, 900, 700, 34)}});
             }),
      effect(
          "system/boom_shot", bright, 1,
          [] {
            return mix({{0, .9, drum(75, .8, .9)}, {0, .6, rumble(.9, 320, 35)}, {.05, .3, crackle(.7, 900, 50, 36)}});
          }),

      effect("New_Skill/skl_1015_bomb", bright, 1.2,
             [] {
               // This is the lowest drum in the list. drum() starts at one and a half times its
               // pitch, so the blow sinks from 93 to 62 hertz within a moment.
               return mix({{0, .9, drum(62, 1.1, .9)}, {0, .8, rumble(1.4, 260, 37)}, {.08, .4, flame(1, 38)}});
             }),
      effect("New_Skill/eff_lightning_01", bright, 1.5,
             [] {
               // The crack comes at once, the rumble .04 and the drum .06 later, so its sharp
               // start stays clear of the low sounds.
               return mix({{0, .7, crackle(.35, 1500, 160, 39)},
                           {.04, .8, rumble(1.8, 420, 40)},
                           {.06, .5, drum(80, .8, .7)}});
             }),
      effect("New_Skill/eff_1016_smoke", plain, .5,
             [] {
               return mix({{0, .7, breeze(.7, 900, 300, 41)}, {0, .5, bubble(180, .14)}});
             }),

      speak("voice/voice_wiz_m_atk_long_1", bright, 1, {{'e', .09, 150, 185, .2}, {'a', .42, 215, 150, .22}}),
      speak("voice/voice_m_skl_cast_3", bright, .97,
            {{'o', .14, 125, 150, .15}, {'a', .12, 165, 185, .2}, {'a', .36, 205, 140, .22}}),
      speak("voice/voice_scr_f_atk_long_1", bright, 1.16, {{'i', .08, 290, 350, .15}, {'a', .38, 400, 290, .2}}),
      speak("voice_npc/ZhuBaoSR_xiao", plain, 1.15,
            {{'e', .1, 330, 300, .3, .05},
             {'e', .1, 350, 305, .3, .05},
             {'e', .1, 325, 285, .3, .05},
             {'e', .16, 300, 245, .35}}),
      speak("voice_npc/ZhuBaoSR_tanqi", plain, 1.13, {{'a', .2, 270, 285, .5}, {'a', .65, 280, 185, .7}}),
      speak("voice_npc/ZhuangShiPSR_xiao", plain, .98,
            {{'o', .12, 150, 135, .3, .06}, {'o', .12, 158, 135, .3, .06}, {'o', .2, 145, 108, .35}}),
      speak("voice_npc/ZhuangShiPSR_qin", plain, .98,
            {{'m', .2, 135, 165, .1}, {'u', .1, 175, 185, .1}, {'a', .26, 180, 135, .2}}),
      speak("guide/200", plain, 1.15,
            {{'m', .12, 240, 260},
             {'e', .14, 280, 260},
             {'o', .12, 250, 240, .1, .03},
             {'a', .15, 265, 300},
             {'i', .24, 310, 250}}),
      speak("guide/1060", plain, 1.15,
            {{'o', .13, 250, 290},
             {'i', .12, 300, 280, .1, .04},
             {'a', .13, 260, 250},
             {'m', .1, 245, 240},
             {'e', .25, 255, 215}}),
      speak("guide/1080", plain, 1.15,
            {{'e', .12, 270, 290},
             {'a', .13, 295, 270},
             {'u', .12, 260, 250, .1, .05},
             {'o', .14, 260, 290},
             {'a', .26, 300, 340}}),
  };
}
