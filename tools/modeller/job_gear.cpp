// What tells the jobs apart: the weapons of the second lines, and something for the head at every stage.
// Weapons are held at 0 0 0 and point up; what is worn on the head belongs on Dummy_Head_Top, over any hair.
#include "model.h"
using namespace std;

// Builds each weapon or headgear piece as a MODEL function that calls a few static helpers with
// colours and sizes. The helpers share the model's pen and current part: a colour stays on until
// the next ink or glow, and shapes land in the part opened last. So on the head, band must run
// first, directly or through circlet, cap or mitre, because it opens the part that wings, horns,
// halo, rays, feather and goggles add to. Rays bring no colour of their own and take the one the
// caller left on the pen.
static const int Brass = 0xE0AE52, Silver = 0xC6D2DC, Hide = 0x6B3A2C, Ivory = 0xF2E6CC;

// --- weapons

static void spear(Model& m, int dark, int light, int steel, float width) {
  m.part("Spear");
  m.ink(dark, light, -.6f, 1).tube({{{0, -.55f, 0}, .026f}, {{0, 1.0f, 0}, .028f}}, 7);
  // The grip reaches from -.1 to .1, around the origin where the hand holds it.
  m.ink(Hide).tube({{{0, -.1f, 0}, .036f}, {{0, .1f, 0}, .036f}}, 6);
  m.ink(Brass).egg({0, -.58f, 0}, {.04f, .055f, .04f}, 6);
  m.lathe({0, .94f, 0}, {{.03f, 0}, {.055f, .04f}, {.035f, .1f}}, 8);
  // Four segments make a four-sided blade with its tip at 1.02 + .46 = 1.48. The low crease keeps
  // even the bend at the widest ring hard; at a width of .085 that bend is about 42 degrees or
  // less, which the default of 48 would smooth.
  m.ink(steel).lathe({0, 1.02f, 0}, {{.02f, 0}, {width, .12f}, {0, .46f}}, 4).crease = 10;
}
MODEL(spear_1) {
  spear(m, 0x7A5238, 0xA8784C, 0xDCE4EA, .085f);
  m.ink(0xC9513A).lathe({0, .8f, 0}, {{.075f, 0}, {.06f, .08f}, {.03f, .15f}}, 7);
}
MODEL(spear_2) {
  spear(m, 0x2F4E7A, 0x4F7FB8, 0xF8E2A8, .11f);
  m.glow(0xA9E4F4).egg({0, 1.0f, 0}, {.06f, .06f, .06f}, 7);
  for (float s : {-1.f, 1.f})
    m.ink(Brass).tube({{{0, .98f, 0}, .035f}, {{0, 1.0f, s * .13f}, .03f}, {{0, 1.13f, s * .2f}, .008f}}, 5);
  // The cloth spans z -.26 to -.02, so its inner edge lies inside the shaft and leaves no gap.
  m.ink(0x4F8CD0).box({0, .76f, -.14f}, {.008f, .11f, .12f});
}

MODEL(wand_1) {
  m.part("Wand");
  m.ink(Ivory).tube({{{0, -.2f, 0}, .03f}, {{0, .2f, 0}, .026f}, {{0, .56f, 0}, .034f}}, 7);
  for (float s : {-1.f, 1.f}) m.egg({0, .6f, s * .045f}, {.055f, .06f, .055f}, 7);
  m.ink(0x6F4A9A).ring({0, .44f, 0}, .036f, .02f, 7, 4);
  m.ink(0xB8793A).lathe({0, .26f, .1f}, {{0, 0}, {.07f, 0}, {.045f, .05f}, {.035f, .12f}, {0, .15f}}, 8);
}
MODEL(wand_2) {
  m.part("Wand");
  m.ink(0x2E2740, 0x54467A, -.2f, .6f).tube({{{0, -.24f, 0}, .028f}, {{0, .58f, 0}, .032f}}, 7);
  m.ink(Brass).egg({0, -.27f, 0}, {.04f, .05f, .04f}, 6);
  for (int i = 0; i < 3; i++) {
    // Directions a third of a turn apart: i = 1 gives 120 degrees, about .87 0 -.5.
    Vec3 out{sin(i * 2 * Pi / 3), 0, cos(i * 2 * Pi / 3)};
    // Each prong bows out to .13 and comes back to .09, so the three close around the crystal.
    // They keep the brass of the knob above.
    m.tube({{{0, .56f, 0}, .028f}, {Vec3{0, .68f, 0} + out * .13f, .022f}, {Vec3{0, .84f, 0} + out * .09f, .008f}}, 5);
  }
  m.glow(0x8FE3C8).lathe({0, .62f, 0}, {{0, 0}, {.085f, .07f}, {.07f, .16f}, {0, .32f}}, 8);
}

