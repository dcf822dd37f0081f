#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "base/clock.h"
#include "tour/chapter.h"
#include "tour/measuring.h"
#include "tour/mishaps.h"

// What the parts of the tour tell each other; chapters don't include this.
namespace tour {

inline constexpr double kFrame = 1.0 / 30;

enum class Rough { No, Touches, Lies };  // see rough/

// As given on the command line.
struct Options {
  std::filesystem::path folder;  // holds one for each chapter
  int width = 0, height = 0;     // 0: the chapter's own
  int notch = 0;                 // the same
  bool fine = false;             // smooth edges, and sound that nobody hears: both cost time
  bool low = false;              // pictures as a machine without a graphics card shows them
  bool pictures = true;
  std::string only;  // pictures whose name holds this
  int seed = 1;
  int jobs = 0;  // chapters at once
  Rough rough = Rough::No;
  int effort = 1;  // of the random player
  Mishap mishap = Mishap::None;
  float late = 0;     // with LateAnswers: how many seconds
  std::string visit;  // a screen: the chapter is played with care until that comes up, and only then roughly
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
  bool enters = false;     // it is on its way into the world
  bool isRough = false;    // the random player has its turns
  bool frail = false;      // see MakeFrail
  double stride = kFrame;  // a frame in which the player only waits
  double slowUntil = 0;    // the time until which the servers get nothing
};
Stage& TheStage();
inline bool IsRough() { return TheStage().isRough; }
inline bool IsOrdinaryTour() { return TheStage().options.rough == Rough::No; }  // neither rough nor on the way to be

// --- main.cpp
std::filesystem::path ProjectFolder();

// --- stage.cpp
bool Begin();
void End();
void Frame(double seconds = kFrame);  // of server and game
bool ServersRun();
void Fault(std::string line);  // a mistake that counts on the rough tour, too

// --- device.cpp
void TakePhone(int notch);

// --- walk.cpp: plays the steps from that one to the next restart; returns the one after that, or 0 at the end
int Walk(const Chapter& chapter, int from, const Options& options);
void BeginStep(const std::string& name);

// --- entering.cpp: from the start of the game into the world
void Enter(bool again);

// --- waiting.cpp
bool ComesToPass(const std::function<bool()>& isSo, float most = IsRough() ? 1 : 5);  // within so many seconds

// --- books.cpp: whether the game shows what the server has booked
void CompareBooks();

// --- red_dots.cpp: whether each matches a fresh check of its conditions
void WatchRedDots();  // after each frame

// --- same_world.cpp: whether the game shows whom the server has, on a bad line, too
void CompareWorlds();

// --- footing.cpp: whether the player walks where one can
void WatchFooting(double frame);  // after each of so many seconds

// --- elbow_room.cpp: whether anybody stands in the player
void WatchElbowRoom(double frame);

// --- first_sight.cpp: whether each screen is filled before it is seen
void WatchFirstSights();  // after each frame

// --- charges.cpp: whether each request that costs something is known to
void WatchCharges();

// --- quiet.cpp
void WaitForOtherThreads();

// --- touching.cpp
bool TapPixel(Vector2 pixel);  // false: something has come up under the finger, and the tap was ignored
void CloseOneScreen(int attempt);
// Somebody may call for help at any moment. A player who is about to do something else declines.
void DeclineACall(const std::vector<Ptr<Object>>& wanted = {});

// --- looking.cpp
std::string NameOf(const Object& object);  // as in its template
std::string PathTo(const Object& object);
std::string PlainText(const std::string& markup);
std::string TextsOf(Object& thing);  // all that are shown in it
bool IsOnScreen(Vector2 pixel);
bool Reachable(const Object& object);
std::string WhyNot(std::string_view path);  // why it can't be tapped
std::vector<std::string> OpenScreens();
std::string AllThatCanBeTapped();

// --- watch.cpp: what is looked for all the time
void Watch(double frameSeconds);  // after each frame
void LookAtWidgets();
void EndWatch();

}  // namespace tour
