// Things that are worn. The first part's place is where the thing is fastened:
// weapons are held at 0 0 0 and point up (+y), their edge looks to +z.
#include "people.h"
using namespace std;
static const int Gold = 0xE0AE52, Leather = 0x6B3A2C;

// Two rings of four points, at y0 and ym, carry the sides, which then close in one point at y1.
// The lower ring gets no face of its own, so both swords start the blade inside the guard.
static void blade(Model& m, float y0, float y1, float w, float t, int light, int dark) {  // four facets and a point
  Vec3 a = hex(light), b = hex(dark);
  m.paint([=](Vec3 p) { return p.x * p.z > 0 ? a : b; });
  Shape s;
  float ym = y1 - w * 2.2f;
  for (float y : {y0, ym}) {
    float k = y == y0 ? .92f : 1;
    // Each ring goes +z, +x, -z, -x; only the width along z narrows to .92 at the foot. The lower
    // ring has numbers 0 to 3 and the upper 4 to 7, so the point must come next, as 8.
    s.p.insert(s.p.end(), {{0, y, w * k}, {t, y, 0}, {0, y, -w * k}, {-t, y, 0}});
  }
  s.p.push_back({0, y1, 0});
  for (int i = 0; i < 4; i++) {
    int j = (i + 1) % 4;
    s.t.insert(s.t.end(), {{i, j, 4 + i}, {j, 4 + j, 4 + i}, {4 + i, 4 + j, 8}});
  }
  s.crease = 10;
  s.d = [=](Vec3 p) { return dBox(p - Vec3{0, (y0 + y1) / 2, 0}, {t, (y1 - y0) / 2, w}); };
  m.add(s);
}
MODEL(sword_1) {
  m.part("Sword");
  m.ink(Leather).tube({{{0, -.1f, 0}, .028f}, {{0, .1f, 0}, .026f}}, 6);
  m.ink(Gold).egg({0, -.14f, 0}, {.045f, .045f, .045f}, 6);
  m.box({0, .12f, 0}, {.035f, .03f, .15f}, .015f);
  blade(m, .13f, .98f, .062f, .02f, 0xF0F4F6, 0xB9C6D2);
}
MODEL(sword_2) {
  m.part("Sword");
  m.ink(0x3C3560).tube({{{0, -.14f, 0}, .03f}, {{0, .1f, 0}, .028f}}, 6);
  m.ink(Gold).egg({0, -.18f, 0}, {.05f, .05f, .05f}, 6);
  for (float s : {-1.f, 1.f}) {
    m.tube({{{0, .12f, 0}, .04f}, {{0, .15f, s * .14f}, .03f}, {{0, .25f, s * .2f}, .012f}}, 5);
  }
  m.glow(0xA9E4F4).egg({0, .15f, 0}, {.05f, .05f, .05f}, 6);
  blade(m, .16f, 1.18f, .085f, .024f, 0xD9CCFA, 0x9A84DC);
  // Reaches .028 along x where the blade reaches only .024, so the strip shows on both faces.
  m.glow(0xF4ECFF).box({0, .6f, 0}, {.028f, .34f, .012f});
}
MODEL(shield_1) {
  m.part("Shield");
  // A lathe turns its outline of radius and height about y. This turn lays the axis along +x, so
  // the shield faces +x and its middle ends at .08 + .09 = .17.
  Vec3 t{0, 0, -90};
  m.ink(0x3F6B6B).lathe({.08f, 0, 0}, {{0, 0}, {.3f, 0}, {.3f, .03f}, {.18f, .075f}, {0, .09f}}, 16, t);
  m.ink(Gold).ring({.1f, 0, 0}, .3f, .035f, 16, 5, t);
  for (int i = 0; i < 4; i++) {
    Vec3 d = about({1, 0, 0}, i * 90.f + 45) * Vec3{0, 1, 0}, e = about({1, 0, 0}, 90) * d;
    // Each ray of the star is two triangles that fall from .185 in the middle to .145 at the tip,
    // because the face behind them curves back as well.
    m.poly({Vec3{.185f, 0, 0}, Vec3{.165f, 0, 0} + (d + e) * .05f, Vec3{.145f, 0, 0} + d * .2f});
    m.poly({Vec3{.185f, 0, 0}, Vec3{.145f, 0, 0} + d * .2f, Vec3{.165f, 0, 0} + (d - e) * .05f});
  }
  m.ink(Leather).box({.03f, 0, 0}, {.03f, .04f, .12f});
}
MODEL(staff_1) {
  m.part("Staff");
  m.ink(0x7A5238, 0x9A6B45, -.7f, .9f).tube({{{0, -.78f, 0}, .03f}, {{0, 0, 0}, .034f}, {{0, .86f, 0}, .038f}}, 7);
  m.ink(Gold).ring({0, 1.02f, 0}, .14f, .028f, 14, 5, {90, 0, 0});
  m.lathe({0, .8f, 0}, {{.04f, 0}, {.07f, .04f}, {.045f, .09f}}, 8);
  m.glow(0xA5E6E6).egg({0, 1.02f, 0}, {.075f, .09f, .075f}, 8);
  m.ink(0xB4452F).ring({0, .66f, 0}, .036f, .02f, 7, 4);
}
MODEL(staff_2) {
  m.part("Staff");
  m.ink(0x5A4470, 0x8A6AA8, -.7f, .9f).tube({{{0, -.78f, 0}, .03f}, {{0, .9f, 0}, .034f}}, 7);
  m.ink(Gold);
  vector<Model::Knot> k;
  for (int i = 0; i <= 8; i++) {
    // From -140 to 140 degrees in steps of 35, with 0 at the top, so the sickle opens downwards,
    // over the shaft. Its thickness grows from .012 at the ends to .046 at i = 4.
    float a = (-140 + i * 35) * Deg;
    k.push_back({{0, 1.08f + .17f * cos(a), .17f * sin(a)}, .012f + .034f * sin(i * Pi / 8)});
  }
  m.tube(k, 6);
  m.glow(0xFFE9A8);
  m.egg({0, 1.1f, .02f}, {.06f, .06f, .06f}, 7);
}
MODEL(bow_1) {
  m.part("Bow");
  m.ink(0x7A4A2C, 0xB07A48, -.6f, .6f);
  vector<Model::Knot> k;
  for (int i = -5; i <= 5; i++) {
    float a = i / 5.f;
    // The curve falls from z = .02 in the middle to .02 - .2 + .05 = -.13 at both ends, next to
    // the string at -.14. Change the curve, the end caps and the string together.
    k.push_back({{0, a * .62f, .02f - .2f * a * a + .05f * a * a * a * a}, .034f - .018f * fabs(a)});
  }
  m.tube(k, 6);
  m.ink(Leather).tube({{{0, -.09f, .02f}, .042f}, {{0, .09f, .02f}, .042f}}, 6);
  m.ink(Gold);
  for (float s : {-1.f, 1.f}) m.egg({0, s * .62f, -.14f}, {.025f, .04f, .03f}, 5);
  m.ink(0xF2E6CC).tube({{{0, -.6f, -.14f}, .007f}, {{0, .6f, -.14f}, .007f}}, 3);
}
MODEL(bow_2) {
  m.part("Bow");
  m.ink(0x4F8C8C, 0x9AD0C0, -.6f, .6f);
  vector<Model::Knot> k;
  for (int i = -6; i <= 6; i++) {
    float a = i / 6.f;
    k.push_back({{0, a * .7f, .04f - .26f * a * a + .12f * a * a * a * a}, .04f - .024f * fabs(a)});
  }
  m.tube(k, 6);
  m.ink(Gold).tube({{{0, -.08f, .04f}, .046f}, {{0, .08f, .04f}, .046f}}, 6);
  for (float s : {-1.f, 1.f})
    for (int i = 0; i < 2; i++)
      m.egg({0, s * (.24f + .18f * i), .09f - .05f * i}, {.015f, .1f, .05f}, 5, {s * -35, 0, 0});
  m.glow(0xD6F1EE).tube({{{0, -.68f, -.1f}, .008f}, {{0, .68f, -.1f}, .008f}}, 3);
}
// Lies along z, with the head at +z, and not along y like the weapons that are held.
MODEL(arrow) {
  m.part("Arrow");
  m.ink(0xB98A55).tube({{{0, 0, -.3f}, .012f}, {{0, 0, .34f}, .012f}}, 4);
  m.ink(0xC8D2DA).lathe({0, 0, .32f}, {{.035f, 0}, {0, .11f}}, 4, {90, 0, 0});
  m.ink(0xD9583B);
  for (int i = 0; i < 2; i++) m.box({0, 0, -.24f}, {i ? .05f : .006f, i ? .006f : .05f, .07f});
}

