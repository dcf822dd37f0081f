// The pen, and the shapes that it draws.
#include "model.h"
using namespace std;

int Model::find(const string& n) const {
  for (size_t i = 0; i < parts.size(); i++)
    if (parts[i].name == n) return i;
  return -1;
}
// A name already in use only becomes current again; up and at are then ignored.
Model& Model::part(string n, string up, Vec3 at) {
  cur = find(n);
  if (cur < 0) {
    // An empty up means no parent for the first part and part 0 for later ones. An unknown up
    // comes back from find as -1 and makes another root.
    parts.push_back({n, up.empty() ? (parts.empty() ? -1 : 0) : find(up), at, {}, {}});
    cur = parts.size() - 1;
  }
  return *this;
}
Model& Model::dummy(string n, string up, Vec3 at, Vec3 turn) {
  int c = cur;
  part(n, up, at);
  parts[cur].turn = euler(turn);
  cur = c;
  return *this;
}
Model& Model::in(string n) {
  // An unknown name falls back to part 0 without a word.
  cur = max(0, find(n));
  return *this;
}
Model& Model::ink(int c) {
  Vec3 v = hex(c);
  m_ink = "paint";
  m_paint = [v](Vec3) { return v; };
  return *this;
}
Model& Model::ink(int a, int b, float y0, float y1) {
  Vec3 u = hex(a), v = hex(b);
  m_ink = "paint";
  m_paint = [=](Vec3 p) { return mix(u, v, smooth(y0, y1, p.y)); };
  return *this;
}
// The colour is kept once per slot, apart from the shading, which runs from b at y0 to full at y1.
// A later ink with the same slot therefore also changes the colour of what was drawn before.
Model& Model::ink(string slot, int c, float b, float y0, float y1) {
  m_ink = slot;
  inks[slot] = hex(c);
  m_paint = [=](Vec3 p) { return Vec3{1, 1, 1} * mix(b, 1, smooth(y0, y1, p.y)); };
  return *this;
}
Model& Model::glow(int c) {
  ink(c);
  m_ink = "glow";
  return *this;
}

static void grow(Shape& s) {
  s.lo = {1e9f, 1e9f, 1e9f};
  s.hi = s.lo * -1;
  for (Vec3 p : s.p) {
    s.lo = low(s.lo, p);
    s.hi = high(s.hi, p);
  }
}

// Cuts every edge longer than `most` in half until none is left; neighbours stay joined.
static void refine(Shape& s, float most) {
  // Five rounds at most, which can cut an edge into 32.
  for (int round = 0; round < 5; round++) {
    map<pair<int, int>, int> mid;
    vector<Tri> out;
    bool any = false;
    auto cut = [&](int a, int b) {
      if (len(s.p[a] - s.p[b]) <= most) return -1;
      // Sorted ends make both neighbours of an edge find the same midpoint; two separate ones
      // would tear the mesh.
      auto k = minmax(a, b);
      auto it = mid.find(k);
      if (it != mid.end()) return it->second;
      s.p.push_back((s.p[a] + s.p[b]) * .5f);
      return mid[k] = int(s.p.size()) - 1;
    };
    for (auto [a, b, c] : s.t) {
      int x = cut(a, b), y = cut(b, c), z = cut(c, a), n = (x >= 0) + (y >= 0) + (z >= 0);
      if (!n) {
        out.push_back({a, b, c});
        continue;
      }
      any = true;
      if (n == 3) {
        out.insert(out.end(), {{a, x, z}, {x, b, y}, {z, y, c}, {x, y, z}});
        continue;
      }
      // Turns the triangle until its cuts come first: ab for one cut, ab and bc for two. If bc and
      // ca are cut, one turn makes them ab and bc. The two cases below count on that order.
      while (!(x >= 0 && (n == 1 || y >= 0))) {
        tie(a, b, c) = tuple(b, c, a);
        tie(x, y, z) = tuple(y, z, x);
      }
      if (n == 1) out.insert(out.end(), {{a, x, c}, {x, b, c}});
      else out.insert(out.end(), {{x, b, y}, {a, x, y}, {a, y, c}});
    }
    s.t = out;
    if (!any) break;
  }
}

