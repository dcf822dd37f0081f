// Trees, bushes, rocks; the pieces of field and cave.
#include "ground.h"
using namespace std;

// Builds the plants, rocks, field pieces and cave pieces, mostly through static helpers that take
// colours, a seed or a road function. Round and broken bodies are distance fields that blob turns
// into triangles; plainer things are tubes, lathes and boxes, and a few meshes are put together by
// hand. Colour, place and canvas stay on the pen between shapes, so a helper sets its paint before
// its shapes and a moved pen is put back afterwards. The field pieces share one ground call and
// differ in their road function, whose value at the borders must agree between neighbours.
static void tree(Model& m, int leaf, int seed) {
  m.ground = true;
  m.aoReach = .6f;
  m.part("Tree");
  m.ink(0x6E4A32, 0x8A6040, 0, 1.2f).tube({{{0, -.05f, 0}, .26f}, {{.02f, .3f, 0}, .17f}, {{.06f, 1.3f, 0}, .13f}}, 8);
  m.tube({{{.05f, .95f, 0}, .07f}, {{-.42f, 1.45f, .1f}, .05f}}, 5);
  Vec3 c = hex(leaf);
  // The colour is captured by value because the paint is kept with the shape and can be called
  // after this function has returned.
  m.paint([=](Vec3 p) { return c * mix(.78f, 1.12f, smooth(1.2f, 2.9f, p.y)); });
  // The box has to hold the whole crown: the balls reach from 1.95 - .24 - .6 = 1.11 up to 2.55 +
  // .72 = 3.27, and 1.22 sideways.
  m.blob(
      340, {-1.5f, 1.0f, -1.5f}, {1.5f, 3.5f, 1.5f},
      [=](Vec3 q) {
        float d = 1e9f;
        for (int i = 0; i < 7; i++) {
          // Ball 0 sits alone on the axis, higher and larger; the other six stand about 60 degrees
          // apart around it. The seed turns the circle and shifts the heights.
          float a = i * 1.05f + seed, R = i ? .62f : 0;
          d = blend(d,
                    dBall(q, {cos(a) * R, 1.95f + (i ? .24f * sin(i * 2.4f + seed) : .6f), sin(a) * R}, i ? .6f : .72f),
                    .12f);
        }
        return d;
      },
      .07f);
}
MODEL(tree_green) { tree(m, 0x8DB553, 1); }
MODEL(tree_deep) { tree(m, 0x7BA84C, 4); }
MODEL(tree_amber) { tree(m, 0xE0A146, 2); }
MODEL(pine) {
  m.ground = true;
  m.aoReach = .5f;
  m.part("Pine");
  m.ink(0x74513A).tube({{{0, -.05f, 0}, .16f}, {{0, .9f, 0}, .12f}}, 6);
  for (int i = 0; i < 3; i++) {
    Vec3 c = hex(0x6A9A60) * (.9f + .1f * i);
    // Each tier starts below the tip of the one under it: the first ends at .52 + 1.3 = 1.82, the
    // second begins at 1.34.
    float y = .52f + i * .82f, R = 1.02f - i * .25f, h = 1.3f - i * .12f;
    Shape s;
    const int n = 10;
    // Point 0 is the tip and point 1 the middle of the underside, raised by .2 to make it hollow.
    // Then shoulder and hem points alternate, so sector k has its shoulder at 2 + 2k and its hem
    // at 3 + 2k.
    s.p = {{0, y + h, 0}, {0, y + .2f, 0}};  // two rings: a round shoulder and a hem of points
    for (int k = 0; k < n; k++) {
      // Odd points are drawn in to .86 and lifted, which cuts the hem into teeth; i * .3 turns the
      // tiers against each other.
      float a = 2 * Pi * k / n + i * .3f, q = k & 1 ? .86f : 1;
      s.p.push_back({sin(a) * R * .56f, y + h * .5f, cos(a) * R * .56f});
      s.p.push_back({sin(a) * R * q, y + (k & 1 ? .1f : -.04f), cos(a) * R * q});
    }
    for (int k = 0; k < n; k++) {
      int l = (k + 1) % n, u = 2 + k * 2, v = 2 + l * 2;
      // Per sector: the top, two halves of the skirt and the underside. The last one runs the
      // other way round because it is seen from below.
      s.t.insert(s.t.end(), {{0, u, v}, {u, u + 1, v + 1}, {u, v + 1, v}, {1, v + 1, u + 1}});
    }
    s.crease = 75;
    // A plain cone replaces the toothed mesh here: at half height its radius is .45 R against .56
    // R. The factor .7 allows for the slope, as the distance measured sideways is longer than the
    // shortest one.
    s.d = [=](Vec3 p) {
      float t = clamp((p.y - y) / h);
      return max(hypot(p.x, p.z) - R * .9f * (1 - t), max(y + .05f - p.y, p.y - y - h)) * .7f;
    };
    // The wide sag leaves room for the difference between mesh and cone.
    s.sag = .2f;
    m.paint([=](Vec3 p) { return c * mix(.84f, 1.1f, smooth(0, R, hypot(p.x, p.z))); });
    m.add(s);
  }
}
static void bush(Model& m, int leaf, int flower) {
  m.ground = true;
  m.aoReach = .35f;
  m.part("Bush");
  Vec3 c = hex(leaf);
  m.paint([=](Vec3 p) { return c * mix(.8f, 1.1f, smooth(0, .7f, p.y)); });
  // Kept in a variable because the flowers below need the same field as the leaves.
  auto f = [](Vec3 q) {
    return blend(dBall(q, {0, .3f, 0}, .42f),
                 blend(dBall(q, {.42f, .2f, .08f}, .3f),
                       blend(dBall(q, {-.4f, .22f, .1f}, .32f), dBall(q, {.1f, .22f, -.3f}, .3f), .1f), .1f),
                 .1f);
  };
  m.blob(190, {-.9f, -.05f, -.8f}, {.9f, .9f, .8f}, f, .05f);
  if (flower)
    for (int i = 0; i < 8; i++) {
      float a = i * 2.4f;
      Vec3 d = norm({cos(a), .5f + .9f * rnd(i), sin(a)}), p = Vec3{0, .25f, 0};
      // Walks from inside the bush outwards until the surface is .01 away, so the flower sits on
      // the leaves. Forty steps of .02 limit the walk to .8.
      for (int k = 0; k < 40 && f(p) < -.01f; k++) p += d * .02f;
      m.ink(flower).egg(p, {.065f, .055f, .065f}, 4);
    }
}
MODEL(bush) { bush(m, 0x86B455, 0); }
MODEL(bush_pink) { bush(m, 0x7FAE50, 0xF3C4D4); }
MODEL(bush_yellow) { bush(m, 0x7FAE50, 0xF8DE7A); }
static void tufts(Model& m, int n, float R, int flower) {
  m.part("Tuft");
  for (int i = 0; i < n; i++) {
    // The angle of 2.4 is close to the golden angle, and the square root spreads the plants evenly
    // over the area instead of crowding the middle.
    float a = i * 2.4f, r = R * sqrt((i + .3f) / n), x = cos(a) * r, z = sin(a) * r;
    // With a flower colour the odd places bloom, four of eight; with 0 all are grass.
    if (flower && i % 2) {
      m.ink(0x7DA050);
      m.poly({{x - .012f, 0, z}, {x + .012f, 0, z}, {x, .24f, z}});
      m.ink(flower).egg({x, .25f, z}, {.07f, .035f, .07f}, 5);
      m.ink(0xF8DE7A).egg({x, .27f, z}, {.03f, .03f, .03f}, 4);
      continue;
    }
    for (int k = -1; k <= 1; k++) {
      float t = a + k * .9f;
      Vec3 s{cos(t) * .045f, 0, sin(t) * .045f}, o{x + k * .05f, 0, z},
          e = o + Vec3{k * .08f + .02f, .26f - .05f * abs(k), .03f * k};
      m.ink(0x86A955, 0xB4CF74, 0, .25f);
      // The same blade twice with opposite winding, so it shows from both sides.
      m.poly({o - s, o + s, e});
      m.poly({o + s, o - s, e});
    }
  }
}
MODEL(grass_tuft) { tufts(m, 4, .3f, 0); }
MODEL(flowers_white) { tufts(m, 8, .5f, 0xFFF6E6); }
MODEL(flowers_blue) { tufts(m, 8, .5f, 0x8FA8E8); }

