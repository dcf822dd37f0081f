#pragma once
#include "world.h"

// A world with its screens ready, for parts of templates that a test writes itself.
struct Screens : World {
  Screens() { PrepareScreens(); }
  Part Show(std::string xml) {
    Template("UI/Sample", std::move(xml));
    auto made = OBJ::CreateObject("UI/Sample", ui.object, true);
    Frame();
    return made;
  }
};
