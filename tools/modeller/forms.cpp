// The later forms of pets and of the stag, and the wolves' king: the first form in other colours, and adorned.
#include "monsters.h"
#include "sculpt.h"

using namespace sculpt;

namespace {

using Dye = std::function<Vec3(Vec3)>;

float lightness(Vec3 c) { return dot(c, {.3f, .55f, .15f}); }
float vividness(Vec3 c) { return std::max({c.x, c.y, c.z}) - std::min({c.x, c.y, c.z}); }

// What is vivid takes the new colours, the darker the more of `deep`. Bellies, bones and noses stay as they are.
Dye dyeOf(int deep, int pale) {
  return [=](Vec3 c) {
    const Vec3 dyed = mix(hex(deep), hex(pale), smooth(.4f, .85f, lightness(c)));
    const float belly = smooth(.8f, .9f, lightness(c)) * smooth(.32f, .2f, vividness(c));
    return mix(c, dyed, smooth(.2f, .3f, lightness(c)) * (1 - belly));
  };
}

// Makes the model `first`, dyed except for its eyes and what is drawn on it.
void dyed(Model& m, const std::string& first, const Dye& dye) {
  std::ranges::find(catalogue(), first, &Entry::name)->make(m);
  for (auto& [slot, colour] : m.inks) colour = dye(colour);
  for (Part& part : m.parts)
    for (Shape& shape : part.shapes)
      if (shape.ink == "paint" && !shape.flat && part.name != "Eyes")
        shape.paint = [dye, paint = shape.paint](Vec3 p) { return dye(paint(p)); };
  m.move();
}

struct Box {
  Vec3 lo{9, 9, 9}, hi{-9, -9, -9};
};
Box boxOf(const Part& part) {
  Box box;
  for (const Shape& shape : part.shapes)
    for (Vec3 p : shape.p) box = {low(box.lo, p), high(box.hi, p)};
  return box;
}

// Goes on with the part that is the head, and tells the place that floats over it and all that it wears.
Vec3 overHead(Model& m) {
  const Part& top = m.parts[m.find("Dummy_Head_Top")];
  m.cur = top.up;
  return {0, std::max(top.at.y, boxOf(m.parts[m.cur]).hi.y - .06f), top.at.z};
}

void gems(Model& m, int colour) {
  const Vec3 at = overHead(m);
  const float r = .2f / m.size;
  crystal(m.glow(colour), at + Up * (r * .35f), at + Up * (r * 1.35f), r * .24f);
  for (float x : Sides) star(m.glow(PaleGold), at + Vec3{x * r * .8f, r * .6f, 0}, r * .26f, Front, 4);
}

void halo(Model& m) {
  const float r = .2f / m.size;
  const Vec3 at = overHead(m) + Up * (r * .55f);
  m.glow(0xFFD65C).ring(at, r, r * .12f, 18, 5, {-14, 0, 0});
}

void wings(Model& m, int tip) {
  if (std::ranges::find(m.parts, "WingL", &Part::name) != m.parts.end()) return;
  const Box body = boxOf(m.parts[m.find("Body")]);
  const Vec3 root{body.hi.x * .4f, mix(body.lo.y, body.hi.y, .56f), mix(body.lo.z, body.hi.z, .3f)};
  featherWings(m, root, .56f / m.size, {0, 18, 22}, Snow, Cream, tip);
}

void newMoon(Model& m, Vec3 at) {
  std::vector<Model::Knot> sickle;
  for (int i = -3; i <= 3; i++)
    sickle.push_back({at + Vec3{std::sin(i * .66f), -std::cos(i * .66f), 0} * .16f, .058f - .017f * std::abs(i)});
  curl(m.glow(0xFFE27A), sickle);
  star(m, at + Up * .06f, .07f, Front, 4);
}

struct Line {
  std::string name, first;
  int deep, pale, gem;  // of the awakened form
  int holy;             // the deep colour of the holy form, which is otherwise white
};
const Line lines[] = {
    {"pet_fox", "pet_fox", 0xB8283C, 0xFF8A6A, 0xFFB04A, 0xF2D08A},
    {"pet_dragon", "pet_dragon", 0x2F4FB8, 0x8FD8FF, 0x8FE8FF, 0xF0B840},
    {"pet_grey_dragon", "pet_dragon", 0x3A3050, 0xC890F0, 0xD8A0FF, 0x9FB0E0},
    {"slime", "slime", 0x3A70D8, 0x8FD8FF, 0x8FE8FF, 0xF0A830},
    {"puffcap", "puffcap", 0x7A48C8, 0xD8B0FF, 0xD8A0FF, 0xF0C050},
    {"pet_chick", "pet_chick", 0xD84A2C, 0xFF9A5A, 0xFF7A5A, 0xF09AB0},
    {"pet_bunny", "pet_bunny", 0xD8508A, 0xFFB8D0, 0xFF9AC4, 0xF0C050},
    {"pet_hedgehog", "pet_hedgehog", 0x3F7F58, 0xC8E890, 0xA8F080, 0xF0B840},
    {"pet_owl", "pet_owl", 0x45489A, 0xB8C0FF, 0xA8B8FF, 0xE8D0A0},
    {"pet_panda", "pet_panda", 0xC4452F, 0xFFC060, 0xA8F080, 0xF0B840},
    {"pet_whale", "pet_whale", 0x1F98A0, 0xA8F4E0, 0x9FF4E8, 0xF8B8C8},
    {"pet_kirin", "pet_kirin", 0xC8383C, 0xFFC060, 0xFF7A5A, 0xA888E8},
    {"pet_phoenix", "pet_phoenix", 0x2F68D0, 0xA8F0FF, 0x8FE8FF, 0xF8C860},
    {"wolf", "wolf", 0x3A58A8, 0xB0D8FF, 0x8FE8FF, 0xDDD4C4},
    {"skeleton", "skeleton", 0x5A48A8, 0xC0B0FF, 0xA8F080, 0xF0B840},
};

const bool entered = [] {
  for (const Line& line : lines) {
    Enter(line.name + "_awakened", [&line](Model& m) {
      dyed(m, line.first, dyeOf(line.deep, line.pale));
      gems(m, line.gem);
    });
    Enter(line.name + "_holy", [&line](Model& m) {
      dyed(m, line.first, dyeOf(line.holy, Snow));
      halo(m);
      wings(m, line.holy);
    });
  }
  return true;
}();

}  // namespace

