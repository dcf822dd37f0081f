// A busy zone without drawing: 200 characters of 25 objects each, 24 of them turned by a running clip, all walking.
#include <benchmark/benchmark.h>

#include "engine/core/frame.h"
#include "engine/core/object.h"
#include "engine/world/animator.h"

// Makes a looping clip with one rotation track of 21 keys per joint. The swing is a sine whose
// last key, at 20 * 0.314 = 6.28, is almost a full turn, so the end meets the beginning without a
// jump.
static base::Shared<Clip> Run(int joints) {
  auto clip = base::Make<Clip>();
  clip->length = 0.8f;
  clip->loop = true;
  for (int i = 0; i < joints; ++i) {
    // The names must match those of the joints made in SceneFrame.
    Clip::Track track{.target = "Joint" + std::to_string(i), .kind = Clip::Kind::Rotation};
    for (int k = 0; k <= 20; ++k) {
      auto q = Quaternion::Euler(std::sin(k * 0.314f) * 40, i * 3.0f, 0);
      track.keys.push_back({q.x, q.y, q.z, q.w});
    }
    clip->tracks.push_back(track);
  }
  clip->Finish();
  return clip;
}

static void SceneFrame(benchmark::State& state) {
  constexpr int kJoints = 24;
  auto controller = AnimationController::Make();
  controller->AddState("run");
  controller->SetClip("run", Run(kJoints));
  std::vector<Object*> figures, all;
  for (int i = 0; i < 200; ++i) {
    auto figure = Object::Make("Figure");
    figures.push_back(figure.Get());
    all.push_back(figure.Get());
    std::vector<Object*> joints = {figure.Get()};
    for (int k = 0; k < kJoints; ++k) {  // as in a body: limbs of a few joints each
      // Six limbs of four joints. Entry 0 is the figure and entry k is Joint k-1, so Joint5 hangs
      // on Joint4, while every fourth starts a limb: Joint0 on the figure, Joint4 and Joint8 on
      // Joint0, Joint12 on Joint1.
      auto joint = Object::Make("Joint" + std::to_string(k), joints[static_cast<std::size_t>(k % 4 ? k : (k + 1) / 5)]);
      joint->SetLocalPosition({0.1f, 0.2f, 0});
      joints.push_back(joint.Get());
      all.push_back(joint.Get());
    }
    figure->Add<Animator>()->SetController(controller);
    // Staggered starts, so that neighbours are not in the same pose.
    figure->Get<Animator>()->Play("run", 0, i * 0.01f);
  }
  float walked = 0;
  for (auto _ : state) {
    walked += 0.1f;
    // Moving a figure changes the world position of all its joints too.
    for (std::size_t i = 0; i < figures.size(); ++i) figures[i]->SetLocalPosition({walked, 0, static_cast<float>(i)});
    RunFrame(1.0 / 30);
    for (Object* o : all) benchmark::DoNotOptimize(o->World());  // as drawing would ask for it
  }
}
BENCHMARK(SceneFrame)->Name("scene-frame")->Unit(benchmark::kMillisecond);
