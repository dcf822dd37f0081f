// What lies about or stands open: ways to other zones, chests, flags, and what monsters drop.
#include "model.h"
using namespace std;

// Builds props, a sheep and the things monsters leave behind, one model per function. Shapes go
// into the part opened last, or into the one named with in(), and are given in model coordinates
// even when the part has its own pivot. The clips then move the parts by name, so renaming a part
// means changing its pose strings too. The four drops have no clips of their own.
static const int Wood = 0x9A6B40, Iron = 0x5A4A44, Gold = 0xE8B548;

MODEL(ZoneMove) {  // a ring of light over a worn stone: the way to another zone
  m.part("Bip001");
  m.dummy("Dummy_Head_Top", "Bip001", {0, 2.3f, 0});
  m.dummy("Dummy_Root", "Bip001", {});
  m.ground = true;
  // The profile is pairs of radius and height, and radius 0 at the end closes the top. The crease
  // of 30 makes build() keep edges sharper than 30 degrees hard.
  m.ink(0xB7A58C, 0xD6C5A6, 0, .2f).lathe({}, {{1.2f, 0}, {1.25f, .06f}, {1.1f, .14f}, {0, .14f}}, 18).crease = 30;
  m.glow(0x8FE0D8).ring({0, .16f, 0}, .85f, .035f, 24, 4);
  // Pivot and shape share the centre (0, 1.15, 0), so the ring spins in place instead of swinging
  // round the root. Inner and Spark do the same.
  m.part("Ring", "Bip001", {0, 1.15f, 0});
  m.glow(0x7FD6E0).ring({0, 1.15f, 0}, .8f, .055f, 26, 5, {90, 0, 0});
  m.part("Inner", "Bip001", {0, 1.15f, 0});
  m.glow(0xDFF8F0).ring({0, 1.15f, 0}, .56f, .03f, 22, 4, {90, 0, 0});
  m.part("Spark", "Bip001", {0, 1.15f, 0});
  for (int i = 0; i < 5; i++) {
    // 1.2566 is a fifth of a full turn in radians, so the five sparks are evenly spaced. Their
    // radius of .66 runs between the two rings at .8 and .56.
    const float a = i * 1.2566f;
    m.glow(0xFFF0B0).egg({cos(a) * .66f, 1.15f + sin(a) * .66f, 0}, {.05f, .05f, .05f}, 5);
  }
  // The keys are quarter turns one second apart. A further quarter after 270 gives 360, the
  // opening pose again, so the loop closes at 4 without a jump.
  m.clips.push_back({"std",
                     4,
                     true,
                     {{0, "Ring 0 0 0; Inner 0 0 0; Spark 0 0 0; Ring* 1 1 1"},
                      {1, "Ring 0 8 90; Inner 0 -10 -90; Spark 0 0 -90; Ring* 1.04 1.04 1"},
                      {2, "Ring 0 0 180; Inner 0 0 -180; Spark 0 0 -180; Ring* 1 1 1"},
                      {3, "Ring 0 -8 270; Inner 0 10 -270; Spark 0 0 -270; Ring* 1.04 1.04 1"}},
                     ""});
}

MODEL(chest) {  // its lid opens
  m.ground = true;
  m.part("Bip001");
  m.dummy("Dummy_Hit", "Bip001", {0, .4f, 0});
  m.dummy("Dummy_Head_Top", "Bip001", {0, .95f, 0});
  m.ink(0x8A5A34, Wood, 0, .5f).box({0, .26f, 0}, {.5f, .26f, .32f}, .03f);
  m.ink(Gold);
  // Slightly larger than the wooden box in height and depth (.275 over .26, .335 over .32), so the
  // bands stand out by .015.
  for (float x : {-.36f, .36f}) m.box({x, .26f, 0}, {.045f, .275f, .335f}, .01f);
  m.glow(0xFFE08A).box({0, .5f, 0}, {.42f, .02f, .25f});
  // The pivot is the hinge: the upper back edge of the box. The clips only need to turn the lid
  // about x.
  m.part("Lid", "Bip001", {0, .52f, -.3f});
  m.ink(Wood, 0xB4824E, .5f, .8f)
      .prism({{-.32f, .52f}, {.32f, .52f}, {.3f, .66f}, {.18f, .76f}, {0, .8f}, {-.18f, .76f}, {-.3f, .66f}}, -.5f, .5f)
      .crease = 40;
  for (Vec3& p : m.parts[m.cur].shapes.back().p) p = {p.z, p.y, p.x};
  // Still in the Lid part, so the clasp swings up with it.
  m.ink(Gold).box({0, .52f, .33f}, {.09f, .1f, .03f}, .01f);
  m.ink(Iron).egg({0, .5f, .365f}, {.025f, .035f, .01f}, 6);
  m.clips.push_back({"std", 1, true, {{0, "Lid 0 0 0"}, {.5f, "Lid 0 0 0"}}, ""});
  m.clips.push_back(
      {"hit",
       .36f,
       false,
       {{.05f, "Bip001 -7 0 4; Lid -26 0 0"}, {.14f, "Bip001 4 0 -3; Lid -4 0 0"}, {.24f, "Bip001 -2 0 1; Lid -9 0 0"}},
       ""});
  // The lid flies past its rest to -110, falls back to -92 and holds that from .5 to the end.
  m.clips.push_back(
      {"dead", .8f, false, {{0, "Lid 0 0 0"}, {.3f, "Lid -110 0 0"}, {.5f, "Lid -92 0 0"}, {.8f, "Lid -92 0 0"}}, ""});
}

