// The world and its figures, drawn into pictures: look at them after changes. The tests check colours at a few points.
#include "engine/core/object.h"
#include "engine/draw/camera.h"
#include "engine/draw/debug_lines.h"
#include "engine/draw/draw_pass.h"
#include "engine/draw/gpu.h"
#include "engine/world/animator.h"
#include "engine/world/fading.h"
#include "engine/world/figure.h"
#include "engine/world/look.h"
#include "engine/world/model.h"
#include "engine/world/particles.h"
#include "engine/world/scenery.h"
#include "picture_file.h"

namespace {
// Turned by 135 degrees, the z axis becomes (0.7071, 0, -0.7071), which is the way the camera
// looks, level with the ground. kRight stands at a right angle to it.
const Vector3 kForward = Quaternion::Euler(0, 135, 0) * Vector3(0, 0, 1), kRight(-0.7071f, 0, -0.7071f);

// Each frame moves time on by a thirtieth of a second whether it is drawn or not, so poses and
// particles advance without the cost of a picture.
void DrawFrames(int count) {  // only the last one is drawn
  for (int i = 1; i <= count; ++i) {
    Window::drawing = i == count;
    Window::Frame(1.0 / 30);
  }
}
Ptr<Figure> Stand(const char* outfit, const Vector3& place, float yaw, const char* clip = "std", float time = 0) {
  auto figure = Figure::Dress(outfit, nullptr);
  figure->object->SetPosition(place);
  figure->object->SetEuler({0, yaw, 0});
  // A figure without an animator just stands. The others start their clip at a given time, so that
  // the pose in the picture is a chosen one.
  if (auto animator = figure->object->Get<Animator>()) animator->Play(clip, 0, time);
  return figure;
}

// A zone as the game's camera shows it.
struct Zone {
  Ptr<Camera> camera;
  Shared<Texture> picture;
  Vector3 start;
  // Without a window this returns early and camera stays null, which is what the tests ask about
  // before they skip.
  explicit Zone(const char* name) {
    Resource::AddShippedContent();
    if (!Window::Open({.offScreen = true})) return;
    auto scenery = Object::Make("Scenery")->Add<Scenery>();
    scenery->SetZone(name);
    camera = Object::Make("Camera")->Add<Camera>();
    camera->clear = Clear::Sky;
    camera->fieldOfView = 36;
    camera->near = 0.5f;
    camera->far = 160;
    start = scenery->start;
    At(start, 11.2f, 9.4f, 1.1f, 0.7f);
  }
  void At(const Vector3& hero, float back, float high, float ahead, float up) {
    camera->object->SetPosition(hero - kForward * back + Vector3(0, high, 0));
    camera->object->LookAt(hero + kForward * ahead + Vector3(0, up, 0));
  }
  // The texture's rows count from the bottom, the tests' from the top: in a picture 720 high, 420
  // becomes 299. A picture has to be saved and stored here before the first call.
  Color Pixel(int x, int y) { return picture->Pixel(x, picture->Height() - 1 - y); }
};
}  // namespace

