// The town: houses, stalls, fountain, lamps and small things. They face +z.
#include "ground.h"
#include "model.h"
using namespace std;
// Builds the houses and furnishings of a town and the ground they stand on. A House record holds
// the measures and colours; house() turns it into walls, timber, windows and door, and calls
// tiles() once for each slope of the roof. Stalls and crates share a builder too, while the
// remaining props are written out one by one. Paint functions capture by value, because build()
// calls them when the models are already laid out. Variation comes from rnd() fed with indices and
// seeds, not from a running generator. road() shapes both the ground and the paving.
static const int Wood = 0x7B5236, Stone = 0xB7A58C, Gold = 0xD9A94E, Iron = 0x4C3B33;

struct House {
  // w and d are half the width and half the depth, since the walls run from -w to w and from -d to
  // d. h is the height of the eaves and h + r that of the ridge.
  float w, d, h, r;
  // Colours as 0xRRGGBB. The door colour is also used for the shutters.
  int wall, roof, door;
  int seed;
  bool hall = false;
  // Empty means no sign, "potion" draws a bottle, and any other text draws the sword.
  string sign = "";
};

// One slope of tiles. Each row lies a little over the one below it.
static void tiles(Model& m, const House& o, float side) {
  // ux and uy point down the slope. L is a fifth longer than the slope itself, which makes the
  // eaves hang over. For w 2.1 and r 2.0 the slope is 2.9 and L is 3.48, enough for 7 rows.
  float sl = hypot(o.w, o.r), ux = o.w / sl, uy = o.r / sl, L = sl * 1.2f, D = o.d + .42f;
  int rows = max(5, int(L / .48f)), seed = o.seed;
  Vec3 c = hex(o.roof);
  float rh = L / rows, cw = .7f;
  // Maps roof coordinates to the model: s down from the ridge, out away from the slope, z along
  // the house. k stays 0 for the first 62% and reaches 1 at the eaves, where the lift is .2.
  auto at = [=](float s, float out, float z) {
    float k = clamp((s - L * .62f) / (L * .38f));
    return Vec3{side * (ux * s + uy * out), o.h + o.r - uy * s + ux * out + .2f * k * k, z};
  };  // eaves lift softly
  Shape t;
  // build() skips its search for buried triangles on flat shapes, so none of the overlapping tiles
  // are dropped.
  t.flat = true;
  vector<Vec3> tone;  // s runs from the ridge down
  // Odd rows start half a tile earlier, so the joints are staggered. The cut to -D and D keeps the
  // gable edges straight, and slivers narrower than .05 are left out.
  for (int k = 0; k < rows; k++)
    for (float z = -D - (k % 2) * cw / 2; z < D - .01f; z += cw) {
      float a = max(z, -D), b = min(z + cw, D);
      if (b - a < .05f) continue;
      // j makes tiles uneven. The upper edge sits at .07 and the lower one starts from .1, and the
      // tile runs .05 * j past its row, so it covers the beginning of the next.
      float j = rnd(k * 3.7f + seed, z * 5.1f + side), up = .1f + .035f * j, s0 = k * rh, s1 = (k + 1) * rh + .05f * j;
      int n = t.p.size();
      // Two quads: the face, then the lip at its lower edge. The lip repeats the face's last two
      // points, because build() averages normals per point and shared ones could round the edge
      // off.
      t.p.insert(t.p.end(), {at(s0, .07f, a), at(s0, .07f, b), at(s1, up, a), at(s1, up, b), at(s1, up, a),
                             at(s1, up, b), at(s1 - .02f, .01f, a), at(s1 - .02f, .01f, b)});
      for (int q : {0, 4}) {
        // side mirrors x, which would turn the triangles inside out, so one side swaps two
        // corners.
        if (side < 0) t.t.insert(t.t.end(), {{n + q, n + q + 2, n + q + 1}, {n + q + 1, n + q + 2, n + q + 3}});
        else t.t.insert(t.t.end(), {{n + q, n + q + 1, n + q + 2}, {n + q + 1, n + q + 3, n + q + 2}});
      }
    }
  m.paint([=](Vec3 p) {
    // Undoes at() to find which tile a point belongs to: the out parts cancel and s remains. The
    // half-tile shift has to match the loop above, or colour borders would run across the tiles.
    float s = (fabs(p.x) * ux + (o.h + o.r - p.y) * uy);
    int k = s / rh;
    float z = floor((p.z + D + (k % 2) * cw / 2) / cw);
    return c * (.9f + .17f * rnd(k + seed, z + side * 3) - .05f * clamp(s / L));
  });
  // For shadows and covering, the slope counts as a plain thin slab; single tiles and the lift at
  // the eaves are left out.
  t.d = [=](Vec3 p) {
    float x = p.x * side, y = p.y - o.h - o.r, s = x * ux - y * uy, out = x * uy + y * ux;
    return dBox({s - L / 2, out - .02f, p.z}, {L / 2, .04f, D});
  };
  m.add(t);
  m.ink(0x5E4030);
  m.add([&] {
    Shape s;
    s.flat = true;
    s.p = {at(0, -.02f, -D),      at(0, -.02f, D),  at(L * .6f, -.02f, -D),
           at(L * .6f, -.02f, D), at(L, -.02f, -D), at(L, -.02f, D)};
    s.t = {{0, 1, 2}, {1, 3, 2}, {2, 3, 4}, {3, 5, 4}};
    if (side > 0)
      for (auto& q : s.t) swap(q[1], q[2]);
    return s;
  }());  // seen from below
  m.ink(0x85583A);
  // The edge boards come in two pieces per gable end that meet at L * .62, where the slope begins
  // to bend. One straight box could not follow the curve.
  for (float z : {-D, D})
    for (int k = 0; k < 2; k++) {
      Vec3 a = at(k ? L * .62f : -.05f, -.02f, z), b = at(k ? L + .05f : L * .62f, -.02f, z), mid = (a + b) * .5f;
      m.box(mid, {len(b - a) / 2, .1f, .05f}, 0, {0, 0, atan2(b.y - a.y, b.x - a.x) / Deg});
    }
}

