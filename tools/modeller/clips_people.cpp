// What people do. See clips.cpp for how a pose is written.
#include "people.h"
using namespace std;

// Fills a figure's clip list with timed poses, each set laid over a base pose. walkClips serves
// plain walkers, with the clips of common and a single blow. playerClips makes a rest and a ready
// pose for the job, hands them to common, has fight add that job's three blows, and goes on with
// clips that walkers do not get. It all passes through add into m.clips in the order of the calls,
// and common counts on that order when it edits the clip it has just added.
static const char* Rest = "ArmR 0 0 4; ArmL 0 0 4; HandR 10 0 0; HandL 10 0 0";
// Appends without looking for a clip of the same name, so walkClips and playerClips on one model
// would leave the common clips there twice. swap is set only for the strides: run, run_std and
// chongfeng.
static void add(Model& m, const char* n, float L, bool loop, vector<Key> k, string base, bool swap = false) {
  m.clips.push_back({n, L, loop, k, base, swap});
}

// `ready` is the pose that fights start from and return to.
static void common(Model& m, string rest, string ready) {
  // The eyes are stated as open once more at 1.9, so that the blink keeps to the .14 s up to 2.04
  // and does not creep in from the start of the loop.
  add(m, "std", 2.4f, true,
      {{0, "Body 0 0 0; Hips@ 0 0 0; Head 0 0 0; Cape 0 0 0; Eyes* 1 1 1; Eyes@ 0 0 0"},
       {1.2f, "Body 2 0 0; Hips@ 0 -.012 0; Head -3 3 0; Cape 5 0 0"},
       {1.9f, "Eyes* 1 1 1; Eyes@ 0 0 0"},
       {1.96f, "Eyes* 1 .1 1; Eyes@ 0 0 .012"},
       {2.04f, "Eyes* 1 1 1; Eyes@ 0 0 0"}},
      rest);
  // Finds the breathing key by its time. The match is exact because both sides are the literal
  // 1.2f; move the key and not this, and the hands quietly stop taking part. It has to come before
  // the next add, while back() is still std.
  for (auto& k : m.clips.back().keys)
    if (k.t == 1.2f) k.pose += "; " + string("HandR 16 0 0; HandL 16 0 0");
  // Takes the hands out again for a caller with its own rest pose; the test compares text, not
  // addresses. Job 'm' rests with HandR at 62, and a key at 16 would drop the hand by 46 degrees
  // at each breath, while from Rest it only goes from 10 to 16. The text repeats the 1.2 key
  // above, so change both together.
  if (rest != Rest) m.clips.back().keys[1].pose = "Body 2 0 0; Hips@ 0 -.012 0; Head -3 3 0; Cape 5 0 0";
  // Starts at -.035, the height the ready poses give the hips, and dips to -.06, so blows that
  // start from ready join it without a jump.
  add(m, "astd", .9f, true,
      {{0, "Hips@ 0 -.035 0"}, {.45f, "Hips@ 0 -.06 0; Body 10 -16 0; Head -2 14 0; Cape 10 0 0"}},
      ready + "; Cape 6 0 0");
  // Only one side's step is written out: the keys stand at 0 and .14, a quarter of the .56 s loop,
  // and swap is set. A new length needs the second key moved with it, to .15 for .6 s.
  add(m, "run", .56f, true,
      {{0,
        "LegR 46 0 0; FootR -10 0 0; LegL -36 0 0; FootL -38 0 0; ArmR -44 0 10; HandR 55 0 0; ArmL 40 0 8; HandL 70 0 "
        "0; Body 11 -12 0; Hips@ 0 -.03 0; Head -6 8 0"},
       {.14f, "LegR 4 0 0; FootR -14 0 0; LegL 26 0 0; FootL -85 0 0; Hips@ 0 .045 0; Body 13 0 0"}},
      "Cape 32 0 0", true);
  add(m, "hit", .36f, false,
      {{.05f,
        "Body -24 14 0; Head 16 -8 0; Hips@ 0 -.03 -.1; ArmR -30 0 50; ArmL 20 0 55; LegR 20 0 0; FootR -12 0 0; Cape "
        "20 0 0; Eyes* 1 .12 1; Eyes@ 0 0 .012"},
       {.16f, "Body -12 8 0; Head 8 0 0; Hips@ 0 -.05 -.07; Eyes* 1 .12 1; Eyes@ 0 0 .012"}},
      ready);
  // The last key sits on the clip's own length, so the figure ends lying down and not back in
  // ready. The hips reach -88, spring up to -80 at .68 and settle again by .82.
  add(m, "dead", 1.1f, false,
      {{.1f,
        "Body -26 10 0; Head -14 0 0; ArmR 40 0 60; ArmL 40 0 60; Hips@ 0 -.02 -.06; Hips 0 0 0; LegR 0 0 4; LegL 0 0 "
        "4; FootR 0 0 0; FootL 0 0 0"},
       {.34f,
        "Hips -34 0 0; Hips@ 0 -.1 -.2; Body -10 0 0; LegR 50 0 6; FootR -60 0 0; LegL 30 0 6; FootL -40 0 0; Eyes* 1 "
        ".12 1; Eyes@ 0 0 .012"},
       {.56f,
        "Hips -88 0 0; Hips@ 0 -.3 -.3; ArmR 110 0 70; ArmL 110 0 70; Body 0 0 0; Head 10 0 0; LegR 34 0 8; LegL 20 0 "
        "8"},
       {.68f, "Hips -80 0 0; Hips@ 0 -.25 -.32; Head -2 0 0; LegR 10 0 10; LegL 12 0 10"},
       {.82f, "Hips -88 0 0; Hips@ 0 -.3 -.32; LegR 4 0 12; FootR -4 0 0; LegL 2 0 12; FootL -4 0 0"},
       {1.1f,
        "Hips -88 0 0; Hips@ 0 -.3 -.32; Body 0 0 0; Head 4 12 0; ArmR 20 0 62; ArmL 16 0 66; HandR 10 0 0; HandL 10 0 "
        "0; LegR 4 0 12; LegL 2 0 12; FootR -4 0 0; FootL -4 0 0; Cape 0 0 0; Eyes* 1 .12 1; Eyes@ 0 0 .012"}},
      ready);
  add(m, "born", .8f, false,
      {{0, "Bip001* .05 .05 .05; Bip001 0 -200 0; Bip001@ 0 .5 0"},
       {.3f,
        "Bip001* .86 1.2 .86; Bip001 0 -20 0; Bip001@ 0 .32 0; ArmR 60 0 80; ArmL 60 0 80; LegR 30 0 8; FootR -60 0 0; "
        "LegL 12 0 8; FootL -50 0 0"},
       {.42f,
        "Bip001* 1.14 .8 1.14; Bip001 0 0 0; Bip001@ 0 0 0; Body 20 0 0; ArmR 20 0 50; ArmL 20 0 50; LegR 0 0 8; FootR "
        "0 0 0; LegL 0 0 8; FootL 0 0 0"},
       {.56f, "Bip001* .95 1.07 .95; Body -6 0 0"},
       {.8f, "Bip001* 1 1 1; Bip001 0 0 0; Bip001@ 0 0 0; Body 0 0 0"}},
      rest);
  // The body leans 10 to one side, 22 forward, 10 to the other side and back up to 8, which makes
  // a circle. The keys are .4 s apart, and so is the way from 1.2 round to the start.
  add(m, "swim", 1.6f, true,  // stunned
      {{0, "Body 16 0 10; Head 14 0 12; Hips 0 0 -4"},
       {.4f, "Body 22 10 0; Head 20 10 0; Hips 0 6 0"},
       {.8f, "Body 16 0 -10; Head 14 0 -12; Hips 0 0 4"},
       {1.2f, "Body 8 -10 0; Head 4 -10 0; Hips 0 -6 0"}},
      "Hips@ 0 -.05 0; LegR 18 0 8; FootR -34 0 0; LegL 20 0 8; FootL -36 0 0; ArmR 14 0 8; ArmL 14 0 8; HandR 16 0 0; "
      "HandL 16 0 0; Eyes* 1.1 .4 1; Eyes@ 0 0 .01");
}
// Adds atk1, atk2 and atk3, based on ready in each case. Only 'k' and 'm' are tested, so another
// letter gets the crossbow set.
static void fight(Model& m, char job, string ready) {
  if (job == 'k') {
    add(m, "atk1", .65f, false,
        {{.16f,
          "Dummy_WeaponR -20 0 0; Body -6 -48 0; ArmR 120 0 62; HandR 75 0 0; ArmL 45 0 20; Hips@ 0 -.02 -.07; LegR "
          "-22 0 6; LegL 24 0 6; Head 0 34 0"},
         {.26f,
          "Dummy_WeaponR 66 0 0; Body 20 46 0; ArmR 74 -26 10; HandR 4 0 0; ArmL -40 0 34; Hips@ 0 -.08 .16; LegR -34 "
          "0 4; LegL 42 0 4; FootL -38 0 0; Head -6 -34 0; Cape 30 0 0"},
         {.38f,
          "Dummy_WeaponR 74 0 0; Body 22 56 0; ArmR 40 -48 0; HandR 10 0 0; Hips@ 0 -.09 .17; LegL 42 0 4; FootL -40 0 "
          "0"}},
        ready);
    // Answers atk1: that one leaves the body turned to 56, and this winds up at 52 before it
    // swings across to -44.
    add(m, "atk2", .65f, false,
        {{.14f,
          "Dummy_WeaponR 60 0 0; Body 14 52 0; ArmR 40 -62 0; HandR 40 0 0; Hips@ 0 -.08 0; Head 0 -36 0; ArmL 20 0 "
          "30"},
         {.26f,
          "Dummy_WeaponR 50 0 0; Body -8 -44 -6; ArmR 110 40 40; HandR 5 0 0; Hips@ 0 .02 .1; ArmL -30 0 40; LegL 30 0 "
          "4; LegR -26 0 4; Head 4 32 0; Cape 26 0 0"},
         {.39f, "Dummy_WeaponR 30 0 0; Body -10 -54 -6; ArmR 125 52 50; Hips@ 0 0 .1"}},
        ready);
    // Turns once in the air, and the last key stays at 360: that faces the same way as 0, but a 0
    // there would spin the figure back. The leap is .62 high at .34 and down by .54, .28 ahead,
    // which the last key takes back.
    add(m, "atk3", .85f, false,
        {{.16f,
          "Hips@ 0 -.13 -.06; Body 26 -20 0; ArmR -50 0 30; ArmL -40 0 30; LegR 42 0 8; FootR -80 0 0; LegL 48 0 8; "
          "FootL -84 0 0; Head -16 10 0; Bip001 0 0 0; Bip001@ 0 0 0"},
         {.34f,
          "Hips@ 0 0 0; Bip001@ 0 .62 .1; Bip001 0 180 0; Body -26 0 0; ArmR 186 0 16; HandR 40 0 0; ArmL 170 0 16; "
          "HandL 40 0 0; LegR -20 0 6; FootR -70 0 0; LegL 24 0 6; FootL -80 0 0"},
         {.46f, "Dummy_WeaponR 0 0 0; Bip001@ 0 .46 .2; Bip001 0 360 0; Body -14 0 0; ArmR 180 0 14; ArmL 165 0 14"},
         {.54f,
          "Dummy_WeaponR 74 0 0; Bip001@ 0 0 .28; Bip001 0 360 0; Hips@ 0 -.15 0; Body 42 0 0; ArmR 66 0 4; HandR 0 0 "
          "0; ArmL 60 0 6; HandL 6 0 0; LegR -14 0 10; FootR -58 0 0; LegL 64 0 10; FootL -70 0 0; Head -24 0 0; Cape "
          "50 0 0"},
         {.66f, "Dummy_WeaponR 70 0 0; Bip001@ 0 0 .28; Bip001 0 360 0; Hips@ 0 -.13 0; Body 38 0 0; ArmR 60 0 4"},
         {.85f, "Bip001@ 0 0 0; Bip001 0 360 0"}},
        ready);
  } else if (job == 'm') {
    add(m, "atk1", .6f, false,
        {{.18f, "Body -12 -34 0; ArmR 40 0 40; HandR 90 0 0; ArmL 60 0 20; HandL 50 0 0; Hips@ 0 0 -.07; Head 4 24 0"},
         {.27f,
          "Dummy_WeaponR 72 0 0; Body 16 30 0; ArmR 92 -8 0; HandR 8 0 0; ArmL -20 0 40; HandL 20 0 0; Hips@ 0 -.04 "
          ".12; LegL 30 0 4; FootL -24 0 0; LegR -20 0 4; Cape 24 0 0; Head -8 -20 0"},
         {.4f, "Dummy_WeaponR 66 0 0; Body 14 26 0; ArmR 86 -8 0; HandR 14 0 0; Hips@ 0 -.04 .11"}},
        ready);
    add(m, "atk2", .66f, false,
        {{.2f, "Body 0 44 0; ArmL 30 0 20; HandL 95 0 0; ArmR 50 -30 0; HandR 70 0 0; Head 0 -26 0"},
         {.3f,
          "Body 6 -38 0; ArmL 96 -10 14; HandL 0 0 0; ArmR 30 0 70; HandR 60 0 0; Hips@ 0 -.03 .08; Head 0 28 0; LegL "
          "24 0 4; LegR -14 0 4; Cape 22 0 0"},
         {.46f, "Body 6 -34 0; ArmL 100 -6 10; HandL -4 0 0"}},
        ready);
    add(m, "atk3", 1.0f, false,
        {{.18f,
          "Hips@ 0 -.09 0; Body 22 0 0; ArmR 20 0 20; ArmL 20 0 20; HandR 80 0 0; HandL 80 0 0; LegR 34 0 8; FootR -60 "
          "0 0; LegL 34 0 8; FootL -60 0 0; Head 10 0 0; Bip001@ 0 0 0"},
         {.42f,
          "Dummy_WeaponR 104 0 0; Hips@ 0 0 0; Bip001@ 0 .34 0; Body -16 0 0; ArmR 172 0 20; HandR 6 0 0; ArmL 165 0 "
          "34; HandL 6 0 0; Head -22 0 0; LegR -8 0 6; FootR -20 0 0; LegL 10 0 6; FootL -36 0 0; Cape 30 0 0"},
         {.62f, "Dummy_WeaponR 108 0 0; Bip001@ 0 .38 0; Body -18 0 0; ArmR 176 0 22"},
         {.72f,
          "Dummy_WeaponR 0 0 0; Bip001@ 0 0 0; Hips@ 0 -.1 0; Body 30 0 0; ArmR 74 0 10; HandR 10 0 0; ArmL 74 0 30; "
          "HandL 0 0 0; Head -16 0 0; LegR 30 0 8; FootR -60 0 0; LegL 40 0 8; FootL -66 0 0"},
         {.84f, "Hips@ 0 -.08 0; Body 26 0 0; ArmR 70 0 12"}},
        ready);
  } else {
    // A crossbow is held in the hand that draws the string: it turns back, towards the foe.
    string aim = "Body 0 -62 0; Head 0 58 0; ArmL 88 58 0; HandL 2 0 0; LegL 14 0 8; LegR -14 0 8; ";
    // aim turns the body by -62 and the head by 58, so the face stays about 4 degrees from
    // straight ahead. It ends in a semicolon so that the right arm can follow. The weapon's angles
    // make up for ArmR and HandR in the same key: change the arm there, and the weapon has to be
    // set anew.
    add(m, "atk1", .6f, false,
        {{.12f, "Dummy_WeaponR 14 17 121; " + aim + "ArmR 84 54 0; HandR 20 0 0"},
         {.27f, "Dummy_WeaponR 106 -43 24; " + aim + "ArmR 78 -20 24; HandR 118 0 0; Hips@ 0 -.03 -.05"},
         {.31f, "Dummy_WeaponR 105 -8 54; " + aim + "ArmR 70 -50 50; HandR 96 0 0; Hips@ 0 -.03 -.08"},
         {.42f, "Dummy_WeaponR 72 -30 32; " + aim + "ArmR 60 -56 56; HandR 80 0 0"}},
        ready);
    // Two shots, drawn at .17 and .42 and let go at .2 and .45. The arm repeats its poses but the
    // weapon's angles differ, so adjust each shot by itself.
    add(m, "atk2", .72f, false,
        {{.08f, "Dummy_WeaponR 22 17 124; " + aim + "ArmR 84 54 0; HandR 20 0 0"},
         {.17f, "Dummy_WeaponR 78 56 124; " + aim + "ArmR 78 -20 24; HandR 118 0 0"},
         {.2f, "Dummy_WeaponR 114 -1 60; " + aim + "ArmR 70 -50 50; HandR 96 0 0; Hips@ 0 -.03 -.06"},
         {.3f, "Dummy_WeaponR 20 17 119; " + aim + "ArmR 84 54 0; HandR 20 0 0; Hips@ 0 -.02 0"},
         {.42f, "Dummy_WeaponR 80 114 183; " + aim + "ArmR 78 -20 24; HandR 118 0 0"},
         {.45f, "Dummy_WeaponR 73 172 234; " + aim + "ArmR 70 -50 50; HandR 96 0 0; Hips@ 0 -.03 -.08"},
         {.56f, "Dummy_WeaponR 108 150 212; " + aim + "ArmR 60 -56 56; HandR 80 0 0"}},
        ready);
    // Shoots from the air, letting go at .54 while drifting back to -.3. The landing key leaves
    // aim out, because aim sets the legs apart at 14 and -14 and here both bend to 40.
    add(m, "atk3", .95f, false,
        {{.14f, "Hips@ 0 -.11 0; Body 24 -20 0; LegR 44 0 8; FootR -80 0 0; LegL 44 0 8; FootL -80 0 0; Bip001@ 0 0 0"},
         {.34f, "Dummy_WeaponR 1 28 119; Hips@ 0 0 0; Bip001@ 0 .55 -.2; " + aim +
                    "ArmR 84 54 0; HandR 20 0 0; FootR -70 0 0; FootL -60 0 0; Hips -14 0 0"},
         {.5f, "Dummy_WeaponR 99 0 67; Bip001@ 0 .6 -.26; " + aim + "ArmR 78 -20 24; HandR 118 0 0; Hips 12 0 0"},
         {.54f, "Dummy_WeaponR 108 41 100; Bip001@ 0 .58 -.3; " + aim + "ArmR 70 -50 50; HandR 96 0 0; Hips 14 0 0"},
         {.7f,
          "Dummy_WeaponR 48 -26 -3; Bip001@ 0 0 -.3; Hips@ 0 -.1 0; Hips 0 0 0; LegR 40 0 8; FootR -74 0 0; LegL 40 0 "
          "8; FootL -74 0 0; Body 18 "
          "-20 0; Head 0 20 0"}},
        ready);
  }
}