// The stock lies along +z, as an arrow would.
static void crossbow(Model& m, int stock, int limbs, float span) {
  m.part("Crossbow");
  m.ink(Hide).tube({{{0, -.08f, -.02f}, .034f}, {{0, .08f, 0}, .036f}}, 6);
  m.ink(stock).box({0, .11f, .12f}, {.04f, .04f, .34f}, .015f);
  vector<Model::Knot> k;
  for (int i = -4; i <= 4; i++) {
    float a = i / 4.f;
    // A parabola bends the limbs back: in the middle z is .42 and the radius .036, at the ends z
    // is .26 and the radius .016.
    k.push_back({{a * span, .13f, .42f - .16f * a * a}, .036f - .02f * fabs(a)});
  }
  m.ink(limbs).tube(k, 6);
  // The string ends at z .26, where the limbs end, and is drawn back to .04 in the middle. If the
  // bend above changes, these ends must follow.
  m.ink(Ivory).tube({{{-span, .14f, .26f}, .007f}, {{0, .16f, .04f}, .007f}, {{span, .14f, .26f}, .007f}}, 3);
  // The turn of 90 about x lays the upright lathe along +z, so the head points from .46 to .58.
  m.ink(Silver).lathe({0, .17f, .46f}, {{.035f, 0}, {0, .12f}}, 4, {90, 0, 0});
  m.ink(0xB98A55).tube({{{0, .17f, .04f}, .012f}, {{0, .17f, .47f}, .012f}}, 4);
}
MODEL(crossbow_1) { crossbow(m, 0xB07A48, 0x7A4A2C, .32f); }
MODEL(crossbow_2) {
  crossbow(m, 0x3A5580, Brass, .4f);
  for (float s : {-1.f, 1.f}) m.glow(0xA9E4F4).egg({s * .24f, .15f, .44f}, {.035f, .02f, .11f}, 6, {0, s * 25, 0});
}

// --- for the head

static void band(Model& m, int colour) {
  m.part("Headgear", "", {0, 1.66f, -.01f});
  // The tilt raises the front by .365 * sin 10, about .06, to 1.59; circlet puts its gem at 1.6 to
  // match.
  m.ink(colour).ring({0, 1.53f, -.01f}, .365f, .032f, 16, 4, {-10, 0, 0});
}
static void circlet(Model& m, int colour, int gem) {
  band(m, colour);
  // Still in the colour of the band.
  m.lathe({0, 1.56f, .36f}, {{.075f, 0}, {0, .19f}}, 4);
  // The pen is left glowing here, so a caller that goes on with plain shapes has to set an ink
  // first.
  m.glow(gem).egg({0, 1.6f, .4f}, {.045f, .055f, .03f}, 6);
}
static void wings(Model& m, int colour) {
  // Three feathers a side, fanned downwards: the first is .2 in half height and leans out 22
  // degrees, the third is .14 and leans 70. The sign of x mirrors place and lean.
  for (float x : {-1.f, 1.f})
    for (int i = 0; i < 3; i++)
      m.ink(colour).egg({x * (.44f + .035f * i), 1.7f - .07f * i, -.04f}, {.045f, .2f - .03f * i, .03f}, 6,
                        {0, 0, x * -(22.f + 24 * i)});
}
static void horns(Model& m, int root, int tip, float length) {
  // The blend ends at 1.7 + length, the height of the tips, so horns of any length show both
  // colours in full.
  m.ink(root, tip, 1.6f, 1.7f + length);
  for (float x : {-1.f, 1.f})
    m.tube({{{x * .3f, 1.58f, .04f}, .08f},
            {{x * .47f, 1.66f + length * .3f, .02f}, .06f},
            {{x * .42f, 1.7f + length, -.04f}, .008f}},
           7);
}
static void halo(Model& m, int colour, float radius) {
  m.glow(colour).ring({0, 1.72f, -.3f}, radius, .022f, 20, 4, {80, 0, 0});
}
static void rays(Model& m, int count, float height) {
  for (int i = 0; i < count; i++) {
    // Spreads the rays evenly about the front, 30 degrees apart: five stand at -60, -30, 0, 30 and
    // 60.
    float a = (i - (count - 1) / 2.f) * 30 * Deg;
    // The foot drops from 1.59 in front towards the sides, as the tilted band does. Outer rays are
    // shorter: at 60 degrees about .69 of the height is left.
    m.cone({sin(a) * .35f, 1.53f + cos(a) * .06f, cos(a) * .35f}, .055f, 0, height * (1 - fabs(a) * .3f), 5);
  }
}
static void mitre(Model& m, int cloth, int gem) {
  circlet(m, Brass, gem);
  m.ink(cloth).lathe({0, 1.53f, -.02f}, {{.36f, 0}, {.38f, .16f}, {.28f, .38f}, {0, .58f}}, 10, {-8, 0, 0});
}
static void cap(Model& m, int cloth, int ribbon) {
  band(m, ribbon);
  m.ink(cloth).lathe({0, 1.51f, -.02f}, {{.3f, 0}, {.52f, .01f}, {.42f, .07f}, {.4f, .29f}, {.28f, .41f}, {0, .44f}},
                     14, {-9, 0, 0});
}
static void feather(Model& m, int colour) {
  m.ink(colour).tube({{{.35f, 1.56f, .05f}, .02f}, {{.46f, 1.78f, -.03f}, .055f}, {{.45f, 2.0f, -.2f}, .01f}}, 5);
}
static void goggles(Model& m, int glass) {
  for (float x : {-1.f, 1.f}) {
    // A ring lies flat by default while the lens is thin along z. Turning one by 66 and the other
    // by -24, 90 degrees apart, makes both face the same way, forward and slightly up.
    m.ink(Brass).ring({x * .12f, 1.64f, .37f}, .085f, .028f, 10, 4, {66, 0, 0});
    m.glow(glass).egg({x * .12f, 1.64f, .37f}, {.075f, .075f, .03f}, 8, {-24, 0, 0});
  }
}

