// A model is a tree of parts (one glTF node each); a part holds shapes.
// Everything is described in the model's own space, in the rest pose.
#pragma once
#include "vec.h"

struct Vec2 {
  float x, y;
};
using Tri = std::array<int, 3>;
using Paint = std::function<Vec3(Vec3)>;  // a colour for a place

struct Shape {
  std::vector<Vec3> p;
  std::vector<Tri> t;
  Field d;  // for shading and hidden faces; may be empty
  Vec3 lo, hi;
  Paint paint;
  std::string ink;
  float crease = 48;  // degrees; edges sharper than this stay sharp
  bool soft = false;  // normals from the field instead of the faces
  bool flat = false;  // painted on another shape: never hidden
  float sag = .002f;  // how far the faces lie inside the true surface
};
struct Part {
  std::string name;
  int up;
  Vec3 at;
  Quat turn;
  std::vector<Shape> shapes;
};
struct Key {
  float t;
  std::string pose;
};
struct Cue {  // what the game does when the clip gets there: an operation of VekAnimationEvent and its text
  float t;
  std::string call, text;
};
struct Clip {
  std::string name;
  float length;
  bool loop;
  std::vector<Key> keys;
  std::string base;
  bool swap = false;
  std::vector<Cue> cues = {};
};

struct Model {
  explicit Model(std::string name) : name(name) {}
  std::string name;
  std::vector<Part> parts;
  std::vector<Clip> clips;
  std::map<std::string, Vec3> inks;  // materials whose colour the game may change
  std::map<std::string, float> lag;  // seconds a part trails behind in clips
  float size = 1;                    // everything is scaled by this at the end
  bool ground = false;               // stands on the ground: dark at the foot
  float aoReach = .22f, aoDepth = .62f;

  // Parts. Shapes go to the part named last. A dummy is an empty part.
  int find(const std::string& name) const;
  Model& part(std::string name, std::string up = "", Vec3 at = {});
  Model& dummy(std::string name, std::string up, Vec3 at, Vec3 turn = {});
  Model& in(std::string name);

  // The pen: colour, place and fineness of the shapes that follow.
  Model& ink(int colour);                                                                  // fixed colour
  Model& ink(int bottom, int top, float y0, float y1);                                     // shaded by height
  Model& ink(std::string slot, int colour, float bottom = 1, float y0 = 0, float y1 = 1);  // colour the game may change
  Model& paint(Paint p, bool glows = false) {
    m_paint = p;
    m_ink = glows ? "glow" : "paint";
    return *this;
  }
  Model& glow(int colour);  // shines by itself
  Model& move(Vec3 at = {}, Vec3 turn = {}, float scale = 1) {
    m_at = at;
    m_turn = euler(turn);
    m_scale = scale;
    return *this;
  }
  float grain = 0;  // split edges longer than this (for soft dark corners)

  // Shapes.
  Shape& box(Vec3 c, Vec3 half, float bevel = 0, Vec3 turn = {});
  Shape& lathe(Vec3 at, std::vector<Vec2> outline, int seg,
               Vec3 turn = {});  // outline {radius, height} from bottom to top
  Shape& egg(Vec3 c, Vec3 r, int seg = 12, Vec3 turn = {});
  Shape& can(Vec3 c, float r, float half, float edge, int seg = 12, Vec3 turn = {});
  Shape& cone(Vec3 base, float r0, float r1, float h, int seg = 12, Vec3 turn = {});
  Shape& ring(Vec3 c, float R, float r, int seg = 14, int around = 6, Vec3 turn = {}, Vec3 stretch = {1, 1, 1});
  struct Knot {
    Vec3 p;
    float r;
  };
  Shape& tube(std::vector<Knot> k, int seg = 8, bool round = true);          // round or flat ends
  Shape& prism(std::vector<Vec2> outline, float z0, float z1);               // outline anticlockwise seen from +z
  Shape& loft(Field f, Vec3 axis, float y0, float y1, int rows, int seg);    // wraps a field around an upright axis
  Shape& band(Field f, Vec3 axis, float y0, float y1, float lift, int seg);  // a belt on a field
  Shape& patch(Field f, Vec3 axis, float from, float to, float y0, float y1, float lift, int nu = 6,
               int nv = 3);  // cloth or plate on a field; angles in degrees, 0 in front
  Shape& blob(int triangles, Vec3 lo, Vec3 hi, Field f, float cell = 0);           // any field at all
  Shape& sheet(int nu, int nv, std::function<Vec3(float, float)> f, float thick);  // cloth; u, v in 0..1
  Shape& poly(std::vector<Vec3> p);                                                // one flat face
  Shape& decal(Vec3 from, Vec3 dir, std::vector<Vec2> outline, float lift);        // painted on what is there
  Shape& spot(Vec3 from, Vec3 dir, float rx, float ry, float lift, int seg = 10, float tilt = 0);

  // Afterwards: moves all points of a part and of what hangs on it; `back` undoes `to`.
  void reshape(const std::string& part, std::function<Vec3(Vec3)> to, std::function<Vec3(Vec3)> back);
  void swell(const std::string& part, float k);  // bigger around its joint: heads!
  void shorten(float height, float k);           // squeezes all below a height: legs

  Vec3 onto(Vec3 from, Vec3 dir, int part = -1) const;  // the place a ray meets
  Field all(int part = -1) const;                       // distance to all shapes so far
  Shape& add(Shape s);
  int cur = 0;
  int canvas = -1;  // the part that decals are painted on; -1: the current one
 private:
  Vec3 m_at;
  Quat m_turn;
  float m_scale = 1;
  Paint m_paint = [](Vec3) { return Vec3{1, 1, 1}; };
  std::string m_ink = "paint";
};

// The finished triangles of one part, one list per ink.
struct Vertex {
  Vec3 p, n, c;
  float ao;
};
struct Surface {
  std::string ink;
  std::vector<Vertex> v;
  std::vector<unsigned> i;
};
std::vector<std::vector<Surface>> build(const Model& m);
int writeGlb(const Model& m, const std::string& path);  // returns triangles
void simplify(std::vector<Vec3>& p, std::vector<Tri>& t, int triangles);

// Every model is a function: MODEL(name) { m.part(...); m.ink(...).egg(...); }
struct Entry {
  std::string name;
  std::function<void(Model&)> make;
};
std::vector<Entry>& catalogue();
struct Enter {
  Enter(std::string n, std::function<void(Model&)> f) { catalogue().push_back({n, f}); }
};
#define MODEL(n)                        \
  static void make_##n(Model&);         \
  static Enter enter_##n(#n, make_##n); \
  static void make_##n([[maybe_unused]] Model& m)

// Clips (clips.cpp).
struct Track {
  int part;
  char kind;
  std::vector<std::array<float, 4>> v;
};  // kind r, t, s
struct Baked {
  std::string name;
  float length;
  int keys;
  std::vector<Track> tracks;
};
Baked bake(const Model& m, const Clip& c);
void sound(Model& m, const std::string& clip, float t, const std::string& path);  // below content/Sound/
