// Turns written key poses into evenly spaced keys.
//
// A pose is "Part x y z; Part@ x y z; Part* x y z": degrees, a shift, a scale.
// For arms and legs (names that begin with Arm, Hand, Leg, Foot, Wing) x swings
// forward, y and z outward, the same on both sides. For the rest x bows forward,
// y turns to the figure's left, z leans to its right.
// Parts not named in a key pass it smoothly. Clips start and end in `base`.
#include <sstream>
#include "model.h"
using namespace std;
using Ch = pair<string, char>;

// Keyed by part and channel: r for a turn, t for a shift, s for a scale, so "Body@ 0 .1 0" is
// {Body, t}. Entries without three numbers are skipped, and of two for the same channel the later
// wins.
static map<Ch, Vec3> read(const string& pose) {
  map<Ch, Vec3> out;
  stringstream all(pose);
  string one;
  while (getline(all, one, ';')) {
    stringstream s(one);
    string n;
    Vec3 v;
    if (!(s >> n >> v.x >> v.y >> v.z)) continue;
    char k = 'r';
    if (n.back() == '@') {
      k = 't';
      n.pop_back();
    } else if (n.back() == '*') {
      k = 's';
      n.pop_back();
    }
    out[{n, k}] = v;
  }
  return out;
}
// LegFR gives LegFL. Other names come back unchanged, and limb relies on that to tell the two
// apart.
static string other(string n) {
  if (n.size() > 3) {
    char& c = n.back();
    if (n.rfind("Arm", 0) == 0 || n.rfind("Hand", 0) == 0 || n.rfind("Leg", 0) == 0 || n.rfind("Foot", 0) == 0 ||
        n.rfind("Wing", 0) == 0)
      c = c == 'R' ? 'L' : c == 'L' ? 'R' : c;
  }
  return n;
}
static bool limb(const string& n) { return other(n) != n; }

// Smooth through the keys without overshoot.
static float curve(const vector<pair<float, float>>& k, float t, float L, bool loop) {
  int n = k.size();
  if (n == 1) return k[0].second;
  if (loop) {
    t = fmod(t, L);
    if (t < 0) t += L;
  } else t = clamp(t, 0, L);
  auto at = [&](int i) -> pair<float, float> {
    if (loop) {
      // In a loop the last key repeats the first, so the steps wrap by n - 1. With keys at 0, .7,
      // 1.4 and 2, the one before the first is that of 1.4, moved to -.6.
      int m = n - 1, w = i < 0 ? -1 : i >= m ? 1 : 0;
      return {k[i - w * m].first + w * L, k[i - w * m].second};
    }
    return k[std::clamp(i, 0, n - 1)];
  };
  int i = 0;
  while (i < n - 2 && k[i + 1].first <= t) i++;
  auto tan = [&](int j) {
    auto a = at(j - 1), b = at(j), c = at(j + 1);
    float u = (b.second - a.second) / max(b.first - a.first, 1e-5f),
          w = (c.second - b.second) / max(c.first - b.first, 1e-5f);
    // The harmonic mean of both slopes, so 1 and 3 give 1.5. At a peak, and at the ends of a clip
    // that does not loop, the slope is 0, which prevents overshoot.
    return u * w <= 0 || a.first == b.first || b.first == c.first ? 0 : 2 * u * w / (u + w);
  };
  float h = k[i + 1].first - k[i].first;
  if (h <= 0) return k[i + 1].second;
  float s = clamp((t - k[i].first) / h), a = k[i].second, b = k[i + 1].second, m = tan(i) * h, q = tan(i + 1) * h,
        s2 = s * s, s3 = s2 * s;
  return a * (2 * s3 - 3 * s2 + 1) + m * (s3 - 2 * s2 + s) + b * (3 * s2 - 2 * s3) + q * (s3 - s2);
}

