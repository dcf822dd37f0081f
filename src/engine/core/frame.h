#pragma once
#include <vector>

#include "engine/core/component.h"

namespace engine {

// The clocks of the game, all fed by base::Clock. Game time stands still during a frame.
namespace Time {
double Now();       // game time in seconds
float Frame();      // game time since the frame before
double Real();      // unscaled seconds since the start, at the beginning of this frame
float RealFrame();  // unscaled seconds since the frame before
long FrameCount();
float Scale();
void SetScale(float scale);
float PhysicsStep();  // 0.03 at the start
void SetPhysicsStep(float seconds);
}  // namespace Time

// The order of a frame. Parts of the engine add their work with a FrameStep.
enum class Step { Input, Tweens, Animation, Particles, Draw, Count };

struct FrameStep {
  FrameStep(Step step, void (*run)());  // at static initialisation
};

// Runs one frame that takes the given unscaled time:
// input; physics steps; Started and Frame; tweens; due routines and delayed calls; animation; particles; LateFrame;
// drawing; end of frame: its waiters, delayed destroys, freeing, a pending scene change.
void RunFrame(double seconds);

void Quit();  // after this frame: Quitting on all, then the loop ends
bool IsQuitting();

}  // namespace engine
