// Beasts on four legs, the mount and the pets.
#include "monsters.h"
#include "people.h"
using namespace std;

// Measures are in the space of the whole figure: y is up from the ground, z forward, x to the
// figure's left. leg is the height of the Body pivot, x half the distance between left and right
// legs, front and back their places along z, thick the radius that the leg shapes are scaled by.
// neck and tail are pivots, height is where a rider sits.
struct Beast {
  float leg, x, front, back, thick;
  int fur, foot;
  Vec3 neck, tail;
  float height;
};
// Makes the parts, the legs and the dummies that do not belong to the head. Trunk, head and tail
// are left to the model, which has to call this first, since they go into the parts made here.
static void beast(Model& m, const Beast& b) {
  m.part("Bip001");
  m.dummy("Dummy_Root", "Bip001", {});
  m.part("Body", "Bip001", {0, b.leg, 0});
  m.part("Head", "Body", b.neck);
  m.part("Tail", "Body", b.tail);
  for (int f = 0; f < 2; f++)
    for (int s = 0; s < 2; s++) {
      // s = 1 is the left side, at positive x, and f = 1 the front, which gives LegBR, LegBL,
      // LegFR and LegFL. The last letter matters: the clips tell the sides of a limb by it.
      float x = s ? b.x : -b.x, z = f ? b.front : b.back, t = b.thick;
      m.part(string("Leg") + (f ? "F" : "B") + (s ? "L" : "R"), "Body", {x, b.leg + .04f, z});
      m.ink(b.fur);
      Vec3 c = hex(b.fur), d = hex(b.foot);
      float L = b.leg;
      // The foot colour turns into fur between 30 and 42 percent of the leg's length; for the
      // boar, with a leg of .3, that is from .09 to .126.
      m.paint([=](Vec3 p) { return mix(d, c, smooth(L * .3f, L * .42f, p.y)); });
      m.tube({{{x, L + .04f, z}, t * 1.25f}, {{x, L * .45f, z - .01f}, t * .85f}, {{x, t * .7f, z}, t * .9f}}, 8);
      // The egg's half height is a little more than the height of its centre, so the foot just
      // meets the ground: with t = .1 it reaches from .113 down to -.003.
      m.ink(b.foot).egg({x, t * .55f, z + t * .4f}, {t * 1.08f, t * .58f, t * 1.35f}, 8);
    }
  // The legs were the last parts in use. Without this the trunk that a model draws next would not
  // go into Body.
  m.in("Body");
  m.dummy("Dummy_Hit", "Body", {0, b.leg + .15f, .1f});
  m.dummy("Dummy_Mount", "Body", {0, b.height, 0});
  m.dummy("Dummy_ChiBang", "Body", {0, b.height * .95f, .05f});
  m.dummy("Dummy_WeaponR", "Body", {-b.x, b.leg, b.front});
  m.dummy("Dummy_WeaponL", "Body", {b.x, b.leg, b.front});
  // Seconds by which a part runs behind its keys when the clips are baked, so the head and still
  // more the tail trail the trunk.
  m.lag = {{"Head", .04f}, {"Tail", .08f}};
}
// Places the head's dummies from two points. For the boar, with the eye at {0, .62, .8} and the
// top at {0, .86, .5}, the head's centre is {0, .74, .65}, its middle {0, .74, .72} and its bottom
// {0, .42, .8}.
static void headDummies(Model& m, Vec3 eye, Vec3 top) {
  Vec3 c = (eye + top) * .5f;
  m.dummy("Dummy_Head", "Head", c);
  m.dummy("Dummy_Eye", "Head", eye);
  m.dummy("Dummy_Head_Top", "Head", top);
  m.dummy("Dummy_Head_Middle", "Head", Vec3{0, (eye.y + top.y) / 2, eye.z * .9f});
  m.dummy("Dummy_Head_Bottom", "Head", eye - Vec3{0, .2f, 0});
}
// s stretches lengths and key times together, so a larger beast moves through the same poses more
// slowly; hit and born keep their times. Has to come after the shapes of Body, because the dead
// clip measures them.
static void beastClips(Model& m, float s = 1) {
  // A loop needs no key at its end, as bake leads it back to the first pose.
  clip(m, "std", 2 * s, true,
       {{0, "Body* 1 1 1; Head 0 0 0; Tail 0 -14 0"},
        {.7f * s, "Body* 1.015 1.025 1; Head 4 8 0; Tail 0 14 0"},
        {1.4f * s, "Body* 1 1 1; Head -2 -8 4; Tail 0 -10 0"}});
  // The last string is the base pose: the legs are in no key, so they stay braced like this for
  // the whole clip.
  clip(m, "astd", .7f * s, true,
       {{0, "Body@ 0 -.03 0; Body 5 0 0; Head 10 0 0; Tail -24 -10 0"},
        {.35f * s, "Body@ 0 -.055 .02; Body 7 0 0; Head 4 5 0; Tail -30 12 0"}},
       "LegFR 14 0 6; LegFL 8 0 6; LegBR -12 0 6; LegBL -8 0 6");
  // A gallop: stretched at 0, gathered at .22, with the trunk in the air at both and down in
  // between. Left and right legs differ by some degrees, so that a pair does not move as one. The
  // head turns against the trunk to stay fairly level.
  clip(m, "run", .44f * s, true,
       {{0,
         "LegFR 52 0 0; LegFL 38 0 0; LegBR -50 0 0; LegBL -38 0 0; Body -7 0 0; Body@ 0 .09 0; Head 6 0 0; Tail -30 0 "
         "0"},
        {.11f * s, "LegFR 8 0 0; LegFL 22 0 0; LegBR -14 0 0; LegBL -30 0 0; Body 3 0 0; Body@ 0 0 0"},
        {.22f * s,
         "LegFR -48 0 0; LegFL -34 0 0; LegBR 46 0 0; LegBL 32 0 0; Body 9 0 0; Body@ 0 .06 0; Head -8 0 0; Tail -4 0 "
         "0"},
        {.33f * s, "LegFR -6 0 0; LegFL -24 0 0; LegBR 26 0 0; LegBL 34 0 0; Body 1 0 0; Body@ 0 0 0"}});
  // Crouches back to -.2, leaps to .42, lands at .46. With no key at the start or the end, bake
  // adds the rest pose there, so the beast slides back to its place by itself.
  clip(m, "atk1", .6f * s, false,
       {{.18f * s,
         "Body@ 0 -.08 -.2; Body -6 0 0; Head 26 0 0; LegFR 30 0 0; LegFL 26 0 0; LegBR 20 0 0; LegBL 24 0 0; Tail -30 "
         "0 0"},
        {.28f * s,
         "Body@ 0 .12 .42; Body -14 0 0; Head -30 0 0; LegFR 56 0 0; LegFL 44 0 0; LegBR -50 0 0; LegBL -46 0 0; Tail "
         "10 0 0"},
        {.36f * s,
         "Body@ 0 -.03 .46; Body 9 0 0; Head 12 0 0; LegFR 10 0 0; LegFL 14 0 0; LegBR -20 0 0; LegBL -16 0 0"},
        {.46f * s, "Body@ 0 0 .26; Body 2 0 0"}});
  clip(m, "hit", .36f, false,
       {{.05f,
         "Body@ 0 .03 -.18; Body -10 12 6; Head -24 16 0; LegFR 26 0 10; LegFL 22 0 10; LegBR 18 0 0; LegBL 18 0 0"},
        {.17f, "Body@ 0 -.05 -.1; Body 4 4 0; Head 12 0 0"}});
  // Nod, turn and lean of the head peak at different times, which makes it circle rather than
  // swing.
  clip(m, "swim", 1.6f * s, true,  // stunned
       {{0, "Head 24 10 16; Body 2 0 5; Tail 20 10 0"},
        {.4f * s, "Head 32 0 0; Body 5 4 0"},
        {.8f * s, "Head 24 -10 -16; Body 2 0 -5; Tail 20 -10 0"},
        {1.2f * s, "Head 14 0 0; Body -2 -4 0"}},
       "Body@ 0 -.05 0; LegFR 12 0 14; LegFL 6 0 14; LegBR -10 0 12; LegBL -14 0 12");
  // Ends with a separator, like d below, so that further parts can be joined on.
  string fall = "LegFR 24 0 -14; LegFL 10 0 -4; LegBR -20 0 -14; LegBL -8 0 -4; ";
  char d[160];
  auto& trunk = m.parts[m.find("Body")];
  float wide = 0;
  // Half the width of the trunk, which becomes its height once it lies on its side. The cap of .45
  // keeps a shape that juts out from lifting the body off the ground.
  for (auto& s : trunk.shapes) wide = max(wide, min(s.hi.x, .45f));
  // The shift is counted from the pivot's own height: with a pivot at .3 and a half width of .39
  // it is .09, and the pivot ends .39 above the ground.
  snprintf(d, 160, "Body@ 0 %.2f 0; Body 0 0 86; ", wide - trunk.at.y);
  // Falls to its right, bounces from 86 back to 74 degrees and settles. The last key lies exactly
  // at the clip's length; otherwise bake would add the rest pose there and the dead beast would
  // stand up again.
  clip(m, "dead", .95f * s, false,
       {{.12f * s, "Body@ 0 .14 -.1; Body -12 0 14; Head -24 0 0"},
        {.4f * s, d + fall + "Head 0 0 16; Tail 0 0 0"},
        {.5f * s, "Body 0 0 74; LegFL 20 0 20; LegBL -20 0 20"},
        {.62f * s, d + string("LegFL 10 0 0; LegBL -8 0 0")},
        {.95f * s, d + fall + "Head 8 0 10; Tail 10 0 0"}});
  // Bip001 carries all other parts, so the whole figure grows from a twentieth, stretches in the
  // air and is squashed at .4, when it lands. The scale returns to 1 at the end, since no key
  // stands there.
  clip(m, "born", .7f, false,
       {{0, "Bip001* .05 .05 .05; Bip001@ 0 .3 0"},
        {.28f, "Bip001* .86 1.2 .86; Bip001@ 0 .24 0; LegFR 30 0 0; LegFL 30 0 0; LegBR -30 0 0; LegBL -30 0 0"},
        {.4f, "Bip001* 1.16 .78 1.16; Bip001@ 0 0 0; LegFR 0 0 8; LegFL 0 0 8; LegBR 0 0 8; LegBL 0 0 8"},
        {.55f, "Bip001* .95 1.06 .95"}});
}
MODEL(boar) {
  beast(m, {.3f, .22f, .28f, -.34f, .1f, 0x7A5238, 0x4A3830, {0, .56f, .36f}, {0, .66f, -.56f}, .95f});
  auto fur = [&](int a, int b, float y0, float y1) { m.ink(a, b, y0, y1); };
  fur(0x8A5E42, 0xA8744E, .25f, .85f);
  // The function is a distance, below zero inside the shape, and the last number of blend rounds
  // the seam. The box has to hold the whole shape: the larger egg reaches from .24 to .92 in
  // height and from -.62 to .42 in z.
  m.blob(
      380, {-.6f, .1f, -.8f}, {.6f, 1.2f, .7f},
      [](Vec3 p) {
        return blend(dEgg(p, {0, .58f, -.1f}, {.39f, .34f, .52f}), dEgg(p, {0, .64f, .2f}, {.37f, .35f, .33f}), .12f);
      },
      .035f);
  m.ink(0x5A3A2C, 0x7A4A34, .8f, 1.1f);
  // Seven bristles from z .38 back to -.4. The sine lifts the middle ones to about .93, and their
  // tips shrink from .19 to .118. Each starts .05 below its own origin, so that no gap shows at
  // the skin.
  for (int i = 0; i < 7; i++) {
    float z = .38f - i * .13f;
    m.lathe({0, .88f + .05f * sin(i * .55f), z}, {{.075f, -.05f}, {.05f, .06f}, {0, .19f - .012f * i}}, 5, {-32, 0, 0});
  }
  m.in("Tail").ink(0x7A4A34).tube({{{0, .66f, -.55f}, .035f},
                                   {{.04f, .72f, -.66f}, .028f},
                                   {{-.02f, .64f, -.7f}, .022f},
                                   {{.03f, .6f, -.68f}, .012f}},
                                  5);
  m.in("Head");
  fur(0x8A5E42, 0xB07A52, .3f, .85f);
  m.blob(
      260, {-.4f, .2f, .2f}, {.4f, 1.0f, 1.2f},
      [](Vec3 p) {
        return blend(dEgg(p, {0, .55f, .55f}, {.29f, .28f, .28f}), dRod(p, {0, .47f, .7f}, {0, .45f, .86f}, .17f, .13f),
                     .1f);
      },
      .03f);
  m.ink(0xE8A08C).can({0, .45f, .985f}, .125f, .035f, .02f, 10, {90, 0, 0});
  m.ink(0x6A3A34);
  for (float x : {-.045f, .045f}) m.egg({x, .46f, 1.02f}, {.02f, .03f, .01f}, 5);
  eyes(m, .125f, .62f, .062f, 0x8A3A2C);
  m.ink(0x4A2E24);
  // The decal starts at z = 2, in front of the face, and is aimed back at it. The sign of x turns
  // the slope round, so that the brows mirror each other: the lower corners are at -.038 and .01
  // for x = 1, at .01 and -.038 for x = -1.
  for (float x : {-1.f, 1.f})
    m.decal({x * .13f, .705f, 2}, {0, 0, -1},
            {{-.06f, -.014f - x * .024f},
             {.06f, -.014f + x * .024f},
             {.06f, .018f + x * .024f},
             {-.06f, .018f - x * .024f}},
            .01f);
  for (float x : {-1.f, 1.f}) {
    m.ink(0xF6EBD2).tube(
        {{{x * .13f, .4f, .86f}, .045f}, {{x * .21f, .43f, .93f}, .036f}, {{x * .23f, .57f, .95f}, .006f}}, 6);
    m.ink(0x7A4A34).lathe({x * .2f, .76f, .46f}, {{.08f, 0}, {.07f, .07f}, {0, .19f}}, 6, {-10, 0, x * -42});
  }
  headDummies(m, {0, .62f, .8f}, {0, .86f, .5f});
  m.swell("Head", 1.22f);
  m.shorten(.3f, .86f);
  // Last of the steps on the shape, so that the dead clip measures the finished trunk.
  beastClips(m);
  tuskOrClaw(m);
  stomp(m);
}
// The body that wolf and fox share. slim narrows the trunk across only, not in height or length.
// Head is the part in use at the end, and both callers go on to draw the face without choosing it
// again.
static void canine(Model& m, int top, int belly, int dark, float slim) {
  beast(m, {.44f, .14f, .24f, -.32f, .072f, top, belly, {0, .68f, .3f}, {0, .64f, -.42f}, .86f});
  Vec3 a = hex(belly), b = hex(top);
  // The inner function is used after coat has returned, so it has to copy y0 and y1; references to
  // them would be dead by then.
  auto coat = [=](float y0, float y1) { return [=](Vec3 p) { return mix(a, b, smooth(y0, y1, p.y)); }; };
  m.paint(coat(.42f, .56f))
      .blob(
          330, {-.5f, .2f, -.7f}, {.5f, 1.1f, .7f},
          [=](Vec3 p) {
            float d = blend(dEgg(p, {0, .58f, -.18f}, {.21f * slim, .2f, .34f}),
                            dEgg(p, {0, .62f, .18f}, {.25f * slim, .26f, .24f}), .14f);
            // A ruff of five tufts round the neck, 1.256 radians or a fifth of a turn apart. The
            // first points straight up, from {0, .78, .26} to {0, .8, .2}, and each thins from .09
            // to .02.
            for (int i = 0; i < 5; i++) {
              float t = i * 1.256f;
              d = blend(d,
                        dRod(p, {sin(t) * .12f, .68f + cos(t) * .1f, .26f}, {sin(t) * .27f, .6f + cos(t) * .2f, .2f},
                             .09f, .02f),
                        .06f);
            }
            return d;
          },
          .03f);
  // The limits run backward because the tail does: the top colour ends at z -.78 and the tip is in
  // the belly colour from -.9 on.
  m.in("Tail")
      .paint([=](Vec3 p) { return mix(b, a, smooth(-.78f, -.9f, p.z)); })
      .blob(
          130, {-.3f, .3f, -1.2f}, {.3f, 1.2f, -.3f},
          [](Vec3 p) {
            return blend(dRod(p, {0, .64f, -.42f}, {0, .7f, -.7f}, .06f, .14f),
                         dRod(p, {0, .7f, -.7f}, {0, .86f, -1.0f}, .14f, .02f), .06f);
          },
          .03f);
  // The border between the colours rises toward the front, by .25 for each unit of z. At z = .6 it
  // lies between .74 and .84, at the nose near .85 about .06 higher, which keeps most of the
  // muzzle light.
  m.in("Head")
      .paint([=](Vec3 p) { return mix(a, b, smooth(.74f, .84f, p.y + .25f * (p.z - .6f) * -1)); })
      .blob(
          300, {-.45f, .5f, .1f}, {.45f, 1.2f, 1.1f},
          [](Vec3 p) {
            float d = dEgg(p, {0, .88f, .46f}, {.25f, .22f, .23f});
            d = blend(d, dRod(p, {0, .82f, .62f}, {0, .8f, .82f}, .115f, .07f), .08f);
            for (float x : {-1.f, 1.f})
              d = blend(d, dRod(p, {x * .16f, .82f, .46f}, {x * .31f, .76f, .42f}, .1f, .015f), .05f);
            return d;
          },
          .026f);
  m.ink(0x2E2422).egg({0, .835f, .885f}, {.045f, .035f, .035f}, 7);
  for (float x : {-1.f, 1.f}) {
    Vec3 c = hex(top) * .95f;
    m.paint([=](Vec3) {
       return c;
     }).lathe({x * .14f, 1.03f, .42f}, {{.09f, 0}, {.07f, .09f}, {0, .25f}}, 6, {-6, 0, x * -14});
    // The dark inside of the ear is a smaller cone .035 further forward, so it shows only from the
    // front.
    m.ink(dark).lathe({x * .14f, 1.035f, .455f}, {{.055f, 0}, {.04f, .08f}, {0, .18f}}, 5, {-4, 0, x * -14});
  }
  headDummies(m, {0, .93f, .66f}, {0, 1.1f, .42f});
}
MODEL(wolf) {
  canine(m, 0x66748C, 0xDCDCD6, 0x4A4450, 1);
  eyes(m, .115f, .92f, .052f, 0xD9A93C);
  m.ink(0x3A4050);
  for (float x : {-1.f, 1.f})
    m.decal({x * .12f, .985f, 2}, {0, 0, -1},
            {{-.05f, -.01f - x * .02f}, {.05f, -.01f + x * .02f}, {.05f, .014f + x * .02f}, {-.05f, .014f - x * .02f}},
            .008f);
  m.ink(0xFFFFFF);
  // Turned by 180 degrees, so the fangs point down.
  for (float x : {-1.f, 1.f}) m.lathe({x * .05f, .775f, .82f}, {{.016f, 0}, {0, .06f}}, 4, {180, 0, 0});
  m.swell("Head", 1.24f);
  m.swell("Tail", 1.2f);
  m.shorten(.4f, .82f);
  m.size = 1.3f;
  beastClips(m);
}
MODEL(pet_fox) {
  canine(m, 0xE08A42, 0xFFF1DA, 0x5A3A30, .95f);
  eyes(m, .115f, .92f, .062f, 0x6A4A2C);
  m.ink(0xF0A587);
  for (float x : {-1.f, 1.f}) m.spot({x * .19f, .845f, 2}, {0, 0, -1}, .035f, .02f, .006f, 6);
  // The collar belongs to Body, so it stays on the neck when the head turns or is swollen.
  m.in("Body").ink(0x4F8C8C).ring({0, .76f, .3f}, .185f, .045f, 12, 5, {50, 0, 0});
  m.ink(0xE8B54A).egg({0, .61f, .45f}, {.04f, .04f, .04f}, 7);
  m.swell("Head", 1.45f);
  m.swell("Tail", 1.35f);
  m.shorten(.42f, .66f);
  m.size = .78f;
  // Quicker than the wolf: the run takes .396 seconds instead of .44.
  beastClips(m, .9f);
}
MODEL(mount_stag) {  // carries a rider: Dummy_Mount is the saddle
  beast(m, {.78f, .19f, .36f, -.44f, .085f, 0xB07A4C, 0x5A4034, {0, 1.12f, .46f}, {0, 1.1f, -.62f}, 1.27f});
  Vec3 a = hex(0xF2E2C4), b = hex(0xBE8654);
  m.paint([=](Vec3 p) { return mix(a, b, smooth(.78f, .98f, p.y)); })
      .blob(
          420, {-.6f, .4f, -1}, {.6f, 1.7f, 1},
          [](Vec3 p) {
            float d =
                blend(dEgg(p, {0, 1.0f, -.28f}, {.29f, .27f, .4f}), dEgg(p, {0, 1.0f, .26f}, {.28f, .29f, .32f}), .16f);
            return blend(d, dRod(p, {0, 1.08f, .42f}, {0, 1.42f, .66f}, .19f, .13f), .14f);
          },
          .036f);
  m.ink(0xF6EBD6).blob(
      120, {-.4f, .7f, .3f}, {.4f, 1.4f, .9f},
      [](Vec3 p) {
        return blend(dEgg(p, {0, 1.06f, .52f}, {.2f, .22f, .16f}), dRod(p, {0, 1.0f, .6f}, {0, .82f, .58f}, .1f, .02f),
                     .08f);
      },
      .034f);
  // The trunk from above without its neck. The cloth is laid on this surface, so the two have to
  // be changed together.
  auto back = [](Vec3 p) {
    return blend(dEgg(p, {0, 1.0f, -.28f}, {.29f, .27f, .4f}), dEgg(p, {0, 1.0f, .26f}, {.28f, .29f, .32f}), .16f);
  };
  auto cloth = [&](int c, float w, float z0, float z1, float lift) {
    m.ink(c).sheet(
        8, 3,
        [=](float u, float v) {
          // The angle is counted from straight up, so u = .5 is the ridge of the back, and 112
          // degrees reach a little under the widest part of the flank.
          float t = mix(-w, w, u) * Deg;
          Vec3 d{sin(t), cos(t), 0}, o{0, 1.0f, mix(z1, z0, v)};
          // Walks outward from the middle of the trunk until it leaves the surface, which it
          // passes by no more than one step of .004. The start has to lie inside; from outside the
          // cloth would collapse onto the axis.
          float r = 0;
          while (back(o + d * r) < 0) r += .004f;
          return o + d * (r + lift);
        },
        lift);
  };
  cloth(0xE6C98C, 112, -.34f, .3f, .014f);
  // Smaller than the first cloth on all sides and .01 further out, so that the first shows round
  // it as a border.
  cloth(0xB4452F, 106, -.3f, .26f, .024f);
  m.ink(0x6B4630).blob(
      170, {-.4f, 1.1f, -.5f}, {.4f, 1.6f, .4f},
      [](Vec3 p) {
        float d = dEgg(p, {0, 1.25f, 0}, {.2f, .07f, .24f});
        d = blend(d, dEgg(p, {0, 1.33f, -.25f}, {.17f, .09f, .05f}), .08f);
        return blend(d, dRod(p, {0, 1.28f, .2f}, {0, 1.38f, .24f}, .05f, .035f), .06f);
      },
      .03f);
  m.ink(0xE0AE52).egg({0, 1.41f, .25f}, {.045f, .045f, .045f}, 6);
  for (float x : {-1.f, 1.f}) {
    m.ink(0x9A6B40).egg({x * .34f, 1.0f, -.42f}, {.1f, .14f, .13f}, 8);
    m.ink(0xE0AE52).box({x * .435f, 1.02f, -.42f}, {.015f, .03f, .03f});
  }
  // The neck is part of the trunk here, so the head has to turn at the upper end of the neck and
  // not at its root, where beast put the pivot.
  m.parts[m.find("Head")].at = {0, 1.42f, .64f};
  m.in("Tail").ink(0xF6EBD6).egg({0, 1.12f, -.68f}, {.07f, .12f, .08f}, 7, {-30, 0, 0});
  m.in("Head")
      .paint([=](Vec3 p) { return mix(a, b, smooth(1.4f, 1.5f, p.y - .2f * (p.z - .8f))); })
      .blob(
          270, {-.4f, 1.1f, .3f}, {.4f, 1.9f, 1.4f},
          [](Vec3 p) {
            return blend(dEgg(p, {0, 1.53f, .74f}, {.19f, .19f, .21f}),
                         dRod(p, {0, 1.47f, .88f}, {0, 1.42f, 1.06f}, .115f, .085f), .08f);
          },
          .026f);
  m.ink(0x3A2722).egg({0, 1.46f, 1.14f}, {.045f, .035f, .03f}, 7);
  for (float x : {-1.f, 1.f}) {
    // d has length 1 and points inward and back, so e lies 1.5 out from the eye on that line. For
    // x = 1 that is {1.32, 1.555, 1.76}, from where the spots are aimed at the head.
    Vec3 d{-x * .8f, 0, -.6f}, e = Vec3{x * .12f, 1.555f, .86f} - d * 1.5f;
    // Dark, brown and white are raised by .006, .009 and .012, so that each lies over the one
    // before it.
    m.ink(0x32231F).spot(e, d, .045f, .065f, .006f, 10);
    m.ink(0x7A4E34).spot(e - Vec3{0, .024f, 0}, d, .03f, .032f, .009f, 8);
    m.ink(0xFFFFFF).spot(e + Vec3{0, .024f, 0}, d, .017f, .021f, .012f, 6);
    m.ink(0xB07A4C).egg({x * .24f, 1.66f, .64f}, {.12f, .055f, .035f}, 7, {0, x * 20, x * 22});
    m.ink(0xE9D9B8, 0xF8EED6, 1.7f, 2.2f)
        .tube({{{x * .08f, 1.68f, .68f}, .036f},
               {{x * .2f, 1.88f, .6f}, .034f},
               {{x * .32f, 2.02f, .58f}, .028f},
               {{x * .3f, 2.26f, .64f}, .01f}},
              5);
    // The branches begin on or beside points of the main antler and are thinner there, so their
    // ends are hidden in it.
    m.tube({{{x * .2f, 1.88f, .6f}, .028f}, {{x * .16f, 2.05f, .74f}, .01f}}, 5);
    m.tube({{{x * .31f, 2.0f, .58f}, .026f}, {{x * .46f, 2.14f, .54f}, .01f}}, 5);
  }
  m.ink(0x8A3A2C).ring({0, 1.46f, .92f}, .125f, .018f, 10, 4, {70, 0, 0});
  headDummies(m, {0, 1.56f, .9f}, {0, 1.74f, .7f});
  m.dummy("Dummy_Mount", "Body", {0, 1.3f, -.02f});
  // beast has already put this dummy at {0, 1.27, 0}. Setting the place directly makes sure that
  // it ends up at the saddle, whose seat has its top at 1.32.
  m.parts[m.find("Dummy_Mount")].at = {0, 1.3f, -.02f};
  m.swell("Head", 1.22f);
  m.shorten(.72f, .74f);
  beastClips(m, 1.15f);
}
// Has no legs to walk on, so it makes its own parts and clips in place of beast and beastClips.
// The lowest shapes, the feet, end .27 above the ground.
MODEL(pet_dragon) {  // hovers on its wings
  m.part("Bip001");
  m.dummy("Dummy_Root", "Bip001", {});
  m.part("Body", "Bip001", {0, .6f, 0});
  m.part("Head", "Body", {0, .78f, .06f});
  m.part("Tail", "Body", {0, .48f, -.16f});
  Vec3 t = hex(0x5BA89A), c = hex(0xFFEBC0);
  int dark = 0x3F7F78;
  m.in("Body")
      .paint([=](Vec3 p) { return mix(t, c, smooth(.1f, .16f, p.z - fabs(p.x) * .35f)); })
      .blob(
          200, {-.4f, .2f, -.4f}, {.4f, 1, .4f},
          [](Vec3 p) {
            return blend(dEgg(p, {0, .56f, 0}, {.2f, .23f, .19f}), dRod(p, {0, .7f, .02f}, {0, .82f, .05f}, .12f, .11f),
                         .08f);
          },
          .026f);
  for (float x : {-1.f, 1.f}) {
    m.ink(0x5BA89A).tube({{{x * .16f, .62f, .1f}, .05f}, {{x * .19f, .52f, .2f}, .045f}}, 6);
    m.egg({x * .11f, .34f, .07f}, {.075f, .07f, .11f}, 7);
  }
  m.in("Tail")
      .ink(0x4F9A8E, 0x5BA89A, .3f, .5f)
      .tube({{{0, .46f, -.12f}, .11f}, {{0, .36f, -.32f}, .075f}, {{0, .4f, -.52f}, .045f}, {{0, .52f, -.62f}, .02f}},
            7);
  m.ink(0xE8A040).lathe({0, .5f, -.61f}, {{.03f, 0}, {.07f, .06f}, {0, .17f}}, 4, {-20, 0, 0});
  m.in("Head")
      .paint([=](Vec3 p) { return mix(c, t, smooth(.9f, .96f, p.y - .3f * (p.z - .2f))); })
      .blob(
          260, {-.45f, .6f, -.4f}, {.45f, 1.4f, .6f},
          [](Vec3 p) {
            return blend(dEgg(p, {0, 1.03f, .06f}, {.27f, .24f, .24f}), dEgg(p, {0, .95f, .27f}, {.17f, .11f, .13f}),
                         .1f);
          },
          .028f);
  eyes(m, .135f, 1.05f, .075f, 0xC07A30);
  m.ink(0x2E4A46);
  for (float x : {-.05f, .05f}) m.spot({x, 1.0f, 2}, {0, 0, -1}, .014f, .01f, .006f, 5);
  for (float x : {-1.f, 1.f}) {
    m.ink(0xFFF1D0, 0xE8A040, 1.2f, 1.36f)
        .lathe({x * .13f, 1.2f, -.04f}, {{.05f, 0}, {.035f, .09f}, {0, .2f}}, 6, {-24, 0, x * -16});
    m.ink(dark).egg({x * .28f, 1.08f, -.04f}, {.1f, .05f, .03f}, 6, {0, x * 30, x * 24});
    // The name has to begin with Wing and end with the side, since the clips then apply the same
    // numbers to both wings in mirror image.
    m.part(x > 0 ? "WingL" : "WingR", "Body", {x * .1f, .68f, -.14f});
    m.ink(dark).tube({{{x * .1f, .66f, -.14f}, .03f}, {{x * .32f, .92f, -.26f}, .026f}, {{x * .6f, .86f, -.34f}, .01f}},
                     5);
    Vec3 p[9] = {{.1f, .66f, -.15f},  {.32f, .96f, -.27f}, {.62f, .92f, -.36f}, {.46f, .78f, -.31f}, {.52f, .6f, -.32f},
                 {.36f, .64f, -.27f}, {.34f, .46f, -.25f}, {.23f, .56f, -.2f},  {.12f, .5f, -.16f}};
    vector<Vec3> f, g;
    // The outline is written for the left wing; x = -1 mirrors it. q is a copy, so p stays as
    // written.
    for (Vec3 q : p) {
      q.x *= x;
      f.push_back(q);
    }
    // The same outline the other way round. A face is commonly seen from one side only, and
    // mirroring swaps that side, so both are drawn for each wing.
    g = {f[0]};
    for (int i = 8; i > 0; i--) g.push_back(f[i]);
    m.ink(0xF6C878, 0xE88A48, .95f, .5f);
    m.poly(f);
    m.poly(g);
    m.ink(dark);
    // Ribs from the upper joint to two of the points along the lower edge.
    for (int i : {4, 6}) m.tube({{f[1] + Vec3{0, -.01f, 0}, .016f}, {f[i], .008f}}, 4);
    // Back to the head, where the horn and ear of the other side are drawn next.
    m.in("Head");
  }
  m.ink(0xE8A040);
  // Each spine is lower, further back and leans 25 degrees more than the last, from -30 to -80,
  // following the curve of the skull.
  for (int i = 0; i < 3; i++)
    m.lathe({0, 1.25f - .07f * i, -.02f - .11f * i}, {{.035f, -.02f}, {0, .09f}}, 4, {-30.f - 25 * i, 0, 0});
  headDummies(m, {0, 1.05f, .28f}, {0, 1.26f, 0});
  m.dummy("Dummy_Hit", "Body", {0, .6f, 0});
  m.dummy("Dummy_Mount", "Body", {0, .8f, 0});
  m.dummy("Dummy_ChiBang", "Body", {0, .66f, -.18f});
  m.dummy("Dummy_WeaponR", "Body", {-.19f, .5f, .2f});
  m.dummy("Dummy_WeaponL", "Body", {.19f, .5f, .2f});
  m.lag = {{"Tail", .08f}, {"Head", .03f}};
  string dn = "WingR 0 10 -34; WingL 0 10 -34; ", up = "WingR 0 -20 40; WingL 0 -20 40; ";
  // The body rises by .1 while the wings go down, as if they pushed it. The stroke down takes .3
  // seconds, the one up the remaining .4.
  clip(m, "std", .7f, true,
       {{0, up + "Body@ 0 0 0; Tail 0 -10 0; Head 0 0 0"}, {.3f, dn + "Body@ 0 .1 0; Tail 8 10 0; Head 4 4 0"}});
  clip(m, "astd", .5f, true,
       {{0, up + "Body@ 0 0 0; Body 8 0 0"}, {.22f, dn + "Body@ 0 .08 0; Body 12 0 0; Head -8 0 0"}});
  // The base pose leans the body 34 degrees forward and the head 30 back, so the dragon flies flat
  // but looks ahead.
  clip(m, "run", .4f, true, {{0, up + "Body@ 0 0 0; Tail -10 0 0"}, {.17f, dn + "Body@ 0 .08 0; Tail -20 0 0"}},
       "Body 34 0 0; Head -30 0 0");
  clip(m, "atk1", .6f, false,
       {{.2f, up + "Body@ 0 .2 -.16; Body -22 0 0; Head -20 0 0; Tail 30 0 0"},
        {.3f, dn + "Body@ 0 .02 .34; Body 26 0 0; Head 4 0 0; Tail -30 0 0"},
        {.42f, dn + "Body@ 0 .02 .3; Body 22 0 0"}});
  clip(m, "hit", .36f, false,
       {{.05f, up + "Body@ 0 .05 -.2; Body -30 14 0; Head -16 0 0"}, {.17f, dn + "Body@ 0 -.04 -.1"}});
  // The pivot sinks from .6 to .18, with one bounce of .08. The last key is at the very end of the
  // clip, so it stays down.
  clip(m, "dead", .9f, false,
       {{.12f, up + "Body@ 0 .16 -.1; Body -30 0 0"},
        {.42f, "Body@ 0 -.42 -.1; Body -84 0 0; WingR 0 -30 60; WingL 0 -30 60; Head 10 0 0"},
        {.52f, "Body@ 0 -.34 -.1; Body -76 0 0"},
        {.62f, "Body@ 0 -.42 -.1; Body -84 0 0"},
        {.9f, "Body@ 0 -.42 -.1; Body -84 0 0; WingR 0 -40 70; WingL 0 -40 70; Head 6 14 0; Tail 0 0 0"}});
  // The angle is blended as a number before it becomes a rotation, so the dragon really spins
  // through 300 degrees and does not take the short way of 60.
  clip(m, "born", .7f, false,
       {{0, "Bip001* .05 .05 .05; Bip001 0 -300 0"},
        {.35f, up + "Bip001* 1.15 1.15 1.15; Bip001 0 0 0"},
        {.5f, dn + "Bip001* .96 .96 .96"}});
  m.size = .9f;
}
