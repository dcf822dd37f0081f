#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "base/clock.h"
#include "tour/chapter.h"
#include "tour/measuring.h"

// What the parts of the tour tell each other; chapters don't include this.
namespace tour {

inline constexpr double kFrame = 1.0 / 30;

// As given on the command line.
struct Options {
  std::filesystem::path folder;  // holds one for each chapter
  int width = 0, height = 0;     // 0: the chapter's own
  bool fine = false;             // smooth edges, and sound that nobody hears: both cost time
  bool pictures = true;
  std::string only;  // pictures whose name holds this
  int seed = 1;
  int jobs = 0;  // chapters at once
};

// The chapter that this process plays.
struct Stage {
  Options options;
  Setting setting;
  std::filesystem::path folder;
  ManualClock clock;
  std::string step;
  Work lastFrame;
  int pictures = 0;
  bool frail = false;  // see MakeFrail
};
Stage& TheStage();

// --- stage.cpp
bool Begin();
void End();
void Frame();  // of server and game

// --- walk.cpp: plays the steps from that one to the next restart; gives the one behind that, or 0 at the end
int Walk(const Chapter& chapter, int from, const Options& options);

// --- entering.cpp: from the start of the game into the world
void Enter(bool again);

// --- quiet.cpp
void WaitForOtherThreads();

// --- looking.cpp
std::string NameOf(const Object& object);  // as in its template
std::string PathTo(const Object& object);
std::string PlainText(const std::string& markup);
Vector2 PixelOf(Object& object);
bool Reachable(Object& object);
std::string WhyNot(std::string_view path);  // it can be tapped
std::vector<std::string> OpenScreens();
std::string AllThatCanBeTapped();

// --- watch.cpp: what is looked for all the time
void BeginWatch();
void Watch(double frameSeconds);  // after each frame
void EndWatch();

}  // namespace tour
