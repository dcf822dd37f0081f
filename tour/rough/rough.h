#pragma once
#include <functional>
#include <set>
#include <string>

#include "base/random.h"
#include "tour/stage.h"

// The rough tour, see README.md: the chapters only lead the way, while a random player and a lying server get at
// everything that they pass.
namespace tour {

inline constexpr const char* kPortrait = "Widget_Hud_Player/Texture_job";  // within reach while no screen is open
inline constexpr std::string_view kTypedBraces = "{0}{";                   // no unfilled text, wherever it turns up

// --- course.cpp
bool WalkRoughly(const Chapter& chapter, int from, int to);  // these steps; false: it can't go on
struct Arrived {};  // is thrown when the screen of a visit has come up; no chapter catches this
void PayAVisit(const std::string& screen);
void BeginAnew();                                         // checks what must hold, and logs in again
void Disturb();                                           // in place of a picture
void NoteTheWay(std::string_view path);                   // the chapter has tapped this
bool FindTheWayBack(std::string_view path, int attempt);  // to where the chapter was; false: no idea
bool MaySkipATap();                                       // one to which it hasn't found the way
void CountFrame();                                        // the player is lost when its step takes too many
bool HasLied();  // since the player logged in: errors in the log are to be expected then

RandomSource& Luck();  // the game and the server have their own
inline bool OneIn(int times) { return Luck().Index(0, times) == 0; }
template <class Things>
const auto& AnyOf(const Things& things) {
  return std::data(things)[Luck().Index(0, static_cast<int>(std::size(things)))];
}

// --- random_player.cpp
enum class Daring {
  StaysHere,     // seldom closes what the chapter has opened
  GoesAnywhere,  // also through other zones, days and lost connections
};
void DoAnything(Daring daring, const std::string& screen = "");  // with a screen: its fingers go for that one
bool CanTouch(const std::string& screen);  // something of it takes a finger now, or it is shown and never takes any
bool HasTouched(const std::string& screen);
void TouchScreen(const std::string& screen);  // one tap, for sure

// --- liar.cpp
void BeginListening();  // to what the server says, from which it learns to lie
void SetLying(bool lying);
bool IsLying();
void TellLies(int count, Daring daring);  // without a request
void SendLateAnswers();                   // in each frame
void ForgetLateAnswers();
std::set<std::string> AllReceivedTypes();
bool Forge(const std::string& type);  // false: it may not have reached the game

// --- stock.cpp
void LayInStock();  // reads once what every run would read for itself

// --- trace.cpp
void WatchForCrashes();
void StillAlive();               // in each frame: one that doesn't end is a crash, too
std::string WhereItWasThrown();  // the latest exception of this frame: its functions, from the inside; else ""

}  // namespace tour
