// scratch
#include "engine/camera.h"
#include "engine/figure.h"
#include "engine/frame.h"
#include "engine/gpu.h"
#include "engine/resource.h"
#include "engine/scenery.h"
#include "engine/window.h"

// Sets up one scene, draws it and saves the picture. It returns void because the ASSERT macros
// need that; a failed one leaves just this helper.
static void Show(const char* zone, Vector3 hero, const char* file) {
  Resource::AddFolder("/work/wt/draw/content");
  ASSERT_TRUE(Window::Open({.offScreen = true}));
  auto s = Object::Make("Scenery")->Add<Scenery>();
  s->SetZone(zone);
  auto camera = Object::Make("Camera")->Add<Camera>();
  camera->clear = Clear::Sky;
  camera->fieldOfView = 36;
  camera->far = 160;
  // The unit vector for a heading of 135 degrees, the way the hero faces. The camera stands 11.2
  // behind him and 9.4 up, looking slightly ahead of him.
  Vector3 f(0.7071f, 0, -0.7071f);
  camera->object->SetPosition(hero + f * -11.2f + Vector3(0, 9.4f, 0));
  camera->object->LookAt(hero + f * 1.1f + Vector3(0, 0.7f, 0));
  auto h = Figure::Dress("hero_1", nullptr);
  ASSERT_TRUE(h);
  h->object->SetPosition(hero);
  h->object->SetEuler({0, 135, 0});
  const char* people[] = {"hero_4", "hero_3", "rider_1", "mayor", "slime", "wolf"};
  for (int i = 0; i < 6; ++i) {
    auto p = Figure::Dress(people[i], nullptr);
    // A row across the hero's view, 4 ahead: the offsets run from -5 to 5 in steps of 2, centred
    // on him. Heading 315 turns them to face him.
    p->object->SetPosition(hero + f * 4 + Vector3(-0.7071f, 0, -0.7071f) * (i * 2.0f - 5));
    p->object->SetEuler({0, 315, 0});
  }
  for (int i = 0; i < 4; ++i) Window::Frame(1.0 / 30);
  std::cout << gpu::Drawn().calls << " calls, " << gpu::Drawn().triangles << " triangles\n";
  Window::SavePicture(file);
}
TEST(Scratch, Town) { Show("Town", {}, "/tmp/town.png"); }
TEST(Scratch, Cave) { Show("Cave", {}, "/tmp/cave.png"); }
