#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/draw/texture.h"

namespace engine {

// Nothing is drawn; everything else runs. True until Window::Open(), which most tests never call.
extern bool Headless;

namespace Window {
struct Options {
  std::string title = "vek";
  int width = 1280, height = 720;
  bool fullScreen = false;
  bool offScreen = false;  // draws into a picture, as without a display
  int samples = 4;         // for each pixel, for smooth edges; almost free on phones
};
// False when nothing can be drawn; the log says why and what to do.
bool Open(const Options& options);
void Close();
// The picture's area in a window of this size, in pixels. Its shape stays between 5:4 and 32:9, as screens have it; the
// rest of the window stays black.
Rect PictureIn(int width, int height);
bool IsShown();  // on a display; without one everything is drawn into a picture that only Picture() shows

// False: frames run without a picture, as fast as they can. Saves most of the time of a program that rarely needs one.
extern bool drawing;
bool Draws();  // whether this frame gets a picture: not while the window is minimised, either

// One frame: events, everything that RunFrame() does, the picture to the screen.
void Frame(double seconds);
// Frames at 30 a second until the player quits; Quitting runs on all.
void Run();

base::Shared<Texture> Picture();  // as last drawn
bool SavePicture(const std::string& path);
}  // namespace Window

// The screen as the game sees it. It never dims while the game is visible.
namespace Screen {
int Width();  // in pixels
int Height();
void SetResolution(int width, int height, bool fullScreen);
bool FullScreen();
std::string DeviceName();  // of the graphics device
std::string DeviceVersion();
}  // namespace Screen

}  // namespace engine