Shape& Model::add(Shape s) {
  // Six times the signed volume: below zero the triangles face inwards and are turned. A closed
  // shape may therefore wind either way, as long as it does so throughout. Flat ones enclose
  // nothing and are left alone.
  float vol = 0;
  for (auto [a, b, c] : s.t) vol += dot(s.p[a], cross(s.p[b], s.p[c]));
  if (vol < 0 && !s.flat)
    for (auto& t : s.t) swap(t[1], t[2]);
  for (Vec3& p : s.p) p = m_at + m_turn * (p * m_scale);
  if (s.d) {
    // The point goes back into the shape's own space, and the distance found there is scaled by k
    // again. Place, turn and scale are copied because the pen moves on.
    Field f = s.d;
    Vec3 a = m_at;
    Quat q = inverse(m_turn);
    float k = m_scale;
    if (!(k == 1 && !len(a) && q.w == 1)) s.d = [=](Vec3 p) { return f((q * (p - a)) * (1 / k)) * k; };
  }
  if (grain > 0 && !s.flat && !s.soft) refine(s, grain);
  grow(s);
  s.paint = m_paint;
  s.ink = m_ink;
  if (parts.empty()) part("Bip001");
  parts[cur].shapes.push_back(std::move(s));
  return parts[cur].shapes.back();
}
static float sagOf(float r, int seg) { return r * (1 - cos(Pi / seg)) * 1.15f + .003f; }
static Shape turned(Shape s, Vec3 c, Vec3 turn) {  // placed and turned before it goes to the part
  Quat q = euler(turn), r = inverse(q);
  for (Vec3& p : s.p) p = c + q * p;
  Field f = s.d;
  s.d = [=](Vec3 p) { return f(r * (p - c)); };
  return s;
}

Shape& Model::box(Vec3 c, Vec3 h, float b, Vec3 turn) {
  Shape s;
  // At most nine tenths of the smallest half side, or the faces would shrink to nothing or cross
  // over.
  b = min(b, min(h.x, min(h.y, h.z)) * .9f);
  auto face = [&](vector<int> f) {
    // The box is convex and still centred on the origin here, so the sum of the corners points
    // outwards; a face whose normal disagrees is reversed. This has to happen before turned moves
    // the box.
    Vec3 n = cross(s.p[f[1]] - s.p[f[0]], s.p[f[2]] - s.p[f[0]]), m;
    for (int i : f) m += s.p[i];
    if (dot(n, m) < 0) reverse(f.begin(), f.end());
    for (size_t i = 2; i < f.size(); i++) s.t.push_back({f[0], f[i - 1], f[i]});
  };
  for (int i = 0; i < 8; i++) {
    // Bits 0, 1 and 2 of i are the sides in x, y and z. With a bevel a corner has three points, i
    // * 3 + a being the one that keeps its full extent along axis a.
    Vec3 g{i & 1 ? 1.f : -1.f, i & 2 ? 1.f : -1.f, i & 4 ? 1.f : -1.f};
    if (b <= 0) s.p.push_back(g * h);
    else
      for (int a = 0; a < 3; a++) s.p.push_back(g * Vec3{h.x - b * (a != 0), h.y - b * (a != 1), h.z - b * (a != 2)});
  }
  int k = b > 0 ? 3 : 1;
  for (int a = 0; a < 3; a++)
    for (int g = 0; g < 2; g++) {
      int u = 1 << (a + 1) % 3, w = 1 << (a + 2) % 3, o = g << a, q = b > 0 ? a : 0;
      face({o * k + q, (o | u) * k + q, (o | u | w) * k + q, (o | w) * k + q});
    }
  if (b > 0) {
    for (int a = 0; a < 3; a++) {
      int u = (a + 1) % 3, w = (a + 2) % 3;
      for (int g = 0; g < 4; g++) {
        int o = (g & 1) << u | (g >> 1) << w, e = o | 1 << a;
        face({o * 3 + u, o * 3 + w, e * 3 + w, e * 3 + u});
      }
    }
    for (int i = 0; i < 8; i++) face({i * 3, i * 3 + 1, i * 3 + 2});
  }
  s.d = [=](Vec3 p) { return dBox(p, h, b); };
  return add(turned(s, c, turn));
}

