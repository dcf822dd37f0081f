#pragma once
#include "engine/core/component.h"
#include "ui/view.h"

// On a part of the HUD: names, life bars and speech bubbles are not shown under it, for neither could be read.
class HidesNames final : public View {
 public:
  // Whether a name whose middle is at this place on the screen lies under these parts.
  static bool Covers(Vector2 place);
  // The place itself if it is free, else the first free one straight below it.
  static Vector2 FreeBelow(Vector2 place);
  // Moves a thing of this height down when its top would be behind the HUD.
  static void BringOut(Object& thing, float height);

  Vector2 room;  // the size of what it covers, around its own place; the widget's size unless given

 protected:
  void Enabled() override;
  void Disabled() override;
};
