// How bosses strike besides `atk1`. Their special blow `atk3` lands 0.6 s after its beginning, unless a call names
// another time. See clips.cpp for how a pose is written.
#include "monsters.h"
using namespace std;

// Gives a boss its second and third blows, as poses in text at rising times that clip takes with a
// name, a length and sometimes a base pose. A caller picks the functions that suit a body's parts
// and may stretch some through s, lands, leap or height; nothing is shared between them but two
// constants. Lands stands among fixed key times in slimeBlows, stomp, howl and dive, so it has to
// stay between .53 and .74 for their keys to remain in order.
constexpr float Lands = .6f;

// Base pose of backhand, and of wideSwing and pound when their ready is empty. walkClips writes
// the same numbers in strings of its own, so a change here does not reach it.
static const char* Ready =
    "Hips@ 0 -.035 0; Body 8 -16 0; Head -4 14 0; ArmR 34 0 16; HandR 56 0 0; ArmL 38 0 12; HandL 64 0 0; LegR -14 0 "
    "8; FootR -10 0 0; LegL 20 0 8; FootL -24 0 0";

void backhand(Model& m) {
  clip(m, "atk2", .65f, false,
       {{.16f,
         "Dummy_WeaponR 60 0 0; Body 16 54 0; ArmR 44 -62 0; HandR 44 0 0; Hips@ 0 -.08 -.04; Head 0 -38 0; ArmL 20 0 "
         "30"},
        {.28f,
         "Dummy_WeaponR 50 0 0; Body -4 -44 -6; ArmR 104 40 30; HandR 5 0 0; Hips@ 0 .02 .16; ArmL -30 0 40; LegL 34 0 "
         "4; LegR -26 0 4; Head 4 32 0"},
        {.4f, "Dummy_WeaponR 30 0 0; Body -8 -54 -6; ArmR 122 52 44; Hips@ 0 0 .15"}},
       Ready);
}
// s stretches the length and the key times but leaves the angles alone: at s = 1.5 the clip lasts
// 1.05 s, with keys at .27, .45 and .66.
void wideSwing(Model& m, float s, string ready) {
  clip(m, "atk2", .7f * s, false,
       {{.18f * s, "Body 4 50 0; ArmL -20 0 70; HandL 30 0 0; Head 0 -30 0"},
        {.3f * s, "Body 14 -46 0; ArmL 84 -20 20; HandL 10 0 0; Head 0 26 0; Hips@ 0 -.07 .12"},
        {.44f * s, "Body 14 -56 0; ArmL 76 -40 10; Hips@ 0 -.07 .12"}},
       ready.empty() ? Ready : ready);
}
void pound(Model& m, float leap, float lands, string ready) {
  // Chosen so that the fourth key, at .67 * s, falls on lands: .6 gives an s of about .896, which
  // is also the clip's length, with the top of the leap near .4. lands must be above zero, since
  // zero would put the keys all at time 0.
  const float s = lands / .67f;
  // Writes a share of leap as a height. It opens with a semicolon because it is tacked onto a
  // finished pose: leap = .5 and share .9 give "; Bip001@ 0 0.450000 0".
  auto high = [&](float share) { return "; Bip001@ 0 " + to_string(leap * share) + " 0"; };
  clip(m, "atk3", s, false,
       {{.14f * s,
         "Body 18 0 0; ArmR -20 0 20; ArmL -20 0 20; LegR 34 0 8; LegL 34 0 8; FootR -56 0 0; FootL -56 0 0" + high(0)},
        {.45f * s,
         "Body -20 0 0; ArmR 168 0 -6; ArmL 168 0 -6; HandR 24 0 0; HandL 24 0 0; Hips@ 0 .08 -.05; Head -10 0 0; LegR "
         "0 0 8; LegL 10 0 8; FootR -30 0 0; FootL -30 0 0" +
             high(1)},
        {.58f * s, "Body -24 0 0; ArmR 176 0 -8; ArmL 176 0 -8" + high(.9f)},
        {.67f * s,
         "Body 46 0 0; ArmR 78 -14 0; ArmL 78 -14 0; HandR 4 0 0; HandL 4 0 0; Hips@ 0 -.1 .1; Head -26 0 0; LegR 36 0 "
         "8; LegL 36 0 8; FootR -50 0 0; FootL -50 0 0" +
             high(0)},
        {.8f * s, "Body 42 0 0; ArmR 74 -14 0; ArmL 74 -14 0; Hips@ 0 -.09 .1"}},
       ready.empty() ? Ready : ready);
}
void pound(Model& m, float leap) { pound(m, leap, Lands, ""); }