static float inside(const vector<Vec2>& o, Vec2 p) {  // signed distance to a closed outline
  float d = 1e9f;
  int n = o.size();
  bool in = false;
  for (int i = 0, j = n - 1; i < n; j = i++) {
    // h is how far along the edge the nearest point lies, 0 to 1; the 1e-9 guards against doubled
    // points, whose edge has no length.
    float ex = o[j].x - o[i].x, ey = o[j].y - o[i].y, wx = p.x - o[i].x, wy = p.y - o[i].y,
          h = clamp((wx * ex + wy * ey) / max(ex * ex + ey * ey, 1e-9f));
    d = min(d, hypot(wx - ex * h, wy - ey * h));
    // A ray towards +x flips in at each edge it crosses. The ends must lie on different sides of
    // p.y, which also keeps the division from zero.
    if ((o[i].y > p.y) != (o[j].y > p.y) && p.x < ex * (p.y - o[i].y) / (o[j].y - o[i].y) + o[i].x) in = !in;
  }
  return in ? -d : d;
}
Shape& Model::lathe(Vec3 at, vector<Vec2> o, int seg, Vec3 turn) {
  Shape s;
  vector<int> ring;
  for (auto [r, y] : o) {
    ring.push_back(s.p.size());
    if (r < 1e-5f) s.p.push_back({0, y, 0});
    else
      for (int i = 0; i < seg; i++) {
        float a = 2 * Pi * i / seg;
        s.p.push_back({sin(a) * r, y, cos(a) * r});
      }
  }
  for (size_t k = 1; k < o.size(); k++)
    for (int i = 0; i < seg; i++) {
      int j = (i + 1) % seg, a = ring[k - 1], b = ring[k];
      bool pa = o[k - 1].x < 1e-5f, pb = o[k].x < 1e-5f;
      if (!pa) s.t.push_back({a + i, a + j, pb ? b : b + i});
      if (!pb) s.t.push_back({pa ? a : a + j, b + j, b + i});
    }
  // The outline is mirrored to -x and run back to its start, so that inside sees a closed
  // cross-section and a solid has no skin along its axis.
  vector<Vec2> full = o;
  for (int i = int(o.size()) - 1; i >= 0; i--) full.push_back({-o[i].x, o[i].y});
  s.d = [full](Vec3 p) { return inside(full, {hypot(p.x, p.z), p.y}); };
  float R = 0;
  for (auto q : o) R = max(R, q.x);
  s.sag = sagOf(R, seg);
  return add(turned(s, at, turn));
}
Shape& Model::egg(Vec3 c, Vec3 r, int seg, Vec3 turn) {
  vector<Vec2> o;
  int n = max(3, seg / 2);
  for (int i = 0; i <= n; i++) {
    float a = Pi * i / n;
    o.push_back({i && i < n ? sin(a) : 0, -cos(a)});
  }
  Shape s;
  {
    // A throwaway Model, so that the pen of this one is not applied twice, here and again in the
    // add below. The unit ball is stretched to r afterwards.
    Model t("");
    t.part("x");
    s = t.lathe({}, o, seg);
  }
  for (Vec3& p : s.p) p = p * r;
  s.sag = sagOf(max(r.x, max(r.y, r.z)), min(seg, 2 * n));
  s.d = [r](Vec3 p) { return dEgg(p, {}, r); };
  return add(turned(s, c, turn));
}
Shape& Model::can(Vec3 c, float r, float h, float e, int seg, Vec3 turn) {
  if (e <= 0) return lathe(c, {{0, -h}, {r, -h}, {r, h}, {0, h}}, seg, turn);
  return lathe(c, {{0, -h}, {r - e, -h}, {r, -h + e}, {r, h - e}, {r - e, h}, {0, h}}, seg, turn);
}
Shape& Model::cone(Vec3 b, float r0, float r1, float h, int seg, Vec3 turn) {
  return lathe(b, {{0, 0}, {r0, 0}, {r1, h}, {0, h}}, seg, turn);
}
Shape& Model::ring(Vec3 c, float R, float r, int seg, int around, Vec3 turn, Vec3 st) {
  Shape s;
  for (int i = 0; i < seg; i++)
    for (int j = 0; j < around; j++) {
      float a = 2 * Pi * i / seg, b = 2 * Pi * j / around, q = R + cos(b) * r;
      s.p.push_back(Vec3{sin(a) * q, sin(b) * r, cos(a) * q} * st);
    }
  for (int i = 0; i < seg; i++)
    for (int j = 0; j < around; j++) {
      int k = (i + 1) % seg, l = (j + 1) % around;
      s.t.push_back({i * around + j, k * around + j, i * around + l});
      s.t.push_back({k * around + j, k * around + l, i * around + l});
    }
  s.sag = sagOf(r, around) + sagOf(R, seg);
  s.crease = 70;
  s.d = [=](Vec3 p) { return hypot(hypot(p.x / st.x, p.z / st.z) - R, p.y / st.y) - r; };
  return add(turned(s, c, turn));
}
Shape& Model::tube(vector<Knot> k, int seg, bool round) {
  Shape s;
  int n = k.size();
  struct R {
    Vec3 p;
    float r;
  };
  vector<R> rings;
  Vec3 first = norm(k[0].p - k[1].p), last = norm(k[n - 1].p - k[n - 2].p);
  // Needs two knots at least. The extra ring lies close to a sphere round the end, the squares of
  // .72 and .7 adding up to about 1, and the tip one radius out closes it. Ends with a radius up
  // to .02 get the tip alone.
  if (round && k[0].r > .02f) rings.push_back({k[0].p + first * k[0].r * .72f, k[0].r * .7f});
  for (auto& q : k) rings.push_back({q.p, q.r});
  if (round && k[n - 1].r > .02f) rings.push_back({k[n - 1].p + last * k[n - 1].r * .72f, k[n - 1].r * .7f});
  Vec3 side = fabs(first.y) < .9f ? Vec3{0, 1, 0} : Vec3{0, 0, 1};
  int m = rings.size();
  for (int i = 0; i < m; i++) {
    Vec3 d = norm(rings[min(i + 1, m - 1)].p - rings[max(i - 1, 0)].p), u = norm(side - d * dot(side, d)),
         w = cross(d, u);
    // Handing u on to the next ring keeps the corners in line; choosing afresh at each knot could
    // twist the tube.
    side = u;
    for (int j = 0; j < seg; j++) {
      float a = 2 * Pi * j / seg;
      s.p.push_back(rings[i].p + (u * cos(a) + w * sin(a)) * rings[i].r);
    }
  }
  int a = s.p.size();
  float e = round ? 1 : .15f;
  s.p.push_back(k[0].p + first * k[0].r * e);
  s.p.push_back(k[n - 1].p + last * k[n - 1].r * e);
  for (int j = 0; j < seg; j++) {
    int l = (j + 1) % seg;
    s.t.push_back({a, l, j});
    s.t.push_back({a + 1, (m - 1) * seg + j, (m - 1) * seg + l});
    for (int i = 1; i < m; i++) {
      s.t.push_back({(i - 1) * seg + j, (i - 1) * seg + l, i * seg + j});
      s.t.push_back({(i - 1) * seg + l, i * seg + l, i * seg + j});
    }
  }
  for (auto& q : k) s.sag = max(s.sag, sagOf(q.r, seg));
  s.crease = round ? 65 : 50;
  s.d = [k](Vec3 p) {
    float d = 1e9f;
    for (size_t i = 1; i < k.size(); i++) d = min(d, dRod(p, k[i - 1].p, k[i].p, k[i - 1].r, k[i].r));
    return d;
  };
  return add(s);
}
Shape& Model::prism(vector<Vec2> o, float z0, float z1) {
  Shape s;
  int n = o.size();
  for (float z : {z0, z1})
    for (auto q : o) s.p.push_back({q.x, q.y, z});
  // Both ends are fans from the first point, so the whole outline has to be in view from there, as
  // a convex one is.
  for (int i = 2; i < n; i++) {
    s.t.push_back({0, i, i - 1});
    s.t.push_back({n, n + i - 1, n + i});
  }
  for (int i = 0; i < n; i++) {
    int j = (i + 1) % n;
    s.t.push_back({i, j, n + i});
    s.t.push_back({j, n + j, n + i});
  }
  s.d = [=](Vec3 p) { return max(inside(o, {p.x, p.y}), fabs(p.z - (z0 + z1) / 2) - (z1 - z0) / 2); };
  s.crease = 30;
  return add(s);
}

