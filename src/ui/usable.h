#pragma once
#include "engine/core/object.h"
#include "ui/list.h"

namespace UI {

// A button, or any other part, by its object or a component of it:  UI::SetUsable(mSprites["Buy"], left > 0);
void SetUsable(RowGroup part, bool usable);  // false: grey, and takes no taps
void SetGrey(RowGroup part, bool grey);      // only the look: a tap can still explain why
void SetGold(RowGroup button, bool gold);    // gold marks the main action of a screen; false: dark

}  // namespace UI
