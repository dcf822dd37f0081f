#pragma once
#include <concepts>
#include <string_view>

#include "ui/message_box.h"

// These cover the screen while the game waits for an answer or changes its scene.
namespace UI {

// Seconds. The game can't go on without some answers: a server that hasn't sent one by then counts as lost.
inline constexpr double kPatience = 30;

// A turning sign, raised right after a request; the answer's handler releases it. With `autoRelease` it goes by itself
// after 5 s; any other wait that outlasts kPatience ends in a box that leads to the login scene. The callback runs
// once, when this wait ends.
void BeginWait(bool autoRelease, MessageCallback callback);
inline void Wait() { BeginWait(true, nullptr); }
void Wait(std::same_as<bool> auto autoRelease, MessageCallback callback = nullptr) {
  BeginWait(autoRelease, std::move(callback));
}
void Wait(std::string_view message);  // a box with a text, until it is released
void WaitInLine();  // for an answer that may come late: only that, or a lost connection, ends the sign
void ReleaseWait();
bool IsWaiting();

void FadeOut();    // the screen to black; in each frame until it is
void FadeIn();     // and back
bool IsFadeEnd();  // fully black, or the fade can't be seen at all

}  // namespace UI