static void rock(Model& m, int seed, Vec3 r, int c, int tris) {
  Vec3 k = hex(c);
  m.paint([=](Vec3 p) { return k * mix(.84f, 1.1f, smooth(0, r.y, p.y)); });
  m.blob(
       tris, r * -1.3f, r * 1.3f,
       [=](Vec3 p) {
         float d = dEgg(p, {}, r);
         for (int i = 0; i < 9; i++) {
           float a = i * 2.4f + seed, y = -.4f + 1.5f * rnd(i, seed);
           Vec3 n = norm({cos(a), y, sin(a)});
           // The maximum keeps what lies behind all the planes, so each one cuts a face off the
           // egg. The sum is how far a box of half size r reaches along n; for r.x = .75 and n
           // along x the cut starts at .75 * .5 = .375.
           d = max(d, dot(p, n) - (r.x * fabs(n.x) + r.y * fabs(n.y) + r.z * fabs(n.z)) * (.5f + .16f * rnd(seed, i)));
         }
         return d;
       },
       r.x * .07f)
      .soft = false;
  // Goes to the shape just added by blob, so nothing may be added in between. The low crease keeps
  // the cut faces distinct.
  m.parts[m.cur].shapes.back().crease = 24;
}
MODEL(rock) {
  m.ground = true;
  m.part("Rock");
  rock(m, 3, {.75f, .62f, .65f}, 0xA9A08E, 90);
  m.move({.75f, 0, .25f});
  rock(m, 5, {.34f, .28f, .32f}, 0x9C9482, 50);
  m.move();
}
MODEL(boulder) {
  m.ground = true;
  m.aoReach = .5f;
  m.part("Rock");
  rock(m, 8, {1.5f, 1.7f, 1.3f}, 0xA9A08E, 150);
  m.move({1.3f, 0, .6f});
  rock(m, 11, {.7f, .6f, .65f}, 0x9C9482, 60);
  // Puts the pen back, or the spots below would be placed from the second stone.
  m.move();
  m.ink(0x86B455);
  // The spots are painted on part 0, the rock, by rays that come straight down from y 4.
  m.canvas = 0;
  for (int i = 0; i < 3; i++) m.spot({-.3f + i * .4f, 4, .1f * i}, {0, -1, 0}, .4f - .08f * i, .3f, .03f, 8);
}
MODEL(log) {
  m.ground = true;
  m.part("Log");
  m.ink(0x7A5238).tube({{{-.9f, .24f, 0}, .26f}, {{.9f, .22f, 0}, .23f}}, 9);
  // Turned to lie along x. The cut face is at .98 + .15 = 1.13, level with the end of a round cap
  // of .23 beyond .9, so the pale wood shows.
  m.ink(0xD9B583).can({.98f, .22f, 0}, .185f, .15f, 0, 9, {0, 0, 90});
  m.can({-1.02f, .24f, 0}, .2f, .15f, 0, 9, {0, 0, 90});
  m.ink(0xC9553F).egg({.2f, .52f, .05f}, {.12f, .07f, .12f}, 8);
  m.ink(0xF2E6CC).tube({{{.2f, .42f, .05f}, .04f}, {{.2f, .5f, .05f}, .035f}}, 5);
}
MODEL(stump) {
  m.ground = true;
  m.part("Stump");
  m.ink(0x7A5238).lathe({}, {{.48f, 0}, {.36f, .12f}, {.32f, .45f}}, 10);
  // This disc lies right on the top of the stump; flat keeps it from being taken for a hidden
  // face.
  m.ink(0xD9B583).lathe({0, .45f, 0}, {{.32f, 0}, {0, 0}}, 10).flat = true;
  // Raised by .005 above the disc so that the two do not share a plane.
  m.ink(0xB98A55).lathe({0, .455f, 0}, {{.2f, 0}, {.16f, 0}}, 10).flat = true;
}
MODEL(bridge) {
  m.ground = false;
  m.aoReach = .4f;
  m.part("Bridge");
  for (int i = 0; i < 9; i++) {
    // Nine planks .46 apart and .42 wide leave gaps of .04. The height falls from .34 in the
    // middle to about .27 at z 1.84, and the tilt grows with z to go with the arch.
    float z = (i - 4) * .46f, y = .34f - .05f * (z * z) * .4f;
    Vec3 c = hex(0xB08A60) * (.92f + .15f * rnd(i));
    m.paint([=](Vec3) { return c; });
    m.box({0, y, z}, {1.1f, .05f, .21f}, 0, {z * 4.5f, 0, 0});
  }
  m.ink(0x8A6040);
  for (float x : {-1.05f, 1.05f}) {
    // The middle post is 1.05 high and the outer ones .95, like the bend of the rail.
    for (int i = -1; i <= 1; i++) m.tube({{{x, 0, i * 1.8f}, .07f}, {{x, 1.05f - .1f * i * i, i * 1.8f}, .06f}}, 6);
    m.tube({{{x, .82f, -1.9f}, .045f}, {{x, .95f, 0}, .045f}, {{x, .82f, 1.9f}, .045f}}, 5);
  }
}

