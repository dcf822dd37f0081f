// A whole screen from its template, with a figure on its stage, over the town: look at the picture after changes to the
// common parts. The test itself checks where things lie and colours at a few points.
#include "base/log.h"
#include "engine/core/scene.h"
#include "engine/draw/camera.h"
#include "engine/templates/template.h"
#include "engine/widgets/draw_panel.h"
#include "engine/widgets/widget.h"
#include "engine/world/animator.h"
#include "engine/world/figure.h"
#include "engine/world/scenery.h"
#include "picture_file.h"
#include "ui/ui.h"

TEST(Pictures, Bag) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  auto scenery = Object::Make("Scenery")->Add<Scenery>();
  scenery->SetZone("Town");
  auto camera = Object::Make("Camera")->Add<Camera>();
  camera->clear = Clear::Sky;
  camera->fieldOfView = 36;
  camera->mask = ~(1 << Layer::UI);
  camera->object->SetPosition(scenery->start - Vector3(7.9f, -9.4f, -7.9f));
  camera->object->LookAt(scenery->start);

  UI::MakeRoot();
  UI::InitScene();
  auto bag = Instantiate("UI/Sample/Sample_Bag", UI::GetRoot(), {.resetTransform = true, .parentLayer = true});
  auto hero = Figure::Dress("hero_1", bag->FindDeep("MainModel"));
  hero->object->SetLocal({0, -108, 0}, Quaternion::Euler(0, 16, 0), {255, 255, 255});  // as the screens' code does
  hero->object->SetLayer(Layer::UI, Reach::Tree);
  hero->object->Get<Animator>()->Play("std", 0, 0);
  auto first = bag->FindDeep("goods")->Child(0);
  first->Find("chosen")->SetActive(true);
  bag->FindDeep("goods")->Child(3)->Find("dot")->SetActive(true);
  Window::drawing = false;
  for (int i = 0; i < 15; ++i) Window::Frame(1.0 / 30);  // until the window has opened
  Window::drawing = true;
  Window::Frame(1.0 / 30);
  auto picture = SavePicture("bag");

  auto at = [&](int x, int y) { return picture->Pixel(x, picture->Height() - 1 - y); };
  EXPECT_GT(at(1130, 590).r, 0.8f);  // the one gold button
  EXPECT_GT(at(495, 115).r, 0.9f);   // the chosen tab is paper
  EXPECT_LT(at(760, 655).r, 0.4f);   // leather
  EXPECT_GT(at(248, 300).r, 0.7f);   // a face on the stage
  auto right = Widget::Bounds(bag->FindDeep("hero"));
  EXPECT_NEAR(right.Size().x, 400, 30);
}

TEST(Pictures, CommonParts) {
  Resource::AddShippedContent();
  if (!Window::Open({.offScreen = true})) GTEST_SKIP() << "nothing can be drawn here";
  UI::MakeRoot();
  UI::InitScene();
  Instantiate("UI/Sample/Sample_Parts", UI::GetRoot(), {.resetTransform = true, .parentLayer = true});
  for (int i = 0; i < 15; ++i) {
    Window::drawing = i == 14;
    Window::Frame(1.0 / 30);
  }
  auto picture = SavePicture("parts");
  auto at = [&](int x, int y) { return picture->Pixel(x, picture->Height() - 1 - y); };
  EXPECT_GT(at(80, 140).r, 0.8f);    // gold
  EXPECT_LT(at(340, 155).r, 0.35f);  // switched off
  EXPECT_GT(at(480, 400).g, 0.8f);   // parchment
  EXPECT_GT(at(75, 590).r, at(75, 590).b * 1.5f);
  EXPECT_GT(at(290, 596).b, at(290, 596).r);
  EXPECT_EQ(LoggedErrors(), 0);
}
