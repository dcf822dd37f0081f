#pragma once
#include "engine/core/object.h"
#include "ui/list.h"

namespace UI {

// A button, or any other part, by its object or a component of it:  UI::SetUsable(mSprites["Buy"], left > 0);
void SetUsable(RowGroup part, bool usable);  // grey, and no taps
void SetGrey(RowGroup part, bool grey);      // the look alone: a tap can still tell why
void SetGold(RowGroup button, bool gold);    // or dark: gold is the one thing to do on a screen

}  // namespace UI
