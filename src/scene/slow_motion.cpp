/*
 * Keeps a set of the objects whose slow motion runs; only the End that empties it restores normal
 * time.
 */
#include "scene/slow_motion.h"

#include "engine/core/frame.h"

static std::set<SlowMotion*> slowMotions;

void SlowMotion::Begin() {
  slowMotions.insert(this);
  Time::SetScale(0.17f);
}

void SlowMotion::End() {
  // Nothing happens without a matching Begin.
  if (!slowMotions.erase(this) || !slowMotions.empty()) return;
  Time::SetScale(1);
  Time::SetPhysicsStep(0.03f);
}

void SlowMotion::EndAll() {
  while (!slowMotions.empty()) (*slowMotions.begin())->End();
}
