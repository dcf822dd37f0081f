#pragma once
#include "engine/core/component.h"
#include "ui/view.h"

// On a part of the HUD: names, life bars and speech bubbles are not shown under it, for neither could be read.
class HidesNames final : public View {
 public:
  // Whether a name with its middle at this place on the screens lies under any of them.
  static bool Covers(Vector2 place);
  // The place itself if it is free, else the first free one straight below it.
  static Vector2 FreeBelow(Vector2 place);
  // What reaches so high above its own place, and would do so behind the HUD, comes down below it.
  static void BringOut(Object& thing, float height);

  Vector2 room;  // the size of what it covers, around its own place; unless given, that is its widget

 protected:
  void Enabled() override;
  void Disabled() override;
};
