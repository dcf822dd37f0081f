#pragma once

struct SDL_Window;

namespace engine {

// Whether the display that shows the window has gone, as after a logout from the desktop. Any call to such a display
// ends the program on the spot, or never returns.
bool DisplayHasEnded(SDL_Window* window);

}  // namespace engine