// Ornaments for Dummy_Head_Top.
static const Vec3 Top{0, 1.66f, -.01f};
MODEL(crown) {
  // Shapes are given in the model's space and not from the part's place: the rim is at 1.64 while
  // Top is at 1.66.
  m.part("Crown", "", Top);
  m.ink(Gold, 0xF8E2A8, 1.66f, 1.86f);
  Shape s;
  const int n = 12;
  for (int i = 0; i < n; i++) {
    // Every second point is high, .2 against .1, so n must be even for the row to join up.
    float a = 2 * Pi * i / n, y = i % 2 ? .2f : .1f;
    s.p.push_back({sin(a) * .2f, 1.64f, cos(a) * .2f});
    s.p.push_back({sin(a) * .235f, 1.64f + y, cos(a) * .235f});
    s.p.push_back({sin(a) * .175f, 1.64f, cos(a) * .175f});
    s.p.push_back({sin(a) * .21f, 1.64f + y, cos(a) * .21f});
  }
  for (int i = 0; i < n; i++) {
    int a = i * 4, b = (i + 1) % n * 4;
    // In pairs: outer wall, inner wall, upper rim, underside. They count on the order in which the
    // four points of each step were pushed: outer foot, outer top, inner foot, inner top.
    s.t.insert(s.t.end(), {{a, b, a + 1},
                           {b, b + 1, a + 1},
                           {a + 2, a + 3, b + 2},
                           {b + 2, a + 3, b + 3},
                           {a + 1, b + 1, a + 3},
                           {b + 1, b + 3, a + 3},
                           {a, a + 2, b},
                           {b, a + 2, b + 2}});
  }
  m.add(s);
  for (int i = 0; i < 6; i++) {
    // Starts at 30 degrees and goes on by 60, so each gem sits under a high point.
    float a = Pi / 6 + i * Pi / 3;
    m.ink(i % 2 ? 0xC9513A : 0x4F8CD0).egg({sin(a) * .225f, 1.7f, cos(a) * .225f}, {.025f, .03f, .025f}, 5);
  }
}
MODEL(cat_ears) {
  m.part("Ears", "", Top);
  for (float x : {-1.f, 1.f}) {
    m.ink("hair", 0x5A4A44, .9f, 1.6f, 1.85f)
        .lathe({x * .2f, 1.58f, 0}, {{.12f, 0}, {.085f, .12f}, {0, .27f}}, 6, {0, 0, x * -20});
    m.ink(0xF0A5A0).lathe({x * .2f, 1.585f, .045f}, {{.08f, 0}, {.05f, .1f}, {0, .2f}}, 5, {4, 0, x * -20});
  }
}
MODEL(monocle) {
  m.part("Monocle", "", {0, 1.45f, .01f});
  m.ink(Gold).ring({.125f, 1.3f, .315f}, .1f, .014f, 16, 5, {90, 8, 0});
  m.tube({{{.215f, 1.26f, .3f}, .007f}, {{.26f, 1.16f, .27f}, .007f}, {{.25f, 1.06f, .2f}, .007f}}, 4);
}
MODEL(wizard_hat) {
  m.part("Hat", "", Top);
  m.ink("cloth", 0x6F5A9A, .8f, 1.5f, 2.3f)
      .lathe({0, 1.5f, -.02f},
             {{.36f, .03f}, {.66f, -.02f}, {.68f, 0}, {.385f, .07f}, {.31f, .27f}, {.2f, .52f}, {.12f, .7f}}, 14,
             {-8, 0, 0});
  // Goes on from the open end of the cone. The tilt of -8 degrees carries that end, .7 up, to
  // about y 2.19 and z -.12, so the tube starts there, a little thicker than the cone's .12.
  m.tube({{{0, 2.16f, -.12f}, .125f}, {{.05f, 2.34f, -.2f}, .075f}, {{.16f, 2.42f, -.3f}, .03f}}, 8);
  m.ink(Gold).ring({0, 1.6f, -.03f}, .365f, .035f, 14, 4, {-8, 0, 0});
  m.box({0, 1.62f, .34f}, {.06f, .055f, .02f}, .01f, {-8, 0, 0});
}
// Opens the part itself, so what a caller draws next belongs to the hat. The outline drops from
// .36 to .33 at the middle, which dents the crown.
static void wideHat(Model& m, int felt, int ribbon) {
  m.part("Hat", "", Top);
  m.ink("cloth", felt, .85f, 1.45f, 1.9f)
      .lathe({0, 1.5f, -.02f},
             {{.34f, .0f}, {.6f, .05f}, {.62f, .08f}, {.37f, .06f}, {.34f, .26f}, {.26f, .36f}, {0, .33f}}, 16,
             {-7, 0, 0});
  m.ink(ribbon).ring({0, 1.59f, -.03f}, .355f, .035f, 16, 4, {-7, 0, 0});
}
MODEL(feather_hat) {
  wideHat(m, 0x96663D, 0xA8402F);
  m.ink(0xF2E6CC).tube({{{.33f, 1.6f, .05f}, .03f}, {{.46f, 1.82f, -.05f}, .05f}, {{.44f, 2.05f, -.25f}, .012f}}, 5);
}
MODEL(plumed_hat) {  // as on the icon of the hat that is sold
  wideHat(m, 0x5A8C48, 0x94602F);
  const int colours[] = {0xDC4E38, 0xF6F4EE, 0xFFD05A};
  for (int i = 0; i < 3; i++) {
    const float out = .1f * i, high = .07f * i;
    m.ink(colours[i])
        .tube({{{.31f, 1.6f, .12f - .07f * i}, .03f},
               {{.38f + out, 1.86f - high, .08f - .1f * i}, .07f},
               {{.4f + out * 2, 2.12f - high * 2, -.04f - .12f * i}, .012f}},
              6);
  }
  m.ink(Gold).egg({.26f, 1.62f, .27f}, {.05f, .05f, .03f}, 8, {0, 45, 0});
}
MODEL(wreath) {
  m.part("Wreath", "", Top);
  m.ink(0x7FAE50).ring({0, 1.53f, -.01f}, .36f, .035f, 16, 4, {-10, 0, 0});
  int c[3] = {0xF3B0C8, 0xFFF6E6, 0xF8DE7A};
  for (int i = 0; i < 11; i++) {
    // With eleven flowers the last has colour 1 and the first colour 0, so no neighbours match
    // where the ring closes.
    float a = 2 * Pi * i / 11;
    Vec3 p = about({1, 0, 0}, -10) * Vec3{sin(a) * .385f, 0, cos(a) * .385f} + Vec3{0, 1.54f, -.01f};
    m.ink(c[i % 3]).egg(p, {.06f, .05f, .06f}, 5);
  }
}
MODEL(helmet) {
  m.part("Helmet", "", Top);
  m.ink(0x9AA6B4, 0xDCE4EA, 1.4f, 1.75f)
      .blob(
          260, {-.5f, 1.1f, -.5f}, {.5f, 1.9f, .5f},
          [](Vec3 p) {
            Vec3 c{0, 1.36f, -.02f};
            float d = dEgg(p, c, {.39f, .39f, .39f});
            // Inside is negative, so the max with the negated box cuts out the opening for the
            // face, from y .93 to 1.47. The next max takes away what is below 1.2.
            d = max(d, -dBox(p - Vec3{0, 1.2f, .4f}, {.23f, .27f, .25f}, .1f));
            return max(d, 1.2f - p.y);
          },
          .03f);
  m.ink(Gold).ring({0, 1.5f, -.02f}, .372f, .028f, 16, 4, {-10, 0, 0});
  m.ink(0xC9513A).tube(
      {{{0, 1.74f, .12f}, .04f}, {{0, 1.9f, -.05f}, .085f}, {{0, 1.8f, -.32f}, .075f}, {{0, 1.5f, -.47f}, .02f}}, 7);
}

