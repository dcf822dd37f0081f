// The six player figures. Hair, weapons and ornaments are models of their own.
#include "people.h"
using namespace std;

static void knight(Model& m, bool w) {
  // The names have to follow the order of the fields in Person, or C++ refuses them. The boot tops
  // are off; the plates below take their place at the shins.
  Person p{
      .coat = 0x3F6B6B, .trim = 0xE6C98C, .eye = w ? 0x4F7F9A : 0x7A4E34, .woman = w, .scarf = 0xB4452F, .boot = false};
  person(m, p);
  Field f = torso(p);
  float k = w ? .93f : 1;
  m.in("Body").ink(0x8797A8, 0xC6D2DC, .7f, .98f).band(f, {}, .73f, .965f, .024f, 14);
  // Overlaps the top of the plate by .01 and stands .006 further out, so it covers the plate's
  // edge.
  m.ink(0xE0AE52).band(f, {}, .955f, .985f, .03f, 14);
  // The band has a field of its own, so the star lands on the plate and not on the coat beneath.
  m.canvas = m.find("Body");
  m.decal({0, .85f, 1}, {0, 0, -1},
          {{0, .075f},
           {-.018f, .018f},
           {-.06f, 0},
           {-.018f, -.018f},
           {0, -.075f},
           {.018f, -.018f},
           {.06f, 0},
           {.018f, .018f}},
          .005f);
  m.canvas = -1;
  for (float x : {-1.f, 1.f}) {
    m.in(x < 0 ? "ArmR" : "ArmL")
        .ink(0x8797A8, 0xC6D2DC, .85f, 1.02f)
        .lathe({x * .245f * k, .91f, 0}, {{.135f, 0}, {.125f, .05f}, {.075f, .105f}, {0, .12f}}, 9, {0, 0, x * -34});
    m.in(x < 0 ? "FootR" : "FootL")
        .ink(0x9DADBC)
        .patch(
            [=](Vec3 q) {
              // Repeats the boot tube of person, radii .092 and .088; a change to the boots there
              // has to be made here too.
              return dRod(q, {x * .125f, .27f, -.01f}, {x * .132f, .1f, -.01f}, .092f, .088f);
            },
            {x * .128f, 0, -.01f}, -70, 70, .13f, .3f, .014f, 4, 2);
  }
  m.in("Body");
  mantle(m, 0xB4452F, 0xE6C98C, .36f, .92f);
  playerClips(m, 'k');
}
MODEL(knight_m) { knight(m, false); }
MODEL(knight_f) { knight(m, true); }

static void mage(Model& m, bool w) {
  Person p{.coat = w ? 0x8A5E9A : 0x4E5C92,
           .trim = 0xF1E2C2,
           .pants = 0x4A4258,
           .boots = 0x5A4668,
           .eye = w ? 0x7A55A0 : 0x4F6FA0,
           .belt = 0xB98A45,
           .woman = w,
           .skirt = .23f};
  person(m, p);
  Field f = torso(p);
  m.in("Hips").ink("trim", 0xF1E2C2).patch(f, {}, -17, 17, .27f, .64f, .008f, 2, 3);
  m.ink(0xE0AE52);
  m.canvas = m.find("Hips");
  // The panel is a sheet and has no field, so the spots are cast onto the skirt itself. The outer
  // face of the panel lies .008 + .0064 = .0144 out, and a lift of .03 clears it. Four points make
  // a diamond.
  m.spot({0, .4f, 1}, {0, 0, -1}, .035f, .035f, .03f, 4);
  m.spot({0, .53f, 1}, {0, 0, -1}, .025f, .025f, .03f, 4);
  m.canvas = -1;
  m.in("Body")
      .ink("cape", w ? 0xE8D9B8 : 0xE6C98C, .88f, .8f, 1.05f)
      .lathe({0, .8f, 0}, {{.30f, 0}, {.305f, .02f}, {.2f, .2f}, {.12f, .27f}}, 14);
  m.ink("coat", p.coat, .8f).ring({0, .815f, 0}, .3f, .018f, 14, 4);
  m.glow(0xA5E6E6).egg({0, .995f, .185f}, {.045f, .05f, .03f}, 7);
  // A ring lies flat by itself; 80 degrees about x stand it up round the gem.
  m.ink(0xE0AE52).ring({0, .995f, .18f}, .045f, .014f, 8, 4, {80, 0, 0});
  playerClips(m, 'm');
}
MODEL(mage_m) { mage(m, false); }
MODEL(mage_f) { mage(m, true); }

