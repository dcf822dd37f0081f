#pragma once
#include "engine/core/component.h"

namespace engine {
class Sprite;
}

// The icon of a monster that the player doesn't know yet, has just found, or knows. No template uses it so far.
class MonIcon final : public Component {
 public:
  Ref<Sprite> sprite_icon, sprite_question, sprite_mark;
  void Lock() { Show(false, false); }
  void Find() { Show(true, true); }
  void UnLock() { Show(true, false); }

 private:
  void Show(bool known, bool isNew);
};