TEST(Pictures, Town) {
  Zone zone("Town");
  if (!zone.camera) GTEST_SKIP() << "nothing can be drawn here";
  Stand("hero_1", {}, 135);
  Stand("mayor", kForward * 3 + kRight * 3.4f, 200);
  Stand("hero_4", kForward * 4 - kRight * 3, 30, "astd", 0.4f);
  Stand("guard", kForward * 9 + kRight * 2, 320);
  Stand("child", kForward * 9 - kRight * 2, 300, "run", 0.3f);
  Stand("pet_fox", kForward * 8.6f - kRight * 2.8f, 300);
  Stand("rider_1", kForward * 6.5f + kRight * 5, 250);
  DrawFrames(2);
  zone.picture = SavePicture("town");
  // The count belongs to what was just drawn, so it has to be read before the next view is drawn.
  EXPECT_LE(gpu::Drawn().calls, 45);
  EXPECT_GT(zone.Pixel(640, 420).r, zone.Pixel(640, 420).g * 1.5f);  // the hero's cape
  Color grass = zone.Pixel(100, 600);
  EXPECT_GT(grass.g, grass.r);
  EXPECT_GT(grass.g, grass.b * 1.5f);
  EXPECT_GT(grass.g, 0.6f);  // in the sun, in the first picture, too
  zone.At({}, 11.6f, 5.3f, 1.2f, 1.25f);
  zone.camera->fieldOfView = 42;
  DrawFrames(1);
  SavePicture("town_low");
  Quality::Settings().shadows = Shadows::Spots;
  DrawFrames(1);
  SavePicture("town_spots");
}
TEST(Pictures, TreesAndGiantsFadeInFrontOfTheHero) {
  Zone zone("Wood");
  if (!zone.camera) GTEST_SKIP() << "nothing can be drawn here";
  const Vector3 hidden = Vector3(0.89f, 0, -1.43f) + kForward * 4;  // behind a lilac tree
  Stand("hero_1", hidden, 135);
  zone.At(hidden, 9.3f, 7.3f, 0, 0.6f);
  // Counts the clearly red pixels in a square of 10 by 10 where the cape should be. More than 30
  // of 100 will do, because the faded tree still covers some of them.
  auto seesTheCape = [&](const char* name) {
    DrawFrames(2);
    zone.picture = SavePicture(name);
    int red = 0;  // what hides it is still there, as a grid of points
    for (int i = 0; i < 100; ++i) {
      const Color pixel = zone.Pixel(635 + i % 10, 355 + i / 10);
      red += pixel.r > pixel.g * 1.5f && pixel.r > pixel.b * 1.5f;
    }
    return red > 30;
  };
  EXPECT_FALSE(seesTheCape("behind_a_tree"));
  // A point 0.8 above the hero's feet. Until it is set the tree stays solid, as the first check
  // shows.
  Look::World().watched = hidden + Vector3(0, 0.8f, 0);
  EXPECT_TRUE(seesTheCape("through_a_tree"));
  // kForward points away from the camera, so going back by 2 puts the giant between it and the
  // hero.
  Stand("treant", hidden - kForward * 2, 315);
  EXPECT_TRUE(seesTheCape("through_a_giant"));
  // Look::World() is shared and outlives the test, so the point must go or things would fade in
  // later pictures as well.
  Look::World().watched.reset();
}
TEST(Fading, GiantsFadeWhereTheyLeanNotWhereTheyStand) {
  Resource::AddShippedContent();
  const auto giant = Resource::Load<Model>("Models/treant");
  Look look = Look::Day();
  look.watched = {0, 0.8f, 0};
  const DrawPass pass{.look = &look, .eye = {0, 7, -10}, .right = {1, 0, 0}, .up = {0, 1, 0}, .forward = {0, 0, 1}};
  // place stays upright in each call and only the parts lean, so the answer has to come from them.
  // A turn of 50 degrees about z moves a point 4 high by -4 * 0.77 = -3.1 in x, from 3.2 to about
  // 0.1, in front of the hero. -50 moves it away.
  const auto fades = [&](float degrees) {
    const Matrix place = Matrix::Place({3.2f, 0, -2}, {}, {1, 1, 1});
    const Matrix leaning = Matrix::Place({3.2f, 0, -2}, Quaternion::Axis({0, 0, 1}, degrees), {1, 1, 1});
    return Fading(0.6f).Now(pass, *giant, place, giant->PartsAtRest(leaning)) > 0;
  };
  EXPECT_FALSE(fades(0));
  EXPECT_TRUE(fades(50));  // its crown is before the hero
  EXPECT_FALSE(fades(-50));
}
TEST(Pictures, TreesBesideTheHeroDontBlockTheView) {
  Zone zone("Field");
  if (!zone.camera) GTEST_SKIP() << "nothing can be drawn here";
  const Vector3 shore(18.9f, 0, -18);  // seen through a gap between pines
  Stand("hero_1", shore, 135);
  zone.At(shore, 9.3f, 7.3f, 0, 0.8f);
  // The square lies where the pond can show, not on the hero. More than half of its 100 pixels
  // must be blue, and that is expected only once a point is watched and the pines give way.
  const auto seesThePond = [&](const char* name) {
    DrawFrames(2);
    zone.picture = SavePicture(name);
    int blue = 0;
    for (int i = 0; i < 100; ++i) {
      const Color pixel = zone.Pixel(695 + i % 10, 495 + i / 10);
      blue += pixel.b > pixel.r * 1.3f;
    }
    return blue > 50;
  };
  EXPECT_FALSE(seesThePond("among_pines"));
  Look::World().watched = shore + Vector3(0, 0.8f, 0);
  EXPECT_TRUE(seesThePond("past_pines"));
  Look::World().watched.reset();
}
TEST(Pictures, Cave) {
  Zone zone("Cave");
  if (!zone.camera) GTEST_SKIP() << "nothing can be drawn here";
  Stand("hero_8", zone.start, 135, "atk1", 0.42f);
  Stand("king_slime", zone.start + kForward * 5, 315);
  Stand("skeleton", zone.start + kForward * 3 + kRight * 3, 260);
  zone.camera->object->Add<Bloom>()->threshhold = 0.5f;
  DrawFrames(2);
  SavePicture("cave");
}
TEST(Pictures, Field) {
  Zone zone("Field");
  if (!zone.camera) GTEST_SKIP() << "nothing can be drawn here";
  Stand("hero_5", zone.start, 135, "atk2", 0.3f);
  Stand("boar", zone.start + kForward * 4, 315, "run", 0.2f);
  Stand("puffcap", zone.start + kForward * 5 + kRight * 3, 315);
  auto fire = Object::Make("Fire")->Add<ParticleSystem>();
  fire->object->SetPosition(zone.start + kForward * 4 - kRight * 3 + Vector3(0, 0.1f, 0));
  fire->object->SetEuler({270, 0, 0});
  fire->rate = 40;
  fire->life = {0.5f, 0.9f};
  fire->speed = {0.8f, 1.8f};
  fire->size = {0.15f, 0.4f};
  fire->radius = 0.25f;
  fire->angle = 12;
  fire->colour = Color::Hex(0xC04818);
  fire->colour2 = Color::Hex(0xE09030);
  fire->colours = {{1, 1, 1, 0}, {1, 1, 1, 1}, {1, 0.5f, 0.3f, 0}};
  std::vector<std::uint8_t> dot;
  for (int i = 0; i < 32 * 32; ++i) {
    // The centre lies between pixels, at 15.5. A pixel next to it is 0.044 away and gets 255 *
    // 0.956^1.5 = 238. The corners are 1.37 away, where max keeps pow from a negative base, which
    // would give no number.
    float far = std::hypot(static_cast<float>(i % 32) - 15.5f, static_cast<float>(i / 32) - 15.5f) / 16;
    auto light = static_cast<std::uint8_t>(255 * std::pow(std::max(0.0f, 1 - far), 1.5f));
    dot.insert(dot.end(), {255, 255, 255, light});
  }
  fire->OwnMaterial()->SetMainTexture(Texture::Make(32, 32, std::move(dot)));
  // Thirty frames make one second, longer than the longest life of 0.9, so the fire has reached
  // its full size: at most about 40 * 0.9 = 36 particles.
  DrawFrames(30);
  SavePicture("field");
}

