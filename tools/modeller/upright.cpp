// Upright monsters use the rig and the clips of people.
#include "monsters.h"
#include "people.h"
using namespace std;

// Builds two upright monsters, a skeleton and a walking tree, on the joints of a person. This
// helper models a person into a scratch model, empties its shapes and copies parts and lag. It has
// to run first in each model: it replaces the whole part list, and later steps look parts up by
// name. The models then pick a part, set a colour and add shapes to it, and last of all ask for
// clips made for those same part names.
static void frame(Model& m) {
  Person p;
  Model t("");
  person(t, p);
  for (auto& q : t.parts) q.shapes.clear();
  m.parts = t.parts;
  m.lag = t.lag;
}
MODEL(skeleton) {
  frame(m);
  const int B = 0xEFE6D0, D = 0xC9BDA2;
  // Draws one bone with a knob at both ends. The ends have radius 1.5 r and narrow to r at a
  // distance of 1.6 r, so with r = .03 the knob is .045 thick and the shaft starts .048 in. A bone
  // must be longer than 3.2 r, or the two inner points would pass each other.
  auto bone = [&](Vec3 a, Vec3 b, float r) {
    Vec3 d = norm(b - a);
    m.ink(B).tube({{a, r * 1.5f}, {a + d * r * 1.6f, r}, {b - d * r * 1.6f, r}, {b, r * 1.5f}}, 6);
  };
  m.in("Hips").ink(D, B, .45f, .6f).ring({0, .53f, 0}, .12f, .045f, 10, 5, {}, {1.1f, 1, .8f});
  m.ink(0x7A3A34).band([](Vec3 p) { return dEgg(p, {0, .5f, 0}, {.2f, .3f, .16f}); }, {}, .4f, .56f, .01f, 10);
  m.in("Body");
  m.ink(B).tube({{{0, .56f, -.03f}, .035f}, {{0, 1.02f, -.02f}, .035f}}, 6);
  // Three ribs at heights .74, .83 and .92, widening from .135 to .175 and alternating light,
  // dark, light.
  for (int i = 0; i < 3; i++)
    m.ink(i % 2 ? D : B).ring({0, .74f + i * .09f, .01f}, .135f + .02f * i, .026f, 12, 5, {-8, 0, 0}, {1.1f, 1, .85f});
  bone({-.2f, .98f, 0}, {.2f, .98f, 0}, .03f);
  m.ink(0x8A4A3C, 0xA85A46, .7f, 1.05f).ring({0, 1.0f, 0}, .19f, .06f, 12, 5, {6, 0, 8});
  m.in("Head")
      .ink(D, 0xF8F0DC, 1.05f, 1.4f)
      .blob(
          330, {-.4f, 1.0f, -.4f}, {.4f, 1.8f, .45f},
          [](Vec3 p) {
            float d = blend(dEgg(p, {0, 1.4f, 0}, {.31f, .29f, .3f}),
                            dBox(p - Vec3{0, 1.18f, .1f}, {.16f, .09f, .14f}, .06f), .1f);
            return d;
          },
          .028f);
  // The face marks start at z = 2, far in front of the skull, and point back along -z. The canvas
  // names the head for as long as they are drawn and returns to -1 before the headband.
  m.canvas = m.find("Head");
  for (float x : {-1.f, 1.f}) {
    m.ink(0x32231F).spot({x * .125f, 1.36f, 2}, {0, 0, -1}, .08f, .088f, .005f, 10, x * 14);
    m.glow(0x9AE8D0).spot({x * .125f, 1.35f, 2}, {0, 0, -1}, .03f, .03f, .012f, 7);
  }
  m.ink(0x32231F).decal({0, 1.25f, 2}, {0, 0, -1}, {{0, .035f}, {-.028f, -.016f}, {.028f, -.016f}}, .005f);
  for (int i = -2; i <= 2; i++)
    m.decal({i * .045f, 1.155f, 2}, {0, 0, -1}, {{-.006f, -.035f}, {.006f, -.035f}, {.006f, .035f}, {-.006f, .035f}},
            .004f);
  m.canvas = -1;
  m.ink(0x8A4A3C).ring({0, 1.5f, 0}, .29f, .03f, 14, 4, {-8, 0, 6});
  m.tube({{{.26f, 1.47f, -.12f}, .035f}, {{.36f, 1.36f, -.3f}, .015f}}, 5);
  for (float x : {-1.f, 1.f}) {
    string s = x < 0 ? "R" : "L";
    // Shoulder, elbow and hand. Both arm bones use the same elbow point, so their knobs meet there
    // although they belong to different parts; x = -1 is the right side.
    Vec3 sh{x * .2f, .95f, 0}, el{x * .335f, .765f, -.015f}, ha{x * .39f, .6f, .06f};
    m.in("Arm" + s);
    bone(sh, el, .03f);
    m.in("Hand" + s);
    bone(el, ha, .028f);
    m.ink(B).egg(ha, {.055f, .06f, .06f}, 7);
    m.in("Leg" + s);
    bone({x * .11f, .47f, 0}, {x * .125f, .28f, -.01f}, .034f);
    m.in("Foot" + s);
    bone({x * .125f, .28f, -.01f}, {x * .13f, .09f, -.01f}, .032f);
    m.ink(B).egg({x * .135f, .04f, .04f}, {.06f, .045f, .11f}, 7);
  }
  Vec3 g = m.parts[m.find("Dummy_WeaponR")].at;
  // Grip, guard and blade are described around the origin with the blade along y. This places them
  // at the weapon joint, tipped by 72 degrees, and the bare move() below ends it.
  m.move(g, {72, 0, 0});
  m.in("HandR").ink(0x6B3A2C).tube({{{0, -.1f, 0}, .025f}, {{0, .1f, 0}, .025f}}, 5);
  m.ink(0x8A6A40).box({0, .12f, 0}, {.03f, .025f, .12f});
  m.ink(0x9A8A7C, 0xC8BCA8, .3f, 1).box({0, .46f, 0}, {.012f, .34f, .05f}, 0);
  m.move();
  walkClips(m);
  backhand(m);
  pound(m, .6f);
}
MODEL(treant) {  // an old tree that woke up
  frame(m);
  m.size = 2.3f;
  const int K = 0x6E4A32, H = 0xA07250;
  Field trunk = [](Vec3 p) {
    float d = blend(dRod(p, {0, .5f, 0}, {0, 1.25f, 0}, .29f, .27f), dEgg(p, {0, .46f, 0}, {.34f, .18f, .3f}), .1f);
    // Bark: nine ridges, .012 deep, that wind around the trunk with height. The 9 must stay a
    // whole number, or the pattern would break where atan2 jumps from Pi to -Pi.
    return d + .012f * sin(atan2(p.x, p.z) * 9 + p.y * 3);
  };
  m.in("Body")
      .ink(K, H, .4f, 1.1f)
      .blob(
          620, {-.6f, .2f, -.6f}, {.6f, 1.6f, .7f},
          [=](Vec3 p) {
            float d = blend(trunk(p), dRod(p, {0, 1.0f, .25f}, {0, .9f, .46f}, .08f, .05f), .07f);
            // Folding x to its positive side lets one rod make the ridges above both eyes.
            Vec3 q{fabs(p.x), p.y, p.z};
            return blend(d, dRod(q, {.05f, 1.13f, .29f}, {.24f, 1.22f, .2f}, .05f, .035f), .05f);
          },
          .03f);
  m.canvas = m.find("Body");
  for (float x : {-1.f, 1.f}) {
    m.ink(0x2E1C16).spot({x * .14f, 1.04f, 2}, {0, 0, -1}, .085f, .078f, .006f, 10);
    m.glow(0xFFD27A).spot({x * .135f, 1.035f, 2}, {0, 0, -1}, .05f, .055f, .013f, 8);
    m.ink(0x6A3A20).spot({x * .13f, 1.03f, 2}, {0, 0, -1}, .02f, .028f, .02f, 6);
  }
  m.ink(0x2E1C16).decal({0, .76f, 2}, {0, 0, -1},
                        {{-.17f, .07f},
                         {-.11f, -.03f},
                         {0, -.06f},
                         {.11f, -.03f},
                         {.17f, .07f},
                         {.07f, .035f},
                         {0, .045f},
                         {-.07f, .035f}},
                        .008f);
  m.canvas = -1;
  m.in("Head");
  Vec3 leaf = hex(0x7FA84C);
  // Darkens the leaves below and lightens them above: .7 of the colour up to y = 1.25, .93 at
  // 1.625 and 1.16 from 2.0 on.
  m.paint([=](Vec3 p) { return leaf * mix(.7f, 1.16f, smooth(1.25f, 2.0f, p.y)); })
      .blob(
          900, {-1, 1.0f, -1}, {1, 2.5f, 1},
          [](Vec3 p) {
            // Starts far beyond the reach of the blend, so the first ball comes through unchanged.
            float d = 1e9f;
            for (int i = 0; i < 11; i++) {
              // Ball 0 is the large middle one on top. The other ten sit on a ring, 2.4 radians
              // apart, which is about 137.5 degrees, so none lands straight above another. Ball 1,
              // for example, has radius .33 and height 1.69.
              float a = i * 2.4f, R = i ? .44f : 0, y = i ? 1.56f + .16f * sin(i * 2.2f) : 1.84f;
              d = blend(d, dBall(p, {cos(a) * R, y, sin(a) * R * .9f - .06f}, i ? .28f + .05f * (i % 2) : .4f), .06f);
            }
            // Cuts an egg-shaped hollow into the front of the foliage, so that it does not cover
            // the face on the trunk.
            return max(d, -dEgg(p, {0, 1.12f, .5f}, {.36f, .24f, .34f}));
          },
          .045f);
  int crown = m.find("Head");
  for (int i = 0; i < 9; i++) {
    // Each fruit starts 2 away from the middle of the crown, outside the leaves, and comes back
    // along the same line until it meets them. The crown therefore has to be shaped before this.
    Vec3 o = norm(Vec3{sin(i * 2.4f), .1f + .25f * (i % 3), cos(i * 2.4f)}),
         p = m.onto(Vec3{0, 1.6f, 0} + o * 2, -o, crown);
    m.ink(0xE0583C).egg(p, {.055f, .055f, .055f}, 9);
  }
  // Dropped straight down onto the crown. The nest and the bird are all measured from this point
  // and follow it when the leaves change.
  Vec3 n = m.onto({.22f, 4, .14f}, {0, -1, 0}, crown);
  m.ink(0xB98A55).ring(n, .11f, .045f, 9, 5);
  m.ink(0x6FA8D0).egg(n + Vec3{0, .07f, 0}, {.075f, .075f, .1f}, 7);
  m.egg(n + Vec3{0, .16f, .06f}, {.055f, .055f, .055f}, 6);
  m.ink(0xE8A040).lathe(n + Vec3{0, .16f, .11f}, {{.018f, 0}, {0, .05f}}, 4, {90, 0, 0});
  for (float x : {-1.f, 1.f}) {
    string s = x < 0 ? "R" : "L";
    Vec3 sh{x * .24f, .95f, 0}, el{x * .47f, .74f, 0}, ha{x * .56f, .5f, .1f};
    // These arms spread wider than a person's, so the joint of the hand part moves to the new
    // elbow; otherwise the forearm would turn around a point outside the wood.
    m.parts[m.find("Hand" + s)].at = el;
    m.in("Arm" + s).ink(K, H, .4f, 1).tube({{sh, .12f}, {el, .095f}}, 7);
    m.ink(0x7FA84C, 0x93BC5C, .9f, 1.1f)
        .blob(
            60, sh - Vec3{.3f, .3f, .3f}, sh + Vec3{.3f, .3f, .3f},
            [=](Vec3 p) {
              return blend(dBall(p, sh + Vec3{x * .06f, .08f, .06f}, .12f),
                           dBall(p, sh + Vec3{x * .08f, .07f, -.08f}, .11f), .05f);
            },
            .04f);
    m.in("Hand" + s).ink(K, H, .4f, 1).tube({{el, .095f}, {ha, .14f}}, 7);
    for (int i = -1; i <= 1; i++)
      m.tube({{ha, .07f},
              {ha + Vec3{x * .06f + i * .03f, -.12f, .04f + i * .08f}, .055f},
              {ha + Vec3{x * .02f + i * .02f, -.24f, .1f + i * .08f}, .02f}},
             5);
    m.in("Leg" + s).tube({{{x * .14f, .47f, 0}, .16f}, {{x * .17f, .26f, 0}, .14f}}, 8);
    m.in("Foot" + s).tube({{{x * .17f, .28f, 0}, .14f}, {{x * .18f, .1f, 0}, .16f}}, 8);
    // Three roots per foot; the middle one reaches z = .24 and the outer ones .19.
    for (int i = -1; i <= 1; i++)
      m.tube({{{x * .18f, .1f, .02f}, .1f}, {{x * .18f + i * .13f, .05f, .24f - .05f * abs(i)}, .045f}}, 5);
  }
  walkClips(m);
  // Slows the walk for a heavy body. Length and key times grow by the same factor, so a key at .5
  // in a clip of 1 lands at .8 in one of 1.6. This goes through every clip present, so it stays
  // ahead of the attacks below, which keep their own timing.
  for (auto& c : m.clips) {
    c.length *= 1.6f;
    for (auto& k : c.keys) k.t *= 1.6f;
  }
  wideSwing(m, 1.4f);
  pound(m, 0);
}
