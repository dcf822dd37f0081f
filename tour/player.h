#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

// The player of the tour. A step reads like instructions to a friend:
//
//   static const Step servers(30, "choosing a server", [] {
//     Tap("Server");
//     WaitFor("Panel_ServerList");
//     Picture("server list");
//     Tap("Close");
//   });
//
// Each instruction waits until it can be followed; when that doesn't come to pass the step ends, and the tour goes on
// with the next. Everything goes through real touches, so what is hidden or covered can't be tapped.
namespace tour {

struct Lost : std::runtime_error {  // the player doesn't find what it looks for
  using std::runtime_error::runtime_error;
};

// Steps are walked in the order of their numbers.
struct Step {
  int order;
  const char* name;
  void (*walk)();
  Step(int order, const char* name, void (*walk)());
};

// --- on the screen. Names are those of the template; "Panel_Login/Button_Login" is the one inside the other.
void Tap(std::string_view name);
void Tap(std::string_view name, int index);  // of several that are called so, in their order
void Type(std::string_view field, std::string_view text);
void PressBack();              // the key
void TapAt(float x, float y);  // a place on the screen; 1, 1 is its upper right corner
bool Sees(std::string_view name);
void Open(std::string_view panel);  // for screens that the game opens by itself, or that no way leads to yet

void CloseScreens();  // all that are open

// --- in the world
void TapGround(float x, float z);             // where it is on the screen
void TapPerson(std::string_view name);        // or a door, as it is called over its head
void Steer(float x, float y, float seconds);  // holds the joystick: 0, 1 is up
void WalkTo(float x, float z);                // steering around what stands between
void Arrive();                                // in the next zone, after something that leads there

// --- waiting, in seconds of the game
void Wait(float seconds);
void WaitFor(std::string_view panel, float most = 30);
void WaitUntilGone(std::string_view panel, float most = 30);
void WaitForScene(std::string_view scene, float most = 60);
void WaitUntil(const char* what, const std::function<bool()>& isSo, float most = 30);

// Keeps what is on the screen as a numbered PNG, and looks for what a player would call a mistake: an empty screen,
// texts that leave their places or lie over each other.
void Picture(std::string_view name);

// --- the servers, which this program runs itself
void StopServers();
void StartServers();
void MakeFrail();  // the next blow ends the player; in the next zone it is well again
bool IsInWorld();  // as the server sees it
bool IsOnline();   // connected, and taken back after a loss

}  // namespace tour
