/*
 * Checks the geometry between the screen and the world: projecting points and back, rays against
 * colliders, and the choice of the main camera. Particle systems and the quit notice are tested
 * here too, both through frames run by hand. Objects are placed so that the expected distances
 * follow from simple sums.
 */
#include "engine/draw/camera.h"
#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/draw/mesh.h"
#include "engine/world/collider.h"
#include "engine/world/particles.h"
#include "engine/world/picking.h"

TEST(Camera, FindsPointsBothWays) {
  auto camera = Object::Make("camera")->Add<Camera>();
  camera->object->SetPosition({1, 2, 3});
  camera->object->SetEuler({20, 135, 0});
  for (bool orthographic : {false, true}) {
    camera->orthographic = orthographic;
    Vector3 ahead = camera->object->ToWorld({0, 0, 7});
    // A viewport point has 0.5, 0.5 as its middle and the distance ahead as z, in both
    // projections; that z is what lets ScreenToWorld find the same point again.
    EXPECT_NEAR(Distance(camera->WorldToViewport(ahead), {0.5f, 0.5f, 7}), 0, 1e-4);
    Vector3 right = camera->WorldToScreen(ahead + camera->object->Right() * 0.5f);
    EXPECT_GT(right.x, camera->PixelWidth() / 2);
    EXPECT_NEAR(Distance(camera->ScreenToWorld(right), ahead + camera->object->Right() * 0.5f), 0, 1e-3);
    Ray ray = camera->ScreenRay(right.XY());
    Vector3 on = ahead + camera->object->Right() * 0.5f - ray.origin;
    // The cross product is zero just when the point lies on the ray's line, so neither the
    // distance nor where the ray starts matters.
    EXPECT_NEAR(Cross(on, ray.direction).Length(), 0, 1e-3);
    EXPECT_TRUE(camera->Sees({ahead, ahead}));
    Vector3 behind = camera->object->ToWorld({0, 0, -2});
    EXPECT_FALSE(camera->Sees({behind, behind}));
  }
  EXPECT_FALSE(Camera::Main());
  // A main camera needs both the tag and to be enabled; taking away either leaves none.
  camera->object->tag = "MainCamera";
  EXPECT_EQ(Camera::Main(), camera);
  camera->SetEnabled(false);
  EXPECT_FALSE(Camera::Main());
}

TEST(Picking, GivesTheFarthestFirst) {
  auto make = [](const char* name, float z, int layer) {
    auto o = Object::Make(name);
    o->SetPosition({0, 0, z});
    o->SetLayer(layer);
    return o->Add<Collider>();
  };
  auto actor = make("actor", 3, Layer::Character);
  auto ground = make("ground", 9, Layer::Ground);
  make("other", 5, Layer::UI);
  ground->object->SetLocalScale(4);
  ground->object->SetEuler({0, 0, 45});
  // The direction has length 2 on purpose: distances must come out in world units all the same.
  Ray ray{{0.2f, 0, 0}, {0, 0, 2}};
  // The object on the UI layer lies between the other two and is left out by the mask.
  auto hits = PickAll(ray, 1 << Layer::Character | 1 << Layer::Ground);
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_EQ(hits.front().object, ground->object);
  EXPECT_EQ(hits.back().collider, actor);
  // A collider is one unit wide by default, so the actor at z 3 is met at 2.5. The ground at 9,
  // scaled by 4, is met at 7; its roll about z does not move that face.
  EXPECT_NEAR(hits.back().distance, 2.5f, 1e-5);
  EXPECT_NEAR(Distance(hits.front().point, {0.2f, 0, 7}), 0, 1e-4);
  EXPECT_TRUE(Pick(ray, *actor));
  // The third argument limits the reach: 2 falls short of the face at 2.5.
  EXPECT_FALSE(Pick(ray, *actor, 2));
  actor->SetEnabled(false);
  EXPECT_FALSE(Pick(ray, *actor));

  auto mesh = Object::Make("mesh")->Add<MeshCollider>();
  mesh->mesh = Mesh::Find("Box");
  mesh->object->SetPosition({0, 0, 20});
  mesh->object->SetLocalScale(2);
  EXPECT_NEAR(Pick(ray, *mesh)->z, 19, 1e-4);

  auto shape = Object::Make("shape")->Add<PolygonCollider>();
  shape->points = {{0, 0}, {4, 0}, {4, 4}, {2, 1}, {0, 4}};  // a notch from above
  shape->object->SetLocalScale(2);
  // Points are tested in the shape's own space. Scaled by 2, {1, 5} becomes {0.5, 2.5}, inside the
  // left prong, while {4, 5} becomes {2, 2.5}, in the notch above {2, 1}.
  EXPECT_TRUE(shape->Contains({1, 5}));
  EXPECT_FALSE(shape->Contains({4, 5}));
  EXPECT_TRUE(Pick({{1, 1, -3}, {0, 0, 1}}, *shape));
}

TEST(Particles, LiveWithTheirObject) {
  auto o = Object::Make("sparks");
  auto sparks = o->Add<ParticleSystem>();
  auto child = Object::Make("more", o)->Add<ParticleSystem>();
  for (auto& s : {sparks, child}) {
    s->duration = 1;
    s->rate = 10;
    s->life = {0.5f, 0.5f};
    s->SetLoop(false);
  }
  child->bursts = {{0, 5}};
  child->rate = 0;
  RunFrame(0.2);
  // 10 a second for 0.2 s gives 2; the child has no rate, so its 5 are the burst.
  EXPECT_EQ(sparks->Count(), 2);
  EXPECT_EQ(child->Count(), 5);
  o->SetActive(false);
  EXPECT_FALSE(sparks->Alive());
  EXPECT_EQ(sparks->Count(), 0);
  o->SetActive(true);  // from the beginning
  RunFrame(0.1);
  EXPECT_EQ(child->Count(), 5);
  // Stopping ends the supply but lets living particles finish. They live 0.5 s, so 0.6 s later
  // none is left.
  sparks->Stop();
  EXPECT_TRUE(sparks->Alive());
  for (int i = 0; i < 6; ++i) RunFrame(0.1);
  EXPECT_FALSE(sparks->Alive());
  sparks->SetLoop(true);
  sparks->Play();
  for (int i = 0; i < 30; ++i) RunFrame(0.1);
  EXPECT_TRUE(sparks->Playing());
  EXPECT_FALSE(child->Playing());
  // In a steady state the count is rate times life, 10 * 0.5, give or take the one being born or
  // dying.
  EXPECT_NEAR(sparks->Count(), 5, 1);
}

TEST(Quit, TellsEverybodyOnceWhileAllExists) {
  struct Saver : Component {
    int* saved = nullptr;
    void Quitting() override { ++*saved; }
  };
  int saved = 0;
  auto o = Object::Make("saver");
  o->Add<Saver>()->saved = &saved;
  // Hidden objects have to be told as well.
  o->SetActive(false);
  // Quit merely asks for the end: the components hear of it in the next frame, and the frame after
  // that must not tell them again.
  Quit();
  EXPECT_EQ(saved, 0);
  RunFrame(0);
  RunFrame(0);
  EXPECT_EQ(saved, 1);
}
