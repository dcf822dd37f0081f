/*
 * Sets how strongly a full-screen picture pulses, from the share of life the current actor has
 * left. The picture and its tween are looked up once; each frame then runs the tween below half
 * life and fades the picture out otherwise.
 */
#include "scene/life_state_effect.h"

#include "actors/actor.h"
#include "base/number.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/tween.h"
#include "engine/widgets/picture.h"
#include "player/actor_info.h"
#include "player/player.h"

COMPONENT(LifeStateEffect);

void LifeStateEffect::Enabled() {
  if (texture) return;
  texture = object->Get<Picture>();
  ta = object->Get<TweenAlpha>();
}

void LifeStateEffect::Frame() {
  auto actor = PLAYER::CurrentActor();
  if (!actor || !ta) return;
  const auto most = static_cast<float>(actor->Info->nature[NatureType::PRO_MAX_HP]);
  hpAmout = most > 0 ? static_cast<float>(actor->Info->hp) / most : 1;
  // The goal is 0 at half life, 0.5 at a quarter and 1 at none.
  ta->to = Lerp(ta->to, 1 - 2 * hpAmout, Time::Frame());
  if (hpAmout < 0.5f) return ta->SetEnabled(true);
  ta->SetEnabled(false);
  constexpr float Unseen = 0.01f;  // below that it is hidden, and costs no drawing
  const float alpha = Lerp(texture->Alpha(), 0, Time::Frame());
  texture->SetAlpha(alpha < Unseen ? 0 : alpha);
}
