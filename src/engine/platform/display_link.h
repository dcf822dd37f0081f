#pragma once

struct SDL_Window;

namespace engine {

// Whether the display that shows the window has ended, as when somebody logs out of the desktop. What asks such a
// display for anything ends the program on the spot, or never comes back.
bool DisplayHasEnded(SDL_Window* window);

}  // namespace engine