MODEL(sheep) {
  m.part("Bip001");
  m.part("Body", "Bip001", {0, .3f, 0});
  m.part("Head", "Body", {0, .55f, .34f});
  m.ink(0x4A3A34);
  // Head is the current part here; in("Body") puts the legs where they follow the body and not the
  // nodding head.
  for (float x : {-.15f, .15f})
    for (float z : {-.2f, .2f}) m.in("Body").tube({{{x, .32f, z}, .06f}, {{x, .05f, z}, .055f}}, 6);
  m.in("Body").ink(0xE6DCC8, 0xFFFAEE, .25f, .8f);
  m.blob(
      260, {-.5f, .1f, -.6f}, {.5f, 1, .6f},
      [](Vec3 p) {
        // Added to the distance, this moves the surface in and out by at most .025. One wave is
        // about .37 long, and the shifts of 1 and 2 keep the three axes out of step.
        const float curls = .025f * sin(p.x * 17) * sin(p.y * 17 + 1) * sin(p.z * 17 + 2);
        return dEgg(p, {0, .52f, -.02f}, {.34f, .3f, .42f}) + curls;
      },
      .035f);
  m.in("Head").ink(0x5A463E).egg({0, .6f, .46f}, {.14f, .16f, .17f}, 9);
  for (float x : {-1.f, 1.f}) m.egg({x * .18f, .66f, .4f}, {.09f, .035f, .05f}, 6, {0, 0, x * -22});
  m.ink(0xFFFAEE).egg({0, .75f, .4f}, {.13f, .09f, .12f}, 8);
  // The dark egg reaches z = .634 and the white one .625, so the pupil shows in front.
  for (float x : {-.06f, .06f}) {
    m.ink(0xFFFFFF).egg({x, .63f, .605f}, {.032f, .04f, .02f}, 6);
    m.ink(0x2A1E1A).egg({x, .628f, .622f}, {.018f, .025f, .012f}, 5);
  }
  m.dummy("Dummy_Root", "Bip001", {});
  m.dummy("Dummy_Head_Top", "Body", {0, .95f, 0});
  // The head goes down to graze, turns a little to the side at 1.5 and is up again when the loop
  // restarts.
  m.clips.push_back(
      {"std",
       2.4f,
       true,
       {{0, "Body* 1 1 1; Head 0 0 0"}, {.8f, "Body* 1.02 .97 1.02; Head 26 0 0"}, {1.5f, "Head 30 10 0"}},
       ""});
  m.clips.push_back({"run", .5f, true, {{0, "Body@ 0 0 0; Body -6 0 0"}, {.25f, "Body@ 0 .1 0; Body 6 0 0"}}, ""});
}

// What monsters drop.
MODEL(drop_gold) {
  m.part("Bip001");
  m.ground = true;
  // Four coins lie at the bottom, two rest at about .08 and one tops the heap at .14.
  const Vec3 at[7] = {{0, .03f, 0},        {.17f, .03f, .05f},   {-.12f, .03f, .12f}, {-.08f, .03f, -.15f},
                      {.08f, .08f, -.04f}, {-.03f, .085f, .07f}, {.02f, .14f, 0}};
  // The remainders give each coin a different small tilt, 0 to 8 degrees about x and 0 to 6 about
  // z, the same on each build.
  for (int i = 0; i < 7; i++)
    m.ink(i % 2 ? 0xF5C451 : Gold).can(at[i], .1f, .025f, .01f, 10, {float(i * 7 % 9), 0, float(i * 5 % 7)});
}
MODEL(drop_item) {  // a little bag
  m.part("Bip001");
  m.ground = true;
  // The profile narrows to .06 at height .3, where the cord is tied, flares to .11 and dips back
  // to the middle.
  m.ink(0x8A5A34, 0xB07C4A, 0, .3f)
      .lathe({}, {{.14f, 0}, {.2f, .1f}, {.16f, .24f}, {.06f, .3f}, {.11f, .38f}, {0, .36f}}, 10);
  m.ink(0xC9513A).ring({0, .3f, 0}, .07f, .02f, 10, 4);
}
MODEL(drop_exp) {  // a drop of light
  m.part("Bip001");
  // Hovers: the lowest point is .25 - .13 = .12 above the floor.
  m.glow(0x9ADCF5).egg({0, .25f, 0}, {.13f, .13f, .13f}, 8);
  m.glow(0xF0FBFF).egg({-.03f, .29f, .07f}, {.05f, .05f, .05f}, 6);
}
MODEL(drop_pet) {  // an egg
  m.part("Bip001");
  m.ink(0xF1E2C2, 0xFFF8E8, 0, .45f).lathe({}, {{.08f, 0}, {.17f, .1f}, {.18f, .2f}, {.12f, .34f}, {0, .42f}}, 12);
  m.ink(0x7FAE8C);
  // The spots wind upwards round the shell, about 74 degrees and .045 higher each time, from y =
  // .12 to .3.
  for (int i = 0; i < 5; i++) {
    const float a = i * 1.3f;
    m.egg({sin(a) * .15f, .12f + .045f * i, cos(a) * .15f}, {.035f, .035f, .035f}, 6);
  }
}
