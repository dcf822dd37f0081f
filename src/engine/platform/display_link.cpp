#include "engine/platform/display_link.h"

#include <SDL2/SDL_syswm.h>
#include <poll.h>

// Only X11 needs the question; elsewhere the end of the display arrives as SDL_QUIT.
bool engine::DisplayHasEnded(SDL_Window* window) {
#ifdef SDL_VIDEO_DRIVER_X11
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version)
  if (!window || !SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return false;
  pollfd link{ConnectionNumber(info.info.x11.display), POLLRDHUP, 0};
  return poll(&link, 1, 0) > 0;
#else
  return false;
#endif
}