void slimeBlows(Model& m) {
  // Where Body* loses height it gains width, so the bulk stays about the same: 1.26 * .68 * 1.24
  // is 1.06. Keep that balance in a changed key, or the body seems to swell.
  clip(m, "atk2", 1, false,  // rolls its weight round
       {{.26f, "Body* 1.16 .8 1.1; Body@ .1 0 -.1; Body -6 56 12; Top 10 0 14"},
        {.44f, "Body* .86 1.1 1.16; Body@ -.06 .12 .36; Body 22 -34 -16; Top -16 0 -20"},
        {.54f, "Body* 1.26 .68 1.24; Body@ -.06 0 .5; Body 6 -64 -6; Top 20 0 -10"},
        {.74f, "Body* .94 1.08 .94; Body@ 0 .05 .24; Body -4 -20 4"}});
  // The fall is the .07 s from .53 to Lands, from .8 down to 0, and the body is flattest on the
  // key where it strikes.
  clip(m, "atk3", 1.2f, false,  // comes down with all of it
       {{.18f, "Body* 1.34 .54 1.34; Body@ 0 0 0; Top 26 0 0"},
        {.32f, "Body* .76 1.4 .76; Body@ 0 .5 .06; Top -26 0 0"},
        {.46f, "Body* .94 1.1 .94; Body@ 0 .95 .14; Top -6 0 0"},
        {.53f, "Body* .9 1.16 .9; Body@ 0 .8 .16"},
        {Lands, "Body* 1.56 .4 1.56; Body@ 0 0 .18; Top 34 0 0"},
        {.78f, "Body* .86 1.2 .86; Body@ 0 .08 .1; Top -14 0 0"},
        {.96f, "Body* 1.1 .9 1.1; Body@ 0 0 .04"}});
}

void tuskOrClaw(Model& m) {
  clip(
      m, "atk2", .64f, false,  // from the side
      {{.18f,
        "Body@ .06 -.06 -.18; Body 2 30 0; Head 10 34 12; LegFR 20 0 0; LegFL 34 0 0; LegBR 18 0 0; LegBL 22 0 0; Tail "
        "-20 -20 0"},
       {.28f,
        "Body@ -.04 .1 .34; Body -10 -18 -6; Head -12 -30 -16; LegFR 62 0 8; LegFL 30 0 0; LegBR -46 0 0; LegBL -44 0 "
        "0; Tail 10 20 0"},
       {.38f,
        "Body@ -.06 -.03 .38; Body 8 -30 -4; Head 12 -40 -10; LegFR 10 0 0; LegFL 8 0 0; LegBR -18 0 0; LegBL "
        "-16 0 0"},
       {.5f, "Body@ 0 0 .2; Body 2 -8 0"}});
}
void stomp(Model& m) {
  clip(
      m, "atk3", 1, false,  // rears, and lets the ground feel it
      {{.16f, "Body@ 0 -.08 -.1; Body 8 0 0; Head 20 0 0; LegFR 10 0 0; LegFL 6 0 0; LegBR 16 0 0; LegBL 20 0 0"},
       {.42f,
        "Body@ 0 .24 -.06; Body -42 0 0; Head -16 0 0; LegFR 70 0 8; LegFL 52 0 8; LegBR 40 0 0; LegBL 36 0 0; Tail "
        "30 0 0"},
       {.52f, "Body@ 0 .26 0; Body -44 0 0; Head -22 0 0; LegFR 84 0 8; LegFL 74 0 8; LegBR 40 0 0; LegBL 38 0 0"},
       {Lands,
        "Body@ 0 -.1 .16; Body 12 0 0; Head 24 0 0; LegFR 8 0 12; LegFL 8 0 12; LegBR -14 0 6; LegBL -12 0 6; Tail -30 "
        "0 0"},
       {.74f, "Body@ 0 -.08 .14; Body 8 0 0; Head 12 0 0"}});
}
void howl(Model& m) {
  // Nothing touches the ground here: Lands is the moment the head is thrown back, from 34 to -52.
  // It then stays up there until 1 s, swaying 8 degrees to either side.
  clip(m, "atk3", 1.3f, false,
       {{.3f,
         "Body@ 0 -.1 -.14; Body 12 0 0; Head 34 0 0; Tail -10 0 0; LegFR 16 0 0; LegFL 20 0 0; LegBR 8 0 6; "
         "LegBL 10 0 6"},
        {Lands,
         "Body@ 0 .02 .06; Body -20 0 0; Head -52 0 0; Tail -44 0 0; LegFR 24 0 8; LegFL 18 0 8; LegBR 18 0 8; "
         "LegBL 22 0 8"},
        {.8f, "Head -58 8 0; Body -22 0 0"},
        {1, "Body@ 0 .02 .06; Body -20 0 0; Head -54 -8 0; Tail -40 0 0"}});
}