Baked bake(const Model& m, const Clip& c) {
  float L = c.length;
  vector<Key> keys = c.keys;
  auto base = read(c.base);
  map<Ch, array<vector<pair<float, float>>, 3>> tr;
  auto put = [&](Ch ch, float t, Vec3 v) {
    auto& a = tr[ch];
    a[0].push_back({t, v.x});
    a[1].push_back({t, v.y});
    a[2].push_back({t, v.z});
  };
  vector<pair<float, map<Ch, Vec3>>> poses;
  for (auto& k : keys) poses.push_back({k.t, read(k.pose)});
  // The keys describe the first half; the second is added as their mirror image, L / 2 later.
  // Limbs swap names but keep their numbers, which mean the same on both sides.
  if (c.swap)
    for (size_t i = 0, n = poses.size(); i < n; i++) {
      map<Ch, Vec3> q;
      for (auto& [ch, v] : poses[i].second) {
        bool l = limb(ch.first);
        Vec3 w = v;
        if (!l) {
          if (ch.second == 'r') {
            w.y = -w.y;
            w.z = -w.z;
          }
          if (ch.second == 't') w.x = -w.x;
        }
        q[{other(ch.first), ch.second}] = w;
      }
      poses.push_back({poses[i].first + L / 2, q});
    }
  map<Ch, Vec3> rest = base;
  for (auto& p : poses)
    for (auto& [ch, v] : p.second)
      if (!rest.count(ch)) rest[ch] = ch.second == 's' ? Vec3{1, 1, 1} : Vec3{};
  for (auto& [ch, v] : rest) {
    bool zero = false, end = false;
    for (auto& p : poses)
      if (p.second.count(ch)) {
        if (p.first <= 1e-4f) zero = true;
        if (p.first >= L - 1e-4f) end = true;
      }
    Vec3 start = v;
    // Every channel gets a key at 0 and at L. A loop closes on its starting value, other clips go
    // back to rest.
    if (!zero) put(ch, 0, v);
    bool any = false;
    for (auto& p : poses)
      if (p.second.count(ch)) {
        if (!any) start = zero ? p.second[ch] : v;
        any = true;
        put(ch, p.first, p.second[ch]);
      }
    if (!end) put(ch, L, c.loop ? start : v);
  }
  // 24 steps a second and one key for the end: .36 seconds give 9 steps, so 10 keys. At least two,
  // since the times are divided by keys - 1.
  Baked b{c.name, L, max(2, int(ceil(L * 24)) + 1), {}};
  for (auto& [ch, k] : tr) {
    int p = m.find(ch.first);
    // Parts that this model lacks are passed over, so clips can be shared.
    if (p < 0) continue;
    auto it = m.lag.find(ch.first);
    float lag = it == m.lag.end() ? 0 : it->second;
    Track t{p, ch.second, {}};
    bool l = limb(ch.first), right = ch.first.back() == 'R';
    Vec3 up = m.parts[p].up >= 0 ? m.parts[p].at - m.parts[m.parts[p].up].at : Vec3{};
    for (int i = 0; i < b.keys; i++) {
      // In a loop a lagging time may fall below 0, and curve wraps it. Otherwise it waits at 0,
      // and the last key ignores the lag so that the final pose is reached.
      float s = L * i / (b.keys - 1), u = c.loop || i == b.keys - 1 ? s - (c.loop ? lag : 0) : max(0.f, s - lag);
      Vec3 v{curve(k[0], u, L, c.loop), curve(k[1], u, L, c.loop), curve(k[2], u, L, c.loop)};
      if (ch.second == 'r') {
        if (l) v = right ? Vec3{-v.x, -v.y, -v.z} : Vec3{-v.x, v.y, v.z};
        Quat q = euler(v) * m.parts[p].turn;
        t.v.push_back({q.x, q.y, q.z, q.w});
      } else if (ch.second == 't') {
        Vec3 w = up + v;
        t.v.push_back({w.x, w.y, w.z, 0});
      } else t.v.push_back({v.x, v.y, v.z, 0});
    }
    // q and -q are the same turn. Keeping neighbours on the same side stops blending between them
    // from going the long way round.
    for (size_t i = 1; i < t.v.size(); i++)
      if (ch.second == 'r') {
        float d = 0;
        for (int j = 0; j < 4; j++) d += t.v[i][j] * t.v[i - 1][j];
        if (d < 0)
          for (float& x : t.v[i]) x = -x;
      }
    b.tracks.push_back(t);
  }
  return b;
}

// The clip has to be made before its sound; a wrong name stops the run.
void sound(Model& m, const string& clip, float t, const string& path) {
  for (Clip& c : m.clips)
    if (c.name == clip) return c.cues.push_back({t, "Sound", path});
  throw runtime_error(m.name + " has no clip " + clip);
}