static float reach(const Field& f, Vec3 c, Vec3 dir, float most = 3) {  // how far from inside to the skin
  // Steps of .02 find the first exit, then ten halvings narrow it to about .00002. A gap thinner
  // than a step can be missed, and what lies beyond the exit is not seen.
  float r = 0;
  if (f(c) > 0) return 0;
  while (r < most && f(c + dir * r) < 0) r += .02f;
  float a = r - .02f, b = r;
  for (int i = 0; i < 10; i++) {
    float m = (a + b) / 2;
    (f(c + dir * m) < 0 ? a : b) = m;
  }
  return a;
}
Shape& Model::loft(Field f, Vec3 c, float y0, float y1, int rows, int seg) {
  Shape s;
  for (int k = 0; k <= rows; k++)
    for (int i = 0; i < seg; i++) {
      float a = 2 * Pi * i / seg;
      Vec3 d{sin(a), 0, cos(a)}, q{c.x, mix(y0, y1, k / float(rows)), c.z};
      // A direction has one radius, so a slice must not fold back as seen from the axis. The .002
      // keeps the ring from collapsing where the axis is outside the field.
      s.p.push_back(q + d * max(.002f, reach(f, q, d)));
    }
  s.p.push_back({c.x, y0, c.z});
  s.p.push_back({c.x, y1, c.z});
  int e = s.p.size();
  for (int i = 0; i < seg; i++) {
    int j = (i + 1) % seg;
    for (int k = 0; k < rows; k++) {
      int a = k * seg, b = a + seg;
      s.t.push_back({a + i, a + j, b + i});
      s.t.push_back({a + j, b + j, b + i});
    }
    s.t.push_back({e - 2, j, i});
    s.t.push_back({e - 1, rows * seg + i, rows * seg + j});
  }
  s.sag = .012f;
  s.crease = 60;
  s.d = [=](Vec3 p) { return max(f(p), max(y0 - p.y, p.y - y1)); };
  return add(s);
}
Shape& Model::band(Field f, Vec3 c, float y0, float y1, float lift, int seg) {
  Shape s;
  float e = min(lift, (y1 - y0) * .25f);
  // The outer rows lie .015 under the skin, so no gap shows and the band needs no back. For the
  // belt of person, lift .014 and height .07 give e = min(.014, .0175) = .014.
  Vec2 row[4] = {{-.015f, y0}, {lift, y0 + e}, {lift, y1 - e}, {-.015f, y1}};
  for (auto [l, y] : row)
    for (int i = 0; i < seg; i++) {
      float a = 2 * Pi * i / seg;
      Vec3 d{sin(a), 0, cos(a)}, q{c.x, y, c.z};
      s.p.push_back(q + d * (reach(f, q, d) + l));
    }
  for (int i = 0; i < seg; i++) {
    int j = (i + 1) % seg;
    for (int k = 0; k < 3; k++) {
      int a = k * seg, b = a + seg;
      s.t.push_back({a + i, a + j, b + i});
      s.t.push_back({a + j, b + j, b + i});
    }
  }
  s.sag = .012f;
  s.crease = 60;
  s.d = [=](Vec3 p) { return max(f(p) - lift, max(y0 - p.y, p.y - y1)); };
  return add(s);
}

