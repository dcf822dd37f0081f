// Turns the shapes of a model into shaded triangles.
#include "model.h"
using namespace std;

// Normals, colours, soft shadows in corners; drops what nobody sees.
vector<vector<Surface>> build(const Model& m) {
  // One entry per part, in the order of m.parts, even for a part that ends up without surfaces.
  vector<vector<Surface>> out(m.parts.size());
  Field scene = m.all();
  for (size_t pi = 0; pi < m.parts.size(); pi++) {
    auto& part = m.parts[pi];
    Field own = m.all(pi);
    map<string, map<array<int, 11>, unsigned>> seen;
    auto dark = [&](Vec3 p, Vec3 n) {  // 1 = open, 0 = closed in
      static const Vec3 dirs[9] = {{0, 1, 0},          {.6f, .8f, 0},      {-.3f, .8f, .52f},
                                   {-.3f, .8f, -.52f}, {.75f, .5f, .43f},  {-.75f, .5f, .43f},
                                   {0, .5f, -.87f},    {.43f, .5f, -.75f}, {-.43f, .5f, -.75f}};
      // Two directions at right angles to the normal. Close to vertical, the cross product with
      // the y axis would shrink towards zero, so the x axis takes over.
      Vec3 u = norm(fabs(n.y) < .9f ? cross(n, {0, 1, 0}) : cross(n, {1, 0, 0})), w = cross(n, u);
      float sum = 0, all = 0;
      for (Vec3 d : dirs) {
        Vec3 q = n * d.y + u * d.x + w * d.z;
        for (float h : {.25f, .55f, 1.f}) {
          h *= m.aoReach;
          Vec3 x = p + n * .004f + q * h;
          // Other parts count as .03 farther away than the part's own shapes, so they darken it
          // less.
          float s = min(own(x), scene(x) + .03f);
          if (m.ground) s = min(s, x.y + .01f);
          // Over an open plane the distance is about h * d.y, so the ratio is 1; anything nearer
          // lowers it. With all samples at 0 and aoDepth .5 the result is 1 - .5 * 1.35 = .325.
          sum += clamp(s / (h * d.y)) * d.y;
          all += d.y;
        }
      }
      float a = sum / all;
      return 1 - m.aoDepth * (1 - a) * 1.35f;
    };
    for (size_t si = 0; si < part.shapes.size(); si++) {
      auto& s = part.shapes[si];
      vector<char> hide(s.t.size());
      if (!s.flat) {  // inside the other shapes of this part?
        auto cover = [&](Vec3 p) {
          for (size_t k = 0; k < part.shapes.size(); k++)
            if (k != si && part.shapes[k].d) {
              auto& o = part.shapes[k];
              // The box test is cheap and spares most calls of the distance function. A point has
              // to lie deeper than the other shape's sag to count as covered.
              Vec3 q = high(o.lo - p, p - o.hi);
              if (max(q.x, max(q.y, q.z)) < 0 && o.d(p) < -o.sag) return true;
            }
          return false;
        };
        // -1 means not yet asked. The type must be signed, or -1 would never read as below zero.
        vector<signed char> in(s.p.size(), -1);
        auto vin = [&](int i) {
          if (in[i] < 0) in[i] = cover(s.p[i]) || (m.ground && s.p[i].y < -.002f);
          return in[i];
        };
        for (size_t i = 0; i < s.t.size(); i++) {
          auto [a, b, c] = s.t[i];
          // Corners alone are not enough: they can sit in different shapes while the triangle
          // spans the gap between them, so the edge midpoints are asked too.
          if (vin(a) && vin(b) && vin(c) && cover((s.p[a] + s.p[b]) * .5f) && cover((s.p[b] + s.p[c]) * .5f) &&
              cover((s.p[a] + s.p[c]) * .5f))
            hide[i] = 1;
          if (m.ground && max(s.p[a].y, max(s.p[b].y, s.p[c].y)) < .003f) hide[i] = 1;
        }
      }
      vector<Vec3> fn;
      vector<float> fa;
      vector<vector<int>> of(s.p.size());
      for (size_t i = 0; i < s.t.size(); i++) {
        auto [a, b, c] = s.t[i];
        Vec3 x = cross(s.p[b] - s.p[a], s.p[c] - s.p[a]);
        fn.push_back(norm(x));
        fa.push_back(len(x));
        for (int v : s.t[i]) of[v].push_back(i);
      }
      // Looked up anew for each shape, because push_back can move the surfaces.
      Surface* f = nullptr;
      for (auto& o : out[pi])
        if (o.ink == s.ink) f = &o;
      if (!f) {
        out[pi].push_back({s.ink, {}, {}});
        f = &out[pi].back();
      }
      auto& ids = seen[s.ink];
      float lim = cos(s.crease * Deg);
      vector<map<int, float>> aos(s.p.size());
      for (size_t i = 0; i < s.t.size(); i++)
        if (!hide[i] && fa[i] > 1e-9f)
          for (int v : s.t[i]) {
            Vec3 n;
            if (s.soft && s.d)
              n = slope(s.d,
                        mix(s.p[v], (s.p[s.t[i][0]] + s.p[s.t[i][1]] + s.p[s.t[i][2]]) * (1 / 3.f),
                            s.crease < 30 ? .1f : .02f),
                        s.crease < 30 ? .01f : s.sag * .7f);
            else
              for (int g : of[v])
                if (dot(fn[g], fn[i]) > lim) n += fn[g] * fa[g];
            n = norm(n);
            // Each term lies between 2 and 14, so steps of 400, 20 and 1 cannot collide: straight
            // up gives 3200 + 280 + 8 = 3488. Similar normals at a vertex share one shadow value.
            int key = int(n.x * 6 + 8) * 400 + int(n.y * 6 + 8) * 20 + int(n.z * 6 + 8);
            if (!aos[v].count(key)) aos[v][key] = dark(s.p[v], n);
            float ao = aos[v][key];
            // Colour is taken 2% towards the triangle's middle, so at a sharp colour border each
            // triangle keeps its own side.
            Vec3 mid = mix(s.p[v], (s.p[s.t[i][0]] + s.p[s.t[i][1]] + s.p[s.t[i][2]]) * (1 / 3.f), .02f),
                 c = s.paint(mid);
            auto q = [](float x, float k) { return int(lround(x * k)); };
            array<int, 11> id{q(s.p[v].x, 4000), q(s.p[v].y, 4000), q(s.p[v].z, 4000), q(n.x, 20),
                              q(n.y, 20),        q(n.z, 20),        q(c.x, 255),       q(c.y, 255),
                              q(c.z, 255),       q(ao, 64),         int(s.flat)};
            // The new index is the size of f->v before the push, so map and list must grow
            // together.
            auto [it, fresh] = ids.try_emplace(id, f->v.size());
            if (fresh) f->v.push_back({(s.p[v] - part.at) * m.size, n, c, clamp(ao)});
            f->i.push_back(it->second);
          }
    }
    for (size_t k = 0; k < out[pi].size();)
      if (out[pi][k].i.empty()) out[pi].erase(out[pi].begin() + k);
      else k++;
  }
  return out;
}
