#pragma once
#include "ui/panel.h"

// For a shown panel that stands at an edge of the screen: it follows when the window changes its shape.
inline void KeepAt(IPanel& panel, Vector2& last, Vector2 place) {
  if (std::exchange(last, place) == place) return;
  panel.SetShowPosition(place);
  panel.object->SetLocalPosition({place.x, place.y, panel.object->LocalPosition().z});
}