Shape& Model::patch(Field f, Vec3 c, float from, float to, float y0, float y1, float lift, int nu, int nv) {
  return sheet(
      nu, nv,
      [=](float u, float v) {
        float a = mix(from, to, u) * Deg;
        Vec3 d{sin(a), 0, cos(a)}, q{c.x, mix(y0, y1, v), c.z};
        return q + d * (reach(f, q, d) + lift);
      },
      lift * 1.6f);
}

Shape& Model::blob(int triangles, Vec3 lo, Vec3 hi, Field f, float cell) {
  Shape s;
  Vec3 e = hi - lo;
  if (!cell) cell = max(e.x, max(e.y, e.z)) / 52;
  // Room for about one cell of margin on both sides; a surface that ran out of the grid would be
  // left open.
  int X = e.x / cell + 3, Y = e.y / cell + 3, Z = e.z / cell + 3;
  Vec3 o = lo - Vec3{cell, cell, cell};
  auto at = [&](int x, int y, int z) { return (z * Y + y) * X + x; };
  vector<float> g(X * Y * Z);
  for (int z = 0; z < Z; z++)
    for (int y = 0; y < Y; y++)
      for (int x = 0; x < X; x++) g[at(x, y, z)] = f(o + Vec3{float(x), float(y), float(z)} * cell);
  vector<int> id(X * Y * Z, -1);
  for (int z = 0; z + 1 < Z; z++)
    for (int y = 0; y + 1 < Y; y++)
      for (int x = 0; x + 1 < X; x++) {
        Vec3 sum;
        int n = 0;
        // Goes over the twelve edges of the cell, from corner a to the one with bit b added. Where
        // the sign changes, the crossing is at t, for -.01 and .03 at .25, and the cell's point is
        // the mean of these crossings.
        for (int a = 0; a < 8; a++)
          for (int b = 0; b < 3; b++)
            if (!(a >> b & 1)) {
              int c = a | 1 << b;
              float u = g[at(x + (a & 1), y + (a >> 1 & 1), z + (a >> 2))],
                    w = g[at(x + (c & 1), y + (c >> 1 & 1), z + (c >> 2))];
              if ((u < 0) != (w < 0)) {
                float t = u / (u - w);
                Vec3 p{float(a & 1), float(a >> 1 & 1), float(a >> 2)},
                    q{float(c & 1), float(c >> 1 & 1), float(c >> 2)};
                sum += mix(p, q, t);
                n++;
              }
            }
        if (n) {
          Vec3 p = o + (Vec3{float(x), float(y), float(z)} + sum * (1.f / n)) * cell;
          // Two pulls towards the surface. The distance is held to one cell, so an uneven field
          // cannot throw the point far.
          for (int k = 0; k < 2; k++) p += slope(f, p, cell * .1f) * (-clamp(f(p), -cell, cell) * .8f);
          id[at(x, y, z)] = s.p.size();
          s.p.push_back(p);
        }
      }
  auto quad = [&](int a, int b, int c, int d, bool turn) {
    if (min(min(a, b), min(c, d)) < 0) return;
    if (turn) swap(b, d);
    if (len(s.p[a] - s.p[c]) < len(s.p[b] - s.p[d])) {
      s.t.push_back({a, b, c});
      s.t.push_back({a, c, d});
    } else {
      s.t.push_back({b, c, d});
      s.t.push_back({b, d, a});
    }
  };
  for (int z = 1; z + 1 < Z; z++)
    for (int y = 1; y + 1 < Y; y++)
      for (int x = 1; x + 1 < X; x++) {
        // A grid edge that passes through the surface gets a quad joining the four cells round it.
        // Starting at 1 makes sure that the cells behind exist; in picks the winding, so that
        // neighbouring quads agree.
        bool in = g[at(x, y, z)] < 0;
        if (in != (g[at(x + 1, y, z)] < 0))
          quad(id[at(x, y - 1, z - 1)], id[at(x, y, z - 1)], id[at(x, y, z)], id[at(x, y - 1, z)], !in);
        if (in != (g[at(x, y + 1, z)] < 0))
          quad(id[at(x - 1, y, z - 1)], id[at(x - 1, y, z)], id[at(x, y, z)], id[at(x, y, z - 1)], !in);
        if (in != (g[at(x, y, z + 1)] < 0))
          quad(id[at(x - 1, y - 1, z)], id[at(x, y - 1, z)], id[at(x, y, z)], id[at(x - 1, y, z)], !in);
      }
  simplify(s.p, s.t, triangles);
  s.sag = cell;
  s.soft = true;
  s.d = f;
  return add(s);
}

