#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/draw/texture.h"

namespace engine {

// Nothing is drawn; everything else runs. So it is until Window::Open(): most tests just don't open one.
extern bool Headless;

namespace Window {
struct Options {
  std::string title = "vek";
  int width = 1280, height = 720;
  bool fullScreen = false;
  bool offScreen = false;  // draws into a picture, as without a display
  int samples = 4;         // a pixel, for smooth edges; phones do that almost for free
};
// False when nothing can be drawn; the log says why and what to do.
bool Open(const Options& options);
void Close();
// Where the picture stands in a window of this size, in pixels. It keeps to shapes that screens can fill, from 5:4 to
// 32:9; the rest of the window stays black.
Rect PictureIn(int width, int height);
bool IsShown();  // on a display; without one everything is drawn into a picture that only Picture() shows

// False: frames pass without a picture, as fast as they can, until it is set again. Saves most of the time of a program
// that only looks now and then.
extern bool drawing;
bool Draws();  // whether this frame gets a picture: not while the window is minimised, either

// One frame: events, everything that RunFrame() does, the picture to the screen.
void Frame(double seconds);
// Frames at 30 a second until the player quits; Quitting runs on all.
void Run();

base::Shared<Texture> Picture();  // as last drawn
bool SavePicture(const std::string& path);
}  // namespace Window

// What the game asks of the screen. It never dims while the game is in sight.
namespace Screen {
int Width();  // in pixels
int Height();
void SetResolution(int width, int height, bool fullScreen);
bool FullScreen();
std::string DeviceName();  // of the graphics device
std::string DeviceVersion();
}  // namespace Screen

}  // namespace engine
