/*
 * Draws an upright figure, its cape and its hair onto a tree of named parts. torso yields a field
 * that is negative inside the body; person wraps skirt, chest, trim and belt round it, and mantle
 * marches through such a field to hang a cape clear of the back. person has to come before mantle,
 * because the cape hangs from its Body part. hair draws into the current part, meshing one field
 * per style with blob. Coordinates belong to the whole model, not to a part: y is up, +z is the
 * front, +x is side L.
 */
#include "people.h"
using namespace std;

// Negative inside. Depth counts 1.08 times, which makes the body flatter from front to back than
// it is wide. The .95 shrinks the result, because a distance measured level overstates the way to
// a slanted side.
static float dCone(Vec3 p, float r0, float y0, float r1, float y1) {
  float t = clamp((p.y - y0) / (y1 - y0));
  return max(hypot(p.x, p.z * 1.08f) - mix(r0, r1, t), max(y0 - p.y, p.y - y1)) * .95f;
}
Field torso(const Person& o) {
  float w = o.woman ? .9f : 1, y = o.skirt;
  return [=](Vec3 p) {
    // The radius grows as the hem drops: for a man .30 at .40, and .30 + .17 * .25 = .3425 at .23.
    // Taking .02 off swells the cone all round, so the hem's own level, and the trim .005 below
    // it, still lie inside; otherwise reach would find nothing to measure there.
    float flare = dCone(p, .30f + (.4f - y) * .25f + (w < 1 ? .02f : 0), y, w < 1 ? .165f : .19f, .74f) - .02f;
    return blend(flare, dEgg(p, {0, .82f, 0}, {.235f * w, .27f, .19f * w}), .08f);
  };
}

