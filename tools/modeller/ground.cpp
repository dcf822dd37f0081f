/*
 * Builds flat land and paving as meshes that are coloured by where each point lies. Both builders
 * ask a road function for a number at a point, below 0 on the road and higher away from it, and
 * choose bands, strokes and stones by that number. The land is laid out in cells, finer near the
 * road's edge, and sorted into four bands that are painted one after the other. One grass colour
 * serves the land and its strokes.
 */
#include "ground.h"
using namespace std;

// Soft patches that repeat every 16 cells, so pieces join.
Vec3 grass(float x, float z) {
  // Each wave uses whole multiples of k and so comes back after 16; a factor such as 2.5 would
  // leave a seam.
  const float k = 2 * Pi / 16;
  float n = sin(x * k * 2 + 1) * sin(z * k * 2 + 2) + .8f * sin((x + z) * k * 3) * sin((x - z) * k * 2 + 4) +
            .5f * sin(x * k * 5 + z * k * 2);
  return mix(hex(0x93B35F), hex(0x7DA050), smooth(-.5f, .6f, n));
}
// Cuts the land along the edge of the road, so the edge is a clean line.
void ground(Model& m, Vec2 lo, Vec2 hi, Road road, float cell, bool pebbles, float water) {
  struct C {
    float x, z, r;
  };
  struct Band {
    float a, b;
    int c;
  };
  const Band bands[4] = {{-1e9f, -.24f, 0xBBA078}, {-.24f, 0, 0xCDB78A}, {0, .15f, 0xA3A760}, {.15f, 1e9f, 0}};
  int X = ceil((hi.x - lo.x) / cell), Z = ceil((hi.y - lo.y) / cell);
  // Cells shrink to fill the area exactly: a width of 10 with cells of 3 gives 4 cells of 2.5.
  float sx = (hi.x - lo.x) / X, sz = (hi.y - lo.y) / Z;
  Shape s[4];
  const int F = 3;
  // Keeps the side of the polygon where r is at least lim, or below it if `above` is false. Where
  // a side crosses, it adds a point: from r -.4 to .1 with lim 0, t is .8. That point gets r = lim
  // exactly, so the bands on both sides meet there.
  auto clip = [](vector<C> p, float lim, bool above) {
    vector<C> o;
    for (size_t i = 0; i < p.size(); i++) {
      C a = p[i], b = p[(i + 1) % p.size()];
      bool u = (a.r >= lim) == above, w = (b.r >= lim) == above;
      if (u) o.push_back(a);
      if (u != w) {
        float t = (lim - a.r) / (b.r - a.r);
        o.push_back({mix(a.x, b.x, t), mix(a.z, b.z, t), lim});
      }
    }
    return o;
  };
  auto put = [&](vector<C> p) {
    for (int k = 0; k < 4; k++) {
      auto q = clip(p, bands[k].a, true);
      q = clip(q, bands[k].b, false);
      if (q.size() < 3) continue;
      int n = s[k].p.size();
      for (auto c : q) s[k].p.push_back({c.x, c.r < water ? .02f : 0, c.z});
      for (size_t i = 2; i < q.size(); i++) s[k].t.push_back({n, n + int(i), n + int(i) - 1});
    }
  };
  for (int j = 0; j < Z; j++)
    for (int i = 0; i < X; i++) {
      auto c = [&](float u, float v) {
        float x = lo.x + (i + u) * sx, z = lo.y + (j + v) * sz;
        return C{x, z, road(x, z)};
      };
      // Judges a cell by its middle. .72 is a little over half the diagonal of a square of side 1,
      // so a cell whose corner alone reaches the edge still counts.
      auto near = [&](int a, int b) {
        float x = lo.x + (a + .5f) * sx, z = lo.y + (b + .5f) * sz, r = road(x, z);
        return r > -cell * .72f - .24f && r < cell * .72f + .15f;
      };
      if (!near(i, j)) {
        vector<C> p;  // coarse: take the neighbours' points along, so no gap opens
        for (int e = 0; e < 4; e++) {
          static const int d[4][2] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}}, o[4][2] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
          // Beside a fine cell this side gets its three steps too: one such neighbour makes 3 + 1
          // + 1 + 1 = 6 points, which are then joined to the middle.
          int n = near(i + d[e][0], j + d[e][1]) ? F : 1;
          for (int k = 0; k < n; k++) {
            float t = k / float(n);
            p.push_back(c(mix(o[e][0], o[(e + 1) % 4][0], t), mix(o[e][1], o[(e + 1) % 4][1], t)));
          }
        }
        if (p.size() == 4) put(p);
        else {
          C q = c(.5f, .5f);
          for (size_t k = 0; k < p.size(); k++) put({q, p[k], p[(k + 1) % p.size()]});
        }
        continue;
      }
      for (int v = 0; v < F; v++)
        for (int u = 0; u < F; u++) {
          float f = 1.f / F;
          C a = c(u * f, v * f), b = c((u + 1) * f, v * f), d = c((u + 1) * f, (v + 1) * f), e = c(u * f, (v + 1) * f);
          // Squares wholly on one side of the edge stay whole. The others go in as triangles,
          // since r runs evenly over three points and the cut through them is straight.
          if (min(min(a.r, b.r), min(d.r, e.r)) > .15f || max(max(a.r, b.r), max(d.r, e.r)) < -.24f) put({a, b, d, e});
          else {
            put({a, b, d});
            put({a, d, e});
          }
        }
    }
  Shape dash, grit;
  dash.flat = grit.flat = true;  // short strokes of lighter and darker grass; pebbles on bare roads
  for (int i = 0, n = (hi.x - lo.x) * (hi.y - lo.y) * .6f; i < n; i++) {
    float x = mix(lo.x + .5f, hi.x - .5f, rnd(i, 1)), z = mix(lo.y + .5f, hi.y - .5f, rnd(i, 2)), r = road(x, z),
          a = rnd(i, 3) * .9f - .45f, l = .1f + .2f * rnd(i, 4), w = .035f + .02f * rnd(i, 5);
    if (r < .5f && r > -.45f) continue;
    bool stone = r < 0;
    if (!stone && i % 6) continue;
    if (stone) {
      w = l * .45f;
      l *= .6f;
    }
    Vec3 u{cos(a) * l, 0, sin(a) * l}, v{-sin(a) * w, 0, cos(a) * w}, c{x, .01f, z};
    if (stone) {
      u = Vec3{cos(a) * l, 0, sin(a) * l};
      v = Vec3{-sin(a) * w, 0, cos(a) * w};
    }
    auto& o = stone ? grit : dash;
    int b = o.p.size();
    if (stone) {
      o.p.insert(o.p.end(), {c - u, c - u * .5f + v, c + u * .4f + v, c + u, c + u * .5f - v, c - u * .4f - v});
      for (int k = 2; k < 6; k++) o.t.push_back({b, b + k - 1, b + k});
    } else {
      o.p.insert(o.p.end(), {c - u, c + v, c + u, c - v});
      o.t.insert(o.t.end(), {{b, b + 1, b + 2}, {b, b + 2, b + 3}});
    }
  }
  // A paint holds for the shapes added after it, so each one must be set just before its own add.
  m.paint([](Vec3 p) { return mix(hex(0xCBB489), hex(0xA98E68), rnd(floor(p.x), floor(p.z))); });
  if (!grit.t.empty() && pebbles) m.add(grit);
  m.paint([](Vec3 p) { return grass(p.x, p.z) * (rnd(floor(p.x * .7f), floor(p.z * .7f)) < .62f ? 1.1f : .92f); });
  if (!dash.t.empty()) m.add(dash);
  for (int k = 0; k < 4; k++)
    if (!s[k].t.empty()) {
      Vec3 c = hex(bands[k].c);
      if (bands[k].c) m.paint([=](Vec3) { return c; });
      else m.paint([](Vec3 p) { return grass(p.x, p.z); });
      s[k].flat = true;
      m.add(s[k]);
    }
}
// Stones in rows; those that cross the edge are pushed in or left out.
void paving(Model& m, Vec2 lo, Vec2 hi, Road road, int ca, int cb) {
  const float H = .82f, Wd = 1.05f;
  Shape s;
  s.flat = true;
  auto tone = [=](float i, float k) { return mix(hex(ca), hex(cb), rnd(i, k) * .9f); };
  map<pair<int, int>, Vec3> of;
  vector<Vec3> tones;
  for (int k = floor(lo.y / H); k < hi.y / H; k++)
    for (int i = floor(lo.x / Wd) - 1; i < hi.x / Wd + 1; i++) {
      // Every second row is shifted by half a stone, and each row by a small wave as well. Taking
      // .03 off each end leaves joints of .06.
      float off = (k & 1) * .5f + .12f * sin(k * 3.f), x0 = (i - off) * Wd + .03f, x1 = x0 + Wd - .06f,
            z0 = k * H + .03f, z1 = z0 + H - .06f, c = .07f, cx = (x0 + x1) / 2, cz = (z0 + z1) / 2;
      if (x0 < lo.x || x1 > hi.x || z0 < lo.y || z1 > hi.y || road(cx, cz) > -.3f) continue;
      vector<Vec3> p{{x0 + c, 0, z0}, {x1 - c, 0, z0}, {x1, 0, z0 + c}, {x1, 0, z1 - c},
                     {x1 - c, 0, z1}, {x0 + c, 0, z1}, {x0, 0, z1 - c}, {x0, 0, z0 + c}};
      bool whole = true;
      for (Vec3& q : p) {
        // Pulls a corner towards the middle until it is at -.27 or lower. The middle passed the
        // test for -.3 above, so the search ends.
        float t = 0;
        while (t < 1 && road(mix(q.x, cx, t), mix(q.z, cz, t)) > -.27f) t += .06f;
        if (t > 0) whole = false;
        q = {mix(q.x, cx, t), .012f, mix(q.z, cz, t)};
      }
      if (whole) p = vector<Vec3>{{x0, .012f, z0}, {x1, .012f, z0}, {x1, .012f, z1}, {x0, .012f, z1}};
      float A = 0;
      for (size_t j = 0; j < p.size(); j++) {
        Vec3 a = p[j], b = p[(j + 1) % p.size()];
        A += a.x * b.z - b.x * a.z;
      }
      // A is twice the area. A whole stone has about .75, and one that was pushed in to under .16
      // is dropped.
      if (fabs(A) / 2 < .16f) continue;
      int n = s.p.size();
      for (Vec3 q : p) s.p.push_back(q);
      for (size_t j = 2; j < p.size(); j++) s.t.push_back({n, n + int(j), n + int(j) - 1});
    }
  m.paint([=](Vec3 p) {
    // Finds the stone again from the place alone, so `off` must be the same formula as above. In
    // row 0 stone 2 spans x 2.13 to 3.12, and both ends divided by 1.05 round down to 2.
    float k = floor(p.z / H), off = (int(k) & 1) * .5f + .12f * sin(k * 3.f);
    return tone(floor(p.x / Wd + off), k);
  });
  m.add(s);
}
