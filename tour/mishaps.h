#pragma once
#include "engine/core/object.h"

// What befalls a player again and again, see README.md. In a run with one of these, it does at each tap.
namespace tour {

enum class Mishap {
  None,
  DoubleTaps,  // each tap is a double one, and the line is a mobile one
  SlowServer,  // what a tap asks for takes so long that the player taps once more
  BackKey,     // what waits for an answer is left by the back key
  Losses,      // the connection is lost just as the finger lifts
};

void BeginMishaps();                                        // the servers run
void DeliverLateAnswers();                                  // in each frame
void SufferInTap(Vector2 pixel);                            // before the finger lifts
void SufferAfterTap(Vector2 pixel, const Ref<Object>& on);  // which has just ended

}  // namespace tour