void walkClips(Model& m) {
  // Passing Rest itself keeps the hands moving in std. The ready pose is written here and again as
  // the base of atk1 below; change both, or the blow starts from another stance.
  common(m, Rest,
         "Hips@ 0 -.035 0; Body 8 -16 0; Head -4 14 0; ArmR 34 0 16; HandR 56 0 0; ArmL 38 0 12; HandL 64 0 0; LegR "
         "-14 0 8; FootR -10 0 0; LegL 20 0 8; FootL -24 0 0");
  add(m, "atk1", .6f, false,
      {{.18f, "Body -14 -40 0; ArmR 150 0 40; HandR 60 0 0; ArmL 60 0 20; Hips@ 0 0 -.08; Head 6 30 0"},
       {.27f,
        "Dummy_WeaponR 60 0 0; Body 26 34 0; ArmR 60 -20 0; HandR 6 0 0; ArmL -20 0 30; Hips@ 0 -.08 .15; LegL 40 0 6; "
        "FootL -36 0 0; Head -12 -26 0"},
       {.38f, "Body 28 40 0; ArmR 40 -30 0; Hips@ 0 -.08 .15"}},
      "Hips@ 0 -.035 0; Body 8 -16 0; Head -4 14 0; ArmR 34 0 16; HandR 56 0 0; ArmL 38 0 12; HandL 64 0 0; LegR -14 0 "
      "8; FootR -10 0 0; LegL 20 0 8; FootL -24 0 0");
}

