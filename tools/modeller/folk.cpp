// Seven townspeople, ready as they are.
#include "people.h"
using namespace std;
// Builds each townsperson from a Person, which person turns into a body, and then dresses it with
// hair, headgear and tools. Calls to m.in choose the part that the next shapes belong to, and the
// ink or paint set last colours them, so the order of lines matters. person has to come first,
// since the tools are placed by the hand's weapon point. done comes after the shapes and adds the
// clips; guard and envoy then change two of those.
static void beard(Model& m, int c, float big) {  // jaw and moustache; the mouth stays free
  // Shades the colour by height, from .8 of its brightness at y = .9 and below to 1.08 at 1.25 and
  // above. The moustache further down uses it too.
  m.in("Head").paint([=](Vec3 p) { return hex(c) * mix(.8f, 1.08f, smooth(.9f, 1.25f, p.y)); });
  // q folds x to its positive side, so the one rod from jaw to ear appears on both cheeks. big
  // widens the chin and lengthens the beard: its tip is at 1 - .13 * big, about .85 for 1.15, and
  // must stay above the box's floor at .6.
  m.blob(
      130, {-.45f, .6f, -.1f}, {.45f, 1.4f, .6f},
      [=](Vec3 p) {
        Vec3 q{fabs(p.x), p.y, p.z};
        float d = blend(dEgg(p, {0, 1.06f - .03f * big, .21f}, {.17f * big, .1f * big, .12f}),
                        dRod(p, {0, 1.04f, .22f}, {0, 1.0f - .13f * big, .22f}, .1f * big, .02f), .05f);
        return blend(d, dRod(q, {.14f, 1.08f, .2f}, {.3f, 1.25f, .05f}, .07f, .045f), .06f);
      },
      .028f);
  for (float x : {-1.f, 1.f})
    m.tube({{{x * .012f, 1.212f, .302f}, .024f}, {{x * .08f, 1.206f, .3f}, .032f}, {{x * .17f, 1.175f, .265f}, .01f}},
           5);
}
// p must be the Person the body was made from, or the cloth will not follow it. Skirt and bib are
// separate, so each moves with its own part. The pocket lies at .034, above the skirt's .02. Hips
// is left as the current part.
static void apron(Model& m, const Person& p, int c) {
  Field f = torso(p);
  m.in("Hips").ink(c).patch(f, {}, -52, 52, .43f, .64f, .02f, 6, 2);
  m.in("Body").ink(c).patch(f, {}, -38, 38, .68f, .93f, .016f, 5, 2);
  m.in("Hips").ink(c, c, 0, 1).patch(f, {}, -18, 18, .5f, .57f, .034f, 2, 1);
}
static void done(Model& m) {
  walkClips(m);
  m.clips.push_back({"talk",
                     1.8f,
                     true,
                     {{0, "ArmR 10 0 8; HandR 40 0 0; Head 0 0 0; Body 0 0 0"},
                      {.35f, "ArmR 48 0 22; HandR 62 0 0; Head 5 6 4; Body 3 6 0"},
                      {.7f, "ArmR 40 0 34; HandR 40 0 0; Head -4 4 0"},
                      {1.1f, "ArmR 50 0 18; HandR 66 0 0; Head 6 -4 -3; Body 2 -3 0"}},
                     "ArmL 4 0 6; HandL 20 0 0"});
}

