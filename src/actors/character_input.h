#pragma once
#include "engine/core/component.h"

// Beside the player's own actor, and no other: touches on the world reach it.
class CharacterInput final : public engine::Component {
 protected:
  void Created() override;
};