// Field: 16 x 16 pieces that join on all sides where the path agrees.
static void field(Model& m, Road r) {
  m.part("Ground");
  ground(m, {-8, -8}, {8, 8}, r, 2);
}
MODEL(field_flat) {
  // Above 0 everywhere, so there is no road at all.
  field(m, [](float, float) { return 9.f; });
}
MODEL(field_path) {
  field(m, [](float x, float z) {
    // k is near 1 inside and 0 at z = -8 and 8. There the curve and the noise vanish and the road
    // is straight, centred on x = 0 and 2.4 wide, which lets pieces join. At z = 4 the middle is
    // shifted by .9 * .94, about .84.
    float k = 1 - pow(fabs(z) / 8, 4.f);
    return fabs(x - .9f * sin(z * Pi / 8) * k) - 1.2f + .25f * (noise(x * 1.1f, z * 1.1f) - .5f) * k;
  });
}  // along z
MODEL(field_bend) {
  field(m, [](float x, float z) {
    // Here the noise has to fade on all four sides.
    float k = 1 - pow(max(fabs(x), fabs(z)) / 8, 4.f);
    // An arc of radius 8 around the corner 8 8. On the side x = 8 its distance becomes fabs(z), so
    // it meets the path of the straight piece in place and width.
    return fabs(hypot(x - 8, z - 8) - 8) - 1.2f + .25f * (noise(x * 1.1f, z * 1.1f) - .5f) * k;
  });
}  // from +x to +z
MODEL(field_pond) {
  m.part("Ground");
  Road r = [](float x, float z) { return hypot(x, z * 1.25f) - 4.2f + 1.2f * (noise(x * .5f + 3, z * .5f) - .5f); };
  ground(m, {-8, -8}, {8, 8}, r, 2, false, -.3f);
  m.paint([](Vec3 p) { return mix(hex(0x5FAFC0), hex(0x8CD0D2), smooth(-2, 3, p.x * .5f + p.z)); });
  Shape s;
  s.flat = true;
  s.p = {{0, .03f, 0}};
  const int n = 28;
  for (int i = 0; i < n; i++) {
    // For each direction the rim is sought from outside inwards in steps of .03, until the shore
    // function is at -.34 or less, a little inside the -.3 given to the ground. The test for t > 0
    // ends the search if there is no such place.
    float a = 2 * Pi * i / n, t = 6;
    while (t > 0 && r(sin(a) * t, cos(a) * t) > -.34f) t -= .03f;
    s.p.push_back({sin(a) * t, .03f, cos(a) * t});
  }
  // A fan around the middle point; the remainder closes it, so the last triangle is 0, 28, 1.
  for (int i = 0; i < n; i++) s.t.push_back({0, 1 + i, 1 + (i + 1) % n});
  m.add(s);
  for (int i = 0; i < 5; i++) {
    float a = i * 1.3f;
    m.ink(i % 2 ? 0x6FA850 : 0x83B85C)
        .lathe({cos(a) * 2.2f, .035f, sin(a) * 1.5f}, {{.28f, 0}, {.24f, .02f}, {0, .02f}}, 8);
  }
  // The angle 1.3 is that of leaf 1, so the flower stands on it.
  m.ink(0xF3B0C8).egg({cos(1.3f) * 2.2f, .1f, sin(1.3f) * 1.5f}, {.11f, .08f, .11f}, 6);
}

