#pragma once
#include "base/callback.h"
#include "engine/core/routine.h"

namespace UI {

// Counts down to 0 in game time, by at most one step a frame: a long frame skips no number. `show` gets each number,
// the first one at once; `finished` comes a frame after the 0.
//   Start("leave", UI::CountSeconds(10, Bind(this, &Panel_X::ShowSeconds), Bind(this, &Panel_X::Leave)));
engine::Routine CountSeconds(int seconds, base::Callback<void(int left)> show,
                             base::Callback<void()> finished = nullptr);

}  // namespace UI