static void window(Model& m, Vec3 c, float turn, float a, float b, int shutters,
                   int flowers) {  // c on the wall, turn: 0 front, 90 right side
  // at() takes x along the wall, y up and z out of it, so the same numbers serve all four walls.
  Quat q = about({0, 1, 0}, turn);
  auto at = [&](float x, float y, float z) { return c + q * Vec3{x, y, z}; };
  Vec3 t{0, turn, 0};
  m.ink(Wood).box(at(0, 0, .01f), {a + .08f, b + .08f, .05f}, 0, t);
  // p.y can be compared with c.y directly, since a turn about the y axis leaves heights alone.
  m.paint([=](Vec3 p) { return mix(hex(0xF2AE55), hex(0xFFEBB0), smooth(-b, b, p.y - c.y)); });
  auto quad = [&](float x0, float y0, float x1, float y1, float z) {
    m.poly({at(x0, y0, z), at(x1, y0, z), at(x1, y1, z), at(x0, y1, z)});
  };
  // The frame's front is at .01 + .05 = .06, the pane at .066 and the bars at .074. Equal depths
  // would make the faces flicker through one another.
  quad(-a, -b, a, b, .066f);
  m.ink(Wood);
  quad(-.022f, -b, .022f, b, .074f);
  quad(-a, -.022f, a, .022f, .074f);
  if (shutters) {
    m.ink(shutters);
    // For a = .2 a shutter reaches from .308 to .492, just clear of the frame, which ends at .28.
    for (float s : {-1.f, 1.f}) m.box(at(s * (a * 1.5f + .1f), 0, .03f), {a * .46f, b + .05f, .035f}, 0, t);
  }
  if (flowers) {
    m.ink(0x9A6B40).box(at(0, -b - .17f, .16f), {a + .12f, .075f, .1f}, 0, t);
    // No turn is passed to the egg, so a window on a side wall gets its long radius along z
    // instead of x.
    m.ink(0x7FAE50).egg(at(0, -b - .08f, .17f), turn ? Vec3{.1f, .09f, a + .1f} : Vec3{a + .1f, .09f, .1f}, 6);
    m.ink(flowers);
    // The middle flower sits .03 higher and farther out than the other two.
    for (int i = 0; i < 3; i++)
      m.egg(at((i - 1) * a * .8f, -b - .01f + .03f * (i & 1), .2f + .03f * (i & 1)), {.06f, .05f, .06f}, 4);
  }
}

