/*
 * Puts the object at its starting scale and tweens it to full size, from the start again on each
 * Play(), whatever scale it had.
 */
#include "ui/open_motion.h"

#include "engine/core/describe.h"
#include "engine/core/tween.h"

COMPONENT(OpenMotion, from, seconds)

void OpenMotion::Play() {
  object->SetLocalScale(from);
  Tween::Scale(object, seconds, {1, 1, 1})->ease = Ease::InOut;
}