MODEL(mayor) {
  Person p{.coat = 0x9A6B40, .trim = 0xE8D9B8, .boots = 0x4A3830, .brow = 0x8C8079};
  person(m, p);
  m.in("Head");
  hair(m, 1, 0x9A8F88, "grey");
  beard(m, 0xB8ADA4, .9f);
  m.in("Head")
      .ink(0x8A5C36, 0x9E6E42, 1.5f, 1.9f)
      .lathe({0, 1.5f, -.02f},
             {{.35f, 0}, {.6f, .06f}, {.62f, .09f}, {.38f, .06f}, {.33f, .3f}, {.24f, .4f}, {0, .36f}}, 16, {-7, 0, 0});
  // Shares the hat's tilt of -7, so the band runs level with the brim. At this height the crown is
  // about .374 wide, and a ring of .365 with a thickness of .035 stands out from it.
  m.ink(0xA8402F).ring({0, 1.59f, -.03f}, .365f, .035f, 16, 4, {-7, 0, 0});
  m.ink(0xF2E6CC).tube({{{.33f, 1.6f, .05f}, .025f}, {{.48f, 1.86f, -.06f}, .045f}, {{.46f, 2.08f, -.25f}, .012f}}, 5);
  m.in("Body").ink(0xE0AE52).ring({0, .9f, .02f}, .2f, .014f, 12, 4, {42, 0, 0});
  m.egg({0, .76f, .24f}, {.045f, .045f, .02f}, 7);
  done(m);
}
MODEL(baker) {
  Person p{.coat = 0xC98A3C, .trim = 0xF1E2C2, .brow = 0x8A4E2C, .woman = true, .skirt = .34f};
  person(m, p);
  apron(m, p, 0xF6EBD6);
  m.in("Head");
  hair(m, 8, 0xB0643A);
  m.ink(0xFFF8EA).lathe({0, 1.6f, -.06f}, {{.3f, 0}, {.31f, .05f}, {.36f, .14f}, {.3f, .24f}, {0, .27f}}, 12,
                        {-10, 0, 0});
  done(m);
}
MODEL(smith) {
  Person p{.coat = 0x4F7A58, .trim = 0xE8D9B8, .skin = 0xE4AF86, .brow = 0x3E3432};
  person(m, p);
  apron(m, p, 0x7A4E34);
  m.in("Head");
  hair(m, 7, 0x4A3A34);
  beard(m, 0x4A3A34, 1.15f);
  // The hammer is built around the weapon point but belongs to HandR, so turns of Dummy_WeaponR in
  // a clip do not move it.
  Vec3 g = m.parts[m.find("Dummy_WeaponR")].at;
  m.in("HandR").ink(0x8A6040).tube({{g + Vec3{0, -.02f, -.1f}, .024f}, {g + Vec3{0, .12f, .34f}, .024f}}, 6);
  m.ink(0x8A93A0).box(g + Vec3{0, .13f, .36f}, {.07f, .12f, .07f}, .02f, {-18, 0, 0});
  done(m);
}
MODEL(guard) {
  Person p{.coat = 0xA8483A, .trim = 0xE6C98C, .brow = 0x3E3432};
  person(m, p);
  Field f = torso(p);
  m.in("Body").ink(0x8797A8, 0xC6D2DC, .7f, .98f).band(f, {}, .72f, .97f, .024f, 14);
  m.in("Head");
  hair(m, 1, 0x3E3432);
  m.ink(0x8797A8, 0xC6D2DC, 1.5f, 1.8f)
      .lathe({0, 1.46f, -.02f},
             {{.36f, 0}, {.49f, -.02f}, {.5f, .01f}, {.385f, .05f}, {.33f, .24f}, {.18f, .36f}, {0, .4f}}, 14,
             {-5, 0, 0});
  m.ink(0xC9513A).egg({0, 1.87f, -.05f}, {.07f, .09f, .1f}, 7);
  Vec3 g = m.parts[m.find("Dummy_WeaponR")].at;
  // Tilts the spear forward by 72 degrees: at(1.0f) lies about .31 above the grip and .95 ahead.
  // The lathes below repeat the 72 by hand, so change them together.
  Quat q = about({1, 0, 0}, 72);
  auto at = [&](float y) { return g + q * Vec3{0, y, 0}; };
  m.in("HandR").ink(0x8A6040).tube({{at(-.7f), .024f}, {at(1.0f), .024f}}, 6);
  m.ink(0xDCE4EA).lathe(at(.98f), {{.03f, 0}, {.07f, .06f}, {0, .3f}}, 4, {72, 0, 0});
  m.ink(0xC9513A).lathe(at(.9f), {{.05f, 0}, {.05f, .05f}, {.02f, .08f}}, 6, {72, 0, 0});
  done(m);
  // Has to follow done, because the clips do not exist before it. The fighting clips keep their
  // own base.
  for (auto& c : m.clips)
    if (c.name == "std" || c.name == "talk") c.base = "ArmR 14 0 14; HandR 60 0 0; ArmL 0 0 4; HandL 10 0 0";
}
MODEL(envoy) {  // in the colours of both camps, with the pennants of both on his staff
  constexpr int Red = 0xB8402F, Blue = 0x3F78B8, Gold = 0xE0AE52;
  Person p{.coat = 0xF1E6CE, .trim = Gold, .eye = 0x4F7FA0, .brow = 0xB08440, .skirt = .3f};
  person(m, p);
  const Field f = torso(p);
  // Each half is 54 degrees wide, from -56 to -2 and from 2 to 56, which leaves a gap of 4 down
  // the middle.
  for (const auto& [from, colour] : {pair{-56.f, Red}, pair{2.f, Blue}}) {
    m.in("Body").ink(colour).patch(f, {}, from, from + 54, .7f, .96f, .016f, 4, 2);
    m.in("Hips").ink(colour).patch(f, {}, from, from + 54, .36f, .62f, .02f, 4, 2);
  }
  m.in("Head");
  hair(m, 7, 0xD8A850);
  m.ink(0x2F5C98, Blue, 1.6f, 1.85f).egg({-.04f, 1.7f, -.05f}, {.42f, .15f, .4f}, 14, {-8, 0, 10});
  m.ink(Gold).egg({.24f, 1.72f, .24f}, {.05f, .05f, .04f}, 7);
  m.ink(Red).tube({{{.26f, 1.74f, .2f}, .03f}, {{.42f, 1.96f, .04f}, .06f}, {{.42f, 2.06f, -.24f}, .014f}}, 5);
  const Vec3 grip = m.parts[m.find("Dummy_WeaponR")].at;
  // Moves the drawing to the grip and tilts it, so the staff and its pennants can be written
  // upright around zero. m.move() below ends this.
  m.in("HandR").move(grip, {72, 0, 0});
  m.ink(0x8A6040).tube({{{0, -.7f, 0}, .024f}, {{0, 1.3f, 0}, .024f}}, 6);
  m.ink(Gold).egg({0, 1.34f, 0}, {.055f, .055f, .055f}, 7);
  for (const auto& [top, colour] : {pair{1.27f, Red}, pair{1.03f, Blue}})
    m.ink(colour).prism({{0, top}, {-.46f, top - .11f}, {0, top - .22f}}, -.012f, .012f);
  m.move();
  done(m);
  for (auto& c : m.clips)
    if (c.name == "std" || c.name == "talk") c.base = "ArmR 8 36 8; HandR 52 0 0; ArmL 0 0 4; HandL 10 0 0";
}
MODEL(healer) {
  Person p{.coat = 0xE9DFC8,
           .trim = 0x7FAE8C,
           .eye = 0x5F8F6A,
           .brow = 0x8C8079,
           .belt = 0x7FAE8C,
           .woman = true,
           .skirt = .22f};
  person(m, p);
  m.in("Head");
  hair(m, 3, 0xCFC6C0);
  m.ink(0x7FAE50);
  // Climbs from y = 1.46 to 1.62 while going back from z = .16 to -.04; the sine keeps the leaves
  // out of a straight line.
  for (int i = 0; i < 5; i++)
    m.egg({.26f + .03f * sin(i * 2.f), 1.52f + .04f * i - .06f, .16f - .05f * i}, {.05f, .03f, .05f}, 5);
  m.ink(0xFFF6E6).egg({.3f, 1.56f, .14f}, {.07f, .05f, .07f}, 6);
  m.in("Body").ink(0x9A6B40).egg({.23f, .6f, .1f}, {.08f, .1f, .07f}, 7);
  done(m);
}
MODEL(child) {
  // Only the size makes the child small; the coordinates below are on the same scale as for the
  // grown-ups.
  m.size = .74f;
  Person p{.coat = 0xE0A146, .trim = 0xFFF1D8, .pants = 0x5E7F9A, .scarf = 0x5E8FA0};
  person(m, p);
  m.in("Head");
  hair(m, 2, 0x8C5A3A);
  m.in("Body").ink(0x9A6B40).box({0, .84f, -.26f}, {.15f, .15f, .08f}, .04f);
  m.ink(0x5B3A28).box({0, .88f, -.345f}, {.12f, .06f, .015f}, .01f);
  done(m);
}