// Works from the ground up: walls, stone foot, timber, windows, door, roof, chimney, then the sign
// and the clock if asked for. The front is at z = d, and what is laid on it gets a slightly larger
// depth so that it stays visible.
static void house(Model& m, House o) {
  m.ground = true;
  m.aoReach = .9f;
  m.aoDepth = .5f;
  m.part("House");
  float w = o.w, d = o.d, h = o.h, r = o.r;
  Vec3 wall = hex(o.wall);
  m.grain = 1.7f;
  m.paint([=](Vec3 p) {
     return wall * mix(.93f, 1.f, smooth(.2f, 1.4f, p.y));
   }).prism({{-w, 0}, {w, 0}, {w, h}, {0, h + r}, {-w, h}}, -d, d);
  // The grain is meant for the plaster alone, so it is reset before the next shape.
  m.grain = 0;
  // foot of stones
  for (int k = 0; k < 4; k++) {
    // Even k are front and back, odd k the sides, so length and distance swap roles.
    float L = k % 2 ? d : w, z = k % 2 ? w : d;
    int n = L / .3f;
    Quat q = about({0, 1, 0}, k * 90.f);
    for (int i = 0; i < n; i++) {
      // The count is rounded down and the stones stretched to fill the wall. With d = 2.5 there
      // are 8 stones of .625. The extra .004 at each end closes the joints.
      float s = 2 * L / n, x = -L + s * (i + .5f), j = rnd(i + o.seed, k);
      m.ink(Stone);
      Vec3 c = hex(Stone) * (.9f + .18f * j);
      m.paint([=](Vec3) { return c; });
      m.box(q * Vec3{x, .15f + .05f * j, z}, {s * .5f + .004f, .17f + .05f * j, .055f + .025f * j}, 0,
            {0, k * 90.f, 0});
    }
  }
  // timber
  m.ink(Wood, 0x8A5E40, 0, h);
  // The posts start at .2, among the stones, and end exactly at h: for h = 2.5 the centre is 1.35
  // and the half height 1.15.
  for (float x : {-1.f, 1.f})
    for (float z : {-1.f, 1.f}) m.box({x * w, h / 2 + .1f, z * d}, {.1f, h / 2 - .1f, .1f});
  float mid = h * .53f;
  for (float z : {-1.f, 1.f}) {
    m.box({0, h, z * d}, {w + .08f, .085f, .07f});
    m.box({0, mid, z * d}, {w, .065f, .05f});
    m.box({0, h + r * .42f, z * d}, {.07f, r * .42f, .045f});
    // The sign of x leans each brace towards the ridge, as a mirrored pair.
    for (float x : {-1.f, 1.f}) m.box({x * w * .38f, h + r * .3f, z * d}, {.06f, r * .34f, .04f}, 0, {0, 0, x * -38.f});
  }
  for (float x : {-1.f, 1.f}) {
    m.box({x * w, h - .06f, 0}, {.07f, .085f, d});
    m.box({x * w, mid, 0}, {.05f, .065f, d});
    for (float z : {-1.f, 1.f}) m.box({x * w, h * .76f, z * d * .78f}, {.04f, h * .25f, .055f}, 0, {z * -30.f, 0, 0});
  }
  // windows and door
  int sh = o.door, fl[4] = {0xE8705A, 0xF8DE7A, 0xF3B0C8, 0xFFFFFF};
  float wy = h * .76f;
  // The seed picks the flowers and x > 0 adds one, so the two front windows differ: seed 1 gives
  // colours 1 and 2 of the list.
  for (float x : {-1.f, 1.f}) window(m, {x * w * .54f, wy, d}, 0, .2f, .25f, sh, fl[(o.seed + (x > 0)) % 4]);
  window(m, {0, h + r * .36f, d + .01f}, 0, .19f, .21f, 0, 0);
  for (float z : {-.42f, .42f}) {
    window(m, {w, wy, z * d}, 90, .2f, .24f, 0, 0);
    window(m, {-w, wy, -z * d}, -90, .2f, .24f, 0, 0);
  }
  window(m, {0, wy, -d}, 180, .2f, .25f, sh, 0);
  // Odd seeds put the door left of the middle, even ones right of it. x is reused below for the
  // steps, the handle and the straps.
  float x = o.seed % 2 ? -w * .1f : w * .08f;
  vector<Vec2> arch;
  for (auto [a, b] : vector<pair<float, float>>{
           {-.42f, 0}, {.42f, 0}, {.42f, 1.08f}, {.3f, 1.32f}, {0, 1.42f}, {-.3f, 1.32f}, {-.42f, 1.08f}})
    arch.push_back({a + x, b});
  m.ink(Wood).prism(arch, d - .05f, d + .1f);
  // The frame has been made already, so the outline can be reused for the leaf: 80% as wide about
  // the door's middle and 95% as high. The frame shows round it, and the leaf stands .025 farther
  // out.
  for (auto& p : arch) {
    p.x = x + (p.x - x) * .8f;
    p.y = p.y * .95f;
  }
  Vec3 dc = hex(o.door);
  // The leaf is .672 wide, four planks of .168. Adding 5 keeps the value positive; otherwise int
  // would round towards zero from both sides and make one plank double.
  m.paint([=](Vec3 p) { return dc * (int((p.x - x + 5) / .168f) % 2 ? .93f : 1.f); }).prism(arch, d, d + .125f);
  m.ink(0x5A4030);
  for (float y : {.3f, .95f}) m.box({x, y, d + .12f}, {.33f, .03f, .015f});
  m.ink(Gold).egg({x + .22f, .62f, d + .15f}, {.04f, .04f, .03f}, 6);
  // The lower step is .13 high and reaches d + .6; the upper one is .22 high and ends at d + .4,
  // leaving a tread.
  m.ink(0xC2B196).box({x, .06f, d + .3f}, {.62f, .07f, .3f}, .03f);
  m.ink(0xCDBCA2).box({x, .15f, d + .2f}, {.5f, .07f, .2f}, .03f);
  for (float s : {-1.f, 1.f}) tiles(m, o, s);
  Vec3 rc = hex(o.roof) * .86f;
  m.paint([=](Vec3) { return rc; });
  // Ridge caps are stretched like the foot stones: d = 2.5 gives 8 caps of .735. Every other one
  // is raised by .012, so their overlap with neighbours shows as a step.
  int n = (d + .4f) / .34f;
  for (int i = 0; i < n; i++) {
    float s = 2 * (d + .44f) / n;
    m.box({0, h + r + .1f + .012f * (i & 1), -d - .44f + s * (i + .5f)}, {.15f, .09f, s * .5f}, 0, {0, 0, 0});
  }
  // Shaft, rim and pot are stacked from the same height, h + r * .78. The shaft's half height of
  // .78 is the offset of the rim, so change these together.
  m.ink(Stone, 0xC6B59B, h, h + r).box({w * .52f, h + r * .78f, -d * .35f}, {.24f, .78f, .24f}, .04f);
  m.ink(0x9A8873).box({w * .52f, h + r * .78f + .78f, -d * .35f}, {.31f, .08f, .31f}, .03f);
  m.ink(0xB9684A).can({w * .52f, h + r * .78f + .95f, -d * .35f}, .13f, .12f, 0, 8);
  if (!o.sign.empty()) {
    // The bracket begins just inside the front wall, at d - .02, and sticks out to d + .82. The
    // board hangs sideways to it and is read from left and right.
    m.ink(Iron).box({w * .98f, h * .74f, d + .4f}, {.025f, .025f, .42f});
    m.ink(0x8A5C36).box({w * .98f, h * .74f - .38f, d + .48f}, {.04f, .26f, .28f}, .03f);
    m.ink(Gold);
    if (o.sign == "potion") {
      for (float s : {-.05f, .05f}) m.egg({w * .98f + s, h * .74f - .43f, d + .48f}, {.03f, .12f, .12f}, 8);
      m.box({w * .98f, h * .74f - .26f, d + .48f}, {.06f, .07f, .035f});
    } else {
      // Half as thick as .055 against the board's .04, the emblem comes through on both sides.
      m.box({w * .98f, h * .74f - .36f, d + .48f}, {.055f, .19f, .035f});
      m.box({w * .98f, h * .74f - .44f, d + .48f}, {.055f, .03f, .11f});
    }
  }
  // The clock face sits in the gable at 70% of the rise, with the hands farthest forward so that
  // the disc does not hide them.
  if (o.hall) {
    m.ink(0xF4E9D0).can({0, h + r * .7f, d + .06f}, .34f, .05f, 0, 14, {90, 0, 0});
    m.ink(Gold).ring({0, h + r * .7f, d + .1f}, .34f, .05f, 14, 5, {90, 0, 0});
    m.ink(Iron).box({0, h + r * .7f + .09f, d + .125f}, {.02f, .11f, .01f});
    m.box({.07f, h + r * .7f, d + .125f}, {.09f, .02f, .01f});
  }
}
// Values follow the order of the House fields. The seed sets the flowers, the side of the door,
// and the variation of stones and tiles.
MODEL(house_red) { house(m, {2.1f, 2.5f, 2.5f, 2.0f, 0xF2E3C6, 0xC8653F, 0x5E7F77, 1}); }
MODEL(house_teal) { house(m, {2.3f, 2.4f, 3.0f, 2.2f, 0xF4E6CC, 0x4F8087, 0x8A6FA0, 2, false, "potion"}); }
MODEL(house_amber) { house(m, {2.4f, 2.5f, 2.6f, 2.2f, 0xEFDDBB, 0xD0923F, 0x4F8087, 3}); }
MODEL(house_brick) { house(m, {2.2f, 2.5f, 2.9f, 2.1f, 0xF4E6CC, 0xB9583C, 0x9A5B3A, 4, false, "sword"}); }
MODEL(house_green) { house(m, {2.2f, 2.4f, 2.5f, 1.9f, 0xEFDDBB, 0x5B7F6A, 0x6F5A86, 5}); }
MODEL(town_hall) { house(m, {2.7f, 2.6f, 4.4f, 3.2f, 0xF4E6CC, 0xB9583C, 0x5E7F77, 9, true}); }

