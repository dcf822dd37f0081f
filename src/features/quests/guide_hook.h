#pragma once
#include <string_view>

#include "base/callback.h"

// A screen that the tutorial guide may wait for has one of these for the whole run, and calls it when the player has
// done what the guide waits for. The guide sets it only while it waits.
struct GuideCallBackWrapper {
  int BackStep = 0;
  base::Callback<void()> Done;
  base::Callback<void(int step)> Back;  // goes back so many steps
};

// The names by which the table "Guide" calls a hook, joined by |. Each feature files its own, beside the screen or in
// a guide_keys.cpp:  static const GuideKeys kKeysOfPets(Panel_Pet::GuideDoneList, "pettreasure_click|pettab_click");
struct GuideKeys {
  GuideKeys(GuideCallBackWrapper& hook, std::string_view keys);
  static GuideCallBackWrapper* Find(std::string_view key);  // null when no screen has it
};
