#pragma once
#include <string>
#include <string_view>

#include "base/callback.h"

// Timers by name, in real seconds; scene changes don't touch them. A name has one running timer at most: a new one
// takes its place. Handlers may add and end timers. Main thread only.
namespace TimerManager {

using Handler = base::Callback<void()>;
using CountHandler = base::Callback<void(int count)>;

bool Destroy(std::string_view key);  // with the next Update; false when it isn't running

void Update();  // every frame does it

// --- nothing in the game calls these
bool IsRunning(std::string_view key);
// They start with the next Update. False without a name or with a negative duration.
bool AddTimer(const std::string& key, float duration, Handler handler);
bool AddTimerRepeat(const std::string& key, float duration, Handler handler);      // missed rounds are not made up
bool AddTimerCount(const std::string& key, float duration, CountHandler handler);  // every second: 10, 9, … 0
// Runs at once; a negative duration calls the handler inside this call. False without a name.
bool AddDelayTimer(const std::string& key, float duration, Handler handler);
void ClearTimerWithPrefix(std::string_view prefix);
void ClearTimer();  // all, at once
bool IsHaveTimer(std::string_view key);

}  // namespace TimerManager