static void stall(Model& m, int ca, int cb) {
  m.ground = true;
  m.aoReach = .45f;
  m.part("Stall");
  m.ink(0x8A6040);
  for (float x : {-1.35f, 1.35f})
    for (float z : {-.75f, .75f}) m.tube({{{x, 0, z}, .06f}, {{x, 2.25f, z}, .055f}}, 6);
  // Boards are .4 apart and .386 wide, which leaves a dark gap of .014 between them.
  for (int i = 0; i < 7; i++) {
    Vec3 c = hex(0xA9794B) * (.92f + .14f * rnd(i, ca % 7));
    m.paint([=](Vec3) { return c; });
    m.box({-1.2f + i * .4f, .45f, .5f}, {.193f, .45f, .34f}, .015f);
  }
  m.ink(0xC79A62).box({0, .93f, .5f}, {1.42f, .05f, .46f}, .02f);
  int fruit[3] = {0xD9583B, 0xE9B648, 0x8FB14E};
  for (int b = 0; b < 3; b++) {
    m.ink(0x9A6B40).box({-.9f + b * .9f, 1.02f, .5f}, {.38f, .07f, .32f}, .02f);
    Vec3 c = hex(fruit[b]);
    for (int i = 0; i < 6; i++) {
      Vec3 k = c * (.9f + .12f * (i % 3));
      m.paint([=](Vec3) { return k; });
      // i % 3 runs across the box and i / 3 from row to row; the second row is shifted by .03 so
      // that it looks heaped by hand.
      m.egg({-.9f + b * .9f + (i % 3 - 1) * .21f + (i / 3) * .03f, 1.12f + .03f * (i % 2), .39f + .21f * (i / 3)},
            {.12f, .1f, .12f}, 6);
    }
  }
  // striped cloth with a scalloped edge
  const int n = 9;
  // Nine strips of .36 cover -1.62 to 1.62, in alternating colours.
  for (int i = 0; i < n; i++) {
    m.ink(i % 2 ? cb : ca);
    float x0 = -1.62f + i * .36f;
    // Height of the cloth: lower towards the front, with a slight wave across and a bulge in the
    // middle. The strips and the edge below both use it, so they stay joined.
    auto y = [](float x, float z) { return 2.36f - z * .32f - .05f * cos(x * 2.3f) + .05f * (1 - z * z); };
    m.sheet(
        1, 4,
        [=](float u, float v) {
          float x = x0 + u * .36f, z = 1.12f - v * 2.24f;
          return Vec3{x, y(x, z), z};
        },
        .035f);
    Shape s;
    s.flat = true;
    // Taken once, at the middle of the strip. The scallop is one flat piece, and its top lies .02
    // above this height to hide the seam with the curved cloth.
    float Y = y(x0 + .18f, 1.12f);
    vector<Vec2> e{{0, .02f}, {.36f, .02f}, {.36f, -.2f}, {.27f, -.28f}, {.18f, -.31f}, {.09f, -.28f}, {0, -.2f}};
    for (float z : {1.14f, 1.12f}) {
      int b = s.p.size();
      for (auto q : e) s.p.push_back({x0 + q.x, Y + q.y, z});
      // A fan from the first of seven points gives five triangles. The front copy and the back
      // copy are wound in opposite ways, so the edge is visible from both sides.
      for (int k = 2; k < 7; k++)
        if (z > 1.13f) s.t.push_back({b, b + k, b + k - 1});
        else s.t.push_back({b, b + k - 1, b + k});
    }
    m.add(s);
  }
}
MODEL(stall_red) { stall(m, 0xC9513A, 0xF5E8CC); }
MODEL(stall_teal) { stall(m, 0x4F8C8C, 0xF5E8CC); }

