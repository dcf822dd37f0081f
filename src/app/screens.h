#pragma once
#include "base/callback.h"
#include "ui/ui.h"

// A screen by the name of its class, for code that only shows or hides it. One that can't be shown is logged, and the
// caller goes on.
inline void ShowScreen(const char* panel, bool visible = true) {
  Guarded(panel, [&] {
    if (visible) UI::MadePanel(panel)->SetVisible(true);
    else if (auto shown = UI::FindPanel(panel)) shown->SetVisible(false);
  });
}
