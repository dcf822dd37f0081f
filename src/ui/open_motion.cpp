#include "ui/open_motion.h"

#include "engine/describe.h"
#include "engine/tween.h"

COMPONENT(OpenMotion, from, seconds)

void OpenMotion::Enabled() {
  object->SetLocalScale(from);
  Tween::Scale(object, seconds, {1, 1, 1})->ease = Ease::InOut;
}