// What the game does to figures through their materials, each on its own.
TEST(Pictures, Figures) {
  Resource::AddShippedContent();
  if (!Window::Open({.width = 1280, .height = 480, .offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  auto camera = Object::Make("Camera")->Add<Camera>();
  camera->object->SetPosition({0, 1.6f, -9});
  camera->object->LookAt({0, 0.9f, 0});
  camera->fieldOfView = 18;
  camera->background = Color::Hex(0x5A3E2C);
  auto show = [](float x, std::initializer_list<std::pair<const char*, float>> inputs, const char* shader = nullptr) {
    auto figure = Stand("hero_1", {x, 0, 0}, 160);
    for (auto& renderer : figure->object->AllBelow<Renderer>())
      for (auto& material : renderer->Materials()) {
        // The shader is changed first, so that the values are set on the one that will draw.
        if (shader) material->SetShader(shader);
        for (auto& [name, value] : inputs) material->Set(name, value);
        material->Set("_hitcolor", Color{1, 0.5f, 0.5f, 1});
      }
  };
  show(-3, {{"_Cutoff", 0.5f}, {"_hitglow", 1}});
  show(-2, {{"_hitglow", 3}});
  show(-1, {{"_Cutoff", 1}});  // on its way
  show(0, {{"_Cutoff", 1.5f}});
  show(1, {{"_alpha", 0.4f}}, "VekCharacterShader_alpha");
  show(2, {{"_lighting", 0.5f}});
  show(3, {}, "cameraEffect/GetIMGforEdgeFilter");
  DrawFrames(2);
  auto picture = SavePicture("figures");
  // The figure at x 0 has a cutoff of 1.5 and must be gone, so a pixel in its column has to match
  // the bare background in the corner.
  Color empty = picture->Pixel(5, 5), vanished = picture->Pixel(640, 200);
  EXPECT_NEAR(vanished.r, empty.r, 0.01f);
  EXPECT_LE(gpu::Drawn().calls, 12);  // a figure with its hair, sword and shield is one, and one for its shadow
}

TEST(Pictures, ADebugLineShowsThroughTheGroundForOneFrame) {
  Zone zone("Town");
  if (!zone.camera) GTEST_SKIP() << "nothing can be drawn here";
  struct Draws final : Component {
    void LateFrame() override { DrawDebugLine({-1, -0.2f, 0}, {1, -0.2f, 0}, {1, 0, 1, 1}); }
  };
  auto draws = Object::Make("developer")->Add<Draws>();
  zone.camera->object->SetPosition({0, 1, -1});
  zone.camera->object->LookAt({0, -0.2f, 0});
  // The order matters: the frame without the line comes after the one with it, so a line that
  // outlived its frame would still show. Its colour is full in blue and has no green, which is
  // what the middle pixel is tested for.
  for (bool drawn : {true, false}) {
    draws->SetEnabled(drawn);
    DrawFrames(1);
    zone.picture = SavePicture(drawn ? "debug_line" : "debug_line_gone");
    const Color middle = zone.Pixel(640, 360);
    EXPECT_EQ(middle.b > 0.9f && middle.g < 0.1f, drawn);
  }
}
