#pragma once
#include <string>

// The program's beginning, for the game and for tools that play it.
struct StartOptions {
  int width = 1280, height = 720;
  bool fullScreen = false;
  bool offScreen = false;    // draws into a picture
  bool headless = false;     // no window, and nothing is drawn
  int samples = 4;           // a pixel
  int quality = -1;          // one of CFG::Quality; else the device decides
  bool update = true;        // false: with the resources that came with the program, without asking any server
  bool practicePay = false;  // purchases go to the practice server, and cost nothing
  std::string data;          // the folder for all that is kept; "" = the user's
  std::string photo;         // the file that stands for a photo the player picks
};

// Opens the window and loads the first scene; the frames that follow do everything else. False when nothing can be
// drawn.
bool StartGame(const StartOptions& options);