// With claws, a lantern or wings.
void sweep(Model& m, float s) {
  clip(m, "atk2", .64f * s, false,
       {{.2f * s,
         "Body@ 0 .05 -.16; Body -4 56 0; Head 4 -40 0; ArmL 30 0 76; ArmR 60 0 20; WingL 0 40 30; WingR 0 10 30; Tail "
         "0 "
         "-24 0; LegFL 20 0 0; LegFR 20 0 0"},
        {.32f * s,
         "Body@ 0 .02 .34; Body 12 -44 0; Head -4 30 0; ArmL 84 -24 10; ArmR 10 0 40; WingL 0 -56 -6; WingR 0 30 -10; "
         "Tail 0 30 0; LegFL -16 0 0; LegFR -10 0 0"},
        {.46f * s, "Body@ 0 .02 .3; Body 10 -58 0; ArmL 70 -44 0; WingL 0 -64 -16"}});
}
void dive(Model& m, float height) {
  // Only up is multiplied by height; ahead is used as it is. The text ends in a semicolon because
  // the rest of the pose follows: height = .5 turns at(.86f, 0) into "Body@ 0 0.430000 0.000000;
  // ".
  auto at = [&](float up, float ahead) { return "Body@ 0 " + to_string(up * height) + " " + to_string(ahead) + "; "; };
  // Height deepens the crouch and the landing too: at 2, the body sinks by .24 at .16 s and by .6
  // at Lands.
  clip(
      m, "atk3", 1, false,
      {{.16f, at(-.12f, -.06f) + "Body 10 0 0; Head 14 0 0; ArmL 0 0 20; ArmR 0 0 20; WingL 0 0 -24; WingR 0 0 -24"},
       {.42f, at(.8f, -.04f) +
                  "Body -26 0 0; Head -18 0 0; Jaw 26 0 0; ArmL 140 0 24; ArmR 140 0 24; WingL 0 14 44; WingR 0 14 44; "
                  "Tail 24 0 0; LegFL 40 0 0; LegFR 40 0 0; LegBL 20 0 0; LegBR 20 0 0"},
       {.52f, at(.86f, 0) + "Body -30 0 0; ArmL 150 0 24; ArmR 150 0 24"},
       {Lands,
        at(-.3f, .2f) +
            "Body 26 0 0; Head -14 0 0; Jaw 0 0 0; ArmL 30 0 10; ArmR 30 0 10; WingL 0 -30 -34; WingR 0 -30 -34; "
            "Tail -20 0 0; LegFL 0 0 16; LegFR 0 0 16; LegBL 0 0 16; LegBR 0 0 16"},
       {.76f, at(-.26f, .18f) + "Body 20 0 0; Head -8 0 0; WingL 0 -20 -20; WingR 0 -20 -20"}});
}
