// What slimes, beasts and upright monsters share.
#include "monsters.h"
using namespace std;
// Gives creatures their clips, painted eyes and attachment points. Eyes are decals, so the body
// has to be there before they are painted.
void clip(Model& m, const char* n, float L, bool loop, vector<Key> k, string base) {
  m.clips.push_back({n, L, loop, k, base});
}
void eyes(Model& m, float x, float y, float s, int c, Vec3 dir) {  // painted on the current part
  for (float k : {-1.f, 1.f}) {
    // Starts the ray two units back against dir, outside the body: by default at z 2.
    Vec3 f = Vec3{k * x, y, 0} - dir * 2;
    m.ink(0x32231F).spot(f, dir, .6f * s, s, .006f, 10);
    // The growing lifts, .006, .01 and .014, stack the iris over the dark and the shine over both.
    m.ink(c).spot(f - Vec3{0, .38f * s, 0}, dir, .42f * s, .5f * s, .01f, 8);
    // The shine is shifted to the same side in both eyes, not mirrored.
    m.ink(0xFFFFFF).spot(f + Vec3{-.18f * s, .42f * s, 0}, dir, .24f * s, .3f * s, .014f, 6);
  }
}

// The dummies of a simple round body.
void hooks(Model& m, float height, float r) {
  float h = height;
  m.dummy("Dummy_Root", "Bip001", {});
  m.dummy("Dummy_Head", "Body", {0, h * .58f, 0});
  m.dummy("Dummy_Eye", "Body", {0, h * .47f, r * .95f});
  m.dummy("Dummy_Head_Top", "Body", {0, h, 0});
  m.dummy("Dummy_Head_Middle", "Body", {0, h * .64f, 0});
  m.dummy("Dummy_Head_Bottom", "Body", {0, h * .18f, r * .85f});
  m.dummy("Dummy_WeaponR", "Body", {-r, h * .35f, r * .2f});
  m.dummy("Dummy_WeaponL", "Body", {r, h * .35f, r * .2f});
  m.dummy("Dummy_Hit", "Body", {0, h * .41f, 0});
  m.dummy("Dummy_Mount", "Body", {0, h * .87f, 0});
  m.dummy("Dummy_ChiBang", "Body", {0, h * .52f, -r * .88f});
}
