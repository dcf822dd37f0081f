#pragma once
#include <string>
#include <string_view>

#include "base/callback.h"

namespace base {

enum class LogLevel { Info, Warning, Error };

// One clear line: what is wrong, and where. May be called from any thread.
void LogInfo(std::string_view line);
void LogWarning(std::string_view line);
void LogError(std::string_view line);
// The same line only once in a run: for faults that come back every frame.
void LogOnce(LogLevel level, std::string_view line);

// Everything that is logged also goes here: the file log, and tests that expect a line. Called under the log's lock,
// on the thread that logs; it must not log itself.
using LogSink = void (*)(LogLevel level, std::string_view line);
void AddLogSink(LogSink sink);
void SetConsoleLog(bool on);
int LoggedErrors();  // since the start; the tour must end with 0

}  // namespace base