MODEL(gear_knight) { circlet(m, Silver, 0x7FB8F0); }
MODEL(gear_paladin) {
  circlet(m, Brass, 0x7FB8F0);
  wings(m, 0xF6F4F0);
}
MODEL(gear_dragon_knight) {
  circlet(m, Brass, 0xF0644A);
  wings(m, 0xB4452F);
  horns(m, Brass, Ivory, .36f);
}
MODEL(gear_crusader) { circlet(m, 0xB4452F, 0xFFF2C8); }
MODEL(gear_judge) {
  circlet(m, Silver, 0xF0644A);
  // Without this the rays would glow in the colour of the gem.
  m.ink(Silver);
  rays(m, 5, .3f);
}
MODEL(gear_herald) {
  circlet(m, Brass, 0xFFF2C8);
  wings(m, 0xFFF6E0);
  halo(m, 0xFFE9A8, .4f);
}
MODEL(gear_fire_mage) { circlet(m, Brass, 0xFF8A4A); }
MODEL(gear_blaze_mage) {
  band(m, Brass);
  // One outline makes brim and crown: it runs out under the brim to .62, folds back to .36 and
  // climbs to the point.
  m.ink(0x9A3428, 0xD9583B, 1.5f, 2.1f)
      .lathe({0, 1.5f, -.02f}, {{.34f, .03f}, {.6f, -.02f}, {.62f, 0}, {.36f, .07f}, {.24f, .3f}, {0, .62f}}, 14,
             {-8, 0, 0});
}
MODEL(gear_fiend_master) {
  circlet(m, 0x3A2A30, 0xFF8A4A);
  horns(m, 0x3A2A30, 0xE0503A, .4f);
  // Set before the rays so that they shine.
  m.glow(0xFFA84E);
  rays(m, 3, .36f);
}
MODEL(gear_dark_priest) { circlet(m, 0x54467A, 0x8FE3C8); }
MODEL(gear_nether_priest) { mitre(m, 0x54467A, 0x8FE3C8); }
MODEL(gear_night_bishop) {
  mitre(m, 0x2E2740, 0xD9B8FF);
  wings(m, 0x6F4A9A);
  halo(m, 0xC4A4F4, .44f);
}
MODEL(gear_hunter) {
  band(m, 0x5B7F4E);
  feather(m, Ivory);
}
MODEL(gear_marksman) {
  cap(m, 0x4E7444, Hide);
  feather(m, 0xD9583B);
}
MODEL(gear_windwalker) {
  circlet(m, 0x7FAE50, 0xD6F1EE);
  wings(m, 0x9AD0C0);
  horns(m, 0x8A6448, Ivory, .32f);
}
MODEL(gear_arbalist) {
  band(m, Hide);
  goggles(m, 0xF8DE9A);
}
MODEL(gear_repeater) {
  cap(m, 0x6A5444, Brass);
  goggles(m, 0xF8DE9A);
}
MODEL(gear_thunder_master) {
  cap(m, 0x3A5580, Brass);
  goggles(m, 0xA9E4F4);
  m.glow(0xFFE97A);
  // The knots swing x from .36 to .52, back to .42 and out to .58, which gives the zigzag of a
  // bolt.
  for (float x : {-1.f, 1.f})
    m.tube({{{x * .36f, 1.6f, 0}, .04f},
            {{x * .52f, 1.78f, 0}, .04f},
            {{x * .42f, 1.82f, 0}, .035f},
            {{x * .58f, 2.04f, 0}, .006f}},
           4);
}
