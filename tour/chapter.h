#pragma once
#include <string>
#include <vector>

#include "tour/player.h"

// A chapter is one visit to the game, on a new device and against a new server. Each stands in a file of `chapters/`;
// README.md has an example.
namespace tour {

enum Who {
  Newcomer,  // makes a character, and stands in the town
  Veteran,   // the practice server's own, wherever it stands
  Nobody,    // the chapter begins with the launch of the game
};

enum Tours {
  EveryTour,
  OrdinaryTour,  // it only measures, compares or looks, and would lead a random player nowhere new
  LyingTour,
};

// The lines of jobs, two for each job that one begins with.
enum Line { AnyLine = -1, Swords, Spears, Fires, Shadows, Bows, Crossbows, Lines };
enum Sex { AnySex = -1, Man, Woman, Sexes };

struct Setting {
  Who player = Veteran;
  const char* at = "thu 12:00";  // on the clocks of server and device; "2027-02-14 19:58" will do, too
  int server = 1;                // in the list of the login screen, from 1 on
  Line line = AnyLine;           // "any" is drawn by chapter and seed, so that faults of single lines are found
  Sex sex = AnySex;
  bool guided = false;   // false: the player declines the guide
  bool greeted = false;  // false: it closes what opens by itself when it enters the world
  bool gifted = false;   // false: even then, it closes the sign-in and the reward for the time away
  bool mortal = false;   // false: the server keeps the player from dying, see MakeFrail
  int width = 1280, height = 720;
  int notch = 0;            // pixels that the device covers, at first on the left
  Tours tours = EveryTour;  // the tours that play it by default
  const char* spared = "";  // why no mishap befalls it
  float late = 0;           // answers take so many seconds, a little more or less
  bool lengthy = false;     // it is begun first, or all would wait for it at the end
};

struct Step {
  const char* name;
  void (*walk)();
  const char* at = nullptr;  // the time of a restart
};

// Restarts game and server from what they have saved. The player logs in again. Only Note and Noted carry anything
// over. With a time, the clocks go on to the next such moment.
inline Step Restart(const char* at = nullptr) { return {"a restart", nullptr, at}; }

// From the login screen into the world, for a chapter that has Nobody as its player or has logged out.
void EnterAs(Who player, int server);

struct Chapter {
  Chapter(const char* name, Setting setting, std::vector<Step> steps);
  static const std::vector<Chapter*>& All();

  std::string name;
  Setting setting;
  std::vector<Step> steps;
};

// A screen, or "Panel_X/page", to which the game has no way, or none with this publisher and server. The chapter
// "unreached" shows all these to the veteran. The function, which may do whatever it needs, opens it; without one it is
// opened by name.
struct NoWayTo {
  explicit NoWayTo(const char* panel, void (*open)() = nullptr);
  static const std::vector<NoWayTo*>& All();

  const char* panel;
  void (*open)();
};

}  // namespace tour