void person(Model& m, const Person& o) {
  float w = o.woman ? .93f : 1;
  Field f = torso(o);
  // The first part made becomes the root. A parent has to exist before its children, since part
  // looks it up by name and a miss makes a second root.
  m.part("Bip001");
  m.dummy("Dummy_Root", "Bip001", {});
  m.dummy("null_Bomb", "Bip001", {0, 0, 4});  // where a shot at nobody flies
  m.part("Hips", "Bip001", {0, .5f, 0});
  m.part("Body", "Hips", {0, .64f, 0});
  m.part("Head", "Body", {0, 1.06f, 0});
  m.part("Eyes", "Head", {0, 1.305f, .29f});
  Vec3 sh{.2f * w, .95f, 0}, el{.335f * w, .765f, -.015f}, ha{.39f * w, .6f, .06f};
  for (int k = 0; k < 2; k++) {
    string s = k ? "L" : "R";
    float x = k ? 1 : -1;
    Vec3 X{x, 1, 1};
    m.part("Arm" + s, "Body", sh * X);
    m.part("Hand" + s, "Arm" + s, el * X);
    m.part("Leg" + s, "Hips", {x * .115f, .47f, 0});
    m.part("Foot" + s, "Leg" + s, {x * .125f, .28f, -.01f});
  }
  // skirt and chest
  m.in("Hips").ink("coat", o.coat, .86f, o.skirt, .6f).loft(f, {}, o.skirt, .70f, 3, 14);
  m.ink("trim", o.trim).band(f, {}, o.skirt - .005f, o.skirt + .05f, .012f, 14);
  // Starts .04 below the top of the skirt in Hips, so the waist stays closed when Body turns; the
  // belt lies over the join.
  m.in("Body").ink("coat", o.coat, .9f, .7f, .95f).loft(f, {}, .66f, 1.07f, 4, 14);
  m.ink(o.belt).band(f, {}, .625f, .695f, .014f, 14);
  m.ink(0xE6B85C).box({0, .66f, .225f * w}, {.045f, .042f, .024f}, .012f);
  // Zero means no scarf, so pure black cannot be asked for; cuff works the same way.
  if (o.scarf) m.ink("scarf", o.scarf, .85f, .98f, 1.08f).ring({0, 1.045f, .005f}, .135f, .075f, 12, 5, {6, 0, 0});
  else m.ink("trim", o.trim).ring({0, 1.045f, .005f}, .125f, .05f, 12, 5, {8, 0, 0});
  for (int k = 0; k < 2; k++) {
    string s = k ? "L" : "R";
    float x = k ? 1 : -1;
    Vec3 X{x, 1, 1}, d = norm(ha - el);
    m.in("Arm" + s).ink("coat", o.coat, .92f, .75f, .95f).tube({{sh * X, .088f * w}, {el * X, .078f * w}}, 8);
    // Still in the coat ink: in changes the part and leaves the ink alone. The points are worked
    // out for side L and mirrored last, by X.
    m.in("Hand" + s).tube({{el * X, .079f * w}, {(el + d * .1f) * X, .078f * w}}, 8);
    (o.cuff ? m.ink(o.cuff) : m.ink("trim", o.trim))
        .tube({{(el + d * .1f) * X, .088f * w}, {(el + d * .165f) * X, .096f * w}}, 8, false);
    m.ink("skin", o.skin).egg((ha + d * .045f) * X, {.078f, .085f, .08f}, 8);
    m.egg((ha + d * .03f + Vec3{-.045f, 0, .055f}) * X, {.032f, .045f, .032f}, 6);
    m.in("Leg" + s).ink(o.pants).tube(
        {{Vec3{.11f, .47f, 0} * X, .105f * w}, {Vec3{.125f, .25f, -.005f} * X, .092f * w}}, 8, false);
    m.in("Foot" + s)
        .ink(o.boots)
        .tube({{Vec3{.125f, .27f, -.01f} * X, .092f}, {Vec3{.132f, .06f, -.01f} * X, .088f}}, 8, false);
    m.egg(Vec3{.138f, .07f, .045f} * X, {.09f, .078f, .145f}, 10);
    if (o.boot) m.ring(Vec3{.126f, .285f, -.01f} * X, .085f, .028f, 8, 4);
  }
  // head
  Vec3 c{0, 1.34f, .01f};
  m.in("Head").ink("skin", o.skin, .94f, 1.05f, 1.25f).egg(c, {.315f, .3f, .3f}, 16);
  // Marks drawn into Eyes have to land on the skin of Head. Eyes holds no solid of its own, so
  // without the canvas their casts would find nothing to hit.
  m.canvas = m.find("Head");
  for (float x : {-1.f, 1.f}) {
    Vec3 from{x * .125f, 1.305f, 1}, d{0, 0, -1};
    m.ink("blush", 0xF0A587).spot({x * .205f, 1.215f, 1}, d, .05f, .03f, .003f, 8);
    // A man's brow slants down to the nose: for x = 1 the lower edge is at -.01 - .009 = -.019 on
    // the inner end and -.001 on the outer, and x = -1 swaps them.
    if (o.woman)
      m.ink(o.brow).decal({x * .125f, 1.425f, 1}, d,
                          {{-.04f, -.006f}, {0, .006f}, {.04f, -.006f}, {.036f, .006f}, {0, .018f}, {-.036f, .006f}},
                          .004f);
    else
      m.ink(o.brow).decal({x * .125f, 1.42f, 1}, d,
                          {{-.052f, -.01f - x * .009f},
                           {.052f, -.01f + x * .009f},
                           {.05f, .012f + x * .009f},
                           {-.05f, .012f - x * .009f}},
                          .004f);
    m.in("Eyes").ink(0x3A2722).spot(from, d, .045f, .072f, .004f, 12);
    if (o.woman)
      m.decal(from, d, {{x * .02f, .062f}, {x * .075f, .05f}, {x * .062f, .025f}, {x * .035f, .03f}}, .0035f);
    // Marks leave no field behind, so they are cast onto the bare head and only the lift stacks
    // them: .004 for the dark, .0065 for the colour, .0085 for the glints.
    m.ink("eyes", o.eye).spot(from + Vec3{0, -.028f, 0}, d, .033f, .037f, .0065f, 10);
    // Not mirrored: both eyes catch the light on the same side.
    m.ink(0xFFFFFF).spot(from + Vec3{-.014f, .03f, 0}, d, .017f, .021f, .0085f, 7);
    m.spot(from + Vec3{.016f, -.03f, 0}, d, .008f, .01f, .0085f, 5);
    // Back to Head, or the blush and brow of the second pass would end up in Eyes.
    m.in("Head");
  }
  m.ink(0xA5553F).decal(
      {0, 1.178f, 1}, {0, 0, -1},
      {{-.05f, .012f}, {-.022f, -.008f}, {.022f, -.008f}, {.05f, .012f}, {.022f, .008f}, {-.022f, .008f}}, .004f);
  m.canvas = -1;
  // where things are fastened
  m.dummy("Dummy_Head", "Head", c);
  m.dummy("Dummy_Eye", "Head", {0, 1.305f, .32f});
  m.dummy("Dummy_Head_Top", "Head", {0, 1.66f, -.01f});
  m.dummy("Dummy_Head_Middle", "Head", {0, 1.45f, .01f});
  m.dummy("Dummy_Head_Bottom", "Head", {0, 1.1f, .2f});
  Vec3 grip = ha + norm(ha - el) * .05f + Vec3{0, 0, .02f};
  m.dummy("Dummy_WeaponR", "HandR", grip * Vec3{-1, 1, 1}, {72, 0, 0});
  m.dummy("Dummy_WeaponL", "HandL", grip, {72, 0, 0});
  m.dummy("Dummy_Hit", "Body", {0, .85f, 0});
  m.dummy("Dummy_Mount", "Hips", {0, .42f, 0});
  m.dummy("Dummy_ChiBang", "Body", {0, .92f, -.2f});
  m.dummy("Dummy_Dun", "Body", {0, .84f, -.27f}, {0, 180, 0});             // the shield on the back
  m.dummy("Dummy_Prop_RWeapon", "Bip001", {-.5f, .05f, .1f}, {90, 0, 0});  // what falls down with its owner
  m.dummy("Dummy_Prop_LWeapon", "Bip001", {.5f, .05f, .1f}, {90, 0, 0});
  m.lag = {{"HandR", .03f}, {"HandL", .03f}, {"Head", .03f}, {"Cape", .09f},
           {"FootR", .02f}, {"FootL", .02f}, {"Tail", .08f}};
}

