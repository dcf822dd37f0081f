#pragma once
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/core/object.h"
#include "player/currencies.h"

// The player of the tour. Each instruction waits until it can be followed; if that takes too long, the player is lost
// and the step ends. Everything goes through real touches, so what is hidden or covered can't be tapped.
//
// A path names what is shown, by the names of the templates:
//   Panel_ShopSystem/close                 a close anywhere in Panel_ShopSystem
//   Panel_ShopSystem/[杂货]                the text that reads so, or else one that contains it
//   Panel_ShopSystem/ListItem_Shop#2       the third row
//   ListItem_Shop[治疗药剂]/Price          in the row that holds this text
namespace tour {

struct Lost : std::runtime_error {  // the player doesn't find what it looks for
  using std::runtime_error::runtime_error;
};

// --- looking
bool Sees(std::string_view path);
bool CanTap(std::string_view path);  // now, without scrolling
int Count(std::string_view path);
Ptr<Object> The(std::string_view path);     // the first one
std::string TextOf(std::string_view path);  // all texts in it, without colours, a blank between them
int NumberIn(std::string_view path);        // the first one in these texts
std::vector<Ptr<Object>> AllShown(std::string_view path);

// --- touching
void Tap(std::string_view path);  // scrolls to it, where it lies in a list
void Tap(Ptr<Object> thing);
void TapWithoutLooking(std::string_view path, int taps);  // each half second where that lies, whatever comes up there
void TapItem(std::string_view within, int type);          // the cell that shows such an item, pet, mount or currency
void TapAt(float x, float y);                             // a place on the screen; 1, 1 is its upper right corner
void TapAndRead(std::string_view path, std::string_view notice);  // a notice that soon goes
void TapOutside();                                                // beside whatever is open
void Hold(std::string_view path, float seconds);
void Drag(std::string_view path, std::string_view onto);
void Swipe(std::string_view path, float x, float y);  // from its middle, so many units to the right and upwards
void ScrollTo(std::string_view path);
void Type(std::string_view field, std::string_view text);
void PressBack();     // the key
void CloseScreens();  // all that are open: by their buttons, a tap beside them, or the key

// --- the device
void ResizeWindow(int width, int height);
void TurnPhone();  // upside down: its notch comes to the other side

// --- waiting, in seconds of the game
void Wait(float seconds);
void WaitFor(std::string_view path, float most = 30);
void WaitUntilGone(std::string_view path, float most = 30);
void WaitForScene(std::string_view scene, float most = 60);
void WaitUntil(std::string_view what, const std::function<bool()>& isSo, float most = 30);

// --- checking what came of it. These give the server a few seconds; then it is a mistake, and the step goes on.
void Expect(std::string_view what, const std::function<bool()>& isSo);
void ExpectEqual(std::string_view what, const std::function<std::int64_t()>& value, std::int64_t wanted);
void ExpectText(std::string_view path, std::string_view part);
void Mistake(std::string line);

int Coins(CurrenciesType type);  // as the game knows them
int Gold();
int Diamonds();
int Owned(int itemType);  // in all stacks
int Level();

void Note(std::string_view name, std::string_view text);  // kept over a restart
std::string Noted(std::string_view name);

// Lets things come to rest, keeps what is on the screen as a numbered PNG, and looks for what a player would call a
// mistake: an empty screen, texts that leave their places or lie over each other.
void Picture(std::string_view name, float after = 0.6f);

// --- in the world
void TapPerson(std::string_view name);                       // or a door, as it is called over its head
void TalkTo(std::string_view name, std::string_view panel);  // until that screen opens
void HearOut();                                              // taps through a talk
bool CanTapGround(float x, float z);                         // it is in sight, and nobody stands on it
bool TapGround(float x, float z);                            // false: somebody has run under the finger
void Steer(float x, float y, float seconds);                 // holds the joystick: 0, 1 is up
void HoldStick(float x, float y);                            // the left thumb stays there while others tap
void LetGoOfStick();
void WalkTo(float x, float z);  // steering around what stands between
bool IsTravelling();
void Arrive();  // in the next zone, after something that leads there

// --- not as a player does it: for NoWayTo, and for what the game opens by itself
void Open(std::string_view panel);

}  // namespace tour