Shape& Model::sheet(int nu, int nv, function<Vec3(float, float)> f, float th) {
  Shape s;
  int W = nu + 1, N = W * (nv + 1);
  for (int side = 0; side < 2; side++)
    for (int j = 0; j <= nv; j++)
      for (int i = 0; i <= nu; i++) {
        float u = i / float(nu), v = j / float(nv), e = .02f;
        Vec3 p = f(u, v), n = norm(cross(f(min(1.f, u + e), v) - f(max(0.f, u - e), v),
                                         f(u, min(1.f, v + e)) - f(u, max(0.f, v - e))));
        s.p.push_back(p + n * (side ? -th / 2 : th / 2));
      }
  auto q = [&](int a, int b, int c, int d) {
    s.t.push_back({a, b, c});
    s.t.push_back({a, c, d});
  };
  for (int j = 0; j < nv; j++)
    for (int i = 0; i < nu; i++) {
      int a = j * W + i;
      q(a, a + 1, a + W + 1, a + W);
      q(N + a, N + a + W, N + a + W + 1, N + a + 1);
    }
  for (int i = 0; i < nu; i++) {
    q(N + i, N + i + 1, i + 1, i);
    int a = nv * W + i;
    q(a, a + 1, N + a + 1, N + a);
  }
  for (int j = 0; j < nv; j++) {
    int a = j * W;
    q(a, a + W, N + a + W, N + a);
    a += nu;
    q(N + a, N + a + W, a + W, a);
  }
  s.crease = 60;
  // No field is set, so marks and onto pass through a sheet to what lies under it.
  return add(s);
}
Shape& Model::poly(vector<Vec3> p) {
  Shape s;
  s.p = p;
  s.flat = true;
  for (int i = 2; i < int(p.size()); i++) s.t.push_back({0, i - 1, i});
  return add(s);
}
Shape& Model::decal(Vec3 from, Vec3 dir, vector<Vec2> o, float lift) {
  // A snapshot of what the part holds now; solids drawn later are not hit.
  Field f = all(canvas < 0 ? cur : canvas);
  dir = norm(dir);
  // dir must not be vertical, or the cross product vanishes.
  Vec3 r = norm(cross(dir, {0, 1, 0})), u = cross(r, dir);
  Shape s;
  s.flat = true;
  s.soft = true;
  float cx = 0, cy = 0;
  for (auto q : o) {
    cx += q.x / o.size();
    cy += q.y / o.size();
  }
  auto cast = [&](Vec2 q) {
    Vec3 p = from + r * q.x + u * q.y;
    float t = 0;
    // Moves on by as much as the field says is free. A cast that misses leaves its point more than
    // 3 away.
    for (int i = 0; i < 60; i++) {
      float d = f(p + dir * t);
      t += d;
      if (d < .0002f || t > 3) break;
    }
    s.p.push_back(p + dir * t + slope(f, p + dir * t) * lift);
  };
  // The centre is point 0, so the fan bends with the surface; the whole outline has to be in view
  // from there.
  cast({cx, cy});
  for (auto q : o) cast(q);
  int n = o.size();
  for (int i = 0; i < n; i++) s.t.push_back({0, 1 + i, 1 + (i + 1) % n});
  if (dot(cross(s.p[1] - s.p[0], s.p[2] - s.p[0]), dir) > 0)
    for (auto& t : s.t) swap(t[1], t[2]);
  s.d = f;
  Shape& out = add(s);
  // With its field gone, the mark is no target for the next one.
  out.d = nullptr;
  out.soft = false;
  return out;
}
Shape& Model::spot(Vec3 from, Vec3 dir, float rx, float ry, float lift, int seg, float tilt) {
  vector<Vec2> o;
  float c = cos(tilt * Deg), n = sin(tilt * Deg);
  for (int i = 0; i < seg; i++) {
    float a = 2 * Pi * i / seg, x = cos(a) * rx, y = sin(a) * ry;
    o.push_back({x * c - y * n, x * n + y * c});
  }
  return decal(from, dir, o, lift);
}