static void archer(Model& m, bool w) {
  Person p{.coat = w ? 0x7A8C4A : 0x5B7F4E,
           .trim = 0xD9BE8A,
           .pants = 0x6A5444,
           .boots = 0x7A5238,
           .eye = 0x5F7F45,
           .woman = w,
           .skirt = .44f,
           .cuff = 0x6B4630};
  person(m, p);
  Field f = torso(p);
  m.in("Body")
      .ink("cape", w ? 0xC98A3C : 0x8A5A3C, .82f, .9f, 1.08f)
      .ring({0, 1.0f, -.005f}, .17f, .085f, 14, 6, {8, 0, 0});
  m.lathe({0, .98f, -.17f}, {{0, -.22f}, {.11f, -.04f}, {.13f, .05f}, {0, .1f}}, 8,
          {-16, 0, 0});  // hood lies on the back
  m.ink(0x6B4630).sheet(
      8, 1,
      [=](float u, float v) {
        // The strap runs from y .98 at side R down to .7 at side L. r walks out from the axis
        // until it leaves the body; .014 less half the thickness leaves the underside about .004
        // clear.
        float a = mix(-75, 75, u) * Deg;
        Vec3 d{sin(a), 0, cos(a)};
        float y = mix(.98f, .7f, u) + (v - .5f) * .055f, r = 0;
        while (f(Vec3{0, y, 0} + d * r) < 0) r += .005f;
        return Vec3{0, y, 0} + d * (r + .014f);
      },
      .02f);
  Vec3 t{0, 0, -24};
  Vec3 c{.06f, .82f, -.28f};
  m.ink(0x7A4A2C, 0x9A6B40, .6f, 1.1f).lathe(c, {{.07f, -.26f}, {.095f, .2f}, {.1f, .22f}, {.07f, .2f}}, 8, t);
  // The offset is turned like the quiver itself, so the ring sits on the tilted rim.
  m.ink(0xE0AE52).ring(c + about({0, 0, 1}, -24) * Vec3{0, .2f, 0}, .095f, .015f, 8, 4, t);
  for (int i = 0; i < 4; i++) {
    Vec3 o = c + about({0, 0, 1}, -24) * Vec3{(i % 2 - .5f) * .07f, .34f + .03f * i, (i / 2 - .5f) * .07f};
    m.ink(i % 2 ? 0xC9513A : 0xF2E6CC).box(o, {.03f, .07f, .008f}, 0, {0, i * 40.f, -24});
    m.ink(0xB98A55).box(o + about({0, 0, 1}, -24) * Vec3{0, -.08f, 0}, {.007f, .1f, .007f}, 0, t);
  }
  playerClips(m, 'a');
}
MODEL(archer_m) { archer(m, false); }
MODEL(archer_f) { archer(m, true); }

// Hair for Dummy_Head; the colour of the ink "hair" is free.
static const Vec3 HeadAt{0, 1.34f, .01f};
// The pivot is the same point as Dummy_Head in person. n serves as both name and style; 8 has no
// case of its own in hair and gets the bun.
#define HAIR(n, colour)         \
  MODEL(hair_##n) {             \
    m.part("Hair", "", HeadAt); \
    hair(m, n, colour);         \
  }
HAIR(1, 0x7A4A2C)
HAIR(2, 0x4A3A34)
HAIR(3, 0xE8C376)
HAIR(4, 0xB0643A)
HAIR(5, 0x5A4470)
HAIR(6, 0xE29A8A)
HAIR(7, 0x3E3432)
HAIR(8, 0x8C5A3A)

MODEL(stage) {
  m.part("Stage");
  m.ink(0x5E4232).lathe({0, -.06f, 0}, {{0, 0}, {.42f, 0}, {.42f, .05f}, {.4f, .06f}, {0, .06f}}, 40);
  m.ink(0xE2B873).lathe({0, -.06f, 0}, {{.372f, .058f}, {.372f, .063f}, {.358f, .063f}, {.358f, .058f}}, 40);
  // An open disc has no inside to tell which way it faces. It lies at -.06 + .061 = .001, just
  // above the origin, and that is enough for add to turn it face up; below 0 it would face down.
  m.ink(0x8A6448).lathe({0, -.06f, 0}, {{.358f, .061f}, {0, .061f}}, 40);
}  // the turntable of the viewer, and of the screens on which characters are made and chosen