void mantle(Model& m, int colour, int hem, float y0, float wide) {
  m.part("Cape", "Body", {0, 1.02f, -.12f});
  // The cape is shaped over the default torso, whoever wears it.
  Person p;
  Field t = torso(p);
  auto f = [=](float low, float top, float lift) {
    return [=](float u, float v) {
      float y = mix(low, top, v), k = 1.04f - y, a = (u - .5f) * Pi * (1.06f - .1f * k);
      Vec3 d{sin(a), 0, -cos(a)}, o{0, y, 0};
      float r = .05f;
      while (r < 1 && t(o + d * r) < 0) r += .004f;
      // k is the drop below the neck, so spread and folds start from nothing there. Over the nine
      // columns of the sheet the fold runs 0, -.38, .71, -.92, 1 from edge to middle, then back.
      float flare = .05f + .14f * k * wide + .022f * cos((u - .5f) * Pi * 7) * k * 1.5f;
      // The torso narrows under the neck; the .2 holds the cape out over the shoulders there.
      return o + d * (max(r, .2f) + flare + lift);
    };
  };
  m.ink("cape", colour, .8f, y0, .9f).sheet(8, 4, f(y0 + .045f, 1.04f, 0), .022f);
  m.ink(hem).sheet(8, 1, f(y0, y0 + .05f, .002f), .03f);
}