MODEL(pet_grey_dragon) { dyed(m, "pet_dragon", dyeOf(0x565C70, 0xC8CCD8)); }

MODEL(mount_stag_bells) {  // grey as the morning, with a silver bell
  dyed(m, "mount_stag", dyeOf(0x4A6A8C, 0xE4ECF4));
  const Vec3 neck = m.parts[m.find("Head")].at + Vec3{0, -.17f, -.06f};
  m.in("Body").ink(0x3A70D8).ring(neck, .19f, .035f, 14, 5, {38, 0, 0});
  bell(m, neck + Vec3{0, -.1f, .2f}, .1f);
}

MODEL(mount_stag_moon) {  // carries the new moon between its antlers
  dyed(m, "mount_stag", dyeOf(0x5A48A8, 0xE8DCFF));
  newMoon(m.in("Head"), m.parts[m.find("Dummy_Head_Top")].at + Vec3{0, .46f, -.06f});
}

MODEL(slime_blue) { dyed(m, "slime", dyeOf(0x3A8CD8, 0xB0E8FF)); }

MODEL(wolf_king) {  // silver, under the moon that it howls at
  dyed(m, "wolf", dyeOf(0xA8C4E8, Snow));
  newMoon(m, overHead(m) + Up * .2f);
  tuskOrClaw(m);
  howl(m);
}
