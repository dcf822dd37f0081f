/*
 * Keeps named timers and runs them once a frame. New timers wait in `added` until Update moves
 * them to `running`, except delay timers, which go there directly. Destroy only notes a name in
 * `ending`; the next Update removes it before taking in what was added, so a handler may end its
 * timer and add a new one with AddTimer under the same name.
 */
#include "app/timer_manager.h"

#include "app/containers.h"
#include "app/log_system.h"
#include "base/clock.h"
#include "engine/core/frame.h"

namespace TimerManager {
namespace {
enum class Mode { Normal, Repeat, CountTime, DelayTime };

double Now() { return Clock::Current().Seconds(); }

struct Timer {
  std::string name;
  Mode mode;
  double duration;
  Handler handler;
  CountHandler countHandler;
  double start = Now();
  // Negative until the first tick, so the first count comes without waiting a second.
  double lastTick = -1;

  double TimeLeft() const { return std::max(0.0, duration - (Now() - start)); }

  void Run() {
    switch (mode) {
      case Mode::Normal:
      case Mode::Repeat:
        if (TimeLeft() > 0) return;
        // A repeated round is measured from the end of its handler. After a failure Call has
        // already ended the timer, and the second Destroy changes nothing.
        if (Call("Time event catch3", [&] { handler(); }) && mode == Mode::Repeat) start = Now();
        else Destroy(name);
        return;
      case Mode::CountTime:
        // With a duration of 3 the first tick reports 3. A tick 1.01 s later has 1.99 s left,
        // which ceil turns into 2.
        if (lastTick >= 0 && Now() - lastTick <= 1) return;
        lastTick = Now();
        Call("Time event catch2 ", [&] { countHandler(static_cast<int>(std::ceil(TimeLeft()))); });
        if (TimeLeft() <= 0) Destroy(name);
        return;
      case Mode::DelayTime:
        if (Now() - start <= duration) return;
        Call("Time event catch 1", [&] { handler(); });
        Destroy(name);
        return;
    }
  }

  // A timer that fails doesn't run again.
  bool Call(const char* what, const auto& call) {
    try {
      call();
      return true;
    } catch (const std::exception& error) { LogSystem::LogError(what, error.what()); }
    Destroy(name);
    return false;
  }
};

using Timers = DictionaryEx<std::string, std::shared_ptr<Timer>>;
Timers running, added;
std::vector<std::string> ending;

bool Add(Timers& to, Timer timer) {
  auto name = timer.name;
  to.Set(name, std::make_shared<Timer>(std::move(timer)));
  return true;
}
}  // namespace

bool AddTimer(const std::string& key, float duration, Handler handler) {
  return !key.empty() && duration >= 0 && Add(added, {key, Mode::Normal, duration, std::move(handler), {}});
}
bool AddTimerRepeat(const std::string& key, float duration, Handler handler) {
  return !key.empty() && duration >= 0 && Add(added, {key, Mode::Repeat, duration, std::move(handler), {}});
}
bool AddTimerCount(const std::string& key, float duration, CountHandler handler) {
  return !key.empty() && duration >= 0 && Add(added, {key, Mode::CountTime, duration, {}, std::move(handler)});
}
bool AddDelayTimer(const std::string& key, float duration, Handler handler) {
  if (key.empty()) return false;
  if (duration >= 0) return Add(running, {key, Mode::DelayTime, duration, std::move(handler), {}});
  handler();
  return true;
}

bool Destroy(std::string_view key) {
  if (!running.ContainsKey(key)) return false;
  // A name is noted once, however often it is ended before the next Update.
  if (std::find(ending.begin(), ending.end(), key) == ending.end()) ending.emplace_back(key);
  return true;
}
void ClearTimerWithPrefix(std::string_view prefix) {
  for (auto& [name, timer] : running)
    if (name.starts_with(prefix)) Destroy(name);
}
void ClearTimer() {
  ending.clear();
  added.Clear();
  running.Clear();
}
bool IsRunning(std::string_view key) { return running.ContainsKey(key); }
bool IsHaveTimer(std::string_view key) { return IsRunning(key) || added.ContainsKey(key); }

void Update() {
  // Removal waits until here so that ending a timer from a handler doesn't change `running` during
  // the loop below.
  for (const std::string& name : ending) running.Remove(name);
  ending.clear();
  for (auto& [name, timer] : added) running.Set(name, timer);
  added.Clear();
  // The second bound is for a handler that calls ClearTimer: Count() is then 0 and the loop stops.
  for (int i = 0, n = running.Count(); i < n && i < running.Count(); ++i) {
    auto timer = running.At(i).second;  // held: its handler may clear all timers
    timer->Run();
  }
}
static const FrameStep everyFrame(Step::Tweens, Update);

}  // namespace TimerManager
