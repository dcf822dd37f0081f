/*
 * Sends each line to stderr, while the console is on, and to the registered sinks. One State
 * behind one mutex holds the sinks, the error count and the lines LogOnce has seen, so lines from
 * several threads go out one at a time.
 */
#include "base/log.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <vector>

#include "base/trace.h"

namespace base {
namespace {
struct State {
  std::mutex lock;
  std::vector<LogSink> sinks;
  std::set<std::string, std::less<>> once;
  bool console = true;
  int errors = 0;
};
State& Log() {
  static State state;
  return state;
}

// The caller must hold log.lock. LogOnce uses this overload because it has the lock already, and a
// std::mutex can't be locked twice by one thread.
void Write(State& log, LogLevel level, std::string_view line) {
  static const char* const names[] = {"", "warning: ", "error: "};
  if (level == LogLevel::Error) ++log.errors;
  if (log.console) {
    std::fprintf(stderr, "%s%.*s\n", names[static_cast<int>(level)], static_cast<int>(line.size()), line.data());
  }
  for (LogSink sink : log.sinks) sink(level, line);
}
void Write(LogLevel level, std::string_view line) {
  State& log = Log();
  std::lock_guard guard(log.lock);
  Write(log, level, line);
}
}  // namespace

void LogInfo(std::string_view line) { Write(LogLevel::Info, line); }
void LogWarning(std::string_view line) { Write(LogLevel::Warning, line); }
void LogError(std::string_view line) { Write(LogLevel::Error, line); }

void LogOnce(LogLevel level, std::string_view line) {
  State& log = Log();
  std::lock_guard guard(log.lock);
  // Only the text is compared, not the level, and a repeated error isn't counted again.
  if (log.once.contains(line)) return;
  log.once.emplace(line);
  Write(log, level, line);
}

void AddLogSink(LogSink sink) {
  std::lock_guard guard(Log().lock);
  Log().sinks.push_back(sink);
}
void SetConsoleLog(bool on) {
  std::lock_guard guard(Log().lock);
  Log().console = on;
}
int LoggedErrors() {
  std::lock_guard guard(Log().lock);
  return Log().errors;
}

void LogCurrentException(const char* where) {
  std::string line = where;
  try {
    // Needs an exception being handled: without one, this throw ends the program.
    throw;
  } catch (const std::exception& e) { line += std::string(": ") + e.what() + WhereThrown(e); } catch (...) {
    line += ": unknown error";
  }
  LogError(line);
}

}  // namespace base
