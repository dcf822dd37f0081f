#pragma once
#include "engine/widgets/label.h"
#include "player/player_world.h"

// A player of level 30 named Anna, whose notices can be read.
struct SocialWorld : PlayerWorld {
  SocialWorld() {
    info->name = "Anna";
    info->hudIcon = "face_knight_m";
    PrepareScreens();
  }
  // Whether a text on the screen holds these words. A key without a row reads as itself.
  bool Shows(std::string_view words) const {
    return std::ranges::any_of(ui.object->AllBelow<Label>(),
                               [&](auto& label) { return label->Text().find(words) != std::string::npos; });
  }
};
