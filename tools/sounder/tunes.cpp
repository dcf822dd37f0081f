// The music. Every tune has a part A and a part B, and its end leads into its start.
#include "score.h"

namespace {

// The journal opens: a slow waltz over a bass that walks down.
Clip login() {
  const std::string theme = "F#5:3 E5:1 D5 | E5:4 A4 | D5:3 C#5:1 B4 | C#5:4 A4 |";
  // Both endings grow from the same four bars: this one stops on E over an A chord and asks to go
  // on, the next comes home to D.
  const std::string open = theme + "B4:3 C#5:1 D5 | A4 D5 F#5 | G5:3 F#5:1 E5 | E5:4 - |";
  const std::string close = theme + "G5:3 F#5:1 E5 | F#5:3 E5:1 D5 | E5:3 D5:1 C#5 | D5:6 |";
  const std::string bright =
      "B5:4 A5 | G5:4 D5 | A5:4 F#5 | E5:6 | D5 F#5 B5 | B5:3 A5:1 G5 |"
      "G5:3 F#5:1 E5 | C#5 E5 G5 |";
  // The notes after the slashes make the bass: D, C#, B, A, G, F#. The six bars are left open, so
  // that "Em | A" can lead on or "A | D" can close.
  const std::string walk = "D | A/C# | Bm | F#m/A | G | D/F# |";
  // The chords make four parts of 8 bars, 32 in all, which is where the lines below end. A change
  // in length must be made in both.
  Band band(100, 3, walk + "Em | A |" + walk + "A | D | Bm | G | D | A | Bm | G | Em | A7 |" + walk + "A | D |");
  band.tune(chime, -24, .1, 0, open);
  band.tune(flute, -23, .05, 8, close);
  band.tune(flute, -22, .05, 16, bright);
  // The viols follow the flute's text 12 keys down, which is an octave, and 7 LU softer.
  band.second(viols, -29, .3, 16, bright, -12);
  band.tune(chime, -25, .1, 24, close);
  band.tune(flute, -24, .05, 24, close);
  // Six signs fill one bar of three beats, so the figure starts afresh with every chord.
  band.steps(harp, -27, -.25, 0, 32, "012343");
  band.steps(bass, -28, 0, 0, 32, "r.....");
  band.hold(viols, -33, -.6, 8, 32);
  band.hold(viols, -33, .6, 8, 32);
  band.beat(frame, 130, .4, -37, .2, 16, 32, "X.x.x.");
  return band.finish(2.2, -9);
}

// Market day: a lute, a flute, and feet on the paving.
Clip town() {
  const std::string theme =
      "D5 B4:1 C5:1 D5 G5 | F#5:3 E5:1 D5:4 | E5 G5:1 F#5:1 E5 B4 | C5:3 D5:1 E5:4 |"
      "D5 B4:1 C5:1 D5 G5 | G5:3 F#5:1 E5:4 | C5 B4:1 A4:1 F#4 A4 | G4:6 - |";
  const std::string square =
      "G5:4 E5:4 | F#5:4 D5:4 | E5:4 C5:4 | D5:6 - |"
      "C5:3 D5:1 E5 A5 | G5:4 D5:4 | E5:3 F#5:1 G5 E5 | A5:3 G5:1 F#5 E5 |";
  // "Am D" gives each chord two beats of the seventh bar. The theme turns with them: C5 B4 A4 over
  // the first, F#4 A4 over the second.
  const std::string round = "G | D/F# | Em | C | G/B | C | Am D | G |";
  Band band(100, 4, round + "Em | Bm | C | G/B | Am | G/B | C | D |" + round);
  band.tune(lute, -23, .15, 0, theme);
  band.tune(flute, -23, -.15, 8, square);
  band.second(lute, -29, .3, 8, square);
  band.tune(flute, -23, -.15, 16, theme);
  band.second(chime, -29, .25, 16, theme);
  band.steps(lute, -28, -.4, 0, 24, "..1234..");
  band.steps(harp, -29, .45, 8, 24, "0.2.3.2.");
  band.steps(bass, -26, 0, 0, 24, "r..rf...");
  band.hold(viols, -34, -.6, 8, 24);
  band.hold(viols, -34, .6, 8, 24);
  // Sixteen signs span two bars; the second differs from the first by one soft stroke near its
  // end.
  band.beat(frame, 120, .35, -33, .1, 0, 24, "X..xX...X..xX.x.");
  // The loud signs fall on beats 2 and 4, between the strong beats of the frame drum.
  band.beat(shaker, 5200, .09, -41, .4, 8, 24, "x.Xxx.Xx");
  return band.finish(1.4, -11);
}

// The open road: three uneven steps to a bar, and a call that climbs.
Clip field() {
  // The lengths 3, 3 and 2 make up the 8 half beats of a bar. The bass's "r..r..f." and the frame
  // drum's "x..X..X." below keep the same steps, so they should change together.
  const std::string call = "A4:3 C5:3 F5 | G5:4 D5:4 | B4:3 E5:3 G5 | A5:4 E5:4 |";
  const std::string theme = call + "A5:3 G5:3 F5 | G5:3 F5:3 D5 | E5:6 D5 | C5:6 - |";
  const std::string hills =
      "E5:6 D5 | B4:4 G4:4 | A4 C5 F5:4 | E5:4 G5:4 | A5:6 G5 | F5:4 C5:4 |"
      "B4:3 C5:1 D5 F5 | E5:4 C5:4 |";
  const std::string road = "F | G | Em | Am | F | G | C | C |";
  Band band(112, 4, road + road + "Am | Em | F | C/E | Dm | F | G | C |");
  band.tune(flute, -23, .1, 0, theme);
  // Horn and flute share the theme an octave apart, and the flute gives way by 2 LU against its
  // first round.
  band.tune(horn, -24, -.15, 8, theme, -12);
  band.tune(flute, -25, .15, 8, theme);
  band.tune(lute, -23, .1, 16, hills);
  band.second(flute, -29, -.2, 16, hills);
  band.steps(lute, -27, -.4, 0, 24, "0.12.13.");
  band.steps(harp, -29, .4, 8, 24, "01234321");
  band.steps(bass, -26, 0, 0, 24, "r..r..f.");
  band.hold(viols, -32, -.6, 0, 24);
  band.hold(viols, -32, .6, 0, 24);
  band.beat(drum, 82, .6, -32, 0, 0, 24, "X.....x.");
  band.beat(frame, 165, .3, -35, -.25, 8, 24, "x..X..X.");
  band.beat(shaker, 4800, .09, -41, .4, 0, 24, "XxxXxxXx");
  return band.finish(1.6, -10);
}

// Below the hill: wood that drips, a long echo, and one warm glimpse of light.
Clip cave() {
  const std::string drip =
      "D5:3 E5:1 F5:4 | D5:4 B4:4 | A4:3 C5:1 D5:4 | E5:4 C5 G4 |"
      "D5:3 E5:1 F5:4 | G5:4 D5:4 | F5:4 D5:4 | E5:6 - |";
  const std::string light =
      "C5:4 F5:4 | G5:6 E5 | F5:3 E5:1 D5:4 | E5:6 C5 |"
      "D5:4 F5:4 | C5:6 A4 | Bb4:3 C5:1 D5:4 | E5:4 C#5:4 |";
  // "G/D" keeps the D in the bass, so the ground stays still for three bars while the chord above
  // it changes. The last A, with C#5 in the tune, pulls back to the D of the first bar.
  Band band(72, 4, "Dm | G/D | Dm | C | Dm | G/D | Bb | A | F | C/E | Dm | Am | Bb | F/A | Gm | A |");
  band.tune(marimba, -24, .15, 0, drip);
  band.tune(flute, -25, -.1, 8, light);
  band.second(chime, -31, .3, 8, light);
  band.steps(harp, -28, -.3, 0, 16, "0.1.3.2.");
  band.steps(bass, -28, 0, 0, 16, "r.......");
  band.hold(viols, -31, -.6, 0, 16, -12);
  band.hold(viols, -31, .6, 0, 16);
  // The soft stroke on the last half beat of two bars leads into the next loud one, also across
  // the loop.
  band.beat(drum, 70, 1, -33, 0, 0, 16, "X..............x");
  // `beat` wants hertz and doesn't follow the chords, so the drips stay on D and A throughout.
  // Their signs never meet those of the line below, and the two sides answer each other.
  band.beat(marimba, pitch("D6"), .4, -40, -.6, 0, 16, ".....x.....................x....");
  band.beat(marimba, pitch("A5"), .4, -40, .6, 0, 16, "..............x.......x.........");
  // This is the longest echo of all the tunes, and the one closest to its band in loudness.
  return band.finish(3.6, -6);
}

// The great beast: drums that march, never shout, and a horn that stands up to them.
Clip boss() {
  const std::string stand =
      "A4 D5:4 E5 | F5:3 E5:1 D5:4 | D5 F5:4 D5 | E5:3 D5:1 C5:4 |"
      "A4 D5:4 E5 | F5:3 G5:1 A5:4 | Bb5:3 A5:1 G5 D5 | C#5:4 E5:4 |";
  const std::string hope =
      "A4:3 Bb4:1 C5:4 | E5:3 D5:1 C5:4 | D5:3 C5:1 Bb4:4 | A4:6 - |"
      "D5:3 C5:1 D5 F5 | C5:4 F5:4 | G5:3 F5:1 D5 Bb4 | A4 C#5 E5:4 |";
  // The march ends on A, which leads back to Dm, whether the next round follows or the loop starts
  // over.
  const std::string march = "Dm | Dm | Bb | C | Dm | Dm | Gm | A |";
  Band band(126, 4, march + march + "F | C | Gm | Dm | Bb | F/A | Gm | A |" + march);
  band.tune(horn, -23, -.1, 0, stand, -12);
  band.tune(horn, -23, -.1, 8, stand, -12);
  band.second(horn, -28, .25, 8, stand, -12);
  band.tune(flute, -24, .1, 16, hope);
  band.second(viols, -28, -.2, 16, hope);
  band.tune(horn, -23, -.1, 24, stand, -12);
  // The viols play at the written pitch, an octave above the horn, so the last part is the
  // fullest.
  band.tune(viols, -26, .2, 24, stand);
  band.steps(lute, -27, -.4, 0, 32, "02124212");
  band.steps(bass, -25, 0, 0, 32, "rrfror.f");
  band.hold(viols, -30, -.6, 0, 32);
  band.hold(viols, -30, .6, 0, 32);
  band.beat(drum, 74, .7, -28, 0, 0, 32, "X..xX.x.X..xX.xx");
  // Its loud strokes fall on beats 2 and 4, those of the drum above on 1 and 3, so they interlock.
  band.beat(frame, 150, .3, -33, .25, 0, 32, "..X...X...X..xX.");
  band.beat(shaker, 4600, .08, -40, -.4, 8, 32, "XxxxXxxx");
  return band.finish(1.7, -11);
}

// Thunder beyond the hills, to lie under other music. It lulls where the loop begins anew.
Clip storm() {
  // Nothing may reach past these 16 seconds, for `lay` would lengthen the strip and move the
  // loop's seam. The last gust ends at 12 + 4 and the last rumble at 11 + 5, both exactly 16.
  Clip clip{Wave(16 * rate), {}, true};
  Dice dice(5);
  for (int gust = 0; gust < 13; ++gust) {
    // This roll has a line of its own because C++ leaves open which argument of a call is worked
    // out first; two rolls in one call could swap.
    const double to = 420 + 120 * dice.roll();
    // Gusts of 4 seconds start one second apart, so up to four overlap, but just one sounds in the
    // first and the last second.
    lay(clip.left, breeze(4, 260 + 80 * dice.roll(), to, 70 + gust), gust, .16);
  }
  lay(clip.left, rumble(5, 150, 3), 1, 1);
  lay(clip.left, rumble(3.5, 210, 4), 7, .6);
  lay(clip.left, rumble(5, 120, 6), 11, .9);
  return clip;
}

}  // namespace

std::vector<Sound> tunes() {
  return {{"BGM/Login", -21, login}, {"BGM/Town", -21, town}, {"BGM/Field", -21, field},
          {"BGM/Cave", -21, cave},   {"BGM/Boss", -21, boss}, {"BGM/WonderLand_leisheng", -14, storm}};
}