// Expects 'k', 'm' or 'a'. Another letter would mix two jobs: it falls through to the rest pose of
// 'k', but to the ready pose and the blows of 'a'.
void playerClips(Model& m, char job) {
  string rest = job == 'm'   ? "ArmR 12 0 10; HandR 62 0 0; ArmL 0 0 4; HandL 12 0 0"
                : job == 'a' ? "ArmR 0 0 4; HandR 12 0 0; ArmL 8 0 8; HandL 34 0 0"
                             : "ArmR 0 13 8; HandR 14 0 0; ArmL 6 0 8; HandL 26 0 0";
  // Glued behind each job's arms, hence the semicolon in front. Keep its hip height equal to the
  // first key of astd.
  string legs = "; LegR -16 0 8; FootR -10 0 0; LegL 22 0 8; FootL -26 0 0; Hips@ 0 -.035 0; ";
  string ready =
      job == 'k'   ? "Body 8 -18 0; Head -4 16 0; ArmR 30 0 24; HandR 62 0 0; ArmL 52 -10 10; HandL 58 0 0" + legs
      : job == 'm' ? "Body 4 -14 0; Head -2 12 0; ArmR 36 0 24; HandR 52 0 0; ArmL 60 0 14; HandL 40 0 0" + legs
                   : "Body 4 -36 0; Head -2 34 0; ArmL 56 30 0; HandL 26 0 0; ArmR 34 0 14; HandR 74 0 0" + legs;
  common(m, rest, ready);
  fight(m, job, ready);
  // Legs, hips and length are those of run, so the steps match; only the upper body is calmer,
  // ArmR at -30 against -44.
  add(m, "run_std", .56f, true,  // where there is peace
      {{0,
        "LegR 46 0 0; FootR -10 0 0; LegL -36 0 0; FootL -38 0 0; ArmR -30 0 10; HandR 34 0 0; ArmL 30 0 8; HandL 50 0 "
        "0; Body 6 -8 0; Hips@ 0 -.03 0; Head -3 6 0"},
       {.14f, "LegR 4 0 0; FootR -14 0 0; LegL 26 0 0; FootL -85 0 0; Hips@ 0 .045 0; Body 8 0 0"}},
      "Cape 24 0 0", true);
  // Starts from the numbers dead ends on, hips at -88 and eyes shut, so one follows the other
  // without a jump. Change them in both places.
  add(m, "revive", 1.2f, false,
      {{0,
        "Hips -88 0 0; Hips@ 0 -.3 -.32; Head 4 12 0; ArmR 20 0 62; ArmL 16 0 66; LegR 4 0 12; LegL 2 0 12; Eyes* 1 "
        ".12 1; Eyes@ 0 0 .012; Body 0 0 0"},
       {.3f,
        "Hips -60 0 0; Hips@ 0 -.26 -.28; Body 20 0 0; Head 20 0 0; ArmR 0 0 40; ArmL 0 0 40; LegR 50 0 10; FootR -60 "
        "0 0; LegL 46 0 10; FootL -60 0 0; Eyes* 1 .12 1; Eyes@ 0 0 .012"},
       {.58f,
        "Hips 0 0 0; Hips@ 0 -.16 0; Body 26 0 0; Head 6 0 0; LegR 58 0 10; FootR -100 0 0; LegL 58 0 10; FootL -100 0 "
        "0; Eyes* 1 1 1; Eyes@ 0 0 0; Bip001@ 0 0 0"},
       {.78f,
        "Hips@ 0 .02 0; Bip001@ 0 .22 0; Body -12 0 0; Head -14 0 0; ArmR 165 0 30; ArmL 165 0 30; HandR 10 0 0; HandL "
        "10 0 0; LegR 4 0 6; FootR -30 0 0; LegL 4 0 6; FootL -30 0 0"},
       {.95f,
        "Bip001@ 0 0 0; Hips@ 0 -.06 0; Body 10 0 0; ArmR 60 0 40; ArmL 60 0 40; LegR 22 0 6; FootR -40 0 0; LegL 22 0 "
        "6; FootL -40 0 0"}},
      rest);
  // Spins three full turns, 1080 degrees, while the figure is drawn out to .02 wide and 2.2 high.
  // The key on the clip's end leaves it that thin, and does not let it return to rest.
  add(m, "chuansong1", .8f, false,
      {{.2f,
        "Hips@ 0 -.11 0; Body 22 0 0; Head -8 0 0; ArmR 10 0 40; ArmL 10 0 40; LegR 42 0 8; FootR -78 0 0; LegL 42 0 "
        "8; FootL -78 0 0; Bip001 0 0 0; Bip001* 1 1 1; Bip001@ 0 0 0"},
       {.42f,
        "Hips@ 0 0 0; Body -8 0 0; ArmR 172 0 12; ArmL 172 0 12; LegR 0 0 2; FootR -10 0 0; LegL 0 0 2; FootL -10 0 0; "
        "Bip001 0 240 0; Bip001* .72 1.3 .72; Bip001@ 0 .3 0"},
       {.8f, "Bip001 0 1080 0; Bip001* .02 2.2 .02; Bip001@ 0 1.1 0; Body 0 0 0; ArmR 176 0 8; ArmL 176 0 8"}},
      rest);
  // Takes over the scale, height and arms of chuansong1's end. The turn climbs from -900 to 0, on
  // in the same direction, and so ends facing ahead.
  add(m, "chuansong2", .7f, false,
      {{0, "Bip001 0 -900 0; Bip001* .02 2.2 .02; Bip001@ 0 1.1 0; ArmR 176 0 8; ArmL 176 0 8"},
       {.3f, "Bip001 0 -60 0; Bip001* .84 1.18 .84; Bip001@ 0 .16 0; ArmR 150 0 30; ArmL 150 0 30"},
       {.4f, "Bip001 0 0 0; Bip001* 1.12 .84 1.12; Bip001@ 0 0 0; Body 16 0 0; ArmR 30 0 50; ArmL 30 0 50"},
       {.54f, "Bip001* .97 1.04 .97; Body -4 0 0"},
       {.7f, "Bip001* 1 1 1; Bip001 0 0 0; Bip001@ 0 0 0"}},
      rest);
  // Half a stride with swap, as in run. Arms and weapon are in the base alone, so they keep still
  // while the legs work.
  add(m, "chongfeng", .4f, true,
      {{0, "LegR 58 0 0; FootR -10 0 0; LegL -48 0 0; FootL -40 0 0; Hips@ 0 -.09 0; Body 36 -8 0"},
       {.1f, "LegR 6 0 0; FootR -10 0 0; LegL 34 0 0; FootL -100 0 0; Hips@ 0 -.03 0; Body 38 0 0"}},
      "Head -30 0 0; Dummy_WeaponR 38 0 0; ArmR 66 0 10; HandR 14 0 0; ArmL -46 0 26; HandL 30 0 0; Cape 54 0 0", true);
  add(m, "caiji", 1.3f, true,
      {{0, "Body 30 0 0; ArmR 46 0 6; HandR 20 0 0; Head 6 0 0; Hips@ 0 -.19 0"},
       {.3f, "Body 46 8 0; ArmR 34 0 0; HandR 4 0 0; Head 4 0 0; Hips@ 0 -.21 0"},
       {.46f, "Body 42 4 0; ArmR 40 0 0; HandR 12 0 0"},
       {.62f, "Body 48 8 0; ArmR 32 0 0; HandR 2 0 0"},
       {.95f, "Body 22 -4 0; ArmR 70 0 8; HandR 60 0 0; Head -4 0 0; Hips@ 0 -.18 0"}},
      "LegR -14 0 10; FootR -70 0 0; LegL 78 0 10; FootL -78 0 0; ArmL 40 0 16; HandL 40 0 0");
  add(m, "Yulan1", 2.4f, false,
      {{.2f,
        "Hips@ 0 -.06 0; Body 14 -20 0; ArmR -20 0 20; HandR 40 0 0; LegR 18 0 6; FootR -36 0 0; LegL 22 0 6; FootL "
        "-40 0 0"},
       {.5f,
        "Dummy_WeaponR 96 0 0; Hips@ 0 .02 0; Body -8 16 0; ArmR 166 0 22; HandR 4 0 0; ArmL 8 0 46; HandL 90 -40 0; "
        "Head -12 -6 0; LegR 0 0 8; FootR 0 0 0; LegL 0 0 8; FootL 0 0 0; Cape 20 0 0"},
       {1.3f, "Body -6 14 0; ArmR 170 0 24; Hips@ 0 0 0; Head -9 -8 0; Cape 8 0 0"},
       {1.9f,
        "Dummy_WeaponR 96 0 0; Body -7 15 0; ArmR 166 0 22; ArmL 8 0 46; HandL 90 -40 0; HandR 4 0 0; Hips@ 0 0 0"}},
      rest);
  // The turn ends at 360 and is held there, for the reason given at the leap of 'k'. From .95 the
  // left hand waves between -20 and 30, one way every .2 s. The eyes are shut at 1.15 and 1.55 and
  // open by 1.75.
  add(m, "Yulan2", 2.2f, false,
      {{.25f,
        "Bip001 0 -30 0; Hips@ 0 -.07 0; Body 10 0 0; LegR 24 0 6; FootR -44 0 0; LegL 24 0 6; FootL -44 0 0; ArmR 20 "
        "0 30; ArmL 20 0 30; Bip001@ 0 0 0"},
       {.5f,
        "Bip001 0 200 0; Bip001@ 0 .2 0; Hips@ 0 0 0; ArmR 40 0 80; ArmL 40 0 80; Body 0 0 0; LegR 0 0 6; FootR -40 0 "
        "0; LegL 30 0 6; FootL -80 0 0; Cape 40 0 0"},
       {.72f,
        "Bip001 0 360 0; Bip001@ 0 0 0; Hips@ 0 -.05 0; LegR 14 0 6; FootR -26 0 0; LegL 18 0 6; FootL -30 0 0; Body 8 "
        "0 0"},
       {.95f,
        "Bip001 0 360 0; Bip001@ 0 0 0; Hips@ 0 0 0; Body -4 0 -6; Head 0 0 10; ArmL 150 10 40; HandL 20 0 -20; ArmR 0 "
        "0 20; HandR 40 0 0; LegR 0 0 4; FootR 0 0 0; LegL 0 0 4; FootL 0 0 0; Eyes* 1 1 1; Eyes@ 0 0 0"},
       {1.15f, "HandL 20 0 30; Eyes* 1 .12 1; Eyes@ 0 0 .012"},
       {1.35f, "HandL 20 0 -20"},
       {1.55f, "HandL 20 0 30; Eyes* 1 .12 1; Eyes@ 0 0 .012"},
       {1.75f, "ArmL 146 10 40; HandL 20 0 -10; Head 0 0 8; Body -4 0 -6; Eyes* 1 1 1; Eyes@ 0 0 0"},
       {2.2f, "Bip001 0 360 0; Bip001@ 0 0 0"}},
      rest);
  add(m, "ride", .7f, true,
      {{0, "Hips@ 0 0 0; Body 4 0 0; Head 0 0 0"}, {.35f, "Hips@ 0 .03 0; Body 8 0 0; Head -5 0 0; Cape 12 0 0"}},
      "LegR 74 34 14; FootR -62 0 0; LegL 74 34 14; FootL -62 0 0; ArmR 40 -8 4; HandR 46 0 0; ArmL 40 -8 4; HandL 46 "
      "0 0");
  // Comes after fight because it names atk3, which fight adds. 'k' gets the slash, 'm' the fire
  // and other letters the charge.
  sound(m, "atk3", .15f, job == 'k' ? "Battle/skill/slash" : job == 'm' ? "Battle/skill/fire" : "Battle/skill/charge");
}