// Wings for Dummy_ChiBang; they beat by themselves.
static void flap(Model& m, float a, float L) {
  m.lag = {{"TipR", .08f}, {"TipL", .08f}};
  char p[200], q[200];
  snprintf(p, 200, "WingR 0 0 0; WingL 0 0 0");
  snprintf(q, 200, "WingR 0 %g %g; WingL 0 %g %g", -a, a * .4f, -a, a * .4f);
  // Two keys: rest at 0 and the swung pose at .45 of the length, which is .495 for the feather
  // wings' 1.1.
  m.clips.push_back({"std", L, true, {{0, p}, {L * .45f, q}}, ""});
}
MODEL(wings_feather) {
  Vec3 o{0, .92f, -.2f};
  m.part("Wings", "", o);
  for (float x : {-1.f, 1.f}) {
    // The wing's place is also the point it turns about, so it is set close to the back.
    m.part(x > 0 ? "WingL" : "WingR", "Wings", o + Vec3{x * .06f, 0, -.02f});
    for (int row = 0; row < 2; row++)
      for (int i = 0; i < (row ? 4 : 6); i++) {
        // Row 0 fans six long feathers from 74 down to -51 degrees, row 1 four short ones from 66
        // to -24. Both rows start at the wing's outer end and come in towards the body.
        float a = (row ? 66 : 74) - i * (row ? 30 : 25), l = row ? .16f - .01f * i : .25f - .018f * i;
        Vec3 r = o + Vec3{x * (.34f - .045f * i), .27f - .06f * i, -.12f + .03f * row},
             d{x * cos(a * Deg) * .95f, sin(a * Deg), -.2f};
        Vec3 t = hex(row     ? 0xFFFFFF
                     : i % 2 ? 0xE6E6EC
                             : 0xF4F2F2),
             w = norm(cross(d, {0, 0, 1})) * (row ? .062f : .078f);
        m.paint([=](Vec3) { return t; });
        l *= 1.75f;
        vector<Vec3> f{
            r + w * .45f,         r + d * l * .45f + w,        r + d * l * .8f + w * .9f, r + d * l * .96f + w * .4f,
            r + d * l - w * .15f, r + d * l * .85f - w * .75f, r + d * l * .5f - w,       r - w * .45f};
        // Sets each feather .01 behind the one before and brings the short row forward, so
        // overlapping feathers don't lie in one plane.
        for (Vec3& q : f) q.z -= .01f * i - .03f * row;
        vector<Vec3> g(f.rbegin(), f.rend());
        m.poly(f);
        // The same outline backwards, so that the feather has a face on its other side too.
        m.poly(g);
      }
    m.ink(0xFFFFFF).tube({{o + Vec3{x * .05f, 0, 0}, .045f},
                          {o + Vec3{x * .2f, .2f, -.08f}, .06f},
                          {o + Vec3{x * .36f, .32f, -.13f}, .045f}},
                         6);
  }
  flap(m, 26, 1.1f);
}
MODEL(wings_fairy) {
  Vec3 o{0, .92f, -.2f};
  m.part("Wings", "", o);
  for (float x : {-1.f, 1.f}) {
    m.part(x > 0 ? "WingL" : "WingR", "Wings", o + Vec3{x * .04f, 0, -.02f});
    m.glow(0x9FE3D8);
    m.paint([](Vec3 p) { return mix(hex(0x7FCBE0), hex(0xF2D4F4), smooth(.6f, 1.5f, p.y)); }, true);
    m.egg(o + Vec3{x * .34f, .26f, -.1f}, {.15f, .36f, .012f}, 10, {-10, 0, x * -50});
    m.egg(o + Vec3{x * .26f, -.12f, -.08f}, {.11f, .25f, .012f}, 10, {8, 0, x * -118});
    m.ink(Gold).tube({{o, .02f}, {o + Vec3{x * .5f, .42f, -.13f}, .008f}}, 4);
  }
  flap(m, 42, .5f);
}
