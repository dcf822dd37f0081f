#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct DeviceTouch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vector2 position;  // pixels from the bottom left of the window
  Vector2 delta;     // movement in this frame
};

enum class Key { Back, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, SelectAll, Copy, Cut, Paste,
                 Shift, Count };

// Fingers, mouse and keys as they are in this frame. A window or a test feeds what happens; the next frame takes it in,
// so that everything shows for at least one frame: a press and release between two frames come one after the other.
namespace InputDevice {
const std::vector<DeviceTouch>& Touches();  // 10 at most; those that ended stay for one frame
bool MouseDown(int button);  // went down in this frame; 0 left, 1 right, 2 middle
bool MouseHeld(int button);
bool MouseUp(int button);    // was released in this frame
Vector2 MousePosition();
float Wheel();               // notches in this frame, up is positive
bool KeyDown(Key key);       // went down in this frame, or repeats
bool KeyHeld(Key key);
inline bool BackKey() { return KeyDown(Key::Back); }

// The finger that came first, or the left mouse button.
bool PrimaryDown();
bool PrimaryHeld();
bool PrimaryUp();
Vector2 PrimaryPosition();

// On a desktop the game reads the mouse; this makes it read touches all the same.
bool ReadsTouches();
void SetReadsTouches(bool reads);

// Text typed in this frame, and what an input method is still composing.
std::string_view Typed();
std::string_view Composing();

// --- fed by the window, off-screen programs and tests
void FeedTouch(int id, TouchPhase phase, Vector2 position);
void FeedMouse(Vector2 position);
void FeedMouseButton(int button, bool down, Vector2 position);
void FeedWheel(float notches);
void FeedKey(Key key, bool down);
void FeedText(std::string_view utf8);
void FeedComposing(std::string_view utf8);

// Set by the window: opens and closes the keyboard or input method beside the text being typed.
struct TextEntry {
  bool wanted = false;
  Rect place;  // pixels from the bottom left
};
TextEntry& Entry();
extern std::string (*ReadClipboard)();
extern void (*WriteClipboard)(const std::string& text);
}  // namespace InputDevice

}  // namespace engine