void Model::reshape(const string& name, function<Vec3(Vec3)> to, function<Vec3(Vec3)> back) {
  int top = find(name);
  for (size_t i = 0; i < parts.size(); i++) {
    // Climbs from the part towards the root; one that does not meet top on the way is left out. An
    // unknown name gives -1 and so changes nothing.
    int k = i;
    while (k >= 0 && k != top) k = parts[k].up;
    if (k < 0) continue;
    auto& p = parts[i];
    p.at = to(p.at);
    for (auto& s : p.shapes) {
      for (Vec3& v : s.p) v = to(v);
      grow(s);
      Paint c = s.paint;
      // back has to be the exact inverse of to: colour and field are still asked for at the old
      // place.
      s.paint = [=](Vec3 q) { return c(back(q)); };
      if (s.d) {
        Field f = s.d;
        s.d = [=](Vec3 q) {
          Vec3 b = back(q);
          // Distances shrink with the shape: an upward step of .01 that comes out as .006 gives a
          // factor of .6, so that marches do not overshoot. Stretching leaves them as they were.
          return f(b) * min(1.f, len(to(b + Vec3{0, .01f, 0}) - q) * 100);
        };
      }
    }
  }
}
void Model::swell(const string& name, float k) {
  // A copy, since reshape moves the part's own place too. The name has to exist.
  Vec3 c = parts[find(name)].at;
  reshape(
      name, [=](Vec3 p) { return c + (p - c) * k; }, [=](Vec3 p) { return c + (p - c) * (1 / k); });
}
void Model::shorten(float h, float k) {
  reshape(
      parts[0].name,
      [=](Vec3 p) {
        // Both halves meet at h: for h .5 and k .6, .5 * .6 and .5 - .2 both give .3, the height
        // at which back changes over.
        return Vec3{p.x, p.y < h ? p.y * k : p.y - h * (1 - k), p.z};
      },
      [=](Vec3 p) {
        return Vec3{p.x, p.y < h * k ? p.y / k : p.y + h * (1 - k), p.z};
      });
}
Vec3 Model::onto(Vec3 from, Vec3 dir, int part) const {
  Field f = all(part);
  dir = norm(dir);
  float t = 0;
  for (int i = 0; i < 80 && t < 6; i++) {
    float d = f(from + dir * t);
    // Only nine tenths of the way, as a blended or stretched field can overstate the distance.
    // After a miss the last point reached is returned.
    t += d * .9f;
    if (d < .0005f) break;
  }
  return from + dir * t;
}

Field Model::all(int only) const {
  struct B {
    Field d;
    Vec3 lo, hi;
  };
  vector<B> b;
  for (size_t i = 0; i < parts.size(); i++)
    if (only < 0 || only == int(i))
      for (auto& s : parts[i].shapes)
        if (s.d) b.push_back({s.d, s.lo, s.hi});
  return [b](Vec3 p) {
    float d = 1e9f;
    for (auto& s : b) {
      // q reaches from p to the box and is zero inside it. A shape whose box is farther off than
      // the best distance so far is skipped; with nothing to measure, the answer stays 1e9.
      Vec3 q = high(high(s.lo - p, p - s.hi), {});
      if (len(q) < d) d = min(d, s.d(p));
    }
    return d;
  };
}
