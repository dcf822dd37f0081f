#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

inline constexpr int kMouseTouch = -1;  // the left mouse button, seen as a finger

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct DeviceTouch {
  int id = 0;
  TouchPhase phase = TouchPhase::Began;
  Vector2 position;  // pixels from the bottom left of the window
  Vector2 delta;     // movement in this frame
};

enum class Key {
  Back,
  Enter,
  Tab,
  Backspace,
  Delete,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  SelectAll,
  Copy,
  Cut,
  Paste,
  Count
};

// Text and keys in the order in which they were typed.
struct Stroke {
  Key key = Key::Count;  // Count: the text counts
  std::string text;
};

// Fingers, mouse and keys as they are in this frame. A window or a test feeds what happens; the next frame takes it in.
// A press and a release never share a frame, so that no tap gets lost.
namespace InputDevice {
const std::vector<DeviceTouch>& Touches();   // 10 at most; one that ended stays for a frame
const std::vector<DeviceTouch>& Pointers();  // the fingers, and the left mouse button among them
const DeviceTouch* NewTouch();               // the one that has come down in this frame, or null
bool MouseDown(int button);                  // went down in this frame; 0 left, 1 right, 2 middle
bool MouseHeld(int button);
bool MouseUp(int button);  // was released in this frame
Vector2 MousePosition();
float Wheel();          // notches in this frame, up is positive
bool KeyDown(Key key);  // went down in this frame, or repeats
inline bool BackKey() { return KeyDown(Key::Back); }
void Swallow(Key key);  // hides the key from all others in this frame
const std::vector<Stroke>& Strokes();
std::string_view Composing();  // text that an input method hasn't committed yet

// --- fed by the window or by a test. A window must not feed the mouse moves that its system makes up from touches.
void FeedTouch(int id, TouchPhase phase, Vector2 position);
void FeedMouse(Vector2 position);
void FeedMouseButton(int button, bool down, Vector2 position);
void FeedWheel(float notches);
void FeedKey(Key key);  // pressed, or repeated while held
void FeedText(std::string_view utf8);
void FeedComposing(std::string_view utf8);
void FeedFocusLost();  // whatever is held counts as let go

// Called for each press. True: the touch is ignored, unless it becomes a drag.
extern bool (*IsUnwanted)(Vector2 position);
extern void (*Dropped)(Vector2 position);  // called for each ignored press

void Update();  // begins the frame

// The window opens and closes the keyboard or input method beside the text that is being typed.
struct TextEntry {
  bool wanted = false;
  Rect place;  // pixels from the bottom left
};
extern TextEntry entry;
// The system's clipboard; until the window sets them, one of our own.
extern std::string (*ReadClipboard)();
extern void (*WriteClipboard)(const std::string& text);
}  // namespace InputDevice

}  // namespace engine
