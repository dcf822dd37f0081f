// Writes a model as binary glTF 2.0.
#include <cstdio>
#include <cstring>
#include "model.h"
using namespace std;

// Gathers bytes in `bin` and JSON text in one string for each section, and joins them only at the
// end, when the lengths are known. Returns the number of triangles, or -1 if the file can't be
// opened.
int writeGlb(const Model& m, const string& path) {
  auto parts = build(m);
  string bin, acc, views, meshes, nodes, mats, anims;
  int na = 0, tris = 0;
  char t[400];
  auto raw = [&](const void* p, size_t n) { bin.append((const char*)p, n); };
  auto pad = [&] {
    while (bin.size() % 4) bin += '\0';
  };
  auto comma = [](string& s) {
    if (!s.empty()) s += ",\n";
  };
  vector<string> inks;
  // Gives the number of a material and adds it when the name is new, so `inks` and `mats` must
  // grow together. A name that has no colour in m.inks gets white, which leaves the vertex colours
  // as they are.
  auto ink = [&](const string& n) {
    for (size_t i = 0; i < inks.size(); i++)
      if (inks[i] == n) return int(i);
    inks.push_back(n);
    comma(mats);
    Vec3 c{1, 1, 1};
    auto it = m.inks.find(n);
    if (it != m.inks.end()) c = it->second;
    snprintf(
        t, sizeof t,
        "{\"name\":\"%s\",%s\"pbrMetallicRoughness\":{\"baseColorFactor\":[%.3f,%.3f,%.3f,1],\"metallicFactor\":0}}",
        n.c_str(), n == "glow" ? "\"emissiveFactor\":[1,1,1]," : "", c.x, c.y, c.z);
    mats += t;
    return int(inks.size()) - 1;
  };
  auto accessor = [&](int view, size_t off, int type, size_t count, const char* kind, const string& more = "") {
    comma(acc);
    snprintf(t, sizeof t, "{\"bufferView\":%d,\"byteOffset\":%zu,\"componentType\":%d,\"count\":%zu,\"type\":\"%s\"%s}",
             view, off, type, count, kind, more.c_str());
    acc += t;
    return na++;
  };
  // View 0 holds the vertices: place, normal, colour with the corner darkness in alpha. View 1 the indices.
  vector<int> mesh(parts.size(), -1);
  // The indices wait here until all vertices are in, because each view is one unbroken stretch.
  // Their offsets therefore count from the start of `ib`.
  string ib;
  int nm = 0;
  for (size_t p = 0; p < parts.size(); p++)
    if (!parts[p].empty()) {
      string prims;
      for (auto& s : parts[p]) {
        size_t off = bin.size();
        Vec3 lo{1e9f, 1e9f, 1e9f}, hi = lo * -1;
        for (auto& v : s.v) {
          lo = low(lo, v.p);
          hi = high(hi, v.p);
          // A vertex is 20 bytes: 12 of place, 4 of normal, 4 of colour. The offsets 12 and 16 and
          // the byteStride below depend on this; the normal's fourth byte only fills up.
          raw(&v.p, 12);
          auto b = [](float x) { return char(lround(clamp(x, -1, 1) * 127)); };
          char n[4] = {b(v.n.x), b(v.n.y), b(v.n.z), 0};
          raw(n, 4);
          auto u = [](float x) { return (unsigned char)lround(clamp(x) * 255); };
          unsigned char c[4] = {u(v.c.x), u(v.c.y), u(v.c.z), u(v.ao)};
          raw(c, 4);
        }
        char mm[200];
        snprintf(mm, sizeof mm, ",\"min\":[%.9g,%.9g,%.9g],\"max\":[%.9g,%.9g,%.9g]", lo.x, lo.y, lo.z, hi.x, hi.y,
                 hi.z);
        int a = accessor(0, off, 5126, s.v.size(), "VEC3", mm),
            b = accessor(0, off + 12, 5120, s.v.size(), "VEC3", ",\"normalized\":true"),
            c = accessor(0, off + 16, 5121, s.v.size(), "VEC4", ",\"normalized\":true");
        // Indices have 16 bits and glTF doesn't allow 65535 as an index, so a shape can have 65535
        // vertices at most, numbered up to 65534.
        if (s.v.size() > 65535) fprintf(stderr, "%s: too many vertices\n", m.name.c_str());
        size_t io = ib.size();
        for (unsigned i : s.i) {
          unsigned short k = i;
          ib.append((char*)&k, 2);
        }
        while (ib.size() % 4) ib += '\0';
        tris += s.i.size() / 3;
        int d = accessor(1, io, 5123, s.i.size(), "SCALAR");
        comma(prims);
        // ink() may write to t as well, but arguments are worked out before snprintf fills it.
        snprintf(t, sizeof t,
                 "{\"attributes\":{\"POSITION\":%d,\"NORMAL\":%d,\"COLOR_0\":%d},\"indices\":%d,\"material\":%d}", a, b,
                 c, d, ink(s.ink));
        prims += t;
      }
      mesh[p] = nm++;
      comma(meshes);
      meshes += "{\"primitives\":[" + prims + "]}";
    }
  size_t vb = bin.size();
  if (vb) {
    snprintf(t, sizeof t,
             "{\"buffer\":0,\"byteLength\":%zu,\"byteStride\":20,\"target\":34962},{\"buffer\":0,\"byteOffset\":%zu,"
             "\"byteLength\":%zu,\"target\":34963}",
             vb, vb, ib.size());
    views = t;
    bin += ib;
  }
  size_t ao = bin.size();
  // Without vertices views 0 and 1 don't exist, and the animation data becomes view 0.
  int av = vb ? 2 : 0;
  for (auto& clip : m.clips) {
    Baked b = bake(m, clip);
    string sm, ch;
    vector<float> time;
    // Evenly spaced, with the last key at the full length: 5 keys over 1 second lie at 0, .25, .5,
    // .75 and 1. The division needs at least two keys.
    for (int i = 0; i < b.keys; i++) time.push_back(b.length * i / (b.keys - 1));
    char mm[80];
    snprintf(mm, sizeof mm, ",\"min\":[0],\"max\":[%.9g]", time.back());
    size_t o = bin.size() - ao;
    raw(time.data(), time.size() * 4);
    // The tracks of a clip share this one list of times. ns counts the samplers, and each channel
    // takes the sampler made together with it.
    int ta = accessor(av, o, 5126, time.size(), "SCALAR", mm), ns = 0;
    for (auto& k : b.tracks) {
      o = bin.size() - ao;
      int a;
      if (k.kind == 'r') {
        for (auto& v : k.v)
          for (float x : v) {
            short q = lround(clamp(x, -1, 1) * 32767);
            raw(&q, 2);
          }
        a = accessor(av, o, 5122, k.v.size(), "VEC4", ",\"normalized\":true");
      } else {
        // Works on a copy, so the scaling leaves the track alone. Moves need m.size just as the
        // places of the nodes do.
        for (auto v : k.v) {
          if (k.kind == 't')
            for (float& x : v) x *= m.size;
          raw(v.data(), 12);
        }
        a = accessor(av, o, 5126, k.v.size(), "VEC3");
      }
      comma(sm);
      snprintf(t, sizeof t, "{\"input\":%d,\"output\":%d}", ta, a);
      sm += t;
      comma(ch);
      snprintf(t, sizeof t, "{\"sampler\":%d,\"target\":{\"node\":%d,\"path\":\"%s\"}}", ns++, k.part,
               k.kind == 'r'   ? "rotation"
               : k.kind == 't' ? "translation"
                               : "scale");
      ch += t;
    }
    pad();
    comma(anims);
    string cues;
    for (const Cue& c : clip.cues) {
      snprintf(t, sizeof t, "%s{\"time\":%.3g,\"call\":\"%s\",\"text\":\"%s\"}", cues.empty() ? "" : ",", c.t,
               c.call.c_str(), c.text.c_str());
      cues += t;
    }
    if (!cues.empty()) cues = ",\"extras\":{\"events\":[" + cues + "]}";
    anims += "{\"name\":\"" + clip.name + "\",\"samplers\":[" + sm + "],\"channels\":[" + ch + "]" + cues + "}";
  }
  if (bin.size() > ao) {
    if (vb) views += ",";
    snprintf(t, sizeof t, "{\"buffer\":0,\"byteOffset\":%zu,\"byteLength\":%zu}", ao, bin.size() - ao);
    views += t;
  }
  for (size_t i = 0; i < m.parts.size(); i++) {
    auto& p = m.parts[i];
    // glTF places a child in the turned frame of its parent, hence the difference and then the
    // inverse turn. A part without a parent is put at zero.
    Vec3 at = p.up >= 0 ? p.at - m.parts[p.up].at : Vec3{};
    if (p.up >= 0) at = inverse(m.parts[p.up].turn) * at;
    at = at * m.size;
    comma(nodes);
    snprintf(t, sizeof t, "{\"name\":\"%s\",\"translation\":[%.5g,%.5g,%.5g]", p.name.c_str(), at.x, at.y, at.z);
    nodes += t;
    // A turn of less than about half a degree is left out, and the node then stands unturned.
    if (p.turn.w < .99999f) {
      snprintf(t, sizeof t, ",\"rotation\":[%.6g,%.6g,%.6g,%.6g]", p.turn.x, p.turn.y, p.turn.z, p.turn.w);
      nodes += t;
    }
    if (mesh[i] >= 0) nodes += ",\"mesh\":" + to_string(mesh[i]);
    string kids;
    // Nodes keep the numbers of the parts, which the channels of the animations rely on too. The
    // scene names node 0 alone, so a part shows only if it hangs from the first one.
    for (size_t k = 0; k < m.parts.size(); k++)
      if (m.parts[k].up == int(i)) kids += (kids.empty() ? "" : ",") + to_string(k);
    if (!kids.empty()) nodes += ",\"children\":[" + kids + "]";
    nodes += "}";
  }
  string j =
      "{\"asset\":{\"version\":\"2.0\",\"generator\":\"modeller\"},\"extensionsUsed\":[\"KHR_mesh_quantization\"],"
      "\"extensionsRequired\":[\"KHR_mesh_quantization\"],\"scene\":0,\"scenes\":[{\"nodes\":[0]}],\n\"nodes\":[" +
      nodes + "]";
  // glTF allows no empty lists, so a section with nothing in it is left out whole.
  auto list = [&](const char* n, const string& s) {
    if (!s.empty()) j += string(",\n\"") + n + "\":[" + s + "]";
  };
  list("materials", mats);
  list("meshes", meshes);
  list("accessors", acc);
  list("bufferViews", views);
  list("animations", anims);
  pad();
  if (!bin.empty()) j += ",\n\"buffers\":[{\"byteLength\":" + to_string(bin.size()) + "}]";
  j += "}";
  while (j.size() % 4) j += ' ';
  FILE* f = fopen(path.c_str(), "wb");
  if (!f) {
    perror(path.c_str());
    return -1;
  }
  auto u32 = [&](unsigned v) { fwrite(&v, 4, 1, f); };
  u32(0x46546C67);
  u32(2);
  // The header's 12 bytes, then 8 before each chunk: a JSON of 1000 and a bin of 500 give 12 + 8 +
  // 1000 + 8 + 500 = 1528.
  u32(12 + 8 + j.size() + (bin.empty() ? 0 : 8 + bin.size()));
  u32(j.size());
  u32(0x4E4F534A);
  fwrite(j.data(), 1, j.size(), f);
  if (!bin.empty()) {
    u32(bin.size());
    u32(0x004E4942);
    fwrite(bin.data(), 1, bin.size(), f);
  }
  fclose(f);
  return tris;
}