void hair(Model& m, int style, int colour, string slot) {
  Vec3 c{0, 1.34f, .01f};
  m.ink(slot, colour, .82f, 1.15f, 1.62f);
  // An egg larger than the head, with the face scooped out of it by a negated egg and the bottom
  // cut level at low.
  auto cap = [=](Vec3 q, float low) {
    float d = dEgg(q, c + Vec3{0, .045f, -.035f}, {.355f, .335f, .345f});
    d = max(d, -dEgg(q, c + Vec3{0, -.14f, .33f}, {.29f, .29f, .33f}));
    return max(d, low - q.y);
  };
  // Four locks from crown to forehead, uneven: the last, i = 2, comes down to y 1.427, while the
  // others end at 1.475.
  auto fringe = [=](Vec3 q, float d, float k) {
    for (int i = -1; i <= 2; i++)
      d = blend(
          d,
          dRod(q, {i * .1f - .06f, 1.62f - .01f * i * i, .1f},
               {(i * .135f - .02f) * k, 1.475f + .012f * (i & 1) - .012f * i * i, .315f - .028f * i * i}, .12f, .03f),
          .025f);
    return d;
  };
  auto tuft = [=](Vec3 q, float d) {
    return blend(d, dRod(q, {0, 1.66f, -.05f}, {.1f, 1.77f, -.08f}, .07f, .012f), .05f);
  };
  // A style has to fit this box, tails included: blob leaves the mesh open where the field runs
  // out of its grid.
  Vec3 lo{-.65f, .55f, -.8f}, hi{.65f, 1.95f, .5f};
  Field f;
  switch (style) {
    case 1:
      f = [=](Vec3 q) {
        return blend(tuft(q, fringe(q, cap(q, 1.16f), 1)), dRod(q, {0, 1.22f, -.2f}, {0, 1.08f, -.2f}, .2f, .09f),
                     .08f);
      };
      break;  // short, one tuft
    case 2:
      f = [=](Vec3 q) {
        float d = fringe(q, cap(q, 1.16f), 1);
        for (int i = 0; i < 7; i++) {
          // Angles from -2.7 to 2.7 with 0 at the back, which leaves the gap over the face.
          float a = i * .9f - 2.7f;
          Vec3 o{sin(a) * .2f, 1.5f + .1f * cos(i * 2.f), -.06f - cos(a) * .17f};
          Vec3 e = norm(Vec3{sin(a) * .8f, .75f + .25f * (i & 1), -cos(a) * .6f - .2f});
          d = blend(d, dRod(q, o, o + e * .34f, .14f, .01f), .04f);
        }
        return d;
      };
      break;  // spiky
    case 3:
      f = [=](Vec3 q) {
        float d = fringe(q, cap(q, 1.2f), 1.05f);
        d = blend(d, dRod(q, {0, 1.32f, -.24f}, {0, .84f, -.27f}, .25f, .1f), .1f);
        for (float x : {-1.f, 1.f})
          d = blend(d, dRod(q, {x * .29f, 1.36f, .06f}, {x * .27f, 1.0f, .1f}, .075f, .025f), .05f);
        return d;
      };
      break;  // long
    case 4:
      f = [=](Vec3 q) {
        float d = fringe(q, cap(q, 1.2f), 1);
        // min keeps a sharp crease round the knot, where blend would melt it into the head.
        d = min(d, dBall(q, {0, 1.56f, -.36f}, .085f));
        d = blend(d,
                  blend(dRod(q, {0, 1.58f, -.42f}, {0, 1.3f, -.56f}, .09f, .12f),
                        dRod(q, {0, 1.3f, -.56f}, {.02f, .95f, -.5f}, .12f, .02f), .06f),
                  .03f);
        return d;
      };
      break;  // pony tail
    case 5:
      f = [=](Vec3 q) {
        float d = fringe(q, cap(q, 1.1f), 1.05f);
        // The wider egg would close over the face, so it gets a scoop of its own.
        d = blend(d,
                  max(dEgg(q, {0, 1.25f, -.06f}, {.37f, .26f, .31f}),
                      max(1.09f - q.y, -dEgg(q, c + Vec3{0, -.12f, .36f}, {.27f, .34f, .36f}))),
                  .05f);
        return d;
      };
      break;  // bob
    case 6:
      f = [=](Vec3 q) {
        float d = fringe(q, cap(q, 1.18f), 1);
        for (float x : {-1.f, 1.f}) {
          d = min(d, dBall(q, {x * .35f, 1.42f, -.12f}, .075f));
          d = blend(d, dRod(q, {x * .4f, 1.4f, -.12f}, {x * .47f, 1.12f, -.06f}, .085f, .1f), .03f);
          d = blend(d, dRod(q, {x * .47f, 1.12f, -.06f}, {x * .43f, .88f, -.02f}, .1f, .02f), .04f);
        }
        return d;
      };
      break;  // two tails
    case 7:
      f = [=](Vec3 q) {
        float d = cap(q, 1.18f);
        for (int i = -2; i <= 2; i++)
          d = blend(d,
                    dRod(q, {i * .07f, 1.64f, -.05f}, {i * .14f + .03f, 1.56f - .02f * i * i, .27f - .02f * i * i}, .1f,
                         .06f),
                    .04f);
        return blend(d, dRod(q, {0, 1.22f, -.2f}, {0, 1.08f, -.2f}, .2f, .09f), .08f);
      };
      break;  // combed back
    default:
      f = [=](Vec3 q) {
        float d = fringe(q, cap(q, 1.18f), 1);
        return blend(d, dBall(q, {0, 1.72f, -.1f}, .14f), .02f);
      };  // bun
  }
  m.blob(style == 1 || style == 7 ? 360 : 430, lo, hi, f, .024f);
}