// Cave: floor of 8 x 8, walls 4 long that stand on its edge and look to +z.
MODEL(cave_floor) {
  m.part("Ground");
  m.ink(0x4A4660);
  {
    Shape s;
    s.flat = true;
    for (int i = 0; i < 36; i++)
      s.p.push_back({-4 + i % 6 * 1.6f, 0, -4 + i / 6 * 1.6f});  // fine enough for torch light
    // Point i + 6 is the neighbour in the next row. The last column is skipped, as its squares
    // would wrap round to the other side; 28 is the last corner used, with 35 opposite.
    for (int i = 0; i < 29; i++)
      if (i % 6 < 5) s.t.insert(s.t.end(), {{i, i + 7, i + 1}, {i, i + 6, i + 7}});
    m.add(s);
  }
  paving(
      m, {-4.6f, -4.2f}, {4.6f, 4.2f},
      [](float x, float z) {
        // Both terms must be below 0 for a stone: the first keeps the paving .3 away from the
        // edge, the second leaves bare patches where the noise is under about .37.
        return max(max(fabs(x) - 4, fabs(z) - 4) + .3f, .55f - noise(x * .6f + 5, z * .6f) * 1.5f);
      },
      0x6C6682, 0x5C5674);
}
static void cliff(Model& m, float len, int seed) {
  m.ground = true;
  m.aoReach = .8f;
  m.part("Wall");
  m.paint([](Vec3 p) { return mix(hex(0x4C465F), hex(0x857C92), smooth(0, 3.4f, p.y)); });
  m.blob(
       230, {-len / 2 - .5f, -.3f, -1.4f}, {len / 2 + .5f, 4.2f, 1.1f},
       [=](Vec3 p) {
         float d = 1e9f;
         for (int i = 0; i < 7; i++) {
           // Seven columns share the length: with len 4 they stand .57 apart and are .84 wide, so
           // they overlap and leave no holes.
           float x = -len / 2 + len * (i + .5f) / 7, h = 2.3f + 1.1f * rnd(i, seed), t = 34 * (rnd(i, seed + 5) - .5f);
           // The point is turned instead of the box. The centre at h / 2 - .2 and the half height
           // h / 2 + .2 make a column reach from -.4, under the floor, up to h.
           Vec3 q = about({0, 1, 0}, t) * (p - Vec3{x, h / 2 - .2f, -.45f + .4f * rnd(seed, i)});
           d = min(d, dBox(q, {len * .105f, h / 2 + .2f, .62f}, .12f));
         }
         return d;
       },
       .11f)
      .soft = false;
  m.parts[m.cur].shapes.back().crease = 30;
}
MODEL(cave_wall_a) { cliff(m, 4, 1); }
MODEL(cave_wall_b) { cliff(m, 4, 7); }
MODEL(stalagmite) {
  m.ground = true;
  m.part("Rock");
  m.ink(0x5A5470, 0x948BA3, 0, 1.6f);
  m.lathe({}, {{.42f, 0}, {.3f, .3f}, {.2f, .8f}, {.12f, 1.2f}, {0, 1.7f}}, 7);
  m.lathe({.42f, 0, .2f}, {{.26f, 0}, {.17f, .3f}, {0, .85f}}, 6);
  m.lathe({-.3f, 0, .32f}, {{.2f, 0}, {.12f, .2f}, {0, .55f}}, 6);
}
static void crystal(Model& m, int a, int b) {
  m.ground = true;
  m.part("Crystal");
  for (int i = 0; i < 6; i++) {
    // Crystal 0 is the tall one in the middle and almost upright; the others stand .2 out, 61
    // degrees apart, and lean more.
    float t = i * 61.f, l = i ? 14 + 9 * rnd(i) : 4, h = i ? .5f + .55f * rnd(i, 3) : 1.45f,
          r = i ? .1f + .06f * rnd(i, 1) : .2f;
    m.glow(a);
    Vec3 p = about({0, 1, 0}, t) * Vec3{0, 0, i ? .2f : 0};
    Vec3 ca = hex(a), cb = hex(b);
    m.paint(
        [=](Vec3 q) {
          // The angle around the crystal's own foot is cut into steps, and each step gets its own
          // shade, so the sides differ.
          return mix(ca, cb, smooth(0, 1.1f, q.y) + .25f * rnd(floor(atan2(q.x - p.x, q.z - p.z) * 1.6f), i));
        },
        true);
    m.lathe(p, {{r * .8f, -.05f}, {r, h * .7f}, {0, h}}, 6, {l * 1.3f, t, 0}).crease = 20;
  }
}
MODEL(crystal_blue) { crystal(m, 0x4F7FD0, 0xA9E4F4); }
MODEL(crystal_violet) { crystal(m, 0x7A55C0, 0xE3B4F0); }
MODEL(glow_mushroom) {
  m.ground = true;
  m.part("Mushroom");
  for (int i = 0; i < 4; i++) {
    // Mushroom 0 has full size in the middle; the others stand .3 away at .7, .5 and .7 of it.
    float a = i * 1.9f, s = i ? .5f + .2f * (i % 2) : 1, x = i ? cos(a) * .3f : 0, z = i ? sin(a) * .3f : 0;
    m.ink(0xD9D4C4).tube({{{x, 0, z}, .07f * s}, {{x + .03f, .42f * s, z}, .05f * s}}, 6);
    m.glow(0x7FE0C8).lathe({x + .03f, .38f * s, z},
                           {{.05f * s, .02f}, {.27f * s, 0}, {.24f * s, .13f * s}, {.12f * s, .22f * s}, {0, .24f * s}},
                           9);
  }
}
MODEL(torch) {
  m.ground = true;
  m.part("Torch");
  m.ink(0x6A4A36).tube({{{0, 0, 0}, .06f}, {{0, 1.35f, 0}, .045f}}, 6);
  m.ink(0x4C3B33).lathe({0, 1.3f, 0}, {{.05f, 0}, {.14f, .16f}, {.11f, .17f}}, 7);
  // A part of its own, so that the clip can move the flame about its joint while the shaft stands
  // still.
  m.part("Flame", "Torch", {0, 1.46f, 0});
  m.glow(0xFF9A3C).lathe({0, 1.42f, 0}, {{.09f, 0}, {.13f, .12f}, {.07f, .3f}, {0, .48f}}, 7);
  m.glow(0xFFE08A).lathe({0, 1.42f, .05f}, {{.05f, 0}, {.085f, .09f}, {0, .3f}}, 6);
  // The last key is at .6 of .8 seconds, which leaves .2 for the way back to the first pose.
  m.clips.push_back({"std",
                     .8f,
                     true,
                     {{0, "Flame* 1 1 1; Flame 0 0 0"},
                      {.2f, "Flame* .9 1.2 .9; Flame 0 40 4"},
                      {.4f, "Flame* 1.06 .92 1.06; Flame 0 80 -3"},
                      {.6f, "Flame* .92 1.12 .95; Flame 0 40 3"}},
                     ""});
}
MODEL(mine_arch) {
  m.ground = true;
  m.aoReach = .4f;
  m.part("Arch");
  m.ink(0x0E0C18, 0x1E1A2C, 0, 2)
      .poly({{-1.45f, 0, -.05f}, {1.45f, 0, -.05f}, {1.45f, 2.6f, -.05f}, {-1.45f, 2.6f, -.05f}});
  m.ink(0x6A4A36, 0x8A6040, 0, 2.6f);
  // The sign of x leans both posts 3 degrees inwards at the top.
  for (float x : {-1.5f, 1.5f}) m.box({x, 1.3f, 0}, {.13f, 1.3f, .13f}, .03f, {0, 0, x * 2});
  m.box({0, 2.65f, 0}, {1.85f, .14f, .15f}, .03f);
  for (float x : {-1.f, 1.f}) m.box({x * 1.12f, 2.3f, 0}, {.07f, .42f, .08f}, 0, {0, 0, x * 48});
  m.glow(0xFFE2A0).lathe({0, 2.1f, .05f}, {{.07f, 0}, {.09f, .2f}}, 6);
  m.ink(0x4C3B33).lathe({0, 2.3f, .05f}, {{.12f, 0}, {.03f, .1f}}, 6);
  m.tube({{{0, 2.38f, .05f}, .012f}, {{0, 2.55f, .05f}, .012f}}, 3);
}
MODEL(ore_cart) {
  m.ground = true;
  m.aoReach = .3f;
  m.part("Cart");
  // A lathe of four segments gives the square tub, turned by 45 degrees to set its sides parallel
  // to the axes. The last points fold outwards and back in for the rim.
  m.ink(0x6E6470, 0x8A8090, .2f, .9f)
      .lathe({}, {{.42f, .22f}, {.62f, .8f}, {.66f, .8f}, {.66f, .86f}, {.56f, .86f}}, 4, {0, 45, 0})
      .crease = 20;
  rock(m, 2, {.1f, .1f, .1f}, 0x8A8090, 8);
  // Lifts the pen so that the heap of ore fills the tub up to its rim and above.
  m.move({0, .8f, 0});
  rock(m, 6, {.38f, .26f, .36f}, 0x7A7286, 60);
  // Without this the lamp-blue crystal and the wheels would be lifted by .8 too.
  m.move();
  m.glow(0x8FD0F0).lathe({.12f, .95f, .1f}, {{.09f, 0}, {0, .24f}}, 5, {20, 0, -20});
  m.ink(0x4C3B33);
  // Radius and height are both .15, so the wheels just touch the ground.
  for (float x : {-.36f, .36f})
    for (float z : {-.25f, .25f}) m.can({x, .15f, z}, .15f, .04f, 0, 9, {0, 0, 90});
}
