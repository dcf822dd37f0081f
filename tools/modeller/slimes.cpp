// Slimes and a mushroom: one body that squashes.
#include "monsters.h"
#include "people.h"
using namespace std;

// Builds two slimes and a mushroom that share one set of clips. slime() lays down the root, the
// body and the face, and its caller then adds a "Top" part under "Body"; the mushroom makes the
// same part names by hand. slimeClips() addresses the parts by those names, so they have to match
// in each model. Its pose strings use a bare name for a turn, `@` for a shift and `*` for a scale.
static void slime(Model& m, int low, int high, int tris, int iris = 0x5A4038) {
  m.part("Bip001");
  m.part("Body", "Bip001", {0, 0, 0});
  m.aoDepth = .5f;
  Vec3 a = hex(low), b = hex(high);
  m.paint([=](Vec3 p) { return mix(a, b, smooth(.05f, .75f, p.y)); })
      .blob(
          tris, {-.7f, -.05f, -.7f}, {.7f, 1.0f, .7f},
          [](Vec3 p) {
            // Negative means inside. A main egg, a wide flat one near the floor and a leaning rod
            // up to y = .86 are blended into one body, and max(d, -p.y) cuts it off level at y =
            // 0.
            float d = dEgg(p, {0, .33f, 0}, {.5f, .44f, .46f});
            d = blend(d, dEgg(p, {0, .1f, 0}, {.58f, .13f, .54f}), .18f);
            d = blend(d, dRod(p, {0, .66f, 0}, {.05f, .86f, -.04f}, .16f, .03f), .14f);
            return max(d, -p.y);
          },
          .035f);
  m.ink(0xFFFFFF);
  Vec3 hi = mix(b, Vec3{1, 1, 1}, .55f);
  m.paint([=](Vec3) { return hi; });
  // The start points lie outside the body, above and in front of it, and the direction leads back
  // down to it.
  m.spot({-.2f, 2, .9f}, {0, -.86f, -.5f}, .1f, .06f, .008f, 8, 25);
  m.spot({-.06f, 2, .94f}, {0, -.86f, -.5f}, .035f, .03f, .008f, 6);
  eyes(m, .155f, .4f, .085f, iris);
  // One patch on each side, mirrored by the sign of x. The colour is captured by value because
  // build() calls the paint after this loop is over.
  for (float x : {-1.f, 1.f}) {
    Vec3 c = mix(a, hex(0xF08A80), .55f);
    m.paint([=](Vec3) { return c; });
    m.spot({x * .27f, .31f, 2}, {0, 0, -1}, .055f, .03f, .006f, 7);
  }
  m.ink(0x5A2C30).decal({0, .3f, 2}, {0, 0, -1},
                        {{-.07f, .03f}, {-.045f, -.025f}, {0, -.045f}, {.045f, -.025f}, {.07f, .03f}, {0, .012f}},
                        .007f);
  hooks(m, .86f, .48f);
  // Names a part that slime() does not create; the caller adds it afterwards.
  m.lag = {{"Top", .07f}};
}
static void slimeClips(Model& m, float s) {  // s: slower for the big ones
  // Height and width work against each other so that the volume roughly holds: 1.06 * .92 * 1.06
  // is about 1.03, and .96 * 1.06 * .96 about .98.
  clip(m, "std", 1.5f * s, true,
       {{0, "Body* 1 1 1; Top 0 0 0"},
        {.5f * s, "Body* 1.06 .92 1.06; Top 4 0 6"},
        {1.05f * s, "Body* .96 1.06 .96; Top -4 0 -6"}});
  clip(m, "astd", .8f * s, true,
       {{0, "Body* 1.08 .9 1.08; Body@ 0 0 0"},
        {.25f * s, "Body* .93 1.12 .93; Body@ 0 .05 0; Body 0 5 5"},
        {.5f * s, "Body* 1.06 .93 1.06; Body@ 0 0 0; Body 0 -4 -4"}});
  // One hop per round: flat on the floor, stretched on the way up, nearly round at the top (.36 at
  // .3 * s), stretched again, then squashed on landing.
  clip(m, "run", .62f * s, true,
       {{0, "Body* 1.2 .74 1.2; Body@ 0 0 0; Body 6 0 0; Top 16 0 0"},
        {.12f * s, "Body* .84 1.26 .84; Body@ 0 .12 0; Body 14 0 0; Top -14 0 0"},
        {.3f * s, "Body* .97 1.04 .97; Body@ 0 .36 0; Body 0 0 0"},
        {.46f * s, "Body* .88 1.18 .88; Body@ 0 .14 0; Body -10 0 0; Top 10 0 0"},
        {.54f * s, "Body* 1.24 .7 1.24; Body@ 0 0 0; Body 0 0 0"}});
  // Leans back and crouches, leaps forward to z = .62, then slides back to .08 shortly before the
  // clip ends.
  clip(m, "atk1", .66f * s, false,
       {{.2f * s, "Body* 1.26 .62 1.26; Body@ 0 0 -.14; Body -14 0 0; Top 20 0 0"},
        {.32f * s, "Body* .78 1.32 .9; Body@ 0 .4 .42; Body 34 0 0; Top -24 0 0"},
        {.4f * s, "Body* 1.34 .58 1.3; Body@ 0 0 .62; Body 8 0 0; Top 26 0 0"},
        {.5f * s, "Body* .92 1.12 .92; Body@ 0 .1 .34; Body -6 0 0"},
        {.58f * s, "Body* 1.06 .94 1.06; Body@ 0 0 .08"}});
  // The one clip whose times ignore s, so big and small bodies flinch equally fast.
  clip(m, "hit", .36f, false,
       {{.05f, "Body* 1.2 .78 .74; Body@ 0 .04 -.16; Body -24 8 0; Top 30 0 0"},
        {.16f, "Body* .88 1.14 1.08; Body@ 0 0 -.08; Body 8 0 0"},
        {.25f, "Body* 1.06 .95 .97"}});
  clip(m, "swim", 1.6f * s, true,  // stunned
       {{0, "Body* 1.14 .84 1.14; Body 6 14 10; Top 10 0 16"},
        {.4f * s, "Body* 1.08 .9 1.08; Body 10 0 0; Top 16 0 0"},
        {.8f * s, "Body* 1.14 .84 1.14; Body 6 -14 -10; Top 10 0 -16"},
        {1.2f * s, "Body* 1.08 .9 1.08; Body -4 0 0; Top -8 0 0"}});
  // Top hangs under Body and inherits its scale. From .42 * s on, its own scale undoes that: .08 *
  // 12 = .96 in height and 1.62 * .62 = 1.0 in width at the end. Change both together.
  clip(m, "dead", .9f * s, false,
       {{.1f * s, "Body* .8 1.3 .8; Body@ 0 .16 -.08; Top -20 0 0"},
        {.3f * s, "Body* 1.34 .5 1.34; Body@ 0 0 -.1; Top 40 0 0"},
        {.42f * s, "Body* 1.22 .62 1.22; Top 6 0 8; Top* .82 1.6 .82"},  // what it wears keeps its shape
        {.6f * s, "Body* 1.42 .3 1.42; Top* .7 3.3 .7"},
        {.75f * s, "Body* 1.55 .14 1.55; Top* .65 7 .65"},
        {.9f * s, "Body* 1.62 .08 1.62; Body@ 0 0 -.1; Top 0 0 0; Top* .62 12 .62"}});
  clip(m, "born", .75f * s, false,
       {{0, "Body* 1.5 .03 1.5"},
        {.26f * s, "Body* .76 1.42 .76; Body@ 0 .14 0"},
        {.42f * s, "Body* 1.22 .76 1.22; Body@ 0 0 0"},
        {.58f * s, "Body* .94 1.08 .94"}});
}
MODEL(slime) {
  slime(m, 0x4FA88C, 0xA6E3A8, 420);
  // The pivot sits at the tip of the body's rod, so the sprout bends from where it grows.
  m.part("Top", "Body", {.05f, .86f, -.04f});
  m.ink(0x6F9E45).tube({{{.05f, .84f, -.04f}, .022f}, {{.07f, 1.0f, -.05f}, .018f}}, 5);
  m.ink(0x8DC455, 0xBCE07A, .95f, 1.15f);
  for (float x : {-1.f, 1.f}) m.egg({.07f + x * .1f, 1.04f, -.05f}, {.11f, .022f, .06f}, 6, {0, x * 20, x * 24});
  slimeClips(m, 1);
}
MODEL(puffcap) {  // a hopping mushroom; the example of the README
  m.part("Bip001");
  m.part("Body", "Bip001");
  m.ink(0xC9B48A, 0xF6EBD2, 0, .5f).lathe({}, {{.2f, 0}, {.3f, .08f}, {.29f, .3f}, {.2f, .52f}, {0, .56f}}, 14);
  eyes(m, .1f, .32f, .062f, 0x5A4038);
  m.part("Top", "Body", {0, .46f, 0});
  m.ink(0x9A3A34, 0xD9604A, .4f, .8f)
      .lathe({0, .42f, 0}, {{.16f, .05f}, {.5f, 0}, {.52f, .06f}, {.42f, .26f}, {.22f, .4f}, {0, .44f}}, 16);
  for (int i = 0; i < 7; i++) {
    // 2.4 radians is about 137 degrees, which spreads the spots round the cap without lining them
    // up; i % 3 varies their height. Each is placed from outside, looking back at the cap.
    Vec3 out = norm({std::sin(i * 2.4f), .5f + .35f * (i % 3), std::cos(i * 2.4f)});
    m.ink(0xFFF1DA).spot(Vec3{0, .5f, 0} + out * 2, out * -1, .07f, .07f, .008f, 9);
  }
  hooks(m, .86f, .3f);
  slimeClips(m, .9f);
}
MODEL(king_slime) {  // the boss of the town's cellar
  // build() multiplies all positions by this, so the measures below stay in the small slime's
  // scale.
  m.size = 3.1f;
  slime(m, 0x4468B8, 0xA4CCF0, 1800, 0x6A5AB0);
  m.part("Top", "Body", {.03f, .78f, -.02f});
  const int G = 0xE8B54A;
  Vec3 at{.03f, .76f, -.02f};
  Vec3 tilt{-4, 0, -7};
  Quat q = euler(tilt);
  m.ink(G).ring(at, .235f, .035f, 20, 6, tilt);
  for (int i = 0; i < 7; i++) {
    float a = i * 2 * Pi / 7;
    // The offset is turned by q about `at`, which keeps the points and stones of the crown on the
    // tilted ring. An offset added without q would leave them level while the ring leans.
    Vec3 p = at + q * Vec3{sin(a) * .235f, .02f, cos(a) * .235f};
    m.ink(G, 0xFAE6A8, .78f, 1.0f).lathe(p, {{.075f, 0}, {.05f, .1f}, {0, .2f}}, 5, tilt);
    m.ink(i % 2 ? 0xC9513A : 0x58B08A).egg(at + q * Vec3{sin(a) * .275f, .01f, cos(a) * .275f}, {.03f, .03f, .03f}, 6);
    m.ink(0xFFF4D0).egg(p + q * Vec3{0, .21f, 0}, {.022f, .022f, .022f}, 5);
  }
  m.ink(0xA83A34, 0xD9604A, .75f, 1.0f).lathe(at, {{.21f, 0}, {.2f, .1f}, {.1f, .17f}, {0, .18f}}, 12, tilt);
  // Back to Body, so that the moustache and all that follows squash with it and not with the
  // crown.
  m.in("Body").ink(0xF4EEE2);
  for (float x : {-1.f, 1.f})
    m.tube({{{x * .01f, .335f, .475f}, .035f},
            {{x * .1f, .315f, .475f}, .045f},
            {{x * .2f, .33f, .44f}, .03f},
            {{x * .27f, .385f, .4f}, .008f}},
           10);  // moustache
  for (int i = 0; i < 6; i++) {
    float a = 1.6f + i * .62f;
    Vec3 p{sin(a) * .5f, .2f + .2f * (i % 3), cos(a) * .46f};
    if (i == 2) continue;
    Vec3 out = norm(Vec3{p.x, 0, p.z});
    // p was only a guess near the side. The ray from outside at the same height finds the real
    // surface, so the coin sits in the skin.
    p = m.onto(Vec3{0, p.y, 0} + out * 2, -out);
    m.ink(G).can(p, .055f, .016f, 0, 9, {74, a / Deg, 0});
  }  // coins it has swallowed
  {
    Vec3 o = norm(Vec3{-.75f, .6f, -.5f});
    Vec3 p = m.onto(Vec3{0, .35f, 0} + o * 2, -o);
    // Shapes from here on are written about their own origin and placed at this spot, .03 below
    // the skin. The empty move() further down ends that.
    m.move(p - o * .03f, {-38, 55, 0});
  }
  m.ink(0x6B3A2C).tube({{{0, .1f, 0}, .018f}, {{0, .25f, 0}, .018f}}, 5);
  m.ink(G).box({0, .09f, 0}, {.09f, .018f, .02f});
  m.egg({0, .27f, 0}, {.03f, .03f, .03f}, 5);
  m.ink(0xDCE4EA).box({0, -.02f, 0}, {.035f, .1f, .008f});
  m.move();
  // One and a half times slower: the idle clip takes 2.25 instead of 1.5, while "hit" keeps its
  // .36.
  slimeClips(m, 1.5f);
  slimeBlows(m);
}