MODEL(fountain) {
  m.ground = true;
  m.aoReach = .5f;
  m.part("Fountain");
  Vec3 s = hex(0xD3C3A6);
  // The angle becomes a number from 0 to 12, and floor() makes that the index of a stone, each
  // with its own tone.
  m.paint([=](Vec3 p) { return s * (.93f + .1f * rnd(floor(atan2(p.z, p.x) * 12 / (2 * Pi) + 6), 1)); });
  auto& rim = m.lathe({},
                      {{1.48f, .3f},
                       {1.48f, 0},
                       {1.82f, 0},
                       {1.86f, .12f},
                       {1.78f, .16f},
                       {1.78f, .5f},
                       {1.86f, .54f},
                       {1.86f, .62f},
                       {1.46f, .62f},
                       {1.46f, .3f}},
                      24);
  // Tells build() that the basin is a hollow ring between radius 1.46 and 1.82. The water and the
  // foot inside it are then not taken for buried. It is set through the reference at once, before
  // further shapes are added.
  rim.d = [](Vec3 p) { return max(hypot(p.x, p.z) - 1.82f, max(1.46f - hypot(p.x, p.z), p.y - .62f)); };
  m.paint([](Vec3 p) { return hex(0x74BFC9) * (1 + .09f * sin(hypot(p.x, p.z) * 9)); })
      .lathe({0, .44f, 0}, {{1.47f, 0}, {1.0f, .012f}, {.55f, .012f}, {0, .012f}}, 24)
      .flat = true;
  m.ink(0xB9A88C, 0xD3C3A6, .4f, 1.2f)
      .lathe({}, {{.36f, .3f}, {.34f, .55f}, {.22f, .64f}, {.2f, 1.1f}, {.3f, 1.2f}}, 12);
  m.ink(0xD3C3A6).lathe({}, {{.25f, 1.18f}, {.7f, 1.24f}, {.82f, 1.38f}, {.82f, 1.48f}, {.68f, 1.48f}, {.66f, 1.4f}},
                        20);
  m.ink(0x9AD8DA).lathe({0, 1.42f, 0}, {{.68f, 0}, {0, .01f}}, 20).flat = true;
  m.ink(0xC7B699).lathe({}, {{.15f, 1.4f}, {.12f, 1.6f}, {.17f, 1.72f}, {.08f, 1.88f}}, 10);
  m.ink(Gold).egg({0, 2.0f, 0}, {.17f, .17f, .17f}, 10);
  for (int i = 0; i < 6; i++) {
    // Six jets, 60 degrees apart. Each falls from the upper bowl at radius .76 to the water at
    // 1.03, and the flat egg at its foot, at y = .46, is the splash.
    float a = i * Pi / 3 + .4f, c = cos(a), n = sin(a);
    m.ink(0xC8ECEB);
    m.tube({{{c * .76f, 1.47f, n * .76f}, .05f},
            {{c * .92f, 1.36f, n * .92f}, .055f},
            {{c * 1.0f, 1.0f, n * 1.0f}, .06f},
            {{c * 1.03f, .47f, n * 1.03f}, .08f}},
           5);
    m.ink(0xE6F7F3).egg({c * 1.03f, .46f, n * 1.03f}, {.17f, .04f, .17f}, 7);
  }
}
MODEL(lamp) {
  m.ground = true;
  m.part("Lamp");
  m.ink(Iron);
  m.lathe({},
          {{.2f, 0}, {.2f, .08f}, {.11f, .16f}, {.07f, .3f}, {.055f, 2.05f}, {.1f, 2.12f}, {.2f, 2.17f}, {.2f, 2.22f}},
          8);
  // The glass fills the space from 2.22, where the saucer ends, to 2.6, where the hood begins.
  m.glow(0xFFEDB4).lathe({}, {{.12f, 2.22f}, {.16f, 2.6f}}, 6);
  m.ink(Iron).lathe({}, {{.25f, 2.6f}, {.25f, 2.63f}, {.08f, 2.82f}, {.03f, 2.94f}, {0, 2.96f}}, 6);
  m.box({.16f, 2.0f, 0}, {.16f, .02f, .02f});
}
MODEL(barrel) {
  m.ground = true;
  m.part("Barrel");
  m.paint([](Vec3 p) {
     // The angle gives values from 14 to 26, so 12 staves in alternating tones. The 20 keeps them
     // positive, where int cuts evenly.
     return hex(0xA9774A) * (.93f + .12f * (int(atan2(p.x, p.z) * 6 / Pi + 20) % 2));
   }).lathe({}, {{.27f, 0}, {.35f, .28f}, {.35f, .56f}, {.27f, .84f}, {.24f, .84f}, {0, .8f}}, 12);
  m.ink(0x5A4A44);
  // At both heights the barrel's radius is about .327, so hoops of .352 stand out by .025.
  for (float y : {.2f, .64f})
    m.lathe({}, {{.33f, y - .035f}, {.352f, y - .03f}, {.352f, y + .03f}, {.33f, y + .035f}}, 12);
  // The idle clip holds still. In "dead" the barrel bulges, shrinks to .02 by .2 and stays there
  // to the end; it never reaches a scale of zero.
  m.clips = {{"std", 1, true, {{0, "Barrel 0 0 0"}, {.5f, "Barrel 0 0 0"}}, ""},
             {"hit", .36f, false, {{.05f, "Barrel -11 0 7"}, {.15f, "Barrel 7 0 -5"}, {.25f, "Barrel -3 0 2"}}, ""},
             {"dead",
              .3f,
              false,
              {{.08f, "Barrel* 1.2 .86 1.2"}, {.2f, "Barrel* .02 .02 .02"}, {.3f, "Barrel* .02 .02 .02"}},
              ""}};
}
static void crate(Model& m, int fruit) {
  m.ground = true;
  m.part("Crate");
  // Half the edge length: the crate stands on the floor and its top is at 2 * s = .68.
  float s = .34f;
  m.ink(0xB98A55).box({0, s, 0}, {s - .03f, s - .01f, s - .03f});
  m.ink(0x8E6239);
  for (float x : {-1.f, 1.f})
    for (float z : {-1.f, 1.f}) { m.box({x * (s - .04f), s, z * (s - .04f)}, {.055f, s, .055f}); }
  for (float y : {.08f, 2 * s - .06f})
    for (float k : {-1.f, 1.f}) {
      m.box({0, y, k * (s - .03f)}, {s - .05f, .06f, .04f});
      m.box({k * (s - .03f), y, 0}, {.04f, .06f, s - .05f});
    }
  // 0 means no fruit. Otherwise nine pieces lie in a 3 by 3 grid, their centres just above the
  // top.
  if (fruit)
    for (int i = 0; i < 9; i++) {
      Vec3 c = hex(fruit) * (.9f + .05f * (i % 4));
      m.paint([=](Vec3) { return c; });
      m.egg({(i % 3 - 1) * s * .55f, 2 * s + .02f, (i / 3 - 1) * s * .55f}, {.12f, .11f, .12f}, 7);
    }
}
MODEL(crate_apples) { crate(m, 0xD9583B); }
MODEL(crate_oranges) { crate(m, 0xE9B648); }
MODEL(crate) { crate(m, 0); }
MODEL(fence) {
  m.ground = true;
  m.part("Fence");
  m.ink(0xB08A60);
  // Posts stand .7 apart, and the rails run .35 past the outer ones. Panels set end to end
  // therefore keep the same spacing.
  for (int i = 0; i < 3; i++) {
    float x = -.7f + i * .7f;
    m.prism({{x - .08f, 0}, {x + .08f, 0}, {x + .08f, .72f}, {x, .84f}, {x - .08f, .72f}}, -.05f, .05f);
  }
  m.ink(0xA37E56);
  m.box({0, .55f, .06f}, {1.05f, .05f, .03f});
  m.box({0, .26f, .06f}, {1.05f, .05f, .03f});
}  // 2.1 long
MODEL(flags) {  // 8 long, hangs between (-4, 0, 0) and (4, 0, 0)
  m.part("Flags");
  // A parabola for the sagging rope: 0 at x = -4 and 4, and -.55 in the middle. Flags take their
  // upper corners from it and so hang on the rope.
  auto y = [](float x) { return -.55f * (1 - x * x / 16); };
  vector<Model::Knot> k;
  for (int i = 0; i <= 8; i++) k.push_back({{i - 4.f, y(i - 4.f), 0}, .015f});
  m.ink(0x6A4E3A).tube(k, 3);
  int cs[4] = {0xC9513A, 0xE8B54A, 0x4F8C8C, 0xF1E2C2};
  for (int i = 0; i < 10; i++) {
    float x = -3.6f + i * .8f;
    m.ink(cs[i % 4]);
    Vec3 a{x - .2f, y(x - .2f), 0}, b{x + .2f, y(x + .2f), 0}, c{x, y(x) - .44f, .05f};
    // The same triangle in both windings, so the cloth is seen from either side.
    m.poly({a, c, b});
    m.poly({a, b, c});
  }
}
MODEL(bench) {
  m.ground = true;
  m.part("Bench");
  m.ink(0xA9794B);
  for (int i = 0; i < 3; i++) m.box({0, .42f, -.16f + i * .16f}, {.75f, .03f, .07f}, .01f);
  // The upper slat of the back sits .04 farther behind, which gives the backrest its lean.
  for (int i = 0; i < 2; i++) m.box({0, .62f + i * .18f, -.27f - i * .04f}, {.75f, .07f, .025f}, .01f);
  m.ink(Iron);
  for (float x : {-.6f, .6f}) {
    m.box({x, .2f, .12f}, {.035f, .21f, .035f});
    m.box({x, .44f, -.25f}, {.035f, .45f, .035f}, 0, {-8, 0, 0});
  }
}
MODEL(well) {
  m.ground = true;
  m.aoReach = .4f;
  m.part("Well");
  for (int k = 0; k < 2; k++)
    for (int i = 0; i < 10; i++) {
      // Ten stones of 36 degrees each; the second course is turned by half a stone, so the joints
      // do not line up.
      float a = (i + k * .5f) * 36;
      Vec3 c = hex(Stone) * (.92f + .16f * rnd(i, k));
      m.paint([=](Vec3) { return c; });
      m.box(about({0, 1, 0}, a) * Vec3{0, .17f + k * .32f, .72f}, {.235f, .165f, .13f}, 0, {0, a, 0});
    }
  m.ink(0x2E4A52).lathe({0, .35f, 0}, {{.62f, 0}, {0, 0}}, 10).flat = true;
  m.ink(Wood);
  for (float x : {-.75f, .75f}) m.box({x, 1.1f, 0}, {.07f, 1.1f, .07f});
  m.tube({{{-.8f, 1.55f, 0}, .05f}, {{.8f, 1.55f, 0}, .05f}}, 6);
  m.ink(0xC9B48A).tube({{{.1f, 1.55f, .05f}, .015f}, {{.1f, 1.0f, .05f}, .015f}}, 3);
  m.ink(0xA9774A).lathe({.1f, .74f, .05f}, {{.1f, 0}, {.14f, .26f}}, 8);
  m.ink(0xB9583C, 0xC8653F, 2, 2.7f);
  // Two boards tilted 36 degrees in opposite directions make the roof.
  for (float s : {-1.f, 1.f}) m.box({0, 2.32f, s * .4f}, {1.05f, .04f, .56f}, .02f, {s * 36, 0, 0});
}
MODEL(signpost) {
  m.ground = true;
  m.part("Sign");
  m.ink(Wood).tube({{{0, 0, 0}, .07f}, {{0, 1.75f, 0}, .06f}}, 6);
  // The two arrows point opposite ways, the upper to the right and the lower to the left, both in
  // front of the post's middle.
  m.ink(0xB98A55).prism({{-.15f, 1.32f}, {.6f, 1.32f}, {.78f, 1.45f}, {.6f, 1.58f}, {-.15f, 1.58f}}, .04f, .1f);
  m.ink(0xA9794B).prism({{-.62f, 1.12f}, {-.5f, .98f}, {.15f, 1.0f}, {.15f, 1.24f}, {-.5f, 1.26f}}, .05f, .11f);
}
MODEL(cart) {
  m.ground = true;
  m.aoReach = .4f;
  m.part("Cart");
  m.ink(0xA9794B).box({0, .62f, 0}, {.62f, .05f, .95f});
  m.ink(0x9A6B40);
  for (float x : {-.6f, .6f}) m.box({x, .82f, 0}, {.04f, .2f, .95f}, .01f);
  for (float z : {-.93f, .93f}) m.box({0, .8f, z}, {.6f, .17f, .035f}, .01f);
  for (float x : {-.42f, .42f}) m.tube({{{x, .6f, .9f}, .045f}, {{x, .42f, 2.0f}, .04f}}, 5);
  // Two eggs blended into one uneven heap. Their sides and top have to stay within the box given
  // to blob().
  m.ink(0xE3C067, 0xF0D58A, .7f, 1.25f).blob(160, {-.7f, .6f, -1}, {.7f, 1.5f, 1}, [](Vec3 p) {
    return blend(dEgg(p, {0, .8f, -.2f}, {.55f, .42f, .6f}), dEgg(p, {.1f, .8f, .4f}, {.45f, .34f, .45f}), .2f);
  });
  for (float x : {-.74f, .74f}) {
    // Radius .38 plus the rim's .055 is .435, so at height .44 the wheel just touches the ground.
    // Three bars through the hub, 60 degrees apart, look like six spokes.
    m.ink(Wood).ring({x, .44f, -.1f}, .38f, .055f, 14, 5, {0, 0, 90});
    for (int i = 0; i < 3; i++) m.box({x, .44f, -.1f}, {.025f, .37f, .03f}, 0, {i * 60.f, 0, 0});
    m.ink(Iron).egg({x, .44f, -.1f}, {.08f, .08f, .08f}, 6);
  }
}

// The square and its roads, drawn for a game of 1 x 1 cells.
static float road(float x, float z) {
  // Each term is negative inside its area. sq is the square round (0, -4), 6.6 wide in x and about
  // 5.9 in z; s and e are winding roads of half width 1.5, along z and along x.
  float sq = sqrt(x * x + (z + 4) * (z + 4) * 1.25f) - 6.6f, s = fabs(x - 1.2f * sin(z * .16f)) - 1.5f,
        e = fabs(z + 3.5f - 1.4f * sin(x * .13f)) - 1.5f;
  // The smallest value joins the areas, and the noise makes the border ragged.
  return min(sq, min(s, e)) + .3f * (noise(x * .9f, z * .9f) - .5f);
}
MODEL(town_ground) {
  m.part("Ground");
  ground(m, {-50, -50}, {50, 34}, road, 3.6f, false);  // as far as one sees from any corner of the walks
  // Paving covers a smaller rectangle than the ground but gets the same road function, so the
  // stones follow the road drawn beneath them.
  paving(m, {-26, -30}, {26, 14}, road);
}
