#pragma once
#include "base/callback.h"

// A screen that the tutorial guide waits for has one of these for the whole run, and calls it when the player has done
// what the guide may be waiting for. The guide fills it while it does.
struct GuideCallBackWrapper {
  int BackStep = 0;
  base::Callback<void()> Done;
  base::Callback<void(int step)> Back;  // so many steps
};
