// Takes triangles away where they are missed least.
#include "model.h"
using namespace std;

// Edge collapse by quadric error: the cheapest edge goes first, until `want` triangles are left.
void simplify(vector<Vec3>& P, vector<Tri>& T, int want) {
  // Ten numbers hold the upper half of a symmetric 4x4 matrix built from plane normals and
  // offsets. at() gives the weighted sum of squared distances from p to the planes added so far;
  // terms off the diagonal stand for two entries, hence the factor 2.
  struct K {
    double a[10] = {};
    void add(const K& o) {
      for (int i = 0; i < 10; i++) a[i] += o.a[i];
    }
    double at(Vec3 p) const {
      double x = p.x, y = p.y, z = p.z;
      return a[0] * x * x + 2 * a[1] * x * y + 2 * a[2] * x * z + 2 * a[3] * x + a[4] * y * y + 2 * a[5] * y * z +
             2 * a[6] * y + a[7] * z * z + 2 * a[8] * z + a[9];
    }
  };
  int n = P.size(), live = T.size();
  vector<K> k(n);
  vector<vector<int>> of(n);
  vector<int> stamp(n), dead(T.size());
  auto plane = [](K& q, Vec3 m, double d, double w) {
    double x = m.x, y = m.y, z = m.z, v[10] = {x * x, x * y, x * z, x * d, y * y, y * z, y * d, z * z, z * d, d * d};
    for (int i = 0; i < 10; i++) q.a[i] += v[i] * w;
  };
  for (size_t i = 0; i < T.size(); i++) {
    auto [a, b, c] = T[i];
    Vec3 x = cross(P[b] - P[a], P[c] - P[a]);
    float A = len(x);
    Vec3 m = norm(x);
    // A is twice the triangle's area, so large faces weigh more. The three axis planes through the
    // corner add .002 * A times the squared distance from it; on flat ground, where the face
    // planes alone fix no single point, they keep the matrix solvable.
    for (int v : T[i]) {
      plane(k[v], m, -dot(m, P[a]), A);
      of[v].push_back(i);
      for (Vec3 ax : {Vec3{1, 0, 0}, Vec3{0, 1, 0}, Vec3{0, 0, 1}}) plane(k[v], ax, -dot(ax, P[v]), A * .002);
    }
  }
  struct E {
    double c;
    int a, b, s;
    Vec3 p;
    // Reversed on purpose: the standard heap keeps its largest element in front, which here is the
    // lowest cost.
    bool operator<(const E& o) const { return c > o.c; }
  };
  vector<E> heap;
  // Queues edge a-b with the point that costs least, found by Cramer's rule on the summed quadric.
  // The midpoint is kept when the determinant is nearly zero or the solution lies two edge lengths
  // or more away from it.
  auto push = [&](int a, int b) {
    K q = k[a];
    q.add(k[b]);
    Vec3 best = (P[a] + P[b]) * .5f;
    double* m = q.a;
    double A = m[0], B = m[1], C = m[2], D = m[4], F = m[5], G = m[7],
           det = A * (D * G - F * F) - B * (B * G - F * C) + C * (B * F - D * C);
    if (fabs(det) > 1e-18) {
      double x = -m[3], y = -m[6], z = -m[8];
      Vec3 s{float((x * (D * G - F * F) - B * (y * G - F * z) + C * (y * F - D * z)) / det),
             float((A * (y * G - F * z) - x * (B * G - F * C) + C * (B * z - y * C)) / det),
             float((A * (D * z - y * F) - B * (B * z - y * C) + x * (B * F - D * C)) / det)};
      if (len(s - best) < 2 * len(P[a] - P[b])) best = s;
    }
    heap.push_back({q.at(best), a, b, stamp[a] + stamp[b], best});
    push_heap(heap.begin(), heap.end());
  };
  // In a closed, evenly wound mesh an edge runs one way in one triangle and the other way in its
  // neighbour, so this test queues it once.
  for (auto& t : T)
    for (int i = 0; i < 3; i++)
      if (t[i] < t[(i + 1) % 3]) push(t[i], t[(i + 1) % 3]);
  auto ring = [&](int v) {
    vector<int> r;
    for (int f : of[v])
      if (!dead[f])
        for (int w : T[f])
          if (w != v) r.push_back(w);
    sort(r.begin(), r.end());
    r.erase(unique(r.begin(), r.end()), r.end());
    return r;
  };
  while (live > want && !heap.empty()) {
    pop_heap(heap.begin(), heap.end());
    E e = heap.back();
    heap.pop_back();
    // Old entries stay in the heap and are skipped here. A collapse adds 1000 to the survivor's
    // stamp: an entry queued with sum 0 no longer matches, and -1 marks a vertex that is gone.
    if (stamp[e.a] < 0 || stamp[e.b] < 0 || stamp[e.a] + stamp[e.b] != e.s) continue;
    auto ra = ring(e.a), rb = ring(e.b);
    vector<int> both;
    set_intersection(ra.begin(), ra.end(), rb.begin(), rb.end(), back_inserter(both));
    // More than two shared neighbours means the collapse would pinch the surface together.
    if (both.size() > 2) continue;
    bool ok = true;
    for (int v : {e.a, e.b})
      for (int f : of[v])
        if (!dead[f] && ok) {
          auto t = T[f];
          if ((t[0] == e.a || t[1] == e.a || t[2] == e.a) && (t[0] == e.b || t[1] == e.b || t[2] == e.b)) continue;
          Vec3 o = cross(P[t[1]] - P[t[0]], P[t[2]] - P[t[0]]), q[3];
          for (int i = 0; i < 3; i++) q[i] = t[i] == v ? e.p : P[t[i]];
          Vec3 m = cross(q[1] - q[0], q[2] - q[0]);
          // Refuses a move that turns a remaining triangle by more than about 75 degrees or
          // squeezes it to nothing. The entry is dropped, so the heap can run empty with more than
          // `want` triangles left.
          if (dot(norm(o), norm(m)) < .25f || len(m) < 1e-9f) ok = false;
        }
    if (!ok) continue;
    P[e.a] = e.p;
    k[e.a].add(k[e.b]);
    stamp[e.a] += 1000;
    stamp[e.b] = -1;
    for (int f : of[e.b])
      if (!dead[f]) {
        auto& t = T[f];
        if (t[0] == e.a || t[1] == e.a || t[2] == e.a) {
          dead[f] = 1;
          live--;
        } else {
          for (int& v : t)
            if (v == e.b) v = e.a;
          of[e.a].push_back(f);
        }
      }
    for (int w : ring(e.a)) push(e.a, w);
  }
  // Vertices are numbered at first use, so those without a live triangle fall away.
  vector<int> id(n, -1);
  vector<Vec3> np;
  vector<Tri> nt;
  for (size_t i = 0; i < T.size(); i++)
    if (!dead[i]) {
      for (int& v : T[i]) {
        if (id[v] < 0) {
          id[v] = np.size();
          np.push_back(P[v]);
        }
        v = id[v];
      }
      nt.push_back(T[i]);
    }
  P = np;
  T = nt;
}
