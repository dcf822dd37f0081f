#pragma once
#include "engine/core/object.h"

// Mishaps that befall a player again and again, see README.md. A run with one of them brings it about at each tap.
namespace tour {

enum class Mishap {
  None,
  DoubleTaps,   // each tap is a double one, and the line is a mobile one
  SlowServer,   // what a tap asks for takes so long that the player taps once more
  BackKey,      // what waits for an answer is left by the back key
  Losses,       // the line is bad just then, in five ways
  LateAnswers,  // the line of a real player, who goes on meanwhile
  Drumming,     // the thumb taps on, whatever comes up under it
};

// What a tap begins on, and may take away.
struct Target {
  Vector2 pixel;
  std::vector<Vector2> places;  // on it, where two thumbs tap in turn
  Ref<Object> thing;
  std::string path, texts;          // the texts that stand around it, too
  std::string panel;                // on which it lies …
  std::vector<std::string> panels;  // … of these
  bool takesEachTap = false;
};

// A connection lost on the way into the world has led back to the login screen.
struct ThrownOut {};

void BeginMishaps();        // once the servers run
void DeliverLateAnswers();  // in each frame
Target AimAt(Vector2 pixel);
void SufferInTap(Vector2 pixel);            // before the finger lifts
void SufferAfterTap(const Target& target);  // which has just ended
void SufferAfterHold(const Target& target);
bool IsTapOnABadLine();  // the latest one; until the line is well again

}  // namespace tour
