/*
 * Shows one pose on a figure by exchanging its animation controller for a while. StrikePose fills
 * the pose controller with the figure's own clips, plays the state for the length of its clip and
 * puts the former controller back. Cheer repeats this forever, with a random pause before each
 * pose.
 */
#include "features/arena/arena_poses.h"

#include "actors/actor.h"
#include "base/number.h"
#include "base/random.h"
#include "engine/platform/resource.h"
#include "engine/world/animator.h"

Routine StrikePose(Ref<Actor> figure, std::string state) {
  constexpr float Fade = 0.03f;
  co_await NextFrame();
  if (!figure || !figure->mAnimator || !figure->overrideController) co_return;
  Ref<Animator> animator = figure->mAnimator;
  const auto usual = figure->overrideController;
  auto poses = Resource::Load<AnimationController>("Character/BaseAnimator/PVP Animator Controller")->Override();
  float length = 0;
  for (auto& known : poses->Layers().front().states) {
    // The clips come from the usual controller; a state that isn't found leaves the length at 0,
    // so the pose ends without a wait.
    poses->SetClip(known.clip, usual->GetClip(known.clip));
    if (known.name == state) length = usual->ClipLength(known.clip);
  }
  animator->SetController(poses);
  animator->CrossFade(state, Fade);
  co_await Seconds(length);
  // The figure may have gone during the wait.
  if (!animator) co_return;
  animator->SetController(usual);
  animator->CrossFade("std", Fade);
}

Routine JJCNPC::Cheer() {
  constexpr int Cheers = 3, waitTimeMin = 0, waitTimeMax = 5;
  Ref<Actor> spectator = object->Get<Actor>();
  while (true) {
    spectator->SetVisibleTitle(false);  // the title comes back with the model
    co_await Seconds(RAND::Range(waitTimeMin, waitTimeMax));
    co_await StrikePose(spectator, "HuanHu" + ToText(RAND::Range(1, Cheers)));
  }
}
